import { beforeAll, expect, test, vi } from "vitest";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { crearApunte } from "../../biblioteca/index.ts";
import { ejecutar, obtenerBase } from "../../datos/index.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
vi.spyOn(console, "error").mockImplementation(() => {});

let apunte: number;
beforeAll(() => {
  obtenerBase().exec(`
    INSERT INTO estudios (id, nombre) VALUES (1, 'Segundo');
    INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (1, 1, 'Física');
    INSERT INTO fuentes (id, estudio_id, tipo, origen) VALUES (1, 1, 'pdf', 'arrastrar');
  `);
  const deTodo = { fuente_id: 1, estudio_id: 1, asignatura_id: 1 };
  apunte = crearApunte({ ...deTodo, tipo: "resumen", titulo: "Movimiento", contenido_md: "Todo se mueve." });
});

const contesta = (esquema: object) => ia.contesta(JSON.stringify({ titulo: "Movimiento", ...esquema }));

test("un esquema sustituye al de antes, y su tabla va aparte porque dentro no dejaría dibujarlo", async () => {
  contesta({
    formato: "markmap",
    contenido: "```markdown\n# Movimiento\n## Uniforme\n| a | b |\n|---|---|\n| 1 | 2 |\n```",
    formulas_md: "$v$",
  });
  const { id } = await orvela.apuntes.esquema(apunte);
  expect(ia.peticiones[0]!.texto).toContain("<material>\nTodo se mueve.\n</material>\n\nHaz ahora el esquema");
  expect(await orvela.apuntes.obtener(id)).toMatchObject({
    tipo: "esquema",
    formato: "markmap",
    contenido_md: "# Movimiento\n## Uniforme",
    apunte_origen_id: apunte,
  });

  contesta({ formato: "mermaid", contenido: "timeline\n  1931 : República", tabla_md: null });
  const otro = await orvela.apuntes.esquema(apunte);
  const lista = await orvela.apuntes.deFuente(1);
  // Sin tabla nueva, la hoja de antes sigue valiendo.
  expect(lista.map(({ titulo, version }) => `${titulo} ${version}`).toSorted()).toEqual([
    "Movimiento 1",
    "Movimiento 2",
    "Movimiento · tablas y fórmulas 1",
  ]);
  const hoja = lista.find(({ tipo }) => tipo === "formulario")!;
  expect((await orvela.apuntes.obtener(hoja.id))!.contenido_md).toBe(
    "## Tabla\n\n| a | b |\n|---|---|\n| 1 | 2 |\n\n## Fórmulas\n\n$v$",
  );
  expect(await orvela.apuntes.obtener(otro.id)).toMatchObject({ formato: "mermaid", apunte_anterior_id: id });

  // También el de unos apuntes rehechos.
  const rehecho = crearApunte({ fuente_id: 1, tipo: "resumen", titulo: "x", contenido_md: "x", anterior_id: apunte });
  contesta({ formato: "mermaid", contenido: "timeline\n  1936 : Guerra" });
  const { id: ultimo } = await orvela.apuntes.esquema(rehecho);
  expect(await orvela.apuntes.obtener(ultimo)).toMatchObject({ apunte_anterior_id: otro.id });
});

test("si la hoja no se puede guardar, el esquema de antes sigue en su sitio", async () => {
  const antes = await orvela.apuntes.deFuente(1);
  obtenerBase().exec(`CREATE TEMP TRIGGER sin_hoja BEFORE INSERT ON apuntes WHEN NEW.tipo = 'formulario'
    BEGIN SELECT RAISE(ABORT, 'disco lleno'); END`);
  contesta({ formato: "markmap", contenido: "# Otro", formulas_md: "$a$" });
  await expect(orvela.apuntes.esquema(apunte)).rejects.toThrow("Algo ha fallado por dentro");
  obtenerBase().exec("DROP TRIGGER sin_hoja");
  expect(await orvela.apuntes.deFuente(1)).toEqual(antes);
});

test("sin dibujo, o sin el apunte del que salía, no se guarda nada", async () => {
  const antes = await orvela.apuntes.deFuente(1);
  contesta({ formato: "markmap", contenido: "| a |\n|---|" });
  await expect(orvela.apuntes.esquema(apunte)).rejects.toThrow("La inteligencia no ha devuelto ningún esquema.");
  expect(await orvela.apuntes.deFuente(1)).toEqual(antes);

  ia.contesta(async () => {
    await expect(orvela.apuntes.esquema(apunte)).rejects.toThrow("Ya se está dibujando el esquema de este apunte.");
    ejecutar("DELETE FROM apuntes WHERE id = ?", apunte);
    return JSON.stringify({ contenido: "# Tarde" });
  });
  await expect(orvela.apuntes.esquema(apunte)).rejects.toThrow(
    "El apunte se ha borrado mientras se dibujaba el esquema. No se ha guardado nada.",
  );
  expect((await orvela.apuntes.deFuente(1)).map(({ titulo }) => titulo)).not.toContain("Tarde");
});
