import { ES_SUSTANCIA } from "../dibujos/flechas.ts";
import { TROZOS_DE_UNA_PAGINA } from "../trozo.ts";
import { sustituir } from "./cambiarPiezas.ts";
import { enFila } from "./enFila.ts";
import { loQueOcupan, PEQUENA, type Pieza } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";
import { cuelgaDe, escribirConRotulo } from "./rotulos.ts";

const FLECHA = /[→⇌⟶⟷⇄]/;
/** Lo que separa dos sustancias: «−» y «=» son enlaces, si no es el principio de una flecha larga. */
const ENTRE_DOS = /(?<=[+→⇌⟶⟷⇄\s])(?=\S)|(?<=[^\s−])(?=−*[+→⇌⟶⟷⇄])/gu;
const EMPIEZA_OTRA = /^−*[+→⇌⟶⟷⇄]/;
const SIGUE = /[^+→⇌⟶⟷⇄\s]$/;

/** De la letra de la reacción: a qué altura están sus letras y los nombres de debajo, y lo que separa dos palabras de uno. */
const EN_SU_RENGLON = [-0.45, 0.6] as const;
const DEBAJO = [-1.25, -0.55] as const;
const EN_EL_DE_DEBAJO = [-1.7, -1.15] as const;
const ENTRE_PALABRAS = 0.6;
const ENTRE_LETRAS = 0.2;
/** Lo que un nombre puede no estar justo en medio de su sustancia, si de ella sólo se sabe más o menos dónde empieza. */
const DESCENTRADO = 0.6;

const REACCIONES_DE_UNA_PAGINA = 100;

/**
 * El nombre que cada sustancia de una reacción lleva debajo, en pequeño: «(CH4)_metano + 2 (O2)_oxígeno → …». En otro renglón,
 * «etanol → CH3–COOH» diría que uno es el otro.
 */
export function ponerNombresDeSustancias(piezas: readonly Pieza[]): readonly Pieza[] {
  const flechas = piezas.filter(({ texto, fija }) => !fija && FLECHA.test(texto));
  if (piezas.length > TROZOS_DE_UNA_PAGINA || flechas.length > REACCIONES_DE_UNA_PAGINA) return piezas;
  return flechas.reduce(
    (puestas, flecha) => (puestas.includes(flecha) ? ponerLosDe(flecha, puestas) : puestas),
    piezas,
  );
}

const estaA = ({ y }: Pieza, { y: suya, tam }: Pieza, [desde, hasta]: readonly [number, number]): boolean =>
  y - suya > desde * tam && y - suya < hasta * tam;

function ponerLosDe(flecha: Pieza, piezas: readonly Pieza[]): readonly Pieza[] {
  const pequenos = piezas.filter((una) => una.tam < PEQUENA * flecha.tam && estaA(una, flecha, DEBAJO));
  const debajo = pequenos.length > 0 ? pequenos : deSuMismaLetra(flecha, piezas);
  // Lo que hace falta para la reacción va debajo de la flecha.
  const nombres = nombresDe(debajo).filter((nombre) => medioDe(nombre) < flecha.x || medioDe(nombre) > flecha.fin);
  // Debajo de «V → W» puede caer el exponente de otro renglón, que cuelga de su letra o no dice nada: «−1», y no «36g» ni «(g)».
  const esExponente = (nombre: readonly Pieza[]) =>
    !/\p{L}{2}|\d ?\p{L}|^\(\p{L}\)$/u.test(escribirPiezas(nombre)) ||
    piezas.some((letra) => cuelgaDe(nombre[0]!, letra));
  if (nombres.length === 0 || nombres.some(esExponente)) return piezas;
  const renglon = piezas.filter((una) => estaA(una, flecha, EN_SU_RENGLON)).toSorted((una, otra) => una.x - otra.x);
  // La carga de «Cu²⁺» es un exponente, y no separa nada.
  const partes = new Map(renglon.map((una) => [una, una.tam < PEQUENA * flecha.tam ? [una] : separar(una)]));
  const sustancias = sustanciasDe([...partes.values()].flat(), flecha.tam);
  const parejas = nombres.map((nombre) => {
    const medio = medioDe(nombre);
    return { nombre, suya: sustancias.find((una) => Math.abs(medioDe(una) - medio) < DESCENTRADO * flecha.tam) };
  });
  // Si uno no es de ninguna, o dos son de la misma, los demás tampoco son nombres.
  const nombradas = new Set(parejas.flatMap(({ suya }) => (suya ? [suya] : [])));
  if (nombradas.size < parejas.length) return piezas;
  const suyas = new Set([...nombradas].flat());
  const sueltas = piezas.flatMap((pieza) => {
    const sus = partes.get(pieza);
    return sus?.some((una) => suyas.has(una)) ? sus : [pieza];
  });
  return parejas.reduce<readonly Pieza[]>((puestas, { nombre, suya }) => {
    const manda = suya!.find(({ tam }) => tam > PEQUENA * flecha.tam)!;
    const texto = escribirConRotulo(escribirPiezas(enFila(suya!)), enFila(nombre), false);
    return sustituir(puestas, manda, [...suya!.filter((una) => una !== manda), ...nombre], texto);
  }, sueltas);
}

/** En la letra de la reacción, lo de debajo puede ser otro renglón: los nombres se pintan cada uno detrás de su sustancia. */
function deSuMismaLetra(flecha: Pieza, piezas: readonly Pieza[]): readonly Pieza[] {
  const debajo = piezas.filter((una) => una.tam === flecha.tam && estaA(una, flecha, EN_EL_DE_DEBAJO));
  const seguidas = new Set(debajo);
  const trasUna = piezas.filter((una, i) => seguidas.has(una) && i > 0 && estaA(piezas[i - 1]!, flecha, EN_SU_RENGLON));
  return trasUna.length > 1 ? debajo : [];
}

const medioDe = (piezas: readonly Pieza[]): number => (piezas[0]!.x + loQueOcupan(piezas).fin) / 2;

function nombresDe(pequenas: readonly Pieza[]): readonly (readonly Pieza[])[] {
  const nombres: Pieza[][] = [];
  // El acento de la primera letra se pinta antes que ella, casi en el mismo sitio.
  for (const pieza of pequenas.toSorted((una, otra) => Math.round(una.x) - Math.round(otra.x))) {
    const ultimo = nombres.at(-1);
    if (ultimo && pieza.x - loQueOcupan(ultimo).fin < ENTRE_PALABRAS * pieza.tam) ultimo.push(pieza);
    else nombres.push([pieza]);
  }
  return nombres;
}

/** «+ 2 H», «la reacción es HCl»: una pieza puede llevar más que su sustancia. */
function separar(pieza: Pieza): readonly Pieza[] {
  const { texto, x, fin } = pieza;
  const cortes = [0, ...Array.from(texto.trimEnd().matchAll(ENTRE_DOS), ({ index }) => index)];
  const xDe = (corte: number) => x + (corte * (fin - x)) / texto.trimEnd().length;
  return cortes.map((corte, i) => {
    const hasta = cortes[i + 1];
    return { ...pieza, texto: texto.slice(corte, hasta), x: xDe(corte), fin: hasta === undefined ? fin : xDe(hasta) };
  });
}

/** Lo que va seguido, sin el número que dice cuántas hay. */
function sustanciasDe(partes: readonly Pieza[], tam: number): readonly (readonly Pieza[])[] {
  const seguidas: Pieza[][] = [];
  for (const parte of partes) {
    const ultima = seguidas.at(-1);
    const anterior = ultima?.at(-1);
    const [esPequena, trasPequena] = [parte, anterior].map((una) => una && una.tam < PEQUENA * tam);
    const sigue =
      anterior &&
      parte.x - anterior.fin < ENTRE_LETRAS * tam &&
      (esPequena || !EMPIEZA_OTRA.test(parte.texto)) &&
      (trasPequena || SIGUE.test(anterior.texto)) &&
      !(ultima!.length === 1 && /^\d+$/.test(anterior.texto));
    if (sigue) ultima!.push(parte);
    else seguidas.push([parte]);
  }
  return seguidas.filter(
    (una) =>
      una.some((parte) => parte.tam > PEQUENA * tam) &&
      ES_SUSTANCIA.test(una.map(({ texto }) => texto.trim()).join("")),
  );
}
