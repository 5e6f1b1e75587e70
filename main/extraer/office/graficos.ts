import { type Paquete, partesRelacionadas } from "./paquete.ts";
import { buscar, leerXml, type Nodo, primero } from "./xml.ts";

/** Los datos de un gráfico, con una serie en cada columna. */
export type TablaDeGrafico = readonly (readonly string[])[];

/**
 * Las barras y las líneas de un gráfico se dibujan con unos datos que no están en la diapositiva ni en el documento, sino en
 * una parte suya. De los puntos de una nube, que no llevan nombre, se dicen las dos coordenadas.
 */
function leerGrafico(xml: string): TablaDeGrafico {
  const series = [...buscar(leerXml(xml), "c:ser")].map((serie) => ({
    nombre: valoresDe(primero(serie, "c:tx")).get(0) ?? "",
    puntos: valoresDe(primero(serie, "c:cat") ?? primero(serie, "c:xVal")),
    valores: valoresDe(primero(serie, "c:val") ?? primero(serie, "c:yVal")),
  }));
  const nombres = new Map(series.flatMap(({ puntos, valores }) => [...(puntos.size > 0 ? puntos : valores)]));
  if (nombres.size === 0) return [];
  const filas = [...nombres.keys()].sort((a, b) => a - b);
  return [
    ["", ...series.map(({ nombre }) => nombre)],
    ...filas.map((i) => [
      series.some(({ puntos }) => puntos.has(i)) ? nombres.get(i)! : `${i + 1}`,
      ...series.map(({ valores }) => valores.get(i) ?? ""),
    ]),
  ];
}

/** Lo escrito en cada punto. De las etiquetas en varios niveles, los de dentro, que vienen primero. */
function valoresDe(nodo: Nodo | undefined): Map<number, string> {
  const valores = new Map<number, string>();
  for (const punto of nodo ? buscar(nodo, "c:pt") : []) {
    const [i, texto] = [Number(punto.atributos.idx), primero(punto, "c:v")?.texto ?? ""];
    const formato = punto.atributos.formatCode ?? primero(nodo!, "c:formatCode")?.texto ?? "";
    if (!valores.has(i)) valores.set(i, escribirValor(texto.trim(), formato));
  }
  return valores;
}

/** Los números vienen como los guarda la hoja de cálculo: «0.30000000000000004», y las fechas contadas en días. */
function escribirValor(texto: string, formato: string): string {
  const numero = Number(texto);
  if (texto === "" || Number.isNaN(numero)) return texto;
  if (/[dy]/i.test(formato) && numero > 0) return new Date((numero - 25_569) * 86_400_000).toISOString().slice(0, 10);
  const redondo = (valor: number) => `${Number(valor.toPrecision(6))}`;
  return formato.includes("%") ? `${redondo(100 * numero)} %` : redondo(numero);
}

const GRAFICO = /<c:chart\s[^>]*r:id="([^"]*)"/g;

/** Los gráficos de una parte del documento, por el nombre con que ella los llama. */
export async function graficosDe(paquete: Paquete, parte: string, xml: string): Promise<Map<string, TablaDeGrafico>> {
  const graficos = new Map<string, TablaDeGrafico>();
  const nombres = [...xml.matchAll(GRAFICO)].map(([, nombre]) => nombre!);
  const partes = nombres.length > 0 ? await partesRelacionadas(paquete, parte) : new Map<string, string>();
  for (const nombre of nombres) {
    const datos = partes.get(nombre);
    if (datos) graficos.set(nombre, leerGrafico((await paquete.leer(datos)).toString()));
  }
  return graficos;
}
