import type { Raya } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { unirLineas } from "../renglones/partidas.ts";
import { PUNTOS } from "../renglones/puntosDeLista.ts";
import { centroDe, LADOS } from "./celdasPegadas.ts";
import { type Columna, type Fila, leerFilas, RENGLONES_DE_CELDA } from "./filas.ts";
import { filasConRayas } from "./filasConRayas.ts";
import { ponerEncima } from "./nombresDeFuera.ts";
import { A_MEDIAS, escrito, pegar, sigueElNombre } from "./pegarRejas.ts";
import { buscarRejas, lineasDentro, type Reja } from "./rejas.ts";
import { estanSueltas } from "./variasFilas.ts";
import type { TablaDePdf } from "./comoTabla.ts";
import { filasDeAbajo, filasDeArriba, separarTablas } from "./tablas.ts";

export interface PaginaConTablas {
  readonly lineas: readonly LineaDePdf[];
  readonly rejas: readonly Reja[];
  readonly rayas: readonly Raya[];
}

/** Lo que se separan dos rayas que son la misma. */
const HOLGURA = 3;
/** Dos columnas que empiezan en el mismo sitio, o acaban en él. */
const MISMO_SITIO = 0.5;

/** Las páginas con la tabla que pasa de una a otra entera en la primera: sus columnas van por el mismo sitio en las dos. */
export function juntarTablas(paginas: readonly PaginaConTablas[]): readonly PaginaConTablas[] {
  const juntas = [...paginas];
  for (let i = juntas.length - 1; i > 0; i--) {
    const [antes, despues] = [juntas[i - 1]!, juntas[i]!];
    const unidas =
      antes.lineas[0] &&
      despues.lineas[0] &&
      (juntarConRayas(antes, despues) ?? juntarColumnas(antes, despues) ?? juntarSinRayas(antes, despues));
    if (unidas) juntas.splice(i - 1, 2, ...unidas);
  }
  return juntas;
}

type Juntas = readonly [PaginaConTablas, PaginaConTablas];

const bajar = (lineas: readonly LineaDePdf[], salto: number) =>
  lineas.map((linea) => ({ ...linea, y: linea.y + salto }));

function juntarConRayas(antes: PaginaConTablas, despues: PaginaConTablas): Juntas | null {
  const sola = rejaDe(antes, antes.lineas.at(-1)!);
  const suya = rejaDe(despues, despues.lineas[0]!) ?? (sola && laQueQueda(sola, despues));
  const encima = sola && suya && conSuCabecera(sola, antes.lineas, escrito(enFila(suya, 0, despues.lineas)));
  if (!encima || !suya || !(antes.rejas.includes(sola) || despues.rejas.includes(suya))) return null;
  const deEncima = lineasDentro(encima, antes.lineas);
  const cabecera = enFila(suya, 0, despues.lineas);
  const deLaOtra = enFila(encima, 0, deEncima);
  const esLaMisma = escrito(cabecera) === escrito(deLaOtra);
  const seRepite = escrito(cabecera) === "" || esLaMisma;
  // «Para leer | Descripción» y, en la página siguiente, «Para escribir | Descripción»: es otra tabla, con su cabecera.
  const esOtra =
    (cabecera.length > 0 && cabecera.every(({ enNegrita }) => enNegrita)) ||
    cabecera.some(({ texto }) => deLaOtra.some((una) => una.texto === texto));
  const sigueIgual = () =>
    esLaMisma || (!esOtra && empiezanIgual(columnasEscritas(encima, deEncima), columnasEscritas(suya, despues.lineas)));
  const sonDos = !seRepite && estaEntera(encima, antes.rayas) && estaEntera(suya, despues.rayas);
  if (sonDos || (!vanALaPar(encima, suya) && !(tienenLasMismasColumnas(encima, suya) && sigueIgual()))) return null;
  const debajo = seRepite ? sinCabecera(suya) : suya;
  const salto = encima.abajo - debajo.arriba;
  const lineas = [...deEncima, ...bajar(lineasDentro(debajo, despues.lineas), salto)];
  const reja = pegar(encima, debajo, salto, lineas, estaCortada(encima, antes.rayas));
  if (!filasConRayas(reja, lineas)) return null;
  const suyas = new Set(lineasDentro(suya, despues.lineas));
  return [
    {
      ...antes,
      lineas: [...antes.lineas, ...lineas.slice(deEncima.length)],
      rejas: [...antes.rejas.filter((una) => una !== sola), reja],
    },
    {
      ...despues,
      lineas: despues.lineas.filter((linea) => !suyas.has(linea)),
      rejas: despues.rejas.filter((una) => una !== suya),
    },
  ];
}

/** De una tabla que sólo deja una fila en la primera página, la cabecera sin rayas de pie es la que se repite en la otra. */
function conSuCabecera(reja: Reja, lineas: readonly LineaDePdf[], repetida: string): Reja {
  const { arriba, techo } = reja;
  if (techo === undefined || escrito(lineasDentro({ ...reja, abajo: arriba, arriba: techo }, lineas)) !== repetida) {
    return reja;
  }
  const columnas = reja.celdas.filter(({ fila }) => fila === 0);
  return ponerEncima(reja, columnas, techo);
}

/** Tres columnas de texto entre rayas, partidas por la página: lo que falta de cada una va detrás de lo suyo. */
function juntarColumnas(antes: PaginaConTablas, despues: PaginaConTablas): Juntas | null {
  const [encima, suya] = [rejaDe(antes, antes.lineas.at(-1)!), rejaDe(despues, despues.lineas[0]!)];
  const esTabla = !encima || !suya || antes.rejas.includes(encima) || despues.rejas.includes(suya);
  if (esTabla || !estaCortada(encima, antes.rayas) || !vanALaPar(encima, suya)) return null;
  const ultima = encima.celdas.at(-1)!.fila;
  const cortadas = encima.celdas.filter(({ fila }) => fila === ultima);
  const siguen = suya.celdas.filter(({ fila }) => fila === 0);
  const salto = encima.abajo - suya.arriba;
  const movidas = new Set<LineaDePdf>();
  let lineas = antes.lineas;
  for (const [i, celda] of cortadas.entries()) {
    const resto = siguen[i] ? lineasDentro(siguen[i], despues.lineas) : [];
    const hasta = lineas.indexOf(lineasDentro(celda, antes.lineas).at(-1)!) + 1;
    if (hasta === 0 && resto[0]) return null;
    lineas = [...lineas.slice(0, hasta), ...bajar(resto, salto), ...lineas.slice(hasta)];
    for (const linea of resto) movidas.add(linea);
  }
  return [
    { ...antes, lineas },
    { ...despues, lineas: despues.lineas.filter((linea) => !movidas.has(linea)) },
  ];
}

/** La tabla con rayas en la que está una línea, aunque en su página sólo quede una fila. */
const rejaDe = ({ rejas, rayas }: PaginaConTablas, linea: LineaDePdf): Reja | undefined =>
  rejas.find((reja) => lineasDentro(reja, [linea]).length > 0) ??
  buscarRejas(rayas, 1).find((reja) => lineasDentro(reja, [linea]).length > 0);

/** De una tabla sin rayas de pie puede quedar una sola fila: la raya de cada celda va de lado a lado de su columna. */
function laQueQueda(encima: Reja, { lineas, rayas }: PaginaConTablas): Reja | undefined {
  const lados = ladosDe(encima);
  const esLado = (x: number) => lados.some((lado) => Math.abs(lado - x) < HOLGURA);
  const deCelda = rayas.filter(
    ({ x, fin }) => fin - x > HOLGURA && fin < encima.fin - HOLGURA && esLado(x) && esLado(fin),
  );
  const tumbadas = rayas.filter(({ x, fin, abajo }) => {
    return fin - x > HOLGURA && esLado(x) && deCelda.some((una) => Math.abs(una.abajo - abajo) < HOLGURA);
  });
  const [abajo, arriba] = [
    Math.min(...tumbadas.map((una) => una.abajo)),
    Math.max(...tumbadas.map((una) => una.arriba)),
  ];
  const [{ y, tam }] = lineas as readonly [LineaDePdf];
  // Si cada fila lleva su raya sólo debajo, encima de la única que queda no hay ninguna.
  const tope = arriba - abajo < HOLGURA ? y + 1.5 * tam : arriba;
  const dePie = tumbadas[0] ? lados.map((x) => ({ x, fin: x, abajo, arriba: tope })) : [];
  return buscarRejas([...tumbadas, ...dePie], 1).find((reja) => lineasDentro(reja, lineas.slice(0, 1)).length > 0);
}

const ladosDe = ({ celdas, fin }: Reja) => [...new Set(celdas.map(({ x }) => x)), fin].toSorted((a, b) => a - b);

function vanALaPar(una: Reja, otra: Reja): boolean {
  const [lados, otros] = [una, otra].map(ladosDe);
  return lados!.length === otros!.length && lados!.every((x, i) => Math.abs(x - otros![i]!) < HOLGURA);
}

/** Los huecos entre las columnas cambian con lo que lleva cada página, pero la tabla es igual de ancha. */
const tienenLasMismasColumnas = (una: Reja, otra: Reja): boolean =>
  [una, otra].every(({ conHuecos }) => conHuecos) &&
  Math.abs(una.x - otra.x) < HOLGURA &&
  Math.abs(una.fin - otra.fin) < HOLGURA &&
  new Set([una, otra].map(({ celdas }) => Math.max(...celdas.map(({ columna }) => columna)))).size === 1;

/** Lo que ocupa lo escrito en cada columna. */
const columnasEscritas = ({ celdas }: Reja, lineas: readonly LineaDePdf[]): Columna[] =>
  [...Map.groupBy(celdas, ({ columna }) => columna).values()].flatMap((suyas) => {
    const escritas = suyas.flatMap((celda) => (celda.ancho === 1 ? lineasDentro(celda, lineas) : []));
    const [x, fin] = [Math.min(...escritas.map((una) => una.x)), Math.max(...escritas.map((una) => una.fin))];
    return escritas[0] ? [{ x, fin }] : [];
  });

/** Sin repetir la cabecera, cada columna sigue debajo de la suya. */
const empiezanIgual = (unas: readonly Columna[], otras: readonly Columna[]): boolean =>
  unas.length === otras.length &&
  unas.every((una, i) => LADOS.some((lado) => Math.abs(lado(una) - lado(otras[i]!)) < MISMO_SITIO));

/** Con sólo tres rayas, la que va debajo de la primera fila es la de su cabecera, y la última, la que cierra la tabla. */
function estaEntera({ x, fin, arriba, abajo, celdas, conHuecos }: Reja, rayas: readonly Raya[]): boolean {
  const alturas = rayas.flatMap((raya) => {
    const esSuya = Math.abs(raya.x - x) < HOLGURA && Math.abs(raya.fin - fin) < HOLGURA;
    return esSuya && raya.abajo > abajo - HOLGURA && raya.abajo < arriba + HOLGURA ? [raya.abajo] : [];
  });
  const bajoLaCabecera = celdas[0]!.abajo;
  return (
    conHuecos === true &&
    celdas.at(-1)!.fila > 1 &&
    alturas.length === 3 &&
    [arriba, bajoLaCabecera, abajo].every((una) => alturas.some((otra) => Math.abs(otra - una) < HOLGURA))
  );
}

const enFila = ({ celdas }: Reja, cual: number, lineas: readonly LineaDePdf[]) =>
  celdas.flatMap((celda) => (celda.fila === cual ? lineasDentro(celda, lineas) : []));

const sinCabecera = (reja: Reja): Reja => ({
  ...reja,
  arriba: reja.celdas[0]!.abajo,
  celdas: reja.celdas.flatMap((celda) => (celda.fila > 0 ? [{ ...celda, fila: celda.fila - 1 }] : [])),
});

/** Un navegador no pinta la raya de debajo de la fila que parte el salto de página, y las de pie bajan hasta él. */
const estaCortada = ({ x, fin, abajo, conHuecos }: Reja, rayas: readonly Raya[]): boolean =>
  !conHuecos &&
  !rayas.some((raya) => raya.fin - raya.x > HOLGURA && raya.x < fin && raya.fin > x && raya.abajo < abajo + HOLGURA);

/** La última celda de una rúbrica puede ser así de larga. */
const CERCA = RENGLONES_DE_CELDA;
const PUNTO = new RegExp(`^(?:${PUNTOS}|–)\\s*`);
/** Detrás de una celda de varios renglones, la siguiente vuelve a empezar arriba. */
const hayCeldas = (lineas: readonly LineaDePdf[]) =>
  lineas.some(({ alLado, x, y, tam }, i) => {
    const anterior = lineas[i - 1];
    return alLado || (anterior && y > anterior.y + 0.5 * tam && x > anterior.x + tam);
  });

/** Sin rayas, las celdas de una fila empiezan, acaban o van centradas donde las de las otras. */
function juntarSinRayas(antes: PaginaConTablas, despues: PaginaConTablas): Juntas | null {
  if (!hayCeldas(antes.lineas.slice(-CERCA)) || !hayCeldas(despues.lineas.slice(0, CERCA))) return null;
  const encima = filasDeAbajo(antes.lineas);
  const ultima = encima.at(-1);
  // «• Ingeniería: …», en un renglón estirado, es de una lista.
  if (!ultima || PUNTO.test(ultima.celdas[0]?.lineas[0]?.texto ?? "")) return null;
  const repetidas = renglonesQueSeRepiten(antes.lineas, despues.lineas);
  const partida = loQueFaltaba(encima, despues.lineas.slice(repetidas));
  const enteras = partida.reduce(completar, antes.lineas);
  const resto = despues.lineas.slice(repetidas + partida.length);
  // Sin lo que faltaba, la cabecera vuelve a estar justo encima de las demás filas.
  const hueco = partida[0] && resto[0] ? resto[0].y - partida[0].linea.y : 0;
  const nuevas = [...bajar(despues.lineas.slice(0, repetidas), hueco), ...resto];
  const debajo = filasDeArriba(nuevas);
  const [primera] = debajo;
  const sueltas = debajo.length > 1 ? nuevas : nuevas.slice(repetidas);
  const aparte: Juntas | null = partida[0]
    ? [
        { ...antes, lineas: enteras },
        { ...despues, lineas: sueltas },
      ]
    : null;
  // Dos filas sueltas no son una tabla.
  if (!primera || encima.length + debajo.length < 3 || !encaja(ultima, debajo) || !encaja(primera, encima)) {
    return aparte;
  }
  const sigue = nuevas.findIndex(({ y }) => y < debajo.at(-1)!.abajo - 1);
  const hasta = sigue === -1 ? nuevas.length : sigue;
  const suyas = nuevas.slice(repetidas, hasta);
  if (!suyas[0]) return aparte;
  const lineas = [...enteras, ...bajar(suyas, ultima.abajo - ENTRE_FILAS * suyas[0].tam - suyas[0].y)];
  const [entera, sola] = [lineas, antes.lineas].map((unas) => separarTablas(unas, antes.rejas).at(-1)!);
  if (!("filas" in entera!) || entera.filas.length <= debajo.length) return aparte;
  if ("filas" in sola! && columnasDe(entera) !== columnasDe(sola)) return aparte;
  return [
    { ...antes, lineas },
    { ...despues, lineas: nuevas.slice(hasta) },
  ];
}

/** Los de la cabecera, que Word y los navegadores vuelven a escribir en cada página. */
function renglonesQueSeRepiten(antes: readonly LineaDePdf[], despues: readonly LineaDePdf[]): number {
  const filas = leerFilas(antes).flatMap(({ celdas }) => (celdas[1] ? [celdas.flatMap(({ lineas }) => lineas)] : []));
  const repetidas = filas.flatMap((suyas) => {
    const largo = escrito(suyas).length;
    // Dos nombres que casi se tocan pueden venir juntos en una página y sueltos en la otra.
    const hasta = despues.findIndex((_, i) => escrito(despues.slice(0, i + 1)).length >= largo) + 1;
    const otras = despues.slice(0, hasta);
    const empiezaIgual = otras.some(({ x }) => Math.abs(x - suyas[0]!.x) < 1);
    return empiezaIgual && palabrasDe(otras) === palabrasDe(suyas) ? [hasta] : [];
  });
  // Dos filas iguales son datos.
  return repetidas.length === 1 ? repetidas[0]! : 0;
}

const palabrasDe = (lineas: readonly LineaDePdf[]) => escrito(lineas).split(" ").toSorted().join(" ");

interface Continuacion {
  readonly deEncima: LineaDePdf;
  readonly linea: LineaDePdf;
}

/** «0,06» y, en la otra página, «%». */
const UNIDAD = /^[%‰€$°º]$/;

/** Los renglones de la última fila que no cabían en su página. */
function loQueFaltaba(encima: readonly Fila[], despues: readonly LineaDePdf[]): Continuacion[] {
  const { celdas } = encima.at(-1)!;
  const margen = Math.max(...encima.flatMap((fila) => fila.celdas.map(({ fin }) => fin)));
  const siguientes = (leerFilas(despues)[0]?.celdas ?? []).map((celda) => {
    const { tam } = celda.lineas[0]!;
    const estaEnSuColumna = (otra: Columna) =>
      [({ x }: Columna) => x, centroDe].some((lado) => Math.abs(lado(otra) - lado(celda)) < 0.1 * tam);
    return { ...celda, cual: celdas.findIndex(estaEnSuColumna), estaEnSuColumna };
  });
  const faltaUnaUnidad = siguientes.some(({ lineas, cual }) => {
    return UNIDAD.test(lineas[0]!.texto) && /\d$/.test(celdas[cual]?.lineas.at(-1)!.texto ?? "");
  });
  const suyas = siguientes.map(({ lineas, cual, estaEnSuColumna }) => {
    const deEncima = celdas[cual]?.lineas.at(-1);
    const sigue =
      cual > 0
        ? faltaUnaUnidad || /^\p{Ll}/u.test(lineas[0]!.texto) || A_MEDIAS.test(deEncima!.texto)
        : sigueElNombre(celdas[0]!.lineas, lineas);
    // Hasta la columna de al lado hay un margen, al que no llega ningún renglón.
    const deSuColumna = encima.flatMap((fila) => fila.celdas).filter(estaEnSuColumna);
    const hastaDonde = Math.max(...deSuColumna.map(({ fin }) => fin)) + lineas[0]!.tam / 2;
    const sitio = { fin: Math.min(celdas[cual + 1]?.x ?? margen, hastaDonde) };
    const noCabia = deEncima && !estanSueltas([deEncima, lineas[0]!], sitio);
    return noCabia && sigue && lineas.every(({ fin }) => fin <= sitio.fin)
      ? lineas.map((linea) => ({ deEncima, linea }))
      : [];
  });
  return encima.length > 1 && suyas.every(([linea]) => linea) ? suyas.flat() : [];
}

const completar = (lineas: readonly LineaDePdf[], { deEncima, linea }: Continuacion): readonly LineaDePdf[] =>
  lineas.map((una) =>
    una.x === deEncima.x && una.fin === deEncima.fin && Math.abs(una.y - deEncima.y) < 1
      ? { ...una, texto: unirLineas(una.texto, linea.texto) }
      : una,
  );

const columnasDe = ({ filas }: TablaDePdf) => Math.max(...filas.map((fila) => fila.length));

/** En letras; más juntos, podrían ser dos renglones de la misma. */
const ENTRE_FILAS = 2;

const encaja = ({ celdas }: Fila, filas: readonly Fila[]): boolean => {
  const otras = filas.flatMap((fila) => fila.celdas);
  return celdas.every((celda) =>
    LADOS.some((lado) => otras.some((otra) => Math.abs(lado(otra) - lado(celda)) < 0.2 * celda.lineas[0]!.tam)),
  );
};
