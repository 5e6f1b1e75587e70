import type { AnimoDelDia, EntradaDelDiario } from "../../bridge/contrato/diario.ts";
import { leerLista } from "../../comun/objetos.ts";
import { consultarTodas, consultarUna, ejecutar, rehacerSinRastro, sinRastro } from "../datos/index.ts";
import { leerSellos } from "./aspecto.ts";

const ETIQUETAS_QUE_SE_LEEN = 20;

export type FilaDelDiario = Omit<EntradaDelDiario, "etiquetas" | "sellos"> & {
  readonly etiquetas: string | null;
  readonly sellos: string | null;
};

export const leerEtiquetas = (guardadas: string | null): string[] =>
  leerLista(guardadas)
    .filter((etiqueta) => typeof etiqueta === "string")
    .slice(0, ETIQUETAS_QUE_SE_LEEN);

export const entradaDeFila = (fila: FilaDelDiario): EntradaDelDiario => ({
  ...fila,
  etiquetas: leerEtiquetas(fila.etiquetas),
  sellos: leerSellos(fila.sellos),
});

export const filaDelDia = (fecha: string): FilaDelDiario | null =>
  consultarUna("SELECT * FROM diario WHERE fecha = ?", fecha);

export function entradaDelDia(fecha: string): EntradaDelDiario | null {
  const fila = filaDelDia(fecha);
  return fila && entradaDeFila(fila);
}

/** Del primer día al último. */
export const todasLasEntradas = (): EntradaDelDiario[] =>
  consultarTodas<FilaDelDiario>("SELECT * FROM diario ORDER BY fecha").map(entradaDeFila);

/** Cuántos días hay escritos. */
export const diasDeDiario = (): number => consultarUna<{ dias: number }>("SELECT count(*) AS dias FROM diario")!.dias;

export const hayEntrada = (fecha: string): boolean =>
  consultarUna("SELECT 1 FROM diario WHERE fecha = ?", fecha) !== null;

/** `periodo` es un año o un mes, como empiezan sus fechas. */
export const animosDe = (periodo: string): AnimoDelDia[] =>
  consultarTodas(
    "SELECT fecha, animo FROM diario WHERE fecha BETWEEN ? AND ? ORDER BY fecha",
    `${periodo}-`,
    `${periodo}-~`,
  );

interface DiaParaGuardar {
  readonly fecha: string;
  readonly texto: string;
  /** Si no viene, se queda el que tenga. */
  readonly titulo?: string | null | undefined;
  readonly animo: number | null;
  readonly energia: number | null;
  readonly sueno_horas: number | string | null;
  readonly etiquetas: readonly string[];
  /** Sólo cuenta al empezar el día. */
  readonly guiada?: string | null;
}

/** Empieza el día o lo cambia, y contesta su número. */
export const guardarDia = ({ titulo, guiada = null, etiquetas, ...dia }: DiaParaGuardar): number =>
  sinRastro(
    () =>
      consultarUna<{ id: number }>(
        `INSERT INTO diario (fecha, titulo, texto, animo, energia, sueno_horas, etiquetas, guiada)
         VALUES (@fecha, @titulo, @texto, @animo, @energia, @sueno_horas, @etiquetas, @guiada)
         ON CONFLICT (fecha) DO UPDATE SET
           titulo = CASE WHEN @conTitulo THEN excluded.titulo ELSE titulo END,
           texto = excluded.texto, animo = excluded.animo, energia = excluded.energia,
           sueno_horas = excluded.sueno_horas, etiquetas = excluded.etiquetas,
           actualizado_en = datetime('now', 'localtime')
         RETURNING id`,
        {
          ...dia,
          guiada,
          etiquetas: JSON.stringify(etiquetas),
          titulo: titulo ?? null,
          conTitulo: Number(titulo !== undefined),
        },
      )!.id,
  );

/** Sus fotos se van con él. */
export function borrarFilaDelDia(fecha: string): void {
  sinRastro(() => ejecutar("DELETE FROM diario WHERE fecha = ?", fecha));
  rehacerSinRastro("diario");
}

/** SQLite escribe la fila de nuevo, texto incluido, aunque sólo cambie un sello. Dice si ese día está escrito. */
const cambiarElDia = (cambio: string, valores: object): boolean =>
  sinRastro(() => ejecutar(`UPDATE diario SET ${cambio} WHERE fecha = @fecha`, valores).cambios > 0);

export const marcarComentada = (fecha: string): boolean =>
  cambiarElDia("comentada_en = datetime('now', 'localtime')", { fecha });

export const guardarSellos = (fecha: string, sellos: readonly string[]): boolean =>
  cambiarElDia("sellos = @sellos", { fecha, sellos: sellos.length === 0 ? null : JSON.stringify(sellos) });

/** Lo que tenía el día y no está en la hoja. */
export const devolverLoQueNoEsDeLaHoja = (dia: FilaDelDiario): boolean => {
  const { fecha, titulo, guiada, sellos, creado_en, comentada_en } = dia;
  return cambiarElDia(
    `titulo = COALESCE(titulo, @titulo), guiada = @guiada, sellos = @sellos, creado_en = @creado_en,
     comentada_en = @comentada_en`,
    { fecha, titulo, guiada, sellos, creado_en, comentada_en },
  );
};
