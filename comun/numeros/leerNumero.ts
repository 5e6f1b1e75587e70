export interface NumeroLeido {
  /** Un porcentaje, como parte de uno. */
  readonly valor: number;
  /** Los de `valor`. Una fracción los tiene todos. */
  readonly decimales: number;
  /** Los que se ven escritos. */
  readonly escritos: number;
  readonly porcentaje: boolean;
}

const FRACCIONES: Readonly<Record<string, string>> = { "¼": "1/4", "½": "1/2", "¾": "3/4" };

const AGRUPADO = /^-?\d{1,3}(?:\.\d{3})+,\d+$/;

/** El resultado de una cuenta es lo último; en «x=2, y=3» hay dos, y no se elige ninguno. */
const HASTA_EL_IGUAL = /^(?!.*\d[\s,;]+(?:y\s+)?\p{L}+\s*=).*[=≈~]\s*(?=\S)/su;

/** «12,5 cm» es 12,5, pero «12 mil» no es 12. */
const UNIDAD = /(?<=\d)\s*(?:€|(?!mil|bill|x)\p{L}{2,}[²³]?\.?)$/iu;

/** Lo que se ha escrito alrededor de un resultado: «x = 2», «1/4 = 0,25», «12,5 cm», «0'25», «50 por ciento», «1 de cada 4». */
export const soloLaCifra = (escrito: string): string =>
  escrito
    .trim()
    .replace(HASTA_EL_IGUAL, "")
    .replace(/\s*(?:\.{2,}|…)$/, "")
    .replace(/\s*por ciento\.?$/i, "%")
    .replace(/^(\d+) (?:de cada|de|entre) (\d+)$/i, "$1/$2")
    .replace(UNIDAD, "")
    .replace(/^[¼½¾]$/, (fraccion) => FRACCIONES[fraccion]!)
    .replace(/(?<=\d)['’´`](?=\d)/, ",")
    .replace(/(?<=[\d%])\.$/, "");

/** Un resultado como se escribe a mano: «156,67», «−,5», «5 554,51», «1.234,5», «33,3 %», «1/3», «≈ 0,33». */
export function leerNumero(escrito: string): NumeroLeido | null {
  const limpio = soloLaCifra(escrito)
    .replace(/[−‒–—]/g, "-")
    .replace(/(?<=\d)\s+(?=\d)(?!\d{1,2}\s*\/)/g, "") // «1 1/2» no es 11/2
    .replace(/^([+-])\s+/, "$1")
    .replace(/^\+/, "")
    .replace(/^(-?)(?=[.,]\d)/, "$10");
  const porcentaje = limpio.endsWith("%");
  const numero = porcentaje ? limpio.slice(0, -1).trimEnd() : limpio;
  const leido = leerFraccion(numero) ?? leerConDecimales(numero);
  if (!leido || !Number.isFinite(leido.valor)) return null;
  return {
    valor: porcentaje ? leido.valor / 100 : leido.valor,
    decimales: leido.escritos + (porcentaje ? 2 : 0),
    escritos: leido.escritos,
    porcentaje,
  };
}

type Crudo = Pick<NumeroLeido, "valor" | "escritos">;

function leerFraccion(texto: string): Crudo | null {
  const [, arriba, abajo] = /^(-?\d+)\s*\/\s*(\d+)$/.exec(texto) ?? [];
  return arriba === undefined ? null : { valor: Number(arriba) / Number(abajo), escritos: Infinity };
}

function leerConDecimales(texto: string): Crudo | null {
  const conLosDos = texto.includes(".") && texto.includes(",");
  if (conLosDos && !AGRUPADO.test(texto)) return null;
  const [, entera, decimales = ""] =
    /^(-?\d+)(?:[.,](\d+))?$/.exec(conLosDos ? texto.replaceAll(".", "") : texto) ?? [];
  return entera === undefined ? null : { valor: Number(`${entera}.${decimales || 0}`), escritos: decimales.length };
}
