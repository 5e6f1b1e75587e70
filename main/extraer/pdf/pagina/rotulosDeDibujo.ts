import type { DibujoConRotulos } from "./juntarDibujos.ts";
import { LO_MENOS } from "./escritoEnPagina.ts";
import type { Raya, Sitio } from "../dibujos/trazados.ts";
import { ponerJuntas } from "../renglones/cajas.ts";
import { ladosDe } from "../renglones/margen.ts";
import type { LineaDePdf, TrozoDePdf } from "../renglones/linea.ts";
import { NUMERO, NUMEROS_DE_UN_EJE, valorDe } from "./ejes.ts";
import { dondeVa } from "./sitioDeImagen.ts";

/** Lo más que separa dos palabras de un rótulo, y un signo de su subíndice o de su exponente, en letras. */
const ESPACIO = 0.45;
const PEGADO = 0.15;

interface Puesto<T> {
  readonly trozo: T;
  readonly tam: number;
  readonly x: number;
  readonly fin: number;
  readonly abajo: number;
  readonly arriba: number;
}

function situar<T extends TrozoDePdf>(trozo: T): Puesto<T> {
  const { transform, alto } = trozo;
  const [, , , tam = 0, x = 0, y = 0] = transform;
  const width = Math.max(trozo.width ?? 0, LO_MENOS * tam);
  return { trozo, tam, x, fin: x + width, abajo: alto?.abajo ?? y - 0.2 * tam, arriba: alto?.arriba ?? y + 0.75 * tam };
}

const estaEn = ({ x, fin, abajo, arriba }: Puesto<unknown>, sitio: Sitio): boolean => {
  const [medio, altura] = [(x + fin) / 2, (abajo + arriba) / 2];
  return medio > sitio.x && medio < sitio.x + sitio.ancho && altura > sitio.y && altura < sitio.y + sitio.alto;
};

/** Un subíndice, o un exponente, es bastante menor que su letra. */
const esMenor = (uno: Puesto<unknown>, otro: Puesto<unknown>): boolean => uno.tam < 0.85 * otro.tam;

const ACABA_EN_TILDE = /[´`¨˜ˆ¸ˇ]$/;

/** Dos trozos del mismo rótulo: lo que se escribe seguido, y lo que cuelga de una letra aunque se pinte después. */
function sonDelMismo(uno: Puesto<TrozoDePdf>, otro: Puesto<TrozoDePdf>, vanSeguidos: boolean): boolean {
  const tam = Math.max(uno.tam, otro.tam);
  const cuelga = esMenor(uno, otro) || esMenor(otro, uno);
  if (!vanSeguidos && !cuelga) return false;
  const hueco = Math.max(uno.x - otro.fin, otro.x - uno.fin);
  const baja = Math.max(uno.abajo - otro.arriba, otro.abajo - uno.arriba);
  // Los nombres de unos puntos muy juntos se pisan, y el «+» y el «−» de una pila van encima y debajo de su letra.
  const sePisan = hueco < -PEGADO * tam && !cuelga;
  const sonNombres = [uno, otro].every(({ trozo }) => /\p{L}{2}/u.test(trozo.str));
  // Muchos PDF de LaTeX pintan la tilde detrás de un trozo y su letra debajo de ella, en el siguiente: «redenci´» y «on».
  const llevaSuTilde = vanSeguidos && ACABA_EN_TILDE.test(uno.trozo.str) && /^\p{L}/u.test(otro.trozo.str);
  if (sePisan && !llevaSuTilde && (sonNombres || baja > -0.5 * tam)) return false;
  return hueco < (vanSeguidos ? ESPACIO : PEGADO) * tam && baja < (hueco > -PEGADO * tam ? 0 : -0.2 * tam);
}

/** Lo que se divide y entre qué, a los dos lados de su raya. */
const estaJuntoA = ({ x, fin, abajo, arriba, tam }: Puesto<unknown>, raya: Raya): boolean =>
  x > raya.x - 0.3 * tam &&
  fin < raya.fin + 0.3 * tam &&
  abajo < raya.arriba + 0.5 * tam &&
  arriba > raya.abajo - 0.5 * tam;

/**
 * Los números de un eje, iguales y en fila, o uno encima de otro: el que cae al lado del nombre de otra cosa no es su exponente.
 * Los subíndices de unos nombres en fila cuelgan casi todos del suyo.
 */
function numerosDeEjes<T extends TrozoDePdf>(puestos: readonly Puesto<T>[]): ReadonlySet<Puesto<T>> {
  const numeros = puestos.filter(({ trozo }) => NUMERO.test(trozo.str.trim()));
  const vaDetras = new Map(puestos.map((puesto, i) => [puesto, puestos[i - 1]]));
  const cuelga = (numero: Puesto<T>) =>
    puestos.some((otro) => esMenor(numero, otro) && sonDelMismo(otro, numero, otro === vaDetras.get(numero)));
  const enFila = [
    Map.groupBy(numeros, ({ tam, abajo }) => `${tam} ${abajo.toFixed(1)}`),
    Map.groupBy(numeros, ({ tam, fin }) => `${tam} ${fin.toFixed(1)}`),
  ].flatMap((filas) => [...filas.values()]);
  return new Set(
    enFila.filter((fila) => fila.length >= NUMEROS_DE_UN_EJE && 2 * fila.filter(cuelga).length < fila.length).flat(),
  );
}

/** Los trozos de cada rótulo, juntos. */
function agrupar<T extends TrozoDePdf>(
  puestos: readonly Puesto<T>[],
  rayas: readonly Raya[],
): readonly (readonly Puesto<T>[])[] {
  const grupos: Puesto<T>[][] = [];
  const deEjes = numerosDeEjes(puestos);
  for (const [i, puesto] of puestos.entries()) {
    const suyas = rayas.filter((raya) => estaJuntoA(puesto, raya));
    const tocados = grupos.filter((grupo) =>
      grupo.some(
        (otro) =>
          !(deEjes.has(otro) && esMenor(otro, puesto)) &&
          !(deEjes.has(puesto) && esMenor(puesto, otro)) &&
          (sonDelMismo(otro, puesto, otro === puestos[i - 1]) || suyas.some((raya) => estaJuntoA(otro, raya))),
      ),
    );
    const [primero, ...demas] = tocados;
    if (!primero) grupos.push([puesto]);
    else {
      primero.push(...demas.flat(), puesto);
      for (const sobra of demas) grupos.splice(grupos.indexOf(sobra), 1);
    }
  }
  return grupos;
}

/** Centradas, o con uno de sus lados en el mismo sitio. */
const estanAlineadas = (una: LineaDePdf, otra: LineaDePdf, holgura: number): boolean =>
  [una.x - otra.x, una.fin - otra.fin, (una.x + una.fin - otra.x - otra.fin) / 2].some(
    (lado) => Math.abs(lado) < holgura * una.tam,
  );

/** Los de una fila del triángulo de Pascal, de uno a otro, en letras; los de unas cajas van más separados. */
const JUNTOS = 3.5;

/** Los números de un eje van en fila, o uno encima de otro, y crecen siempre hacia el mismo lado; o van juntos y a la misma distancia. */
function sonDeUnEje(lineas: readonly LineaDePdf[]): boolean {
  if (lineas.length < 2) return true;
  const [una, otra] = lineas as [LineaDePdf, LineaDePdf];
  const enFila = Math.abs(una.y - otra.y) < 0.1 * una.tam;
  const alineados = (linea: LineaDePdf) =>
    enFila ? Math.abs(una.y - linea.y) < 0.1 * una.tam : estanAlineadas(una, linea, 0.1);
  const pasos = lineas.slice(1).map((linea, i) => {
    const anterior = lineas[i]!;
    const avanza = enFila ? linea.x + linea.fin - anterior.x - anterior.fin : 2 * (linea.y - anterior.y);
    return { avanza: avanza / 2, sube: valorDe(linea) - valorDe(anterior) };
  });
  const [{ avanza, sube }] = pasos as [(typeof pasos)[number]];
  return (
    lineas.every(alineados) &&
    (pasos.every((paso) => paso.avanza * paso.sube * avanza * sube > 0) ||
      (Math.abs(avanza) < JUNTOS * una.tam && pasos.every((paso) => Math.abs(paso.avanza - avanza) < 0.2 * una.tam)))
  );
}

/** Un nombre largo va en varios renglones, centrados o con el mismo margen. */
function sigueDebajo(una: LineaDePdf, otra: LineaDePdf): boolean {
  const baja = (una.y - otra.y) / una.tam;
  return (
    una.tam === otra.tam &&
    baja > 0.8 &&
    baja < 1.6 &&
    [una, otra].every(({ texto }) => /\p{L}{2}/u.test(texto)) &&
    estanAlineadas(una, otra, 0.3)
  );
}

/** «0 5 10 km»: lo que miden los números de una escala va detrás del último. */
const ULTIMO_CON_UNIDAD = /^\d+(?:[.,]\d+)? ?\p{L}{1,3}$/u;

/** Cuántos puntos de una recta van primero, en fila: con cada letra en su renglón parecerían las opciones vacías de una pregunta. */
function puntosEnFila(lineas: readonly LineaDePdf[]): number {
  const otraCosa = lineas.findIndex(({ texto, x, y, tam }, i) => {
    const anterior = lineas[i - 1];
    const vaDetras = !anterior || (Math.abs(y - anterior.y) < 0.1 * tam && x > anterior.fin);
    return !vaDetras || !/^\p{Lu}['′]?$/u.test(texto);
  });
  return otraCosa === -1 ? lineas.length : otraCosa;
}

function juntarRotulos(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const juntas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length;) {
    let hasta = i;
    while (hasta < lineas.length && NUMERO.test(lineas[hasta]!.texto) && sonDeUnEje(lineas.slice(i, hasta + 1))) {
      hasta += 1;
    }
    const llevaUnidad = ULTIMO_CON_UNIDAD.test(lineas[hasta]?.texto ?? "") && sonDeUnEje(lineas.slice(i, hasta + 1));
    if (hasta - i >= NUMEROS_DE_UN_EJE && llevaUnidad) hasta += 1;
    if (hasta === i) hasta += puntosEnFila(lineas.slice(i));
    const eje = lineas.slice(i, hasta);
    if (eje.length >= NUMEROS_DE_UN_EJE) {
      juntas.push({ ...eje[0]!, texto: eje.map(({ texto }) => texto).join(" "), enSuCaja: "empieza" });
      i = hasta;
      continue;
    }
    hasta = i + 1;
    while (hasta < lineas.length && sigueDebajo(lineas[hasta - 1]!, lineas[hasta]!)) hasta += 1;
    juntas.push(...ponerJuntas(lineas.slice(i, hasta)));
    i = hasta;
  }
  return juntas;
}

/** En un rótulo no se parte una palabra que sigue fuera de su dibujo: es un adorno que cae encima del texto. */
function parteElTexto(dentro: readonly Puesto<TrozoDePdf>[], fuera: readonly Puesto<TrozoDePdf>[]): boolean {
  const partidas = dentro.filter(({ trozo }) => /\p{L}{2}-$/u.test(trozo.str.trimEnd()));
  return partidas.some(({ tam, x, abajo }) =>
    fuera.some((otro) => {
      const baja = (abajo - otro.abajo) / tam;
      return otro.tam === tam && baja > 0.8 && baja < 1.6 && otro.x < x + tam && /^\p{Ll}{2}/u.test(otro.trozo.str);
    }),
  );
}

/** Las cajas de un diagrama que van una debajo de otra, por el centro, pueden pintarse desde la de abajo. */
const vanEnColumna = (lineas: readonly LineaDePdf[]): boolean =>
  lineas.every((una, i) => {
    const otra = lineas[i - 1] ?? lineas[1]!;
    const centrada = Math.abs(una.x + una.fin - otra.x - otra.fin) < una.tam;
    return centrada && Math.abs(una.y - otra.y) > 0.8 * una.tam && !NUMERO.test(una.texto);
  });

/** Más pequeña no se lee: no es un rótulo. */
const LETRA_DE_UN_PUNTO = 5;

/** Hay programas que pintan los puntos de un dibujo con una letra que llaman «b»: sola, y mucho menor que los nombres que hay en él. */
const esUnPunto = ([uno, otro]: readonly Puesto<TrozoDePdf>[], todos: readonly Puesto<TrozoDePdf>[]): boolean =>
  otro === undefined &&
  uno!.tam < LETRA_DE_UN_PUNTO &&
  /^\p{Ll}$/u.test(uno!.trozo.str.trim()) &&
  todos.some(({ tam }) => uno!.tam < 0.4 * tam);

/** Lo escrito en los dibujos de una página, cada rótulo en su línea, y lo demás. */
export function apartarRotulosDeDibujo<T extends TrozoDePdf>(
  trozos: readonly T[],
  todos: readonly DibujoConRotulos[],
  rayas: readonly Raya[],
  leer: (trozos: readonly T[]) => readonly LineaDePdf[],
): readonly [readonly T[], ReadonlyMap<Sitio, readonly LineaDePdf[]>] {
  if (todos.length === 0) return [trozos, new Map()];
  const puestos = trozos.map(situar);
  const repartir = (unos: readonly DibujoConRotulos[]) =>
    Map.groupBy(puestos, (puesto) =>
      unos.find(({ sitio, rotulos }) => [sitio, ...rotulos].some((uno) => estaEn(puesto, uno))),
    );
  const repartidos = repartir(todos);
  const fuera = repartidos.get(undefined) ?? [];
  const dibujos = todos.filter((dibujo) => !parteElTexto(repartidos.get(dibujo) ?? [], fuera));
  const deCada = dibujos.length === todos.length ? repartidos : repartir(dibujos);
  const rotulos = dibujos.map((dibujo) => {
    const suyos = (deCada.get(dibujo) ?? []).filter(({ trozo }) => trozo.str.trim());
    const grupos = agrupar(suyos, rayas).filter((grupo) => !esUnPunto(grupo, suyos));
    const lineas = grupos.map((grupo): LineaDePdf => {
      // Un subíndice puede pintarse antes que su letra.
      const empiezaPorEl = grupo[0]!.tam < 0.85 * Math.max(...grupo.map(({ tam }) => tam));
      const enFila = empiezaPorEl ? grupo.toSorted((uno, otro) => uno.x - otro.x) : grupo;
      const leidas = leer(enFila.map(({ trozo }) => trozo));
      const texto = leidas.map((linea) => linea.texto).join(" ");
      return { ...leidas[0]!, texto, alLado: false, paso: null, enUnDibujo: true, dibujo: dibujo.sitio };
    });
    // Lo que pone en un diagrama de una sola fila se lee de izquierda a derecha, como va él.
    const vanEnFila = lineas.every(({ y, tam }) => Math.abs(y - lineas[0]!.y) < 0.5 * tam);
    const seguidas = vanEnFila
      ? lineas.toSorted((una, otra) => una.x - otra.x)
      : vanEnColumna(lineas)
        ? lineas.toSorted((una, otra) => otra.y - una.y)
        : lineas;
    return [dibujo.sitio, juntarRotulos(seguidas)] as const;
  });
  return [(deCada.get(undefined) ?? []).map(({ trozo }) => trozo), new Map(rotulos)];
}

/** De arriba abajo, y los que están uno al lado de otro, de izquierda a derecha. */
function cualVaAntes(una: Sitio, otra: Sitio): number {
  const [techo, otroTecho] = [una.y + una.alto, otra.y + otra.alto];
  const comparten = Math.min(techo, otroTecho) - Math.max(una.y, otra.y);
  return comparten > Math.min(una.alto, otra.alto) / 2 ? una.x - otra.x : otroTecho - techo;
}

/** Cada dibujo se lee entero en su sitio: sus rótulos no se reparten entre los renglones del texto. */
export function ponerRotulosDeDibujo(
  todas: readonly LineaDePdf[],
  deDibujo: ReadonlyMap<Sitio, readonly LineaDePdf[]>,
): readonly LineaDePdf[] {
  if (deDibujo.size === 0) return todas;
  const sueltos = rotulosSueltos(todas, [...deDibujo.values()].flat());
  const lineas = todas.filter((linea) => !sueltos.includes(linea));
  const rotulos = [
    ...deDibujo,
    ...sueltos.map((una) => [{ x: una.x, y: una.y, ancho: una.fin - una.x, alto: una.tam }, [una]] as const),
  ];
  const delante = Map.groupBy(rotulos, ([dibujo]) => dondeVa(dibujo, lineas));
  return [...lineas, undefined].flatMap((linea, i) => {
    const suyos = (delante.get(i) ?? []).toSorted(([una], [otra]) => cualVaAntes(una, otra));
    return [...suyos.flatMap(([, deEste]) => deEste), ...(linea ? [linea] : [])];
  });
}

const ROTULOS_DE_UNA_IMAGEN = 3;
const LARGO_DE_ROTULO = 30;

/** Alrededor de una imagen van los rótulos de sus partes: el que se pinta al final de la página, entre los demás, es uno de ellos. */
function rotulosSueltos(lineas: readonly LineaDePdf[], rotulos: readonly LineaDePdf[]): readonly LineaDePdf[] {
  if (rotulos.length < ROTULOS_DE_UNA_IMAGEN) return [];
  const { x, fin } = ladosDe(rotulos);
  const [abajo, arriba] = [Math.min(...rotulos.map(({ y }) => y)), Math.max(...rotulos.map(({ y }) => y))];
  const dentro = lineas.filter((una) => una.x > x && una.fin < fin && una.y > abajo && una.y < arriba);
  const desde = lineas.length - dentro.length;
  const [primero, anterior] = [lineas[desde], lineas[desde - 1]];
  const vanAlFinal = anterior && primero && dentro[0] === primero && primero.y > anterior.y + primero.tam;
  const sonCortos = dentro.every(({ texto, celda }) => texto.length < LARGO_DE_ROTULO && celda === undefined);
  return vanAlFinal && sonCortos ? dentro : [];
}
