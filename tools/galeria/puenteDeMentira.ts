import type { Puente } from "../../bridge/puente.ts";

/** Un núcleo que dice que sí a todo y no guarda nada: basta para mirar las piezas. */
const callado: ProxyHandler<object> = {
  get: (_, operacion) => {
    if (operacion === "todos") return () => Promise.resolve({});
    return String(operacion).startsWith("al") ? () => () => {} : () => Promise.resolve(null);
  },
};

const entorno = {
  controlesVentanaPropios: false,
  alturaBarraTitulo: 52,
  teclaComando: "Ctrl",
  musicaDisponible: false,
};

Object.assign(globalThis, {
  orvela: new Proxy({} as Puente, { get: (_, miembro) => (miembro === "entorno" ? entorno : new Proxy({}, callado)) }),
});
