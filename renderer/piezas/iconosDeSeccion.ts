import type { ClaveDeSeccion } from "../../comun/secciones.ts";
import type { NombreDeIcono } from "../kit/index.ts";

export const iconosDeSeccion: Readonly<Record<ClaveDeSeccion, NombreDeIcono>> = {
  control: "control",
  estudios: "estudios",
  biblioteca: "biblioteca",
  examinacion: "examinacion",
  repaso: "repaso",
  calendario: "calendario",
  tareas: "tareas",
  diario: "diario",
  orvela: "orvela",
  feynman: "feynman",
  verbos: "verbos",
  prueba: "prueba",
  oposiciones: "temario",
  jugar: "dados",
  metas: "meta",
  ajustes: "ajustes",
};
