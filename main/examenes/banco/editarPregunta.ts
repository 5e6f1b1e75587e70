import type { CambiosDePregunta } from "../../../bridge/contrato/preguntas.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { leerLista } from "../../../comun/objetos.ts";
import { consultarUna, ejecutar, enTransaccionDeLaBase, moverALaPapelera } from "../../datos/index.ts";
import { tieneInglesPendiente } from "../../ingles/index.ts";
import { ponerAlDiaSuTarjeta } from "./tarjetaDePregunta.ts";

const RESCATADA = { veredicto: "aceptar", sin_revisar: 0, revisada: 1, reportada: 0 };
const SIN_INGLES = {
  enunciado_en: null,
  opciones_en: null,
  en_techo: null,
  en_revision: null,
  en_estado: null,
  en_escrita_en: null,
};

/** Lo que el estudiante retoca pasa a ser suyo. Volver a ponerla en uso la saca de la cuarentena y le quita la marca. */
export function editarPregunta(id: number, cambios: CambiosDePregunta): void {
  enTransaccionDeLaBase(() => {
    const antes = consultarUna<{ enunciado: string; opciones: string | null }>(
      "SELECT enunciado, opciones FROM preguntas WHERE id = ?",
      id,
    );
    if (!antes) throw new ErrorDeUso("Esa pregunta ya no está.");
    if (tieneInglesPendiente(id)) {
      throw new ErrorDeUso(
        "Esta pregunta la tienes en inglés sin comprobar en la práctica. Termínala o sal de ella para editarla.",
      );
    }
    const columnas = columnasDe(cambios);
    if (Object.keys(columnas).length === 0) return;
    const otroTexto =
      (cambios.enunciado ?? antes.enunciado) !== antes.enunciado ||
      (cambios.opciones !== undefined && !sonIguales(cambios.opciones, leerLista(antes.opciones)));
    guardar(id, { ...columnas, ...(cambios.activa && RESCATADA), ...(otroTexto && SIN_INGLES) });
    ponerAlDiaSuTarjeta(id, antes.enunciado);
  });
}

type Columnas = Readonly<Record<string, string | number | null>>;

function columnasDe({ enunciado, opciones, correcta, explicacion, activa, ...iguales }: CambiosDePregunta): Columnas {
  return {
    ...iguales,
    ...(enunciado && { enunciado }),
    ...(opciones && { opciones: JSON.stringify(opciones) }),
    ...(correcta !== undefined && { correcta: String(correcta) }),
    ...(explicacion !== undefined && { explicacion: explicacion ?? "" }),
    ...(activa !== undefined && { activa: Number(activa) }),
  };
}

const sonIguales = (unas: readonly string[], otras: readonly unknown[]) =>
  unas.length === otras.length && unas.every((una, i) => una === otras[i]);

function guardar(id: number, columnas: Columnas): void {
  const nombres = Object.keys(columnas);
  ejecutar(
    `UPDATE preguntas SET ${nombres.map((nombre) => `${nombre} = ?`).join(", ")}, origen = 'a_mano',
       editada_en = datetime('now') WHERE id = ?`,
    ...Object.values(columnas),
    id,
  );
}

/** El estudiante la da por mal hecha: deja de salir en los exámenes y en el repaso. */
export function reportarPregunta(id: number, motivo: string | null): void {
  enTransaccionDeLaBase(() => {
    ejecutar("UPDATE preguntas SET reportada = 1, motivo_reporte = ?, activa = 0 WHERE id = ?", motivo, id);
    ejecutar("UPDATE tarjetas SET suspendida = 1 WHERE pregunta_id = ? AND archivada_en IS NULL", id);
  });
}

/** Los exámenes que ya la usaron no cambian: guardan su propia copia. */
export function eliminarPregunta(id: number): void {
  enTransaccionDeLaBase(() => {
    moverALaPapelera("preguntas", id, "borrada desde el banco");
    ejecutar("DELETE FROM preguntas WHERE id = ?", id);
  });
}
