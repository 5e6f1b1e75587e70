import { MARCA_DE_PAPEL_LISTO } from "../../../comun/papel.ts";

/** Cuando el navegador ya ha pintado lo último que se le dio. */
export const pintado = () =>
  new Promise<void>((seguir) => requestAnimationFrame(() => requestAnimationFrame(() => seguir())));

/** Dice al núcleo, que espera a verlo en el título, que la hoja ya se puede imprimir. */
export async function darPorLista(): Promise<void> {
  await pintado();
  await document.fonts.ready;
  document.title = MARCA_DE_PAPEL_LISTO;
}
