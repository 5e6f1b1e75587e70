import { AsyncLocalStorage } from "node:async_hooks";
import { exigirPeticion, ia, type TrozoDeRespuesta } from "../../bridge/contrato/ia.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import type { Pagina } from "../anfitrion/index.ts";
import { estaBloqueada } from "../nucleo/index.ts";

// Todo lo que se llame mientras dura una petición o un trabajo, por hondo que esté, sabe de quién es sin que se lo pasen.

export interface ContextoDePeticion {
  readonly senal: AbortSignal;
  readonly alEmpezarLlamada: () => void;
  readonly alTrozo: (texto: string) => void;
}

const peticion = new AsyncLocalStorage<ContextoDePeticion>();
const trabajo = new AsyncLocalStorage<{ readonly id: number | null; readonly senal: AbortSignal }>();

export const contextoDePeticion = (): ContextoDePeticion | undefined => peticion.getStore();

/** Lo que gaste `hacer` se apunta a ese trabajo y a su día, y la llamada que esté en marcha se corta con su señal. */
export const conTrabajo = <T>(id: number, senal: AbortSignal, hacer: () => T): T => trabajo.run({ id, senal }, hacer);
/** Para lo que pide el estudiante y se puede parar: no cuenta como trabajo de la cola, salvo que ya se esté dentro de uno. */
export function conParada<T>(senal: AbortSignal, hacer: () => T): T {
  const deFuera = paradaDelTrabajo();
  return trabajo.run({ id: trabajoActual(), senal: deFuera ? AbortSignal.any([deFuera, senal]) : senal }, hacer);
}
export const trabajoActual = (): number | null => trabajo.getStore()?.id ?? null;
export const paradaDelTrabajo = (): AbortSignal | undefined => trabajo.getStore()?.senal;

const enMarcha = new Map<string, AbortController>();

/** Mientras dura `hacer`, quien la ha pedido ve la respuesta según se escribe y la puede parar. Sin `id`, ninguna de las dos. */
export async function conPeticion<T>(
  id: string | null | undefined,
  enviar: (trozo: TrozoDeRespuesta) => void,
  hacer: () => Promise<T>,
): Promise<T> {
  if (id == null) return hacer();
  const peticionId = exigirPeticion(id);
  if (enMarcha.has(peticionId)) throw new ErrorDeUso("Esa petición ya está en marcha.");
  const parada = new AbortController();
  enMarcha.set(peticionId, parada);
  let llamada = 0;
  const contexto: ContextoDePeticion = {
    senal: parada.signal,
    alEmpezarLlamada() {
      llamada += 1;
      if (llamada > 1) enviar({ peticionId, llamada, texto: "" }); // lo escrito hasta aquí ya no es la respuesta
    },
    alTrozo: (texto) => enviar({ peticionId, llamada, texto }),
  };
  try {
    return await peticion.run(contexto, hacer);
  } finally {
    enMarcha.delete(peticionId);
  }
}

/** Dice si seguía en marcha. */
export function cancelarPeticion(id: string): boolean {
  const parada = enMarcha.get(id);
  parada?.abort();
  return parada !== undefined;
}

/** Los trozos van sólo a la ventana que los ha pedido, y con la aplicación bloqueada, a ninguna. */
export const enviarTrozo =
  (pagina: Pagina) =>
  (trozo: TrozoDeRespuesta): void => {
    if (!estaBloqueada() && pagina.viva) pagina.avisar(ia.alTrozo, trozo);
  };
