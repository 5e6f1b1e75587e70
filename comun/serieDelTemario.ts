import { CON_NUMERO, type Marca } from "./lineaDeTemario.ts";

const ROMANOS = /^([IVXLC]+)\s*[.):–-]+\s+(?=\S)/;
const LETRAS = /^([A-Za-z])\s*[.)]\s+(?=\S)/;

/** «I. … II. …» o «A. … B. …»: los signos con que un temario cuenta sus temas cuando no usa cifras. */
export interface Serie {
  readonly signo: RegExp;
  readonly numero: (posicion: number) => string;
}

const EN_ROMANOS: Serie = { signo: ROMANOS, numero: aRomano };
const EN_LETRAS: Serie = { signo: LETRAS, numero: (posicion) => String.fromCharCode(64 + posicion) };

/**
 * La serie que abre el temario, si la hay. Una «V.» o una «B)» sueltas son un subtema; detrás de la primera línea y
 * en su orden, son el tema siguiente.
 */
export function serieQueAbre(lineas: readonly string[]): Serie | null {
  const conTexto = lineas.map((linea) => linea.trim()).filter((linea) => linea !== "");
  const abre = ({ signo, numero }: Serie) =>
    esElNumero(signo.exec(conTexto[0] ?? ""), numero(1)) &&
    conTexto.some((linea) => esElNumero(signo.exec(linea), numero(2)));
  return [EN_ROMANOS, EN_LETRAS].find(abre) ?? null;
}

/** Lee los miembros de la serie según van saliendo, y las cifras que llevan dentro; lo demás no es suyo. */
export function seguirSerie(serie: Serie | null): (linea: string) => Marca | null {
  let siguiente = 1;
  return (linea) => {
    if (!serie) return null;
    const texto = linea.trim();
    const miembro = serie.signo.exec(texto);
    const esElSiguiente = esElNumero(miembro, serie.numero(siguiente));
    if (esElSiguiente) siguiente += 1;
    const signo = esElSiguiente ? miembro : CON_NUMERO.exec(texto);
    return signo && { numero: signo[1]!, resto: texto.slice(signo[0].length), nivel: esElSiguiente ? 0 : 1 };
  };
}

const esElNumero = (signo: RegExpExecArray | null, numero: string) => signo?.[1]?.toUpperCase() === numero;

function aRomano(valor: number): string {
  const decenas = ["", "X", "XX", "XXX", "XL", "L", "LX", "LXX", "LXXX", "XC"][Math.trunc(valor / 10) % 10]!;
  const unidades = ["", "I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX"][valor % 10]!;
  return "C".repeat(Math.trunc(valor / 100)) + decenas + unidades;
}
