import { PALABRAS_CORRIENTES } from "../../../../comun/ingles/palabrasCorrientes.ts";

/** Lo que se pega a casi todo lo que sigue: «underground», «electroimán». */
export const SIEMPRE_PEGADAS = "inter|intra|multi|over|under|super|hyper|trans|photo|counter|child|business|electro";

/** Lo que en inglés se pega a lo que sigue, «however», «withdrawn», y en español, «fotosíntesis» o «norteamericano». */
const PRIMERA_PEGADA = new RegExp(
  String.raw`^(?:${SIEMPRE_PEGADAS}|micro|macro|meta|auto|rear|semi|anti|ultra|poly|proto|milli|kilo|mega|giga|thermo|astro|hetero|eigen|with|what|when|where|there|here|some|every|hence|further|never|else|like|mean|worth|after|before|down|back|fore|forth|along|through|home|note|news|text|frame|wave|trade|life|light|thunder|head|hand|foot|finger|week|work|rain|birth|grand|water|house|north|south|rect|place|spread|sobre|contra|entre|extra|infra|para|porta|foto|radio|tele|video|vídeo|moto|hidro|norte|centro|latino|hispano|bien|medio|mili)$`,
);

/** Y lo que se pega a lo de delante: «sometimes», «framework», «preferable», «programming»; «inicialmente», «autonomía». */
const SEGUNDA_PEGADA =
  /^(?:over|times?|where|what|more|things?|bod(?:y|ies)|self|selves|ever|less(?:ly|ness)?|some|full|fully|abl[ey]|ability|most|t?ies|files?|names?|words?|load(?:s|ed|ing)?|books?|backs?|heads?|wards?|work(?:s|ing|er|ers)?|marks?|flows?|boards?|quarters|lights?|grounds?|while|wise|ware|ways?|land|faces?|scripts?|mate|ships?|hood|holders?|comes?|stand(?:s|ing)?|grams?|graphs?|graphic(?:s|al)?|logical|mental|falls?|pages?|lines?|points?|phrases?|[b-df-hj-np-tv-z]?ing|ally|ages|right|left|side|shots?|rooms?|place[sd]?|forms?|papers?|stream|case|feed|setting|[cst]?ions?|natives?|location|located?|writ(?:es?|ing|ten)|mente|m?ientos?|[cs]i(?:ón|ones))$/;

/** En alemán, en neerlandés o en sueco, dos palabras juntas hacen otra sin ningún guion. */
const DE_LAS_QUE_NO_SE_PEGAN = ["the", "and", "los", "las", "del", "que"];
const PARTE_DEL_TEXTO = 0.02;
const PARTE_EN_INGLES = 0.015;

/** Lo menos que mide cada una: «pro» y «con» también son palabras, y empiezan muchas. */
const LETRAS = 4;

/**
 * «value-added», «enseñanza-aprendizaje»: si las dos mitades son palabras y juntas no hacen ninguna de las del documento, el
 * guion del final del renglón es suyo. Las inglesas más corrientes lo son aunque el documento no las escriba aparte.
 */
export function dosPalabras(palabras: ReadonlyMap<string, number>): (una: string, otra: string) => boolean {
  const total = [...palabras.values()].reduce((suma, veces) => suma + veces, 0);
  const parteDe = (unas: readonly string[]) => unas.reduce((suma, una) => suma + (palabras.get(una) ?? 0), 0) / total;
  if (!(parteDe(DE_LAS_QUE_NO_SE_PEGAN) >= PARTE_DEL_TEXTO)) return () => false;
  const esIngles = parteDe(["the"]) >= PARTE_EN_INGLES;
  const esPalabra = (una: string) => palabras.has(una) || (esIngles && PALABRAS_CORRIENTES.has(una));
  return (una, otra) =>
    Math.min(una.length, otra.length) >= LETRAS &&
    esPalabra(una) &&
    esPalabra(otra) &&
    !PRIMERA_PEGADA.test(una) &&
    !SEGUNDA_PEGADA.test(otra);
}
