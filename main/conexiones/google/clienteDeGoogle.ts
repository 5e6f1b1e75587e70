import { ErrorDeUso, ErrorPasajero } from "../../../comun/errores.ts";
import { escribirAjuste, escribirAjustes, leerAjuste } from "../../datos/index.ts";
import { borrarSecreto, guardarSecreto, haySecreto, leerSecreto } from "../../nucleo/index.ts";

const IDENTIFICADOR = "google.cliente_id";
const SECRETO = "google.cliente_secreto";
const RECHAZADO = "google.cliente_rechazado";
const SUFIJO = ".apps.googleusercontent.com";
const ES_UN_CLIENTE = new RegExp(`^[A-Za-z0-9_-]+${SUFIJO.replaceAll(".", "\\.")}$`);

const clienteRechazado = (): boolean => leerAjuste(RECHAZADO) === "1";

/** Google no lo quiere: hasta que se ponga otro, Ajustes vuelve a pedirlo. */
export const apuntarClienteRechazado = (): void => escribirAjuste(RECHAZADO, "1");

/** Los datos del cliente están, Google no los ha rechazado y se pueden leer en este ordenador. */
export const googleConfigurada = async (): Promise<boolean> =>
  Boolean(leerAjuste(IDENTIFICADOR)) && !clienteRechazado() && !(await esDeOtroOrdenador(SECRETO));

/** Lo guardado vino con una copia hecha en otro ordenador, y en éste no se abre. */
export const esDeOtroOrdenador = (secreto: string): Promise<boolean> =>
  leerSecreto(secreto, { deFondo: true }).then(
    () => false,
    (fallo: unknown) => !(fallo instanceof ErrorPasajero),
  );

export async function ponerClienteDeGoogle(id: string, secreto: string): Promise<void> {
  const identificador = id.trim();
  if (!ES_UN_CLIENTE.test(identificador)) {
    throw new ErrorDeUso(`Eso no parece un identificador de cliente de Google. Termina en «${SUFIJO}».`);
  }
  if (secreto.trim() !== "") await guardarSecreto(SECRETO, secreto);
  // Uno que no ha valido no se conserva: quien lo deja en blanco quiere probar sin él.
  else if (haySecreto(SECRETO) && !(await googleConfigurada())) borrarSecreto(SECRETO);
  escribirAjustes([
    [IDENTIFICADOR, identificador],
    [RECHAZADO, "0"],
  ]);
}

export function exigirClienteDeGoogle(): string {
  const identificador = leerAjuste(IDENTIFICADOR);
  if (identificador) return identificador;
  throw new ErrorDeUso("Todavía no has configurado el acceso a Google. Está en Ajustes, en «Conexiones → Google».");
}

export const leerSecretoDelCliente = (deFondo: boolean): Promise<string> => leerSecreto(SECRETO, { deFondo });
