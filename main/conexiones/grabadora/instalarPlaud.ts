import { join } from "node:path";
import type { EstadoDePlaud } from "../../../bridge/contrato/plaud.ts";
import { ErrorDeUso, ErrorPasajero } from "../../../comun/errores.ts";
import { TEXTO_DE_SOPORTE } from "../../../comun/identidad.ts";
import { textoDeErrorDeLectura } from "../../../comun/textosDeError.ts";
import { obtenerCarpetaDeDatos } from "../../datos/index.ts";
import { plataforma } from "../../nucleo/index.ts";
import { quitarAvisoDeConexion } from "../avisosDeConexion.ts";
import { estadoDePlaud } from "./ajustesDePlaud.ts";
import { ejecutarOrden, ejecutarPlaud, PlaudSinSesion } from "./ejecutarPlaud.ts";
import { grabacionesRecientes } from "./grabaciones.ts";

/** El del fabricante. El que se llama «plaud» a secas es de otra gente, y trae una orden con el mismo nombre. */
const PAQUETE = "@plaud-ai/cli";
const NODE_MINIMO = 20;
const WEB_DE_NODE = "nodejs.org";

export async function instalarPlaud(): Promise<{ readonly instalada: boolean }> {
  const carpetaDeProgramas = join(obtenerCarpetaDeDatos(), "programas");
  await plataforma().prepararEntorno(carpetaDeProgramas); // acaba de instalar Node, quizá, porque se lo hemos pedido
  await exigirNode();
  const prefijo = plataforma().prefijoDeProgramas(carpetaDeProgramas);
  try {
    await ejecutarOrden("npm", ["install", "-g", ...(prefijo ? ["--prefix", prefijo] : []), PAQUETE], 180_000);
    await plataforma().prepararEntorno(carpetaDeProgramas);
  } catch (fallo) {
    console.error("[plaud] instalación:", fallo instanceof Error ? fallo.message : fallo);
    throw new ErrorDeUso(
      `No se ha podido instalar el programa de Plaud. Suele ser cosa de los permisos del ordenador. Si vuelve a pasar, ${TEXTO_DE_SOPORTE}.`,
    );
  }
  return { instalada: await plaudInstalado() };
}

async function exigirNode(): Promise<void> {
  const version = await ejecutarOrden("node", ["-v"], 15_000).catch(() => {
    throw new ErrorDeUso(
      `Este ordenador no tiene Node.js instalado, y el programa de Plaud lo necesita. Se descarga de ${WEB_DE_NODE}.`,
    );
  });
  if (!(Number.parseInt(version.replace(/^v/, ""), 10) >= NODE_MINIMO)) {
    throw new ErrorDeUso(
      `Este ordenador tiene Node.js ${version} y el programa de Plaud necesita la ${NODE_MINIMO} o más nueva. Se actualiza desde ${WEB_DE_NODE}.`,
    );
  }
}

/** El que se ha quedado callado está, aunque no conteste: ofrecer instalarlo otra vez no arreglaría nada. */
const plaudInstalado = (): Promise<boolean> =>
  ejecutarPlaud(["--version"]).then(
    () => true,
    (fallo: unknown) => fallo instanceof ErrorPasajero,
  );

async function plaudConSesion(): Promise<boolean> {
  try {
    await grabacionesRecientes(1);
    return true;
  } catch (fallo) {
    if (fallo instanceof PlaudSinSesion) return false;
    throw fallo;
  }
}

/** Abre el navegador en la página del fabricante, y espera a que el estudiante entre. */
export async function entrarEnPlaud(): Promise<{ readonly sesion: boolean }> {
  await ejecutarOrden("plaud", ["login"], 300_000).catch(() => {
    throw new ErrorDeUso(
      `No se ha podido abrir la ventana de Plaud para entrar. Vuelve a intentarlo; si sigue pasando, ${TEXTO_DE_SOPORTE}.`,
    );
  });
  const sesion = await plaudConSesion();
  if (sesion) quitarAvisoDeConexion("plaud");
  return { sesion };
}

/** Las dos cosas a la vez: cada una arranca un programa de fuera, y alguien está mirando la losa. */
export async function comprobarPlaud(): Promise<EstadoDePlaud> {
  const [instalada, { sesion, motivo }] = await Promise.all([
    plaudInstalado(),
    plaudConSesion().then(
      (si) => ({ sesion: si, motivo: "" }),
      (fallo: unknown) => ({ sesion: false, motivo: textoDeErrorDeLectura(fallo) }),
    ),
  ]);
  return { instalada, sesion: instalada && sesion, motivo: instalada ? motivo : "", ...estadoDePlaud() };
}
