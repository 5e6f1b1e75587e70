import type { LineaDePdf } from "./lineas.ts";

/** Las líneas de una página como se leen, que no siempre es como se pintaron. */
export const enOrden = (lineas: readonly LineaDePdf[]): readonly LineaDePdf[] =>
  subirTitulo(ponerLetras(sacarDelMargen(lineas)));

/** Algunas diapositivas pintan su título detrás de lo demás, aunque está encima de todo y en letra más grande. */
function subirTitulo(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const arriba = lineas.reduce((una, otra, i) => (otra.y > lineas[una]!.y ? i : una), 0);
  const primera = lineas[arriba];
  if (!primera || arriba === 0) return lineas;
  const esSuyo = ({ tam, y }: LineaDePdf, i: number) =>
    i === arriba || (tam === primera.tam && y <= lineas[i - 1]!.y && lineas[i - 1]!.y - y < 1.6 * tam);
  let hasta = arriba;
  while (hasta < lineas.length && esSuyo(lineas[hasta]!, hasta)) hasta += 1;
  const [titulo, resto] = [lineas.slice(arriba, hasta), lineas.toSpliced(arriba, hasta - arriba)];
  const abajo = titulo.at(-1)!.y;
  const vaEncima = resto.every(({ y, tam }) => y + tam / 2 < abajo);
  const destaca = hasta === lineas.length || resto.every(({ tam }) => tam < primera.tam);
  return vaEncima && destaca ? [...titulo, ...resto] : lineas;
}

const estaAntes = (una: LineaDePdf, otra: LineaDePdf): boolean =>
  una.fin <= otra.x && Math.abs(una.y - otra.y) < 0.2 * otra.tam;

const LARGO_DE_RENGLON = 30;

/** Un término al margen se pinta detrás del renglón que tiene al lado; se lee antes que su frase, y no en medio. */
function sacarDelMargen(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const izquierda = Math.min(...lineas.filter(({ texto }) => texto.length > LARGO_DE_RENGLON).map(({ x }) => x));
  const puestas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length; i++) {
    const [linea, termino] = [lineas[i]!, lineas[i + 1]];
    puestas.push(linea);
    if (!termino || !/\p{L}{3}/u.test(termino.texto) || termino.fin > izquierda || !estaAntes(termino, linea)) continue;
    let hasta = i + 1;
    while (hasta < lineas.length && lineas[hasta]!.fin < izquierda) hasta += 1;
    const resto = lineas[hasta];
    const sigueAlLado = resto !== undefined && estaAntes(linea, resto);
    let frase = puestas.length - Number(!(sigueAlLado && FIN_DE_FRASE.test(linea.texto)));
    while (frase > 0 && frase < puestas.length && sigueLaFrase(puestas[frase - 1]!, puestas[frase]!)) frase -= 1;
    const deAntes = puestas[frase - 1];
    if (deAntes) puestas[frase - 1] = { ...deAntes, esDeIndice: true };
    puestas.splice(frase, 0, ...lineas.slice(i + 1, hasta));
    if (sigueAlLado) puestas.push({ ...resto, y: linea.y, alLado: true });
    i = sigueAlLado ? hasta : hasta - 1;
  }
  return puestas;
}

const FIN_DE_FRASE = /[.:!?]$/;

const sigueLaFrase = (anterior: LineaDePdf, { y, tam, alLado }: LineaDePdf): boolean =>
  alLado || (anterior.tam === tam && Math.abs(anterior.y - y) < 1.6 * tam && !FIN_DE_FRASE.test(anterior.texto));

/** La letra de cada opción, en un recuadro a su izquierda, puede pintarse detrás de ella. */
function ponerLetras(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const letras = new Map<number, number>();
  for (const [i, linea] of lineas.entries()) {
    const letra = lineas[i + 1];
    if (!letra || !/^[A-Ha-h]$/.test(letra.texto) || !estaAntes(letra, linea)) continue;
    if (linea.x - letra.fin < 1.5 * linea.tam) letras.set(letra.texto.charCodeAt(0), i);
  }
  const puestas = [...lineas];
  for (const [letra, i] of letras) {
    if (!letras.has(letra - 1) && !letras.has(letra + 1)) continue;
    puestas[i] = { ...lineas[i + 1]!, y: lineas[i]!.y };
    puestas[i + 1] = { ...lineas[i]!, alLado: true };
  }
  return puestas;
}
