import type { Raya } from "../dibujos/trazados.ts";
import type { Trozo } from "../trozo.ts";
import { deMenorAMayor, type Escrito, estaDentro } from "./cajas.ts";

interface Puesto<T extends Trozo> extends Escrito {
  readonly trozo: T;
  readonly estaEscrito: boolean;
}

function enSuSitio<T extends Trozo>(trozo: T): Puesto<T> {
  const { str, width, transform } = trozo;
  const [a = 0, b = 0, c = 0, d = 0, x = 0, y = 0] = transform;
  // Las fechas de un eje van inclinadas.
  const fin = x + (width * a) / (Math.hypot(a, b) || 1);
  return { trozo, estaEscrito: str.trim() !== "", x, fin, y, tam: Math.hypot(c, d) };
}

/** La parte del papel que ocupa el fondo de la página, que lo lleva todo y no es ningún recuadro. */
const CASI_TODO = 0.95;

/**
 * El título de un recuadro, dentro de él o a caballo de su borde, se lee delante de lo que lleva, aunque se pinte después: en
 * LaTeX, el de cada recuadro de una chuleta se pone encima cuando ya está hecho.
 */
export function subirTitulosDeCaja<T extends Trozo>(
  trozos: readonly T[],
  { cajas, papel }: { readonly cajas: readonly Raya[]; readonly papel: number },
): readonly T[] {
  // Una gráfica tiene cientos de recuadros, y cada uno los mira todos.
  const puestos = trozos.map(enSuSitio);
  const sinFondo = cajas.filter(({ x, fin, abajo, arriba }) => (fin - x) * (arriba - abajo) < CASI_TODO * papel);
  for (const caja of deMenorAMayor(sinFondo)) {
    const esSuyo = (uno: Puesto<T>) => uno.estaEscrito && estaDentro(uno, caja, caja.arriba + 0.6 * uno.tam);
    const desde = puestos.findIndex(esSuyo);
    if (desde === -1) continue;
    let fin = desde + 1;
    while (fin < puestos.length && (!puestos[fin]!.estaEscrito || esSuyo(puestos[fin]!))) fin += 1;
    const suyos = puestos.slice(desde, fin);
    const titulo = buscarTitulo(suyos);
    if (!titulo) continue;
    const { desde: suPrincipio, hasta } = titulo;
    puestos.splice(desde, hasta, ...suyos.slice(suPrincipio, hasta), ...suyos.slice(0, suPrincipio));
  }
  return puestos.map(({ trozo }) => trozo);
}

/** De dónde a dónde va el título entre lo que lleva un recuadro, si se ha pintado detrás de lo que encabeza. */
function buscarTitulo(suyos: readonly Puesto<Trozo>[]): { readonly desde: number; readonly hasta: number } | undefined {
  // Un espacio suelto no siempre dice dónde está.
  let sitio = suyos[0]!;
  const sitios = suyos.map((uno) => (sitio = uno.estaEscrito ? uno : sitio));
  const techo = Math.max(...sitios.map(({ y }) => y));
  const titulo = sitios.findIndex(({ y }) => y === techo);
  const texto = sitios.slice(0, titulo);
  const alto = Math.max(...texto.map(({ y, tam }) => y + 0.8 * tam));
  const bajo = Math.min(...texto.map(({ y }) => y));
  const debajo = sitios.findIndex(({ y }, i) => i > titulo && y < alto);
  const hasta = debajo === -1 ? suyos.length : debajo;
  const escrito = suyos.slice(titulo, hasta).reduce((todo, { trozo }) => todo + trozo.str, "");
  const esTitulo =
    texto.length > 0 &&
    techo > alto &&
    /\p{L}{3}/u.test(escrito) &&
    // Lo que sigue más abajo puede ser el título del recuadro siguiente, pegado a éste; si no, es otra columna.
    (sitios.slice(hasta).every(({ y }) => y < bajo) || esDeGrafica(sitios[titulo]!, { texto, alto }, sitios[hasta]));
  return esTitulo ? { desde: titulo, hasta } : undefined;
}

/**
 * El de una gráfica va pegado encima de sus números, y detrás de él se pinta lo que dice qué es cada color; si eso va debajo, es
 * su nombre, y no el de la gráfica.
 */
function esDeGrafica(
  { x, fin, y, tam }: Escrito,
  { texto, alto }: { readonly texto: readonly Puesto<Trozo>[]; readonly alto: number },
  siguiente: Escrito | undefined,
): boolean {
  const nombraLosColores = siguiente && siguiente.y > y - 2 * tam && siguiente.x < fin && siguiente.fin > x;
  return (
    !nombraLosColores &&
    y < alto + 3 * tam &&
    texto.filter(({ trozo }) => /^[\d.,%\s]+$/.test(trozo.str)).length > 2 &&
    texto.some((uno) => uno.x < (x + fin) / 2) &&
    texto.some((uno) => uno.fin > (x + fin) / 2)
  );
}
