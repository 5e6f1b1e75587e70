export const DE_SIMBOLOS = "símbolos";

/** En qué alfabeto está cada letra del fichero, por el número que les pone Windows. */
const ALFABETOS: Readonly<Record<number, string>> = {
  2: DE_SIMBOLOS,
  77: "macintosh",
  128: "shift_jis",
  129: "euc-kr",
  134: "gbk",
  136: "big5",
  161: "windows-1253",
  162: "windows-1254",
  177: "windows-1255",
  178: "windows-1256",
  186: "windows-1257",
  204: "windows-1251",
  238: "windows-1250",
};

/** El alfabeto de cada letra del fichero; la que no lo diga usa el general. */
export function alfabetosDe(fuente: string): (letra: number) => string {
  const pagina = /\\ansicpg(125\d)/.exec(fuente)?.[1];
  const general = /\\(?:mac|ansicpg10000)\b/.test(fuente.slice(0, 200)) ? "macintosh" : `windows-${pagina ?? 1252}`;
  const alfabetos = new Map(
    [...fuente.matchAll(/\\f(\d+)(?:\\[a-z]+\d* ?){0,9}?\\fcharset(\d+)/g)].map(([, letra, alfabeto]) => [
      Number(letra),
      ALFABETOS[Number(alfabeto)],
    ]),
  );
  return (letra) => alfabetos.get(letra) ?? general;
}
