import type { Raya } from "../dibujos/trazados.ts";
import { enFila } from "./enFila.ts";
import { ACENTO } from "./juntarPiezas.ts";
import { esSuma, juntar, type Signo } from "./ordenDeFormula.ts";
import { letraDe, PEQUENA } from "./pieza.ts";
import { esAlto } from "./sitioDeFormula.ts";

const HUECO_DE_PALABRA = 0.4;

/** Unas ecuaciones, una debajo de otra, y detrás lo que se sigue de ellas, que va a media altura: «⇒ x = 2». */
export function porFilas<T>(parte: readonly Signo<T>[], esDeNavegador: boolean): readonly Signo<T>[] {
  const grande = PEQUENA * letraDe(parte);
  const alturas = parte
    // La flecha de un vector o el gorro de una letra no hacen una fila.
    .flatMap(({ y, tam, texto }) => (tam > grande && !esSuma(texto) && texto !== "→" && !ACENTO.test(texto) ? [y] : []))
    .toSorted((una, otra) => otra - una)
    .filter((y, i, todas) => i === 0 || todas[i - 1]! - y > 0.3 * grande);
  // Un «lím» o una «∑» que se han quedado solos no tienen ningún renglón.
  if (alturas.length === 0) return enFila(parte);
  const cercana = ({ y }: Signo<T>) =>
    alturas.reduce((una, otra) => (Math.abs(otra - y) < Math.abs(una - y) ? otra : una));
  // Los límites que una suma lleva a su derecha se meten entre los de la que tiene debajo, y no por eso se mezclan sus filas.
  const sumas = parte.filter(({ texto }) => esSuma(texto));
  const esLimite = ({ x, y, tam }: Signo<T>) =>
    tam <= grande &&
    sumas.some(
      (suma) => x > suma.fin - 0.3 * suma.tam && x < suma.fin + 2 * suma.tam && Math.abs(y - suma.y) < suma.tam,
    );
  const filas = Array.from(Map.groupBy(parte, cercana).values(), (fila) => ({
    fila,
    sitio: juntar(fila.filter((signo) => !esLimite(signo))),
  }));
  const sePisan = (una: Raya, otra: Raya) => Math.min(una.arriba, otra.arriba) - Math.max(una.abajo, otra.abajo);
  const vaDetras = (una: Raya, otra: Raya) => una.x > otra.fin && sePisan(una, otra) > 0;
  // Lo que hay entre los paréntesis de una matriz también va en varias filas; lo que divide un quebrado sólo roza al de debajo.
  const estanSeparadas = filas.every(({ sitio }, i) =>
    filas.every(
      ({ sitio: otro }, j) =>
        i === j || sePisan(sitio, otro) < 0.25 * grande || sitio.x > otro.fin || sitio.fin < otro.x,
    ),
  );
  if (!estanSeparadas) return esDeNavegador ? conSusPalabras(enFila(parte)) : enFila(parte);
  return filas
    .toSorted(({ sitio: una }, { sitio: otra }) => otra.y - una.y)
    .toSorted(({ sitio: una }, { sitio: otra }) => Number(vaDetras(una, otra)) - Number(vaDetras(otra, una)))
    .flatMap(({ fila }) => enFila(fila));
}

/** En un cuadro sinóptico, lo que dice cada llave va seguido, aunque en medio empiece lo de otra fila. */
function conSusPalabras<T>(fila: readonly Signo<T>[]): readonly Signo<T>[] {
  const puestos = new Set<Signo<T>>();
  // Entre la «K» y «aL» de «K₁aL» no hay un espacio, sino un subíndice.
  const tieneAlgoEnMedio = ({ fin, y, tam }: Signo<T>, { x }: Signo<T>) =>
    fila.some((otro) => otro.x > fin - 0.1 * tam && otro.fin < x + 0.1 * tam && Math.abs(otro.y - y) < 0.6 * tam);
  for (const primero of fila) {
    if (puestos.has(primero)) continue;
    puestos.add(primero);
    let ultimo = primero;
    for (const otro of fila) {
      if (puestos.has(otro) || !sigueLaFrase(ultimo, otro) || tieneAlgoEnMedio(ultimo, otro)) continue;
      puestos.add(otro);
      ultimo = otro;
    }
  }
  return [...puestos];
}

/** Dos letras sueltas son un producto, y la «ı» y su tilde, una letra. */
const DE_PALABRA = /\p{L}{2}|[ı´ˊ`ˋ¨˜]|\p{L},$/u;

/** Las letras con tilde pueden venir de otra fuente, algo menor. */
function sigueLaFrase(una: Signo<unknown>, otra: Signo<unknown>): boolean {
  const { fin, y, tam } = una;
  const cerca = (lejos: number, tope: number) => Math.abs(lejos) < tope * tam;
  return (
    cerca(otra.x - fin, HUECO_DE_PALABRA) &&
    cerca(otra.y - y, 0.1) &&
    cerca(otra.tam - tam, 0.1) &&
    ![una, otra].some(esAlto) &&
    [una, otra].some(({ texto }) => DE_PALABRA.test(texto))
  );
}
