import type { TrozoConLetra } from "../trozo.ts";
import { cruzarFlechas } from "./flechasCruzadas.ts";

/** La raya con que KaTeX niega un signo. */
const RAYA_DE_KATEX = "\ue020";

/** La de una flecha de unicode-math, «f(x_n) ↛ f(x)», ya está en ella. */
const RAYA_SIN_PONER = /(?<![←-⇿⟂⟵-⟿])\u0338(\s*)(\S)/gu;

const tachar = (signo: string): string => `${signo}\u0338`.normalize("NFC");

/** Las de un trozo que las trae delante de su signo, y las comillas que son dos ángulos. */
export const ponerRayas = (str: string): string =>
  str
    .replace(RAYA_SIN_PONER, (_, hueco, signo) => hueco + tachar(signo))
    .replace(/([‹›])\1/g, (_, angulo) => COMILLAS[angulo]!);

/** Los trozos de una página, con los que se pintan casi uno encima de otro hechos uno: «»», «€» y «≠». */
export const juntarMontados = <T extends TrozoConLetra>(trozos: readonly T[]): T[] =>
  tacharSignos(ponerEuros(juntarAngulos(componer(cruzarFlechas(trozos)))));

/** Lo que puede llevar esa raya encima. */
const SE_NIEGA = "[=≡∼≃≈≅∝≤≥<>∈∋⊂⊃⊆⊇∣∥⊥⊢⊨←-⇿⟵-⟿]";
const EMPIEZA_POR_EL = new RegExp(`^${SE_NIEGA}`, "u");
const ACABA_EN_EL = new RegExp(`${SE_NIEGA}$`, "u");
const EN_MEDIO = new RegExp(`(?!^)${SE_NIEGA}(?!$)`, "gu");

/** Lo que ocupan en las fórmulas de una página web, en letras. */
const ANCHO_DE_IGUAL = 0.778;
const ANCHO_DE_FLECHA = 1;

/** Si esa raya cae encima de un signo de un trozo, «= 0», «) →» o «max = sup»: cuál es. */
function dondeNiega({ str, width, transform: suyo }: TrozoConLetra, transform: readonly number[]): number {
  const [tam, x, y] = [suyo[3]!, suyo[4]!, suyo[5]!];
  // Una página web redondea las alturas a sus píxeles, y la raya baja algo más que su signo.
  const baja = y - transform[5]!;
  if (baja < -0.8 || baja > Math.max(0.8, 0.25 * tam)) return -1;
  const estaEn = (sitio: number) => Math.abs(sitio - transform[4]!) < 0.5;
  if (EMPIEZA_POR_EL.test(str) && estaEn(x)) return 0;
  const ancho = /[←-⇿]$/.test(str) ? ANCHO_DE_FLECHA : ANCHO_DE_IGUAL;
  if (ACABA_EN_EL.test(str) && estaEn(x + width - ancho * tam)) return str.length - 1;
  // En medio no se sabe lo que mide cada letra, pero no puede estar lejos.
  const lejosDe = (cual: number) => Math.abs(x + (cual * width) / str.length - transform[4]!);
  const [enMedio = -1] = Array.from(str.matchAll(EN_MEDIO), ({ index }) => index)
    .filter((cual) => lejosDe(cual) < tam)
    .toSorted((uno, otro) => lejosDe(uno) - lejosDe(otro));
  return enMedio;
}

const COMILLAS: Readonly<Record<string, string>> = { "‹": "«", "›": "»" };

/** Donde una letra no trae «, LaTeX pone dos ángulos casi uno encima del otro, que pueden llegar juntos o no. */
function juntarAngulos<T extends TrozoConLetra>(trozos: readonly T[]): T[] {
  const sonUna = (una: T | undefined, otra: T | undefined) =>
    una !== undefined &&
    una.str === otra?.str &&
    Object.hasOwn(COMILLAS, una.str) &&
    Math.abs(otra.transform[4]! - una.transform[4]!) < 0.7 * una.width;
  return trozos.map((trozo, i) => {
    const encima = trozos[i + 1];
    if (sonUna(trozo, encima)) {
      const width = encima!.transform[4]! + encima!.width - trozo.transform[4]!;
      return { ...trozo, str: COMILLAS[trozo.str]!, width };
    }
    return sonUna(trozos[i - 1], trozo) ? { ...trozo, str: "" } : trozo;
  });
}

/** La composición de dos relaciones, «⨾», es una «o» pequeña encima de un «9». */
function componer<T extends TrozoConLetra>(trozos: readonly T[]): readonly T[] {
  const esNueve = (nueve: T | undefined, o: T | undefined) => {
    if (nueve?.str !== "9" || o?.str !== "o" || o.transform[3] !== nueve.transform[3]) return false;
    const [corrido, baja] = [4, 5].map((cual) => (o.transform[cual]! - nueve.transform[cual]!) / o.transform[3]!);
    return Math.abs(corrido!) < 0.05 && baja! > 0.7 && baja! < 1;
  };
  return trozos.map((trozo, i) => {
    if (esNueve(trozo, trozos[i - 1])) return { ...trozo, str: "" };
    if (!esNueve(trozos[i + 1], trozo)) return trozo;
    const [tam, x, y] = [2 * trozo.transform[3]!, trozo.transform[4]!, trozos[i + 1]!.transform[5]!];
    return { ...trozo, str: "⨾", transform: [tam, 0, 0, tam, x, y + 0.17 * tam] };
  });
}

/** El de una letra que no lo trae es una «C» con un «=» encima. */
function ponerEuros<T extends TrozoConLetra>(trozos: T[]): T[] {
  const esEuro = (igual: T | undefined, letra: T | undefined) =>
    igual?.str === "=" &&
    letra?.str.startsWith("C") &&
    Math.abs(letra.transform[4]! - igual.transform[4]!) < 0.5 * igual.width;
  return trozos.map((trozo, i) => {
    if (esEuro(trozo, trozos[i + 1])) return { ...trozo, str: "" };
    return esEuro(trozos[i - 1], trozo) ? { ...trozo, str: trozo.str.replace("C", "€") } : trozo;
  });
}

const sinRaya = <T extends TrozoConLetra>(trozo: T, ocupa: number): T => ({
  ...trozo,
  str: trozo.str.slice(1),
  width: trozo.width - ocupa,
  transform: trozo.transform.with(4, trozo.transform[4]! + ocupa),
});

/**
 * La raya que niega un signo va delante, sin ocupar nada: llega como un «6» pegado a «=» o a «∈», o al final de lo que hay
 * delante, «|A|̸», si es de su misma letra. O encima de él.
 */
function tacharSignos<T extends TrozoConLetra>(trozos: T[]): T[] {
  for (const [i, raya] of trozos.entries()) {
    if (tacharElQueTapa(trozos, i, raya)) continue;
    tacharElDeDelante(trozos, i, raya);
    tacharElSiguiente(trozos, i, raya);
  }
  return trozos;
}

/** La de KaTeX puede ir justo encima de uno que se pintó algo antes, y llegar con lo que lo sigue: «\ue020 0». */
function tacharElQueTapa<T extends TrozoConLetra>(trozos: T[], i: number, { str, transform, width }: T): boolean {
  if (!str.startsWith(RAYA_DE_KATEX)) return false;
  const debajo = trozos.findLastIndex((otro, j) => j < i && dondeNiega(otro, transform) !== -1);
  if (debajo === -1) return false;
  const negado = trozos[debajo]!;
  const cual = dondeNiega(negado, transform);
  const escrito = negado.str.slice(0, cual) + tachar(negado.str[cual]!) + negado.str.slice(cual + 1);
  trozos[debajo] = { ...negado, str: escrito };
  trozos[i] = sinRaya(trozos[i]!, Math.min(width, ANCHO_DE_IGUAL * transform[3]!));
  return true;
}

function tacharElDeDelante<T extends TrozoConLetra>(trozos: T[], i: number, { str, transform, width }: T): void {
  const esDeKatex = str.startsWith(RAYA_DE_KATEX);
  const tapado = esDeKatex || str.startsWith("/") ? trozos[i - 1] : undefined;
  if (!tapado) return;
  const corrido = tapado.transform[4]! + tapado.width - transform[4]!;
  // La de KaTeX no es otra cosa, y su signo puede venir con lo de delante: «| =».
  const esSuya = esDeKatex ? ACABA_EN_EL : /^=$/;
  if (!esSuya.test(tapado.str) || corrido <= (str === "/" ? 0.5 * width : 0)) return;
  trozos[i - 1] = { ...tapado, str: tapado.str.replace(/.$/u, tachar) };
  // En las páginas web, la raya llega con lo que va detrás.
  trozos[i] = sinRaya(trozos[i]!, corrido);
}

function tacharElSiguiente<T extends TrozoConLetra>(trozos: T[], i: number, { str, transform, width }: T): void {
  const esSola = /^(?:[67]|\u0338)$/.test(str) && width <= 0.01 * transform[3]!;
  if (!esSola && !/.\u0338$/su.test(str)) return;
  const siguiente = trozos.findIndex((otro, j) => j > i && otro.str.trim() !== "");
  const signo = trozos[siguiente]?.str;
  if (!signo || Math.abs(trozos[siguiente]!.transform[4]! - transform[4]! - width) > 0.7 * transform[3]!) return;
  const tachado = str === "7" ? signo.replace(/^−?→/, "↦") : tachar(signo[0]!) + signo.slice(1);
  if (!esSola && tachado.length > signo.length) return;
  trozos[siguiente] = { ...trozos[siguiente]!, str: tachado };
  trozos[i] = { ...trozos[i]!, str: str.slice(0, -1) };
}
