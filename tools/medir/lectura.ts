import { setTimeout as esperar } from "node:timers/promises";
import { abrirGaleria } from "../galeria/abrirGaleria.ts";
import { mediana, type Medida } from "./medida.ts";

interface Apertura {
  readonly primeraPantalla: number;
  readonly pausaMasLarga: number;
}

declare const abrirApunte: () => Promise<Apertura>;
declare const ponerDeUnaVez: () => Promise<number>;

const VECES = 7;

/** Abrir un apunte de 400.000 caracteres, frente a convertirlo entero a HTML y ponerlo de una vez. */
export async function* medir(): AsyncGenerator<Medida> {
  await using galeria = await abrirGaleria();
  const abiertos: Apertura[] = [];
  const deUnaVez: number[] = [];
  for (let vez = 0; vez < VECES; vez++) {
    await galeria.estrenar({ pagina: "lectura.html" });
    await esperar(500); // lo que se tarda, como poco, en elegir qué abrir
    abiertos.push(await galeria.pagina.evaluate(() => abrirApunte()));
    await galeria.estrenar({ pagina: "lectura.html" });
    deUnaVez.push(await galeria.pagina.evaluate(() => ponerDeUnaVez()));
  }
  const referencia = mediana(deUnaVez);
  const cifra = (cual: keyof Apertura) => mediana(abiertos.map((abierto) => abierto[cual]));
  yield { que: "empezar a leer un apunte largo", valor: cifra("primeraPantalla"), referencia, unidad: "ms" };
  yield { que: "la pausa más larga al abrirlo", valor: cifra("pausaMasLarga"), referencia, unidad: "ms" };
}
