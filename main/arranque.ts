import { join } from "node:path";
import { IDENTIDAD } from "../comun/identidad.ts";
import { textoDeErrorConDetalle } from "../comun/textosDeError.ts";
import {
  abrirConElSistema,
  alPedirReinicio,
  elegirCarpetaDeDatos,
  explicarFallo,
  obtenerAnfitrion,
} from "./anfitrion/index.ts";
import { servirGrabacion } from "./biblioteca/index.ts";
import { arrancarServicios, ponerServicios } from "./custodia/index.ts";
import { abrirBase, listarCopiasConDatos } from "./datos/index.ts";
import { marcarConversacionesDelDiario } from "./diario/index.ts";
import { vigilarEnergia } from "./energia.ts";
import { leerAparteLoQueTarda } from "./leerAparte.ts";
import {
  alBloquear,
  atenderMensaje,
  atenderPeticion,
  comprobarAlArrancar,
  fotoDePerfil,
  fotoDePortada,
  iniciarBloqueo,
  plataforma,
} from "./nucleo/index.ts";
import { revisarNivelAlArrancar } from "./ingles/index.ts";
import { darPasos, type Paso } from "./pasos.ts";
import { AL_RECOGER, AL_RECOGER_LO_DE_ANTES } from "./recogida.ts";
import { REGISTRADORES } from "./registradores.ts";
import { marcarArranque } from "./rendimiento.ts";
import { estaSaliendo, reiniciar, salir } from "./salida.ts";
import { SERVICIOS } from "./servicios.ts";
import { abrirVentanaPrincipal, recargarVentana } from "./ventanaPrincipal.ts";

const carpeta = elegirCarpetaDeDatos();
const nadieSale = () => !estaSaliendo();

/** Lo que pasa al arrancar, en este orden. Cada subsistema añade sus filas donde le toca. */
const AL_ARRANCAR: readonly Paso[] = [
  { hacer: () => marcarArranque("núcleo cargado") },
  { hacer: () => console.log(`[${IDENTIDAD.nombre}] arrancando · ${plataforma().nombre}`) },
  { hacer: abrirLosDatos },
  {
    hacer: marcarConversacionesDelDiario,
    siFalla: "[diario] no se han podido marcar las conversaciones antiguas:",
  },
  { hacer: conectarLasPaginas },
  { hacer: () => REGISTRADORES.forEach((registrar) => registrar()) },
  { hacer: leerAparteLoQueTarda },
  { hacer: () => marcarArranque("canales registrados") },
  { hacer: () => revisarNivelAlArrancar(), siFalla: "[ingles] no se ha podido revisar el nivel al arrancar:" },
  { hacer: () => darPasos(AL_RECOGER_LO_DE_ANTES, nadieSale) },
  { hacer: abrirVentanaPrincipal },
  { hacer: () => marcarArranque("ventana creada") },
  { hacer: () => alBloquear(recargarVentana) }, // la última en enterarse: antes cierra cada uno lo suyo
  { hacer: () => fotoDePerfil.limpiar(), siFalla: "[perfil] no se ha podido mirar la carpeta de la foto:" },
  { hacer: () => fotoDePortada.limpiar(), siFalla: "[portada] no se ha podido mirar la carpeta de la portada:" },
  { hacer: () => darPasos(AL_RECOGER, nadieSale), deFondo: true },
  { hacer: vigilarEnergia },
  { hacer: () => plataforma().prepararEntorno(join(carpeta, "programas")), siFalla: "[plataforma] sin rutas:" },
  { hacer: () => ponerServicios(SERVICIOS) },
  { hacer: arrancarServicios },
  {
    hacer: comprobarAlArrancar,
    siFalla: "[actualizador] no se ha podido comprobar al arrancar:",
    deFondo: true,
  },
];

/** Sin datos no hay programa: si algo de esto falla, se explica y se termina. */
const AL_ABRIR_LOS_DATOS: readonly Paso[] = [
  { hacer: () => abrirBase(carpeta) },
  { hacer: iniciarBloqueo },
  { hacer: () => marcarArranque("base de datos abierta") },
];

async function abrirLosDatos(): Promise<void> {
  try {
    await darPasos(AL_ABRIR_LOS_DATOS);
  } catch (fallo) {
    const explicacion = [
      textoDeErrorConDetalle(fallo),
      "",
      "Tus datos están en:",
      carpeta,
      "",
      ...(listarCopiasConDatos(carpeta).length > 0 ? ["Hay copias de seguridad en la subcarpeta «copias»."] : []),
      "No se ha borrado nada.",
    ];
    void obtenerAnfitrion().cerrar(); // no se la espera: con el disco lleno, la ventana puede tardar en rendirse
    await explicarFallo("ORVELA no ha podido abrir tus datos", explicacion.join("\n"));
    process.exit(1);
  }
}

function conectarLasPaginas(): void {
  obtenerAnfitrion().conectar({
    entorno: plataforma().entornoUi,
    atenderPeticion,
    atenderMensaje,
    servirGrabacion,
    abrirFuera: (direccion) => void abrirConElSistema(direccion.href),
  });
}

export { traerVentana } from "./ventanaPrincipal.ts";

export async function arrancar(): Promise<void> {
  for (const senal of ["SIGINT", "SIGTERM", "SIGHUP"] as const) process.on(senal, () => void salir());
  alPedirReinicio(() => void reiniciar());
  // Al cerrar la terminal ya no hay dónde escribir: sin esto, contar ese fallo daría otro igual, sin fin.
  for (const salida of [process.stdout, process.stderr]) salida.on("error", () => {});
  // Un fallo suelto se apunta y nada más: caerse se llevaría por delante lo que el estudiante está haciendo.
  for (const suceso of ["uncaughtException", "unhandledRejection"] as const) {
    process.on(suceso, (fallo) => console.error("[núcleo] fallo sin recoger:", fallo));
  }
  await darPasos(AL_ARRANCAR, nadieSale);
}
