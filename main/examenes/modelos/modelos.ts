import { type BloqueDeModelo, FORMATOS_DE_MODELO, type ModeloDeExamen } from "../../../bridge/contrato/modelos.ts";
import { leerLista } from "../../../comun/objetos.ts";
import { consultarTodas, consultarUna, ejecutar, insertarFila, normalizarValor } from "../../datos/index.ts";

const BLOQUES_MAXIMOS = 12;
const LARGO_DEL_NOMBRE = 160;
const LARGO_DE_LO_QUE_PIDE = 600;

export interface DatosDeModelo extends Omit<
  ModeloDeExamen,
  "id" | "estudio_id" | "bloques" | "creado_en" | "actualizado_en"
> {
  readonly bloques: readonly BloqueDeModelo[] | null;
}

type FilaDeModelo = Omit<ModeloDeExamen, "bloques"> & { readonly estructura: string | null };

const leerModelo = ({ estructura, ...fila }: FilaDeModelo): ModeloDeExamen => ({
  ...fila,
  bloques: leerBloques(estructura),
});

/** Lo que no se entiende de un bloque se deja fuera; sin título no es un bloque. */
export function leerBloques(estructura: string | null): BloqueDeModelo[] {
  return leerLista(estructura)
    .flatMap((elemento): BloqueDeModelo[] => {
      const datos = (elemento ?? {}) as Readonly<Record<string, unknown>>;
      const titulo = leerTexto(datos["titulo"], LARGO_DEL_NOMBRE);
      if (titulo === "") return [];
      const pide = leerTexto(datos["pide"], LARGO_DE_LO_QUE_PIDE);
      const formato = FORMATOS_DE_MODELO.find((conocido) => conocido === datos["formato"]);
      const cifras = (["puntos", "cuantas", "minutos", "penaliza"] as const).filter((cual) => esCantidad(datos[cual]));
      return [
        {
          titulo,
          ...(pide && { pide }),
          ...Object.fromEntries(cifras.map((cual) => [cual, datos[cual]])),
          ...(formato && { formato }),
        },
      ];
    })
    .slice(0, BLOQUES_MAXIMOS);
}

const leerTexto = (valor: unknown, maximo: number) => (typeof valor === "string" ? valor.trim().slice(0, maximo) : "");

const esCantidad = (valor: unknown) => typeof valor === "number" && Number.isFinite(valor) && valor >= 0;

const aColumnas = ({ nombre, bloques, ...datos }: Partial<DatosDeModelo>) => ({
  ...Object.fromEntries(Object.entries(datos).map(([columna, valor]) => [columna, normalizarValor(valor)])),
  ...(nombre !== undefined && { nombre: nombre.trim().slice(0, LARGO_DEL_NOMBRE) }),
  ...(bloques !== undefined && { estructura: bloques === null ? null : JSON.stringify(bloques) }),
});

export const crearModeloDeExamen = (curso: number, datos: DatosDeModelo): number =>
  insertarFila("modelos_examen", { ...aColumnas(datos), estudio_id: curso });

/** Un modelo oficial retocado ya no está comprobado con su fuente, salvo que se diga de dónde sale lo nuevo. */
export function editarModeloDeExamen(id: number, cambios: Partial<DatosDeModelo>): boolean {
  if (Object.keys(cambios).length === 0) return false;
  const columnas = aColumnas({
    ...cambios,
    fuente: cambios.fuente ?? "Modificado por ti",
    verificado_en: cambios.fuente ? (cambios.verificado_en ?? null) : null,
  });
  const nombres = Object.keys(columnas);
  return (
    ejecutar(
      `UPDATE modelos_examen SET ${nombres.map((nombre) => `${nombre} = ?`).join(", ")},
         actualizado_en = datetime('now', 'localtime') WHERE id = ?`,
      ...Object.values(columnas),
      id,
    ).cambios > 0
  );
}

/** Los exámenes que salieron de él se quedan, sin modelo. */
export const borrarModeloDeExamen = (id: number): boolean =>
  ejecutar("DELETE FROM modelos_examen WHERE id = ?", id).cambios > 0;

export function obtenerModeloDeExamen(id: number): ModeloDeExamen | null {
  const fila = consultarUna<FilaDeModelo>("SELECT * FROM modelos_examen WHERE id = ?", id);
  return fila && leerModelo(fila);
}

/** Primero los de todo el curso. */
export const modelosDelCurso = (curso: number): ModeloDeExamen[] =>
  consultarTodas<FilaDeModelo>(
    "SELECT * FROM modelos_examen WHERE estudio_id = ? ORDER BY asignatura_id IS NOT NULL, nombre, id",
    curso,
  ).map(leerModelo);

/** El que manda en los exámenes de una asignatura: el último suyo o, si no tiene, el último de todo el curso. */
export function modeloDeAsignatura(curso: number, asignatura: number | null): ModeloDeExamen | null {
  const fila = consultarUna<FilaDeModelo>(
    `SELECT * FROM modelos_examen WHERE estudio_id = ? AND (asignatura_id IS NULL OR asignatura_id = ?)
     ORDER BY asignatura_id IS NULL, id DESC LIMIT 1`,
    curso,
    asignatura,
  );
  return fila && leerModelo(fila);
}
