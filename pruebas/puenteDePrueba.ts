import type { Aviso, Canal, Operacion } from "../bridge/canal.ts";
import { PLANO_DEL_PUENTE } from "../bridge/canales.ts";
import { montarPuente } from "../bridge/puente.ts";

type Contestar<F extends Operacion> = (
  ...args: Parameters<F>
) => Awaited<ReturnType<F>> | Promise<Awaited<ReturnType<F>>>;

const respuestas = new Map<string, (...args: never[]) => unknown>();
const oyentes = new EventTarget();

/** Lo que contesta el núcleo de mentira en un canal. Quien no tiene respuesta falla como un fallo interno. */
export const contestar = <F extends Operacion>(canal: Canal<F>, respuesta: Contestar<F>): void =>
  void respuestas.set(canal.nombre, respuesta);

export const avisar = <T>(aviso: Aviso<T>, carga: T): void =>
  void oyentes.dispatchEvent(new CustomEvent(aviso.nombre, { detail: structuredClone(carga) }));

const orvela = montarPuente(
  PLANO_DEL_PUENTE,
  {
    async pedir(canal, args) {
      const respuesta = respuestas.get(canal);
      if (!respuesta) throw new Error("Algo ha fallado por dentro. Vuelve a intentarlo.");
      return structuredClone(await respuesta(...(structuredClone(args) as never[])));
    },
    enviar() {},
    escuchar(canal, oyente) {
      const recibir = (suceso: Event) => oyente((suceso as CustomEvent<unknown>).detail);
      oyentes.addEventListener(canal, recibir);
      return () => oyentes.removeEventListener(canal, recibir);
    },
  },
  { controlesVentanaPropios: false, alturaBarraTitulo: 0, teclaComando: "Ctrl", musicaDisponible: false },
);

/** La interfaz toma el puente de la ventana al cargarse: este fichero se importa antes que ella. Sin navegador, la pone. */
const global = globalThis as { window?: EventTarget };
global.window ??= new EventTarget();
Object.assign(global.window, { orvela });
