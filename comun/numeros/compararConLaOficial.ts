import { IDENTIDAD } from "../identidad.ts";
import type { CasillaNumerica } from "./casilla.ts";
import { escribirCifra } from "./escribirCifra.ts";
import { leerNumero, type NumeroLeido, soloLaCifra } from "./leerNumero.ts";

export const rotulosDeVeredicto = {
  oficial: "Coincide",
  exacto: "Coincide con el exacto",
  errata: "Coincide con una errata",
  alternativa: "Otra fórmula",
  decimales: "Faltan decimales",
  no: "No coincide",
  vacio: "Sin escribir",
  ilegible: "No es un número",
} as const;

export type Veredicto = keyof typeof rotulosDeVeredicto;
export const VEREDICTOS_QUE_PASAN: readonly Veredicto[] = ["oficial", "exacto"];

export interface VeredictoNumerico {
  readonly veredicto: Veredicto;
  readonly frase: string;
}

/** Cómo se llama a quien da la cifra: la de una pregunta de ORVELA no es oficial. */
const NOMBRES = {
  oficial: { entero: "la corrección oficial", corto: "la corrección" },
  practica: { entero: "la solución", corto: "la solución" },
} as const;

const NOTA = ` Mira la nota de ${IDENTIDAD.nombre}.`;

/**
 * Compara un resultado escrito a mano con una cifra corregida. Vale la de la corrección y vale la exacta, con los decimales
 * que se hayan escrito si son bastantes: rechazar algo bueno por su forma enseña que está mal.
 */
export function compararConLaOficial(
  escrito: string,
  casilla: CasillaNumerica,
  de: keyof typeof NOMBRES = "oficial",
): VeredictoNumerico {
  const texto = escrito.trim();
  if (texto === "") return { veredicto: "vacio", frase: "" };
  const cifra = leerNumero(casilla.oficial);
  if (!cifra) return { veredicto: "ilegible", frase: "Esta casilla no se puede comprobar." };
  const lecturas = leerDeVariasManeras(texto, cifra);
  if (lecturas.length === 0) {
    const frase = "Eso no es un número. Escríbelo con coma decimal: 156,67, 66,67 % o 1/22.";
    return { veredicto: "ilegible", frase };
  }
  return juzgar(lecturas, cifra, casilla, NOMBRES[de]);
}

interface Lectura extends NumeroLeido {
  /** Se ha escrito, o se ha entendido, como un tanto por ciento. */
  readonly enPorcentaje: boolean;
}

/** «1.234» puede ser mil doscientos o uno y pico, y «60» contesta igual de bien que «0,6» a «60 %». */
function leerDeVariasManeras(texto: string, cifra: NumeroLeido): Lectura[] {
  const cifras = soloLaCifra(texto);
  const agrupado = /^[-−]?\d{1,3}(?:\.\d{3})+$/.test(cifras) ? leerNumero(cifras.replaceAll(".", "")) : null;
  const lecturas = [leerNumero(texto), agrupado]
    .filter((leido) => leido !== null)
    .map((leido) => ({ ...leido, enPorcentaje: leido.porcentaje }));
  const comoPorcentaje = lecturas
    .filter((leido) => cifra.porcentaje && !leido.porcentaje && Number.isFinite(leido.decimales))
    .map((leido) => ({ ...leido, valor: leido.valor / 100, decimales: leido.decimales + 2, enPorcentaje: true }));
  return [...lecturas, ...comoPorcentaje];
}

function juzgar(
  lecturas: readonly Lectura[],
  cifra: NumeroLeido,
  casilla: CasillaNumerica,
  { entero, corto }: (typeof NOMBRES)[keyof typeof NOMBRES],
): VeredictoNumerico {
  const { oficial, exacto, aviso, alternativa, equivocaciones = [] } = casilla;
  const pedidos = decimalesPedidos(casilla, cifra);
  const son = (lectura: Lectura, valor: number, limite: number, cortando = false) =>
    iguales(lectura.valor, valor) ||
    (lectura.decimales >= pedidos && coincideEnSusDecimales(lectura, valor, limite, cortando));
  const limite = iguales(cifra.valor, exacto) ? Infinity : cifra.decimales;
  const comoLaOficial = lecturas.filter((lectura) => son(lectura, cifra.valor, limite));
  const esLaExacta = lecturas.some((lectura) => son(lectura, exacto, Infinity, aviso === "truncado"));

  const porEquivocacion = comoLaOficial.some(
    (lectura) =>
      Number.isFinite(lectura.decimales) &&
      lectura.decimales > cifra.decimales &&
      equivocaciones.some((mala) => enteroDe(mala, lectura.decimales) === enteroDe(lectura.valor, lectura.decimales)),
  );
  if (!esLaExacta && porEquivocacion) {
    const frase = `No coincide: redondeado da la cifra de ${corto}, pero es lo que sale con una equivocación de las de siempre.`;
    return { veredicto: "no", frase };
  }
  if (comoLaOficial.length > 0) {
    if (aviso !== "errata") return { veredicto: "oficial", frase: `Coincide con ${entero} (${oficial}).` };
    const bueno = escribirElBueno(exacto, cifra);
    return esLaExacta
      ? {
          veredicto: "oficial",
          frase: `Coincide, con los decimales que has escrito, con ${corto} y con el valor bueno, ${bueno}: la cifra de ${corto} (${oficial}) tiene una errata.`,
        }
      : {
          veredicto: "errata",
          frase: `Coincide con la cifra de ${corto} (${oficial}), pero esa cifra tiene una errata: el valor bueno es ${bueno}.${NOTA}`,
        };
  }
  if (esLaExacta) {
    const porque = {
      errata: `es el valor bueno: ${corto} escribe ${oficial}, que tiene una errata`,
      truncado: `${corto} corta el último decimal y escribe ${oficial}`,
      redondeo: `${corto} da ${oficial} porque redondea en un paso intermedio`,
      nada: `${corto} escribe ${oficial}`,
    }[aviso ?? "nada"];
    return { veredicto: "exacto", frase: `Coincide con el valor exacto; ${porque}.${aviso ? NOTA : ""}` };
  }
  if (alternativa !== undefined && lecturas.some((lectura) => son(lectura, alternativa, Infinity))) {
    const frase = `Sale con otra fórmula habitual, no con la que usa ${corto}, que da ${oficial}.${NOTA}`;
    return { veredicto: "alternativa", frase };
  }
  const corta = lecturas.find(
    ({ valor, decimales }) =>
      decimales < pedidos && [cifra.valor, exacto].some((bueno) => Math.abs(valor - bueno) < 10 ** -decimales),
  );
  if (corta) {
    const cuantos = Math.max(0, pedidos - (corta.enPorcentaje ? 2 : 0));
    const frase = `Escríbelo con ${cuantos === 1 ? "un decimal" : `${cuantos} decimales`}, como ${corto}, para poder compararlo.`;
    return { veredicto: "decimales", frase };
  }
  return { veredicto: "no", frase: `No coincide con ${entero}.` };
}

function decimalesPedidos({ decimales }: CasillaNumerica, cifra: NumeroLeido): number {
  const deMas = cifra.porcentaje ? 2 : 0;
  return decimales === undefined ? Math.min(cifra.decimales, 2 + deMas) : decimales + deMas;
}

const MARGEN = 1e-9;

const iguales = (uno: number, otro: number): boolean => Math.abs(uno - otro) <= MARGEN * Math.max(1, Math.abs(otro));

/** El número sin su coma, con esos decimales. Las mitades se alejan del cero. */
const enteroDe = (valor: number, decimales: number): number =>
  Math.sign(valor) * Math.floor(Math.abs(valor) * 10 ** decimales + 0.5 + MARGEN);

const cortado = (valor: number, decimales: number): number =>
  Math.sign(valor) * Math.floor(Math.abs(valor) * 10 ** decimales + MARGEN);

/** Con más decimales que el límite, lo que sobra se redondea; con menos, se redondea lo que se busca. */
function coincideEnSusDecimales(lectura: Lectura, valor: number, limite: number, cortando: boolean): boolean {
  if (!Number.isFinite(lectura.decimales)) return false;
  const decimales = Math.min(lectura.decimales, limite);
  const leido = enteroDe(lectura.valor, decimales);
  return leido === enteroDe(valor, decimales) || (cortando && leido === cortado(valor, decimales));
}

function escribirElBueno(exacto: number, { escritos, porcentaje }: NumeroLeido): string {
  const decimales = Number.isFinite(escritos) ? Math.max(2, escritos) : 4;
  return porcentaje ? `${escribirCifra(exacto * 100, decimales)} %` : escribirCifra(exacto, decimales);
}
