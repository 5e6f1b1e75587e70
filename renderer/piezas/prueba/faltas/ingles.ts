import type { FaltaComun } from "./faltaComun.ts";

/** Donde empieza una frase. */
const AL_EMPEZAR = String.raw`(?<=(?:^|[.!?:;])\s*)`;
/** Donde empieza una oración, también dentro de una frase: ahí no puede venir de «all», «as» o «everything». */
const AL_EMPEZAR_ORACION = String.raw`(?<=(?:^|[.!?:;,]|(?<!\p{L})(?:and|but|because|so|think|know|believe|say))\s*)`;
const SUJETO = "(?:i|you|he|she|it|we|they)";
const CANTIDAD = String.raw`(?:a few|a|one|two|three|four|five|six|seven|eight|nine|ten|\d+|many|several)`;
/** «Since two weeks have passed», «since a year is long»: ahí «since» es «como», y está bien. */
const SIGUE_UNA_ORACION =
  "ha(?:ve|s|d)|is|are|was|were|will|would|can|could|may|might|must|do|does|did|seems?|means?|passed|went";

export const faltasDelIngles: readonly FaltaComun[] = [
  {
    id: "en-is-important",
    tachada: "Is important to sleep well.",
    correcta: "**It** is important to sleep well.",
    ejemplo: "Is important to sleep well.",
    seccion: "4.1",
    patron: String.raw`${AL_EMPEZAR}is (?:important|necessary|essential|possible|impossible|difficult|easy|hard|useful|dangerous|healthy|better) to \p{L}+`,
  },
  {
    // «Explain them the way a teacher would» está bien: «them» es lo que se explica.
    id: "en-explained-me",
    tachada: "explained me",
    correcta: "explained **to** me",
    ejemplo: "She explained me the problem.",
    seccion: "4.1",
    patron:
      "explain(?:s|ed|ing)? (?:me|us|you|him|her)(?= (?:the|an?|how|why|what|that|this|these|my|our|it|everything|something|some|many)\\b)",
  },
  {
    // «In despite of» es inglés antiguo.
    id: "en-despite-of",
    tachada: "despite of",
    correcta: "**despite**",
    ejemplo: "We went out despite of the rain.",
    seccion: "4.1",
    patron: "(?<!in )despite of(?! course)",
  },
  {
    id: "en-differents",
    tachada: "differents",
    correcta: "**different**",
    ejemplo: "I have lived in differents cities.",
    seccion: "4.1",
    patron: "differents",
  },
  {
    id: "en-informations",
    tachada: "informations",
    correcta: "**information**",
    ejemplo: "The web gives many informations.",
    seccion: "4.1",
    patron: "informations",
  },
  {
    // Sólo al empezar: «let everybody know» está bien. «Everyone need not come» también.
    id: "en-every-need",
    tachada: "Every people need",
    correcta: "**Everybody needs**",
    ejemplo: "Every people need friends.",
    seccion: "4.1",
    patron: `${AL_EMPEZAR}every(?:body|one| people| person) (?:need(?! not)|want|know)`,
  },
  {
    // En los textos legales «the persons who…» es lo normal: sólo se busca como se escribe en una redacción.
    id: "en-the-persons",
    tachada: "the persons",
    correcta: "**people**",
    ejemplo: "I think that the persons need more time.",
    seccion: "4.1",
    patron:
      "the persons(?= (?:are|have|need|want|like|love|think|feel|say|use|buy|live|work|go|eat|can|can't|do not|don't)\\b)",
  },
  {
    id: "en-depend-of",
    tachada: "depend of",
    correcta: "depend **on**",
    ejemplo: "It depends of the weather.",
    seccion: "4.1",
    patron: "depend(?:s|ed|ing)? of(?! course)",
  },
  {
    // También están bien «since one day I will be old» y «since two days before the wedding».
    id: "en-since-years",
    tachada: "since three years",
    correcta: "**for** three years",
    ejemplo: "I live here since three years.",
    seccion: "4.1",
    patron: `since (?!one day)${CANTIDAD} (?:year|month|week|day|hour|minute)s?(?!'| (?:${SIGUE_UNA_ORACION}|ago|before|after|earlier|later|past|to|of|off|in)(?:n't)?\\b)`,
  },
  {
    // «Since yesterday I have felt better» está bien.
    id: "en-yesterday-have",
    tachada: "yesterday I have",
    correcta: null,
    ejemplo: "Yesterday I have seen a film.",
    seccion: "2.6",
    patron: `${AL_EMPEZAR_ORACION}yesterday,? ${SUJETO}(?: have| has|'ve)`,
  },
  {
    // Detrás de una coma puede estar bien: «on Monday, when I will be back». Y «when he will arrive is a mystery».
    id: "en-when-will",
    tachada: "when I will arrive",
    correcta: "when I **arrive**",
    ejemplo: "When I will arrive, I will call you.",
    seccion: "4.1",
    patron: String.raw`${AL_EMPEZAR}when ${SUJETO} will(?= \p{L})(?![^.!?,;]* (?:is|was|depends|remains)\b)`,
  },
  {
    // «I do all I can to help» y «I could to some extent» están bien.
    id: "en-modal-to",
    tachada: "can to go",
    correcta: "can **go**",
    ejemplo: "You can to go by bus.",
    seccion: "4.1",
    patron: String.raw`${AL_EMPEZAR_ORACION}${SUJETO} (?:can|could|must|should|may|might|will|would)(?: not|n't)? to (?!(?:an?|the|some|any|this|that|my|your|his|her|its|our|their|me|you|him|it|us|them|god|heaven)(?!\p{L}))\p{L}+`,
  },
  {
    // En una biografía contada en presente puede estar bien. «He is born to rule» lo está siempre.
    id: "en-is-born",
    tachada: "She is born",
    correcta: null,
    ejemplo: "She is born in 1990.",
    seccion: "2.6",
    patron:
      "(?<!(?:when|if|until|till|before|after|once|unless|as|where|whether|that|moment|minute|day|year|time) )(?:i am|i'm|he is|he's|she is|she's) born(?! (?:to|again|of|with|free|into|under|an?)\\b)",
  },
  {
    id: "en-were-remained",
    tachada: "were remained",
    correcta: null,
    ejemplo: "Only two people were remained in the room.",
    seccion: "2.6",
    patron: "(?:is|are|was|were|been) remained",
  },
];
