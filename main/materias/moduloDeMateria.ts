import type { PreguntaDelBanco } from "../../bridge/contrato/materias.ts";
import type { ClaveDeMateria } from "../../comun/materias/catalogo.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { recordando } from "../../comun/recordar.ts";
import { type CasillasDeLaMateria, comprobarMateria } from "./comprobarMateria.ts";
import { type BancoDelModulo, leerBanco } from "./lectura/leerBanco.ts";
import { leerTemario, type TemarioDelModulo } from "./lectura/leerTemario.ts";
import type { Problema } from "./lectura/problemas.ts";
import { type TextosDeMateria, textosDeMaterias } from "./lectura/textos.ts";
import { type MateriaConstruida, materiasConstruidas } from "./oficial/materiasConstruidas.ts";
import { numerosDeEstadistica } from "./textos/estadistica/numeros.ts";

export interface ModuloDeMateria {
  readonly temario: TemarioDelModulo;
  readonly banco: BancoDelModulo;
  readonly construida: MateriaConstruida;
  readonly numeros: CasillasDeLaMateria;
  /** Lo que no cuadra en los textos, con una frase para cada cosa. */
  readonly problemas: readonly string[];
}

const NUMEROS: Readonly<Partial<Record<ClaveDeMateria, CasillasDeLaMateria>>> = { estadistica: numerosDeEstadistica };

/** Sus textos, leídos la primera vez que se piden. Siempre el mismo objeto: sirve de clave a lo que se calcule con él. */
export const moduloDeMateria = recordando((materia: ClaveDeMateria): ModuloDeMateria | null => {
  const textos = textosDeMaterias[materia];
  const construida = materiasConstruidas[materia];
  return textos && construida ? leerModulo(textos, construida, NUMEROS[materia]) : null;
});

export function leerModulo(
  textos: TextosDeMateria,
  construida: MateriaConstruida,
  numeros: CasillasDeLaMateria = {},
): ModuloDeMateria {
  const alLeer: Problema[] = [];
  const temario = leerTemario(textos.temario, alLeer);
  const banco = leerBanco(textos.examenes, alLeer);
  const documentos = { temario, banco, construida, numeros };
  return { ...documentos, problemas: [...alLeer.map(({ frase }) => frase), ...comprobarMateria(documentos)] };
}

export function exigirModulo(materia: ClaveDeMateria): ModuloDeMateria {
  const modulo = moduloDeMateria(materia);
  if (!modulo) throw new ErrorDeUso("Esa materia todavía no tiene módulo.");
  return modulo;
}

export function exigirPregunta(materia: ClaveDeMateria, id: string): PreguntaDelBanco {
  const pregunta = exigirModulo(materia).banco.preguntas.find((una) => una.id === id);
  if (!pregunta) throw new ErrorDeUso("Esa pregunta no está en el banco de exámenes.");
  return pregunta;
}
