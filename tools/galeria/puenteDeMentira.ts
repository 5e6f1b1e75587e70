import type { Puente } from "../../bridge/puente.ts";

/** Un núcleo que guarda los ajustes en memoria, dice que sí a lo demás y falla en lo que se le pida. */
export const nucleoDeMentira = {
  ajustes: {} as Record<string, string>,
  fallan: [] as string[],
  /** Lo que se ha pedido de un curso y aún no tiene respuesta: la da quien mira. */
  esperan: [] as { curso: number | null; contestar(texto: string): void; fallar(fallo: Error): void }[],
};

export const traerDelCurso = (curso: number | null): Promise<string> =>
  new Promise((contestar, fallar) => nucleoDeMentira.esperan.push({ curso, contestar, fallar }));

const contestar: Readonly<Record<string, (...args: never[]) => unknown>> = {
  "ajustes.todos": () => ({ ...nucleoDeMentira.ajustes }),
  "ajustes.escribir": (clave: string, valor: string) => void (nucleoDeMentira.ajustes[clave] = valor),
  "ajustes.escribirVarios": (grupo: Record<string, string>) => void Object.assign(nucleoDeMentira.ajustes, grupo),
};

async function pedir(operacion: string, args: unknown[]): Promise<unknown> {
  const conClave = `${operacion}:${String(args[0])}`;
  if (nucleoDeMentira.fallan.some((falla) => falla === operacion || falla === conClave)) {
    throw new Error("No se ha podido guardar.");
  }
  return contestar[operacion]?.(...(args as never[])) ?? null;
}

const miembro = (nombre: string) =>
  new Proxy(
    {},
    {
      get: (_, operacion) =>
        String(operacion).startsWith("al")
          ? () => () => {}
          : (...args: unknown[]) => pedir(`${nombre}.${String(operacion)}`, args),
    },
  );

const entorno = {
  controlesVentanaPropios: false,
  alturaBarraTitulo: 0,
  teclaComando: "Ctrl",
  musicaDisponible: false,
};

Object.assign(globalThis, {
  orvela: new Proxy({} as Puente, { get: (_, nombre) => (nombre === "entorno" ? entorno : miembro(String(nombre))) }),
});
