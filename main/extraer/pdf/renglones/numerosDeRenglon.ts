import type { LineaDePdf } from "./lineas.ts";

/** Un texto para comentar los lleva de cinco en cinco; un artículo en revisión, en letra pequeña, todos. */
const DE_CINCO_EN_CINCO = 3;
const TODOS = 8;
/** Tantos seguidos pueden ir a su paso, sin mirar a qué altura cae cada renglón. Los de una lista van con lo suyo. */
const TODO_EL_PAPEL = 20;
const LARGO_DE_RENGLON = 30;

/** Una página sin los números que cuentan sus renglones en el margen, que caerían en medio de las frases. */
export function quitarNumerosDeRenglon(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const numeros = lineas.filter(({ texto }) => /^\d{1,4}$/.test(texto));
  if (numeros.length < DE_CINCO_EN_CINCO) return lineas;
  const texto = lineas.filter((linea) => linea.texto.length > LARGO_DE_RENGLON);
  const izquierda = Math.min(...texto.map(({ x }) => x));
  const derecha = Math.max(...texto.map(({ fin }) => fin));
  const alMargen = [numeros.filter(({ fin }) => fin < izquierda), numeros.filter(({ x }) => x > derecha)].find((unos) =>
    cuentanRenglones(unos, texto),
  );
  if (!alMargen) return lineas;
  const sobran = new Set(alMargen);
  return lineas.filter((linea) => !sobran.has(linea));
}

function cuentanRenglones(numeros: readonly LineaDePdf[], texto: readonly LineaDePdf[]): boolean {
  const deArribaAbajo = numeros.toSorted((a, b) => b.y - a.y);
  const saltos = new Set(
    deArribaAbajo.slice(1).map((linea, i) => Number(linea.texto) - Number(deArribaAbajo[i]!.texto)),
  );
  const [salto] = saltos;
  if (saltos.size !== 1) return false;
  const suyos = numeros.map(({ y, tam }) => texto.find((linea) => Math.abs(linea.y - y) < tam));
  const conTexto = suyos.filter(Boolean).length / numeros.length;
  if (salto === 5) {
    return (
      conTexto >= 0.7 && numeros.length >= DE_CINCO_EN_CINCO && numeros.every((linea) => Number(linea.texto) % 5 === 0)
    );
  }
  if (salto !== 1 || numeros.length < TODOS) return false;
  // Con la letra del texto, cada uno puede ser el de un ejercicio.
  const enPequeno = numeros.every((linea, i) => linea.tam < 0.8 * (suyos[i]?.tam ?? 99));
  const aSuAltura = numeros.filter((linea, i) => Math.abs(linea.y - (suyos[i]?.y ?? 0)) < 0.1 * linea.tam);
  return (enPequeno && conTexto >= 0.7) || (numeros.length >= TODO_EL_PAPEL && aSuAltura.length < 0.7 * numeros.length);
}
