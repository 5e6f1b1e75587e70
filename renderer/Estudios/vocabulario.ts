import type { EstadoDeTema, TipoDeCentro } from "../../comun/curso/estudios.ts";

interface Valor<Clave extends string> {
  readonly valor: Clave;
  readonly titulo: string;
}

export const estadosDeTema: readonly Valor<EstadoDeTema>[] = [
  { valor: "pendiente", titulo: "Pendiente" },
  { valor: "en_curso", titulo: "En curso" },
  { valor: "dado", titulo: "Dado" },
  { valor: "dominado", titulo: "Dominado" },
];

export const tiposDeCentro: readonly Valor<TipoDeCentro>[] = [
  { valor: "academia", titulo: "Academia" },
  { valor: "instituto", titulo: "Instituto" },
  { valor: "universidad", titulo: "Universidad" },
  { valor: "online", titulo: "A distancia / en línea" },
  { valor: "otro", titulo: "Otro" },
];

/** Con septiembre empieza el curso siguiente: «2026/2027». */
export function cursoAcademicoPorDefecto(dia = new Date()): string {
  const empieza = dia.getMonth() >= 8 ? dia.getFullYear() : dia.getFullYear() - 1;
  return `${empieza}/${empieza + 1}`;
}

export const contarCreditos = (creditos: number) =>
  `${creditos.toLocaleString("es")} ${creditos === 1 ? "crédito" : "créditos"}`;

/** «Universidad Popular · 2026/2027», con lo que haya. */
export const juntarConPuntos = (...partes: readonly (string | false | null | undefined)[]): string =>
  partes.filter(Boolean).join(" · ");

/** Con las dos fechas puestas, AAAA-MM-DD. */
export const acabaAntesDeEmpezar = (empieza: string, acaba: string): boolean =>
  empieza !== "" && acaba !== "" && acaba < empieza;
