import { randomUUID } from "node:crypto";
import { mkdir, rm, stat, writeFile } from "node:fs/promises";
import { join } from "node:path";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import { codificarWav, FRECUENCIA_DE_VOZ } from "../../../../comun/sonido/wav.ts";
import { quitarDiacriticos } from "../../../../comun/texto/textos.ts";
import type { transcribirCon } from "../transcribir.ts";
import { carpetaDeVoz } from "./carpetaDeVoz.ts";

export interface PiezasDeLaPrueba {
  readonly transcribir: typeof transcribirCon;
  readonly hablarAFichero: (texto: string, ruta: string) => Promise<void>;
}

export interface ResultadoDeLaPrueba {
  readonly seEntiende: boolean;
  readonly mensaje: string;
  readonly texto: string | null;
}

const FRASE_DE_PRUEBA = "Esto es una prueba de la voz.";

/** La voz del sistema dice una frase y el programa la escribe: la única forma de saber que los dos se entienden. */
export async function probarLaVoz(
  binario: string,
  modelo: string,
  piezas: PiezasDeLaPrueba,
  senal: AbortSignal,
): Promise<ResultadoDeLaPrueba> {
  try {
    const { texto, conVoz } = await oirLaFrase(binario, modelo, piezas, senal);
    if (!conVoz) return sinVoz();
    if (seHaEntendido(texto)) {
      return { seEntiende: true, mensaje: `La prueba ha oído: «${texto}». Ya está puesto.`, texto };
    }
    return {
      seEntiende: false,
      mensaje:
        `El programa arranca pero no entiende la frase de prueba (ha oído «${texto || "nada"}»), así que no se ha cambiado ` +
        "nada de lo que tenías puesto. Si tu Windows no tiene una voz en español, la frase suena rara y puede pasar: en ese " +
        "caso elige el programa y el modelo a mano y prueba a dictar.",
      texto,
    };
  } catch (fallo) {
    senal.throwIfAborted();
    if (!(fallo instanceof ErrorDeUso)) console.error("[voz] la prueba ha fallado:", fallo);
    const motivo = fallo instanceof ErrorDeUso ? fallo.message : "El programa no ha terminado bien.";
    const mensaje = `La prueba no ha salido, así que no se ha cambiado nada de lo que tenías puesto. ${motivo}`;
    return { seEntiende: false, mensaje, texto: null };
  }
}

const sinVoz = (): ResultadoDeLaPrueba => ({
  seEntiende: false,
  mensaje:
    "La voz del sistema no ha podido grabar la frase de prueba, así que sólo se ha comprobado que el programa arranca y " +
    "termina, no que entienda. No se ha cambiado nada de lo que tenías puesto: si quieres usarlo igual, elige el programa " +
    `y el modelo a mano (están en ${carpetaDeVoz()}).`,
  texto: null,
});

async function oirLaFrase(
  binario: string,
  modelo: string,
  { transcribir, hablarAFichero }: PiezasDeLaPrueba,
  senal: AbortSignal,
): Promise<{ texto: string; conVoz: boolean }> {
  await mkdir(carpetaDeVoz(), { recursive: true });
  const audio = join(carpetaDeVoz(), `.prueba-${randomUUID().slice(0, 8)}.wav`);
  try {
    const conVoz = await hablarAFichero(FRASE_DE_PRUEBA, audio).then(
      async () => (await stat(audio)).size > 44,
      () => false,
    );
    // Sin voz en el sistema se prueba con un segundo de silencio: al menos se ve si el programa arranca.
    if (!conVoz) await writeFile(audio, codificarWav([new Float32Array(FRECUENCIA_DE_VOZ)]));
    senal.throwIfAborted();
    const texto = await transcribir(binario, modelo, audio, senal);
    senal.throwIfAborted();
    return { texto, conVoz };
  } finally {
    await rm(audio, { force: true }).catch(() => {});
  }
}

const seHaEntendido = (texto: string): boolean =>
  quitarDiacriticos(texto)
    .toLowerCase()
    .split(/[^a-z0-9]+/)
    .some((palabra) => palabra === "prueba" || palabra === "voz");
