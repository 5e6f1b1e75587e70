import { CRECE } from "../signos/signosAltos.ts";
import { ponerTilde } from "../signos/acentos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA } from "../dibujos/trazados.ts";
import { asentar } from "./asentar.ts";
import { encogerFlechas, encogerLimites } from "./encoger.ts";
import { ponerErrores } from "./errores.ts";
import { ponerExtremos, vaSeguida } from "./extremos.ts";
import { FLECHA, llevaExtremos, RELACION } from "./signosConExtremos.ts";
import { ponerInclinados } from "./inclinados.ts";
import { ponerLlaves, ponerLlavesDeQuebrado, sinRayasDeLlaves } from "./llaves.ts";
import { juntarMatrices, juntarPuntos } from "./matrices.ts";
import { partir } from "./cambiarPiezas.ts";
import { acercarRayas } from "./cubiertas.ts";
import { estaDentro, estaEncima, mide, pintadasConElla, subraya } from "./deUnaRaya.ts";
import { ponerMedia } from "./medias.ts";
import { partirEnElBorde, ponerIncompleto, ponerQuebrado } from "./quebrados.ts";
import { ponerRaiz } from "./raices.ts";
import { altoDe, OPERADOR, PEQUENA, type Pieza } from "./pieza.ts";
import { esDeFila } from "./rayaDeFila.ts";
import { ponerRotulos } from "./rotulos.ts";
import { ponerSinLlave } from "./sinLlave.ts";
import { ponerNombresDeSustancias } from "./sustanciasConNombre.ts";
import { ponerTildes } from "./tildes.ts";
import type { Alto } from "../trozo.ts";

/**
 * Lo que en una fórmula va encima y debajo de otra cosa, hecho uno con ella y puesto en su renglón: quebrados, raíces,
 * sumas con sus extremos y matrices. Se mira dónde está cada pieza y lo que ocupa, y no en qué orden se pintó.
 */
export function juntarFormulas(desordenadas: readonly Pieza[], todas: readonly Raya[]): readonly Pieza[] {
  const sueltas = desordenadas.map((pieza, orden) => ({ ...pieza, orden }));
  const rayas = todas.map((raya) => ({ ...raya, orden: ordenDe(raya, sueltas) }));
  const estaTumbada = ({ x, fin, abajo, arriba }: Raya) => fin - x > arriba - abajo;
  const tumbadas = sinRayasDeLlaves(sinBordes(rayas.filter(estaTumbada)), sueltas);
  const separadas = encogerLimites(acercarRayas(sueltas), tumbadas)
    .flatMap(soltarRaya)
    .flatMap(soltarRelacion)
    .flatMap(soltarParentesis);
  // La de un equilibrio estirada son dos, y cada una lleva su raya.
  const unidas = unirMontadas(unirMontadas(unirMontadas(pegarSinPunto(separadas), comoLimite), comoFlecha), comoFlecha);
  const dePie = rayas.length > RAYAS_DE_UNA_PAGINA ? [] : rayas.filter((raya) => !estaTumbada(raya));
  let piezas = juntarPuntos(asentar(ponerTildes(quitarBarras(juntarRaices(ponerErrores(encogerFlechas(unidas)))))));
  // Primero los de dentro: para el de fuera ya son una sola cosa.
  const largo = ({ x, fin }: Raya) => Math.round(10 * (fin - x));
  const porLargo = (tumbadas.length > RAYAS_DE_UNA_PAGINA ? [] : tumbadas)
    .filter((raya) => !esBorde(raya, dePie) && !esDeFila(raya, tumbadas, dePie))
    .toSorted((una, otra) => largo(una) - largo(otra) || una.abajo - otra.abajo);
  let sinRaices = tumbadas;
  for (const raya of porLargo) {
    const conSuRaya = rayarIntegral(piezas, raya);
    if (conSuRaya) {
      piezas = conSuRaya;
      continue;
    }
    if (subraya(raya, piezas)) continue;
    piezas = ponerLlavesDeQuebrado(piezas, raya).flatMap((pieza) => partirEnElBorde(pieza, raya));
    for (const lado of [true, false]) {
      // Una suma que no se pintó con él puede ser del renglón de debajo.
      const seguidas = pintadasConElla(piezas, raya);
      const seguida = seguidas === piezas ? () => true : (pieza: Pieza) => seguidas.includes(pieza);
      const estaAhi = (pieza: Pieza) => estaEncima(pieza, raya) === lado && estaDentro(pieza, raya) && seguida(pieza);
      piezas = juntar(piezas, estaAhi, dePie, raya);
    }
    const conSuRaiz = ponerRaiz(piezas, raya, sinRaices);
    // La de una raíz ya puesta no parece la de una tabla.
    if (conSuRaiz) sinRaices = sinRaices.filter((otra) => otra !== raya);
    piezas =
      conSuRaiz ??
      ponerIncompleto(piezas, raya) ??
      ponerMedia(piezas, raya, sinRaices) ??
      ponerQuebrado(piezas, raya, sinRaices) ??
      piezas;
  }
  const conLlaves = ponerLlaves(ponerSinLlave(ponerInclinados(juntar(piezas, () => true, dePie))));
  return ponerRotulos(ponerNombresDeSustancias(conLlaves)).map(escribirLargas);
}

/** Hay páginas web que pintan una raya y luego sus dos bordes, y no son tres. */
function sinBordes(rayas: readonly Raya[]): readonly Raya[] {
  const gruesas = rayas.length > RAYAS_DE_UNA_PAGINA ? [] : rayas.filter(({ abajo, arriba }) => arriba > abajo);
  const estaEnElBorde = ({ abajo }: Raya, gruesa: Raya) =>
    Math.min(Math.abs(gruesa.arriba - abajo), Math.abs(gruesa.abajo - abajo)) < 0.01;
  return rayas.filter(
    (raya) => raya.arriba > raya.abajo || !gruesas.some((otra) => estaEnElBorde(raya, otra) && mide(otra, raya)),
  );
}

/** La de encima de un recuadro, con una de pie en cada punta, no divide lo que hay dentro. */
const esBorde = ({ x, fin, abajo }: Raya, dePie: readonly Raya[]): boolean => {
  const tocan = dePie.filter((otra) => otra.arriba > abajo - 1 && otra.abajo < abajo + 1);
  return [x, fin].every((punta) => tocan.some((otra) => Math.abs(otra.x - punta) < 1));
};

/** Una flecha larga puede llegar hecha, a trozos en una sola pieza. En un programa, «x←−1» es otra cosa. */
const LARGAS: readonly (readonly [RegExp, string])[] = [
  [/−+→/g, "⟶"],
  [/←−(?![\d\p{L}])/gu, "⟵"],
  [/←→/g, "⟷"],
  [/⇐⇒/g, "⟺"],
  // La unión de dos tablas es un triángulo y otro.
  [/▷◁/g, "⋈"],
  // «1 N ≙ 1 cm», a qué equivale algo en un dibujo a escala, es un igual con una cuña encima.
  [/=\^\(∧\)/g, "≙"],
];
const escribirLargas = (pieza: Pieza): Pieza =>
  pieza.fija || !/[←⇐−][→⇒−]|▷◁|=\^/.test(pieza.texto)
    ? pieza
    : { ...pieza, texto: LARGAS.reduce((texto, flecha) => texto.replace(...flecha), pieza.texto) };

/** Cuántas piezas se pintaron antes que una raya. De LibreOffice y de las páginas web, que no siguen ningún orden, no vale de nada. */
function ordenDe({ sigue, esDeFormula }: Raya, piezas: readonly Pieza[]): number | undefined {
  if (!sigue || esDeFormula) return undefined;
  const [suX, suY] = sigue;
  const siguiente = piezas.find(({ x, fin, y }) => Math.abs(y - suY) < 0.1 && x < suX + 0.1 && fin > suX);
  return siguiente?.cuerpo === undefined ? siguiente?.orden : undefined;
}

/** La integral superior de Riemann lleva una raya encima, y la inferior, debajo: no valen lo mismo. */
function rayarIntegral(piezas: readonly Pieza[], raya: Raya): readonly Pieza[] | null {
  const toca = (uno: number, otro: number, tam: number) => Math.abs(uno - otro) < 0.5 * tam;
  const integral = piezas.find(
    ({ texto, x, fin, tam, alto }) =>
      texto.trim() === "∫" &&
      alto &&
      Math.abs(raya.x - x) < 0.3 * tam &&
      raya.fin - fin < 1.5 * tam &&
      (toca(raya.abajo, alto.arriba, tam) || toca(raya.arriba, alto.abajo, tam)),
  );
  if (!integral) return null;
  // La del conjugado de una integral cubre también lo que integra.
  const estaEnSuRenglon = ({ y, tam }: Pieza) => Math.abs(y - integral.y) < 0.1 * tam && tam > PEQUENA * integral.tam;
  const loCubre = (pieza: Pieza) => pieza !== integral && estaDentro(pieza, raya) && estaEnSuRenglon(pieza);
  if (piezas.some(loCubre)) return null;
  const esSuperior = raya.abajo > integral.y;
  // La de un quebrado tiene algo al otro lado.
  const esDeQuebrado = piezas.some(
    (pieza) =>
      estaDentro(pieza, raya) &&
      estaEncima(pieza, raya) === esSuperior &&
      Math.abs(pieza.y - raya.abajo) < 1.2 * pieza.tam,
  );
  const texto = esSuperior ? "⨛" : "⨜";
  return esDeQuebrado ? null : piezas.map((pieza) => (pieza === integral ? { ...pieza, texto } : pieza));
}

/** Entre una suma y la raya de su quebrado cabe su extremo, y no otro renglón. */
const CERCA_DE_LA_RAYA = 1.4;

/** Las sumas y las matrices de un sitio. */
function juntar(
  piezas: readonly Pieza[],
  estaAhi: (pieza: Pieza) => boolean,
  dePie: readonly Raya[],
  raya?: Raya,
): readonly Pieza[] {
  const dentro = piezas.filter(estaAhi);
  const estaCerca = (pieza: Pieza) => {
    const { arriba, abajo } = altoDe(pieza);
    // Lo que sigue en su renglón a algo que sobresale de una raya tampoco es de su quebrado.
    return (
      !raya ||
      (Math.max(abajo - raya.arriba, raya.abajo - arriba) < CERCA_DE_LA_RAYA * pieza.tam &&
        !piezas.some((otra) => vaSeguida(otra, pieza) && !estaDentro(otra, raya)))
    );
  };
  if (!dentro.some((pieza) => (llevaExtremos(pieza) || CRECE.test(pieza.texto)) && estaCerca(pieza))) return piezas;
  // Una suma que está en un quebrado lleva ahí lo que suma; si no, el quebrado es uno de sus extremos.
  const sumaAlgo = (suma: Pieza) =>
    !raya ||
    !OPERADOR.test(suma.texto) ||
    dentro.some(({ texto, y, x, tam }) => x > suma.x && Math.abs(y - suma.y) < 0.25 * tam && !CRECE.test(texto));
  const conExtremos = ponerExtremos(piezas, (pieza) => estaCerca(pieza) && sumaAlgo(pieza), estaAhi);
  return juntarMatrices(conExtremos, (pieza) => estaAhi(pieza) && estaCerca(pieza), dePie);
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
function juntarRaices(piezas: readonly Pieza[]): readonly Pieza[] {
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
const quitarBarras = (piezas: readonly Pieza[]): readonly Pieza[] =>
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
