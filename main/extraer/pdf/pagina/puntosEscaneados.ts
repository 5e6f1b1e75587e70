import type { LineaDePdf } from "../renglones/linea.ts";

const PUNTOS_PARA_SABERLO = 3;

/** El reconocimiento de texto toma el «•» de una lista por un cero o por un grado: nada se numera así, «0 La célula», «0 El núcleo». */
export function verPuntosEscaneados(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puntos = lineas.filter(({ texto }) => /^[0°] \p{Lu}/u.test(texto));
  const enColumna = ({ x, tam }: LineaDePdf) => puntos.filter((punto) => Math.abs(punto.x - x) < 0.3 * tam).length;
  return lineas.map((linea) =>
    puntos.length >= PUNTOS_PARA_SABERLO &&
    /^[0°'] \p{Lu}/u.test(linea.texto) &&
    enColumna(linea) >= PUNTOS_PARA_SABERLO
      ? { ...linea, texto: `•${linea.texto.slice(1)}` }
      : linea,
  );
}
