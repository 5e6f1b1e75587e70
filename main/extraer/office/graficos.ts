import { type Paquete, partesRelacionadas } from "./paquete.ts";
import { buscar, leerXml, type Nodo, primero } from "./xml.ts";

export interface Grafico {
  /** Lo que pone encima y en el eje de los valores: sin ello no se sabe qué miden. */
  readonly titulo: string;
  /** Sus datos, con una serie en cada columna. */
  readonly filas: readonly (readonly string[])[];
}

/**
 * Las barras y las líneas de un gráfico se dibujan con unos datos que no están en la diapositiva ni en el documento, sino en
 * una parte suya. De los puntos de una nube, que no llevan nombre, se dicen las dos coordenadas.
 */
function leerGrafico(xml: string): Grafico {
  const grafico = leerXml(xml);
  const series = [...buscar(grafico, "c:ser")].map((serie) => ({
    nombre: valoresDe(primero(serie, "c:tx")).get(0) ?? "",
    puntos: valoresDe(primero(serie, "c:cat") ?? primero(serie, "c:xVal")),
    valores: valoresDe(primero(serie, "c:val") ?? primero(serie, "c:yVal")),
  }));
  const nombres = new Map(series.flatMap(({ puntos, valores }) => [...(puntos.size > 0 ? puntos : valores)]));
  const { titulo, deLosPuntos } = titulosDe(grafico);
  if (nombres.size === 0) return { titulo, filas: [] };
  const filas = [...nombres.keys()].sort((a, b) => a - b);
  return {
    titulo,
    filas: [
      [deLosPuntos, ...series.map(({ nombre }) => nombre)],
      ...filas.map((i) => [
        series.some(({ puntos }) => puntos.has(i)) ? nombres.get(i)! : `${i + 1}`,
        ...series.map(({ valores }) => valores.get(i) ?? ""),
      ]),
    ],
  };
}

/** El suyo y los de sus ejes; los dos de una nube son de valores, y el primero, el de sus puntos. */
function titulosDe(grafico: Nodo) {
  const ejes = [...buscar(grafico, "c:catAx", "c:dateAx", "c:valAx")];
  const primerEje = ejes.find(({ nombre }) => nombre !== "c:valAx") ?? ejes[0];
  const escritoEn = (nodo: Nodo | undefined) => {
    const titulo = nodo?.hijos.find(({ nombre }) => nombre === "c:title");
    const renglones = titulo ? [...buscar(titulo, "a:p", "c:v")] : [];
    const texto = renglones.map((renglon) => renglon.texto + [...buscar(renglon, "a:t")].map((t) => t.texto).join(""));
    return texto.join(" ").replace(/\s+/g, " ").trim();
  };
  const deValores = escritoEn(ejes.find((eje) => eje !== primerEje));
  const suyo = escritoEn(primero(grafico, "c:chart"));
  return {
    titulo: suyo && deValores ? `${suyo} (${deValores})` : suyo || deValores,
    deLosPuntos: escritoEn(primerEje),
  };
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
export async function graficosDe(paquete: Paquete, parte: string, xml: string): Promise<Map<string, Grafico>> {
  const graficos = new Map<string, Grafico>();
  const nombres = [...xml.matchAll(GRAFICO)].map(([, nombre]) => nombre!);
  const partes = nombres.length > 0 ? await partesRelacionadas(paquete, parte) : new Map<string, string>();
  for (const nombre of nombres) {
    const datos = partes.get(nombre);
    if (datos) graficos.set(nombre, leerGrafico((await paquete.leer(datos)).toString()));
  }
  return graficos;
}
