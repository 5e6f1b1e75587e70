import { afterAll, beforeAll, expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { ahoraLocalIso } from "../../comun/tiempo/fechas.ts";
import { crearEvento } from "../agenda/index.ts";
import { insertarFila } from "../datos/index.ts";
import { mirarAvisos, pararAvisos } from "./recordatorios.ts";

const orvela = nucleoDePrueba();
let curso = 0;

beforeAll(async () => {
  curso = await orvela.estudios.crear({ nombre: "Curso", asignaturas: [] });
  await orvela.avisos.poner(true);
});
afterAll(pararAvisos);

const avisosDe = (cuando: string): string[] => {
  const dichos: string[] = [];
  mirarAvisos(new Date(cuando), (titulo, texto) => dichos.push(`${titulo}: ${texto}`));
  return dichos;
};
const evento = (titulo: string, inicio: string, resto = {}) =>
  crearEvento({ titulo, inicio, estudio_id: curso, ...resto });
const tarjeta = (vence: string) =>
  insertarFila("tarjetas", {
    estudio_id: curso,
    anverso: "a",
    reverso: "b",
    estado: "repaso",
    vence_en: new Date(vence).toISOString(),
  });

test("cada aviso sale una vez al día, en sus horas, y el de mañana habla de mañana", async () => {
  tarjeta("2026-05-11T08:00");
  evento("Examen", "2026-05-12", { todo_el_dia: true });
  expect(avisosDe("2026-05-11T08:59")).toEqual([]);
  expect(avisosDe("2026-05-11T09:00")).toEqual(["Hoy toca repaso: Tienes 1 tarjeta esperando."]);

  // Con la tapa cerrada entre un aviso y otro, al día siguiente se vuelve a empezar: el examen ya no es mañana.
  tarjeta("2026-05-12T08:00");
  expect(avisosDe("2026-05-12T09:05")).toEqual(["Hoy toca repaso: Tienes 2 tarjetas esperando."]);
  expect(avisosDe("2026-05-12T09:07")).toEqual([]);

  const dosDias = { fin: ahoraLocalIso(new Date("2026-05-14T18:00")) };
  evento("Viaje", ahoraLocalIso(new Date("2026-05-13T18:00")), dosDias);
  expect(avisosDe("2026-05-12T21:59")).toEqual([]);
  expect(avisosDe("2026-05-13T10:00")).toEqual(["Hoy toca repaso: Tienes 2 tarjetas esperando."]);
  evento("Clase", ahoraLocalIso(new Date("2026-05-14T10:00")));
  expect(avisosDe("2026-05-13T21:59")).toEqual(["Mañana: Clase"]);
  evento("Tutoría", ahoraLocalIso(new Date("2026-05-15T12:00")));
  evento("Entrega", ahoraLocalIso(new Date("2026-05-15T10:00")));
  expect(avisosDe("2026-05-14T22:00")).toEqual([]);
  expect(avisosDe("2026-05-14T12:00")).toHaveLength(1);
  expect(avisosDe("2026-05-14T12:02")).toEqual(["Mañana tienes 2 cosas: Empieza con: Entrega"]);
  expect(avisosDe("2026-05-14T12:30")).toEqual([]);

  await orvela.avisos.poner(false);
  expect(await orvela.avisos.estado()).toEqual({ encendidos: false });
  expect(avisosDe("2026-05-15T12:00")).toEqual([]);
});

test("un día que empieza sin tarjetas no avisa de las que venzan más tarde", async () => {
  await orvela.avisos.poner(true);
  const otro = await orvela.estudios.crear({ nombre: "Otro", asignaturas: [] });
  await orvela.estudios.activar(otro);
  expect(avisosDe("2026-05-16T10:00")).toEqual([]);
  await orvela.estudios.activar(curso);
  expect(avisosDe("2026-05-16T16:00")).toEqual([]);
});

test("quien sólo prepara la prueba de acceso, sin curso, también se entera de lo que toca repasar", async () => {
  for (const { id } of await orvela.estudios.listar()) await orvela.estudios.cerrar(id);
  expect(avisosDe("2030-05-16T10:00")).toEqual([]);
  await orvela.materias.interruptor("estadistica", true);
  const respuesta = { materia: "estadistica", pregunta: "2026-PR1-6a", respuesta: "No lo sé" } as const;
  const { respuestaId } = await orvela.materias.corregir(respuesta);
  await orvela.materias.puntuar({ respuestaId, puntos: 0 });
  expect(avisosDe("2030-05-17T10:00")).toEqual(["Hoy toca repaso: Tienes 1 tarjeta esperando."]);
});
