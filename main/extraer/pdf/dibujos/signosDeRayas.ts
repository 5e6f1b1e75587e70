import type { Raya } from "./dibujos.ts";
import type { Trozo } from "../trozo.ts";

/** Lo que mide el de LaTeX, en letras, y a qué altura del renglón va su medio, en puntos. */
const LARGO = [0.25, 0.4] as const;
const ALTURA = 0.2;
/** Más lejos de la última letra, es que empieza una palabra: «la variable _x». */
const SEPARADO = 0.25;

/** Al pie de una diapositiva muy llena, el texto pisa los botones de Beamer, que llevan unas rayas encima de otras. */
const esDeIcono = (raya: Raya, cortas: readonly Raya[]) =>
  cortas.some(
    ({ x, fin, abajo }) => x < raya.fin && fin > raya.x && abajo !== raya.abajo && Math.abs(abajo - raya.abajo) < 3,
  );

/** En qué puesto de un trozo está el signo que toca una raya; -1 si no lo hay cerca. */
function buscarDebajo({ x, fin }: Raya, { str, width, transform }: Trozo, signo: string): number {
  const letras = Array.from(str);
  const sitio = (((x + fin) / 2 - transform[4]!) / width) * letras.length - 0.5;
  const lejos = letras.map((letra, i) => (letra === signo ? Math.abs(i - sitio) : Infinity));
  const cercano = Math.min(...lejos);
  return cercano < 3 ? lejos.indexOf(cercano) : -1;
}

/** Las fuentes de LaTeX que no traen el «€» lo dibujan: una «C» con dos rayas, que empiezan en el mismo sitio. */
export function ponerEuros<T extends Trozo>(trozos: readonly T[], rayas: readonly Raya[]): readonly T[] {
  const pares = rayas.filter((raya, i) => {
    const otra = rayas[i + 1];
    return otra && Math.abs(otra.x - raya.x) < 0.1 && raya.fin - raya.x < 20 && raya.abajo > otra.abajo;
  });
  if (pares.length === 0) return trozos;
  return trozos.map((trozo) => {
    const { str, width, transform } = trozo;
    const [, , , tam = 0, desde = 0, pie = 0] = transform;
    const suyas = pares.filter(({ x, fin, abajo }) => {
      const [largo, sube] = [(fin - x) / tam, (abajo - pie) / tam];
      return x > desde - 0.1 * tam && fin < desde + width && largo > 0.4 && largo < 0.7 && sube > 0.3 && sube < 0.5;
    });
    const puestos = new Set(suyas.map((raya) => buscarDebajo(raya, trozo, "C")));
    return puestos.size > 0
      ? { ...trozo, str: Array.from(str, (letra, i) => (puestos.has(i) ? "€" : letra)).join("") }
      : trozo;
  });
}

/**
 * En muchos PDF de LaTeX, el guion bajo de «num_bandas» no es una letra sino una raya al pie del renglón, y en su sitio
 * llega un espacio.
 */
export function ponerGuionesBajos<T extends Trozo>(trozos: readonly T[], rayas: readonly Raya[]): readonly T[] {
  const cortas = rayas.filter(({ x, fin, abajo, arriba }) => fin - x < 12 && arriba - abajo < 1);
  if (cortas.length === 0) return trozos;
  return trozos.map((trozo) => {
    const { str, width, transform } = trozo;
    const [, , , tam = 0, desde = 0, pie = 0] = transform;
    const letras = Array.from(str);
    let [puesto, hasta] = [-1, -Infinity];
    for (const raya of cortas) {
      const { x, fin, abajo, arriba, hueco = 0 } = raya;
      const largo = (fin - x) / tam;
      const estaAlPie = Math.abs((abajo + arriba) / 2 - pie - ALTURA) < 0.15;
      const estaDentro = x > desde - 0.1 * tam && fin < desde + width + 0.1 * tam;
      if (!estaAlPie || !estaDentro || largo < LARGO[0] || largo > LARGO[1] || esDeIcono(raya, cortas)) continue;
      const cercano = buscarDebajo(raya, trozo, " ");
      const empiezaPalabra = hueco > SEPARADO * tam && hueco < tam;
      // Detrás de otro, como en «__init__», va en su mismo hueco.
      if (x > hasta - 0.1 * tam && x < hasta + 0.2 * tam) letras[puesto] += "_";
      else if (fin !== hasta && cercano !== -1) letras[(puesto = cercano)] = empiezaPalabra ? " _" : "_";
      hasta = fin;
    }
    return { ...trozo, str: letras.join("") };
  });
}
