import type { Examen, ResultadoDeExamen } from "../../../bridge/contrato/examenes.ts";
import { CabeceraConVuelta, TituloConDatos } from "../../piezas/index.ts";

interface Props {
  readonly examen: Examen;
  readonly alDejarlo: () => void;
  readonly alCorregir: (resultado: ResultadoDeExamen) => void;
}

export const HacerExamen = ({ examen, alDejarlo }: Props) => (
  <CabeceraConVuelta
    volverA="Examinación"
    alVolver={alDejarlo}
    titulo={<TituloConDatos nombre={examen.titulo} datos="" />}
  />
);
