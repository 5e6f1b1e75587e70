import { escribirCifra } from "../../../../../comun/numeros/escribirCifra.ts";
import {
  decimalesExactos,
  type Fraccion,
  fraccion,
  fraccionesIguales,
  multiplicarFracciones,
  redondear,
  textoDeFraccion,
  valorDeFraccion,
} from "../../fracciones.ts";
import {
  alelosConPrima,
  type Condicion,
  cromosomasMutados,
  type Cuadro,
  cuadroDePunnett,
  escribirGenotipo,
  esVaron,
  genotiposDelCruce,
  leerGenotipo,
  probabilidadEnElCuadro,
  tieneDominante,
} from "./punnett.ts";
import {
  CARACTERES_DE_MENDEL,
  CARACTERES_INTERMEDIOS,
  CRUCES_DIHIBRIDOS,
  CRUCES_INTERMEDIOS,
  CRUCES_MONOHIBRIDOS,
  CRUCES_QUE_SIEMPRE_SALEN,
  FENOTIPOS_DE_DIHIBRIDO,
  FUENTE_DE_MENDEL,
  MADRES_LIGADAS_AL_X,
  PADRES_LIGADOS_AL_X,
  PLANTAS_DE_LA_F2,
  PREGUNTAS_LIGADAS_AL_X,
} from "./tablas.ts";

export interface ProblemaDeCruce {
  readonly seccion: string;
  readonly enunciado: string;
  readonly pide: "probabilidad" | "cuantas";
  /** La probabilidad, o cuántas plantas se esperan. */
  readonly respuesta: Fraccion;
  readonly cuadro: Cuadro;
  readonly explicacion: string;
  readonly fuentes: readonly string[];
}

interface Planteado extends Pick<ProblemaDeCruce, "seccion" | "enunciado" | "fuentes"> {
  readonly padres: readonly [string, string];
  readonly condicion: Condicion;
  readonly sabiendo?: Condicion | undefined;
  /** Entre cuántas, si se pregunta cuántas salen. */
  readonly plantas?: number | undefined;
  readonly coletilla?: string;
}

const PATRONES: Readonly<Record<string, (campos: readonly string[]) => Planteado | null>> = {
  m: deUnGen,
  d: deDosGenes,
  x: ligadoAlX,
  i: intermedio,
};

export function problemaDeCruce(clave: string): ProblemaDeCruce | null {
  const [, patron, ...campos] = clave.split("|");
  const planteado = PATRONES[patron ?? ""]?.(campos);
  return planteado ? resolver(planteado) : null;
}

function resolver({
  padres,
  condicion,
  sabiendo,
  plantas,
  coletilla = "",
  ...dicho
}: Planteado): ProblemaDeCruce | null {
  const cuadro = cuadroDePunnett(leerGenotipo(padres[0]), leerGenotipo(padres[1]));
  const probabilidad = probabilidadEnElCuadro(cuadro, condicion, sabiendo);
  if (!probabilidad) return null;
  const respuesta = plantas === undefined ? probabilidad : multiplicarFracciones(probabilidad, fraccion(plantas));
  const cuentan = genotiposDelCruce(cuadro)
    .filter(({ genotipo }) => condicion(genotipo) && (!sabiendo || sabiendo(genotipo)))
    .map(({ genotipo }) => escribirGenotipo(genotipo));
  const explicacion = explicarElCuadro(cuentan, probabilidad, plantas) + coletilla;
  return { ...dicho, pide: plantas === undefined ? "probabilidad" : "cuantas", respuesta, cuadro, explicacion };
}

function explicarElCuadro(cuentan: readonly string[], p: Fraccion, plantas: number | undefined): string {
  const valor = fraccionConPorcentaje(p);
  const total =
    cuentan.length === 0
      ? `Ninguna casilla del cuadro lo da: la probabilidad es ${valor}.`
      : `Lo dan las casillas ${cuentan.join(", ")}: en total, ${valor}.`;
  if (plantas === undefined) return total;
  const [todas, salen] = [plantas, plantas * valorDeFraccion(p)].map(escribirMiles);
  return `${total} De ${todas} plantas: ${todas} × ${textoDeFraccion(p)} = ${salen}.`;
}

export const escribirMiles = (n: number): string => escribirCifra(n, 0).replaceAll(" ", "\u00a0");

/** «3/4 (75 %)», y «2/3 (≈ 66,67 %)» lo que no acaba nunca. */
export function fraccionConPorcentaje(f: Fraccion): string {
  const exacta = decimalesExactos(f) !== null;
  const tanto = redondear(valorDeFraccion(f) * 100, exacta ? 4 : 2);
  return `${textoDeFraccion(f)} (${exacta ? "" : "≈ "}${String(tanto).replace(".", ",")} %)`;
}

const conLetra = (plantilla: string, letra: string): string =>
  plantilla.replaceAll("A", letra).replaceAll("a", letra.toLowerCase());

const seCruzan = (uno: string, otro: string) => `Se cruzan un progenitor **${uno}** y otro **${otro}**.`;

function deUnGen([id, uno = "", otro = "", que]: readonly string[]): Planteado | null {
  const caracter = CARACTERES_DE_MENDEL.find((suyo) => suyo.id === id);
  if (!caracter) return null;
  const { letra, presenta, hijo, fuente, dominante, recesivo, heterocigoto } = caracter;
  const padres = [conLetra(uno, letra), conLetra(otro, letra)] as const;
  const empieza = `${presenta} ${seCruzan(...padres)}`;
  const seVeElDominante: Condicion = ([gen]) => tieneDominante(gen);
  const esHeterocigoto: Condicion = ([gen]) => gen?.[0] !== gen?.[1];
  const fuentes = [fuente, FUENTE_DE_MENDEL];
  if (que === "psi") {
    return {
      seccion: "7.5",
      padres,
      enunciado: `${empieza} Nace ${hijo} que no está afectado. Sabiendo eso, ¿qué probabilidad hay de que ${heterocigoto}?`,
      condicion: esHeterocigoto,
      sabiendo: seVeElDominante,
      coletilla: " Sólo cuentan las casillas de los que no están afectados: se sabe que es uno de ellos.",
      fuentes: [fuente, "Temario §7.5 (portador: heterocigoto que no manifiesta la enfermedad)", FUENTE_DE_MENDEL],
    };
  }
  const [pedido, condicion]: [string, Condicion] =
    que === "dom"
      ? [dominante, seVeElDominante]
      : que === "rec"
        ? [recesivo, (genotipo) => !seVeElDominante(genotipo)]
        : [heterocigoto, esHeterocigoto];
  return {
    seccion: "7.5",
    padres,
    enunciado: `${empieza} ¿Qué probabilidad hay de que ${hijo} ${pedido}?`,
    condicion,
    fuentes,
  };
}

function deDosGenes([uno = "", otro = "", codigo = "", que]: readonly string[]): Planteado {
  const fenotipo = FENOTIPOS_DE_DIHIBRIDO[codigo];
  const contar = que === String(PLANTAS_DE_LA_F2);
  const pregunta = contar
    ? `Si salen ${escribirMiles(PLANTAS_DE_LA_F2)} plantas, ¿cuántas se esperan con ${fenotipo}?`
    : `¿Qué probabilidad hay de que una planta de la descendencia tenga ${fenotipo}?`;
  return {
    seccion: "7.5",
    padres: [uno, otro],
    enunciado: `En el guisante, A (flor púrpura) domina sobre a (flor blanca) y B (vaina hinchada) sobre b (vaina arrugada), y los dos genes se heredan de forma independiente. Se cruzan una planta **${uno}** y otra **${otro}**. ${pregunta}`,
    condicion: (genotipo) => Array.from(codigo).every((letra, i) => tieneDominante(genotipo[i]) === (letra === "D")),
    plantas: contar ? PLANTAS_DE_LA_F2 : undefined,
    fuentes: ["Temario §7.5 (dihibridismo de Mendel)", FUENTE_DE_MENDEL],
  };
}

function ligadoAlX([clase, madre = "", padre = "", que = ""]: readonly string[]): Planteado | null {
  const pregunta = PREGUNTAS_LIGADAS_AL_X[que];
  const padres = [MADRES_LIGADAS_AL_X[madre], PADRES_LIGADOS_AL_X[padre]] as const;
  if (!pregunta || !padres[0] || !padres[1]) return null;
  const esHija: Condicion = (genotipo) => !esVaron(genotipo);
  const afectado: Condicion = (genotipo) => cromosomasMutados(genotipo) >= (clase === "d" || esVaron(genotipo) ? 1 : 2);
  const presenta =
    clase === "r"
      ? "Una enfermedad recesiva ligada al cromosoma X: X es el cromosoma con el alelo normal y X⁻ el que lleva la mutación."
      : "Una enfermedad dominante ligada al cromosoma X: X es el cromosoma con el alelo normal y X⁻ el que lleva el alelo de la enfermedad.";
  return {
    seccion: "7.7",
    padres: [padres[0], padres[1]],
    enunciado: `${presenta} La madre es **${padres[0]}** y el padre **${padres[1]}**. ${pregunta}`,
    condicion: que === "portadora" ? (genotipo) => esHija(genotipo) && cromosomasMutados(genotipo) === 1 : afectado,
    sabiendo: que === "varon" ? esVaron : que === "cualquiera" ? undefined : esHija,
    fuentes: ["Temario §7.7 (el hijo varón recibe el X de la madre y el Y del padre; la hija, un X de cada uno)"],
  };
}

function intermedio([id, uno = "", otro = "", cual]: readonly string[]): Planteado | null {
  const caracter = CARACTERES_INTERMEDIOS.find((suyo) => suyo.id === id);
  if (!caracter) return null;
  const { presenta, hijo, fenotipos, fuente } = caracter;
  return {
    seccion: "7.6",
    padres: [uno, otro],
    enunciado: `${presenta} ${seCruzan(uno, otro)} ¿Qué probabilidad hay de que ${hijo} ${fenotipos[Number(cual)]}?`,
    condicion: ([gen]) => alelosConPrima(gen) === Number(cual),
    fuentes: [fuente, "Temario §7.6 (el heterocigoto tiene un fenotipo propio; F2 1 : 2 : 1)"],
  };
}

const todasLasClaves = (): string[] => [
  ...CARACTERES_DE_MENDEL.flatMap(({ id }) =>
    CRUCES_MONOHIBRIDOS.flatMap(([uno, otro]) =>
      ["dom", "rec", "het", ...(id === "enfermedad" ? ["psi"] : [])].map((que) => `g|m|${id}|${uno}|${otro}|${que}`),
    ),
  ),
  ...CRUCES_DIHIBRIDOS.flatMap(([uno, otro]) =>
    (uno === "AABB" ? ["DD"] : Object.keys(FENOTIPOS_DE_DIHIBRIDO)).flatMap((codigo) =>
      ["p", ...(uno === "AaBb" && otro === "AaBb" ? [PLANTAS_DE_LA_F2] : [])].map(
        (que) => `g|d|${uno}|${otro}|${codigo}|${que}`,
      ),
    ),
  ),
  ...["r", "d"].flatMap((clase) =>
    Object.keys(MADRES_LIGADAS_AL_X).flatMap((madre) =>
      Object.keys(PADRES_LIGADOS_AL_X).flatMap((padre) =>
        madre === "n" && padre === "n"
          ? []
          : Object.keys(PREGUNTAS_LIGADAS_AL_X).flatMap((que) =>
              que === "portadora" && clase === "d" ? [] : [`g|x|${clase}|${madre}|${padre}|${que}`],
            ),
      ),
    ),
  ),
  ...CARACTERES_INTERMEDIOS.flatMap(({ id, fenotipos }) =>
    CRUCES_INTERMEDIOS.flatMap(([uno, otro]) => fenotipos.map((_, cual) => `g|i|${id}|${uno}|${otro}|${cual}`)),
  ),
];

/** Las que no se contestan con «siempre» o «nunca», y alguna que sí porque es la que enseña la regla. */
export const clavesDeCruces = (): string[] =>
  todasLasClaves().filter((clave) => {
    const problema = problemaDeCruce(clave);
    if (!problema) return false;
    const { pide, respuesta } = problema;
    const esSegura = pide === "probabilidad" && (respuesta.n === 0 || fraccionesIguales(respuesta, fraccion(1)));
    return !esSegura || CRUCES_QUE_SIEMPRE_SALEN.includes(clave);
  });
