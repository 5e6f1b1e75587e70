import { plegarParaFiltrar } from "../../comun/texto/textos.ts";

/** Lo que va encima y debajo del texto en todas las hojas de un Word o de un RTF, con cada cosa en su renglón. */
export interface Encabezado {
  readonly arriba: string;
  readonly abajo: string;
}

type Anadido = Readonly<Record<keyof Encabezado, readonly string[]>>;

/** Queda en el texto donde empieza una sección con su propio encabezado. Ningún documento la lleva. */
export const MARCA_DE_SECCION = "\ufddf";

const NUMERO_DE_PAGINA =
  /(?<![ |·–—-])[ |·–—-]*(?<!\p{L})(?:p[áa]g(?:ina)?|page|seite)\b\.? *\d+(?: *(?:de|of|von|sur|\/) *\d+)?/giu;

/** El número de la página, aunque aún no esté puesto, y las señas del centro. */
const NO_DICE_NADA =
  /^(?:\P{L}*|\W*(?:p[áa]g(?:ina)?|page|hoja|seite)\b\W*(?:(?:de|of|von|sur)\W*)?|(?:https?:\/\/|www\.)\S+|[^\s@]+@\S+)$/iu;

/** «La invención del teléfono» es un título: el de un centro lleva detrás su número, o está solo si va en otro trozo. */
const TELEFONO = /(?:^|\W)(?:tel[eé]fono|telf?|tlfn?o?|tfno|fax)\b(?:.{0,40}?(?:\d\W{0,3}){6}|(?<=^[\wé]+)\W*$)/iu;

/** De un pie importa lo que le falta al texto: «Fuente: INE», «* Sin calculadora». */
const ES_NOTA =
  /^(?:\* ?\p{L}|(?:notas?|fuentes?|datos?|recuerda|importante|atención|observaci(?:ón|ones)|tiempo|duración|puntuación|calificación|criterios)\b)/iu;

const palabrasDe = (texto: string): readonly string[] => plegarParaFiltrar(texto).match(/[\p{L}\p{N}]+/gu) ?? [];

/**
 * El título de un examen, el curso o el grupo pueden estar sólo en el encabezado: lo que no repite ningún renglón del texto.
 * Cada sección del documento puede llevar el suyo, con el título de otro examen o de otro tema.
 */
export function loQueAnaden(encabezados: readonly Encabezado[], texto: string): readonly Anadido[] {
  const limpios = encabezados.map(({ arriba, abajo }) => ({
    arriba: limpiar(arriba),
    abajo: limpiar(abajo).filter((trozo) => ES_NOTA.test(trozo)),
  }));
  if (limpios.every(({ arriba, abajo }) => arriba.length + abajo.length === 0)) return limpios;
  // Seguidas: «El examen dura 2 horas» no dice que éste sea el «Examen 2».
  const seguidas = (escrito: string) => ` ${palabrasDe(escrito).join(" ")} `;
  const renglones = texto.split("\n").map(seguidas).join("\n");
  const puestos = new Set<string>();
  const esNuevo = (trozo: string) => {
    const suyas = seguidas(trozo);
    if (puestos.has(suyas) || renglones.includes(suyas)) return false;
    puestos.add(suyas);
    return true;
  };
  return limpios.map(({ arriba, abajo }) => ({ arriba: arriba.filter(esNuevo), abajo: abajo.filter(esNuevo) }));
}

const limpiar = (escrito: string): readonly string[] => [
  ...new Set(
    escrito
      .split(/\p{Cc}/u)
      .map((trozo) => trozo.replace(/\s+/g, " ").replace(NUMERO_DE_PAGINA, "").trim())
      .filter((trozo) => !NO_DICE_NADA.test(trozo) && !TELEFONO.test(trozo)),
  ),
];
