import {
  agrupar,
  agruparEnQuebrado,
  escribirBajado,
  escribirElevado,
  escribirSubindice,
  seJuntaAlExponente,
  seJuntaAlSubindice,
  separarDeSuPotencia,
  tildeDe,
} from "../../exponentes.ts";
import { numerosDeIsotopo } from "../../isotopos.ts";
import { OPERADORES } from "../signos/signosAltos.ts";
import { acabaEnSuma, acabaEnUnion, agruparPorAltura, finDe, type Grupo, sePisan, tieneExtremos } from "./grupos.ts";
import { escribirDeDelante } from "./indicesDeDelante.ts";
import { CIERRA, HUECO_DE_INCLINADA, HUECO_DE_PALABRA, juntarPiezas } from "./juntarPiezas.ts";
import { letraDe, mandaSobre, OPERADOR, PEQUENA, type Pieza } from "./pieza.ts";
import { pulirRenglon } from "./pulirRenglon.ts";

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
    if (grupos[i]!.piezas[0]!.x - fin > huecoDelante(grupos[i]!, varios) * tam && /\S$/.test(texto)) texto += " ";
    const escrito = varios?.escrito ?? escribirUno(grupos, i, tam, texto, esEntero);
    const trasSubindice = grupos[i - 1]?.altura === -1;
    if (trasSubindice && texto.endsWith(anterior)) {
      texto = texto.slice(0, texto.length - anterior.length) + separarDeSuPotencia(anterior, escrito);
    }
    anterior = escrito;
    // «c1 1^n» es «c1» por «1^n», y no «c11^n».
    const seJuntan = trasSubindice && seJuntaAlSubindice(texto, escrito);
    texto += (seJuntan || seJuntaAlExponente(texto, escrito) ? " " : "") + escrito;
    const hasta = i + (varios?.cuantos ?? 1);
    fin = varios?.llenaParentesis ? Infinity : Math.max(...grupos.slice(i, hasta).map(finDe));
    i = hasta;
  }
  return pulirRenglon(texto);
}

/** Un exponente o un numerador son otro renglón, con sus propios exponentes. */
export function escribirPiezas(piezas: readonly Pieza[]): string {
  const { y, tam } = piezas.reduce((manda, pieza) => (mandaSobre(pieza, manda) ? pieza : manda));
  return escribirRenglon(piezas, y, tam, false);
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

/** Lo que se lee de varios grupos a la vez. */
interface Escritos {
  readonly escrito: string;
  readonly cuantos: number;
  readonly llenaParentesis?: boolean;
}

/** Su subíndice y su exponente, y no un quebrado, una suma ni los números de un elemento. */
const DE_UNA_LETRA = new RegExp(`^_|^[^/^${OPERADORES}][^/]*$`, "u");
const HUECO_DE_EXPONENTE = 0.35;

/** Lo que tiene que apartarse un grupo de lo de antes para que los separe un espacio, en letras. */
function huecoDelante({ altura, piezas }: Grupo, varios: Escritos | null): number {
  // Delante de un exponente no hay hueco de palabra: el que haya es de la propia fórmula.
  const esExponente = varios ? DE_UNA_LETRA.test(varios.escrito) : altura !== 0;
  if (esExponente) return HUECO_DE_EXPONENTE;
  // La coma de «x^W, y» se aparta de la letra inclinada que tiene delante.
  return CIERRA.test(piezas[0]!.texto) ? HUECO_DE_INCLINADA : HUECO_DE_PALABRA;
}

const HUECO_TRAS_SIGNO = 0.4;
const HUECO_TRAS_LETRA = 0.2;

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
  const anterior = grupos[i - 1];
  const loDeAntes = anterior ? escribirPiezas(anterior.piezas) : "";
  // Si cuelgan de un signo, «+^14_6 C», el hueco que lo sigue queda detrás de ellos.
  const cuelgan = anterior && !/[\p{L}\p{M}\p{N})\]}|]$/u.test(loDeAntes);
  // Dos números seguidos no son una nota, y LibreOffice aparta algo más los suyos.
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
  if (!protones || !/^\p{L}/u.test(texto) || !estanApilados(numeros, tam)) return null;
  const delante = anterior ? Math.min(...numeros.map(({ piezas }) => piezas[0]!.x)) - finDe(anterior) : Infinity;
  // Los de «→^A_Z X» cuelgan del signo que tienen delante, que no lleva nada.
  const deUnSigno = /[+−=→⟶]$/.test(loDeAntes) && delante > -0.1 * tam && /\p{L}/u.test(masa! + protones);
  if (!deUnSigno && !sonDeLoSiguiente(numeros, loDeAntes, { delante, detras: hueco }, tam)) return null;
  return { escrito: `${deUnSigno ? " " : ""}^${agrupar(masa!)}_${agrupar(protones)} `, cuantos: 2 };
}

/** En pequeño, y uno justo encima del otro. */
function estanApilados(numeros: readonly Grupo[], tam: number): boolean {
  const bordes = numeros.map((uno) => [uno.piezas[0]!.x, finDe(uno)] as const);
  return (
    [0, 1].some((lado) => Math.abs(bordes[0]![lado]! - bordes[1]![lado]!) < 0.1 * tam) &&
    numeros.every(({ piezas }) => letraDe(piezas) < PEQUENA * tam)
  );
}

/** Los de un elemento cualquiera van pegados a él y lejos de lo de antes. */
function sonDeLoSiguiente(
  numeros: readonly Grupo[],
  loDeAntes: string,
  hueco: { readonly delante: number; readonly detras: number },
  tam: number,
): boolean {
  // Las letras de «^A_Z X» se apartan algo más de la suya, sobre todo en Times.
  const sonLetras = numeros.every(({ piezas }) => /^\p{Lu}/u.test(piezas[0]!.texto));
  // Una letra inclinada aparta algo los suyos: «P_1^(12) x».
  const trasLetra = /\p{L}$/u.test(loDeAntes);
  return hueco.detras < (sonLetras ? HUECO_TRAS_LETRA : 0.1) * tam && hueco.delante > (trasLetra ? 0.2 : 0.15) * tam;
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
  const [anterior, grupo, siguiente] = [grupos[i - 1], grupos[i]!, grupos[i + 1]];
  if (!siguiente || grupo.altura !== 1) return null;
  const escritos = [grupo, siguiente].map(({ piezas }) => escribirPiezas(piezas));
  const mixto = escribirMixto(grupos, i, escritos, tam);
  if (mixto) return mixto;
  const [arriba, abajo] = escritos.map(agrupar);
  if (llenanParentesis(grupos, i, tam)) return { escrito: escritos.join("; "), cuantos: 2, llenaParentesis: true };
  const tieneLosDos = siguiente.altura === -1 && (acabaEnSuma(anterior) || acabaEnUnion(anterior));
  if (tieneLosDos) return { escrito: `_${abajo}^${arriba}`, cuantos: 2 };
  if (esFraccion(anterior, grupo, siguiente, tam)) return { escrito: escribirFraccion(escritos), cuantos: 2 };
  // «v₀²» llega con su exponente delante.
  if (siguiente.altura === -1 && anterior && sePisan(grupo, siguiente, 0)) {
    const suyo = /^[◦∘°†*′]+$/.test(escritos[0]!) ? escritos[0]!.replace(/[◦∘]/, "°") : `^${arriba}`;
    const base = escribirPiezas(anterior.piezas);
    return { escrito: escribirSubindice(base, escribirDebajo(siguiente.piezas), suyo) + suyo, cuantos: 2 };
  }
  if (!OPERADOR.test(siguiente.piezas[0]!.texto) || !sePisan(siguiente, grupo, 0)) return null;
  const suma = juntarPiezas(siguiente.piezas, tam);
  const debajo = grupos[i + 2];
  if (debajo?.altura !== -1) return { escrito: `${suma}^${arriba}`, cuantos: 2 };
  return { escrito: `${suma}_${escribirExtremo(debajo.piezas)}^${arriba}`, cuantos: 3 };
}

/** El quebrado de «3½», que puede ir con un número a cada lado de su raya. */
function escribirMixto(
  grupos: readonly Grupo[],
  i: number,
  [arriba, abajo]: readonly string[],
  tam: number,
): Escritos | null {
  const enDiagonal = grupos.slice(i, i + 3).flatMap(({ piezas }) => piezas.map(({ texto }) => texto.trim()));
  if (grupos[i + 2]?.altura === -1 && /^\d+[/⁄]\d+$/.test(enDiagonal.join(""))) {
    return { escrito: ` ${enDiagonal.join("").replace("⁄", "/")}`, cuantos: 3 };
  }
  // Y sólo el de encima en pequeño, si su raya es la de un quebrado; o los dos, y entonces el de debajo no baja: «n/2».
  const [raya, divisor] = grupos[i + 1]!.piezas;
  const divideEnPequeno = raya!.texto === "/" && (divisor?.tam ?? tam) < PEQUENA * tam;
  if (!divideEnPequeno && !(/^\d+$/.test(arriba!) && /^⁄\d/.test(abajo!))) return null;
  const vaAparte = /[\p{L}\p{N}]$/u.test(grupos[i - 1]?.piezas.at(-1)?.texto ?? "");
  return { escrito: (vaAparte ? " " : "") + arriba!, cuantos: 1 };
}

function escribirFraccion(partes: readonly string[]): string {
  // «= (v -» «u) / t» es lo que no cabía en la celda de una tabla.
  if (/\([^()]*$/.test(partes[0]!)) return ` ${partes.join(" ")}`;
  // Dos relaciones, una encima de otra, no se dividen: son las condiciones de un sistema.
  const sonDosRelaciones = partes.every((una) => /[=≠<>≤≥∈⇒⟹]/.test(una));
  return sonDosRelaciones ? partes.join("; ") : partes.map(agruparEnQuebrado).join("/");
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
  const detras = grupos[i + 1]?.piezas[0]!.texto ?? "";
  return escribirLlamada(escrito, detras, esEntero && antes === "") ?? escribirPotencia(grupos, i, antes, escrito);
}

/** El número con que se llama a una nota, si lo es. */
function escribirLlamada(escrito: string, detras: string, empieza: boolean): string | null {
  if (!/^(?:\d{1,3}|\p{Ll}|[ivx]{2,5}|[IVX]{1,5})$/u.test(escrito)) return null;
  // Una nota al pie empieza por él; una raíz, por su índice, y «½» puede ser «1» con una barra detrás.
  if (empieza && !/^[√/⁄]/.test(detras)) return `[${escrito}] `;
  // Varias pueden ir seguidas, cada una con su dirección.
  return /^https?:/.test(detras) ? ` [${escrito}] ` : null;
}

function escribirPotencia(grupos: readonly Grupo[], i: number, antes: string, escrito: string): string {
  const [deAntes, anterior, { piezas }] = [grupos[i - 2], grupos[i - 1], grupos[i]!];
  // Detrás de un subíndice no hay llamadas: «x_ij^2».
  if (anterior?.altura === -1 && /^\d+$/.test(escrito)) return `^${escrito}`;
  // En «p_i e^x» la base es «e», y no «pie»; y ninguna abreviatura lleva un subíndice, como «e^(t_i)».
  const llevaSubindice = /^\p{L}/u.test(escrito) && piezas.some(({ tam }) => tam < PEQUENA * letraDe(piezas));
  const trasSubindice = deAntes?.altura === -1 && anterior?.altura === 0;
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
