import { buscarEn } from "../../../../comun/objetos.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { medioDeLetra } from "../trozo.ts";
import { vaJustoEncima } from "./deUnaRaya.ts";
import { enRenglones } from "./enFila.ts";
import { juntarFormulas } from "./formulas.ts";
import { estaALaAlturaDe } from "./matrices.ts";
import { altoDe, letraDe, loQueOcupan, type Pieza } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";
import { FLECHA } from "./signosConExtremos.ts";

/**
 * LibreOffice recorta cada fórmula por su borde, y la pone centrada en su renglón. Se lee aparte, y entra en él como una
 * palabra más. Lo que no cabe en uno, como un dibujo con sus rótulos, se deja como está.
 */
export function juntarRecortadas(
  piezas: readonly Pieza[],
  rayas: readonly Raya[],
  recortes: readonly Raya[],
): readonly Pieza[] {
  let [juntas, demas] = [piezas, rayas];
  for (const recorte of recortes) {
    const dentro = juntas.filter((pieza) => estaEn(recorte, (pieza.x + pieza.fin) / 2, medioDeLetra(pieza)));
    const renglones = dentro.length > 1 && loLlenan(recorte, dentro) ? leerRecorte(dentro, recorte, demas) : [];
    if (renglones.length === 0) continue;
    const donde = juntas.indexOf(dentro[0]!);
    const fuera = juntas.filter((pieza) => !dentro.includes(pieza));
    const [anterior, siguiente] = [fuera[donde - 1], fuera[donde]];
    const vecina = [anterior, siguiente].find(
      (una) => una && renglones.length === 1 && estaEn(recorte, recorte.x + 0.1, medioDeLetra(una)),
    );
    // El editor las pone muy cerca de las palabras de al lado.
    const hueco = (vaAlLado: boolean) => (recorte.esDeFormula && vaAlLado ? " " : "");
    const [delante, detras] = [/\p{L}{2}$/u.test(anterior?.texto ?? ""), /^\p{L}{2}/u.test(siguiente?.texto ?? "")];
    const fija = dentro.every((pieza) => pieza.fija);
    const palabras = renglones.map((renglon) => {
      const { y, tam } = vecina ?? { y: (renglon.find(({ alto }) => !alto) ?? renglon[0]!).y, tam: letraDe(dentro) };
      const texto = hueco(delante) + escribirPiezas(renglon) + hueco(detras);
      const { x, fin } = recorte.esDeFormula ? loQueOcupan(renglon) : recorte;
      return { ...dentro[0]!, fija, texto, x, fin, y, tam };
    });
    juntas = fuera.toSpliced(donde, 0, ...palabras);
    demas = demas.filter((raya) => !estaDentro(raya, recorte));
  }
  return juntarPorPartes(juntas, demas);
}

/**
 * Lo de cada celda de una tabla, aparte: en las apretadas, un numerador llega a tocar el denominador de la fila de encima. Y lo
 * de cada renglón de una página web, que también se tocan. Todo queda en el orden en que se pintó, que puede ir de celda en celda y volver.
 */
function juntarPorPartes(piezas: readonly Pieza[], rayas: readonly Raya[]): readonly Pieza[] {
  const cuales = Map.groupBy(piezas.keys(), (i) => piezas[i]!.celda ?? `${piezas[i]!.renglon}`);
  if (cuales.size < 2) return juntarFormulas(piezas, rayas);
  const puestas = Array.from(cuales.values(), (suyos) => {
    const suyas = suyos.map((i) => piezas[i]!);
    let donde = 0;
    return juntarFormulas(suyas, cercaDe(suyas, rayas)).map((pieza) => {
      donde = Math.max(donde, suyos[pieza.orden ?? 0]!);
      return { pieza, donde };
    });
  });
  return puestas
    .flat()
    .toSorted((una, otra) => una.donde - otra.donde)
    .map(({ pieza }) => pieza);
}

/** Las rayas de lo que hay en una celda o en un renglón, sin las de la tabla ni las de otros. */
function cercaDe(piezas: readonly Pieza[], rayas: readonly Raya[]): readonly Raya[] {
  if (piezas[0]?.celda === undefined && piezas[0]?.renglon === undefined) return rayas;
  const margen = 0.3 * letraDe(piezas);
  // La de un quebrado con otros dentro sobresale más, sobre todo en una página web.
  const aLosLados = (piezas[0].celda === undefined ? 2 : 1.4) * margen;
  const ocupan = loQueOcupan(piezas);
  const [x, fin] = [ocupan.x - aLosLados, ocupan.fin + aLosLados];
  const abajo = Math.min(...piezas.map(medioDeLetra));
  const arriba = Math.max(...piezas.map((pieza) => altoDe(pieza).arriba)) + margen;
  // La barra de una matriz ampliada de una página web baja algo más que su última fila.
  const esBarra = (raya: Raya) =>
    piezas[0]!.celda === undefined && raya.arriba - raya.abajo > Math.max(raya.fin - raya.x, letraDe(piezas));
  const suelo = (raya: Raya) => (esBarra(raya) ? abajo - letraDe(piezas) : abajo);
  const aSuLado = rayas.filter((raya) => raya.x > x && raya.fin < fin && raya.abajo > suelo(raya));
  const cercanas = hastaSuAltura(aSuLado, arriba, letraDe(piezas));
  // En una celda apretada, el borde de encima de un «2» parece la raya de «2̅», pero en sus dos puntas hay otro de pie.
  const dePie = rayas.filter((raya) => raya.abajo < abajo && raya.arriba > abajo);
  const acabaEnOtro = (punta: number) =>
    dePie.some((otra) => Math.min(Math.abs(otra.x - punta), Math.abs(otra.fin - punta)) < 1);
  return cercanas.filter((raya) => esBarra(raya) || !acabaEnOtro(raya.x) || !acabaEnOtro(raya.fin));
}

/** Las que no pasan de ahí y las que van justo encima de otra: la de una doble negación, y la de una triple. */
function hastaSuAltura(rayas: readonly Raya[], arriba: number, tam: number): readonly Raya[] {
  const suyas: Raya[] = [];
  for (const raya of rayas.toSorted((una, otra) => una.abajo - otra.abajo)) {
    const cabe = raya.arriba < arriba || suyas.some((otra) => vaJustoEncima(raya, otra, tam));
    if (cabe) suyas.push(raya);
  }
  return suyas;
}

/** Una del editor de ecuaciones puede tener varios renglones, y sus letras no llegan en orden. */
function leerRecorte(dentro: readonly Pieza[], recorte: Raya, rayas: readonly Raya[]): readonly (readonly Pieza[])[] {
  const suyas = recorte.esDeFormula ? ponerEnOrden(dentro) : dentro.map(comoSeLee);
  // Las barras de una ecuación ya son signos.
  const esBarra = ({ x, fin, abajo, arriba }: Raya) => recorte.esDeFormula && arriba - abajo > fin - x;
  const deFormula = rayas
    .filter((raya) => estaDentro(raya, recorte) && !esBarra(raya))
    .map((raya) => ({ ...raya, esDeFormula: true }));
  const renglones = enRenglones(juntarFormulas(suyas, deFormula));
  return renglones.length === 1 || recorte.esDeFormula ? renglones : [];
}

/** El pie de una diapositiva, dentro de una barra que llega de lado a lado, no es una fórmula. */
const loLlenan = ({ x, fin }: Raya, piezas: readonly Pieza[]): boolean => {
  const margen = 2 * letraDe(piezas);
  return piezas.some((pieza) => pieza.x < x + margen) && piezas.some((pieza) => pieza.fin > fin - margen);
};

export const estaEn = (recorte: Raya, x: number, y: number): boolean =>
  x > recorte.x && x < recorte.fin && y > recorte.abajo && y < recorte.arriba;

const estaDentro = ({ x, fin, abajo, arriba }: Raya, recorte: Raya): boolean =>
  estaEn(recorte, (x + fin) / 2, (abajo + arriba) / 2);

const ACENTOS: Readonly<Record<string, string>> = { "^": "ˆ", "~": "˜" };

/** Los acentos son signos del teclado, y lo que una flecha lleva encima o debajo queda algo apartado de ella. */
const comoSeLee = (pieza: Pieza): Pieza => {
  const { texto, y, tam } = pieza;
  if (FLECHA.test(texto)) return { ...pieza, alto: { arriba: y + 0.85 * tam, abajo: y - 0.35 * tam } };
  return { ...pieza, texto: buscarEn(ACENTOS, texto) ?? texto };
};

/** Las de una ecuación, de izquierda a derecha: cada acento, delante de su letra, y lo que abre una llave, detrás de ella. */
function ponerEnOrden(piezas: readonly Pieza[]): readonly Pieza[] {
  const enFila = piezas.toSorted((una, otra) => una.x - otra.x);
  const conAcentos = enFila.reduce<readonly Pieza[]>((todas, acento) => {
    const letra = /^[ˋˆ˜˙˘→]$/.test(acento.texto) ? letraDebajoDe(acento, enFila) : undefined;
    if (!letra) return todas;
    const demas = todas.filter((pieza) => pieza !== acento);
    return demas.toSpliced(demas.indexOf(letra), 0, acento);
  }, enFila);
  return enFila
    .filter(({ texto }) => texto.trim() === "{")
    .reduce((todas, llave) => {
      const suyas = todas.filter((pieza) => pieza.x > llave.x && estaALaAlturaDe(llave, pieza));
      const demas = todas.filter((pieza) => !suyas.includes(pieza));
      return demas.toSpliced(demas.indexOf(llave) + 1, 0, ...suyas);
    }, conAcentos);
}

/** La más cercana: la de otro renglón puede estar en su misma columna. */
function letraDebajoDe(acento: Pieza, piezas: readonly Pieza[]): Pieza | undefined {
  const medio = (acento.x + acento.fin) / 2;
  const debajo = piezas.filter(({ texto, x, fin, y, tam }) => {
    const sube = (acento.y - y) / tam;
    return /^(?!\p{Lm})\p{L}/u.test(texto) && medio > x && medio < fin + 0.3 * tam && sube > -0.1 && sube < 1.2;
  });
  return debajo.toSorted((una, otra) => otra.y - una.y)[0];
}
