import { type Raya, RAYAS_DE_UNA_PAGINA } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { cuentasEnT } from "./cuentasEnT.ts";
import type { TrozoDeCelda } from "./enSuCelda.ts";
import { leerRenglones } from "./entreRayas.ts";
import { filasConRayas } from "./filasConRayas.ts";
import { llevanOtraDentro, partirPorTramos, tieneUnTramoPorFila } from "./filasDeTramos.ts";
import { tablasDeColor } from "./filasDeColor.ts";
import { conSusFilas } from "./filasSinRaya.ts";
import { esFormulario, leerFormulario } from "./formularios.ts";
import { hojasDeCalculo } from "./hojasDeCalculo.ts";
import { buscarTablasDeRayas } from "./huecos.ts";
import { conSusMedidas } from "./medidasDeUnGrupo.ts";
import { conSusNombres } from "./nombresDeFuera.ts";
import { ponerLasDePie } from "./rayasDeCelda.ts";
import { buscarRejas, HOLGURA, lineasDentro, type Reja } from "./rejas.ts";
import { partirPorLasDemas, partirPorSusFilas, rejasEscritas } from "./rejasEscritas.ts";
import { escritoEn } from "./renglonesDeTabla.ts";
import { conSuResumen } from "./resumenDeDebajo.ts";

const POCAS_FILAS = 3;

/** La web que no pone rayas de pie entre los nombres de las columnas sí pone las demás. */
const separaSusFilas = ({ arriba, techo, celdas }: Reja): boolean => arriba === techo && celdas.at(-1)!.fila > 1;

type EnLineas = (rejas: readonly Reja[]) => readonly LineaDePdf[];

/** Las tablas con rayas de una página, con lo escrito en ella ya separado por sus celdas y por los recuadros de sus formularios. */
export function rejasDePagina(
  pintadas: readonly Raya[],
  trozos: readonly TrozoDeCelda[],
  enLineas: EnLineas,
  esDeTex = false,
  fondos: readonly Raya[] = [],
) {
  const { todas, rejas, lineas } = buscarTablas(pintadas, trozos, enLineas, esDeTex, fondos);
  const formularios = todas.filter((reja) => !rejas.some((una) => seTapan(una, reja)) && esFormulario(reja, lineas));
  if (formularios.length === 0) return { todas, rejas, lineas };
  return formularios.reduce(
    (leido, reja) => {
      const { tablas, lineas: puestas } = leerFormulario(reja, leido.lineas);
      return { todas, rejas: [...leido.rejas, ...tablas], lineas: puestas };
    },
    { todas, rejas, lineas: enLineas([...rejas, ...formularios]) },
  );
}

/** Hay programas que pintan las cuatro de cada celda: la que hay entre dos, dos veces. */
function sinRepetidas(rayas: readonly Raya[]): readonly Raya[] {
  if (rayas.length <= RAYAS_DE_UNA_PAGINA) return rayas;
  const sitioDe = ({ x, fin, abajo, arriba }: Raya) => [x, fin, abajo, arriba].map(Math.round).join(" ");
  return [...new Map(rayas.map((raya) => [sitioDe(raya), raya])).values()];
}

function buscarTablas(
  todasLasPintadas: readonly Raya[],
  trozos: readonly TrozoDeCelda[],
  enLineas: EnLineas,
  esDeTex: boolean,
  fondos: readonly Raya[],
) {
  const pintadas = sinRepetidas(todasLasPintadas.filter(({ esFondo }) => !esFondo));
  const rayas = ponerLasDePie(pintadas, trozos);
  const halladas = buscarRejas(rayas, 1);
  const todas = halladas.filter((reja) => !esDeUnaFila(reja));
  const deFormulario = halladas.filter((reja) => esDeUnaFila(reja) && seConfunden(reja, trozos));
  const conMedidas = todas.map((reja) => {
    const suya = conSusMedidas(reja, trozos);
    return esDeTex ? partirPorTramos(suya, rayas, trozos) : suya;
  });
  const conRayas = rejasEscritas(conMedidas, trozos);
  const sinEscribir = conMedidas.filter((reja) => !conRayas.includes(reja));
  const escritas = conRayas.map((reja) => {
    const entera = conSusNombres(partirPorSusFilas(partirPorLasDemas(reja, trozos), trozos), trozos);
    const deUnaFila = esDeTex && tieneUnTramoPorFila(entera, pintadas);
    const puedeTenerMas = !(deUnaFila || separaSusFilas(entera)) || llevanOtraDentro(entera, trozos);
    const conFilas = puedeTenerMas ? conSusFilas(entera, trozos, rayas) : entera;
    return conSuResumen({ ...conFilas, deUnaFila: deUnaFila && conFilas === entera }, trozos);
  });
  const deRayas = [
    ...escritas,
    ...deFormulario.map((reja) => ({ ...reja, deUnaFila: true })),
    ...buscarTablasDeRayas(sinLasQueSobran(rayas, pintadas, sinEscribir), trozos),
  ];
  const enT = cuentasEnT(pintadas, trozos).filter((cuenta) => !deRayas.some((reja) => seTapan(reja, cuenta)));
  const sinRaya = [...tablasDeColor(fondos, trozos), ...hojasDeCalculo(trozos)];
  const conRaya = [...deRayas, ...enT];
  const posibles = [...conRaya, ...sinRaya.filter((reja) => !conRaya.some((otra) => seTapan(otra, reja)))];
  const separadas = enLineas(posibles);
  const buenas = lasQueCuadran(posibles, separadas);
  if (buenas.length === posibles.length) return { todas, rejas: buenas, lineas: separadas };
  // Con raya sólo bajo la cabecera, las de pie pueden no separar todas las columnas: entonces las separan los huecos.
  const malas = escritas.filter((reja, i) => !buenas.includes(reja) && conRayas[i]!.celdas.at(-1)!.fila < POCAS_FILAS);
  const otras = malas[0] ? buscarTablasDeRayas(sinLasDePie(rayas, malas), trozos) : [];
  const nuevas = otras.filter(
    (otra) => malas.some((mala) => laCubre(otra, mala)) && !buenas.some((una) => seTapan(una, otra)),
  );
  const rejas = nuevas[0] ? [...buenas, ...lasQueCuadran(nuevas, enLineas([...buenas, ...nuevas]))] : buenas;
  return { todas, rejas, lineas: enLineas(rejas) };
}

/** El recuadro de varias cosas, una al lado de otra, casi nunca es una tabla. */
const esDeUnaFila = ({ celdas, techo }: Reja): boolean =>
  celdas.every(({ fila, alto }) => fila === 0 && alto === 1) && (techo === undefined || celdas.length === 0);

/**
 * «Nombre:» y, debajo, «Número:»; y en la celda de al lado, «Fecha:» y, debajo, «21 de mayo»: leída por renglones, la fecha sería
 * el número.
 */
function seConfunden(reja: Reja, trozos: readonly TrozoDeCelda[]): boolean {
  const renglones = leerRenglones(reja, trozos) ?? [];
  const escritos = reja.celdas.map((celda) => renglones.map((uno) => escritoEn(uno, celda)?.texto.trim() ?? ""));
  const pregunta = (texto = "") => /\p{L} ?:$/u.test(texto);
  return escritos.some((suyos, i) =>
    suyos.some((texto, j) => {
      const [debajo, alLado] = [suyos[j + 1], escritos[i - 1]?.[j + 1]];
      return pregunta(texto) && debajo && !pregunta(debajo) && pregunta(alLado);
    }),
  );
}

const lasQueCuadran = (rejas: readonly Reja[], lineas: readonly LineaDePdf[]): Reja[] =>
  rejas.filter((reja) => filasConRayas(reja, lineasDentro(reja, lineas)));

const seTapan = (una: Raya, otra: Raya): boolean =>
  una.x < otra.fin && otra.x < una.fin && una.abajo < otra.arriba && otra.abajo < una.arriba;

/** Un trozo de una tabla más ancha se llevaría el final de sus filas. */
const laCubre = (una: Raya, mala: Raya): boolean =>
  una.x < mala.x + HOLGURA && una.fin > mala.fin - HOLGURA && seTapan(una, mala);

/** Las que se han puesto entre las columnas, si con ellas no ha salido una tabla. */
function sinLasQueSobran(rayas: readonly Raya[], pintadas: readonly Raya[], rejas: readonly Reja[]): readonly Raya[] {
  if (rejas.length === 0 || rayas === pintadas) return rayas;
  const suyas = new Set(pintadas);
  return rayas.filter((raya) => suyas.has(raya) || !rejas.some((reja) => seTapan(raya, reja)));
}

const sinLasDePie = (rayas: readonly Raya[], rejas: readonly Raya[]): Raya[] =>
  rayas.filter((raya) => raya.fin - raya.x > raya.arriba - raya.abajo || !rejas.some((reja) => seTapan(raya, reja)));
