import type {
  CasillaCorregida,
  RespuestaDeJuegoDeMateria,
  VistaDePreguntaDeMateria,
} from "../../../../bridge/contrato/juegosDeMaterias.ts";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import type { ClaveDeJuegoDeMateria } from "../../../../comun/juegos/claves.ts";
import type { CasillaNumerica } from "../../../../comun/numeros/casilla.ts";
import {
  compararConLaOficial,
  rotulosDeVeredicto,
  VEREDICTOS_QUE_PASAN,
} from "../../../../comun/numeros/compararConLaOficial.ts";
import { contraerArticulos } from "../../../../comun/texto/articulos.ts";
import type { ModuloDeMateria } from "../../../materias/index.ts";
import { porAciertos } from "../../loComun.ts";
import { tablaMarkdown } from "../fracciones.ts";
import {
  type Correccion,
  correccion,
  encabezar,
  type PreguntaDeJuegoDeMateria,
  sonLosMismos,
  textoLimpioDeTarjeta,
} from "../pregunta.ts";
import type { EjercicioDeEstadistica } from "./ejercicio.ts";

export function montarPregunta(
  clave: string,
  juego: ClaveDeJuegoDeMateria,
  ejercicio: EjercicioDeEstadistica,
  modulo: ModuloDeMateria,
): PreguntaDeJuegoDeMateria {
  const { seccion, loCorrecto, detalle, fuentes } = ejercicio;
  return {
    pregunta: { ...encabezar(clave, juego, seccion, modulo), ...loQueSeVe(ejercicio) },
    corregir: (respuesta) =>
      correccion({
        ...corregir(ejercicio, respuesta),
        loCorrecto,
        detalle,
        fuentes,
        corrige: "motor",
        quien:
          juego === "graficos"
            ? "Lo dicen las tablas del temario (§1.1 y §1.4)."
            : "Lo ha calculado el motor de Estadística, como en el examen.",
      }),
    paraJuzgar: null,
    tarjeta: {
      tipo: "pregunta",
      seccion,
      anverso: textoLimpioDeTarjeta(textoDeLaPregunta(ejercicio)),
      reverso: textoLimpioDeTarjeta(`${loCorrecto}.\n\n${detalle}\n\nFuente: ${fuentes.join("; ")}.`),
    },
  };
}

type SinEncabezar<T> = T extends unknown ? Omit<T, "clave" | "juego" | "apartado" | "tituloDelApartado"> : never;

/** Sin una sola cifra de la solución. */
function loQueSeVe(ejercicio: EjercicioDeEstadistica): SinEncabezar<VistaDePreguntaDeMateria> {
  const { enunciado } = ejercicio;
  const casillas = ejercicio.casillas.map(({ etiqueta }) => ({ etiqueta }));
  switch (ejercicio.forma) {
    case "tabla": {
      const { forma, cabecera, filas, debajo } = ejercicio;
      return { forma, enunciado, cabecera, filas, casillas, debajo };
    }
    case "numeros": {
      const { forma, contexto } = ejercicio;
      return { forma, enunciado, contexto, casillas };
    }
    case "fila": {
      const { forma, cabecera, filas, pideFila, afirmacion } = ejercicio;
      return { forma, enunciado, cabecera, filas, pideFila, afirmacion, casillas };
    }
    case "arbol-probabilidad": {
      const { forma, ramas, debajo } = ejercicio;
      return { forma, enunciado, ramas, casillas, debajo };
    }
    case "clasificar": {
      const { forma, situacion, tipos, graficos } = ejercicio;
      return { forma, enunciado, situacion, tipos, graficos };
    }
    default:
      return ejercicio satisfies never;
  }
}

function textoDeLaPregunta(ejercicio: EjercicioDeEstadistica): string {
  const { enunciado } = ejercicio;
  switch (ejercicio.forma) {
    case "tabla": {
      const filas = ejercicio.filas.map((fila) => fila.map((celda) => ("dato" in celda ? celda.dato : "…")));
      return `${enunciado}\n\n${tablaMarkdown(ejercicio.cabecera, filas)}`;
    }
    case "numeros":
      return [ejercicio.contexto, enunciado].filter(Boolean).join("\n\n");
    case "fila":
      return `${enunciado}\n\n${tablaMarkdown(ejercicio.cabecera, ejercicio.filas)}`;
    case "arbol-probabilidad":
      return enunciado;
    case "clasificar":
      return `${ejercicio.situacion}\n\n${enunciado}`;
    default:
      return ejercicio satisfies never;
  }
}

type Juicio = Pick<Correccion, "resultado"> & Partial<Correccion>;

const losDos = (uno: boolean, otro: boolean) => porAciertos(Number(uno) + Number(otro), 2);

function corregir(ejercicio: EjercicioDeEstadistica, respuesta: RespuestaDeJuegoDeMateria): Juicio {
  switch (ejercicio.forma) {
    case "tabla":
    case "numeros":
    case "arbol-probabilidad": {
      const casillas = corregirCasillas(ejercicio.casillas, respuesta);
      const pasan = casillas.filter(({ pasa }) => pasa).length;
      const resultado = pasan === casillas.length ? "bien" : 2 * pasan >= casillas.length ? "a_medias" : "mal";
      return { resultado, casillas };
    }
    case "fila":
      return corregirFila(ejercicio, respuesta);
    case "clasificar": {
      if (!("tipo" in respuesta) || respuesta.tipo >= ejercicio.tipos.length) {
        throw new ErrorDeUso("Elige qué se quiere representar.");
      }
      if (respuesta.graficos.some((cual) => cual >= ejercicio.graficos.length)) {
        throw new ErrorDeUso("Marca los gráficos que sirven.");
      }
      const { tipoBueno, graficosBuenos } = ejercicio;
      const resultado = losDos(respuesta.tipo === tipoBueno, sonLosMismos(respuesta.graficos, graficosBuenos));
      return { resultado, buenas: graficosBuenos, tipoBueno };
    }
    default:
      return ejercicio satisfies never;
  }
}

function corregirFila(
  ejercicio: Extract<EjercicioDeEstadistica, { forma: "fila" }>,
  respuesta: RespuestaDeJuegoDeMateria,
): Juicio {
  const { filas, filaBuena, afirmacion, cierto, pideFila } = ejercicio;
  if (!("fila" in respuesta) || respuesta.fila >= filas.length) throw new ErrorDeUso("Toca una fila de la tabla.");
  if (afirmacion !== null && respuesta.cierto === null) throw new ErrorDeUso("Di si la afirmación es cierta o no.");
  const laFila = respuesta.fila === filaBuena;
  const casillas = afirmacion === null ? corregirCasillas(ejercicio.casillas, respuesta) : [];
  const loDemas = afirmacion === null ? casillas.every(({ pasa }) => pasa) : respuesta.cierto === cierto;
  return {
    resultado: losDos(laFila, loDemas),
    buenas: [filaBuena],
    pista: laFila ? null : contraerArticulos(`La fila de ${pideFila} no es ésa.`),
    casillas,
    fila: { buena: filaBuena, cierto },
  };
}

function corregirCasillas(
  casillas: readonly CasillaNumerica[],
  respuesta: RespuestaDeJuegoDeMateria,
): CasillaCorregida[] {
  const numeros = "numeros" in respuesta ? respuesta.numeros : [];
  if (numeros.length !== casillas.length) throw new ErrorDeUso("Faltan casillas por mandar.");
  if (numeros.length > 0 && numeros.every((numero) => numero.trim() === "")) {
    throw new ErrorDeUso("Escribe al menos un número.");
  }
  return casillas.map((casilla, i) => {
    const escrito = numeros[i]!;
    const { veredicto, frase } = compararConLaOficial(escrito, casilla, "practica");
    if (veredicto === "ilegible") {
      throw new ErrorDeUso(
        `«${escrito}» no es un número. Escríbelo como 156,67, 66,67 % o 1/22, o deja la casilla en blanco.`,
      );
    }
    const { etiqueta, oficial } = casilla;
    const pasa = VEREDICTOS_QUE_PASAN.includes(veredicto);
    return { etiqueta, escrito, pasa, rotulo: rotulosDeVeredicto[veredicto], frase, oficial };
  });
}
