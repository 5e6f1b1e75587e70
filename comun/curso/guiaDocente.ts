import { listarTitulos, type Titulo } from "../texto/titulos.ts";
import { escribirRenglon, LARGO_MAXIMO_DEL_TITULO, leerRenglon, type Renglon } from "./lineaDeTemario.ts";
import { leerSeguidos } from "./lineasRotas.ts";

const ES_SU_TEMARIO = new RegExp(
  "^(?:(?:temario|contenidos|programa|temas|unidades|bloques)(?: did[aá]ctic[oa]s| tem[aá]tic[oa]s| de (?:contenidos?|trabajo|aprendizaje|la asignatura|la materia))?|saberes(?: b[aá]sicos)?" +
    "|(?:temari|continguts|unitats|blocs)(?: did[aà]cti(?:cs|ques)| tem[aà]ti(?:cs|ques)| de (?:continguts?|l['’]assignatura|la mat[eè]ria))?|sabers(?: b[aà]sics)?" +
    "|temari[oa]? (?:del?|oficial|general) .*)[:.]?$",
  "i",
);
/** De lo que tratan los demás apartados de una guía, en castellano y en catalán. */
const ES_OTRO_APARTADO =
  /\b(?:evaluaci[oó]n|avaluaci[oó]|calificaci[oó]n|qualificaci[oó]|bibliograf[ií]a|metodolog[ií]a|recuperaci[oó]n|objetivos|competencias|recursos|materiales|fechas)\b/i;
/** «Primera evaluación» dice cuándo se da cada tema: no es uno. */
const ES_UN_PLAZO =
  /^(?:primer[oa]?|segund[oa]|tercer[oa]?|[123][.ªºa-z]*) +(?:evaluaci[oó]n|trimestre|cuatrimestre|semestre)\b/i;

/** Con menos no se sabe si es un temario entero. */
const TEMAS_DE_UNA_LISTA = 3;

/**
 * Lo que una guía docente pone debajo de «Temario», sea una lista, una tabla, unos renglones o más títulos. Nada si no lo
 * tiene, o si el documento es el propio libro y sus temas son los capítulos.
 */
export function temarioDeUnaGuia(guia: string): string[] {
  const texto = guia.replaceAll("**", "");
  const titulos = listarTitulos(texto).map((uno) => ({ ...uno, titulo: leerRenglon(uno.titulo).texto }));
  const apartado = apartadoConTitulo(texto, titulos) ?? apartadoSinTitulo(texto);
  if (apartado === null) return [];
  const renglones = leerSeguidos(apartado).filter(({ linea }) => !ES_UN_PLAZO.test(linea.trim()));
  const suyos = new Set(listarTitulos(apartado).map(({ titulo }) => titulo));
  const marcados = renglones.filter(({ signo, linea }) => signo !== null || suyos.has(linea.trim()));
  const sueltos = renglones.filter((renglon) => !marcados.includes(renglon));
  const soloHayBloques = marcados.every(({ signo }) => signo === "Bloque" || signo === "A") && sueltos.every(esTitulo);
  if (soloHayBloques && renglones.length >= TEMAS_DE_UNA_LISTA) return escribirBloques(renglones);
  // Sin números ni viñetas, los temas son los renglones que no son párrafos.
  const temas = marcados.length > 0 ? marcados : renglones.filter(esTitulo);
  return temas.length >= TEMAS_DE_UNA_LISTA ? temas.map(escribirRenglon) : [];
}

/** Debajo de su bloque, un tema va más adentro aunque el documento no le ponga nada delante. */
const escribirBloques = (renglones: readonly Renglon[]) => {
  const sangria = renglones[0]!.signo === null ? 0 : 2;
  return renglones.map((renglon) => escribirRenglon(renglon.signo === null ? { ...renglon, sangria } : renglon));
};

function apartadoConTitulo(texto: string, titulos: readonly Titulo[]): string | null {
  const cual = titulos.findIndex(({ titulo }) => ES_SU_TEMARIO.test(titulo));
  const suyo = titulos[cual];
  if (!suyo) return null;
  const siguiente = titulos.find(
    ({ nivel, titulo }, i) =>
      i > cual && (nivel <= suyo.nivel || (ES_OTRO_APARTADO.test(titulo) && !ES_UN_PLAZO.test(titulo))),
  );
  return texto.slice(suyo.desde, siguiente?.desde).replace(/^.*/, "");
}

/** En muchas guías los títulos son renglones como los demás, en negrita o en mayúsculas. */
function apartadoSinTitulo(texto: string): string | null {
  const lineas = texto.split(/\r?\n/);
  const suyo = lineas.findIndex((linea) => linea.length < LARGO_MAXIMO_DEL_TITULO && ES_SU_TEMARIO.test(linea.trim()));
  if (suyo === -1) return null;
  const siguiente = lineas.findIndex((linea, i) => i > suyo && esOtroApartado(linea));
  return lineas.slice(suyo + 1, siguiente === -1 ? undefined : siguiente).join("\n");
}

const esOtroApartado = (linea: string) =>
  linea.startsWith("#") ||
  (linea.length < 80 && ES_OTRO_APARTADO.test(linea) && !ES_UN_PLAZO.test(linea) && leerRenglon(linea).signo === null);

const esTitulo = ({ texto }: Renglon) => texto.length <= LARGO_MAXIMO_DEL_TITULO / 2 && !/[.;:]$/.test(texto);
