import { LARGO_DE_TITULO } from "../../markdown.ts";
import { PIE } from "../../pies.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { ladosDe } from "../renglones/margen.ts";
import { FALTA_ALGO, RENGLON_DE_TEXTO } from "../renglones/frase.ts";
import { CAPITULO, sigueElTitulo } from "./titulos.ts";
import { RESUMEN } from "./titulosPorSuLetra.ts";

/** De los títulos de un documento, los que van en negrita si es así como los escribe. */
const CASI_TODOS = 0.8;

/** Menos pueden ser las partes de un título. */
const BASTANTES_DATOS = 4;

/** «86.02» o «TA045», el código de una asignatura. */
const CODIGO = /^[\p{Lu}\d]{2,}[.-]?\d{2,}$/u;

/** La única firma que también puede ir encima del título. */
const FECHA = /^\d{1,2} (?:de |d['’])?\p{L}+ (?:del? )?\d{4}$/u;

/**
 * La primera página con sus firmas señaladas: debajo del título, el autor y la fecha van en la letra de los apartados pero sin
 * su negrita; y lo que sigue a «Profesora:» es quién.
 */
export function senalarFirmas(
  portada: readonly LineaDePdf[],
  demas: readonly LineaDePdf[],
  tamanos: ReadonlyMap<number, number>,
): readonly LineaDePdf[] {
  const esGrande = ({ tam, texto }: LineaDePdf) =>
    tamanos.has(tam) && /\p{L}{3}|\d{4}|^(?:\p{Lu}\. ?){2,}$/u.test(texto);
  const mayor = Math.max(...portada.filter(esGrande).map(({ tam }) => tam));
  const desde = portada.findIndex(({ tam }) => tam === mayor);
  const empiezaElTexto = portada.findIndex((linea) => !tamanos.has(linea.tam) && linea.texto.length > RENGLON_DE_TEXTO);
  const hasta = empiezaElTexto === -1 ? portada.length : empiezaElTexto;
  const apartados = [...portada.slice(hasta), ...demas].filter(esGrande);
  const enNegrita = apartados.filter((linea) => linea.enNegrita).length;
  // Un resumen de una sola página, en renglones cortos, no tiene portada: lo que va en grande son sus apartados.
  const esUnResumen = empiezaElTexto === -1 && demas.length === 0;
  if (desde === -1 || esUnResumen) return portada;
  // Entre el título de un artículo y su resumen, los autores también pueden ir en negrita.
  const resumen = portada.findIndex(({ texto }) => RESUMEN.test(texto));
  const esAutor = ({ tam, texto }: LineaDePdf, i: number) =>
    i > desde && i < resumen && tam < mayor && NOMBRE_Y_APELLIDO.test(texto);
  // Encima del título del documento, si no es de la letra de los apartados, el centro o la asignatura no encabezan nada.
  const esUnico = desde < hasta && apartados.every(({ tam }) => tam !== mayor);
  const noEncabeza = (una: LineaDePdf) =>
    (esGrande(una) && !CAPITULO.test(una.texto)) || (tamanos.has(una.tam) && CODIGO.test(una.texto));
  const deEncima = esUnico ? portada.slice(0, desde).filter(noEncabeza) : [];
  const firmas = new Set([...portada.filter(esAutor), ...deEncima, ...datosEnGrande(portada, desde, esGrande)]);
  const senaladas = () => portada.map((linea) => (firmas.has(linea) ? { ...linea, esFirma: true } : linea));
  if (enNegrita < CASI_TODOS * apartados.length) return senaladas();
  for (const [i, linea] of portada.slice(0, hasta).entries()) {
    const anterior = portada[i - 1];
    const esSuNombre =
      anterior && firmas.has(anterior) && (anterior.texto.endsWith(":") || sigueElTitulo(anterior, linea));
    // «…la media con σ conocida» acaba su título, aunque la «σ» no vaya en negrita.
    const esDeUnTitulo = anterior?.enNegrita && /^\p{Ll}/u.test(linea.texto) && sigueElTitulo(anterior, linea);
    const esFirma = esSuNombre || (!linea.enNegrita && !esDeUnTitulo);
    const vaDebajo = i > desde || FECHA.test(linea.texto);
    const esDelTitulo = linea.tam === mayor && !esSubtitulo(linea, portada[desde]!);
    if (vaDebajo && !esDelTitulo && esGrande(linea) && esFirma) firmas.add(linea);
  }
  return senaladas();
}

/** La portada de un trabajo puede llevarlo todo, de su autor a su fecha, en la letra de su título. */
function datosEnGrande(
  portada: readonly LineaDePdf[],
  desde: number,
  esGrande: (linea: LineaDePdf) => boolean,
): readonly LineaDePdf[] {
  const titulo = portada[desde]!;
  const noDiceOtraCosa = portada.every((linea) => esGrande(linea) || !/\p{L}{3}/u.test(linea.texto));
  if (!noDiceOtraCosa || CENTRO.test(titulo.texto)) return [];
  const debajo = portada.slice(desde + 1);
  const acaba = debajo.findIndex((linea, i) => !sigueElTitulo(debajo[i - 1] ?? titulo, linea));
  const datos = debajo.slice(acaba === -1 ? debajo.length : acaba).filter(({ tam }) => tam === titulo.tam);
  return datos.length >= BASTANTES_DATOS ? datos : [];
}

/** En la letra del título, pero sin nada de su negrita. */
const esSubtitulo = ({ texto, piezas = [] }: LineaDePdf, titulo: LineaDePdf): boolean =>
  Boolean(titulo.enNegrita) && /^\p{Lu}/u.test(texto) && !piezas.some(({ negrita }) => negrita);

/** «Ana Mª Soto», «Juan de la Cruz», «Ana Ruiz[1]». */
const NOMBRE_Y_APELLIDO =
  /^\p{Lu}[\p{L}.'’-]*(?: (?:\p{Lu}[\p{L}.'’-]*|del?|las?|los|y|i|e))* \p{Lu}[\p{L}'’-]+(?:\[\d+\])?$/u;

/** Los autores que la portada de unas diapositivas lleva uno al lado de otro, debajo de su título, no son una tabla ni una frase. */
export function separarAutores(portada: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const renglones = Map.groupBy(portada, ({ y }) => y);
  return portada.map((linea) => {
    const suyos = renglones.get(linea.y)!;
    const sonAutores = suyos.length > 1 && suyos.every(({ texto }) => NOMBRE_Y_APELLIDO.test(texto));
    if (!sonAutores || !portada.some(({ tam, y }) => tam > 1.2 * linea.tam && y > linea.y)) return linea;
    const debajo = (suyos.indexOf(linea) / suyos.length) * linea.tam;
    const { x } = suyos[0]!;
    return { ...linea, x, fin: x + linea.fin - linea.x, y: linea.y - debajo, alLado: false, esDeIndice: true };
  });
}

const RENGLONES_DE_PORTADA = 20;

/**
 * En una portada sin ninguna frase, el centro, la facultad y la asignatura van uno debajo de otro en el margen, y nada enseña hasta
 * dónde llegaba cada renglón.
 */
export function separarDatos(portada: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const titulo = Math.max(...portada.map(({ tam }) => tam));
  const esPortada =
    portada.length < RENGLONES_DE_PORTADA &&
    portada.every(({ texto }) => texto.length < 1.5 * RENGLON_DE_TEXTO && !/^\p{Ll}/u.test(texto));
  const esUnDato = ({ tam, enNegrita, paso }: LineaDePdf) => tam < 0.8 * titulo && !enNegrita && paso === null;
  const centro = ({ x, fin }: LineaDePdf) => (x + fin) / 2;
  const esUnaPersona = ({ texto, tam }: LineaDePdf) =>
    tam < 0.8 * titulo && NOMBRE_Y_APELLIDO.test(texto) && !CENTRO.test(texto);
  return portada.map((linea, i) => {
    const siguiente = portada[i + 1];
    const vaOtraDebajo =
      siguiente?.tam === linea.tam &&
      Math.abs(centro(siguiente) - centro(linea)) < 1 &&
      esUnaPersona(linea) &&
      esUnaPersona(siguiente);
    if (vaOtraDebajo) return { ...linea, esDeIndice: true };
    const vaOtroDebajo =
      siguiente?.x === linea.x && siguiente.y < linea.y && siguiente.tam === linea.tam && esUnDato(siguiente);
    const acaba =
      esPortada && vaOtroDebajo && esUnDato(linea) && !linea.texto.endsWith(",") && !FALTA_ALGO.test(linea.texto);
    return acaba ? { ...linea, esDeIndice: true } : linea;
  });
}

/** Los renglones en mayúsculas y en negrita que van los primeros de todo, y centrados: los del título de un artículo. */
export function tituloEnMayusculas(paginas: readonly (readonly LineaDePdf[])[]): readonly LineaDePdf[] {
  const [portada = []] = paginas;
  // Una portada puede llevar muy poco, y otra página, una fórmula que se sale.
  const lados = [ladosDe(portada), ladosDe(paginas.flat())];
  const vaCentrada = ({ x, fin, tam }: LineaDePdf) =>
    lados.some((hoja) => x > hoja.x + tam && Math.abs(x - hoja.x - (hoja.fin - fin)) < 2 * tam);
  const esSuya = (linea: LineaDePdf) =>
    Boolean(linea.enNegrita) && !linea.alLado && linea.celda === undefined && !/\p{Ll}/u.test(linea.texto);
  const hasta = portada.findIndex(
    (linea, i) => !esSuya(linea) || !(i === 0 ? vaCentrada(linea) : sigueElTitulo(portada[i - 1]!, linea)),
  );
  const suyas = portada.slice(0, hasta === -1 ? undefined : hasta);
  const titulo = suyas.map(({ texto }) => texto).join(" ");
  return /\p{Lu}{3}.* .*\p{Lu}{3}/u.test(titulo) && titulo.length <= LARGO_DE_TITULO ? suyas : [];
}

/** Lo que ocupa de un renglón, como mucho; la primera línea de un párrafo, con su sangría, puede quedar centrada. */
const ANCHO_DE_TITULO = 0.75;
const ES_UN_NOMBRE = /^\p{Lu}(?=.*\p{L}{4}.* ).*[^.,:;\d]$/u;
const CENTRO =
  /(?<!\p{L})(?:universi\p{L}+|facul\p{L}+|escol\p{L}*|escuela|institut\p{L}*|col[eé]gi\p{L}*|departament\p{L}*|school|college)(?!\p{L})/iu;

/**
 * El título de un documento que los escribe todos en la letra de su texto: lo único que va centrado encima de su primer párrafo,
 * sin contar el centro en el que se estudia.
 */
export function senalarTitulo(paginas: readonly (readonly LineaDePdf[])[]): readonly LineaDePdf[] {
  const [portada = []] = paginas;
  const enMayusculas = tituloEnMayusculas(paginas);
  if (enMayusculas.length > 0) {
    return portada.map((linea) => (enMayusculas.includes(linea) ? { ...linea, esTitulo: true } : linea));
  }
  const { x: izquierda, fin: derecha } = ladosDe(paginas.flat());
  const vaCentrada = ({ x, fin, tam }: LineaDePdf) =>
    Math.abs(x - izquierda - (derecha - fin)) < 2 * tam && fin - x < ANCHO_DE_TITULO * (derecha - izquierda);
  const empieza = portada.findIndex((linea) => linea.texto.length > RENGLON_DE_TEXTO && !vaCentrada(linea));
  // La página suelta de un libro empieza a media frase, debajo de su cabecera.
  if (empieza === -1 || /^\p{Ll}/u.test(portada[empieza]!.texto)) return portada;
  const [titulo, ...otras] = portada
    .slice(0, empieza)
    .filter((linea) => vaCentrada(linea) && !CENTRO.test(linea.texto));
  const vaSolo = otras.length === 0 && portada.every((linea) => linea === titulo || linea.y !== titulo?.y);
  const esSuyo = titulo?.celda === undefined && ES_UN_NOMBRE.test(titulo?.texto ?? "") && !PIE.test(titulo!.texto);
  if (!vaSolo || !esSuyo) return portada;
  return portada.map((linea) => (linea === titulo ? { ...linea, esTitulo: true } : linea));
}
