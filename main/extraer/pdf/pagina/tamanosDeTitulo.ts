import type { LineaDePdf } from "../renglones/linea.ts";

/** Lo que un título es más grande que el texto; si va en negrita y suelto, basta con que lo sea por poco. */
const DE_TITULO = 1.15;
const DE_TITULO_EN_NEGRITA = 1.05;

/** Los ejercicios de una ficha pueden ir en letra grande; los títulos de un documento nunca son tanto de su texto. */
const PARTE_QUE_PUEDE_SER_TITULO = 0.25;

/** El texto de un documento lleno de tablas en letra menor parece más grande que su cuerpo, pero acaba sus frases. */
const DE_UN_PARRAFO = /^(?!\d).{40,}[\p{L})][.,;]$|^\p{Ll}{2}.* .*[.,;]$/u;

/** El nivel de título de cada tamaño de letra que destaca. Una letra grande en párrafos largos, o en los puntos de una lista, no es de título. */
export function tamanosDeTitulo(lineas: readonly LineaDePdf[], cuerpo: number): Map<number, number> {
  const cuenta = new Map<number, { todas: number; largas: number; frases: number; letras: number }>();
  const enNegrita = tamanosEnNegrita(lineas, cuerpo);
  let letras = 0;
  for (const { texto, tam } of cuerpo > 0 ? lineas : []) {
    letras += texto.length;
    if (tam < DE_TITULO * cuerpo && !enNegrita.has(tam)) continue;
    const deEste = cuenta.get(tam) ?? { todas: 0, largas: 0, frases: 0, letras: 0 };
    // Los números de las tablas y de los dibujos, que van en la letra del texto, no dicen si es de títulos.
    if (/\p{L}{3}/u.test(texto)) deEste.todas += 1;
    deEste.letras += texto.length;
    if (texto.length > 140) deEste.largas += 1;
    if (DE_UN_PARRAFO.test(texto)) deEste.frases += 1;
    cuenta.set(tam, deEste);
  }
  let suyas = 0;
  const titulos = [...cuenta]
    .sort(([a], [b]) => b - a)
    .filter(([tam, { todas, largas, frases, letras: deEste }]) => {
      const esDeParrafos = largas > 0.2 * todas || frases > Math.max(2, 0.2 * todas);
      if (esDeParrafos || esLetraDeLista(lineas, tam)) return false;
      suyas += deEste;
      return suyas <= PARTE_QUE_PUEDE_SER_TITULO * letras;
    });
  return new Map(titulos.map(([tam], i) => [tam, Math.min(3, i + 1)]));
}

const RENGLONES_DE_PORTADA = 8;
const DE_UN_TEXTO = /.{40}/u;
const NUMERO_DE_TITULO = /^(?:\d+\.)*\d+\.?$/;
const TITULO_EN_NEGRITA = /^(?:(?:\d+\.)*\d+\.? )?[¿¡]?\p{Lu}(?=.*\p{L}{3}).{2,80}[^.,:;]$/u;

/** Los tamaños algo mayores que el del texto en los que sólo hay títulos en negrita. */
function tamanosEnNegrita(lineas: readonly LineaDePdf[], cuerpo: number): ReadonlySet<number> {
  const [titulos, demas] = [new Map<number, number>(), new Set<number>()];
  // En la portada, LaTeX escribe el autor y la fecha en la letra de los apartados pequeños.
  const empieza = lineas.findIndex(({ tam, texto }) => tam === cuerpo && DE_UN_TEXTO.test(texto));
  for (const [i, { tam, texto, enNegrita, celda, alLado }] of lineas.entries()) {
    if (tam < DE_TITULO_EN_NEGRITA * cuerpo || tam >= DE_TITULO * cuerpo) continue;
    const [anterior, siguiente] = [lineas[i - 1], lineas[i + 1]];
    const esSuNumero = NUMERO_DE_TITULO.test(texto) && siguiente?.alLado && siguiente.tam === tam;
    const vaSolo = (!alLado || NUMERO_DE_TITULO.test(anterior?.texto ?? "")) && !siguiente?.alLado;
    const esTitulo = enNegrita && celda === undefined && (esSuNumero || (vaSolo && TITULO_EN_NEGRITA.test(texto)));
    if (esTitulo) titulos.set(tam, (titulos.get(tam) ?? 0) + Number(!esSuNumero));
    else if (enNegrita || i > Math.min(empieza, RENGLONES_DE_PORTADA)) demas.add(tam);
  }
  return new Set([...titulos].flatMap(([tam, cuantos]) => (cuantos > 1 && !demas.has(tam) ? [tam] : [])));
}

/** El punto de una lista; un guion puede ir algo separado de su texto. */
const ES_PUNTO = /^(?:[•●▪]|–(?: |$))/;

/** Si en esa letra van los puntos de una lista, o los que van numerados uno debajo de otro: nunca es la de los títulos. */
export const esLetraDeLista = (lineas: readonly LineaDePdf[], tam: number): boolean => {
  const suyas = lineas.filter((linea) => linea.tam === tam);
  const puntos = suyas.filter(({ texto }) => ES_PUNTO.test(texto)).length;
  const numeroDe = ({ texto }: LineaDePdf) => Number(/^\d{1,2}(?=[.)]? )/.exec(texto)?.[0]);
  const numerados = lineas.filter((linea, i) => {
    const anterior = lineas[i - 1];
    const sigue = linea.tam === tam && anterior?.tam === tam && numeroDe(linea) === numeroDe(anterior) + 1;
    return sigue && anterior.y > linea.y && anterior.y - linea.y < 3 * tam;
  }).length;
  return puntos + numerados > 0.1 * suyas.length;
};
