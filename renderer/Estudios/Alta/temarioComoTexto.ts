import type { Tema } from "../../../bridge/contrato/temas.ts";
import { esNumeroDeTema } from "../../../comun/curso/lineaDeTemario.ts";
import type { LineaDeTemario } from "../../../comun/curso/temario.ts";

type TemaGuardado = Pick<Tema, "id" | "padre_id" | "numero" | "titulo" | "orden">;

/** Lo que se trae de una asignatura: el temario como se escribiría a mano, y sus líneas tal como están guardadas. */
export interface TemarioTraido {
  readonly texto: string;
  readonly lineas: readonly LineaDeTemario[];
}

export function temarioComoTexto(temas: readonly TemaGuardado[]): TemarioTraido {
  const deEste = (padre: number | null) =>
    temas.filter(({ padre_id }) => padre_id === padre).sort((a, b) => a.orden - b.orden);
  const texto: string[] = [];
  const lineas: LineaDeTemario[] = [];
  const apuntar = ({ numero, titulo }: TemaGuardado, nivel: 0 | 1, escrito: string) => {
    texto.push(escrito);
    lineas.push({ ...(numero && { numero }), titulo, nivel });
  };
  for (const tema of deEste(null)) {
    apuntar(tema, 0, escribirTema(tema));
    for (const subtema of deEste(tema.id)) apuntar(subtema, 1, `  ${escribirSubtema(subtema, tema.numero)}`);
  }
  return { texto: texto.join("\n"), lineas };
}

const SOLO_CIFRAS = /^\d+$/;
const CON_PUNTOS = /^\d+(\.\d+)+$/;

function escribirTema({ numero, titulo }: TemaGuardado): string {
  if (!numero) return titulo;
  if (SOLO_CIFRAS.test(numero)) return `${numero}. ${titulo}`;
  const enMayusculas = numero.toUpperCase();
  return esNumeroDeTema(enMayusculas) ? `Tema ${enMayusculas}. ${titulo}` : `(${numero}) ${titulo}`;
}

function escribirSubtema({ numero, titulo }: TemaGuardado, delTema: string | null): string {
  if (!numero) return `- ${titulo}`;
  if (CON_PUNTOS.test(numero)) return `${numero}. ${titulo}`;
  if (SOLO_CIFRAS.test(numero) && delTema && (SOLO_CIFRAS.test(delTema) || CON_PUNTOS.test(delTema))) {
    return `${delTema}.${numero}. ${titulo}`;
  }
  return /^\p{L}$/u.test(numero) ? `${numero.toLowerCase()}) ${titulo}` : `- (${numero}) ${titulo}`;
}
