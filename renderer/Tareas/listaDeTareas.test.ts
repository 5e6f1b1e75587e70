import { contestar } from "../../pruebas/puenteDePrueba.ts";
import { expect, test } from "vitest";
import { type Tarea, tareas } from "../../bridge/contrato/tareas.ts";
import { crearListaDeTareas } from "./listaDeTareas.ts";

/** Un núcleo que guarda las tareas y las ordena por su fecha; sin ella, al final. */
function abrirCon(...titulos: string[]) {
  const guardadas = titulos.map(
    (titulo, i) => ({ id: i + 1, titulo, estado: "pendiente", vence_en: `2027-01-0${i + 1}` }) as Tarea,
  );
  const cambiar = (id: number, cambios: Partial<Tarea>) => void Object.assign(guardadas[id - 1]!, cambios);
  contestar(tareas.listar, (filtro) =>
    guardadas
      .filter(({ estado, vence_en }) => estado === "pendiente" && (filtro !== "hoy" || vence_en === "2027-01-01"))
      .toSorted((a, b) => a.vence_en!.localeCompare(b.vence_en!)),
  );
  contestar(tareas.resumen, () => ({ pendientes: 0, hoy: 0, vencidas: 0, hechasHoy: 0 }));
  contestar(tareas.obtener, (id) => guardadas[id - 1] ?? null);
  contestar(tareas.estado, (id, estado) => cambiar(id, { estado }));
  const lista = crearListaDeTareas();
  const seVen = () => lista.getState().tareas?.map(({ titulo }) => titulo);
  return { lista: lista.getState, seVen, cambiar, tarea: (id: number) => guardadas[id - 1]! };
}

test("la que se tacha sigue en su línea hasta que se mira otra cosa", async () => {
  const { lista, seVen, tarea } = abrirCon("a", "b", "c", "d");
  await lista().recargar();
  await lista().marcar(tarea(3));
  await lista().marcar(tarea(1));
  expect(seVen()).toEqual(["a", "b", "c", "d"]);
  expect(lista().tareas?.map(({ estado }) => estado)).toEqual(["hecha", "pendiente", "hecha", "pendiente"]);

  await lista().marcar(tarea(1)); // se destacha
  expect(tarea(1).estado).toBe("pendiente");
  await lista().filtrar("hoy");
  await lista().filtrar("pendientes");
  expect(seVen()).toEqual(["a", "b", "d"]);
});

test("la que se está cambiando no salta de sitio al ponerle fecha; descartarla sí la quita", async () => {
  const { lista, seVen, cambiar } = abrirCon("a", "b", "c");
  await lista().recargar();
  lista().abrir(3);
  cambiar(3, { vence_en: "2026-01-01" });
  await lista().recargar();
  expect(seVen()).toEqual(["a", "b", "c"]);
  cambiar(3, { estado: "descartada" });
  await lista().recargar();
  expect(seVen()).toEqual(["a", "b"]);
});

test("una respuesta que llega tarde no pisa a otra más nueva, y un fallo deja lo que se veía", async () => {
  const { lista, seVen } = abrirCon("a", "b");
  await Promise.all([lista().recargar(), lista().filtrar("hoy")]);
  expect(seVen()).toEqual(["a"]);
  contestar(tareas.listar, () => Promise.reject(new Error("El disco no contesta.")));
  await lista().recargar();
  expect([seVen(), lista().fallo]).toEqual([["a"], "El disco no contesta."]);
});
