import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { arrancarCola, encolarTrabajo, pararCola } from "../../biblioteca/index.ts";
import { ponerCursoActivo } from "../../cursos/index.ts";
import { consultarTodas, consultarUna, ejecutar, obtenerBase } from "../../datos/index.ts";
import { OFICIOS } from "../../oficios.ts";
import { encolarSiHayAsignaturasNuevas } from "./encolarClasificacion.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
vi.spyOn(console, "log").mockImplementation(() => {});

beforeEach(() => {
  obtenerBase().exec(`
    DELETE FROM trabajos; DELETE FROM gasto_ia; DELETE FROM fuentes; DELETE FROM estudios;
    INSERT INTO estudios (id, nombre) VALUES (1, 'Segundo');
    INSERT INTO asignaturas (id, estudio_id, nombre, archivada)
    VALUES (1, 1, 'Biología', 0), (2, 1, 'Química', 0), (3, 1, 'Latín', 1);
    INSERT INTO temas (id, asignatura_id, titulo) VALUES (10, 1, 'La célula'), (20, 2, 'El átomo');
    INSERT INTO horario (estudio_id, asignatura_id, dia, desde, hasta)
    VALUES (1, 1, 2, '10:00', '11:00'), (1, 1, 3, '10:00', '11:00'), (1, 2, 3, '10:30', '11:30'), (1, 3, 4, '10:00', '11:00');
  `);
  ponerCursoActivo(1);
  arrancarCola(OFICIOS);
});
afterAll(pararCola);

/** 2026-03-02 es lunes. */
async function colocar(
  fecha: string | null,
  texto = "La mitosis reparte los cromosomas entre dos células.",
  tipo = "pdf",
) {
  const { id } = ejecutar(
    `INSERT INTO fuentes (estudio_id, tipo, origen, estado, texto_bruto, fecha_material)
     VALUES (1, ?, 'arrastrar', 'lista', ?, ?)`,
    tipo,
    texto,
    fecha,
  );
  encolarTrabajo("clasificar_fuente", { fuente_id: id });
  arrancarCola(OFICIOS);
  await expect.poll(() => consultarUna("SELECT estado FROM trabajos")).toEqual({ estado: "hecho" });
  ejecutar("DELETE FROM trabajos");
  const { asignatura_id, tema_id, clasificacion_motivo } = (await orvela.fuentes.obtener(id))!;
  return [asignatura_id, tema_id, clasificacion_motivo];
}

const dice = (clasificacion: object) => ia.contesta(JSON.stringify({ motivo: "Habla de células.", ...clasificacion }));

async function soltar(nombre: string, texto: string): Promise<void> {
  const ruta = join(orvela.carpeta, nombre);
  writeFileSync(ruta, texto);
  await orvela.fuentes.soltar([orvela.pagina.testigoDe(ruta)], null);
}

test("lo que se acaba de soltar se lee y se coloca solo", async () => {
  let mientras: unknown;
  ia.contesta(async () => {
    mientras = await orvela.trabajos.cola();
    return JSON.stringify({ asignatura_id: 1, tema_id: 10, confianza: 0.9, motivo: "Habla de células." });
  });
  await soltar("clase.txt", "La mitosis reparte los cromosomas entre dos células.");
  await expect.poll(() => orvela.fuentes.listar(1)).toMatchObject([{ tema_id: 10 }]);
  expect(mientras).toMatchObject([{ titulo: "clase", estado: "corriendo", paso: "clasificacion" }]);
});

test("con una clave que no vale el material se queda como estaba, y su ficha dice por qué", async () => {
  ia.contesta({ status: 401, error: { message: "invalid x-api-key", type: "authentication_error" } });
  await soltar("otra.txt", "La meiosis reparte los cromosomas entre cuatro células.");
  const ficha = async () => {
    const [fuente] = await orvela.fuentes.listar(1);
    return fuente && orvela.fuentes.obtener(fuente.id);
  };
  const sinColocar = { asignatura_id: null, clasificacion_confianza: null };
  await expect
    .poll(ficha)
    .toMatchObject({ ...sinColocar, fallo_al_colocar: "Tu clave de Anthropic no vale. Revísala en Ajustes." });
});

test("si se sabe la hora decide el horario, y no se llama a nadie", async () => {
  expect(await colocar("2026-03-03T10:05")).toEqual([
    1,
    null,
    "Por tu horario, no por un modelo. Los martes a las 10:05 tienes Biología (10:00–11:00).",
  ]);
  expect(await colocar("2026-03-05T10:05")).toEqual([null, null, expect.stringContaining("ya no está en este curso")]);
  expect(ia.peticiones).toEqual([]);
});

test("si no, lo lee un modelo, que sólo elige entre lo que se le ofrece y nunca a ojo", async () => {
  const noHayClase = "Tu horario no tiene clase los lunes, así que no dice de qué asignatura es esto.";
  const casos = [
    [{ asignatura_id: 1, tema_id: 10, confianza: 0.7 }, [1, 10, "Habla de células."]],
    [{ asignatura_id: 1, tema_id: 20, confianza: 1.4 }, [1, null, "Habla de células."]],
    [{ asignatura_id: 1, tema_id: 10, confianza: 0.69 }, [null, null, `${noHayClase} Habla de células.`]],
    [{ asignatura_id: 1, confianza: "mucha" }, [null, null, `${noHayClase} Habla de células.`]],
    [{ asignatura_id: 3, confianza: 1 }, [null, null, `${noHayClase} Habla de células.`]],
  ] as const;
  for (const [dicho, sitio] of casos) {
    dice(dicho);
    expect(await colocar("2026-03-02")).toEqual(sitio);
  }
  expect(consultarTodas("SELECT DISTINCT funcion, automatico_dia IS NOT NULL AS sola FROM gasto_ia")).toEqual([
    { funcion: "clasificar_fuente", sola: 1 },
  ]);

  // A esa hora hay dos clases: se le ofrecen sólo ésas.
  ejecutar("INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (4, 1, 'Historia')");
  dice({ asignatura_id: 4, confianza: 1 });
  expect(await colocar("2026-03-04T10:40")).toMatchObject([null, null, expect.stringContaining("Biología y Química")]);
  expect(ia.peticiones.at(-1)!.texto).toContain("- Asignatura 2: Química\n    · Tema 20: El átomo");
  expect(ia.peticiones.at(-1)!.texto).not.toContain("Historia");
  expect(await colocar("2026-03-02", "Corto")).toMatchObject([
    null,
    null,
    expect.stringContaining("casi no tiene texto"),
  ]);
});

test("sin nadie que lo lea se dice qué falta, y de una grabación basta con saber el día", async () => {
  await orvela.ia.ponerSoloLocal(true);
  expect(await colocar("2026-03-03")).toMatchObject([
    null,
    null,
    expect.stringContaining("falta la clave o está puesto"),
  ]);
  expect(await colocar("2026-03-03", "Hoy vemos la célula.", "audio")).toMatchObject([1, null, expect.any(String)]);
  // En cuanto se puede, se coloca lo que esperaba.
  dice({ asignatura_id: 2, confianza: 1 });
  await orvela.ia.ponerSoloLocal(false);
  await expect.poll(() => orvela.fuentes.listar(1, { sinClasificar: true })).toEqual([]);
  await expect.poll(() => consultarUna("SELECT estado FROM trabajos")).toEqual({ estado: "hecho" });
  ejecutar("DELETE FROM trabajos");
  await orvela.ia.ponerApagada({ funcion: "clasificar_fuente", apagada: true });
  expect(await colocar("2026-03-02")).toMatchObject([null, null, expect.stringContaining("está apagada en Ajustes")]);
  dice({ asignatura_id: 2, confianza: 1 });
  await orvela.ia.ponerApagada({ funcion: "clasificar_fuente", apagada: false });
  await expect.poll(() => orvela.fuentes.listar(1, { sinClasificar: true })).toEqual([]);
});

test("lo que el estudiante coloca mientras tanto se queda donde lo ha puesto", async () => {
  ia.contesta(async () => {
    ejecutar("UPDATE fuentes SET asignatura_id = 2, clasificada_por = 'a_mano'");
    return JSON.stringify({ asignatura_id: 1, confianza: 1, motivo: "x" });
  });
  expect(await colocar("2026-03-02")).toMatchObject([2, null, "x"]);
});

test("lo que se borra, se archiva o se cierra mientras se lee ya no es sitio para el material", async () => {
  const yaNoEsta = expect.stringContaining("ya no está en este curso") as string;
  const casos = [
    [{ asignatura_id: 1, tema_id: 10 }, "DELETE FROM temas WHERE id = 10", [1, null, "x"]],
    [{ asignatura_id: 1 }, "UPDATE asignaturas SET archivada = 1 WHERE id = 1", [null, null, yaNoEsta]],
    [{ asignatura_id: 2 }, "DELETE FROM asignaturas WHERE id = 2", [null, null, yaNoEsta]],
    [{ asignatura_id: 4 }, "UPDATE estudios SET cerrado_en = '2026-06-30'", [null, null, null]],
  ] as const;
  ejecutar("INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (4, 1, 'Historia')");
  for (const [dicho, mientras, sitio] of casos) {
    ia.contesta(async () => {
      ejecutar(mientras);
      return JSON.stringify({ ...dicho, confianza: 1, motivo: "x" });
    });
    expect(await colocar("2026-03-02")).toEqual(sitio);
  }
});

const pendientes = () =>
  consultarTodas("SELECT estado, intentos, no_antes_de > datetime('now') AS espera FROM trabajos ORDER BY id");

test("soltar más ficheros de los que el proveedor admite por minuto sólo los hace esperar, los que sean", async () => {
  const limite = { status: 429, error: { message: "Rate limited" }, retryAfter: 2 };
  ia.contesta(limite);
  const sitio = { asignatura_id: 1, confianza: 0.9, motivo: "Habla de células." };
  for (let i = 0; i < 3; i += 1) {
    dice(sitio);
    const { id } = ejecutar(
      `INSERT INTO fuentes (estudio_id, tipo, origen, estado, texto_bruto) VALUES (1, 'pdf', 'arrastrar', 'lista', ?)`,
      "La mitosis reparte los cromosomas entre dos células.",
    );
    encolarTrabajo("clasificar_fuente", { fuente_id: id });
  }
  arrancarCola(OFICIOS);
  const esperando = { estado: "pendiente", intentos: 0, espera: 1 };
  await expect.poll(pendientes).toEqual([esperando, esperando, esperando]);
  expect(ia.peticiones).toHaveLength(1);
  await expect.poll(() => orvela.fuentes.listar(1, { sinClasificar: true }), { timeout: 10_000 }).toEqual([]);
});

test("lo que se soltó antes de crear las asignaturas se coloca solo cuando ya están todas", async () => {
  ejecutar("DELETE FROM asignaturas");
  expect(await colocar(null)).toEqual([null, null, expect.stringContaining("En cuanto las crees, ORVELA mira")]);
  expect(encolarSiHayAsignaturasNuevas()).toBe(0);
  ejecutar("INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (1, 1, 'Biología')");
  expect(encolarSiHayAsignaturasNuevas()).toBe(0); // puede estar todavía creándolas
  ejecutar("INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (2, 1, 'Química')");
  expect([encolarSiHayAsignaturasNuevas(), encolarSiHayAsignaturasNuevas()]).toEqual([0, 1]);
  dice({ asignatura_id: 2, confianza: 1 });
  arrancarCola(OFICIOS);
  await expect.poll(() => orvela.fuentes.listar(1)).toMatchObject([{ asignatura_id: 2 }]);
  expect(encolarSiHayAsignaturasNuevas()).toBe(0);
});
