import {
  DE_TERMINAL,
  esDePrograma,
  esPaso,
  esPrograma,
  nombraUnAlgoritmo,
  puedeSeguirUnPrograma,
  sinFrases,
} from "../../codigo.ts";
import { conSusComentarios, enColumnas, finDelAlgoritmo, marcarSinNumerar, sinComentario } from "./algoritmos.ts";
import { conSusNotas } from "./notasAlLado.ts";
import { sonPalabrasClave } from "../renglones/palabrasClave.ts";
import { comoSeTeclea } from "../renglones/renglonDeCodigo.ts";
import { DE_ANCHO_IGUAL } from "../renglones/letraDeMaquina.ts";
import type { LineaDePdf } from "../renglones/linea.ts";

const FRASE =
  /^(?:[•·▪◦–‐]|\d{1,2}[.)])$|^(?:[•·▪◦–]|\d{1,2}[.)]|\p{Lu}\p{L}+ \d+[.:]?) |^\p{L}(?=.* ).*\.$|^(?!end)\p{L}+\.$|^(?!\/\/|\/?\*|#).*(?<!\p{L})(?:\p{L}{2,} ){4}/u;

const RENGLONES = 3;
/** Si todos llaman a algo, «robot.avanza(5)», o se teclean en un terminal, bastan dos. */
const LLAMADA = /^(?:[a-z]\w{2,} = [\w.]{3,}|[a-z]\w+\.\w+)\(.*\)$/;

/**
 * Mucha gente pega los programas en la letra del texto, y leídos como un párrafo no se entienden ni funcionan. Se conocen
 * porque casi todos sus renglones lo parecen.
 */
export function marcarProgramas(sueltas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const partidas = new Map<LineaDePdf, readonly LineaDePdf[]>();
  const juntas = conSusIguales(conSusComentarios(sueltas), partidas);
  const programas = marcarSinNumerar(conSusPedazos(marcarPegados(juntas))).flatMap(
    (linea) => partidas.get(linea) ?? linea,
  );
  // Sin lo que al final no iba junto, lo de al lado puede ser un programa él solo.
  const vueltas = programas.length > juntas.length ? marcarPegados(programas) : programas;
  return conSusNotas(conSusLlaves(conSuFinal(conLoDeOtraLetra(conLosDeEncima(conLosExplicados(vueltas))))));
}

function marcarPegados(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const marcadas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length;) {
    let hasta = i + 1;
    // Unas llaves pueden ir en letra de máquina, y lo que hay entre ellas no.
    const vanIgual = (una: LineaDePdf, otra: LineaDePdf) => (una.paso === null) === (otra.paso === null);
    while (lineas[hasta] && vanIgual(lineas[i]!, lineas[hasta]!) && vanSeguidas(lineas[hasta - 1]!, lineas[hasta]!)) {
      hasta += 1;
    }
    // Lo que hay justo encima no es del programa, ni lo que le faltaba a la frase.
    while (i < hasta && (esRotulo(lineas[i]!) || empiezaDentro(lineas[i]!, lineas[i + 1]))) marcadas.push(lineas[i++]!);
    const trozo = lineas.slice(i, hasta);
    if (estaPegado(trozo)) {
      // Algún paso puede ser una frase.
      hasta = Math.max(hasta, ...trozo.map((_, j) => finDelAlgoritmo(lineas, i + j)));
      const programa = enColumnas(lineas.slice(i, hasta));
      // Un algoritmo lleva fórmulas, y no se teclea.
      const escribir = trozo.some(({ texto }) => esPaso(texto)) ? (texto: string) => texto : comoSeTecleaConComillas;
      marcadas.push(...programa.map((linea) => ({ ...linea, texto: escribir(linea.texto) })));
    } else marcadas.push(...trozo);
    i = hasta;
  }
  return marcadas;
}

/** Un procesador de textos pone de abrir y de cerrar las que se teclearon iguales. */
const comoSeTecleaConComillas = (texto: string): string => comoSeTeclea(texto.replace(/[‘’]/g, "'"));

const ASIGNA = /^(?:=|:=|<-|←) \S/;
/** «int» o «const double» y, más allá, «total = 0;». */
const TIPO = /^[a-z_][\w:]*(?: [\w:]+)?$/i;
const DECLARADA = /^\w+(?:\[\w*\])*(?: = \S+)?;(?: *\/[/*].*)?$|^\w+ = \S+$/;

/** Debajo de «Tipo      Ejemplo», «int      total;» es la fila de una tabla. */
const CABECERA = /^[\p{L} ]+$/u;

/** «precio      = 3», o «int      total;», unos debajo de otros: si al final no es de un programa, sigue en sus partes. */
function conSusIguales(
  lineas: readonly LineaDePdf[],
  partidas: Map<LineaDePdf, readonly LineaDePdf[]>,
): readonly LineaDePdf[] {
  const juntas: LineaDePdf[] = [];
  let enTabla = false;
  for (const linea of lineas) {
    const anterior = juntas.at(-1);
    if (linea.alLado ? CABECERA.test(linea.texto) : !TIPO.test(linea.texto)) enTabla = Boolean(linea.alLado);
    const vanJuntas =
      anterior &&
      linea.alLado &&
      ![anterior, linea].some(({ paso }) => paso) &&
      ((ASIGNA.test(linea.texto) && /^[a-z][\w.]+$/i.test(anterior.texto)) ||
        (!enTabla && DECLARADA.test(linea.texto) && TIPO.test(anterior.texto)));
    if (vanJuntas && !anterior.alLado) {
      const entera = { ...anterior, texto: `${anterior.texto} ${linea.texto}`, fin: linea.fin };
      partidas.set(entera, [anterior, linea]);
      juntas[juntas.length - 1] = entera;
    } else juntas.push(linea);
  }
  return juntas;
}

/** Lo que deja un renglón en blanco donde cada uno es un párrafo, en letras. */
const EN_BLANCO = 5;

/** Al lado de un programa, los renglones que un hueco aparta de él también son suyos, si pueden serlo. */
function conSusPedazos(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const escritas = [...lineas];
  for (let i = 0; i < lineas.length;) {
    let hasta = i + 1;
    while (lineas[hasta] && !lineas[hasta]!.paso && vanSeguidas(lineas[hasta - 1]!, lineas[hasta]!)) hasta += 1;
    const trozo = lineas.slice(i, hasta);
    const [anterior, siguiente] = [escritas[i - 1], escritas[hasta]];
    const suyo = [anterior, siguiente].find(
      (otra) =>
        otra?.paso &&
        !otra.piezas &&
        otra.tam === trozo[0]!.tam &&
        Math.abs(otra.y - (otra === anterior ? trozo[0]! : trozo.at(-1)!).y) < EN_BLANCO * otra.tam,
    );
    if (suyo && trozo.every((linea) => !linea.paso && !esFrase(linea) && puedeSeguirUnPrograma(linea.texto))) {
      for (const [j, { piezas: _, ...linea }] of trozo.entries()) escritas[i + j] = { ...linea, paso: suyo.paso };
    }
    i = hasta;
  }
  return escritas;
}

const COMENTARIO = /^(?:(?:#|%|!|\/\/) |#$)/;
/** «\titulo{细胞} % 标题»: lo que se le escribe a una orden en otra letra puede ser más largo que ella. */
const ES_UNA_ORDEN = /^\\\p{L}+(?:\[[^\][]*\])*(?:\{[^{}]*\})+(?:\\\\)?(?:\s*%.*)?$/u;

/** «Equations suma (n : nat) : nat» y, más adentro, lo que le faltaba: el programa sigue donde él empieza. */
const encabeza = (linea: LineaDePdf, dentro: LineaDePdf, debajo: LineaDePdf | undefined): boolean =>
  debajo?.paso != null &&
  vanSeguidas(linea, dentro) &&
  linea.y - dentro.y < 1.1 * (dentro.y - debajo.y) &&
  dentro.x > linea.x + 0.5 * linea.tam &&
  Math.abs(debajo.x - linea.x) < 0.1 * linea.tam &&
  /\p{L} [({[:]/u.test(linea.texto) &&
  !dentro.piezas?.every(({ fija }) => fija);

/** El comentario con el que empieza un programa también puede ir en otra letra, y la función que define, en negrita. */
function conLosDeEncima(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const escritas = [...lineas];
  for (let i = lineas.length - 2; i >= 0; i--) {
    const [linea, siguiente] = [escritas[i]!, escritas[i + 1]!];
    const { paso, x, y, tam } = siguiente;
    const estaEncima = linea.y > y && linea.y - y < 1.5 * tam;
    const esComentario = COMENTARIO.test(linea.texto) && Math.abs(linea.x - x) < 1.1 * tam;
    const vaSeguida = linea.y > y && linea.y - y < 1.8 * tam && Math.abs(linea.x - x) < 0.1 * tam;
    const esOrden = vaSeguida && linea.piezas?.[0]?.fija && ES_UNA_ORDEN.test(linea.texto);
    const esSuyo = estaEncima && (esComentario || abreEnNegrita(linea, siguiente));
    if (paso && !linea.paso && !linea.alLado && (esSuyo || esOrden || encabeza(linea, siguiente, escritas[i + 2]))) {
      escritas[i] = { ...linea, paso };
    }
  }
  return escritas;
}

/** «def area(r):», y lo que hace la función, debajo o más adentro. */
const abreEnNegrita = (linea: LineaDePdf, { x, tam }: LineaDePdf): boolean =>
  linea.enNegrita === true &&
  !esFrase(linea) &&
  esDePrograma(linea.texto) &&
  !nombraUnAlgoritmo(linea.texto) &&
  x > linea.x - 0.1 * tam &&
  x < linea.x + SANGRIA_DE_PROGRAMA * tam;

/** Lo más que entra lo que va dentro de otra cosa, en letras. */
const SANGRIA_DE_PROGRAMA = 5;

const LLEVA_COMENTARIO = /(?:^|\s)(?:#+ |%+ |\/\/)/;

/** «\begin{figura}» y «\end{figura}», «beginfig(1)» y «endfig». */
const ABRE_Y_CIERRA = /^\\?begin ?([{(]?\w*).*\n\\?end ?\1/;

/** Dos palabras seguidas, la que acaba el renglón detrás de una orden, o los puntos de un índice. */
const DICE_ALGO = /(?:^| )\p{L}{2,}(?: \p{L}{2}|$)| \.{4} /u;

/** Lo que se ha quitado de en medio de un programa. */
const SOLO_PUNTOS = /^(?:(?:\. ?){3}|[…⋮])$/;

/**
 * Lo que hay que escribir en medio de unas órdenes va en cursiva, y puede ser una frase si ellas dicen dónde empieza y dónde
 * acaba. Entre dos renglones numerados, lo que no lleva número los explica; y lo que un hueco aparta, como «y se cierra con», también.
 */
const seEscribeAhi = (anterior: LineaDePdf, { texto, y, tam }: LineaDePdf, siguiente: LineaDePdf): boolean =>
  siguiente.numero === undefined &&
  anterior.y - y < 1.5 * tam &&
  (SOLO_PUNTOS.test(texto) ||
    ABRE_Y_CIERRA.test(`${anterior.texto}\n${siguiente.texto}`) ||
    (!DICE_ALGO.test(sinFrases(texto)) && (texto.startsWith("\\") || puedeSeguirUnPrograma(texto))));

/** «stream» y, detrás, en la letra del texto, lo que lo explica, que no son los puntos de un índice. */
const llevaSuNota = ({ piezas = [] }: LineaDePdf): boolean => {
  const ordenes = piezas.findIndex(({ fija }) => !fija);
  const nota = piezas.slice(ordenes);
  return ordenes > 0 && !nota.some(({ fija }) => fija) && nota.some(({ texto }) => /[^\s.\d]/.test(texto));
};

/** Si todos los renglones que van seguidos empiezan con código, lo que alguno lleva detrás no lo saca de su programa. */
function conLosExplicados(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const saltos = lineas.map(({ y }, i) => (lineas[i - 1]?.y ?? Infinity) - y);
  const empieza = (i: number) => {
    const [salto, siguiente] = [saltos[i]!, saltos[i + 1] ?? Infinity];
    const menor = Math.min(...[saltos[i - 1] ?? Infinity, siguiente].filter((otro) => otro > 0));
    return salto <= 0 || salto > 2 * lineas[i]!.tam || salto > 1.1 * menor;
  };
  const escritas = [...lineas];
  for (let i = 0; i < lineas.length;) {
    let hasta = i + 1;
    while (lineas[hasta] && !empieza(hasta)) hasta += 1;
    const seguidas = lineas.slice(i, hasta);
    const paso = seguidas.find((linea) => linea.paso)?.paso;
    if (paso && seguidas.length >= RENGLONES && seguidas.every((linea) => linea.paso || llevaSuNota(linea))) {
      for (const [j, linea] of seguidas.entries()) escritas[i + j] = { ...linea, paso: linea.paso ?? paso };
    }
    i = hasta;
  }
  return escritas;
}

/** Lo que no cabe de un comentario en otra letra, y lo que un programa lleva en chino, que nunca está en la suya. */
function conLoDeOtraLetra(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const escritas = [...lineas];
  for (let i = 1; i < lineas.length; i++) {
    const anterior = lineas[i - 1]!;
    if (!anterior.paso || lineas[i]!.paso) continue;
    let hasta = i + 1;
    while (lineas[hasta] && !lineas[hasta]!.paso) hasta += 1;
    const siguiente = lineas[hasta];
    if (!siguiente) break;
    const suyas = lineas.slice(i, hasta);
    const estanEnOtra =
      suyas.every(({ texto }) => DE_ANCHO_IGUAL.test(texto)) ||
      (suyas.length === 1 &&
        ((LLEVA_COMENTARIO.test(anterior.texto) && anterior.piezas?.at(-1)?.fija !== true) ||
          seEscribeAhi(anterior, suyas[0]!, siguiente)));
    if (estanEnOtra && vanComoElPrograma(lineas.slice(Math.max(i - 2, 0), hasta + 1), suyas)) {
      for (const [j, linea] of suyas.entries()) escritas[i + j] = { ...linea, paso: anterior.paso };
    }
    i = hasta;
  }
  return escritas;
}

const SOLO_EN_CHINO = /^(?:[\u3040-\u30ff\u4e00-\u9fff]+|…+)$/;

/** Un programa que lleva renglones en chino también puede acabar en ellos, si van tan juntos como los demás y los sigue un hueco. */
function conSuFinal(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const escritas = [...lineas];
  const salto = (i: number) => (lineas[i - 1]?.y ?? Infinity) - (lineas[i]?.y ?? -Infinity);
  for (let i = 2; i < lineas.length; i++) {
    const { paso } = escritas[i - 1]!;
    if (!paso || lineas[i]!.paso || !SOLO_EN_CHINO.test(lineas[i]!.texto)) continue;
    const vaSeguida = (j: number) => Math.abs(salto(j) - salto(i - 1)) < 0.1 * lineas[i]!.tam;
    let hasta = i;
    while (lineas[hasta] && SOLO_EN_CHINO.test(lineas[hasta]!.texto) && vaSeguida(hasta)) hasta += 1;
    const desde = escritas.findLastIndex((linea, j) => j < i && !linea.paso) + 1;
    const yaLosLleva = escritas.slice(desde, i).some(({ texto }) => SOLO_EN_CHINO.test(texto));
    if (!yaLosLleva || salto(hasta) < 1.2 * salto(i)) continue;
    for (let j = i; j < hasta; j++) escritas[j] = { ...lineas[j]!, paso };
  }
  return escritas;
}

/**
 * Si unos renglones van tan juntos como los del programa que tienen encima y debajo. En una letra mayor que la suya son una frase
 * entre dos órdenes.
 */
function vanComoElPrograma(todas: readonly LineaDePdf[], suyas: readonly LineaDePdf[]): boolean {
  const { tam } = suyas[0]!;
  const salto = todas[todas.indexOf(suyas[0]!) - 1]!.y - suyas[0]!.y;
  const comoEllos = todas.slice(1).filter(({ y }, i) => Math.abs(todas[i]!.y - y - salto) < 0.1 * tam);
  return (
    salto > 0 &&
    salto < 2 * tam &&
    suyas.every((linea) => !linea.alLado && linea.tam === tam && comoEllos.includes(linea)) &&
    comoEllos.some((linea) => linea.paso && tam < 1.05 * linea.tam)
  );
}

/** Una llave, un comentario o un elemento de una lista de R, «$`1`». */
const ES_DE_PROGRAMA = /^(?:[{}]$|\$`.*`$|\/[/*]|(?:;|#|%) )/;

/** Lo que hay que escribir ahí, «{⟨texto⟩}[⟨otro⟩]», que puede empezar en el renglón de encima y acabar en el de debajo. */
const SON_COMODINES = /^(?:[{}[\]()<>|!,=*%⟩]*⟨[^⟨⟩]*(?:⟩|$))+[{}[\]()<>|!,=*%⟩]*$/;
const sonComodines = (texto: string, deEncima = ""): boolean =>
  SON_COMODINES.test((deEncima.lastIndexOf("⟨") > deEncima.lastIndexOf("⟩") ? "⟨" : "") + texto);

/**
 * La llave y el comentario, hasta donde se cierra, pueden ir en otra letra que su programa, y también lo que lleva una
 * fórmula: entre unas llaves sin cerrar, lo que entra más que ellas es suyo.
 */
function conSusLlaves(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const escritas: LineaDePdf[] = [];
  const abiertas: LineaDePdf[] = [];
  let hasta = -1;
  for (const [i, linea] of lineas.entries()) {
    const [anterior, abre] = [escritas.at(-1), abiertas.at(-1)];
    const vaDentro = abre && !linea.paso && linea.x > abre.x + linea.tam && !FRASE.test(linea.texto);
    // Lo que hay al lado de un renglón que ya estaba entero lo explica.
    const loExplica = linea.alLado && lineas[i - 1]?.paso;
    const esSuyo =
      i <= hasta ||
      (vaDentro && !loExplica) ||
      ES_DE_PROGRAMA.test(linea.texto) ||
      sonComodines(linea.texto, anterior?.texto) ||
      (!linea.paso && linea.enNegrita && sonPalabrasClave(linea.texto));
    const trasUnoEnBlanco = (abre && linea.texto === "}") || /^(?:\$`|⟨[^⟩]*⟩$)/.test(linea.texto);
    const cerca = (trasUnoEnBlanco ? 4 : 2) * linea.tam;
    const sigue = esSuyo && anterior?.paso && anterior.y - linea.y < cerca;
    if (sigue && linea.texto.startsWith("/*")) {
      hasta = lineas.findIndex(({ texto }, j) => j >= i && texto.endsWith("*/"));
    }
    // Una fórmula no está en columnas.
    const piezas = vaDentro ? undefined : linea.piezas;
    const suya = sigue ? { ...linea, piezas, paso: (abre ?? anterior).paso } : linea;
    if (sigue && vaDentro && linea.alLado) {
      escritas.splice(-1, 1, { ...anterior, texto: `${anterior.texto} ${linea.texto}`, fin: linea.fin });
    } else escritas.push(suya);
    if (!suya.paso) abiertas.length = 0;
    for (const [llave] of suya.paso ? suya.texto.matchAll(/[{}]/g) : []) {
      if (llave === "{") abiertas.push(suya);
      else abiertas.pop();
    }
  }
  return escritas;
}

const esFrase = (linea: LineaDePdf): boolean => FRASE.test(sinFrases(linea.texto));

/** «Ejemplo:», o el final de una frase: «de la siguiente manera:». */
const esRotulo = ({ texto }: LineaDePdf): boolean =>
  /^(?:\p{Lu}|\p{Ll}+(?: \p{L}+)+:$)/u.test(texto) && !esDePrograma(texto);

const empiezaDentro = ({ texto, x, tam }: LineaDePdf, siguiente: LineaDePdf | undefined): boolean =>
  siguiente !== undefined && x > siguiente.x + tam && !esDePrograma(texto);

const vanSeguidas = (una: LineaDePdf, otra: LineaDePdf): boolean =>
  !otra.alLado &&
  una.tam === otra.tam &&
  una.y > otra.y &&
  una.y - otra.y < 2.6 * otra.tam &&
  ![una, otra].some(esFrase);

function estaPegado(trozo: readonly LineaDePdf[]): boolean {
  const textos = trozo.map(sinComentario);
  return (
    (trozo.length >= RENGLONES ||
      (trozo.length === 2 && textos.every((texto) => LLAMADA.test(texto) || DE_TERMINAL.test(texto)))) &&
    trozo.every((linea) => !linea.paso && !esFrase(linea)) &&
    esPrograma(textos)
  );
}
