import { BAJAR_DE_RENGLON, escaparLinea, escaparPunto, escaparSignos, unirBloques } from "../../markdown.ts";
import { IMAGEN_SIN_LEER } from "../../imagenesPerdidas.ts";
import { marcarLaBuena } from "../../respuestas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { sigueLaOrden, unirLineas } from "../renglones/partidas.ts";
import { LLEVA_NUMERO } from "../renglones/frase.ts";
import { APARTADO, DE_LOGICA, DENTRO_DE_OTRO, ES_LA_BUENA, LETRA_DE_APARTADO, PASO, PUNTO } from "./marcasDeLista.ts";
import { acabaSuParte } from "./titulos.ts";

export interface PaginaEnMarkdown {
  readonly markdown: string;
  readonly titulos: number;
  readonly listas: number;
  readonly tablas: number;
  /** Los puntos de lista que quedan abiertos al final. */
  readonly abiertos: readonly PuntoAbierto[];
}

/** Dónde empieza un punto de una lista y lo que ocupa su marca. */
export interface PuntoAbierto {
  readonly x: number;
  readonly marca: number;
}

/** Lo más que se mete hacia dentro, en letras; lo que empieza más allá está en otra columna. */
const LO_QUE_ENTRA_UNA_LISTA = 6;

const LO_QUE_ENTRA_UN_NIVEL = 4;

/** Detrás de un párrafo, un punto con tantos espacios delante sería un trozo de código. */
const SANGRIA_DE_CODIGO = 4;

const loQueEntran = (puntos: readonly PuntoAbierto[]): number => puntos.reduce((suma, { marca }) => suma + marca, 0);

/** Los bloques que se van escribiendo, con el párrafo o la lista que estén abiertos. */
export class Pagina {
  readonly #bloques: string[] = [];
  readonly #cuenta = { titulos: 0, listas: 0, tablas: 0 };
  /** El último título o punto de una lista, sin los signos que Markdown necesita. */
  #ultimo = "";
  /** Cuáles son opciones de un test que van resaltadas. */
  readonly #resaltados = new Set<number>();
  #parrafo = "";
  #enLista = false;
  /** De fuera adentro, los puntos en los que puede ir otra lista. */
  #abiertos: readonly PuntoAbierto[] = [];
  readonly #abiertosAntes: readonly PuntoAbierto[];
  /** Donde empiezan los párrafos que se han escrito, que puede ser más adentro que el «•» de una lista. */
  #margen = Infinity;
  /** Lo que no cabe en el renglón de cada «•» va debajo de su texto. */
  #cuelgan = false;
  /** Cada «•» tiene sangría, y lo que no cabe en su renglón vuelve al margen. */
  #vuelvenAlMargen = false;
  /** La del último apartado que la lleva, y la del que lleva dentro unos en números romanos. */
  #letra = "";
  #letraDeFuera = "";
  /** El del último punto, si es un número. */
  #numero = "";
  /** Lo último no es texto, y lo que venga no lo continúa. */
  #cortado = false;
  /** Las imágenes que esperan a que acabe el párrafo. */
  #imagenes = 0;

  constructor(abiertosAntes: readonly PuntoAbierto[]) {
    this.#abiertosAntes = abiertosAntes;
  }

  #cerrarParrafo(): void {
    const renglones = escaparSignos(this.#parrafo).split("\n").map(escaparLinea);
    if (this.#parrafo) this.#bloques.push(renglones.join(BAJAR_DE_RENGLON));
    this.#parrafo = "";
  }

  dejarImagenes(cuantas = 0): void {
    this.#imagenes = Math.max(this.#imagenes, cuantas);
  }

  /** Delante de lo que empieza, si no es lo que falta de una frase; dentro de una lista, con la sangría del punto que sigue. */
  #ponerImagen(sigue = "", sangria = ""): void {
    const anterior = this.#bloques.at(-1) ?? "";
    const parteLaFrase = /^\p{Ll}{2}/u.test(sigue) && /[\p{L},]$/u.test(anterior) && !anterior.startsWith("#");
    if (this.#imagenes === 0 || parteLaFrase) return;
    const faltan = this.#imagenes - Number(anterior.endsWith(IMAGEN_SIN_LEER));
    this.#imagenes = 0;
    this.#bloques.push(...Array<string>(faltan).fill(sangria + IMAGEN_SIN_LEER));
  }

  ponerAparte(bloque: string): void {
    this.#cerrarParrafo();
    this.#ponerImagen();
    this.#enLista = false;
    this.#cortado = true;
    if (bloque) this.#bloques.push(bloque);
  }

  ponerTabla(tabla: string): void {
    this.ponerAparte(tabla);
    this.#cuenta.tablas += 1;
  }

  ponerTitulo(titulo: string, nivel: number, sigueElDeAntes: boolean): void {
    this.#cerrarParrafo();
    const marca = `${"#".repeat(nivel)} `;
    if (sigueElDeAntes && this.#bloques.at(-1)?.startsWith(marca)) {
      if (acabaSuParte(this.#ultimo.slice(marca.length), titulo)) this.#ultimo += ".";
      return this.#seguir(titulo);
    }
    this.ponerAparte("");
    this.#abiertos = [];
    this.#empezar(marca + titulo);
    this.#cuenta.titulos += 1;
  }

  #empezar(escrito: string): void {
    this.#ultimo = escrito;
    const [marca = ""] = /^ *(?:-|\d{1,9}[.)]) /.exec(escrito) ?? [];
    const texto = escaparSignos(escrito.slice(marca.length));
    this.#bloques.push(marca + (marca ? escaparPunto(texto) : texto));
  }

  /** Se vuelve a escribir entero, porque «A*B» puede tener su pareja en otro renglón. */
  #seguir(linea: string): void {
    this.#bloques.pop();
    this.#empezar(unirLineas(this.#ultimo, linea));
  }

  /** De los que están abiertos, aquéllos en los que va algo que empieza ahí. */
  #puntosDe({ x, tam }: Pick<LineaDePdf, "x" | "tam">): readonly PuntoAbierto[] {
    return this.#abiertos.filter((abierto) => x > abierto.x + 0.8 * tam);
  }

  /** Los puntos abiertos para el primero de una lista, que puede seguir a la de antes, o ir dentro de su último punto. */
  #dondeSigue(renglon: LineaDePdf): readonly PuntoAbierto[] {
    const sigueA = (abiertos: readonly PuntoAbierto[]) => {
      const entra = (renglon.x - (abiertos.at(-1)?.x ?? Infinity)) / renglon.tam;
      // «5. Cómo se rellena» es otro apartado, y no la lista de dentro de un punto, que empezaría por el 1.
      const empieza = abiertos.at(-1)?.marca !== 2 || !/^(?:[2-9]|1\d)[.)] /.test(renglon.texto);
      const vaDentro = empieza && entra > 0.8 && entra < LO_QUE_ENTRA_UN_NIVEL;
      return vaDentro || abiertos.some(({ x }) => Math.abs(x - renglon.x) < 1);
    };
    // La que viene de la página de antes, también detrás del final de su punto.
    const vaLaPrimera = this.#bloques.every((bloque, i) => i === 0 && /^\p{Ll}/u.test(bloque));
    if (vaLaPrimera && sigueA(this.#abiertosAntes)) return this.#abiertosAntes;
    if (!sigueA(this.#abiertos)) return [];
    const suyos = this.#puntosDe(renglon);
    return [suyos, suyos.slice(0, 1)].find((puntos) => loQueEntran(puntos) < SANGRIA_DE_CODIGO) ?? [];
  }

  /** Un punto que empieza más adentro que el de antes es de una lista que va dentro de él. */
  #ponerPunto(escrito: string, { x, tam, resaltada }: LineaDePdf): void {
    const marca = /^(?:-|\d{1,9}[.)]) /.exec(escrito)?.[0].length ?? 0;
    const deFuera = this.#puntosDe({ x, tam });
    const dentro = marca > 0 && x < (deFuera.at(-1)?.x ?? 0) + LO_QUE_ENTRA_UNA_LISTA * tam ? deFuera : [];
    const sangria = " ".repeat(loQueEntran(dentro));
    this.#ponerImagen("", sangria);
    if (resaltada) this.#resaltados.add(this.#bloques.length);
    this.#empezar(sangria + escrito);
    this.#abiertos = marca > 0 ? [...dentro, { x, marca }] : [];
  }

  /** Lo que empieza por mayúscula más afuera que el «•» de antes ya no es de su punto. */
  #sobresale({ x, tam, texto }: LineaDePdf): boolean {
    const punto = this.#abiertos.at(-1);
    if (punto?.marca !== 2) return false;
    const entra = (x - punto.x) / tam;
    if (entra > 0.4) {
      this.#cuelgan = true;
      return false;
    }
    if (entra >= -0.2) {
      // Si lo que sigue a cada punto va debajo de su texto, lo que empieza debajo de la marca es otra cosa.
      this.#cuelgan &&= /^\p{Lu}/u.test(texto) && /[.:;!?][”"»)]*$/.test(this.#ultimo);
      return this.#cuelgan;
    }
    this.#vuelvenAlMargen ||= this.#abiertos.length === 1 && /^\p{Ll}/u.test(texto);
    return !this.#vuelvenAlMargen && /^\p{Lu}/u.test(texto);
  }

  #empezarPunto(renglon: LineaDePdf): void {
    this.#cerrarParrafo();
    if (!this.#enLista) {
      this.#cuenta.listas += 1;
      this.#abiertos = this.#dondeSigue(renglon);
    }
    this.#enLista = true;
  }

  /** El de un temario, que va dentro de otros aunque su marca no sea de Markdown: «(a)», «i.» o ninguna. */
  ponerApartado(renglon: LineaDePdf, x: number): void {
    const enSuNivel = { ...renglon, x };
    const { texto } = renglon;
    this.#cortado = false;
    this.#empezarPunto(enSuNivel);
    const escrito = /^\d{1,2}[.)] /.test(texto) ? texto : `- ${texto.replace(PUNTO, "")}`;
    this.#ponerPunto(escrito, enSuNivel);
  }

  ponerTexto(renglon: LineaDePdf, vaAparte: boolean, suNumeroEsDeAntes: boolean, conSuCasilla: boolean): void {
    const linea = renglon.texto;
    const aparte = vaAparte || this.#cortado;
    this.#cortado = false;
    const punto = this.#comoPunto(linea, aparte, suNumeroEsDeAntes, conSuCasilla);
    if (punto !== null) {
      this.#numero = /^\d+(?:\.\d+)?(?=[.)\s-])/.exec(linea)?.[0] ?? this.#numero;
      this.#empezarPunto(renglon);
      this.#ponerPunto(punto, renglon);
    } else if (this.#enLista && !aparte && !this.#sobresale(renglon)) this.#seguir(linea);
    else this.#ponerEnParrafo(renglon, aparte);
  }

  /** Lo que se escribe de un renglón que empieza un punto de una lista o un apartado, o nada si no empieza ninguno. */
  #comoPunto(linea: string, aparte: boolean, suNumeroEsDeAntes: boolean, conSuCasilla: boolean): string | null {
    const punto = DE_LOGICA.test(linea) ? undefined : PUNTO.exec(linea)?.[0];
    // Un guion en medio de un párrafo es un inciso que ha caído al principio del renglón.
    const puedeEmpezar = aparte || this.#enLista || !this.#parrafo || this.#parrafo.endsWith(":");
    // El asterisco con el que LaTeX marca los puntos de dentro también llama a una nota.
    const loDeAntes = this.#parrafo || (this.#bloques.at(-1) ?? "");
    const esPunto =
      punto &&
      (punto.startsWith("∗") ? this.#enLista : puedeEmpezar || !/^[–-]/.test(punto)) &&
      (aparte || !sigueUnaResta(loDeAntes, linea));
    const esLaBuena = conSuCasilla || ES_LA_BUENA.test(linea);
    const letra = LETRA_DE_APARTADO.exec(esLaBuena ? linea.slice(punto?.length) : linea)?.[1] ?? "";
    const sigueALaDeAntes = this.#sigueLaLetra(letra, aparte);
    const paso = Number(PASO.exec(linea)?.[1] ?? 0);
    const esPaso = puedeEmpezar && (paso === 1 || (paso > 1 && paso === Number(this.#numero) + 1));
    const acabaLoDeAntes = !aparte && (suNumeroEsDeAntes || esSuNumero(loDeAntes, linea));
    const esApartado = APARTADO.test(linea) && !acabaLoDeAntes;
    if (!esPunto && !esApartado && !sigueALaDeAntes && !this.#sigueAlDeFuera(linea) && !esPaso) return null;
    const vaSinPunto = !esPunto || (letra && !/^[☑☒]/.test(linea));
    return vaSinPunto ? linea : `- ${esLaBuena ? linea : linea.slice(punto.length)}`;
  }

  /** Si la letra de un apartado va detrás de la del último, o de la del que lo lleva dentro. La que empieza otros se recuerda. */
  #sigueLaLetra(letra: string, aparte: boolean): boolean {
    const sigue = [this.#letra, this.#letraDeFuera].some(
      (deAntes) => letra !== "" && letra.charCodeAt(0) === deAntes.charCodeAt(0) + 1,
    );
    if (letra && (aparte || sigue)) {
      if (letra === "i" && !sigue) this.#letraDeFuera = this.#letra;
      this.#letra = letra;
    }
    return sigue;
  }

  /** «3.1» detrás de «3.», y «3.2» detrás de «3.1». */
  #sigueAlDeFuera(linea: string): boolean {
    const [, deFuera, suyo] = DENTRO_DE_OTRO.exec(linea) ?? [];
    return deFuera !== undefined && this.#numero === (suyo === "1" ? deFuera : `${deFuera}.${Number(suyo) - 1}`);
  }

  #ponerEnParrafo(renglon: LineaDePdf, aparte: boolean): void {
    const linea = renglon.texto;
    if (aparte || this.#enLista) this.#cerrarParrafo();
    // Lo escrito en un dibujo no es lo que falta de ninguna frase.
    if (!this.#parrafo) this.#ponerImagen(renglon.dibujo ? "" : linea);
    // La «A.» de unas opciones empieza como un párrafo.
    if (!this.#parrafo && renglon.resaltada) this.#resaltados.add(this.#bloques.length);
    this.#enLista = false;
    // Un párrafo de un punto no lo acaba, y puede seguirlo otro de los suyos. En el margen del texto no es de ninguno.
    this.#abiertos = renglon.x > this.#margen + 0.8 * renglon.tam ? this.#puntosDe(renglon) : [];
    this.#margen = Math.min(this.#margen, renglon.x);
    const baja = this.#parrafo !== "" && (renglon.enSuCaja === "baja" || sigueLaOrden(this.#parrafo, linea));
    this.#parrafo = baja ? `${this.#parrafo}\n${linea}` : unirLineas(this.#parrafo, linea);
  }

  acabar(): PaginaEnMarkdown {
    this.#cerrarParrafo();
    this.#ponerImagen();
    return {
      markdown: unirBloques(marcarLaBuena(this.#bloques, this.#resaltados)),
      ...this.#cuenta,
      abiertos: this.#enLista ? this.#abiertos : [],
    };
  }
}

/** «(figura» y debajo «1.2)», «con probabilidad» y debajo «0.5. Si», o «pág.» y debajo «12. Ahí». */
const esSuNumero = (antes: string, linea: string): boolean =>
  (/^[^\s(]+\)/.test(linea) && /\([^()]*$/.test(antes)) ||
  (/^\d+\.\d+\. /.test(linea) && /\S \S*[\p{Ll},]$/u.test(antes)) ||
  (/^\d+(?:\.\d+)*\. /.test(linea) && LLEVA_NUMERO.test(antes));

/**
 * «c + bi = 9» y, debajo, «- 24i, d = 18», o «vale: 1.0» y «- [(a + b)/c]»: lo que cae al principio del renglón es un signo
 * menos. Y el de «(Pico da Neblina» y «- 2.995m)» va dentro de su paréntesis.
 */
const sigueUnaResta = (antes: string, linea: string): boolean =>
  (/\([^()]*$/.test(antes) && /^[–-] [^()]*\)/.test(linea)) ||
  (/(?:[=+|^][^=+|^]{1,15}|: \d[\d.,]*)$/.test(antes) &&
    /[\p{L}\d)|}]$/u.test(antes) &&
    /^[–-] [^\s\p{L}]\S*(?= .*[=+|^])/u.test(linea));
