import { acabaLaFrase, VARIAS_PALABRAS } from "./frase.ts";
import { vaEntreComillas } from "./letraDeMaquina.ts";
import type { LineaDePdf } from "./linea.ts";
import { anchoDeLaPrimera } from "./primeraPalabra.ts";
import { PUNTO_SUELTO } from "./puntosDeCodigo.ts";

/** En un punto, una orden que deja sitio detrás para lo que lleva debajo: es otra, o lo que la explica. */
function acabaUnaOrden(linea: LineaDePdf, siguiente: LineaDePdf, margen: number): boolean {
  const [punto, ...orden] = linea.piezas ?? [];
  return (
    punto !== undefined &&
    PUNTO_SUELTO.test(punto.texto) &&
    orden[0]?.fija === true &&
    orden.every(({ fija, texto }) => fija || !/\p{L}/u.test(texto)) && // el «∼» de una fórmula de R va en otra letra
    siguiente.y < linea.y &&
    linea.fin + anchoDeLaPrimera(siguiente) + linea.tam < margen
  );
}

const PROGRAMA = /^\p{Ll}[\p{L}\d_-]{4,}(?= )/u;

/** «jellyfish count hash», «jellyfish merge hash», «jellyfish cite»: cada orden empieza por su programa, por larga que sea la de antes. */
const estaEnUnaSinopsis = (lineas: readonly LineaDePdf[], i: number): boolean =>
  [i - 1, i].some((desde) => {
    const tres = lineas.slice(Math.max(desde, 0), desde + 3);
    const programa = PROGRAMA.exec(tres[0]?.texto ?? "")?.[0];
    return (
      programa !== undefined &&
      tres.length === 3 &&
      tres.every(
        ({ texto, x }) =>
          texto.startsWith(`${programa} `) && !VARIAS_PALABRAS.test(texto) && Math.abs(x - tres[0]!.x) < 0.1,
      )
    );
  });

/** La de una orden, que en un manual va delante de lo que hace: «−v», «--help». */
const OPCION = /^[−–-]{1,2}\p{L}/u;

/** Lo que hace la de antes puede estar más adentro, y llegar más allá que las opciones. */
const empiezaOtraOpcion = (lineas: readonly LineaDePdf[], linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  OPCION.test(siguiente.texto) &&
  acabaLaFrase(linea) &&
  siguiente.x < linea.x + 0.1 * linea.tam &&
  lineas.some(
    ({ x, fin, tam }) =>
      tam === linea.tam && x < linea.fin && fin > linea.fin + anchoDeLaPrimera(siguiente) + 0.8 * linea.tam,
  );

/** «‘-h’», y debajo su otro nombre, «‘--help’», o más adentro lo que hace. */
const nombraUnaOpcion = ({ piezas = [], x, y, tam }: LineaDePdf, siguiente: LineaDePdf): boolean =>
  vaEntreComillas(piezas) &&
  piezas[1]!.fija === true &&
  siguiente.y < y &&
  (siguiente.x > x + 2 * tam || (Math.abs(siguiente.x - x) < 0.1 * tam && vaEntreComillas(siguiente.piezas ?? [])));

/** El de un programa, en la letra del texto. */
const COMENTARIO = /^(?:#|%|\/\/) \S/;

/** «pred esPar (n: Z) {»: lo que define una especificación escrita en letra de texto, detrás de lo que definía la de antes. */
const DECLARA = /^\p{Ll}+ \p{L}[\p{L}\d]* ?\((?:in )?\p{L}[\p{L}\d]* ?: /u;

/** Los renglones de un programa que no va en letra de máquina. */
const sonDeUnPrograma = (linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  (/[;}]$/.test(linea.texto) && DECLARA.test(siguiente.texto)) ||
  [linea, siguiente].every(({ texto }) => COMENTARIO.test(texto));

/** «(%i5) diff(f, x);», «(d16)»: lo que se le pide a Maxima y lo que contesta. */
const DE_MAXIMA = /^\((?:%[io]|[cd])\d+\)(?: |$)/;

const contestaMaxima = (linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  DE_MAXIMA.test(siguiente.texto) && (siguiente.x > linea.x + linea.tam || DE_MAXIMA.test(linea.texto));

/** Cada orden y cada opción de un manual va en su renglón, y debajo o más adentro, lo que hace. */
export function empiezaOtraOrden(lineas: readonly LineaDePdf[], i: number, margen: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  return (
    empiezaOtraOpcion(lineas, linea, siguiente) ||
    [nombraUnaOpcion, sonDeUnPrograma, contestaMaxima].some((empieza) => empieza(linea, siguiente)) ||
    acabaUnaOrden(linea, siguiente, margen) ||
    estaEnUnaSinopsis(lineas, i)
  );
}
