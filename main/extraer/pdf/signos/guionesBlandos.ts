import { largoDe } from "./signosEnBlanco.ts";
import type { Trozo } from "../trozo.ts";

const BLANDO = "\u00ad";

/** Los que el lector da por otros: las ligaduras, y los «;», «μ» y «Ω» que Google Docs saca de otro alfabeto. */
const CAMBIADOS = /[\u00b5\u037e\u2126\ufb00-\ufb06]/g;

type Letra = Trozo & { readonly escritas: number };

/**
 * Hay programas que llaman a todos sus guiones «guion blando», y el lector se los salta sin dejarles ni su hueco: «-5» se
 * leería «5», y lo que sigue estaría más atrás. Lo `escrito`, según se pinta, dice dónde van y dónde no hay un espacio.
 */
export function ponerGuionesBlandos<T extends Trozo>(
  trozos: readonly T[],
  escrito: string,
  letras: readonly Letra[] = [],
): readonly T[] {
  if (!escrito.includes(BLANDO)) return trozos;
  const pintado = escrito.replace(CAMBIADOS, (signo) => signo.normalize("NFKC"));
  const sitios = new Map(letras.map((letra) => [letra.escritas, letra]));
  let [visto, escritas] = [0, 0];
  return trozos.map((trozo) => {
    const desde = visto;
    for (const letra of trozo.str.replace(/\s/g, "")) {
      while (/[\s\u00ad]/.test(pintado[visto] ?? "")) visto += 1;
      if (!pintado.startsWith(letra, visto)) return trozo;
      visto += letra.length;
    }
    while (pintado[visto] === BLANDO) visto += 1;
    const suyo = pintado.slice(desde, visto).trimStart();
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
