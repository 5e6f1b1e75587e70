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
    let hasta = i + 1;
    while (trozos[hasta] && vaDebajo(trozos[hasta - 1]!, trozos[hasta]!)) hasta += 1;
    const suyos = trozos.slice(i, hasta);
    const punta = suyos.length > 1 ? puntaDe(suyos.map(({ str }) => str).join("")) : undefined;
    if (punta) {
      const medio = (suyos[0]!.transform[5]! + suyos.at(-1)!.transform[5]!) / 2;
      juntos.push({ ...suyos[0]!, str: punta, transform: suyos[0]!.transform.with(5, medio) });
    } else for (const suyo of suyos) juntos.push(suyo);
    i = hasta;
  }
  return juntos;
}

/** Con la punta de abajo acaba una flecha, y con la de arriba empieza otra. */
const vaDebajo = (anterior: Trozo, { str, fontName, transform }: Trozo): boolean =>
  [CUERPO, ARRIBA].includes(anterior.str) &&
  [CUERPO, ABAJO].includes(str) &&
  fontName === anterior.fontName &&
  Math.abs(transform[4]! - anterior.transform[4]!) < 0.1;

function puntaDe(escrito: string): string | undefined {
  const cuerpo = escrito.replaceAll(CUERPO, "");
  if (cuerpo === ABAJO && escrito.endsWith(ABAJO)) return "↓";
  return cuerpo === ARRIBA && escrito.startsWith(ARRIBA) ? "↑" : undefined;
}
