import { ALARGA, rayaDeGuion } from "./flechasAlargadas.ts";
import { BARRAS, SIN_ANCHO, sinSuTamano } from "./variantes.ts";
import { esOrden, MENOS, PUESTO, signoDeOrden } from "./ordenesDeTex.ts";
import { OPS, type PDFPageProxy } from "unpdf/pdfjs";
import { aumentoDe, enderezar, estaDibujada, type Fuente, fuenteDe, medidaDeFuente } from "./fuente.ts";
import { estaInclinado, type Matriz, mover } from "../giro.ts";
import { anguloPorParentesis, cifraPorSuNombre, esDeTexto, signoPorSuNombre } from "./nombresDeSignos.ts";
import {
  estaEstirada,
  ESTIRADO,
  type Letra,
  loQueOcupa,
  medir,
  signoDelEditor,
  signoPorSuNumero,
  OPERADORES,
  type SignoAlto,
  situar,
} from "./signosAltos.ts";
import { claveDeSitio, naceVolada, volar } from "./cifrasVoladas.ts";
import { canalesDe, tinteDe } from "../../tinte.ts";
import { comoLlega, letraDeCalibri } from "./letrasDeCalibri.ts";
import {
  type Inclinada,
  inclinadaDe,
  letraTrasElSalto,
  loQueSeAparta,
  loQueSeApartaEnFormula,
} from "./letrasInclinadas.ts";
import { esElEspacio, largoDe, SIN_SABER } from "./signosEnBlanco.ts";
import { type Tilde, TILDE } from "./tildesAparte.ts";
import { type Alto, enMedioDe, type Trozo } from "../trozo.ts";
import { PARTE, SignosPorPartes } from "./signosPorPartes.ts";
import { llegaOtroPorEl, signoPorSuSitio } from "./signosPorSitio.ts";

/** Lo que separa dos palabras, en milésimas de letra. */
const HUECO_DE_PALABRA = 200;
/** Con menos ya le parece un espacio al lector. */
const HUECO_DE_LECTOR = 100;

const UNIDA = /^[\ufb00-\ufb04]$/;

/** El paréntesis más grande está en el sitio del espacio, y éste es otro igual. */
const PARENTESIS = "\u0010";

/** TeX tiene la barra de «ł» en el sitio del espacio, y pinta la letra encima de ella; la de «ℏ» puede ser la misma. */
const BARRADAS: Readonly<Record<string, string>> = { l: "ł", L: "Ł", h: "ℏ" };
const SIN_BARRA = { x: NaN, y: NaN };

const SIN_MOVER: Matriz = [1, 0, 0, 1, 0, 0];

/** Un signo que el lector toma por un espacio, con cuántas letras hay escritas delante. */
export interface Perdido {
  readonly str: string;
  readonly fontName: string;
  readonly transform: readonly number[];
  readonly width: number;
  readonly escritas: number;
}

/** Dónde empieza un exponente o un subíndice, y dónde se vuelve al renglón. */
export type Elevado = Omit<Perdido, "str" | "width"> & {
  /** Lo que lo separa de la letra de delante. */
  readonly hueco: number;
};

interface RayaPintada {
  readonly x: number;
  readonly fin: number;
  readonly abajo: number;
  readonly hueco?: number;
  cubre?: boolean;
}

/** Lo que ocupa la página, ya derecha. */
interface Hoja {
  readonly x: number;
  readonly y: number;
  readonly ancho: number;
  readonly alto: number;
}

interface Ventana extends Alto {
  readonly x: number;
  readonly fin: number;
}

/** Con qué se escribe. El documento lo guarda y lo recupera junto con el sitio en el que pinta. */
export interface Ajustes {
  readonly letra: string;
  readonly tam: number;
  readonly entreLetras: number;
  readonly entrePalabras: number;
  readonly ancho: number;
  readonly interlinea: number;
  /** El color de lo que se pinta ahora, si no es blanco, negro ni gris. */
  readonly enColor: string;
  /** También con un color muy claro, como los de las celdas de Office. */
  readonly tenido: boolean;
  readonly enBlanco: boolean;
  /** Lo que se pinta ahora es transparente del todo. */
  readonly noSeVe: boolean;
  /** Dónde se ve lo que se pinta ahora. */
  readonly ventana: Ventana;
}

export const SIN_AJUSTES: Ajustes = {
  letra: "",
  tam: 0,
  entreLetras: 0,
  entrePalabras: 0,
  ancho: 1,
  interlinea: 0,
  enColor: "",
  tenido: false,
  enBlanco: false,
  noSeVe: false,
  ventana: { x: -Infinity, fin: Infinity, abajo: -Infinity, arriba: Infinity },
};

/** Lo que hay que saber de una letra para seguir lo que se escribe con ella. */
interface LetraDeLaPluma {
  readonly fuente: Fuente | null;
  readonly escala: number;
  readonly aumento: number;
  /** Es de signos que crecen. */
  readonly deSignos: boolean;
  /** Tiene signos en el sitio de los saltos de línea: «α», «β» y «γ»; «⊖» y «⊗». */
  readonly deFormula: boolean;
  readonly inclinada: Inclinada;
  /** Es la de los signos de las fórmulas de LibreOffice. */
  readonly deWriter: boolean;
  /** Tiene partes con las que hacer un signo tan alto o tan ancho como haga falta. */
  readonly tienePartes: boolean;
}

function letraDe(pagina: PDFPageProxy, letra: string): LetraDeLaPluma {
  const fuente = fuenteDe(pagina, letra);
  const nombre = fuente?.name ?? "";
  return {
    fuente,
    escala: medidaDeFuente(fuente),
    aumento: aumentoDe(fuente),
    deSignos: /(?:^|\+)cmex\d+$/i.test(nombre),
    deFormula: /(?:^|\+)(?:cm(?:ex|mi|sy)|euex)\d+$/i.test(nombre),
    inclinada: inclinadaDe(nombre),
    deWriter: /(?:^|\+)OpenSymbol/.test(nombre),
    tienePartes: Boolean(fuente?.composite) && /math/i.test(nombre),
  };
}

/** El «1.» de la letra «f1» no es el «.» de la «f11». */
export const deSuLetra = (letra: string, signo: string): string => `${letra} ${signo}`;

/** Dónde acaba lo último que se ha escrito en una página, según se pinta. */
export class Pluma {
  fin = -Infinity;
  /** Las rayas tumbadas que se han pintado desde la última letra. */
  readonly recientes: RayaPintada[] = [];
  /** Todo lo que lleva escrito, con un espacio donde hay una palabra y otra. */
  escrito = "";
  /** Los signos de LaTeX que están en el sitio del espacio, del tabulador y de los saltos de línea. */
  readonly perdidos: Perdido[] = [];
  /** Los signos más altos que una letra, cada uno con lo que ocupa. */
  readonly altos: SignoAlto[] = [];
  /** Lo que se ve de cada signo estirado a lo alto, que es un trozo de uno muy alto: lo que deja su recorte. */
  readonly estirados: Alto[] = [];
  /** El sitio al que se ciñe lo que se pinta: lo que se sale de él no se ve. */
  recorte = { x: 0, fin: 0, arriba: 0, abajo: 0 };
  /** Las barras de un determinante, si el lector se las salta. */
  readonly saltados: Trozo[] = [];
  /** En las páginas web, la raya de encima de «A∪B» es un guion estirado a lo ancho y recortado. */
  readonly rayas: (Alto & { readonly x: number; readonly fin: number })[] = [];
  /** En los PDF de un Mac, la letra de un exponente es la misma con otra escala, y el lector no ve que cambie. */
  readonly elevados: Elevado[] = [];
  readonly tildes: Tilde[] = [];
  /**
   * Los signos que llegan por otro, según su letra y el otro: los que el documento nombra y, en uno comprimido con
   * Ghostscript, los altos, que llegan todos como el primero. De éstos, su sitio en la fuente.
   */
  readonly iguales = new Map<string, string>();
  /**
   * Cuántas letras hay delante de cada hueco que no es el de dos palabras, aunque el lector lo tome por un espacio, y la
   * letra o la tilde que lleva detrás, si se sabe.
   */
  readonly pegadas = new Map<number, string>();
  /** Las fuentes que dan cada signo por la orden de LaTeX con que se teclea. */
  readonly conOrdenes = new Set<string>();
  /** Las cifras que llegan por otro signo: cuántas letras hay delante, cuál llega y cuál es. */
  readonly cifras = new Map<number, readonly [otro: string, cifra: string]>();
  /** Las letras de Calibri de las que llega el número de su dibujo: cuántas han llegado delante, cuál llega y cuál es. */
  readonly numeradas = new Map<number, readonly [otra: string, letra: string]>();
  /** Las letras que han llegado de más, o de menos, por ellas: «ti» llega como una. */
  #deNumeradas = 0;
  /** Detrás de una de las que el lector no cuenta lo que ocupan, cuántas letras hay delante de cada una que va seguida. */
  readonly seguidas = new Set<number>();
  #faltaSuAncho = false;
  readonly #porPartes = new SignosPorPartes();
  /** El último espacio, si es lo último que se ha pintado. */
  #barra = SIN_BARRA;
  readonly #pagina: PDFPageProxy;
  readonly #hoja: Hoja;
  #renglon = SIN_MOVER;
  /** Lo que ocupa lo escrito desde el principio del renglón. */
  #avance = 0;
  ajustes = SIN_AJUSTES;
  /** Las rayas debajo de las que se está escribiendo: en «A̅ + B̅», negado todo, la de fuera y la de cada letra. */
  #cubren: readonly RayaPintada[] = [];
  #escritas = 0;
  #ultimo: Escrita | undefined;
  #trasPerdido = false;
  /** La última letra que llegó y no era un espacio. */
  #escrita = "";
  /** Cada una de las letras de la página, con su sitio y lo que ocupa. */
  readonly letras: (Elevado & Trozo & Pick<Ajustes, "enColor" | "noSeVe">)[] = [];
  /** Cuántas tildes había al empezar el renglón, y dónde se pinta la última, si aún no tiene su letra. */
  #tildesDeAntes = 0;
  #suelta: { readonly x: number; readonly y: number } | undefined;
  /** La última letra y, si detrás se ha pintado la tilde de la siguiente, cuántas había delante de la tilde. */
  #fin = { x: 0, y: 0 };
  #acento: readonly [escritas: number, tilde: string] | undefined;
  /** Cuántas tienen ya la suya. */
  #conLetra = 0;
  readonly #unidas: Perdido[] = [];
  /** Las letras que hacen, que cuando se ponen los signos perdidos ya están en su sitio. */
  #deUnidas = 0;
  /** Las fuentes con las que ya se ha escrito algún espacio, que no los hacen con huecos. */
  readonly #conEspacios = new Set<string>();
  /** Cuántas letras de cada fuente dibujada son de una palabra, menos las que no. */
  readonly #dePalabras = new Map<string, number>();

  /** Las cifras que ya nacen pequeñas y en alto: dónde dice el lector que están, y dónde se ven. */
  readonly voladas = new Map<string, Matriz>();
  readonly #deCalibri: ReadonlySet<string>;

  constructor(pagina: PDFPageProxy, hoja: Hoja, deCalibri: ReadonlySet<string> = new Set()) {
    this.#deCalibri = deCalibri;
    this.#pagina = pagina;
    this.#hoja = hoja;
  }

  /**
   * Lo que las fuentes dibujadas de TeX tienen en el sitio de los saltos de línea: «ff», «fi» y «fl». En las de fórmulas,
   * que no escriben palabras, son otros signos, y no se sabe cuáles.
   */
  get unidas(): readonly Perdido[] {
    return this.#unidas.map((unida) =>
      this.#dePalabras.get(unida.fontName)! > 0 || unida.str > " " ? unida : { ...unida, str: SIN_SABER },
    );
  }

  /** Lo que se pinta desde ahora sólo se ve dentro de ese recorte. */
  recortar({ x, fin, abajo, arriba }: Ventana): void {
    const { ventana } = this.ajustes;
    this.ajustes = {
      ...this.ajustes,
      ventana: {
        x: Math.max(x, ventana.x),
        fin: Math.min(fin, ventana.fin),
        abajo: Math.max(abajo, ventana.abajo),
        arriba: Math.min(arriba, ventana.arriba),
      },
    };
  }

  seguir(orden: number, datos: readonly unknown[] | null, matriz: Matriz): void {
    const numero = () => Number(datos![0]);
    const bajar = (x: number, y: number) => this.#empezar(mover(this.#renglon, [1, 0, 0, 1, x, y]));
    if (orden === OPS.beginText) this.#empezar(SIN_MOVER);
    const ajustar = (cambio: Partial<Ajustes>) => {
      this.ajustes = { ...this.ajustes, ...cambio };
    };
    if (orden === OPS.setFillRGBColor) {
      const color = String(datos![0]);
      const tinte = tinteDe(canalesDe(color));
      ajustar({ enColor: tinte > DE_COLOR ? color : "", tenido: tinte > MUY_CLARO, enBlanco: color === "#ffffff" });
    }
    if (orden === OPS.setGState) {
      const opacidad = (datos![0] as readonly (readonly [string, unknown])[]).findLast(([cual]) => cual === "ca");
      if (opacidad) ajustar({ noSeVe: opacidad[1] === 0 });
    }
    if (orden === OPS.setFont) {
      const tam = Number(datos![1]);
      // Un documento estropeado puede decir otra cosa en lugar de su tamaño.
      ajustar({ letra: String(datos![0]), ...(Number.isFinite(tam) && { tam }) });
    }
    if (orden === OPS.setCharSpacing) ajustar({ entreLetras: numero() });
    if (orden === OPS.setWordSpacing) ajustar({ entrePalabras: numero() });
    if (orden === OPS.setHScale) ajustar({ ancho: numero() / 100 });
    if (orden === OPS.setLeading) ajustar({ interlinea: -numero() });
    if (orden === OPS.setTextMatrix) this.#empezar(Array.from(datos![0] as ArrayLike<number>) as unknown as Matriz);
    if (orden === OPS.setLeadingMoveText) ajustar({ interlinea: Number(datos![1]) });
    if (orden === OPS.moveText || orden === OPS.setLeadingMoveText) bajar(...(datos as readonly [number, number]));
    if (orden === OPS.nextLine) bajar(0, this.ajustes.interlinea);
    if (orden === OPS.showText) this.#escribir(datos![0] as readonly (Letra | number | null)[], matriz);
  }

  #empezar(renglon: Matriz): void {
    this.#renglon = renglon;
    this.#avance = 0;
    this.#tildesDeAntes = this.tildes.length;
  }

  #escribir(letras: readonly (Letra | number | null)[], matriz: Matriz): void {
    const letra = letraDe(this.#pagina, this.ajustes.letra);
    const renglon = mover(matriz, this.#renglon);
    const sitio = () =>
      enderezar(letra.fuente, mover(renglon, [this.ajustes.tam, 0, 0, this.ajustes.tam, this.#avance, 0]));
    const [, , , tam, , y] = sitio();
    if (this.#ultimo && Math.abs(this.#ultimo.transform[5]! - y) > 0.9 * Math.abs(tam)) this.escrito += " ";
    if (letra.fuente?.isType3Font) this.#contarPalabras(letras);
    const seAparta = loQueSeAparta(letras, letra.inclinada);
    const alto = (signo: Letra) => medir(this.#pagina, this.ajustes.letra, signo);
    if (letras.some((signo) => typeof signo === "object" && signo?.unicode === " ")) {
      this.#conEspacios.add(this.ajustes.letra);
    }
    const sigueLaPalabra = letraTrasElSalto(letras, this.#conEspacios.has(this.ajustes.letra));
    for (const [i, signo] of letras.entries()) {
      if (typeof signo === "number") this.#saltar(signo, letra, seAparta(i), sigueLaPalabra(i));
      else if (signo) this.#pintar(signo, sitio(), letra, naceVolada(letras, i, alto));
    }
    this.fin = sitio()[4];
  }

  #saltar(salto: number, { aumento }: LetraDeLaPluma, seAparta: number, sigue: string): void {
    const hueco = -salto / aumento;
    this.#avance -= (this.ajustes.ancho * salto * this.ajustes.tam) / 1000;
    if (seAparta > 0 && hueco < seAparta) this.pegadas.set(this.#escritas, "");
    else if (sigue && hueco > HUECO_DE_LECTOR && hueco < HUECO_DE_PALABRA) this.pegadas.set(this.#escritas, sigue);
    if (hueco > HUECO_DE_PALABRA) this.escrito += " ";
  }

  /** La letra que es, si de ella ha llegado su número. */
  #sinSuNumero(llega: Letra): Letra {
    const unicode = llega.dicha ?? (this.#deCalibri.has(this.ajustes.letra) ? letraDeCalibri(llega) : undefined);
    if (unicode === undefined) return llega;
    this.numeradas.set(this.#escritas + this.#deNumeradas, [comoLlega(llega.unicode), unicode]);
    this.#deNumeradas += largoDe(llega.unicode) - largoDe(unicode);
    this.#faltaSuAncho ||= TILDE.test(llega.unicode);
    return { ...llega, unicode };
  }

  #pintar(llega: Letra, sitio: Matriz, suya: LetraDeLaPluma, estaVolada: boolean): void {
    const escrita = this.#sinSuNumero(llega);
    const { fuente, escala, aumento, deWriter } = suya;
    const transform = estaVolada ? volar(sitio) : sitio;
    if (estaVolada) this.voladas.set(claveDeSitio(sitio), transform);
    const deOrden = esOrden(escrita.unicode) ? signoDeOrden(fuente, escrita.originalCharCode) : undefined;
    if (deOrden) this.conOrdenes.add(this.ajustes.letra);
    const unicode = deOrden ? PUESTO : escrita.unicode === MENOS ? "−" : sinSuTamano(escrita.unicode);
    const letra = unicode === escrita.unicode ? escrita : { ...escrita, unicode };
    const { originalCharCode } = letra;
    const porSuSitio = deOrden ?? signoPorSuSitio(fuente, originalCharCode, escrita.unicode) ?? BARRAS[escrita.unicode];
    // El lector se salta los guiones blandos, y éste es el trozo de un paréntesis.
    const str = (porSuSitio && unicode === "\u00ad") || SIN_ANCHO.test(unicode) ? "" : unicode;
    const width = letra.width * sitio[0] * escala;
    if (suya.inclinada === "de fórmulas") this.#verApartada(transform);
    this.escrito += str;
    const estaEstirado = estaEstirada(transform);
    if (estaEstirado && str.trim()) this.#estirar(str, transform, width);
    if (str === "–" && transform[0] > ESTIRADO * transform[3]) this.#rayar(rayaDeGuion(this.recorte, transform));
    if (str === "−" && transform[0] > ESTIRADO * transform[3]) this.#alargarFlecha(transform);
    const ocupa = estaEstirado ? null : loQueOcupa(this.#pagina, this.ajustes.letra, letra, deWriter);
    const cifra =
      cifraPorSuNombre(fuente, originalCharCode) ??
      anguloPorParentesis(fuente, originalCharCode, str) ??
      comillaPorTilde(fuente, str, this.escrito);
    // Un guion blando, el lector lo da por uno corriente.
    if (cifra && cifra !== str) this.cifras.set(this.#escritas, [str === "\u00ad" ? "-" : str, cifra]);
    this.#verBarrada(str, transform, fuente);
    const esParte = suya.tienePartes && this.#seguirSigno(letra, str, transform, width);
    const pintada = esParte
      ? { str: PARTE, width, transform }
      : this.#nombrar(letra, { str, width, transform }, suya, porSuSitio, ocupa !== null);
    if (ocupa && !esParte) this.altos.push(situar(pintada.str, transform, width, ocupa));
    if (str.trim()) this.#verAltura(pintada, estaDibujada(fuente));
    // La flecha de «AB» se hace de muchas partes antes de llegar a sus letras.
    this.#verTildes(esParte ? "" : cifra === "`" ? cifra : pintada.str, transform, width);
    this.#verAcentos(str, transform, width);
    const noLlega =
      (estaDibujada(fuente) && seUne(this.#escrita, str)) ||
      this.#seSale(transform, letra.width * this.ajustes.tam * escala);
    this.#escritas += noLlega ? 0 : largoDe(str);
    if (str.trim()) this.#escrita = str;
    const { ancho, entreLetras, entrePalabras } = this.ajustes;
    this.#avance +=
      ancho *
      (letra.width * this.ajustes.tam * escala * aumento + entreLetras + (esElEspacio(letra) ? entrePalabras : 0));
  }

  /** Si es una parte más del signo de antes, que llega hasta donde ella. */
  #seguirSigno(letra: Letra, str: string, transform: Matriz, width: number): boolean {
    const alto = medir(this.#pagina, this.ajustes.letra, letra) ?? { arriba: 1, abajo: 0 };
    const pintado = { ...situar(str, transform, width, alto), fontName: this.ajustes.letra };
    const entero = this.#porPartes.seguir(letra, pintado);
    if (!entero) return false;
    const ultimo = this.altos.at(-1);
    if (ultimo?.x === entero.x && ultimo.y === entero.y) this.altos.pop();
    this.altos.push(entero);
    this.cifras.set(this.#escritas, [str, PARTE]);
    return true;
  }

  #verBarrada(str: string, [, , , tam, x, y]: Matriz, fuente: Fuente | null): void {
    const barrada = BARRADAS[str];
    const laCruza = Math.abs(x - this.#barra.x) < 0.1 * tam && Math.abs(y - this.#barra.y) < 0.25 * tam;
    if (barrada && laCruza) this.cifras.set(this.#escritas, [str, barrada]);
    this.#barra = str === " " && esDeTexto(fuente?.name ?? "") ? { x, y } : SIN_BARRA;
  }

  /** Lo que no cabe en la hoja, como el final de una cabecera muy larga, el lector se lo salta: mide lo que ocupa sin estirar. */
  #seSale([, , , , x, y]: Matriz, width: number): boolean {
    const { x: izquierda, y: abajo, ancho, alto } = this.#hoja;
    return x + width < izquierda || x > izquierda + ancho || y < abajo || y > abajo + alto;
  }

  /** El signo que de verdad es cada letra. Los que el lector da por otro, o por un hueco, quedan apuntados. */
  #nombrar(
    letra: Letra,
    llega: Trozo & { readonly transform: Matriz },
    { fuente, deSignos, deFormula }: LetraDeLaPluma,
    porSuSitio: string | undefined,
    esAlto: boolean,
  ) {
    const { str } = llega;
    const estaEnBlanco = /^[\v\f\r]$/.test(str);
    const deOtraForma = estaEnBlanco ? cifraPorSuNombre(fuente, letra.originalCharCode) : undefined;
    const suyo =
      signoPorSuNombre(fuente, letra) ??
      porSuSitio ??
      signoPorSuNumero(this.#pagina, this.ajustes.letra, letra) ??
      signoDelEditor(this.#pagina, this.ajustes.letra, letra) ??
      deOtraForma ??
      (deSignos && (str === "\0" || (str === " " && letra.originalCharCode > 0x20))
        ? String.fromCharCode(letra.originalCharCode)
        : undefined);
    const pintada = { ...llega, str: suyo ?? str };
    const apuntada = { ...pintada, fontName: this.ajustes.letra, escritas: this.#escritas };
    if (suyo && str.trim()) {
      // El lector da el «µ» de las unidades por la letra griega, y las letras unidas, por separado.
      this.#llegaPor(/^[\u00b5\ufb00-\ufb04]$/.test(str) ? str.normalize("NFKC") : str, suyo);
    } else if (((fuente?.isType3Font && !deFormula) || deOtraForma || UNIDA.test(pintada.str)) && estaEnBlanco) {
      pintada.str = pintada.str.normalize("NFKC");
      this.#unidas.push({ ...apuntada, str: pintada.str });
      this.#deUnidas += largoDe(pintada.str);
    } else if (suyo || (deFormula && /^[\t-\r]$/.test(str)) || (deSignos && str === " " && esAlto)) {
      if (!suyo && str === " ") pintada.str = PARENTESIS;
      this.perdidos.push({ ...apuntada, str: pintada.str, escritas: this.#escritas + this.#deUnidas });
      // El perdido se pone con su nombre, por el que puede llegar otro: la barra de un determinante, y el pico de una llave.
      this.#llegaPor(pintada.str, pintada.str);
      this.#trasPerdido = true;
    } else if (str.trim() && llegaOtroPorEl(fuente, str)) this.#llegaPor(str, str);
    return pintada;
  }

  #llegaPor(otro: string, signo: string): void {
    const suyo = deSuLetra(this.ajustes.letra, otro);
    this.iguales.set(suyo, (this.iguales.get(suyo) ?? "") + signo);
  }

  /** El lector se salta lo que, sin recortar, empezaría debajo de la página. Sin el medio, una llave se lee igual. */
  #estirar(str: string, [tam, , , , x, y]: Matriz, width: number): void {
    const { arriba, abajo } = this.recorte;
    if (y > this.#hoja.y) this.estirados.push({ arriba, abajo });
    else if (/[|∣∥‖]/.test(str)) {
      const alto = { arriba, abajo };
      this.saltados.push({ str, width, transform: enMedioDe(alto, x, tam), alto });
    }
  }

  /** La raya con la que la flecha de «u_OP» llega hasta la «u» se estira y se recorta, y el lector se la salta. */
  #alargarFlecha([, , , tam, , y]: Matriz): void {
    const { x, fin } = this.recorte;
    this.saltados.push({ str: ALARGA, width: fin - x, transform: [tam, 0, 0, tam, x, y] });
  }

  #contarPalabras(letras: readonly (Letra | number | null)[]): void {
    const texto = letras.map((letra) => (typeof letra === "number" ? " " : letra?.unicode)).join("");
    // oxlint-disable-next-line no-control-regex
    const seguidas = texto.match(/[\p{L}\v-\u000f]+/gu) ?? [];
    const suyas = seguidas.reduce((suma, { length }) => suma + (length > 2 ? length : -length), 0);
    this.#dePalabras.set(this.ajustes.letra, (this.#dePalabras.get(this.ajustes.letra) ?? 0) + suyas);
  }

  #verTildes(str: string, [, , , tam, x, y]: Matriz, ancho: number): void {
    const cuantas = TILDE.test(str) ? Array.from(str).filter((signo) => TILDE.test(signo)).length : 0;
    if (cuantas === 0 && str.trim() && this.#suelta !== undefined) {
      // Detrás de la de «x̄» puede venir el renglón de debajo.
      const vaDelante = x < this.#suelta.x - 0.1 * tam && Math.abs(y - this.#suelta.y) < tam;
      // La flecha que cubre varias letras puede estar hecha de muchas.
      for (const tilde of this.tildes.slice(this.#conLetra)) {
        tilde.vaDelante = vaDelante;
        tilde.letra = ancho;
        if (vaDelante) tilde.cubre = 2 * (this.#suelta.x - x) - tilde.ancho;
      }
      this.#suelta = undefined;
    }
    for (let i = this.#tildesDeAntes; i < this.tildes.length; i++) this.tildes[i]!.letras += largoDe(str);
    for (let i = 0; i < cuantas; i++) this.tildes.push({ ancho, vaDelante: false, letras: 0 });
    if (cuantas > 0 && cuantas === str.length) this.#suelta = { x: x + ancho, y };
    else if (str.trim()) this.#conLetra = this.tildes.length;
  }

  /**
   * El hueco que deja detrás la «F» de «Fuerza» no es un espacio. Se mide en la hoja: las páginas web pintan las letras de una
   * fórmula de una en una.
   */
  #verApartada([, , , tam, x, y]: Matriz): void {
    const hueco = (1000 * (x - this.#fin.x)) / tam;
    const laSigue = this.#ultimo?.fontName === this.ajustes.letra && Math.abs(y - this.#fin.y) < 0.1 * tam;
    const seAparta = loQueSeApartaEnFormula(this.escrito.slice(-4).trimEnd());
    if (laSigue && hueco > 0 && hueco < seAparta) this.pegadas.set(this.#escritas, "");
  }

  /** LaTeX centra cada tilde sobre su letra, y luego vuelve a donde acababa la de antes: el hueco que deja no es de dos palabras. */
  #verAcentos(str: string, [, , , tam, x, y]: Matriz, ancho: number): void {
    if (!str.trim()) return;
    if (/^[´`¨˜ˆ]$/.test(str)) this.#acento = [this.#escritas, str];
    else {
      const sigue = Math.abs(x - this.#fin.x) < 0.1 * tam && Math.abs(y - this.#fin.y) < 0.1 * tam;
      if (this.#acento && sigue) this.pegadas.set(...this.#acento);
      if (this.#faltaSuAncho && sigue) this.seguidas.add(this.#escritas);
      this.#acento = undefined;
      this.#fin = { x: x + ancho, y };
    }
  }

  /** Lo que cubre una raya pintada detrás va aparte: en «0,36», puede que sólo se repita el «6». */
  #rayar(raya: Pluma["rayas"][number]): void {
    this.rayas.push(raya);
    const enSuRenglon = this.letras.filter(({ transform: [, , , tam = 1, x = 0, y = 0] }) => {
      const sube = (raya.abajo - y) / tam;
      return x > raya.x - 1 && sube > 0.3 && sube < 1.2;
    });
    const detras = enSuRenglon.findIndex(({ transform }) => transform[4]! > raya.fin - 1);
    const bordes = detras === 0 ? [] : [enSuRenglon[0], enSuRenglon[detras]];
    this.elevados.push(...bordes.filter((letra) => letra !== undefined));
    this.elevados.sort((una, otra) => una.escritas - otra.escritas);
  }

  #verAltura(letra: Trozo & { readonly transform: Matriz }, dibujada: boolean): void {
    const { transform } = letra;
    const hueco = Math.max(0, Math.min(transform[4] - this.#fin.x, transform[3]));
    const ahora = {
      ...letra,
      fontName: this.ajustes.letra,
      escritas: this.#escritas,
      hueco,
      enColor: this.ajustes.enColor,
      noSeVe: this.ajustes.noSeVe || quedaFuera(transform, this.ajustes.ventana),
    };
    this.letras.push(ahora);
    // Un gorro se pinta desde donde acaba su letra, que puede ser lo último que hay debajo de la raya.
    const cruza = !TILDE.test(letra.str) && this.#cruzaLaRaya(transform);
    // El lector da en un trozo las dibujadas que van seguidas, aunque sean de varias fuentes.
    const cambiaDeLetra = dibujada && (this.#trasPerdido || this.#ultimo?.fontName !== this.ajustes.letra);
    this.#trasPerdido = false;
    // Las de un rótulo inclinado, como los de una gráfica, van cada una más arriba que la anterior.
    const sube =
      this.#ultimo !== undefined &&
      !estaInclinado(transform) &&
      cambiaDeAltura(this.#ultimo, ahora, this.#seLlamanIgual(this.#ultimo.fontName, ahora.fontName));
    const apareceODesaparece = this.#ultimo && this.#ultimo.noSeVe !== ahora.noSeVe;
    if (cruza || cambiaDeLetra || apareceODesaparece || sube) this.elevados.push(ahora);
    this.#ultimo = ahora;
  }

  /** El lector no distingue las de un documento que las llama igual, como la cursiva y la redonda. */
  #seLlamanIgual(una: string, otra: string): boolean {
    if (una === otra) return true;
    const nombre = fuenteDe(this.#pagina, una)?.name;
    return Boolean(nombre) && nombre === fuenteDe(this.#pagina, otra)?.name;
  }

  /** La raya de encima de «A∪B» y la de una raíz se pintan antes que lo que cubren, que empieza y acaba donde ella. */
  #cruzaLaRaya([, , , tam, x, y]: Matriz): boolean {
    const nuevas = this.recientes.splice(0);
    if (nuevas.length === 0 && this.#cubren.length === 0) return false;
    const sube = ({ abajo }: RayaPintada) => (abajo - y) / tam;
    const estaDebajo = (raya: RayaPintada) => sube(raya) > 0.3 && sube(raya) < 2;
    const empiezan = nuevas.filter((raya) => estaDebajo(raya) && Math.abs(x - raya.x) < 1);
    for (const raya of empiezan) {
      // La de un quebrado se pinta detrás de su numerador, que acaba dentro de ella.
      const { hueco = -1 } = raya;
      raya.cubre = hueco > -0.5 || hueco < raya.x - raya.fin - 1;
    }
    const acaban = this.#cubren.filter(({ fin }) => x >= fin - 0.5);
    const siguen = this.#cubren.filter((raya) => !acaban.includes(raya) && Math.abs(sube(raya)) < LEJOS_DE_SU_RAYA);
    this.#cubren = [...siguen, ...empiezan];
    return empiezan.length > 0 || acaban.some(estaDebajo);
  }
}

/** Lo que se aparta como mucho de una raya lo que cubre, en letras: más allá es de otro renglón. */
const LEJOS_DE_SU_RAYA = 5;

/** La comilla que abre «`main’», que en muchas fuentes es la tilde de «è», sin ninguna letra delante que la lleve. */
const comillaPorTilde = (fuente: Fuente | null, str: string, escrito: string): string | undefined =>
  fuente?.composite &&
  str.endsWith("\u0300") &&
  /(?<![\p{L}\p{M}])\u0300$/u.test(escrito.slice(-2)) &&
  !/math/i.test(fuente.name ?? "")
    ? "`"
    : undefined;

/** El lector hace una sola de una letra y la tilde que se pinta detrás, aunque sea la de la siguiente: «sea Â» le llega «seâ A». */
const seUne = (letra: string, tilde: string): boolean =>
  TILDE.test(tilde) && (letra + tilde).normalize("NFC").length === letra.length;

/** Del último renglón de una página web, la siguiente repite lo que baja de una «p», y del primero, la de antes, la tilde de una «Ó». */
export const quedaFuera = ([, , , tam, , y]: Matriz, { abajo, arriba }: Alto): boolean =>
  tam > 0 && (y > arriba || y + 0.5 * tam < abajo);

/** Los grises, y un azul tan oscuro que parece negro, no son de ningún color. */
const DE_COLOR = 0x60;
const MUY_CLARO = 0x10;

type Escrita = Elevado & Pick<Trozo, "str"> & Pick<Ajustes, "noSeVe">;

/** En la letra más pequeña de TeX, la «γ» de «e^(k_γ/2)» baja menos de un punto. */
export const LA_MINIMA = 6.1;

/** Los subíndices de un exponente ya no pueden ser más pequeños que él, y los puntos de «⋱» son iguales. */
const cambiaDeAltura = (uno: Escrita, otro: Escrita, seLlamanIgual: boolean): boolean => {
  const [tam, suTam] = [uno.transform[3]!, otro.transform[3]!];
  const salto = Math.abs(uno.transform[5]! - otro.transform[5]!) / Math.max(tam, suTam);
  const cambiaDeTamano = Math.min(tam, suTam) < 0.85 * Math.max(tam, suTam);
  const sonIguales = tam === suTam && uno.transform[0] === otro.transform[0] && !TILDE.test(uno.str + otro.str);
  // El lector junta una suma con lo que la sigue, que es de otra fuente y va algo más abajo.
  const puedenIrJuntas = seLlamanIgual || (sonIguales && OPERADORES.includes(uno.str));
  // El rótulo de un dibujo encogido es aún menor, y su sitio se redondea.
  const enLaMenor = tam > 4 && tam <= LA_MINIMA && /^\p{L}$/u.test(uno.str);
  return puedenIrJuntas && salto < 1 && salto > (cambiaDeTamano ? 0.08 : !sonIguales ? 1 : enLaMenor ? 0.08 : 0.15);
};
