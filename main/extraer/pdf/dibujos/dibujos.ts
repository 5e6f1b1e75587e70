import { OPS, type PDFPageProxy } from "unpdf/pdfjs";
import { fuentesDeCalibri } from "../signos/letrasDeCalibri.ts";
import { fuenteDe } from "../signos/fuente.ts";
import { letrasPintadas } from "../signos/letrasPintadas.ts";
import { ponerDichas } from "../signos/textosDichos.ts";
import { type Letra, ponerPorSuForma, type PorSuForma } from "../signos/letrasPorSuForma.ts";
import { type Alargadas, alargarUnidas } from "../signos/unidasCortadas.ts";
import { inclinadaDe } from "../signos/letrasInclinadas.ts";
import { esDeTrazos } from "../signos/letrasMudas.ts";
import { hayLetrasEnBlanco } from "../signos/signosEnBlanco.ts";
import { acentosTecleados } from "../signos/acentos.ts";
import type { Matriz } from "../giro.ts";
import { Pluma } from "../signos/pluma.ts";
import type { Elevado } from "../signos/elevados.ts";
import type { Perdido } from "../signos/malLeidos.ts";
import type { Tilde } from "../signos/tildesAparte.ts";
import type { SignoAlto } from "../signos/signosAltos.ts";
import type { Alto } from "../trozo.ts";
import { estaEnElPapel } from "./cajas.ts";
import { type Casilla, separarCasillas } from "./casillas.ts";
import { type Fasor, separarFasores } from "./fasores.ts";
import { type LetraRayada, separarRayadas } from "./letrasRayadas.ts";
import type { LetraTrazada } from "./letrasTrazadas.ts";
import { type PuntoDeLista, puntosDeImagen } from "./puntosDeLista.ts";
import type { SignoDibujado } from "./signosTrazados.ts";
import { type Raya, type Sitio, sitioDeCaja, sitioDeRaya, unirGuiones } from "./trazados.ts";
import { Lienzo } from "./lienzo.ts";

/** Lo que se pinta en una página: cuántos trazos, dónde va cada imagen y qué rayas hay. */
export interface Dibujado {
  readonly trazos: number;
  readonly imagenes: readonly Sitio[];
  readonly rayas: readonly Raya[];
  /** Lo que ocupan las que no van ni tumbadas ni de pie. */
  readonly inclinadas: readonly Raya[];
  readonly fasores: readonly Fasor[];
  readonly rayadas: readonly LetraRayada[];
  readonly redondeles: readonly Sitio[];
  /** Lo que se pinta torcido o con curvas, como lo de un dibujo. */
  readonly torcidos: readonly Sitio[];
  /** Los recortes en los que hay algo escrito, si caben en unos renglones. */
  readonly recortes: readonly Raya[];
  /** Lo que es tan pequeño como el punto de una lista. */
  readonly puntos: readonly PuntoDeLista[];
  /** Los cuadros pintados que pueden ir en medio de una frase. */
  readonly cuadros: readonly Raya[];
  readonly casillas: readonly Casilla[];
  readonly signos: readonly SignoDibujado[];
  /** Las letras de las fórmulas que no son texto. */
  readonly trazadas: readonly LetraTrazada[];
  /** Las rayas que acaban en una punta, y hacia dónde señala. */
  readonly flechas: ReadonlyMap<Raya, string>;
  /** Alguna molécula escrita en un renglón puede ser otra: le falta un enlace o no se ve de qué lado van sus ramas. */
  readonly moleculasDudosas?: boolean;
  readonly perdidos: readonly Perdido[];
  readonly tildes: readonly Tilde[];
  readonly unidas: readonly Perdido[];
  readonly elevados: readonly Elevado[];
  readonly altos: readonly SignoAlto[];
  readonly estirados: readonly Alto[];
  /** Todas las letras de la página, según se pintan. */
  readonly escrito: string;
  readonly letras: Pluma["letras"];
  /** Los recuadros rellenos de un color, como el que deja un rotulador. */
  readonly fondos: readonly Raya[];
  /** Esos, y los de un color muy claro. */
  readonly tenidos: readonly Raya[];
  /** Los recuadros, con raya o con fondo, en los que cabe algo escrito. */
  readonly cajas: readonly Raya[];
  readonly iguales: ReadonlyMap<string, string>;
  readonly conOrdenes: ReadonlySet<string>;
  /** Las fuentes que no dicen sus letras, que se han conocido por su forma. */
  readonly porSuForma: PorSuForma;
  /** Las unidas de las que sólo llegaba la última letra. */
  readonly alargadas: Alargadas;
  readonly cifras: Pluma["cifras"];
  readonly numeradas: Pluma["numeradas"];
  readonly seguidas: Pluma["seguidas"];
  readonly pegadas: Pluma["pegadas"];
  readonly voladas: Pluma["voladas"];
  readonly papel: number;
  /** Lleva algo pintado encima, como lo escrito en los campos de un formulario. */
  readonly anotada: boolean;
  /** Es una imagen de lado a lado, y sus letras no se ven: se escribieron para poder buscarlas. */
  readonly escaneada: boolean;
  /** El documento da por espacios las letras de sus fórmulas. */
  readonly letrasEnBlanco: boolean;
}

const INVISIBLE = 3;
const DE_LADO_A_LADO = 0.8;

/**
 * Las imágenes no se abren: de cada una queda el hueco que se le había hecho, sin nada pintado dentro. Las fórmulas de
 * muchas páginas web son dibujos de trazos, cada una en su recorte, y valen por una imagen.
 */
export async function mirarDibujos(
  pagina: PDFPageProxy,
  giro: Matriz,
  dichos: () => readonly string[] = () => [],
): Promise<Dibujado> {
  // Un dibujo estropeado no impide leer el texto.
  const { fnArray, argsArray } = await pagina.getOperatorList().catch(() => ({ fnArray: [], argsArray: [] }));
  ponerDichas(fnArray, argsArray, dichos);
  const pintadas = letrasPintadas<Letra & { readonly width: number }>(fnArray, argsArray);
  const letrasEnBlanco = hayLetrasEnBlanco(pintadas);
  const porSuForma = ponerPorSuForma(pagina, pintadas);
  const alargadas = alargarUnidas(pagina, pintadas);
  const lienzo = new Lienzo(pagina, giro, fuentesDeCalibri(pagina, pintadas));
  for (const [i, orden] of fnArray.entries()) {
    const datos = argsArray[i] as readonly unknown[] | null;
    if (seEntiende(orden, datos)) lienzo.seguir(orden, datos);
  }
  const { pluma, imagenes, formulas, redondeles, recortes, puntos, signos, flechas } = lienzo;
  const [izquierda = 0, abajo = 0, derecha = 0, arriba = 0] = pagina.view;
  const papel = (derecha - izquierda) * (arriba - abajo);
  const hoja = sitioDeCaja(pagina.view, giro);
  const letrasInvisibles = fnArray.some(
    (orden, i) => orden === OPS.setTextRenderingMode && (argsArray[i] as readonly number[])[0] === INVISIBLE,
  );
  const { fasores, rayas, inclinadas } = separarFasores(unirGuiones(lienzo.rayas), lienzo.inclinadas, pluma.letras);
  const { rayadas, rayas: sinRayadas } = separarRayadas(rayas, pluma.letras, ({ fontName = "" }) =>
    /^(?:de fórmulas|con signos)$/.test(inclinadaDe(fuenteDe(pagina, fontName)?.name ?? "") ?? ""),
  );
  const [casillas, sinCasillas] = separarCasillas(sinRayadas, lienzo.casillas, pluma.letras);
  return {
    trazos: fnArray.filter((orden) => orden === OPS.constructPath).length,
    imagenes: [...imagenes, ...Array.from(formulas, sitioDeRaya)],
    rayas: [...sinCasillas, ...pluma.rayas],
    inclinadas,
    fasores,
    rayadas,
    redondeles,
    torcidos: [...lienzo.torcidos, ...trazosDeLetra(pagina, pluma.letras)],
    recortes: [...recortes],
    puntos: [...puntos, ...puntosDeImagen(imagenes)],
    cuadros: lienzo.cuadros,
    casillas: [...lienzo.casillas, ...casillas],
    signos: [...signos, ...pluma.saltados],
    trazadas: lienzo.trazadas.enteras,
    flechas,
    perdidos: pluma.perdidos,
    tildes: pluma.tildes,
    unidas: pluma.unidas,
    elevados: pluma.elevados,
    altos: pluma.altos,
    estirados: pluma.estirados,
    escrito: pluma.escrito,
    letras: pluma.letras,
    fondos: lienzo.fondos,
    tenidos: lienzo.tenidos,
    cajas: lienzo.cajas.filter((caja) => estaEnElPapel(caja, hoja)),
    iguales: pluma.iguales,
    conOrdenes: pluma.conOrdenes,
    porSuForma,
    alargadas,
    cifras: new Map([...pluma.cifras, ...acentosTecleados(pluma.letras)]),
    numeradas: pluma.numeradas,
    seguidas: pluma.seguidas,
    pegadas: pluma.pegadas,
    voladas: pluma.voladas,
    papel,
    anotada: fnArray.some((orden) => orden === OPS.beginAnnotation),
    escaneada: letrasInvisibles && imagenes.some(({ ancho, alto }) => ancho * alto > DE_LADO_A_LADO * papel),
    letrasEnBlanco,
  };
}

const SITUAN: ReadonlySet<number> = new Set([
  OPS.transform,
  OPS.moveText,
  OPS.setLeadingMoveText,
  OPS.setLeading,
  OPS.setCharSpacing,
  OPS.setWordSpacing,
  OPS.setHScale,
]);

/** Un documento estropeado puede decir otra cosa donde va un número, y nada de lo que sigue tendría ya sitio: es como si callara. */
function seEntiende(orden: number, datos: readonly unknown[] | null): boolean {
  if (orden === OPS.setTextMatrix) return Array.from(datos![0] as ArrayLike<number>).every(Number.isFinite);
  return !SITUAN.has(orden) || datos!.every(Number.isFinite);
}

const trazosDeLetra = (pagina: PDFPageProxy, letras: Pluma["letras"]): Sitio[] =>
  letras.flatMap(({ fontName, transform: [, , , , x = 0, y = 0], width }) =>
    esDeTrazos(fuenteDe(pagina, fontName)?.name) ? [{ x, y, ancho: width, alto: width }] : [],
  );
