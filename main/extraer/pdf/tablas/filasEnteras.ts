import type { LineaDePdf } from "../renglones/linea.ts";
import { type CeldaDePdf, type Fila, HUECO_DE_FRASE, sePisan } from "./filas.ts";
import { A_MEDIAS } from "./filasDeRenglones.ts";
import { seguidas, textoDe } from "./frases.ts";
import { estanSueltas } from "./variasFilas.ts";

const TERMINADA = /[.!?]$/;

/**
 * Si las explicaciones de una lista son frases con su punto, la que no lo lleva sigue en la fila de debajo, y su nombre
 * también: «gzip, bzip2 | Comprime y» y «ficheros | descomprime ficheros.».
 */
export function juntarContinuadas(filas: readonly Fila[]): readonly Fila[] {
  const textos = filas.map(({ celdas }) => (celdas.length === 2 ? textoDe(celdas[1]!) : ""));
  if (textos.filter((texto) => /^\p{Lu}/u.test(texto) && TERMINADA.test(texto)).length < 0.6 * filas.length) {
    return filas;
  }
  const fin = Math.max(...filas.map(({ celdas }) => celdas.at(-1)!.fin));
  const juntas: Fila[] = [];
  for (const [i, fila] of filas.entries()) {
    const anterior = juntas.at(-1);
    const sigueLaFrase = textos[i - 1] && !TERMINADA.test(textos[i - 1]!) && /^\p{Ll}/u.test(textos[i]!);
    const [encima, debajo] = [anterior?.celdas[1]?.lineas.at(-1), fila.celdas[1]?.lineas[0]];
    // «arriba» y, debajo, «abajo», que cabía a su lado, son de dos filas.
    if (anterior && sigueLaFrase && !estanSueltas([encima!, debajo!], { fin })) {
      const celdas = anterior.celdas.map(({ lineas, x, fin }, j) => {
        const otra = fila.celdas[j]!;
        return { lineas: [...lineas, ...otra.lineas], x: Math.min(x, otra.x), fin: Math.max(fin, otra.fin) };
      });
      juntas[juntas.length - 1] = { ...anterior, celdas, abajo: fila.abajo };
    } else juntas.push(fila);
  }
  return juntas;
}

/** «suma | Da el total, que» y, más adentro que el nombre y hasta debajo de lo que dice, «puede ser negativo»: es la misma fila. */
export function ponerDebajo(filas: readonly Fila[], fila: Fila): readonly Fila[] {
  const anterior = filas.at(-1);
  const [nombre, explicacion, tercera] = anterior?.celdas ?? [];
  const [celda, otra] = fila.celdas;
  if (!anterior || !explicacion || tercera || otra) return [...filas, fila];
  const { tam, texto } = celda!.lineas[0]!;
  const pasaPorDebajo =
    celda!.x > nombre!.x + 0.5 * tam &&
    celda!.x < explicacion.x - tam &&
    celda!.fin > explicacion.x + tam &&
    celda!.fin < explicacion.lineas.at(-1)!.fin + tam;
  if (!pasaPorDebajo || !/^\p{Ll}/u.test(texto) || TERMINADA.test(textoDe(explicacion))) return [...filas, fila];
  const entera = { ...explicacion, lineas: [...explicacion.lineas, ...celda!.lineas] };
  return [...filas.slice(0, -1), { ...anterior, celdas: [nombre!, entera], abajo: fila.abajo }];
}

const FILAS_IGUALES = 6;

/**
 * «[ | [» y, debajo, sólo « | ~»: en una tabla de filas de un renglón y todas igual de separadas, lo que cabía en el de encima es
 * de otra fila, que tiene su primera celda en blanco.
 */
export function separarSinNombre(filas: readonly Fila[]): readonly Fila[] {
  const dobles = new Set(filas.filter(({ celdas }) => celdas.some(({ lineas }) => lineas.length > 1)));
  if (filas.length < FILAS_IGUALES || dobles.size === 0 || 4 * dobles.size > filas.length) return filas;
  const alturas = filas.flatMap(({ celdas }) => celdas.at(-1)!.lineas.map(({ y }) => y));
  const saltos = alturas.slice(1).map((y, i) => alturas[i]! - y);
  if (Math.max(...saltos) - Math.min(...saltos) > 0.05 * filas[0]!.celdas[0]!.lineas[0]!.tam) return filas;
  const columna = { fin: Math.max(...filas.map(({ celdas }) => celdas.at(-1)!.fin)) };
  const esDeOtra = (fila: Fila): boolean => {
    const [primera, ...demas] = fila.celdas.at(-1)!.lineas;
    // El nombre de una columna puede tener dos renglones, pero en su misma letra.
    const cambiaDeLetra = demas.every(({ paso }) => (paso === null) !== (primera!.paso === null));
    return (
      fila.celdas.slice(0, -1).every(({ lineas }) => lineas.length === 1) &&
      fila.celdas.length > 1 &&
      demas.length === 1 &&
      !/^\p{Ll}/u.test(demas[0]!.texto) &&
      (fila !== filas[0] || cambiaDeLetra) &&
      estanSueltas([primera!, demas[0]!], columna)
    );
  };
  if (![...dobles].every(esDeOtra)) return filas;
  return filas.flatMap((fila) => {
    const { lineas, x } = fila.celdas.at(-1)!;
    const [primera, otra] = lineas;
    if (!otra) return [fila];
    const entera = { lineas: [primera!], x, fin: primera!.fin };
    return [
      { celdas: [...fila.celdas.slice(0, -1), entera], arriba: fila.arriba, abajo: primera!.y },
      { celdas: [{ lineas: [otra], x: otra.x, fin: otra.fin }], arriba: otra.y, abajo: otra.y },
    ];
  });
}

/** «Cierra la ventana. | Si es la última, acaba»: una columna pegada a la de antes, y que sólo usa una fila, es el hueco de una frase. */
export function juntarLaSola(fila: Fila, i: number, filas: readonly Fila[]): Fila {
  const celdas: CeldaDePdf[] = [];
  for (const celda of fila.celdas) {
    const anterior = celdas.at(-1);
    const [ultima, primera] = [anterior?.lineas.at(-1), celda.lineas[0]!];
    const estaPegada = ultima && ultima.y === primera.y && primera.x - ultima.fin < HUECO_DE_FRASE * primera.tam;
    const sonFrases =
      /^(?=.*\p{L}{3}).*[.?!][)»”"]?$/u.test(ultima?.texto ?? "") && /^\p{Lu}\p{Ll}* \p{L}/u.test(primera.texto);
    const laUsaOtra = () =>
      filas.some((otra) => otra !== fila && otra.celdas.some((una) => sePisan(una, celda) && !sePisan(una, anterior!)));
    if (anterior && estaPegada && sonFrases && (i > 0 || sigueDebajo(anterior, filas[1])) && !laUsaOtra()) {
      const lineas = [...anterior.lineas.slice(0, -1), seguidas(ultima, primera), ...celda.lineas.slice(1)];
      celdas[celdas.length - 1] = { lineas, x: anterior.x, fin: Math.max(anterior.fin, celda.fin) };
    } else celdas.push(celda);
  }
  return celdas.length < fila.celdas.length ? { ...fila, celdas } : fila;
}

/** En la primera fila puede ser el nombre de una columna, si no hay debajo un renglón que acabe la frase. */
function sigueDebajo({ x, lineas: [linea] }: CeldaDePdf, debajo: Fila | undefined): boolean {
  const [celda, otra] = debajo?.celdas ?? [];
  const vaDebajo = celda && !otra && Math.abs(celda.x - x) < 0.1 * linea!.tam;
  return vaDebajo === true && /^\p{Ll}/u.test(celda!.lineas[0]!.texto);
}

/** Las columnas que alguien puso en una sola celda cada una, cifras o respuestas de un test: son una fila por renglón. */
export function partirColumnas(fila: Fila, i: number, filas: readonly Fila[]): Fila[] {
  const [primera, ...demas] = fila.celdas;
  const cifras = demas.flatMap((celda) => celda.lineas);
  const sonCifras = cifras.filter(({ texto }) => /^\P{L}{0,14}$/u.test(texto)).length > 0.8 * cifras.length;
  const sonColumnasDeCifras = sonCifras && demas.every(({ lineas }) => lineas.length > 2);
  // En la cabecera, dos renglones en todas las celdas son un nombre largo.
  const sonRespuestas =
    i > 0 &&
    primera!.lineas.length > 1 &&
    fila.celdas.every((celda) => vaALaPar(celda.lineas, primera!.lineas) && !quedaAMedias(celda)) &&
    !fila.celdas.some(({ lineas }, cual) => sigueUnaFrase(lineas, finDeColumna(filas, cual)));
  const hayVarias = sonColumnasDeCifras || sonRespuestas || (i > 0 && filas.length > 2 && sonVarias(fila, filas));
  if (demas.length === 0 || !hayVarias) return [fila];
  const renglones = new Map<number, CeldaDePdf[]>();
  for (const linea of fila.celdas.flatMap((celda) => celda.lineas)) {
    const altura = [...renglones.keys()].find((y) => Math.abs(y - linea.y) < 0.4 * linea.tam) ?? linea.y;
    renglones.set(altura, [...(renglones.get(altura) ?? []), { lineas: [linea], x: linea.x, fin: linea.fin }]);
  }
  return [...renglones].sort(([a], [b]) => b - a).map(([y, celdas]) => ({ celdas, arriba: y, abajo: y }));
}

const finDeColumna = (filas: readonly Fila[], cual: number): number =>
  Math.max(...filas.map(({ celdas }) => celdas[cual]?.fin ?? 0));

/** «¿Crece bien el» y, debajo, «microorganismo buscado?», que no cabía. */
const sigueUnaFrase = (lineas: readonly LineaDePdf[], fin: number): boolean =>
  /^\P{Ll}/u.test(lineas[0]!.texto) &&
  lineas.slice(1).some((linea, i) => {
    const encima = lineas[i]!;
    return /\S \S/.test(encima.texto) && /^\p{Ll}{2}/u.test(linea.texto) && !estanSueltas([encima, linea], { fin });
  });

/** «Inicio | Va al principio» y, en el renglón de debajo, «Fin | Va al final»: en cada celda empieza otra cosa, que cabía en el de encima. */
const sonVarias = ({ celdas }: Fila, filas: readonly Fila[]): boolean =>
  celdas.every(({ lineas }, cual) => {
    const fin = finDeColumna(filas, cual);
    return (
      lineas.length > 1 &&
      lineas.length === celdas[0]!.lineas.length &&
      lineas.every((linea, i) => {
        const vaConSuNombre = Math.abs(linea.y - celdas[0]!.lineas[i]!.y) < 0.2 * linea.tam;
        const encima = lineas[i - 1];
        const esOtra =
          !encima || cual === 0 || (!/[.:;]$/.test(encima.texto) && estanSueltas([encima, linea], { fin }));
        return vaConSuNombre && esOtra && !/^\p{Ll}/u.test(linea.texto);
      })
    );
  });

/** «De rumbo (Strike-» sigue en el renglón de debajo. */
const quedaAMedias = ({ lineas }: CeldaDePdf): boolean => lineas.slice(0, -1).some(({ texto }) => A_MEDIAS.test(texto));

const vaALaPar = (lineas: readonly LineaDePdf[], otras: readonly LineaDePdf[]) =>
  lineas.length === otras.length &&
  lineas.every(({ y, tam, texto }, i) => texto.length < 25 && Math.abs(y - otras[i]!.y) < 0.2 * tam);

/** «Tipo de», encima de «contrato | Duración»: el nombre de la primera columna empieza más arriba que los demás. */
export function conSuPrincipio([fila, ...demas]: readonly Fila[], linea: LineaDePdf): Fila[] | null {
  const [primera, segunda] = fila!.celdas;
  const debajo = primera!.lineas[0]!;
  const { texto, x, y, tam, paso, enNegrita } = linea;
  const salto = (y - debajo.y) / tam;
  const sigue =
    paso === null &&
    tam === debajo.tam &&
    enNegrita === debajo.enNegrita &&
    Math.abs(x - debajo.x) < 0.1 * tam &&
    salto > 0.8 &&
    salto < 1.6 &&
    /^\p{Lu}.*[^.:;?!]$/u.test(texto) &&
    /^\p{Ll}/u.test(debajo.texto) &&
    /^\p{Lu}/u.test(textoDe(segunda!)) &&
    linea.fin < segunda!.x &&
    !estanSueltas([linea, debajo], { fin: segunda!.x });
  if (!sigue) return null;
  const entera = { ...primera!, fin: Math.max(linea.fin, primera!.fin), lineas: [linea, ...primera!.lineas] };
  return [{ ...fila!, celdas: [entera, ...fila!.celdas.slice(1)], arriba: y }, ...demas];
}
