import type { PropsDePestana } from "../sala.ts";
import { ListaDeExamenes } from "./ListaDeExamenes.tsx";

export const PestanaDeExamenes = ({ datos, acciones }: PropsDePestana) => (
  <ListaDeExamenes examenes={datos.examenes} acciones={acciones} />
);
