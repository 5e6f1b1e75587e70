import { beforeEach, expect, test, vi } from "vitest";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { contenidoDeTema, crearApunte } from "../../biblioteca/index.ts";
import { ponerCursoActivo } from "../../cursos/index.ts";
import { ejecutar, obtenerBase } from "../../datos/index.ts";
import { INSTRUCCIONES_DE_LA_LECTURA } from "./instrucciones.ts";
import { terminosEnNegrita } from "./terminosEnNegrita.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
vi.spyOn(console, "error").mockImplementation(() => {});

const ESPANOL = `## La membrana\n${"La membrana separa la célula de lo que hay fuera. ".repeat(6)}`;
const INGLES = `## Membrane\n${"The **membrane** is the wall of the cell. It is thin. ".repeat(6)}`;

let apunte: number;
beforeEach(() => {
  obtenerBase().exec(`
    DELETE FROM apuntes; DELETE FROM fuentes; DELETE FROM estudios;
    INSERT INTO estudios (id, nombre) VALUES (1, 'Segundo');
    INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (1, 1, 'Biología');
    INSERT INTO temas (id, asignatura_id, titulo) VALUES (1, 1, 'La célula');
    INSERT INTO fuentes (id, estudio_id, asignatura_id, tema_id, tipo, origen, estado, texto_bruto)
      VALUES (1, 1, 1, 1, 'texto', 'arrastrar', 'lista', 'La membrana separa la célula de lo que hay fuera.');
  `);
  ponerCursoActivo(1);
  apunte = crear(ESPANOL);
});

const crear = (contenido_md: string, titulo = "La membrana") =>
  crearApunte({
    fuente_id: 1,
    estudio_id: 1,
    asignatura_id: 1,
    tema_id: 1,
    tipo: "resumen",
    titulo,
    contenido_md,
  });
const titulos = async () => (await orvela.apuntes.deFuente(1)).map(({ titulo }) => titulo);

test("un apunte leído en inglés va al lado del suyo, y rehacer los apuntes no se lo lleva", async () => {
  ia.contesta(`\`\`\`markdown\n${INGLES}\n\`\`\``);
  const lectura = await orvela.ingles.lectura(apunte);
  expect(lectura).toMatchObject({ nivel: "B2", terminos: ["membrane"], revision: { dentro: true, motivos: [] } });
  expect(ia.peticiones[0]!.texto).toContain("SU NIVEL: B1. Escribe a B2 como máximo.\n\nASIGNATURA: Biología");
  expect(await orvela.apuntes.obtener(lectura.apunteId)).toMatchObject({
    titulo: "La membrana · English",
    contenido_md: INGLES.trim(),
    idioma: "en",
    apunte_gemelo_id: apunte,
    fuente_id: 1,
    tema_id: 1,
    nivel_mcer: "B2",
  });
  // A quien explica el tema no se le pide lo mismo en los dos idiomas.
  expect(contenidoDeTema(1).map(({ titulo }) => titulo)).toEqual(["La membrana"]);

  ia.contesta(JSON.stringify({ titulo: "La membrana, otra vez", apuntes_md: ESPANOL }));
  expect(await orvela.apuntes.hacer(1)).toMatchObject({ respetaLosTuyos: false });
  expect(await titulos()).toEqual(["La membrana, otra vez", "La membrana · English"]);
  expect(contenidoDeTema(1).map(({ titulo }) => titulo)).toEqual(["La membrana, otra vez"]);

  for (const { id, idioma } of await orvela.apuntes.deFuente(1)) if (idioma === "es") await orvela.apuntes.eliminar(id);
  ejecutar("DELETE FROM apuntes WHERE idioma = 'es'");
  expect(contenidoDeTema(1).map(({ titulo }) => titulo)).toEqual(["La membrana · English"]);
});

test("un título largo se acorta, para que el apunte se pueda guardar otra vez", async () => {
  ia.contesta(INGLES);
  const { apunteId } = await orvela.ingles.lectura(crear(ESPANOL, "La membrana ".repeat(12).slice(0, 140)));
  const { titulo } = (await orvela.apuntes.obtener(apunteId))!;
  expect(titulo).toMatch(/^La membrana .* · English$/);
  await orvela.apuntes.guardar(apunteId, { titulo });
});

test("lo que no se puede reescribir se rechaza sin pagar nada", async () => {
  ia.contesta(INGLES);
  const { apunteId: yaEnIngles } = await orvela.ingles.lectura(apunte);
  const casos = [
    [yaEnIngles, "Este apunte ya está en inglés."],
    [crear("x".repeat(199)), "demasiado corto para reescribirlo en inglés"],
    [crear("x".repeat(40_001)), "demasiado largo para reescribirlo entero"],
    [9999, "Ese apunte ya no está."],
  ] as const;
  for (const [id, frase] of casos) await expect(orvela.ingles.lectura(id)).rejects.toThrow(frase);
  expect(ia.peticiones).toHaveLength(1);
});

test("una respuesta cortada, vacía o en español no se guarda, ni la de un apunte que ya no está", async () => {
  const casos = [
    [{ content: INGLES, finishReason: "length" }, "ha salido cortada"],
    ["Sorry, I can't help with that.", "La reescritura ha salido vacía."],
    [ESPANOL, "La reescritura no ha vuelto en inglés"],
  ] as const;
  for (const [respuesta, frase] of casos) {
    ia.contesta(respuesta);
    await expect(orvela.ingles.lectura(apunte)).rejects.toThrow(frase);
  }
  ia.contesta(async () => {
    await expect(orvela.ingles.lectura(apunte)).rejects.toThrow("Este apunte ya se está pasando al inglés.");
    await orvela.apuntes.eliminar(apunte);
    return INGLES;
  });
  await expect(orvela.ingles.lectura(apunte)).rejects.toThrow("El apunte se ha borrado mientras se pasaba al inglés.");
  const otro = crear(ESPANOL, "Otro");
  ia.contesta(() => {
    ejecutar("UPDATE estudios SET cerrado_en = '2026-01-01'");
    return Promise.resolve(INGLES);
  });
  await expect(orvela.ingles.lectura(otro)).rejects.toThrow("El curso se ha cerrado mientras se pasaba al inglés.");
  expect(await titulos()).toEqual(["Otro"]);
});

test("los términos son las negritas cortas, cada una una vez", () => {
  const larga = "a".repeat(70);
  const casos: [texto: string, terminos: string[]][] = [
    ["The **Cell** and the **cell wall**; the **CELL**.", ["cell", "cell wall"]],
    [`**${larga}** and then the **nucleus**`, ["nucleus"]],
    ["**one two three four five** **x** ** ** **a\nb**", []],
    [Array.from({ length: 41 }, (_, i) => `**term${i}**`).join(" "), Array.from({ length: 40 }, (_, i) => `term${i}`)],
  ];
  for (const [texto, terminos] of casos) expect(terminosEnNegrita(texto)).toEqual(terminos);
  expect(terminosEnNegrita(INSTRUCCIONES_DE_LA_LECTURA)).toContain("parent cell");
});
