import { type Encabezado, MARCA_DE_SECCION } from "./encabezados.ts";
import { dentroDe } from "./grupoDeRtf.ts";

/** La fecha en que se abre o se imprime, y el nombre del fichero: hasta donde empieza lo que se ve de ellos. */
const AUTOMATICO =
  /\\fldinst(?:[\s{]|\\[a-z]+(?![a-z])-?\d*(?!\d))*(?:\w*DATE|TIME|FILENAME)\b(?:(?!\\fldrslt|\\fldinst).)*\\fldrslt/gs;
const sinAutomaticos = (grupo: string): string =>
  grupo.replace(AUTOMATICO, (campo) => campo.replace("\\fldrslt", "\\fldinst"));

/** El de cada sección que lleva el suyo, y el documento con una marca donde empiezan: las demás siguen con el de la de antes. */
export function encabezadosDeRtf(fuente: string, leer: (grupo: string) => string): [string, readonly Encabezado[]] {
  const [primera = "", ...demas] = fuente.split(/(?<=(?<!\\)\\sect(?: |(?![a-z ])))/);
  const encabezados = [encabezadoDe(primera, leer)];
  const marcadas = demas.map((seccion) => {
    const suyo = encabezadoDe(seccion, leer);
    if (!suyo.arriba && !suyo.abajo) return seccion;
    encabezados.push(suyo);
    return `{\\pard\\plain\\uc0\\u${MARCA_DE_SECCION.charCodeAt(0)}\\par}${seccion}`;
  });
  return [[primera, ...marcadas].join(""), encabezados];
}

/** El de la primera hoja, si es distinto y dice algo; si no, el de las demás. */
function encabezadoDe(fuente: string, leer: (grupo: string) => string): Encabezado {
  const leerEl = (clase: "header" | "footer") => {
    const deTodas = [`${clase}r`, clase, `${clase}l`];
    for (const cual of /\\titlepg\b/.test(fuente) ? [`${clase}f`, ...deTodas] : deTodas) {
      const orden = new RegExp(`\\{\\\\${cual}(?![a-z\\d])`).exec(fuente);
      const escrito = orden ? leer(sinAutomaticos(dentroDe(fuente, orden.index, orden[0].length))) : "";
      if (escrito.trim()) return escrito;
    }
    return "";
  };
  return { arriba: leerEl("header"), abajo: leerEl("footer") };
}
