import {
  agrupar,
  agruparEnQuebrado,
  contarCombinaciones,
  escribirBajado,
  escribirElevado,
  escribirSubindice,
  seJuntaAlExponente,
  seJuntaAlSubindice,
  separarDeSuPotencia,
  tildeDe,
} from "../../exponentes.ts";
import { numerosDeIsotopo } from "../../isotopos.ts";
import { componerAcentos } from "../signos/acentos.ts";
import { LA_MINIMA } from "../signos/pluma.ts";
import { CRECE, OPERADORES } from "../signos/signosAltos.ts";
import { escribirDeDelante } from "./indicesDeDelante.ts";
import { ACENTO, CIERRA, HUECO_DE_INCLINADA, HUECO_DE_PALABRA, juntarPiezas } from "./juntarPiezas.ts";
import { type AlMargen, type Alto, ALTURA_DEL_MEDIO } from "../trozo.ts";

interface Puesta {
  readonly texto: string;
  readonly x: number;
  readonly fin: number;
  readonly y: number;
  readonly tam: number;
}

/** Un trozo de texto con su sitio en la página, y si está escrito en letra de ancho fijo. */
export interface Pieza extends Puesta, AlMargen {
  readonly fija: boolean;
  readonly negrita?: boolean;
  readonly cursiva?: boolean;
  /** La celda de tabla en la que está, si el documento lo dice. */
  readonly celda?: number | undefined;
  /** El párrafo en el que está, si el documento lo dice. */
  readonly parrafo?: string | undefined;
  /** La letra del texto en el que está, si es de una fórmula pintada aparte. */
  readonly cuerpo?: number | undefined;
  /** La altura del renglón en el que se lee una fórmula de una página web. */
  readonly renglon?: number | undefined;
  /** Lo que ocupa, si es más que una letra. */
  readonly alto?: Alto | undefined;
  readonly esQuebrado?: boolean;
  /** Cuántas se pintaron antes que ella. */
  readonly orden?: number;
}

export const altoDe = ({ y, tam, alto }: Pieza): Alto => alto ?? { arriba: y + 0.7 * tam, abajo: y - 0.2 * tam };
export const medioDe = (pieza: Pieza): number => (altoDe(pieza).arriba + altoDe(pieza).abajo) / 2;

/** Piezas seguidas a la misma altura respecto a su renglón. */
interface Grupo {
  readonly altura: -1 | 0 | 1;
  /** Cuánto se aparta del renglón, en letras. */
  readonly desvio: number;
  readonly piezas: readonly Pieza[];
}

const HUECO_DE_EXPONENTE = 0.35;
const HUECO_TRAS_SIGNO = 0.4;
const HUECO_TRAS_LETRA = 0.2;

/** El texto de un trozo de renglón como se teclearía, con sus potencias, sus fracciones y los límites de sus sumas. */
export function escribirRenglon(pintadas: readonly Pieza[], y: number, tam: number, esEntero = true): string {
  if (pintadas.length === 1) return pulirRenglon(pintadas[0]!.texto);
  const piezas = subirLoDeArriba(pintadas);
  const grupos = agruparPorAltura(piezas, y, tam);
  if (grupos.length === 1) return pulirRenglon(juntarPiezas(piezas, tam));
  let [texto, anterior] = ["", ""];
  let fin = Infinity;
  for (let i = 0; i < grupos.length;) {
    const varios =
      escribirIsotopo(grupos, i, tam) ?? escribirLoDeDelante(grupos, i, tam) ?? escribirVarios(grupos, i, tam);
    // Delante de un exponente no hay hueco de palabra: el que haya es de la propia fórmula.
    const esExponente = varios ? DE_UNA_LETRA.test(varios.escrito) : grupos[i]!.altura !== 0;
    const primera = grupos[i]!.piezas[0]!;
    // La coma de «x^W, y» se aparta de la letra inclinada que tiene delante.
    const trasElla = CIERRA.test(primera.texto) ? HUECO_DE_INCLINADA : HUECO_DE_PALABRA;
    const hueco = esExponente ? HUECO_DE_EXPONENTE : trasElla;
    if (primera.x - fin > hueco * tam && /\S$/.test(texto)) texto += " ";
    const escrito = varios?.escrito ?? escribirUno(grupos, i, tam, texto, esEntero);
    if (grupos[i - 1]?.altura === -1 && texto.endsWith(anterior)) {
      texto = texto.slice(0, texto.length - anterior.length) + separarDeSuPotencia(anterior, escrito);
    }
    anterior = escrito;
    // «c1 1^n» es «c1» por «1^n», y no «c11^n».
    const seJuntan = grupos[i - 1]?.altura === -1 && seJuntaAlSubindice(texto, escrito);
    texto += (seJuntan || seJuntaAlExponente(texto, escrito) ? " " : "") + escrito;
    const hasta = i + (varios?.cuantos ?? 1);
    fin = varios?.llenaParentesis ? Infinity : Math.max(...grupos.slice(i, hasta).map(finDe));
    i = hasta;
  }
  return pulirRenglon(texto);
}

/** «(5; k)»: centrado, lo de abajo de un número combinatorio puede empezar antes que lo de arriba. */
function subirLoDeArriba(piezas: readonly Pieza[]): readonly Pieza[] {
  const subidas = [...piezas];
  for (const [i, abajo] of piezas.entries()) {
    const [abre, arriba, cierra] = [piezas[i - 1], piezas[i + 1], piezas[i + 2]];
    if (!arriba || !abre?.texto.endsWith("(") || !cierra?.texto.startsWith(")")) continue;
    const estaEncima = arriba.tam === abajo.tam && arriba.x < abajo.fin && arriba.y > abajo.y + 0.8 * abajo.tam;
    if (estaEncima) [subidas[i], subidas[i + 1]] = [arriba, abajo];
  }
  return subidas;
}

/** Su subíndice y su exponente, y no un quebrado, una suma ni los números de un elemento. */
const DE_UNA_LETRA = new RegExp(`^_|^[^/^${OPERADORES}][^/]*$`, "u");

interface Escritos {
  readonly escrito: string;
  readonly cuantos: number;
  readonly llenaParentesis?: boolean | undefined;
}

/** Los números que un elemento lleva delante no son los de una nota ni un quebrado: «^14_6 C», «^A_Z X». */
function escribirIsotopo(grupos: readonly Grupo[], i: number, tam: number): Escritos | null {
  const { altura } = grupos[i]!;
  const numeros = grupos.slice(i, altura !== 0 && grupos[i + 1]?.altura === -altura ? i + 2 : i + 1);
  const elemento = grupos[i + numeros.length];
  if (altura === 0 || elemento?.altura !== 0) return null;
  const [{ texto, x }] = elemento.piezas as [Pieza];
  // «16 N. del T.» y «14 C. Marx» son notas que empiezan por una abreviatura o por un nombre.
  if (i === 0 && /^\p{Lu}\p{Ll}?\. ?\p{L}/u.test(texto)) return null;
  const hueco = x - Math.max(...numeros.map(finDe));
  // Si cuelgan de un signo, «+^14_6 C», el hueco que lo sigue queda detrás de ellos.
  const cuelgan = i > 0 && !/[\p{L}\p{M}\p{N})\]}|]$/u.test(escribirPiezas(grupos[i - 1]!.piezas));
  // Dos números seguidos no son una nota, y LibreOffice aparta algo más los suyos. Las de «^A_Z X», también, sobre todo en Times.
  const sonLetras = numeros.length === 2 && numeros.every(({ piezas }) => /^\p{Lu}/u.test(piezas[0]!.texto));
  const tope = cuelgan ? HUECO_TRAS_SIGNO : numeros.length === 2 ? HUECO_TRAS_LETRA : HUECO_DE_PALABRA;
  if (hueco > tope * tam) return null;
  const [masa, protones] = numeros
    .toSorted((a, b) => b.altura - a.altura)
    .map(({ piezas }) => escribirPiezas(piezas).replace(/^[–-] ?(?=\d)/, "−"));
  // En Times, entre las dos letras de «Th» puede haber un espacio, y en «^14_6 C y ^16_8 O» hay dos palabras.
  const simbolos = protones ? [texto, texto.replace(/^(\p{Lu}) (?=\p{Ll})/u, "$1")] : [texto];
  const escritos = simbolos.map((simbolo) => numerosDeIsotopo(simbolo, masa!, protones));
  const escrito = altura === -1 && !protones ? "" : escritos.find(Boolean);
  if (escrito) return { escrito: (hueco > HUECO_DE_PALABRA * tam ? " " : "") + escrito, cuantos: numeros.length };
  // Los de un elemento cualquiera van pegados a él, lejos de lo de antes y uno justo encima del otro; o colgados del signo que
  // tiene delante, «→^A_Z X», que no lleva nada.
  const bordes = numeros.map((uno) => [uno.piezas[0]!.x, finDe(uno)] as const);
  const aparte = i === 0 ? Infinity : Math.min(...bordes.map(([desde]) => desde)) - finDe(grupos[i - 1]!);
  const trasSigno = i > 0 && /[+−=→⟶]$/.test(escribirPiezas(grupos[i - 1]!.piezas));
  const deUnSigno = trasSigno && aparte > -0.1 * tam && /\p{L}/u.test(masa! + protones);
  // Una letra inclinada aparta algo los suyos: «P_1^(12) x».
  const trasLetra = i > 0 && /\p{L}$/u.test(escribirPiezas(grupos[i - 1]!.piezas));
  const vanDelante =
    protones &&
    /^\p{L}/u.test(texto) &&
    (deUnSigno || (hueco < (sonLetras ? HUECO_TRAS_LETRA : 0.1) * tam && aparte > (trasLetra ? 0.2 : 0.15) * tam)) &&
    [0, 1].some((lado) => Math.abs(bordes[0]![lado]! - bordes[1]![lado]!) < 0.1 * tam) &&
    numeros.every(({ piezas }) => letraDe(piezas) < PEQUENA * tam);
  const separado = deUnSigno ? " " : "";
  return vanDelante ? { escrito: `${separado}^${agrupar(masa!)}_${agrupar(protones)} `, cuantos: 2 } : null;
}

/** Lo que va en pequeño y pegado a la letra que lo sigue puede ser de ella. */
function escribirLoDeDelante(grupos: readonly Grupo[], i: number, tam: number): Escritos | null {
  const [anterior, { altura, piezas }, letra, ...detras] = [grupos[i - 1], grupos[i]!, ...grupos.slice(i + 1, i + 4)];
  if (altura === 0 || letra?.altura !== 0 || letra.piezas[0]!.x - finDe(grupos[i]!) > 0.1 * tam) return null;
  const escrito = escribirDeDelante({
    escrito: escribirPiezas(piezas),
    estaArriba: altura === 1,
    esPequeno: letraDe(piezas) <= PEQUENA * tam,
    anterior: anterior?.piezas.at(-1)!.texto,
    trasSuma: acabaEnSuma(anterior),
    hueco: anterior ? (piezas[0]!.x - finDe(anterior)) / tam : Infinity,
    letra: letra.piezas[0]!.texto,
    llevaSubindice: detras[0]?.altura === -1,
    llevaCarga: detras.some((suyo) => suyo.altura === 1 && /^[+−]/.test(suyo.piezas[0]!.texto)),
  });
  return escrito === null ? null : { escrito, cuantos: 1 };
}

/** Los extremos de una suma y los quebrados son varios grupos, y no se escriben en el orden en que llegan. */
function escribirVarios(grupos: readonly Grupo[], i: number, tam: number): Escritos | null {
  const [grupo, siguiente, tercero] = grupos.slice(i, i + 3);
  if (!grupo || !siguiente || grupo.altura !== 1) return null;
  const escritos = [grupo, siguiente].map(({ piezas }) => escribirPiezas(piezas));
  const [arriba, abajo] = escritos.map(agrupar);
  // «3½» puede ir con un número a cada lado de su raya.
  const enDiagonal = grupos.slice(i, i + 3).flatMap(({ piezas }) => piezas.map(({ texto }) => texto.trim()));
  if (tercero?.altura === -1 && /^\d+[/⁄]\d+$/.test(enDiagonal.join(""))) {
    return { escrito: ` ${enDiagonal.join("").replace("⁄", "/")}`, cuantos: 3 };
  }
  // Y sólo el de encima en pequeño, si su raya es la de un quebrado; o los dos, y entonces el de debajo no baja: «n/2».
  const divideEnPequeno = siguiente.piezas[0]!.texto === "/" && (siguiente.piezas[1]?.tam ?? tam) < PEQUENA * tam;
  if ((/^\d+$/.test(escritos[0]!) && /^⁄\d/.test(escritos[1]!)) || divideEnPequeno) {
    const vaAparte = /[\p{L}\p{N}]$/u.test(grupos[i - 1]?.piezas.at(-1)?.texto ?? "");
    return { escrito: (vaAparte ? " " : "") + escritos[0]!, cuantos: 1 };
  }
  if (llenanParentesis(grupos, i, tam)) return { escrito: escritos.join("; "), cuantos: 2, llenaParentesis: true };
  const tieneLosDos = siguiente.altura === -1 && (acabaEnSuma(grupos[i - 1]) || acabaEnUnion(grupos[i - 1]));
  if (tieneLosDos) return { escrito: `_${abajo}^${arriba}`, cuantos: 2 };
  if (esFraccion(grupos[i - 1], grupo, siguiente, tam)) {
    // Dos relaciones, una encima de otra, no se dividen: son las condiciones de un sistema.
    const sonDosRelaciones = escritos.every((uno) => /[=≠<>≤≥∈⇒⟹]/.test(uno));
    // «= (v -» «u) / t» es lo que no cabía en la celda de una tabla.
    if (/\([^()]*$/.test(escritos[0]!)) return { escrito: ` ${escritos.join(" ")}`, cuantos: 2 };
    return { escrito: sonDosRelaciones ? escritos.join("; ") : escritos.map(agruparEnQuebrado).join("/"), cuantos: 2 };
  }
  // «v₀²» llega con su exponente delante.
  if (siguiente.altura === -1 && i > 0 && sePisan(grupo, siguiente, 0)) {
    const exponente = escribirPiezas(grupo.piezas);
    const suyo = /^[◦∘°†*′]+$/.test(exponente) ? exponente.replace(/[◦∘]/, "°") : `^${arriba}`;
    const base = escribirPiezas(grupos[i - 1]!.piezas);
    return { escrito: escribirSubindice(base, escribirDebajo(siguiente.piezas), suyo) + suyo, cuantos: 2 };
  }
  if (!OPERADOR.test(siguiente.piezas[0]!.texto) || !sePisan(siguiente, grupo, 0)) return null;
  const suma = juntarPiezas(siguiente.piezas, tam);
  if (tercero?.altura !== -1) return { escrito: `${suma}^${arriba}`, cuantos: 2 };
  return { escrito: `${suma}_${escribirExtremo(tercero.piezas)}^${arriba}`, cuantos: 3 };
}

const PAREJAS: Readonly<Record<string, string>> = { "(": ")", "[": "]", "|": "|", "∣": "∣" };

/** Un número combinatorio o una matriz en medio de una frase van en pequeño, o entre unos paréntesis algo más altos que lo suyo. */
function llenanParentesis(grupos: readonly Grupo[], i: number, tam: number): boolean {
  const [arriba, abajo, detras] = grupos.slice(i, i + 3);
  const abre = grupos[i - 1]?.piezas.at(-1)?.texto.trimEnd().slice(-1) ?? "";
  const cierra = PAREJAS[abre];
  if (!cierra || abajo?.altura !== -1 || !detras?.piezas[0]!.texto.trimStart().startsWith(cierra)) return false;
  // «[x]_0^1» lleva lo suyo fuera; y entre corchetes o barras sólo hay matrices.
  const tieneColumnas = [arriba!, abajo].every(({ piezas }) => /\S \S/.test(escribirPiezas(piezas)));
  const cabe = letraDe(arriba!.piezas) < PEQUENA * tam || grupos[i - 1]!.piezas.at(-1)!.alto !== undefined;
  return cabe && sePisan(arriba!, abajo, tam) && (abre === "(" || tieneColumnas);
}

/** Debajo de una suma pueden ir dos renglones: «0≤i≤m, 0<j<n». */
function escribirExtremo(piezas: readonly Pieza[]): string {
  const segundo = piezas.findIndex(({ y, tam }, i) => i > 0 && y < piezas[i - 1]!.y - 0.7 * tam);
  const renglones = segundo === -1 ? [piezas] : [piezas.slice(0, segundo), piezas.slice(segundo)];
  return agrupar(renglones.map(escribirPiezas).join(", "));
}

/** Un subíndice que lleva el suyo, «x_(n_k)», no es el de dos letras: «x_(nk)». */
function escribirDebajo(piezas: readonly Pieza[]): string {
  const grande = PEQUENA * letraDe(piezas);
  const partes: Pieza[][] = [];
  for (const [i, pieza] of piezas.entries()) {
    const sigue = i > 0 && pieza.tam < grande === piezas[i - 1]!.tam < grande;
    if (sigue) partes.at(-1)!.push(pieza);
    else partes.push([pieza]);
  }
  const cuelga = ([primera]: Pieza[], i: number) =>
    primera!.tam >= grande || (i > 0 && primera!.y < partes[i - 1]![0]!.y);
  if (partes.length < 2 || !partes.every(cuelga)) return escribirPiezas(piezas);
  return partes
    .map((parte) => (parte[0]!.tam < grande ? `_${agrupar(escribirPiezas(parte))}` : escribirPiezas(parte)))
    .join("");
}

function escribirUno(grupos: readonly Grupo[], i: number, tam: number, antes: string, esEntero: boolean): string {
  const { altura, piezas } = grupos[i]!;
  const anterior = grupos[i - 1];
  if (altura === 0) return juntarPiezas(piezas, tam);
  const escrito = escribirPiezas(piezas);
  const esConjugado = () => TRAS_UNA_CUENTA.test(antes) || multiplicaria(grupos.slice(i - 1, i + 2), tam);
  if (altura > 0 && escrito === "∗" && esConjugado()) return "^∗";
  if (tieneExtremos(grupos, i) || (anterior?.altura === 0 && sePisan(anterior, grupos[i]!, tam))) {
    return tildeDe(escrito) || (altura < 0 ? `_${escribirExtremo(piezas)}` : `^${agrupar(escrito)}`);
  }
  if (altura < 0) return escribirBajado(antes, escribirDebajo(piezas));
  // Un número combinatorio tan grande como su renglón no es de un exponente: lo que va delante es el final de una fila que baja.
  if (piezas.some((una) => una.tam > PEQUENA * tam && COMBINATORIO.test(una.texto))) return escrito;
  // Una nota al pie empieza por el número con que se la llama; una raíz, por su índice, y «½» puede ser «1» con una barra detrás.
  const esIndice = /^[√/⁄]/.test(grupos[i + 1]?.piezas[0]!.texto ?? "");
  const esDeNota = /^(?:\d{1,3}|\p{Ll}|[ivx]{2,5}|[IVX]{1,5})$/u.test(escrito);
  if (esEntero && !esIndice && antes === "" && esDeNota) return `[${escrito}] `;
  // Varias pueden ir seguidas, cada una con su dirección.
  if (esDeNota && /^https?:/.test(grupos[i + 1]?.piezas[0]!.texto ?? "")) return ` [${escrito}] `;
  // Detrás de un subíndice no hay llamadas: «x_ij^2».
  if (anterior?.altura === -1 && /^\d+$/.test(escrito)) return `^${escrito}`;
  // En «p_i e^x» la base es «e», y no «pie»; y ninguna abreviatura lleva un subíndice, como «e^(t_i)».
  const llevaSubindice = /^\p{L}/u.test(escrito) && piezas.some(({ tam }) => tam < PEQUENA * letraDe(piezas));
  const trasSubindice = grupos[i - 2]?.altura === -1 && anterior?.altura === 0;
  const base = trasSubindice ? antes.slice(antes.lastIndexOf(escribirPiezas(anterior.piezas))) : antes;
  const elevado = escribirElevado(llevaSubindice ? base.slice(-1) : base, escrito);
  return llevaSubindice && elevado === escrito && /\p{L}$/u.test(base) ? `^(${escrito})` : elevado;
}

const COMBINATORIO = /(?<!\p{L})C\([^()]+, [^()]+\)/u;

/** El asterisco de «Y[n − k]» o de «(a + b)» dice que es otro número, y no llama a una nota, como el de «Ana Gil (UNAM)». */
const TRAS_UNA_CUENTA =
  /(?:\[(?=[^[\]]*[−+_^])[^[\]]*\]|\((?=[^()]*[−+_^])[^()]*\)|\{(?=[^{}]*[−+_^])[^{}]*\})$(?<!\p{L}{3}[^[({]*)/u;

/** Pegado a lo que lleva detrás, el asterisco de «μ^∗(y + 1)» parecería el de un producto. */
const multiplicaria = ([base, asterisco, detras]: readonly Grupo[], tam: number): boolean =>
  detras?.altura === 0 &&
  /(?:(?<!\p{L})\p{L}\p{M}?|[)\]])$/u.test(base!.piezas.at(-1)!.texto.trim()) &&
  /^[\p{L}\p{N}([{]/u.test(detras.piezas[0]!.texto) &&
  detras.piezas[0]!.x - finDe(asterisco!) < HUECO_DE_PALABRA * tam;

const CON_SUELTOS = /[´`¨˜ˆ¸ˇ˘]/;

/** Los puntos que en un índice llenan el renglón se quedan en cuatro. */
function pulirRenglon(texto: string): string {
  const conAcentos = CON_SUELTOS.test(texto) ? componerAcentos(texto) : texto;
  const sinGuia = tienePuntosDeGuia(conAcentos) ? conAcentos.replace(/(?:\s*\.){5,}/g, " .... ") : conAcentos;
  const sinHuecos = sinGuia.replace(LETRAS_SUELTAS, (letras) => letras.replaceAll(" ", ""));
  return (
    contarCombinaciones(sinHuecos)
      .replace(/\/ ?∈|∈\//g, "∉")
      .replaceAll("˚A", "Å")
      .replace(/([ıȷ])([\u0301\u0302\u0304])/g, (_, letra, tilde) => `${letra === "ı" ? "i" : "j"}${tilde}`.normalize())
      .replaceAll("ˊı", "í") // el acento de las fórmulas de una página web es otro signo
      .replace(/(?<!\p{L})(?:lım|mın|ınf)(?!\p{L})/gu, (limite) => limite.replace("ı", "í"))
      .replace(/↦(?:−?→|⟶)/g, "↦")
      .replaceAll("⨛", "∫\u0305")
      .replaceAll("⨜", "∫\u0332")
      // La «A» de LATEX sube, y la «E» de XELATEX está del revés: ni una potencia, ni varias palabras.
      .replace(/L\^A ?T/g, "LAT")
      .replace(/\bX ?E ?(?=(?:LA)?TEX(?!\p{Lu}))/gu, "XE")
      .replace(/(?<=[([{]) (?=[∑∏∐⋃⋂^]|\p{L}\p{M})/gu, "")
      .replace(/\s+/g, " ")
      .trim()
  );
}

/** En un renglón chino o japonés muy estirado, cada letra parece una palabra: «这 在 第». */
const LETRAS_SUELTAS = /(?:[\u3001-\u30ff\u4e00-\u9fff] ){3,}/g;

/** Los que llevan la vista del título de un índice a su página. */
export const tienePuntosDeGuia = (texto: string): boolean => texto.includes(".....") || texto.includes(". . . . .");

/** Los exponentes de un exponente ya no pueden ser más pequeños que él: con letra de 14 puntos, miden 8. */
export const LA_MENOR = 8.1;

function agruparPorAltura(piezas: readonly Pieza[], y: number, tam: number): Grupo[] {
  const grupos: Grupo[] = [];
  let abiertas: Pieza[] = [];
  let abierta: Grupo["altura"] = 0;
  const llevaFormulas = piezas.some(({ cuerpo }) => cuerpo !== undefined);
  for (const [i, pieza] of piezas.entries()) {
    const desvio = (pieza.y - y) / tam;
    // En «e^(−λ_n^2 t)», la «n» llega detrás del «2», y es de la «λ».
    const letra = abiertas.findLast((otra) => pieza.tam < PEQUENA * otra.tam);
    // Una página web redondea el sitio de su frase, que al lado de una fórmula es pequeña y parecería un subíndice.
    const esDeLaFrase = llevaFormulas && pieza.cuerpo === undefined && Math.abs(desvio) < 0.1;
    // Las siglas pequeñas con que empieza una nota no son del número que la llama: «² DOT, 162».
    const empiezaUnaNota =
      i === 1 && pieza.y === y && /^\d{1,3}$/.test(piezas[0]!.texto) && /^\p{Lu}{2}/u.test(pieza.texto);
    const altura: Grupo["altura"] =
      esDeLaFrase || empiezaUnaNota || bajaEnSuNombre(piezas, i)
        ? 0
        : alturaDe(pieza, [piezas[i - 1], letra], abierta, desvio, tam);
    // El cuadrado de un paréntesis y el extremo de la suma que le sigue están a la misma altura.
    const vaAparte = altura === 1 && !vanSeguidas(piezas[i - 1], pieza) && acabaSobreUnaSuma(piezas, i);
    if (altura !== abierta || abiertas.length === 0 || vaAparte) {
      abiertas = [];
      abierta = altura;
      grupos.push({ altura, desvio, piezas: abiertas });
    }
    abiertas.push(pieza);
  }
  return grupos;
}

/**
 * «TEX», «𝒜ℳ𝒮» y otros nombres bajan una de sus letras, tan grande como las demás y pegada a ellas: un subíndice deja algo de
 * hueco detrás.
 */
function bajaEnSuNombre(piezas: readonly Pieza[], i: number): boolean {
  const [anterior, { texto, x, fin, tam }, siguiente] = [piezas[i - 1], piezas[i]!, piezas[i + 1]];
  return (
    /^\p{Lu}$/u.test(texto) &&
    anterior?.tam === tam &&
    siguiente?.tam === tam &&
    /\p{Lu}$/u.test(anterior.texto) &&
    /^\p{Lu}/u.test(siguiente.texto) &&
    Math.max(Math.abs(x - anterior.fin), Math.abs(siguiente.x - fin)) < 0.02 * tam
  );
}

/** Si va en el renglón, por encima o por debajo; lo que sigue a un exponente o a un subíndice abierto puede ser de él. */
function alturaDe(
  pieza: Pieza,
  [anterior, letra]: readonly (Pieza | undefined)[],
  abierta: Grupo["altura"],
  desvio: number,
  tam: number,
): Grupo["altura"] {
  // El asterisco de un programa va más bajo que sus letras, y no cuelga de ninguna.
  if (pieza.fija && desvio < 0 && pieza.texto.startsWith("*")) return 0;
  // Una suma pequeña es de un exponente.
  const puedeCrecer = OPERADOR.test(pieza.texto) || (CRECE.test(pieza.texto) && Math.abs(desvio) > 0.72);
  // Con las letras de Latin Modern, la de un exponente mide lo mismo que las demás, pero su medio está más arriba.
  const medio = pieza.alto ? (pieza.alto.arriba + pieza.alto.abajo) / 2 - pieza.y : ALTURA_DEL_MEDIO * tam;
  const estaSubida = desvio + medio / tam > ALTURA_DEL_MEDIO + 0.2;
  if (puedeCrecer && pieza.tam > 0.8 * tam && !estaSubida) return 0;
  if (abierta !== 0 && (vanSeguidas(anterior, pieza) || esDeLaPequena(letra, pieza))) return abierta;
  const esPequena = pieza.tam < 0.9 * tam;
  // Debajo de una raíz, el cuadrado de una letra casi no sube.
  const esDeUnaLetra = /^\d\s*$/.test(pieza.texto) && /(?<!\p{L})\p{L}$/u.test(anterior?.texto ?? "");
  // En una página web, que redondea su sitio, sube aún menos, y también el de «10¹⁰» en un quebrado.
  const esDeLaWeb = pieza.cuerpo !== undefined && tam <= LA_MENOR;
  const enLaMenor = esDeLaWeb ? [0.2, 0.2] : [0.25, 0.2];
  const dePequena = esDeLaWeb ? [0.18, 0.14] : [0.22, 0.14];
  const [sube, subeEnUnaLetra] = (esPequena ? dePequena : tam > LA_MENOR ? [0.3, 0.3] : enLaMenor) as [number, number];
  if (desvio > (esDeUnaLetra ? subeEnUnaLetra : sube)) return 1;
  // En la letra más pequeña, el subíndice mide lo mismo y baja menos; pero el acento de «Á» también está más alto que ella.
  const esDeLaMenor =
    tam <= 1.25 * LA_MENOR && /[\p{Lu}\p{Ll}\p{N}]$/u.test(anterior?.texto ?? "") && /^[\p{L}\p{N}]/u.test(pieza.texto);
  // Y en la mínima, casi nada; pero también la «E» de «TEX».
  const baja = tam <= LA_MINIMA && /^[\p{Ll}\p{N}]{1,2}\s*$/u.test(pieza.texto) ? -0.08 : -0.23;
  if (desvio < (esPequena ? -0.06 : esDeLaMenor ? baja : -0.3)) return -1;
  // El subíndice de un exponente puede quedar a la altura del renglón: «e^(z_i)».
  return abierta === 1 && pieza.tam < PEQUENA * tam && sigueA(anterior, pieza) ? 1 : 0;
}

/** El subíndice de un exponente casi llega al renglón, «e^(αu)», y el exponente de un subíndice puede pasarlo: «Z_(p^e)». */
const esDeLaPequena = (anterior: Pieza | undefined, { x, tam, y }: Pieza): boolean =>
  anterior !== undefined &&
  tam < PEQUENA * anterior.tam &&
  Math.abs(y - anterior.y) < 0.6 * anterior.tam &&
  x - anterior.fin < HUECO_DE_PALABRA * tam;

const sigueA = (anterior: Pieza | undefined, { x, tam }: Pieza): boolean =>
  anterior !== undefined && tam < 1.1 * anterior.tam && Math.abs(x - anterior.fin) < HUECO_DE_PALABRA * tam;

/** Los signos de Palatino son algo más grandes que sus letras. */
const vanSeguidas = (una: Pieza | undefined, otra: Pieza | undefined): boolean =>
  una !== undefined &&
  una.y === otra?.y &&
  Math.abs(una.tam - otra.tam) < 0.06 * una.tam &&
  otra.x - una.fin < 0.15 * una.tam;

/** Si lo que empieza aquí es el extremo de la suma que viene detrás: «n» o «n−1». */
function acabaSobreUnaSuma(piezas: readonly Pieza[], desde: number): boolean {
  let ultima = desde;
  while (vanSeguidas(piezas[ultima], piezas[ultima + 1])) ultima += 1;
  const siguiente = piezas[ultima + 1];
  return siguiente !== undefined && OPERADOR.test(siguiente.texto) && siguiente.x < piezas[ultima]!.fin;
}

const acabaEnSuma = (grupo: Grupo | undefined) => OPERADOR.test(grupo?.piezas.at(-1)?.texto.slice(-1) ?? "");

/** Hay quien escribe «∪_(i=1)^n» con la de dos conjuntos, que no crece. */
const acabaEnUnion = (grupo: Grupo | undefined) => /[∪∩∧∨⊕⊗×]$/.test(grupo?.piezas.at(-1)?.texto ?? "");

/** Los de una integral van a su derecha: «∫_0^1». */
const tieneExtremos = (grupos: readonly Grupo[], i: number) =>
  acabaEnSuma(grupos[i - 1]) || (acabaEnSuma(grupos[i - 2]) && grupos[i - 1]!.altura !== 0);

const finDe = ({ piezas }: Grupo) => Math.max(...piezas.map(({ fin }) => fin));

/** Que uno está encima o debajo del otro, y no a continuación. */
const sePisan = (uno: Grupo, otro: Grupo, tam: number) =>
  otro.piezas[0]!.x < finDe(uno) - 0.25 * tam && uno.piezas[0]!.x < finDe(otro);

/** El «4/4» de una canción son dos cifras que se tocan, y la de debajo casi no baja del renglón. */
const esCompas = (arriba: Grupo, abajo: Grupo): boolean =>
  [arriba, abajo].every(({ piezas }) => /^\d{1,2}$/.test(escribirPiezas(piezas))) &&
  Math.abs(arriba.piezas[0]!.x + finDe(arriba) - abajo.piezas[0]!.x - finDe(abajo)) < 0.1 * abajo.piezas[0]!.tam &&
  arriba.piezas[0]!.y - abajo.piezas[0]!.y < 0.85 * abajo.piezas[0]!.tam;

/** Un número encima de otro, separados de lo de antes; el subíndice y el exponente de una letra van pegados a ella. */
function esFraccion(anterior: Grupo | undefined, arriba: Grupo, abajo: Grupo, tam: number): boolean {
  if (acabaEnSuma(anterior) || /^[′*†]+$/.test(escribirPiezas(arriba.piezas))) return false;
  const baja = esCompas(arriba, abajo) ? 0.06 : 0.28;
  if (arriba.altura !== 1 || abajo.altura !== -1 || arriba.desvio < 0.3 || abajo.desvio > -baja) return false;
  if (!sePisan(arriba, abajo, tam) && finDe(arriba) - abajo.piezas[0]!.x < 0.1 * tam) return false;
  if (!anterior) return true;
  const [xDeArriba, xDeAbajo] = [arriba.piezas[0]!.x, abajo.piezas[0]!.x];
  const hueco = Math.min(xDeArriba, xDeAbajo) - finDe(anterior);
  const loDeAntes = escribirPiezas(anterior.piezas);
  // Los de un corchete se apartan algo más, y los de una letra inclinada, que empiezan a la vez, también: la «V», la que más.
  const sonLetras = [arriba, abajo].every(({ piezas }) => /^\p{L}/u.test(piezas[0]!.texto));
  const vanConSuLetra = /\p{L}$/u.test(loDeAntes) && Math.abs(xDeArriba - xDeAbajo) < (sonLetras ? 0.2 : 0.1) * tam;
  const seApartan = loDeAntes.endsWith("]") || (vanConSuLetra && /[VWY]$/.test(loDeAntes));
  return (
    hueco > (seApartan ? 0.3 : vanConSuLetra ? 0.2 : 0.08) * tam || !/[\p{L}\p{M}\p{N})\]}|‖∣∥⟩〉]$/u.test(loDeAntes)
  );
}

/** Las que no se escriben en una fórmula, que sí lleva funciones: «sinh», «arctan», «diag». */
export const PALABRA =
  /(?<!\p{L})(?!(?:arc(?:tan|tg|cos|sin|sen)|(?:tan|cos|sin|sen|cot)h|diag|grad|rank|sign)(?!\p{L}))\p{L}{4}/u;
export const FRASE = new RegExp(`${PALABRA.source}|\\p{Lu}\\p{Ll}+ \\p{Ll}`, "u");
/** «6,00», «−48.000 €», «75 %»: lo que lleva al lado el nombre de una partida. */
export const IMPORTE = /^[−–(-]?\d[\d.,]*\)?(?: ?[€%])?$/;

/** El que va en el margen: «(3)», «(2.5)», «(A.1)». */
export const NUMERO_DE_FORMULA = /^\((?:\p{Lu}\.)?\d+(?:\.\d+)*\)\s*$/u;

export const OPERADOR = new RegExp(`^[${OPERADORES}]$`, "u");

/** Las puntas, el pico y las rayas de una llave tumbada: «︸︷︷︸» va debajo de una fórmula, y «︷︸︸︷», encima. */
export const TUMBADA = /^(?:[︷︸⏞⏟⎴⎵\s]|ˉ{2,})+$/;

/** El que llama a una nota, y luego la empieza. */
const LLAMADA = /^[*∗†‡§¶]+\s*$/;

/** Los signos que crecen, la tilde suelta de una «É» y el asterisco de una nota no suelen estar a la altura de su renglón. */
const estaASuAltura = ({ texto, y }: Pieza, otra: Pieza): boolean =>
  !CRECE.test(texto) && !ACENTO.test(texto) && !(LLAMADA.test(texto) && Math.abs(y - otra.y) > 0.05 * otra.tam);

/** De dos piezas, la que marca la altura del renglón: la de letra más grande. */
export const mandaSobre = (pieza: Pieza, otra: Pieza): boolean =>
  estaASuAltura(otra, pieza) ? pieza.tam > 1.1 * otra.tam && !CRECE.test(pieza.texto) : estaASuAltura(pieza, otra);

/** Las letras de un exponente, un subíndice o un extremo son así de pequeñas, al lado de las demás de su fórmula. */
export const PEQUENA = 0.86;

/** La mayor de una fórmula, sin contar la de los paréntesis que la rodean. */
export function letraDe(piezas: readonly Puesta[]): number {
  const letras = piezas.filter(({ texto }) => !CRECE.test(texto));
  return Math.max(...(letras.length > 0 ? letras : piezas).map(({ tam }) => tam));
}

/** Las piezas de una fórmula como se escriben, aunque se pintaran en otro orden: tras cada letra, su exponente y su subíndice. */
export function enFila<T extends Puesta>(piezas: readonly T[]): readonly T[] {
  const grande = PEQUENA * letraDe(piezas);
  const fila: T[] = [];
  let [arriba, abajo]: [T[], T[]] = [[], []];
  let y: number | undefined;
  // En química, el subíndice va delante de la carga; el de una «T» inclinada, «T_ijk^n», sólo empieza antes que su exponente.
  const vaDelante = (subindice: T, carga: T) => subindice.x < carga.x - 0.1 * grande;
  const enOrden = () => {
    const [[carga], deUnaLetra] = [arriba, /(?<!\p{L})\p{L}$/u.test(fila.at(-1)?.texto ?? "")];
    const suyos = deUnaLetra ? abajo : abajo.slice(0, 1);
    return carga && suyos.every((subindice) => vaDelante(subindice, carga))
      ? [...abajo, ...arriba]
      : [...arriba, ...abajo];
  };
  // El acento de una letra se pinta antes que ella, aunque no empiece donde ella.
  const sitios = new Map(
    piezas.map((pieza, i) => {
      const letra = piezas[i + 1];
      const estaEncima = letra && letra.x < pieza.fin && letra.fin > pieza.x;
      const esSuAcento = estaEncima && (ACENTO.test(pieza.texto) || (pieza.texto === "→" && pieza.y > letra.y + 1));
      return [pieza, esSuAcento ? Math.min(pieza.x, letra.x) - 0.01 : pieza.x];
    }),
  );
  for (const pieza of piezas.toSorted((a, b) => sitios.get(a)! - sitios.get(b)!)) {
    const [deArriba, deAbajo] = [arriba.at(-1), abajo.at(-1)].map((ultima) =>
      ultima && pieza.tam < PEQUENA * ultima.tam && Math.abs(pieza.x - ultima.fin) < 0.1 * ultima.tam
        ? Math.abs(pieza.y - ultima.y)
        : Infinity,
    ) as [number, number];
    if (pieza.tam > grande) {
      fila.push(...enOrden(), pieza);
      [arriba, abajo, y] = [[], [], pieza.y];
    } else if (deAbajo < deArriba) {
      // La prima de «q_(i′j′)» llega tan arriba como la «q», y el «1» de «N_A^(α_1)» es de la «α».
      abajo.push(pieza);
    } else if (pieza.y > (y ?? piezas[0]!.y - 1)) arriba.push(pieza);
    else abajo.push(pieza);
  }
  return [...fila, ...enOrden()];
}

/** Lo pequeño va con lo que tiene al lado; si no tiene nada, como una fila de quebrados, es otro renglón. */
const LEJOS = 0.95;

/** Las que van a la misma altura, cada una con sus exponentes y sus subíndices. */
export function enRenglones(piezas: readonly Pieza[]): readonly (readonly Pieza[])[] {
  const grande = letraDe(piezas);
  const esGrande = ({ tam }: Pieza) => tam > PEQUENA * grande;
  const lejos = (una: Pieza, otra: Pieza) => Math.abs(una.y + 0.25 * una.tam - otra.y - 0.25 * otra.tam);
  const renglones: Pieza[][] = [];
  for (const pieza of piezas.toSorted((a, b) => Number(esGrande(b)) - Number(esGrande(a)) || b.y - a.y)) {
    const [cercano] = renglones.toSorted(([a], [b]) => lejos(a!, pieza) - lejos(b!, pieza));
    if (cercano && lejos(cercano[0]!, pieza) < (esGrande(pieza) ? 0.7 : LEJOS) * grande) cercano.push(pieza);
    else renglones.push([pieza]);
  }
  return renglones.toSorted(([a], [b]) => b!.y - a!.y).map(enFila);
}

/** Un exponente o un numerador son otro renglón, con sus propios exponentes. */
export function escribirPiezas(piezas: readonly Pieza[]): string {
  const { y, tam } = piezas.reduce((manda, pieza) => (mandaSobre(pieza, manda) ? pieza : manda));
  return escribirRenglon(piezas, y, tam, false);
}
