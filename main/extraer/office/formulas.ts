import { buscarEn } from "../../../comun/objetos.ts";
import {
  acabaEnFuncion,
  acabaUnaFormula,
  agrupar,
  agruparEnQuebrado,
  empiezaOtraCosa,
  escribirCombinatorio,
  escribirFilasDeMatriz,
  escribirRotulo,
  escribirSubindice,
  ponerRaya,
  PRODUCTO,
  seJuntaAlExponente,
  seJuntaAlQuebrado,
  seJuntaAlSubindice,
  separarCondicion,
  sonCondiciones,
  tildeDe,
} from "../exponentes.ts";
import { escaparXml, leerXml, type Nodo } from "./xml.ts";

/** Entre dos igualdades de una misma fórmula: en un renglón, «a = b» y «c = d» parecerían «a = b c = d». */
export const SALTO = "\v";

/**
 * Una fórmula de Office en una línea, como se teclearía: «v = (v_max[S])/(K_m+[S])». Los números de un subíndice van pegados
 * para que «H2O» se encuentre al buscarlo.
 */
export const formulaEnLinea = (formula: Nodo): string =>
  separarSeguidas(escribir(formula))
    .replace(/ {2,}/g, " ")
    .replace(/^ (?=[=<>≤≥≠≈≡])|(?<=[=<>≤≥≠≈≡]) $/g, "");

/** El que se deja a propósito entre dos fórmulas: el de dos palabras es menor. */
const HUECO_ANCHO = /[ \u2000-\u200a]*[\u2001\u2003][ \u2000-\u200a]*| {3,}/;

const LLEVA_SU_SIGNO = /[^ ] +[=<>≤≥≠≈≡] [^ ]/;

/** «a = b    c = d»: con un espacio, «b» y «c» parecerían multiplicarse. */
const separarSeguidas = (texto: string): string =>
  texto.split(HUECO_ANCHO).reduce((antes, parte, i, partes) => {
    const sonDos = acabaUnaFormula(partes[i - 1]!) && LLEVA_SU_SIGNO.test(parte) && empiezaOtraCosa(parte);
    return `${antes}${sonDos ? ";" : ""} ${parte}`;
  });

const CON_HUECOS = / *([:!<>]?=[=>]?|<(?!-)|(?<!-)>|[≤≥≠≈≡]) */g;
const sinHuecos = (texto: string): string => texto.replace(CON_HUECOS, "$1").trim();
const RAICES: Readonly<Record<string, string>> = {
  "": "√",
  2: "√",
  3: "∛",
  4: "∜",
  5: "⁵√",
  k: "ᵏ√",
  m: "ᵐ√",
  n: "ⁿ√",
};

/** Las mayúsculas que no son otra letra, sino la misma escrita de otra forma: «ℝ» no es «R», ni la fem «ℰ» el campo «E». */
const MAYUSCULAS: Readonly<Record<string, readonly string[]>> = {
  script: Array.from("𝒜ℬ𝒞𝒟ℰℱ𝒢ℋℐ𝒥𝒦ℒℳ𝒩𝒪𝒫𝒬ℛ𝒮𝒯𝒰𝒱𝒲𝒳𝒴𝒵"),
  "double-struck": Array.from("𝔸𝔹ℂ𝔻𝔼𝔽𝔾ℍ𝕀𝕁𝕂𝕃𝕄ℕ𝕆ℙℚℝ𝕊𝕋𝕌𝕍𝕎𝕏𝕐ℤ"),
};

/** Un subíndice que lleva el suyo, «x_(n_k)», no es el de dos letras: «x_(nk)». */
function escribirDebajo(debajo: Nodo | undefined): string {
  const ultimo = contenidoDe(debajo).at(-1);
  const [letras, suyo] = ["m:e", "m:sub"].map((nombre) => ultimo?.hijos.find((hijo) => hijo.nombre === nombre));
  if (ultimo?.nombre !== "m:sSub" || !letras || !suyo) return debajo ? escribir(debajo) : "";
  const antes = contenidoDe(debajo)
    .slice(0, -1)
    .map((nodo) => escribir(nodo));
  return `${antes.join("")}${escribir(letras)}_${agrupar(escribir(suyo))}`;
}

/** `delante` es lo que ya hay escrito en su renglón: el nombre de una función puede venir letra a letra. */
function escribir(formula: Nodo, delante = ""): string {
  const nodo = (nombre: string) => formula.hijos.find((hijo) => hijo.nombre === nombre);
  const parte = (nombre: string) => {
    const hallada = nodo(nombre);
    return hallada ? escribir(hallada) : "";
  };
  const extremo = (nombre: string) => sinHuecos(parte(nombre)).replace(/^.+$/s, (escrito) => `_${agrupar(escrito)}`);
  const signo = (nombre: string, deSerie: string) =>
    formula.hijos.flatMap((hijo) => hijo.hijos).find((propiedad) => propiedad.nombre === nombre)?.atributos["m:val"] ??
    deSerie;
  const seguidas = (separador = "") =>
    formula.hijos
      .map((hijo) => escribir(hijo))
      .filter(Boolean)
      .join(separador);
  switch (formula.nombre) {
    case "m:t":
      return formula.texto.replaceAll("\u200b", "").replace(CON_HUECOS, " $1 ");
    case "m:r": {
      const mayusculas = MAYUSCULAS[signo("m:scr", "")];
      const escrito = formula.hijos.reduce(ponerDetras, "");
      return mayusculas ? escrito.replace(/[A-Z]/g, (letra) => mayusculas[letra.charCodeAt(0) - 65]!) : escrito;
    }
    case "w:br":
      return SALTO;
    case "m:f": {
      // Sin raya ni sus paréntesis sólo es una cosa encima de otra.
      if (noLlevaRaya(formula)) return `${parte("m:num")}; ${parte("m:den")}`;
      const debajo = parte("m:den");
      return `${agruparEnQuebrado(parte("m:num"))}/${PRODUCTO.test(debajo) ? `(${debajo})` : agruparEnQuebrado(debajo)}`;
    }
    case "m:sup":
      return sinHuecos(formula.hijos.reduce(ponerDetras, "")).replace(/^.+$/s, (exponente) =>
        /^[′'″°∘◦]+$/.test(exponente)
          ? exponente.replace(/[∘◦]/g, "°")
          : `^${/^\p{L}{2,}$/u.test(exponente) ? `(${exponente})` : agrupar(exponente)}`,
      );
    case "m:sSub":
    case "m:sSup":
    case "m:sSubSup": {
      const elevado = parte("m:sup");
      const esDeVarios = (elevado ? /^m:(?:f|rad|sSup|sSubSup)$/ : /^m:(?:f|rad)$/).test(
        contenidoDe(nodo("m:e")).at(-1)?.nombre ?? "",
      );
      const base = esDeVarios ? `(${parte("m:e")})` : parte("m:e");
      // Sin nada de lo que colgar son los números de un núcleo: «^14_7 N».
      if (!base.replace(/[\s\u200b]/g, "") && elevado) return `${elevado}${extremo("m:sub")} `;
      const debajo = sinHuecos(escribirDebajo(nodo("m:sub")));
      return base + escribirSubindice(base && delante + base, debajo, elevado) + elevado;
    }
    case "m:sPre":
      return `${parte("m:sup")}${extremo("m:sub")} ${parte("m:e")}`;
    // Ocupa el sitio de algo que no se ve.
    case "m:phant":
      return APAGADO.test(signo("m:show", "1")) ? "" : parte("m:e");
    case "m:rad": {
      const indice = parte("m:deg");
      const dentro = parte("m:e");
      // «√ab» sería la de «a», por «b».
      // Y quien escribe «\sqrt(6)» sólo mete bajo la raya el paréntesis que abre.
      const escrito = dentro === "(" ? dentro : /^\p{L}{2,}$/u.test(dentro) ? `(${dentro})` : agrupar(dentro);
      return `${buscarEn(RAICES, indice) ?? `^${agrupar(indice)}√`}${escrito}`;
    }
    case "m:d": {
      const abre = signo("m:begChr", "(");
      const aTrozos = abre === "{" ? escribirATrozos(contenidoDe(nodo("m:e"))) : null;
      const final = signo("m:endChr", ")");
      // LibreOffice repite la llave que no se cierra.
      const cierra = abre === "{" && final === "{" ? "" : final;
      const [unico, ...demas] = formula.hijos.filter(({ nombre }) => nombre === "m:e").flatMap(contenidoDe);
      const combinatorio = abre + cierra === "()" && demas.length === 0 && unico ? comoCombinatorio(unico) : null;
      if (combinatorio) return (/\p{L}$/u.test(delante) ? " " : "") + combinatorio;
      const escrito = aTrozos ?? seguidas(signo("m:sepChr", "|"));
      // La de un sistema abarca sus renglones; en uno solo, «x − y = 1 ⇒ x = 2» parecería de él.
      const esUnSistema =
        /^[{}]$/.test(abre + cierra) && /^m:(?:m|eqArr)$/.test(contenidoDe(nodo("m:e"))[0]?.nombre ?? "");
      return esUnSistema ? `{${escrito}}` : abre + escrito + cierra;
    }
    case "m:nary":
      return `${signo("m:chr", "∫")}${extremo("m:sub")}${parte("m:sup")} ${parte("m:e")}`;
    case "m:acc":
      return conTilde(parte("m:e"), tildeDe(signo("m:chr", "\u0302")));
    case "m:bar":
      return conTilde(parte("m:e"), signo("m:pos", "bot") === "top" ? "\u0304" : "\u0332");
    case "m:borderBox": {
      // Lo que se simplifica en un quebrado: «6̶^2/3̶» no son 36 entre 3.
      const estaTachado = contieneTachado(nodo("m:borderBoxPr"));
      return estaTachado ? parte("m:e").replace(/[\p{L}\p{N}]/gu, "$&\u0336") : parte("m:e");
    }
    case "m:groupChr": {
      // Una flecha con letras encima o debajo; las llaves no añaden nada.
      const flecha = /^[←-⇿⟵-⟿]$/u.exec(signo("m:chr", "⏟"))?.[0];
      const escrito = parte("m:e");
      return flecha ? `${flecha}${signo("m:pos", "bot") === "top" ? "_" : "^"}${agrupar(escrito.trim())}` : escrito;
    }
    case "m:limLow":
    case "m:limUpp": {
      const [base, escrito] = [parte("m:e").trim(), sinHuecos(parte("m:lim"))];
      const esArriba = formula.nombre === "m:limUpp";
      if (!escrito || (esArriba && tildeDe(escrito))) return conTilde(base, tildeDe(escrito));
      // La raya de una integral inferior.
      if (escrito === "_") return conTilde(base, "\u0332");
      if (LLAVE.test(escrito)) return base;
      const limite = agrupar(escrito);
      const esDeLlave = llevaLlave(contenidoDe(nodo("m:e"))[0]);
      // MathType escribe así los extremos de un sumatorio.
      const [, signo, otro = ""] = (!esDeLlave && /^((?:[ΣΠ]|[^\p{L}\p{N}(])?)([_^].*)?$/su.exec(base)) || [];
      if (signo !== undefined) return esArriba ? `${signo}${otro}^${limite}` : `${signo}_${limite}${otro}`;
      return agrupar(base) + (esDeLlave && esArriba ? escribirRotulo(escrito) : `${esArriba ? "^" : "_"}${limite}`);
    }
    case "m:func":
      return formula.hijos.reduce(ponerDetras, "");
    case "m:m":
      return juntarRenglones(escribirFilasDeMatriz(filasDe(formula)));
    case "m:eqArr":
      return juntarRenglones(renglonesDe(formula).map(separarSeguidas).join("; "));
    default:
      return formula.hijos.reduce(ponerDetras, "");
  }
}

const noLlevaRaya = (formula: Nodo): boolean =>
  formula.hijos.some(({ hijos }) =>
    hijos.some(({ nombre, atributos }) => nombre === "m:type" && atributos["m:val"] === "noBar"),
  );

/** Un quebrado sin raya, él solo entre paréntesis. */
function comoCombinatorio(quebrado: Nodo): string | null {
  if (quebrado.nombre !== "m:f" || !noLlevaRaya(quebrado)) return null;
  const [arriba, abajo] = ["m:num", "m:den"].map((nombre) => {
    const parte = quebrado.hijos.find((hijo) => hijo.nombre === nombre);
    return parte ? escribir(parte).trim() : "";
  }) as [string, string];
  return arriba && abajo ? escribirCombinatorio(arriba, abajo) : null;
}

const APAGADO = /^(?:0|off|false)$/;

const contieneTachado = (propiedades: Nodo | undefined): boolean =>
  propiedades?.hijos.some(
    ({ nombre, atributos }) => nombre.startsWith("m:strike") && !APAGADO.test(atributos["m:val"] ?? "1"),
  ) ?? false;

const LLAVE = /^[⏞⏟]$/;

/** Hay programas que escriben la llave de «a + a» como un límite suyo, y su rótulo, en otro. */
const llevaLlave = (nodo: Nodo | undefined): boolean =>
  // La de una reacción puede llevar algo encima y algo debajo.
  (nodo?.nombre === "m:groupChr" && !/^[←-⇿⟵-⟿]/u.test(escribir(nodo))) ||
  (/^m:lim(?:Low|Upp)$/.test(nodo?.nombre ?? "") &&
    nodo!.hijos.some((hijo) => hijo.nombre === "m:lim" && LLAVE.test(sinHuecos(escribir(hijo)))));

const filasDe = (matriz: Nodo): readonly (readonly string[])[] =>
  contenidoDe(matriz)
    .map((fila) => fila.hijos.map((celda) => separarSeguidas(escribir(celda))).filter(Boolean))
    .filter(({ length }) => length > 0);

/** Cada «&» dice dónde se alinean. */
const renglonesDe = (ecuaciones: Nodo): readonly string[] =>
  contenidoDe(ecuaciones)
    // «E = mc^2#(1)»: así se escribe su número, que Word pone en el margen.
    .map((renglon) =>
      escribir(renglon)
        .replaceAll("&", "")
        .replace(/ ?# ?(?=\([^()]+\)$)/, " "),
    )
    .filter(Boolean);

/** Una función a trozos, cada uno con su condición en otra columna o tras un hueco ancho. */
function escribirATrozos([dentro, otra]: readonly Nodo[]): string | null {
  if (!dentro || otra || !/^m:(?:m|eqArr)$/.test(dentro.nombre)) return null;
  const filas =
    dentro.nombre === "m:m" ? filasDe(dentro) : renglonesDe(dentro).map((renglon) => renglon.split(HUECO_ANCHO));
  const sonTrozos = filas.length > 1 && filas.every(({ length }) => length > 1);
  return sonTrozos && sonCondiciones(filas.map((fila) => fila.at(-1)!.trim()))
    ? filas.map((fila) => separarCondicion(fila).join(" ")).join("; ")
    : null;
}

/** Una cuenta que sigue en otro renglón acaba, o empieza, por su «=»; y la coma con que acaba el de un sistema sobra. */
const juntarRenglones = (renglones: string): string =>
  renglones.replace(/(?<=(?<!\^)[=<>≤≥≈≡+−·×]) ?; | ?; {1,2}(?=[=<>≤≥≈≡])/g, " ").replace(/[,;] ?; /g, "; ");

/** Las opciones pueden ir delante o detrás. */
const contenidoDe = (nodo: Nodo | undefined): readonly Nodo[] =>
  nodo?.hijos.filter(({ nombre }) => !nombre.endsWith("Pr")) ?? [];

/** La raya de «AB» no es la de la «B», y la de «x1» va en la «x»; pero la media de «x^2» no es el cuadrado de la media. */
function conTilde(texto: string, tilde: string): string {
  const [, letra, indice] = /^(\p{L}\p{M}*)(\d*(?:_(?:[\p{L}\p{N}]+|\([^()]*\)))*)$/u.exec(texto) ?? [];
  if (letra) return letra + tilde + indice;
  // «AB⃗» es el vector de un punto a otro.
  if (!tilde || /^.\p{M}*$/su.test(texto) || (tilde === "\u20d7" && /^\p{Lu}{2}$/u.test(texto))) return texto + tilde;
  return tilde === "\u0304" ? ponerRaya(texto) : `(${texto})${tilde}`;
}

const letrasDe = ({ texto, hijos }: Nodo): string => texto + hijos.map(letrasDe).join("");

/**
 * Un quebrado no se pega a los números ni a las letras de al lado: «2 1/2» son dos y medio, y «21/2», diez y medio.
 * Tampoco el nombre de una función: «V cos x», y no «Vcosx», ni «sen^2x», que parecería elevado a «2x».
 */
const vaSuelto = (nodo: Nodo | undefined): boolean =>
  nodo !== undefined &&
  (/^m:(?:f|func|rad|limLow|limUpp)$/.test(nodo.nombre) ||
    (/^m:(?:[er]|fName)$/.test(nodo.nombre) && esFuncion(nodo)) ||
    (nodo.nombre === "m:sSup" && esFuncion(nodo.hijos.find(({ nombre }) => nombre === "m:e"))));
const esFuncion = (nodo: Nodo | undefined): boolean => nodo !== undefined && acabaEnFuncion(letrasDe(nodo));

/** «ker» o «dim», que van derechos entre las demás letras. */
const esNombre = (nodo: Nodo | undefined): boolean =>
  nodo?.nombre === "m:r" &&
  /^\p{L}{2,}$/u.test(letrasDe(nodo).trim()) &&
  nodo.hijos.some(({ hijos }) =>
    hijos.some(({ nombre, atributos }) => nombre === "m:sty" && atributos["m:val"] === "p"),
  );

/** Lo que va detrás de una integral va detrás de lo último que lleva dentro. */
const loUltimo = (nodo: Nodo | undefined): Nodo | undefined =>
  nodo?.nombre === "m:nary" ? loUltimo(contenidoDe(nodo.hijos.find(({ nombre }) => nombre === "m:e")).at(-1)) : nodo;

function ponerDetras(texto: string, hijo: Nodo, i: number, hijos: readonly Nodo[]): string {
  const anterior = loUltimo(hijos[i - 1]);
  const suyo = escribir(hijo, texto);
  // «sen (π/2)» no es la mitad de «sen π».
  const [unico, otro] = hijo.nombre === "m:e" ? contenidoDe(hijo) : [hijo];
  // El nombre puede venir letra a letra, y llevar su base o su exponente: «log_10 (a/b)», «cos^2 (x/2)».
  const sinExponente = texto.replace(/\^(?:\p{N}|\p{L}|\([^()]*\))$/u, "");
  const trasFuncion =
    esFuncion(anterior) || acabaEnFuncion(sinExponente) || /log_(?:[\p{L}\p{N}]+|\([^()]*\))$/u.test(texto);
  // «1/μ L/A» podría ser «1/(μL/A)».
  const [trasQuebrado, anteQuebrado] = [hijos[i - 1], hijos[i + 1]].map((vecino) => vecino?.nombre === "m:f");
  const vaAparte = /[/√∛]$/.test(texto) || trasFuncion || trasQuebrado || anteQuebrado;
  const escrito = unico?.nombre === "m:f" && !otro && vaAparte ? `(${suyo})` : suyo;
  const sePegan =
    /[\p{L}\p{N}]$/u.test(texto) &&
    /^[\p{L}\p{N}]/u.test(escrito) &&
    (vaSuelto(anterior) || vaSuelto(hijo) || esNombre(anterior) !== esNombre(hijo));
  // «1/2 (x+1)», «lim_(x→0) f», «log_2 x», «x1 2», «vmax t» y «x ^n√y».
  const seConfunden =
    (/^m:(?:f|limLow|limUpp)$/.test(anterior?.nombre ?? "") &&
      !(trasQuebrado && hijo.nombre === "m:f") &&
      seJuntaAlQuebrado(texto, escrito)) ||
    (/_(?:[\p{L}\p{N}]+|\([^()]*\))$/u.test(texto) && /^[\p{L}\p{N}]/u.test(escrito)) ||
    (anterior?.nombre === "m:sSub" && seJuntaAlSubindice(texto, escrito)) ||
    (hijo.nombre === "m:rad" && texto !== "" && !/^[√∛∜]/.test(escrito)) ||
    (anterior?.nombre === "m:fName" && (texto.endsWith(")") || !/^[([{]/.test(escrito)));
  // «H^+ + OH^−».
  const sonDosSignos = /\^[+−-]$/.test(texto) && /^[+−→=-]/.test(escrito);
  const hueco = sePegan || seConfunden || sonDosSignos || seJuntaAlExponente(texto, escrito);
  return texto + (hueco ? " " : "") + escrito;
}

const FORMULA = /<m:oMath(?:\s[^>]*[^/>])?>.*?<\/m:oMath>/gs;
const CIERRE = "</m:oMath>";
/** Dos fórmulas centradas de un mismo párrafo van cada una en su renglón. */
const SEGUIDAS = /(?<=<\/m:oMathPara>)\s*(?=<m:oMathPara\b)/g;

/** El conversor de Word se salta las fórmulas sin decir nada: se le dan ya como texto. */
export function escribirFormulas(xml: string): string {
  // Más allá del último cierre no hay ninguna, y cada intento de encontrarla recorrería el documento entero.
  const fin = xml.lastIndexOf(CIERRE) + CIERRE.length;
  if (fin < CIERRE.length) return xml;
  const conTexto = xml.slice(0, fin).replace(FORMULA, (formula) => {
    const texto = escaparXml(formulaEnLinea(leerXml(formula))).replaceAll(
      SALTO,
      '</w:t><w:br/><w:t xml:space="preserve">',
    );
    return `<w:r><w:t xml:space="preserve">${texto}</w:t></w:r>`;
  });
  return (conTexto + xml.slice(fin)).replace(SEGUIDAS, "<w:r><w:br/></w:r>").replace(/<\/?m:oMathPara\b[^>]*>/g, "");
}
