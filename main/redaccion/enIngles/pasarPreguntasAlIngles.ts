import type { PasadasAlIngles, PeticionEnIngles } from "../../../bridge/contrato/preguntas.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import type { NivelMcer } from "../../../comun/idioma.ts";
import { exigirAsignatura, exigirCursoAbierto } from "../../cursos/index.ts";
import {
  apuntarEnBalde,
  guardarVersionInglesa,
  type PreguntaParaIngles,
  preguntasParaIngles,
} from "../../examenes/index.ts";
import {
  contarCaracteres,
  costeProbable,
  exigirFuncionesEncendidas,
  exigirInteligencia,
  exigirRespuestaEntera,
  insistir,
  llamarIa,
  type RespuestaIa,
  tokensDe,
} from "../../ia/index.ts";
import { nivelDeLaPregunta, techoDeIngles, terminosPresentes } from "../../ingles/index.ts";
import { deUnaEnUna } from "../mientrasTanto.ts";
import { leerPreguntasEnIngles, type PreguntaEnIngles } from "./leerPreguntasEnIngles.ts";
import { peticionDePreguntasEnIngles } from "./pedidoDePreguntas.ts";

const pasesEnMarcha = deUnaEnUna(
  "preguntas_en_ingles",
  "Ya se están pasando al inglés preguntas de esta asignatura. Espera un momento.",
);

const elegir = (curso: number, { asignaturaId, cuantas, sencillas = false }: PeticionEnIngles) =>
  preguntasParaIngles({ estudioId: curso, asignaturaId, cuantas, sencillas }, techoDeIngles());

/** Las que se mandarían, y lo que suele costar. */
export function estimarPreguntasEnIngles(
  curso: number,
  pedido: PeticionEnIngles,
): { readonly cuantas: number; readonly centimos: number } {
  const preguntas = elegir(curso, pedido);
  const cuantas = preguntas.length;
  if (cuantas === 0) return { cuantas, centimos: 0 };
  const entrada = tokensDe(contarCaracteres(peticionDePreguntasEnIngles(preguntas, pedido.sencillas ?? false)));
  return { cuantas, centimos: costeProbable("preguntas_en_ingles", entrada, 400 + 220 * cuantas) };
}

/** Escribe en inglés las preguntas que más salen de una asignatura. Lo que pasa de su nivel se guarda aparte. */
export async function pasarPreguntasAlIngles(curso: number, pedido: PeticionEnIngles): Promise<PasadasAlIngles> {
  exigirFuncionesEncendidas("preguntas_en_ingles");
  const asignatura = exigirAsignatura(pedido.asignaturaId);
  return pasesEnMarcha({ ...asignatura, titulo: asignatura.nombre }, async () => {
    const { sencillas = false } = pedido;
    const preguntas = elegir(curso, pedido);
    if (preguntas.length === 0) {
      throw new ErrorDeUso(
        sencillas
          ? "No hay preguntas apartadas por pasar de tu nivel."
          : "No quedan preguntas de esta asignatura sin versión en inglés.",
      );
    }
    exigirInteligencia();
    const techo = techoDeIngles(); // el que se pide es el que luego se comprueba, aunque mientras suba el nivel
    const respuesta = await insistir(() => llamarIa(peticionDePreguntasEnIngles(preguntas, sencillas)));
    exigirCursoAbierto(curso);
    return guardarLasQueVuelven(respuesta, preguntas, techo);
  });
}

/** Lo que ya está pagado y no ha dado una versión que se use se apunta, para no pagarlo otra vez antes que lo demás. */
function guardarLasQueVuelven(
  respuesta: RespuestaIa,
  preguntas: readonly PreguntaParaIngles[],
  techo: NivelMcer,
): PasadasAlIngles {
  const enUso = new Set<number>();
  try {
    exigirRespuestaEntera(respuesta);
    const { buenas, tiradas } = leerPreguntasEnIngles(respuesta.texto, preguntas);
    let porEncima = 0;
    for (const pregunta of buenas) {
      const { id } = pregunta.original;
      const salida = guardar(pregunta, techo);
      if (salida === "dentro") enUso.add(id);
      else if (salida === "por_encima") porEncima += 1;
      else tiradas.push({ id, motivo: "La pregunta cambió o se borró mientras se escribía." });
    }
    const { costeCentimos, degradado } = respuesta;
    return { pedidas: preguntas.length, dentro: enUso.size, porEncima, tiradas, costeCentimos, degradado };
  } finally {
    for (const { id } of preguntas) if (!enUso.has(id)) apuntarEnBalde(id);
  }
}

function guardar(version: PreguntaEnIngles, techo: NivelMcer): "dentro" | "por_encima" | "ya-es-otra" {
  const { original } = version;
  const enEspanol = [original.enunciado, ...original.opciones].join(" ");
  const valoracion = nivelDeLaPregunta(version, techo, {
    terminos: terminosPresentes(version.terminos, enEspanol),
    original: enEspanol,
  });
  if (!guardarVersionInglesa(original, version, valoracion)) return "ya-es-otra";
  return valoracion.dentro ? "dentro" : "por_encima";
}
