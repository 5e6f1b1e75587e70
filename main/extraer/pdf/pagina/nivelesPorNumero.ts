import { listarTitulos } from "../../../../comun/texto/titulos.ts";
import { NIVELES } from "./marcadores.ts";

const NUMERO = /^\d+(?:\.\d+)*(?=\.? )/;
const BASTANTES = 3;

/**
 * El número de un título dice más que su letra: «8.6.1» va dentro de «8.6», y con él los que son como él; y «6. Revisión» va al
 * nivel de «5. Proceso», que está justo antes.
 */
export function nivelarPorSuNumero(paginas: readonly string[]): readonly string[] {
  const deCada = paginas.map((texto) =>
    listarTitulos(texto).flatMap(({ titulo, nivel, desde }) => {
      const partes = NUMERO.exec(titulo)?.[0].split(".").map(Number);
      return partes ? [{ nivel, desde, partes, clase: `${nivel} ${partes.length}`, suyo: nivel }] : [];
    }),
  );
  const todos = deCada.flat();
  const niveles = new Map(todos.map(({ partes, nivel }) => [partes.join("."), nivel]));
  const deDentro = new Set(
    todos.flatMap(({ partes, nivel, clase }) => (niveles.get(partes.slice(0, -1).join(".")) === nivel ? [clase] : [])),
  );
  const ultimos = new Map<string, number>();
  for (const titulo of todos) {
    const { partes, nivel, clase } = titulo;
    const [deFuera, suNumero] = [partes.slice(0, -1).join("."), partes.at(-1)!];
    const sigueEn = (otro: number) => ultimos.get(`${deFuera} ${otro}`) === suNumero - 1;
    const porSuClase = deDentro.has(clase) ? Math.min(NIVELES, nivel + 1) : nivel;
    // Los pasos de una receta también van numerados: sólo los que siguen a unos cuantos son de los suyos.
    const deSusHermanos = suNumero > BASTANTES && !sigueEn(porSuClase) ? [1, 2, 3].find(sigueEn) : undefined;
    titulo.suyo = deSusHermanos ?? porSuClase;
    ultimos.set(`${deFuera} ${titulo.suyo}`, suNumero);
  }
  return paginas.map((texto, i) =>
    deCada[i]!.reduceRight(
      (escrito, { nivel, desde, suyo }) => escrito.slice(0, desde) + "#".repeat(suyo) + escrito.slice(desde + nivel),
      texto,
    ),
  );
}
