/*
 * Takes the written pieces of one page through a fixed chain of passes, each fed with the result
 * of the one before, until they stand where they are read. What the page draws comes in through
 * dibujado, which many of the passes consult. Two facts about the program choose the branches:
 * whether the page came from a browser, and whether the program's name matches PINTA_SEGUIDO.
 */
import type { PDFPageProxy } from "unpdf/pdfjs";
import { tumbarLoDeLado } from "./deLado.ts";
import { alargarFlechas } from "./signos/flechasAlargadas.ts";
import { armarRaices, armarSignos } from "./signos/signosDeTex.ts";
import { adelantarPuntos } from "./signos/puntosDetras.ts";
import { partirPorLoDeDentro, separarPalabras } from "./signos/separarPalabras.ts";
import { ponerValoresDeBarras } from "./dibujos/barras.ts";
import type { Dibujado } from "./dibujos/dibujos.ts";
import type { SignoDibujado } from "./dibujos/signosTrazados.ts";
import { asentarMarcas } from "./dibujos/signosDeRayas.ts";
import { ponerCasillas } from "./dibujos/casillas.ts";
import { conLasDeTexto } from "./dibujos/letrasTrazadas.ts";
import { ponerCuadrosDeFrase } from "./dibujos/cuadrosDeFrase.ts";
import { acercarLlamadas, ponerPuntosDibujados } from "./dibujos/puntosDibujados.ts";
import type { Ecuacion } from "./formulas/pintadasPorLetras.ts";
import { colgarDeSuLetra } from "./formulas/colgadosDetras.ts";
import { ponerEnSuHueco } from "./formulas/pintadoDetras.ts";
import { conSuCuerpo, vaEnFormula } from "./renglones/cuerpoDeFormula.ts";
import { tumbarCuentas } from "./renglones/cuentas.ts";
import type { TrozoDePdf } from "./renglones/linea.ts";
import { meterLetrasDeOtra } from "./signos/letrasDeOtra.ts";
import { comoSeEscribio } from "./pagina/comoSeEscribio.ts";
import { PINTA_SEGUIDO } from "./pagina/cuadros.ts";
import { apartarNumeros } from "./pagina/numerosFlotantes.ts";
import type { Programa } from "./programa.ts";

/** Las fórmulas de una página web, palabra a palabra, y su texto, partido por donde van ellas. */
function conHuecos<T extends TrozoDePdf & SignoDibujado>(
  trozos: readonly T[],
  letras: Dibujado["letras"],
  esDeFormula: (trozo: T) => boolean,
): readonly T[] {
  // Formula pieces are cut into words first, and the set is then built from the cut pieces. Built
  // from trozos instead, it would hold objects that are no longer in the list that goes with it.
  const partidos = trozos.flatMap((trozo) => (esDeFormula(trozo) ? separarPalabras(trozo, letras) : trozo));
  return partirPorLoDeDentro(partidos, new Set(partidos.filter(esDeFormula)), letras);
}

/** Cada trozo donde se lee, que no siempre es donde o cuando se pintó. */
export function ponerEnSuSitio(
  escritos: readonly (TrozoDePdf & SignoDibujado)[],
  dibujado: Dibujado,
  pagina: PDFPageProxy,
  programa: Programa,
  ecuaciones: readonly Ecuacion[],
  deCodigo: (letra: string) => boolean,
) {
  // Un Mac guarda a su nombre lo que imprimió un navegador, con las letras de sus fórmulas trazadas igual.
  const esDeNavegador = programa.esDeNavegador || dibujado.trazadas.length > 0;
  const vaSeguido = PINTA_SEGUIDO.test(programa.quePinta);
  const esDeFormula = (trozo: TrozoDePdf) => vaEnFormula(pagina, trozo);
  // The browser test comes first, so a page with traced letters takes this branch even if
  // vaSeguido is also true. Pieces from a vaSeguido program pass untouched, and letters from
  // elsewhere are only put in for the remaining programs.
  const completos = esDeNavegador
    ? conHuecos(
        armarRaices(
          conLasDeTexto(colgarDeSuLetra(escritos, dibujado.letras, esDeFormula), armarSignos(dibujado.trazadas, true)),
        ),
        dibujado.letras,
        esDeFormula,
      )
    : vaSeguido
      ? escritos
      : meterLetrasDeOtra(escritos, dibujado.letras);
  const enteros = alargarFlechas(completos, dibujado.signos);
  const conPuntos = vaSeguido ? enteros : adelantarPuntos(enteros);
  const todos = conSuCuerpo(tumbarLoDeLado(asentarMarcas(conPuntos, dibujado.rayas)), pagina, ecuaciones);
  // Only browser pages have numbers set apart. The others get an empty list, so the result has the
  // same shape either way.
  const [trozos, numeros] = esDeNavegador ? apartarNumeros(todos) : [todos, []];
  const enCapas = esDeNavegador ? comoSeEscribio(trozos) : trozos;
  // With vaSeguido the painted order is kept, just as adelantarPuntos is skipped above.
  const seguidos = vaSeguido ? trozos : ponerEnSuHueco(enCapas, dibujado.rayas, esDeNavegador, dibujado.puntos);
  const enSuHueco = ponerValoresDeBarras(tumbarCuentas(seguidos, dibujado.rayas));
  const conCasillas = ponerCasillas(enSuHueco, dibujado.casillas);
  const conSusPuntos = ponerPuntosDibujados(
    ponerCuadrosDeFrase(conCasillas, dibujado.cuadros),
    dibujado.puntos,
    dibujado.rayas,
    deCodigo,
  );
  // The numbers set apart travel beside the pieces and miss the later passes, so the caller has to
  // place them.
  return [acercarLlamadas(conSusPuntos, dibujado.rayas), numeros] as const;
}
