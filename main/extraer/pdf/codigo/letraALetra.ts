import { esGuionImitado, type Raya } from "../dibujos/trazados.ts";
import { ponerTilde } from "../signos/acentos.ts";
import { DE_COLUMNAS, type Trozo, type TrozoConLetra } from "../trozo.ts";

interface Letra {
  readonly signo: string;
  readonly x: number;
  readonly fin: number;
  readonly y: number;
  readonly tam: number;
}

/** Letras seguidas, o un signo. */
type Palabra = readonly Letra[];

const medir = ({ str, width, transform }: Trozo): Letra => ({
  signo: str,
  x: transform[4]!,
  fin: transform[4]! + width,
  y: transform[5]!,
  tam: Math.hypot(transform[2]!, transform[3]!),
});

/** Lo más que se apartan dos letras de una palabra, que son las de «iii», y lo que se aparta una por redondeo. */
const DENTRO = 0.3;
const APENAS = 0.008;
/** Lo que ocupa una columna, en letras; y cuántas palabras han de decir que lo mismo. */
const ESTRECHA = 0.55;
const ANCHA = 0.75;
const PALABRAS = 3;
const LARGO = 4;

/**
 * LaTeX escribe los programas en columnas, y lo que le sobra a cada palabra lo reparte entre sus letras y sus dos extremos:
 * el lector no sabe cuáles de esos huecos son espacios. Lo dice lo que ocupa una columna, que sale de cualquier palabra.
 */
export class LetraALetra {
  /** La columna de cada tamaño de letra, si se ha visto un programa que vaya así. */
  readonly #columnas = new Map<number, number>();
  readonly #letras = new Set<string>();

  poner<T extends TrozoConLetra>(
    trozos: readonly T[],
    pintadas: readonly Trozo[],
    rayas: readonly Raya[],
  ): readonly T[] {
    const renglones = enRenglones(pintadas, rayas).map(enPalabras);
    this.#medirColumnas(renglones.flat());
    if (this.#columnas.size === 0) return trozos;
    const loSon = renglones.map((palabras) => this.#vaEnColumnas(palabras));
    // Uno que no lo dice hace lo que el de encima o el de debajo.
    const como = (i: number, otro: number) =>
      loSon[otro] && estanJuntos(renglones[i]!, renglones[otro]!) ? true : loSon[i]!;
    for (let i = 1; i < loSon.length; i++) loSon[i] ??= como(i, i - 1);
    for (let i = loSon.length - 2; i >= 0; i--) loSon[i] ??= como(i, i + 1);
    const puestos = new Map<T, readonly T[]>();
    for (const [i, palabras] of renglones.entries()) {
      const columna = this.#columnas.get(tamDe(palabras));
      if (!columna || !loSon[i]) continue;
      const suyos = trozos.filter((trozo) => estaEn(medir(trozo), palabras));
      if (suyos.length === 0 || llevaTexto(palabras)) continue;
      for (const trozo of suyos) {
        puestos.set(trozo, []);
        this.#letras.add(letraDe(trozo));
      }
      puestos.set(suyos[0]!, escribir(suyos, palabras, columna));
    }
    return trozos.flatMap((trozo) => puestos.get(trozo) ?? [trozo]);
  }

  /** Si es de los que van en una frase con la letra de esos programas. */
  vaEnSuLetra(trozo: TrozoConLetra): boolean {
    return this.#letras.has(letraDe(trozo));
  }

  #medirColumnas(palabras: readonly Palabra[]): void {
    const medidas = Map.groupBy(
      palabras.filter((palabra) => esLarga(palabra) && !this.#columnas.has(palabra[0]!.tam)),
      ([letra]) => letra!.tam,
    );
    for (const [tam, suyas] of medidas) {
      const dichas = suyas
        .flatMap((palabra) => {
          const columna = columnaDe(palabra);
          return columna === null ? [] : [{ cual: escrita(palabra), columna }];
        })
        .toSorted((a, b) => a.columna - b.columna);
      const media = dichas[dichas.length >> 1]?.columna ?? 0;
      // En un texto con las letras separadas, cada palabra diría una cosa.
      const iguales = dichas.filter(({ columna }) => Math.abs(columna - media) < APENAS * tam);
      const esDePrograma = media > ESTRECHA * tam && media < ANCHA * tam && iguales.length > dichas.length / 2;
      // En una fórmula, que no aparta sus cifras, «cosx» puede repetirse, y siempre dice lo mismo, como «nmr» y «mnr», o casi,
      // como «ekx» y «eky»; «sin» dice otra cosa.
      const [una = "", ...demas] = new Set(iguales.map(({ cual }) => cual));
      const dicen = demas.some((otra) => !seParecen(una, otra)) || /\d/.test([una, ...demas].join(""));
      const sonBastantes = iguales.length >= PALABRAS && dicen;
      if (esDePrograma && (sonBastantes || suyas.every(esFija))) this.#columnas.set(tam, media);
    }
  }

  /** Si sus palabras están en columnas; `null` si no tiene ninguna que lo diga. */
  #vaEnColumnas(palabras: readonly Palabra[]): boolean | null {
    const columna = this.#columnas.get(tamDe(palabras));
    if (!columna) return false;
    const trasTilde = (i: number) => /[´`¨˜]/.test(palabras[i - 1]?.at(-1)!.signo ?? "");
    const votosDe = (partes: readonly Palabra[]) =>
      partes.flatMap((palabra) => {
        const borde = bordeDe(palabra, columna);
        // El número del renglón no está en ellas.
        const noLoDice = /^(?:\d{1,4}|.)$/u.test(escrita(palabra));
        // Detrás de una coma, a los bordes les toca algo más.
        return noLoDice || Math.abs(borde) < 2 * APENAS * palabra[0]!.tam
          ? []
          : [Math.abs(huecoDe(palabra) / borde - 0.95) < 0.3 && seApartanIgual(palabra, 4 * APENAS)];
      });
    const votos = palabras
      .filter((_, i) => !trasTilde(i))
      .flatMap((palabra) => {
        const [enteros, sinGuiones] = [votosDe(partesDe(palabra, "")), votosDe(partesDe(palabra, "_"))];
        // Un nombre con muchos guiones no pesa más que las demás palabras.
        return sinGuiones.length > 0 && sinGuiones.every(Boolean) ? sinGuiones.slice(0, 1) : enteros;
      });
    if (votos.length > 0) return votos.filter(Boolean).length > votos.length / 2;
    const espacios = palabras.slice(1).map((palabra, i) => espaciosEntre(palabras[i]!, palabra, columna));
    const caben = espacios.every((cuantos) => Math.abs(cuantos - Math.round(cuantos)) < 0.05);
    return espacios.length > 1 && caben ? true : null;
  }
}

const letraDe = (trozo: TrozoConLetra): string => `${trozo.fontName} ${medir(trozo).tam}`;

/** En letra de máquina, una palabra basta para saber lo que ocupa su columna: «t» es tan ancha como «e». */
const esFija = (palabra: Palabra): boolean => {
  const anchos = palabra.map(({ x, fin }) => fin - x);
  const seDistinguen = /[ijl]|[frst].*[abdeghmnopquw]|[abdeghmnopquw].*[frst]/.test(escrita(palabra));
  return seDistinguen && Math.max(...anchos) - Math.min(...anchos) < 0.05;
};

/** «def» también vale en un programa corto; pero no «QUÉ», que puede ser de un título con las letras separadas. */
const esLarga = (palabra: Palabra): boolean => palabra.length >= LARGO || /^\p{Ll}{3}$/u.test(escrita(palabra));

const escrita = (palabra: Palabra): string => palabra.map(({ signo }) => signo).join("");
/** «nmr» y «mnr», que son las mismas letras, o «ekx» y «eky», que casi lo son; pero no «int» y «for», ni «print» e «input». */
function seParecen(una: string, otra: string): boolean {
  const sobran = Array.from(una).filter((letra) => !otra.includes(letra));
  return sobran.length < (una.length < LARGO ? 2 : 1);
}

/** La última de un renglón, sin contar la flecha, más pequeña, que dice que sigue en el de debajo. */
const ultimaDe = (letras: readonly Letra[]): Letra =>
  letras.findLast(({ signo }) => /[!-~]/.test(signo)) ?? letras.at(-1)!;
const tamDe = (palabras: readonly Palabra[]): number => ultimaDe(palabras.map(([letra]) => letra!)).tam;
/** «Universidad de Lille» delante de un correo, que va en letra de máquina y es menor: la frase no está en sus columnas. */
const llevaTexto = (palabras: readonly Palabra[]): boolean =>
  palabras.some((palabra) => esLarga(palabra) && palabra[0]!.tam > 1.1 * tamDe(palabras));
const huecosDe = (palabra: Palabra): number[] => palabra.slice(1).map(({ x }, i) => x - palabra[i]!.fin);

const huecoDe = (palabra: Palabra): number =>
  huecosDe(palabra).reduce((suma, uno) => suma + uno, 0) / (palabra.length - 1);

/** Lo que deja libre a cada lado, que es lo mismo que hay entre sus letras. */
const bordeDe = (palabra: Palabra, columna: number): number =>
  (palabra.length * columna - palabra.reduce((suma, { x, fin }) => suma + fin - x, 0)) / (palabra.length + 1);

const espaciosEntre = (una: Palabra, otra: Palabra, columna: number): number =>
  (otra[0]!.x - una.at(-1)!.fin - bordeDe(una, columna) - bordeDe(otra, columna)) / columna;

/** Con un espacio estrecho en medio, no todas se apartan lo mismo; y la raya de «_» puede ir algo corrida. */
function seApartanIgual(palabra: Palabra, apenas = APENAS): boolean {
  const hueco = huecoDe(palabra);
  const margen = (i: number) => (apenas > APENAS && /_/.test(palabra[i]!.signo + palabra[i + 1]!.signo) ? 0.1 : apenas);
  return huecosDe(palabra).every((uno, i) => Math.abs(uno - hueco) < margen(i) * palabra[0]!.tam);
}

function columnaDe(palabra: Palabra): number | null {
  const { tam, x } = palabra[0]!;
  const hueco = huecoDe(palabra);
  const seSabe = Math.abs(hueco) > APENAS * tam && seApartanIgual(palabra);
  return seSabe ? (palabra.at(-1)!.fin - x + 2 * hueco) / palabra.length : null;
}

/** Como se pintaron. Muchos PDF de LaTeX llevan por guion bajo una raya al pie, que ocupa algo más que ella. */
function enRenglones(pintadas: readonly Trozo[], rayas: readonly Raya[]): readonly (readonly Letra[])[] {
  const renglones: Letra[][] = [];
  for (const letra of pintadas.map(medir)) {
    const anterior = renglones.at(-1)?.at(-1);
    if (anterior && Math.abs(anterior.y - letra.y) < 0.1 && letra.x >= anterior.x) renglones.at(-1)!.push(letra);
    else renglones.push([letra]);
  }
  const cortas = rayas.filter(({ x, fin, arriba, abajo }) => fin - x < 6 && arriba - abajo < 1);
  return renglones.map((renglon) => {
    const { tam, y } = ultimaDe(renglon);
    const guiones = cortas.flatMap((raya) => {
      const { x, fin, abajo } = raya;
      const largo = (fin - x) / tam;
      const esSuya = x > renglon[0]!.x - 2 * tam && fin < renglon.at(-1)!.fin + 2 * tam;
      const esDeLatex = abajo > y - 0.1 && abajo < y + 0.5 && largo > 0.25 && largo < 0.35;
      if (esSuya && esDeLatex) return [{ signo: "_", x: x - 0.06 * tam, fin, y, tam }];
      return esSuya && esGuionImitado(raya, tam, y, pintadas) ? [{ signo: "_", x, fin, y, tam }] : [];
    });
    return guiones.length === 0 ? renglon : [...renglon, ...guiones].toSorted((una, otra) => una.x - otra.x);
  });
}

function enPalabras(letras: readonly Letra[]): readonly Palabra[] {
  const palabras: Letra[][] = [];
  for (const letra of letras) {
    const anterior = palabras.at(-1)?.at(-1);
    const sigue =
      anterior?.tam === letra.tam &&
      [anterior, letra].every(({ signo }) => /[\p{L}\d_]/u.test(signo)) &&
      letra.x - anterior.fin < DENTRO * letra.tam;
    if (sigue) palabras.at(-1)!.push(letra);
    else palabras.push([letra]);
  }
  return palabras;
}

/**
 * Lo que le sobra a «80h» lo reparten el número y la letra cada uno por su lado, y a «sólo», lo que hay entre los acentos. En
 * algunos lenguajes, también lo que hay a cada lado de «_», que entonces va `suelto`.
 */
function partesDe(palabra: Palabra, suelto: string): readonly Palabra[] {
  const partes: Letra[][] = [];
  for (const letra of palabra) {
    const [parte, esCifra] = [partes.at(-1), /\d/.test(letra.signo)];
    const sonSignosSeguidos =
      parte && [parte.at(-1)!, letra].every(({ signo }) => /\w/.test(signo) && signo !== suelto);
    if (sonSignosSeguidos && (esCifra || !/\d/.test(parte[0]!.signo))) parte.push(letra);
    else partes.push([letra]);
  }
  return partes;
}

const estanJuntos = (unas: readonly Palabra[], otras: readonly Palabra[]): boolean => {
  const salto = Math.abs(unas[0]![0]!.y - otras[0]![0]!.y) / tamDe(unas);
  return salto > 0.5 && salto < 2;
};

const estaEn = ({ x, fin, y, tam }: Letra, palabras: readonly Palabra[]): boolean =>
  Math.abs(y - palabras[0]![0]!.y) < 0.1 && x > palabras[0]![0]!.x - tam && fin < palabras.at(-1)!.at(-1)!.fin + tam;

/** El renglón, con los espacios que hay entre sus palabras. El número que lleve delante no está en sus columnas. */
function escribir<T extends TrozoConLetra>(
  suyos: readonly T[],
  palabras: readonly Palabra[],
  columna: number,
): readonly T[] {
  const [primera, ...demas] = palabras;
  const estaNumerado = demas.length > 0 && primera!.every(({ signo }) => /\d/.test(signo));
  const programa = estaNumerado ? demas : palabras;
  let texto = "";
  for (const [i, palabra] of programa.entries()) {
    const anterior = programa[i - 1];
    const letras = escrita(palabra);
    const espacios = anterior ? espaciosEntre(anterior, palabra, columna) : 0;
    const seMontan = anterior !== undefined && palabra[0]!.x < anterior.at(-1)!.fin;
    texto = ponerTilde(texto, letras, seMontan, true) ?? texto + " ".repeat(Math.max(Math.round(espacios), 0)) + letras;
  }
  const x = programa[0]![0]!.x - bordeDe(programa[0]!, columna);
  const [trozo] = suyos as [T];
  // El número puede ir en letra más pequeña.
  const enSuLetra = suyos.find((uno) => medir(uno).tam === programa[0]![0]!.tam) ?? trozo;
  const [a, b, c, d, , y] = enSuLetra.transform as [number, number, number, number, number, number];
  const escrito = {
    ...enSuLetra,
    str: texto,
    width: texto.length * columna,
    transform: [a, b, c, d, x, y],
    fontName: DE_COLUMNAS,
  };
  const numero = escrita(primera!);
  return estaNumerado ? [{ ...trozo, str: numero, width: primera!.at(-1)!.fin - primera![0]!.x }, escrito] : [escrito];
}

/** «i f ( a )», o «p r o c e s s . argv» si las letras de alguna palabra se acercan. */
const LETRA_A_LETRA = /^[!-~]{1,2}(?: [!-~]{1,2}){3,}$|(?<!\S)(?:[a-z] ){5}/i;
/** Lo que ocupa cada una, en letras. Con un espacio de verdad en medio, como en «a b c d», ocupan más. */
const ANCHO = 0.65;
/** Y las siglas de una fórmula de Writer, «D E S_k», algo más. Con nada pegado detrás, «V F V» son tres respuestas. */
const SIGLAS = /^\p{Lu}(?: \p{Lu}){2}$/u;
const ANCHO_DE_SIGLAS = 0.75;

/** «\ l e t \orden»: el nombre de la primera, en la negrita de un programa que va en columnas. */
const ORDEN_SUELTA = /^\\(?: [a-z])+(?: |$)/;
const juntar = (letras: string): string => letras.replaceAll(" ", "");

/**
 * Los rótulos de un dibujo también pueden ir letra a letra. Las de «(pick COORD GEOM G V E F P)» van entre palabras, y en «a. A,
 * U, C y G» cada coma va pegada a la suya.
 */
export const juntarSueltas = <T extends TrozoConLetra>(trozos: readonly T[]): readonly T[] =>
  trozos.map((trozo, i) => {
    const { str, width } = trozo;
    const { fin, tam } = medir(trozo);
    const juntas = str.replace(/\s/g, "");
    const sonSiglas = SIGLAS.test(str) && Math.abs((trozos[i + 1]?.transform[4] ?? Infinity) - fin) < 0.15 * tam;
    const vanSueltas =
      trozo.fontName !== DE_COLUMNAS &&
      (LETRA_A_LETRA.test(str) || sonSiglas) &&
      (str.match(/\S{3,}/g)?.length ?? 0) < 3 &&
      /\p{L} \p{L} \p{L}/u.test(str) &&
      // «C es el» son palabras cortas.
      (str.match(/(?<!\S)\S(?!\S)/g)?.length ?? 0) > (str.match(/\S{2}/g)?.length ?? 0) &&
      !/(?<!\S)\p{L}[.,;)] /u.test(str) &&
      width < (sonSiglas ? ANCHO_DE_SIGLAS : ANCHO) * tam * juntas.length;
    if (vanSueltas) return { ...trozo, str: juntas };
    return ORDEN_SUELTA.test(str) ? { ...trozo, str: str.replace(ORDEN_SUELTA, juntar) } : trozo;
  });
