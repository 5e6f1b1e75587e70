import {
  empiezaMandando,
  esComentario,
  esPaso,
  mandaSobreOtros,
  nombraUnAlgoritmo,
  sinSuComentario,
} from "../../codigo.ts";
import type { LineaDePdf } from "../renglones/linea.ts";

const NUMERADA = /^(\d{1,3})(:?)(?:\s+|$)/;
const RENGLONES = 3;

/** Un paso de un algoritmo: lo que hay en su renglón, y lo que no le cupo. */
interface Paso {
  readonly numero: number;
  readonly lineas: LineaDePdf[];
}

/**
 * Los algoritmos que LaTeX numera, «3: return x», van en la letra del texto, y lo que depende de cada «if» lo dice su
 * sangría: leídos como párrafos la pierden.
 */
export function marcarNumerados(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const marcadas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length;) {
    const pasos = pasosDesde(lineas, i);
    const hasta =
      i +
      Math.max(
        1,
        pasos.reduce((suma, paso) => suma + paso.lineas.length, 0),
      );
    // En letra de máquina, cada uno ya está en sus columnas.
    const estaEnColumnas = pasos.every((paso) => paso.lineas.every((linea) => linea.paso !== null));
    const escritos = estaEnColumnas || pasos.length < RENGLONES ? null : conSuSangria(pasos);
    marcadas.push(...(escritos ?? lineas.slice(i, hasta)));
    i = hasta;
  }
  return marcadas;
}

/** Sin números, lo dice lo que entran los pasos que dependen de otro: pueden ser frases. */
export function marcarSinNumerar(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const marcadas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length;) {
    const algoritmo = lineas.slice(i, finDelAlgoritmo(lineas, i));
    marcadas.push(...(algoritmo.length > 0 ? enColumnas(algoritmo) : [lineas[i]!]));
    i += Math.max(algoritmo.length, 1);
  }
  return marcadas;
}

const ES_PUNTO = /^(?:[•●▪◦–-]|\d{1,2}[.)]) /;
const ASIGNA = / := |^[a-z]\w* [+*/-]?= /;

/** Dónde acaba el algoritmo que empieza en una línea, que es en ella si no hay ninguno. */
export function finDelAlgoritmo(lineas: readonly LineaDePdf[], desde: number): number {
  const abiertos: LineaDePdf[] = [];
  let mandaAlguno = false;
  let pasos = 0;
  let i = desde;
  for (; i < lineas.length; i++) {
    const [linea, anterior] = [lineas[i]!, lineas[i - 1]];
    // Lo que explica los pasos puede ir en letra de programa.
    const esDeOtro = linea.paso && !(abiertos.length > 0 && esComentario(linea.texto));
    if (esDeOtro || (i > desde && !(linea.y < anterior!.y && anterior!.y - linea.y < 2 * linea.tam))) break;
    while (abiertos.length > 0 && linea.x < abiertos.at(-1)!.x + 0.5 * linea.tam) abiertos.pop();
    const texto = sinComentario(linea);
    const loParece = mandaSobreOtros(texto) || esPaso(texto) || ASIGNA.test(texto);
    if ((abiertos.length === 0 && !loParece) || ES_PUNTO.test(texto)) break;
    pasos += Number(loParece);
    mandaAlguno ||= abiertos.some((otra) => !nombraUnAlgoritmo(otra.texto));
    if (mandaSobreOtros(texto)) abiertos.push(linea);
  }
  // «Para cada ejercicio tienes que hacer», con su lista debajo, es una frase.
  return mandaAlguno && pasos > 1 && i - desde >= RENGLONES ? i : desde;
}

export const sinComentario = ({ texto }: LineaDePdf): string => sinSuComentario(texto);

/** En Fortran, lo que explica el renglón de debajo puede ir en otra letra, apartado de su «!»; en una tabla, «!» es un signo más. */
const seExplicaDebajo = (signo: LineaDePdf, [debajo, alLado]: readonly LineaDePdf[]): boolean =>
  signo.paso !== null && signo.texto === "!" && debajo != null && debajo.paso !== null && !alLado?.alLado;

/** En un algoritmo, «▷ ya está calculado» va al final del renglón que explica, lejos de él. */
export function conSusComentarios(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const juntas: LineaDePdf[] = [];
  for (const [i, linea] of lineas.entries()) {
    const anterior = juntas.at(-1);
    if (anterior && linea.alLado && !linea.paso && seExplicaDebajo(anterior, lineas.slice(i + 1, i + 3))) {
      juntas[juntas.length - 1] = { ...linea, texto: `! ${linea.texto}`, x: anterior.x, alLado: false };
      continue;
    }
    const loExplica = /^[▷▹]/.test(linea.texto) || (/^\/[/*]/.test(linea.texto) && anterior?.texto.endsWith(";"));
    if (anterior && linea.alLado && loExplica) {
      juntas[juntas.length - 1] = { ...anterior, texto: `${anterior.texto}  ${linea.texto}`, fin: linea.fin };
    } else juntas.push(linea);
  }
  return juntas;
}

function pasosDesde(lineas: readonly LineaDePdf[], desde: number): readonly Paso[] {
  const pasos: Paso[] = [];
  for (let i = desde; i < lineas.length; i++) {
    const linea = lineas[i]!;
    const [numero, anterior] = [Number(NUMERADA.exec(linea.texto)?.[1] ?? 0), pasos.at(-1)];
    const ultima = anterior?.lineas.at(-1);
    if (numero > 0 && (!anterior || numero === anterior.numero + 1)) pasos.push({ numero, lineas: [linea] });
    else if (ultima && (linea.y === ultima.y || sigueDebajo(linea, ultima, anterior!))) anterior!.lineas.push(linea);
    else break;
  }
  // Debajo del último puede seguir el texto.
  const ultimo = pasos.at(-1)?.lineas;
  while (ultimo && ultimo.at(-1)!.y !== ultimo[0]!.y) ultimo.pop();
  return pasos;
}

const sigueDebajo = ({ x, y }: LineaDePdf, ultima: LineaDePdf, { lineas: [numero] }: Paso): boolean =>
  y < ultima.y && ultima.y - y < 1.5 * ultima.tam && x > numero!.x + 0.5 * ultima.tam;

/**
 * Los pasos como renglones de un programa, si alguno entra más que los demás; una lista numerada no tiene sangrías. Sin los
 * dos puntos, «3 return x», además lo que entra ha de depender de un «if».
 */
function conSuSangria(pasos: readonly Paso[]): readonly LineaDePdf[] | null {
  const dondeEmpiezan = pasos.map(({ lineas: [numero, texto] }) =>
    NUMERADA.exec(numero!.texto)![0] === numero!.texto ? texto?.x : numero!.piezas?.[1]?.x,
  );
  const margen = Math.min(...dondeEmpiezan.map((x) => x ?? Infinity));
  const entran = dondeEmpiezan.map((x) => (x ?? margen) - margen);
  const [{ lineas }] = pasos as [Paso];
  const tam = Math.max(...lineas.map((linea) => linea.tam));
  const nivel = Math.min(...entran.filter((entra) => entra > 0.5 * tam));
  const escribir = (suyas: readonly LineaDePdf[]) =>
    suyas.map(({ texto }) => texto.replace(/ {2,}(?=\*\/)/, " ")).join(" "); // «/* una nota     */»
  const partidos = pasos.map(sinLoQueExplicaAlSiguiente);
  const escritos = partidos.map(([suyas]) => escribir(suyas).replace(NUMERADA, ""));
  const dosPuntos = NUMERADA.exec(lineas[0]!.texto)![2]!;
  const dependeDeOtro = escritos.some(
    (escrito, i) => empiezaMandando(escrito) && entran[i + 1]! > entran[i]! + 0.5 * tam,
  );
  if (nivel === Infinity || !(dosPuntos || dependeDeOtro)) return null;
  const ancho = String(pasos.at(-1)!.numero).length;
  // Lo que no cabe en un renglón no deja otro en blanco debajo.
  const interlinea = Math.min(...pasos.slice(1).map((paso, i) => pasos[i]!.lineas[0]!.y - paso.lineas[0]!.y));
  const sangriaDe = (entra: number) => "  ".repeat(Math.max(0, Math.round(entra / nivel)));
  const renglones = pasos.flatMap((paso, i) => {
    const numero = `${String(paso.numero).padStart(ancho)}${dosPuntos || " "} `;
    const suyo = { de: paso, texto: numero + sangriaDe(entran[i]!) + escritos[i]! };
    const [, explican] = partidos[i]!;
    const sangria = " ".repeat(numero.length) + sangriaDe((explican[0]?.x ?? 0) - margen);
    return explican.length > 0 ? [suyo, { de: paso, texto: sangria + escribir(explican) }] : [suyo];
  });
  return renglones.map(({ de, texto }, i) => {
    const { piezas: _, ...primera } = de.lineas[0]!;
    return {
      ...primera,
      texto,
      x: lineas[0]!.x,
      y: lineas[0]!.y - i * interlinea,
      tam: Math.max(...de.lineas.map((linea) => linea.tam)),
      alLado: false,
      paso: tam / 2,
    };
  });
}

/** Un comentario en un renglón para él solo, sin número, es del paso de debajo: lo que lleva un paso, y lo que explica el otro. */
function sinLoQueExplicaAlSiguiente({ lineas }: Paso): readonly [readonly LineaDePdf[], readonly LineaDePdf[]] {
  const empieza = lineas.findIndex(({ texto, y }) => y !== lineas[0]!.y && /^\/[/*]/.test(texto));
  return empieza === -1 ? [lineas, []] : [lineas.slice(0, empieza), lineas.slice(empieza)];
}

/** Lo que entra cada nivel son dos espacios, o cuatro si entra mucho. */
export function enColumnas(trozo: readonly LineaDePdf[]): LineaDePdf[] {
  const { tam } = trozo[0]!;
  const izquierda = Math.min(...trozo.map(({ x }) => x));
  const nivel = Math.min(...trozo.map(({ x }) => x - izquierda).filter((entra) => entra > 0.3 * tam), 4 * tam);
  const paso = nivel / (nivel < 0.9 * tam ? 2 : 4);
  return trozo.map((linea) => {
    const { piezas: _, ...escrita } = linea; // no están en columnas
    return { ...escrita, paso };
  });
}
