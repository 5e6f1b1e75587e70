import { LARGO_DE_TITULO } from "../../markdown.ts";
import { PIE } from "../../pies.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { letraDelTexto } from "../renglones/masFrecuente.ts";
import { unirLineas } from "../renglones/partidas.ts";
import { FALTA_ALGO } from "../renglones/frase.ts";
import {
  claveDeTitulo,
  claveSinNumero,
  lejosDe,
  type Marcador,
  sinLetra,
  sinNumero,
  trasSuLetra,
} from "./marcadores.ts";
import { PUNTO } from "./marcasDeLista.ts";
import { parecido } from "./parecido.ts";

/** «El tiempo de reacción de una persona:», con lo que se ha hecho debajo; no el final de un párrafo, «que sigue así:». */
const ANUNCIA_EL_RESTO = /^(?!\p{Ll})(?=.*\p{Ll}{3} \p{L}).{25,}:$/u;

/** A doble espacio, «Fundamentos de Ingeniería del» sigue más abajo; y lo que empieza por minúscula no es otro título. */
export const sigueElTitulo = (anterior: LineaDePdf, linea: LineaDePdf) => {
  const sigueLaFrase = /^\P{Ll}.*\p{L}$/u.test(anterior.texto) && /^\p{Ll}{2}/u.test(linea.texto);
  const quedaAMedias =
    sigueLaFrase ||
    FALTA_ALGO.test(anterior.texto.toLowerCase()) ||
    (ANUNCIA_EL_RESTO.test(anterior.texto) &&
      anterior.enNegrita === linea.enNegrita &&
      /^\p{Lu}\p{Ll}/u.test(linea.texto)) ||
    CAPITULO.test(anterior.texto);
  return anterior.tam === linea.tam && Math.abs(anterior.y - linea.y) <= (quedaAMedias ? 2.6 : 1.6) * linea.tam;
};

/** Un título con las palabras de la página, y lo que lleva detrás en su mismo renglón. */
interface Titulo {
  readonly titulo: string;
  readonly nivel: number;
  readonly sigue?: string;
}

interface Emparejados {
  /** El título que empieza en cada línea; las demás suyas no llevan ninguno, pero están. */
  readonly deLinea: ReadonlyMap<number, Titulo | null>;
  /** Los apartados que ninguna diapositiva dice, o sólo su menú; los demás marcadores que la página no dice no son suyos. */
  readonly sueltos: readonly Marcador[];
}

/**
 * Qué renglones de la página son títulos: un marcador dice cuál y de qué nivel, y el renglón, sus palabras. Lo que sólo se
 * parece a un marcador puede ser de otro, y se mira cuando ya están los que son iguales.
 */
export function emparejar(
  lineas: readonly LineaDePdf[],
  marcadores: readonly Marcador[],
  deDiapositiva: ReadonlyMap<number, number>,
): Emparejados {
  if (marcadores.length === 0) return { deLinea: new Map(), sueltos: [] };
  const pagina = new TitulosDePagina(lineas, marcadores, deDiapositiva);
  const sueltos = [
    (marcador: Marcador) =>
      pagina.ponerIgual(marcador) ||
      pagina.ponerConLoQueHace(marcador) ||
      pagina.ponerIgual({ ...marcador, sitio: undefined }),
    (marcador: Marcador) => pagina.ponerDelante(marcador),
    (marcador: Marcador) => pagina.ponerParecido(marcador),
    (marcador: Marcador) => pagina.ponerDestacado(marcador),
  ].reduce((quedan, poner) => quedan.filter((marcador) => !poner(marcador)), marcadores);
  return {
    deLinea: conSuCapitulo(pagina.deLinea, lineas, pagina.cuerpo),
    sueltos: sueltos.filter(({ esDeDiapositiva }) => esDeDiapositiva),
  };
}

/** En cuántos renglones puede ir un título. */
const RENGLONES = [1, 2, 3, 4];

/** Lo más lejos que queda un título de donde lleva su marcador, en letras. */
const A_SU_LADO = 3.5;
const LARGO_DE_CORTADO = 40;
const SE_PARECEN = 0.55;
/** Si no se sabe a qué punto de la página lleva, o puede nombrar varias diapositivas, ha de parecerse más. */
const SON_CASI_IGUALES = 0.85;

const talCual = (clave: string): string => clave;

/** «3 Ejercicio 2 mejorado» lleva su número y, detrás, uno que es del título. */
const sinElPrimero = (clave: string): string => clave.replace(/^(?:\d+ )+(?=\D)/, "");

/** «L’aigua» puede ser «Laigua» en los marcadores. */
const sinEspacios = (clave: string): string => sinNumero(clave).replaceAll(" ", "");

/** Los signos de una fórmula no caben en los marcadores: «La construcción Π*» es «La construcción *». */
const sinSignos = (clave: string): string => clave.replace(/(?<!\S)\p{Script=Greek}(?: |$)/gu, "").trim();

/** «2.1 Aves .... 3». */
export const DE_INDICE = / \.{4}(?: |$)/;

const NUMERO_DE_VARIOS = /^(?:\d+ )+\d+ (?=\D)/;

/** «\\titlepage», entre otras dos órdenes, no es el título «Title page». */
const estaEnUnPrograma = (lineas: readonly LineaDePdf[], i: number): boolean => {
  const suyas = lineas.slice(Math.max(0, i - 1), i + 2);
  return (
    suyas.length === 3 && suyas.every(({ paso, y, tam }, j) => paso && Math.abs((suyas[j - 1]?.y ?? y) - y) < 1.6 * tam)
  );
};

class TitulosDePagina {
  readonly deLinea = new Map<number, Titulo | null>();
  readonly #lineas: readonly LineaDePdf[];
  /** Lo que dicen los renglones desde cada uno, de uno en uno, de dos en dos… */
  readonly #claves: readonly (readonly string[])[];
  /** Los puntos de una lista que no están en un apartado: «• Estrategias». */
  readonly #puntosSueltos: readonly LineaDePdf[];
  readonly cuerpo: number;
  /** La letra de los que encabezan cada diapositiva. */
  readonly #deDiapositiva: ReadonlyMap<number, number>;

  constructor(
    lineas: readonly LineaDePdf[],
    marcadores: readonly Marcador[],
    deDiapositiva: ReadonlyMap<number, number>,
  ) {
    this.#lineas = lineas;
    this.#deDiapositiva = deDiapositiva;
    this.#claves = RENGLONES.map((cuantos) => lineas.map((_, i) => claveDeTitulo(this.#escrito(i, cuantos))));
    const titulos = new Set(marcadores.map(({ titulo }) => claveSinNumero(titulo)));
    this.#puntosSueltos = lineas.filter(
      ({ texto }, i) => PUNTO.test(texto) && !titulos.has(sinNumero(this.#claves[0]![i]!)),
    );
    this.cuerpo = letraDelTexto(lineas);
  }

  #escrito(desde: number, cuantos: number): string {
    return this.#conSusCortes(desde, cuantos).replaceAll("\u00ad", "");
  }

  /** Si «acción-» «reacción» lleva su guion, lo dice el resto del documento. */
  #conSusCortes(desde: number, cuantos: number): string {
    const textos = this.#lineas.slice(desde, desde + cuantos).map(({ texto }) => texto);
    return textos.reduce(unirLineas).replace(/ (?= )/g, "");
  }

  #poner({ nivel }: Marcador, desde: number, cuantos: number): true {
    const titulo = this.#conSusCortes(desde, cuantos).replace(PUNTO, "");
    for (let i = desde; i < desde + cuantos; i++) this.deLinea.set(i, i === desde ? { titulo, nivel } : null);
    return true;
  }

  ponerIgual(marcador: Marcador): boolean {
    // Una frase que acaba en «sentencia solve» no es el título «4.6 Sentencia solve», que está más cerca de su sitio.
    const iguales = [talCual, sinElPrimero, sinNumero, sinLetra, sinSignos].flatMap((forma) =>
      this.#buscar(marcador, forma),
    );
    // «Setting the UserName» sólo se parece a «Setting the User Name», que puede estar más lejos de su sitio.
    const hallados = iguales.length > 0 ? iguales : this.#buscar(marcador, sinEspacios);
    if (hallados.length === 0) return false;
    // Si no se sabe dónde lleva, «5.1 La célula», en grande, antes que la frase «La célula.» que hay debajo.
    const menor = Math.min(...hallados.map(({ lejos }) => lejos));
    const cercanos = hallados.filter(({ lejos }) => lejos === menor);
    const { desde, cuantos } = cercanos.find((uno) => this.#destaca(uno.desde)) ?? cercanos[0]!;
    return this.#poner(marcador, desde, this.#conLoQueSigue(desde, cuantos));
  }

  /** El índice puede llevar sólo su principio: «Recomendaciones» de «Recomendaciones / para el uso de la clase». */
  #conLoQueSigue(desde: number, cuantos: number): number {
    const [ultima, siguiente, otra] = this.#lineas.slice(desde + cuantos - 1);
    const sigue =
      siguiente !== undefined &&
      siguiente.tam > 1.05 * this.cuerpo &&
      siguiente.enNegrita === ultima!.enNegrita &&
      /^\p{Ll}{2}/u.test(siguiente.texto) &&
      sigueElTitulo(ultima!, siguiente) &&
      otra?.tam !== siguiente.tam;
    return sigue && this.#esUnTituloEntero(desde, cuantos + 1) ? cuantos + 1 : cuantos;
  }

  /** En un manual, «mean» y lo que hace van en un renglón; el «mean» que puede haber encima de todo es la cabecera de su página. */
  ponerConLoQueHace(marcador: Marcador): boolean {
    const clave = claveDeTitulo(marcador.titulo);
    const desde = this.#lineas.findIndex((linea, i) => {
      const [nombre, ...loQueHace] = linea.piezas ?? [];
      const esSuNombre = nombre?.fija && loQueHace.length > 0 && claveDeTitulo(nombre.texto) === clave;
      return esSuNombre && marcador.sitio && estaAlLado(marcador, linea) && !this.deLinea.has(i);
    });
    if (desde === -1) return false;
    const [{ piezas: [nombre] = [] }, ...debajo] = this.#lineas.slice(desde) as [LineaDePdf, ...LineaDePdf[]];
    const acaba = debajo.findIndex(
      (linea, i) => linea.x < nombre!.fin || !sigueElTitulo(debajo[i - 1] ?? this.#lineas[desde]!, linea),
    );
    return this.#poner(marcador, desde, 1 + Math.max(0, acaba));
  }

  /** Dónde está escrito, y en cuántos renglones. */
  #buscar(marcador: Marcador, forma: (clave: string) => string) {
    const clave = claveDeTitulo(marcador.titulo);
    const buscada = forma(clave);
    if (buscada === "") return [];
    for (const cuantos of RENGLONES) {
      const claves = this.#claves[cuantos - 1]!;
      const laLlevaDelante = (i: number) => forma === sinLetra && trasSuLetra(this.#lineas[i]!, claves[i]!) === clave;
      const esSuya = (i: number) =>
        (forma(claves[i]!) === buscada || laLlevaDelante(i)) &&
        this.#puedeSerlo(marcador, i, cuantos) &&
        // «Figura 6: Menú de árbol» está en el apartado «Menú de árbol».
        (forma === talCual || !PIE.test(this.#lineas[i]!.texto));
      const desde = laMasCercana(this.#lineas, marcador, esSuya);
      if (desde === -1) continue;
      const suyas = this.#lineas.slice(desde, desde + cuantos);
      return [{ desde, cuantos, lejos: Math.min(...suyas.map((una) => lejosDe(marcador, una))) }];
    }
    return [];
  }

  #puedeSerlo(marcador: Marcador, desde: number, cuantos: number): boolean {
    const lineas = this.#lineas;
    return (
      !this.deLinea.has(desde) &&
      !estaEnUnPrograma(lineas, desde) &&
      (this.deLinea.has(desde - 1) || !sigueUnaFrase(lineas, desde)) &&
      (!esDeUnaLista(lineas[desde]!, this.#puntosSueltos) || empiezaAhi(marcador, lineas[desde]!)) &&
      !lineas.slice(desde + 1, desde + cuantos).some(({ texto }) => PUNTO.test(texto)) &&
      !DE_INDICE.test(lineas[desde]!.texto) &&
      !(lineas[desde + 1]?.alLado && DE_INDICE.test(` ${lineas[desde + 1]!.texto}`))
    );
  }

  /**
   * Donde lleva el marcador, casi las mismas letras son su título dicho de otra manera: sin sus fórmulas («Cálculo de y»), con
   * restos de órdenes («Rfunctionabrir»), con el nombre de una cita («Jackson jackson»).
   */
  ponerParecido(marcador: Marcador): boolean {
    const clave = claveDeTitulo(marcador.titulo);
    const numero = NUMERO_DE_VARIOS.exec(clave)?.[0];
    let suyo = { desde: -1, cuantos: 0, cuanto: -1 };
    for (const [desde, linea] of this.#lineas.entries()) {
      if (!this.#puedeSerlo(marcador, desde, 1) || (marcador.sitio && !estaAlLado(marcador, linea))) continue;
      const esDeUnParrafo = seQuedaAMedias(marcador.titulo, this.#escrito(desde, RENGLONES.length));
      if (esDeUnParrafo && !this.#deDiapositiva.has(linea.tam)) continue;
      for (let cuantos = 1; this.#esUnTituloEntero(desde, cuantos); cuantos += 1) {
        const escrita = claveDeTitulo(this.#escrito(desde, cuantos));
        // Más larga, es su título con el texto detrás.
        const esSuNumero = numero !== undefined && escrita.startsWith(numero) && escrita.length <= clave.length;
        const cuanto = parecido(clave, escrita);
        const bastante =
          (marcador.sitio || this.#destaca(desde)) && !marcador.esDeDiapositiva ? SE_PARECEN : SON_CASI_IGUALES;
        if ((esSuNumero || cuanto >= bastante) && cuanto > suyo.cuanto) suyo = { desde, cuantos, cuanto };
      }
    }
    return suyo.desde !== -1 && this.#poner(marcador, suyo.desde, suyo.cuantos);
  }

  #destaca(i: number): boolean {
    const { enNegrita, tam } = this.#lineas[i]!;
    return Boolean(enNegrita) || tam > 1.1 * this.cuerpo || this.#deDiapositiva.has(tam);
  }

  #esUnTituloEntero(desde: number, cuantos: number): boolean {
    const suyas = this.#lineas.slice(desde, desde + cuantos);
    return (
      suyas.length === cuantos &&
      suyas.every((linea, i) => i === 0 || (sigueElTitulo(suyas[i - 1]!, linea) && !this.deLinea.has(desde + i))) &&
      suyas.reduce((letras, { texto }) => letras + texto.length, 0) <= LARGO_DE_TITULO
    );
  }

  /** En muchos artículos el título va en el mismo renglón que su texto: «1.1 Materiales. Se usaron…». */
  ponerDelante(marcador: Marcador): boolean {
    const clave = claveSinNumero(marcador.titulo);
    const partidas = this.#lineas.map((linea, i) =>
      clave && !this.deLinea.has(i) && sinNumero(this.#claves[0]![i]!).startsWith(`${clave} `)
        ? partir(linea, clave)
        : null,
    );
    const desde = laMasCercana(this.#lineas, marcador, (i) => partidas[i] !== null);
    if (desde !== -1) this.deLinea.set(desde, { ...partidas[desde]!, nivel: marcador.nivel });
    return desde !== -1;
  }

  /** «Capítulo 1» puede llevar a «Primeros pasos»: lo es lo primero que hay donde lleva, si se distingue del texto. */
  ponerDestacado(marcador: Marcador): boolean {
    // Lo que encabeza una diapositiva no es el nombre de su apartado.
    if (!marcador.sitio || marcador.esDeDiapositiva) return false;
    const desde = laMasCercana(
      this.#lineas,
      marcador,
      (i) => this.#lineas[i]!.fin > marcador.sitio!.x && !CAPITULO.test(this.#lineas[i]!.texto),
    );
    const esTitulo = (i: number) =>
      !this.deLinea.has(i) && this.#destaca(i) && /[\p{L}\p{N}]/u.test(this.#lineas[i]!.texto);
    if (desde === -1 || !esTitulo(desde)) return false;
    let cuantos = 1;
    while (this.#esUnTituloEntero(desde, cuantos + 1) && esTitulo(desde + cuantos)) cuantos += 1;
    const [ultima, siguiente] = [this.#lineas[desde + cuantos - 1]!, this.#lineas[desde + cuantos]];
    const esUnParrafo = siguiente !== undefined && esTitulo(desde + cuantos) && sigueElTitulo(ultima, siguiente);
    return !esUnParrafo && this.#poner(marcador, desde, cuantos);
  }
}

const estaAlLado = (marcador: Marcador, linea: LineaDePdf): boolean =>
  lejosDe(marcador, linea) < Infinity &&
  marcador.sitio!.y - linea.y < A_SU_LADO * linea.tam &&
  linea.fin > marcador.sitio!.x;

/** Word hace un marcador, cortado donde no cabe más, del párrafo que alguien dejó con el estilo de un título: es sólo texto. */
const seQuedaAMedias = (titulo: string, texto: string): boolean =>
  titulo.length > LARGO_DE_CORTADO && texto.startsWith(titulo) && /^\p{L}\p{L}/u.test(texto.slice(titulo.length - 1));

/** Una fórmula o el nombre de una función son del título: «Cálculo de p», «Rótulos: text()». */
const ES_TEXTO = /\p{L}{2}.* .*\p{L}{2}/u;

/** Lo que lleva detrás se distingue por el punto que acaba el título, o por la negrita. */
function partir({ texto, piezas = [] }: LineaDePdf, clave: string): Pick<Titulo, "titulo" | "sigue"> | null {
  const deTexto = piezas.findIndex(({ negrita }) => !negrita);
  const enNegrita = claveDeTitulo(
    piezas
      .slice(0, Math.max(0, deTexto))
      .map((pieza) => pieza.texto)
      .join(" "),
  );
  for (const { index } of texto.matchAll(/ /g)) {
    const titulo = texto.slice(0, index);
    const suya = claveDeTitulo(titulo);
    if (sinNumero(suya) !== clave) continue;
    const sigue = texto.slice(index + 1);
    const seDistingue = /[.:]$/.test(titulo) || sinEspacios(suya) === sinEspacios(enNegrita);
    if (seDistingue && ES_TEXTO.test(sigue)) return { titulo, sigue };
  }
  return null;
}

/** La última palabra de un párrafo, que ha caído en un renglón para ella sola, puede ser la de un título. */
const sigueUnaFrase = (lineas: readonly LineaDePdf[], i: number): boolean =>
  /^\p{Ll}/u.test(lineas[i]!.texto) &&
  i > 0 &&
  sigueElTitulo(lineas[i - 1]!, lineas[i]!) &&
  /[\p{L},]$/u.test(lineas[i - 1]!.texto);

/** En la lista de lo que se va a ver, «• Introducción» no es el título del apartado: debajo va «• Estrategias», que no lo es de nada. */
const esDeUnaLista = (linea: LineaDePdf, puntosSueltos: readonly LineaDePdf[]): boolean =>
  PUNTO.test(linea.texto) && puntosSueltos.some((otro) => otro !== linea && Math.abs(otro.x - linea.x) < 1);

/** Writer guarda dónde empieza justo el texto de su título, y puede ir detrás del punto de una lista. */
const empiezaAhi = ({ sitio }: Marcador, { piezas = [], y, tam }: LineaDePdf): boolean =>
  sitio !== undefined && y < sitio.y && sitio.y < y + 1.5 * tam && piezas.some(({ x }) => Math.abs(x - sitio.x) < 0.5);

/** De las líneas que valen, la que hay donde lleva el marcador; la primera si no dice dónde, y -1 si no hay ninguna. */
function laMasCercana(lineas: readonly LineaDePdf[], marcador: Marcador, vale: (i: number) => boolean): number {
  const lejos = lineas.map((linea, i) => (vale(i) ? lejosDe(marcador, linea) : Infinity));
  const menor = Math.min(...lejos);
  return menor < Infinity ? lejos.indexOf(menor) : -1;
}

/** LaTeX escribe «Capítulo 2» encima del título, en su propio renglón: suelto, sería lo último del capítulo de antes. */
export const CAPITULO =
  /^(?:cap[ií]t(?:ulo|ol)|chapter|chapitre|kapitel|tema|unidad|parte?|sec(?:ci[oó]n?|tion|ção)|ap[eéè]ndi(?:ce|x)|appendix|anexo) (\d{1,3}|[ivxlc]+|\p{Lu})$/iu;

const NUMERADA =
  "(?:pr[àáa]ctica|tarea|tasca|gu[ií]a|taller|laboratorio|trabajo pr[áa]ctico|actividad|activitat|ficha|fitxa|clase|lecci[oó]n|unidad|unitat|tema|examen|parcial|worksheet|homework) (?:n[.º°o]+ ?)?\\d{1,2}";
const EMPIEZA_NUMERADA = new RegExp(`^${NUMERADA}(?=$|[:. ])`, "iu");
const ACABA_NUMERADA = new RegExp(`(?<!\\p{L})${NUMERADA}$`, "iu");

/** «Examen de junio de 2024». El año de «© 2024» sigue con el nombre de quien lo firma. */
const ACABA_EN_SU_CURSO = /^(?!.*(?:©|\(c\)|copyright)).* (?:19|20)\d\d$/iu;

/** Un profesor escribe en el mismo título la asignatura, «Práctica 3» y de qué trata, cada cosa en su renglón. */
export const acabaSuParte = (escrito: string, sigue: string): boolean =>
  CAPITULO.test(escrito) ||
  (/[\p{L}\d)]$/u.test(escrito) &&
    !FALTA_ALGO.test(escrito.toLowerCase()) &&
    (EMPIEZA_NUMERADA.test(sigue) ||
      (/^\p{Lu}/u.test(sigue) && (ACABA_NUMERADA.test(escrito) || ACABA_EN_SU_CURSO.test(escrito)))));

/** O sólo su número, también en grande. */
const esNumeroDeCapitulo = ({ texto, tam }: LineaDePdf, titulo: LineaDePdf, cuerpo: number): boolean =>
  /^\d{1,2}$/.test(texto) && tam > 1.2 * cuerpo && titulo.tam >= tam;

function conSuCapitulo(
  deLinea: ReadonlyMap<number, Titulo | null>,
  lineas: readonly LineaDePdf[],
  cuerpo: number,
): ReadonlyMap<number, Titulo | null> {
  const todos = new Map(deLinea);
  for (const [i, marcador] of deLinea) {
    const { texto = "", tam = 0 } = lineas[i - 1] ?? {};
    // En la letra del texto, «parte 2.» es el final de una frase.
    const escrito = tam > cuerpo ? texto.replace(/\.$/, "") : texto;
    const vaSolo = i > 0 && esNumeroDeCapitulo(lineas[i - 1]!, lineas[i]!, cuerpo);
    const numero = vaSolo ? escrito : CAPITULO.exec(escrito)?.[1];
    if (!marcador || !numero || deLinea.has(i - 1) || lineas[i - 1]!.y < lineas[i]!.y) continue;
    const yaLoLleva = marcador.titulo.split(/[\s.]/).includes(numero);
    todos.set(i - 1, null);
    if (!yaLoLleva) todos.set(i, { ...marcador, titulo: `${escrito}. ${marcador.titulo}` });
  }
  return todos;
}
