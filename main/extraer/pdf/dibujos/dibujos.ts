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
import { type Matriz, mover } from "../giro.ts";
import { Pluma } from "../signos/pluma.ts";
import { type Ajustes, SIN_AJUSTES } from "../signos/ajustes.ts";
import type { Elevado } from "../signos/elevados.ts";
import type { Perdido } from "../signos/malLeidos.ts";
import type { Tilde } from "../signos/tildesAparte.ts";
import type { SignoAlto } from "../signos/signosAltos.ts";
import type { Alto } from "../trozo.ts";
import { cajasDe, estaEnElPapel } from "./cajas.ts";
import { type Casilla, separarCasillas, verCasilla } from "./casillas.ts";
import { torcidoDe } from "./torcidos.ts";
import { type Fasor, separarFasores } from "./fasores.ts";
import { type LetraRayada, separarRayadas } from "./letrasRayadas.ts";
import { type LetraTrazada, LetrasTrazadas } from "./letrasTrazadas.ts";
import { puedeSerFlecha, puntaDe } from "./puntas.ts";
import { puedeSerDeFrase } from "./cuadrosDeFrase.ts";
import { type PuntoDeLista, puntosDeCaja, puntosDeImagen, puntosDeTrazado } from "./puntosDeLista.ts";
import { ponerSigno, type SignoDibujado, signoDe } from "./signosTrazados.ts";
import {
  CON_RAYA,
  CON_RELLENO,
  entre,
  esCortisima,
  esDeUnEspacio,
  esFina,
  esGuionDePie,
  esPuntoDeRaya,
  estaInclinada,
  mideComoGuionBajo,
  puntosDe,
  type Raya,
  rayasDe,
  redondelDe,
  type Sitio,
  sitioDe,
  sitioDeCaja,
  type Trazado,
  unirGuiones,
} from "./trazados.ts";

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

const ALTO_DE_FORMULA = 100;
const INVISIBLE = 3;
/** Lo que un navegador dice entre el sitio de una imagen y la imagen. */
const NO_PINTAN = [
  OPS.setStrokeRGBColor,
  OPS.setFillRGBColor,
  OPS.setGState,
  OPS.beginMarkedContentProps,
  OPS.endMarkedContent,
];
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
    imagenes: [
      ...imagenes,
      ...Array.from(formulas, ({ x, fin, abajo: y, arriba: techo }) => ({ x, y, ancho: fin - x, alto: techo - y })),
    ],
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

/** Lo que va quedando en una página según se pinta. */
class Lienzo {
  readonly imagenes: Sitio[] = [];
  readonly rayas: Raya[] = [];
  readonly inclinadas: Raya[] = [];
  readonly redondeles: Sitio[] = [];
  readonly torcidos: Sitio[] = [];
  readonly puntos: PuntoDeLista[] = [];
  readonly cuadros: Raya[] = [];
  readonly casillas: Casilla[] = [];
  readonly signos: SignoDibujado[] = [];
  readonly trazadas = new LetrasTrazadas();
  readonly flechas = new Map<Raya, string>();
  readonly fondos: Raya[] = [];
  readonly tenidos: Raya[] = [];
  readonly cajas: Raya[] = [];
  /** Los recortes en los que hay algo escrito, y los que llevan una fórmula dibujada entera. */
  readonly recortes = new Set<Raya>();
  readonly formulas = new Set<Raya>();
  readonly pluma: Pluma;
  readonly #giro: Matriz;
  /** La matriz, los ajustes y el grosor a los que se vuelve. */
  readonly #guardadas: [Matriz, Ajustes, number][] = [];
  #matriz: Matriz;
  #grosor = 1;
  /** El último recorte, si es tan bajo como una fórmula. */
  #recorte: Raya | undefined;
  /** Lo que se traza ahora es un recorte, y no se pinta. */
  #recorta = false;
  #anotado = false;
  /** La última raya derecha, y la última que puede acabar en una punta. */
  #deAntes: Raya | undefined;
  #recta: Raya | undefined;
  /** Las rayas detrás de las que aún no se ha escrito nada. */
  #ultimas: Raya[] = [];
  /** Se acaba de hacer sitio a algo, y aún no se ha pintado nada en él. */
  #sinPintar = false;

  constructor(pagina: PDFPageProxy, giro: Matriz, deCalibri: ReadonlySet<string>) {
    this.pluma = new Pluma(pagina, sitioDeCaja(pagina.view, giro), deCalibri);
    this.#giro = this.#matriz = giro;
  }

  seguir(orden: number, datos: readonly unknown[] | null): void {
    if (orden === OPS.transform) {
      if (this.#sinPintar && vaEnElSitioDeOtra(datos as unknown as Matriz, sitioDe(this.#matriz))) {
        this.imagenes.push(sitioDe(this.#matriz));
      }
      this.#sinPintar = true;
    } else if (!NO_PINTAN.includes(orden)) {
      if (orden === OPS.restore && this.#sinPintar) this.imagenes.push(sitioDe(this.#matriz));
      this.#sinPintar = false;
    }
    if (orden === OPS.save || orden === OPS.paintFormXObjectBegin) {
      this.#guardadas.push([this.#matriz, this.pluma.ajustes, this.#grosor]);
    }
    if (orden === OPS.restore || orden === OPS.paintFormXObjectEnd) {
      [this.#matriz, this.pluma.ajustes, this.#grosor] = this.#guardadas.pop() ?? [this.#giro, SIN_AJUSTES, 1];
    }
    const escritas = this.pluma.letras.length;
    this.pluma.seguir(orden, datos, this.#matriz);
    const siguiente = this.pluma.letras[escritas];
    if (siguiente) {
      const [, , , , x, y] = siguiente.transform as Matriz;
      for (const raya of this.#ultimas.splice(0)) raya.sigue = [x, y];
    }
    if (orden === OPS.showText && this.#recorte) this.recortes.add(this.#recorte);
    if (orden === OPS.clip || orden === OPS.eoClip) this.#recorta = true;
    // De lo anotado encima, como las casillas de un impreso, no se sabe dónde cae su recorte.
    if (orden === OPS.beginAnnotation) this.#anotado = true;
    if (orden === OPS.setLineWidth) this.#grosor = Number(datos?.[0]);
    if (orden === OPS.constructPath) {
      this.#trazar(datos as unknown as Trazado);
      this.#recorta = false;
    }
    // Hay programas que pintan una raya estirando una imagen de un solo punto.
    if (orden === OPS.paintSolidColorImageMask) {
      const { x, y, ancho, alto } = sitioDe(this.#matriz);
      this.#rayar([{ x, fin: x + ancho, abajo: y, arriba: y + alto }].filter(esFina));
    }
    if (orden === OPS.transform) this.#matriz = mover(this.#matriz, datos as unknown as Matriz);
    if (orden === OPS.paintFormXObjectBegin) {
      if (datos?.[0]) this.#matriz = mover(this.#matriz, datos[0] as Matriz);
      this.puntos.push(...puntosDeCaja(datos?.[1], this.#matriz));
    }
  }

  #trazar(trazado: Trazado): void {
    const [como, [pasos], caja] = trazado;
    const { ventana } = this.pluma.ajustes;
    if (this.trazadas.poner(trazado, this.#matriz, CON_RELLENO.includes(como), ventana)) return;
    const enteras = rayasDe(trazado, this.#matriz).filter((raya) => asomaPor(ventana, raya));
    // La raya de «Ā» es más larga que ella, y su recorte la deja como se ve.
    const trazadas = (
      this.trazadas.hayAlguna ? enteras.flatMap((raya) => recortarRaya(raya, ventana)) : enteras
    ).flatMap((raya) => quitarLoQueSeSale(raya, ventana));
    const cajas = cajasDe(trazado, this.#matriz);
    this.cajas.push(...cajas);
    const { enColor, tenido } = this.pluma.ajustes;
    const rellenas = tenido && CON_RELLENO.includes(como) ? trazadas.filter((una) => !esFina(una)) : [];
    this.tenidos.push(...rellenas);
    if (enColor) this.fondos.push(...rellenas);
    if (CON_RAYA.includes(como)) this.inclinadas.push(...trazadas.filter(estaInclinada));
    const redondel = redondelDe(trazado, this.#matriz);
    if (redondel) this.redondeles.push(redondel);
    // Las esquinas redondas de un recuadro no dibujan nada; el zigzag de una resistencia en su circuito, sí.
    const esCaja = cajas.length > 0 && !(CON_RAYA.includes(como) && trazadas.some(estaInclinada));
    const torcido = esCaja ? undefined : loQueSeVe(torcidoDe(trazado, this.#matriz), ventana);
    const { transform } = this.pluma.letras.at(-1) ?? {};
    const finas = trazadas.filter(
      (raya) =>
        (esFina(raya) ||
          (CON_RAYA.includes(como) && mideComoGuionBajo(raya, transform?.[3])) ||
          (CON_RELLENO.includes(como) && trazadas.length === 1 && (esCortisima(raya) || esGuionDePie(raya)))) &&
        !esDeUnEspacio(raya, this.#deAntes),
    );
    this.#deAntes = trazadas.at(-1);
    const esFondo =
      CON_RAYA.includes(como) && this.#grosor * Math.hypot(this.#matriz[2], this.#matriz[3]) > ALTO_DE_FONDO;
    const suyas = this.#rayar(esFondo ? finas.map((raya) => ({ ...raya, esFondo })) : finas);
    // Uno suelto no es una raya: ni va detrás de una letra, ni la tapa.
    const [punto, otra] = CON_RELLENO.includes(como) ? trazadas : [];
    if (punto && !otra && esPuntoDeRaya(punto)) this.rayas.push({ ...punto, hueco: punto.x - this.pluma.fin });
    if (punto && !otra && puedeSerDeFrase(punto)) this.cuadros.push(punto);
    this.#verPunta(suyas, caja);
    this.pluma.recientes.push(...suyas.slice(-1));
    let esSigno = false;
    if (como === OPS.endPath) this.#recortar(pasos);
    else if (this.#recorte && pasos) esSigno = this.#dibujar(trazado, pasos, this.#recorte);
    // Las flechas de «i⃗», «j⃗» y «k⃗», juntas, parecerían un esquema.
    if (torcido && !esSigno) this.torcidos.push(torcido);
    verCasilla(this.casillas, trazado, this.#matriz, this.pluma.ajustes.enBlanco);
    this.puntos.push(...puntosDeTrazado(trazado, this.#grosor, this.#matriz));
  }

  #rayar(rayas: readonly Raya[]): readonly Raya[] {
    const suyas = rayas.map((raya) => ({ ...raya, hueco: raya.x - this.pluma.fin }));
    this.rayas.push(...suyas);
    this.#ultimas.push(...suyas);
    return suyas;
  }

  #verPunta(suyas: readonly Raya[], caja: unknown): void {
    const recta = this.#recta;
    const punta = recta && caja ? puntaDe(recta, sitioDeCaja(caja, this.#matriz)) : "";
    // Hay programas que pintan la punta dos veces, una su relleno y otra su borde.
    if (recta && punta) this.flechas.set(recta, (this.flechas.get(recta) ?? punta) === punta ? punta : "↔");
    else if (suyas.length > 0) this.#recta = suyas.length === 1 && puedeSerFlecha(suyas[0]!) ? suyas[0] : undefined;
  }

  #recortar(pasos: Trazado[1][number] | undefined): void {
    const esquinas = puntosDe(pasos, this.#matriz)?.flat();
    const recorte = esquinas?.length ? entre(esquinas) : undefined;
    this.#recorte = recorte && recorte.arriba - recorte.abajo < ALTO_DE_FORMULA ? recorte : undefined;
    this.pluma.recorte = recorte ?? this.pluma.recorte;
    if (recorte && this.#recorta && !this.#anotado) this.pluma.recortar(recorte);
  }

  /** Lo trazado dentro de un recorte puede ser un signo de una fórmula, o parte de una que es un dibujo entero. */
  #dibujar([como]: Trazado, pasos: ArrayLike<number>, recorte: Raya): boolean {
    const { signo, raya } = signoDe(pasos, recorte, Math.abs(1000 * this.#matriz[0]));
    if (signo) ponerSigno(this.signos, signo);
    else if (CON_RELLENO.includes(como) && !puntosDe(pasos, this.#matriz)) this.formulas.add(recorte);
    if (raya) this.rayas.push(raya);
    return signo !== undefined;
  }
}

/** Ninguna raya de una tabla es tan gruesa. */
const ALTO_DE_FONDO = 6;

/** Lo menos que mide de cada lado la imagen que lleva otra encima. */
const CON_OTRA_ENCIMA = 20;

/** Detrás de una captura puede pintarse su sombra sin volver atrás: mide menos que ella, y se coloca dentro del sitio que se le hizo. */
function vaEnElSitioDeOtra([ancho, , , alto, x, y]: Matriz, otra: Sitio): boolean {
  const cabe = (desde: number, largo: number) => desde >= 0 && largo > 0 && desde + largo <= 1;
  return Math.min(otra.ancho, otra.alto) > CON_OTRA_ENCIMA && cabe(x, ancho) && cabe(y, alto);
}

/** Las de una tabla pueden ir justo en el borde de su recorte. */
const BORDE = 2;

const asomaPor = (ventana: Raya, { abajo, arriba }: Raya): boolean =>
  abajo < ventana.arriba + BORDE && arriba > ventana.abajo - BORDE;

/** La curva de una gráfica puede seguir mucho más allá de sus ejes, que es donde la corta su recorte. */
function loQueSeVe(sitio: Sitio | undefined, ventana: Raya): Sitio | undefined {
  if (!sitio) return undefined;
  const [x, y] = [Math.max(sitio.x, ventana.x), Math.max(sitio.y, ventana.abajo)];
  const ancho = Math.min(sitio.x + sitio.ancho, ventana.fin) - x;
  const alto = Math.min(sitio.y + sitio.alto, ventana.arriba) - y;
  return ancho < 0 || alto < 0 ? undefined : { x, y, ancho, alto };
}

/** Lo que se sale menos de su recorte puede ser el borde de una celda. */
const SE_SALE = 10;

/** Un papel milimetrado puede pintarse mucho mayor que el trozo de él que se ve. */
function quitarLoQueSeSale(raya: Raya, ventana: Pick<Raya, "x" | "fin" | "abajo" | "arriba">): readonly Raya[] {
  const seSalen = [
    ventana.x - raya.x,
    raya.fin - ventana.fin,
    ventana.abajo - raya.abajo,
    raya.arriba - ventana.arriba,
  ];
  if (Math.max(...seSalen) < SE_SALE) return [raya];
  const [abajo, arriba] = [Math.max(raya.abajo, ventana.abajo), Math.min(raya.arriba, ventana.arriba)];
  return abajo > arriba ? [] : recortarRaya({ ...raya, abajo, arriba }, ventana);
}

function recortarRaya(raya: Raya, ventana: Pick<Raya, "x" | "fin">): readonly Raya[] {
  const [x, fin] = [Math.max(raya.x, ventana.x), Math.min(raya.fin, ventana.fin)];
  return x > fin ? [] : [{ ...raya, x, fin }];
}
