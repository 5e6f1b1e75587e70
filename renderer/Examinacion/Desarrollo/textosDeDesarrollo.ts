import type {
  CorreccionDePregunta,
  EstimacionDeDesarrollo,
  EstimacionDeEntrega,
  FilaDeDesarrollo,
  PreguntaDeDesarrollo,
} from "../../../bridge/contrato/desarrollo.ts";
import { MATERIAL_MAXIMO } from "../../../comun/examen/limites.ts";
import { escribirSinCeros, formatearCaracteres } from "../../../comun/texto/numeros.ts";
import { contar, contarPalabras } from "../../../comun/texto/textos.ts";
import { formatearMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { centimosEnPalabras } from "../../piezas/rotulos.ts";

/** A quién se le manda, para poder decirlo antes. */
interface QuienLoHace {
  readonly nombre: string;
  readonly esLocal: boolean;
}

export const contarPuntos = (puntos: number) => `${escribirSinCeros(puntos)} ${puntos === 1 ? "punto" : "puntos"}`;

export const fechaDelExamen = ({ corregido_en, creado_en }: FilaDeDesarrollo) =>
  formatearMarcaDeTiempo(corregido_en ?? creado_en);

/** La que vale: la que puso el estudiante o, si no la cambió, la de la corrección. */
export const notaQueVale = ({ nota, nota_ajustada }: FilaDeDesarrollo) => nota_ajustada ?? nota;

export function describirMaterial({ apuntes, tema, caracteres }: EstimacionDeDesarrollo): string {
  const largo = `${caracteres < 1000 ? "" : "unos "}${formatearCaracteres(caracteres)}`;
  const sobran =
    caracteres > MATERIAL_MAXIMO ? " Se mandan los primeros 40 mil, los de los apuntes más recientes." : "";
  return `Sale de ${contar(apuntes, "apunte", "apuntes")} de «${tema}», ${largo}.${sobran}`;
}

export function explicarQueNoLlega({ apuntes, tema, caracteres, minimo }: EstimacionDeDesarrollo): string {
  const loQueHay =
    apuntes === 0
      ? `«${tema}» no tiene apuntes todavía.`
      : `Los apuntes de «${tema}» tienen ${formatearCaracteres(caracteres)}, y hacen falta ${minimo} para que las preguntas salgan de lo que has estudiado y no de lo que el modelo sepa del tema.`;
  return `${loQueHay} Haz apuntes de ese tema en la Biblioteca, desde un fichero de clase, y vuelve.`;
}

const restaPorFalta = (porFalta: number) =>
  `Cada falta de lengua resta ${contarPuntos(porFalta)}, y la nota de una pregunta no baja de cero.`;

export function describirFaltasAlMontar({ por_falta, por_falta_del_modelo }: EstimacionDeDesarrollo): string {
  if (por_falta === 0) return "Las faltas de lengua no restan: lo dice el formato de la asignatura.";
  const porque = por_falta_del_modelo
    ? "Lo dice el formato de la asignatura."
    : "Es lo general: el formato de esta asignatura no da una cifra que se pueda aplicar tal cual.";
  return `${restaPorFalta(por_falta)} ${porque}`;
}

export const describirFaltas = (porFalta: number) =>
  porFalta === 0 ? "En este examen las faltas de lengua no restan." : restaPorFalta(porFalta);

export const describirLoQueCuestaMontarlo = (centimos: number, { nombre, esLocal }: QuienLoHace) =>
  esLocal
    ? "Lo escribe el modelo de tu ordenador y no cuesta nada."
    : `Se manda a ${nombre} ese material. Montarlo cuesta ${centimosEnPalabras(centimos)}, más o menos. Corregirlo se paga aparte, al entregar, y se dice antes.`;

/** Lo que se lee antes de entregar: cuántas van, que ya no se podrá cambiar nada y lo que cuesta. */
export function describirEntrega(
  { escritas, palabras, centimos }: EstimacionDeEntrega,
  preguntas: number,
  { nombre, esLocal }: QuienLoHace,
): string {
  const cuantas =
    escritas === preguntas
      ? "Están todas escritas."
      : escritas === 0
        ? "No has escrito ninguna: se entregan en blanco, cuentan cero y no se manda nada."
        : `Llevas ${escritas} de ${preguntas}. Las que están en blanco no se mandan y cuentan cero.`;
  const coste =
    escritas === 0
      ? ""
      : esLocal
        ? " Lo corrige el modelo de tu ordenador y no cuesta nada."
        : ` Se manda a ${nombre} cada respuesta con su plantilla de corrección, ${contar(palabras, "palabra", "palabras")} en total. Corregirlo cuesta ${centimosEnPalabras(centimos)}, más o menos.`;
  return `${cuantas} Al entregar ya no se puede cambiar lo escrito.${coste}`;
}

/** «120 palabras · te faltan 30 para las 150 que pide». */
export function describirExtension(respuesta: string, { palabras: pide }: PreguntaDeDesarrollo): string {
  const palabras = contarPalabras(respuesta);
  const escritas = contar(palabras, "palabra", "palabras");
  if (!pide || palabras === 0) return escritas;
  const { minimo, maximo } = pide;
  if (palabras < minimo) {
    const faltan = minimo - palabras;
    return `${escritas} · te ${faltan === 1 ? "falta" : "faltan"} ${faltan} para las ${minimo} que pide`;
  }
  if (palabras > maximo) return `${escritas} · te pasas en ${palabras - maximo} de las ${maximo} que pide`;
  return `${escritas} · dentro de lo que pide`;
}

export function describirExtensionCorregida(
  { palabras, cumple }: NonNullable<CorreccionDePregunta["extension"]>,
  { palabras: pide }: PreguntaDeDesarrollo,
): string {
  const escritas = contar(palabras, "palabra", "palabras");
  if (!pide) return `${escritas}.`;
  return `${escritas}: ${cumple ? "dentro" : "fuera"} de lo que pedía, entre ${pide.minimo} y ${pide.maximo}.`;
}

export function describirSuma({ puntosDeContenido, penalizacion, faltas, nota, sobre }: CorreccionDePregunta): string {
  const resta =
    penalizacion > 0
      ? `menos ${escribirSinCeros(penalizacion)} por ${contar(faltas.length, "falta", "faltas")}`
      : "sin nada que restar";
  return `Contenido ${escribirSinCeros(puntosDeContenido)}, ${resta}: ${escribirSinCeros(nota)} de ${escribirSinCeros(sobre)}.`;
}
