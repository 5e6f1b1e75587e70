import { ponerTilde } from "../signos/acentos.ts";
import type { Alto } from "../trozo.ts";
import { partir } from "./cambiarPiezas.ts";
import { PEQUENA, type Pieza } from "./pieza.ts";
import { FLECHA, llevaExtremos, RELACION } from "./signosConExtremos.ts";

/** Las piezas de una página, con cada signo entero y sólo en la suya: los hay que llegan en varias, o con lo que tienen al lado. */
export function conSignosEnteros(piezas: readonly Pieza[]): readonly Pieza[] {
  const separadas = piezas.flatMap(soltarRaya).flatMap(soltarRelacion).flatMap(soltarParentesis);
  const conLimites = unirMontadas(pegarSinPunto(separadas), comoLimite);
  // La de un equilibrio estirada son dos, y cada una lleva su raya.
  return unirMontadas(unirMontadas(conLimites, comoFlecha), comoFlecha);
}

/** La raya con la que empieza una flecha puede llegar con la letra de delante, «a −», y su punta, montada en ella: «→ b». */
function soltarRaya(pieza: Pieza, i: number, piezas: readonly Pieza[]): readonly Pieza[] {
  const siguiente = piezas[i + 1];
  const sigue =
    siguiente?.y === pieza.y && /^(?:−$|→)/.test(siguiente.texto) && pieza.fin - siguiente.x > 0.1 * pieza.tam;
  return sigue && /\S −$/.test(pieza.texto)
    ? partir(pieza, pieza.fin - 0.64 * pieza.tam, pieza.texto.length - 1)
    : [pieza];
}

/** Lo que sigue a una flecha o a un «=» con algo encima puede llegar en su mismo trozo: «→ B». */
function soltarRelacion(pieza: Pieza, i: number, piezas: readonly Pieza[]): readonly Pieza[] {
  const [encima, { x, tam, texto }] = [piezas[i - 1], pieza];
  const esSuya = encima && (/^[−=]$/.test(encima.texto) || (encima.tam < PEQUENA * tam && encima.y > pieza.y));
  const loLleva = esSuya && encima.fin > x + 0.05 * tam && encima.x < x + tam;
  const relacion = /^(?:⇐⇒|−+→|.)(?= \S)/u.exec(texto)?.[0] ?? "";
  if (!loLleva || !(FLECHA.test(relacion) || RELACION.test(relacion))) return [pieza];
  const ancho = relacion === "⇐⇒" ? 1.83 : relacion.startsWith("−") ? 1.5 : /[→⇒⇔]/.test(relacion) ? 1 : 0.78;
  const [signo, resto] = partir(pieza, x + Math.max(1.1, ancho) * tam, relacion.length) as [Pieza, Pieza];
  const fin = x + ancho * tam;
  return [
    { ...signo, fin },
    { ...resto, texto: resto.texto.trimStart() },
  ];
}

/** Lo que ocupa un paréntesis, en letras. */
const ANCHO_DE_PARENTESIS = 0.38;

/**
 * El paréntesis que cierra un número combinatorio llega en el mismo trozo que lo que lo sigue si va en su letra: el que abre otro,
 * «)(», o un signo, «) =».
 */
function soltarParentesis(pieza: Pieza, i: number, piezas: readonly Pieza[]): readonly Pieza[] {
  const { texto, x, fin, y, tam } = pieza;
  if (texto.trim() === ")(") return partir(pieza, (x + fin) / 2, 1);
  const [arriba, abajo] = piezas.slice(Math.max(0, i - 2), i);
  const cierra = abajo && arriba!.y > y && abajo.y < y && Math.max(arriba!.tam, abajo.tam) < PEQUENA * tam;
  return cierra && /^\) ?[=+−<>≤≥·]/.test(texto) ? partir(pieza, x + ANCHO_DE_PARENTESIS * tam, 1) : [pieza];
}

/** Dos piezas dibujadas una encima de otra que son una sola. */
function unirMontadas(piezas: readonly Pieza[], comoUna: (una: Pieza, otra: Pieza) => string | null): readonly Pieza[] {
  const juntas: Pieza[] = [];
  for (const pieza of piezas) {
    const anterior = juntas.at(-1);
    const baja = bajaDe(anterior?.texto, pieza.texto) * pieza.tam;
    const seMontan = anterior && Math.abs(anterior.y - pieza.y) <= baja && anterior.fin - pieza.x > 0.1 * pieza.tam;
    const texto = seMontan ? comoUna(anterior, pieza) : null;
    if (texto) {
      // Lo que está en su renglón de «≅» es el igual.
      const y = pieza.texto.startsWith("=") ? pieza.y : anterior!.y;
      juntas[juntas.length - 1] = { ...anterior!, texto, y, fin: Math.max(anterior!.fin, pieza.fin) };
    } else juntas.push(pieza);
  }
  return juntas;
}

/** Lo que baja la segunda parte de un signo de dos pisos, en letras. */
const DOS_PISOS: readonly (readonly [RegExp, RegExp, number])[] = [
  [/^[⇀⇌↽]$/, /^/, 0.25],
  [/^−$/, /^⇌/, 0.25],
  [/=$/, /^[–−]/, 0.4],
  [/–$/, /^–/, 0.25],
  [/^[−=]$/, /^−/, 0.25],
  [/^(?:−→|⇄)$/, /^[←−]/, 0.45],
  [/→$/, /^→/, 0.45],
  [/^[∼.]$/, /^=/, 0.6],
];
const bajaDe = (arriba = "", abajo: string): number =>
  DOS_PISOS.find(([una, otra]) => una.test(arriba) && otra.test(abajo))?.[2] ?? 0;

/** Al imprimir otra vez un PDF, la «ı» de «lím» puede quedar en otra fuente que lo demás. */
function pegarSinPunto(piezas: readonly Pieza[]): readonly Pieza[] {
  return piezas.flatMap((pieza, i) => {
    const vaTras = (una: Pieza | undefined, otra: Pieza | undefined): boolean =>
      una?.texto === "ı" && /^[mn]/.test(otra?.texto ?? "") && una.y === otra!.y && otra!.x - una.fin < 0.05 * una.tam;
    if (vaTras(piezas[i - 1], pieza)) return [];
    const siguiente = piezas[i + 1];
    return vaTras(pieza, siguiente) ? [{ ...siguiente!, texto: `ı${siguiente!.texto}`, x: pieza.x }] : [pieza];
  });
}

/** La tilde de «lím» y «máx» los parte en dos. */
function comoLimite(una: Pieza, otra: Pieza): string | null {
  const texto = ponerTilde(una.texto, otra.texto, true);
  return texto && llevaExtremos({ ...una, texto }) ? texto : null;
}

/**
 * Una flecha larga son varias rayas y una punta, o dos, y la de una inclusión lleva delante un gancho; la de un equilibrio es
 * una flecha encima de otra, y «≅», una tilde encima de un igual.
 */
const FLECHAS: readonly (readonly [RegExp, string])[] = [
  [/^−+$/, "−"],
  [/^==$/, "="],
  // Los enlaces de «CH2=CH2» y «HC≡CH» son dos o tres guiones.
  [/––/, "="],
  [/=–/, "≡"],
  // Hay fuentes que ponen la raya de «ℏ» con otra «h» debajo.
  [/^ħh/, "ħ"],
  [/^−+→$/, "−→"],
  [/^−+⇀$/, "⇀"],
  [/^↽−+$/, "↽"],
  [/^−*(?:⇀↽|↽⇀|⇌)−*$/, "⇌"],
  [/^(?:−→←|⇄)−*$/, "⇄"],
  [/^←−+$/, "←−"],
  [/^−*→→$/, "⇉"],
  [/^←−*→$/, "⟷"],
  [/=⇒/, "⟹"],
  [/[⇐⟸]=/, "⟸"],
  [/[⇐⟸]⇒/, "⟺"],
  [/[,↩↪]→/, "↪"],
  [/←[-↩↪]/, "↩"],
  [/⋊⋉/, "⋈"],
  [/∼=/, "≅"],
  [/\.=/, "≐"],
  // Los de una fecha, «18/08/2021», son otra cosa.
  [/(?<!\d)\/0(?!\d)/, "∅"],
];
function comoFlecha(una: Pieza, otra: Pieza): string | null {
  // Dos o tres rayas iguales, una debajo de otra, son también un enlace.
  if (/^[−=]$/.test(una.texto) && una.y > otra.y && !otra.texto.startsWith("⇌")) {
    return Math.abs(una.x - otra.x) < 0.1 ? (una.texto === "−" ? "=" : "≡") + otra.texto.slice(1) : null;
  }
  const juntas = una.texto + otra.texto;
  const flecha = FLECHAS.find(([trozos]) => trozos.test(juntas));
  return flecha ? juntas.replace(...flecha) : null;
}

/** Los trozos de «newtx» son más bajos que una letra, y cuelgan de su sitio. */
const loQueCuelga = ({ alto, y, tam }: Pieza): Alto => alto ?? { arriba: y, abajo: y - 0.2 * tam };

/** El signo de una raíz muy alta se pinta a trozos, uno encima de otro. */
export function juntarRaices(piezas: readonly Pieza[]): readonly Pieza[] {
  const juntas: Pieza[] = [];
  for (const pieza of piezas) {
    const anterior = juntas.at(-1);
    if (anterior?.texto === "√" && pieza.texto === "√" && Math.abs(anterior.x - pieza.x) < 0.5) {
      const [una, otra] = [loQueCuelga(anterior), loQueCuelga(pieza)];
      const alto = { arriba: Math.max(una.arriba, otra.arriba), abajo: Math.min(una.abajo, otra.abajo) };
      juntas[juntas.length - 1] = { ...anterior, alto };
    } else juntas.push(pieza);
  }
  return juntas;
}

/** Una barra algo más alta que su renglón son dos, casi una encima de otra, y la primera puede venir en «(t)|». */
export const quitarBarras = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas.flatMap((pieza, i) => {
    const [anterior, barra] = [piezas[i - 1], /^[|∣‖]/.exec(pieza.texto)?.[0]];
    // Entre la de encima de una columna y la de debajo cabe la columna.
    const seTocan = anterior && Math.abs(anterior.y - pieza.y) < 1.5 * pieza.tam;
    const sePisan = seTocan && barra && anterior.texto.trimEnd().endsWith(barra) && !pieza.fija;
    const cuanto = sePisan ? (anterior.fin - pieza.x) / pieza.tam : 0;
    if (cuanto < 0.15 || cuanto > 0.6) return [pieza];
    const resto = pieza.texto.slice(1);
    return resto.trim() ? [{ ...pieza, texto: resto, x: anterior!.fin }] : [];
  });
