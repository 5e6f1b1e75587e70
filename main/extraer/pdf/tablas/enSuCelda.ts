import { PorAltura } from "../porAltura.ts";
import { ES_UN_PUNTO } from "../renglones/puntosDeLista.ts";
import { finDe, type Trozo, xDe, yDe } from "../trozo.ts";
import { type Palabra, situarEnSuTrozo } from "./celdasPegadas.ts";
import { type CeldaConRayas, estaDentro, type Reja } from "./rejas.ts";

export interface TrozoDeCelda extends Trozo {
  readonly celda?: number | undefined;
}

/** Lo que puede apartarse de una raya lo que empieza en ella, en puntos. */
const EN_LA_RAYA = 0.1;

/** Cada trozo con la celda en la que está, aunque el documento no la diga: así no se pega con el de al lado. */
export function ponerEnSuCelda<T extends TrozoDeCelda>(trozos: readonly T[], rejas: readonly Reja[]): readonly T[] {
  const celdas = rejas.flatMap((reja) => reja.celdas);
  if (celdas.length === 0) return trozos;
  const escritos = trozos.filter(({ str }) => str.trim());
  const porAltura = new PorAltura(escritos, yDe);
  const loQueSigue = new Map(escritos.map((trozo, i) => [trozo, escritos[i + 1]]));
  const poner = (trozo: T): T[] => {
    const [, , , tam = 0, x = 0, y = 0] = trozo.transform;
    // Los paréntesis altos cuelgan de la raya de encima.
    const medio = trozo.alto ? (trozo.alto.arriba + trozo.alto.abajo) / 2 : y + tam / 4;
    // Lo que empieza justo en la raya es de la celda de su derecha; lo que empieza antes, de la que se sale.
    const enLaQueCae = (donde: number) =>
      celdas.findIndex((una) => donde < una.fin - EN_LA_RAYA && estaDentro(una, donde, medio));
    const siguiente = loQueSigue.get(trozo);
    const porSuSitio = enLaQueCae(x);
    const laDeAntes = celdas[porSuSitio];
    const cuelga =
      siguiente &&
      esElPuntoDe(siguiente, trozo) &&
      (!laDeAntes ||
        (x - laDeAntes.x > 2 * tam &&
          (!NUMERO.test(trozo.str) || escritos.some((otro) => !NUMERO.test(otro.str) && empiezaEn(laDeAntes, otro)))));
    const celda = cuelga ? enLaQueCae(siguiente.transform[4]!) : porSuSitio;
    if (celda === -1) return [trozo];
    const { fin } = celdas[celda]!;
    const [suyo, resto] = partirEn(trozo, fin);
    // Lo que cae encima de lo que ya hay en la celda de al lado sólo es que no cabía en la suya.
    const aSuAltura = resto ? porAltura.entre(y - tam / 2, y + tam / 2) : [];
    if (aSuAltura.some((otro) => otro !== trozo && xDe(otro) > fin && estaDebajoDe(resto!, otro))) {
      return [{ ...trozo, celda: -1 - celda }];
    }
    // Las que dice el documento se cuentan desde el cero.
    return [{ ...suyo, celda: -1 - celda }, ...(resto ? poner(resto) : [])];
  };
  return conLoSuyo(trozos.flatMap(poner), celdas);
}

/** Una marca de agua cae encima de muchas celdas, en su letra enorme. */
const estaDebajoDe = (trozo: Trozo, otro: Trozo): boolean =>
  trozo.transform[3]! < 1.5 * otro.transform[3]! &&
  Math.min(finDe(trozo), finDe(otro)) - Math.max(xDe(trozo), xDe(otro)) > trozo.transform[3]!;

const empiezaEn = (celda: CeldaConRayas, { transform: [, , , tam = 0, x = 0, y = 0] }: Trozo): boolean =>
  estaDentro(celda, x, y + tam / 4);

/** El número de una lista sólo se aparta un espacio de lo suyo. En una columna de números, cada uno va solo en su celda. */
const NUMERO = /^(?:\d{1,2}|\p{Ll})\.$/u;
const HUECO_DE_NUMERO = 0.4;

/** En una web, los puntos de una lista sin sangría caen al otro lado de la raya que separa su celda de la de antes, o fuera de la tabla. */
function esElPuntoDe({ transform: [, , , , suX = 0, suY = 0] }: Trozo, { str, width, transform }: Trozo): boolean {
  const [, , , tam = 0, x = 0, y = 0] = transform;
  const esSuyo = ES_UN_PUNTO.test(str) || (NUMERO.test(str) && suX - x - width < HUECO_DE_NUMERO * tam);
  return esSuyo && Math.abs(suY - y) < 0.1 * tam && suX > x && suX - x < 1.5 * tam;
}

/** Lo que asoma de una fila apretada, en letras. */
const LO_QUE_ASOMA = 0.4;

/** El exponente de un numerador puede asomar por encima de su fila, pero se pinta entre lo demás de su celda. */
function conLoSuyo<T extends TrozoDeCelda>(trozos: readonly T[], celdas: readonly CeldaConRayas[]): readonly T[] {
  const seguidos: T[][] = [];
  for (const trozo of trozos.filter(({ str }) => str.trim())) {
    const ultimos = seguidos.at(-1);
    if (ultimos && ultimos[0]!.celda === trozo.celda) ultimos.push(trozo);
    else seguidos.push([trozo]);
  }
  const celdaDe = (unos: readonly T[] | undefined) => celdas[-1 - (unos?.[0]!.celda ?? 0)];
  const suyas = new Map<T, number>();
  for (const [i, unos] of seguidos.entries()) {
    const alLado = [seguidos[i + 1], seguidos[i - 1]];
    const [suya, sigue, antes] = [celdaDe(unos), ...alLado.map(celdaDe)];
    // Las celdas de una fila se pintan de izquierda a derecha: un renglón entre su columna y el principio de la fila es de la de encima.
    const vuelveAtras = suya && sigue && antes?.columna === suya.columna && sigue.columna < suya.columna;
    const bajaUnRenglon = yDe(alLado[1]?.at(-1) ?? unos[0]!) - yDe(unos[0]!) > 0.9 * unos[0]!.transform[3]!;
    const acabaLaDeEncima = vuelveAtras && bajaUnRenglon;
    if ((sigue?.fila === suya?.fila && !acabaLaDeEncima) || antes?.fila === suya?.fila) continue;
    const asomaDe = (celda = 0) => {
      const { x, fin, arriba, abajo } = celdas[-1 - celda] ?? { x: 0, fin: 0, arriba: 0, abajo: 0 };
      return unos.every(({ transform: [, , , tam = 0, suX = 0, y = 0] }) => {
        const medio = y + tam / 4;
        return suX > x && suX < fin && Math.max(medio - arriba, abajo - medio) < LO_QUE_ASOMA * tam;
      });
    };
    const celda = alLado.map((otros) => otros?.[0]!.celda).find(asomaDe);
    if (celda !== undefined) for (const trozo of unos) suyas.set(trozo, celda);
  }
  return suyas.size === 0 ? trozos : trozos.map((trozo) => ({ ...trozo, celda: suyas.get(trozo) ?? trozo.celda }));
}

/** Si lo de dos celdas va muy junto, llega en un solo trozo que pasa por encima de la raya: «Total 10». */
function partirEn<T extends TrozoDeCelda>(trozo: T, raya: number): readonly [T, T?] {
  const { str, width, transform } = trozo;
  const [a = 0, b = 0, c = 0, tam = 0, x = 0, y = 0] = transform;
  if (x + width < raya + tam / 4) return [trozo];
  const seguidas = situarEnSuTrozo({ texto: str, x, fin: x + width });
  // «kill(2)», que no cabe en una columna estrecha, sólo asoma de ella.
  const pegada = seguidas.findIndex((palabra) => palabra.x < raya && palabra.fin > raya + 0.9 * tam);
  const palabras = seguidas.flatMap((palabra, i) => (i === pegada ? despegar(palabra, raya, tam) : [palabra]));
  if (!palabras[1]) return [trozo];
  const lejos = palabras.slice(1).map((palabra, i) => Math.abs((palabras[i]!.fin + palabra.x) / 2 - raya));
  const corte = lejos.indexOf(Math.min(...lejos)) + 1;
  if (lejos[corte - 1]! > tam) return [trozo];
  const [antes, detras] = [palabras.slice(0, corte), palabras.slice(corte)].map((unas) =>
    unas.map(({ texto }) => texto).join(" "),
  );
  const desde = Math.max(palabras[corte]!.x, raya + 1);
  return [
    { ...trozo, str: antes!, width: Math.min(palabras[corte - 1]!.fin, raya) - x },
    { ...trozo, str: detras!, width: x + width - desde, transform: [a, b, c, tam, desde, y] },
  ];
}

/** «Elizab2165»: lo que no cabe en la celda de una hoja de cálculo se corta justo donde empieza lo de la siguiente. */
function despegar(palabra: Palabra, raya: number, tam: number): readonly Palabra[] {
  const letra = (palabra.fin - palabra.x) / palabra.texto.length;
  const cortes = [...palabra.texto.matchAll(CAMBIA_DE_LETRA)].map(({ index }) => ({
    index,
    x: palabra.x + index * letra,
  }));
  const [corte] = cortes.toSorted((uno, otro) => Math.abs(uno.x - raya) - Math.abs(otro.x - raya));
  if (!corte || Math.abs(corte.x - raya) > tam) return [palabra];
  return [
    { ...palabra, texto: palabra.texto.slice(0, corte.index), fin: corte.x },
    { ...palabra, texto: palabra.texto.slice(corte.index), x: corte.x },
  ];
}

/** «Roberto G» y «756», «2165» y «Princeton», o «diff(1)» y «muestra»; pero «U2F» y «(1)» no se parten. */
const CAMBIA_DE_LETRA =
  /(?<=\p{Ll})(?=[\p{Lu}\d])|(?<=[\p{Lu}(])(?=\d+(?![\p{L}\d)]))|(?<=\d)(?=\p{Lu}\p{L})|(?<=\(\d\))(?=\p{L})/gu;
