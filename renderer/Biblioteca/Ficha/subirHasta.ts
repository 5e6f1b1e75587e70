import { normalizarTitulo } from "../../../comun/texto/titulos.ts";

/**
 * Deja arriba del todo un título, o el que hace ese número de los que se llaman igual. Dice si ya estaba pintado. Se
 * compara como está escrito: una fórmula, pintada, lleva otras letras.
 */
export function subirHasta(hoja: HTMLElement | null, buscado: string, numero = 0): boolean {
  const titulos = hoja?.querySelectorAll<HTMLElement>("[data-titulo]") ?? [];
  const clave = normalizarTitulo(buscado);
  const titulo = [...titulos].filter(({ dataset }) => normalizarTitulo(dataset.titulo!) === clave)[numero];
  if (!hoja || !titulo) return false;
  hastaQueSeAsiente(() => {
    hoja.scrollTop += titulo.getBoundingClientRect().top - hoja.getBoundingClientRect().top;
  });
  return true;
}

/** Lo que estaba lejos no tiene aún su alto de verdad: mientras se acerca se mueve, y hay que volver a subir hasta ello. */
export function hastaQueSeAsiente(subir: () => void, veces = 8): void {
  subir();
  if (veces > 1) requestAnimationFrame(() => hastaQueSeAsiente(subir, veces - 1));
}
