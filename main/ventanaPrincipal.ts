import { hayPantalla, obtenerAnfitrion } from "./anfitrion/index.ts";
import { estaAbiertaLaBase, obtenerCarpetaDeDatos } from "./datos/index.ts";
import { cerrarLoPendienteEnIngles } from "./ingles/index.ts";
import { apuntarPagina, bloquearApp, recargarBloqueada } from "./nucleo/index.ts";
import { darPasos, type Paso } from "./pasos.ts";
import { apuntarApertura } from "./rendimiento.ts";
import { salir } from "./salida.ts";

/** Lo que se recoge cuando se cierra la ventana, con los datos todavía abiertos. */
const AL_CERRARSE: readonly Paso[] = [{ hacer: bloquearApp, siFalla: "[bloqueo] al cerrar la ventana:" }];

let yaHuboVentana = false;
let abriendo: Promise<void> | undefined;

export function abrirVentanaPrincipal(): Promise<void> {
  yaHuboVentana = true;
  return (abriendo ??= abrir().finally(() => (abriendo = undefined)));
}

async function abrir(): Promise<void> {
  if (!hayPantalla()) return console.log("[ventana] no hay pantalla: ORVELA sigue en marcha, pero sin ventana");
  const ventana = await obtenerAnfitrion().abrirVentana();
  if (!ventana) return despedir();
  apuntarPagina(ventana);
  ventana.once("pintada", () => apuntarApertura(obtenerCarpetaDeDatos()));
  ventana.on("carga", () => void dejarElIngles("recargar")); // también al bloquear
  ventana.on("caida", () => void dejarElIngles("caerse"));
  ventana.once("cerrada", () => void despedir());
  await ventana.cargar("/index.html").catch((fallo: unknown) => {
    if (ventana.viva) throw fallo; // si no, es que la han cerrado sin esperar a verla
  });
}

/** Lo contestado en inglés se comprueba en la práctica que se está viendo: si deja de verse, se queda sin comprobar. */
async function dejarElIngles(alQue: "recargar" | "caerse" | "cerrar"): Promise<void> {
  const cerrar: Paso = { hacer: () => cerrarLoPendienteEnIngles(), siFalla: `[ingles] al ${alQue} la ventana:` };
  if (estaAbiertaLaBase()) await darPasos([cerrar]);
}

async function despedir(): Promise<void> {
  await dejarElIngles("cerrar");
  if (estaAbiertaLaBase()) await darPasos(AL_CERRARSE);
  await salir(); // sin ventana no quedaría ni un icono desde el que volver a ella
}

/** Han vuelto a abrir ORVELA: se les enseña la que ya está en marcha. Si aún está arrancando, la ventana ya vendrá. */
export function traerVentana(): void {
  if (!yaHuboVentana || abriendo) return;
  const { ventana } = obtenerAnfitrion();
  const traida = ventana ? ventana.traerAlFrente() : abrirVentanaPrincipal();
  traida.catch((fallo: unknown) => console.error("[ventana] no se ha podido traer al frente:", fallo));
}

/** Al bloquear, la interfaz empieza de nuevo por su pantalla de bloqueo. */
export function recargarVentana(): void {
  const { ventana } = obtenerAnfitrion();
  if (ventana) void recargarBloqueada(ventana);
}
