import type { Trozo } from "../trozo.ts";

/** Lo que se aparta una sombra de su letra, en letras. Dos letras iguales seguidas están más separadas, y dos palabras, mucho más. */
const APARTADA = 0.12;
const PALABRA_APARTADA = 0.25;
/** Un guion encima de otro, poco más lejos, es el doble enlace de «CH2=CH2», y una raya encima de otra, la media de las medias. */
const GUION_APARTADO = 0.05;
const GUION = /^[–¯ˉ]$/;

/** Una gráfica puede tener miles de puntos que son la misma letra: cada uno se compara con los de su franja de la página. */
const FRANJA = 50;
const claveDe = (str: string, y: number): string => `${Math.floor(y / FRANJA)} ${str}`;

/** Los de una raíz o un paréntesis muy altos se pintan uno sobre otro, y el último casi en el sitio del anterior. */
const TROZO_DE_SIGNO = /^\s*[√\uf8eb-\uf8fe⎛-⎭]\s*$/;

/** Un rótulo con sombra, o en negrita a fuerza de repasarlo, está escrito dos veces casi en el mismo sitio. */
export function quitarSombras<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const escritos = new Map<string, T[]>();
  let anterior: T | undefined;
  const aMedias = new Set<T>();
  const unaVez = trozos.filter((trozo) => {
    const { str } = trozo;
    // Un PDF dañado puede poner todas sus letras en el mismo sitio, sin ancho; la raya de «≠», en cambio, no lo tiene nunca.
    const noDiceSuSitio = trozo.width === 0 && /\p{L}/u.test(str);
    if (!str.trim() || noDiceSuSitio || TROZO_DE_SIGNO.test(str)) return true;
    const [sitio, margen] = [sitioDe(trozo), margenDe(trozo)];
    const claves = new Set([-margen, 0, margen].map((lejos) => claveDe(str, sitio[1] + lejos)));
    const estaEscrito = [...claves].some((clave) =>
      escritos.get(clave)?.some((otro) => estanJuntos(sitioDe(otro), sitio, margen)),
    );
    // El lector pone a la altura de «HC» el primer guion de «HC≡CH».
    const esElFinal =
      !GUION.test(str) && anterior?.str.endsWith(str) && estanJuntos(finDe(anterior), finDe(trozo), margen);
    if (esElFinal || estaEscrito) return false;
    // La sombra puede ir en menos trozos que su rótulo, o en más.
    if (anterior && str.startsWith(anterior.str) && estanJuntos(sitioDe(anterior), sitio, margen)) {
      aMedias.add(anterior);
    }
    const iguales = escritos.get(claveDe(str, sitio[1])) ?? [];
    iguales.push(trozo);
    escritos.set(claveDe(str, sitio[1]), iguales);
    anterior = trozo;
    return true;
  });
  let ultimo: T | undefined;
  return unaVez.flatMap((trozo) => {
    if (aMedias.has(trozo)) return [];
    if (!trozo.str.trim()) return [trozo];
    const entero = ultimo ? sinLoYaEscrito(trozo, ultimo) : trozo;
    ultimo = trozo;
    return [entero];
  });
}

/** En «combines mmap» y «mmap and», pintados uno encima de otro, «mmap» es el mismo, y en «fb» y «bs», repasados, la «b». */
function sinLoYaEscrito<T extends Trozo>(trozo: T, anterior: T): T {
  const { str, width, transform } = trozo;
  const [[fin, y], [x, suY]] = [finDe(anterior), sitioDe(trozo)];
  if (fin <= x || x <= sitioDe(anterior)[0] || Math.abs(y - suY) > APARTADA * transform[3]!) return trozo;
  for (let letras = str.length - 1; letras > 0; letras--) {
    const ocupan = (letras * width) / str.length;
    const repetido = str.slice(0, letras);
    const esElMismo = /\p{L}/u.test(repetido) && anterior.str.endsWith(repetido);
    const margen = Math.min(0.35 * ocupan, /\p{L}{3}/u.test(repetido) ? Infinity : margenDe(trozo));
    if (!esElMismo || Math.abs(fin - x - ocupan) > margen) continue;
    return { ...trozo, str: str.slice(letras), width: x + width - fin, transform: transform.with(4, fin) };
  }
  return trozo;
}

type Sitio = readonly [x: number, y: number];

const sitioDe = ({ transform }: Trozo): Sitio => [transform[4]!, transform[5]!];
const finDe = ({ transform, width }: Trozo): Sitio => [transform[4]! + width, transform[5]!];

/** Hasta dónde se aparta la sombra de un trozo. */
function margenDe({ str, width, transform }: Trozo): number {
  // Hay letras mucho más pequeñas de lo que dicen ser.
  const tam = Math.min(Math.hypot(transform[2]!, transform[3]!), (4 * width) / str.length || Infinity);
  if (GUION.test(str)) return GUION_APARTADO * tam;
  return (/(?:\p{L}\P{L}*){4}/u.test(str) ? PALABRA_APARTADA : APARTADA) * tam;
}

const estanJuntos = ([x, y]: Sitio, [suX, suY]: Sitio, margen: number): boolean =>
  Math.abs(x - suX) < margen && Math.abs(y - suY) < margen;
