const ESPERA_DEL_MAPA = 25_000;
const CADA_CUANTO = 120;

/** Dice si el mapa ha llegado a dibujarse, o a fallar enseñando su texto, antes de que se acabe la espera. */
export async function esperarMapa(): Promise<boolean> {
  const limite = performance.now() + ESPERA_DEL_MAPA;
  while (performance.now() < limite) {
    const zona = document.querySelector(".papel-mapa");
    // En el texto del esquema, que va debajo, el signo de una raíz también es un dibujo.
    if (zona?.querySelector("[role=region] svg > *") || zona?.querySelector("[data-mapa-fallido]")) return true;
    await new Promise((seguir) => setTimeout(seguir, CADA_CUANTO));
  }
  return false;
}
