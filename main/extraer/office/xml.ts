import { SaxesParser } from "saxes";

export interface Nodo {
  readonly nombre: string;
  readonly atributos: Readonly<Record<string, string>>;
  readonly hijos: Nodo[];
  texto: string;
}

/** Las partes de un documento caben en memoria: su tamaño se mira antes de descomprimirlas. */
export function leerXml(xml: string): Nodo {
  const raiz: Nodo = { nombre: "", atributos: {}, hijos: [], texto: "" };
  const abiertos = [raiz];
  const lector = new SaxesParser();
  lector.on("opentag", ({ name, attributes }) => {
    const nodo: Nodo = { nombre: name, atributos: attributes, hijos: [], texto: "" };
    abiertos.at(-1)!.hijos.push(nodo);
    abiertos.push(nodo);
  });
  lector.on("text", (texto) => void (abiertos.at(-1)!.texto += texto));
  lector.on("closetag", () => void abiertos.pop());
  lector.on("error", (fallo) => {
    throw fallo;
  });
  lector.write(xml).close();
  return raiz;
}

/** Los descendientes con alguno de esos nombres, en su orden, sin buscar dentro de los que encuentra. */
export function* buscar(nodo: Nodo, ...nombres: readonly string[]): Generator<Nodo> {
  for (const hijo of nodo.hijos) {
    if (nombres.includes(hijo.nombre)) yield hijo;
    // La alternativa para programas antiguos repite lo mismo.
    else if (hijo.nombre !== "mc:Fallback") yield* buscar(hijo, ...nombres);
  }
}

export const primero = (nodo: Nodo, nombre: string): Nodo | undefined => buscar(nodo, nombre).next().value ?? undefined;

/** Sólo lo que pone, con cada párrafo en su renglón. */
export const textoSeguidoDe = (xml: string): string => xml.replace(/<\/[aw]:p>/g, "\n").replace(/<[^>]*>/g, "");

const ENTIDADES: Readonly<Record<string, string>> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;" };
export const escaparXml = (texto: string): string => texto.replace(/[&<>"]/g, (signo) => ENTIDADES[signo]!);
