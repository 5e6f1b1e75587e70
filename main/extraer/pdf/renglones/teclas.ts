import { IMAGEN_SIN_LEER } from "../../imagenesPerdidas.ts";
import type { Dibujado } from "../dibujos/dibujos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA, type Sitio } from "../dibujos/trazados.ts";
import { type Trozo, TROZOS_DE_UNA_PAGINA } from "../trozo.ts";

/** Lo que mide de alto el recuadro que va en un renglón, en puntos. */
const ALTO = [7, 24] as const;
/** Un mapa o una gráfica tienen muchos más. */
const RECUADROS_DE_UNA_PAGINA = 600;
/** Lo que lo separa como mucho de la palabra de al lado, y lo menos que separa dos palabras, en letras. */
const HUECO = 0.85;
const ESPACIO = 0.3;
const HOLGURA = 1;

interface Tecla extends Raya {
  /** El primero y el último de los trozos que lleva dentro. */
  readonly desde: number;
  readonly hasta: number;
}

/**
 * «Pulsa F9 para salir», con la tecla en su recuadro: el hueco que le deja a los lados es de la frase, y no el de dos columnas, y
 * sus trazos no son un dibujo.
 */
export function ponerTeclas<T extends Trozo>(
  todos: readonly T[],
  dibujado: Pick<Dibujado, "cajas" | "rayas" | "torcidos">,
): readonly [trozos: readonly T[], torcidos: readonly Sitio[]] {
  const recuadros = todos.length > TROZOS_DE_UNA_PAGINA ? [] : recuadrosDe(dibujado);
  if (recuadros.length === 0) return [todos, dibujado.torcidos];
  const trozos = ponerDibujos(todos, recuadros, dibujado.torcidos);
  const escritos = trozos.filter(({ str }) => str.trim());
  const teclas = buscarTeclas(escritos, recuadros);
  const anchos = new Map<T, T>();
  for (const tecla of teclas) ensanchar(escritos, tecla, anchos);
  const estaba = new Set(todos);
  return [
    trozos.flatMap((trozo) => anchos.get(trozo) ?? (estaba.has(trozo) ? trozo : [])),
    dibujado.torcidos.filter((trazo) => !teclas.some((tecla) => cabeEn(trazo, tecla, -HOLGURA))),
  ];
}

const cabeEn = ({ x, y, ancho, alto }: Sitio, recuadro: Raya, margen: number): boolean =>
  x > recuadro.x + margen &&
  x + ancho < recuadro.fin - margen &&
  y > recuadro.abajo + margen &&
  y + alto < recuadro.arriba - margen;

/** Lo más que mide de alto al lado de sus letras; el recuadro de la leyenda de una gráfica, con su punto, es mayor. */
const ALTO_CON_DIBUJO = 1.5;

/** La de «⌘ T» puede ser un dibujo: sin él, el atajo parecería otro. */
function ponerDibujos<T extends Trozo>(
  trozos: readonly T[],
  recuadros: readonly Raya[],
  torcidos: readonly Sitio[],
): readonly T[] {
  if (torcidos.length > RAYAS_DE_UNA_PAGINA) return trozos;
  const escritos = trozos.filter(({ str }) => str.trim());
  const detrasDe = new Map<T, T>();
  for (const recuadro of recuadros) {
    const alto = recuadro.arriba - recuadro.abajo;
    const dibujo = torcidos.find((uno) => uno.alto > 0.4 * alto && cabeEn(uno, recuadro, HOLGURA));
    if (!dibujo || escritos.some((trozo) => estaDentro(trozo, recuadro))) continue;
    const { x, ancho } = dibujo;
    const antes = escritos.findLast((trozo, i) => {
      const [, , , tam = 0, , y = 0] = trozo.transform;
      const detras = escritos[i + 1];
      const vaEnSuRenglon = y > recuadro.abajo && y < recuadro.arriba && alto < ALTO_CON_DIBUJO * tam;
      return vaEnSuRenglon && finDe(trozo) < x && detras && sonDelMismo(trozo, detras) && detras.transform[4]! > x;
    });
    if (!antes) continue;
    detrasDe.set(antes, { ...antes, str: IMAGEN_SIN_LEER, width: ancho, transform: antes.transform.with(4, x) });
  }
  return trozos.flatMap((trozo) => [trozo, ...(detrasDe.has(trozo) ? [detrasDe.get(trozo)!] : [])]);
}

/** Dos trozos del mismo renglón. */
const sonDelMismo = (uno: Trozo, otro: Trozo): boolean =>
  Math.abs(uno.transform[5]! - otro.transform[5]!) < 0.35 * uno.transform[3]!;

const finDe = ({ width, transform }: Trozo): number => transform[4]! + width;

/** Lo escrito en una tecla llega hasta sus lados, menos el espacio que lo separa de lo que tiene antes y detrás. */
function ensanchar<T extends Trozo>(escritos: readonly T[], { x, fin, desde, hasta }: Tecla, anchos: Map<T, T>): void {
  const [antes, primero, ultimo, detras] = [desde - 1, desde, hasta, hasta + 1].map((i) => escritos[i]);
  const espacio = ESPACIO * antes!.transform[3]!;
  const empieza = primero!.transform[4]!;
  const izquierda = Math.min(empieza, Math.max(x, finDe(anchos.get(antes!) ?? antes!) + espacio));
  const width = primero!.width + empieza - izquierda;
  anchos.set(primero!, { ...primero!, width, transform: primero!.transform.with(4, izquierda) });
  const suyo = anchos.get(ultimo!) ?? ultimo!;
  const derecha = Math.max(finDe(suyo), Math.min(fin, (detras?.transform[4] ?? Infinity) - espacio));
  anchos.set(ultimo!, { ...suyo, width: derecha - suyo.transform[4]! });
}

/** Los que se pintan de una vez y los que se hacen con una raya por cada lado, del menor al mayor. */
function recuadrosDe({ cajas, rayas }: Pick<Dibujado, "cajas" | "rayas">): readonly Raya[] {
  const cabe = ({ arriba, abajo }: Raya) => arriba - abajo > ALTO[0] && arriba - abajo < ALTO[1];
  const recuadros = [...cajas.filter(cabe), ...(rayas.length > RAYAS_DE_UNA_PAGINA ? [] : deCuatroRayas(rayas, cabe))];
  return recuadros.length > RECUADROS_DE_UNA_PAGINA
    ? []
    : recuadros.toSorted((una, otra) => una.fin - una.x - otra.fin + otra.x);
}

function deCuatroRayas(rayas: readonly Raya[], cabe: (raya: Raya) => boolean): readonly Raya[] {
  const dePie = rayas
    .filter((raya) => cabe(raya) && raya.fin - raya.x < HOLGURA)
    .toSorted((una, otra) => una.x - otra.x);
  const tumbadas = rayas.filter(({ x, fin, abajo, arriba }) => arriba - abajo < HOLGURA && fin - x > HOLGURA);
  const cierra = ({ x }: Raya, { x: fin }: Raya, altura: number) =>
    tumbadas.some(
      (raya) =>
        Math.abs(raya.abajo - altura) < HOLGURA &&
        raya.x > x - HOLGURA &&
        raya.fin < fin + HOLGURA &&
        raya.fin - raya.x > 0.5 * (fin - x),
    );
  return dePie.flatMap((una, i) => {
    const otra = dePie
      .slice(i + 1)
      .find(({ abajo, arriba }) => Math.max(Math.abs(abajo - una.abajo), Math.abs(arriba - una.arriba)) < HOLGURA);
    return otra && cierra(una, otra, una.abajo) && cierra(una, otra, una.arriba) ? [{ ...una, fin: otra.fin }] : [];
  });
}

/** Los recuadros que van detrás de una palabra que no está en ninguno, o de otra tecla. */
function buscarTeclas(escritos: readonly Trozo[], recuadros: readonly Raya[]): readonly Tecla[] {
  const porSuTexto = new Map<number, Tecla>();
  for (const recuadro of recuadros) {
    const desde = escritos.findIndex((trozo) => estaDentro(trozo, recuadro));
    if (desde === -1) continue;
    let hasta = desde;
    while (escritos[hasta + 1] && estaDentro(escritos[hasta + 1]!, recuadro)) hasta += 1;
    // De uno dentro de otro, el de fuera.
    porSuTexto.set(desde, { ...recuadro, desde, hasta });
  }
  const todas = [...porSuTexto.values()].toSorted((una, otra) => una.desde - otra.desde);
  const recuadrados = new Set(todas.flatMap(({ desde, hasta }) => [desde, hasta]));
  const esCelda = celdasEntre(recuadros);
  const teclas: Tecla[] = [];
  for (const tecla of todas) {
    const [antes, primero] = [escritos[tecla.desde - 1], escritos[tecla.desde]!];
    if (!antes || !sonDelMismo(antes, primero)) continue;
    const deAntes = teclas.at(-1);
    const sigueAOtra = deAntes?.hasta === tecla.desde - 1;
    const hueco = tecla.x - (sigueAOtra ? deAntes.fin : finDe(antes));
    const vaDetras = hueco > -HOLGURA && hueco < HUECO * antes.transform[3]!;
    const esDeLaFrase = vaDetras && (sigueAOtra || !recuadrados.has(tecla.desde - 1));
    if (esDeLaFrase && !esCelda(tecla)) teclas.push(tecla);
  }
  return teclas;
}

function estaDentro({ width, transform: [, , , tam = 0, x = 0, y = 0] }: Trozo, recuadro: Raya): boolean {
  const altura = y + 0.3 * tam;
  return (
    x > recuadro.x - HOLGURA &&
    x + width < recuadro.fin + HOLGURA &&
    altura > recuadro.abajo &&
    altura < recuadro.arriba &&
    recuadro.arriba - recuadro.abajo < 2.5 * tam
  );
}

/**
 * Las celdas de una tabla van apiladas. Si cada una lleva su recuadro, con un hueco hasta la de debajo, lo están al menos dos de su
 * fila: seguidas, no se sabría cuál está vacía.
 */
function celdasEntre(recuadros: readonly Raya[]): (recuadro: Raya) => boolean {
  const apilados = recuadros.filter((una) => recuadros.some((otra) => vanApilados(una, otra, una.arriba - una.abajo)));
  return (recuadro) => {
    const fila = apilados.filter(({ abajo }) => Math.abs(abajo - recuadro.abajo) < HOLGURA);
    const esSuyo = ({ x }: Raya) => Math.abs(x - recuadro.x) < HOLGURA;
    return (
      recuadros.some((otro) => vanApilados(recuadro, otro, 2 * HOLGURA)) || (fila.some(esSuyo) && !fila.every(esSuyo))
    );
  };
}

const vanApilados = (uno: Raya, otro: Raya, hueco: number): boolean =>
  Math.abs(uno.x - otro.x) < HOLGURA &&
  Math.abs(uno.fin - otro.fin) < HOLGURA &&
  [uno.abajo - otro.arriba, otro.abajo - uno.arriba].some((suyo) => suyo > -2 * HOLGURA && suyo < hueco);
