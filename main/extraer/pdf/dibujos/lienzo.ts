import { OPS, type PDFPageProxy } from "unpdf/pdfjs";
import { type Matriz, mover } from "../giro.ts";
import { Pluma } from "../signos/pluma.ts";
import { type Ajustes, SIN_AJUSTES } from "../signos/ajustes.ts";
import { cajasDe } from "./cajas.ts";
import { type Casilla, verCasilla } from "./casillas.ts";
import { torcidoDe } from "./torcidos.ts";
import { LetrasTrazadas } from "./letrasTrazadas.ts";
import { puedeSerFlecha, puntaDe } from "./puntas.ts";
import { puedeSerDeFrase } from "./cuadrosDeFrase.ts";
import { type PuntoDeLista, puntosDeCaja, puntosDeTrazado } from "./puntosDeLista.ts";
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
} from "./trazados.ts";
import { asomaPor, loQueSeVe, quitarLoQueSeSale, recortarRaya } from "./recortes.ts";

const ALTO_DE_FORMULA = 100;
/** Lo que un navegador dice entre el sitio de una imagen y la imagen. */
const NO_PINTAN = [
  OPS.setStrokeRGBColor,
  OPS.setFillRGBColor,
  OPS.setGState,
  OPS.beginMarkedContentProps,
  OPS.endMarkedContent,
];

/** Lo que va quedando en una página según se pinta. */
export class Lienzo {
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
    this.#verImagen(orden, datos);
    if (orden === OPS.save || orden === OPS.paintFormXObjectBegin) {
      this.#guardadas.push([this.#matriz, this.pluma.ajustes, this.#grosor]);
    }
    if (orden === OPS.restore || orden === OPS.paintFormXObjectEnd) {
      [this.#matriz, this.pluma.ajustes, this.#grosor] = this.#guardadas.pop() ?? [this.#giro, SIN_AJUSTES, 1];
    }
    this.#escribir(orden, datos);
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

  /** De una imagen sólo se sabe el sitio que se le hizo, si en él no se pinta nada. */
  #verImagen(orden: number, datos: readonly unknown[] | null): void {
    if (orden === OPS.transform) {
      if (this.#sinPintar && vaEnElSitioDeOtra(datos as unknown as Matriz, sitioDe(this.#matriz))) {
        this.imagenes.push(sitioDe(this.#matriz));
      }
      this.#sinPintar = true;
    } else if (!NO_PINTAN.includes(orden)) {
      if (orden === OPS.restore && this.#sinPintar) this.imagenes.push(sitioDe(this.#matriz));
      this.#sinPintar = false;
    }
  }

  #escribir(orden: number, datos: readonly unknown[] | null): void {
    const escritas = this.pluma.letras.length;
    this.pluma.seguir(orden, datos, this.#matriz);
    const siguiente = this.pluma.letras[escritas];
    if (siguiente) {
      const [, , , , x, y] = siguiente.transform as Matriz;
      for (const raya of this.#ultimas.splice(0)) raya.sigue = [x, y];
    }
    if (orden === OPS.showText && this.#recorte) this.recortes.add(this.#recorte);
  }

  #trazar(trazado: Trazado): void {
    const [como, [pasos], caja] = trazado;
    const { ventana } = this.pluma.ajustes;
    if (this.trazadas.poner(trazado, this.#matriz, CON_RELLENO.includes(como), ventana)) return;
    const trazadas = this.#rayasQueSeVen(trazado);
    const cajas = cajasDe(trazado, this.#matriz);
    this.cajas.push(...cajas);
    this.#tenir(como, trazadas);
    if (CON_RAYA.includes(como)) this.inclinadas.push(...trazadas.filter(estaInclinada));
    const redondel = redondelDe(trazado, this.#matriz);
    if (redondel) this.redondeles.push(redondel);
    // Las esquinas redondas de un recuadro no dibujan nada; el zigzag de una resistencia en su circuito, sí.
    const esCaja = cajas.length > 0 && !(CON_RAYA.includes(como) && trazadas.some(estaInclinada));
    const torcido = esCaja ? undefined : loQueSeVe(torcidoDe(trazado, this.#matriz), ventana);
    const suyas = this.#rayar(this.#finasDe(como, trazadas));
    this.#deAntes = trazadas.at(-1);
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

  #rayasQueSeVen(trazado: Trazado): readonly Raya[] {
    const { ventana } = this.pluma.ajustes;
    const enteras = rayasDe(trazado, this.#matriz).filter((raya) => asomaPor(ventana, raya));
    // La raya de «Ā» es más larga que ella, y su recorte la deja como se ve.
    const cortadas = this.trazadas.hayAlguna ? enteras.flatMap((raya) => recortarRaya(raya, ventana)) : enteras;
    return cortadas.flatMap((raya) => quitarLoQueSeSale(raya, ventana));
  }

  #tenir(como: number, trazadas: readonly Raya[]): void {
    const { enColor, tenido } = this.pluma.ajustes;
    const rellenas = tenido && CON_RELLENO.includes(como) ? trazadas.filter((una) => !esFina(una)) : [];
    this.tenidos.push(...rellenas);
    if (enColor) this.fondos.push(...rellenas);
  }

  /** Las que son rayas, y no lo que rellena un recuadro ni la de en medio de un «␣». */
  #finasDe(como: number, trazadas: readonly Raya[]): readonly Raya[] {
    const { transform } = this.pluma.letras.at(-1) ?? {};
    const finas = trazadas.filter(
      (raya) =>
        (esFina(raya) ||
          (CON_RAYA.includes(como) && mideComoGuionBajo(raya, transform?.[3])) ||
          (CON_RELLENO.includes(como) && trazadas.length === 1 && (esCortisima(raya) || esGuionDePie(raya)))) &&
        !esDeUnEspacio(raya, this.#deAntes),
    );
    const esFondo =
      CON_RAYA.includes(como) && this.#grosor * Math.hypot(this.#matriz[2], this.#matriz[3]) > ALTO_DE_FONDO;
    return esFondo ? finas.map((raya) => ({ ...raya, esFondo })) : finas;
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
