import { cambiarEn, conTilde } from "../letras.ts";
import type { CambioDeRaiz, VerboCastellano } from "./entrada.ts";

export interface Opciones {
  readonly irregulares: boolean;
  readonly ortografia: boolean;
  readonly acentos: boolean;
}

export type SerieConRaiz = "presente" | "subjuntivo" | "otra";

const DIPTONGO: Readonly<Record<CambioDeRaiz, readonly [vocal: string, tonica: string]>> = {
  e_ie: ["e", "ie"],
  o_ue: ["o", "ue"],
  u_ue: ["u", "ue"],
  i_ie: ["i", "ie"],
  e_ie_i: ["e", "ie"],
  o_ue_u: ["o", "ue"],
  e_i: ["e", "i"],
};

/** Las personas con la fuerza en la raíz: «pienso», pero «pensamos». */
const esTonica = (serie: SerieConRaiz, persona: number) => serie !== "otra" && persona !== 3 && persona !== 4;

/** La raíz de una persona, o las dos con las que vale: «adecu» y «adecú». */
export function raicesDeLaCasilla(
  { raiz, conjugacion, entrada }: VerboCastellano,
  serie: SerieConRaiz,
  persona: number,
  desinencia: string,
  { irregulares, acentos }: Opciones,
): string[] {
  const tonica = esTonica(serie, persona);
  let cambiada = raiz;
  if (irregulares) {
    if (entrada.cambio) cambiada = cambiarVocal(raiz, entrada.cambio, tonica, conjugacion === "ir" ? desinencia : "");
    if ((entrada.clase === "zc" || entrada.clase === "ducir") && /^[aáoó]/.test(desinencia)) {
      cambiada = `${cambiada.slice(0, -1)}zc`;
    }
    if (entrada.clase === "uir" && (serie === "subjuntivo" || tonica)) cambiada += "y";
  }
  if (!acentos || !tonica || !entrada.acentua) return [cambiada];
  const acentuada = acentuarRaiz(cambiada);
  return entrada.acentua === "doble" ? [cambiada, acentuada] : [acentuada];
}

function cambiarVocal(raiz: string, cambio: CambioDeRaiz, tonica: boolean, desinencia: string): string {
  const [vocal, diptongo] = DIPTONGO[cambio];
  if (tonica) return cambiarUltima(raiz, vocal, diptongo);
  const seCierra = cambio === "e_i" ? /^(?:[^ií]|i[aeoáéó])/ : /^(?:[aá]|i[aeoáéó])/;
  if (cambio === "o_ue_u" && seCierra.test(desinencia)) return cambiarUltima(raiz, "o", "u");
  if ((cambio === "e_ie_i" || cambio === "e_i") && seCierra.test(desinencia)) return cambiarUltima(raiz, "e", "i");
  return raiz;
}

function cambiarUltima(raiz: string, vocal: string, por: string): string {
  const donde = raiz.lastIndexOf(vocal);
  return donde < 0 ? raiz : cambiarEn(raiz, donde, escribirDiptongo(raiz.slice(0, donde), por));
}

/** «huelo», «yerro», «avergüenzo». */
function escribirDiptongo(delante: string, diptongo: string): string {
  if (diptongo === "ue" && delante === "") return "hue";
  if (diptongo === "ie" && delante === "") return "ye";
  return diptongo === "ue" && delante.endsWith("g") ? "üe" : diptongo;
}

function acentuarRaiz(raiz: string): string {
  const donde = Math.max(raiz.lastIndexOf("i"), raiz.lastIndexOf("u"));
  return donde < 0 ? raiz : cambiarEn(raiz, donde, conTilde(raiz[donde] ?? ""));
}
