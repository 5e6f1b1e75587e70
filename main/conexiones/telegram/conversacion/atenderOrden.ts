import { cursoReal } from "../../../cursos/index.ts";
import { anadirAlDiarioDeHoy } from "../../../diario/index.ts";
import { decir, decirEnTrozos } from "../mandar.ts";
import { AYUDA_DE_TELEGRAM } from "./ayuda.ts";
import { guardarNotaDeTelegram } from "./guardarNota.ts";
import { preguntarDesdeTelegram } from "./preguntarDesdeTelegram.ts";
import { decirQueTocaHoy, empezarElRepaso } from "./repasoDeCabeza.ts";

type Orden = (texto: string, orden: string) => Promise<void>;

const ayudar: Orden = () => decirEnTrozos(AYUDA_DE_TELEGRAM);

const ORDENES: ReadonlyMap<string, Orden> = new Map([
  ["/ayuda", ayudar],
  ["/start", ayudar],
  ["/help", ayudar],
  ["/hoy", decirQueTocaHoy],
  ["/repaso", empezarElRepaso],
  ["/nota", anotar],
  ["/diario", anadirAlDiarioDesdeTelegram],
  ["/pregunta", preguntarDesdeTelegram],
  ["/orvela", preguntarDesdeTelegram],
]);

export async function atenderOrden(texto: string): Promise<void> {
  const [orden = "", ...resto] = texto.split(/\s+/);
  const hacer = ORDENES.get(orden);
  if (!hacer) return decir(`No conozco «${orden}». Escribe /ayuda y te digo lo que sé hacer.`);
  await hacer(resto.join(" ").trim(), orden);
}

async function anotar(texto: string): Promise<void> {
  if (texto !== "") return guardarNotaDeTelegram(texto, cursoReal());
  await decir("Escribe la nota detrás: /nota lo que sea. Y con «Anatomía: …» va a su ficha.");
}

/** Sólo escribe, también con el Diario cerrado: nada de lo que hay en él sale por aquí. */
async function anadirAlDiarioDesdeTelegram(texto: string): Promise<void> {
  if (texto === "") {
    return decir(
      "Escribe detrás lo que quieras guardar: /diario hoy me ha cundido la tarde.\n\nEl Diario no sale por aquí: esto escribe, no lee.",
    );
  }
  await decir(
    anadirAlDiarioDeHoy(texto)
      ? "Apuntado en el Diario de hoy, debajo de lo que hubiera."
      : "Hoy tu Diario ya está lleno: no cabe más texto en este día. Ábrelo en ORVELA y recorta lo que quieras antes de seguir apuntando desde aquí.",
  );
}
