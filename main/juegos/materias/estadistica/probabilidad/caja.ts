import type { DatoOHueco } from "../../../../../bridge/contrato/juegosDeMaterias.ts";
import { type Azar, elegirAlAzar } from "../../../../../comun/azar.ts";
import { escribirCifra } from "../../../../../comun/numeros/escribirCifra.ts";
import { enMinuscula } from "../../../../../comun/texto/textos.ts";
import {
  enteroEntre,
  type Fraccion,
  fraccion,
  FRACCION_UNO,
  fraccionesIguales,
  multiplicarFracciones,
  restarFracciones,
  sumaDe,
  sumarFracciones,
  textoDeFraccion,
  valorDeFraccion,
} from "../../fracciones.ts";
import { casillaNumerica, type EjercicioDeEstadistica } from "../ejercicio.ts";
import { CAJAS } from "./situaciones.ts";

const SUCESOS_DE_DOS_EXTRACCIONES = ["lasDos", "ninguna", "soloUna"] as const;
type Suceso = (typeof SUCESOS_DE_DOS_EXTRACCIONES)[number];

/** De `t` cosas, `k` son de la clase que importa, y la primera no se devuelve. */
function extraccionesSinReposicion(k: number, t: number) {
  const primera = { si: fraccion(k, t), no: fraccion(t - k, t) };
  const trasSi = { si: fraccion(k - 1, t - 1), no: fraccion(t - k, t - 1) };
  const trasNo = { si: fraccion(k, t - 1), no: fraccion(t - k - 1, t - 1) };
  return {
    primera,
    trasSi,
    trasNo,
    lasDos: multiplicarFracciones(primera.si, trasSi.si),
    ninguna: multiplicarFracciones(primera.no, trasNo.no),
    soloUna: sumarFracciones(
      multiplicarFracciones(primera.si, trasSi.no),
      multiplicarFracciones(primera.no, trasNo.si),
    ),
  };
}

export function ejercicioDeCaja(k: number, azar: Azar): EjercicioDeEstadistica | null {
  const { cosas, clases, noSeDevuelve, femenino } = elegirAlAzar(CAJAS, azar);
  const cuantas = clases.map(() => enteroEntre(azar, 2, 6));
  const t = sumaDe(cuantas);
  const cual = enteroEntre(azar, 0, 2);
  const l = cuantas[cual]!;
  const suceso = SUCESOS_DE_DOS_EXTRACCIONES[Math.floor(k / 3) % 3]!;
  const probabilidades = extraccionesSinReposicion(l, t);
  const { primera, trasSi, trasNo } = probabilidades;
  const buena = probabilidades[suceso];
  const malas = equivocaciones(suceso, l, t);
  const ramas = [primera, trasSi, trasNo].flatMap(({ si, no }) => [si, no]);
  if ([fraccion(0), FRACCION_UNO, ...malas, ...ramas].some((otra) => fraccionesIguales(otra, buena))) return null;

  const { plural, singular, corto } = clases[cual]!;
  const nombre = enMinuscula(corto);
  const [losDos, ninguno, uno] = femenino ? ["las dos", "ninguna", "una"] : ["los dos", "ninguno", "uno"];
  const que = {
    lasDos: `${losDos} ${cosas} sean ${plural}`,
    ninguna: `${ninguno} de ${losDos} ${cosas} sea ${singular}`,
    soloUna: `solo ${uno} de ${losDos} ${cosas} sea ${singular}`,
  }[suceso];
  const enFraccion = (etiqueta: string, valor: Fraccion, ...suyas: Fraccion[]) =>
    casillaNumerica(etiqueta, valor, { fraccion: true, equivocaciones: suyas.map(valorDeFraccion) });
  const casillas = [
    enFraccion(`P(${nombre} en la 2.ª si la 1.ª ha sido ${nombre})`, trasSi.si, primera.si),
    enFraccion(`P(no ${nombre} en la 2.ª si la 1.ª ha sido ${nombre})`, trasSi.no),
    enFraccion(`P(no ${nombre} en la 1.ª)`, primera.no),
    enFraccion(`P(${nombre} en la 2.ª si la 1.ª no ha sido ${nombre})`, trasNo.si),
    enFraccion(`P(no ${nombre} en la 2.ª si la 1.ª no ha sido ${nombre})`, trasNo.no, primera.no),
    enFraccion(`P(${que})`, buena, ...malas),
  ];
  const rama = (rotulo: string, probabilidad: DatoOHueco, segunda: readonly [number, number] | null = null) => ({
    suceso: rotulo,
    probabilidad,
    hijas: (segunda ?? []).map((hueco, i) => ({
      suceso: `${i === 0 ? corto : `No ${nombre}`} (2.ª)`,
      probabilidad: { hueco },
      hijas: [],
    })),
  });
  const hay = clases.map((una, i) => `${cuantas[i]} ${una.plural}`);
  return {
    forma: "arbol-probabilidad",
    seccion: "3.3",
    enunciado: `En una caja hay ${t} ${cosas}: ${hay[0]}, ${hay[1]} y ${hay[2]}. ${noSeDevuelve}\n\nCompleta las ramas que faltan del árbol (sólo importa si sale «${nombre}» o no) y calcula la probabilidad de que ${que}. (Escribe las probabilidades como fracción o en decimal con cuatro decimales.)`,
    ramas: [
      rama(`${corto} (1.ª)`, { dato: textoDeFraccion(primera.si) }, [0, 1]),
      rama(`No ${nombre} (1.ª)`, { hueco: 2 }, [3, 4]),
    ],
    debajo: [5],
    casillas,
    loCorrecto: `${textoDeFraccion(buena)} (≈ ${escribirCifra(valorDeFraccion(buena), 4)})`,
    detalle: explicar(suceso, nombre, l, t, buena),
    fuentes: [
      "Temario §3.3 (extracciones sin reposición y diagrama de árbol)",
      "Temario §3.1 (sucesos incompatibles: los caminos se suman)",
    ],
  };
}

/** Como si se devolviera, con un camino solo, o quedándose en la primera extracción. */
function equivocaciones(suceso: Suceso, l: number, t: number): Fraccion[] {
  const { primera, trasSi, lasDos } = extraccionesSinReposicion(l, t);
  const devolviendo = { lasDos: l * l, ninguna: (t - l) ** 2, soloUna: 2 * l * (t - l) }[suceso];
  return [
    fraccion(devolviendo, t * t),
    multiplicarFracciones(primera.si, trasSi.no),
    restarFracciones(FRACCION_UNO, lasDos),
    primera.si,
    primera.no,
  ];
}

function explicar(suceso: Suceso, si: string, l: number, t: number, buena: Fraccion): string {
  const no = `no ${si}`;
  const sale = `**${textoDeFraccion(buena)}**`;
  const cuenta = {
    lasDos: `P = P(${si} y ${si}) = ${l}/${t} · ${l - 1}/${t - 1} = ${sale}`,
    ninguna: `P = P(${no} y ${no}) = ${t - l}/${t} · ${t - l - 1}/${t - 1} = ${sale}`,
    soloUna: `P = P(${si} y ${no}) + P(${no} y ${si}) = ${l}/${t} · ${t - l}/${t - 1} + ${t - l}/${t} · ${l}/${t - 1} = ${sale}`,
  }[suceso];
  return [
    `Sin reposición: en la segunda extracción queda **un elemento menos** en total (${t - 1}), y uno menos de la clase que salió.`,
    "",
    `- Primera: ${si} ${l}/${t}; ${no} ${t - l}/${t}.`,
    `- Si la primera ha sido ${si}: ${si} ${l - 1}/${t - 1}; ${no} ${t - l}/${t - 1}.`,
    `- Si la primera no ha sido ${si}: ${si} ${l}/${t - 1}; ${no} ${t - l - 1}/${t - 1}.`,
    `- ${cuenta}.`,
    ...(suceso === "soloUna" ? ["- Son **dos caminos** (primero sí y luego no, o al revés): se suman."] : []),
  ].join("\n");
}
