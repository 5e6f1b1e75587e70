/*
 * Draws a fixed list of what the program doesn't do yet, grouped by subject, each entry with how
 * things stand today and what to do meanwhile. It reads nothing and keeps no state: the entries
 * all sit in the loQueFalta constant, and the component goes through it with two nested maps.
 * Changing an entry means changing that constant, so one has to be taken out by hand once its gap
 * is closed.
 */
import { Losa } from "../../kit/index.ts";
import comunes from "../losas.module.css";
import estilos from "./LoQueFalta.module.css";

/**
 * The three texts of an entry are drawn one under another in this order, as plain text: markup
 * written in them would show as it is. Some send the reader to other places by name, such as
 * «Diagnóstico» or Ajustes → Conexiones, so renaming or moving those calls for a change here too.
 */
interface Falta {
  /**
   * Also the React key of the entry, so it must be unique within its subject; each tema has to be
   * unique in the whole list for the same reason.
   */
  readonly que: string;
  readonly hoy: string;
  /**
   * Goes after «Mientras tanto: » in the same sentence, which is why it starts in lower case
   * unless the first word is a name, as in «Telegram hace lo mismo». A text opening with a capital
   * would read badly there.
   */
  readonly mientras: string;
}

/** Lo que le falta a lo que ya está hecho. Una sección que llegará no va aquí: lo dice ella al abrirla. */
const loQueFalta: readonly { readonly tema: string; readonly cosas: readonly Falta[] }[] = [
  {
    tema: "Las clases grabadas",
    cosas: [
      {
        que: "Los M4A sin pérdida, el WMA y el sonido de un vídeo",
        hoy: "Se pasan a texto los WAV, MP3, FLAC, OGG, M4A y AAC, y las notas de voz de WhatsApp y Telegram. El M4A sin pérdida (ALAC), el WMA y los vídeos, no.",
        mientras: "conviértelos a MP3, a WAV o a un M4A normal, y arrástralos a la Biblioteca.",
      },
    ],
  },
  {
    tema: "Las fotos y los PDF escaneados",
    cosas: [
      {
        que: "Leer lo que pone en una foto, en Windows",
        hoy: "En el Mac la lee «ocrit», un programa que se instala aparte y no manda la foto a ningún sitio. En Windows y en Linux no hay con qué: la foto se guarda, pero sin texto, y no se puede buscar dentro de ella.",
        mientras: "abre la foto en la Biblioteca y escribe su apunte con ella delante: dentro de él sí se busca.",
      },
      {
        que: "Sacar el texto de un PDF escaneado",
        hoy: "Un PDF hecho de fotos entra en la Biblioteca, dice que está escaneado y se queda sin texto.",
        mientras: "pásale antes un programa que reconozca el texto, y sube el resultado.",
      },
    ],
  },
  {
    tema: "Orvela",
    cosas: [
      {
        que: "Ver tu pantalla",
        hoy: "Desde el panel de al lado sabe en qué sección estás y qué tienes abierto, y te lo enseña antes de preguntar. Lo que subrayas, las imágenes o un trozo suelto no le llegan.",
        mientras: "pregúntale con el apunte abierto, y pega en la pregunta el párrafo que te interese.",
      },
      {
        que: "Ver lo que piensa antes de contestar",
        hoy: "La respuesta llega según se escribe, pero su razonamiento ni se pide ni se enseña.",
        mientras: "pídeselo en la pregunta: «explícame paso a paso por qué».",
      },
      {
        que: "Que lo de la noche salga más barato",
        hoy: "El trabajo de noche cuesta lo mismo que de día: no usa las tarifas rebajadas que algunos proveedores dan a cambio de esperar horas.",
        mientras: "ponle un tope al día en Ajustes → Inteligencia, o elige allí «Sólo los apuntes».",
      },
    ],
  },
  {
    tema: "Tus datos",
    cosas: [
      {
        que: "La copia de Drive no lo sube todo si no cabe",
        hoy: "Tus ficheros suben hasta el tope que elijas. Los que no caben se quedan fuera, y en Ajustes → Conexiones → Google pone cuántos son.",
        mientras:
          "sube allí el tope, o copia a un disco la carpeta de datos: se abre desde «Diagnóstico», aquí arriba.",
      },
    ],
  },
  {
    tema: "El inglés",
    cosas: [
      {
        que: "ORVELA en inglés",
        hoy: "Los botones, los menús y tus apuntes están siempre en español. Lo que cambia al elegir cuánto inglés quieres es cómo te contesta Orvela.",
        mientras: "abre un apunte en la Biblioteca y pulsa «Leerlo en inglés».",
      },
      {
        que: "Medir cómo hablas y cómo escribes",
        hoy: "La prueba de nivel mide lo que reconoces: gramática, vocabulario y lectura.",
        mientras: "di en voz alta tus palabras, en Repaso, y mira si se te entiende.",
      },
      {
        que: "El inglés en el resto del programa",
        hoy: "El Diario no tiene inglés, y las preguntas en inglés sólo salen en las prácticas, nunca en un examen en serio. Que lo escrito no pase de tu nivel lo mira una regla sencilla, que cuenta frases largas y palabras poco corrientes: algo se le escapa. Lo que traduces no lo mira.",
        mientras:
          "tienes inglés al subrayar cualquier texto, en tus apuntes, en el repaso, en las prácticas y en el modo Feynman.",
      },
    ],
  },
  {
    tema: "El móvil",
    cosas: [
      {
        que: "WhatsApp",
        hoy: "No se puede mandar material por WhatsApp.",
        mientras: "Telegram hace lo mismo: se conecta en Ajustes → Conexiones.",
      },
    ],
  },
];

/**
 * Empty subjects aren't skipped: one with no cosas would still show its heading over an empty
 * list, so when the last entry of a subject goes, the subject has to go with it.
 */
export const LoQueFalta = () => (
  <Losa
    ancla="ajuste-lo-que-falta"
    titulo="Lo que falta"
    ayuda="Lo que ORVELA todavía no hace, dicho aquí para que no lo descubras buscándolo. Va por temas, y cada línea cuenta qué puedes hacer mientras tanto."
    pie="Lo que sigue sin construirse dentro de las secciones que ya funcionan."
  >
    <div className="columna-24">
      {loQueFalta.map(({ tema, cosas }) => (
        <section key={tema} className={comunes.grupo}>
          <h3 className={comunes.titulo}>{tema}</h3>
          <ul className={`columna-16 ${estilos.lista}`}>
            {cosas.map(({ que, hoy, mientras }) => (
              <li key={que}>
                <p className={estilos.que}>{que}</p>
                <p className={comunes.nota}>{hoy}</p>
                <p>Mientras tanto: {mientras}</p>
              </li>
            ))}
          </ul>
        </section>
      ))}
    </div>
  </Losa>
);
