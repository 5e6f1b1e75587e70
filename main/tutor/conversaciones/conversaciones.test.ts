import { beforeAll, expect, test } from "vitest";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { crearApunte, crearFuente } from "../../biblioteca/index.ts";
import { consultarUna, ejecutar, escribirAjuste, insertarFila } from "../../datos/index.ts";
import { leerCitas } from "./mensajes.ts";

const orvela = nucleoDePrueba();

const crear = async (nombre: string) => {
  const curso = await orvela.estudios.crear({ nombre, asignaturas: [{ nombre: "Biología", temario: [] }] });
  return { curso, asignatura: (await orvela.asignaturas.listar(curso))[0]!.id };
};
const cursoDe = (id: number) =>
  consultarUna<{ estudio_id: number | null }>("SELECT estudio_id FROM conversaciones WHERE id = ?", id)!.estudio_id;
const listadas = async (...filtro: Parameters<typeof orvela.orvela.conversaciones>) =>
  (await orvela.orvela.conversaciones(...filtro)).map(({ id }) => id);

let uno: Awaited<ReturnType<typeof crear>>;
let dos: Awaited<ReturnType<typeof crear>>;
let movil: number;
beforeAll(async () => {
  movil = insertarFila("conversaciones", { titulo: "Desde el teléfono" });
  escribirAjuste("telegram.conversacion", String(movil));
  await listadas(); // sin ningún curso todavía no se reparte nada
  uno = await crear("Uno");
});

test("las de antes de que hubiera cursos toman el suyo una vez, y la del móvil nunca tiene", async () => {
  const vieja = insertarFila("conversaciones", { titulo: null });
  ejecutar("UPDATE conversaciones SET estudio_id = ? WHERE id = ?", uno.curso, movil);
  expect(await listadas()).toEqual([vieja, movil]);
  expect([cursoDe(vieja), cursoDe(movil)]).toEqual([uno.curso, null]);
  const tardia = insertarFila("conversaciones", { titulo: null });
  await listadas();
  expect(cursoDe(tardia)).toBeNull();
  ejecutar("DELETE FROM conversaciones WHERE id <> ?", movil);
});

test("cada curso ve las suyas y las que no son de ninguno, y se filtran por asignatura", async () => {
  const deUno = await orvela.orvela.nueva(uno.asignatura);
  dos = await crear("Dos");
  const deDos = await orvela.orvela.nueva();
  expect(await listadas()).toEqual([deDos, movil]);
  expect(await listadas("ninguna")).toEqual([deDos, movil]);
  expect(await listadas(dos.asignatura)).toEqual([]);
  await expect(listadas("x" as never)).rejects.toThrow("Asignatura inválido");

  await orvela.orvela.asignar(deDos, dos.asignatura);
  expect(await listadas(dos.asignatura)).toEqual([deDos]);
  const ajena = "Esa asignatura no es del curso de esta conversación.";
  await expect(orvela.orvela.asignar(deDos, uno.asignatura)).rejects.toThrow(ajena);
  await expect(orvela.orvela.asignar(deUno, dos.asignatura)).rejects.toThrow(ajena);
  await expect(orvela.orvela.asignar(movil, null)).rejects.toThrow("La conversación del móvil es una para todo");
  await expect(orvela.orvela.asignar(999, null)).rejects.toThrow("Esa conversación ya no está.");
});

test("unas citas guardadas que no se entienden son ninguna", () => {
  const cita = { tipo: "apunte", id: 3, fuenteId: null, titulo: "" };
  const casos: [string | null, unknown[]][] = [
    [null, []],
    ["{}", []],
    ["[roto", []],
    ['[{"tipo":"apunte","id":3,"fuenteId":"1"},{"tipo":"pregunta","id":1},{"tipo":"fuente","id":12.5},null,7]', [cita]],
  ];
  for (const [guardado, citas] of casos) expect(leerCitas(guardado)).toEqual(citas);
});

test("una cita lleva a su frase o dice por qué no se puede", async () => {
  const curso = (await orvela.estudios.activo())!.id;
  const fuente = crearFuente({ estudio_id: curso, tipo: "texto", origen: "manual", titulo: "Clase" });
  const contenido_md = "## La célula\n\nTiene membrana.\n\nEl núcleo guarda el ADN.";
  const apunte = crearApunte({
    estudio_id: curso,
    fuente_id: fuente,
    tipo: "resumen",
    titulo: "La célula",
    contenido_md,
  });
  const aqui = { fuenteId: fuente, apunteId: apunte };
  expect(await orvela.orvela.cita("apunte", apunte, "El ADN está en el núcleo")).toEqual({
    ...aqui,
    frase: "El núcleo guarda el ADN.",
  });
  expect(await orvela.orvela.cita("apunte", apunte)).toEqual({ ...aqui, frase: null });
  const rehecho = crearApunte({
    estudio_id: curso,
    fuente_id: fuente,
    tipo: "resumen",
    titulo: "Otra vez",
    contenido_md: "En el núcleo está el ADN.",
    anterior_id: apunte,
  });
  expect(await orvela.orvela.cita("apunte", apunte, "El ADN está en el núcleo")).toEqual({
    fuenteId: fuente,
    apunteId: rehecho,
    frase: "En el núcleo está el ADN.",
  });
  expect(await orvela.orvela.cita("apunte", 99)).toEqual({ motivo: expect.stringContaining("Ese apunte ya no está") });
  expect(await orvela.orvela.cita("fuente", 99)).toEqual({
    motivo: expect.stringContaining("Ese material ya no está"),
  });
  await expect(orvela.orvela.cita("tema" as never, 1)).rejects.toThrow(
    "Esa cita no es de un apunte ni de un material.",
  );
});
