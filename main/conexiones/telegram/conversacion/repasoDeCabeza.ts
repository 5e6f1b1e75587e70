import { contar } from "../../../../comun/texto/textos.ts";
import { cursoReal } from "../../../cursos/index.ts";
import { quitarMarcas } from "../../../habla/index.ts";
import { cerrarLoPendienteEnIngles } from "../../../ingles/index.ts";
import { colaDelDia, resumenDelDia } from "../../../repaso/index.ts";
import { decir, decirConBotones } from "../mandar.ts";
import { datosDeBoton, type LoDelBoton } from "./botones.ts";
import { SIN_CURSO_EN_TELEGRAM } from "./frases.ts";

// En el móvil se repasa de cabeza: nada de lo que se ve aquí cambia cuándo vuelve una tarjeta.

const NADA_QUE_REPASAR = "Hoy no queda nada por repasar.";

/** Como nada se puntúa, la cola no avanza sola: sin esto, «Otra» enseñaría siempre la misma. */
let ultimaEnsenada: number | null = null;

export async function decirQueTocaHoy(): Promise<void> {
  await decir(queTocaHoy(cursoReal()));
}

/** Sin curso también se repasa: las oposiciones y la prueba de acceso no son de ninguno. */
function queTocaHoy(curso: number | null): string {
  const { vocabulario, verbos, materias, oposiciones, tarjetasHoy, ...delCurso } = resumenDelDia(curso);
  const mazos = [delCurso, vocabulario, verbos, materias, oposiciones];
  const total = mazos.reduce((suma, { saldran }) => suma + saldran, 0);
  if (total === 0) {
    if (curso === null && tarjetasHoy === 0) return SIN_CURSO_EN_TELEGRAM;
    const hechas = tarjetasHoy > 0 ? ` Ya has hecho ${contar(tarjetasHoy, "tarjeta", "tarjetas")}.` : "";
    return `Hoy no toca repasar nada.${hechas}`;
  }
  const reparto =
    delCurso.saldran > 0 && vocabulario.saldran > 0
      ? `: ${delCurso.saldran} de tus asignaturas y ${vocabulario.saldran} de inglés`
      : "";
  const seQuedan = mazos.some(({ vencen, nuevas, saldran }) => vencen + nuevas > saldran);
  return [
    `Hoy ${total === 1 ? "toca" : "tocan"} ${contar(total, "tarjeta", "tarjetas")}${reparto}.`,
    seQuedan && "El tope diario deja el resto para otro día.",
    "Escribe /repaso y empezamos.",
  ]
    .filter(Boolean)
    .join(" ");
}

export async function empezarElRepaso(): Promise<void> {
  const curso = cursoReal();
  const cola = colaDeCabeza(curso);
  if (cola.length === 0) return decir(curso === null ? SIN_CURSO_EN_TELEGRAM : NADA_QUE_REPASAR);
  const { texto, filas } = ensenar(cola, cola[0]!);
  await decirConBotones(texto, filas);
}

/** Las del examen a medias no están. Lo que se dejó en inglés sin comprobar ya no espera más: aquí se ven respuestas. */
function colaDeCabeza(curso: number | null): Cola {
  cerrarLoPendienteEnIngles();
  return colaDelDia(curso);
}

type Cola = ReturnType<typeof colaDelDia>;

/** Lo de la prueba de acceso lleva formato y tablas, que en el móvil serían signos. */
function enElMovil(familia: Cola[number]["familia"], texto: string): string {
  if (familia !== "materia") return texto;
  const sinTablas = texto
    .replace(/^[ \t]*\|[-:| \t]+\|[ \t]*\n/gm, "")
    .replace(/^[ \t]*\|(.+)\|[ \t]*$/gm, (_, fila: string) =>
      fila
        .split("|")
        .map((casilla) => casilla.trim())
        .join(" · "),
    );
  return quitarMarcas(sinTablas).replace(/\*(\S[^*\n]*)\*/g, "$1");
}

function ensenar(cola: Cola, { id, familia, anverso }: Cola[number]): Required<LoDelBoton>["mensaje"] {
  ultimaEnsenada = id;
  const quedan = `Te ${cola.length === 1 ? "queda" : "quedan"} ${contar(cola.length, "tarjeta", "tarjetas")} por repasar.`;
  const datos = datosDeBoton({ que: "ver-respuesta", tarjetaId: id });
  return {
    texto: `${quedan} Ahí va una:\n\n${enElMovil(familia, anverso)}`,
    filas: [[{ texto: "Ver la respuesta", datos }]],
  };
}

export function verLaRespuesta(curso: number | null, tarjeta: number): LoDelBoton {
  const suya = colaDeCabeza(curso).find(({ id }) => id === tarjeta);
  if (!suya) return { aviso: "Esa tarjeta ya no toca hoy." };
  const texto = `La respuesta:\n\n${enElMovil(suya.familia, suya.reverso)}\n\nEsto no puntúa: para que cuente y para que el repaso avance, hazlo en ORVELA.`;
  return {
    aviso: "Ahí va.",
    mensaje: { texto, filas: [[{ texto: "Otra", datos: datosDeBoton({ que: "otra-tarjeta" }) }]] },
  };
}

export function otraTarjeta(curso: number | null): LoDelBoton {
  const cola = colaDeCabeza(curso);
  const siguiente = cola[cola.findIndex(({ id }) => id === ultimaEnsenada) + 1] ?? cola[0];
  return siguiente ? { aviso: "Ahí va otra.", mensaje: ensenar(cola, siguiente) } : { aviso: NADA_QUE_REPASAR };
}
