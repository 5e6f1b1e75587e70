import type { PDFPageProxy } from "unpdf/pdfjs";
import {
  distinguirIguales,
  pegarInclinadas,
  ponerCifras,
  ponerPerdidos,
  ponerUnidas,
  separarElevados,
} from "./signos/devolverSignos.ts";
import { fuenteDe } from "./signos/fuente.ts";
import { distinguirLimites } from "./formulas/limites.ts";
import { ponerGuionesBlandos } from "./signos/guionesBlandos.ts";
import { quitarHuecos } from "./signos/letrasDeCalibri.ts";
import { esDeDibujos, letrasMudas, ponerPuntosMudos } from "./signos/letrasMudas.ts";
import { adelantarLosQueAbren, encogerEstirados, separarAltos } from "./signos/signosAltos.ts";
import { juntarFlechasAltas } from "./signos/flechasAltas.ts";
import { conSignosDeTex } from "./signos/signosDeTex.ts";
import { nombrarSignos } from "./signos/signosSinNombre.ts";
import { quitarPartes } from "./signos/signosPorPartes.ts";
import { ponerVoladas } from "./signos/cifrasVoladas.ts";
import { ponerTildes } from "./signos/tildesAparte.ts";
import { quitarTransparentes } from "./signos/transparentes.ts";
import { quitarSombras } from "./signos/sombras.ts";
import type { Dibujado } from "./dibujos/dibujos.ts";
import { ponerFasores } from "./dibujos/fasores.ts";
import { ponerRayadas } from "./dibujos/letrasRayadas.ts";
import { ponerEuros, ponerGuionesBajos, ponerHuecos } from "./dibujos/signosDeRayas.ts";
import { ponerHuecosDelante } from "./dibujos/huecosDelante.ts";
import { quitarNotas } from "./dibujos/pentagramas.ts";
import { cortarPorSusRayas } from "./formulas/cubiertas.ts";
import type { LetrasUnidas } from "./renglones/letrasUnidas.ts";
import type { trozosConSuCelda } from "./tablas/celdas.ts";
import { quitarNube } from "./pagina/ejes.ts";

export type Letras = Awaited<ReturnType<PDFPageProxy["getTextContent"]>>["styles"];

const SIN_MEDIDAS = { ascent: 0, descent: 0, vertical: false, fontFamily: "" };

/**
 * La de los signos perdidos puede no tener otros, las dibujadas que van seguidas llegan todas como la primera, y de una que no dice
 * sus letras puede no llegar ninguna.
 */
export function conLasQueFaltan(letras: Letras, pagina: PDFPageProxy, visto: Dibujado): Letras {
  const puestas = [...visto.perdidos, ...visto.unidas, ...visto.elevados].map(({ fontName }) => fontName);
  const medidasDe = (letra: string) =>
    fuenteDe(pagina, letra)?.isType3Font ? { ...SIN_MEDIDAS, ascent: NaN, descent: NaN } : SIN_MEDIDAS;
  return {
    ...Object.fromEntries([...puestas, ...visto.porSuForma.keys()].map((letra) => [letra, medidasDe(letra)])),
    ...letras,
  };
}

export type TrozoConSusSignos = Awaited<ReturnType<typeof conSusSignos>>["escritos"][number];

/** Los trozos de texto de una página, con cada signo por el suyo, y cuántos hay de los que no se puede leer nada. */
export async function conSusSignos(
  pagina: PDFPageProxy,
  items: Awaited<ReturnType<typeof trozosConSuCelda>>,
  letras: Letras,
  {
    letras: pintadas,
    imagenes,
    rayas,
    fasores,
    rayadas,
    perdidos,
    tildes,
    unidas,
    iguales,
    cifras,
    numeradas,
    seguidas,
    pegadas,
    voladas,
    elevados,
    escrito,
    altos,
    estirados,
  }: Dibujado,
  letrasUnidas: LetrasUnidas,
) {
  const conLetras = quitarHuecos(ponerCifras(items, numeradas), seguidas);
  // Los guiones blandos, que el lector se salta, también cuentan como letras.
  const conGuiones = ponerGuionesBlandos(conLetras, escrito, pintadas);
  const separados = separarElevados(pegarInclinadas(ponerCifras(conGuiones, cifras), pegadas), elevados);
  const enAlto = ponerVoladas(separados, voladas);
  const distintos = distinguirIguales(ponerPerdidos(ponerUnidas(enAlto, unidas), perdidos), iguales);
  // Un número transparente casi en el sitio del que se ve parecería su sombra, o él la del otro.
  const visibles = quitarTransparentes(encogerEstirados(distintos, estirados), pintadas);
  const conPartes = ponerTildes(adelantarLosQueAbren(separarAltos(quitarSombras(visibles), altos)), tildes);
  const enteros = quitarPartes(conPartes);
  const conNombre = Object.fromEntries(
    Object.entries(letras).map(([letra, suya]) => {
      const fuente = fuenteDe(pagina, letra);
      return [letra, { ...suya, nombre: fuente?.name, losNombra: Boolean(fuente?.differences?.size) }];
    }),
  );
  const nombrados = quitarNube(nombrarSignos(enteros, conNombre));
  const cortados = cortarPorSusRayas(conSignosDeTex(juntarFlechasAltas(nombrados), conNombre), rayas, pintadas);
  const deTex = ponerRayadas(cortados, rayadas, pintadas);
  const completos = ponerHuecos(
    ponerEuros(ponerGuionesBajos(ponerFasores(deTex, fasores, pintadas), rayas, pintadas), rayas),
    rayas,
    imagenes,
  );
  const todos = ponerPuntosMudos(quitarNotas(distinguirLimites(completos, rayas), rayas));
  const mudas = letrasMudas(todos, conNombre);
  const legibles = todos.filter(({ fontName }) => !mudas.has(fontName));
  return {
    escritos: letrasUnidas.apartar(ponerHuecosDelante(legibles, rayas)),
    mudos: todos.filter(({ fontName }) => mudas.has(fontName) && !esDeDibujos(conNombre[fontName]!.nombre)).length,
  };
}
