import { expect, test } from "vitest";
import { PLANO_DEL_PUENTE } from "../bridge/canales.ts";
import { crearApunte } from "../main/biblioteca/index.ts";
import { BUENA, cursoConBanco, preguntaDePrueba } from "./bancoDePrueba.ts";
import { nucleoDePrueba } from "./nucleoDePrueba.ts";

const orvela = nucleoDePrueba();

/** Las operaciones que sólo leen, por su nombre: así también se miran las que vengan después. */
const LECTURA = /:(listar|obtener|hoy|una|corto|buscar|resumen|correccion|ver|mirar|de-.+|lo-que-.+|ultima-.+)$/;
const ARGUMENTOS = [[], [1], [null], ["cuál"], [{}]];
const SOLO_TRAS_EL_EXAMEN = "La respuesta está en la página 7";

async function lecturasQueLaDicen(): Promise<string[]> {
  const dicen = new Set<string>();
  const puente = orvela as unknown as Record<string, Record<string, (...args: unknown[]) => Promise<unknown>>>;
  for (const [miembro, operacion, clase, canal] of PLANO_DEL_PUENTE) {
    if (miembro === null || clase !== "peticion" || !LECTURA.test(canal)) continue;
    for (const args of ARGUMENTOS) {
      const contestado = await puente[miembro]![operacion]!(...args).catch(() => null);
      if (JSON.stringify(contestado)?.includes(SOLO_TRAS_EL_EXAMEN)) dicen.add(canal);
    }
  }
  return [...dicen].toSorted();
}

test("con un examen a medias, nada de lo que se puede leer dice sus respuestas", async () => {
  const { curso, asignatura } = await cursoConBanco(orvela, [0]);
  const enlaces = { estudio_id: curso, asignatura_id: asignatura };
  const apunte_id = crearApunte({ ...enlaces, tipo: "resumen", titulo: "Resumen", contenido_md: "Texto" });
  preguntaDePrueba({ ...enlaces, apunte_id, explicacion: SOLO_TRAS_EL_EXAMEN });

  const peticion = { titulo: "Parcial", modo: "examen", temas: [], cuantas: 1 } as const;
  const fallado = await orvela.examenes.crear(peticion);
  const { respuesta_id: respuestaId, opciones } = (await orvela.examenes.empezar(fallado))[0]!;
  await orvela.examenes.responder({ respuestaId, respuesta: opciones[0] === BUENA ? "1" : "0" });
  await orvela.examenes.corregir(fallado);

  const aMedias = await orvela.examenes.crear(peticion);
  await orvela.examenes.empezar(aMedias);
  expect(await lecturasQueLaDicen()).toEqual([]);
  await orvela.examenes.abandonar(aMedias);
  expect(await lecturasQueLaDicen()).toEqual(
    expect.arrayContaining(["examenes:correccion", "preguntas:listar", "preguntas:obtener", "repaso:hoy"]),
  );
});
