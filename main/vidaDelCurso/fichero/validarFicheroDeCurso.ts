import { LIMITES_DE_ENTRADA, RANURAS_DE_COLOR } from "../../../bridge/comprobadores.ts";
import { LARGO_MAXIMO_DEL_NUMERO } from "../../../comun/curso/lineaDeTemario.ts";
import { LINEAS_MAXIMAS_DEL_TEMARIO } from "../../../comun/curso/temario.ts";
import { LARGO_MAXIMO_DE_UN_APUNTE } from "../../../comun/material/limites.ts";
import { FORMATO_DE_CURSO, VERSION_DEL_FORMATO } from "./formato.ts";
import { citar, comoFicha, recortado, Reparos } from "./reparos.ts";
import { validarPregunta } from "./validarPregunta.ts";

/** El banco más grande que cabe en un fichero con preguntas de verdad; más son preguntas de relleno. */
const PREGUNTAS_MAXIMAS = 200_000;
const MINUTOS_MAXIMOS = 1440;
const { nombre: largoDelNombre, corto: largoDelTitulo, asignaturasPorAlta } = LIMITES_DE_ENTRADA;

/** Todo lo que impide importar el fichero, en frases que puede seguir quien lo preparó. Ninguna si está bien. */
export function validarFicheroDeCurso(documento: unknown): string[] {
  if (documento === null || typeof documento !== "object") return ["El fichero no contiene un curso."];
  const { formato, version, curso, asignaturas, preguntas, examenes } = documento as Record<string, unknown>;
  if (formato !== FORMATO_DE_CURSO) {
    return [`Esto no es un curso de ORVELA: le falta la marca «${FORMATO_DE_CURSO}».`];
  }
  if (typeof version !== "number" || version > VERSION_DEL_FORMATO) {
    return [
      `El fichero es de una versión más nueva (${citar(version)}) que la que esta ORVELA sabe leer (${VERSION_DEL_FORMATO}).`,
    ];
  }
  if (!Array.isArray(asignaturas) || asignaturas.length === 0) return ["El curso no trae ninguna asignatura."];

  const reparos = new Reparos();
  validarCurso(curso, reparos);
  validarAsignaturas(asignaturas, reparos);
  if (!Array.isArray(preguntas)) reparos.poner("«preguntas» tiene que ser una lista.");
  else preguntas.forEach((pregunta, k) => validarPregunta(pregunta, `Pregunta ${k + 1}`, reparos));
  if (examenes !== undefined && !Array.isArray(examenes)) reparos.poner("«examenes» tiene que ser una lista.");
  else examenes?.forEach((examen, k) => validarExamen(examen, `Examen ${k + 1}`, reparos));
  validarCuantas(preguntas, examenes, reparos);
  return reparos.frases;
}

function validarCurso(valor: unknown, reparos: Reparos): void {
  const { nombre, centro, nivel } = comoFicha(valor);
  if (recortado(nombre) === "") reparos.poner("El curso no tiene nombre.");
  else reparos.mirarTexto(nombre, "El nombre del curso", largoDelNombre);
  reparos.mirarTexto(centro, "El centro del curso", largoDelNombre);
  reparos.mirarTexto(nivel, "El nivel del curso", largoDelNombre);
}

function validarAsignaturas(asignaturas: readonly unknown[], reparos: Reparos): void {
  if (asignaturas.length > asignaturasPorAlta) {
    reparos.poner(`El curso trae ${asignaturas.length} asignaturas, y el tope son ${asignaturasPorAlta}.`);
  }
  const vistas = new Set<string>();
  for (const [i, asignatura] of asignaturas.entries()) {
    const sitio = `Asignatura ${i + 1}`;
    const { nombre: dado, color, temas } = comoFicha(asignatura);
    const nombre = recortado(dado);
    if (nombre === "") reparos.poner(`${sitio}: sin nombre.`);
    else if (vistas.has(nombre)) reparos.poner(`${sitio}: «${citar(nombre)}» está repetida.`);
    vistas.add(nombre);
    reparos.mirarLargo(nombre, `${sitio}: el nombre`, largoDelNombre);
    if (color != null && !RANURAS_DE_COLOR.some((ranura) => ranura === color)) {
      reparos.poner(`${sitio}: el color «${citar(color)}» no existe. Van de «a1» a «a8».`);
    }
    if (Array.isArray(temas)) validarTemas(temas, sitio, reparos);
    else reparos.poner(`${sitio}: «temas» tiene que ser una lista.`);
  }
}

function validarTemas(temas: readonly unknown[], asignatura: string, reparos: Reparos): void {
  if (temas.length > LINEAS_MAXIMAS_DEL_TEMARIO) {
    reparos.poner(`${asignatura}: ${temas.length} temas, y el tope son ${LINEAS_MAXIMAS_DEL_TEMARIO}.`);
  }
  const vistos = new Set<string>();
  for (const [i, tema] of temas.entries()) {
    const sitio = `${asignatura}, tema ${i + 1}`;
    const { titulo: dado, numero, apunte } = comoFicha(tema);
    const titulo = recortado(dado);
    if (titulo === "") reparos.poner(`${sitio}: sin título.`);
    else if (vistos.has(titulo)) reparos.poner(`${asignatura}: el tema «${citar(titulo)}» está repetido.`);
    vistos.add(titulo);
    reparos.mirarLargo(titulo, `${sitio}: el título`, largoDelTitulo);
    if (typeof numero !== "number") reparos.mirarTexto(numero, `${sitio}: el número`, LARGO_MAXIMO_DEL_NUMERO);
    reparos.mirarTexto(apunte, `${sitio}: el apunte`, LARGO_MAXIMO_DE_UN_APUNTE);
  }
}

function validarExamen(valor: unknown, sitio: string, reparos: Reparos): void {
  const { titulo, preguntas, asignatura, minutos, penaliza } = comoFicha(valor);
  if (recortado(titulo) === "") reparos.poner(`${sitio}: sin título.`);
  else reparos.mirarTexto(titulo, `${sitio}: el título`, largoDelNombre);
  reparos.mirarTexto(asignatura, `${sitio}: la asignatura`, LIMITES_DE_ENTRADA.largo);
  reparos.mirarNumero(minutos, `${sitio}: «minutos»`, 0, MINUTOS_MAXIMOS);
  reparos.mirarNumero(penaliza, `${sitio}: «penaliza»`, 0, 1);
  if (!Array.isArray(preguntas) || preguntas.length === 0) return reparos.poner(`${sitio}: no trae preguntas.`);
  for (const [i, pregunta] of preguntas.entries()) {
    const suSitio = `${sitio}, pregunta ${i + 1}`;
    validarPregunta(pregunta, suSitio, reparos);
    if (comoFicha(pregunta)["tipo"] !== "test") {
      reparos.poner(`${suSitio}: en un examen sólo caben preguntas de test.`);
    }
  }
}

function validarCuantas(preguntas: unknown, examenes: unknown, reparos: Reparos): void {
  const contar = (lista: unknown) => (Array.isArray(lista) ? lista.length : 0);
  const deExamen = Array.isArray(examenes) ? examenes.map((examen) => contar(comoFicha(examen)["preguntas"])) : [];
  const cuantas = deExamen.reduce((suma, suyas) => suma + suyas, contar(preguntas));
  if (cuantas > PREGUNTAS_MAXIMAS) {
    reparos.poner(`El curso trae ${cuantas} preguntas, y el tope son ${PREGUNTAS_MAXIMAS}.`);
  }
}
