import { type Paquete, partesRelacionadas } from "./paquete.ts";
import { buscar, leerXml, type Nodo } from "./xml.ts";

export interface PuntoDeEsquema {
  readonly texto: string;
  readonly nivel: number;
}

/**
 * Los puntos de un esquema de SmartArt. Su texto no está en la diapositiva ni en el documento, sino en una parte suya, y
 * cuáles cuelgan de cuáles lo dicen sus conexiones.
 */
function leerEsquema(xml: string): PuntoDeEsquema[] {
  const raiz = leerXml(xml);
  const puntos = new Map([...buscar(raiz, "dgm:pt")].map((punto) => [punto.atributos.modelId ?? "", punto]));
  const hijos = Map.groupBy(
    [...buscar(raiz, "dgm:cxn")].filter(({ atributos }) => !atributos.type || atributos.type === "parOf"),
    ({ atributos }) => atributos.srcId ?? "",
  );
  const leidos: PuntoDeEsquema[] = [];
  const bajar = (id: string, nivel: number) => {
    const punto = puntos.get(id);
    puntos.delete(id); // cada uno una vez, aunque las conexiones den vueltas
    const texto = punto ? textoDe(punto) : "";
    if (texto) leidos.push({ texto, nivel });
    const debajo = (hijos.get(id) ?? []).toSorted((a, b) => Number(a.atributos.srcOrd) - Number(b.atributos.srcOrd));
    for (const { atributos } of punto ? debajo : []) {
      bajar(atributos.destId ?? "", texto ? Math.min(4, nivel + 1) : nivel);
    }
  };
  const principio = [...puntos].find(([, { atributos }]) => atributos.type === "doc")?.[0];
  if (principio) bajar(principio, 0);
  return leidos;
}

/** En un renglón, con lo que cuelga de cada punto detrás de él: «Energías (renovables (solar; eólica); fósiles)». */
export const esquemaSeguido = (puntos: readonly PuntoDeEsquema[]): string =>
  puntos
    .map(({ texto, nivel }, i) => {
      const siguiente = puntos[i + 1]?.nivel ?? puntos[0]!.nivel;
      const cierra = ")".repeat(Math.max(0, nivel - siguiente));
      return texto + cierra + (siguiente > nivel ? " (" : i < puntos.length - 1 ? "; " : "");
    })
    .join("");

const textoDe = (punto: Nodo) =>
  [...buscar(punto, "a:p")]
    .map((parrafo) => [...buscar(parrafo, "a:t")].map(({ texto }) => texto).join(""))
    .join(" ")
    .replace(/\s+/g, " ")
    .trim();

const ESQUEMA = /<dgm:relIds\s[^>]*r:dm="([^"]*)"/g;

/** Los esquemas de una parte del documento, por el nombre con que ella los llama. */
export async function esquemasDe(
  paquete: Paquete,
  parte: string,
  xml: string,
): Promise<Map<string, readonly PuntoDeEsquema[]>> {
  const esquemas = new Map<string, readonly PuntoDeEsquema[]>();
  const nombres = [...xml.matchAll(ESQUEMA)].map(([, nombre]) => nombre!);
  const partes = nombres.length > 0 ? await partesRelacionadas(paquete, parte) : new Map<string, string>();
  for (const nombre of nombres) {
    const datos = partes.get(nombre);
    if (datos) esquemas.set(nombre, leerEsquema((await paquete.leer(datos)).toString()));
  }
  return esquemas;
}
