import { setImmediate as cederElTurno } from "node:timers/promises";
import type {
  CorreccionDeJuegoDeMateria,
  InicioDeJuegoDeMateria,
  OfertaDeJuegosDeMateria,
  RespuestaDeJuegoDeMateria,
  SimulacroMontado,
  SolucionParaJuzgar,
} from "../../../bridge/contrato/juegosDeMaterias.ts";
import type { AlRepaso } from "../../../bridge/contrato/modulos.ts";
import { barajar } from "../../../comun/azar.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import type { ClaveDeJuegoDeMateria } from "../../../comun/juegos/claves.ts";
import { juegosDeLaMateria, respuestaSuficiente } from "../../../comun/juegos/materias.ts";
import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";
import { enTransaccionDeLaBase } from "../../datos/index.ts";
import {
  apuntarActividadDeMateria,
  exigirMateriaEncendida,
  moduloDeMateria,
  type ModuloDeMateria,
  preguntaAlRepaso,
  tarjetaDeMateria,
} from "../../materias/index.ts";
import { avisoDePocas } from "../loComun.ts";
import { clavesDelJuego, preguntaPorClave } from "./motores.ts";
import type { PreguntaDeJuegoDeMateria } from "./pregunta.ts";
import { haySimulacro, montarSimulacro } from "./simulacro.ts";

function moduloConJuegos(materia: ClaveDeMateria): ModuloDeMateria {
  exigirMateriaEncendida(materia);
  const modulo = moduloDeMateria(materia);
  if (!modulo || juegosDeLaMateria(materia).length === 0) {
    throw new ErrorDeUso("Esta materia todavía no tiene juegos.");
  }
  return modulo;
}

/** La primera vez hay que sacar las preguntas de todos los juegos: entre uno y otro se atiende a lo demás. */
export async function ofertaDeJuegosDeMateria(materia: ClaveDeMateria): Promise<OfertaDeJuegosDeMateria> {
  const modulo = moduloConJuegos(materia);
  const juegos: OfertaDeJuegosDeMateria["juegos"][number][] = [];
  for (const { clave } of juegosDeLaMateria(materia)) {
    await cederElTurno();
    const cuantas = agruparPorLoQuePreguntan(clave, clavesDelJuego(clave, modulo)).size;
    if (cuantas > 0) juegos.push({ clave, cuantas });
  }
  return { materia, juegos, simulacro: haySimulacro(materia, modulo) };
}

/** Los dos sentidos de una definición no salen juntos: uno diría la respuesta del otro. */
const agruparPorLoQuePreguntan = (juego: ClaveDeJuegoDeMateria, claves: readonly string[]) =>
  Map.groupBy(claves, (clave) => (juego === "definiciones" ? clave.split("|")[2] : clave));

interface JuegoPedido {
  readonly materia: ClaveDeMateria;
  readonly juego: ClaveDeJuegoDeMateria;
  readonly cuantas?: number | null;
}

export function empezarJuegoDeMateria({ materia, juego, cuantas }: JuegoPedido): InicioDeJuegoDeMateria {
  const pedidas = cuantas ?? 10;
  const modulo = moduloConJuegos(materia);
  if (!juegosDeLaMateria(materia).some(({ clave }) => clave === juego)) {
    throw new ErrorDeUso("Ese juego no es de esta materia.");
  }
  const claves = clavesDelJuego(juego, modulo);
  if (claves.length === 0) throw new ErrorDeUso("Ese juego no tiene preguntas.");
  const distintas = agruparPorLoQuePreguntan(juego, barajar(claves));
  const preguntas = [...distintas.values()].slice(0, pedidas).map(([clave]) => exigirPregunta(clave!, modulo).pregunta);
  return { preguntas, aviso: avisoDePocas("Este juego tiene", pedidas, preguntas.length) };
}

function exigirPregunta(clave: string, modulo: ModuloDeMateria): PreguntaDeJuegoDeMateria {
  const pregunta = preguntaPorClave(clave, modulo);
  if (!pregunta) throw new ErrorDeUso("Esa pregunta no existe.");
  return pregunta;
}

interface RespuestaDada {
  readonly materia: ClaveDeMateria;
  readonly clave: string;
  readonly respuesta: RespuestaDeJuegoDeMateria;
}

/** Una respuesta a la que le falta algo se rechaza antes de apuntar nada. */
export function responderJuegoDeMateria({ materia, clave, respuesta }: RespuestaDada): CorreccionDeJuegoDeMateria {
  const pregunta = exigirPregunta(clave, moduloConJuegos(materia));
  const correccion = pregunta.corregir(respuesta);
  return enTransaccionDeLaBase(() => ({
    ...correccion,
    cuentaEn: apuntarActividadDeMateria(materia),
    alRepaso: correccion.resultado === "bien" ? "no" : mandarAlRepaso(materia, pregunta),
  }));
}

function mandarAlRepaso(materia: ClaveDeMateria, { pregunta, tarjeta }: PreguntaDeJuegoDeMateria): AlRepaso {
  const origen = "pregunta";
  if (tarjeta.tipo === "pregunta") {
    return tarjetaDeMateria({ materia, ...tarjeta, id: idDeTarjetaDeJuego(pregunta.juego, tarjeta.anverso), origen });
  }
  return preguntaAlRepaso(materia, tarjeta.pregunta, origen);
}

/** Depende sólo de lo que se pregunta: la misma pregunta, fallada dos veces, es la misma tarjeta. */
export function idDeTarjetaDeJuego(juego: ClaveDeJuegoDeMateria, anverso: string): string {
  const huella = Array.from(anverso.normalize("NFC")).reduce(
    (suma, letra) => Math.imul(suma ^ letra.codePointAt(0)!, 16777619) >>> 0,
    2166136261,
  );
  return `j-${juego}-${huella.toString(36)}`;
}

interface SolucionPedida {
  readonly materia: ClaveDeMateria;
  readonly clave: string;
  readonly escrito: string;
  readonly indice?: number | null;
}

export function solucionParaJuzgar({ materia, clave, escrito, indice = null }: SolucionPedida): SolucionParaJuzgar {
  const { paraJuzgar } = exigirPregunta(clave, moduloConJuegos(materia));
  if (!paraJuzgar) throw new ErrorDeUso("Esta pregunta no se juzga: se corrige al contestar.");
  if (!respuestaSuficiente(escrito)) {
    throw new ErrorDeUso("Escribe tu respuesta (tres palabras como poco) antes de ver la solución.");
  }
  const solucion = paraJuzgar({ escrito, indice });
  if (solucion.opcionBien !== false || indice === null) return solucion;
  const respuesta = { indice, juicio: "mal" } as const;
  return { ...solucion, apuntada: responderJuegoDeMateria({ materia, clave, respuesta }) };
}

export function simulacroDeMateria(materia: ClaveDeMateria): SimulacroMontado {
  exigirMateriaEncendida(materia);
  if (moduloDeMateria(materia)?.construida.lengua) {
    throw new ErrorDeUso("En las lenguas el simulacro es un examen entero, con su texto: está en Prueba de acceso.");
  }
  return montarSimulacro(materia, moduloConJuegos(materia));
}
