import { setTimeout as esperar } from "node:timers/promises";
import type { Pagina } from "../../anfitrion/index.ts";

const PLAZO = 500;

export const esDelDiario = (clave: string): boolean => clave.startsWith("diario:");

/** Lo que se estaba escribiendo al bloquear. Sólo en memoria, y nunca en una ventana bloqueada. */
let enCustodia: Readonly<Record<string, unknown>> = {};

/** Una página que no contesta no puede retrasar el bloqueo. */
const conPlazo = <T>(respuesta: Promise<T>) =>
  Promise.race([respuesta.catch(() => undefined), esperar(PLAZO, undefined, { ref: false })]);

/** Tras bloquear: toma en custodia lo que nadie ha guardado y vuelve a empezar la ventana, ya en su candado. */
export async function recargarBloqueada(pagina: Pagina): Promise<void> {
  const recogido = await conPlazo(pagina.ejecutar<string | undefined>("() => window.borradores?.recoger()"));
  if (recogido) enCustodia = { ...enCustodia, ...(JSON.parse(recogido) as typeof enCustodia) };
  await pagina.recargar();
}

/** Tras abrir. Lo del Diario sólo vuelve cuando se abre el Diario. */
export async function devolverBorradores(pagina: Pagina, delDiario = false): Promise<void> {
  const { suyos = [], otros = [] } = Object.groupBy(Object.entries(enCustodia), ([clave]) =>
    esDelDiario(clave) === delDiario ? "suyos" : "otros",
  );
  if (suyos.length === 0) return;
  const texto = JSON.stringify(Object.fromEntries(suyos));
  await conPlazo(pagina.ejecutar("(texto) => window.borradores?.devolver(texto)", texto));
  enCustodia = Object.fromEntries(otros);
}
