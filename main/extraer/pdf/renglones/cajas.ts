import type { Raya } from "../dibujos/trazados.ts";
import { FALTA_ALGO } from "./frase.ts";
import type { LineaDePdf } from "./linea.ts";
import { ES_UN_PUNTO, PUNTO } from "./puntosDeLista.ts";

/** Un papel cuadriculado o un mapa tienen muchas más, y no llevan texto. */
const CAJAS_DE_UNA_PAGINA = 600;
/** Lo que se separan dos rayas que se tocan, y las celdas de una tabla con aire entre ellas. */
const HOLGURA = 2;
const ENTRE_CELDAS = 4;
/** El fondo que deja un rotulador es tan alto como su renglón; un recuadro deja aire. */
const ALTO_DE_CAJA = 1.3;

export type Escrito = Pick<LineaDePdf, "x" | "fin" | "y" | "tam">;

const medioDe = ({ y, tam }: Escrito): number => y + 0.3 * tam;

export const estaDentro = (linea: Escrito, { x, fin, abajo, arriba: suTecho }: Raya, arriba = suTecho): boolean =>
  linea.x > x - HOLGURA &&
  linea.fin < fin + HOLGURA &&
  medioDe(linea) > abajo &&
  medioDe(linea) < arriba &&
  arriba - abajo > ALTO_DE_CAJA * linea.tam;

export const deMenorAMayor = (cajas: readonly Raya[]): readonly Raya[] => {
  const areaDe = ({ x, fin, abajo, arriba }: Raya) => (fin - x) * (arriba - abajo);
  return cajas.length > CAJAS_DE_UNA_PAGINA ? [] : cajas.toSorted((a, b) => areaDe(a) - areaDe(b));
};

/**
 * Lo que hay en cada recuadro de un esquema, o en cada tarjeta, va aparte de lo de los demás; y si son unos renglones cortos,
 * como un autor y su obra, van juntos.
 */
export function separarCajas(lineas: readonly LineaDePdf[], todas: readonly Raya[]): readonly LineaDePdf[] {
  const cajas = deMenorAMayor(todas);
  if (cajas.length === 0) return lineas;
  const suCaja = lineas.map((linea) => cajas.find((caja) => estaDentro(sinSuPunto(linea), caja)));
  const escritas = [...new Set(suCaja)].filter((caja) => caja !== undefined);
  const puestas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length;) {
    let hasta = i + 1;
    while (hasta < lineas.length && suCaja[hasta] === suCaja[i]) hasta += 1;
    const suyas = lineas.slice(i, hasta);
    const [caja, otra] = [suCaja[i], suCaja[hasta]];
    // Las celdas de una fila con su fondo se tocan, también las que están en blanco.
    const esDeUnaFila = () =>
      cajas.some((una) => una.arriba === caja!.arriba && una.abajo === caja!.abajo && seTocan(caja!, una));
    const esDeOtra = () => escritas.some((una) => seTocan(caja!, una) || esFondoDeFila(una, caja!));
    const vanJuntas = caja && esRotulo(suyas) && !esDeOtra() && !esDeUnaFila();
    const juntas = vanJuntas ? ponerJuntas(suyas) : caja ? conSuBorde(suyas, caja) : suyas;
    const esCodigo = [suyas.at(-1), lineas[hasta]].some((linea) => typeof linea?.paso === "number");
    const sigue = hasta === lineas.length || esCodigo || (caja && otra && sonDelMismoFondo(caja, otra));
    const cierraSuCaja = Boolean(caja && otra && vanEnFila(caja, otra));
    const ultima = juntas.at(-1)!;
    puestas.push(...juntas.slice(0, -1), sigue ? ultima : { ...ultima, esDeIndice: true, cierraSuCaja });
    i = hasta;
  }
  return verTarjetas(puestas, cajas);
}

/** Dos recuadros de unos apuntes, uno al lado de otro, con su título y su explicación, no son dos celdas de una tabla. */
function verTarjetas(lineas: readonly LineaDePdf[], cajas: readonly Raya[]): readonly LineaDePdf[] {
  const suMarco = new Map(cajas.map((caja) => [caja, cajas.findLast((otra) => esSuMarco(otra, caja)) ?? caja]));
  const suyas = lineas.map((linea) => {
    const caja = cajas.find((una) => estaDentro(linea, una));
    return caja && suMarco.get(caja);
  });
  const deCorrido = new Set(
    lineas.flatMap((linea, i) => {
      const [antes, caja] = [lineas[i - 1], suyas[i]];
      if (!antes || !caja || caja !== suyas[i - 1] || linea.alLado) return [];
      const sigue = antes.texto.length > LARGO_DE_FRASE && /[\p{L},-]$/u.test(antes.texto);
      return sigue && /^\p{Ll}/u.test(linea.texto) ? [caja] : [];
    }),
  );
  const tarjetas = new Set([...deCorrido].filter((una) => [...deCorrido].some((otra) => estanAlLado(una, otra))));
  return lineas.map((linea, i) => {
    const tarjeta = suyas[i];
    return tarjeta && tarjetas.has(tarjeta) ? { ...linea, tarjeta } : linea;
  });
}

/** Un recuadro puede llevar dentro otro, casi igual de ancho, con lo que va debajo de su título. */
const esSuMarco = (marco: Raya, caja: Raya): boolean =>
  Math.abs(marco.x - caja.x) < HOLGURA &&
  Math.abs(marco.fin - caja.fin) < HOLGURA &&
  marco.abajo < caja.abajo + HOLGURA &&
  marco.arriba > caja.arriba - HOLGURA;

const estanAlLado = (una: Raya, otra: Raya): boolean =>
  Math.max(una.x, otra.x) - Math.min(una.fin, otra.fin) > ENTRE_CELDAS &&
  Math.min(una.arriba, otra.arriba) - Math.max(una.abajo, otra.abajo) > (una.arriba - una.abajo) / 2;

/** El punto de una lista va fuera del recuadro que una página web hace para lo que dice. */
const sinSuPunto = (linea: LineaDePdf): LineaDePdf => {
  const [punto, texto] = linea.piezas ?? [];
  return texto && ES_UN_PUNTO.test(punto!.texto) ? { ...linea, x: texto.x } : linea;
};

/** Lo que mide al menos el renglón de una frase que no cabe en él, en letras. */
const LARGO_DE_FRASE = 20;

/** La parte de una tarjeta que ocupa el más largo de unos nombres. */
const LEJOS_DEL_BORDE = 0.7;

/** El texto de una tarjeta deja a los dos lados el mismo margen: la frase que llega hasta él sigue debajo. */
function conSuBorde(lineas: readonly LineaDePdf[], { x, fin }: Raya): readonly LineaDePdf[] {
  const margen = Math.min(...lineas.map((linea) => linea.x)) - x;
  const borde = Math.max(fin - margen, ...lineas.map((linea) => linea.fin));
  // Si ninguno se acerca a él, es una lista de nombres.
  const sonNombres =
    lineas.length > 2 &&
    lineas.every((linea) => linea.fin - x < LEJOS_DEL_BORDE * (borde - x) && /^\p{Lu}/u.test(linea.texto));
  if (sonNombres) return lineas.map((linea) => ({ ...linea, esDeIndice: true }));
  return lineas.map((linea, i) => {
    const siguiente = lineas[i + 1];
    const sigue =
      siguiente?.tam === linea.tam &&
      linea.paso === null &&
      linea.texto.length > LARGO_DE_FRASE &&
      /^\p{Ll}{2}/u.test(siguiente.texto) &&
      /[\p{L},:]$/u.test(linea.texto);
    return sigue ? { ...linea, borde } : linea;
  });
}

const RENGLONES_DE_ROTULO = 5;
const LARGO_DE_ROTULO = 40;

/** Unos renglones cortos, uno debajo de otro y en la misma letra. */
function esRotulo(lineas: readonly LineaDePdf[]): boolean {
  const renglones = new Set(lineas.map(({ y }) => y)).size;
  return (
    renglones > 1 &&
    renglones <= RENGLONES_DE_ROTULO &&
    lineas.every(({ texto, celda, paso, y, tam }, i) => {
      const baja = (lineas[i - 1]?.y ?? y) - y;
      return (
        texto.length < LARGO_DE_ROTULO &&
        !PUNTO.test(texto) &&
        celda === undefined &&
        paso === null &&
        tam === lineas[0]!.tam &&
        baja >= 0 &&
        baja < 2 * tam
      );
    })
  );
}

/**
 * «Toma de la» y «Bastilla» son lo mismo; «Newton» y «Leyes de la mecánica», no, ni «título» y «autor», cada uno en su renglón.
 */
export function ponerJuntas(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  let frase = "";
  return lineas.map((linea, i) => {
    const antes = lineas[i - 1]?.texto ?? "";
    const estaAMedias = /[\p{L},]-$|,$/u.test(antes) || FALTA_ALGO.test(antes);
    const continua = /^\P{Ll}/u.test(frase) && /^(?:\p{Ll}{2}|[aeouy] )(?!.*[=:])/u.test(linea.texto);
    const sigue = i > 0 && (linea.alLado || estaAMedias || continua);
    if (!sigue) frase = linea.texto;
    return { ...linea, enSuCaja: i === 0 ? "empieza" : sigue ? "sigue" : "baja" };
  });
}

/** Una al lado o debajo de otra, sin apenas aire entre las dos. */
function seTocan(una: Raya, otra: Raya): boolean {
  const ancho = Math.max(una.x, otra.x) - Math.min(una.fin, otra.fin);
  const alto = Math.max(una.abajo, otra.abajo) - Math.min(una.arriba, otra.arriba);
  return Math.max(ancho, alto) > -HOLGURA && Math.max(ancho, alto) < ENTRE_CELDAS && Math.min(ancho, alto) < -HOLGURA;
}

/** Como las respuestas de una pregunta, cada una en su botón. Los que se tocan son celdas de una tabla. */
const vanEnFila = (una: Raya, otra: Raya): boolean =>
  Math.abs(una.arriba - otra.arriba) < HOLGURA && Math.abs(una.abajo - otra.abajo) < HOLGURA && !seTocan(una, otra);

/** En una tabla con una fila sí y otra no de color, la que no lo lleva está en el marco de todas, que empieza donde las otras. */
const esFondoDeFila = (una: Raya, marco: Raya): boolean =>
  Math.abs(una.x - marco.x) < HOLGURA && una.abajo > marco.abajo - HOLGURA && una.arriba < marco.arriba - HOLGURA;

/** El fondo de un párrafo puede ir en una pieza por renglón. */
const sonDelMismoFondo = (una: Raya, otra: Raya): boolean =>
  (Math.abs(una.x - otra.x) < HOLGURA || Math.abs(una.fin - otra.fin) < HOLGURA) &&
  Math.max(una.abajo, otra.abajo) < Math.min(una.arriba, otra.arriba) + HOLGURA &&
  !(una.abajo >= otra.abajo && una.arriba <= otra.arriba) &&
  !(otra.abajo >= una.abajo && otra.arriba <= una.arriba);
