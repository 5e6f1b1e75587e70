import { medir, type Signo } from "../formulas/ordenDeFormula.ts";
import { ARABE_O_HEBREO } from "../signos/deDerechaAIzquierda.ts";
import { type Trozo, TROZOS_DE_UNA_PAGINA } from "../trozo.ts";
import { FECHA_Y_HORA } from "./repetidas.ts";

/** Las letras de las fórmulas que un navegador pinta él mismo, en su orden y con el texto. */
const DE_MATHML = /[\u{1d434}-\u{1d467}\u{1d6e2}-\u{1d71b}]/u;

interface Colocable extends Trozo {
  /** La letra del texto en el que está, si es de una fórmula. */
  readonly cuerpo?: number | undefined;
  readonly celda?: number | undefined;
}

/**
 * Un navegador pinta primero el texto corriente y, detrás, lo que la página coloca con sus propias reglas: títulos con adornos,
 * tarjetas, recuadros, palabras resaltadas, puntos de una lista. Cada párrafo de ésos se lee encima de lo que tiene debajo, y
 * cada palabra, en el hueco que le dejó su renglón. Las fórmulas se quedan para el final.
 */
export function subirColocados<T extends Colocable>(trozos: readonly T[]): readonly T[] {
  // En árabe, lo siguiente está a la izquierda.
  if (trozos.length > TROZOS_DE_UNA_PAGINA || trozos.some(({ str }) => ARABE_O_HEBREO.test(str))) return trozos;
  if (trozos.some(({ str, cuerpo }) => cuerpo === undefined && DE_MATHML.test(str))) return trozos;
  const escritos = conLoQueCuelga(trozos.filter(({ str }) => str.trim()).map(medir));
  const delNavegador = escritos.findIndex(({ texto }) => FECHA_Y_HORA.test(texto));
  const hasta = delNavegador > 0 ? delNavegador : escritos.length;
  const puestos = new PaginaPorCapas(escritos.slice(0, hasta)).ordenar();
  return puestos ? [...puestos, ...escritos.slice(hasta)].flatMap((escrito) => escrito.trozos) : trozos;
}

/** Un exponente y un subíndice se mueven con su letra. */
function conLoQueCuelga<T extends Colocable>(escritos: readonly Signo<T>[]): readonly Signo<T>[] {
  const juntos: Signo<T>[] = [];
  for (const escrito of escritos) {
    const letra = esFormula(escrito) ? -1 : juntos.findLastIndex((otro) => !esFormula(otro) && cuelgaDe(escrito, otro));
    if (letra === -1) juntos.push(escrito);
    else {
      const { trozos, ...suya } = juntos[letra]!;
      juntos[letra] = { ...suya, fin: Math.max(suya.fin, escrito.fin), trozos: [...trozos, ...escrito.trozos] };
    }
  }
  return juntos;
}

const cuelgaDe = ({ x, y, tam }: Sitio, letra: Sitio): boolean =>
  tam < 0.85 * letra.tam && Math.abs(x - letra.fin) < 0.15 * letra.tam && Math.abs(y - letra.y) < 0.9 * letra.tam;

type Sitio = Pick<Signo<unknown>, "x" | "fin" | "y" | "tam">;

const estanALaPar = (uno: Sitio, otro: Sitio): boolean => Math.abs(uno.y - otro.y) < 0.5 * Math.max(uno.tam, otro.tam);
const sePisan = (uno: Sitio, otro: Sitio): boolean => Math.min(uno.fin, otro.fin) - Math.max(uno.x, otro.x) > 1;
const vaDebajo = (uno: Sitio, otro: Sitio): boolean => uno.y < otro.y - 0.7 * otro.tam;

const vanSeguidos = (uno: Sitio, otro: Sitio): boolean =>
  uno.tam === otro.tam && Math.abs(uno.x - otro.x) < 1 && vaDebajo(otro, uno) && uno.y - otro.y < 2 * uno.tam;

/** Un recuadro al lado de un párrafo no lo parte; lo que empieza por mayúscula puede ser otra pregunta, u otro dato. */
const sonDeUnParrafo = (uno: Signo<unknown>, otro: Signo<unknown>): boolean =>
  vanSeguidos(uno, otro) && /^[\p{Ll}(]/u.test(otro.texto);

const celdaDe = ({ trozos: [trozo] }: Signo<Colocable>): number | undefined => trozo!.celda;
const esFormula = ({ trozos: [trozo] }: Signo<Colocable>): boolean => trozo!.cuerpo !== undefined;

/** El punto o el número de una lista. */
const MARCA = /^(?:[^\p{L}\p{P}]|[•·]|\d{1,2}[.)]?)$/u;
const HUECO_DE_MARCA = 4;
/** Lo que separa dos palabras en un renglón muy estirado, con el borde de la que va resaltada. */
const HUECO = 1.2;
/** Lo que un punto de una lista puede entrar desde el margen de su título. */
const SANGRIA = 6;
/** Más abajo ya es otra tarjeta. */
const ENTRE_PARRAFOS = 3;

class PaginaPorCapas<T extends Colocable> {
  readonly #todos: readonly Signo<T>[];
  readonly #puestos: Signo<T>[] = [];
  /** Las palabras de un hueco y los puntos de una lista, que esperan a que esté su renglón. */
  readonly #sueltos: Signo<T>[] = [];
  #haSubido = false;
  /** Lo que se ha pintado detrás del texto corriente. */
  readonly #colocados = new Set<Signo<T>>();
  /** Lo que se ha pintado seguido, de arriba abajo, hasta ahora. */
  #tanda = new Set<Signo<T>>();
  #anterior: Signo<T> | undefined;
  /** Lo último que se ha pintado, también si espera a su renglón. */
  #ultimo: Signo<T> | undefined;
  #masBajo: Signo<T> | undefined;

  constructor(todos: readonly Signo<T>[]) {
    this.#todos = todos;
  }

  /** Todo en su sitio, si algo no lo estaba. */
  ordenar(): readonly Signo<T>[] | null {
    for (const escrito of this.#todos) {
      if (esFormula(escrito)) continue;
      this.#poner(escrito);
      this.#ultimo = escrito;
    }
    const vanDetras = this.#todos.findLastIndex((uno) => !esFormula(uno)) < this.#todos.findIndex(esFormula);
    const esperan = this.#sueltos.some(
      (suelto) => /\p{L}{2}|^\d{1,2}$/u.test(suelto.texto) || this.#empiezaUnaNota(suelto),
    );
    if (!this.#haSubido && !esperan && (vanDetras || !this.#todos.some(esFormula))) return null;
    // El punto de una lista va delante de lo que la empieza, aunque esté resaltado.
    const [marcas, palabras] = [true, false].map((son) =>
      this.#sueltos.filter(({ texto }) => MARCA.test(texto) === son),
    );
    for (const escrito of [...palabras!, ...marcas!]) {
      const hueco = this.#huecoDe(escrito);
      if (hueco === -1) this.#subir(escrito, this.#loDeDebajo(escrito));
      else this.#puestos.splice(hueco, 0, escrito);
    }
    return [...this.#puestos, ...this.#todos.filter(esFormula)];
  }

  #empiezaUnaNota({ texto, fin, y, tam }: Signo<T>): boolean {
    return (
      /^\d+$/.test(texto) &&
      this.#todos.some((otro) => {
        const hueco = otro.x - fin;
        return tam < 0.85 * otro.tam && hueco >= 0 && hueco < 0.5 * tam && otro.y < y && y - otro.y < 0.5 * otro.tam;
      })
    );
  }

  #poner(escrito: Signo<T>): void {
    const seguido = this.#dondeSigue(escrito);
    if (seguido === -1) {
      const debajo = this.#loDeDebajo(escrito);
      const vuelve = debajo !== -1 || this.#haSubido || this.#vuelveEnSuRenglon(escrito) || this.#sigueResaltado();
      if (vuelve && (MARCA.test(escrito.texto) || this.#huecoDe(escrito) !== -1)) {
        this.#sueltos.push(escrito);
        return;
      }
      this.#tanda = new Set();
      this.#subir(escrito, debajo);
    } else this.#puestos.splice(seguido, 0, escrito);
    this.#tanda.add(escrito);
    if (this.#haSubido) this.#colocados.add(escrito);
    this.#anterior = escrito;
    if (!this.#masBajo || escrito.y < this.#masBajo.y) this.#masBajo = escrito;
  }

  /** Las palabras resaltadas de un párrafo se pintan seguidas; la que acaba un renglón puede no tener nada debajo. */
  #sigueResaltado(): boolean {
    return this.#ultimo !== undefined && this.#sueltos.at(-1) === this.#ultimo;
  }

  #vuelveEnSuRenglon(escrito: Signo<T>): boolean {
    const anterior = this.#anterior!;
    return estanALaPar(anterior, escrito) && escrito.fin < anterior.x + 0.3 * escrito.tam;
  }

  #subir(escrito: Signo<T>, debajo: number): void {
    if (debajo !== -1) this.#haSubido = true;
    const detras = this.#haSubido ? this.#detrasDeLoDeEncima(escrito) : -1;
    const sitio = debajo === -1 || this.#acabaSuColumna(escrito, detras, debajo) ? detras : debajo;
    this.#puestos.splice(sitio === -1 ? this.#detrasDeLoDeAlLado(escrito) : sitio, 0, escrito);
  }

  /** Entre lo que tiene encima y lo que tiene debajo, más lejos, va entera la columna de al lado. */
  #acabaSuColumna(escrito: Signo<T>, detras: number, debajo: number): boolean {
    if (detras === -1 || detras >= debajo || celdaDe(escrito) !== undefined) return false;
    const [encima, siguiente] = [this.#puestos[detras - 1]!, this.#puestos[debajo]!];
    return (
      encima.y - escrito.y < escrito.y - siguiente.y &&
      !this.#puestos.slice(detras, debajo).some((otro) => sePisan(otro, escrito))
    );
  }

  /** «3 puntos», a la derecha de una pregunta, no tiene nada suyo ni encima ni debajo. */
  #detrasDeLoDeAlLado(escrito: Signo<T>): number {
    const alLado = (otro: Signo<T>) => estanALaPar(otro, escrito) && otro.fin < escrito.x;
    let sitio = this.#haSubido ? this.#puestos.findLastIndex(alLado) + 1 : 0;
    if (sitio === 0) return this.#puestos.length;
    if (this.#encabezaOtraTarjeta(escrito)) {
      const sigue = this.#puestos.findIndex((otro, i) => i >= sitio && otro.fin > escrito.x);
      return sigue === -1 ? this.#puestos.length : sigue;
    }
    const sigue = (uno: Signo<T>, otro: Signo<T> | undefined) =>
      otro && vanSeguidos(uno, otro) && !/[.:?!]$/.test(uno.texto) && !/^\d+[.)]/.test(otro.texto);
    while (sigue(this.#puestos[sitio - 1]!, this.#puestos[sitio])) sitio += 1;
    return sitio;
  }

  /** Lo suyo se pinta a continuación, debajo y en su misma columna. */
  #encabezaOtraTarjeta(escrito: Signo<T>): boolean {
    const siguiente = this.#todos[this.#todos.indexOf(escrito) + 1];
    return (
      siguiente !== undefined &&
      vaDebajo(siguiente, escrito) &&
      sePisan(siguiente, escrito) &&
      siguiente.x > escrito.x - escrito.tam
    );
  }

  /** Detrás de lo último que se ha pintado, si entre los dos no hay nada de antes. */
  #dondeSigue(escrito: Signo<T>): number {
    const anterior = this.#anterior;
    const acaba = anterior === this.#puestos.at(-1);
    if (!anterior || (acaba && vaDebajo(escrito, this.#masBajo!))) return this.#puestos.length;
    const sigue = estanALaPar(anterior, escrito)
      ? this.#sigueAlLado(anterior, escrito)
      : this.#sigueDebajo(anterior, escrito);
    return sigue ? this.#puestos.lastIndexOf(anterior) + 1 : -1;
  }

  /** Con lo que se ha pintado antes en su renglón: uno muy estirado llega palabra a palabra, como las casillas de una fila. */
  #renglonDe(ultimo: Signo<T>, hueco: number): Signo<T> {
    const suyos = [...this.#tanda].filter((otro) => otro.x < ultimo.x && estanALaPar(otro, ultimo));
    const porSuFin = suyos.toSorted((uno, otro) => otro.fin - uno.fin);
    const x = porSuFin.reduce((desde, otro) => (desde - otro.fin < hueco ? Math.min(desde, otro.x) : desde), ultimo.x);
    return { ...ultimo, x };
  }

  #hayDeAntes(estorba: (otro: Signo<T>) => boolean): boolean {
    return this.#puestos.some((otro) => !this.#tanda.has(otro) && estorba(otro));
  }

  #sigueAlLado(anterior: Signo<T>, escrito: Signo<T>): boolean {
    const sonDeTabla = celdaDe(anterior) !== undefined && celdaDe(escrito) !== undefined;
    // Los puntos de una pregunta o la página de un índice, al otro lado de la hoja, no tienen nada suyo debajo.
    const esElFinal = () => [-1, this.#puestos.lastIndexOf(anterior) + 1].includes(this.#loDeDebajo(escrito));
    return (
      escrito.x > anterior.x &&
      !this.#hayDeAntes((otro) => estanALaPar(otro, escrito) && otro.x > anterior.x && otro.x < escrito.x) &&
      (escrito.x - anterior.fin < 2 * escrito.tam || sonDeTabla || esElFinal())
    );
  }

  #sigueDebajo(anterior: Signo<T>, escrito: Signo<T>): boolean {
    const sonDeTabla = celdaDe(anterior) !== undefined && celdaDe(escrito) !== undefined;
    const { x, fin, tam } = escrito;
    const renglon = this.#renglonDe(anterior, /^(?:\p{Ll}{2}|\()/u.test(escrito.texto) ? Infinity : tam);
    const juntos = { ...escrito, x: Math.min(x, renglon.x), fin: Math.max(fin, renglon.fin) };
    const conSusVecinos = { ...escrito, x: x - tam, fin: fin + tam };
    return (
      vaDebajo(escrito, anterior) &&
      (sePisan(escrito, renglon) || sonDeTabla) &&
      !this.#hayDeAntes((otro) =>
        estanALaPar(otro, escrito)
          ? sePisan(otro, conSusVecinos)
          : vaDebajo(otro, anterior) && vaDebajo(escrito, otro) && sePisan(otro, juntos),
      )
    );
  }

  /** Delante de lo que sigue a su derecha y del primer renglón que tiene debajo. */
  #loDeDebajo(escrito: Signo<T>): number {
    let sitio = this.#puestos.findIndex((otro) => vaDebajo(otro, escrito) && sePisan(otro, escrito));
    const enSuRenglon = this.#puestos.filter((otro) => estanALaPar(otro, escrito));
    const aSuDerecha = enSuRenglon.find((otro) => otro.x > escrito.fin);
    if (sitio === -1) return aSuDerecha ? this.#puestos.indexOf(aSuDerecha) : -1;
    // Lo que hay más a la izquierda, debajo de otra tarjeta de su renglón, es de ella.
    const esOtraTarjeta = (otro: Signo<T>) => otro.fin < escrito.x && this.#colocados.has(otro);
    const hayOtraColumna = enSuRenglon.some(esOtraTarjeta);
    const esDeOtraColumna = (antes: Signo<T>) => hayOtraColumna && esOtraTarjeta(antes);
    // El renglón puede empezar más adentro, o por una palabra que se pinta después.
    const esDelMismo = (antes: Signo<T>, otro: Signo<T>) =>
      estanALaPar(antes, otro) ||
      sonDeUnParrafo(antes, otro) ||
      (enSuRenglon.includes(antes) && antes.x > escrito.fin) ||
      (vaDebajo(antes, escrito) && vaDebajo(otro, antes) && sePisan(antes, otro) && !esDeOtraColumna(antes));
    while (sitio > 0 && esDelMismo(this.#puestos[sitio - 1]!, this.#puestos[sitio]!)) sitio -= 1;
    return sitio;
  }

  /** Junto a qué va lo que deja en su renglón un hueco; entre los dos puede haber una fórmula. */
  #huecoDe(escrito: Signo<T>): number {
    const { x, fin, y, tam } = escrito;
    const renglon = this.#todos
      .filter((otro) =>
        esFormula(otro)
          ? Math.abs(otro.y - y) < 1.2 * tam
          : estanALaPar(otro, escrito) && celdaDe(otro) === celdaDe(escrito),
      )
      .toSorted((uno, otro) => uno.x - otro.x || otro.y - uno.y);
    const suyo = renglon.indexOf(escrito);
    let hasta = x;
    for (const otro of renglon.slice(0, suyo).toReversed()) {
      if (hasta - otro.fin >= HUECO * tam) break;
      const sitio = this.#puestos.indexOf(otro);
      if (sitio !== -1) return sitio + 1;
      hasta = Math.min(hasta, otro.x);
    }
    const cabe = MARCA.test(escrito.texto) ? HUECO_DE_MARCA : HUECO;
    let desde = fin;
    for (const otro of renglon.slice(suyo + 1)) {
      if (otro.x - desde >= cabe * tam) break;
      let sitio = this.#puestos.indexOf(otro);
      // El número de un paso puede ir a media altura de lo que explica.
      while (
        MARCA.test(escrito.texto) &&
        sitio > 0 &&
        sonDeUnParrafo(this.#puestos[sitio - 1]!, this.#puestos[sitio]!)
      ) {
        sitio -= 1;
      }
      if (sitio !== -1) return sitio;
      desde = Math.max(desde, otro.fin);
    }
    // El número de un renglón de un programa puede quedar lejos de lo suyo, que se pinta a continuación.
    const siguiente = this.#todos[this.#todos.indexOf(escrito) + 1];
    const loNumera = MARCA.test(escrito.texto) && siguiente === renglon[suyo + 1];
    return loNumera && siguiente ? this.#puestos.indexOf(siguiente) : -1;
  }

  /**
   * El último párrafo de una tarjeta no tiene nada debajo, y el punto de una lista puede empezar más adentro de lo que mide su
   * título: siguen a lo que tienen encima, si lo que viene detrás está en otro sitio.
   */
  #detrasDeLoDeEncima(escrito: Signo<T>): number {
    const entra = (otro: Signo<T>) => escrito.x >= otro.x && escrito.x - otro.x < SANGRIA * escrito.tam;
    const encima = this.#puestos.filter((otro) => vaDebajo(escrito, otro) && (sePisan(otro, escrito) || entra(otro)));
    if (encima.length === 0) return -1;
    const masBajo = encima.reduce((uno, otro) => (otro.y < uno.y ? otro : uno));
    if (masBajo.y - escrito.y > ENTRE_PARRAFOS * escrito.tam) return -1;
    let sitio = this.#puestos.indexOf(masBajo) + 1;
    while (sitio < this.#puestos.length && estanALaPar(this.#puestos[sitio]!, masBajo)) sitio += 1;
    const siguiente = this.#puestos[sitio];
    return siguiente && (siguiente.y > masBajo.y || vaDebajo(siguiente, escrito)) ? sitio : -1;
  }
}
