import { buscar, leerXml, type Nodo, primero } from "./xml.ts";

/** Lo que un estilo de párrafo dice de los suyos, con lo que hereda. */
export interface EstiloDeWord {
  readonly nombre: string;
  /** De 1 a 9 si es de título, se llame como se llame. */
  readonly titulo?: number;
  readonly lista?: string;
  readonly nivelDeLista?: number;
  readonly letra?: string;
  /** En negrita y pegado al párrafo que le sigue. */
  readonly esRotulo?: boolean;
}

export type EstilosDeWord = ReadonlyMap<string, EstiloDeWord>;

export const valor = (nodo: Nodo | undefined, nombre: string): string | undefined =>
  nodo && primero(nodo, nombre)?.atributos["w:val"];

export function leerEstilos(xml: string): EstilosDeWord {
  const nodos = new Map([...buscar(leerXml(xml), "w:style")].map((nodo) => [nodo.atributos["w:styleId"] ?? "", nodo]));
  const estilos = new Map<string, EstiloDeWord>();
  const resolver = (id: string, herederos: readonly string[]): EstiloDeWord | undefined => {
    const nodo = nodos.get(id);
    const hecho = estilos.get(id);
    if (hecho || !nodo || herederos.includes(id)) return hecho;
    const base = resolver(valor(nodo, "w:basedOn") ?? "", [...herederos, id]);
    const estilo = { ...base, ...leerEstilo(nodo) };
    estilos.set(id, estilo);
    return estilo;
  };
  for (const id of nodos.keys()) resolver(id, []);
  return estilos;
}

const esSi = (nodo: Nodo, nombre: string): boolean =>
  primero(nodo, nombre) !== undefined && !/^(?:0|false|off)$/.test(valor(nodo, nombre) ?? "");

function leerEstilo(nodo: Nodo): EstiloDeWord {
  const titulo = valor(nodo, "w:outlineLvl");
  const lista = valor(nodo, "w:numId");
  const nivel = valor(nodo, "w:ilvl");
  const letra = primero(nodo, "w:rFonts")?.atributos["w:ascii"];
  return {
    nombre: valor(nodo, "w:name") ?? "",
    ...(titulo !== undefined && { titulo: Number(titulo) + 1 }),
    ...(lista !== undefined && { lista }),
    ...(nivel !== undefined && { nivelDeLista: Number(nivel) }),
    ...(letra && { letra }),
    ...(primero(nodo, "w:b") && { esRotulo: esSi(nodo, "w:b") && esSi(nodo, "w:keepNext") }),
  };
}
