import type { FaltaComun } from "./faltaComun.ts";

/** Los pronombres que van detrás del verbo: «fer-ho», «veure'l». */
const PRONOMBRES = String.raw`(?:[-']\p{L}+)*`;

/** Acaban como un infinitivo y no lo son: «el veí que tinc que potser ve». */
const NO_SON_INFINITIVOS =
  "sempre|per|entre|sobre|altre|primer|tercer|darrer|darrere|enrere|potser|ahir|gaire|clar|mare|pare|quatre";

const INFINITIVO = String.raw`(?!(?:${NO_SON_INFINITIVOS})(?![\p{L}·]))[\p{L}·]+(?:ar|er|re|ir)${PRONOMBRES}`;

const TENIR = [
  "tinc|tens|té|tenim|teniu|tenen",
  "tenia|tenies|teníem|teníeu|tenien",
  "tindré|tindràs|tindrà|tindrem|tindreu|tindran",
  "tindria|tindries|tindríem|tindríeu|tindrien",
  "tingui|tinguis|tinguem|tingueu|tinguin",
  "tingués|tinguessis|tinguéssim|tinguéssiu|tinguessin",
  "(?:(?:vaig|vas|va|vam|vau|van) )?tenir|tenint|tingut",
].join("|");

/** «Em dona compte de les obres» es informar, y está bien. Darse cuenta es «em dono»: verbo y pronombre son de la misma persona. */
const DARSE_CUENTA = [
  "(?:donar|donant)-se",
  "em (?:dono|vaig donar|donaré)|m'he donat",
  "et (?:dones|vas donar|donaràs)|t'has donat|t'havies donat",
  "ens (?:donem|vam donar|donarem)|ens (?:hem|havíem) donat",
  "us (?:doneu|vau donar|donareu)|us (?:heu|havíeu) donat",
].join("|");

/** «Canvia la bici per la que tens»: aquí «la que» es otra bici, y está bien. */
const SIN_OTRA_COSA = "(?<!(?:canvi|compar|confon|convert|prefer|substitu|barrej|relacion|afeg)[^.;:!?]{0,70})";

/** «Fàcil.La resta» es un punto sin su espacio, y «portal.lleida.cat», una dirección. */
const ELA_CON_PUNTO = [
  String.raw`[\p{L}·]+l\.l(?!l|(?:a|es|i|o)(?!\p{L}))[\p{L}·]+`,
  String.raw`(?:aquare|nove|parce|passare|ti|tranqui|varice)l\.l(?:a|es)`,
].join("|");

export const faltasDelCatalan: readonly FaltaComun[] = [
  {
    id: "ca-tenir-que",
    tachada: "Tinc que",
    correcta: "**He d'**anar-hi",
    ejemplo: "Tinc que anar-hi demà.",
    seccion: "2.5",
    patron: String.raw`(?:${TENIR}) que\s+${INFINITIVO}`,
  },
  {
    id: "ca-hi-ha-que",
    tachada: "Hi ha que fer-ho",
    correcta: "**Cal** fer-ho",
    ejemplo: "Hi ha que fer-ho avui.",
    seccion: "2.5",
    patron: String.raw`(?<!n')hi (?:ha|havia|haurà|hauria|hagi|hagués|va haver) que\s+${INFINITIVO}`,
  },
  {
    id: "ca-soc",
    tachada: "sóc",
    correcta: "soc",
    ejemplo: "Sóc de Lleida.",
    seccion: "2.5",
    patron: "sóc",
  },
  {
    id: "ca-dona",
    tachada: "dóna",
    correcta: "dona",
    ejemplo: "No em dóna temps.",
    seccion: "2.5",
    patron: "dóna|dónes",
  },
  {
    id: "ca-vens",
    tachada: "véns",
    correcta: "vens",
    ejemplo: "Que véns amb nosaltres?",
    seccion: "2.5",
    patron: "véns|vénen",
  },
  {
    id: "ca-insertar",
    tachada: "insertar",
    correcta: "inserir",
    ejemplo: "Cal insertar una imatge.",
    seccion: "2.5",
    patron: String.raw`insert(?!s?(?!\p{L})|ed|ing)\p{L}+${PRONOMBRES}`,
  },
  {
    id: "ca-aclarar",
    tachada: "aclarar",
    correcta: "aclarir",
    ejemplo: "Vull aclarar un dubte.",
    seccion: "2.5",
    patron: String.raw`aclar(?:a|o|em|en|eu|es|ar\p{L}*|at|ats|ada|ades|ant|ava|aves|aven)${PRONOMBRES}`,
  },
  {
    id: "ca-solsament",
    tachada: "solsament",
    correcta: "solament",
    ejemplo: "Solsament en queda un.",
    seccion: "2.5",
    patron: "solsament",
  },
  {
    id: "ca-en-quant-a",
    tachada: "en quant a",
    correcta: "quant a",
    ejemplo: "En quant als preus, han pujat.",
    seccion: "2.5",
    patron: "en quant (?:als?|a)",
  },
  {
    id: "ca-donar-se-compte",
    tachada: "donar-se compte",
    correcta: "adonar-se",
    ejemplo: "Em vaig donar compte massa tard.",
    seccion: "2.5",
    patron: `(?:${DARSE_CUENTA}) compte|(?:es (?:va|van) donar|s'(?:ha|han) donat) compte (?:de )?que`,
  },
  {
    id: "ca-tamany",
    tachada: "tamany",
    correcta: "mida",
    ejemplo: "Quin tamany té la caixa?",
    seccion: "2.5",
    patron: "tamanys?",
  },
  {
    id: "ca-desde",
    tachada: "desde",
    correcta: "des de",
    ejemplo: "Visc aquí desde petita.",
    seccion: "2.5",
    patron: "desde",
  },
  {
    id: "ca-aplastar",
    tachada: "aplastar",
    correcta: null,
    ejemplo: "La neu va aplastar la tenda.",
    seccion: "3.7",
    patron: String.raw`aplast\p{L}+${PRONOMBRES}`,
  },
  {
    id: "ca-atravessar",
    tachada: "atravessar",
    correcta: null,
    ejemplo: "Vam atravessar el riu.",
    seccion: "3.7",
    patron: String.raw`atraves+\p{L}+${PRONOMBRES}`,
  },
  {
    id: "ca-retras",
    tachada: "retràs",
    correcta: null,
    ejemplo: "El tren porta retràs.",
    seccion: "3.7",
    patron: "retràs|retrass?os",
  },
  {
    id: "ca-reposteria",
    tachada: "reposteria",
    correcta: null,
    ejemplo: "Faig un curs de reposteria.",
    seccion: "3.7",
    patron: "reposteri(?:a|es)",
  },
  {
    // «A que no ho saps?» y «la vitamina A que prens» están bien; en Valencia, «per a que» también.
    id: "ca-a-que",
    tachada: "a que",
    correcta: "**que**, **al fet que**",
    ejemplo: "Estic acostumat a que plogui.",
    seccion: "3.8",
    patron: String.raw`(?<!(?:^|[\n.!?«"]|la|una|lletra|vitamina|grup|opció|pla|tipus|classe|hepatitis|per) ?)a que`,
  },
  {
    id: "ca-relativo-con-antecedente",
    tachada: "la noia amb la que parlava",
    correcta: "amb **la qual**",
    ejemplo: "És la noia amb la que parlava.",
    seccion: "3.5",
    patron: `(?:${[
      String.raw`(?:la|una|aquesta|aquella) [\p{L}·]+ (?:amb|en|per|a) la que`,
      String.raw`(?:les|unes|aquestes|aquelles) [\p{L}·]+ (?:amb|en|per|a) les que`,
      String.raw`(?:els|uns|aquests|aquells) [\p{L}·]+ (?:amb|en|per|a) els que`,
    ].join("|")})${SIN_OTRA_COSA}`,
  },
  {
    id: "ca-ela-geminada",
    tachada: "il.lusió",
    correcta: "il·lusió",
    ejemplo: "Em fa molta il.lusió.",
    seccion: "2.5",
    patron: String.raw`(?<![./@])(?:${ELA_CON_PUNTO})(?!\.\p{L}|[/@])`,
  },
];
