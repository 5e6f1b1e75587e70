import { existsSync } from "node:fs";
import { extname } from "node:path";
import { ErrorDeUso } from "../../comun/errores.ts";
import { abrirConElSistema } from "../anfitrion/index.ts";
import { obtenerFuente } from "./fuentes.ts";
import { dondeEstaAhora, estaEnMedios } from "./medios.ts";

/** De la nube puede venir cualquier cosa: abrir un programa es ejecutarlo. */
const PROGRAMAS = new Set(
  [
    "exe com bat cmd msi msp msc scr pif cpl dll lnk url reg hta chm vb vbs vbe js jse wsf wsh ps1 psm1 jar jnlp application",
    "sh bash zsh csh fish run appimage desktop command terminal inetloc app workflow scpt applescript pkg deb rpm py pyw pl rb php",
  ].flatMap((linea) => linea.split(" ").map((extension) => `.${extension}`)),
);

/** Casi siempre es que se ha restaurado una copia de otro ordenador: trae el texto, y los ficheros van aparte. */
const NO_HA_VENIDO =
  "Ese fichero no está en este ordenador. Si tienes la carpeta de datos del otro, copia lo que hay en su «medios» a la de " +
  "éste. Si lo subiste a Drive, vuelve con «Traer mis ficheros de Drive», en Ajustes → Conexiones → Google.";

export async function abrirOriginal(id: number): Promise<void> {
  const fuente = obtenerFuente(id);
  if (!fuente?.ruta_fichero) throw new ErrorDeUso("Este material no tiene fichero original");
  const ruta = dondeEstaAhora(fuente.ruta_fichero);
  if (!existsSync(ruta)) throw new ErrorDeUso(NO_HA_VENIDO);
  if (!estaEnMedios(ruta)) throw new ErrorDeUso("Ese fichero está fuera de la carpeta de ORVELA");
  const esPrograma = fuente.tipo === "otro" && PROGRAMAS.has(extname(ruta).toLowerCase());
  if (esPrograma || !(await abrirConElSistema(ruta))) {
    throw new ErrorDeUso("El sistema no ha podido abrir el fichero");
  }
}
