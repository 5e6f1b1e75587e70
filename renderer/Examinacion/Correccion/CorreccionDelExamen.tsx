import type { ResultadoDeExamen } from "../../../bridge/contrato/examenes.ts";
import { CabeceraConVuelta, TituloConDatos } from "../../piezas/index.ts";

interface Props {
  readonly resultado: ResultadoDeExamen;
  readonly alVolver: () => void;
}

export const CorreccionDelExamen = ({ resultado: { examen }, alVolver }: Props) => (
  <CabeceraConVuelta
    volverA="Examinación"
    alVolver={alVolver}
    titulo={<TituloConDatos nombre={examen.titulo} datos="" />}
  />
);
