import type { CursoPorMeses } from "../../../bridge/contrato/eventos.ts";

const EMPIEZA: Readonly<Record<CursoPorMeses["rango"]["inicio"], string>> = {
  curso: "la fecha de inicio del curso",
  "primer-evento": "lo primero que tienes apuntado (el curso no tiene fecha de inicio)",
  alta: "el día en que diste de alta el curso (no tiene fecha de inicio ni nada apuntado)",
};
const ACABA: Readonly<Record<CursoPorMeses["rango"]["fin"], string>> = {
  curso: "la fecha de fin del curso",
  "fecha-que-importa": "«la fecha que importa» (el curso no tiene fecha de fin)",
  "ultimo-evento": "lo último que tienes apuntado (el curso no tiene fecha de fin)",
  "este-mes": "este mes (el curso no tiene fecha de fin ni nada apuntado más adelante)",
};

/** Por qué se ven esos meses y qué clases se cuentan en ellos. */
export function explicarElRango({ rango, horarioContado }: CursoPorMeses): string {
  return [
    `Empieza en ${EMPIEZA[rango.inicio]} y acaba en ${ACABA[rango.fin]}.`,
    rango.recortado && "Es más largo que veinticuatro meses: se enseñan veinticuatro, con el de hoy dentro.",
    horarioContado
      ? "Las clases cuentan las de tu horario entre esas dos fechas, más las que tengas apuntadas."
      : "Las clases son sólo las apuntadas en el calendario: tu horario no se cuenta porque el curso no tiene fecha de inicio y de fin.",
  ]
    .filter(Boolean)
    .join(" ");
}
