import { quitarCabeceras } from "./cabeceras.ts";
import { esDeSuPagina, sitioDe } from "./deCadaPagina.ts";
import { claveDeTitulo, DE_MENU } from "./marcadores.ts";
import { NUMERO_DE_PAGINA, PARTE_DE_LAS_PAGINAS } from "./numerosDePagina.ts";
import { sePisan } from "../tablas/filas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { subirCabeceras } from "./subirCabeceras.ts";

/** Las páginas con cada cosa una sola vez, también en unas diapositivas: ni sus pasos, ni su menú, ni sus cabeceras. */
export function quitarRepetidas(
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): (readonly LineaDePdf[])[] {
  const impresas = paginas.map((lineas) =>
    quitarLoDelNavegador(
      lineas.filter(
        ({ texto }) => ![SIGUE_EN_OTRA_PAGINA, ANUNCIO_DE_PROGRAMA, PARA_CORTAR].some((una) => una.test(texto)),
      ),
    ),
  );
  const enteras = impresas.filter((lineas, i) => !sigueEn(lineas, impresas[i + 1]));
  const limpias = new Map(
    quitarCabeceras(quitarDeLado(quitarPequenas(quitarMenus(enteras, cuerpo), cuerpo)), cuerpo).map((lineas, i) => [
      enteras[i],
      lineas,
    ]),
  );
  return impresas.map((lineas) => limpias.get(lineas) ?? []);
}

/** Lo que Sphinx escribe donde parte un programa o una tabla, y donde siguen: «Table 5 – continued from previous page». */
const SIGUE_EN_OTRA_PAGINA =
  /^(?:\p{L}+ \d+ – |\()?(?:contin(?:ue[sd]|[uú][ae]|ué)|proviene) \p{L}+ (?:\p{L}+ )*(?:page|página(?: anterior)?)\)?$/iu;

/** Lo que pone en cada página el programa de prueba que hizo el PDF: «PDF creado con pdfFactory versión de prueba www…». */
const ANUNCIO_DE_PROGRAMA =
  /^(?:pdf cre\p{L}+ (?:with|con) .*(?:trial|prueba)|create pdf files without this message).*www\.\S+$/iu;

/** Lo que LaTeX pone fuera de la hoja, con las marcas para cortarla: «“libro” — 2020/3/1 — 10:22 — page 12 — #14». */
const PARA_CORTAR = /^[“"].+[”"] — \d{4}\/\d{1,2}\/\d{1,2} — \d{1,2}:\d{2} — page \w+ — #\d+$/;

export const FECHA_Y_HORA = /^\d{1,4}[/.-]\d{1,2}[/.-]\d{1,4},? \d{1,2}:\d{2}(?:\s?[ap]\.?\s?m\.?)?$/i;
const DIRECCION = /^(?:https?|file):\/\/\S+$/;

/** Al imprimir una página web, el navegador pone encima cuándo y debajo de dónde, que no son de ella. */
function quitarLoDelNavegador(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const alturas = lineas.map(({ y }) => y);
  const estaEn = (altura: number, que: RegExp) => lineas.some(({ texto, y }) => y === altura && que.test(texto));
  const [arriba, abajo] = [Math.max(...alturas), Math.min(...alturas)];
  if (!estaEn(arriba, FECHA_Y_HORA) || !estaEn(abajo, DIRECCION)) return lineas;
  return lineas.filter(({ y }) => y !== arriba && y !== abajo);
}

/** Una diapositiva que va apareciendo por pasos es una página por paso, y la última lo trae todo en su mismo sitio. */
function sigueEn(lineas: readonly LineaDePdf[], siguiente: readonly LineaDePdf[] = []): boolean {
  if (lineas.length === 0 || siguiente.length < lineas.length) return false;
  // En una lista con un solo punto puede que aún no se vea que lo es.
  const sinSuPunto = (linea: LineaDePdf) => sitioDe({ ...linea, x: linea.fin, texto: linea.texto.replace(/^• /, "") });
  const deLaSiguiente = new Set(siguiente.flatMap((linea) => [sitioDe(linea), sinSuPunto(linea)]));
  // «¿Cuál llega antes?» puede seguir con su respuesta.
  const crece = ({ texto, x, y }: LineaDePdf) =>
    /\p{L}{3}/u.test(texto) &&
    siguiente.some((una) => una.y === y && Math.abs(una.x - x) < 0.1 && una.texto.startsWith(`${texto} `));
  const movidas = lineas.filter(
    (linea) => ![sitioDe, sinSuPunto].some((de) => deLaSiguiente.has(de(linea))) && !crece(linea),
  );
  // Debajo del título, lo que va centrado sube todo a la vez cuando aparece algo más.
  const ahora = siguiente.find(({ texto }) => texto === movidas[0]?.texto);
  const subida = ahora && movidas.length < lineas.length ? ahora.y - movidas[0]!.y : 0;
  const [otra, ...mas] = movidas.filter((linea) => !deLaSiguiente.has(sitioDe({ ...linea, y: linea.y + subida })));
  if (!otra) return true;
  // Lo único que puede cambiar es el número de página: unas cifras distintas son otros datos.
  const numero = numeroDePagina(otra);
  return mas.length === 0 && siguiente.some((una) => una.y === otra.y && numeroDePagina(una) === numero + 1);
}

const numeroDePagina = ({ texto }: LineaDePdf) => Number(NUMERO_DE_PAGINA.exec(texto)?.[1]);

const PAGINAS_DE_UN_MENU = 8;
/** Con las de un libro entero se tardaría en ver que no tiene menú. */
const PAGINAS_DE_MUESTRA = 40;

/** El índice que unas diapositivas llevan a un lado en todas. Si se repite casi todo, son copias de un mismo examen. */
function quitarMenus(paginas: readonly (readonly LineaDePdf[])[], cuerpo: number): readonly (readonly LineaDePdf[])[] {
  if (paginas.length < PAGINAS_DE_UN_MENU) return quitarBarra(paginas);
  const cada = Math.ceil(paginas.length / PAGINAS_DE_MUESTRA);
  const muestra = paginas.filter((_, i) => i % cada === 0);
  const posibles = losDeMuchas(muestra, ({ texto }) => texto, muestra.length / 2);
  for (const texto of posibles) if (esDeSuPagina(texto)) posibles.delete(texto);
  posibles.delete(""); // las líneas en blanco de un programa
  if (posibles.size === 0) return paginas;
  // Un menú se abre por el apartado en que se está, y lo de debajo baja: de lo escrito tan pequeño sólo cuenta su margen.
  const sitio = (linea: LineaDePdf) => sitioDe(linea.tam <= DE_MENU * cuerpo ? { ...linea, y: 0 } : linea);
  const parecidas = paginas.map((lineas) => lineas.filter(({ texto }) => posibles.has(texto)));
  const minimo = Math.max(PAGINAS_DE_UN_MENU, PARTE_DE_LAS_PAGINAS * paginas.length);
  const sitios = losDeMuchas(parecidas, sitio, minimo);
  const deLaPagina = (lineas: readonly LineaDePdf[], i: number) => [
    ...losDeUnaTabla(lineas, paginas[i]!),
    ...losDelTexto(lineas, paginas[i]!, (linea) => sitios.has(sitio(linea)), cuerpo),
  ];
  for (const suyo of losDeMuchas(sitios.size > 0 ? parecidas.map(deLaPagina) : [], sitio, minimo)) sitios.delete(suyo);
  const deMenu = parecidas.flat().filter((linea) => linea.tam <= DE_MENU * cuerpo && sitios.has(sitio(linea)));
  for (const suyo of apartadosAbiertos(paginas, deMenu, sitio)) sitios.add(suyo);
  const fijas = new Set(paginas.flat().filter((linea) => sitios.has(sitio(linea))));
  const letras = (lineas: Iterable<LineaDePdf>) => [...lineas].reduce((suma, { texto }) => suma + texto.length, 0);
  if (letras(fijas) > letras(paginas.flat()) / 2) return paginas;
  const loDiceLaPortada = enLaPortada(paginas, cuerpo);
  // La primera vez se queda.
  for (const linea of fijas) if (sitios.delete(sitio(linea)) && !loDiceLaPortada(linea)) fijas.delete(linea);
  return paginas.map((lineas) => lineas.filter((linea) => !fijas.has(linea)));
}

/** El número de la página puede ir pegado a lo que lleva al lado sólo cuando tiene dos cifras. */
const sitioSinNumero = (linea: LineaDePdf): string =>
  sitioDe({ ...linea, texto: linea.texto.replace(/ \d{1,4} \/ \d{1,4}$/, "") });

/** Las que dicen algo: ni «de» ni la inicial de un nombre. */
const PALABRAS_DE_PIE = /(?<![\p{L}\d])[\p{L}\d]{3,}/gu;

/** Un título que no cabe en el pie se corta por donde caiga: «Las nubes de la sierra de Ga». */
const CUATRO_PALABRAS = /(?:\p{L}+\P{L}+){3}\p{L}/u;

/** Los que lleva una portada; una página con más es de texto, y en ella puede estar cualquier palabra. */
const RENGLONES_DE_PORTADA = 15;

/** Lo que va en letra muy pequeña y ya dice en grande la portada, aunque allí no vaya seguido o sin siglas. */
function enLaPortada(paginas: readonly (readonly LineaDePdf[])[], cuerpo: number): (linea: LineaDePdf) => boolean {
  const portada = paginas[0]?.filter(({ tam }) => tam > DE_MENU * cuerpo) ?? [];
  const enGrande = ` ${claveDeTitulo(portada.map(({ texto }) => texto).join(" "))} `;
  const iniciales = portada.map(({ texto }) => (texto.match(/(?<!\p{L})\p{Lu}/gu) ?? []).join(""));
  const estaSeguido = (texto: string) => enGrande.includes(` ${claveDeTitulo(texto)} `);
  const estaRecortado = (texto: string) => CUATRO_PALABRAS.test(texto) && enGrande.includes(` ${claveDeTitulo(texto)}`);
  const loDice = (palabra: string) => estaSeguido(palabra) || iniciales.some((unas) => unas.includes(palabra));
  return ({ texto, tam, celda }) => {
    if (tam > DE_MENU * cuerpo || !/\p{L}{3}/u.test(texto)) return false;
    if (estaSeguido(texto) || estaRecortado(texto)) return true;
    if (portada.length > RENGLONES_DE_PORTADA || celda !== undefined) return false;
    // Si el título es largo, LaTeX no deja hueco entre él y lo que lleva al lado.
    const suyas = texto.replace(/(?<=\p{Ll})(?=\p{Lu}|\d)/gu, " ").match(PALABRAS_DE_PIE) ?? [];
    return suyas.every(loDice);
  };
}

/**
 * Lo que unas diapositivas llevan en letra muy pequeña en el mismo sitio de casi todas se lee la primera vez, si no lo dice
 * ya en grande la portada.
 */
function quitarPequenas(
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): readonly (readonly LineaDePdf[])[] {
  const pequenas = paginas.map((lineas) => lineas.filter(({ tam }) => tam <= DE_MENU * cuerpo));
  const sitios = losDeMuchas(pequenas, sitioSinNumero, Math.max(3, PARTE_DE_LAS_PAGINAS * paginas.length));
  const leidos = new Set<string>();
  const loDiceLaPortada = enLaPortada(paginas, cuerpo);
  return paginas.map((lineas) =>
    lineas.filter((linea) => {
      const sitio = sitioSinNumero(linea);
      const esOtraVez = leidos.has(sitio);
      leidos.add(sitio);
      return !(sitios.has(sitio) && (esOtraVez || loDiceLaPortada(linea)));
    }),
  );
}

/**
 * Lo escrito de lado, en el margen y en el mismo sitio de casi todas las páginas, se lee la primera vez, y nunca en medio de la
 * frase que pasa de una página a otra.
 */
function quitarDeLado(paginas: readonly (readonly LineaDePdf[])[]): readonly (readonly LineaDePdf[])[] {
  const estaDeLado = ({ texto, x, fin }: LineaDePdf) => fin - x < texto.length;
  const alMargen = paginas.map((lineas) => {
    const alAncho = lineas.filter((linea) => !estaDeLado(linea));
    return lineas.filter((linea) => estaDeLado(linea) && alAncho.every(({ x, fin }) => fin < linea.x || x > linea.fin));
  });
  const sitios = losDeMuchas(alMargen, sitioDe, Math.max(3, PARTE_DE_LAS_PAGINAS * paginas.length));
  const iguales = Map.groupBy(alMargen.flat(), sitioDe);
  const sobran = new Set([...sitios].flatMap((sitio) => iguales.get(sitio)!.slice(1)));
  return subirCabeceras(
    paginas.map((lineas) => lineas.filter((linea) => !sobran.has(linea))),
    new Set(alMargen.flat()),
  );
}

const PAGINAS_DE_UNA_BARRA = 4;
const RENGLONES_DE_UNA_BARRA = 5;

/** En pocas páginas, un menú sólo se conoce si es una barra: está entero en todas, y lo demás queda a un lado. */
function quitarBarra(paginas: readonly (readonly LineaDePdf[])[]): readonly (readonly LineaDePdf[])[] {
  const sitios = losDeMuchas(paginas, sitioDe, Math.max(PAGINAS_DE_UNA_BARRA, paginas.length));
  if (sitios.size < RENGLONES_DE_UNA_BARRA) return paginas;
  const barra = paginas[0]!.filter((linea) => sitios.has(sitioDe(linea)));
  const [x, fin] = [Math.min(...barra.map((linea) => linea.x)), Math.max(...barra.map((linea) => linea.fin))];
  const sinBarra = paginas.map((lineas) => lineas.filter((linea) => !sitios.has(sitioDe(linea))));
  const quedaAlLado = sinBarra.flat().every((linea) => linea.x > fin || linea.fin < x);
  // En una ficha, lo que se repite va delante de cada dato, en su mismo renglón.
  const conSuDato = sinBarra.flatMap((lineas) =>
    barra.filter(({ y, tam }) => lineas.some((linea) => Math.abs(linea.y - y) < 0.2 * tam)),
  );
  const esBarra = quedaAlLado && conSuDato.length < (barra.length * paginas.length) / 2;
  return esBarra ? [paginas[0]!, ...sinBarra.slice(1)] : paginas;
}

const APARTADOS_DE_UN_MENU = 3;

/** Lo que hay dentro de cada apartado de un menú, algo más adentro, sólo sale en las páginas de ese apartado. */
function apartadosAbiertos(
  paginas: readonly (readonly LineaDePdf[])[],
  menu: readonly LineaDePdf[],
  sitio: (linea: LineaDePdf) => string,
): Set<string> {
  const columnas = Map.groupBy(menu, ({ x }) => Math.round(x));
  const margenes = [...columnas.keys()].filter(
    (x) => new Set(columnas.get(x)!.map(({ texto }) => texto)).size >= APARTADOS_DE_UN_MENU,
  );
  const tam = Math.max(...menu.map((linea) => linea.tam));
  const esSuyo = (linea: LineaDePdf) =>
    linea.tam <= tam && margenes.some((x) => linea.x > x - 1 && linea.x < x + 2 * tam);
  return menu.length === 0
    ? new Set()
    : losDeMuchas(
        paginas.map((lineas) => lineas.filter(esSuyo)),
        sitio,
        2,
      );
}

const CIFRAS = /^\P{L}*\d\P{L}*$/u;

/** Los años de encima de unas cifras, y los días o los nombres que llevan al lado: pueden ser los mismos en cada página. */
function losDeUnaTabla(lineas: readonly LineaDePdf[], pagina: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const estaEncima = (una: LineaDePdf, otra: LineaDePdf) =>
    sePisan(una, otra) && una.y > otra.y && una.y - otra.y < 2.5 * otra.tam;
  const cifras = pagina.filter(({ texto }) => CIFRAS.test(texto));
  const enColumna = cifras.filter((una) => cifras.some((otra) => estaEncima(una, otra) || estaEncima(otra, una)));
  return lineas.filter((linea) => enColumna.some((cifra) => cifra.y === linea.y || estaEncima(linea, cifra)));
}

/**
 * Un menú va a un lado del texto. Lo que tiene texto de su página encima o debajo es de él, aunque se repita en todas: la misma
 * pregunta en cada ficha, o «Argumentos:» en cada orden de un manual. El título de la página puede ir también sobre el menú.
 */
const losDelTexto = (
  lineas: readonly LineaDePdf[],
  pagina: readonly LineaDePdf[],
  esFija: (linea: LineaDePdf) => boolean,
  cuerpo: number,
): readonly LineaDePdf[] => {
  const suyas = pagina.filter((linea) => linea.tam <= 1.1 * cuerpo && /\p{L}{3}/u.test(linea.texto) && !esFija(linea));
  const delTexto = lineas.filter((linea) => suyas.some((suya) => sePisan(linea, suya)));
  const alturas = new Set(delTexto.map(({ y }) => Math.round(y))); // detrás de un dibujo puede seguir su renglón
  return lineas.filter(({ tam, y }) => tam > DE_MENU * cuerpo && alturas.has(Math.round(y)));
};

/** Lo que dicen las líneas de esas páginas y está en tantas de ellas. */
function losDeMuchas(
  paginas: readonly (readonly LineaDePdf[])[],
  que: (linea: LineaDePdf) => string,
  cuantas: number,
): Set<string> {
  const veces = new Map<string, number>();
  for (const lineas of paginas) for (const uno of new Set(lineas.map(que))) veces.set(uno, (veces.get(uno) ?? 0) + 1);
  return new Set([...veces.keys()].filter((uno) => veces.get(uno)! >= cuantas));
}
