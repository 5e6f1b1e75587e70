import { textoDeErrorDeLectura } from "../../../../comun/textosDeError.ts";
import { cursoReal } from "../../../cursos/index.ts";
import { estaBloqueada } from "../../../nucleo/index.ts";
import { TelegramNoContesta } from "../clienteDeTelegram.ts";
import { decir } from "../mandar.ts";
import type { MensajeDeTelegram } from "../novedades.ts";
import { atenderOrden } from "./atenderOrden.ts";
import { BLOQUEADA_EN_TELEGRAM } from "./frases.ts";
import { guardarFicheroDeTelegram } from "./guardarFichero.ts";
import { guardarNotaDeTelegram } from "./guardarNota.ts";

/** Lo que falle se cuenta en el propio chat. Si no hay línea para contarlo, falla: lo siguiente espera a que vuelva. */
export async function atenderMensajeDeTelegram(mensaje: MensajeDeTelegram): Promise<void> {
  try {
    await atenderMensaje(mensaje);
  } catch (fallo) {
    if (fallo instanceof TelegramNoContesta) throw fallo;
    console.error("[telegram] atendiendo:", fallo);
    await decir(textoDeErrorDeLectura(fallo));
  }
}

/** Los ficheros entran también con la aplicación bloqueada: al mandarlos no se ve nada de lo que hay dentro. */
async function atenderMensaje(mensaje: MensajeDeTelegram): Promise<void> {
  const texto = mensaje.texto.trim();
  const bloqueada = estaBloqueada();
  if (mensaje.ficheroId !== null) return guardarFicheroDeTelegram(mensaje, cursoReal(), bloqueada);
  if (bloqueada) return decir(BLOQUEADA_EN_TELEGRAM);
  if (texto.startsWith("/")) return atenderOrden(texto);
  if (texto !== "") return guardarNotaDeTelegram(texto, cursoReal());
  await decir(
    "Eso todavía no sé recogerlo. Mándame una foto, un PDF, un .docx, un .pptx, un audio o texto, o escribe /ayuda.",
  );
}
