import type { CuadroDePunnett } from "../../../../../bridge/contrato/juegosDeMaterias.ts";
import { ErrorDeUso } from "../../../../../comun/errores.ts";
import { soloLaCifra } from "../../../../../comun/numeros/leerNumero.ts";
import type { ModuloDeMateria } from "../../../../materias/index.ts";
import {
  decimalesExactos,
  type Fraccion,
  fraccion,
  fraccionesIguales,
  tablaMarkdown,
  textoDeFraccion,
  valorDeFraccion,
} from "../../fracciones.ts";
import {
  bienOMal,
  correccion,
  encabezar,
  exigirTextoDeRespuesta,
  type PreguntaDeJuegoDeMateria,
  textoLimpioDeTarjeta,
} from "../../pregunta.ts";
import { escribirMiles, fraccionConPorcentaje, type ProblemaDeCruce, problemaDeCruce } from "./problemas.ts";
import { type Cuadro, escribirGenotipo, type Gameto } from "./punnett.ts";

export function preguntaDeCruce(clave: string, modulo: ModuloDeMateria): PreguntaDeJuegoDeMateria | null {
  const problema = problemaDeCruce(clave);
  if (!problema) return null;
  const { seccion, enunciado, pide, respuesta: buena, explicacion, fuentes } = problema;
  const loCorrecto = pide === "cuantas" ? `${escribirMiles(buena.n)} plantas` : fraccionConPorcentaje(buena);
  const cuadro = cuadroParaMostrar(problema.cuadro);
  const tabla = tablaMarkdown(
    ["", ...cuadro.columnas],
    cuadro.filas.map((fila, i) => [fila, ...cuadro.casillas[i]!]),
  );
  return {
    pregunta: { ...encabezar(clave, "cruces", seccion, modulo), forma: "numero", enunciado, pide },
    corregir(respuesta) {
      const texto = soloLaCifra(exigirTextoDeRespuesta(respuesta)).replace(/\s+/g, " ");
      const redondeado = pide === "probabilidad" && aceptaRedondeo(texto, buena);
      return correccion({
        resultado: bienOMal(redondeado || fraccionesIguales(leerRespuesta(problema, texto), buena)),
        loCorrecto,
        detalle: explicacion,
        cuadro,
        pista: redondeado ? "Has escrito un redondeo: vale, porque esta fracción no tiene un decimal exacto." : null,
        fuentes,
        corrige: "motor",
        quien: "Lo ha calculado el motor de cruces, con el cuadro de Punnett.",
      });
    },
    paraJuzgar: null,
    tarjeta: {
      tipo: "pregunta",
      seccion,
      anverso: textoLimpioDeTarjeta(enunciado),
      reverso: textoLimpioDeTarjeta(`${loCorrecto}\n\n${tabla}\n\n${explicacion}\n\nFuente: ${fuentes.join("; ")}.`),
    },
  };
}

const escribirGameto = ({ alelos, p }: Gameto) => `${alelos.join("")} (${textoDeFraccion(p)})`;

const cuadroParaMostrar = ({ filas, columnas, casillas }: Cuadro): CuadroDePunnett => ({
  filas: filas.map(escribirGameto),
  columnas: columnas.map(escribirGameto),
  casillas: casillas.map((fila) => fila.map(({ genotipo }) => escribirGenotipo(genotipo))),
});

const leerRespuesta = ({ pide }: ProblemaDeCruce, texto: string): Fraccion => {
  const leida = pide === "cuantas" ? leerPlantas(texto) : leerProbabilidad(texto);
  if (leida) return leida;
  throw new ErrorDeUso(
    pide === "cuantas"
      ? "Escribe un número entero de plantas, como «333»."
      : "Escribe una fracción («1/4»), un porcentaje con su signo («25 %») o un decimal de 0 a 1 («0,25»).",
  );
};

const leerPlantas = (texto: string): Fraccion | null =>
  /^\d{1,3}(?:[\s.]?\d{3})*$/.test(texto) ? fraccion(Number(texto.replace(/\D/g, ""))) : null;

function leerProbabilidad(texto: string): Fraccion | null {
  const [, arriba, abajo] = /^(\d{1,4}) ?\/ ?(\d{1,5})$/.exec(texto) ?? [];
  const [, tanto] = /^(\d{1,3}(?:[.,]\d{1,4})?) ?%$/.exec(texto) ?? [];
  const [decimal] = /^(?:0|0?[.,]\d{1,6}|1(?:[.,]0{1,6})?)$/.exec(texto) ?? [];
  let leida: Fraccion | null = null;
  if (arriba !== undefined && Number(abajo) !== 0) leida = fraccion(Number(arriba), Number(abajo));
  else if (tanto !== undefined) leida = deDecimal(tanto, 100);
  else if (decimal !== undefined) leida = deDecimal(decimal);
  return leida && leida.n <= leida.d ? leida : null;
}

/** Cifra a cifra: 0,25 es 25/100, sin pasar por un número que no sea exacto. */
function deDecimal(texto: string, entre = 1): Fraccion {
  const [entera = "", decimales = ""] = texto.split(/[.,]/);
  return fraccion(Number(entera + decimales), 10 ** decimales.length * entre);
}

/** Sólo vale redondear lo que no se puede escribir entero. */
function aceptaRedondeo(texto: string, exacta: Fraccion): boolean {
  if (decimalesExactos(exacta) !== null) return false;
  const [, tanto, suyos = ""] = /^(\d{1,3}(?:[.,](\d{1,4}))?) ?%$/.exec(texto) ?? [];
  const [, decimales = ""] = /^0?[.,](\d{2,6})$/.exec(texto) ?? [];
  if (tanto === undefined && decimales === "") return false;
  const cifras = tanto === undefined ? decimales.length : suyos.length + 2;
  const escrito = tanto === undefined ? Number(`0.${decimales}`) : Number(tanto.replace(",", ".")) / 100;
  return Math.abs(escrito - valorDeFraccion(exacta)) <= 0.5 * 10 ** -cifras + 1e-12;
}
