import { spawn } from "node:child_process";

const ABRIDORES: { readonly [S in NodeJS.Platform]?: readonly [string, ...string[]] } = {
  darwin: ["open"],
  win32: ["rundll32", "url.dll,FileProtocolHandler"],
};

/** Abre un fichero con el programa que el estudiante usa para los de su clase, y dice si el sistema ha podido. */
export function abrirConElSistema(ruta: string): Promise<boolean> {
  const [programa, ...argumentos] = ABRIDORES[process.platform] ?? ["xdg-open"];
  const { promise, resolve } = Promise.withResolvers<boolean>();
  const proceso = spawn(programa, [...argumentos, ruta], { stdio: "ignore", detached: true });
  proceso.unref();
  proceso.once("error", () => resolve(false));
  proceso.once("exit", (codigo) => resolve(codigo === 0));
  // Algunos abridores no acaban hasta que se cierra el programa que han abierto.
  const reloj = setTimeout(() => resolve(true), 3000);
  return promise.finally(() => clearTimeout(reloj));
}
