import { beforeAll, beforeEach, expect, test } from "vitest";
import { cursoConBanco, preguntaDePrueba } from "../../../pruebas/bancoDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { consultarTodas, ejecutar, insertarFila } from "../../datos/index.ts";
import { apuntarErroresDeIngles, slugDeError } from "./erroresDeIngles.ts";
import { fallosRecientesDeIngles } from "./loQueSeResiste.ts";

const orvela = nucleoDePrueba();
const AHORA = new Date("2026-06-30T12:00:00Z");
let curso = 0;

beforeAll(async () => {
  ({ curso } = await cursoConBanco(orvela, []));
});
beforeEach(() => {
  ejecutar("DELETE FROM respuestas");
  ejecutar("DELETE FROM ingles_errores");
});

const EN_ESPANOL = "¿Qué late?";
const preguntaEnIngles = () =>
  preguntaDePrueba({ estudio_id: curso, enunciado: EN_ESPANOL, enunciado_en: "What beats?" });

/** Una práctica corregida ese día, con la pregunta fallada por el idioma o acertada. */
function contestada(
  pregunta_id: number,
  dia: string,
  como: "idioma" | "acierto" | "sin_comprobar",
  ingles = dia,
): void {
  const examen_id = insertarFila("examenes", {
    estudio_id: curso,
    asignatura_nombre: "Biología",
    titulo: "x",
    n_preguntas: 1,
    modo: "practica",
    estado: "corregido",
    terminado_en: `${dia} 10:00:00`,
  });
  insertarFila("respuestas", {
    examen_id,
    pregunta_id,
    idioma: "en",
    enunciado_snapshot: ingles,
    enunciado_es_snapshot: EN_ESPANOL,
    respuesta: "0",
    idioma_paso: como === "sin_comprobar" ? como : "en_espanol",
    fallo_idioma: Number(como === "idioma"),
    correcta: como === "acierto" ? 1 : null,
  });
}

const salen = () => fallosRecientesDeIngles(AHORA).enunciados;

test("una pregunta fallada por el idioma se enseña una vez, hasta acertarla dos veces más o dejar de preguntarse igual", () => {
  const [una, otra] = [preguntaEnIngles(), preguntaEnIngles()];
  contestada(una, "2026-06-01", "idioma", "Which beats?");
  contestada(una, "2026-06-03", "idioma", "What beats?");
  contestada(una, "2026-06-02", "acierto");
  contestada(otra, "2026-06-02", "idioma");
  contestada(preguntaEnIngles(), "2026-03-31", "idioma");
  expect(salen()).toMatchObject([
    { enunciado_en: "What beats?", enunciado_es: EN_ESPANOL, asignatura_nombre: "Biología", veces: 2 },
    { veces: 1 },
  ]);

  contestada(una, "2026-06-04", "acierto");
  contestada(una, "2026-06-05", "sin_comprobar");
  expect(salen()).toHaveLength(2);
  contestada(una, "2026-06-06", "acierto");
  expect(salen()).toMatchObject([{ enunciado_en: "2026-06-02" }]);
  ejecutar("UPDATE preguntas SET enunciado = '¿Qué es lo que late?' WHERE id = ?", otra);
  expect(salen()).toEqual([]);
});

test("los errores se juntan por su clase, con el primer porqué y el último ejemplo", () => {
  const error = {
    patron: "Preposición in/on/at",
    titulo: "Preposiciones",
    porque: "Con días, «on».",
    dijo: "in Monday",
  };
  const apuntados = apuntarErroresDeIngles(
    [
      { ...error, mejor: "on Monday" },
      { ...error, patron: "preposicion in on at", titulo: "Otra", dijo: "in May 3", mejor: "on May 3" },
      { ...error, dijo: " ", mejor: "on Monday" },
      { ...error, patron: "??", mejor: "on Monday" },
    ],
    "feynman",
  );
  expect([apuntados, slugDeError("a"), consultarTodas("SELECT correccion FROM ingles_errores_casos")]).toEqual([
    2,
    null,
    [{ correccion: "on Monday" }, { correccion: "on May 3" }],
  ]);
  expect(fallosRecientesDeIngles().errores).toMatchObject([
    { titulo: "Preposiciones", explicacion: "Con días, «on».", ejemplo_mal: "in May 3", veces: 2 },
  ]);
  expect(fallosRecientesDeIngles(new Date(Date.now() + 91 * 86_400_000)).errores).toEqual([]);
});
