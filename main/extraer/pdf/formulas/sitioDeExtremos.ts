import { crecer } from "./cambiarPiezas.ts";
import { altoDe, loQueOcupan, medioDe, PEQUENA, type Pieza } from "./pieza.ts";
import { CIERRA, FLECHA, INTEGRAL, LIMITE, RELACION, SUMA } from "./signosConExtremos.ts";

/** Lo que un extremo puede separarse de lo suyo, y lo que una de sus letras de la siguiente. */
export const HUECO = 0.7;
const HUECO_DE_EXTREMO = 0.45;
/** Entre las palabras de uno que no tiene otro cerca: «max_(n,given k)». */
const HUECO_DE_PALABRA = 0.5;
export const VARIAS_PALABRAS = /\p{L}{3} \p{L}{2}/u;
const ES_PRIMA = /^[′\s]*$/;

export interface Extremos {
  readonly arriba: readonly Pieza[];
  readonly abajo: readonly Pieza[];
}

/** Los que van centrados, encima y debajo de la suya. */
export function encimaYDebajo(
  suma: Pieza,
  letra: number,
  chicas: readonly Pieza[],
  sumas: readonly Pieza[],
  juntoA: readonly Pieza[],
): Extremos | null {
  const { techo, suelo, x: desde, fin: hasta, lejos } = sitioDelSigno(suma, letra);
  const estaCentrada = (pieza: Pieza) => pieza.x < hasta && pieza.fin > desde && !ES_PRIMA.test(pieza.texto);
  const toca = (salto: number) => salto > -0.3 * letra && salto < lejos;
  // Lo que toca a una suma del renglón de debajo es suyo, si no se pintó con ésta.
  const libres = chicas.filter(
    (pieza) => juntoA.includes(pieza) || !sumas.some((otra) => esDeLaDeDebajo(pieza, otra, suma, suelo, letra)),
  );
  const debajo = libres.filter((pieza) => estaCentrada(pieza) && toca(suelo - altoDe(pieza).arriba));
  // Un límite sólo lleva algo encima si lo lleva también debajo, y un signo suelto es el de «x → 0^+», del renglón de encima.
  const puedeLlevar = ({ texto }: Pieza) =>
    !LIMITE.test(suma.texto) || (debajo.length > 0 && !/^[+−]$/.test(texto.trim()));
  const encima = chicas.filter(
    (pieza) => puedeLlevar(pieza) && estaCentrada(pieza) && toca(altoDe(pieza).abajo - techo),
  );
  // Los extremos de dos sumas seguidas casi se tocan.
  const haySeguidas = sumas.some(
    ({ x, fin, y }) => Math.abs(y - suma.y) < 0.3 * letra && x < suma.fin + 2.5 * letra && fin > suma.x - 2.5 * letra,
  );
  const esRelacion = RELACION.test(suma.texto);
  const entero = (semillas: readonly Pieza[], baja: boolean): readonly Pieza[] => {
    const posibles = chicas.filter((pieza) => semillas.some((una) => puedenIrJuntas(pieza, una, suma, juntoA)));
    const sonPalabras = semillas.some(({ texto }) => VARIAS_PALABRAS.test(texto));
    const hueco = sonPalabras ? HUECO_DE_PALABRA : haySeguidas ? 0.22 : HUECO_DE_EXTREMO;
    const primero = crecer(semillas, posibles, hueco);
    const tieneDosRenglones = baja || esRelacion || FLECHA.test(suma.texto);
    const todas = tieneDosRenglones
      ? crecer([...primero, ...segundoRenglon(primero, libres, baja)], posibles, hueco)
      : primero;
    const { x, fin } = loQueOcupan(todas);
    return esRelacion && Math.abs(x + fin - suma.x - suma.fin) > 0.4 * letra ? [] : todas;
  };
  const [arriba, abajo] = [entero(encima, false), entero(debajo, true)];
  return arriba.length + abajo.length > 0 ? { arriba, abajo } : null;
}

/** Entre qué alturas y qué márgenes está un signo, sin lo que lleva delante, y lo que puede apartarse de él un extremo. */
function sitioDelSigno(suma: Pieza, letra: number) {
  const esRelacion = RELACION.test(suma.texto);
  const flecha = esRelacion ? suma.texto : FLECHA.exec(suma.texto)?.[0];
  const { arriba: techo, abajo: suelo } =
    flecha && !suma.alto ? { arriba: suma.y + 0.5 * letra, abajo: suma.y } : altoDe(suma);
  // Puede venir con lo que lleva delante: «= lim».
  const signo = LIMITE.exec(suma.texto)?.[0] ?? flecha ?? SUMA.exec(suma.texto)![0];
  const x = suma.fin - ((suma.fin - suma.x) * signo.length) / suma.texto.length + 0.05 * letra;
  // El de arriba de una integral, que va inclinada, empieza donde ella acaba.
  const fin = suma.fin + (INTEGRAL.test(suma.texto) ? 0.1 : -0.1) * letra;
  // De lo que no se sabe cuánto mide, los extremos parecen más lejos.
  const lejos = (esRelacion ? 0.45 : flecha ? 0.3 : suma.alto ? 0.4 : 0.55) * letra;
  return { techo, suelo, x, fin, lejos };
}

function esDeLaDeDebajo(pieza: Pieza, otra: Pieza, suma: Pieza, suelo: number, letra: number): boolean {
  const salto = altoDe(pieza).abajo - altoDe(otra).arriba;
  const laToca = salto > -0.8 * letra && salto < suelo - altoDe(pieza).arriba + 0.1 * letra;
  return otra.y < suma.y - letra && laToca && pieza.x <= otra.fin + letra && pieza.fin >= otra.x - letra;
}

/** Si dos trozos pueden ser de un mismo extremo. */
const puedenIrJuntas = (pieza: Pieza, otra: Pieza, suma: Pieza, juntoA: readonly Pieza[]): boolean => {
  if (esExponenteEnLaWeb(pieza, otra)) return true;
  // Ahí sólo cuenta dónde está cada cosa: «25 °C» o «k=−∞» empiezan antes que su flecha o su suma, y acaban después.
  const estaEnLaWeb = suma.cuerpo !== undefined;
  const estanAUnLado = estaEnLaWeb || vaDelante(otra, suma) === vaDelante(pieza, suma);
  return estanAUnLado && juntoA.includes(otra) === juntoA.includes(pieza);
};

/** En una página web, las piezas de una fórmula van de izquierda a derecha: el signo de «x → 12^−» queda detrás del límite, y lo demás, delante. */
const esExponenteEnLaWeb = (pieza: Pieza, letra: Pieza): boolean =>
  pieza.cuerpo !== undefined && pieza.tam < PEQUENA * letra.tam && Math.abs(pieza.x - letra.fin) < 0.1 * letra.tam;

/** Cada extremo se pinta entero justo antes que su suma, o justo después: el de la de al lado puede tocarlo. */
const vaDelante = ({ orden = 0 }: Pieza, suma: Pieza): boolean => orden < (suma.orden ?? 0);

function segundoRenglon(primero: readonly Pieza[], chicas: readonly Pieza[], baja: boolean): readonly Pieza[] {
  const { x, fin } = loQueOcupan(primero);
  const borde = baja
    ? Math.min(...primero.map((una) => altoDe(una).abajo))
    : Math.max(...primero.map((una) => altoDe(una).arriba));
  return chicas.filter((una) => {
    const salto = baja ? borde - altoDe(una).arriba : altoDe(una).abajo - borde;
    return !primero.includes(una) && una.x < fin && una.fin > x && salto > -0.2 * una.tam && salto < 0.35 * una.tam;
  });
}

/** Los de una integral, y los de una suma en medio de un texto, van a su derecha: uno arriba y otro abajo. */
export function alLado(suma: Pieza, letra: number, chicas: readonly Pieza[], tope: number): Extremos {
  // De la que no se sabe cuánto mide, pueden estar más lejos.
  const margen = suma.alto || LIMITE.test(suma.texto) ? -0.1 * letra : letra;
  const [techo, suelo] = [altoDe(suma).arriba + margen, altoDe(suma).abajo - margen];
  // El de abajo de una integral se mete debajo de ella.
  const desde = suma.fin - 0.6 * Math.min(suma.fin - suma.x, letra) - 0.01;
  const sube = (pieza: Pieza) => altoDe(pieza).abajo - techo;
  // Uno con su exponente llega más arriba.
  const detras = chicas.filter((pieza) => pieza.x > desde && sube(pieza) < 0.3 * letra);
  const [arriba, abajo] = [true, false].map((estaEncima) => {
    const suyas = detras.filter((pieza) => medioDe(pieza) > medioDe(suma) === estaEncima);
    const primeras = suyas.filter((pieza) => {
      const estaCerca = pieza.x < suma.fin + HUECO * letra && pieza.x < tope + 1;
      // Lo que está a su altura sigue a la fórmula, aunque el signo sea de una letra más grande.
      const seAparta = Math.abs(medioDe(pieza) - medioDe(suma)) > 0.1 * letra;
      // Lo que sobresale por debajo es del renglón siguiente, si no sigue a un extremo: es el «1» de «∫_(T1)». Pero lo de un
      // paréntesis cuelga tanto como el quebrado que encierra: «1/(∂V/∂p)_T».
      const cuelga =
        CIERRA.test(suma.texto) && pieza.orden === suma.orden! + 1 && Math.abs(pieza.x - suma.fin) < 0.1 * letra;
      const cabe = altoDe(pieza).arriba > suelo - (cuelga ? 0.4 * letra : 0) && sube(pieza) < 0;
      return estaCerca && seAparta && cabe && !/^[=≡≈<>′\s]/.test(pieza.texto);
    });
    const primero = crecer(primeras, suyas, HUECO_DE_PALABRA);
    if (estaEncima || INTEGRAL.test(suma.texto)) return primero;
    // «j=0» y, debajo, «j≠i», van uno en medio del otro; el exponente del renglón siguiente, no.
    const segundo = crecer(segundoRenglon(primero, suyas, true), suyas, HUECO_DE_EXTREMO);
    const [{ x, fin }, { x: suX, fin: suFin }] = [loQueOcupan(primero), loQueOcupan(segundo)];
    return Math.abs(x + fin - suX - suFin) < 0.3 * letra ? [...primero, ...segundo] : primero;
  });
  // Lo que un límite tiene arriba es suyo si va justo encima de lo que tiene abajo.
  const [x, xDeAbajo] = [arriba!, abajo!].map((suyas) => Math.min(...suyas.map((una) => una.x))) as [number, number];
  const loLleva = !LIMITE.test(suma.texto) || Math.abs(x - xDeAbajo) < 0.1 * letra;
  return { arriba: loLleva ? arriba! : [], abajo: abajo! };
}
