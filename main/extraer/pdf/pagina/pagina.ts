import {
  BAJAR_DE_RENGLON,
  bloqueDeCodigo,
  escaparLinea,
  escaparPunto,
  escaparSignos,
  LARGO_DE_TITULO,
  tablaMarkdown,
  unirBloques,
} from "../../markdown.ts";
import { IMAGEN_SIN_LEER, quitarLasQueLlevanPie } from "../../imagenesPerdidas.ts";
import { marcarLaBuena } from "../../respuestas.ts";
import { buscarCodigo } from "../codigo/codigo.ts";
import type { Sitio } from "../dibujos/trazados.ts";
import { conSuNumero, type LineaDePdf } from "../renglones/lineas.ts";
import { claveDeTitulo, type Marcador } from "./marcadores.ts";
import type { Reja } from "../tablas/rejas.ts";
import { unirLineas } from "../renglones/partidas.ts";
import {
  acabaLaFrase,
  anchoDeLaPrimera,
  entreRenglones,
  FALTA_ALGO,
  hayPuntoYAparte,
  LLEVA_NUMERO,
  margenDerecho,
  PUNTOS,
  RENGLON_DE_TEXTO,
} from "../renglones/saltos.ts";
import { huecosConImagen } from "./sitioDeImagen.ts";
import { buscarDelante, emparejar, sigueElTitulo } from "./titulos.ts";
import type { TablaDePdf } from "../tablas/comoTabla.ts";
import { separarTablas } from "../tablas/tablas.ts";
import { buscarVersos } from "./versos.ts";

export interface PaginaEnMarkdown {
  readonly markdown: string;
  readonly titulos: number;
  readonly listas: number;
  readonly tablas: number;
  /** Los puntos de lista que quedan abiertos al final. */
  readonly abiertos: readonly PuntoAbierto[];
}

/** Dónde empieza un punto de una lista y lo que ocupa su marca. */
interface PuntoAbierto {
  readonly x: number;
  readonly marca: number;
}

/** «8.1 Calcular probabilidades»: es un título aunque vaya en letra de código, como el que empieza una diapositiva. */
const NUMERADO = /^(?:\d+\.)*\d+\.?\s+\p{Lu}\p{L}/u;
/** «0.2.4 Ventajas de las bases de datos» llega al margen de su columna, y es un título. */
const DE_APARTADO = /^(?:\d+\.)+\d+\.? /;
/** El de «3.2 comparison», que es el nombre de una función, va en la letra de los demás títulos. */
const estaNumerado = ({ texto, piezas }: LineaDePdf): boolean =>
  NUMERADO.test(texto) || (DE_APARTADO.test(texto) && piezas?.[0]?.fija === false);
/** «A = (−7 0; 0 1)», en letra grande, no es un título si no encabeza su diapositiva. */
const ES_UNA_CUENTA = /^(?!.*\p{L}{3}).* = /u;
const RENGLONES_QUE_ENSENAN_EL_MARGEN = 20;
const PUNTO = new RegExp(
  String.raw`^(?:∗\s+(?=\p{Lu}\p{L})|[·⋅]\s*(?=[\p{Lu}\d¿¡«"]|\p{Ll}{2})|${PUNTOS}\s*|[–-]\s+)(?=\S)(?![.,;]$|: )`,
  "u",
);
/** «□p → p»: sin su «es necesario» diría otra cosa. Y «□ ≻ e» es lo que un programa tiene delante. */
const DE_LOGICA = /^□ [≻≺⊢]|^[□⋄](?! )(?:[□⋄♢¬( ]*\p{L} ?(?:[→↔⇒⇔⊃∧∨]|$)|\S+(?: [≤≥=≠<>] |\)$))/u;
/**
 * En un test, el signo de delante dice cuál es la buena, «✓□ Madrid», «▶ b) Madrid», o es una casilla: «□ Sí □ No». El «•» de
 * «• (r) es la tasa» es el de cualquier lista.
 */
const ES_LA_BUENA = /^(?:[✓✔☑☒]|[□☐].+[□☐]|[^\s(•]\s*\(?\s?[a-z]\s?\))/i;
/** Lo más que se mete hacia dentro, en letras; lo que empieza más allá está en otra columna. */
const LO_QUE_ENTRA_UNA_LISTA = 6;
const LO_QUE_ENTRA_UN_NIVEL = 3;
/** «3.», «1.2.», «1.2)», «b)», «b)-»: los ejercicios, los artículos y las respuestas de un test van cada uno en su línea. */
const APARTADO = /^(?:(?:\d{1,2}\.)+|(?:(?:\d{1,2}\.)*\d{1,2}|[a-z]|[ivx]{2,5})\))[-–]?\s+(?=\S)/i;
/** «c.», «(c)» y «(3)» también pueden caer al principio de un renglón por casualidad, pero no detrás del anterior. */
const LETRA_DE_APARTADO = /^(?:\(?\s?(?=[a-z])|\((?=\d\)))([a-z\d])\s?[.)]\s+(?=\S)/i;
/** «1- Calcula la media»; pero no «2- y 3-metilbutano». */
const PASO = /^(\d{1,2})-\s+(?=\S)/;

/** «3.1», sin punto detrás o en medio de una frase, sólo numera si lo de antes era «3.» o, si es «3.2», «3.1». */
const DENTRO_DE_OTRO = /^(\d{1,2})\.(\d{1,2})\.?\s+(?=\p{Lu})/u;

/**
 * Una página en Markdown. Los títulos salen de los marcadores del documento o, si no los trae, del tamaño de la letra.
 */
export function paginaPdfAMarkdown(
  todas: readonly LineaDePdf[],
  tamanos: ReadonlyMap<number, number>,
  marcadores: readonly Marcador[] | null,
  interlinea = 0,
  laDeAlLado: readonly LineaDePdf[] = [],
  rejas: readonly Reja[] = [],
  abiertosAntes: readonly PuntoAbierto[] = [],
  imagenes: readonly Sitio[] = [],
): PaginaEnMarkdown {
  // Sin el número de página que llevaba delante, un pie no está al lado de nada.
  const enSuSitio = conPuntosDeAsterisco(todas).map((linea, i) => ({
    ...linea,
    ...(esVineta(todas, i) && { texto: "◦", paso: null }),
    alLado: linea.alLado && linea.y === todas[i - 1]?.y,
  }));
  const elementos = separarTablas(enSuSitio, rejas);
  const lineas = elementos.filter((elemento) => "texto" in elemento);
  const { deLinea, ...sinLinea } = emparejar(lineas, marcadores ?? []);
  // Una página con cuatro renglones sueltos no enseña hasta dónde llega el papel.
  const paraElMargen = lineas.length < RENGLONES_QUE_ENSENAN_EL_MARGEN ? [...lineas, ...laDeAlLado] : lineas;
  const margenes = lineas.map((linea, i) =>
    Math.min(margenDerecho(paraElMargen, linea), loQueDejan(todas, linea, lineas[i + 1]), linea.borde ?? Infinity),
  );
  const versos = buscarVersos(lineas);
  const acabaAntes = (i: number) => i < 0 || versos.has(lineas[i]!) || hayPuntoYAparte(lineas, i, margenes[i]!);
  // Los renglones de un programa en letra grande, a lo alto de una página, van todos en la misma.
  const [primera, segunda] = lineas;
  const empiezaEnCodigo = Boolean(primera?.paso && segunda?.paso) && primera!.tam === segunda!.tam;
  const esTitulo = (i: number) =>
    deLinea.has(i) || (tamanos.has(lineas[i]!.tam) && ((i === 0 && !empiezaEnCodigo) || estaNumerado(lineas[i]!)));
  const salto = entreRenglones(lineas);
  const codigo = buscarCodigo(lineas, acabaAntes, esTitulo, salto || interlinea);
  const dejaHueco = (i: number) => i + 1 < lineas.length && hayHueco(lineas[i]!, lineas[i + 1]!, interlinea);
  const empiezaParrafo = (i: number) => acabaAntes(i - 1) || dejaHueco(i - 1);
  const rotulos = marcadores ? new Set<LineaDePdf>() : buscarRotulos(elementos, tamanos);
  const celdas = new Set(
    elementos.flatMap((elemento) => ("filas" in elemento ? elemento.filas.flat() : [])).map(claveDeTitulo),
  );
  const sinCelda = sinLinea.sueltos.filter(({ titulo }) => !celdas.has(claveDeTitulo(titulo)));
  const { delante, sueltos } = buscarDelante(lineas, sinCelda, empiezaParrafo);

  const deSubtitulo = Math.min(3, Math.max(0, ...tamanos.values()) + 1);
  const pagina = new Pagina(abiertosAntes);
  for (const { titulo, nivel } of sueltos) pagina.ponerTitulo(titulo, nivel, false);
  const conImagen = huecosConImagen(imagenes, todas, elementos);
  let i = -1;
  for (const [orden, elemento] of elementos.entries()) {
    if (conImagen.has(orden)) pagina.dejarImagen();
    if ("filas" in elemento) {
      pagina.ponerTabla(tablaMarkdown(elemento.filas));
      continue;
    }
    i += 1;
    const [anterior, linea] = [lineas[i - 1], conSuNumero(elemento)];
    const marcador = deLinea.get(i);
    if (marcador === null) continue;
    for (const { titulo, nivel } of delante.get(i) ?? []) pagina.ponerTitulo(titulo, nivel, false);
    const porSuLetra =
      (i > 0 && ES_UNA_CUENTA.test(linea.texto) ? 0 : tamanos.get(linea.tam)) ??
      (!marcadores &&
      (acabaAntes(i) || DE_APARTADO.test(linea.texto) || dejaHueco(i)) &&
      esSubtitulo(lineas, i, interlinea, salto)
        ? deSubtitulo
        : 0);
    // Las comillas de adorno de una cita van en grande, y no son un título.
    const diceAlgo = /[\p{L}\p{N}]/u.test(linea.texto);
    const nivel = marcador?.nivel ?? (rotulos.has(linea) || !diceAlgo || esLargo(lineas, i) ? 0 : porSuLetra);
    // Un punto que no lleva más que un programa.
    if (/^[•●▪◦]$/.test(linea.texto) && codigo.has(i + 1)) continue;
    if (codigo.has(i)) pagina.ponerAparte(bloqueDeCodigo(codigo.get(i) ?? []));
    else if (nivel) {
      const sigue = !marcador && anterior !== undefined && sigueElTitulo(anterior, linea);
      pagina.ponerTitulo(marcador?.titulo ?? linea.texto, nivel, sigue);
    } else {
      const empieza =
        acabaAntes(i - 1) ||
        (anterior !== undefined &&
          (hayHueco(anterior, linea, interlinea) ||
            dejaMediaLinea(anterior, linea, salto, margenes[i - 1]!) ||
            cambiaDeLetra(anterior, linea) ||
            empiezaUnRecuadro(anterior, linea) ||
            cambiaDeGrosor(anterior, linea) ||
            (acabaAntes(i) && vaSolaEnNegrita(anterior, linea)) ||
            vuelveAlMargen(anterior, linea) ||
            vuelveEnNegrita(anterior, linea) ||
            esUnaLetraLejos(anterior, linea) ||
            empiezaOtraFormula(anterior, linea) ||
            (CON_SU_COMENTARIO.test(anterior.texto) && EMPIEZA_OTRA_ORDEN.test(linea.texto)) ||
            (anterior.enNegrita !== linea.enNegrita && [anterior, linea].some(esRotuloDeChuleta)) ||
            cuelgaSuGuion(anterior, linea, lineas[i + 1]))) ||
        empiezaUnaSerie(lineas, i) ||
        esTermino(lineas, i) ||
        esTermino(lineas, i - 1);
      const esDeRotulo = rotulos.has(linea) || (anterior !== undefined && rotulos.has(anterior));
      const vaAparte = esDeRotulo ? !anterior || !sigueElTitulo(anterior, linea) : empieza;
      pagina.ponerTexto(
        linea,
        linea.enSuCaja ? linea.enSuCaja === "empieza" : vaAparte,
        acabaEnNumero(lineas, i),
        esCasillaSola(lineas, i),
      );
    }
  }
  if (conImagen.has(elementos.length)) pagina.dejarImagen();
  return pagina.acabar();
}

/** Hasta dónde llega una frase que rodea una ficha o una foto con su pie, como las de una enciclopedia. */
function loQueDejan(lineas: readonly LineaDePdf[], linea: LineaDePdf, siguiente: LineaDePdf | undefined): number {
  const { texto, fin, y, tam, paso } = linea;
  const sigue = /\p{L}{2},?$/u.test(texto) && (/^\p{Ll}/u.test(siguiente?.texto ?? "") || FALTA_ALGO.test(texto));
  if (paso !== null || texto.length < RENGLON_DE_TEXTO || !sigue) return Infinity;
  const estorban = lineas.filter(
    (otra) => otra.x > fin && Math.abs(otra.y - y) < 2 * tam && /\p{L}{3}/u.test(otra.texto),
  );
  return Math.min(...estorban.map(({ x }) => x - tam));
}

/** Word marca con una «o» de máquina los puntos de la lista que va dentro de otra; con una «u» debajo, son letras. */
function esVineta(lineas: readonly LineaDePdf[], i: number): boolean {
  const { x } = lineas[i]!;
  const empiezaAlgo = ({ texto, paso, alLado }: LineaDePdf, j: number) =>
    texto === "o" && paso !== null && !alLado && Boolean(lineas[j + 1]?.alLado);
  if (!empiezaAlgo(lineas[i]!, i)) return false;
  const debajo = lineas.flatMap((otra, j) => (otra.paso !== null && Math.abs(otra.x - x) < 1 ? [j] : []));
  // Lo que lleva al lado también puede ser una orden, si en otro punto no lo es.
  return (
    debajo.some((j) => empiezaAlgo(lineas[j]!, j) && lineas[j + 1]!.paso === null) &&
    !debajo.some((j) => /^[^\Wo]$/.test(lineas[j]!.texto))
  );
}

const ASTERISCO = /^[*∗]\s+(?=[«“"¿¡]?\p{L}{2})/u;

/** LaTeX marca así los puntos de la tercera lista, y mucha gente los suyos; uno solo en su margen llama a una nota. */
function conPuntosDeAsterisco(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const marcadas = lineas.filter(({ texto, paso, alLado }) => !paso && !alLado && ASTERISCO.test(texto));
  const margenes = Map.groupBy(marcadas, ({ x }) => Math.round(x));
  const puntos = new Set([...margenes.values()].filter((suyas) => suyas.length > 1).flat());
  return lineas.map((linea) => (puntos.has(linea) ? { ...linea, texto: linea.texto.replace(ASTERISCO, "• ") } : linea));
}

const UNA_CASILLA = /^[□☐☑☒](?!.*[□☐☑☒])/;

/** «☐ No quiero apuntarme», en un impreso: sin su casilla parecería que es así. Varias seguidas son los puntos de una lista. */
function esCasillaSola(lineas: readonly LineaDePdf[], i: number): boolean {
  const { texto, x, tam } = lineas[i]!;
  if (!texto.startsWith("☐")) return false;
  return [-1, 1].every((lado) => {
    let j = i + lado;
    while (lineas[j] && lineas[j]!.x > x + tam / 2) j += lado;
    return !UNA_CASILLA.test(lineas[j]?.texto ?? "");
  });
}

/** Los bloques que se van escribiendo, con el párrafo o la lista que estén abiertos. */
class Pagina {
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
  /** La del último apartado que la lleva. */
  #letra = "";
  /** El del último punto, si es un número. */
  #numero = "";
  /** Lo último no es texto, y lo que venga no lo continúa. */
  #cortado = false;
  /** Hay una imagen que espera a que acabe el párrafo. */
  #hayImagen = false;

  constructor(abiertosAntes: readonly PuntoAbierto[]) {
    this.#abiertosAntes = abiertosAntes;
  }

  #cerrarParrafo(): void {
    const renglones = escaparSignos(this.#parrafo).split("\n").map(escaparLinea);
    if (this.#parrafo) this.#bloques.push(renglones.join(BAJAR_DE_RENGLON));
    this.#parrafo = "";
  }

  dejarImagen(): void {
    this.#hayImagen = true;
  }

  /** Delante de lo que empieza, si no es lo que falta de una frase; dentro de una lista, con la sangría del punto que sigue. */
  #ponerImagen(sigue = "", sangria = ""): void {
    const anterior = this.#bloques.at(-1) ?? "";
    const parteLaFrase = /^\p{Ll}{2}/u.test(sigue) && /[\p{L},]$/u.test(anterior) && !anterior.startsWith("#");
    if (!this.#hayImagen || parteLaFrase) return;
    this.#hayImagen = false;
    if (!anterior.endsWith(IMAGEN_SIN_LEER)) this.#bloques.push(sangria + IMAGEN_SIN_LEER);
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
    if (sigueElDeAntes && this.#bloques.at(-1)?.startsWith(marca)) return this.#seguir(titulo);
    this.ponerAparte("");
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

  /** Un punto que empieza más adentro que el de antes es de una lista que va dentro de él. */
  #ponerPunto(escrito: string, { x, tam, resaltada }: LineaDePdf): void {
    const marca = /^(?:-|\d{1,9}[.)]) /.exec(escrito)?.[0].length ?? 0;
    const deFuera = this.#abiertos.filter((abierto) => x > abierto.x + 0.8 * tam);
    const dentro = marca > 0 && x < (deFuera.at(-1)?.x ?? 0) + LO_QUE_ENTRA_UNA_LISTA * tam ? deFuera : [];
    const sangria = " ".repeat(dentro.reduce((suma, abierto) => suma + abierto.marca, 0));
    this.#ponerImagen("", sangria);
    if (resaltada) this.#resaltados.add(this.#bloques.length);
    this.#empezar(sangria + escrito);
    this.#abiertos = marca > 0 ? [...dentro, { x, marca }] : [];
  }

  /** Lo que empieza por mayúscula más afuera que el «•» de antes ya no es de su punto. */
  #sobresale({ x, tam, texto }: LineaDePdf): boolean {
    const punto = this.#abiertos.at(-1);
    return punto?.marca === 2 && x < punto.x - 0.2 * tam && /^\p{Lu}/u.test(texto);
  }

  ponerTexto(renglon: LineaDePdf, vaAparte: boolean, suNumeroEsDeAntes: boolean, conSuCasilla: boolean): void {
    const linea = renglon.texto;
    const aparte = vaAparte || this.#cortado;
    this.#cortado = false;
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
    const sigueALaDeAntes = letra !== "" && letra.charCodeAt(0) === this.#letra.charCodeAt(0) + 1;
    if (letra && (aparte || sigueALaDeAntes)) this.#letra = letra;
    const [, deFuera, suyo] = DENTRO_DE_OTRO.exec(linea) ?? [];
    const sigueAlDeFuera =
      deFuera !== undefined && this.#numero === (suyo === "1" ? deFuera : `${deFuera}.${Number(suyo) - 1}`);
    const paso = Number(PASO.exec(linea)?.[1] ?? 0);
    const esPaso = puedeEmpezar && (paso === 1 || (paso > 1 && paso === Number(this.#numero) + 1));
    // «(figura» y debajo «1.2)», «con probabilidad» y debajo «0.5. Si», o «pág.» y debajo «12. Ahí».
    const acabaLoDeAntes =
      !aparte &&
      (suNumeroEsDeAntes ||
        (/^[^\s(]+\)/.test(linea) && /\([^()]*$/.test(loDeAntes)) ||
        (/^\d+\.\d+\. /.test(linea) && /\S \S*[\p{Ll},]$/u.test(loDeAntes)) ||
        (/^\d+\. /.test(linea) && LLEVA_NUMERO.test(loDeAntes)));
    if (esPunto || (APARTADO.test(linea) && !acabaLoDeAntes) || sigueALaDeAntes || sigueAlDeFuera || esPaso) {
      this.#numero = /^\d+(?:\.\d+)?(?=[.)\s-])/.exec(linea)?.[0] ?? this.#numero;
      this.#cerrarParrafo();
      if (!this.#enLista) {
        this.#cuenta.listas += 1;
        // La que viene de la página de antes sigue al mismo nivel, también detrás del final de su punto.
        const vaLaPrimera = this.#bloques.every((bloque, i) => i === 0 && /^\p{Ll}/u.test(bloque));
        const entra = (renglon.x - (this.#abiertosAntes.at(-1)?.x ?? Infinity)) / renglon.tam;
        const vaDentro = entra > 0.8 && entra < LO_QUE_ENTRA_UN_NIVEL;
        const sigue = vaLaPrimera && (vaDentro || this.#abiertosAntes.some(({ x }) => Math.abs(x - renglon.x) < 1));
        this.#abiertos = sigue ? this.#abiertosAntes : [];
      }
      this.#enLista = true;
      const vaSinPunto = !esPunto || (letra && !/^[☑☒]/.test(linea));
      const escrito = vaSinPunto ? linea : `- ${esLaBuena ? linea : linea.slice(punto.length)}`;
      this.#ponerPunto(escrito, renglon);
    } else if (this.#enLista && !aparte && !this.#sobresale(renglon)) this.#seguir(linea);
    else {
      if (aparte || this.#enLista) this.#cerrarParrafo();
      if (!this.#parrafo) this.#ponerImagen(linea);
      this.#enLista = false;
      const baja = renglon.enSuCaja === "baja" && this.#parrafo !== "";
      this.#parrafo = baja ? `${this.#parrafo}\n${linea}` : unirLineas(this.#parrafo, linea);
    }
  }

  acabar(): PaginaEnMarkdown {
    this.#cerrarParrafo();
    this.#ponerImagen();
    return {
      markdown: unirBloques(quitarLasQueLlevanPie(marcarLaBuena(this.#bloques, this.#resaltados))),
      ...this.#cuenta,
      abiertos: this.#enLista ? this.#abiertos : [],
    };
  }
}

/** «c + bi = 9» y, debajo, «- 24i, d = 18»: lo que cae al principio del renglón es un signo menos. */
const sigueUnaResta = (antes: string, linea: string): boolean =>
  /[=+|^][^=+|^]{1,15}$/.test(antes) && /[\p{L}\d)|}]$/u.test(antes) && /^[–-] [^\s\p{L}]\S*(?= .*[=+|^])/u.test(linea);

const hayHueco = (anterior: LineaDePdf, linea: LineaDePdf, interlinea: number) =>
  Math.abs(anterior.y - linea.y) > Math.max(1.8 * linea.tam, 1.2 * interlinea, 1.8) &&
  !cambiaDeColumna(anterior, linea) &&
  !losSeparaUnDibujo(anterior, linea) &&
  !losSeparaUnQuebrado(anterior, linea);

/** Un dibujo en medio de un punto de lista aparta sus renglones, y la frase sigue debajo de su primera letra. */
function losSeparaUnDibujo(anterior: LineaDePdf, linea: LineaDePdf): boolean {
  const entra = (linea.x - anterior.x) / linea.tam;
  return (
    /^[•▪◦‣] .*(?:\p{L}{3}|[ ,]\p{L}+)$/u.test(anterior.texto) &&
    /^\p{Ll}{2}/u.test(linea.texto) &&
    anterior.tam === linea.tam &&
    entra > 0.5 &&
    entra < 2 &&
    anterior.y > linea.y &&
    anterior.y - linea.y < 4 * linea.tam
  );
}

/** Un quebrado, «a/b», o varias filas, «(1; 2)». */
const VA_ALTO = /[\p{L}\d)]\/[(\p{L}\d]|[([{|][^.;]*; /u;

/** «molesA·(x)/(y) = molesB»: entre signo y signo no hay dos palabras, y nada la continúa. */
const SOLO_FORMULA = /^[^ ]+(?: [=+−⋅·×] [^ ]*[\p{L}\d)])+$/u;

const EMPIEZA_UNA_FORMULA = /^\S{1,8} [=<>≤≥≈] /;
/** Lo que sigue a uno de éstos es de la misma fórmula. */
const QUEDA_A_MEDIAS = /[,=≈<>≤≥+−·⋅×∥∈→⇒]$/;

/** El de «CO2» baja el renglón siguiente de una página web. */
const llevaSubindice = ({ piezas = [], y, tam }: LineaDePdf): boolean =>
  piezas.some((pieza) => pieza.tam < 0.9 * tam && pieza.y < y - 0.05 * tam);

/** Lo alto de un párrafo puede apartar mucho su renglón de los otros, y la frase sigue. */
function losSeparaUnQuebrado(anterior: LineaDePdf, linea: LineaDePdf): boolean {
  // «interfranja» y, debajo, «Δy = λD/d»: ninguna frase acaba ahí.
  const sigueEnFormula = /\p{Ll}{3}$/u.test(anterior.texto) && EMPIEZA_UNA_FORMULA.test(linea.texto);
  const aMedias = QUEDA_A_MEDIAS.test(anterior.texto) || sigueEnFormula;
  // «e_o = R·I», sin ninguna palabra, va en su renglón.
  const sigue =
    /^(?:\p{Ll}[\p{Ll}_]|[yeou] |\((?!\S{1,3}\)))/u.test(linea.texto) &&
    /[\p{L}\d),-]$/u.test(anterior.texto) &&
    !ES_UNA_FORMULA.test(linea.texto) &&
    !SOLO_FORMULA.test(anterior.texto);
  // Un párrafo puede llevar sangría, y una fórmula no la tiene; y los demás renglones de un punto van más adentro.
  const sangria = /[\p{L}_]{4}/u.test(anterior.texto) ? 3 : 0.15;
  const entra = /^\S{1,5}\s/.test(anterior.texto) ? 3 : 0.15;
  return (
    [anterior, linea].some(
      (una) => VA_ALTO.test(una.texto) || (anterior.y - linea.y < 2.2 * una.tam && llevaSubindice(una)),
    ) &&
    (aMedias || sigue || FALTA_ALGO.test(anterior.texto)) &&
    linea.x > anterior.x - sangria * linea.tam &&
    linea.x < anterior.x + entra * linea.tam &&
    anterior.y - linea.y < 3 * linea.tam &&
    anterior.fin > linea.x + 20 * linea.tam
  );
}

const SUBTITULO = /^(?!\S+ = )(?:(?:\d+\.)+\d+\.? )?[¿¡]?\p{Lu}(?=.*\p{L}{3}).{2,80}[^.,:;?]$/u;

/** «E = mc²», centrada debajo de su título y más alta que un renglón. */
const ES_UNA_FORMULA = /^(?!.*\p{L}{5}).*=/u;

/** El título de un apartado pequeño puede ser como su texto, pero en negrita y suelto. */
function esSubtitulo(lineas: readonly LineaDePdf[], i: number, interlinea: number, salto: number): boolean {
  const [anterior, linea, siguiente] = [lineas[i - 1], lineas[i]!, lineas[i + 1]];
  if (!linea.enNegrita || linea.paso || linea.alLado || linea.celda !== undefined || !siguiente) return false;
  const esFormula = ES_UNA_FORMULA.test(siguiente.texto);
  // Detrás de «2.1. Medidas» puede ir el título de una tabla.
  const vaOtroDentro = () =>
    DE_APARTADO.test(linea.texto) && !DE_APARTADO.test(siguiente.texto) && hayHueco(linea, siguiente, interlinea);
  const esUnaFila = linea.fin - linea.x > linea.tam * linea.texto.length;
  return (
    SUBTITULO.test(linea.texto) &&
    !esUnaFila &&
    (!siguiente.enNegrita || vaOtroDentro()) &&
    siguiente.y < linea.y - 0.5 * linea.tam &&
    siguiente.y > linea.y - (esFormula ? 7 : 4) * linea.tam &&
    siguiente.tam <= linea.tam &&
    siguiente.x > linea.x - 0.5 * linea.tam &&
    (esFormula || siguiente.x < linea.x + 4 * linea.tam) &&
    (!anterior ||
      anterior.y < linea.y ||
      hayHueco(anterior, linea, interlinea) ||
      (salto > 0 && anterior.y - linea.y > 1.15 * Math.max(salto, linea.y - siguiente.y)))
  );
}

/** «fichero: el que se lee», «opciones.largo es un número»: lo que explica un manual va en minúscula, como se escribe. */
const EMPIEZA_POR_SU_NOMBRE = /^\w{2,}(?:: |[._]\w)/;

/** Entre dos párrafos puede haber menos de un renglón en blanco, y el primero acabar junto al margen. */
function dejaMediaLinea(anterior: LineaDePdf, linea: LineaDePdf, salto: number, margen: number): boolean {
  if (salto === 0 || anterior.tam !== linea.tam || anterior.y - linea.y < 1.2 * salto) return false;
  const cabia = anterior.fin + anchoDeLaPrimera(linea) < margen - linea.tam;
  if (EMPIEZA_POR_SU_NOMBRE.test(linea.texto) && (cabia || acabaLaFrase(anterior))) return true;
  if (acabaLaFrase(anterior)) return /^\p{Lu}/u.test(linea.texto);
  // Una orden no acaba en punto, y puede ser tan larga como la que lleva debajo.
  return (
    anterior.fin + anchoDeLaPrimera(linea) < margen - 10 * linea.tam &&
    /^[\p{L}“«]/u.test(linea.texto) &&
    !FALTA_ALGO.test(anterior.texto) &&
    !losSeparaUnQuebrado(anterior, linea)
  );
}

const GUION = /^[–—-](?: |$)/;

/** El guion de un punto no empieza donde el renglón de encima, o lleva otro debajo; el de un inciso, sí. */
function cuelgaSuGuion(anterior: LineaDePdf, linea: LineaDePdf, siguiente: LineaDePdf | undefined): boolean {
  if (!GUION.test(linea.texto) || linea.y >= anterior.y) return false;
  if (GUION.test(anterior.texto) && anterior.x === linea.x) return true;
  const sobresale = linea.x < anterior.x - 0.5 * linea.tam;
  if (!siguiente) return sobresale;
  if (GUION.test(siguiente.texto)) return sobresale || siguiente.x === linea.x;
  const entra = linea.x > anterior.x + 0.5 * linea.tam && acabaLaFrase(anterior);
  return (sobresale || entra) && siguiente.x > linea.x + 0.5 * linea.tam;
}

/**
 * «la figura» y, debajo, «2. Se considera»: el número con que acaba una frase puede caer al principio de un renglón. El de una
 * lista tiene cerca al que va antes o al que lo sigue.
 */
function acabaEnNumero(lineas: readonly LineaDePdf[], i: number): boolean {
  const [anterior, linea] = [lineas[i - 1], lineas[i]!];
  const numeroDe = (una: LineaDePdf) => Number(/^(\d{1,2})\.\s/.exec(una.texto)?.[1]);
  const numero = numeroDe(linea);
  const quedaAMedias = /\p{Ll}{2},?$/u.test(anterior?.texto ?? "") && anterior!.texto.length > RENGLON_DE_TEXTO;
  if (!quedaAMedias || Number.isNaN(numero)) return false;
  const esDeSuLista = (una: LineaDePdf) =>
    Math.abs(numeroDe(una) - numero) === 1 && Math.abs(una.x - linea.x) < linea.tam;
  return !lineas.some(esDeSuLista);
}

/** La «a)» de unas opciones, que van una debajo de otra; la buena puede llevar delante su signo. */
function empiezaUnaSerie(lineas: readonly LineaDePdf[], i: number): boolean {
  const { x, tam } = lineas[i]!;
  const letraDe = ({ texto }: LineaDePdf) => LETRA_DE_APARTADO.exec(texto)?.[1]?.toLowerCase();
  const sigue = (otra: LineaDePdf) => /^[bc]$/.test(letraDe(otra) ?? "") && Math.abs(otra.x - x) < 0.1 * tam;
  return letraDe(lineas[i]!) === "a" && lineas.slice(i + 1, i + 4).some(sigue);
}

/** El término de un glosario sobresale de su explicación y de la de antes, y no llega lejos. */
function esTermino(lineas: readonly LineaDePdf[], i: number): boolean {
  const [anterior, linea, siguiente] = [lineas[i - 1], lineas[i], lineas[i + 1]];
  if (!anterior || !linea || !siguiente || APARTADO.test(linea.texto)) return false;
  const { x, fin, y, tam } = linea;
  return (
    // El segundo renglón de un párrafo con sangría también sobresale.
    /^\p{Lu}.*[^.]$/u.test(linea.texto) &&
    /[.:;?!»”"]$/.test(anterior.texto) &&
    anterior.x > x + 1.5 * tam &&
    Math.abs(siguiente.x - anterior.x) < 0.3 * tam &&
    anterior.y > y &&
    y > siguiente.y &&
    Math.max(anterior.fin, siguiente.fin) > fin + 8 * tam
  );
}

/** Una frase que se queda a medias al pie de una columna sigue en lo alto de la siguiente. */
const cambiaDeColumna = (anterior: LineaDePdf, linea: LineaDePdf) =>
  linea.y > anterior.y &&
  linea.x > anterior.x &&
  (/^\p{Ll}/u.test(linea.texto) || FALTA_ALGO.test(anterior.texto)) &&
  /[\p{L},-]$/u.test(anterior.texto);

const ROTULOS_SEGUIDOS = 4;

/**
 * Los rótulos de un dibujo: varios títulos iguales sin nada debajo, o que empiezan por minúscula y no van en el margen de
 * otros; y las firmas de la portada.
 */
function buscarRotulos(
  elementos: readonly (LineaDePdf | TablaDePdf)[],
  tamanos: ReadonlyMap<number, number>,
): ReadonlySet<LineaDePdf> {
  const rotulos = new Set<LineaDePdf>();
  const margenes = new Set(
    elementos.flatMap((uno) => ("texto" in uno && /^\p{Lu}/u.test(uno.texto) ? [`${uno.tam} ${uno.x}`] : [])),
  );
  let seguidos: LineaDePdf[] = [];
  for (const elemento of elementos) {
    const linea = "texto" in elemento && (tamanos.get(elemento.tam) ?? 1) > 1 ? elemento : undefined;
    if (linea?.tam !== seguidos[0]?.tam) seguidos = [];
    if (!linea) continue;
    seguidos.push(linea);
    const anterior = seguidos.at(-2);
    const sigue = anterior !== undefined && sigueElTitulo(anterior, linea);
    const esRotulo = /^\p{Ll}(?!\S* — )/u.test(linea.texto) && !margenes.has(`${linea.tam} ${linea.x}`);
    if (linea.esFirma || (sigue ? rotulos.has(anterior) : esRotulo)) rotulos.add(linea);
    const titulos = seguidos.filter((una, i) => i === 0 || !sigueElTitulo(seguidos[i - 1]!, una));
    if (titulos.length >= ROTULOS_SEGUIDOS) for (const una of seguidos) rotulos.add(una);
  }
  return rotulos;
}

/** Una cita destacada en el margen, que es estrecho, lleva más. */
const RENGLONES_DE_TITULO = 4;

/** Si el párrafo de esta línea, en letra de título, lo es demasiado para ser uno. */
function esLargo(lineas: readonly LineaDePdf[], i: number): boolean {
  const sigue = (j: number) => lineas[j - 1] && lineas[j] && sigueElTitulo(lineas[j - 1]!, lineas[j]!);
  let [desde, hasta] = [i, i + 1];
  while (sigue(desde)) desde -= 1;
  while (sigue(hasta)) hasta += 1;
  const suyas = lineas.slice(desde, hasta);
  // Debajo de un título puede ir un programa en su misma letra.
  const siguen = suyas.filter(({ texto, paso }) => paso === null && /^\p{Ll}/u.test(texto)).length;
  return suyas.reduce((suma, { texto }) => suma + texto.length, 0) > LARGO_DE_TITULO || siguen > RENGLONES_DE_TITULO;
}

/**
 * El subtítulo de una portada o el rótulo de un dibujo no siguen la frase que tienen encima, en letra mucho más grande; ni
 * un título, lo que tiene a un lado.
 */
const cambiaDeLetra = (anterior: LineaDePdf, linea: LineaDePdf) =>
  (linea.tam < 0.75 * anterior.tam || (anterior.tam < 0.75 * linea.tam && linea.y > anterior.y + linea.tam)) &&
  /\p{L}{3}/u.test(anterior.texto) &&
  /^\p{L}{3}/u.test(linea.texto) &&
  (/^\p{Lu}/u.test(linea.texto) || linea.x > anterior.fin);

/** Su título va en letra algo mayor que la frase que acaba encima. */
const empiezaUnRecuadro = (anterior: LineaDePdf, linea: LineaDePdf) =>
  linea.tam > 1.05 * anterior.tam &&
  anterior.y - linea.y > 1.7 * anterior.tam &&
  acabaLaFrase(anterior) &&
  /^\p{Lu}/u.test(linea.texto);

/** Una pregunta o un nombre, enteros en negrita, no siguen en el renglón de al lado, que no lo está y empieza en otro sitio. */
const cambiaDeGrosor = (anterior: LineaDePdf, linea: LineaDePdf) =>
  Boolean(anterior.enNegrita) !== Boolean(linea.enNegrita) &&
  !linea.alLado &&
  linea.y < anterior.y &&
  Math.abs(linea.x - anterior.x) > 0.5 * linea.tam &&
  ![PUNTO, APARTADO, LETRA_DE_APARTADO].some((marca) => marca.test(anterior.texto)) &&
  /\p{L}{3}/u.test(anterior.texto) &&
  /^[¿¡]?\p{Lu}\p{Ll}/u.test(linea.texto);

/** Un título o la palabra que encabeza un grupo, aunque vayan tan juntos como los renglones de encima. */
const vaSolaEnNegrita = (anterior: LineaDePdf, linea: LineaDePdf) =>
  linea.enNegrita &&
  !anterior.enNegrita &&
  !linea.alLado &&
  linea.y < anterior.y &&
  acabaLaFrase(anterior) &&
  /^\p{L}{3}/u.test(linea.texto);

/** Unas palabras a la derecha, como el «Pág. 2» de una cabecera, no siguen en la frase que empieza debajo en el margen. */
const vuelveAlMargen = (anterior: LineaDePdf, linea: LineaDePdf) =>
  anterior.texto.length < 40 &&
  linea.x < anterior.x - 5 * linea.tam &&
  linea.y < anterior.y &&
  /^\p{Lu}/u.test(linea.texto);

/** En una chuleta, cada orden va en negrita en el margen, y lo que hace, debajo y más adentro. */
const vuelveEnNegrita = (anterior: LineaDePdf, linea: LineaDePdf) =>
  Boolean(linea.enNegrita) &&
  !anterior.enNegrita &&
  !linea.alLado &&
  linea.tam === anterior.tam &&
  linea.y < anterior.y &&
  linea.x < anterior.x - 1.5 * linea.tam &&
  /[\p{L}\d]/u.test(linea.texto) &&
  !/^\p{Ll}+ \p{Ll}+ \p{Ll}/u.test(linea.texto);

const FORMULA_CON_NOMBRE = /^\p{Lu}[\p{L}.-]{1,20}: .*=/u;

/** La que está entera: lo que sigue a otra empieza por su «=» o por lo que suma. */
const IGUALDAD = /^(?!.*\p{L}{3})[\p{L}\p{N}(√][^=]*= .*[\p{L}\p{M}\p{N})\]}∞]$/u;

/** En un formulario apretado, cada «MCU: v = ωR» va en su renglón, aunque el de encima llegue al borde; y cada igualdad. */
const empiezaOtraFormula = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  (IGUALDAD.test(anterior.texto) && IGUALDAD.test(linea.texto)) ||
  (FORMULA_CON_NOMBRE.test(linea.texto) && /=.*(?:[\d)\]]|(?<!\p{L}{2})\p{L})[.;]?$/u.test(anterior.texto));

/** Lo que va debajo de «x = 0; // al principio» no es de su comentario: pegado a él, dejaría de ser una orden. */
const CON_SU_COMENTARIO = /[;{})] *\/\/ ?\S/;
const EMPIEZA_OTRA_ORDEN = /^(?:[\w.[\]>-]+ ?(?:[-+*/:]?=|[(;])|\w+ \*?\w+(?:\[|;| =)|[{})#])/;

/** «DINÁMICA», en negrita, encima de sus fórmulas y pegado a las de antes. */
const esRotuloDeChuleta = ({ texto, enNegrita }: LineaDePdf): boolean =>
  Boolean(enNegrita) && /\p{Lu}{4}/u.test(texto) && !/\p{Ll}/u.test(texto);

/** La «E» de un dibujo, debajo del final de una frase, no es su última palabra. */
const esUnaLetraLejos = (anterior: LineaDePdf, linea: LineaDePdf) =>
  /^\p{L}$/u.test(linea.texto) && linea.y < anterior.y && linea.x > anterior.x + 5 * linea.tam;
