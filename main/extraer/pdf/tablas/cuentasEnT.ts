import { type Raya, RAYAS_DE_UNA_PAGINA } from "../dibujos/trazados.ts";
import { IMPORTE } from "../formulas/palabras.ts";
import type { Trozo } from "../trozo.ts";
import { type CeldaConRayas, estaDentro, HOLGURA, type Reja } from "./rejas.ts";
import { juntarEnRenglones, type Renglon } from "./renglonesDeTabla.ts";

/** Lo menos que mide cada brazo de la «T», y lo más que mide entera. */
const BRAZO = 12;
const ANCHO = 320;

/** Lo que el nombre de la cuenta queda por encima de su raya, en letras. */
const ALTO_DEL_NOMBRE = 1.6;

/**
 * Las cuentas de un libro mayor: su nombre encima de una raya, y de en medio de ella cuelga otra que separa el debe del haber. Un
 * importe solo no diría de qué lado está.
 */
export function cuentasEnT(rayas: readonly Raya[], trozos: readonly Trozo[]): Reja[] {
  if (rayas.length > RAYAS_DE_UNA_PAGINA) return [];
  const tumbadas = rayas.filter(({ x, fin, abajo, arriba }) => arriba - abajo < HOLGURA && fin - x > 2 * BRAZO);
  const dePie = enteras(rayas.filter(({ x, fin, abajo, arriba }) => fin - x < HOLGURA && arriba - abajo > HOLGURA));
  return dePie.flatMap((mastil) => {
    const brazos = tumbadas.find(
      ({ x, fin, abajo }) =>
        Math.abs(abajo - mastil.arriba) < HOLGURA && x < mastil.x - BRAZO && fin > mastil.x + BRAZO && fin - x < ANCHO,
    );
    if (!brazos || dePie.some((otra) => otra !== mastil && laToca(otra, brazos))) return [];
    return comoReja(brazos, mastil, trozos) ?? [];
  });
}

/** LaTeX pinta una de pie por renglón. */
function enteras(dePie: readonly Raya[]): readonly Raya[] {
  const juntas: Raya[] = [];
  for (const raya of dePie.toSorted((una, otra) => una.x - otra.x || otra.arriba - una.arriba)) {
    const anterior = juntas.at(-1);
    const sigue = anterior && Math.abs(anterior.x - raya.x) < 0.5 && anterior.abajo - raya.arriba < HOLGURA;
    if (sigue) juntas[juntas.length - 1] = { ...anterior, abajo: Math.min(anterior.abajo, raya.abajo) };
    else juntas.push(raya);
  }
  return juntas;
}

const laToca = (raya: Raya, { x, fin, abajo }: Raya): boolean =>
  raya.x > x - HOLGURA && raya.x < fin + HOLGURA && raya.abajo < abajo + HOLGURA && raya.arriba > abajo - HOLGURA;

function comoReja({ x, fin, abajo: techo }: Raya, mastil: Raya, trozos: readonly Trozo[]): Reja | null {
  const renglonesEn = (sitio: Raya): readonly Renglon[] => {
    const suyos = trozos.filter(({ str, width, transform: [, , , tam = 0, suX = 0, y = 0] }) => {
      return str.trim() && estaDentro(sitio, suX + width / 2, y + tam / 4);
    });
    return suyos.length > 0 ? juntarEnRenglones(suyos) : [];
  };
  const filas = renglonesEn({ x, fin, arriba: techo, abajo: mastil.abajo });
  const escritos = filas.flatMap(({ tramos }) => tramos);
  const importes = escritos.filter(({ texto }) => IMPORTE.test(texto.trim())).length;
  // «Ventas  1.210» a cada lado son cuatro columnas, y se leen como las de otra tabla.
  const caben = filas.every(({ tramos }) => {
    const antes = tramos.filter(({ fin: hasta }) => hasta < mastil.x).length;
    return antes < 2 && tramos.slice(antes).length < 2 && tramos.slice(antes).every((tramo) => tramo.x > mastil.x);
  });
  if (escritos.length < 2 || !caben || 2 * importes < escritos.length) return null;
  const { tam } = filas[0]!;
  const encima = renglonesEn({ x, fin, arriba: techo + ALTO_DEL_NOMBRE * tam, abajo: techo });
  const [nombre, otro] = encima.flatMap(({ tramos }) => tramos);
  const tieneNombre = nombre && !otro && nombre.x < mastil.x && nombre.fin > mastil.x;
  const arriba = tieneNombre ? techo + ALTO_DEL_NOMBRE * tam : techo;
  const deNombre: CeldaConRayas = { fila: 0, columna: 0, ancho: 2, alto: 1, x, fin, arriba, abajo: techo };
  const lados = [x, mastil.x, fin];
  const celdas = filas.flatMap((renglon, i) => {
    const entre = (uno: Renglon | undefined, suyo: Renglon | undefined) =>
      uno && suyo ? (uno.abajo + suyo.arriba) / 2 : undefined;
    const sitio = {
      fila: i + Number(tieneNombre ?? false),
      alto: 1,
      ancho: 1,
      arriba: entre(filas[i - 1], renglon) ?? techo,
      abajo: entre(renglon, filas[i + 1]) ?? mastil.abajo,
    };
    return [0, 1].map((columna) => ({ ...sitio, columna, x: lados[columna]!, fin: lados[columna + 1]! }));
  });
  return { x, fin, arriba, abajo: mastil.abajo, celdas: tieneNombre ? [deNombre, ...celdas] : celdas, conHuecos: true };
}
