import type { LecturaAparte, MetadatosDeFuente, Procedencia, ResumenDeLectura } from "../../bridge/contrato/fuentes.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { leerLista, objetoDe } from "../../comun/objetos.ts";
import { consultarUna, ejecutar, enTransaccionDeLaBase } from "../datos/index.ts";
import { crearFuente, MATERIAL_BORRADO, obtenerFuente } from "./fuentes.ts";
import { leerProcedencia, procedenciaDelTexto } from "./procedencia.ts";
import { leerTiempos, serializarTiempos } from "../../comun/transcripcion/tiempos.ts";

/** El resultado de volver a leer una fuente: se guarda al lado del texto que tiene, nunca encima. */
export interface Lectura extends LecturaAparte {
  readonly metadatos: MetadatosDeFuente;
}

const LECTURAS_POR_FUENTE = 5;
const YA_NO_ESTA = "Esa lectura ya no está.";

const leerLecturas = (json: string | null): Lectura[] => leerLista(json).flatMap(leerUna);

function leerUna(valor: unknown): Lectura[] {
  const { id, texto, metadatos, procedencia } = objetoDe(valor);
  const deDonde = leerProcedencia(procedencia);
  if (typeof id !== "number" || typeof texto !== "string" || !deDonde) return [];
  return [{ id, texto, metadatos: { ...(metadatos as object) }, procedencia: deDonde }];
}

export const resumenDeLecturas = (json: string | null): ResumenDeLectura[] =>
  leerLecturas(json).map(({ id, texto, procedencia, metadatos }) => ({
    id,
    caracteres: texto.length,
    procedencia,
    titulos: typeof metadatos.estructura?.titulos === "number" ? metadatos.estructura.titulos : null,
    dudosa: metadatos.transcripcion_dudosa === "repetitiva" || metadatos.transcripcion_dudosa === "sin_voz",
  }));

const lecturasDe = (fuente: number) =>
  consultarUna<{ texto: string | null; lecturas: string | null; ahora: string }>(
    "SELECT texto_bruto AS texto, lecturas, datetime('now') AS ahora FROM fuentes WHERE id = ?",
    fuente,
  );

const escribirLecturas = (fuente: number, lecturas: readonly Lectura[]) =>
  ejecutar(
    "UPDATE fuentes SET lecturas = ? WHERE id = ?",
    lecturas.length > 0 ? JSON.stringify(lecturas) : null,
    fuente,
  );

/** Devuelve su número, o nada si ese texto ya estaba. */
export function guardarOtraLectura(fuente: number, texto: string, metadatos: MetadatosDeFuente): number | null {
  return enTransaccionDeLaBase(() => {
    const fila = lecturasDe(fuente);
    if (!fila) throw new ErrorDeUso(MATERIAL_BORRADO);
    const lecturas = leerLecturas(fila.lecturas);
    if (texto === fila.texto || lecturas.some((lectura) => lectura.texto === texto)) return null;
    if (lecturas.length >= LECTURAS_POR_FUENTE) {
      throw new ErrorDeUso(
        `Este fichero ya tiene ${LECTURAS_POR_FUENTE} lecturas guardadas aparte. ` +
          "Quita alguna, o guárdala como material, antes de volver a leerlo.",
      );
    }
    const id = Math.max(0, ...lecturas.map((lectura) => lectura.id)) + 1;
    const { procedencia: _, ...resto } = metadatos;
    const procedencia: Procedencia = procedenciaDelTexto(metadatos, fila.ahora);
    escribirLecturas(fuente, [...lecturas, { id, texto, metadatos: resto, procedencia }]);
    return id;
  });
}

export function leerLectura(fuente: number, lectura: number): LecturaAparte | null {
  const hallada = leerLecturas(lecturasDe(fuente)?.lecturas ?? null).find(({ id }) => id === lectura);
  return hallada ? { id: hallada.id, texto: hallada.texto, procedencia: hallada.procedencia } : null;
}

function quitarLectura(fuente: number, lectura: number): boolean {
  return enTransaccionDeLaBase(() => {
    const lecturas = leerLecturas(lecturasDe(fuente)?.lecturas ?? null);
    const quedan = lecturas.filter(({ id }) => id !== lectura);
    if (quedan.length === lecturas.length) return false;
    escribirLecturas(fuente, quedan);
    return true;
  });
}

/** Una lectura pasa a ser material por su cuenta, con el mismo fichero. Devuelve la fuente nueva. */
export function lecturaComoMaterial(fuente: number, lectura: number): number {
  return enTransaccionDeLaBase(() => {
    const original = obtenerFuente(fuente);
    if (!original) throw new ErrorDeUso(MATERIAL_BORRADO);
    const hallada = leerLecturas(original.lecturas).find(({ id }) => id === lectura);
    if (!hallada) throw new ErrorDeUso(YA_NO_ESTA);

    const titulo = original.titulo || original.nombre_original || "Material";
    // Sin el hash del contenido: un curso no admite dos fuentes con el mismo.
    const nueva = crearFuente({
      ...original,
      origen: "otra lectura",
      titulo: `${titulo} (lectura ${lectura})`.slice(0, 200),
      hash_contenido: null,
      id_externo: null,
    });
    const { tiempos, ...metadatos } = hallada.metadatos;
    ejecutar(
      `UPDATE fuentes SET texto_bruto = ?, metadatos = ?, procedencia = ?, estado = 'lista', tema_id = ?,
         clasificada_por = ?, tiempos = ? WHERE id = ?`,
      hallada.texto,
      JSON.stringify({ ...metadatos, de_la_lectura: { fuente_id: fuente, lectura_id: lectura } }),
      JSON.stringify(hallada.procedencia),
      original.tema_id,
      original.clasificada_por,
      serializarTiempos(leerTiempos(tiempos)),
      nueva,
    );
    return nueva;
  });
}

export function quitarLecturaOFallar(fuente: number, lectura: number): void {
  if (!quitarLectura(fuente, lectura)) throw new ErrorDeUso(YA_NO_ESTA);
}

type ResultadoDeRelectura = NonNullable<MetadatosDeFuente["ultima_relectura"]>["resultado"];

/** Deja dicho en la fuente cómo acabó la última vez que se volvió a leer. */
export const apuntarRelectura = (fuente: number, resultado: ResultadoDeRelectura, motivo: string | null = null): void =>
  void ejecutar(
    `UPDATE fuentes SET metadatos = json_set(COALESCE(metadatos, '{}'), '$.ultima_relectura',
       json_object('resultado', ?, 'fecha', datetime('now'), 'motivo', ?))
     WHERE id = ? AND (metadatos IS NULL OR json_valid(metadatos))`,
    resultado,
    motivo?.slice(0, 500) ?? null,
    fuente,
  );
