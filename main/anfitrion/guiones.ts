/**
 * Lo que corre dentro de cada página antes que sus propios guiones. El navegador recibe el texto de estas funciones,
 * así que ninguna puede usar nada de fuera: ni importaciones ni otras funciones de este fichero.
 *
 * Son dos mundos que comparten el documento pero no los objetos. El público pone `orvela` y `rutaDeFichero` al alcance
 * de la interfaz; el privado es el único que puede hablar con el núcleo. Se unen por un puerto que se pasan antes de
 * que corra nada más.
 */
import { PLANO_DEL_PUENTE } from "../../bridge/canales.ts";
import { type Entorno, type FilaDelPlano, montarPuente } from "../../bridge/puente.ts";
import { crearLector } from "./sobre.ts";

/** Lo poco del navegador que usan estos guiones: el núcleo se compila sin sus tipos. */
interface Puerto {
  postMessage(mensaje: unknown): void;
  onmessage: (suceso: { readonly data: unknown }) => void;
}
interface SucesoDelDocumento extends Event {
  readonly data: unknown;
  readonly detail: unknown;
  readonly ports: readonly Puerto[];
}
type Oyente = (suceso: SucesoDelDocumento) => void;
declare const addEventListener: (tipo: string, oyente: Oyente, captura?: boolean) => void;
declare const removeEventListener: typeof addEventListener;
declare const postMessage: (mensaje: unknown, destino: string, traspaso: Puerto[]) => void;
declare const dispatchEvent: (suceso: Event) => void;
declare const MessageChannel: new () => { readonly port1: Puerto; readonly port2: Puerto };
declare const enviarAlNucleo: (texto: string) => void;

/** De la página al núcleo. Un fichero va delante de la petición que gasta su testigo. */
export type DeLaPagina =
  | { readonly tipo: "peticion"; readonly id: number; readonly canal: string; readonly args: readonly unknown[] }
  | { readonly tipo: "mensaje"; readonly canal: string }
  | { readonly tipo: "fichero"; readonly testigo: string; readonly fichero?: object }
  | { readonly tipo: "uso"; readonly enUso: boolean; readonly pantallaBloqueada: boolean };

/** Del núcleo a la página. */
export type DelNucleo =
  | { readonly tipo: "respuesta"; readonly id: number; readonly valor?: unknown }
  | { readonly tipo: "fallo"; readonly id: number; readonly frase: string }
  | { readonly tipo: "aviso"; readonly canal: string; readonly carga?: unknown };

function guionPublico(plano: readonly FilaDelPlano[], entorno: Entorno, montar: typeof montarPuente): void {
  const peticiones = new Map<number, { cumplir(valor: unknown): void; fallar(fallo: Error): void }>();
  const oyentes = new Map<string, Set<(carga: unknown) => void>>();
  const enEspera: DeLaPagina[] = [];
  let puerto: Puerto | undefined;
  let ultima = 0;
  let cerrandose = false;

  const mandar = (mensaje: DeLaPagina) => {
    // Un documento que se cierra ya no atiende a sus puertos, pero un suceso pasa de un mundo a otro en el acto.
    if (cerrandose) dispatchEvent(new CustomEvent("orvela-al-cerrar", { detail: mensaje }));
    else if (puerto) puerto.postMessage(mensaje);
    else enEspera.push(mensaje);
  };
  addEventListener("pagehide", () => (cerrandose = true), true);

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

  addEventListener(
    "message",
    function recibirPuerto(suceso) {
      if (suceso.data !== "orvela-puerto" || !suceso.ports[0]) return;
      suceso.stopImmediatePropagation();
      removeEventListener("message", recibirPuerto, true);
      puerto = suceso.ports[0];
      puerto.onmessage = ({ data }) => (data as DelNucleo[]).forEach(recibir);
      for (const mensaje of enEspera.splice(0)) puerto.postMessage(mensaje);
    },
    true,
  );

  const transporte = {
    pedir: (canal: string, args: unknown[]) =>
      new Promise((cumplir, fallar) => {
        const id = ++ultima;
        mandar({ tipo: "peticion", id, canal, args }); // lo que no se puede copiar falla aquí, y sólo esta petición
        peticiones.set(id, { cumplir, fallar });
      }),
    enviar: (canal: string) => mandar({ tipo: "mensaje", canal }),
    escuchar: (canal: string, oyente: (carga: unknown) => void) => {
      const propio = (carga: unknown) => oyente(carga); // dos altas del mismo oyente son dos
      const delCanal = oyentes.get(canal) ?? new Set();
      oyentes.set(canal, delCanal.add(propio));
      return () => void delCanal.delete(propio);
    },
  };

  const rutaDeFichero = (fichero: object) => {
    try {
      const testigo = crypto.randomUUID();
      mandar({ tipo: "fichero", testigo, fichero });
      return testigo;
    } catch {
      return "";
    }
  };

  Object.defineProperty(globalThis, "rutaDeFichero", { value: rutaDeFichero });
  Object.defineProperty(globalThis, "orvela", { value: montar(plano, transporte, entorno) });
}

/** Con estas dos llama el anfitrión a lo que el guion privado deja puesto en su mundo. */
export const ENTREGAR = "(texto) => globalThis.recibirDelNucleo(texto)";
export const SACAR_FICHERO = "(testigo) => globalThis.sacarFichero(testigo)";

function guionPrivado(leer: typeof crearLector): void {
  const { port1: puerto, port2: paraLaPagina } = new MessageChannel();
  const ficheros = new Map<string, object>();

  // Los bytes viajan en base64 con una marca; todo lo demás, tal como lo escribe JSON.
  const alSalir = (_clave: string, valor: unknown) => {
    const bytes = valor instanceof ArrayBuffer ? new Uint8Array(valor) : valor;
    return bytes instanceof Uint8Array ? { $bytes: (bytes as Uint8Array & { toBase64(): string }).toBase64() } : valor;
  };
  const abrirSobre = leer((texto) =>
    (Uint8Array as unknown as { fromBase64(texto: string): Uint8Array }).fromBase64(texto),
  );

  const pasarAlNucleo = (mensaje: DeLaPagina) => {
    if (mensaje.tipo !== "fichero") return enviarAlNucleo(JSON.stringify(mensaje, alSalir));
    ficheros.set(mensaje.testigo, mensaje.fichero!);
    enviarAlNucleo(JSON.stringify({ tipo: "fichero", testigo: mensaje.testigo }));
  };
  puerto.onmessage = ({ data }) => pasarAlNucleo(data as DeLaPagina);
  addEventListener("orvela-al-cerrar", ({ detail }) => pasarAlNucleo(detail as DeLaPagina));
  Object.assign(globalThis, {
    recibirDelNucleo: (texto: string) => puerto.postMessage(abrirSobre(texto)),
    sacarFichero: (testigo: string) => {
      const fichero = ficheros.get(testigo);
      ficheros.delete(testigo);
      return fichero;
    },
  });
  postMessage("orvela-puerto", "*", [paraLaPagina]);
}

export const llamada = (funcion: (...args: never[]) => void, ...args: readonly string[]) =>
  `(${String(funcion)})(${args.join(", ")})`;

export const guionDelMundoPublico = (entorno: Entorno): string =>
  llamada(guionPublico, JSON.stringify(PLANO_DEL_PUENTE), JSON.stringify(entorno), String(montarPuente));

export const guionDelMundoPrivado = (): string => llamada(guionPrivado, String(crearLector));
