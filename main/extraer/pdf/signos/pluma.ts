import { buscarEn } from "../../../../comun/objetos.ts";
import { OPS, type PDFPageProxy } from "unpdf/pdfjs";
import { estaInclinado, type Matriz, mover } from "../giro.ts";
import { type Alto, enMedioDe, type Trozo } from "../trozo.ts";
import { ajustar, type Ajustes, quedaFuera, recortar, SIN_AJUSTES, type Ventana } from "./ajustes.ts";
import { claveDeSitio, naceVolada, volar } from "./cifrasVoladas.ts";
import { cambiaDeAltura, type Elevado } from "./elevados.ts";
import { ALARGA, rayaDeGuion } from "./flechasAlargadas.ts";
import { enderezar, estaDibujada, type Fuente, seLlamanIgual } from "./fuente.ts";
import { type LetraEnUso, letraEnUso } from "./letraEnUso.ts";
import { comoLlega, letraDeCalibri } from "./letrasDeCalibri.ts";
import { letraTrasElSalto, loQueSeAparta, loQueSeApartaEnFormula } from "./letrasInclinadas.ts";
import { MalLeidos } from "./malLeidos.ts";
import { anguloPorParentesis, cifraPorSuNombre, comillaPorTilde, esDeTexto } from "./nombresDeSignos.ts";
import { esOrden, MENOS, PUESTO, signoDeOrden } from "./ordenesDeTex.ts";
import { RayasDeEncima } from "./rayasDeEncima.ts";
import { estaEstirada, ESTIRADO, type Letra, loQueOcupa, medir, type SignoAlto, situar } from "./signosAltos.ts";
import { esElEspacio, largoDe } from "./signosEnBlanco.ts";
import { PARTE, SignosPorPartes } from "./signosPorPartes.ts";
import { signoPorSuSitio } from "./signosPorSitio.ts";
import { seUne, TILDE, TildesPintadas } from "./tildesAparte.ts";
import { BARRAS, SIN_ANCHO, sinSuTamano } from "./variantes.ts";

/** Lo que separa dos palabras, en milésimas de letra. */
const HUECO_DE_PALABRA = 200;
/** Con menos ya le parece un espacio al lector. */
const HUECO_DE_LECTOR = 100;

/** TeX tiene la barra de «ł» en el sitio del espacio, y pinta la letra encima de ella; la de «ℏ» puede ser la misma. */
const BARRADAS: Readonly<Record<string, string>> = { l: "ł", L: "Ł", h: "ℏ" };
const SIN_BARRA = { x: NaN, y: NaN };

const SIN_MOVER: Matriz = [1, 0, 0, 1, 0, 0];

/** Lo que ocupa la página, ya derecha. */
interface Hoja {
  readonly x: number;
  readonly y: number;
  readonly ancho: number;
  readonly alto: number;
}

type LetraPintada = Elevado & Trozo & Pick<Ajustes, "enColor" | "noSeVe">;

/** Lo que se va escribiendo en una página, según se pinta, y lo que hay que saber para entender lo que lee de ello el lector. */
export class Pluma {
  ajustes = SIN_AJUSTES;
  /** El sitio al que se ciñe lo que se pinta: lo que se sale de él no se ve. */
  recorte = { x: 0, fin: 0, arriba: 0, abajo: 0 };
  fin = -Infinity;
  /** Todo lo que lleva escrito, con un espacio donde hay una palabra y otra. */
  escrito = "";
  /** Cada una de las letras de la página, con su sitio y lo que ocupa. */
  readonly letras: LetraPintada[] = [];
  /** En los PDF de un Mac, la letra de un exponente es la misma con otra escala, y el lector no ve que cambie. */
  readonly elevados: Elevado[] = [];
  /** Los signos más altos que una letra, cada uno con lo que ocupa. */
  readonly altos: SignoAlto[] = [];
  /** Lo que se ve de cada signo estirado a lo alto, que es un trozo de uno muy alto: lo que deja su recorte. */
  readonly estirados: Alto[] = [];
  /** Las barras de un determinante, si el lector se las salta. */
  readonly saltados: Trozo[] = [];
  /** En las páginas web, la raya de encima de «A∪B» es un guion estirado a lo ancho y recortado. */
  readonly rayas: (Alto & { readonly x: number; readonly fin: number })[] = [];
  /** Las cifras que ya nacen pequeñas y en alto: dónde dice el lector que están, y dónde se ven. */
  readonly voladas = new Map<string, Matriz>();
  /** Las cifras que llegan por otro signo: cuántas letras hay delante, cuál llega y cuál es. */
  readonly cifras = new Map<number, readonly [otro: string, cifra: string]>();
  /** Las fuentes que dan cada signo por la orden de LaTeX con que se teclea. */
  readonly conOrdenes = new Set<string>();
  /** Las letras de Calibri de las que llega el número de su dibujo: cuántas han llegado delante, cuál llega y cuál es. */
  readonly numeradas = new Map<number, readonly [otra: string, letra: string]>();
  /** Detrás de una de las que el lector no cuenta lo que ocupan, cuántas letras hay delante de cada una que va seguida. */
  readonly seguidas = new Set<number>();
  /**
   * Cuántas letras hay delante de cada hueco que no es el de dos palabras, aunque el lector lo tome por un espacio, y la
   * letra o la tilde que lleva detrás, si se sabe.
   */
  readonly pegadas = new Map<number, string>();

  readonly #deEncima = new RayasDeEncima();
  readonly recientes = this.#deEncima.recientes;
  readonly #tildes = new TildesPintadas();
  readonly tildes = this.#tildes.todas;
  readonly #malLeidos: MalLeidos;
  readonly #porPartes = new SignosPorPartes();

  readonly #pagina: PDFPageProxy;
  readonly #hoja: Hoja;
  readonly #deCalibri: ReadonlySet<string>;
  #renglon = SIN_MOVER;
  /** Lo que ocupa lo escrito desde el principio del renglón. */
  #avance = 0;
  #escritas = 0;
  /** La última letra que llegó y no era un espacio. */
  #escrita = "";
  #ultimo: LetraPintada | undefined;
  /** Cuántos signos perdidos había al pintarla. */
  #perdidosDeAntes = 0;
  /** La última letra y, si detrás se ha pintado la tilde de la siguiente, cuántas había delante de la tilde. */
  #fin = { x: 0, y: 0 };
  #acento: readonly [escritas: number, tilde: string] | undefined;
  /** El último espacio, si es lo último que se ha pintado. */
  #barra = SIN_BARRA;
  /** Las fuentes con las que ya se ha escrito algún espacio, que no los hacen con huecos. */
  readonly #conEspacios = new Set<string>();
  /** Las letras que han llegado de más, o de menos, por las fuentes numeradas: «ti» llega como una. */
  #deNumeradas = 0;
  #faltaSuAncho = false;

  constructor(pagina: PDFPageProxy, hoja: Hoja, deCalibri: ReadonlySet<string> = new Set()) {
    this.#deCalibri = deCalibri;
    this.#pagina = pagina;
    this.#hoja = hoja;
    this.#malLeidos = new MalLeidos(pagina);
  }

  get perdidos(): MalLeidos["perdidos"] {
    return this.#malLeidos.perdidos;
  }

  get iguales(): MalLeidos["iguales"] {
    return this.#malLeidos.iguales;
  }

  get unidas(): MalLeidos["unidas"] {
    return this.#malLeidos.unidas;
  }

  recortar(recorte: Ventana): void {
    this.ajustes = recortar(this.ajustes, recorte);
  }

  seguir(orden: number, datos: readonly unknown[] | null, matriz: Matriz): void {
    this.ajustes = ajustar(this.ajustes, orden, datos);
    const bajar = (x: number, y: number) => this.#empezar(mover(this.#renglon, [1, 0, 0, 1, x, y]));
    if (orden === OPS.beginText) this.#empezar(SIN_MOVER);
    if (orden === OPS.setTextMatrix) this.#empezar(Array.from(datos![0] as ArrayLike<number>) as unknown as Matriz);
    if (orden === OPS.moveText || orden === OPS.setLeadingMoveText) bajar(...(datos as readonly [number, number]));
    if (orden === OPS.nextLine) bajar(0, this.ajustes.interlinea);
    if (orden === OPS.showText) this.#escribir(datos![0] as readonly (Letra | number | null)[], matriz);
  }

  #empezar(renglon: Matriz): void {
    this.#renglon = renglon;
    this.#avance = 0;
    this.#tildes.empezarRenglon();
  }

  #escribir(letras: readonly (Letra | number | null)[], matriz: Matriz): void {
    const letra = letraEnUso(this.#pagina, this.ajustes.letra);
    const renglon = mover(matriz, this.#renglon);
    const sitio = () =>
      enderezar(letra.fuente, mover(renglon, [this.ajustes.tam, 0, 0, this.ajustes.tam, this.#avance, 0]));
    const [, , , tam, , y] = sitio();
    if (this.#ultimo && Math.abs(this.#ultimo.transform[5]! - y) > 0.9 * Math.abs(tam)) this.escrito += " ";
    if (letra.fuente?.isType3Font) this.#malLeidos.contarPalabras(this.ajustes.letra, letras);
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

  #saltar(salto: number, { aumento }: LetraEnUso, seAparta: number, sigue: string): void {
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

  #pintar(llega: Letra, sitio: Matriz, suya: LetraEnUso, estaVolada: boolean): void {
    const { fuente, escala } = suya;
    const transform = estaVolada ? volar(sitio) : sitio;
    if (estaVolada) this.voladas.set(claveDeSitio(sitio), transform);
    const { letra, porSuSitio } = this.#leer(this.#sinSuNumero(llega), fuente);
    // El lector se salta los guiones blandos, y éste es el trozo de un paréntesis.
    const str = (porSuSitio && letra.unicode === "\u00ad") || SIN_ANCHO.test(letra.unicode) ? "" : letra.unicode;
    const width = letra.width * sitio[0] * escala;
    if (suya.inclinada === "de fórmulas") this.#verApartada(transform);
    this.escrito += str;
    this.#verEstirado(str, transform, width);
    const cifra = this.#verCifra(str, letra, fuente);
    this.#verBarrada(str, transform, fuente);
    const ocupa = estaEstirada(transform) ? null : loQueOcupa(this.#pagina, this.ajustes.letra, letra, suya.deWriter);
    const esParte = suya.tienePartes && this.#seguirSigno(letra, str, transform, width);
    const pintada = { str, width, transform, fontName: this.ajustes.letra, escritas: this.#escritas };
    const signo = esParte ? PARTE : this.#malLeidos.nombrar(letra, pintada, suya, porSuSitio, ocupa !== null);
    if (ocupa && !esParte) this.altos.push(situar(signo, transform, width, ocupa));
    if (str.trim()) this.#verAltura({ ...pintada, str: signo }, estaDibujada(fuente));
    // La flecha de «AB» se hace de muchas partes antes de llegar a sus letras.
    this.#tildes.ver(esParte ? "" : cifra === "`" ? cifra : signo, transform, width);
    this.#verAcentos(str, transform, width);
    this.#avanzar(letra, str, transform, suya);
  }

  /** Lo que dice una letra, sin la orden con que se teclea ni el tamaño que tiene, y el signo que hay en su sitio, si no es ella. */
  #leer(llega: Letra, fuente: Fuente | null): { readonly letra: Letra; readonly porSuSitio: string | undefined } {
    const { unicode, originalCharCode } = llega;
    const deOrden = esOrden(unicode) ? signoDeOrden(fuente, originalCharCode) : undefined;
    if (deOrden) this.conOrdenes.add(this.ajustes.letra);
    const dice = deOrden ? PUESTO : unicode === MENOS ? "−" : sinSuTamano(unicode);
    return {
      letra: dice === unicode ? llega : { ...llega, unicode: dice },
      porSuSitio: deOrden ?? signoPorSuSitio(fuente, originalCharCode, unicode) ?? buscarEn(BARRAS, unicode),
    };
  }

  /** La cifra, el ángulo o la comilla que llega por otro signo. */
  #verCifra(str: string, { originalCharCode }: Letra, fuente: Fuente | null): string | undefined {
    const cifra =
      cifraPorSuNombre(fuente, originalCharCode) ??
      anguloPorParentesis(fuente, originalCharCode, str) ??
      comillaPorTilde(fuente, str, this.escrito);
    // Un guion blando, el lector lo da por uno corriente.
    if (cifra && cifra !== str) this.cifras.set(this.#escritas, [str === "\u00ad" ? "-" : str, cifra]);
    return cifra;
  }

  /** Cuenta lo escrito como el lector, y deja la pluma detrás de ello. */
  #avanzar(letra: Letra, str: string, transform: Matriz, { fuente, escala, aumento }: LetraEnUso): void {
    const { tam, ancho, entreLetras, entrePalabras } = this.ajustes;
    const ocupa = letra.width * tam * escala;
    const noLlega = (estaDibujada(fuente) && seUne(this.#escrita, str)) || this.#seSale(transform, ocupa);
    this.#escritas += noLlega ? 0 : largoDe(str);
    if (str.trim()) this.#escrita = str;
    this.#avance += ancho * (ocupa * aumento + entreLetras + (esElEspacio(letra) ? entrePalabras : 0));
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
    const barrada = buscarEn(BARRADAS, str);
    const laCruza = Math.abs(x - this.#barra.x) < 0.1 * tam && Math.abs(y - this.#barra.y) < 0.25 * tam;
    if (barrada && laCruza) this.cifras.set(this.#escritas, [str, barrada]);
    this.#barra = str === " " && esDeTexto(fuente?.name ?? "") ? { x, y } : SIN_BARRA;
  }

  /** Lo que no cabe en la hoja, como el final de una cabecera muy larga, el lector se lo salta: mide lo que ocupa sin estirar. */
  #seSale([, , , , x, y]: Matriz, width: number): boolean {
    const { x: izquierda, y: abajo, ancho, alto } = this.#hoja;
    return x + width < izquierda || x > izquierda + ancho || y < abajo || y > abajo + alto;
  }

  #verEstirado(str: string, transform: Matriz, width: number): void {
    if (estaEstirada(transform) && str.trim()) this.#estirar(str, transform, width);
    const estaTumbado = transform[0] > ESTIRADO * transform[3];
    if (str === "–" && estaTumbado) this.#rayar(rayaDeGuion(this.recorte, transform));
    if (str === "−" && estaTumbado) this.#alargarFlecha(transform);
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

  #verAltura(letra: Omit<Elevado, "hueco"> & Trozo & { readonly transform: Matriz }, dibujada: boolean): void {
    const { transform } = letra;
    const hueco = Math.max(0, Math.min(transform[4] - this.#fin.x, transform[3]));
    const ahora = {
      ...letra,
      hueco,
      enColor: this.ajustes.enColor,
      noSeVe: this.ajustes.noSeVe || quedaFuera(transform, this.ajustes.ventana),
    };
    this.letras.push(ahora);
    // Un gorro se pinta desde donde acaba su letra, que puede ser lo último que hay debajo de la raya.
    const cruza = !TILDE.test(letra.str) && this.#deEncima.cruza(transform);
    // El lector da en un trozo las dibujadas que van seguidas, aunque sean de varias fuentes.
    const trasPerdido = this.perdidos.length > this.#perdidosDeAntes;
    const cambiaDeLetra = dibujada && (trasPerdido || this.#ultimo?.fontName !== ahora.fontName);
    this.#perdidosDeAntes = this.perdidos.length;
    // Las de un rótulo inclinado, como los de una gráfica, van cada una más arriba que la anterior.
    const sube =
      this.#ultimo !== undefined &&
      !estaInclinado(transform) &&
      cambiaDeAltura(this.#ultimo, ahora, seLlamanIgual(this.#pagina, this.#ultimo.fontName, ahora.fontName));
    const apareceODesaparece = this.#ultimo && this.#ultimo.noSeVe !== ahora.noSeVe;
    if (cruza || cambiaDeLetra || apareceODesaparece || sube) this.elevados.push(ahora);
    this.#ultimo = ahora;
  }
}
