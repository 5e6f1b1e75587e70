import { recordando } from "../../../../comun/recordar.ts";
import {
  type CorrespondenciaDeTiempos,
  CORRESPONDENCIAS_DE_TIEMPOS,
  NOTA_CUADRO_CATALAN,
  NOTA_TABLA_INGLESA,
} from "../../../../comun/verbos/correspondencias.ts";
import { type LenguaDeVerbos, NOMBRE_DE_LA_LENGUA } from "../../../../comun/verbos/lenguas.ts";
import { esImperativo, nombreDelTiempo, tiemposDe, VERBO_MODELO } from "../../../../comun/verbos/nombres.ts";
import { celdaDe, conjugar } from "../../../verbos/index.ts";

// El catalán y el inglés tienen cada uno su cuadro con el castellano. Entre ellos no hay ninguno: se pasa por el castellano.

/** Los cuadros no dan el imperativo. */
const filasDeEquivalencia = CORRESPONDENCIAS_DE_TIEMPOS.filter(({ id }) => id !== "imperativo");

/** Los que hay que saber: los demás se aciertan porque casi se llaman igual. */
const TIEMPOS_QUE_SE_PREGUNTAN: Readonly<Partial<Record<`${LenguaDeVerbos}-${LenguaDeVerbos}`, readonly string[]>>> = {
  "es-ca": ["preterito_perfecto_compuesto", "preterito_perfecto_simple", "subj_preterito_perfecto"],
  "es-en": ["preterito_perfecto_compuesto", "preterito_perfecto_simple", "preterito_pluscuamperfecto"],
  "ca-es": ["perfet", "passat_perifrastic", "passat_simple", "subj_perfet"],
  "ca-en": ["perfet", "passat_perifrastic", "passat_simple", "plusquamperfet"],
  "en-es": ["present_perfect", "past_simple", "past_perfect"],
  "en-ca": ["present_perfect", "past_simple", "past_perfect"],
};
const MINIMO_DE_EQUIVALENCIAS = 3;

export function equivalentesDelTiempo(desde: LenguaDeVerbos, hacia: LenguaDeVerbos, tiempo: string) {
  const filas = filasDeEquivalencia.filter((fila) => fila[desde].includes(tiempo) && fila[hacia].length > 0);
  return { buenos: [...new Set(filas.flatMap((fila) => fila[hacia]))], filas };
}

/** Como se llama en su lengua, sin la traducción que lo diría todo. */
export function nombreEnSuLengua(lengua: LenguaDeVerbos, id: string): string {
  const suyo = tiemposDe(lengua).find((tiempo) => tiempo.id === id);
  if (lengua === "es" || !suyo) return nombreDelTiempo(lengua, id);
  const seRepite = tiemposDe(lengua).filter(({ nombre }) => nombre === suyo.nombre).length > 1;
  if (lengua === "en" || !seRepite) return suyo.nombre;
  return `${suyo.nombre} ${suyo.modo === "subjuntiu" ? "de " : "d'"}${suyo.modo}`;
}

export const tiemposDeLaOtraLengua = (lengua: LenguaDeVerbos) =>
  [...new Set(filasDeEquivalencia.flatMap((fila) => fila[lengua]))].map((id) => ({
    id,
    nombre: nombreEnSuLengua(lengua, id),
  }));

/** Se miran en cada pregunta, y son siempre las mismas. */
const modeloDe = recordando((lengua: LenguaDeVerbos) => conjugar(lengua, VERBO_MODELO[lengua]));

/** «canta», «ha cantado»: para saber de qué tiempo se habla. */
export function ejemploDelTiempo(lengua: LenguaDeVerbos, tiempo: string): string {
  const resultado = modeloDe(lengua);
  return (resultado.ok && celdaDe(resultado.tabla, tiempo, esImperativo(tiempo) ? 1 : 2)?.formas[0]) || "";
}

const palabrasDelNombre = (texto: string): string[] =>
  texto
    .toLowerCase()
    .split(/[^\p{L}·']+/u)
    .filter(Boolean);

/** Los buenos que se aciertan leyendo: su nombre, o una palabra que sólo ellos tienen, está en el del otro. */
export function adivinablesPorElNombre(desde: LenguaDeVerbos, hacia: LenguaDeVerbos, tiempo: string): string[] {
  const { buenos } = equivalentesDelTiempo(desde, hacia, tiempo);
  const aLaVista = palabrasDelNombre(`${nombreEnSuLengua(desde, tiempo)} ${ejemploDelTiempo(desde, tiempo)}`);
  const deLosMalos = new Set(
    tiemposDeLaOtraLengua(hacia)
      .filter(({ id }) => !buenos.includes(id))
      .flatMap(({ nombre }) => palabrasDelNombre(nombre)),
  );
  return buenos.filter((bueno) => {
    const suyas = palabrasDelNombre(nombreEnSuLengua(hacia, bueno));
    return (
      ` ${aLaVista.join(" ")} `.includes(` ${suyas.join(" ")} `) ||
      suyas.some((palabra) => palabra.length >= 4 && aLaVista.includes(palabra) && !deLosMalos.has(palabra))
    );
  });
}

function equivalenciasQueExigenSaber(desde: LenguaDeVerbos, hacia: LenguaDeVerbos): string[] {
  const candidatos = TIEMPOS_QUE_SE_PREGUNTAN[`${desde}-${hacia}`] ?? [];
  return [...new Set(filasDeEquivalencia.flatMap((fila) => fila[desde]))].filter(
    (tiempo) =>
      candidatos.includes(tiempo) &&
      equivalentesDelTiempo(desde, hacia, tiempo).buenos.length > adivinablesPorElNombre(desde, hacia, tiempo).length,
  );
}

export function equivalenciasOfrecidas(desde: LenguaDeVerbos, hacia: LenguaDeVerbos): string[] {
  const tiempos = equivalenciasQueExigenSaber(desde, hacia);
  return tiempos.length < MINIMO_DE_EQUIVALENCIAS ? [] : tiempos;
}

/** Nada, si se ofrecen. */
export function motivoSinEquivalencias(desde: LenguaDeVerbos, hacia: LenguaDeVerbos): string | null {
  const cuantas = equivalenciasQueExigenSaber(desde, hacia).length;
  if (cuantas >= MINIMO_DE_EQUIVALENCIAS) return null;
  const hay = [
    "no hay ninguna equivalencia que exija",
    "sólo hay una equivalencia que exija",
    `sólo hay ${cuantas} equivalencias que exijan`,
  ][cuantas];
  return `Del ${NOMBRE_DE_LA_LENGUA[desde]} al ${NOMBRE_DE_LA_LENGUA[hacia]} no se ofrece: ${hay} saber (hacen falta 3); las demás se aciertan por el parecido de los nombres.`;
}

const QUIEN_LO_DICE = {
  cuadro_catalan: {
    quien: "La buena es la que pone el cuadro de nomenclatura del temario de catalán.",
    fuentes: [NOTA_CUADRO_CATALAN],
  },
  tabla_inglesa: {
    quien: "La buena es la que pone la tabla de terminología del temario de inglés.",
    fuentes: [NOTA_TABLA_INGLESA],
  },
  por_el_castellano: {
    quien:
      "La buena no la pone ningún cuadro: se deduce del cuadro catalán y de la tabla inglesa, pasando por el castellano, y es aproximada.",
    fuentes: [NOTA_CUADRO_CATALAN, NOTA_TABLA_INGLESA],
  },
} as const;

export function fuenteDeEquivalencia(desde: LenguaDeVerbos, hacia: LenguaDeVerbos) {
  const conCastellano = desde === "es" || hacia === "es";
  const conCatalan = desde === "ca" || hacia === "ca";
  const camino = !conCastellano ? "por_el_castellano" : conCatalan ? "cuadro_catalan" : "tabla_inglesa";
  return { camino, ...QUIEN_LO_DICE[camino] } as const;
}

export function notaDeEquivalencia(
  desde: LenguaDeVerbos,
  hacia: LenguaDeVerbos,
  filas: readonly CorrespondenciaDeTiempos[],
): string {
  const frases: Record<ReturnType<typeof fuenteDeEquivalencia>["camino"], () => (string | null)[]> = {
    cuadro_catalan: () =>
      filas.flatMap(({ catalan, notaCatalan }) => [
        catalan === "misma_forma" ? "En el cuadro catalán, la misma forma." : null,
        notaCatalan,
      ]),
    tabla_inglesa: () => [
      "Aproximada: la tabla inglesa avisa de que no es exacta ni siempre del mismo uso.",
      ...filas.map(({ notaIngles }) => notaIngles),
    ],
    por_el_castellano: () => {
      const nombres = [...new Set(filas.flatMap(({ es }) => es))].map((tiempo) => nombreDelTiempo("es", tiempo));
      return [
        `Por el castellano, y aproximada: ningún cuadro pone el catalán junto al inglés. El catalán va con el ${nombres.join(" y el ")} en el cuadro catalán, y ése, con el inglés en la tabla inglesa.`,
        ...filas.flatMap(({ notaCatalan, notaIngles }) => [notaCatalan, notaIngles]),
      ];
    },
  };
  const dichas = frases[fuenteDeEquivalencia(desde, hacia).camino]();
  return [...new Set(dichas)].filter(Boolean).join(" ");
}
