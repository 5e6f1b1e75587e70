import { agrupar, seJuntaAlExponente, tildeDe } from "../exponentes.ts";
import { escaparXml, leerXml, type Nodo } from "./xml.ts";

/**
 * Una fórmula de Office en una línea, como se teclearía: «v = (vmax[S])/(Km+[S])». Los subíndices van pegados para que
 * «H2O» se encuentre al buscarlo.
 */
export function formulaEnLinea(formula: Nodo): string {
  const parte = (nombre: string) => {
    const hallada = formula.hijos.find((hijo) => hijo.nombre === nombre);
    return hallada ? formulaEnLinea(hallada) : "";
  };
  const subindice = () => parte("m:sub").replace(/^.+$/s, (escrito) => `_${agrupar(escrito)}`);
  const signo = (nombre: string, deSerie: string) =>
    formula.hijos.flatMap((hijo) => hijo.hijos).find((propiedad) => propiedad.nombre === nombre)?.atributos["m:val"] ??
    deSerie;
  const seguidas = (separador = "") => formula.hijos.map(formulaEnLinea).filter(Boolean).join(separador);
  switch (formula.nombre) {
    case "m:t":
      return formula.texto.replaceAll("\u200b", "");
    case "w:br":
      return " ";
    case "m:f":
      // Sin raya es un número combinatorio.
      if (signo("m:type", "bar") === "noBar") return `${parte("m:num")}; ${parte("m:den")}`;
      return `${agrupar(parte("m:num"))}/${agrupar(parte("m:den"))}`;
    case "m:sup":
      return seguidas().replace(/^.+$/s, (exponente) => `^${agrupar(exponente)}`);
    case "m:sPre":
      return `${parte("m:sup")}${subindice()} ${parte("m:e")}`;
    case "m:rad":
      return `${parte("m:deg")}√${agrupar(parte("m:e"))}`;
    case "m:d":
      return signo("m:begChr", "(") + seguidas(signo("m:sepChr", "|")) + signo("m:endChr", ")");
    case "m:nary":
      return `${signo("m:chr", "∫")}${subindice()}${parte("m:sup")} ${parte("m:e")}`;
    case "m:acc":
      return parte("m:e") + tildeDe(signo("m:chr", "\u0302"));
    case "m:bar":
      return parte("m:e") + (signo("m:pos", "bot") === "top" ? "\u0304" : "");
    case "m:limLow":
    case "m:limUpp": {
      // MathType escribe así los extremos de un sumatorio.
      const [, signo, otro = ""] = /^([∑Σ∏Π∫])([_^].*)?$/su.exec(parte("m:e").trimEnd()) ?? [];
      if (!signo) return seguidas(formula.nombre === "m:limLow" ? " " : "");
      const limite = agrupar(parte("m:lim"));
      return formula.nombre === "m:limLow" ? `${signo}_${limite}${otro} ` : `${signo}${otro}^${limite} `;
    }
    case "m:func":
    case "m:mr":
      return seguidas(" ");
    case "m:m":
    case "m:eqArr":
      return seguidas("; ");
    default:
      return formula.hijos.reduce(ponerDetras, "");
  }
}

const FUNCION = /^(?:(?:arc|ar)?(?:sen|sin|cos|tan|tg|cot|cotg|sec|csc)h?|ln|log|lim|exp|máx|mín|max|min|det)$/;
const letrasDe = ({ texto, hijos }: Nodo): string => texto + hijos.map(letrasDe).join("");

/**
 * Un quebrado no se pega a los números ni a las letras de al lado: «2 1/2» son dos y medio, y «21/2», diez y medio.
 * Tampoco el nombre de una función: «V cos x», y no «Vcosx».
 */
const vaSuelto = (nodo: Nodo | undefined): boolean =>
  nodo !== undefined &&
  (/^m:f(?:unc)?$/.test(nodo.nombre) || (/^m:[er]$/.test(nodo.nombre) && FUNCION.test(letrasDe(nodo).trim())));

function ponerDetras(texto: string, hijo: Nodo, i: number, hijos: readonly Nodo[]): string {
  const escrito = formulaEnLinea(hijo);
  const sePegan =
    /[\p{L}\p{N}]$/u.test(texto) && /^[\p{L}\p{N}]/u.test(escrito) && (vaSuelto(hijos[i - 1]) || vaSuelto(hijo));
  // «H^+ + OH^−».
  const sonDosSignos = /\^[+−-]$/.test(texto) && /^[+−→=-]/.test(escrito);
  return texto + (sePegan || sonDosSignos || seJuntaAlExponente(texto, escrito) ? " " : "") + escrito;
}

const FORMULA = /<m:oMath(?:\s[^>]*[^/>])?>.*?<\/m:oMath>/gs;
const CIERRE = "</m:oMath>";

/** El conversor de Word se salta las fórmulas sin decir nada: se le dan ya como texto. */
export function escribirFormulas(xml: string): string {
  // Más allá del último cierre no hay ninguna, y cada intento de encontrarla recorrería el documento entero.
  const fin = xml.lastIndexOf(CIERRE) + CIERRE.length;
  if (fin < CIERRE.length) return xml;
  const conTexto = xml.slice(0, fin).replace(FORMULA, (formula) => {
    const texto = formulaEnLinea(leerXml(formula));
    return `<w:r><w:t xml:space="preserve">${escaparXml(texto)}</w:t></w:r>`;
  });
  return (conTexto + xml.slice(fin)).replace(/<\/?m:oMathPara\b[^>]*>/g, "");
}
