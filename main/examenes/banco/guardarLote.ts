import type { VeredictoDePregunta } from "../../../bridge/contrato/preguntas.ts";
import { leerLista } from "../../../comun/objetos.ts";
import { claveDeTexto } from "../../../comun/texto/titulos.ts";
import { consultarTodas, enTransaccionDeLaBase, generarMarcaDeTiempo, insertarFila } from "../../datos/index.ts";
import type { PreguntaDeTest } from "./preguntas.ts";

const YA_LA_ARREGLASTE =
  "Esta pregunta ya la arreglaste tú, y lo tuyo no se pisa. Está en cuarentena por si esta versión te gusta más.";

/** Una pregunta que ha escrito la inteligencia, con lo que ha dicho de ella el revisor. */
export interface PreguntaDeIa extends PreguntaDeTest {
  readonly dificultad: number;
  readonly revisor_modelo: string | null;
  readonly revisor_nota: string | null;
  readonly veredicto: VeredictoDePregunta | "sin_revisar";
  readonly lote_id: number;
}

export interface LoteGuardado {
  readonly ids: readonly number[];
  /** Las que repiten una del estudiante, y cuántas de ellas había dado por buenas el revisor. */
  readonly apartadas: number;
  readonly deAceptadas: number;
  readonly deCorregidas: number;
}

/** Guarda todas o ninguna. Las que repiten una que el estudiante ha hecho suya van a la cuarentena, no al banco. */
export function guardarLoteDePreguntas(preguntas: readonly PreguntaDeIa[]): LoteGuardado {
  return enTransaccionDeLaBase(() => {
    const propias = preguntasPropias(preguntas[0]?.estudio_id ?? null);
    const repetidas = preguntas.filter((pregunta) => {
      const forma = formaDePregunta(pregunta);
      return propias.some((propia) => seParecen(propia, forma));
    });
    const conVeredicto = (veredicto: string) => repetidas.filter((repetida) => repetida.veredicto === veredicto).length;
    return {
      ids: preguntas.map((pregunta) =>
        insertarPreguntaDeIa(repetidas.includes(pregunta) ? apartar(pregunta) : pregunta),
      ),
      apartadas: repetidas.length,
      deAceptadas: conVeredicto("aceptar"),
      deCorregidas: conVeredicto("corregir"),
    };
  });
}

function apartar(pregunta: PreguntaDeIa): PreguntaDeIa {
  if (pregunta.veredicto === "sin_revisar") return { ...pregunta, revisor_nota: YA_LA_ARREGLASTE };
  const decia = pregunta.revisor_nota ? ` El revisor decía: ${pregunta.revisor_nota}` : "";
  return { ...pregunta, veredicto: "descartar", revisor_nota: YA_LA_ARREGLASTE + decia };
}

/** Sólo lo que el revisor ha dado por bueno, tal cual o corregido, puede salir en un examen. */
function insertarPreguntaDeIa({ veredicto, opciones, correcta, ...pregunta }: PreguntaDeIa): number {
  const buena = veredicto === "aceptar" || veredicto === "corregir";
  return insertarFila("preguntas", {
    ...pregunta,
    tipo: "test",
    origen: "ia",
    opciones: JSON.stringify(opciones),
    correcta: String(correcta),
    revisada: buena,
    revisada_en: generarMarcaDeTiempo(),
    veredicto: veredicto === "sin_revisar" ? null : veredicto,
    sin_revisar: veredicto === "sin_revisar",
    activa: buena,
  });
}

interface FormaDePregunta {
  readonly asignatura: number | null;
  readonly enunciado: string;
  readonly opciones: ReadonlySet<string>;
}

/** Las que el estudiante ha escrito o retocado en el curso. */
const preguntasPropias = (curso: number | null): FormaDePregunta[] =>
  consultarTodas<{ asignatura_id: number | null; enunciado: string; opciones: string | null }>(
    `SELECT asignatura_id, enunciado, opciones FROM preguntas
     WHERE estudio_id = ? AND origen = 'a_mano' AND archivada_en IS NULL`,
    curso,
  ).map((fila) => formaDePregunta({ ...fila, opciones: leerLista(fila.opciones).map(String) }));

const formaDePregunta = (
  pregunta: Pick<PreguntaDeIa, "asignatura_id" | "enunciado" | "opciones">,
): FormaDePregunta => ({
  asignatura: pregunta.asignatura_id,
  enunciado: claveDeTexto(pregunta.enunciado),
  opciones: new Set(pregunta.opciones.map(claveDeTexto).filter(Boolean)),
});

/** Mismo enunciado de la misma asignatura y, como mucho, una opción distinta. */
function seParecen(propia: FormaDePregunta, nueva: FormaDePregunta): boolean {
  if (propia.asignatura !== nueva.asignatura || propia.enunciado !== nueva.enunciado) return false;
  const cuantas = Math.max(propia.opciones.size, nueva.opciones.size);
  const iguales = [...propia.opciones].filter((opcion) => nueva.opciones.has(opcion)).length;
  return cuantas === 0 || iguales >= cuantas - 1;
}
