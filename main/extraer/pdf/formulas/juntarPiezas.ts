import { seJuntaAlQuebrado } from "../../exponentes.ts";
import { ponerTilde } from "../signos/acentos.ts";
import { BORDE_DE_ORDEN } from "../trozo.ts";

interface Seguida {
  readonly texto: string;
  readonly x: number;
  readonly fin: number;
  readonly tam: number;
  readonly fija: boolean;
  readonly esQuebrado?: boolean;
}

/** Lo que se apartan dos palabras, en letras. */
export const HUECO_DE_PALABRA = 0.15;
export const ACENTO = /^\s*[\p{Sk}\p{M}ˆˇ~]\s*$/u;

export const FUNCIONES = "ln|log|exp|(?:arc ?)?(?:sen|sin|cos|tan|tg|cot|sec|csc)h?";
export const FUNCION = new RegExp(`(?<!\\p{L})(?:${FUNCIONES})\\s*$`, "u");
const EMPIEZA_EN_FUNCION = new RegExp(`^(?:${FUNCIONES})(?!\\p{L})`, "u");
/** Algunas letras apartan muy poco una función de lo que lleva al lado: «x log x». */
const HUECO_DE_FUNCION = 0.08;

/** En un renglón apretado se aparta tan poco lo que va en otra letra que una palabra: «con \textit{m} en kg». */
const HUECO_ENTRE_PALABRAS = 0.105;
const ACABA_UNA_PALABRA = /\p{Ll}{2}$/u;
/** Detrás de «meta-var», la «s» es de su plural, y detrás de «term», «th» dice cuál es. La de una orden, «add the \bear», empieza en su barra. */
const EMPIEZA_UNA_PALABRA = /^(?!(?:s|th)(?!\p{L}))\\?\p{L}/u;

/** Lo que una letra inclinada aparta el signo que la cierra, «f(X, Y)», «\cite{clave}», no llega a ser un espacio. */
export const HUECO_DE_INCLINADA = 0.25;
export const CIERRA = /^(?:[)\]},]|\.(?!\S|\s*\.))/;

/** El corchete de «]0, 1[» va pegado a lo que lo sigue, y no a lo de antes. */
const abreUnIntervalo = ({ texto, fin, tam }: Seguida, siguiente: Seguida | undefined): boolean =>
  /^\][\p{L}\p{N}−]/u.test(texto + (siguiente && siguiente.x - fin < 0.1 * tam ? siguiente.texto : ""));

/** Las fuentes sin acentos tampoco tienen comillas: las hacen con los signos de «mucho menor» y «mucho mayor», así de pequeños. */
const COMILLA = 0.65;

/** Y las cifras de un quebrado puesto en un renglón, así, al lado de las demás. */
const DE_QUEBRADO = 0.85;

/** Lo que tiene que apartarse una pieza de lo de antes para que las separe un espacio, en letras. */
function huecoDe(piezas: readonly Seguida[], i: number, texto: string): number {
  const [anterior, { texto: escrito, esQuebrado }, siguiente] = [piezas[i - 1], piezas[i]!, piezas[i + 1]];
  const esDeQuebrado = (esQuebrado || anterior?.esQuebrado) && /[\p{L}\p{M}\p{N})]$/u.test(texto);
  if (esDeQuebrado && seJuntaAlQuebrado(texto, escrito)) return -Infinity;
  // «8½», con su quebrado en pequeño y casi sin subir, no es «81/2».
  const divide = /^\d+$/.test(escrito) && /^[/⁄]/.test(siguiente?.texto ?? "");
  if (divide && /\d$/.test(texto) && piezas[i]!.tam < DE_QUEBRADO * anterior!.tam) return -Infinity;
  // «√gt» sería la raíz de las dos.
  if (/√[\p{L}\p{N}]\p{M}*$/u.test(anterior?.texto ?? "") && /^[\p{L}\p{N}]/u.test(escrito)) return -Infinity;
  // Los puntos de «1, . . . , n» van sueltos.
  const sonPuntos = /^[.,]/.test(escrito) && (texto.endsWith(".") || siguiente?.texto.startsWith("."));
  // El de una orden, «si tienes . en el PATH», no acaba la frase de antes.
  const esDeOrden = escrito === "." && piezas[i]!.fija && !anterior?.fija && siguiente?.fija === false;
  const cierra = CIERRA.test(escrito) && !sonPuntos && !esDeOrden;
  if (cierra && !abreUnIntervalo(piezas[i]!, siguiente)) return HUECO_DE_INCLINADA;
  if (FUNCION.test(anterior?.texto ?? "") || EMPIEZA_EN_FUNCION.test(escrito)) return HUECO_DE_FUNCION;
  // La «k» de «TikZ» va en otra letra, y no es ninguna palabra.
  const entrePalabras = ACABA_UNA_PALABRA.test(anterior?.texto ?? "") && EMPIEZA_UNA_PALABRA.test(escrito);
  return entrePalabras ? HUECO_ENTRE_PALABRAS : HUECO_DE_PALABRA;
}

/** Lo que va detrás de una palabra sin dejar hueco. */
export const SIGUE_PEGADO = /^(?:[,;:)?!»]|\.(?! ?\.))/;

/** Las de un renglón sin nada elevado ni bajado, con sus espacios. */
export function juntarPiezas(piezas: readonly Seguida[], tam: number): string {
  let texto = "";
  let fin = Infinity;
  for (const [i, { texto: escrito, x, fin: suFin, esQuebrado, fija, tam: suTam }] of piezas.entries()) {
    const hueco = huecoDe(piezas, i, texto) * tam;
    // Las páginas web dejan un hueco alrededor de las órdenes, que van en letra menor: «(con git init).».
    const anterior = piezas[i - 1];
    const cambia = anterior && anterior.fija !== fija && anterior.tam !== suTam && x - fin < 0.6 * tam;
    // Menos que con un espacio: el plural de una, «dos #ifdefs», y la barra de «load()/loads()».
    const sinEspacio = cambia && x - fin < BORDE_DE_ORDEN * tam;
    const vaPegada =
      (cambia && (fija ? /[(¿¡«]$/.test(texto) : SIGUE_PEGADO.test(escrito))) ||
      (sinEspacio && (fija ? texto.endsWith("/") : /^(?:\/|s(?!\p{L}))/u.test(escrito)));
    // Una tilde suelta va en medio de su letra, que empieza antes que ella.
    const letra = ACENTO.test(escrito) ? piezas[i + 1] : undefined;
    const empieza = letra && letra.x < suFin ? Math.min(x, letra.x) : x;
    const separada = !vaPegada && empieza - fin > hueco && /\S$/.test(texto) && /^\S/.test(escrito);
    const conComillas = suTam < COMILLA * tam ? escrito.replace("≪", "«").replace("≫", "»") : escrito;
    // Lo que va detrás de una barra se divide entero: «1/2 / (3/4)».
    const leido = esQuebrado && /\/\s*$/.test(texto) ? `(${conComillas.trim()})` : conComillas;
    texto = ponerTilde(texto, leido, fin - x > 0.25 * tam) ?? texto + (separada ? ` ${leido}` : leido);
    fin = suFin;
  }
  return texto.replace(/\s+/g, " ").trim();
}
