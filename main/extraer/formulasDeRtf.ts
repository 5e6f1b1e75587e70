import { FORMULA_DIBUJADA } from "./formulasPerdidas.ts";
import { dentroDe, letrasDe } from "./grupoDeRtf.ts";
import { formulaDeCampo } from "./office/camposDeFormula.ts";
import { formulaEnLinea, SALTO } from "./office/formulas.ts";
import type { Nodo } from "./office/xml.ts";

const FORMULA = "{\\*\\moMath";
const PIEZAS = /\\([a-z]+)(-?\d+)? ?|\\'[\da-f]{2}|\\([^a-z])|([{}])|([^\\{}\r\n]+)/gi;

/** Las que sólo están dibujadas, y las del editor de ecuaciones de antes o de MathType. */
const SIN_TEXTO = /\{\\mmath\s*(?=\{\\\*\\shppict)|\{\\\*\\objclass (?:Equation|MathType)[^}]*\}/g;

/** Lo que hay entre dos fórmulas centradas de un mismo párrafo, que van cada una en su renglón. */
const ENTRE_DOS = /^[\s}]*(?:\{\\mmath\s*)?$/;

/** Las fórmulas de un RTF son las de Word, con llaves en el sitio de las etiquetas. Se dejan ya como texto. */
export function escribirFormulasDeRtf(fuente: string): string {
  let [hecho, visto] = ["", 0];
  for (let desde = fuente.indexOf(FORMULA); desde !== -1; desde = fuente.indexOf(FORMULA, visto)) {
    const { formula, hasta } = leerFormula(fuente, desde);
    const entre = fuente.slice(visto, desde);
    const sigueAOtra = visto > 0 && ENTRE_DOS.test(entre) && fuente.startsWith(`${FORMULA}Para`, desde);
    hecho += entre + (sigueAOtra ? "\\line " : "") + comoRtf(formulaEnLinea(formula));
    visto = hasta;
  }
  return escribirCampos(hecho + fuente.slice(visto)).replace(SIN_TEXTO, `$&${FORMULA_DIBUJADA}`);
}

/** Las que se escribían como una orden, «EQ \f(3;4)», si no está también lo que se ve de ellas. */
const CAMPO = /\{\\\*\\fldinst(?=(?:[\s{]|\\[a-z]+-?\d*)*eq\s)/gi;
const SIN_RESULTADO = /^[\s}]*(?:\{\\fldrslt(?:[\s{]|\\[a-z]+-?\d*)*\}|$|[^{\s}])/;
/** Caben las órdenes que dicen en qué letra va cada signo. */
const LARGO_DE_CAMPO = 20_000;

function escribirCampos(fuente: string): string {
  let [hecho, visto] = ["", 0];
  for (const { index, 0: abre } of fuente.matchAll(CAMPO)) {
    const orden = dentroDe(fuente.slice(index, index + LARGO_DE_CAMPO), 0, abre.length);
    const hasta = index + abre.length + orden.length + 1;
    if (!orden || index < visto || !SIN_RESULTADO.test(fuente.slice(hasta, hasta + 1000))) continue;
    hecho += fuente.slice(visto, index) + comoRtf(formulaDeCampo(letrasDe(orden)));
    visto = hasta;
  }
  return hecho + fuente.slice(visto);
}

function leerFormula(fuente: string, desde: number): { formula: Nodo; hasta: number } {
  const abiertos: Grupo[] = [{ nombre: "", hijos: [], texto: "" }];
  PIEZAS.lastIndex = desde;
  for (let pieza = PIEZAS.exec(fuente); pieza; pieza = PIEZAS.exec(fuente)) {
    const [, orden = "", numero, signo, llave, letras] = pieza;
    const grupo = abiertos.at(-1)!;
    if (llave === "{") abiertos.push({ nombre: "", hijos: [], texto: "" });
    else if (llave) {
      abiertos.pop();
      abiertos.at(-1)!.hijos.push(comoNodo(grupo));
      if (abiertos.length === 1) break;
    } else if (orden === "u") grupo.texto += String.fromCharCode(Number(numero) & 0xffff);
    else if (/^m[a-zA-Z]/.test(orden)) grupo.nombre ||= `m:${orden.slice(1)}`;
    else if (orden === "line") grupo.texto += SALTO;
    else grupo.texto += letras ?? (/[\\{}]/.test(signo ?? "") ? signo : "");
  }
  return { formula: comoNodo(abiertos[0]!), hasta: PIEZAS.lastIndex || fuente.length };
}

interface Grupo {
  nombre: string;
  readonly hijos: Nodo[];
  texto: string;
}

/** Sólo las letras van en la fórmula; lo escrito en lo demás son opciones, como el signo de una suma. */
const comoNodo = ({ nombre, hijos, texto }: Grupo): Nodo => ({
  nombre,
  atributos: { "m:val": texto },
  hijos: texto && /^(?:m:r)?$/.test(nombre) ? [...hijos, { nombre: "m:t", atributos: {}, hijos: [], texto }] : hijos,
  texto: "",
});

export const comoRtf = (texto: string): string =>
  `{\\uc0 ${texto
    .replace(/[\\{}]/g, "\\$&")
    .replaceAll(SALTO, "\\line ")
    .replace(/[^\0-\x7f]/g, (letra) => `\\u${letra.charCodeAt(0)} `)}}`;
