import { acabaEnFuncion } from "../exponentes.ts";
import { FORMULA_DIBUJADA } from "../formulasPerdidas.ts";
import { formulaEnLinea } from "./formulas.ts";
import { escaparXml, type Nodo } from "./xml.ts";

/** Antes de que Word tuviera ecuaciones se escribían como órdenes, «EQ \f(3;4)», y de ellas sólo se guarda la orden. */
const CAMPO =
  /w:fldCharType="begin"(?:(?!w:fldCharType=|<w:instrText).)*<w:instrText[^>]*>\s*eq\s.*?(?=w:fldCharType=)/gis;
const ORDEN = /<w:instrText\b[^>]*>([^<]*)<\/w:instrText>/g;

export const escribirCampos = (xml: string): string =>
  xml.replace(CAMPO, (campo) => {
    const orden = Array.from(campo.matchAll(ORDEN), ([, escrita]) => escrita).join("");
    const formula = formulaDeCampo(orden);
    let puesta = false;
    return campo.replace(ORDEN, () => {
      const texto = puesta ? "" : formula;
      puesta = true;
      return `<w:t>${escaparXml(texto)}</w:t>`;
    });
  });

/** Una orden con sus opciones, un signo con su barra delante, un paréntesis, lo que separa dos partes o unas letras. */
const PIEZAS =
  /\\([abfilorsx])((?: ?\\(?:[lrb]c\\?[^\w\s]|[a-z]+[\d.]*)){0,9}) ?\(|\\([^a-z\d])|([()])|([;,])|([^\\();,]+)/giy;
const LARGO_DE_ORDEN = 2000;
const SEPARADOR = "m:t";

const nodo = (nombre: string, hijos: readonly Nodo[] = [], valor = ""): Nodo => ({
  nombre,
  atributos: { "m:val": valor },
  hijos: [...hijos],
  texto: "",
});
const letras = (texto: string): Nodo => nodo("m:r", [{ ...nodo("m:t"), texto }]);

/** Una fórmula puesta como una orden, en una línea; la que no se entiende deja su sitio. */
export function formulaDeCampo(campo: string): string {
  const orden = campo.replace(/^\s*eq\s+/i, "").trim();
  if (orden.length > LARGO_DE_ORDEN) return FORMULA_DIBUJADA;
  PIEZAS.lastIndex = 0;
  const formula = leerPartes(orden, false);
  return formula ? formulaEnLinea(nodo("m:oMath", formula)).trim() : FORMULA_DIBUJADA;
}

/** Lo que hay hasta el paréntesis que cierra, si se está dentro de uno, o hasta el final; nada si no cierra. */
function leerPartes(orden: string, estaDentro = true): Nodo[] | null {
  const hijos: Nodo[] = [];
  while (PIEZAS.lastIndex < orden.length) {
    const [entera = "", clase, opciones = "", signo, parentesis, separador, texto] = PIEZAS.exec(orden) ?? [];
    if (!entera) return null;
    if (parentesis === ")" && estaDentro) return hijos;
    const dentro = clase || parentesis === "(" ? leerPartes(orden) : [];
    if (!dentro) return null;
    if (clase) ponerOrden(hijos, clase.toLowerCase(), opciones.toLowerCase(), dentro);
    else if (separador) hijos.push({ ...nodo(SEPARADOR), texto: separador });
    else hijos.push(letras(signo ?? parentesis ?? texto ?? ""));
    // Lo que separa «f(x, y)» no separa las partes de fuera.
    if (parentesis === "(") {
      hijos.push(...dentro.map((hijo) => (hijo.nombre === SEPARADOR ? letras(hijo.texto) : hijo)), letras(")"));
    }
  }
  return estaDentro ? null : hijos;
}

/** Una coma sólo separa si no hay ningún punto y coma: «(3,5)». */
function partir(hijos: readonly Nodo[]): Nodo[][] {
  const separadores = hijos.filter(({ nombre }) => nombre === SEPARADOR);
  const separa = separadores.find(({ texto }) => texto === ";") ?? separadores[0];
  const partes: Nodo[][] = [[]];
  for (const hijo of hijos) {
    if (hijo.nombre === SEPARADOR && hijo.texto === separa?.texto) partes.push([]);
    else partes.at(-1)!.push(hijo);
  }
  return partes;
}

function ponerOrden(hijos: Nodo[], clase: string, opciones: string, dentro: readonly Nodo[]): void {
  const partes = partir(dentro);
  const [una = [], otra = [], tercera = []] = partes;
  const signoDe = (cual: string) => new RegExp(String.raw`\\[b${cual}]c\\?(.)`).exec(opciones)?.[1];
  if (clase === "f") hijos.push(nodo("m:f", [nodo("m:num", una), nodo("m:den", otra)]));
  else if (clase === "r") {
    const [indice, radicando] = partes.length > 1 ? [una, otra] : [[], una];
    hijos.push(nodo("m:rad", [nodo("m:deg", indice), nodo("m:e", radicando)]));
  } else if (clase === "s") elevar(hijos, opciones.includes("\\do") ? "m:sub" : "m:sup", dentro);
  else if (clase === "b") {
    const [abre, cierra] = [signoDe("l"), signoDe("r")];
    const sinDecir = abre === undefined && cierra === undefined;
    const signos = [nodo("m:begChr", [], sinDecir ? "(" : abre), nodo("m:endChr", [], sinDecir ? ")" : cierra)];
    hijos.push(nodo("m:d", [nodo("m:dPr", signos), nodo("m:e", dentro)]));
  } else if (clase === "i") {
    const signo = opciones.includes("\\su") ? "∑" : opciones.includes("\\pr") ? "∏" : "∫";
    const extremos = [nodo("m:sub", una), nodo("m:sup", otra)];
    hijos.push(nodo("m:nary", [nodo("m:naryPr", [nodo("m:chr", [], signo)]), ...extremos, nodo("m:e", tercera)]));
  } else if (clase === "a") hijos.push(enColumnas(partes, Number(/\\co(\d+)/.exec(opciones)?.[1] ?? 1)));
  else if (/^(?: ?\\to)+$/.test(opciones)) {
    // Una caja con sólo su raya de arriba es la de una media.
    hijos.push(nodo("m:bar", [nodo("m:barPr", [nodo("m:pos", [], "top")]), nodo("m:e", dentro)]));
  }
  // Las partes de lo demás se pintan una encima de otra.
  else hijos.push(...partes.flatMap((parte, i) => (i > 0 && clase === "l" ? [letras(", "), ...parte] : parte)));
}

/** Lo que va en alto o más abajo es de lo último que hay escrito. */
function elevar(hijos: Nodo[], sitio: "m:sub" | "m:sup", suyo: readonly Nodo[]): void {
  const anterior = hijos.pop();
  if (anterior?.nombre === (sitio === "m:sub" ? "m:sSup" : "m:sSub")) {
    hijos.push(nodo("m:sSubSup", [...anterior.hijos, nodo(sitio, suyo)]));
    return;
  }
  const texto = anterior?.nombre === "m:r" ? anterior.hijos[0]!.texto : "";
  const [base = ""] = /(?:\p{L}[\p{L}\p{M}]*|\p{N}+|\S)?\s*$/u.exec(texto) ?? [];
  if (texto.length > base.length) hijos.push(letras(texto.slice(0, texto.length - base.length)));
  const deQue = texto ? [letras(base)] : anterior ? [anterior] : [];
  hijos.push(nodo(sitio === "m:sub" ? "m:sSub" : "m:sSup", [nodo("m:e", deQue), nodo(sitio, suyo)]));
}

/** «lim» con «x → 0» debajo, unos renglones o una matriz. */
function enColumnas(partes: readonly (readonly Nodo[])[], columnas: number): Nodo {
  const celdas = partes.map((parte) => nodo("m:e", parte));
  const [arriba, debajo, otra] = partes;
  if (debajo && !otra && acabaEnFuncion(formulaEnLinea(nodo("m:e", arriba)))) {
    return nodo("m:limLow", [celdas[0]!, nodo("m:lim", debajo)]);
  }
  if (columnas < 2) return nodo("m:eqArr", celdas);
  const filas = [...Map.groupBy(celdas, (celda) => Math.floor(celdas.indexOf(celda) / columnas)).values()];
  return nodo(
    "m:m",
    filas.map((fila) => nodo("m:mr", fila)),
  );
}
