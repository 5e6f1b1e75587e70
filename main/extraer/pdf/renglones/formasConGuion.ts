import { SIEMPRE_PEGADAS } from "./dosPalabras.ts";

/** «mettez-les», «prenons-la», «dis-moi», «tornaram-se», «tornando-se»: ninguna palabra acaba así, y en español sería «tornándose». */
const TRAS_SU_VERBO =
  /\p{L}(?:ez-(?:moi|vous)|(?:ez|ons)-(?:nous|lui|leur|les?|la)|\p{L}{2}-moi|(?:[ei]z|[aei]ndo|[aei]ram|avam)-(?:se|lhes?))$/iu;

/** En inglés, lo que va delante de éstas casi nunca se les pega: «bizarre-looking». Las otras hacen una sola: «overlooking». */
const SEGUNDA =
  /^(?:based|looking|oriented|specific|dependent|independent|driven|safe|free|defined|supplied|generated|encoded|enabled|compatible|aware|friendly|like|level|readable|prone|tuned|tuning|quality|dimensional|order|purpose|term|effective|intensive|efficient|(?:in)?sensitive|threaded|separated|delimited|terminated|valued|aligned|justified|coded|shaped|speed|resolution|performance|precision|click|source|speaking|advised|funded|assisted|related|agnostic|induced|mediated|associated|derived|linked|treated|containing|binding|solving|trained|weighted|controlled|compressed|configurable|grained|sized|sided|ended|scale|strength|party|deficient|resistant|tolerant|sponsored|owned|established|performing|positive|negative|conscious|structured)$/i;
/** Y a éstas no se les pega casi nada: «self-consistent», «floating-point». «Fourteen», «threefold» y «wellness» son una. */
const PRIMERA =
  /^(?:self|well|best|worst|three|four|five|seven|eight|nine|zero|double|single|mixed|floating|user|above|high|half|cross)-(?!fold|teen|some|ness|less|ton|hood|land|way|time|name|est$|fully|tail|over|word|road|bars|wind|fire|talk|hair)\p{L}{4,}$/iu;
/** Éstas también se pegan en alemán, «Dateiformat», pero a un nombre, que empieza por mayúscula. */
const SEGUNDA_TRAS_MINUSCULA = /^\p{Ll}.*-(?:standard|formats?|interfaces?|config)$/u;
const PAREJA = /^(?:(?:compile|real|full|part)-time|rd-party|command-line|trade-offs?|top-down|bottom-up)$/i;
/** «la mezcla metano-etano»: son dos sustancias. */
const MEZCLA = /an(?:o|ol)-(?:met|et|prop|but|pent|hex|hept|oct)an(?:o|ol)$/i;
/** «badly-written»: un adverbio inglés no acaba en medio de una palabra. «analy-tics» y «apply-ing» no lo son. */
const TRAS_ADVERBIO = /\p{L}{2}[^ao]ly-\p{L}{4,}$/u;
/** «teórico-práctico»: en una sola palabra, la tilde no iría tan atrás. */
const TRAS_ESDRUJULA = /[áéíóú][^\Waeiou]{1,2}ico$/iu;
const SE_PEGA = new RegExp(
  String.raw`^(?:(?!(?:one|two|six|ten|low|now)$).{1,3}|${SIEMPRE_PEGADAS}|pluri|cua[dt]ri|tetra|hiper|uncor|immuno|sero|pseudo)$`,
  "i",
);

/** Si dos mitades como éstas, en su idioma, llevan casi siempre su guion. */
export function suelenLlevarGuion(antes: string, detras: string): boolean {
  const conElSuyo = `${antes}-${detras}`;
  const esSegunda = SEGUNDA.test(detras) || SEGUNDA_TRAS_MINUSCULA.test(conElSuyo);
  return (
    (esSegunda && !SE_PEGA.test(antes)) ||
    TRAS_ESDRUJULA.test(antes) ||
    [PRIMERA, PAREJA, TRAS_ADVERBIO, MEZCLA, TRAS_SU_VERBO].some((forma) => forma.test(conElSuyo))
  );
}
