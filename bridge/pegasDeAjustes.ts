import { type ClaveDeAspecto, OPCIONES_DE_ASPECTO } from "../comun/aspecto/aspecto.ts";
import { paletasDeColor } from "../comun/aspecto/paletas.ts";
import { nivelesDeMensajes } from "../comun/aspecto/nivelesDeMensajes.ts";
import { esClaveDeWidget, WIDGETS_DE_LA_BARRA } from "../comun/aspecto/widgetsDeLaBarra.ts";
import { validarCuotaBloom } from "../comun/examen/cuotaBloom.ts";
import { partesDeIngles } from "../comun/idioma.ts";
import { rangoDelTopeDiario } from "../comun/memoria.ts";
import { esObjeto, valorDeJson } from "../comun/objetos.ts";
import { rangoDeBloque, rangoDeMinutosAlDia } from "../comun/tiempo/planSemana.ts";

/** Dice qué tiene de malo el valor de un ajuste, o nada. */
export type Pega = (valor: string) => string | null;

export const soloVale =
  (permitidos: readonly string[], frase: string): Pega =>
  (valor) =>
    permitidos.includes(valor) ? null : frase;

export const cualquierTexto: Pega = () => null;
export const encendidoOApagado = soloVale(["0", "1"], "Este ajuste sólo puede estar encendido o apagado.");

/** Cada ajuste de aspecto es una línea de `OPCIONES_DE_ASPECTO`, con sus valores. */
export const pegasDelAspecto = Object.fromEntries(
  Object.entries(OPCIONES_DE_ASPECTO).map(([clave, valores]) => [
    clave,
    soloVale(valores, "Ese valor no es uno de los que se pueden elegir."),
  ]),
) as Readonly<Record<ClaveDeAspecto, Pega>>;

export const pegaDeLaPaleta = soloVale(
  paletasDeColor.map(({ clave }) => clave),
  "Esa paleta no existe.",
);

const INTENSIDADES: readonly string[] = nivelesDeMensajes.map(({ valor }) => valor);

export const pegaDeLosMensajes: Pega = (valor) =>
  INTENSIDADES.includes(valor) ? null : `«${valor}» no es una intensidad de mensajes: ${INTENSIDADES.join(", ")}.`;

export const pegaDeLaParteEnIngles: Pega = (valor) =>
  /^\d{1,6}$/.test(valor) && partesDeIngles.some((parte) => parte.valor === Number(valor))
    ? null
    : "La parte en inglés de una práctica es 0, 10, 25 o 50 %.";

export function pegaDeLaCuota(valor: string): string | null {
  const cuota = leerObjeto(valor);
  return cuota ? validarCuotaBloom(cuota) : "La cuota de niveles no se entiende.";
}

export function pegaDelTopeDiario(valor: string): string | null {
  return /^\d{1,6}$/.test(valor) && esEnteroEn(rangoDelTopeDiario, Number(valor))
    ? null
    : "El tope diario va de 5 a 500 tarjetas, sin decimales.";
}

export function pegaDelPlanDeLaSemana(valor: string): string | null {
  const plan = leerObjeto(valor);
  if (!plan) return "Las preferencias de la semana no se entienden.";
  if (typeof plan["sola"] !== "boolean") return "Falta decir si la semana se propone sola.";
  if (!esEnteroEn(rangoDeMinutosAlDia, plan["minutosAlDia"])) return "Los minutos al día van de 15 a 960.";
  if (!esEnteroEn(rangoDeBloque, plan["bloque"])) return "Un bloque va de 15 a 180 minutos.";
  return null;
}

export function pegaDelRelieve(valor: string): string | null {
  const relieve = Number(valor);
  if (!Number.isFinite(relieve)) return `«${valor}» no es una intensidad de relieve: un número entre 0 y 1.6.`;
  if (Math.abs(relieve * 10 - Math.round(relieve * 10)) > 0.000001) {
    return `La intensidad del relieve va de 0.1 en 0.1, y ${relieve} no cae en ninguna.`;
  }
  if (relieve < 0 || relieve > 1.6) return `La intensidad del relieve va de 0 a 1.6, y ${relieve} se sale.`;
  return null;
}

export function pegaDelNombre(valor: string): string | null {
  if (Array.from(valor).length > 80) return "El nombre puede tener como mucho 80 letras.";
  return /[\p{Cc}\p{Cf}\u2028\u2029]/u.test(valor)
    ? "El nombre no puede llevar saltos de línea ni caracteres invisibles."
    : null;
}

export function pegaDeLosWidgets(valor: string): string | null {
  const claves = valorDeJson(valor);
  if (!Array.isArray(claves)) return "Los widgets de la barra se guardan como una lista.";
  if (claves.length > WIDGETS_DE_LA_BARRA.length) return "Hay más widgets de los que existen.";
  for (const [i, clave] of claves.entries()) {
    if (!esClaveDeWidget(clave)) return "Ese widget no existe.";
    if (claves.indexOf(clave) < i) return "Un widget no puede estar dos veces en la barra.";
  }
  return null;
}

const esEnteroEn = ({ minimo, maximo }: { minimo: number; maximo: number }, valor: unknown) =>
  Number.isInteger(valor) && (valor as number) >= minimo && (valor as number) <= maximo;

function leerObjeto(texto: string): Readonly<Record<string, unknown>> | null {
  const valor = valorDeJson(texto);
  return esObjeto(valor) ? valor : null;
}
