import { contar } from "../../../../comun/texto/textos.ts";
import { asignaturasDelCurso, buscarAsignaturaPorNombre, crearNotaSuelta } from "../../../cursos/index.ts";
import { decir, decirConBotones } from "../mandar.ts";
import { botonesDeAsignaturas } from "./botones.ts";

const LARGO_DEL_PREFIJO = 40;
const PALABRAS_DEL_PREFIJO = 3;

/** Una nota que empieza por «Anatomía:» va a la ficha de esa asignatura. */
export async function guardarNotaDeTelegram(texto: string, curso: number | null): Promise<void> {
  const { prefijo, resto } = separarPrefijo(texto);
  if (!prefijo || !resto || curso === null) {
    const nota = guardar(texto, curso);
    return ofrecerAsignaturas(curso, nota);
  }
  const asignatura = buscarAsignaturaPorNombre(curso, prefijo);
  if (asignatura) {
    guardar(resto, curso, asignatura.id);
    return decir(`Guardada en ${asignatura.nombre}. La tienes en la ficha de la asignatura, en sus notas.`);
  }
  guardar(texto, curso);
  const nombres = asignaturasDelCurso(curso).map(({ nombre }) => nombre);
  await decir(
    nombres.length === 0
      ? textoDeNotaSinAsignatura(true)
      : `Guardada, pero «${prefijo}» no es ninguna de tus asignaturas, así que la tienes en la Bandeja. Las que tienes son: ${nombres.join(", ")}.`,
  );
}

/** Entera: un mensaje de Telegram, con sus 4096 caracteres, cabe en una nota. */
const guardar = (texto: string, curso: number | null, asignatura: number | null = null): number =>
  crearNotaSuelta({ texto, estudio_id: curso, asignatura_id: asignatura });

/** Unas pocas palabras antes de dos puntos, que no sean las de una dirección de internet. */
function separarPrefijo(texto: string): { readonly prefijo: string; readonly resto: string } {
  const corte = texto.indexOf(":");
  const [prefijo, resto] = [texto.slice(0, corte).trim(), texto.slice(corte + 1).trim()];
  const vale =
    corte >= 1 &&
    corte <= LARGO_DEL_PREFIJO &&
    !/[\\/]/.test(prefijo) &&
    prefijo.split(/\s+/).length <= PALABRAS_DEL_PREFIJO &&
    !resto.startsWith("//");
  return vale ? { prefijo, resto } : { prefijo: "", resto: "" };
}

async function ofrecerAsignaturas(curso: number | null, nota: number): Promise<void> {
  const { filas, sobran } = curso === null ? { filas: [], sobran: 0 } : botonesDeAsignaturas(curso, "nota", nota);
  if (filas.length === 0) return decir(textoDeNotaSinAsignatura(curso !== null));
  const lasDemas = `\n\nTienes ${contar(sobran, "asignatura", "asignaturas")} más que no caben aquí: para ésas, escríbeme «Nombre: lo que sea».`;
  await decirConBotones(`Guardada, sin asignatura. ¿De qué es?${sobran > 0 ? lasDemas : ""}`, filas);
}

const textoDeNotaSinAsignatura = (hayCurso: boolean): string =>
  [
    "Guardada.",
    hayCurso
      ? "Ojo: llega sin asignatura. Sale en la Bandeja de ORVELA para que le pongas una."
      : "Ojo: llega sin asignatura, y no tienes ningún curso abierto. Sale en la Bandeja de ORVELA en cuanto abras uno, para que le pongas asignatura.",
    "Si me dices de qué es —«Anatomía: lo que sea»— la guardo en su ficha y la encuentras allí.",
  ].join("\n");
