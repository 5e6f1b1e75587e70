import type { LineaDePdf } from "./linea.ts";
import { margenDerecho } from "./margen.ts";

const llegaAlBorde = (lineas: readonly LineaDePdf[], linea: LineaDePdf) =>
  margenDerecho(lineas, linea) - linea.fin < 3 * linea.tam;

/** Las de una redacción de dos páginas. Si son menos, bastan unas pocas que lleguen de verdad al margen. */
const FRASES_PARA_SABERLO = 8;
const FRASES_SEGURAS = 3;
/** Lo menos que separa los renglones de un trabajo a doble espacio, en letras. */
const DOBLE = 1.7;

/** Lo que separa los renglones en que se parte cada frase, de menos a más. Dos órdenes seguidas no son una frase. */
const saltosDeFrase = (paginas: readonly (readonly LineaDePdf[])[], soloLlenos = true) =>
  paginas
    .flatMap((lineas) =>
      lineas.flatMap((linea, i) => {
        const siguiente = lineas[i + 1];
        const parteUnaFrase =
          siguiente?.tam === linea.tam &&
          linea.y > siguiente.y &&
          !linea.paso &&
          !(siguiente.paso && siguiente.x > linea.x + linea.tam) && // un ejemplo
          /\p{L}{2}[,-]?$/u.test(linea.texto) &&
          /^\p{Ll}{2}/u.test(siguiente.texto) &&
          (!soloLlenos || llegaAlBorde(lineas, linea));
        return parteUnaFrase ? [{ salto: linea.y - siguiente.y, tam: linea.tam }] : [];
      }),
    )
    .sort((a, b) => a.salto - b.salto);

/** Lo que separa los renglones de un trabajo a doble espacio, donde el hueco no dice que empiece otro párrafo; 0 si van como siempre. */
export function interlineaDoble(paginas: readonly (readonly LineaDePdf[])[]): number {
  const todos = paginas.length > 1 ? saltosDeFrase(paginas, false) : [];
  const saltos = todos.length < FRASES_PARA_SABERLO ? saltosDeFrase(paginas) : todos;
  const medio = saltos[saltos.length >> 1];
  return medio && saltos.length >= FRASES_SEGURAS && medio.salto > DOBLE * medio.tam ? medio.salto : 0;
}

/** Lo más que separa dos renglones de una página, que con una orden pueden ser algo más altos; 0 si hay pocos para saberlo. */
export function entreRenglones(lineas: readonly LineaDePdf[]): number {
  const saltos = saltosDeFrase([lineas]).map(({ salto }) => salto);
  const medio = saltos[saltos.length >> 1]!;
  return saltos.length < FRASES_SEGURAS ? 0 : saltos.findLast((salto) => salto < 1.3 * medio)!;
}

/** La de la página de al lado, si en ésta hay renglones así de juntos: puede ir toda más suelta. */
export function entreRenglonesDeAlLado(lineas: readonly LineaDePdf[], laDeAlLado: readonly LineaDePdf[]): number {
  const salto = entreRenglones(laDeAlLado);
  const vanJuntos = ({ y, tam }: LineaDePdf, siguiente: LineaDePdf | undefined) =>
    siguiente?.tam === tam && y > siguiente.y && y - siguiente.y < 1.05 * salto;
  return lineas.some((linea, i) => vanJuntos(linea, lineas[i + 1])) ? salto : 0;
}

/** Casi ninguna diapositiva llega a tantos; un manual también puede empezar cada página por un título. */
const RENGLONES_DE_DIAPOSITIVA = 20;

/**
 * Lo que enseña hasta dónde llega el texto de una página que lleva poco: la de al lado. Una diapositiva puede ir entre otras tan
 * breves como ella, y entonces lo enseña la primera con frases largas.
 */
export function paginasDeAlLado(
  paginas: readonly (readonly LineaDePdf[])[],
  sonDiapositivas: boolean,
): (i: number) => readonly LineaDePdf[] {
  const breves = paginas.filter(({ length }) => length < RENGLONES_DE_DIAPOSITIVA).length;
  const conFrases =
    (sonDiapositivas && breves > 0.8 * paginas.length && paginas.find((lineas) => entreRenglones(lineas) > 0)) || [];
  return (i) => {
    const vecina = paginas[i - 1] ?? paginas[i + 1] ?? [];
    return vecina === conFrases ? vecina : [...vecina, ...conFrases];
  };
}
