import { contestar } from "../../../pruebas/puenteDePrueba.ts";
import { expect, test } from "vitest";
import { ajustes } from "../../../bridge/contrato/ajustes.ts";
import { leerWidgetsDeLaBarra } from "../../../comun/aspecto/widgetsDeLaBarra.ts";
import { AlmacenDeWidgets } from "./almacenDeWidgets.ts";

const { cargar, alternar, mover, soltar } = AlmacenDeWidgets.getState();
const puestos = () => AlmacenDeWidgets.getState().puestos.join(" ");

test("de lo guardado sólo se enseña lo que existe aquí, y una lista vacía se respeta", () => {
  expect(leerWidgetsDeLaBarra('["tareas","tareas","nada","musica"]', false)).toEqual(["tareas"]);
  expect(leerWidgetsDeLaBarra("[]", true)).toEqual([]);
  for (const roto of [undefined, "  ", "{", '{"a":1}']) {
    expect(leerWidgetsDeLaBarra(roto, true)).toEqual(["reloj", "musica"]);
  }
});

test("lo que no se pudo leer no se pisa, y lo que no se pudo guardar vuelve a como estaba", async () => {
  let guardado = '["reloj","examen","tareas"]';
  const fallar = () => {
    throw new Error("No se puede.");
  };
  contestar(ajustes.todos, fallar);
  contestar(ajustes.escribir, (_clave, valor) => void (guardado = String(valor)));
  await cargar();
  await alternar("repaso", true);
  expect([puestos(), guardado]).toEqual(["", '["reloj","examen","tareas"]']);

  contestar(ajustes.todos, () => ({ widgets_barra: guardado }));
  await alternar("repaso", true);
  expect(guardado).toBe('["reloj","examen","tareas","repaso"]');

  await mover("reloj", -1);
  await mover("tareas", -1);
  expect(puestos()).toBe("reloj tareas examen repaso");
  await soltar("reloj", 99);
  await soltar("repaso", 0);
  expect(puestos()).toBe("repaso tareas examen reloj");

  contestar(ajustes.escribir, fallar);
  const primera = alternar("tareas", false);
  contestar(ajustes.escribir, () => {});
  await Promise.all([primera, alternar("reloj", false)]);
  expect(puestos()).toBe("repaso examen");
  contestar(ajustes.escribir, fallar);
  await alternar("repaso", false);
  expect(puestos()).toBe("repaso examen");
});
