import { LIMITES_DE_ENTRADA } from "../../../bridge/comprobadores.ts";
import { TIPOS_DE_PREGUNTA } from "../../../comun/examen/tiposDePregunta.ts";
import { citar, comoFicha, recortado, type Reparos } from "./reparos.ts";

const OPCIONES_MAXIMAS = 100;
const { largo } = LIMITES_DE_ENTRADA;

/** `sitio` es como se la nombra: «Pregunta 3», «Examen 2, pregunta 1». */
export function validarPregunta(valor: unknown, sitio: string, reparos: Reparos): void {
  const { enunciado, tipo, opciones, correcta, dificultad, explicacion, asignatura, tema } = comoFicha(valor);
  const enunciadoDicho = recortado(enunciado);
  if (enunciadoDicho === "") return reparos.poner(`${sitio}: sin enunciado.`);
  if (!TIPOS_DE_PREGUNTA.some((conocido) => conocido === tipo)) {
    return reparos.poner(`${sitio}: tipo «${citar(tipo)}» desconocido.`);
  }
  if (opciones !== undefined && !Array.isArray(opciones)) {
    return reparos.poner(`${sitio}: «opciones» tiene que ser una lista.`);
  }
  const lista: readonly unknown[] = opciones ?? [];
  if (lista.some((opcion) => recortado(opcion) === "")) reparos.poner(`${sitio}: hay una opción vacía.`);
  if (!Number.isInteger(correcta)) return reparos.poner(`${sitio}: «correcta» tiene que ser un número entero.`);
  validarRespuesta(String(tipo), lista.length, Number(correcta), sitio, reparos);
  if (
    dificultad !== undefined &&
    !(Number.isInteger(dificultad) && Number(dificultad) >= 1 && Number(dificultad) <= 5)
  ) {
    reparos.poner(`${sitio}: la dificultad es un número entero del 1 al 5.`);
  }

  reparos.mirarLargo(enunciadoDicho, `${sitio}: el enunciado`, largo);
  if (lista.length > OPCIONES_MAXIMAS) {
    reparos.poner(`${sitio}: ${lista.length} opciones, y el tope son ${OPCIONES_MAXIMAS}.`);
  }
  for (const opcion of lista) reparos.mirarLargo(recortado(opcion), `${sitio}: una opción`, largo);
  reparos.mirarTexto(explicacion, `${sitio}: la explicación`, largo);
  reparos.mirarTexto(asignatura, `${sitio}: la asignatura`, largo);
  reparos.mirarTexto(tema, `${sitio}: el tema`, largo);
}

function validarRespuesta(tipo: string, cuantas: number, correcta: number, sitio: string, reparos: Reparos): void {
  if (tipo === "vf") {
    if (correcta !== 0 && correcta !== 1) reparos.poner(`${sitio}: en cierto o falso, «correcta» es 0 o 1.`);
    return;
  }
  if (tipo === "orden" && cuantas < 2) reparos.poner(`${sitio}: una secuencia necesita al menos dos pasos.`);
  else if (cuantas === 0) {
    const esTexto = tipo === "abierta" || tipo === "emparejar";
    reparos.poner(`${sitio}: ${esTexto ? "le falta la respuesta en «opciones»" : "sin opciones"}.`);
  }
  if (cuantas > 0 && (correcta < 0 || correcta >= cuantas)) {
    reparos.poner(`${sitio}: «correcta» vale ${correcta} y sólo hay ${cuantas} opciones.`);
  }
}
