export type { Medidas, OpcionesDePdf, Pagina, PreguntaNativa, Rectangulo } from "./tipos.ts";
