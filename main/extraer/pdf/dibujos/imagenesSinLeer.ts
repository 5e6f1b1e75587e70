import {
  LARGO_DE_UNA_FRANJA,
  mideComoUnaFigura,
  PARTE_DE_UN_LOGOTIPO,
  VECES_DE_UN_LOGOTIPO,
} from "../../imagenesPerdidas.ts";
import { PIE } from "../../pies.ts";
import { ALTURA_DEL_MEDIO, type Trozo } from "../trozo.ts";
import type { Dibujado } from "./dibujos.ts";
import { graficasDeRayas } from "./graficasDeRayas.ts";
import { rastroDe } from "./imagenes.ts";
import { organigramasDe } from "./organigramas.ts";
import { partiturasDe } from "./pentagramas.ts";
import { sinFranjas } from "./sinMarcos.ts";
import { cabeEntero, dibujosDe, juntar, seTocan } from "./torcidos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA, type Sitio, sitioDeRaya } from "./trazados.ts";

/** Un dibujo hecho de trozos, que se pintan seguidos, es uno. */
function juntarTrozos(imagenes: readonly Sitio[]): readonly Sitio[] {
  const juntas: Sitio[] = [];
  for (const imagen of imagenes) {
    const ultima = juntas.at(-1);
    if (ultima && seTocan(ultima, imagen)) juntas[juntas.length - 1] = juntar(ultima, imagen);
    else juntas.push(imagen);
  }
  return juntas;
}

/** De lo que mide cada una, lo más que las separa. */
const ENTRE_MUESTRAS = 0.15;

/** Unas muestras iguales, una al lado de otra, enseñan lo que hace cada opción: son una figura aunque ninguna lo parezca. */
function juntarMuestras(imagenes: readonly Sitio[], esPequena: (imagen: Sitio) => boolean): readonly Sitio[] {
  const filas: { readonly muestra: Sitio; entera: Sitio }[] = [];
  for (const imagen of imagenes) {
    const ultima = filas.at(-1);
    const { x, y, ancho, alto } = ultima?.muestra ?? imagen;
    const esIgual = [imagen.y - y, imagen.ancho - ancho, imagen.alto - alto].every((una) => Math.abs(una) < 1);
    const hueco = ultima ? imagen.x - ultima.entera.x - ultima.entera.ancho : -Infinity;
    const sigue = esIgual && x < imagen.x && Math.abs(hueco) < ENTRE_MUESTRAS * ancho && esPequena(imagen);
    if (ultima && sigue) ultima.entera = juntar(ultima.entera, imagen);
    else filas.push({ muestra: imagen, entera: imagen });
  }
  return filas.map(({ entera }) => entera);
}

const trozosDeEncima = ({ x, y, ancho, alto }: Sitio, trozos: readonly Trozo[]): readonly Trozo[] =>
  trozos.filter(({ width, transform }) => {
    const [medio, base] = [transform[4]! + width / 2, transform[5]!];
    // La base del renglón de encima puede caer dentro.
    return medio > x && medio < x + ancho && base > y && base + ALTURA_DEL_MEDIO * transform[3]! < y + alto;
  });

const loDeEncima = (sitio: Sitio, trozos: readonly Trozo[]): readonly string[] =>
  trozosDeEncima(sitio, trozos).map(({ str }) => str);

/** Más letras sueltas no señalan las partes de un dibujo: son una tabla o una fórmula con algún trazo. */
const LETRAS_DE_ROTULOS = 60;

const sonRotulos = (escritos: readonly string[]): boolean =>
  (escritos.join(" ").match(/\p{L}/gu) ?? []).length <= LETRAS_DE_ROTULOS;

const PALABRA = /\p{L}{3}/u;
const FRASE = /(?<!\p{L})(?:\p{L}{2,},? ){3}/u;

/** De lo que mide una captura de alto, lo más que mide la letra de los nombres que señalan sus partes. */
const ALTO_DE_ROTULO = 1 / 12;

/** Los números y los nombres con que alguien señala las partes de una captura no son lo que dice. */
const esUnFondo = (imagen: Sitio, trozos: readonly Trozo[], rotulo = ALTO_DE_ROTULO * imagen.alto): boolean => {
  const escritos = trozosDeEncima(imagen, trozos);
  return (
    !sonRotulos(escritos.map(({ str }) => str)) ||
    escritos.some(({ str, transform }) => PALABRA.test(str) && transform[3]! > rotulo)
  );
};

/** De lo que mide una gráfica, lo más que ocupa de ancho su leyenda, y lo menos que ocupa una de sus curvas. */
const LEYENDA = 0.45;
const CURVA = [0.5, 0.3] as const;
/** Un recuadro de esquinas redondas lo ocupa todo. */
const MARCO = 0.95;

/** Las cajas de un esquema llevan nombres, y no frases; en una gráfica hay muy pocos, y lo que es cada curva. */
export const rodeaUnTexto = (
  dibujo: Sitio,
  trozos: readonly Trozo[],
  puedeSerUnEsquema: boolean,
  torcidos: readonly Sitio[],
): boolean => {
  const encima = trozosDeEncima(dibujo, trozos);
  const frases = encima.filter(({ str }) => FRASE.test(str));
  const sueltos = encima.filter(({ str }) => !puedeSerUnEsquema || !PALABRA.test(str));
  const esCurva = (trazo: Sitio) => {
    const [ancho, alto] = [trazo.ancho / dibujo.ancho, trazo.alto / dibujo.alto];
    return seTocan(trazo, dibujo) && ancho > CURVA[0] && alto > CURVA[1] && Math.min(ancho, alto) < MARCO;
  };
  const curvas = frases.length > 0 ? torcidos.filter(esCurva) : [];
  const esTitulo = ({ transform }: Trozo) => curvas.every(({ y, alto }) => transform[5]! > y + alto);
  const sonDeLeyenda =
    curvas.length > 0 &&
    sonRotulos(frases.map(({ str }) => str)) &&
    frases.every((frase) => frase.width < LEYENDA * dibujo.ancho || esTitulo(frase));
  return (frases.length > 0 && !sonDeLeyenda) || !sonRotulos(sueltos.map(({ str }) => str));
};

/** Las barras de una gráfica y los cuadros de un mapa de colores: no llevan nada escrito. */
const barrasDe = (fondos: readonly Raya[], trozos: readonly Trozo[]): readonly Sitio[] =>
  fondos.length > RAYAS_DE_UNA_PAGINA
    ? []
    : fondos.map(sitioDeRaya).filter((fondo) => loDeEncima(fondo, trozos).join("").trim() === "");

const MEDIO_PAPEL = 0.5;
/** Lo que mide un autómata de dos estados al lado de la menor de las fotos. */
const DE_TRAZOS = 0.65;

/** De lo que mide el texto de ancho. */
const DESCENTRADA = 0.02;

export const LARGO_DE_ROTULO = 25;

/** Lo que puede ser el nombre de una parte de un dibujo. */
const rotulosDe = (renglones: readonly Renglon[]): readonly Sitio[] =>
  renglones.flatMap(({ texto, x, fin, y, tam, paso }) =>
    texto.length < LARGO_DE_ROTULO && paso === null && !FRASE.test(texto) ? [{ x, y, ancho: fin - x, alto: tam }] : [],
  );

/** Lo que hace falta saber de un renglón para ver si es de un dibujo. */
export interface Renglon {
  readonly texto: string;
  readonly x: number;
  readonly fin: number;
  readonly y: number;
  readonly tam: number;
  readonly paso: number | null;
}

/** Los círculos que se leen como el «•» de su renglón no dibujan nada: una lista en un recuadro parecería un esquema. */
function sinPuntosDeLista(torcidos: readonly Sitio[], renglones: readonly Renglon[]): readonly Sitio[] {
  const puntos = renglones.filter(({ texto }) => /^[•◦▪] ?\S/.test(texto));
  return torcidos.filter(
    ({ x, y, ancho, alto }) =>
      !puntos.some(
        (punto) => Math.abs(punto.x - x) < 1 && y > punto.y - 1 && y + alto < punto.y + punto.tam && ancho < punto.tam,
      ),
  );
}

/** La raya que tacha lo que se simplifica, o el círculo que lo rodea, va encima de sus letras y no sube más que ellas. */
const sinTachones = (torcidos: readonly Sitio[], renglones: readonly Renglon[]): readonly Sitio[] =>
  torcidos.length > RAYAS_DE_UNA_PAGINA
    ? torcidos
    : torcidos.filter(({ x, y, ancho, alto }) => {
        const [medio, altura] = [x + ancho / 2, y + alto / 2];
        return !renglones.some(
          ({ x: suX, fin, y: base, tam }) =>
            alto < 1.6 * tam && medio > suX && medio < fin && altura > base && altura < base + 0.7 * tam,
        );
      });

/** Sin nada a los lados y en medio del texto, es una figura aunque sea pequeña: un icono acompaña a otro, o a lo que dice. */
function vaCentrada(
  { x, y, ancho, alto }: Sitio,
  imagenes: readonly Sitio[],
  trozos: readonly Trozo[],
  renglones: readonly Renglon[],
): boolean {
  const izquierda = Math.min(...renglones.map((renglon) => renglon.x));
  const derecha = Math.max(...renglones.map(({ fin }) => fin));
  return (
    Math.abs(x + ancho / 2 - (izquierda + derecha) / 2) < DESCENTRADA * (derecha - izquierda) &&
    imagenes.every((otra) => otra.y >= y + alto || otra.y + otra.alto <= y || (otra.x === x && otra.y === y)) &&
    trozos.every(({ str, transform }) => !str.trim() || transform[5]! > y + alto || transform[5]! < y)
  );
}

/** De lo que mide la letra, lo más que entra lo que se dice detrás del «6.» de una pregunta. */
const ENTRA_TRAS_SU_NUMERO = 3;

/**
 * «Una captura con varios menús:», o «6. ¿Cuál de estas siluetas es la de Francia?», y, justo debajo y en su mismo margen, la captura
 * o la primera de las siluetas, por pequeña que sea.
 */
const laAnuncian = ({ x, y, alto }: Sitio, renglones: readonly Renglon[]): boolean =>
  renglones.some(({ texto, x: empieza, y: base, tam }) => {
    const baja = base - y - alto;
    const laPresenta = texto.length > LARGO_DE_ROTULO && /\p{L}{3}[:?]$/u.test(texto);
    const entra = /^(?:\d{1,2}|\p{L})[.)] /u.test(texto) ? ENTRA_TRAS_SU_NUMERO * tam : 1;
    return laPresenta && x > empieza - 1 && x < empieza + entra && baja > -1 && baja < 1.5 * tam;
  });

/** El fondo de una diapositiva lo rodea todo. */
const derechosDe = ({ rayas, cajas, papel }: Pick<Dibujado, "rayas" | "cajas" | "papel">): readonly Raya[] =>
  [...rayas, ...cajas].filter(({ x, fin, abajo, arriba }) => (fin - x) * (arriba - abajo) < MEDIO_PAPEL * papel);

/** Los dibujos hechos de trazos de una página, cada uno con sus rótulos. */
export function dibujosDeTrazos(
  dibujado: Pick<Dibujado, "torcidos" | "rayas" | "cajas" | "papel" | "escaneada">,
  trozos: readonly Trozo[],
  renglones: readonly Renglon[],
): readonly Sitio[] {
  const { torcidos, papel, escaneada } = dibujado;
  if (escaneada) return [];
  const deDibujo = sinTachones(sinPuntosDeLista(torcidos, renglones), renglones);
  return dibujosDe(
    deDibujo,
    derechosDe(dibujado),
    (dibujo, puedeSerUnEsquema) =>
      mideComoUnaFigura(dibujo.ancho, dibujo.alto, papel, DE_TRAZOS) &&
      !rodeaUnTexto(dibujo, trozos, puedeSerUnEsquema, deDibujo),
    rotulosDe(renglones),
  );
}

/** Las imágenes de una página tan grandes como una captura, un esquema o una foto, y sin un texto encima. */
export function imagenesConAlgo(
  dibujado: Pick<Dibujado, "imagenes" | "torcidos" | "rayas" | "cajas" | "fondos" | "letras" | "papel" | "escaneada">,
  trozos: readonly Trozo[],
  renglones: readonly Renglon[] = [],
  conRotulos: readonly Sitio[] = [],
): readonly Sitio[] {
  const { imagenes, rayas, cajas, fondos, letras, papel, escaneada } = dibujado;
  if (escaneada) return [];
  const miden = ({ ancho, alto }: Sitio, menor = 1) => mideComoUnaFigura(ancho, alto, papel, menor);
  const deTrazos = dibujosDeTrazos(sinFranjas(dibujado), trozos, renglones);
  const sinCurvas = [...organigramasDe(cajas, rayas, trozos), ...graficasDeRayas(cajas, rayas, trozos)].filter((uno) =>
    miden(uno, DE_TRAZOS),
  );
  const enteras = juntarMuestras(juntarTrozos(imagenes), (imagen) => !miden(imagen));
  const vistos = [
    ...partiturasDe(rayas, trozos, letras),
    ...enteras.filter((imagen) => {
      const mide =
        miden(imagen) ||
        (miden(imagen, DE_TRAZOS) && (vaCentrada(imagen, enteras, trozos, renglones) || laAnuncian(imagen, renglones)));
      return mide && !esUnFondo(imagen, trozos);
    }),
    ...conRotulos,
    ...deTrazos.filter((uno) => !conRotulos.some((otro) => seTocan(uno, otro))),
    // Las barras de una gráfica que ya está son suyas.
    ...dibujosDe(barrasDe(fondos, trozos), derechosDe(dibujado), (dibujo, hayVarias) => {
      const esDeOtro = [...conRotulos, ...deTrazos].some((otro) => cabeEntero(dibujo, otro));
      return hayVarias && miden(dibujo) && !esDeOtro && !esUnFondo(dibujo, trozos, 0);
    }),
  ];
  return [...vistos, ...sinCurvas.filter((uno) => !vistos.some((visto) => seTocan(uno, visto)))];
}

const LETRAS_DE_UNA_PORTADA = 500;
/** Una ficha de ejercicios puede decir muy poco más que su dibujo; una portada no lleva varias frases enteras, ni el pie de una figura. */
const FRASES_ENTERAS = /(?:(?:\p{L}+,? ){6}[^.:]*\p{Ll}{2}[.:](?: .*|$)){2}/u;

interface PaginaConImagenes {
  readonly plano: string;
  readonly lineas: readonly { readonly y: number; readonly texto: string }[];
  readonly dibujado: Pick<Dibujado, "torcidos" | "rayas" | "papel">;
  readonly conAlgo: readonly Sitio[];
}

/** Dos gráficas distintas pueden ocupar lo mismo en el mismo sitio, pero no con los mismos trazos. */
function huellasDe({ conAlgo, dibujado }: PaginaConImagenes): readonly string[] {
  if (conAlgo.length === 0) return [];
  const trazos = [...dibujado.torcidos, ...dibujado.rayas.map(sitioDeRaya)];
  return conAlgo.map((imagen) => {
    const suyos = trazos.filter((trazo) => cabeEntero(trazo, imagen));
    return `${rastroDe(imagen)} ${Math.round(suyos.reduce((suma, { ancho, alto }) => suma + ancho + alto, 0))}`;
  });
}

/** Las de cada página que dicen algo que no está en su texto. Ni la de la portada ni un logotipo son para estudiar. */
export function imagenesSinLeer(paginas: readonly PaginaConImagenes[]): readonly (readonly Sitio[])[] {
  const huellas = paginas.map(huellasDe);
  const veces = new Map<string, number>();
  for (const huella of huellas.flatMap((suyas) => [...new Set(suyas)])) veces.set(huella, (veces.get(huella) ?? 0) + 1);
  return paginas.map(({ conAlgo, plano, lineas, dibujado }, i) => {
    const diceAlgo = () => FRASES_ENTERAS.test(plano) || lineas.some(({ texto }) => PIE.test(texto));
    const esPortada = i === 0 && paginas.length > 1 && plano.length < LETRAS_DE_UNA_PORTADA && !diceAlgo();
    if (esPortada) return [];
    const esUnLogotipo = (imagen: Sitio, huella: string) => {
      const esPequeno = imagen.ancho * imagen.alto < PARTE_DE_UN_LOGOTIPO * dibujado.papel;
      const vaEncimaDeTodo = lineas.every(({ y }) => y < imagen.y + imagen.alto);
      if (veces.get(huella)! < VECES_DE_UN_LOGOTIPO) return esPequeno && i === 0 && vaEncimaDeTodo;
      return esPequeno || (vaEncimaDeTodo && imagen.ancho > LARGO_DE_UNA_FRANJA * imagen.alto);
    };
    return conAlgo.filter((imagen, j) => !esUnLogotipo(imagen, huellas[i]![j]!));
  });
}
