import { RAIZ_MINIMA, recortarPalabra } from "../../../comun/texto/raices.ts";
import { quitarDiacriticos } from "../../../comun/texto/textos.ts";

export interface LoQueSePregunta {
  readonly enunciados: readonly string[];
  readonly opciones: readonly string[];
}

/** Se repiten en todas las preguntas: que coincidan no dice que sea la misma. */
const PALABRAS_QUE_NO_CUENTAN = new Set(
  `cuidados cuidado enfermeria enfermera paciente pacientes practica clinica clinico factores factor riesgo riesgos
   valoracion escala escalas tratamiento tecnica tecnicas proceso procesos sistema sistemas salud atencion enfermedad
   sintomas signos diagnostico intervencion intervenciones procedimiento profesional sanitario sanitaria hospital unidad
   funcion funciones tipos casos explica describe define indica cuales principal principales importante general normal
   segun`
    .split(/\s+/)
    .map(recortarPalabra),
);

const normalizar = (texto: string): string =>
  quitarDiacriticos(texto)
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, " ")
    .trim();

const raicesDe = (normalizado: string): string[] =>
  normalizado
    .split(" ")
    .filter((palabra) => palabra.length >= RAIZ_MINIMA)
    .map(recortarPalabra);

const raicesConPeso = (normalizado: string): string[] =>
  raicesDe(normalizado).filter((raiz) => !PALABRAS_QUE_NO_CUENTAN.has(raiz));

/** Si hay al menos `cuantas` raíces distintas y la pregunta lleva esa parte de ellas. */
function comparten(raices: readonly string[], deLaPregunta: ReadonlySet<string>, cuantas: number, parte: number) {
  const distintas = [...new Set(raices)];
  const comunes = distintas.filter((raiz) => deLaPregunta.has(raiz)).length;
  return distintas.length >= cuantas && comunes / distintas.length >= parte;
}

const LARGO_DE_FRASE = 25;
const LARGO_DE_OPCION = 15;
/** Un enunciado con menos raíces se compara sólo entero: a trozos se parecería a cualquier cosa. */
const RAICES_PARA_TROCEAR = 12;
const VENTANA = 6;
const PASO = 2;

/** Si lo que se le pregunta al tutor es, entero o en parte, una de esas preguntas o de sus opciones. */
export function pareceDeExamen(pregunta: string, { enunciados, opciones }: LoQueSePregunta): boolean {
  const texto = normalizar(pregunta);
  const raices = new Set(raicesDe(texto));
  const llevaFrase = (frase: string) => frase.length >= LARGO_DE_FRASE && texto.includes(frase);

  const llevaEnunciado = (enunciado: string): boolean => {
    const entero = normalizar(enunciado);
    const suyas = raicesDe(entero);
    if (llevaFrase(entero) || comparten(suyas, raices, 4, 0.6)) return true;
    if (new Set(suyas).size < RAICES_PARA_TROCEAR) return false;
    const frases = enunciado.split(/[.;:?!¿¡\n\r]+/).map(normalizar);
    if (frases.some((frase) => llevaFrase(frase) || comparten(raicesConPeso(frase), raices, 5, 0.6))) return true;
    return ventanasDe(raicesConPeso(entero)).some((ventana) => comparten(ventana, raices, 5, 0.66));
  };

  const llevaOpcion = (opcion: string): boolean => {
    const entera = normalizar(opcion);
    const suyas = raicesConPeso(entera);
    const larga = new Set(suyas).size >= 3;
    // Una pregunta mucho más larga puede nombrar de paso lo que dice la opción.
    if (texto.length >= entera.length * (larga ? 3 : 2)) return false;
    return (entera.length >= LARGO_DE_OPCION && texto.includes(entera)) || comparten(suyas, raices, 3, 0.8);
  };

  return enunciados.some(llevaEnunciado) || opciones.some(llevaOpcion);
}

function ventanasDe(raices: readonly string[]): string[][] {
  const ventanas: string[][] = [];
  for (let desde = 0; desde + VENTANA <= raices.length; desde += PASO) {
    ventanas.push(raices.slice(desde, desde + VENTANA));
  }
  return ventanas;
}
