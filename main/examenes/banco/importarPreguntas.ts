import { setTimeout as esperar } from "node:timers/promises";
import type { Pregunta } from "../../../bridge/contrato/preguntas.ts";
import { consultarTodas, consultarUna, ejecutar, enTransaccionDeLaBase, estaAbiertaLaBase } from "../../datos/index.ts";

/** Hecha y revisada fuera, de cualquier clase. */
interface PreguntaImportada {
  readonly tipo: Pregunta["tipo"];
  readonly enunciado: string;
  readonly opciones: readonly string[];
  readonly correcta: number;
  readonly explicacion: string;
  readonly dificultad: number;
}

/** Su asignatura y su tema. */
export type SitioDePregunta = readonly [asignatura: number, tema: number | null];

/**
 * Al acabar cada sentencia la búsqueda escribe en el disco: una por pregunta tarda cinco veces más. Con más, quien quiera
 * guardar algo mientras tanto lo nota.
 */
const DE_UNA_VEZ = 4000;
const A_LA_BASURA_DE_UNA_VEZ = 500;

/**
 * Deja libre la base lo justo para quien espere a escribir en ella, que vuelve a mirar cada 25 ms y, pasados 128, cada 50
 * o cada 100. Con menos rato podría encontrarla ocupada hasta el final.
 */
function darPaso(desde: number): Promise<void> {
  const ocupada = performance.now() - desde;
  return esperar(ocupada < 128 ? 30 : ocupada / 2);
}

/**
 * Mete en la base preguntas que todavía no son de ningún curso, así que nadie las ve: es lo que más tarda de importar uno,
 * y a ratos nadie espera a que acabe. Sus números van seguidos desde el que devuelve. Su lote es negativo, que no lo es
 * ningún otro: por él se sabe cuáles tirar si el curso no llega a entrar.
 */
export async function apartarPreguntas(preguntas: readonly PreguntaImportada[]): Promise<number> {
  const principios = Array.from({ length: Math.ceil(preguntas.length / DE_UNA_VEZ) }, (_, i) => i * DE_UNA_VEZ);
  let primera = 0;
  // Las últimas van delante: desde entonces, las que se escriban en otro curso toman números más altos.
  for (const principio of principios.toReversed()) {
    const desde = performance.now();
    enTransaccionDeLaBase(() => {
      primera ||= consultarUna<{ libre: number }>("SELECT COALESCE(MAX(id), 0) + 1 AS libre FROM preguntas")!.libre;
      ejecutar(
        `INSERT INTO preguntas (id, lote_id, tipo, enunciado, opciones, correcta, explicacion, dificultad, origen,
           revisada, activa)
         SELECT @numero + key, -@primera, value ->> 'tipo', value ->> 'enunciado', value -> 'opciones',
           value ->> 'correcta', value ->> 'explicacion', value ->> 'dificultad', 'importada', 1, 1
         FROM json_each(@tanda)`,
        {
          primera,
          numero: primera + principio,
          tanda: JSON.stringify(preguntas.slice(principio, principio + DE_UNA_VEZ)),
        },
      );
    });
    await darPaso(desde);
  }
  return primera;
}

/** Las mete en el banco del curso, cada una en su sitio. Buscadas por su lote, la lista se leería entera para cada una. */
export function colocarApartadas(primera: number, curso: number, sitios: readonly SitioDePregunta[]): void {
  const { cambios } = ejecutar(
    `UPDATE preguntas SET estudio_id = @curso, lote_id = NULL, asignatura_id = value ->> 0, tema_id = value ->> 1
     FROM json_each(@sitios) WHERE preguntas.id = @primera + key`,
    { curso, primera, sitios: JSON.stringify(sitios) },
  );
  if (cambios !== sitios.length) throw new Error(`De ${sitios.length} preguntas apartadas sólo quedan ${cambios}`);
}

let entrando = 0;

/** Mientras entra un curso no se tira nada, que lo apartado puede ser suyo. Después, lo que haya quedado. */
export async function mientrasEntraUnCurso<T>(entrar: () => Promise<T>): Promise<T> {
  entrando += 1;
  try {
    return await entrar();
  } finally {
    entrando -= 1;
    void tirarPreguntasApartadas().catch((fallo) => console.error("[curso] quedan preguntas por tirar:", fallo));
  }
}

/** Las de los cursos que no llegaron a entrar: falló algo, o se cerró el programa. Poco a poco, sin parar a nadie. */
export async function tirarPreguntasApartadas(): Promise<void> {
  if (entrando > 0 || !estaAbiertaLaBase()) return;
  // Los de ahora: otro curso puede empezar a entrar mientras se tiran.
  const lotes = consultarTodas<{ lote: number }>("SELECT DISTINCT lote_id AS lote FROM preguntas WHERE lote_id < 0");
  for (const { lote } of lotes) {
    while (estaAbiertaLaBase()) {
      const desde = performance.now();
      const { cambios } = ejecutar(
        "DELETE FROM preguntas WHERE id IN (SELECT id FROM preguntas WHERE lote_id = ? LIMIT ?)",
        lote,
        A_LA_BASURA_DE_UNA_VEZ,
      );
      if (cambios < A_LA_BASURA_DE_UNA_VEZ) break;
      await darPaso(desde);
    }
  }
}
