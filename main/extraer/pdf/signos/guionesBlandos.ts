import type { Trozo } from "../trozo.ts";
import { largoDe } from "./signosEnBlanco.ts";

const BLANDO = "\u00ad";

/** Los que el lector da por otros: las ligaduras, y los «;», «μ» y «Ω» que Google Docs saca de otro alfabeto. */
const CAMBIADOS = /[\u00b5\u037e\u2126\ufb00-\ufb06]/g;

type Letra = Trozo & { readonly escritas: number; readonly hueco: number };

/** Con un hueco menor, en letras, el lector no da ningún espacio: si lo da, es el de un guion que se ha saltado. */
const HUECO_DE_LECTOR = 0.1;

/**
 * Hay programas que llaman a todos sus guiones «guion blando», y el lector se los salta sin dejarles ni su hueco: «-5» se
 * leería «5», y lo que sigue estaría más atrás. Lo `escrito`, según se pinta, dice dónde van; y las letras, dónde el espacio
 * que da el lector no lo es.
 */
export function ponerGuionesBlandos<T extends Trozo>(
  trozos: readonly T[],
  escrito: string,
  letras: readonly Letra[] = [],
): readonly T[] {
  if (!escrito.includes(BLANDO)) return trozos;
  const pintado = escrito.replace(CAMBIADOS, (signo) => signo.normalize("NFKC"));
  const sitios = new Map(letras.map((letra) => [letra.escritas, letra]));
  const separar = (signos: string, delante: number) =>
    Array.from(signos, (signo, i) => {
      const { hueco = 0, transform = [] } = sitios.get(delante + i) ?? {};
      return hueco > HUECO_DE_LECTOR * transform[3]! ? ` ${signo}` : signo;
    }).join("");
  let [visto, escritas] = [0, 0];
  return trozos.map((trozo) => {
    let leido = "";
    for (const [, espacio, letra] of trozo.str.trimEnd().matchAll(/(\s*)(\S)/gu)) {
      const desde = visto;
      while (/[\s\u00ad]/.test(pintado[visto] ?? "")) visto += 1;
      if (!pintado.startsWith(letra!, visto)) return trozo;
      visto += letra!.length;
      const signos = pintado.slice(desde, visto);
      leido += espacio && !/\s/.test(signos) ? separar(signos, escritas + largoDe(leido)) : signos;
    }
    for (; pintado[visto] === BLANDO; visto++) leido += BLANDO;
    const suyo = leido.trimStart();
    if (!suyo) return trozo;
    const seguido = Array.from(suyo.replace(/\s/g, ""));
    const largo = largoDe(suyo);
    const puntas = [[seguido[0]!, 0] as const, [seguido.at(-1)!, largo - largoDe(seguido.at(-1)!)] as const];
    const [primera, ultima] = puntas.map(([signo, delante]) => {
      const letra = sitios.get(escritas + delante);
      return letra?.str === signo ? letra : undefined; // las cuentas no siempre cuadran con las del lector
    });
    escritas += largo;
    const str = suyo.includes(BLANDO) ? suyo.replace(/\s+/g, " ").replaceAll(BLANDO, "-") : trozo.str;
    return { ...trozo, ...(primera && ultima && ponerEntre(trozo, primera, ultima)), str };
  });
}

function ponerEntre({ transform, width }: Trozo, primera: Letra, ultima: Letra) {
  const estanEnSuRenglon = [primera, ultima].every((letra) => Math.abs(letra.transform[5]! - transform[5]!) < 1);
  if (!estanEnSuRenglon) return { transform, width };
  const x = primera.transform[4]!;
  return { transform: transform.with(4, x), width: ultima.transform[4]! + ultima.width - x };
}
