import { moverPunto, type Matriz } from "../giro.ts";
import { NUMEROS } from "../signos/signosAltos.ts";
import {
  type Punto,
  type Raya,
  RAYAS_DE_UNA_PAGINA,
  SE_VE,
  type Sitio,
  sitioDeCaja,
  sitioDeRaya,
  type Trazado,
} from "./trazados.ts";

/** Lo que ocupa lo que se pinta torcido o con curvas: lo derecho es de una tabla, un recuadro o un subrayado. */
export function torcidoDe([orden, [trazado], caja]: Trazado, matriz: Matriz): Sitio | undefined {
  if (!trazado || !caja) return undefined;
  const seTuerce = SE_VE.includes(orden) ? estaTorcido(trazado, matriz) : esRedondo(trazado);
  return seTuerce ? sitioDeCaja(caja, matriz) : undefined;
}

/** Unas franjas derechas, recortadas en redondo, dibujan un globo; el recorte de una ficha de esquinas redondas tiene lados. */
function esRedondo(trazado: ArrayLike<number>): boolean {
  let curvas = 0;
  for (let i = 0; i < trazado.length; i += 1 + NUMEROS[trazado[i]!]!) {
    if (trazado[i] === 1) return false;
    if (trazado[i] === 2) curvas += 1;
  }
  return curvas >= 4;
}

/** Una curva puede venir en cientos de rayas cortísimas, que sólo se apartan todas juntas; el borde de una celda, muy poco. */
const SE_APARTA = 5;

function estaTorcido(trazado: ArrayLike<number>, matriz: Matriz): boolean {
  let [empieza, anterior]: [Punto, Punto] = [
    [0, 0],
    [0, 0],
  ];
  let seAparta = 0;
  for (let i = 0; i < trazado.length; i += 1 + NUMEROS[trazado[i]!]!) {
    const paso = trazado[i]!;
    if (paso === 2 || paso === 3) return true;
    // El último lado de un triángulo es el que lo cierra.
    const punto = paso === 4 ? empieza : moverPunto(matriz, trazado[i + 1]!, trazado[i + 2]!);
    const [ancho, alto] = [Math.abs(punto[0] - anterior[0]), Math.abs(punto[1] - anterior[1])];
    if (paso === 0) [empieza, seAparta] = [punto, 0];
    else {
      seAparta += Math.min(ancho, alto);
      if (seAparta > SE_APARTA || Math.min(ancho, alto) > 0.5) return true;
    }
    anterior = punto;
  }
  return false;
}

/** Lo que puede faltar entre dos trozos de un mismo dibujo. */
const HOLGURA = 2;

export const seTocan = (una: Sitio, otra: Sitio, holgura = HOLGURA): boolean =>
  una.x < otra.x + otra.ancho + holgura &&
  otra.x < una.x + una.ancho + holgura &&
  una.y < otra.y + otra.alto + holgura &&
  otra.y < una.y + una.alto + holgura;

/** Un dibujo está en otro aunque asome un poco, menos que la holgura. */
export const cabeEn = (uno: Sitio, { x, y, ancho, alto }: Sitio, holgura = 1): boolean =>
  uno.x > x - holgura &&
  uno.y > y - holgura &&
  uno.x + uno.ancho < x + ancho + holgura &&
  uno.y + uno.alto < y + alto + holgura;

/** Sin asomar nada, aunque llegue a su borde. */
export const cabeEntero = (uno: Sitio, { x, y, ancho, alto }: Sitio): boolean =>
  uno.x >= x && uno.y >= y && uno.x + uno.ancho <= x + ancho && uno.y + uno.alto <= y + alto;

export function juntar(una: Sitio, otra: Sitio): Sitio {
  const [x, y] = [Math.min(una.x, otra.x), Math.min(una.y, otra.y)];
  return {
    x,
    y,
    ancho: Math.max(una.x + una.ancho, otra.x + otra.ancho) - x,
    alto: Math.max(una.y + una.alto, otra.y + otra.alto) - y,
  };
}

/** Los dibujos enteros, cada uno desde la parte en la que se conoce: con lo que la toca, lo que toca a eso, y así hasta el final. */
export const completar = (semillas: readonly Sitio[], partes: readonly Sitio[], holgura: number): readonly Sitio[] =>
  semillas.reduce<readonly Sitio[]>((vistos, semilla) => {
    if (vistos.some((visto) => seTocan(visto, semilla, 0))) return vistos;
    let [entero, quedan] = [semilla, partes];
    for (;;) {
      const sitio = entero;
      const suyas = quedan.filter((parte) => seTocan(parte, sitio, holgura));
      if (suyas.length === 0) break;
      quedan = quedan.filter((parte) => !seTocan(parte, sitio, holgura));
      entero = suyas.reduce(juntar, sitio);
    }
    return [...vistos, entero];
  }, []);

/** Dos trazos del mismo dibujo no dejan más hueco. */
const ENTRE_TRAZOS = 10;
const TRAZOS_DE_UN_DIBUJO = 4;
/** Lo que separa un rótulo de su trazo, en letras. */
export const JUNTO_A_SU_TRAZO = 0.8;
/** Lo menos que mide de cada lado una raya inclinada o una curva que, con un rótulo, ya dibuja algo. */
const TRAZO_GRANDE = 20;
/** Un dibujo no se deja a medias mientras se pintan otros muchos. */
const A_MEDIAS = 50;

/** Lo que se pinta torcido de un dibujo, o de un trozo suyo. */
interface Trazos {
  readonly sitio: Sitio;
  readonly cuantos: number;
  readonly rotulos: number;
}

/** Los trazos torcidos que se pintan seguidos y unos al lado de otros. */
function juntarTorcidos(torcidos: readonly Sitio[]): readonly Trazos[] {
  const acabados: Trazos[] = [];
  let abiertos: Trazos[] = [];
  for (const sitio of torcidos) {
    const [suyos, otros] = [true, false].map((es) =>
      abiertos.filter((uno) => seTocan(uno.sitio, sitio, ENTRE_TRAZOS) === es),
    );
    abiertos = [...otros!, sumar([{ sitio, cuantos: 1, rotulos: 0 }, ...suyos!])];
    if (abiertos.length > A_MEDIAS) acabados.push(abiertos.shift()!);
  }
  return [...acabados, ...abiertos];
}

const sumar = (trazos: readonly Trazos[]): Trazos =>
  trazos.reduce((uno, otro) => ({
    sitio: juntar(uno.sitio, otro.sitio),
    cuantos: uno.cuantos + otro.cuantos,
    rotulos: uno.rotulos + otro.rotulos,
  }));

/**
 * Los rótulos unen las ramas de un árbol, y dicen tanto como un trazo más: un triángulo con el nombre de sus lados es un dibujo
 * de uno solo.
 */
function unirConRotulos(torcidos: readonly Trazos[], rotulos: readonly Sitio[]): readonly Trazos[] {
  if (Math.max(torcidos.length, rotulos.length) > RAYAS_DE_UNA_PAGINA) return torcidos;
  return rotulos.reduce((trazos, rotulo) => {
    // Los puntos de una lista también están al lado de unas palabras.
    const suyos = trazos.filter(
      ({ sitio }) =>
        Math.max(sitio.ancho, sitio.alto) > ENTRE_TRAZOS && seTocan(sitio, rotulo, JUNTO_A_SU_TRAZO * rotulo.alto),
    );
    if (suyos.length === 0) return trazos;
    const { sitio, cuantos, rotulos: otros } = sumar(suyos);
    return [...trazos.filter((uno) => !suyos.includes(uno)), { sitio, cuantos: cuantos + 1, rotulos: otros + 1 }];
  }, torcidos);
}

/** Una zona de la página en la que todo se toca: lo torcido que hay en ella, y cuántas rayas y recuadros. */
interface Zona {
  readonly sitio: Sitio;
  readonly torcidos: readonly Trazos[];
  readonly derechos: number;
}

/** Las rayas y los recuadros unen lo que está torcido: las flechas de un esquema, los puntos y los ejes de una gráfica. */
function unirConLoDerecho(torcidos: readonly Trazos[], derechos: readonly Raya[]): readonly Zona[] {
  let zonas: Zona[] = torcidos.map((suyos) => ({ sitio: suyos.sitio, torcidos: [suyos], derechos: 0 }));
  if (Math.max(torcidos.length, derechos.length) > RAYAS_DE_UNA_PAGINA) return zonas;
  for (const derecho of derechos) {
    const raya = sitioDeRaya(derecho);
    const suyos = zonas.filter(({ sitio }) => seTocan(sitio, raya));
    const unido = {
      sitio: suyos.reduce((sitio, zona) => juntar(sitio, zona.sitio), raya),
      torcidos: suyos.flatMap((zona) => zona.torcidos),
      derechos: suyos.reduce((suma, zona) => suma + zona.derechos, 1),
    };
    zonas = [...zonas.filter((zona) => !suyos.includes(zona)), unido];
  }
  return zonas;
}

/** La curva de una gráfica puede ser un solo trazo, entre sus dos ejes y las marcas de cada uno. */
const MARCAS_DE_UNOS_EJES = 8;

const LARGO_DE_MARCA = [2, 10] as const;
const MARCAS_DE_UN_EJE = 3;

/** Las barras o los escalones de una gráfica son rayas derechas, como las de una tabla, que no lleva marcas en sus bordes. */
export function tieneEjes(zona: Sitio, derechos: readonly Raya[]): boolean {
  const suyas = derechos.filter((raya) => seTocan(sitioDeRaya(raya), zona, 0));
  const tumbadas = suyas.map(({ x, fin, abajo, arriba }) => ({ x: abajo, fin: arriba, abajo: x, arriba: fin }));
  return hayMarcas(suyas) && hayMarcas(tumbadas);
}

/** Varias rayas de pie, muy cortas e iguales, que salen cada una de una larga o del borde de un recuadro. */
function hayMarcas(rayas: readonly Raya[]): boolean {
  const largas = rayas.filter(({ x, fin }) => fin - x > LARGO_DE_MARCA[1]);
  const marcas = rayas.filter(
    ({ x, fin, abajo, arriba }) =>
      fin - x < 1 &&
      arriba - abajo > LARGO_DE_MARCA[0] &&
      arriba - abajo < LARGO_DE_MARCA[1] &&
      largas.some(
        (larga) =>
          larga.x < x + 1 &&
          larga.fin > x - 1 &&
          (Math.abs(larga.abajo - arriba) < 1 || Math.abs(larga.arriba - abajo) < 1),
      ),
  );
  const iguales = Map.groupBy(marcas, ({ abajo, arriba }) => `${Math.round(abajo)} ${Math.round(arriba)}`);
  return [...iguales.values()].some((suyas) => new Set(suyas.map(({ x }) => Math.round(x))).size >= MARCAS_DE_UN_EJE);
}

/**
 * Los dibujos hechos de trazos, cada uno entero. Si lo que lo rodea no es de un dibujo, como el marco de una página o una
 * tabla, queda lo que esté torcido.
 */
export const dibujosDe = (
  torcidos: readonly Sitio[],
  derechos: readonly Raya[],
  puedeSerlo: (sitio: Sitio, tieneMuchosTrazos: boolean) => boolean,
  rotulos: readonly Sitio[] = [],
): readonly Sitio[] =>
  unirConLoDerecho(unirConRotulos(juntarTorcidos(torcidos), rotulos), derechos).flatMap((zona) => {
    const cuantos = zona.torcidos.reduce((suma, suyos) => suma + suyos.cuantos, 0);
    const hayMuchos = cuantos >= TRAZOS_DE_UN_DIBUJO;
    // Dos paralelas y la recta que las corta, o un triángulo y la marca de su ángulo.
    const conRotulo = zona.torcidos.some(
      ({ sitio, rotulos: suyos }) => suyos > 0 && Math.min(sitio.ancho, sitio.alto) > TRAZO_GRANDE,
    );
    const puedeSerUno =
      hayMuchos ||
      (conRotulo && cuantos + zona.derechos >= TRAZOS_DE_UN_DIBUJO) ||
      (zona.derechos >= MARCAS_DE_UNOS_EJES && (cuantos > 0 || tieneEjes(zona.sitio, derechos)));
    if (puedeSerUno && puedeSerlo(zona.sitio, hayMuchos)) return [zona.sitio];
    return zona.torcidos.flatMap((suyos) =>
      suyos.cuantos >= TRAZOS_DE_UN_DIBUJO && puedeSerlo(suyos.sitio, true) ? [suyos.sitio] : [],
    );
  });
