import { buscarLasBuenas, destacarOpcion, esOpcion } from "../../respuestas.ts";
import type { Dibujado } from "../dibujos/dibujos.ts";
import { deCuatroRayas } from "../dibujos/esquemasDeRayas.ts";
import { type Raya, type Sitio, sitioDeRaya } from "../dibujos/trazados.ts";
import type { Pieza } from "../formulas/pieza.ts";
import type { LineaDePdf } from "./linea.ts";
import { destacarSeguida, lasQueSubrayan, letrasDe, losDeDetras } from "./opcionesSeguidas.ts";
import { PUNTO } from "./puntosDeLista.ts";
import { enteras } from "./tachadas.ts";

/** Lo que llega a ocupar la marca de una opción, en letras: «c) ». Puede no ir resaltada con ella. */
const MARCA = 2.5;

const PALABRA = /\p{L}{2}/u;

/** Detrás de una pregunta también lo es el punto de una lista. */
const puedeSerOpcion = (texto: string): boolean => esOpcion(texto) || PUNTO.test(texto) || /^\d{1,2}[.)] /.test(texto);

/** Las opciones de un test que van enteras en negrita, subrayadas, escritas en un color o encima de él, o con su letra rodeada. */
export const verResaltadas = (lineas: readonly LineaDePdf[], dibujado: Dibujado): readonly LineaDePdf[] =>
  marcarEnFila(verRodeadas(verLetras(buscarResaltadas(lineas, dibujado), dibujado), dibujado)).map((linea) =>
    destacarSeguida(linea, dibujado),
  );

const buscarResaltadas = (lineas: readonly LineaDePdf[], dibujado: Dibujado): readonly LineaDePdf[] =>
  lineas.map((linea, i) => {
    const siguiente = lineas[i + 1];
    const opcion = conLoQueMarca(linea, siguiente);
    if (!puedeSerOpcion(opcion.texto)) return linea;
    // Detrás de un tabulador puede seguir la misma opción.
    const sigue = siguiente?.alLado && !esOpcion(siguiente.texto);
    const hasta = sigue ? Math.max(opcion.fin, siguiente.fin) : opcion.fin;
    return estaResaltada(opcion, hasta, dibujado) ? { ...linea, resaltada: true } : linea;
  });

function estaResaltada(opcion: LineaDePdf, hasta: number, { letras, rayas, fondos }: Dibujado): boolean {
  const { x, fin, y, tam, piezas = [] } = opcion;
  const desde = Math.min(x + MARCA * tam, fin - 0.6 * tam);
  // Cada cambio de letra lleva su raya. La que separa dos preguntas, y el fondo de una fila, llegan más allá.
  const laCubren = (unas: readonly Raya[]) =>
    enteras(unas, 0.5 * tam).some(
      (una) => una.x < desde && una.x > x - tam && una.fin > fin - 0.5 * tam && una.fin < hasta + tam,
    );
  const estaEnColor = () => {
    const suyas = letras.filter(({ transform: [, , , , suX = 0, suY = 0] }) => {
      return suX >= desde && suX < fin && Math.abs(suY - y) < 1;
    });
    return suyas.length > 0 && suyas.every(({ enColor }) => enColor);
  };
  return (
    vanEnNegrita(piezas.filter((pieza) => pieza.fin >= desde)) ||
    laCubren(lasQueSubrayan(rayas, opcion)) ||
    laCubren(losDeDetras(fondos, opcion)) ||
    estaEnColor()
  );
}

/** En LaTeX, las fórmulas y los programas no van en negrita con lo demás. */
function vanEnNegrita(piezas: readonly Pieza[]): boolean {
  const palabras = piezas.filter(({ fija, texto }) => !fija && PALABRA.test(texto));
  return (palabras.length > 0 ? palabras : piezas).every(({ negrita }) => negrita);
}

/** Puede distinguirse sólo la letra de la buena, como la de «**B.** 2x» en LaTeX. Si lo hacen casi todas, no dicen nada. */
function verLetras(lineas: readonly LineaDePdf[], dibujado: Dibujado): readonly LineaDePdf[] {
  const opciones = lineas.filter(({ texto }) => esOpcion(texto));
  return resaltar(
    lineas,
    opciones,
    opciones.filter((linea) => letrasDe(linea, dibujado)[linea.texto.search(/[a-h]/i)]),
  );
}

function resaltar(
  lineas: readonly LineaDePdf[],
  opciones: readonly LineaDePdf[],
  marcadas: readonly LineaDePdf[],
): readonly LineaDePdf[] {
  if (marcadas.length > opciones.length / 2) return lineas;
  const suyas = new Set(marcadas);
  return lineas.map((linea) => (suyas.has(linea) ? { ...linea, resaltada: true } : linea));
}

/** Lo menos que mide de cada lado el recuadro de una letra, en puntos. */
const RECUADRO = 6;

/** La buena puede llevar su letra, o toda ella, en un recuadro o en un círculo. */
function verRodeadas(
  lineas: readonly LineaDePdf[],
  { rayas, redondeles }: Pick<Dibujado, "rayas" | "redondeles">,
): readonly LineaDePdf[] {
  const cercos = [...deCuatroRayas(rayas, RECUADRO).map(sitioDeRaya), ...redondeles];
  if (cercos.length === 0) return lineas;
  const opciones = lineas.filter((linea, i) => esOpcion(conLoQueMarca(linea, lineas[i + 1]).texto));
  return resaltar(
    lineas,
    opciones,
    opciones.filter((linea) => cercos.some((cerco) => rodeaSuLetra(cerco, linea))),
  );
}

const rodeaSuLetra = (cerco: Sitio, { x, y, tam }: LineaDePdf): boolean =>
  cerco.x < x + 0.2 * tam &&
  cerco.x > x - 1.5 * tam &&
  cerco.x + cerco.ancho > x + 0.5 * tam &&
  cerco.y < y &&
  cerco.y + cerco.alto > y + 0.5 * tam &&
  cerco.alto < 2.5 * tam;

/** Lo más que separa la letra de una opción de lo que dice, de principio a principio. */
const HASTA_LO_QUE_DICE = 3.5;

/** Word deja un hueco de columna entre la letra de una opción y lo que dice. */
const conLoQueMarca = (linea: LineaDePdf, siguiente: LineaDePdf | undefined): LineaDePdf =>
  siguiente?.alLado && !linea.texto.includes(" ") && siguiente.x - linea.x < HASTA_LO_QUE_DICE * linea.tam
    ? {
        ...linea,
        texto: `${linea.texto} ${siguiente.texto}`,
        fin: siguiente.fin,
        piezas: [...(linea.piezas ?? []), ...(siguiente.piezas ?? [])],
      }
    : linea;

/** Las que van unas al lado de otras acaban en un mismo renglón, o en una tabla. */
function marcarEnFila(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const opciones = lineas.filter(({ texto }) => esOpcion(texto));
  const buenas = buscarLasBuenas(
    opciones.map(({ texto }) => texto),
    new Set(opciones.flatMap(({ resaltada }, i) => (resaltada ? [i] : []))),
  );
  const lasBuenas = new Set([...buenas].map((i) => opciones[i]));
  return lineas.map((linea, i) => {
    const vaEnFila = linea.alLado || lineas[i + 1]?.alLado;
    return vaEnFila && lasBuenas.has(linea)
      ? { ...linea, texto: destacarOpcion(linea.texto), resaltada: false }
      : linea;
  });
}
