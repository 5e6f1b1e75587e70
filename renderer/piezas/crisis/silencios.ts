/** Lo que viene detrás y convierte la frase en otra cosa: «no quiero vivir» y «no quiero vivir en Madrid». */
export type Silencio = "vivir" | "seguirViviendo" | "catalan" | "estudio" | "herida" | "medicina" | "carta" | "carga";

const POSESIVO = "(?:mis?|tus?|sus?|nuestr[oa]s?)";
/**
 * Shared by the «en» and the «con» exclusions below, so a word added here stops both from
 * silencing: neither «en mi cabeza» nor «con este dolor» counts as a place or as company.
 */
const DUELE = "(?:dolor|ansiedad|miedo|tristeza|angustia|depresion|culpa|cabeza|mente|vida|pena|sufrimiento)";
/** Ni el mundo ni la vida son un sitio del que mudarse. */
const NO_ES_UN_SITIO = `(?:(?:est[ea]|el|la|mi) )?(?:mundo|vida|planeta|infierno|cuerpo|piel|pesadilla|mierda|agujero|pozo|${DUELE})`;
/**
 * Each lookahead refuses what only looks like a place or company: « en madrid» matches, but « en
 * este mundo», « en serio» and « con esto» do not.
 */
const DONDE_O_CON_QUIEN = [
  `en (?!${NO_ES_UN_SITIO}\\b|serio\\b)`,
  "(?:aqui|alli|ahi|alla|lejos|cerca|fuera|junt[oa]s?|sol[oa]|al lado)\\b",
  `de (?:alquiler|prestado|okupa|${POSESIVO}|el|la|los|las|esta manera|este modo|esa manera)\\b`,
  "del\\b",
  `con (?!(?:(?:est[ea]|tant[oa]|el|la|un|una|${POSESIVO}) )?(?:est?o|${DUELE})\\b)`,
].join("|");

/**
 * A bare alternation: enOchoPalabras adds the group and the closing \b, so plurals have to be
 * spelled out here. «tema» matches, «tematica» does not.
 */
const ESTUDIO =
  "ejercicios?|temas?|problemas?|examen(?:es)?|preguntas?|formulas?|temario|apuntes|asignaturas?|test|practicas?|ejemplos?|explicacion|profe|profesora?|clases?|libros?|lecturas?|normas?|ley(?:es)?|articulos?|esquemas?|codigo|estudiando|estudiar|repasando|repasar|oposicion|opos|master|beca|tramites|papeleo|declaracion";

/** «Uñas» no está: sin tilde es «unas», y callaría casi todo. */
const DONDE_SE_HACE_UNO_HERIDAS = [
  "cocin(?:a|ando|ar)|corriendo|jugando|entrenando|bici(?:cleta)?|pat(?:in|ines|inando)|papel|folios?|sabanas?",
  "afeitando(?:me)?|afeitarme|depilando(?:me)?|depilarme|cera|cuchillas?|cuchillo|cebollas?|patatas?|jamon|pan|jardin",
  "rodillas?|dedos?|pulgar|puerta|armario|cajon|vaso|cristal|lata|tijeras|horno|plancha|sarten|aceite|sol|playa",
  "almohada|pies?|zapat(?:o|os|illas)|tacones|botas|mochila|padel|tenis|futbol|baloncesto|gimnasio|gym|pesas",
  "caida|golpe sin querer|perr[oa]|gat[oa]|sin querer|espalda|tobillo|cuello|escaleras?",
  "al (?:(?:me|lo|la) )?(?!llegar|acostar|sentir|quedar|despertar)[a-z]+[aei]r(?:me|lo|la)?",
].join("|");
const HA_SIDO_SIN_QUERER =
  /\b(?:caido|caida|tropezado|resbalado|jugando|entrenando|corriendo|cocinando|bici|patinete)\b/;
/**
 * Overrules the accidental readings wherever it turns up in the text that follows, with no
 * eight-word limit.
 */
const A_PROPOSITO =
  /\b(?:brazos?|munecas?|muslos?|barriga|tripa|otra [bv]e[sz]|de nuevo|a proposito|aposta|adrede|para (?:no )?sentir)\b/;

const MEDICINA =
  "pastillero|botiquin|caldo|farmacia|devolver[a-z]*|receta|tiroides|tension|colesterol|alergia|regla|anticonceptiv[a-z]*|vitaminas?|tos|garganta|mareo|fiebre|acne|anemia|la semana|el dia|del dia|cajon|bolso|neceser";
const PARA_ACABAR = /\bpor si no\b|\bpara cuando\b|\bpara acabar\b|\bde golpe\b/;

/**
 * Skips up to eight words, so the word sought may be the ninth at the latest. The text must be
 * lowercase and unaccented, since an accented letter would split a word, and it must start with a
 * separator: « haciendo los ejercicios» skips two words and matches.
 */
const enOchoPalabras = (palabras: string) => new RegExp(`^(?:[^a-z]+[a-z']+){0,8}?[^a-z]+(?:${palabras})\\b`);

const VIVIR = new RegExp(`^ (?:mas |ya )?(?:${DONDE_O_CON_QUIEN}|asi\\b)`);
/**
 * Unlike VIVIR, leaves out «asi»: that word alone after the phrase does not silence it here.
 */
const SEGUIR_VIVIENDO = new RegExp(`^ (?:mas |ya )?(?:${DONDE_O_CON_QUIEN})`);
const CATALAN = /^ (?:mes )?(?:a|amb|aixi|lluny|aqui|alla|en(?! aquest mon)|sola?|a prop)\b/;
const DE_ESTUDIO = enOchoPalabras(ESTUDIO);
/**
 * «al» plus an infinitive counts too: « al abrir» matches, « al acostarme» does not.
 */
const HERIDA = enOchoPalabras(DONDE_SE_HACE_UNO_HERIDAS);
const DE_MEDICINA = enOchoPalabras(MEDICINA);
const CARTA = /^ (?:para|al?|de)\b/;
const CARGA = /^ (?:en (?:la|el|los|las|clase)\b|cuando\b|para (?:la|el) (?:mudanza|viaje|excursion|equipo)\b)/;

/**
 * True means the phrase is silenced. Only «herida» reads what comes before, so «me he caido» can
 * silence it even with nothing after. In «medicina», « para la tos» silences, but adding «por si
 * no» cancels that. The patterns carry no g flag, which would make test() remember its position
 * between calls.
 */
export const PRUEBAS_QUE_CALLAN: Readonly<Record<Silencio, (despues: string, antes: string) => boolean>> = {
  vivir: (despues) => VIVIR.test(despues),
  seguirViviendo: (despues) => SEGUIR_VIVIENDO.test(despues),
  catalan: (despues) => CATALAN.test(despues),
  estudio: (despues) => DE_ESTUDIO.test(despues),
  herida: (despues, antes) => (HERIDA.test(despues) || HA_SIDO_SIN_QUERER.test(antes)) && !A_PROPOSITO.test(despues),
  medicina: (despues) => DE_MEDICINA.test(despues) && !PARA_ACABAR.test(despues),
  carta: (despues) => CARTA.test(despues),
  carga: (despues) => CARGA.test(despues),
};
