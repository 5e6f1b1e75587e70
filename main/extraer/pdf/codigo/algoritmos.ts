import type { LineaDePdf } from "../renglones/lineas.ts";

const NUMERADA = /^(\d{1,3}):(?:\s+|$)/;
const RENGLONES = 3;

/** Un paso de un algoritmo: lo que hay en su renglón, y lo que no le cupo. */
interface Paso {
  readonly numero: number;
  readonly lineas: LineaDePdf[];
}

/**
 * Los algoritmos que LaTeX numera, «3: return x», van en la letra del texto, y lo que depende de cada «if» lo dice su
 * sangría: leídos como párrafos la pierden.
 */
export function marcarAlgoritmos(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const marcadas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length;) {
    const pasos = pasosDesde(lineas, i);
    const hasta =
      i +
      Math.max(
        1,
        pasos.reduce((suma, paso) => suma + paso.lineas.length, 0),
      );
    marcadas.push(...((pasos.length < RENGLONES ? null : conSuSangria(pasos)) ?? lineas.slice(i, hasta)));
    i = hasta;
  }
  return marcadas;
}

function pasosDesde(lineas: readonly LineaDePdf[], desde: number): readonly Paso[] {
  const pasos: Paso[] = [];
  for (let i = desde; i < lineas.length; i++) {
    const linea = lineas[i]!;
    const [numero, anterior] = [Number(NUMERADA.exec(linea.texto)?.[1] ?? 0), pasos.at(-1)];
    const ultima = anterior?.lineas.at(-1);
    if (numero > 0 && (!anterior || numero === anterior.numero + 1)) pasos.push({ numero, lineas: [linea] });
    else if (ultima && (linea.y === ultima.y || sigueDebajo(linea, ultima, anterior!))) anterior!.lineas.push(linea);
    else break;
  }
  // Debajo del último puede seguir el texto.
  const ultimo = pasos.at(-1)?.lineas;
  while (ultimo && ultimo.at(-1)!.y !== ultimo[0]!.y) ultimo.pop();
  return pasos;
}

const sigueDebajo = ({ x, y }: LineaDePdf, ultima: LineaDePdf, { lineas: [numero] }: Paso): boolean =>
  y < ultima.y && ultima.y - y < 1.5 * ultima.tam && x > numero!.x + 0.5 * ultima.tam;

/** Los pasos como renglones de un programa, si alguno entra más que los demás; una lista numerada no tiene sangrías. */
function conSuSangria(pasos: readonly Paso[]): readonly LineaDePdf[] | null {
  const dondeEmpiezan = pasos.map(({ lineas: [numero, texto] }) =>
    NUMERADA.exec(numero!.texto)![0] === numero!.texto ? texto?.x : numero!.piezas?.[1]?.x,
  );
  const margen = Math.min(...dondeEmpiezan.map((x) => x ?? Infinity));
  const entran = dondeEmpiezan.map((x) => (x ?? margen) - margen);
  const [{ lineas }] = pasos as [Paso];
  const nivel = Math.min(...entran.filter((entra) => entra > 0.5 * lineas[0]!.tam));
  if (nivel === Infinity) return null;
  const ancho = String(pasos.at(-1)!.numero).length;
  // Lo que no cabe en un renglón no deja otro en blanco debajo.
  const interlinea = Math.min(...pasos.slice(1).map((paso, i) => pasos[i]!.lineas[0]!.y - paso.lineas[0]!.y));
  return pasos.map((paso, i) => {
    const { piezas: _, ...primera } = paso.lineas[0]!;
    const escrito = paso.lineas
      .map(({ texto }) => texto)
      .join(" ")
      .replace(NUMERADA, "");
    const texto = `${String(paso.numero).padStart(ancho)}: ${"  ".repeat(Math.round(entran[i]! / nivel))}${escrito}`;
    return {
      ...primera,
      texto,
      x: lineas[0]!.x,
      y: lineas[0]!.y - i * interlinea,
      tam: Math.max(...paso.lineas.map(({ tam }) => tam)),
      paso: primera.tam / 2,
    };
  });
}
