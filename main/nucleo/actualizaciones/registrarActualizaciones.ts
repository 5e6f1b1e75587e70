import { join } from "node:path";
import { actualizaciones, type ResultadoDeActualizar } from "../../../bridge/contrato/actualizaciones.ts";
import { DIRECCIONES_DE_ACTUALIZACION, IDENTIDAD } from "../../../comun/identidad.ts";
import { abrirConElSistema, EN_DESARROLLO, obtenerAnfitrion } from "../../anfitrion/index.ts";
import { escribirAjuste, leerAjuste, obtenerCarpetaDeDatos } from "../../datos/index.ts";
import { avisarATodas } from "../avisos.ts";
import { registrarCanal } from "../canales.ts";
import { plataforma } from "../plataforma/plataforma.ts";
import { Actualizador } from "./actualizador.ts";
import { Instalador } from "./instalador.ts";
import { traerElParte } from "./servidor.ts";

const { configuradas, pagina, parte } = DIRECCIONES_DE_ACTUALIZACION;

let instalador: Instalador | null = null;
let actualizador: Actualizador | null = null;

function obtenerActualizador(): Actualizador {
  if (actualizador) return actualizador;
  const { seActualizaSola: seInstalaSola } = plataforma();
  if (configuradas && seInstalaSola) instalador = new Instalador(parte, join(obtenerCarpetaDeDatos(), "version-nueva"));
  actualizador = new Actualizador({
    version: IDENTIDAD.version,
    empaquetada: !EN_DESARROLLO,
    seInstalaSola,
    traerElParte: configuradas ? () => traerElParte(parte) : null,
    instalador,
    ajustes: { leer: leerAjuste, escribir: escribirAjuste },
    emitir: (estado) => void avisarATodas(actualizaciones.alCambiar, estado),
    cerrarORVELA: () => void obtenerAnfitrion().ventana?.cerrar(),
  });
  return actualizador;
}

export function registrarActualizaciones(): void {
  const conEstado = (texto: string): ResultadoDeActualizar => ({ estado: obtenerActualizador().estado, texto });
  registrarCanal(actualizaciones.estado, () => obtenerActualizador().estado);
  registrarCanal(actualizaciones.comprobar, async () => conEstado(await obtenerActualizador().comprobar()));
  registrarCanal(actualizaciones.descargar, async () => conEstado(await obtenerActualizador().descargar()));
  registrarCanal(actualizaciones.instalar, () => conEstado(obtenerActualizador().instalar()));
  registrarCanal(actualizaciones.abrirLaPagina, async () => {
    if (configuradas) await abrirConElSistema(pagina);
  });
  registrarCanal(actualizaciones.compruebaSola, (_emisor, encendida) =>
    obtenerActualizador().ponerCompruebaSola(encendida),
  );
}

/** Uno de los servicios que se ponen en marcha al arrancar; nadie lo espera. */
export async function comprobarAlArrancar(): Promise<void> {
  const suyo = obtenerActualizador();
  await instalador?.recoger().catch(() => {}); // en Windows puede estar todavía terminando
  const texto = await suyo.alArrancar();
  if (texto) console.log(`[actualizador] ${texto}`);
}

/** Último paso de la salida: pone en marcha el instalador de lo que se haya descargado. */
export const instalarAlSalir = async (): Promise<void> => instalador?.instalarAlSalir();
