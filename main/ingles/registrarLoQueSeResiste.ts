import { ingles } from "../../bridge/contrato/ingles.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { fallosRecientesDeIngles } from "./resistencia/loQueSeResiste.ts";

export const registrarLoQueSeResiste = (): void =>
  registrarCanal(ingles.loQueSeResiste, () => fallosRecientesDeIngles());
