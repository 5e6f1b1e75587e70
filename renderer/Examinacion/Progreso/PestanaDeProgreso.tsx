import type { PropsDePestana } from "../sala.ts";
import { ComoVas } from "./ComoVas.tsx";

export const PestanaDeProgreso = ({ datos: { evolucion, radar, calor }, acciones }: PropsDePestana) => (
  <ComoVas evolucion={evolucion} radar={radar} calor={calor} alMontar={acciones.montar} />
);
