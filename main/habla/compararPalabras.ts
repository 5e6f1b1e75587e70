import type { ComparacionDePalabras, PalabraComparada } from "../../bridge/contrato/ingles.ts";
import { quitarDiacriticos } from "../../comun/texto/textos.ts";

/** Una frase más corta tiene que oírse entera; en las demás se perdona una palabra. */
const PALABRAS_PARA_PERDONAR = 5;

/** Compara lo que había que decir en inglés con lo que se ha entendido, palabra por palabra. */
export function compararPalabras(esperado: string, oido: string): ComparacionDePalabras {
  const esperadas = esperado
    .split(/\s+/)
    .flatMap((escrita) => palabrasParaComparar(escrita).map((palabra) => ({ palabra, escrita })));
  const oidas = palabrasParaComparar(oido);
  const { palabras, sobrantes } = emparejar(esperadas, oidas);
  const aciertos = palabras.filter(({ estado }) => estado === "bien").length;
  const total = palabras.length;
  const perdonadas = total < PALABRAS_PARA_PERDONAR ? 0 : 1;
  const seTeEntiende = total > 0 && aciertos >= total - perdonadas;
  return { palabras, sobrantes, aciertos, total, seTeEntiende, oidoEntero: oido.trim() };
}

const palabrasParaComparar = (texto: string): string[] =>
  quitarDiacriticos(texto)
    .toLowerCase()
    .replaceAll("’", "'") // si no, «Don’t» serían dos palabras y decirla bien contaría como un fallo
    .replace(/[^a-z0-9'\s-]/g, " ")
    .split(/\s+/)
    .filter((palabra) => palabra !== "" && palabra !== "-");

interface PalabraEsperada {
  readonly palabra: string;
  readonly escrita: string;
}

function emparejar(esperadas: readonly PalabraEsperada[], oidas: readonly string[]) {
  const cambios = tablaDeCambios(esperadas, oidas);
  const palabras: PalabraComparada[] = [];
  const sobrantes: string[] = [];
  let [i, j] = [esperadas.length, oidas.length];
  while (i > 0 || j > 0) {
    const aqui = cambios[i]![j]!;
    const esperada = esperadas[i - 1];
    const iguales = esperada?.palabra === oidas[j - 1];
    if (esperada && j > 0 && aqui === cambios[i - 1]![j - 1]! + (iguales ? 0 : 1)) {
      const oida = iguales ? "" : oidas[j - 1]!;
      palabras.push({ esperada: esperada.escrita, oida, estado: iguales ? "bien" : "otra" });
      i -= 1;
      j -= 1;
    } else if (esperada && aqui === cambios[i - 1]![j]! + 1) {
      palabras.push({ esperada: esperada.escrita, oida: "", estado: "faltó" });
      i -= 1;
    } else {
      sobrantes.push(oidas[j - 1]!);
      j -= 1;
    }
  }
  return { palabras: palabras.toReversed(), sobrantes: sobrantes.toReversed() };
}

/** En la fila i y la columna j, los cambios que hay entre las i primeras esperadas y las j primeras oídas. */
function tablaDeCambios(esperadas: readonly PalabraEsperada[], oidas: readonly string[]): number[][] {
  const tabla = [Array.from({ length: oidas.length + 1 }, (_, j) => j)];
  for (const [i, { palabra }] of esperadas.entries()) {
    const [arriba, fila] = [tabla[i]!, [i + 1]];
    for (const [j, oida] of oidas.entries()) {
      fila.push(Math.min(arriba[j + 1]! + 1, fila[j]! + 1, arriba[j]! + (palabra === oida ? 0 : 1)));
    }
    tabla.push(fila);
  }
  return tabla;
}
