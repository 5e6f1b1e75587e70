import { AlmacenDeLaPortada } from "../../almacenes/index.ts";
import { AlmacenDelAspecto, encuadreCentrado } from "../../kit/index.ts";

/** Una foto recién puesta sale centrada y a la vista, aunque la de antes estuviera encuadrada de otra forma u oculta. */
async function estrenar(puesta: Promise<boolean>): Promise<void> {
  if (!(await puesta)) return;
  const { aspecto, ponerAspecto, ponerEncuadre } = AlmacenDelAspecto.getState();
  await Promise.all([
    ponerEncuadre(encuadreCentrado),
    aspecto.portada_oculta === "1" && ponerAspecto("portada_oculta", "0"),
  ]);
}

export const elegirFotoDePortada = (): Promise<void> => estrenar(AlmacenDeLaPortada.getState().elegir());
export const soltarFotoDePortada = (testigo: string): Promise<void> =>
  estrenar(AlmacenDeLaPortada.getState().soltar(testigo));
