import { ErrorDeUso } from "../../../comun/errores.ts";
import { objetoDe } from "../../../comun/objetos.ts";
import { recortarTexto } from "../../../comun/texto/textos.ts";
import { ejecutarPlaudJson, noSeEntiende } from "./ejecutarPlaud.ts";

export interface GrabacionDePlaud {
  readonly id: string;
  readonly titulo: string;
  readonly empezada_en: string | null;
  readonly duracion_seg: number | null;
}

export interface TranscripcionDePlaud {
  readonly trozos: readonly { readonly hablante: string; readonly desde_seg: number; readonly texto: string }[];
  readonly minutosPorHablante: Readonly<Record<string, number>>;
}

/** No se sabe cuánto dura el último trozo: acaba con la grabación. */
const SEGUNDOS_DEL_ULTIMO = 30;

export async function grabacionesRecientes(dias: number): Promise<GrabacionDePlaud[]> {
  const recientes = String(Math.min(90, Math.max(1, Math.round(dias))));
  const respuesta = await ejecutarPlaudJson(["files", "--recent", recientes]);
  const lista = comoLista(respuesta, "files");
  // Otra versión del programa puede llamarlas de otra forma: sin decirlo, parecería que no hay clases nuevas.
  if (!lista) throw noSeEntiende();
  return lista.flatMap((una) => leerGrabacion(objetoDe(una)));
}

function leerGrabacion(una: Readonly<Record<string, unknown>>): GrabacionDePlaud[] {
  const id = texto(una["id"], 200);
  if (id === "") return [];
  const empezada = new Date(texto(una["created_at"] ?? una["recorded_at"] ?? una["date"], 100));
  const duracion = numero(una["duration"] ?? una["duration_seconds"]);
  return [
    {
      id,
      titulo: texto(una["title"] ?? una["name"], 200) || "Grabación sin título",
      empezada_en: Number.isNaN(empezada.getTime()) ? null : empezada.toISOString(),
      duracion_seg: duracion === null ? null : Math.round(duracion),
    },
  ];
}

/** Sin trozos mientras el fabricante no la haya terminado. */
export async function transcripcionDePlaud(id: string): Promise<TranscripcionDePlaud> {
  if (!/^[A-Za-z0-9_][A-Za-z0-9_-]{0,127}$/.test(id)) {
    throw new ErrorDeUso("Plaud ha devuelto una grabación con un identificador que no entiendo.");
  }
  const segmentos = comoLista(await ejecutarPlaudJson(["transcript", id]), "segments") ?? [];
  const trozos = segmentos.flatMap((segmento) => {
    const uno = objetoDe(segmento);
    const dicho = texto(uno["text"] ?? uno["texto"], 20_000);
    if (dicho === "") return [];
    const desde = numero(uno["start"] ?? uno["start_seconds"] ?? uno["offset"]) ?? 0;
    return [
      {
        hablante: texto(uno["speaker"] ?? uno["hablante"], 80) || "Sin identificar",
        desde_seg: Math.max(0, Math.round(desde)),
        texto: dicho,
      },
    ];
  });
  return { trozos, minutosPorHablante: repartirMinutos(trozos) };
}

function repartirMinutos(trozos: TranscripcionDePlaud["trozos"]): Record<string, number> {
  const segundos = new Map<string, number>();
  for (const [i, { hablante, desde_seg }] of trozos.entries()) {
    const hasta = trozos[i + 1]?.desde_seg ?? desde_seg + SEGUNDOS_DEL_ULTIMO;
    segundos.set(hablante, (segundos.get(hablante) ?? 0) + Math.max(0, hasta - desde_seg));
  }
  return Object.fromEntries([...segundos].map(([quien, suyos]) => [quien, Math.round(suyos / 6) / 10]));
}

/** El que habla al menos el doble que el siguiente. Ante la duda, nadie. */
export function quienEsElProfesor(minutosPorHablante: TranscripcionDePlaud["minutosPorHablante"]): string | null {
  const [primero, segundo] = Object.entries(minutosPorHablante).toSorted(([, a], [, b]) => b - a);
  if (!primero || primero[1] === 0) return null;
  return !segundo || primero[1] >= 2 * segundo[1] ? primero[0] : null;
}

function comoLista(valor: unknown, miembro: string): unknown[] | null {
  const lista = Array.isArray(valor) ? valor : objetoDe(valor)[miembro];
  return Array.isArray(lista) ? lista : null;
}

const texto = (valor: unknown, tope: number): string =>
  typeof valor === "string" ? recortarTexto(valor.trim(), tope) : "";

const numero = (valor: unknown): number | null => (typeof valor === "number" && Number.isFinite(valor) ? valor : null);
