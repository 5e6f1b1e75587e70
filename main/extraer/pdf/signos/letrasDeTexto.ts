/** Lo que dice un trozo, con las letras unidas, las versalitas, las comillas y las rayas que su fuente tiene en el sitio de otros signos. */
export function conSusLetras(texto: string, dibujada: boolean, vanSueltas: boolean): string {
  // De la flecha de «AB», «esvect» pinta la raya en el sitio de los espacios.
  const conPunto = conVersalitas(texto.replace(/^\u0088(?=\s|$)/, "•").replace(/^− +→$/, "→"));
  // oxlint-disable-next-line no-control-regex
  const entero = conPunto.replace(/(?<=\p{L})[\u001b-\u001f]|[\u001b-\u001f](?=\p{L})/gu, (letra) => {
    return UNIDAS[letra.charCodeAt(0) - 0x1b]!;
  });
  // Una fuente que sólo calla sus comillas y sus rayas las deja en medio de un texto.
  const conSignos =
    dibujada && vanSueltas
      ? ponerSueltas(entero)
      : dibujada || /\p{L}{3}/u.test(entero)
        ? entero
            .replace(NO_ES_ANILLO, "")
            // oxlint-disable-next-line no-control-regex
            .replace(/[\u0010-\u001a]/g, (signo) => SIGNOS_DIBUJADOS[signo.charCodeAt(0) - 0x10]!)
        : entero;
  if (!dibujada) return conSignos;
  return (
    ponerRayas(conSignos)
      // El gorro suelto, que en las de signos es «×», va con cifras en una orden: «x^2».
      // oxlint-disable-next-line no-control-regex
      .replace(/(?<=[\p{L}\d)])\u0002(?=[\d(])/gu, "^")
      // Y la tilde suelta, en una dirección: «/~ana».
      // oxlint-disable-next-line no-control-regex
      .replace(/(?<=\/)\u0003(?=\p{L})/gu, "~")
      .replace(UNIDAS_SIN_ACENTOS, (letra) => UNIDAS[letra.charCodeAt(0) - 0x0b]!)
      .replace(/¾(?=\p{L})/gu, "¿")
      .replace(/½(?=\p{L})/gu, "¡")
      .replace(/[\u0084\u0085\u009f]/g, (signo) => SIGNOS_DE_TEXTO[signo]!)
  );
}

/**
 * La «ȷ», las cifras antiguas y las versalitas de las fuentes de Adobe, y las letras unidas y versalitas de Libertine, que sólo
 * lo son al lado de otra letra.
 */
const conVersalitas = (texto: string): string =>
  texto
    .replace(UNIDAS_AL_REVES, (unidas) =>
      unidas.replace(/./g, (letra) => String.fromCharCode(letra.charCodeAt(0) >> 8)),
    )
    .replaceAll("\uf6be", "ȷ")
    .replaceAll("ı\u0301", "í")
    .replace(/(?<!\p{L})ǫ(?!\p{L})/gu, "ϵ") // la épsilon de una fórmula, con el nombre de una letra nórdica
    .replaceAll("\u0592", "↪") // el gancho de la flecha con que sigue un renglón de un programa
    .replaceAll("\u204e", "*") // el de los programas, que algunas fuentes de LaTeX bajan
    .replace(/(?<=\p{L})[\ue039\ue03c](?=\p{L})/gu, (unidas) => (unidas === "\ue039" ? "ft" : "tt"))
    .replace(/[\uf730-\uf739\uf761-\uf77a\uf7e0-\uf7fe]/g, (letra) => String.fromCharCode(letra.charCodeAt(0) - 0xf700))
    .replace(/[\uf6d9\uf8e9]/g, "©")
    .replace(/[\uf6da\uf8e8]/g, "®")
    .replace(/[\uf6db\uf8ea]/g, "™")
    .replace(/(?<=[\p{L}\ue051-\ue06a])[\ue051-\ue06a]|[\ue051-\ue06a](?=[\p{L}\ue051-\ue06a])/gu, (letra) =>
      String.fromCharCode(letra.charCodeAt(0) - 0xe051 + 0x61),
    );

/**
 * Hay compresores de PDF que dan la vuelta al número de las letras unidas: «de昀椀nición», «informa琀椀on». La «í» de «artículo» acaba
 * en la zona privada. En chino no van nunca juntas.
 */
const UNIDAS_AL_REVES = /[吀昀爀琀][昀栀椀樀欀氀琀\ued00]{1,2}/g;

/** Los que llaman a una nota y el de un apartado. */
const SIGNOS_DE_TEXTO: Readonly<Record<string, string>> = { "\u0084": "†", "\u0085": "‡", "\u009f": "§" };

const SIGNOS_DIBUJADOS = "“”„«»–—˚‰ıȷ";
/** En el sitio del anillo de «Å» está lo que separa los dos signos de «<<», que no se ve. */
// oxlint-disable-next-line no-control-regex
const NO_ES_ANILLO = /\u0017(?=[^AUau])/g;

/**
 * En las fuentes que no traen letras con acento, la tilde va suelta en el sitio de unas comillas, que nunca se abren pegadas a la letra de
 * delante. Los demás sitios son también los de «λ» o «≤», y se quedan sin leer.
 */
// oxlint-disable-next-line no-control-regex
export const TILDE_SUELTA = /\p{Ll}\u0013(?:$|[\p{Ll}\u0010])/u;
const SUELTAS: Readonly<Record<string, string>> = {
  "\u0010": "ı",
  "\u0012": "`",
  "\u0013": "´",
  "\u0017": "˚",
  "\u007f": "¨",
};
const ponerSueltas = (texto: string): string =>
  texto
    // oxlint-disable-next-line no-control-regex
    .replace(/[\u0010\u0013\u0017\u007f]|(?<=\p{L})\u0012/gu, (signo) => SUELTAS[signo]!)
    .replace(/(?<=^|[\s(])>(?=\p{L})/gu, "¿");

const UNIDAS = ["ff", "fi", "fl", "ffi", "ffl"];
/** En las fuentes de TeX sin acentos están en otro sitio, que en las de fórmulas es el de «δ» y «ϵ». */
const UNIDAS_SIN_ACENTOS =
  // oxlint-disable-next-line no-control-regex
  /[\v\f\r]|(?<=\p{L}{2})[\u000e\u000f](?=\p{L})|(?<=\p{L})[\u000e\u000f](?=\p{L}{2})/gu;

/** Y las comillas y las rayas, en el de unos signos que no van sueltos en una frase: «pp. 68{76», «Software|Practice». */
const ponerRayas = (texto: string): string =>
  texto
    .replace(/(?<=\d)\{(?=\d+(?:[^\d}]|$))/g, "–")
    .replace(/(?<=\p{Ll})\|(?=\p{Lu}\p{Ll})/gu, "—")
    .replace(/(?<=^|[\s(])\\(?=\p{L}[^\\{}"]*")/gu, "“")
    .replace(/(?<=“[^"]*)"/g, "”");
