import { agrupar, escribirRotulo } from "../../exponentes.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { crecer, partir, sustituir } from "./cambiarPiezas.ts";
import { enFila, enRenglones } from "./enFila.ts";
import { altoDe, letraDe, loQueOcupan, PEQUENA, type Pieza, TUMBADA } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";
import { cuelgaDe } from "./rotulos.ts";

const PUNTAS = 4;
/** Lo que una llave puede quedar de la raya de su quebrado, en letras. */
const CERCA_DE_SU_RAYA = 3;
/** Lo que no llegan a separarse en altura las puntas de una misma llave, en puntos. */
const MISMA_ALTURA = 1;
/** Lo que una llave puede quedar del renglón que abarca, si lleva un quebrado, en letras. */
const BAJO_UN_QUEBRADO = 1.6;
/** Lo más que separa dos trozos de un mismo rótulo, en letras. */
const HUECO_DE_ROTULO = 0.35;

interface Llave {
  readonly texto: string;
  readonly x: number;
  readonly fin: number;
  readonly y: number;
  readonly tam: number;
  /** Por dónde pasa, que en muchas fuentes no es la altura desde la que se pinta. */
  readonly medio: number;
}

/** Sin las rayas que van de una punta de una llave a su pico, que no son de un quebrado. */
export function sinRayasDeLlaves(rayas: readonly Raya[], piezas: readonly Pieza[]): readonly Raya[] {
  const puntas = piezas.filter(({ texto }) => TUMBADA.test(texto));
  if (puntas.length === 0) return rayas;
  const laToca = (raya: Raya) => (punta: Pieza) =>
    Math.abs(punta.y - raya.abajo) < 1 && Math.min(Math.abs(punta.fin - raya.x), Math.abs(punta.x - raya.fin)) < 1;
  return rayas.filter((raya) => !puntas.some(laToca(raya)));
}

/** Lo que una llave tumbada abarca, con su rótulo: «(1 + 1 + 1)_(n veces)». */
export const ponerLlaves = (piezas: readonly Pieza[]): readonly Pieza[] =>
  rotularTodas(piezas, juntarPuntas(piezas.filter(({ texto }) => TUMBADA.test(texto))));

/** Las de dentro de un sistema, antes de que sea una sola cosa: sus rótulos parecerían otras filas. */
export const ponerLlavesDeSistema = (
  piezas: readonly Pieza[],
  estaDentro: (pieza: Pieza) => boolean,
): readonly Pieza[] => {
  const puntas = piezas.filter((pieza) => TUMBADA.test(pieza.texto) && estaDentro(pieza));
  return puntas.length === 0 ? piezas : rotularTodas(piezas, juntarPuntas(puntas));
};

/**
 * Las que van encima o debajo de una parte de un quebrado, antes de que sea una sola cosa. La que lo abarca entero mide como él, y
 * no está entre una de sus partes y su raya.
 */
export function ponerLlavesDeQuebrado(piezas: readonly Pieza[], raya: Raya): readonly Pieza[] {
  const lejos = ({ y }: Pick<Pieza, "y">) => Math.abs(y - raya.abajo);
  // Con miles de llaves, juntar las de toda la página por cada raya tardaría minutos.
  const cercanas = piezas.filter(
    (pieza) => lejos(pieza) < CERCA_DE_SU_RAYA * pieza.tam + MISMA_ALTURA && TUMBADA.test(pieza.texto),
  );
  const suyas = juntarPuntas(cercanas).filter((llave) => {
    const { x, fin, y, tam } = llave;
    const estaDentro = x > raya.x - 0.3 * tam && fin < raya.fin + 0.3 * tam;
    const esDeUnaParte = fin - x < 0.9 * (raya.fin - raya.x) || abarcaLoDeEncima(llave) === y > raya.abajo;
    return estaDentro && esDeUnaParte && lejos(llave) < CERCA_DE_SU_RAYA * tam;
  });
  return suyas.length === 0 ? piezas : rotularTodas(piezas, suyas, raya);
}

const abarcaLoDeEncima = ({ texto }: Llave): boolean => /^[︸⏟]/.test(texto);

/** Dos rótulos seguidos, «reposo» y «factor», pueden casi tocarse, pero cada uno está en medio de la suya. */
const vaCon = (pieza: Pieza, { x, fin }: Llave): boolean => {
  const medio = (pieza.x + pieza.fin) / 2;
  return medio > x && medio < fin;
};

/** Lo que hay al otro lado de la `raya` de un quebrado no es ni lo que abarcan ni su rótulo. */
function rotularTodas(piezas: readonly Pieza[], llaves: readonly Llave[], raya?: Raya): readonly Pieza[] {
  const esDeUna = ({ texto, x, y }: Pieza) =>
    TUMBADA.test(texto) &&
    llaves.some((llave) => Math.abs(llave.y - y) < MISMA_ALTURA && x >= llave.x && x <= llave.fin);
  return llaves.reduce<readonly Pieza[]>(
    (todas, llave) => {
      const cortadas = todas.flatMap((pieza) => cortar(pieza, llave));
      const alLado = llaves.filter((otra) => otra !== llave && Math.abs(otra.y - llave.y) < llave.tam);
      const esAjena = (pieza: Pieza) =>
        (raya !== undefined && pieza.y > raya.abajo !== llave.y > raya.abajo) ||
        (!vaCon(pieza, llave) && alLado.some((otra) => vaCon(pieza, otra)));
      const vaDebajo = abarcaLoDeEncima(llave);
      // Hay fuentes que llaman a unas puntas como a las otras.
      return rotular(cortadas, llave, vaDebajo, esAjena) ?? rotular(cortadas, llave, !vaDebajo, esAjena) ?? todas;
    },
    piezas.filter((pieza) => !esDeUna(pieza)),
  );
}

/** Con sus dos puntas y su pico, y lo que los une, que en algunas fuentes es otro signo. */
const ENTERA = /^(.)((?!\1).)*\1((?!\1).)*\1$/u;

/** La llave de «a + b» casi toca la de «c»: detrás de una que ya está entera, lo que no va pegado y a su altura es de otra. */
const estaAcabada = (llave: Llave, { x, y, tam }: Pieza): boolean =>
  ENTERA.test(llave.texto) && (x - llave.fin > 0.05 * tam || Math.abs(y - llave.y) > 0.01 * tam);

/** Entre sus puntas hay rayas, y cada una llega por su lado. */
function juntarPuntas(puntas: readonly Pieza[]): readonly Llave[] {
  const llaves: Llave[] = [];
  for (const punta of puntas.toSorted((a, b) => a.x - b.x)) {
    const { texto, x, fin, y, tam, alto } = punta;
    const suyo = texto.replaceAll(/\s/g, "");
    const empezada = llaves.findIndex((llave) => {
      const leFaltan = /[^︷︸]/.test(suyo) ? x - llave.fin < 0.3 * tam : llave.texto.length < PUNTAS;
      return leFaltan && !estaAcabada(llave, punta) && Math.abs(llave.y - y) < MISMA_ALTURA;
    });
    const llave = llaves[empezada];
    if (llave) llaves[empezada] = { ...llave, texto: llave.texto + suyo, fin: Math.max(llave.fin, fin) };
    else llaves.push({ texto: suyo, x, fin, y, tam, medio: alto ? (alto.arriba + alto.abajo) / 2 : y });
  }
  return llaves;
}

/**
 * Lo que abarca puede llegar en el mismo trozo que la frase de delante o que lo que sigue: se corta por los huecos que están
 * donde ella empieza y donde acaba.
 */
const cortar = (pieza: Pieza, { x, fin, y }: Llave): readonly Pieza[] =>
  Math.abs(pieza.y - y) > BAJO_UN_QUEBRADO * pieza.tam
    ? [pieza]
    : cortarPor(pieza, x, 1).flatMap((parte) => cortarPor(parte, fin, 0));

/** Un hueco es de lo que va detrás de donde empieza la llave, y de lo que va delante de donde acaba. */
function cortarPor(pieza: Pieza, x: number, trasElHueco: 0 | 1): readonly Pieza[] {
  const { texto, fin, tam } = pieza;
  if (pieza.x > x - 0.3 * tam || fin < x + 0.3 * tam) return [pieza];
  const donde = (texto.length * (x - pieza.x)) / (fin - pieza.x) - trasElHueco;
  const huecos = Array.from(texto.trimEnd().matchAll(/\s(?=\S)/g), ({ index }) => index);
  const corte = huecos.toSorted((a, b) => Math.abs(a - donde) - Math.abs(b - donde))[0];
  return corte === undefined || Math.abs(corte - donde) > 2 ? [pieza] : partir(pieza, x, corte + trasElHueco);
}

/** Uno tan grande como lo que abarca está solo y justo en medio; si no, es el renglón siguiente. */
function centrado(rotulo: readonly Pieza[], { x, fin }: Pick<Llave, "x" | "fin">, piezas: readonly Pieza[]) {
  const { x: suX, fin: suFin } = loQueOcupan(rotulo);
  const estaSolo = () => crecer(rotulo, piezas, HUECO_DE_ROTULO).length === rotulo.length;
  return Math.abs(suX + suFin - x - fin) < 2 && estaSolo() ? rotulo : [];
}

/** Lo que separa a una pieza de una llave, del lado de lo que abarca o del de su rótulo. */
const distanciasA = ({ medio }: Llave, vaDebajo: boolean) => {
  const lado = vaDebajo ? 1 : -1;
  return {
    deLoAbarcado: (pieza: Pieza) => lado * ((vaDebajo ? altoDe(pieza).abajo : altoDe(pieza).arriba) - medio),
    delRotulo: (pieza: Pieza) => lado * (medio - (vaDebajo ? altoDe(pieza).arriba : altoDe(pieza).abajo)),
  };
};

function rotular(
  piezas: readonly Pieza[],
  llave: Llave,
  vaDebajo: boolean,
  esAjena: (pieza: Pieza) => boolean,
): readonly Pieza[] | null {
  const posibles = piezas.filter((pieza) => !esAjena(pieza));
  const abarca = loQueAbarca(posibles, llave, vaDebajo);
  const rotulo = abarca.length > 0 ? rotuloDe(posibles, abarca, llave, vaDebajo, piezas) : [];
  if (rotulo.length === 0) return null;
  const tam = Math.max(...abarca.map((pieza) => pieza.tam));
  const manda = abarca.find((pieza) => pieza.tam === tam)!;
  const suRotulo = enRenglones(rotulo).map(escribirPiezas).join(" ");
  const escrito = `(${escribirPiezas(enFila(abarca))})${vaDebajo ? `_${agrupar(suRotulo)}` : escribirRotulo(suRotulo)}`;
  const otras = [...abarca.filter((pieza) => pieza !== manda), ...rotulo];
  // Lo que la sigue va detrás de ella, y no de lo que abarca.
  return sustituir(piezas, { ...manda, fin: Math.max(manda.fin, llave.fin) }, otras, escrito, manda);
}

/** El renglón que toca una llave, con sus exponentes y sus subíndices; nada si está lejos de ella. */
function loQueAbarca(posibles: readonly Pieza[], llave: Llave, vaDebajo: boolean): readonly Pieza[] {
  const { x, fin, medio } = llave;
  const lejos = distanciasA(llave, vaDebajo).deLoAbarcado;
  // La coma que la sigue no es suya.
  const dentro = posibles.filter(
    ({ texto, ...pieza }) =>
      pieza.x > x - 0.3 * pieza.tam &&
      pieza.fin < fin + (/^[,.;:]\s*$/.test(texto) ? 0 : 0.3) * pieza.tam &&
      (vaDebajo ? pieza.y > medio : pieza.y < medio),
  );
  if (dentro.length === 0) return [];
  // Los exponentes de lo que abarca la tocan casi, y no son su renglón.
  const cerca = dentro.filter((pieza) => lejos(pieza) < pieza.tam);
  const grandes = cerca.filter((pieza) => pieza.tam > PEQUENA * letraDe(cerca));
  const letra = (grandes.length > 0 ? grandes : dentro).reduce((una, otra) =>
    lejos(otra) < lejos(una) - 0.3 * una.tam ? otra : una,
  );
  // Un exponente puede ser tan grande como su letra, y entonces sube más.
  const abarca = dentro.filter(({ y, tam }) => {
    const sube = (y - letra.y) / letra.tam;
    return sube > -0.6 && sube < (tam < PEQUENA * letra.tam ? 1.3 : 0.9);
  });
  return lejos(letra) > Math.max(...abarca.map(({ tam }) => tam)) ? [] : abarca;
}

/** Lo que hay al otro lado de una llave, en pequeño o justo en medio. */
function rotuloDe(
  posibles: readonly Pieza[],
  abarca: readonly Pieza[],
  llave: Llave,
  vaDebajo: boolean,
  piezas: readonly Pieza[],
): readonly Pieza[] {
  const tam = Math.max(...abarca.map((pieza) => pieza.tam));
  const lejos = distanciasA(llave, vaDebajo).delRotulo;
  const alPie = posibles.filter((pieza) => {
    const baja = lejos(pieza) / tam;
    return baja > -0.3 && baja < 1.2 && !abarca.includes(pieza);
  });
  // Lo que acompaña a un quebrado va a media altura de él: «2 · a/b».
  const quebrados = alPie.filter(({ esQuebrado }) => esQuebrado);
  const acompanan = posibles.filter(
    (pieza) => !alPie.includes(pieza) && quebrados.some((uno) => Math.abs(pieza.y - uno.y) < 0.1 * pieza.tam),
  );
  const todas = [...alPie, ...acompanan];
  // Puede ser más ancho que ella.
  const desdeSuMedio = (suyas: readonly Pieza[]) => {
    const debajo = suyas.filter((pieza) => pieza.x < llave.fin && pieza.fin > llave.x);
    return crecer(debajo, suyas, HUECO_DE_ROTULO);
  };
  const chicas = todas.filter((pieza) => pieza.tam < PEQUENA * tam);
  // Hay llaves sin rótulo, y lo pequeño que queda cerca son los exponentes del renglón siguiente.
  const cuelga = (pieza: Pieza) => posibles.some((letra) => letra.tam >= PEQUENA * tam && cuelgaDe(pieza, letra));
  const colgadas = crecer(chicas.filter(cuelga), chicas, HUECO_DE_ROTULO);
  const chico = desdeSuMedio(chicas.filter((pieza) => !colgadas.includes(pieza)));
  return chico.length > 0 ? chico : centrado(desdeSuMedio(todas), llave, piezas);
}
