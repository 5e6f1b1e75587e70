import { beforeEach, expect, test } from "vitest";
import type { CambiosDeHito, Hito } from "../../../bridge/contrato/rumbo.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { hoy } from "../../../comun/tiempo/fechas.ts";
import { ejecutar } from "../../datos/index.ts";

const orvela = nucleoDePrueba();
beforeEach(() => void ejecutar("DELETE FROM rumbos"));

const crear = (cambios: object = {}) =>
  orvela.rumbo.crear({ destino: "grado", meta: "Ser enfermera", ya_tiene: ["bachillerato"], ...cambios });
const paradas = async () => (await orvela.rumbo.ver())!.hitos;
const parada = async (nombre: string): Promise<Hito> => (await paradas()).find((una) => una.nombre === nombre)!;
const editar = async (nombre: string, cambios: Omit<CambiosDeHito, "id">) =>
  orvela.rumbo.hitoEditar({ id: (await parada(nombre)).id, ...cambios });

test("el recorrido empieza por lo que ya se tiene, y lo demás sale del mapa", async () => {
  await crear({ ya_tiene: ["eso", "certificado", "eso", "inventada"], resumen: " " });
  const { hitos, cuantoQueda, mesesQueQuedan, cursoAbierto, resumen } = (await orvela.rumbo.ver())!;
  expect(hitos.map(({ nombre, estado, hecho_en, orden }) => [orden, nombre, estado, hecho_en])).toEqual([
    [0, "ESO", "hecho", null],
    [1, "Certificado profesional", "hecho", null],
    [2, "Bachillerato", "en curso", null],
    [3, "EBAU", "pendiente", null],
    [4, "Grado universitario", "pendiente", null],
  ]);
  expect([mesesQueQuedan, cuantoQueda, cursoAbierto, resumen]).toEqual([75, "unos 6,5 años", null, null]);
  expect(hitos[3]!.que).toMatch(/por una plaza\. La duración es una estimación de preparación, no una norma\.$/);
  expect(hitos[4]!.que).not.toContain("estimación");
});

test("trazar otro deja el de antes guardado, y se puede volver a él", async () => {
  const primero = await crear();
  const segundo = await crear({ meta: "Ser veterinaria", destino: "grado-largo" });
  expect((await orvela.rumbo.anteriores()).map(({ id }) => id)).toEqual([primero]);
  const ajena = (await parada("EBAU")).id;
  await orvela.rumbo.activar(primero);
  expect(await orvela.rumbo.ver()).toMatchObject({ id: primero, meta: "Ser enfermera" });
  await expect(orvela.rumbo.hitoEditar({ id: ajena, meses: 4 })).rejects.toThrow("Esa parada no es de este recorrido.");

  await orvela.rumbo.borrar(segundo);
  await expect(orvela.rumbo.activar(segundo)).rejects.toThrow("Ese recorrido ya no está.");
  await expect(orvela.rumbo.borrar(segundo)).rejects.toThrow("Ese recorrido ya no está.");
  expect(await orvela.rumbo.ver()).toMatchObject({ id: primero }); // el fallo no deja sin ninguno
  for (const destino of ["astronauta", "acceso-25", "bachillerato"]) {
    await expect(crear({ destino })).rejects.toThrow(
      "Ese destino no está en el mapa, o no se llega desde donde estás.",
    );
  }
  expect(await orvela.rumbo.anteriores()).toEqual([]);
});

test("una parada hecha conserva el día de la primera vez, y lo pierde si deja de estarlo", async () => {
  await crear();
  await editar("EBAU", { estado: "hecho", nota: 7.5 });
  expect(await parada("EBAU")).toMatchObject({ estado: "hecho", hecho_en: hoy(), nota: 7.5 });
  ejecutar("UPDATE hitos SET hecho_en = '2026-06-05' WHERE nombre = 'EBAU'");
  await editar("EBAU", { estado: "hecho", meses: 4 });
  await editar("EBAU", { nota: null, nota_texto: "Apta" });
  expect(await parada("EBAU")).toMatchObject({ hecho_en: "2026-06-05", meses: 4, nota: null, nota_texto: "Apta" });
  await editar("EBAU", { estado: "pendiente" });
  expect(await parada("EBAU")).toMatchObject({ estado: "pendiente", hecho_en: null });
});

test("las paradas propias van al final, y sin recorrido no hay dónde ponerlas", async () => {
  await expect(orvela.rumbo.hitoAnadir({ etapa: "astronauta" })).rejects.toThrow("No hay ningún recorrido.");
  await crear();
  await expect(orvela.rumbo.hitoAnadir({ etapa: "astronauta" })).rejects.toThrow("Esa etapa no está en el mapa.");
  await orvela.rumbo.hitoAnadir({ etapa: "idioma-b2" });
  const propia = await orvela.rumbo.hitoAnadir({ nombre: "Un año fuera" });
  expect((await paradas()).slice(-2)).toMatchObject([
    { orden: 3, etapa: "idioma-b2", estado: "pendiente" },
    { orden: 4, nombre: "Un año fuera", meses: 12, etapa: null, fuente: null },
  ]);
  await orvela.rumbo.hitoBorrar(propia);
  expect(await paradas()).toHaveLength(4);
});

test("el curso abierto va con una sola parada, y la que se enlaza pasa a estar en curso", async () => {
  await crear();
  const otro = await orvela.estudios.crear({ nombre: "Otro", asignaturas: [] });
  const curso = await orvela.estudios.crear({ nombre: "Enfermería", asignaturas: [] });
  expect(await orvela.rumbo.ver()).toMatchObject({ cursoAbierto: { id: curso, nombre: "Enfermería" } });
  const enlazar = async (nombre: string, estudio_id: number | null) =>
    orvela.rumbo.hitoEnlazar({ id: (await parada(nombre)).id, estudio_id });

  await enlazar("EBAU", curso);
  await editar("Grado universitario", { estado: "descartado" });
  await enlazar("Grado universitario", curso);
  expect((await paradas()).map(({ estudio_id, estado }) => [estudio_id, estado])).toEqual([
    [null, "hecho"],
    [null, "en curso"],
    [curso, "en curso"],
  ]);
  await enlazar("Grado universitario", null);
  expect(await parada("Grado universitario")).toMatchObject({ estudio_id: null, estado: "en curso" });

  await expect(enlazar("EBAU", otro)).rejects.toThrow(
    "Sólo puedes enlazar una parada con el curso que tienes abierto.",
  );
  await orvela.ejemplo.ver(true);
  const ejemplo = (await orvela.estudios.activo())!.id;
  await expect(enlazar("EBAU", ejemplo)).rejects.toThrow("El curso de ejemplo no se puede enlazar con tu recorrido.");
  expect(await orvela.rumbo.ver()).toMatchObject({ cursoAbierto: null });
});
