import type {
  AlcanceDeTest,
  IntentoDeOposicion,
  PreguntaDeTest,
  RespuestaDePrueba,
  TestPorAlcance,
} from "../../bridge/contrato/oposiciones.ts";
import type { PaqueteDeOposicion } from "../../bridge/contrato/paqueteDeOposicion.ts";
import { type Azar, barajarCon } from "../../comun/azar.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { comoFue, notaDeRespuestas } from "../../comun/oposiciones/notas.ts";
import { ambitosDeTema, letrasDeOpcion, type TamanoDeTest, temaDeId } from "../../comun/oposiciones/paquete.ts";
import { leerReferencia } from "../../comun/oposiciones/referencias.ts";
import { enTransaccionDeLaBase } from "../datos/index.ts";
import type { OposicionAbierta } from "./abrir.ts";
import { guardarIntento, type RespuestaCorregida, ultimosFallos, yaContestadas } from "./intentos.ts";
import { contarRato } from "./modulo.ts";
import {
  buscarPorReferencia,
  buscarPreguntaDeExamen,
  citaDelExamen,
  escenarioDeLaPregunta,
  escenarioDelSupuesto,
  preguntasDeSupuestos,
  preguntasDeTemas,
} from "./preguntas.ts";

export function exigirTema({ temas }: PaqueteDeOposicion, id: string) {
  const tema = temas.find((uno) => uno.id === id);
  if (!tema) throw new ErrorDeUso("Ese tema no está en esta oposición.");
  return tema;
}

export function testDeOposicion(
  oposicion: OposicionAbierta,
  alcance: AlcanceDeTest,
  cuantas: TamanoDeTest,
  azar: Azar = Math.random,
): TestPorAlcance {
  const { paquete, clave } = oposicion;
  if (alcance.que === "tema" || alcance.que === "fallos") exigirTema(paquete, alcance.tema);
  if (alcance.que === "apartado" && !paquete.temas.some(({ apartados }) => apartados.some(esElApartado(alcance)))) {
    throw new ErrorDeUso("Ese apartado no está en esta oposición.");
  }
  const deFallos = alcance.que === "fallos";
  const candidatas = deFallos ? preguntasFalladas(oposicion, alcance.tema) : preguntasDelAlcance(paquete, alcance);
  if (candidatas.length === 0) {
    throw new ErrorDeUso(
      deFallos ? "De este tema no te queda nada fallado." : "Aquí todavía no hay preguntas. Prueba con otro tema.",
    );
  }
  contarRato(clave);
  return { preguntas: barajarCon(candidatas, azar).slice(0, cuantas), ...comoSeApunta(alcance) };
}

const esElApartado =
  ({ apartado }: { readonly apartado: string }) =>
  ({ id }: { readonly id: string }) =>
    id === apartado;

function comoSeApunta(alcance: AlcanceDeTest): Pick<TestPorAlcance, "que" | "referencia"> {
  switch (alcance.que) {
    case "tema":
    case "fallos":
      return { que: alcance.que, referencia: alcance.tema };
    case "apartado":
      return { que: "tema", referencia: temaDeId(alcance.apartado) };
    case "bloque":
      return { que: "bloque", referencia: alcance.bloque };
    case "todo":
      return { que: "bloque", referencia: "todo" };
    default:
      return alcance satisfies never;
  }
}

function preguntasDelAlcance({ manifest, temas }: PaqueteDeOposicion, alcance: AlcanceDeTest): PreguntaDeTest[] {
  const bloques = new Map(manifest.temas.map(({ id, bloque }) => [id, bloque]));
  return temas
    .filter(({ id }) => {
      if (alcance.que === "tema") return id === alcance.tema;
      return alcance.que !== "bloque" || bloques.get(id) === alcance.bloque;
    })
    .flatMap(({ id: tema, preguntas }) => preguntas.map((pregunta) => ({ ...pregunta, tema })))
    .filter(({ apartado }) => alcance.que !== "apartado" || apartado === alcance.apartado);
}

function preguntasFalladas({ clave, paquete }: OposicionAbierta, tema: string): PreguntaDeTest[] {
  return ultimosFallos(clave)
    .filter((fallo) => fallo.tema === tema)
    .flatMap(({ pregunta }) => preguntaFallada(paquete, pregunta, tema) ?? []);
}

/** Con su caso, si es de uno: aquí no está en pantalla. Nada si ya no está en el paquete. */
function preguntaFallada(paquete: PaqueteDeOposicion, ref: string, tema: string): PreguntaDeTest | null {
  const leida = leerReferencia(ref);
  if (leida?.tipo === "p") {
    const suya = preguntasDeTemas(paquete).get(leida.id);
    return suya ? { ...suya.pregunta, tema } : null;
  }
  if (leida?.tipo === "s") {
    const suya = preguntasDeSupuestos(paquete).get(leida.id);
    if (!suya) return null;
    return { ...suya.pregunta, tema, escenario: escenarioDelSupuesto(suya.supuesto) };
  }
  const suya = leida && buscarPreguntaDeExamen(paquete, leida.examen, leida.n);
  const correcta = suya?.pregunta.correcta;
  if (!suya || !correcta) return null;
  const { examen, pregunta } = suya;
  const { n, enunciado, opciones, nota = "" } = pregunta;
  const escenario = escenarioDeLaPregunta(examen, n);
  return {
    id: `${examen.id}-${n}`,
    apartado: null,
    enunciado,
    opciones,
    correcta,
    explicacion: { es: nota.trim(), ca: nota.trim() },
    cita: citaDelExamen(examen, pregunta),
    origen: `examen:${examen.id}:${n}`,
    tema,
    deExamen: true,
    ...(escenario && { escenario }),
  };
}

export function apuntarTest(oposicion: OposicionAbierta, intento: IntentoDeOposicion): void {
  const { clave, paquete } = oposicion;
  const { que, referencia, respuestas, minutos = null } = intento;
  if (que !== "bloque") exigirTema(paquete, referencia);
  else if (![...ambitosDeTema, "todo"].includes(referencia)) throw new ErrorDeUso("Ese bloque no existe.");
  const filas = corregirRespuestas(oposicion, respuestas);
  const cuentas = notaDeRespuestas(filas.map(({ como }) => como));
  enTransaccionDeLaBase(() => {
    guardarIntento({ oposicion: clave, que, referencia, minutos, ...cuentas }, filas);
    contarRato(clave);
  });
}

function corregirRespuestas(
  { clave, paquete }: OposicionAbierta,
  respuestas: readonly RespuestaDePrueba[],
): RespuestaCorregida[] {
  const deAntes = yaContestadas(clave);
  const vistas = new Set<string>();
  return respuestas.map(({ ref, elegida }) => {
    const pregunta = buscarPorReferencia(paquete, ref);
    if (!pregunta?.correcta) throw new ErrorDeUso("Una de las preguntas no está en esta oposición.");
    if (ref.startsWith("e:") && !deAntes.has(ref)) {
      throw new ErrorDeUso("Una pregunta de examen sólo se practica después de haber entregado su examen.");
    }
    exigirRespuestaNueva(vistas, ref);
    exigirOpcion(elegida, pregunta.opciones.length);
    return { pregunta: ref, tema: pregunta.tema, como: comoFue(pregunta.correcta, elegida) };
  });
}

export function exigirRespuestaNueva(vistas: Set<string>, ref: string): void {
  if (vistas.has(ref)) throw new ErrorDeUso("Una pregunta va contestada dos veces.");
  vistas.add(ref);
}

export function exigirOpcion(elegida: RespuestaDePrueba["elegida"], opciones: number): void {
  if (elegida !== null && letrasDeOpcion.indexOf(elegida) >= opciones) {
    throw new ErrorDeUso("Una respuesta no es ninguna de sus opciones.");
  }
}
