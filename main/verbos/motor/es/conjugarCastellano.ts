import type { Casilla, ResultadoDeConjugar } from "../../../../bridge/contrato/verbos.ts";
import type { TiempoDeVerbo } from "../../../../comun/verbos/tiempos/tiempo.ts";
import { infinitivoConPronombres, SIN_LO_DE_DETRAS } from "../infinitivoConPronombres.ts";
import { normalizar } from "../letras.ts";
import { mismasFormas } from "../listas.ts";
import { armarTabla, celda, type Marca, vacia } from "../tabla.ts";
import { AUXILIARES_ES } from "./desinencias.ts";
import type { Conjugacion, LecturaCastellana, VerboCastellano } from "./entrada.ts";
import { type FormasCastellanas, formasDelVerbo } from "./formasDelVerbo.ts";
import { leerVerbo } from "./lecturas.ts";
import { NO_SE_CONJUGAN_ES, OTROS_SENTIDOS_ES } from "./listas.ts";

const CON_TODO = { irregulares: true, ortografia: true, acentos: true };
const SIN_NADA = { irregulares: false, ortografia: false, acentos: false };

/** Todas sus formas de una palabra. */
export function palabrasCastellanas(infinitivo: string): string[] {
  const leido = leerInfinitivoCastellano(infinitivo);
  if (typeof leido === "string") return [];
  const { gerundio, participio, simples } = formasDelVerbo(leido.verbo, CON_TODO);
  return [...gerundio, ...participio, ...Object.values(simples).flat(2), ...(infinitivo === "haber" ? ["hay"] : [])];
}

/** La raíz y la desinencia pegadas sin más, con el participio en los tiempos compuestos. */
export function aSecasEnCastellano(infinitivo: string, tiempo: string, persona: number): string | undefined {
  const leido = leerInfinitivoCastellano(infinitivo);
  if (typeof leido === "string") return undefined;
  const { simples, participio } = formasDelVerbo(leido.verbo, SIN_NADA);
  return AUXILIARES_ES[tiempo] ? participio[0] : simples[tiempo]?.[persona]?.[0];
}

export function conjugarCastellano(escrito: string): ResultadoDeConjugar {
  const leido = leerInfinitivoCastellano(escrito);
  if (typeof leido === "string") return { ok: false, motivo: leido };
  const { verbo, pronominal, lectura } = leido;
  const { infinitivo, entrada } = verbo;

  const completas = formasDelVerbo(verbo, CON_TODO);
  const marcar = compararConLaRegla(verbo, completas);
  const { simples, participio, gerundio } = completas;
  const marcaDelParticipio = marcar((formas) => formas.participio);
  const casillasDe = ({ id }: TiempoDeVerbo): Casilla[] => {
    const auxiliares = AUXILIARES_ES[id];
    if (auxiliares) return auxiliares.map((casilla) => celda(combinar(casilla, participio), marcaDelParticipio));
    return (simples[id] ?? []).map((formas, persona) => {
      if (formas.length > 0) {
        return celda(
          formas,
          marcar((otras) => otras.simples[id]?.[persona] ?? []),
          notaDeLaCasilla(verbo, id, persona, formas),
        );
      }
      return entrada.sinImperativo !== undefined && persona > 0 ? vacia(entrada.sinImperativo) : null;
    });
  };

  const noPersonales = [
    celda([infinitivo], "regular"),
    celda(
      gerundio,
      marcar((formas) => formas.gerundio),
    ),
    celda(participio, marcaDelParticipio, participio.length > 1 ? "Los dos participios son válidos." : undefined),
    celda(combinar(["haber"], participio), marcaDelParticipio),
    celda(combinar(["habiendo"], participio), marcaDelParticipio),
  ];
  const avisos = pronominal ? [...lectura.avisos, avisoDePronominal(infinitivo, completas)] : lectura.avisos;
  return { ok: true, tabla: armarTabla("es", infinitivo, { ...lectura, avisos }, noPersonales, casillasDe) };
}

interface Leido {
  readonly verbo: VerboCastellano;
  readonly pronominal: boolean;
  readonly lectura: LecturaCastellana;
}

/** Qué verbo es, o la frase que dice por qué no se conjuga. */
export function leerInfinitivoCastellano(escrito: string): Leido | string {
  const texto = normalizar(escrito);
  const pronominal = /^(?:[a-zñáéíóúü]+[aeií]r|ir)se$/.test(texto);
  const sinPronombre = pronominal ? texto.slice(0, -2) : texto;
  const infinitivo = sinPronombre.replace(/(?<=[eo])ir$/, "ír");
  if (!/^(?:[a-zñáéíóúü]+[aeií]r|ir)$/.test(infinitivo)) {
    if (infinitivoConPronombres("es", texto) !== null) return SIN_LO_DE_DETRAS;
    return texto.includes(" ")
      ? "Escribe un solo verbo en infinitivo (terminado en -ar, -er o -ir)."
      : `«${escrito.trim()}» no es un infinitivo castellano: los infinitivos terminan en -ar, -er o -ir.`;
  }

  const noSeConjuga = NO_SE_CONJUGAN_ES.get(infinitivo);
  if (noSeConjuga !== undefined) return `No conjugo «${infinitivo}»: ${noSeConjuga}`;
  const partes = { infinitivo, raiz: infinitivo.slice(0, -2), conjugacion: conjugacionDe(infinitivo) };
  const lectura = leerVerbo(partes);
  if (typeof lectura === "string") return `No conjugo «${infinitivo}»: ${lectura}`;

  const otroSentido = OTROS_SENTIDOS_ES.get(infinitivo);
  const deEscribirlo = [
    ...(infinitivo === sinPronombre ? [] : [`Se escribe «${infinitivo}», con tilde.`]),
    ...(otroSentido === undefined ? [] : [otroSentido]),
  ];
  const dePorRegla = lectura.fiabilidad.startsWith("regla") ? lectura.avisos : [];
  const avisos = [...dePorRegla, ...deEscribirlo, ...lectura.avisos.slice(dePorRegla.length)];
  return { verbo: { ...partes, entrada: lectura.entrada }, pronominal, lectura: { ...lectura, avisos } };
}

const conjugacionDe = (infinitivo: string): Conjugacion =>
  infinitivo.endsWith("ar") ? "ar" : infinitivo.endsWith("er") ? "er" : "ir";

const combinar = (auxiliares: readonly string[], participios: readonly string[]): string[] =>
  auxiliares.flatMap((auxiliar) => participios.map((participio) => `${auxiliar} ${participio}`));

/** Lo que cambia al quitar una regla dice a qué se debe cada forma. */
function compararConLaRegla(verbo: VerboCastellano, completas: FormasCastellanas) {
  const sinIrregulares = formasDelVerbo(verbo, { irregulares: false, ortografia: true, acentos: true });
  const sinTildes = formasDelVerbo(verbo, { irregulares: false, ortografia: true, acentos: false });
  const aSecas = formasDelVerbo(verbo, SIN_NADA);
  return (elegir: (formas: FormasCastellanas) => readonly string[]): Marca => {
    if (!mismasFormas(elegir(completas), elegir(sinIrregulares))) return "irregular";
    if (!mismasFormas(elegir(sinIrregulares), elegir(sinTildes))) return "acentual";
    return mismasFormas(elegir(sinTildes), elegir(aSecas)) ? "regular" : "ortografica";
  };
}

function notaDeLaCasilla(
  { infinitivo, entrada }: VerboCastellano,
  tiempo: string,
  persona: number,
  formas: readonly string[],
): string | undefined {
  if (infinitivo === "ir" && tiempo === "imperativo_afirmativo" && persona === 3) {
    return "En afirmativo se usa «vamos»; «vayamos» es la forma del subjuntivo.";
  }
  return entrada.acentua === "doble" && formas.length > 1 && !tiempo.startsWith("subj_preterito")
    ? "Las dos acentuaciones son correctas."
    : undefined;
}

function avisoDePronominal(infinitivo: string, { simples }: FormasCastellanas): string {
  const [[yo = ""] = [], [tu = ""] = []] = simples.presente ?? [];
  return `Es pronominal: la tabla muestra «${infinitivo}» sin el pronombre. Se conjuga con me, te, se, nos, os, se delante (me ${yo}, te ${tu}…). En el imperativo afirmativo el pronombre va detrás y cambia la tilde (lávate); esas formas no se generan todavía.`;
}
