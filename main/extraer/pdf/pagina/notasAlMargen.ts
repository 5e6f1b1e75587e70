import { acabaElParrafo } from "./figuras.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { letraDelTexto } from "../renglones/masFrecuente.ts";
import { unirLineas } from "../renglones/partidas.ts";
import { anchoDeLaPrimera } from "../renglones/primeraPalabra.ts";

const LARGO_DE_RENGLON = 30;

/**
 * Las notas al margen, en una columna a un lado de la del texto, se pintan donde se las llama: cada una se lee entera detrás
 * de su párrafo, y no en medio.
 */
export function bajarNotas(pintadas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const largas = pintadas.filter(({ texto, paso }) => texto.length > LARGO_DE_RENGLON && !paso);
  const cuerpo = letraDelTexto(largas);
  const enSuLetra = largas.filter(({ tam }) => tam === cuerpo);
  // El pie de una tabla va en la misma letra, y puede estar entero en el margen.
  const acaban = enSuLetra.map(({ fin }) => fin).toSorted((a, b) => b - a)[Math.floor(enSuLetra.length / 5)]!;
  const deTexto = enSuLetra.filter(({ x }) => x < acaban);
  const seSalen = Math.floor(deTexto.length / 20);
  const izquierda = deTexto.map(({ x }) => x).toSorted((a, b) => a - b)[seSalen]!;
  const derecha = deTexto.map(({ fin }) => fin).toSorted((a, b) => b - a)[seSalen]!;
  const borde = Math.max(...pintadas.map(({ fin }) => fin));
  const vaEnPequeno = ({ tam }: LineaDePdf) => tam <= 0.9 * cuerpo;
  const estaAlMargen = (linea: LineaDePdf | undefined) =>
    linea !== undefined && linea.tam <= cuerpo && (linea.x > derecha || (linea.fin < izquierda && linea.paso === null));
  const lineas = ponerDondeSeLlaman(pintadas, (linea) => vaEnPequeno(linea) && linea.x > derecha);
  // Debajo de una nota, también al margen, puede haber una tabla.
  const sigueLaNota = (una: LineaDePdf, otra: LineaDePdf) =>
    una.y - otra.y < 2 * otra.tam && vaEnPequeno(una) === vaEnPequeno(otra);
  // Lo que empieza debajo de todo el texto es el pie de la página.
  const suelo = Math.min(
    ...lineas.map((linea) => (vaEnPequeno(linea) || estaAlMargen(linea) ? Infinity : linea.y - 2 * linea.tam)),
  );
  const puestas: LineaDePdf[] = [];
  let notas: LineaDePdf[] = [];
  let hasta = 0;
  for (let i = 0; i < lineas.length; i++) {
    const linea = lineas[i]!;
    hasta = Math.max(hasta, i + 1);
    while (estaAlMargen(lineas[hasta]) && (hasta === i + 1 || sigueLaNota(lineas[hasta - 1]!, lineas[hasta]!))) {
      hasta += 1;
    }
    const nota = hasta > i + 1 ? lineas[i + 1] : undefined;
    // Al final de la página, lo que hay al lado de un pie es del pie.
    const debajo = lineas[hasta];
    const sigue = debajo ? debajo.y < linea.y : linea.tam === cuerpo && nota?.alLado;
    const acompanaATexto =
      [puestas.at(-1), linea, nota].some((una) => una && una.texto.length > LARGO_DE_RENGLON) ||
      (nota?.alLado && nota.x > derecha && linea.tam > 1.1 * cuerpo);
    const vuelveArriba = hasta > i + 2 && debajo !== undefined && sigueMasArriba(lineas.slice(i, hasta), debajo);
    // Lo que baja de un renglón de programa en su misma letra, aunque empiece muy adentro, es el siguiente.
    const esDelPrograma = nota && !nota.alLado && nota.paso !== null && linea.paso !== null && nota.tam === linea.tam;
    const puedeSerlo =
      nota &&
      nota.y > suelo &&
      !esDelPrograma &&
      !estaAlMargen(linea) &&
      sigue &&
      acompanaATexto &&
      (vaEnPequeno(nota) || vuelveArriba);
    const suyas = puedeSerlo && linea.celda === undefined ? lineas.slice(i + 1, hasta) : [];
    if (nota && esNota(suyas, linea) && (nota.x > derecha || noEsUnNombre(suyas))) {
      const comoNota = { paso: null, alLado: false, esDeIndice: true };
      const hastaDonde = nota.x > derecha ? borde : izquierda;
      // Las órdenes de un ejemplo caben todas detrás de la de antes, y no son una frase.
      if (cabenSeguidas(suyas, hastaDonde)) notas.push(...suyas.map((una) => ({ ...una, ...comoNota })));
      else notas.push({ ...nota, ...comoNota, texto: suyas.map(({ texto }) => texto).reduce(unirLineas) });
      i = hasta - 1;
    }
    if (notas.length > 0 && acabaElParrafo(linea, lineas[i + 1])) {
      // La frase que sigue en otra página, o en una fórmula, no se queda a medias: van encima de su párrafo.
      const quedaAMedias = linea.fin > derecha - linea.tam && /[\p{L},-]$/u.test(linea.texto);
      const empieza = puestas.findLastIndex((una, j) => acabaElParrafo(una, puestas[j + 1] ?? linea)) + 1;
      if (quedaAMedias && empieza > 0) {
        const { y, tam } = puestas[empieza] ?? linea;
        puestas.splice(empieza, 0, ...notas.map((una) => ({ ...una, y: y + 1.5 * tam })));
        puestas.push(linea);
      } else {
        puestas.push({ ...linea, esDeIndice: true }, ...notas.map((una) => ({ ...una, y: linea.y - 1.5 * linea.tam })));
      }
      notas = [];
    } else puestas.push(linea);
  }
  return puestas;
}

const cabenSeguidas = (suyas: readonly LineaDePdf[], borde: number): boolean =>
  suyas.length > 2 &&
  suyas.slice(1).every((una, i) => suyas[i]!.fin + anchoDeLaPrimera(una) + una.tam < borde) &&
  !/\p{Ll}{2}-?\n\p{Ll}{2,} \p{Ll}/u.test(suyas.map(({ texto }) => texto).join("\n"));

const SU_NUMERO = /^\[\d+\](?= )/;

/** Las que se pintan todas antes que el texto de la página van detrás del renglón que llama a cada una. */
function ponerDondeSeLlaman(
  lineas: readonly LineaDePdf[],
  estaAlMargen: (linea: LineaDePdf) => boolean,
): readonly LineaDePdf[] {
  const desde = lineas.findIndex(estaAlMargen);
  const fin = lineas.findIndex((linea, i) => i > desde && !estaAlMargen(linea));
  // Delante sólo puede ir la cabecera, y detrás tiene que estar el texto.
  if (desde === -1 || desde > 2 || fin === -1 || !SU_NUMERO.test(lineas[desde]!.texto)) return lineas;
  const notas: LineaDePdf[][] = [];
  for (const linea of lineas.slice(desde, fin)) {
    if (SU_NUMERO.test(linea.texto)) notas.push([linea]);
    else notas.at(-1)!.push(linea);
  }
  const texto = lineas.slice(fin);
  const quienLlama = notas.map(([nota]) => {
    const numero = SU_NUMERO.exec(nota!.texto)![0];
    return texto.findIndex((una) => una.texto.includes(numero));
  });
  if (quienLlama.includes(-1)) return lineas;
  return [
    ...lineas.slice(0, desde),
    ...texto.flatMap((linea, i) => [linea, ...notas.filter((_, cual) => quienLlama[cual] === i).flat()]),
  ];
}

/**
 * Una nota en la letra del texto lo es si él sigue más arriba de donde ella acaba o, a su derecha, al lado; una celda se pinta
 * en su fila, y el término que se define a su derecha empieza a la vez que lo que sigue.
 */
function sigueMasArriba([renglon, nota, ...resto]: readonly LineaDePdf[], { x, y, tam }: LineaDePdf): boolean {
  const [haySitio, abajo] = [nota!.x > renglon!.fin ? -0.5 : 0.5, resto.at(-1)!.y];
  return y > abajo + haySitio * tam && Math.abs(x - renglon!.x) < 3 * tam && (haySitio < 0 || nota!.y > y + 0.1 * tam);
}

/** En el margen izquierdo va también el nombre de lo que se explica a su lado. */
const noEsUnNombre = (suyas: readonly LineaDePdf[]): boolean =>
  suyas.length > 1 && suyas.some(({ texto }) => texto.includes(" "));

/** No empieza más arriba que su renglón, salvo si él la llama y no cabía debajo; y los suyos van uno debajo de otro. */
const esNota = ([nota, ...resto]: readonly LineaDePdf[], renglon: LineaDePdf): boolean =>
  nota !== undefined &&
  [nota, ...resto.slice(0, 1)].some(({ texto }) => /\p{L}{2}/u.test(texto)) && // su número puede ir encima
  (nota.y < renglon.y + 0.5 * renglon.tam || renglon.texto.includes(/^\[\d+\]/.exec(nota.texto)?.[0] ?? "\n")) &&
  resto.every((una) => una.alLado || Math.abs(una.x - nota.x) < nota.tam); // justificada en tan poco ancho, deja huecos
