// Lectores de los campos que escribe un modelo. Ninguno falla: lo que falta o viene mal se lee como vacío.

export { objetoDe } from "../../../comun/objetos.ts";

export const textoRecortado = (valor: unknown, maximo = 4000): string =>
  typeof valor === "string" ? valor.trim().slice(0, maximo) : "";

export const listaDe = (valor: unknown): readonly unknown[] => (Array.isArray(valor) ? valor : []);

export const listaDeTextos = (valor: unknown, maximo = 40): string[] =>
  listaDe(valor)
    .map((texto) => textoRecortado(texto, 600))
    .filter(Boolean)
    .slice(0, maximo);

/** Lo que vale de una lista de propuestas y, de cada una que no vale, por qué. */
export function leerPropuestas<T extends object>(lista: unknown, leer: (propuesta: unknown) => T | string) {
  if (!Array.isArray(lista)) return { buenas: [], motivos: ["La respuesta no traía una lista que se pudiera leer."] };
  const leidas = lista.map(leer);
  return {
    buenas: leidas.filter((leida) => typeof leida !== "string"),
    motivos: leidas.filter((leida) => typeof leida === "string"),
  };
}

/** Algunos modelos meten todo el apunte en una valla, y entonces se vería como código. */
export const quitarValla = (texto: string): string =>
  /^```(?:markdown|md)\n([^]*)\n```$/.exec(texto)?.[1]!.trim() ?? texto;

/** Un modelo sólo puede nombrar lo que se le dio a elegir. */
export const idDeLaLista = (valor: unknown, ids: ReadonlySet<number>): number | null =>
  typeof valor === "number" && ids.has(valor) ? valor : null;
