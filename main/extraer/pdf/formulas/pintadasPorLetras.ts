import type { Dibujado } from "../dibujos/dibujos.ts";
import type { SignoDibujado } from "../dibujos/signosTrazados.ts";
import type { Raya } from "../dibujos/trazados.ts";
import type { Elevado } from "../signos/elevados.ts";
import type { Pluma } from "../signos/pluma.ts";
import { enMedioDe } from "../trozo.ts";
import { FRASE } from "./palabras.ts";
import { estaTumbada } from "./rayaDeFila.ts";

type Letra = Pluma["letras"][number];

/** Lo escrito seguido en un renglón con una misma letra, menos las palabras, que van cada una en la suya. */
interface Tirada {
  readonly letras: readonly Letra[];
  readonly esPalabra: boolean;
  /** Va en un renglón de texto. */
  readonly esDeTexto: boolean;
}

export interface Ecuacion {
  readonly sitio: Raya;
  /** Donde se deja sitio a lo que se pintará después: el lector lo toma por un espacio. */
  readonly huecos: readonly Elevado[];
  /** Los que no son letras, sino rayas. */
  readonly signos: readonly SignoDibujado[];
}

/** Las letras con las que escribe los signos, que también son las de un LaTeX antiguo: ése lleva además las suyas. */
const DEL_EDITOR = /(?:^|\+)(?:Symbol|MT[- ]?Extra|Euclid)/i;
const DE_TEX = /(?:^|\+)cm(?:sy|ex|mi)\d/i;
/** «(%o2)»: Maxima también pinta «( )» antes que lo de dentro. En un libro que habla de ella hay más letras. */
const DE_MAXIMA = /\(%o\d+\)/;
const DE_WINDOWS = /courier|tahoma|arial|symbol/i;

/**
 * El editor de ecuaciones de Word pinta primero todas las letras redondas de una ecuación, luego las cursivas y luego los
 * signos: de «f(x) = 2», «( ) 2», «f x» y «=». Las raíces y las barras son rayas. Aquí se ve dónde está cada una entera.
 */
export function buscarEcuaciones(
  { letras, rayas, inclinadas, escrito }: Dibujado,
  nombreDe: (letra: string) => string,
): readonly Ecuacion[] {
  const nombresDe = (suyas: readonly Letra[]) => Array.from(new Set(suyas.map(({ fontName }) => fontName)), nombreDe);
  const nombres = nombresDe(letras);
  const esDeMaxima = DE_MAXIMA.test(escrito) && nombres.every((nombre) => DE_WINDOWS.test(nombre));
  // Hay programas que pintan los puntos de las listas con la misma letra, y detrás de su texto.
  const sinPuntos = nombresDe(letras.filter(({ str }) => !/^[•♦◦▪■●·\s]*$/.test(str)));
  const lasHay = esDeMaxima || sinPuntos.some((nombre) => DEL_EDITOR.test(nombre));
  if (!lasHay || nombres.some((nombre) => DE_TEX.test(nombre))) return [];
  const ecuaciones = buscarPintadasPorLetras(letras).map((suyas) => {
    const sitio = sitioDe(suyas);
    // Una suma es más grande que lo que suma.
    const deTexto = suyas.filter(({ fontName }) => !DEL_EDITOR.test(nombreDe(fontName)));
    const tam = Math.max(...(deTexto.length > 0 ? deTexto : suyas).map(({ transform }) => transform[3]!));
    // Los bordes de la celda en la que está quedan más lejos.
    const margen = 0.4 * tam;
    const seTocan = ({ x, fin, abajo, arriba }: Raya) =>
      x < sitio.fin + margen && fin > sitio.x - margen && arriba < sitio.arriba + tam && abajo > sitio.abajo - tam;
    const signos = leerRayas(rayas.filter(seTocan), inclinadas, tam).filter(({ ocupa }) => seTocan(ocupa));
    return { sitio: [sitio, ...signos.map(({ ocupa }) => ocupa)].reduce(juntar), huecos: huecosDe(suyas), signos };
  });
  const estaEnOtra = ({ x, abajo }: Raya) =>
    ecuaciones.some(({ sitio }) => x > sitio.x && x < sitio.fin && abajo > sitio.abajo && abajo < sitio.arriba);
  return [
    ...ecuaciones,
    ...leerRaicesSueltas(
      letras,
      rayas.filter((raya) => !estaEnOtra(raya)),
      inclinadas,
    ),
  ];
}

/** La de «√2» no lleva al lado nada que se lea antes; se la conoce por el palo que baja hasta su pico. */
function leerRaicesSueltas(
  letras: readonly Letra[],
  rayas: readonly Raya[],
  inclinadas: readonly Raya[],
): readonly Ecuacion[] {
  return rayas.flatMap((raya) => {
    const palo = inclinadas.find((una) => acabaEn(una, raya));
    const bajaHastaEl = ({ fin, abajo, arriba }: Raya) =>
      palo && Math.abs(fin - palo.x) < 0.5 && Math.abs(abajo - palo.abajo) < 0.5 && arriba < palo.arriba;
    if (!palo || !inclinadas.some(bajaHastaEl)) return [];
    const estaDebajo = ({ transform: [, , , , x = 0, y = 0] }: Letra) =>
      x > raya.x - 1 && x < raya.fin && y > palo.abajo - 2 && y < raya.abajo;
    const [primera, ultima] = [letras.findIndex(estaDebajo), letras.findLastIndex(estaDebajo)];
    const suyas = primera === -1 ? [] : letras.slice(primera, ultima + 1);
    if (suyas.length === 0 || !suyas.every(estaDebajo)) return [];
    const signos = leerRayas([raya], [palo], Math.max(...suyas.map(({ transform }) => transform[3]!)));
    const sitio = signos.map(({ ocupa }) => ocupa).reduce(juntar, sitioDe(suyas));
    return [{ sitio, huecos: huecosDe(letras.slice(Math.max(0, primera - 1), ultima + 2)), signos }];
  });
}

/** Las palabras que lleva una ecuación son pocas: «si x > 0, en otro caso». */
const LETRAS_DE_UN_TEXTO = 30;
const TIRADAS_DE_UNA_ECUACION = 200;

function buscarPintadasPorLetras(letras: readonly Letra[]): readonly (readonly Letra[])[] {
  const tiradas = enTiradas(letras);
  /** Por qué tirada empieza cada grupo. */
  const empiezan: number[] = [];
  let trasElTexto = 0;
  for (const [i, tirada] of tiradas.entries()) {
    const desde = Math.max(trasElTexto, i - TIRADAS_DE_UNA_ECUACION);
    const otra = tiradas.slice(desde, i).findIndex((una) => vaDelante(tirada, una));
    while (otra !== -1 && empiezan.at(-1)! > desde + otra) empiezan.pop();
    if (otra === -1) empiezan.push(i);
    if (tirada.esDeTexto) trasElTexto = i + 1;
  }
  return empiezan
    .map((desde, i) => [desde, empiezan[i + 1] ?? tiradas.length] as const)
    .filter(([desde, hasta]) => hasta - desde > 1)
    .map((grupo) => conSusPalabras(grupo, tiradas).flatMap((tirada) => tirada.letras))
    .filter((suyas) => tieneVariasLetras(suyas) && vanSeguidas(suyas) && cabeEnUnaEcuacion(suyas));
}

/** Lo más alta que es una ecuación, en letras. Media página pintada en desorden es un texto o un dibujo. */
const ALTO_DE_ECUACION = 15;

function cabeEnUnaEcuacion(letras: readonly Letra[]): boolean {
  const { abajo, arriba } = sitioDe(letras);
  return arriba - abajo < ALTO_DE_ECUACION * Math.max(...letras.map(({ transform }) => transform[3]!));
}

/**
 * Una palabra que se ha pintado justo antes o justo después, dentro de la ecuación, es de ella: el «máx» de «f_máx». Y el
 * último signo puede pintarse también el último.
 */
function conSusPalabras([desde, hasta]: readonly [number, number], tiradas: readonly Tirada[]): readonly Tirada[] {
  const { x, fin, abajo, arriba } = sitioDe(tiradas.slice(desde, hasta).flatMap(({ letras }) => letras));
  const estaDentro = (tirada: Tirada | undefined, margen: number) => {
    const [, , , tam = 0, suX = NaN, suY = NaN] = tirada?.letras[0]!.transform ?? [];
    return suX > x && suX < fin + margen * tam && suY > abajo && suY < arriba;
  };
  let [primera, ultima] = [desde, hasta];
  while (estaDentro(tiradas[primera - 1], 0.3)) primera -= 1;
  while (estaDentro(tiradas[ultima], tiradas[ultima]?.letras.length === 1 ? 0.6 : -0.3)) ultima += 1;
  return tiradas.slice(primera, ultima);
}

function enTiradas(letras: readonly Letra[]): readonly Tirada[] {
  const sigue = (letra: Letra, anterior: Letra) =>
    anterior.fontName === letra.fontName &&
    anterior.transform[5] === letra.transform[5] &&
    anterior.transform[3] === letra.transform[3] &&
    letra.transform[4]! > anterior.transform[4]!;
  return partir(letras, sigue).flatMap((renglon) => {
    const vaPegada = (letra: Letra, anterior: Letra) =>
      letra.transform[4]! - finDe(anterior) < 0.1 * letra.transform[3]!;
    const trozos = partir(renglon, vaPegada).map((suyas) => ({
      letras: suyas,
      esPalabra: FRASE.test(suyas.map(({ str }) => str).join("")),
    }));
    return partir(trozos, (trozo, anterior) => !trozo.esPalabra && !anterior.esPalabra).map((suyos) => ({
      letras: suyos.flatMap((trozo) => trozo.letras),
      esPalabra: suyos[0]!.esPalabra,
      esDeTexto: suyos[0]!.esPalabra && renglon.length > LETRAS_DE_UN_TEXTO,
    }));
  });
}

/** En grupos de los que siguen cada uno al de antes. */
function partir<T>(todos: readonly T[], sigue: (uno: T, anterior: T) => boolean): readonly T[][] {
  const grupos: T[][] = [];
  for (const uno of todos) {
    const anterior = grupos.at(-1)?.at(-1);
    if (anterior && sigue(uno, anterior)) grupos.at(-1)!.push(uno);
    else grupos.push([uno]);
  }
  return grupos;
}

const finDe = ({ transform, width }: Letra): number => transform[4]! + width;

/** Lo que un exponente o un numerador se apartan del renglón; el siguiente está más abajo. */
const MISMO_RENGLON = 0.8;

/** Si lo que se pinta ahora se lee antes que algo ya pintado en su renglón. */
function vaDelante(tirada: Tirada, otra: Tirada): boolean {
  const [primera, ultima] = [tirada.letras[0]!, otra.letras.at(-1)!];
  const [[, , , tam = 0, , y = 0], [, , , suTam = 0, suX = 0, suY = 0]] = [primera.transform, ultima.transform];
  return (
    !otra.esPalabra && Math.abs(y - suY) < MISMO_RENGLON * Math.max(tam, suTam) && finDe(primera) < suX + 0.2 * tam
  );
}

/** Las casillas de un esquema también se pintan en cualquier orden, todas con la misma. */
const tieneVariasLetras = (letras: readonly Letra[]): boolean =>
  letras.some(
    ({ fontName, transform }) => fontName !== letras[0]!.fontName || transform[3] !== letras[0]!.transform[3],
  );

/** Lo más lejos que puede quedar un signo de la ecuación del siguiente, en letras. */
const HUECO_DE_ECUACION = 5;

/** Lo que en otra columna o al margen se pinta más tarde está lejos. */
function vanSeguidas(letras: readonly Letra[]): boolean {
  const [primera, ...demas] = letras.toSorted((una, otra) => una.transform[4]! - otra.transform[4]!);
  let fin = finDe(primera!);
  return demas.every((letra) => {
    const hueco = letra.transform[4]! - fin;
    fin = Math.max(fin, finDe(letra));
    return hueco < HUECO_DE_ECUACION * letra.transform[3]!;
  });
}

const sitioDe = (letras: readonly Letra[]): Raya => ({
  x: Math.min(...letras.map(({ transform }) => transform[4]!)) - 0.1,
  fin: Math.max(...letras.map(finDe)) + 0.1,
  abajo: Math.min(...letras.map(({ transform: [, , , tam, , y] }) => y! - 0.2 * tam!)),
  arriba: Math.max(...letras.map(({ transform: [, , , tam, , y] }) => y! + 0.9 * tam!)),
  esDeFormula: true,
});

const juntar = (una: Raya, otra: Raya): Raya => ({
  ...una,
  x: Math.min(una.x, otra.x - 0.1),
  fin: Math.max(una.fin, otra.fin + 0.1),
  abajo: Math.min(una.abajo, otra.abajo - 0.1),
  arriba: Math.max(una.arriba, otra.arriba + 0.1),
});

const huecosDe = (letras: readonly Letra[]): readonly Elevado[] =>
  letras.flatMap((letra, i) => {
    const anterior = letras[i - 1];
    const hueco = anterior ? letra.transform[4]! - finDe(anterior) : 0;
    return hueco > 0.1 * letra.transform[3]! ? [{ ...letra, hueco }] : [];
  });

const acabaEn = (palo: Raya, raya: Raya): boolean =>
  estaTumbada(raya) && Math.abs(palo.fin - raya.x) < 0.5 && Math.abs(palo.arriba - raya.arriba) < 1;

/** Más separadas no son la barra doble de una norma. */
const ENTRE_BARRAS = 0.25;

/**
 * Una raíz es una raya inclinada que acaba donde empieza otra tumbada; las de pie son barras, y otra inclinada, la de «a/b».
 */
function leerRayas(rayas: readonly Raya[], inclinadas: readonly Raya[], tam: number) {
  const raices = rayas.flatMap((raya) => {
    const { x, fin, arriba } = raya;
    const palo = inclinadas.find((una) => acabaEn(una, raya));
    if (!palo) return [];
    const desde = palo.x - 0.3 * tam;
    return [{ str: "√", width: x - desde, ocupa: { x: desde, fin, arriba, abajo: palo.abajo } }];
  });
  const dePie = rayas.filter(({ x, fin, abajo, arriba }) => fin - x < 0.1 && arriba - abajo > 0.8 * tam);
  const sigueA = (una: Raya, otra: Raya) =>
    una.x > otra.x && una.x - otra.x < ENTRE_BARRAS * tam && Math.abs(una.abajo - otra.abajo) < 0.1;
  const barras = dePie
    .filter((una) => !dePie.some((otra) => sigueA(una, otra)))
    .map((una) => {
      const segunda = dePie.find((otra) => sigueA(otra, una));
      const width = segunda ? segunda.x - una.x : 0;
      return { str: segunda ? "‖" : "|", width, ocupa: { ...una, fin: una.x + width } };
    });
  const deDividir = inclinadas
    .filter((una) => una.arriba - una.abajo > tam && !raices.some(({ ocupa }) => Math.abs(una.x - ocupa.x) < tam))
    .map((ocupa) => ({ str: "/", width: ocupa.fin - ocupa.x, ocupa }));
  return [...raices, ...barras, ...deDividir].map(({ str, width, ocupa }) => {
    const { x, arriba, abajo } = ocupa;
    const alto = { arriba, abajo };
    return { str, width, transform: enMedioDe(alto, x, tam), alto, ocupa };
  });
}
