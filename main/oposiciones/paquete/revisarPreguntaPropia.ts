import { citar, type Comprobador, idConPrefijo, nombrarOpcion } from "./comprobador.ts";
import { limitesDelPaquete as limites, OPCIONES_DE_PREGUNTA_PROPIA } from "./limites.ts";
import type { PreguntasDeExamenes } from "./revisarExamenes.ts";

interface Sitio {
  readonly donde: string;
  /** Por lo que empieza su id. */
  readonly prefijo: string;
  readonly apartados: ReadonlySet<string>;
  /** Una pregunta de un supuesto puede no ser de ningún apartado. */
  readonly sinApartado: boolean;
}

export function revisarPreguntaPropia(
  en: Comprobador,
  pregunta: unknown,
  { donde, prefijo, apartados, sinApartado }: Sitio,
  examenes: PreguntasDeExamenes,
): void {
  if (!en(donde).ficha(pregunta, "una pregunta")) return;
  const { id, apartado, enunciado, correcta, explicacion, cita, origen } = pregunta;
  if (!idConPrefijo(id, prefijo)) {
    return en(donde).mal(`la pregunta ${citar(id)} no lleva el prefijo ${prefijo}`);
  }
  const aqui = en(`${donde} · ${id}`);
  aqui.unico(id);
  if (apartado === null) {
    if (!sinApartado) aqui.mal("no dice de qué apartado es");
  } else if (typeof apartado !== "string" || !apartados.has(apartado)) {
    aqui.mal(`el apartado ${citar(apartado)} no existe`);
  }
  aqui.bilingue(enunciado, "el enunciado");
  const opciones = aqui.lista(pregunta["opciones"], "las opciones", 0, limites.opciones);
  if (opciones.length !== OPCIONES_DE_PREGUNTA_PROPIA) {
    aqui.mal(`tiene ${opciones.length} opciones (tienen que ser ${OPCIONES_DE_PREGUNTA_PROPIA})`);
  }
  const vistas = new Set<string>();
  for (const [i, opcion] of opciones.entries()) {
    if (!aqui.bilingue(opcion, `la opción ${nombrarOpcion(i)}`)) continue;
    const texto = String(opcion["es"]).trim().toLowerCase();
    if (vistas.has(texto)) aqui.mal(`la opción ${nombrarOpcion(i)} repite otra`);
    vistas.add(texto);
  }
  aqui.buena(correcta, Math.min(opciones.length, OPCIONES_DE_PREGUNTA_PROPIA));
  aqui.bilingue(explicacion, "la explicación");
  aqui.texto(cita, "la cita");
  if (origen !== "propia" && origen !== "material-previo") revisarOrigen(aqui, origen, examenes);
}

function revisarOrigen(aqui: ReturnType<Comprobador>, origen: unknown, examenes: PreguntasDeExamenes): void {
  const [, examen, n] = (typeof origen === "string" && /^examen:([^:]+):(\d+)$/.exec(origen)) || [];
  if (examen === undefined || n === undefined) {
    return aqui.mal(`el origen («${citar(origen)}») no es «propia», «material-previo» ni «examen:<id>:<n>»`);
  }
  const preguntas = examenes.get(examen);
  if (!preguntas) aqui.mal(`dice venir del examen ${citar(examen)}, que no está en el paquete`);
  else if (!preguntas.has(Number(n))) {
    aqui.mal(`dice venir de la pregunta ${citar(n)} del examen ${examen}, que no existe`);
  }
}
