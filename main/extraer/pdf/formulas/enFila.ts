import { ACENTO } from "./juntarPiezas.ts";
import { letraDe, PEQUENA, type Pieza, type Puesta } from "./pieza.ts";

/** Las piezas de una fórmula como se escriben, aunque se pintaran en otro orden: tras cada letra, su exponente y su subíndice. */
export function enFila<T extends Puesta>(piezas: readonly T[]): readonly T[] {
  const grande = PEQUENA * letraDe(piezas);
  const fila: T[] = [];
  let [arriba, abajo]: [T[], T[]] = [[], []];
  let y: number | undefined;
  // En química, el subíndice va delante de la carga; el de una «T» inclinada, «T_ijk^n», sólo empieza antes que su exponente.
  const vaDelante = (subindice: T, carga: T) => subindice.x < carga.x - 0.1 * grande;
  const enOrden = () => {
    const [[carga], deUnaLetra] = [arriba, /(?<!\p{L})\p{L}$/u.test(fila.at(-1)?.texto ?? "")];
    const suyos = deUnaLetra ? abajo : abajo.slice(0, 1);
    return carga && suyos.every((subindice) => vaDelante(subindice, carga))
      ? [...abajo, ...arriba]
      : [...arriba, ...abajo];
  };
  for (const pieza of deIzquierdaADerecha(piezas)) {
    const [deArriba, deAbajo] = [arriba.at(-1), abajo.at(-1)].map((ultima) =>
      ultima && pieza.tam < PEQUENA * ultima.tam && Math.abs(pieza.x - ultima.fin) < 0.1 * ultima.tam
        ? Math.abs(pieza.y - ultima.y)
        : Infinity,
    ) as [number, number];
    // La prima de «q_(i′j′)» llega tan arriba como la «q», y el «1» de «N_A^(α_1)» es de la «α».
    const cuelgaDeLoDeAbajo = deAbajo < deArriba;
    if (pieza.tam > grande) {
      fila.push(...enOrden(), pieza);
      [arriba, abajo, y] = [[], [], pieza.y];
    } else if (!cuelgaDeLoDeAbajo && pieza.y > (y ?? piezas[0]!.y - 1)) arriba.push(pieza);
    else abajo.push(pieza);
  }
  return [...fila, ...enOrden()];
}

/** El acento de una letra se pinta antes que ella, aunque no empiece donde ella. */
function deIzquierdaADerecha<T extends Puesta>(piezas: readonly T[]): readonly T[] {
  const sitios = new Map(
    piezas.map((pieza, i) => {
      const letra = piezas[i + 1];
      const estaEncima = letra && letra.x < pieza.fin && letra.fin > pieza.x;
      const esSuAcento = estaEncima && (ACENTO.test(pieza.texto) || (pieza.texto === "→" && pieza.y > letra.y + 1));
      return [pieza, esSuAcento ? Math.min(pieza.x, letra.x) - 0.01 : pieza.x];
    }),
  );
  return piezas.toSorted((a, b) => sitios.get(a)! - sitios.get(b)!);
}

/** Lo pequeño va con lo que tiene al lado; si no tiene nada, como una fila de quebrados, es otro renglón. */
const LEJOS = 0.95;

/** Las que van a la misma altura, cada una con sus exponentes y sus subíndices. */
export function enRenglones(piezas: readonly Pieza[]): readonly (readonly Pieza[])[] {
  const grande = letraDe(piezas);
  const esGrande = ({ tam }: Pieza) => tam > PEQUENA * grande;
  const lejos = (una: Pieza, otra: Pieza) => Math.abs(una.y + 0.25 * una.tam - otra.y - 0.25 * otra.tam);
  const renglones: Pieza[][] = [];
  for (const pieza of piezas.toSorted((a, b) => Number(esGrande(b)) - Number(esGrande(a)) || b.y - a.y)) {
    const [cercano] = renglones.toSorted(([a], [b]) => lejos(a!, pieza) - lejos(b!, pieza));
    if (cercano && lejos(cercano[0]!, pieza) < (esGrande(pieza) ? 0.7 : LEJOS) * grande) cercano.push(pieza);
    else renglones.push([pieza]);
  }
  return renglones.toSorted(([a], [b]) => b!.y - a!.y).map(enFila);
}
