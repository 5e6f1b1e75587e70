/**
 * Lo que corre dentro de cada página antes que sus propios guiones. El navegador recibe el texto de estas funciones,
 * así que ninguna puede usar nada de fuera: ni importaciones ni otras funciones de este fichero.
 *
 * Son dos mundos que comparten el documento pero no los objetos. El público pone `orvela` y `rutaDeFichero` al alcance
 * de la interfaz; el privado es el único que puede hablar con el núcleo. Se pasan los mensajes en sucesos del documento,
 * que cruzan en el acto: lo que se pide un instante antes de cerrar la ventana ya ha salido.
 */
import { PLANO_DEL_PUENTE } from "../../bridge/canales.ts";
import { type Entorno, type FilaDelPlano, montarPuente } from "../../bridge/puente.ts";
import { crearLector } from "./sobre.ts";

/** Lo poco del navegador que usan estos guiones: el núcleo se compila sin sus tipos. */
declare const addEventListener: <T>(tipo: string, oyente: (suceso: { readonly detail: T }) => void) => void;
declare const dispatchEvent: (suceso: Event) => void;
declare const reportError: (fallo: unknown) => void;
declare const enviarAlNucleo: (texto: string) => void;

/** De la página al núcleo. Un fichero va delante de la petición que gasta su testigo. */
export type DeLaPagina =
  | { readonly tipo: "peticion"; readonly id: number; readonly canal: string; readonly args: readonly unknown[] }
  | { readonly tipo: "mensaje"; readonly canal: string }
  | { readonly tipo: "fichero"; readonly testigo: string }
  | { readonly tipo: "uso"; readonly enUso: boolean; readonly pantallaBloqueada: boolean };

/** Del núcleo a la página. */
export type DelNucleo =
  | { readonly tipo: "respuesta"; readonly id: number; readonly valor?: unknown }
  | { readonly tipo: "fallo"; readonly id: number; readonly frase: string }
  | { readonly tipo: "aviso"; readonly canal: string; readonly carga?: unknown };

interface FicheroConTestigo {
  readonly testigo: string;
  readonly fichero: object;
}

function guionPublico(
  plano: readonly FilaDelPlano[],
  entorno: Entorno,
  montar: typeof montarPuente,
  leer: typeof crearLector,
): void {
  const peticiones = new Map<number, { cumplir(valor: unknown): void; fallar(fallo: Error): void }>();
  const oyentes = new Map<string, Set<(carga: unknown) => void>>();
  let ultima = 0;

  // Los bytes viajan en base64 con una marca; todo lo demás, tal como lo escribe JSON.
  const alSalir = (_clave: string, valor: unknown) => {
    if (typeof valor === "function") throw new TypeError("Una función no puede llegar al núcleo");
    const bytes = valor instanceof ArrayBuffer ? new Uint8Array(valor) : valor;
    return bytes instanceof Uint8Array ? { $bytes: (bytes as Uint8Array & { toBase64(): string }).toBase64() } : valor;
  };
  const abrirSobre = leer((texto) =>
    (Uint8Array as unknown as { fromBase64(texto: string): Uint8Array }).fromBase64(texto),
  );

  const pasar = (detail: string | FicheroConTestigo) => dispatchEvent(new CustomEvent("orvela-sale", { detail }));
  const mandar = (mensaje: DeLaPagina) => pasar(JSON.stringify(mensaje, alSalir));

  const recibir = (mensaje: DelNucleo) => {
    if (mensaje.tipo === "aviso") {
      for (const oyente of Array.from(oyentes.get(mensaje.canal) ?? [])) oyente(mensaje.carga);
      return;
    }
    const peticion = peticiones.get(mensaje.id);
    peticiones.delete(mensaje.id);
    if (mensaje.tipo === "respuesta") peticion?.cumplir(mensaje.valor);
    else peticion?.fallar(new Error(mensaje.frase));
  };
  addEventListener<string>("orvela-llega", ({ detail }) => (abrirSobre(detail) as DelNucleo[]).forEach(recibir));

  const transporte = {
    pedir: (canal: string, args: unknown[]) =>
      new Promise((cumplir, fallar) => {
        const id = ++ultima;
        mandar({ tipo: "peticion", id, canal, args }); // lo que no se puede copiar falla aquí, y sólo esta petición
        peticiones.set(id, { cumplir, fallar });
      }),
    enviar: (canal: string) => mandar({ tipo: "mensaje", canal }),
    escuchar: (canal: string, oyente: (carga: unknown) => void) => {
      // Dos altas del mismo oyente son dos, y si uno falla los demás mensajes llegan igual.
      const propio = (carga: unknown) => {
        try {
          oyente(carga);
        } catch (fallo) {
          reportError(fallo);
        }
      };
      const delCanal = oyentes.get(canal) ?? new Set();
      oyentes.set(canal, delCanal.add(propio));
      return () => void delCanal.delete(propio);
    },
  };

  const rutaDeFichero = (fichero: object) => {
    try {
      const testigo = crypto.randomUUID();
      pasar({ testigo, fichero });
      return testigo;
    } catch {
      return "";
    }
  };

  Object.defineProperty(globalThis, "rutaDeFichero", { value: rutaDeFichero });
  Object.defineProperty(globalThis, "orvela", { value: montar(plano, transporte, entorno) });
}

/** Con estas dos llama el anfitrión al mundo privado. */
export const ENTREGAR = `(detail) => dispatchEvent(new CustomEvent("orvela-llega", { detail }))`;
export const SACAR_FICHERO = "(testigo) => globalThis.sacarFichero(testigo)";

function guionPrivado(): void {
  const ficheros = new Map<string, object>();
  addEventListener<string | FicheroConTestigo>("orvela-sale", ({ detail }) => {
    if (typeof detail === "string") return enviarAlNucleo(detail);
    const { testigo, fichero } = detail;
    ficheros.set(testigo, fichero);
    enviarAlNucleo(JSON.stringify({ tipo: "fichero", testigo } satisfies DeLaPagina));
  });
  Object.assign(globalThis, {
    sacarFichero: (testigo: string) => {
      const fichero = ficheros.get(testigo);
      ficheros.delete(testigo);
      return fichero;
    },
  });
}

export const llamada = (funcion: (...args: never[]) => void, ...args: readonly string[]) =>
  `(${String(funcion)})(${args.join(", ")})`;

export const guionDelMundoPublico = (entorno: Entorno): string =>
  llamada(
    guionPublico,
    JSON.stringify(PLANO_DEL_PUENTE),
    JSON.stringify(entorno),
    String(montarPuente),
    String(crearLector),
  );

export const guionDelMundoPrivado = (): string => llamada(guionPrivado);
