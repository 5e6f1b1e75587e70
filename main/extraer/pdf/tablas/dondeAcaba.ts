import { LADOS } from "./celdasPegadas.ts";
import { type CeldaDePdf, type Fila, INTERLINEA, sePisan } from "./filas.ts";
import { cambiaDePregunta, esDeDobleEntrada, esTituloDeTabla, textoDe } from "./frases.ts";
import { llevaFormula } from "./parecenTablas.ts";

/** Una fila con una sola celda escrita, que no es la primera ni la última, justo debajo de la de su columna. */
export function llevaSoloLaDeEnMedio(filas: readonly Fila[], i: number): boolean {
  const [celda, otra] = filas[i]!.celdas;
  const [linea, debajo] = celda!.lineas;
  const encima = filas.findLast(({ celdas }, j) => j < i && celdas.length > 1)?.celdas ?? [];
  const suya = encima.findIndex(({ x }, j) => j > 0 && Math.abs(x - celda!.x) < 0.05 * linea!.tam);
  return !otra && !debajo && linea!.paso === null && suya > 0 && celda!.fin < (encima[suya + 1]?.x ?? 0);
}

function esRotulo({ celdas }: Fila, cuantas: number): boolean {
  const [linea, otra] = celdas[0]!.lineas;
  const { texto, paso } = linea!;
  if (otra || texto.includes(" .... ")) return false;
  return cuantas === 1 ? texto.length < 60 : texto.length < 25 && paso === null;
}

const PALABRAS_DE_UNA_FRASE = 4;

/**
 * «Otra cuenta, con los totales por meses.»: una frase entera que pasa por debajo de las dos primeras columnas. Dos celdas
 * pegadas, no: la segunda empieza donde las suyas.
 */
function esUnaFrase({ celdas: [frase] }: Fila, encima: Fila): boolean {
  const [segunda, texto] = [encima.celdas[1], textoDe(frase!)];
  const estaEntera = /\p{L}{2}[.:]$/u.test(texto) && texto.match(/\p{L}{2,}/gu)!.length >= PALABRAS_DE_UNA_FRASE;
  if (!segunda || frase!.fin < segunda.fin || !estaEntera) return false;
  const { piezas = [], tam } = frase!.lineas[0]!;
  return !piezas.some(({ x }) => Math.abs(x - segunda.x) < 0.1 * tam);
}

/** Detrás de «Conjugación:», nada de lo que llevan las filas cae en ninguna columna de las de antes. */
const sonDeOtraTabla = (deAntes: readonly Fila[], { celdas }: Fila): boolean =>
  !celdas.some((celda) => deAntes.some((fila) => fila.celdas.slice(1).some((otra) => sePisan(celda, otra))));

/** Un título, o lo que un documento que dice cuáles son sus tablas deja fuera de ellas. */
function vaEntreDosTablas(filas: readonly Fila[], i: number): boolean {
  const [anterior, linea, siguiente] = [i - 1, i, i + 1].map((cual) => filas[cual]?.celdas[0]!.lineas[0]);
  if (!anterior || !linea) return false;
  if (anterior.celda !== undefined && linea.celda === undefined) return true;
  return linea.tam > (linea.enNegrita ? 1.05 : 1.15) * Math.max(anterior.tam, siguiente?.tam ?? 0);
}

function esAlgoMayor(filas: readonly Fila[], i: number): boolean {
  const tamDe = (cual: number) => filas[cual]?.celdas[0]!.lineas[0]!.tam ?? 0;
  return tamDe(i) > 1.05 * Math.max(tamDe(i - 1), tamDe(i + 1));
}

/** Más lejos de lo de encima y de lo de debajo que las filas entre sí; en letra algo mayor, a lo de debajo le basta con pasar del mayor salto. */
function estaSuelta(filas: readonly Fila[], i: number, desde: number): boolean {
  const saltoHasta = (fila: Fila, j: number) => filas[j - 1]!.abajo - fila.arriba;
  const [deLaTabla, suyos] = [filas.slice(desde + 1, i), filas.slice(i, i + 2)];
  const mayor = Math.max(...deLaTabla.map((fila, j) => saltoHasta(fila, desde + 1 + j)));
  const lejos = [1.4, esAlgoMayor(filas, i) ? 1 : 1.4];
  return suyos.length === 2 && suyos.every((fila, j) => mayor > 0 && saltoHasta(fila, i + j) > lejos[j]! * mayor);
}

/** «Poisson», entre dos tablas que empiezan por «Función:», es el título de la segunda. */
function esTituloDeOtraIgual(filas: readonly Fila[], i: number, desde: number): boolean {
  const [titulo, siguiente, primera] = [i, i + 1, desde].map((cual) => filas[cual]?.celdas ?? []);
  const nombre = textoDe(primera![0]!);
  const esUnTitulo = titulo!.length === 1 && /^\p{Lu}/u.test(textoDe(titulo![0]!));
  return esUnTitulo && /\p{L}{3}/u.test(nombre) && siguiente!.length > 1 && textoDe(siguiente![0]!) === nombre;
}

/** «Magnitud | Fórmula | Unidad» por segunda vez: empieza otra tabla con la misma cabecera. */
const repiteLaCabecera = ([cabecera, ...demas]: readonly Fila[], { celdas }: Fila): boolean =>
  demas.length > 0 &&
  celdas.length > 1 &&
  celdas.length === cabecera!.celdas.length &&
  celdas.every((celda, i) => textoDe(celda) === textoDe(cabecera!.celdas[i]!) && /\p{L}{3}/u.test(textoDe(celda)));

/** El párrafo o el título de la tabla siguiente empiezan en el margen, y las tablas suelen ir más adentro. */
function sobresale(tabla: readonly Fila[], { celdas: [celda] }: Fila): boolean {
  const { tam } = celda!.lineas[0]!;
  const vaAlineada = LADOS.some((lado) =>
    tabla.every(({ celdas }) => Math.abs(lado(celdas[0]!) - lado(celda!)) < 0.3 * tam),
  );
  return !vaAlineada && tabla.every(({ celdas }) => celda!.x < celdas[0]!.x - 0.3 * tam);
}

/** Las filas de un grupo pueden ir algo más adentro que su título. */
const LO_QUE_ENTRAN = 2.5;

/** « | Burgos | León» y, debajo, «Población:», que encabeza «Hombres | 10 | 12»: las columnas son las mismas, y la primera no lleva nombre. */
function esTituloDeLasPrimeras(filas: readonly Fila[], i: number, desde: number): boolean {
  const [
    { celdas: nombres },
    {
      celdas: [titulo, otra],
    },
    debajo,
  ] = [filas[desde]!, filas[i]!, filas[i + 1]];
  const [primera, ...datos] = debajo?.celdas ?? [];
  const { tam } = titulo!.lineas[0]!;
  return (
    i === desde + 1 &&
    !otra &&
    nombres.length > 1 &&
    datos.length === nombres.length &&
    primera!.x - titulo!.x > -0.1 * tam &&
    primera!.x - titulo!.x < LO_QUE_ENTRAN * tam &&
    primera!.fin < nombres[0]!.x &&
    datos.every((celda, j) => LADOS.some((lado) => Math.abs(lado(celda) - lado(nombres[j]!)) < 0.1 * tam))
  );
}

const SIN_RELLENAR = 10;

/** Unas filas con sólo su nombre, al mismo paso que las demás y sin llegar a la otra columna, que sigue más abajo. */
function quedaSinRellenar(filas: readonly Fila[], i: number, desde: number): boolean {
  const cuantas = filas.slice(i, i + SIN_RELLENAR).findIndex(({ celdas }) => celdas.length > 1);
  const [nombre, otra] = filas[desde]!.celdas;
  if (cuantas < 1 || !otra || !filas[i + cuantas]!.celdas.slice(1).some((celda) => sePisan(celda, otra))) return false;
  const { tam } = nombre!.lineas[0]!;
  const saltos = filas.slice(i, i + cuantas + 1).map((fila, j) => filas[i + j - 1]!.abajo - fila.arriba);
  return (
    Math.max(...saltos) - Math.min(...saltos) < 0.1 * tam &&
    filas.slice(i, i + cuantas).every(({ celdas: [celda] }) => {
      return celda!.lineas.length === 1 && Math.abs(celda!.x - nombre!.x) < 0.1 * tam && celda!.fin < otra.x;
    })
  );
}

const ENTRE_FILAS_SUELTAS = 1.6;

/** «Nota», sin nada escrito al lado, al mismo paso que las filas de encima, que van más separadas que dos renglones. */
function esDeLasUltimas(filas: readonly Fila[], i: number, desde: number): boolean {
  const [nombre] = filas[i]!.celdas;
  const [linea, otra] = nombre!.lineas;
  const saltoHasta = (j: number) => filas[j - 1]!.abajo - filas[j]!.arriba;
  const paso = saltoHasta(i);
  const { tam, enNegrita, texto } = linea!;
  return (
    i - desde > 1 &&
    !otra &&
    paso > ENTRE_FILAS_SUELTAS * tam &&
    !/[.:;,]$/.test(texto) &&
    filas.slice(desde, i).every(({ celdas: [suya, segunda] }, j) => {
      const vaALaPar = j === 0 || Math.abs(saltoHasta(desde + j) - paso) < 0.1 * tam;
      return vaALaPar && Math.abs(suya!.x - nombre!.x) < 0.1 * tam && nombre!.fin < (segunda?.x ?? Infinity);
    }) &&
    (filas[i - 1]!.celdas[0]!.lineas[0]!.enNegrita === enNegrita || texto === "Total") &&
    (!filas[i + 1] || Math.abs(saltoHasta(i + 1) - paso) < 0.1 * tam || saltoHasta(i + 1) > 1.1 * paso)
  );
}

/** Dos listas, una al lado de otra y más lejos de la última fila que las filas entre sí, no son otra. */
function sonListasAparte(filas: readonly Fila[], i: number, desde: number): boolean {
  const saltos = filas.slice(desde + 1, i + 1).map((fila, j) => filas[desde + j]!.abajo - fila.arriba);
  const estaLejos = saltos.length > 2 && saltos.at(-1)! > 1.4 * Math.max(...saltos.slice(0, -1));
  return estaLejos && filas[i]!.celdas.every(({ lineas }) => lineas.length > 2);
}

/**
 * Más abajo y con las mismas celdas, pero no en las mismas columnas: dos matrices sin paréntesis, una debajo de otra. Con otras
 * y ninguna en su sitio, es el pie de la página.
 */
function cambiaDeColumnas(filas: readonly Fila[], { celdas, arriba }: Fila): boolean {
  const { celdas: deEncima, abajo } = filas.at(-1)!;
  const saltos = filas.slice(1).map((fila, i) => filas[i]!.abajo - fila.arriba);
  return (
    saltos.length > 0 &&
    abajo - arriba > 1.4 * Math.max(...saltos) &&
    (celdas.length === deEncima.length || (celdas.length > 1 && !celdas.some(estaDebajoDe(deEncima)))) &&
    celdas.some((celda) => deEncima.filter((otra) => sePisan(celda, otra)).length > 1)
  );
}

const estaDebajoDe =
  (deEncima: readonly CeldaDePdf[]) =>
  (celda: CeldaDePdf): boolean =>
    deEncima.some((otra) => LADOS.some((lado) => Math.abs(lado(celda) - lado(otra)) < 0.3 * celda.lineas[0]!.tam));

const FILAS_DE_OTRA = 3;

/** Dos filas seguidas, cada celda de la segunda debajo de la suya y casi ninguna donde las de antes: son de otra tabla, pegada a ella. */
function empiezanOtrasColumnas(filas: readonly Fila[], i: number, desde: number): boolean {
  const [deEncima, suyas, siguientes] = [i - 1, i, i + 1].map((cual) => filas[cual]?.celdas ?? []);
  const tienenMas = filas.slice(desde, i).every(({ celdas }) => celdas.length > suyas!.length);
  // Alguna puede caer en medio de una de las de antes por casualidad.
  const debajo = [...suyas!, ...siguientes!].filter(estaDebajoDe(deEncima!)).length;
  return (
    tienenMas &&
    i - desde >= FILAS_DE_OTRA &&
    suyas!.length > 2 &&
    siguientes!.length === suyas!.length &&
    siguientes!.every(estaDebajoDe(suyas!)) &&
    2 * debajo <= suyas!.length
  );
}

/** «-a» y, debajo, «--all | Todo»: varios nombres de lo mismo, más juntos que las filas. */
function sonNombresDeUna(filas: readonly Fila[], i: number, cuantas: number): boolean {
  const [nombre, otra] = filas[i - 1]!.celdas;
  const [hastaEllos, ...entreEllos] = filas
    .slice(i, i + cuantas + 1)
    .map((fila, j) => filas[i + j - 1]!.abajo - fila.arriba);
  return (
    otra !== undefined &&
    Math.max(...entreEllos) < 0.8 * hastaEllos! &&
    filas.slice(i, i + cuantas).every(({ celdas: [celda] }) => {
      const [linea, sigue] = celda!.lineas;
      const vaDebajo = Math.abs(celda!.x - nombre!.x) < 0.1 * linea!.tam && celda!.fin < otra.x;
      return !sigue && vaDebajo && linea!.enNegrita === nombre!.lineas[0]!.enNegrita;
    })
  );
}

const esCuenta = (celda: CeldaDePdf): boolean => / = /.test(textoDe(celda)) && !/\p{L}{3}/u.test(textoDe(celda));

/** «x + 3 = y | x + 3 = −1» y, más abajo, «2y − x = 2», «y = −1»: de dos cuentas, una al lado de otra, la primera es más larga. */
function sigueLaPrimeraCuenta(filas: readonly Fila[], i: number, desde: number): boolean {
  const [suya, segunda] = filas[desde]!.celdas;
  const estaDebajo = (cual: number) => {
    const [cuenta, otra] = filas[cual]?.celdas ?? [];
    if (!segunda || !cuenta || otra || !sePisan(cuenta, suya!) || cuenta.fin > segunda.x) return false;
    return filas[cual - 1]!.abajo - filas[cual]!.arriba < INTERLINEA * cuenta.lineas[0]!.tam && esCuenta(cuenta);
  };
  // Una sola puede ser la fórmula siguiente.
  const sonVarias = estaDebajo(i) && (estaDebajo(i + 1) || estaDebajo(i - 1));
  return sonVarias && filas.slice(desde, i).every(({ celdas }) => celdas.length < 3 && celdas.every(esCuenta));
}

/** «5 | 5» y, debajo, «1»: así acaba la descomposición de un número en sus factores. */
const acabaEnUno = ({ celdas: [numero, factor, otro] }: Fila, { celdas: [uno, alLado] }: Fila): boolean =>
  factor !== undefined &&
  !otro &&
  !alLado &&
  textoDe(uno!) === "1" &&
  /^\d+$/.test(textoDe(factor)) &&
  textoDe(numero!) === textoDe(factor) &&
  uno!.fin < factor.x;

export function sigueLaTabla(filas: readonly Fila[], i: number, desde: number): boolean {
  const [anterior, fila, deAntes] = [filas[i - 1], filas[i]!, filas.slice(desde, i)];
  if (esTituloDeTabla(fila)) return false;
  if (!anterior || i === desde) return fila.celdas.length > 1;
  const { tam } = fila.celdas[0]!.lineas[0]!;
  const puedenSepararse = (una: Fila, otra: Fila) =>
    separaUnQuebrado(una, otra) || empiezanALaPar(una, otra) || siguenLaCuenta(una, otra);
  const cerca = (una: Fila, otra: Fila | undefined) => {
    if (!otra) return false;
    const salto = Math.abs(una.abajo - otra.arriba);
    return salto < 3.2 * tam || (salto < 4.2 * tam && puedenSepararse(una, otra));
  };
  // La columna de al lado vuelve a empezar arriba.
  const vuelveArriba =
    i > desde + 1 && fila.arriba > Math.max(anterior.arriba + 0.9 * tam, filas[desde]!.arriba - 0.5 * tam);
  if (vuelveArriba || !cerca(anterior, fila) || cambiaDePregunta(deAntes, fila)) return false;
  if (sonListasAparte(filas, i, desde) || repiteLaCabecera(deAntes, fila)) return false;
  if (cambiaDeColumnas(deAntes, fila) || empiezanOtrasColumnas(filas, i, desde)) return false;
  const sonFormulas = fila.celdas.every((celda) => textoDe(celda).includes(" = "));
  if (sonFormulas && anterior.abajo - fila.arriba > 2 * tam && !deAntes.some(llevaFormula)) return false;
  if (fila.celdas.length > 1 || (esDeDobleEntrada(filas, i) && esDeDobleEntrada(filas, i - 1))) return true;
  const esTitulo = vaEntreDosTablas(filas, i) || (esAlgoMayor(filas, i) && estaSuelta(filas, i, desde));
  if (acabaEnUno(anterior, fila) || (llevaSoloLaDeEnMedio(filas, i) && !esTitulo)) return true;
  if (sigueLaPrimeraCuenta(filas, i, desde) || esTituloDeLasPrimeras(filas, i, desde)) return true;
  if (esTitulo || estaSuelta(filas, i, desde) || sobresale(deAntes, fila)) return false;
  if (esTituloDeOtraIgual(filas, i, desde) || esUnaFrase(fila, anterior)) return false;
  if (quedaSinRellenar(filas, i, desde) || esDeLasUltimas(filas, i, desde)) return true;
  // Una fila con una sola celda escrita, en medio de las demás; o varias, si sólo llevan su rótulo.
  const cuantas = filas.slice(i, i + 5).findIndex(({ celdas }) => celdas.length > 1);
  const enMedio = filas.slice(i, i + cuantas);
  const anunciaOtra = /[.:]$/.test(textoDe(fila.celdas[0]!));
  if (anunciaOtra && cuantas > 0 && sonDeOtraTabla(deAntes, filas[i + cuantas]!)) return false;
  const sonDeDos = deAntes.every(({ celdas }) => celdas.length < 3);
  if (cuantas > 1 && sonDeDos && !sonNombresDeUna(filas, i, cuantas)) return false;
  return cuantas > 0 && enMedio.every((una, j) => esRotulo(una, cuantas) && cerca(una, filas[i + j + 1]));
}

/** Las filas de los senos y los cosenos, «√3/2», van muy separadas, pero cada celda está debajo de la suya. */
const separaUnQuebrado = (una: Fila, otra: Fila): boolean =>
  una.celdas.length > 2 &&
  una.celdas.length === otra.celdas.length &&
  una.celdas.every((celda, i) => sePisan(celda, otra.celdas[i]!)) &&
  [una, otra].some(({ celdas }) =>
    celdas.some(({ lineas }) => lineas[0]!.piezas?.some(({ esQuebrado }) => esQuebrado)),
  );

/** «1) … | 2) …» y, más abajo, «3) … | 4) …»: unos ejercicios numerados por filas. */
function siguenLaCuenta(una: Fila, otra: Fila): boolean {
  const numeros = [...una.celdas, ...otra.celdas].map((celda) => /^(\d{1,3})[.)] /.exec(textoDe(celda))?.[1]);
  const [primero] = numeros;
  return (
    una.celdas.length > 1 &&
    una.celdas.length === otra.celdas.length &&
    numeros.every((numero, i) => numero !== undefined && Number(numero) === Number(primero) + i)
  );
}

/**
 * Las filas pueden ir muy separadas si cada celda empieza justo donde la de encima, aunque la última no las llene todas; con
 * flechas, son los rótulos de un esquema.
 */
const empiezanALaPar = (una: Fila, otra: Fila): boolean =>
  otra.celdas.length > 2 &&
  una.celdas.length >= otra.celdas.length &&
  otra.celdas.every((celda, i) => {
    const deEncima = una.celdas[i]!;
    return Math.abs(celda.x - deEncima.x) < 0.1 * deEncima.lineas[0]!.tam && !/^[←→↔⇒⇐⇔]$/.test(textoDe(deEncima));
  });
