import type { Trozo } from "../trozo.ts";

/** El cuerpo de una flecha muy alta, que TeX pinta en trozos, y la letra que lleva su punta al final o al principio. */
const CUERPO = "\uf8e6";
const ABAJO = "y";
const ARRIBA = "x";

/** Las flechas que bajan o suben en un diagrama, cada una en un solo signo a media altura. */
export function juntarFlechasAltas<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  if (!trozos.some(({ str }) => str === CUERPO)) return trozos;
  const juntos: T[] = [];
  for (let i = 0; i < trozos.length;) {
    let hasta = i;
    while (trozos[hasta] && vaDebajo(trozos[i]!, trozos[hasta]!)) hasta += 1;
    const suyos = trozos.slice(i, hasta);
    const punta = suyos.length > 1 ? puntaDe(suyos.map(({ str }) => str).join("")) : undefined;
    if (punta) {
      const medio = (suyos[0]!.transform[5]! + suyos.at(-1)!.transform[5]!) / 2;
      juntos.push({ ...suyos[0]!, str: punta, transform: suyos[0]!.transform.with(5, medio) });
    } else juntos.push(trozos[i]!);
    i += punta ? suyos.length : 1;
  }
  return juntos;
}

const vaDebajo = (primero: Trozo, { str, fontName, transform }: Trozo): boolean =>
  [CUERPO, ABAJO, ARRIBA].includes(str) &&
  fontName === primero.fontName &&
  Math.abs(transform[4]! - primero.transform[4]!) < 0.1;

function puntaDe(escrito: string): string | undefined {
  const cuerpo = escrito.replaceAll(CUERPO, "");
  if (cuerpo === ABAJO && escrito.endsWith(ABAJO)) return "↓";
  return cuerpo === ARRIBA && escrito.startsWith(ARRIBA) ? "↑" : undefined;
}
