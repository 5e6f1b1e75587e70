/** Lo que se elige ver cuando el inglés y el español no caben uno al lado del otro. */
export const LADOS = [
  { clave: "ingles", titulo: "En inglés" },
  { clave: "espanol", titulo: "En español" },
] as const;
export type Lado = (typeof LADOS)[number]["clave"];
