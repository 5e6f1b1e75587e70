import { ErrorDeUso, ErrorPasajero } from "../../comun/errores.ts";
import { abrirLlavero } from "../anfitrion/index.ts";
import { escribirAjustes, leerAjuste } from "../datos/index.ts";

/** Un texto vacío lo borra. */
export async function guardarSecreto(clave: string, valor: string): Promise<void> {
  const secreto = valor.trim();
  if (secreto === "") return borrarSecreto(clave);
  const llavero = await abrirLlavero().catch(() => {
    throw new ErrorDeUso(
      "Este ordenador no puede guardar secretos de forma segura ahora mismo. Sin eso no se guarda: no va a quedarse en " +
        "claro en ningún sitio.",
    );
  });
  apuntar(clave, Buffer.from(llavero.cifrar(secreto)).toString("base64"), "1");
}

/** El texto vacío si no hay ninguno. Lo que corre solo, sin que nadie lo haya pedido, lo lee `deFondo`. */
export async function leerSecreto(clave: string, { deFondo = false } = {}): Promise<string> {
  const cifrado = leerAjuste(`${clave}_cifrada`);
  if (!cifrado) return "";
  const llavero = await abrirLlavero(!deFondo).catch(() => {
    throw new ErrorPasajero(
      "Este ordenador no puede abrir el llavero ahora mismo, así que lo que tienes guardado no se puede leer. Vuelve a " +
        "intentarlo en un rato.",
    );
  });
  try {
    return llavero.descifrar(Buffer.from(cifrado, "base64"));
  } catch {
    throw new ErrorDeUso(
      "Esto está guardado, pero cifrado para otro ordenador o para otro usuario, así que aquí no se puede abrir. Vuelve " +
        "a ponerlo en Ajustes.",
    );
  }
}

/** Si lo que otro guardó cifrado se puede leer aquí. Falla si ahora mismo no se puede saber. */
export async function seAbreAqui(cifrado: string): Promise<boolean> {
  const llavero = await abrirLlavero();
  try {
    llavero.descifrar(Buffer.from(cifrado, "base64"));
    return true;
  } catch {
    return false;
  }
}

export const borrarSecreto = (clave: string): void => apuntar(clave, "", "0");

/** Sin abrir el llavero: se puede preguntar a cada rato. */
export const haySecreto = (clave: string): boolean =>
  leerAjuste(`${clave}_puesta`) === "1" && leerAjuste(`${clave}_cifrada`) !== null;

const apuntar = (clave: string, cifrado: string, puesta: "0" | "1"): void =>
  escribirAjustes([
    [`${clave}_cifrada`, cifrado],
    [`${clave}_puesta`, puesta],
  ]);
