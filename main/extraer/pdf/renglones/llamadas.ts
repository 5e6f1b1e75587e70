import { FUNCIONES } from "../formulas/juntarPiezas.ts";
import type { Pieza } from "../formulas/pieza.ts";
import type { LineaDePdf } from "./linea.ts";

/** Una nota va en letra más pequeña que el texto que la llama. */
const DE_NOTA = 0.95;
/** El número de una llamada, que va más alto que su renglón. */
const DE_LLAMADA = 0.85;

/** Si va más pequeña y más arriba que su renglón. */
export const vaEnAlto = (pieza: Pieza | undefined, { y, tam }: LineaDePdf): boolean =>
  pieza !== undefined && pieza.tam < DE_LLAMADA * tam && pieza.y > y + 0.2 * tam;

/**
 * Un cuadrado o un cubo sólo no lo son detrás de un año, de millones, «83.190.556», o de una mayúscula en medio de una frase:
 * «el código en C». Ni la ε de «LaTeX 2ε».
 */
const NO_SE_ELEVA = String.raw`(?<=\b\d{4}|TEX 2ε|\d(?:[.,]\d{3}){2}|\p{Ll}{2} \p{Lu}(?=\^\d \p{Ll}{2}))`;

/** Ni una letra, ni una medida, ni una función: «x^2», «km^2», «sen^2». */
const NO_SE_LLAMA = String.raw`(?<!(?<!\p{L})(?:\p{Ll}|[kcdhmµn]m|seg|${FUNCIONES}))`;

/** «cambiar^(4 5)», «la sección 5.2.1^(1,2,3)». */
const VARIAS = /\^\(\d+(?:[ ,]+\d+)+\)/g;

/** Los demás números casi nunca elevan nada. */
const PUEDE_ELEVAR = /^[23]$/;

/** Lo que parece elevar algo a ese número, que puede ir con otro: «cambiar^(4 5)». */
const potenciaDe = (numero: string): RegExp =>
  new RegExp(`${PUEDE_ELEVAR.test(numero) ? NO_SE_ELEVA : ""}\\^${numero}(?![\\d.,]*\\d)`, "u");

/** «en metros (m)^2» y «50 kbps^3»: si en la página no hay otro 2 en alto, sólo él puede llamar a la nota 2. */
const laUnicaDe = (numero: string): RegExp =>
  new RegExp(String.raw`(?:${NO_SE_ELEVA}|${NO_SE_LLAMA})\^${numero}(?![\d.,]*\d)`, "u");

/** «E = mc^21», «x^n1» y «10^(−31)»: detrás de un exponente, el número de una llamada parece una cifra suya. */
const trasOtro = (numero: string): RegExp =>
  new RegExp(String.raw`(?<=\p{L}\^[23\p{Ll}])${numero}(?![\d.,]*\d)|(?<=\^\([−-]\d)${numero}\)`, "u");

/** Lo que un autor lleva delante del número de su nota: su universidad y su correo, «[a,∗,1]». */
const DE_UN_AUTOR = "(?:(?:[a-z],)+[*∗†‡§¶],)?";

const LLAMADAS = new RegExp(String.raw`(?<!^)\[${DE_UN_AUTOR}(\d+(?:[ ,]+\d+)*)\]`, "g");

/** «[2]», o «[1,2]» y «[1,†]», que también llaman a la 1. */
export const llamadaA = (numero: string): RegExp =>
  new RegExp(String.raw`\[${DE_UN_AUTOR}(?:\d+[ ,]+)*${numero}(?:[ ,]+(?:\d+|[*∗†‡§¶]))*\]`);

function vaUnaVezEnAlto(numero: string, lineas: readonly LineaDePdf[]): boolean {
  // Detrás de un cuadrado, la llamada a la 3 parece un «23»; y el 2 de «e^(−2t)» no llama a nada.
  const [loLleva, elevado] = [new RegExp(String.raw`^\d?${numero}(?!\d)`), `^${numero}`];
  const enAlto = lineas.flatMap((linea) => {
    const { texto, piezas = [] } = linea;
    const empiezaPorEl = (pieza: Pieza, i: number) =>
      loLleva.test(pieza.texto) && vaEnAlto(pieza, linea) && !vaEnAlto(piezas[i - 1], linea);
    return texto.startsWith(`[${numero}] `)
      ? []
      : piezas.filter((pieza, i) => empiezaPorEl(pieza, i) || pieza.texto.includes(elevado));
  });
  return enAlto.length === 1;
}

/** «1943^16» o «R^1»: lo que parecía una potencia llama a una nota que está en su página, si nada más la llama. */
export function ponerLlamadas(todas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const numeradas = numerarNotas(todas);
  const notas = new Set(notasDe(numeradas));
  if (notas.size === 0) return todas;
  const lineas = subirLaQueNoCupo(numeradas, notas);
  const separadas = lineas.map((linea) => ({ ...linea, texto: separarLlamadas(linea, notas) }));
  const pagina = separadas.map(({ texto }) => texto).join("\n");
  const vecesDe = (llamada: string | RegExp) => pagina.split(llamada).length - 1;
  const sinLlamar = [...notas].filter((numero) => vecesDe(llamadaA(numero)) === 1);
  // A las del final de un documento las llaman otras páginas: si nada llama aquí a la 1, un 2 en alto es un cuadrado.
  const sonDelFinal =
    sinLlamar.includes("1") && [potenciaDe, trasOtro].every((puedeLlamar) => vecesDe(puedeLlamar("1")) !== 1);
  const potencias = sinLlamar
    .map((numero) => [
      PUEDE_ELEVAR.test(numero) && !sonDelFinal && vaUnaVezEnAlto(numero, lineas)
        ? laUnicaDe(numero)
        : potenciaDe(numero),
      trasOtro(numero),
    ])
    .flatMap((pueden) => pueden.find((potencia) => vecesDe(potencia) === 1) ?? []);
  return separadas.map((linea) => ({ ...linea, texto: potencias.reduce(llamarCon, linea.texto) }));
}

/** Detrás de un renglón que llega al margen, la llamada baja sola al siguiente. */
function subirLaQueNoCupo(lineas: readonly LineaDePdf[], notas: ReadonlySet<string>): readonly LineaDePdf[] {
  const llamadas = llamadasDe(lineas);
  const subidas: LineaDePdf[] = [];
  for (const linea of lineas) {
    const anterior = subidas.at(-1);
    const esSuya = notas.has(linea.texto) && !llamadas.has(linea.texto) && anterior && bajaSola(linea, anterior);
    if (esSuya) subidas.splice(-1, 1, conSuLlamada(anterior, linea));
    else subidas.push(linea);
  }
  return subidas;
}

const bajaSola = ({ x, y, tam }: LineaDePdf, anterior: LineaDePdf): boolean =>
  tam < DE_LLAMADA * anterior.tam &&
  /\p{L}{3}\P{L}*$/u.test(anterior.texto) &&
  x < anterior.x + 0.1 * tam &&
  y < anterior.y &&
  anterior.y - y < 2 * anterior.tam;

/** También entre sus piezas, que es donde se mira después si a una nota la llama algo. */
function conSuLlamada(linea: LineaDePdf, { texto, x, fin, piezas = [] }: LineaDePdf): LineaDePdf {
  const enSuSitio = piezas.map((pieza) => ({ ...pieza, x: linea.fin, fin: linea.fin + fin - x, y: linea.y }));
  return { ...linea, texto: `${linea.texto}[${texto}]`, piezas: [...(linea.piezas ?? []), ...enSuSitio] };
}

const notasDe = (lineas: readonly LineaDePdf[]): readonly string[] =>
  lineas.flatMap(({ texto, piezas }) => {
    const numero = /^\[(\d+)\] /.exec(texto)?.[1];
    return numero && piezas?.[0]?.texto.trim().startsWith(numero) ? [numero] : [];
  });

const llamarCon = (texto: string, potencia: RegExp): string =>
  texto.replace(potencia, (escrita) => escrita.replace(/^\^?(\d+)(\)?)$/, "$2[$1]"));

/** «cambiar^(4 5)» llama a dos notas, y «‘Unicode’2» o «el 5 %2», a una. */
function separarLlamadas(linea: LineaDePdf, notas: ReadonlySet<string>): string {
  const { texto, piezas = [] } = linea;
  const esLlamada = (numero: string, antes: string) =>
    piezas.some(
      (pieza, i) =>
        i > 0 &&
        pieza.texto.trim() === numero &&
        vaEnAlto(pieza, linea) &&
        antes.trimEnd().endsWith(piezas[i - 1]!.texto.trim().slice(-2)),
    );
  return texto
    .replace(VARIAS, (escrita) => {
      const numeros = escrita.match(/\d+/g)!;
      return numeros.every((numero) => notas.has(numero)) ? numeros.map((numero) => `[${numero}]`).join("") : escrita;
    })
    .replace(
      /(?:(?<=\p{L}[’”»"®™>。]|\d ?%|[✓✔✗✘])|(?<=\/\S*[\p{L}\d)]) )(\d{1,2})(?![\p{L}\d]| ?[/⁄])/gu,
      (escrito, numero, sitio) =>
        notas.has(numero) && esLlamada(numero, texto.slice(0, sitio)) ? `[${numero}]` : escrito,
    );
}

/** Hay quien pone el número de una nota en su misma letra, «8 En inglés» u «8. En inglés»: lo es si está al pie y algo la llama. */
function numerarNotas(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const cuerpo = Math.max(0, ...lineas.filter(({ texto }) => texto.length > 40).map(({ tam }) => tam));
  const ultima = lineas.findLastIndex(({ tam, texto }) => tam > DE_NOTA * cuerpo && !/^\d+$/.test(texto));
  const [llamadas, numeradas] = [llamadasDe(lineas.slice(0, ultima + 1)), new Set(notasDe(lineas))];
  const pagina = lineas
    .slice(0, ultima + 1)
    .map(({ texto }) => texto)
    .join("\n");
  const laLlaman = (numero: string) =>
    !numeradas.has(numero) && (llamadas.has(numero) || potenciaDe(numero).test(pagina));
  const escritas = lineas.map((linea, i) => {
    const puedeSerlo = i > ultima && linea.tam < DE_NOTA * cuerpo && !linea.alLado && !lineas[i + 1]?.alLado;
    return puedeSerlo ? /^(\d{1,2})(\.?) (?=[\p{L}¿¡«“]\S* .{4}|https?:)/u.exec(linea.texto) : null;
  });
  // Las normas de un examen pueden ir al pie, «1. Sin calculadora.», y «x^4» no llama a la cuarta si nada llama a las demás.
  const esUnaLista = escritas.some((escrita) => escrita?.[2] && !laLlaman(escrita[1]!));
  return lineas.map((linea, i) => {
    const [marca = "", numero = "", punto] = escritas[i] ?? [];
    const esNota = numero && laLlaman(numero) && !(punto && esUnaLista);
    return esNota ? { ...linea, texto: `[${numero}] ${linea.texto.slice(marca.length)}` } : linea;
  });
}

/** Los números de las notas a las que llama una página; el de un libro, «[6]», no va en pequeño. */
export const llamadasDe = (lineas: readonly LineaDePdf[]): ReadonlySet<string> =>
  new Set(
    lineas.flatMap(({ texto, piezas = [], tam }) =>
      Array.from(texto.matchAll(LLAMADAS), ([, numeros]) => numeros!.split(/[ ,]+/))
        .flat()
        .filter((numero) =>
          piezas.some((pieza) => pieza.tam < DE_LLAMADA * tam && pieza.texto.split(/[ ,]+/).includes(numero)),
        ),
    ),
  );

/**
 * «R^2», «por ssh^2»: en un documento que llama así a sus notas, la que no llama nadie es la de la única potencia con su
 * número. Una nota puede caer en la página siguiente a su llamada.
 */
export function llamarALasQueFaltan(paginas: readonly (readonly LineaDePdf[])[]): readonly (readonly LineaDePdf[])[] {
  const notas = paginas.map(notasDe);
  const llamadas = paginas.map(llamadasDe);
  if (!notas.some((suyas, i) => suyas.some((numero) => llamadas[i]!.has(numero)))) return paginas;
  const textos = paginas.map((lineas) => lineas.map(({ texto }) => texto).join("\n"));
  const faltan = paginas.map((): RegExp[] => []);
  for (const [i, suyas] of notas.entries()) {
    const seLlama = (numero: string) => llamadas[i]!.has(numero) || llamadas[i - 1]?.has(numero);
    const sonDelFinal = suyas.includes("1") && !seLlama("1");
    for (const numero of suyas) {
      if (seLlama(numero) || (sonDelFinal && PUEDE_ELEVAR.test(numero))) continue;
      const potencia = new RegExp(String.raw`${NO_SE_LLAMA}\^${numero}(?![\d.,]*\d)`, "gu");
      const veces = [i, i - 1].map((cual) => textos[cual]?.match(potencia)?.length ?? 0);
      const donde = veces.findIndex((cuantas) => cuantas > 0);
      if (veces[donde] === 1) faltan[i - donde]!.push(potencia);
    }
  }
  return paginas.map((lineas, i) =>
    faltan[i]!.length === 0
      ? lineas
      : lineas.map((linea) => ({ ...linea, texto: faltan[i]!.reduce(llamarCon, linea.texto) })),
  );
}

/** «length time[2]»: si el documento no tiene nota 1, ni otras, lo que parecía llamar a la 2 es un cuadrado. */
export function quitarLlamadas(paginas: readonly (readonly LineaDePdf[])[]): readonly (readonly LineaDePdf[])[] {
  if (paginas.flat().some(({ texto }) => /\[(?:1|[4-9]|\d\d+)\b|^\[\d+\] /.test(texto))) return paginas;
  const elevar = (linea: LineaDePdf): LineaDePdf => {
    const esPotencia = (numero: string) =>
      linea.piezas?.some(({ texto, tam }) => texto.trim() === numero && tam < 0.9 * linea.tam);
    const texto = linea.texto.replace(/(?<=\p{L})\[([23])\]/gu, (llamada, numero: string) =>
      esPotencia(numero) ? `^${numero}` : llamada,
    );
    return texto === linea.texto ? linea : { ...linea, texto };
  };
  return paginas.map((lineas) => lineas.map(elevar));
}
