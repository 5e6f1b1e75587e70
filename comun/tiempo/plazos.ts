/**
 * Un plazo que sólo corre con el ordenador despierto. En Windows y en un Mac el reloj sigue con la tapa cerrada, y al
 * abrirla todo lo que estuviera en marcha habría llegado tarde. Devuelve cómo dejar de contarlo.
 */
export function ponerPlazo(milisegundos: number, alAcabar: () => void): () => void {
  const paso = Math.min(1000, milisegundos);
  let faltan = milisegundos;
  const reloj = setInterval(() => {
    faltan -= paso;
    if (faltan > 0) return;
    clearInterval(reloj);
    alAcabar();
  }, paso);
  return () => clearInterval(reloj);
}
