import { PEQUENA } from "./formulas/pieza.ts";
import { escribirRenglon } from "./formulas/renglon.ts";
import { estaDeLado, estaInclinado } from "./giro.ts";
import type { Trozo } from "./trozo.ts";

const ALTO_DE_LETRA = 0.6;
/** Lo que separa dos palabras, en letras. */
const ENTRE_ROTULOS = 0.3;

/**
 * Lo que en una página derecha sigue de lado, como los nombres de las barras de un gráfico, ocupa sólo lo que alzan sus
 * letras: con su largo pisaría lo que tiene a la derecha. Los inclinados, en un renglón, están a la altura de su punta de
 * arriba, que es la que toca el eje.
 */
export function tumbarLoDeLado<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const rotulos: T[][] = [];
  for (const trozo of trozos) {
    const anterior = rotulos.at(-1);
    if (anterior && sigueDeLado(anterior, trozo)) anterior.push(trozo);
    else rotulos.push([trozo]);
  }
  const juntos = rotulos.map(juntarRotulo);
  return quitarMarcasDeAgua(juntos).map((trozo, i, todos) => {
    const [a = 0, b = 0, c = 0, d = 0, x = 0, y = 0] = trozo.transform;
    const tam = Math.hypot(c, d);
    const [avanza, sube] = [a, b].map((lado) => (trozo.width * lado) / Math.hypot(a, b)) as [number, number];
    if (estaInclinado(trozo.transform)) {
      const sitio = [tam, 0, 0, tam, x + Math.min(0, avanza), y + Math.max(0, sube)];
      const hastaElOtro = aLoQueEsta(trozo, todos[i + 1]) - ENTRE_ROTULOS * tam;
      return { ...trozo, width: Math.min(Math.abs(avanza), Math.max(0, hastaElOtro)), transform: sitio };
    }
    if (!estaDeLado(trozo)) return trozo;
    const width = ALTO_DE_LETRA * tam;
    return { ...trozo, width, transform: [tam, 0, 0, tam, b > 0 ? x - width : x, b > 0 ? y : y - trozo.width] };
  });
}

/** Lo que se aparta de un rótulo inclinado el que lleva al lado, que empieza debajo o encima de él y no donde acaba. */
function aLoQueEsta({ transform }: Trozo, otro: Trozo | undefined): number {
  const [a = 0, b = 0, c = 0, d = 0, x = 0, y = 0] = transform;
  const [suA = 0, suB = 0, , , suX = 0, suY = 0] = otro?.transform ?? [];
  const seAparta = Math.abs((suX - x) * b - (suY - y) * a) / Math.hypot(a, b);
  const vaAlLado = a === suA && b === suB && suX > x && seAparta > Math.hypot(c, d) / 2;
  return vaAlLado ? suX - x : Infinity;
}

const TAMANO_DE_MARCA = 30;

/** «BORRADOR», en letra enorme y de esquina a esquina, no es de lo que tiene debajo. Los renglones de una nota torcida también se pisan. */
function quitarMarcasDeAgua<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const derechos = trozos.filter(({ str, transform }) => str.trim() && !estaInclinado(transform));
  const esMarca = ({ width, transform }: T) => {
    const [a = 0, b = 0, c = 0, d = 0, x = 0, y = 0] = transform;
    if (Math.hypot(c, d) < TAMANO_DE_MARCA || !estaInclinado(transform)) return false;
    const [fin, alto] = [x + (width * a) / Math.hypot(a, b), y + (width * b) / Math.hypot(a, b)];
    const debajo = derechos.filter(({ transform: [, , , , suX = 0, suY = 0] }) => {
      return suX > Math.min(x, fin) && suX < Math.max(x, fin) && suY > Math.min(y, alto) && suY < Math.max(y, alto);
    });
    return debajo.length > 2;
  };
  const marcas = new Set(trozos.filter(esMarca));
  return marcas.size > 0 ? trozos.filter((trozo) => !marcas.has(trozo)) : trozos;
}

function sigueDeLado(rotulo: readonly Trozo[], trozo: Trozo): boolean {
  const [primero, ultimo] = [rotulo[0]!, rotulo.at(-1)!];
  const [[, b = 0, c = 0, , x = 0], [, suB = 0, suC = 0, , suX = 0, suY = 0]] = [primero.transform, trozo.transform];
  const fin = ultimo.transform[5]! + Math.sign(b) * ultimo.width;
  const holgura = Math.abs(c) / 2;
  // El exponente de un exponente sube más de media letra.
  const cabe = Math.abs(suC) < PEQUENA * Math.abs(c) ? 2 * holgura : holgura;
  return estaDeLado(primero) && b * suB > 0 && Math.abs(suX - x) < cabe && Math.abs(suY - fin) < holgura;
}

/** El rótulo de un eje, con sus exponentes y sus subíndices si los lleva: «a (m/s^2)». */
function juntarRotulo<T extends Trozo>(rotulo: readonly T[]): T {
  const [primero] = rotulo as readonly [T, ...T[]];
  if (rotulo.length === 1) return primero;
  const [a = 0, b = 0, c = 0, d = 0, x = 0, y = 0] = primero.transform;
  const tam = Math.hypot(c, d);
  const piezas = rotulo.map(({ str, width, transform: [, , suC = 0, suD = 0, suX = 0, suY = 0] }) => {
    const [avanza, sube] = [(suX - x) * a + (suY - y) * b, (suY - y) * a - (suX - x) * b];
    const empieza = avanza / Math.hypot(a, b);
    return {
      texto: str,
      x: empieza,
      fin: empieza + width,
      y: sube / Math.hypot(a, b),
      tam: Math.hypot(suC, suD),
      fija: false,
    };
  });
  const vaEnUnRenglon = piezas.every((pieza) => pieza.tam > PEQUENA * tam);
  const str = vaEnUnRenglon
    ? rotulo.map((uno) => uno.str).join("")
    : escribirRenglon(
        piezas.filter(({ texto }) => texto.trim()),
        0,
        tam,
      );
  return { ...primero, str, width: piezas.at(-1)!.fin };
}
