import type { TipoDeFuente } from "../../../../bridge/contrato/fuentes.ts";
import { recortarTexto } from "../../../../comun/texto/textos.ts";
import {
  avisarDeLaCola,
  crearFuente,
  despertarCola,
  encolarTrabajo,
  estadoDeLaTranscripcion,
  type FicheroGuardado,
  fuentePorHash,
  mimeDeFichero,
} from "../../../biblioteca/index.ts";
import { enTransaccionDeLaBase } from "../../../datos/index.ts";
import { tipoPorExtension } from "../../../extraer/index.ts";
import { bajarFicheroDeTelegram } from "../bajarFichero.ts";
import { decir, decirConBotones } from "../mandar.ts";
import type { MensajeDeTelegram } from "../novedades.ts";
import { botonesDeAsignaturas } from "./botones.ts";
import { GUARDADO_Y_BLOQUEADA } from "./frases.ts";

const LARGO_DE_TITULO = 140;
const LARGO_DE_NOMBRE = 120;

interface Guardado {
  readonly id: number;
  readonly tipo: TipoDeFuente;
  /** Se le va a sacar el texto. */
  readonly seLee: boolean;
}

/** Está en la biblioteca antes de contestar nada: que la respuesta no salga no lo pierde. */
export async function guardarFicheroDeTelegram(
  mensaje: MensajeDeTelegram,
  curso: number | null,
  bloqueada: boolean,
): Promise<void> {
  const nombre = nombreRecibido(mensaje);
  const guardado = await bajarFicheroDeTelegram(mensaje, (fichero) => anotar(fichero, mensaje, nombre, curso));
  if (guardado === null) return decir(NO_HA_BAJADO[mensaje.clase === "nota_de_voz" ? "nota_de_voz" : "otro"]);
  if (guardado !== "repetido") {
    despertarCola();
    avisarDeLaCola(); // la Biblioteca puede estar a la vista, y quizá no haya nada que leer
  }
  if (bloqueada) return decir(GUARDADO_Y_BLOQUEADA);
  if (guardado === "repetido") {
    return decir("Eso ya lo tienes en tu biblioteca: lo mandaste antes. No lo meto otra vez.");
  }
  await decir(loQueHaPasado(guardado, nombre));
  if (curso === null) {
    return decir("No tienes ningún curso abierto, así que se queda sin clasificar. Ábrelo en ORVELA y lo coloco.");
  }
  const { filas } = botonesDeAsignaturas(curso, "material", guardado.id);
  if (guardado.tipo !== "otro" && filas.length > 0) await decirConBotones("¿De qué asignatura es?", filas);
}

const NO_HA_BAJADO = {
  nota_de_voz: "No he podido bajar la nota de voz. Vuelve a mandármela.",
  otro: "No he podido bajarlo de Telegram. Si pesa más de 20 MB, Telegram no me deja; prueba a arrastrarlo a ORVELA.",
};

function nombreRecibido({ clase, nombreDeFichero }: MensajeDeTelegram): string {
  const limpio = (nombreDeFichero ?? "")
    .replace(/\p{Cc}/gu, "")
    .replace(/[\\/]/g, "·")
    .trim();
  if (limpio !== "") return recortarTexto(limpio, LARGO_DE_NOMBRE);
  const que =
    clase === "foto" ? "Foto" : clase === "nota_de_voz" ? "Nota de voz" : clase === "voz" ? "Audio" : "Fichero";
  return `${que} del ${new Date().toLocaleDateString("es")}`;
}

/** El material y su lectura entran juntos, o no entra nada. */
function anotar(
  { ruta, hash, bytes }: FicheroGuardado,
  { clase, texto }: MensajeDeTelegram,
  nombre: string,
  curso: number | null,
): Guardado | "repetido" {
  if (fuentePorHash(hash, curso)) return "repetido";
  const legible = tipoPorExtension(ruta);
  const tipo = clase === "foto" ? "foto" : clase === "voz" || clase === "nota_de_voz" ? "audio" : (legible ?? "otro");
  return enTransaccionDeLaBase(() => {
    const id = crearFuente({
      tipo,
      origen: "telegram",
      titulo: recortarTexto(texto.trim(), LARGO_DE_TITULO) || nombre,
      nombre_original: nombre,
      ruta_fichero: ruta,
      hash_contenido: hash,
      bytes,
      mime: mimeDeFichero(tipo, ruta),
      estudio_id: curso,
    });
    if (legible) encolarTrabajo("extraer_texto", { fuente_id: id, titulo: nombre });
    return { id, tipo, seLee: legible !== null };
  });
}

function loQueHaPasado({ tipo, seLee }: Guardado, nombre: string): string {
  if (!seLee) {
    return tipo === "foto"
      ? "Foto guardada en tu biblioteca. Leer lo que pone todavía no sé hacerlo, así que de momento se queda tal cual."
      : `He guardado «${nombre}», pero todavía no sé leer ese tipo de fichero. Está en tu biblioteca tal cual.`;
  }
  if (tipo === "foto") {
    return "Foto guardada en tu biblioteca. Voy a mirar si este ordenador sabe leer lo que pone; lo que salga —y si no sale nada, por qué— lo tienes en su ficha.";
  }
  const { listo, falta } = estadoDeLaTranscripcion();
  return tipo === "audio" && !listo
    ? `Guardado en tu biblioteca. Para sacarle el texto hace falta la transcripción: ${falta} Se monta en Ajustes, en «Conexiones → Voz».`
    : "Recibido. Ya está en tu biblioteca; lo estoy leyendo.";
}
