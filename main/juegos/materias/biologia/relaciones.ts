import { ErrorDeUso } from "../../../../comun/errores.ts";
import type { ModuloDeMateria } from "../../../materias/index.ts";
import { porAciertos } from "../../loComun.ts";
import {
  type CasoDeRelacion,
  CASOS_DE_RELACION,
  NOMBRES_DE_SIGNO,
  type SignoDeRelacion,
  SIGNOS_DE_RELACION,
} from "./textos/casosDeRelacion.ts";
import {
  correccion,
  encabezar,
  type PreguntaDeJuegoDeMateria,
  teoriaDeApartado,
  textoLimpioDeTarjeta,
} from "../pregunta.ts";

type Signos = readonly [SignoDeRelacion, SignoDeRelacion];

const FILA = /^\|\s*\*\*([^*|]+)\*\*\s*\|\s*([+−0])\s*\/\s*([+−0])\s*\|/;

/** El signo que tiene cada relación para los dos, como lo dice la tabla del temario. */
export const tablaDeRelaciones = (modulo: ModuloDeMateria): ReadonlyMap<string, Signos> =>
  new Map(
    teoriaDeApartado(modulo, "4.4")
      .split("\n")
      .flatMap((linea) => {
        const [, nombre = "", uno, otro] = FILA.exec(linea) ?? [];
        return uno && otro ? [[nombre.trim().toLowerCase(), [uno, otro] as unknown as Signos] as const] : [];
      }),
  );

export function clavesDeRelaciones(modulo: ModuloDeMateria): string[] {
  const tabla = tablaDeRelaciones(modulo);
  return CASOS_DE_RELACION.filter(({ relacion }) => tabla.has(relacion)).map(({ id }) => `s|${id}`);
}

export function preguntaDeRelacion(clave: string, modulo: ModuloDeMateria): PreguntaDeJuegoDeMateria | null {
  const caso = CASOS_DE_RELACION.find(({ id }) => clave === `s|${id}`);
  const signos = caso && tablaDeRelaciones(modulo).get(caso.relacion);
  if (!signos) return null;
  const { seccion, situacion, organismos, solucion } = caso;
  const [uno, otro] = organismos;
  const buenas = signos.map((signo) => SIGNOS_DE_RELACION.indexOf(signo));
  const detalle = contarRelacion(caso, signos);
  return {
    pregunta: {
      ...encabezar(clave, "relaciones", seccion, modulo),
      forma: "signos",
      enunciado: "¿Qué signo tiene esta relación para cada uno?",
      situacion,
      organismos,
      opciones: SIGNOS_DE_RELACION.map((signo) => NOMBRES_DE_SIGNO[signo]),
    },
    corregir(respuesta) {
      if (!("signos" in respuesta) || respuesta.signos.length !== 2) {
        throw new ErrorDeUso("Elige un signo para cada uno.");
      }
      const aciertos = respuesta.signos.filter((signo, i) => signo === buenas[i]).length;
      return correccion({
        resultado: porAciertos(aciertos, 2),
        loCorrecto: textoLimpioDeTarjeta(`${signos[0]} para ${uno}; ${signos[1]} para ${otro}`),
        buenas,
        detalle,
        solucion,
        fuentes: ["Temario §4.4 (los signos de cada relación)"],
        corrige: "documento",
        quien: "Los signos son los de la tabla de §4.4 para esa relación.",
      });
    },
    paraJuzgar: null,
    tarjeta: {
      tipo: "pregunta",
      seccion,
      anverso: textoLimpioDeTarjeta(`¿Qué relación hay entre ${uno} y ${otro}, y con qué signos?\n\n${situacion}`),
      reverso: `${detalle}\n\n${solucion}`,
    },
  };
}

function contarRelacion({ relacion, tambien, organismos }: CasoDeRelacion, signos: Signos): string {
  const otroNombre = tambien === null ? "" : ` (también vale ${tambien})`;
  return `Es **${relacion}${otroNombre}**: ${signos[0]} para ${organismos[0]} y ${signos[1]} para ${organismos[1]} (tabla de §4.4).`;
}
