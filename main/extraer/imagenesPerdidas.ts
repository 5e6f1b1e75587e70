/** Lo que se escribe en el sitio de una imagen que dice algo, porque lo que ponga en ella no está en el texto. */
export const IMAGEN_SIN_LEER = "[imagen]";

/** De lo que mide un lado del papel, si fuera cuadrado, y de lo que ocupa. */
const LADO_MENOR = 0.064;
const PARTE_DEL_PAPEL = [0.012, 0.9] as const;

/** Una captura, un esquema o una foto: ni un icono ni un botón, ni una raya o el rótulo de un capítulo, ni el fondo. */
export function mideComoUnaFigura(ancho: number, alto: number, papel: number, menor = 1): boolean {
  const parte = (ancho * alto) / papel;
  return (
    Math.min(ancho, alto) > menor * LADO_MENOR * Math.sqrt(papel) &&
    parte > menor ** 2 * PARTE_DEL_PAPEL[0] &&
    parte < PARTE_DEL_PAPEL[1]
  );
}

/** Lo más que ocupa un logotipo, y las páginas o diapositivas que bastan para saber que lo es. */
export const PARTE_DE_UN_LOGOTIPO = 0.1;
export const VECES_DE_UN_LOGOTIPO = 3;

/** La que encabeza cada página o diapositiva es mucho más larga que alta. */
export const LARGO_DE_UNA_FRANJA = 5;
