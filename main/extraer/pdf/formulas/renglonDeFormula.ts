import type { Raya } from "../dibujos/trazados.ts";
import { medioDeLetra, type Trozo } from "../trozo.ts";
import { parejaDeCadaSigno } from "./entreParentesis.ts";
import { renglonesDeLista } from "./formulasEnLista.ts";
import { ACENTO } from "./juntarPiezas.ts";
import { esSuma, juntarQuebrados, type Signo } from "./ordenDeFormula.ts";
import { PEQUENA } from "./pieza.ts";

/** Lo que un signo puede apartarse del medio de su renglón, en letras: lo que está más lejos va en un renglón sólo de fórmulas. */
const LEJOS_DE_TODOS = 1.35;

/** Lo que está tan lejos y encima o debajo de un texto, y no a su lado, no va en su renglón. */
const OTRO_RENGLON = 0.8;

/** Las raíces y las flechas de una página web son dibujos, y no se sabe cuándo se pintaron. */
const esDibujo = ({ trozos }: Signo<Trozo>): boolean => trozos.every(({ fontName }) => fontName === undefined);

type Renglon<T> = readonly Signo<T>[];

/**
 * En una página web los renglones van tan juntos que lo que divide un quebrado pisa los exponentes del de debajo. Pero el texto
 * y las fórmulas se pintan en el orden en que se leen: cada signo va en el renglón que mejor le cae sin volver atrás.
 */
export function renglonDeCadaSigno<T extends Trozo>(
  sueltos: readonly Signo<T>[],
  texto: readonly Signo<T>[],
  rayas: readonly Raya[] = [],
): ReadonlyMap<Signo<T>, number> {
  const formulas = conSusQuebrados(sueltos, rayas);
  const letras = formulas.filter((signo) => !esDibujo(signo));
  const suPareja = parejaDeCadaSigno(formulas);
  const donde = sinVolverAtras(letras, enRenglones(texto), distancias(letras, suPareja));
  const solas = letras.filter((signo) => !donde.has(signo));
  for (const [signo, renglon] of renglonesDeLista(solas, formulas, rayas)) donde.set(signo, renglon);
  for (const dibujo of formulas.filter(esDibujo)) {
    const suya = letraDeUnDibujo(dibujo, letras, suPareja);
    const renglon = suya && donde.get(suya);
    if (renglon != null) donde.set(dibujo, renglon);
  }
  const deSuTrozo = new Map(
    Array.from(donde, ([{ trozos }, renglon]) => trozos.map((trozo) => [trozo, renglon] as const)).flat(),
  );
  return new Map(
    sueltos.flatMap((signo) => {
      const renglon = deSuTrozo.get(signo.trozos[0]!);
      return renglon === undefined ? [] : [[signo, renglon]];
    }),
  );
}

/** Lo que cada letra se aparta, en letras, de un renglón del texto; o de todos, si va en uno sólo de fórmulas. */
function distancias<T extends Trozo>(
  letras: readonly Signo<T>[],
  suPareja: ReadonlyMap<Signo<T>, Signo<T> | undefined>,
): (signo: Signo<T>, renglon: Renglon<T> | undefined) => number {
  const suLetra = letraDeCadaPequena(letras);
  const cubiertas = new Map(
    letras.map((signo, i) => [signo, [letras[i - 1], letras[i + 1]].find((otra) => cubre(signo, otra))]),
  );
  const orden = new Map(letras.map(({ trozos: [trozo] }, i) => [trozo!, i]));
  // Las filas de una matriz van todas en el renglón de sus paréntesis, aunque la última quede lejos de él.
  const medios = new Map(
    letras.map((signo, i) => {
      const suya = suLetra.get(signo) ?? signo;
      const letra = cubiertas.get(suya) ?? suya;
      const pareja = suPareja.get(letra);
      // Un determinante puede llegar hasta la fórmula de encima, que se pinta antes.
      const vaDentro = pareja && (orden.get(pareja.trozos[0]!) ?? -1) <= i;
      return [signo, vaDentro ? (pareja.arriba + pareja.abajo) / 2 : medioDeLetra(letra)];
    }),
  );
  const caeSobreSuTexto = ({ x, fin, tam }: Signo<T>, renglon: Renglon<T>) =>
    renglon.some((otro) => Math.min(fin, otro.fin) - Math.max(x, otro.x) > 0.1 * tam);
  return (signo, renglon) => {
    if (!renglon) return LEJOS_DE_TODOS;
    const primero = renglon[0]!;
    // Debajo de un título, que es más grande, una fórmula no está tan cerca de él como parece.
    const tam = Math.min(primero.tam, (suLetra.get(signo) ?? signo).tam);
    const lejos = Math.abs(medios.get(signo)! - medioDeLetra(primero)) / tam;
    return lejos > OTRO_RENGLON && lejos < LEJOS_DE_TODOS && caeSobreSuTexto(signo, renglon) ? Infinity : lejos;
  };
}

/** La altura del renglón de cada letra con la que todas juntas se apartan lo menos posible de los suyos, sin que ninguna vuelva atrás. */
function sinVolverAtras<T>(
  letras: readonly Signo<T>[],
  renglones: readonly Renglon<T>[],
  lejosDe: (signo: Signo<T>, renglon: Renglon<T> | undefined) => number,
): Map<Signo<T>, number> {
  // Los puestos de número par son de lo que hay encima de cada renglón, y el último, debajo de todos.
  const renglonDe = (puesto: number) => (puesto % 2 === 0 ? undefined : renglones[(puesto - 1) / 2]!);
  const puestos = Array.from({ length: 2 * renglones.length + 1 }, (_, i) => i);
  let costes = puestos.map(() => 0);
  const desdeCual: number[][] = [];
  for (const signo of letras) {
    let mejor = 0;
    const anteriores = puestos.map((puesto) => (mejor = costes[puesto]! < costes[mejor]! ? puesto : mejor));
    costes = puestos.map((puesto) => costes[anteriores[puesto]!]! + lejosDe(signo, renglonDe(puesto)));
    desdeCual.push(anteriores);
  }
  const donde = new Map<Signo<T>, number>();
  let puesto = costes.indexOf(Math.min(...costes));
  for (const [i, signo] of [...letras.entries()].toReversed()) {
    const renglon = renglonDe(puesto);
    if (renglon) donde.set(signo, renglon[0]!.y);
    puesto = desdeCual[i]![puesto]!;
  }
  return donde;
}

/** La letra que tiene al lado, o dentro, una raíz, una flecha o un paréntesis alto. */
function letraDeUnDibujo<T extends Trozo>(
  dibujo: Signo<T>,
  letras: readonly Signo<T>[],
  suPareja: ReadonlyMap<Signo<T>, Signo<T> | undefined>,
): Signo<T> | null {
  const { x, fin, y, tam, trozos } = dibujo;
  const altura = trozos[0]!.alto ? (dibujo.arriba + dibujo.abajo) / 2 : y;
  const lejos = (letra: Signo<T>) => Math.abs(medioDeLetra(letra) - altura);
  const pareja = suPareja.get(dibujo);
  // La barra que cierra «|a/b|» lleva lo suyo delante.
  const desde = /^[|‖]$/.test(dibujo.texto) ? x - 0.5 * tam : x;
  const alLado = letras.filter((letra) =>
    pareja ? suPareja.get(letra) === pareja : letra.x < fin + 0.5 * tam && letra.fin > desde,
  );
  return alLado.reduce<Signo<T> | null>((una, otra) => (una && lejos(una) <= lejos(otra) ? una : otra), null);
}

/** La raya de «X̄», que puede pintarse antes que ella o después, no va en otro renglón aunque esté más arriba. */
const cubre = (signo: Signo<unknown>, letra: Signo<unknown> | undefined): boolean =>
  ACENTO.test(signo.texto) &&
  letra !== undefined &&
  letra.tam > PEQUENA * signo.tam &&
  Math.abs(signo.y - letra.y) < signo.tam &&
  Math.min(signo.fin, letra.fin) - Math.max(signo.x, letra.x) > 0.5 * (signo.fin - signo.x);

/** El exponente de un paréntesis alto va en su esquina. */
const esSuEsquina = <T>({ y, tam }: Signo<T>, { arriba, abajo }: Signo<T>): boolean =>
  y < arriba + 0.2 * tam && y > (arriba + abajo) / 2;

/**
 * Lo más alto de un quebrado que lleva otros dentro queda muy lejos de su renglón: va donde él. Sus letras se pintan seguidas, y
 * las que sólo caen encima y debajo de una raya, como la de «x̄», no.
 */
function conSusQuebrados<T extends Trozo>(sueltos: readonly Signo<T>[], rayas: readonly Raya[]): readonly Signo<T>[] {
  const orden = new Map(sueltos.filter((signo) => !esDibujo(signo)).map(({ trozos: [trozo] }, i) => [trozo!, i]));
  const ordenes = ({ trozos }: Signo<T>) => trozos.flatMap((trozo) => orden.get(trozo) ?? []);
  const primero = (signo: Signo<T>) => Math.min(...ordenes(signo));
  const vanSeguidas = (partes: readonly Signo<T>[]) => {
    const suyos = partes.flatMap(ordenes);
    return (
      partes.every((parte) => parte.texto !== "√" || cubreA(parte, partes)) &&
      Math.max(...suyos) - Math.min(...suyos) < suyos.length
    );
  };
  return juntarQuebrados(sueltos, rayas, vanSeguidas).toSorted((uno, otro) => primero(uno) - primero(otro));
}

/** La raíz de «r√3», en el renglón de debajo, no es de lo que divide un quebrado. */
const cubreA = <T>(raiz: Signo<T>, partes: readonly Signo<T>[]): boolean =>
  partes.some(({ x, y, tam }) => Math.abs(x - raiz.fin) < 0.3 * tam && y > raiz.abajo - 0.1 * tam && y < raiz.arriba);

/** Lo que una suma lleva encima y debajo, que puede ser más ancho que ella. */
const esSuExtremo = <T>({ x, y }: Signo<T>, suma: Signo<T>): boolean =>
  x > suma.x - suma.tam && Math.abs(y - suma.y) < 1.4 * suma.tam;

const LETRAS_DE_ANTES = 30;

/** El subíndice de una letra puede caer más cerca del renglón de debajo que del suyo. */
function letraDeCadaPequena<T>(letras: readonly Signo<T>[]): ReadonlyMap<Signo<T>, Signo<T>> {
  const suLetra = new Map<Signo<T>, Signo<T>>();
  let [letra, fin] = [letras[0], -Infinity];
  for (const [i, signo] of letras.entries()) {
    const puedeSerDe = (otra: Signo<T>) =>
      signo.tam < PEQUENA * otra.tam &&
      (esSuma(otra.texto)
        ? esSuExtremo(signo, otra)
        : signo.x > otra.x &&
          // Debajo de la fórmula de un título empieza la del texto.
          signo.y > otra.y - 0.7 * otra.tam &&
          (signo.y < otra.y + otra.tam || esSuEsquina(signo, otra)));
    const esSuya = letra !== undefined && puedeSerDe(letra) && signo.x < fin + 0.5 * letra.tam;
    // El «2» de «x² − x − 2» puede pintarse detrás de todo lo demás.
    const deAntes = esSuya
      ? letra
      : letras.slice(Math.max(0, i - LETRAS_DE_ANTES), i).findLast((otra) => {
          const hueco = (signo.x - otra.fin) / otra.tam;
          // Un quebrado se aparta algo más: «e^(a/b)».
          return puedeSerDe(otra) && hueco > -0.1 && hueco < 0.15;
        });
    if (deAntes) suLetra.set(signo, deAntes);
    if (!esSuya) letra = deAntes ?? signo;
    fin = esSuya ? Math.max(fin, signo.fin) : signo.fin;
  }
  return suLetra;
}

/** Los renglones del texto, según se pintan: los de una tabla vuelven arriba con cada celda. */
function enRenglones<T>(texto: readonly Signo<T>[]): readonly Renglon<T>[] {
  const renglones: Signo<T>[][] = [];
  for (const [i, signo] of texto.entries()) {
    if (i > 0 && Math.abs(signo.y - texto[i - 1]!.y) <= 0.3 * signo.tam) renglones.at(-1)!.push(signo);
    else renglones.push([signo]);
  }
  return renglones;
}
