/** Algo que hay que preguntarle al estudiante y no a la interfaz, porque de la respuesta depende qué se trae de fuera. */
export interface Pregunta {
  readonly titulo: string;
  readonly mensaje: string;
  readonly detalle: string;
  readonly si: string;
  /** Es lo que se contesta sin querer: con Intro, con Escape o cerrando la ventana. */
  readonly no: string;
}

/**
 * Corre en el mundo privado de la página. Los guiones de la interfaz ven el diálogo pero no lo pueden contestar: sólo
 * cuentan las pulsaciones que vienen de una mano.
 */
export const PREGUNTAR = `({ titulo, mensaje, detalle, si, no }) => new Promise((contestar) => {
  const crear = (etiqueta, estilo, ...dentro) => {
    const elemento = document.createElement(etiqueta);
    elemento.style.cssText = estilo;
    elemento.append(...dentro);
    return elemento;
  };
  const boton = (texto, estilo) => {
    const elemento = crear("button", "height: 2.5rem; padding: 0 1rem; border-radius: var(--radio-md);" + estilo, texto);
    elemento.type = "button";
    elemento.onclick = (suceso) => suceso.isTrusted && acabar(elemento === aceptar);
    return elemento;
  };
  const aceptar = boton(si, "border: 1px solid var(--borde-control)");
  const negar = boton(no, "background: var(--accion); color: var(--accion-contraste)");
  const dialogo = crear(
    "dialog",
    "width: min(34rem, 92vw); max-height: 86vh; margin: auto; padding: var(--esp-32); overflow: auto; border: 0;" +
      "border-radius: var(--radio-dialogo); background: var(--losa); color: var(--texto); box-shadow: 0 1rem 4rem #0006",
    crear("p", "color: var(--texto-2)", titulo),
    crear("h2", "margin: var(--esp-4) 0 var(--esp-16); font-size: var(--tam-dialogo)", mensaje),
    crear("p", "white-space: pre-wrap; overflow-wrap: anywhere; line-height: 1.5", detalle),
    crear("div", "display: flex; justify-content: flex-end; gap: var(--esp-8); margin-top: var(--esp-24)", aceptar, negar),
  );
  dialogo.setAttribute("aria-label", titulo + ". " + mensaje);

  // Mientras está abierto, las teclas son suyas: un diálogo de debajo las usaría para cerrarse o llevarse el foco.
  const quedarse = (suceso) => suceso.stopImmediatePropagation();
  const acabar = (respuesta) => {
    removeEventListener("keydown", quedarse, true);
    dialogo.remove();
    contestar(respuesta);
  };
  addEventListener("keydown", quedarse, true);
  dialogo.oncancel = () => acabar(false);
  document.body.append(dialogo);
  dialogo.showModal();
  negar.focus();
})`;
