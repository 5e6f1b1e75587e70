import { join } from "node:path";
import { Anfitrion, CARPETA_DE_LA_INTERFAZ, elegirCarpetaDeDatos, tomarTurno } from "./anfitrion/index.ts";
import { abrirBase, cerrarBase } from "./datos/index.ts";
import { apuntarPagina } from "./nucleo/avisos.ts";
import { atenderPeticion } from "./nucleo/canales.ts";
import { atenderMensaje } from "./nucleo/ventana.ts";
import { REGISTRADORES } from "./registradores.ts";

const carpeta = elegirCarpetaDeDatos();
const soltarTurno = await tomarTurno(carpeta, () => void anfitrion?.ventana?.traerAlFrente());
if (!soltarTurno) process.exit(0);
let anfitrion: Anfitrion | undefined;

abrirBase(carpeta);
for (const registrar of REGISTRADORES) registrar();
anfitrion = new Anfitrion(
  {
    interfaz: process.env["ORVELA_INTERFAZ"] ?? CARPETA_DE_LA_INTERFAZ,
    servirGrabacion: async () => new Response(null, { status: 404 }),
    entorno: { controlesVentanaPropios: false, alturaBarraTitulo: 46, teclaComando: "Ctrl", musicaDisponible: false },
    atenderPeticion,
    atenderMensaje,
    abrirFuera: () => {},
  },
  join(carpeta, "navegador"),
);
anfitrion.once("ventana-cerrada", () => {
  cerrarBase();
  process.exit(0);
});
apuntarPagina(await anfitrion.abrirVentana());
console.log(`[ORVELA] abierta en ${Math.round(performance.now())} ms`);
