import { quitarDestacado } from "../../destacado.ts";
import { PIE } from "../../pies.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { unirLineas } from "../renglones/partidas.ts";
import { DE_PREGUNTA } from "../tablas/frases.ts";
import { cabecerasDeVarios, claveDe, esDeSuPagina, RENGLONES, seContesta } from "./cabecerasDeVarios.ts";
import { cabecerasEnPequeno } from "./cabecerasEnPequeno.ts";
import { cabecerasYaLeidas } from "./cabecerasYaLeidas.ts";
import { DE_MENU, titulosDeDiapositiva } from "./marcadores.ts";
import { subirCabeceras } from "./subirCabeceras.ts";
import { sonVersiones } from "./versiones.ts";
import {
  apartarPegados,
  type Candidata,
  esElDeSuPagina,
  esNumero,
  NUMERO_DE_PAGINA,
  numeranPorEncima,
  numerosConApellido,
  numerosDelRincon,
  numerosEnMedioDelPie,
  numerosPorCapitulo,
  numerosQueTocan,
  numerosSobreElPie,
  PAGINAS_PARA_REPETIRSE,
  PARTE_DE_LAS_PAGINAS,
  porcentajesDeLoDicho,
  queEs,
  vaAlPie,
} from "./numerosDePagina.ts";

/**
 * «Manual de la radio 4», «4 Manual de la radio», «84 Nature, 2020». Si hay un «Ejercicio resuelto 1», no cuentan las páginas,
 * sino lo que hay en ellas; ni con los años, ni en «12 marzo 2020».
 */
const NUMERO_EN_UN_LADO =
  /(?<=\p{L}{3}\S* .*\p{L}{3}[^\s:]* +)\d{1,3}$|^\d{1,3}(?= +\p{L}{3}(?:\S* .*\p{L}{3}.*[^:]|\p{L}*, (?:19|20)\d\d)$)/u;
const DE_APARTADO = /^(?:\p{L}+ )?\d+(?:\.\d+)*\.?$/u;
const FECHA = /^\d{1,4}([/.-])\d{1,2}\1\d{1,4}$/;

/**
 * Las páginas sin sus números ni las cabeceras y los pies que se repiten, que partirían las frases por la mitad. Cada
 * cabecera se queda la primera vez, como texto corriente: nunca es un título.
 */
export function quitarCabeceras(
  enteras: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): (readonly LineaDePdf[])[] {
  const paginas = apartarPegados(enteras);
  const candidatas = paginas.flatMap((lineas, pagina) =>
    lineasDelBorde(lineas, cuerpo).map((linea) => ({ linea, pagina })),
  );
  const enPequeno = cabecerasEnPequeno(paginas, cuerpo);
  const deUnExamen = sonVersiones(paginas);
  const sobran = new Set([
    ...enPequeno.repetidas,
    ...titulosCorridos(paginas, candidatas, cuerpo, deUnExamen),
    ...paginas.flatMap((lineas) => lineas.filter((linea) => repiteSuTitulo(linea, lineas))),
    ...titulosDeAntes(paginas, cuerpo),
    ...numerosDelRincon(paginas),
    ...porcentajesDeLoDicho(paginas),
    ...numerosPorCapitulo(paginas),
    ...numerosConApellido(paginas),
    ...numerosEnMedioDelPie(candidatas, paginas),
    ...cabecerasDeVarios(paginas, cuerpo),
  ]);
  const sinTitulo = new Set<LineaDePdf>(enPequeno.nuevas);
  const yaSeLeyo = cabecerasYaLeidas(paginas);
  const deDiapositiva = titulosDeDiapositiva(paginas, cuerpo, 0);
  const estaEntreCabeceras = franjasDeCabecera(paginas, cuerpo);
  const numeradas = Map.groupBy(
    candidatas.filter(({ linea }) => NUMERO_EN_UN_LADO.test(linea.texto)),
    (una) => queEs(una, cuerpo, NUMERO_EN_UN_LADO),
  );
  const conSuNumero = [...numeradas.values()].filter(
    (todas) => !todas.some(({ linea }) => /^1 | 1$/.test(linea.texto)),
  );
  for (const todas of [...Map.groupBy(candidatas, (una) => queEs(una, cuerpo)).values(), ...conSuNumero]) {
    const iguales = unaPorPagina(todas.filter(({ linea, pagina }) => !anunciaUnTitulo(linea, paginas[pagina]!)));
    const [primera, ultima] = [iguales[0], iguales.at(-1)];
    if (!primera || !ultima || seContesta(primera.linea, cuerpo)) continue;
    const puedePreguntar = deUnExamen && !esNumero(primera.linea);
    if (puedePreguntar && DE_PREGUNTA.test(primera.linea.texto)) continue;
    // En un libro, las de las páginas de la izquierda son otras.
    const cada = iguales.every(({ pagina }) => (pagina - primera.pagina) % 2 === 0) ? 2 : 1;
    const entre = (ultima.pagina - primera.pagina) / cada + 1;
    const bastan = iguales.every((una) => vaAlPie(una, paginas))
      ? paginas.length - 1
      : numeranPorEncima(iguales, paginas)
        ? paginas.length
        : esUnaFrase(primera, paginas, cuerpo)
          ? Math.max(2, paginas.length - 1)
          : PAGINAS_PARA_REPETIRSE;
    if (iguales.length < Math.min(bastan, PAGINAS_PARA_REPETIRSE)) continue;
    // El título de unas cuantas diapositivas seguidas lo es de cada una.
    const deCuantas = puedePreguntar || deDiapositiva.has(primera.linea.tam) ? paginas.length : entre;
    const sonPocas = iguales.length < PARTE_DE_LAS_PAGINAS * deCuantas;
    if (sonPocas && (puedePreguntar || !estaEntreCabeceras(iguales))) continue;
    sinTitulo.add(primera.linea);
    if (yaSeLeyo(primera)) sobran.add(primera.linea);
    for (const { linea } of iguales) if (linea !== primera.linea || esNumero(linea)) sobran.add(linea);
    // «- 10 -» puede ir encima y debajo.
    for (const { linea } of todas) if (/^[-–—].*[-–—]$/.test(linea.texto) && esNumero(linea)) sobran.add(linea);
  }
  const esDelPie = (linea: LineaDePdf) => sobran.has(linea) || sinTitulo.has(linea);
  for (const linea of numerosSobreElPie(paginas, esDelPie)) sobran.add(linea);
  for (const linea of numerosQueTocan(paginas, sobran)) sobran.add(linea);
  const corrientes = new Set<LineaDePdf>();
  const sinTamano = (linea: LineaDePdf) => {
    if (!sinTitulo.has(linea)) return linea;
    const corriente = { ...linea, tam: Math.min(linea.tam, cuerpo) };
    corrientes.add(corriente);
    return corriente;
  };
  const leidas = new Set<string>();
  const limpias = paginas.map((lineas) => {
    const alturas = new Set(lineas.flatMap((linea) => (sobran.has(linea) ? [linea.y] : [])));
    const sitioDe = ({ texto, x, y }: LineaDePdf) => `${Math.round(x)} ${Math.round(y)} ${texto}`;
    // Al lado de una cabecera, lo que ya estaba ahí en otra página es más de lo mismo.
    const estaba = new Set(lineas.filter((linea) => alturas.has(linea.y) && leidas.has(sitioDe(linea))));
    for (const linea of lineas) leidas.add(sitioDe(linea));
    const sobra = (linea: LineaDePdf) =>
      sobran.has(linea) ||
      (alturas.has(linea.y) && !enPequeno.nuevas.has(linea) && (estaba.has(linea) || vaConOtra(linea, lineas)));
    const vaDelante = (linea: LineaDePdf) => Number(enPequeno.nuevas.has(linea));
    const quedan = lineas.filter((linea) => !sobra(linea));
    return quedan.toSorted((una, otra) => vaDelante(otra) - vaDelante(una)).map(sinTamano);
  });
  return subirCabeceras(limpias, corrientes);
}

/** Lo que puede haber a esa altura sin repetirse: la de un capítulo de una página, o el número de una en blanco. */
const SUELTAS = 0.2;

/**
 * Las páginas que empiezan un capítulo o van en blanco no llevan cabecera, y pueden ser casi la mitad. En las demás, a su
 * altura no hay texto: sólo ella, la del capítulo y el número.
 */
function franjasDeCabecera(
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): (iguales: readonly Candidata[]) => boolean {
  const franjas = Map.groupBy(paginas.flat(), ({ y }) => Math.round(y));
  return (iguales) => {
    const { texto, y, tam } = iguales[0]!.linea;
    // El título de unas cuantas diapositivas va en grande.
    const puedeSerlo = tam <= 1.1 * cuerpo && /\p{L}{3}.* /u.test(texto) && /[^\s:]$/u.test(texto);
    if (!puedeSerlo || iguales.length <= PAGINAS_PARA_REPETIRSE) return false;
    const franja = franjas.get(Math.round(y))!;
    const veces = Map.groupBy(franja, (linea) => (esNumero(linea) ? "" : linea.texto));
    const sueltas = [...veces.values()].filter(({ length }) => length < PAGINAS_PARA_REPETIRSE).flat();
    return sueltas.length < SUELTAS * franja.length;
  };
}

const ANUNCIO = /^(?:cap[íi]t(?:ulo|ol)|chapter|chapitre|tema|lecci[óo]n?|lesson|unidad|unitat|parte?)$/iu;

/** «CAPÍTULO» y, debajo y en grande, «DOS»: está encima de todo cada vez que empieza uno. */
const anunciaUnTitulo = ({ texto, y, tam }: LineaDePdf, lineas: readonly LineaDePdf[]): boolean =>
  ANUNCIO.test(texto) && lineas.some((otra) => otra.tam > 1.1 * tam && otra.y < y && y - otra.y < 3 * otra.tam);

/** El «2» del apartado 2, encima del de la página, no es otro como él; ni lo son los tres doses de una fila de datos. */
const unaPorPagina = (iguales: readonly Candidata[]): Candidata[] =>
  [...Map.groupBy(iguales, ({ pagina }) => pagina).values()].flatMap((suyas) => {
    const abajo = Math.min(...suyas.map(({ linea }) => linea.y));
    const bajas = suyas.filter(({ linea }) => linea.y === abajo);
    return bajas.length === 1 ? bajas : [];
  });

/** La cabecera de la página en que empieza un capítulo, justo encima de su título y en letra menor. Un logotipo va al lado. */
function repiteSuTitulo(linea: LineaDePdf, lineas: readonly LineaDePdf[]): boolean {
  if (!/\p{L}{3}/u.test(linea.texto) || lineas.some(({ y }) => y > linea.y)) return false;
  const debajo = lineas.reduce((mayor, { y }) => (y < linea.y && y > mayor ? y : mayor), -Infinity);
  const esSuTitulo = ({ y, tam }: LineaDePdf) => y === debajo && tam > 1.1 * linea.tam && linea.y - y > tam;
  const clave = claveDe(linea);
  return lineas.some((otra, i) => esSuTitulo(otra) && clavesDeTitulo(otra, lineas[i + 1], linea.tam).includes(clave));
}

const [TRES_PALABRAS, CUATRO_PALABRAS] = [2, 3].map(
  (mas) => new RegExp(`(?:\\p{L}{2,}\\P{L}+){${mas}}\\p{L}{2}.*[^.:;?!]$`, "u"),
) as [RegExp, RegExp];

/**
 * «Aseguramiento de la calidad • Mayo de 2019», igual en dos páginas, sólo puede ser su cabecera, aunque vaya en trozos;
 * «Completa las frases:», no.
 */
function esUnaFrase(
  { linea, pagina }: Candidata,
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): boolean {
  const trozos = paginas[pagina]!.filter(({ y, celda }) => y === linea.y && celda === undefined);
  const escrito = trozos.map(({ texto }) => texto).join(" ");
  // Con algo a cada lado, «Química   EBAU 2018, extraordinaria», o a la derecha del todo, bastan tres palabras; de margen a margen, una.
  const frase = trozos.length > 1 || estaEnElRincon(linea, paginas[pagina]!) ? TRES_PALABRAS : CUATRO_PALABRAS;
  return linea.tam < 1.05 * cuerpo && (frase.test(escrito) || vaDeMargenAMargen(trozos, paginas[pagina]!));
}

/** Ahí no empieza ningún título ni ninguna pregunta. */
const estaEnElRincon = ({ x, fin, tam }: LineaDePdf, lineas: readonly LineaDePdf[]): boolean =>
  x > (Math.min(...lineas.map((otra) => otra.x)) + fin) / 2 && lineas.every((otra) => otra.fin < fin + tam);

/** «Funciones» a la izquierda y «A. N. L.» a la derecha del todo; «Nombre:» y «Fecha:» se rellenan en cada hoja. */
function vaDeMargenAMargen(trozos: readonly LineaDePdf[], lineas: readonly LineaDePdf[]): boolean {
  const [izquierda, derecha, otro] = trozos;
  if (!izquierda || !derecha || otro || derecha.x - izquierda.fin < 10 * derecha.tam) return false;
  return (
    trozos.some(({ texto }) => /\p{L}{3}/u.test(texto)) &&
    trozos.every(({ texto }) => /[\p{L}\d.)]$/u.test(quitarDestacado(texto))) &&
    lineas.every(({ x, fin, tam }) => x > izquierda.x - tam && fin < derecha.fin + tam)
  );
}

/** El título del capítulo, que se leyó en grande, encima de las páginas que lo siguen. Más allá es el de otro apartado. */
function titulosDeAntes(paginas: readonly (readonly LineaDePdf[])[], cuerpo: number): LineaDePdf[] {
  const leidos = new Map<string, number>();
  return paginas.flatMap((lineas, pagina) => {
    const cabecera = tituloDeEncima(lineas, cuerpo);
    const suTitulo = cabecera.filter((linea) => !esNumero(linea));
    const escrita = suTitulo.map(({ texto }) => texto).reduce(unirLineas, "");
    const clave = claveDe({ texto: escrita.replaceAll("\u00ad", "") });
    const sobra = /\p{L}{4}/u.test(clave) && leidos.get(clave) === pagina - 1;
    if (sobra) leidos.set(clave, pagina);
    for (const [i, linea] of lineas.entries()) {
      if (linea.tam < 1.3 * cuerpo) continue;
      leidos.set(claveDe(linea), pagina);
      const siguiente = lineas[i + 1];
      if (siguiente?.tam !== linea.tam) continue;
      leidos.set(claveDe({ ...linea, texto: `${linea.texto} ${siguiente.texto}` }), pagina);
    }
    return sobra ? cabecera : [];
  });
}

/** El renglón de más arriba o, si es un título largo, los dos, cuando van en letra corriente y apartados del texto. */
function tituloDeEncima(lineas: readonly LineaDePdf[], cuerpo: number): readonly LineaDePdf[] {
  const altas = lineas.toSorted((una, otra) => otra.y - una.y).slice(0, RENGLONES);
  const cuantas = altas.findIndex(({ y, tam }, i) => i > 0 && altas[i - 1]!.y - y > 1.5 * tam);
  const suyas = altas.slice(0, Math.max(0, cuantas));
  // «Cuadro 1: Traducciones» encabeza su tabla, aunque su apartado se llame igual.
  const puedeSerlo = ({ tam, texto }: LineaDePdf) => tam < 1.15 * cuerpo && tam === suyas[0]!.tam && !PIE.test(texto);
  return suyas.every(puedeSerlo) ? suyas : [];
}

/**
 * El número de la página o el del capítulo, al otro lado de su cabecera; la fecha; la raya que los separa, o el título de la
 * página.
 */
const vaConOtra = (linea: LineaDePdf, lineas: readonly LineaDePdf[]) =>
  esNumero(linea) ||
  DE_APARTADO.test(linea.texto) ||
  FECHA.test(linea.texto) ||
  /^[-–—|·]$/.test(linea.texto) ||
  lineas.some((otra) => otra.y > linea.y && claveDe(otra) === claveDe(linea));

/**
 * El título del capítulo o del apartado que un libro repite encima de cada página, o debajo con su número. Cambia, pero
 * siempre en el mismo renglón y cuando ya se ha leído en su sitio. En un artículo de pocas páginas se conoce por el número
 * que lleva al lado, y puede ir abreviado: «Gil, Ruiz», o «Probabilidades», de «Guía de probabilidades».
 */
function titulosCorridos(
  paginas: readonly (readonly LineaDePdf[])[],
  candidatas: readonly Candidata[],
  cuerpo: number,
  deUnExamen: boolean,
): LineaDePdf[] {
  const [altos, bajos] = [Math.max, Math.min].map((extremo) =>
    paginas.map((lineas) => extremo(...lineas.map(({ y }) => y))),
  ) as [number[], number[]];
  const numeros = Map.groupBy(
    candidatas.filter(({ linea }) => NUMERO_DE_PAGINA.test(linea.texto)),
    (una) => queEs(una, cuerpo),
  );
  const conNumero = new Set(
    [...numeros.values()].flatMap((suyos) =>
      suyos.length > 1 || suyos.every(esElDeSuPagina) ? suyos.map(({ linea, pagina }) => `${pagina} ${linea.y}`) : [],
    ),
  );
  const llevaNumero = ({ linea, pagina }: Candidata) => conNumero.has(`${pagina} ${linea.y}`);
  const posibles = candidatas.filter((una) => {
    const { linea, pagina } = una;
    const vaArriba = linea.y > altos[pagina]! - linea.tam / 2;
    return (
      !linea.paso &&
      !PIE.test(linea.texto) && // «Cuadro 2: Abreviaturas», aunque su apartado se llame igual
      linea.celda === undefined && // una tabla que sigue en otra página puede empezar por «8 | Castilla»
      paginas[pagina]!.filter((otra) => otra.y === linea.y && !esNumero(otra)).length < 3 && // o por sus títulos
      linea.tam < 1.05 * cuerpo &&
      /\p{L}{3}/u.test(linea.texto) &&
      (vaArriba || (linea.y === bajos[pagina] && llevaNumero(una)))
    );
  });
  // Un apartado también puede empezar la página, pero en las demás hay ahí un renglón cualquiera.
  const empiezanAhi = (altura: number) => altos.filter((alto) => Math.round(alto / 4) === altura).length;
  const renglones = [...Map.groupBy(posibles, ({ linea }) => Math.round(linea.y / 4))].map(([altura, suyas]) =>
    suyas.length < Math.max(PAGINAS_PARA_REPETIRSE, PARTE_DE_LAS_PAGINAS * empiezanAhi(altura))
      ? suyas.filter(llevaNumero)
      : suyas,
  );
  const corridas = new Map(renglones.flat().map(({ linea }) => [linea, claveDe(linea)]));
  const claves = new Set(corridas.values());
  // «5.10. DÓNDE ESTÁN LOS PROGRAMAS…».
  const recortadas = [...corridas].flatMap(([{ texto }, clave]) => (/(?:…|\.{3})$/.test(texto) ? [clave] : []));
  const [enSuSitio, enElIndice] = [new Map<string, number>(), new Map<string, number>()];
  for (const [pagina, lineas] of claves.size > 0 ? paginas.entries() : []) {
    // El pie de la página puede repetir, en letra menor, el título que la abre.
    const abajo = lineas.reduce((menor, { y }) => Math.min(menor, y), Infinity);
    const esSuPie = ({ y, tam }: LineaDePdf) => y < abajo + tam && tam < 0.9 * cuerpo;
    const escritas = lineas.flatMap((linea, i) => {
      const suyas = corridas.has(linea) || esSuPie(linea) ? [] : clavesDeTitulo(linea, lineas[i + 1], cuerpo);
      return suyas.flatMap((una) => [una, ...recortadas.filter((otra) => una.startsWith(otra))]);
    });
    const titulos = new Set(escritas.filter((clave) => claves.has(clave)));
    // Donde están casi todos no se lee ninguno: es el índice. Lo que también está en él puede ser el título que abre su página.
    const donde = titulos.size >= TITULOS_DE_UN_INDICE ? enElIndice : enSuSitio;
    for (const clave of titulos) if (!donde.has(clave)) donde.set(clave, pagina);
  }
  const palabrasDe = (linea: LineaDePdf) => claveDe(linea).split(" ");
  const deLaPrimera = new Set(corridas.size > 0 ? paginas[0]!.flatMap(palabrasDe) : []);
  const estaEnLaPrimera = (una: Candidata) =>
    una.pagina > 0 && llevaNumero(una) && palabrasDe(una.linea).every((palabra) => deLaPrimera.has(palabra));
  return renglones.flatMap((todas) => {
    const suyas = deUnExamen ? todas.filter(llevaNumero) : todas;
    const seLeyo = (una: Candidata, donde: ReadonlyMap<string, number>) =>
      (donde.get(corridas.get(una.linea)!) ?? Infinity) <= una.pagina;
    const leidas = suyas.filter(
      (una) => seLeyo(una, enSuSitio) || (llevaNumero(una) && seLeyo(una, enElIndice)) || estaEnLaPrimera(una),
    );
    const bastan = leidas.length >= PARTE_DE_LAS_PAGINAS * suyas.length;
    return (bastan ? leidas : leidas.filter(llevaNumero)).map(({ linea }) => linea);
  });
}

const TITULOS_DE_UN_INDICE = 4;

/** Un título en grande puede ocupar dos renglones, y partirse por una palabra o por su guion. */
function clavesDeTitulo(linea: LineaDePdf, siguiente: LineaDePdf | undefined, cuerpo: number): readonly string[] {
  if (linea.tam < 1.05 * cuerpo || siguiente?.tam !== linea.tam) return [claveDe(linea)];
  const entero = unirLineas(linea.texto, siguiente.texto);
  return [linea.texto, ...["", "-"].map((guion) => entero.replace("\u00ad", guion))].map((texto) => claveDe({ texto }));
}

/** El de un apartado que abre página, «4   Rumbos», puede llevarle siempre lo mismo al de ésta. */
function numeraUnTitulo(linea: LineaDePdf, lineas: readonly LineaDePdf[], cuerpo: number): boolean {
  const { texto, fin, y, tam, enNegrita } = linea;
  const esGrande = tam > 1.1 * cuerpo;
  // «III   RUMBOS» puede ir en la letra del texto, pero en negrita.
  const esSuNumero = esGrande ? /^(?:\d{1,2}|[IVXLC]{1,7})$/ : /^[IVXLC]{1,7}$/;
  if (!(esGrande || enNegrita) || !esSuNumero.test(texto)) return false;
  return lineas.some(
    (otra) =>
      otra.y === y &&
      otra.tam === tam &&
      (esGrande || otra.enNegrita) &&
      otra.x > fin &&
      otra.x < fin + 3 * tam &&
      /^\p{Lu}/u.test(otra.texto),
  );
}

/** «73 x49 I   110 x6E n   147 x93 Ş   184 xB8 ÿ»: ninguna cabecera tiene tantos trozos con su número. */
const esUnaFilaDeDatos = (renglon: readonly LineaDePdf[]): boolean =>
  renglon.length > 3 && renglon.every(({ texto }) => /^\d/.test(texto));

/** El renglón de más arriba y el de más abajo, si están separados de los demás. */
function lineasDelBorde(lineas: readonly LineaDePdf[], cuerpo: number): LineaDePdf[] {
  const techo = Math.max(...lineas.map(({ tam, y }) => (tam > DE_MENU * cuerpo ? y : 0)));
  const alturas = [...new Set(lineas.map(({ y }) => Math.round(y)))].sort((a, b) => b - a);
  // El título del apartado que empieza en la página va en otra letra.
  const queDice = ({ texto, tam, paso }: LineaDePdf) => `${tam} ${paso === null} ${texto}`;
  const repetidas = Map.groupBy(lineas, queDice);
  const renglones = Map.groupBy(lineas, ({ y }) => y);
  return lineas.filter((linea) => {
    const { texto, y, tam, alMargen } = linea;
    const iguales = repetidas.get(queDice(linea))!;
    // El nombre que un manual lleva al margen de su primer párrafo no es de la página.
    if (alMargen || esDeSuPagina(texto) || numeraUnTitulo(linea, lineas, cuerpo)) return false;
    if (!NUMERO_DE_PAGINA.test(texto) && esUnaFilaDeDatos(renglones.get(y)!)) return false;
    // En un dibujo, el mismo rótulo puede estar varias veces.
    const esDeMenu = techo > 0 && y > techo && /\p{L}{4}/u.test(texto);
    if (esDeMenu && iguales.filter((otra) => otra.y > techo).length === 1) return true;
    const altura = Math.round(y);
    const vecina = altura === alturas[0] ? alturas[1] : altura === alturas.at(-1) ? alturas.at(-2) : y;
    const esNumero = NUMERO_DE_PAGINA.test(texto);
    // El que dice que es el de la página lo es aunque el texto llegue hasta él; al que va solo puede acercarse un pie.
    const separacion = (!esNumero ? 1.5 : /\p{L}/u.test(texto) ? 0.8 : 1.25) * tam;
    return Math.abs(y - (vecina ?? Infinity)) > separacion && (iguales.length === 1 || esNumero);
  });
}
