import type {
  ComienzoDeJuegoDeVerbos,
  CorreccionDeJuegoDeVerbos,
  JuegosDeVerbosDeLaLengua,
  RespuestaDeJuegoDeVerbos,
  TeoriaDeApartadoDeVerbos,
} from "../../../bridge/contrato/juegosDeVerbos.ts";
import type { AlRepasoOSinMas } from "../../../bridge/contrato/modulos.ts";
import { barajar } from "../../../comun/azar.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { type ClaveDeJuegoDeVerbos, JUEGOS_DE_VERBOS } from "../../../comun/juegos/claves.ts";
import { type LenguaDeVerbos, NOMBRE_DE_LA_LENGUA } from "../../../comun/verbos/lenguas.ts";
import { enTransaccionDeLaBase } from "../../datos/index.ts";
import {
  apartadosDelTemario,
  contarRatoDeVerbos,
  exigirLenguaActiva,
  lenguasDeVerbosEncendidas,
  leyendaDeFuentes,
  sinColumnaDeFuente,
  tarjetaDeTemario,
  temariosDeVerbos,
  verboAlRepaso,
} from "../../verbos/index.ts";
import { avisoDePocas } from "../loComun.ts";
import { examenDeTiempos } from "./examenDeTiempos.ts";
import { type MaterialDeVerbos, materialDeVerbos } from "./material/material.ts";
import { motivoSinEquivalencias } from "./motores/equivalencias.ts";
import { lenguasDeLaClave, MOTORES, preguntaDesdeClave, sembrarPregunta } from "./motores/index.ts";
import type { DestinoDelRepaso, PreguntaEntera } from "./motores/pregunta.ts";
import { completarFuentes } from "./temario/completarFuentes.ts";
import { comillasDeLaLengua, textoPlano } from "./temario/textoPlano.ts";

export async function ofertaDeJuegosDeVerbos(lengua: LenguaDeVerbos): Promise<JuegosDeVerbosDeLaLengua> {
  exigirLenguaActiva(lengua);
  const otras = lenguasDeVerbosEncendidas().filter((otra) => otra !== lengua);
  const material = await materialDeVerbos(lengua);
  const hacia = otras.filter((otra) => motivoSinEquivalencias(lengua, otra) === null);
  return {
    lengua,
    juegos: JUEGOS_DE_VERBOS.filter((juego) => MOTORES[juego].claves(material, hacia[0] ?? null).length > 0),
    otras,
    hacia,
    sinEquivalencias: otras.flatMap((otra) => motivoSinEquivalencias(lengua, otra) ?? []),
    apartados: material.apartados.length,
  };
}

interface JuegoPedido {
  readonly juego: ClaveDeJuegoDeVerbos | "examen";
  readonly lengua: LenguaDeVerbos;
  readonly cuantas?: number | null;
  readonly hacia?: LenguaDeVerbos | null;
}

export async function empezarJuegoDeVerbos(pedido: JuegoPedido): Promise<ComienzoDeJuegoDeVerbos> {
  const { juego, lengua, cuantas, hacia = null } = pedido;
  exigirLenguaActiva(lengua);
  if (juego === "de_una_lengua_a_otra") exigirOtraLengua(lengua, hacia);
  const material = await materialDeVerbos(lengua);
  if (juego === "examen") return empezarExamen(material);
  const claves = MOTORES[juego].claves(material, hacia).map(({ clave }) => clave);
  if (claves.length === 0) throw new ErrorDeUso("Ese juego no tiene preguntas en esta lengua.");
  const pedidas = cuantas ?? 10;
  // De cada pareja de tiempos salen intrusas de sobra.
  const seRepiten = juego === "la_intrusa";
  const candidatas = seRepiten ? Array.from({ length: pedidas }, () => barajar(claves)[0]!) : barajar(claves);
  const preguntas = elegirDistintas(candidatas, pedidas, material).map(({ pregunta }) => pregunta);
  const tiene = `En ${NOMBRE_DE_LA_LENGUA[lengua]}, este juego tiene`;
  return { preguntas, apartados: [], aviso: seRepiten ? null : avisoDePocas(tiene, pedidas, preguntas.length) };
}

function exigirOtraLengua(lengua: LenguaDeVerbos, hacia: LenguaDeVerbos | null): void {
  if (hacia === null) throw new ErrorDeUso("Lengua: valor no permitido");
  exigirLenguaActiva(hacia);
  if (hacia === lengua) throw new ErrorDeUso("Hace falta otra lengua con la que comparar.");
}

/** Dos preguntas sobre el mismo error no salen juntas: la corrección de una contestaría la otra. */
function elegirDistintas(candidatas: readonly string[], cuantas: number, material: MaterialDeVerbos): PreguntaEntera[] {
  const elegidas = new Map<string, PreguntaEntera>();
  const tachados = new Set<string>();
  for (const candidata of candidatas) {
    if (elegidas.size === cuantas) break;
    const pregunta = sembrarPregunta(candidata, material, Math.random);
    if (!pregunta || pregunta.tachados?.some((tachado) => tachados.has(tachado))) continue;
    elegidas.set(pregunta.pregunta.clave, pregunta);
    for (const tachado of pregunta.tachados ?? []) tachados.add(tachado);
  }
  return [...elegidas.values()];
}

async function empezarExamen(material: MaterialDeVerbos): Promise<ComienzoDeJuegoDeVerbos> {
  const elegidas = await examenDeTiempos(material, Math.random);
  const preguntas = barajar(elegidas).map(({ apartado: { numero, titulo }, pregunta: { pregunta } }) => ({
    ...pregunta,
    apartado: numero,
    tituloDelApartado: titulo,
  }));
  return { preguntas, apartados: material.apartados, aviso: null };
}

async function rehacerPregunta(clave: string): Promise<PreguntaEntera> {
  const [lengua, ...otras] = lenguasDeLaClave(clave);
  if (!lengua) throw new ErrorDeUso("Esa pregunta no existe.");
  for (const una of [lengua, ...otras]) exigirLenguaActiva(una);
  const pregunta = preguntaDesdeClave(clave, await materialDeVerbos(lengua));
  if (!pregunta) throw new ErrorDeUso("Esa pregunta no existe.");
  return pregunta;
}

/** Una respuesta que no se puede corregir no deja ni tiempo apuntado ni tarjeta. */
export async function responderJuegoDeVerbos(
  clave: string,
  respuesta: RespuestaDeJuegoDeVerbos,
): Promise<CorreccionDeJuegoDeVerbos> {
  const { pregunta, corregir, destino } = await rehacerPregunta(clave);
  const correccion = { ...corregir(respuesta), apartado: pregunta.apartado };
  if (correccion.provisional) return { ...correccion, alRepaso: "no", cuentaEn: null };
  return enTransaccionDeLaBase(() => ({
    ...correccion,
    cuentaEn: contarRatoDeVerbos(pregunta.lengua),
    alRepaso: correccion.resultado === "bien" ? "no" : mandarAlRepaso(pregunta.lengua, destino),
  }));
}

const mandarAlRepaso = (lengua: LenguaDeVerbos, destino: DestinoDelRepaso): AlRepasoOSinMas =>
  destino.tipo === "verbo"
    ? verboAlRepaso(lengua, destino.verbo, destino.tiempo, "fallo", destino.sentido)
    : tarjetaDeTemario(lengua, destino);

export async function solucionDeVerbos(clave: string): Promise<NonNullable<PreguntaEntera["paraJuzgar"]>> {
  const { paraJuzgar } = await rehacerPregunta(clave);
  if (!paraJuzgar) throw new ErrorDeUso("Esta pregunta no se juzga: se corrige al contestar.");
  return paraJuzgar;
}

interface ApartadoPedido {
  readonly lengua: LenguaDeVerbos;
  readonly numero: string;
}

export async function apartadoDeVerbos({ lengua, numero }: ApartadoPedido): Promise<TeoriaDeApartadoDeVerbos> {
  exigirLenguaActiva(lengua);
  const { apartados } = await materialDeVerbos(lengua);
  const temario = temariosDeVerbos[lengua];
  const apartado = apartadosDelTemario(temario).find((uno) => uno.numero === numero);
  if (!apartado || !apartados.some((uno) => uno.numero === numero)) {
    throw new ErrorDeUso("Ese apartado no se enseña.");
  }
  return {
    numero,
    titulo: comillasDeLaLengua(lengua, textoPlano(apartado.titulo)),
    texto: comillasDeLaLengua(lengua, sinColumnaDeFuente(apartado.texto)),
    fuentes: completarFuentes(lengua, apartado.fuentes, apartado.texto),
    leyenda: leyendaDeFuentes(temario),
  };
}
