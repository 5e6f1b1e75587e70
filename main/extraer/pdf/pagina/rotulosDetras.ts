/*
 * Moves bold labels painted after their orders back above them. Lines are copied one label at a
 * time into a new list, and each label looks backwards there for the run of steps that sits right
 * below it on the page.
 */
import type { LineaDePdf } from "../renglones/linea.ts";

/**
 * En una chuleta hecha con un programa de dibujo, lo que hacen unas órdenes, en negrita encima de ellas, puede pintarse detrás:
 * parecería de las siguientes.
 */
export function subirRotulos(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas: LineaDePdf[] = [];
  let subidos = 0;
  for (let i = 0; i < lineas.length;) {
    let hasta = i + 1;
    while (esDeRotulo(lineas[i]!) && lineas[hasta] && sigueElRotulo(lineas[hasta - 1]!, lineas[hasta]!)) hasta += 1;
    const rotulo = lineas.slice(i, hasta);
    // The label's last row is the one compared with the first order. At size 10, a label at 700
    // reaches orders at 686 and 672, since each drop of 14 is under 16.
    const desde = esDeRotulo(rotulo[0]!) ? dondeEmpiezanSusOrdenes(puestas, rotulo.at(-1)!) : puestas.length;
    subidos += Number(desde < puestas.length);
    puestas.splice(desde, 0, ...rotulo);
    i = hasta;
  }
  // A single move is not enough evidence: the input order is then returned untouched.
  return subidos > 1 ? puestas : lineas;
}

const esDeRotulo = ({ enNegrita, paso, alLado }: LineaDePdf): boolean => Boolean(enNegrita) && !paso && !alLado;

const estaJustoDebajo = (una: LineaDePdf, otra: LineaDePdf): boolean =>
  una.y > otra.y && una.y - otra.y < 1.6 * una.tam && Math.abs(una.x - otra.x) < 3 * una.tam;

const sigueElRotulo = (una: LineaDePdf, otra: LineaDePdf): boolean =>
  esDeRotulo(otra) && una.tam === otra.tam && estaJustoDebajo(una, otra);

function dondeEmpiezanSusOrdenes(puestas: readonly LineaDePdf[], rotulo: LineaDePdf): number {
  let desde = puestas.length - 1;
  while (puestas[desde - 1]?.paso && estaJustoDebajo(puestas[desde - 1]!, puestas[desde]!)) desde -= 1;
  const primera = puestas[desde];
  return primera?.paso && estaJustoDebajo(rotulo, primera) ? desde : puestas.length;
}
