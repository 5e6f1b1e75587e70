export const FUENTE_DE_MENDEL = "Temario §7.5 (leyes de Mendel, cuadro de Punnett)";

interface CaracterDeMendel {
  readonly id: string;
  readonly letra: string;
  readonly presenta: string;
  readonly dominante: string;
  readonly recesivo: string;
  readonly hijo: string;
  readonly heterocigoto: string;
  readonly fuente: string;
}

export const CARACTERES_DE_MENDEL: readonly CaracterDeMendel[] = [
  {
    id: "flor",
    letra: "A",
    presenta: "En el guisante, el alelo A (flor púrpura) domina sobre a (flor blanca).",
    dominante: "tenga la flor púrpura",
    recesivo: "tenga la flor blanca",
    hijo: "una planta de la descendencia",
    heterocigoto: "sea heterocigota (Aa)",
    fuente: "Temario §7.5 (flores púrpura y blancas de Mendel)",
  },
  {
    id: "vaina",
    letra: "B",
    presenta: "En el guisante, el alelo B (vaina hinchada) domina sobre b (vaina arrugada).",
    dominante: "tenga la vaina hinchada",
    recesivo: "tenga la vaina arrugada",
    hijo: "una planta de la descendencia",
    heterocigoto: "sea heterocigota (Bb)",
    fuente: "Temario §7.5 (vainas hinchadas y arrugadas de Mendel)",
  },
  {
    id: "colmillos",
    letra: "U",
    presenta:
      "Supón que los colmillos del elefante africano se deben a un alelo autosómico dominante, U; u es el recesivo.",
    dominante: "tenga colmillos",
    recesivo: "no tenga colmillos",
    hijo: "un hijo",
    heterocigoto: "sea heterocigoto (Uu)",
    fuente: "Temario §7.5 (el modelo de los colmillos, con el alelo U dominante)",
  },
  {
    id: "enfermedad",
    letra: "A",
    presenta: "Una enfermedad autosómica recesiva: A es el alelo normal y a el de la enfermedad.",
    dominante: "no esté afectado",
    recesivo: "esté afectado",
    hijo: "un hijo o una hija",
    heterocigoto: "sea portador sano (Aa)",
    fuente: "Temario §7.5 (portador sano de una enfermedad autosómica recesiva)",
  },
];

type Cruce = readonly [string, string];

export const CRUCES_MONOHIBRIDOS: readonly Cruce[] = [
  ["AA", "Aa"],
  ["AA", "aa"],
  ["Aa", "Aa"],
  ["Aa", "aa"],
];

export const CRUCES_DIHIBRIDOS: readonly Cruce[] = [
  ["AaBb", "AaBb"],
  ["AaBb", "aabb"],
  ["AABB", "aabb"],
];

/** Primero la flor y luego la vaina: con el carácter dominante (D) o con el recesivo (r). */
export const FENOTIPOS_DE_DIHIBRIDO: Readonly<Record<string, string>> = {
  DD: "flores púrpura y vainas hinchadas",
  Dr: "flores púrpura y vainas arrugadas",
  rD: "flores blancas y vainas hinchadas",
  rr: "flores blancas y vainas arrugadas",
};
export const PLANTAS_DE_LA_F2 = 1776;

/** Normal, portadora y afectada. */
export const MADRES_LIGADAS_AL_X: Readonly<Record<string, string>> = { n: "XX", p: "XX⁻", a: "X⁻X⁻" };
export const PADRES_LIGADOS_AL_X: Readonly<Record<string, string>> = { n: "XY", a: "X⁻Y" };

export const PREGUNTAS_LIGADAS_AL_X: Readonly<Record<string, string>> = {
  varon: "Si nace un hijo varón, ¿qué probabilidad hay de que esté afectado?",
  hija: "Si nace una hija, ¿qué probabilidad hay de que esté afectada?",
  portadora: "Si nace una hija, ¿qué probabilidad hay de que sea portadora sana?",
  cualquiera: "Sin saber todavía si será niño o niña, ¿qué probabilidad hay de que un hijo o una hija esté afectado?",
};

interface CaracterIntermedio {
  readonly id: string;
  readonly presenta: string;
  /** Con ninguno, uno o dos alelos de los que llevan prima. */
  readonly fenotipos: readonly [string, string, string];
  readonly hijo: string;
  readonly fuente: string;
}

export const CARACTERES_INTERMEDIOS: readonly CaracterIntermedio[] = [
  {
    id: "flores",
    presenta:
      "Herencia intermedia: R es el alelo del color rojo y R' el del blanco, y ninguno domina. RR da flores rojas; RR', rosas; R'R', blancas.",
    fenotipos: ["tenga las flores rojas", "tenga las flores rosas", "tenga las flores blancas"],
    hijo: "una planta de la descendencia",
    fuente: "Temario §7.6 (flores rojas × blancas → rosas)",
  },
  {
    id: "vacas",
    presenta:
      "Codominancia: R es el alelo del pelaje rojizo y R' el del blanco, y los dos se manifiestan a la vez. RR da pelaje rojizo; RR', manchado; R'R', blanco.",
    fenotipos: ["tenga el pelaje rojizo", "tenga el pelaje manchado", "tenga el pelaje blanco"],
    hijo: "una cría",
    fuente: "Temario §7.6 (vacas rojizas × blancas → manchadas)",
  },
];

export const CRUCES_INTERMEDIOS: readonly Cruce[] = [
  ["RR", "R'R'"],
  ["RR'", "RR'"],
  ["RR'", "RR"],
  ["RR'", "R'R'"],
];

export const CRUCES_QUE_SIEMPRE_SALEN: readonly string[] = [
  "g|m|colmillos|AA|Aa|dom",
  "g|d|AABB|aabb|DD|p",
  "g|x|r|n|a|portadora",
  "g|i|flores|RR|R'R'|1",
];
