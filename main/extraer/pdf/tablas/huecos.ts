import { type Raya, RAYAS_DE_UNA_PAGINA, unirSeguidas } from "../dibujos/trazados.ts";
import { enMedioDe, type Trozo } from "../trozo.ts";
import { recortarLoQueSeSale } from "./apretadas.ts";
import { estanAlineados, HOLGURA, leerRenglones, llevaUnaCosa } from "./entreRayas.ts";
import { separanFilas } from "./rayasEntreFilas.ts";
import { comoReja } from "./rejaDeHuecos.ts";
import type { Reja } from "./rejas.ts";
import {
  type Banda,
  enColumna,
  esDeFormula,
  esDeQuebrado,
  esDeSuma,
  juntarEnRenglones,
  PEQUENA,
  ponerQuebrados,
  type Renglon,
} from "./renglonesDeTabla.ts";

/** Las de un quebrado o un subrayado son más cortas que las de una tabla. */
const LARGO = 60;

/** La de «n | aₙ» tampoco es muy larga, pero lleva tres iguales, y más largas que sus números. */
const LARGO_DE_TRES = 25;

/** Una web pone bajo la cabecera una raya de dos píxeles: una más gruesa ya es una banda de color. */
const GRUESA = 2;

/** Entre las dos de una raya doble no cabe una letra. */
const RAYA_DOBLE = 4;

/** Lo más que baja un renglón de la cabecera a la primera fila, con la raya en medio. */
const SALTO_DE_FILA = 3;

/**
 * Las tablas que sólo llevan rayas de lado a lado: las de LaTeX, arriba, bajo la cabecera, abajo y, a veces, entre las
 * filas; otras, sólo bajo la cabecera.
 * Sus columnas son los huecos que bajan limpios por toda ella, y sus filas, los renglones que no siguen al de encima.
 */
export function buscarTablasDeRayas(pintadas: readonly Raya[], escritos: readonly Trozo[]): Reja[] {
  // Una página web pinta la de cada celda, pegada a la de al lado, de izquierda a derecha o al revés.
  const rayas = unirSeguidas(pintadas, HOLGURA / 2);
  const tumbadas = rayas.filter(({ x, fin, abajo, arriba }) => fin - x > LARGO_DE_TRES && arriba - abajo < GRUESA);
  if (tumbadas.length > RAYAS_DE_UNA_PAGINA) return [];
  const iguales = Map.groupBy(tumbadas, (raya) => tumbadas.find((otra) => sonIguales(raya, otra))!);
  const grupos = new Map(
    [...iguales].filter(([{ x, fin }, suyas]) => {
      return fin - x > LARGO || (suyas.length > 2 && !suyas.some((raya) => esDeFormula(raya, escritos)));
    }),
  );
  const deTablas = new Set([...grupos.values()].filter(({ length }) => length > 2).flat());
  const deFormulas = rayas.filter((raya) => !deTablas.has(raya));
  const trozos =
    grupos.size > 0 ? ponerQuebrados(recortarLoQueSeSale(escritos.map(enSuRenglon)), deFormulas) : escritos;
  return [...grupos.values()].flatMap((suyas) => {
    const deAlto = suyas.toSorted((a, b) => b.abajo - a.abajo);
    const juntas = suyas.length > 2 ? separarTablas(deAlto, rayas, trozos) : [];
    const enteras = juntas.filter((una) => !sigueFuera(una, trozos)).flatMap((una) => comoReja(una) ?? []);
    // Varias tablas igual de anchas en una página, cada una con su raya.
    const sueltas = enteras[0] ? [] : deAlto.flatMap((raya) => bajoSuCabecera(raya, rayas, trozos));
    return [...enteras, ...sueltas.flatMap((una) => comoReja(una) ?? [])];
  });
}

/** Los signos altos de LaTeX cuelgan de un punto más alto que su renglón. */
const enSuRenglon = (trozo: Trozo): Trozo =>
  trozo.alto ? { ...trozo, transform: enMedioDe(trozo.alto, trozo.transform[4]!, trozo.transform[3]!) } : trozo;

const sonIguales = (una: Raya, otra: Raya) =>
  Math.abs(una.x - otra.x) < HOLGURA && Math.abs(una.fin - otra.fin) < HOLGURA;

/** Con una sola raya, la tabla llega hasta donde sus renglones van tan juntos como los de los dos lados de ella. */
function bajoSuCabecera(raya: Raya, rayas: readonly Raya[], trozos: readonly Trozo[]): Banda[][] {
  const { x, fin, abajo } = raya;
  const deSuAncho = trozos.filter(({ str, width, transform }) => {
    return str.trim() && transform[4]! < fin && transform[4]! + width > x;
  });
  const cuerpo = Math.max(
    ...deSuAncho.flatMap(({ transform: [, , , tam = 0, , y = 0] }) => {
      return y < abajo && y > abajo - SALTO_DE_FILA * tam ? [tam] : [];
    }),
  );
  const suyos = deSuAncho.filter(({ transform }) => transform[3]! < cuerpo / PEQUENA);
  const renglones = suyos[0] ? juntarEnRenglones(suyos) : [];
  const primero = renglones.findIndex(({ y, tam }) => y + tam / 4 < abajo);
  const [nombres, fila] = [renglones[primero - 1], renglones[primero]];
  if (!nombres || !fila || nombres.y - fila.y > SALTO_DE_FILA * fila.tam || esDeFormula(raya, suyos)) return [];
  // Los quebrados separan sus filas, pero no lo que se ve entre ellas.
  const estaLejos = (uno: Renglon, otro: Renglon | undefined) =>
    !otro || uno.abajo - otro.arriba > 1.2 * (nombres.y - fila.y);
  const desde = renglones.findLastIndex((uno, i) => i < primero - 1 && estaLejos(uno, renglones[i + 1])) + 1;
  // Bajo la raya de la cabecera de una página, nada va debajo de lo que ella lleva.
  const vaBajoSuNombre = enColumna(nombres, fila.tramos[0]!).length > 0;
  const hasta = renglones.findIndex((uno, i) => {
    const siguiente = renglones[i + 1];
    if (i < primero) return false;
    if (siguiente && vaBajoSuNombre && empiezaUnParrafo(siguiente, renglones[i + 2], nombres)) return true;
    if (!estaLejos(uno, siguiente)) return false;
    return i === primero || !siguiente || !empiezaOtroGrupo(siguiente, [fila, uno], raya, rayas);
  });
  const [arriba, hastaAbajo] = [renglones[desde]!.arriba + fila.tam / 2, renglones[hasta]!.abajo - fila.tam / 2];
  // Otra raya cerca es de la misma tabla: ésta no la cruza entera.
  const alrededor = { x, fin, arriba: arriba + fila.tam, abajo: hastaAbajo - fila.tam };
  const hayOtra = rayas.some((otra) => {
    return Math.abs(otra.abajo - abajo) > HOLGURA && estaEntre(otra, alrededor) && !esDeQuebrado(otra, suyos);
  });
  if (hasta === primero || hayOtra) return [];
  const bandas = [
    { x, fin, arriba, abajo },
    { x, fin, arriba: abajo, abajo: hastaAbajo },
  ].flatMap((sitio) => {
    const escritos = leerRenglones(sitio, trozos);
    return escritos ? [{ ...sitio, renglones: escritos }] : [];
  });
  return bandas.length === 2 ? [bandas] : [];
}

/** Un solo texto pasa por debajo de casi todos los nombres, y detrás no hay otra fila, que haría de él el título de un grupo. */
const empiezaUnParrafo = ({ tramos }: Renglon, debajo: Renglon | undefined, nombres: Renglon): boolean =>
  (debajo?.tramos.length ?? 1) === 1 &&
  tramos.some((texto) => enColumna(nombres, texto).length > Math.max(1, nombres.tramos.length / 2));

/** Más abajo que las demás, pero con cada cosa en su columna, y sin la raya que llevaría la cabecera de otra tabla. */
function empiezaOtroGrupo(
  { y, tam, tramos }: Renglon,
  [primera, encima]: readonly [Renglon, Renglon],
  { x, fin }: Raya,
  rayas: readonly Raya[],
): boolean {
  const escritos = [...primera.tramos, ...encima.tramos];
  return (
    tramos.length > 1 &&
    encima.y - y < SALTO_DE_FILA * tam &&
    tramos.every((uno) => escritos.some((otro) => estanAlineados(uno, otro, 0.1))) &&
    !rayas.some((raya) => estaEntre(raya, { x, fin, arriba: encima.y, abajo: y - SALTO_DE_FILA * tam }))
  );
}

/** Las rayas de los totales de una cuenta no dicen dónde empieza ni dónde acaba: lleva más filas encima o debajo de ellas. */
function sigueFuera(bandas: readonly Banda[], trozos: readonly Trozo[]): boolean {
  const [{ x, fin, arriba, renglones }, ultima] = [bandas[0]!, bandas.at(-1)!];
  const { tam } = renglones[0]!;
  const tramos = bandas.flatMap((banda) => banda.renglones.flatMap((renglon) => renglon.tramos));
  const esFila = (sitio: Raya) =>
    leerRenglones(sitio, trozos)?.some((renglon) => {
      const suyos = renglon.tramos;
      return suyos.length > 1 && suyos.every((uno) => tramos.some((otro) => estanAlineados(uno, otro, 0.1)));
    });
  return Boolean(
    esFila({ x, fin, abajo: arriba, arriba: arriba + tam }) ||
    esFila({ x, fin, abajo: ultima.abajo - tam, arriba: ultima.abajo }),
  );
}

/** Dos tablas igual de anchas, una debajo de otra, llevan en medio su título o un párrafo. */
function separarTablas(suyas: readonly Raya[], rayas: readonly Raya[], trozos: readonly Trozo[]): Banda[][] {
  const tablas: Banda[][] = [[]];
  for (const [i, { x, fin, abajo }] of suyas.slice(1).entries()) {
    const sitio = { x, fin, arriba: suyas[i]!.abajo, abajo };
    if (sitio.arriba - abajo < RAYA_DOBLE) continue;
    const esCabecera = tablas.at(-1)!.every(llevaUnaCosa);
    // El marco no parte nada, ni las rayas que separan los nombres de la cabecera.
    const esDelMarco = (raya: Raya) =>
      raya.fin - raya.x < HOLGURA && (esCabecera || [x, fin].some((lado) => Math.abs(lado - raya.x) < HOLGURA));
    const deEnMedio = rayas.filter((raya) => {
      if (!estaEntre(raya, sitio) || esDelMarco(raya)) return false;
      return esCabecera || !(esDeFormula(raya, trozos) || esDeSuma(raya, trozos));
    });
    // Otra tabla más estrecha, con sus tres rayas, tampoco empieza ni acaba donde éstas.
    const esOtraTabla = deEnMedio.some((una) => {
      const noEmpiezaNiAcaba = Math.abs(una.x - x) > HOLGURA && Math.abs(una.fin - fin) > HOLGURA;
      return noEmpiezaNiAcaba && deEnMedio.filter((otra) => sonIguales(una, otra)).length > 2;
    });
    const bajoGrupos = esCabecera ? deEnMedio.filter((raya) => raya.fin - raya.x > HOLGURA) : [];
    const entreFilas = !esCabecera && separanFilas(deEnMedio, sitio, trozos) ? deEnMedio : [];
    // Con otras, es de otra clase.
    if (deEnMedio.length > bajoGrupos.length + entreFilas.length && !esOtraTabla) return [];
    const noEsSuya = esOtraTabla || vaEntreRecuadros(suyas, i, rayas);
    const renglones = noEsSuya ? null : leerRenglones(sitio, trozos, tablas.at(-1));
    // La raya de un quebrado no lleva varios nombres debajo.
    const deGrupos = bajoGrupos.filter((raya) =>
      renglones?.some((renglon) => renglon.y < raya.abajo && enColumna(renglon, raya).length > 1),
    );
    if (renglones) tablas.at(-1)!.push({ ...sitio, renglones, bajoGrupos: deGrupos, entreFilas });
    else tablas.push([]);
  }
  return tablas.filter((bandas) => bandas.length > 1);
}

/**
 * Lo que separa dos programas, cada uno en su recuadro, está abierto por los dos lados; el marco de una tabla baja entero. El
 * primero puede venir de la página de antes.
 */
function vaEntreRecuadros(suyas: readonly Raya[], i: number, rayas: readonly Raya[]): boolean {
  const tumbadas = suyas.slice(Math.max(0, i - 1), i === 0 ? 4 : i + 3);
  const ladosDe = tumbadas.slice(1).map(({ x, fin, abajo }, cual) => {
    const medio = (abajo + tumbadas[cual]!.abajo) / 2;
    const dePie = rayas.filter((raya) => raya.fin - raya.x < HOLGURA && raya.abajo < medio && raya.arriba > medio);
    return [x, fin].filter((lado) => dePie.some((raya) => Math.abs(raya.x - lado) < HOLGURA)).length;
  });
  return ladosDe.join(" ") === (i === 0 ? "0 2 0" : "2 0 2");
}

const estaEntre = (raya: Raya, { x, fin, arriba, abajo }: Raya) =>
  raya.x < fin + HOLGURA && raya.fin > x - HOLGURA && raya.abajo < arriba - HOLGURA && raya.arriba > abajo + HOLGURA;
