import { type EstilosDeWord, valor } from "./estilosDeWord.ts";
import { escribirNumero, type FormaDeNumero } from "./numeros.ts";
import { buscar, leerXml, type Nodo, primero } from "./xml.ts";

interface Nivel {
  readonly inicio: number;
  readonly forma: string;
  /** «%1.%2)»: cada % y su cifra son el número de ese nivel. */
  readonly texto: string;
  readonly estilo: string | undefined;
  readonly enCifras: boolean;
  readonly sangria: number;
  /** No vuelve a empezar cuando cambia el nivel de encima. */
  readonly sigue: boolean;
}

const SIN_NIVEL = { forma: "decimal", inicio: 1 };

interface Lista {
  /** Las listas que comparten modelo siguen una misma cuenta, salvo la que manda empezar de nuevo. */
  readonly modelo: string;
  readonly niveles: readonly Nivel[];
  readonly empiezaDeNuevo: ReadonlyMap<number, number>;
}

/** Por dónde va cada nivel de una lista. */
type Cuenta = readonly (number | undefined)[];

export const VINETA = "-";

const FORMAS: Readonly<Record<string, readonly [FormaDeNumero, boolean?]>> = {
  lowerLetter: ["letras"],
  upperLetter: ["letras", true],
  lowerRoman: ["romanos"],
  upperRoman: ["romanos", true],
};

/**
 * El número con que Word enseña cada párrafo de una lista. No está escrito en el documento: sale de contar, con las
 * reglas de su parte de numeración.
 */
export class NumeracionDeWord {
  readonly #listas: ReadonlyMap<string, Lista>;
  readonly #estilos: EstilosDeWord;
  readonly #cuentas = new Map<string, Cuenta>();
  readonly #empezadas = new Set<string>();

  constructor(xml: string, estilos: EstilosDeWord) {
    this.#estilos = estilos;
    this.#listas = leerListas(xml, estilos);
  }

  /** El siguiente número, una viñeta o nada. `lista` y `nivel` son los que diga el párrafo; el resto lo dice su estilo. */
  siguiente(idDelEstilo: string | undefined, lista: string | undefined, nivel: string | undefined): string | null {
    const estilo = this.#estilos.get(idDelEstilo ?? "");
    const id = lista ?? estilo?.lista ?? "";
    const suya = this.#listas.get(id);
    if (!suya) return null;
    const deSuEstilo = suya.niveles.findIndex((uno) => uno?.estilo !== undefined && uno.estilo === idDelEstilo);
    const cual = nivel ? Number(nivel) : deSuEstilo === -1 ? (estilo?.nivelDeLista ?? 0) : deSuEstilo;
    const { forma, texto } = suya.niveles[cual] ?? {};
    if (forma === undefined || texto === undefined) return null;
    // El segundo párrafo de un punto puede llevar una viñeta en blanco.
    if (forma === "bullet") return texto.trim() && VINETA;
    return escribirEtiqueta(suya.niveles, cual, this.#contar(id, suya, cual));
  }

  /** Lo que entra el primer nivel de una lista. */
  sangriaDe(lista: string): number {
    return this.#listas.get(lista)?.niveles[0]?.sangria ?? 0;
  }

  #contar(id: string, { modelo, niveles, empiezaDeNuevo }: Lista, nivel: number): Cuenta {
    const cuenta = this.#cuentas.get(modelo) ?? [];
    const clave = `${id} ${nivel}`;
    const manda = this.#empezadas.has(clave) ? undefined : empiezaDeNuevo.get(nivel);
    this.#empezadas.add(clave);
    const anterior = cuenta[nivel];
    const { inicio } = niveles[nivel]!;
    // El que empieza por un apartado de dentro da por contados los de fuera: detrás de «1.1.1» va «1.2».
    const nueva = niveles.map((uno, i) => (i < nivel ? (cuenta[i] ?? uno.inicio) : uno.sigue ? cuenta[i] : undefined));
    nueva[nivel] = manda ?? (anterior === undefined ? inicio : anterior + 1);
    this.#cuentas.set(modelo, nueva);
    return nueva;
  }
}

function escribirEtiqueta(niveles: readonly Nivel[], nivel: number, cuenta: Cuenta): string {
  const { texto, enCifras } = niveles[nivel]!;
  return texto
    .replace(/%(\d)(\.?)/g, (_, cifra: string, punto: string) => {
      const { forma, inicio } = niveles[Number(cifra) - 1] ?? SIN_NIVEL;
      const numero = cuenta[Number(cifra) - 1] ?? inicio;
      if (forma === "none") return ""; // y el punto que lo separaría del siguiente
      const [escrita, enMayusculas] = (enCifras ? undefined : FORMAS[forma]) ?? ["cifras" as const];
      return escribirNumero(numero, escrita, enMayusculas) + (forma === "ordinal" ? "º" : "") + punto;
    })
    .trim();
}

function leerListas(xml: string, estilos: EstilosDeWord): Map<string, Lista> {
  const raiz = leerXml(xml);
  const modelos = new Map([...buscar(raiz, "w:abstractNum")].map((uno) => [uno.atributos["w:abstractNumId"], uno]));
  const numeros = new Map([...buscar(raiz, "w:num")].map((uno) => [uno.atributos["w:numId"], uno]));
  const modeloDe = (numero: Nodo | undefined, saltos = 0): Nodo | undefined => {
    const modelo = modelos.get(valor(numero, "w:abstractNumId"));
    const enlazado = valor(modelo, "w:numStyleLink");
    if (!enlazado || saltos > 9) return modelo;
    return modeloDe(numeros.get(estilos.get(enlazado)?.lista), saltos + 1);
  };
  const listas = new Map<string, Lista>();
  for (const [id, numero] of numeros) {
    const modelo = modeloDe(numero);
    if (!id || !modelo) continue;
    const cambios = [...buscar(numero, "w:lvlOverride")];
    const niveles = leerNiveles(modelo);
    for (const cambio of cambios) Object.assign(niveles, leerNiveles(cambio));
    const empiezaDeNuevo = new Map(
      cambios.flatMap((cambio) => {
        const inicio = valor(cambio, "w:startOverride");
        return inicio === undefined ? [] : [[Number(cambio.atributos["w:ilvl"] ?? 0), Number(inicio)] as const];
      }),
    );
    listas.set(id, { modelo: modelo.atributos["w:abstractNumId"]!, niveles, empiezaDeNuevo });
  }
  return listas;
}

function leerNiveles(nodo: Nodo): Nivel[] {
  const niveles: Nivel[] = [];
  for (const nivel of buscar(nodo, "w:lvl")) {
    const sangrias = primero(nivel, "w:ind")?.atributos;
    niveles[Number(nivel.atributos["w:ilvl"] ?? 0)] = {
      inicio: Number(valor(nivel, "w:start") ?? 0),
      forma: valor(nivel, "w:numFmt") ?? "decimal",
      texto: valor(nivel, "w:lvlText") ?? "",
      estilo: valor(nivel, "w:pStyle"),
      enCifras: primero(nivel, "w:isLgl") !== undefined,
      sangria: Number(sangrias?.["w:left"] ?? sangrias?.["w:start"] ?? 0),
      sigue: valor(nivel, "w:lvlRestart") === "0",
    };
  }
  return niveles;
}
