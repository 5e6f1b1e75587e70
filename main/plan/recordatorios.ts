import { repartoDelRepaso } from "../../comun/examen/resumenes.ts";
import { contar } from "../../comun/texto/textos.ts";
import { diaDeUnaFecha, diaSiguiente, hoy } from "../../comun/tiempo/fechas.ts";
import { eventosEntre } from "../agenda/index.ts";
import { notificar } from "../anfitrion/index.ts";
import { cursoReal } from "../cursos/index.ts";
import { escribirAjuste, leerAjuste } from "../datos/index.ts";
import { resumenDelDia } from "../repaso/index.ts";

/** Un momento después de abrir o de despertar, y entre un aviso y otro. */
const ESPERA = 90_000;
const CADA_CUANTO_SE_MIRA = 30 * 60_000;
/** Desde las nueve, y hasta antes de las diez de la noche. */
const HORAS_DE_AVISAR = { desde: 9, hasta: 21 } as const;

type Avisar = (titulo: string, cuerpo: string) => unknown;

export const avisosActivos = (): boolean => leerAjuste("avisos_activos") === "1";

export function ponerAvisos(encendidos: boolean): void {
  escribirAjuste("avisos_activos", encendidos ? "1" : "0");
  arrancarAvisos();
}

let proxima: NodeJS.Timeout | undefined;

export function arrancarAvisos(): void {
  pararAvisos();
  if (avisosActivos()) mirarDentroDe(ESPERA);
}

export const pararAvisos = (): void => clearTimeout(proxima);

const mirarDentroDe = (espera: number) => void (proxima = setTimeout(mirarYSeguir, espera).unref());

function mirarYSeguir(): void {
  let espera = CADA_CUANTO_SE_MIRA;
  try {
    if (mirarAvisos() === "falta") espera = ESPERA;
  } catch (fallo) {
    console.error("[avisos]", fallo);
  }
  mirarDentroDe(espera);
}

/**
 * Como mucho un aviso cada vez, y cada uno una vez al día: el día se apunta antes de avisar. Dice si falta otro por mirar,
 * que espera un poco para no taparse con el primero.
 */
export function mirarAvisos(ahora = new Date(), avisar: Avisar = notificar): "falta" | "hecho" {
  const hora = ahora.getHours();
  const sonHoras = hora >= HORAS_DE_AVISAR.desde && hora <= HORAS_DE_AVISAR.hasta;
  if (!avisosActivos() || !sonHoras) return "hecho";
  const curso = cursoReal(); // sin ninguno también se repasa: las oposiciones y la prueba de acceso no son de un curso
  if (tocaHoy("avisos.ultimo_repaso", ahora)) {
    const { pendientes } = repartoDelRepaso(resumenDelDia(curso, ahora));
    if (pendientes > 0) {
      avisar("Hoy toca repaso", `Tienes ${contar(pendientes, "tarjeta", "tarjetas")} esperando.`);
      return "falta";
    }
  }
  if (curso !== null && tocaHoy("avisos.ultimo_evento", ahora)) avisarDeManana(curso, ahora, avisar);
  return "hecho";
}

/** La primera vez del día que se pregunta, y queda apuntada. */
function tocaHoy(ajuste: string, ahora: Date): boolean {
  if (leerAjuste(ajuste) === hoy(ahora)) return false;
  escribirAjuste(ajuste, hoy(ahora));
  return true;
}

function avisarDeManana(curso: number, ahora: Date, avisar: Avisar): void {
  const manana = diaSiguiente(hoy(ahora));
  const [primero, ...otros] = eventosEntre(curso, manana, diaSiguiente(manana)).filter(
    ({ inicio }) => diaDeUnaFecha(inicio) === manana,
  );
  if (!primero) return;
  if (otros.length === 0) avisar("Mañana", primero.titulo);
  else avisar(`Mañana tienes ${otros.length + 1} cosas`, `Empieza con: ${primero.titulo}`);
}
