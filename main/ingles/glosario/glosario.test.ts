import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { borrarClave, guardarClave } from "../../ia/claves.ts";
import { crearApunte, DATOS_DE_APUNTE_VACIOS } from "../../biblioteca/index.ts";
import { ejecutar } from "../../datos/index.ts";
import { CLAVES_DE_PRUEBA } from "../../../pruebas/servidorDeIa.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
vi.spyOn(console, "error").mockImplementation(() => {});

let curso: number;
let biologia: number;
beforeAll(async () => {
  curso = await orvela.estudios.crear({ nombre: "1.º", asignaturas: [{ nombre: "Biología" }, { nombre: "Historia" }] });
  biologia = (await orvela.asignaturas.listar(curso)).find(({ nombre }) => nombre === "Biología")!.id;
});
beforeEach(() => {
  for (const tabla of ["tarjetas", "vocabulario", "apuntes"]) ejecutar(`DELETE FROM ${tabla}`);
});

function apunteCon(titulo: string, terminos: Readonly<Record<string, string>>, asignatura_id = biologia): number {
  const glosario = Object.entries(terminos).map(([termino, definicion]) => ({ termino, definicion }));
  const datos = { ...DATOS_DE_APUNTE_VACIOS, glosario };
  return crearApunte({ tipo: "resumen", titulo, contenido_md: "…", asignatura_id, estudio_id: curso, datos });
}

const traducido = (termino_en: string, termino_es: string, nota_uso: string | null = null) =>
  JSON.stringify({ termino_en, termino_es, nota_uso });

test("cada término sale una vez, con lo que sepan de él los apuntes y las palabras guardadas", async () => {
  apunteCon("Viejo", { "célula  madre": "La de antes", Ósmosis: "Paso de agua" });
  const nuevo = apunteCon("Nuevo", { "Célula madre": "Da lugar a otras", ósmosis: "", " ": "nada" });
  apunteCon("De Historia", { Feudo: "Tierra" }, (await orvela.asignaturas.listar(curso))[1]!.id);
  const celula = { termino_en: "stem cell", termino_es: "célula madre", tipo: "tecnico" } as const;
  await orvela.vocabulario.guardar({ ...celula, asignatura_id: biologia });
  await orvela.vocabulario.guardar({ ...celula, termino_en: "mother cell", asignatura_id: biologia });

  const { terminos, sinIngles } = await orvela.glosario.listar(biologia);
  expect(sinIngles).toBe(1);
  expect(terminos).toMatchObject([
    { termino_en: "stem cell", definicion: "Da lugar a otras", apunte_id: nuevo, apunte_titulo: "Nuevo", tarjetas: 3 },
    { termino_es: "ósmosis", termino_en: null, definicion: "Paso de agua", apunte_titulo: "Nuevo", tarjetas: 0 },
  ]);
  expect((await orvela.glosario.listar()).terminos.map(({ termino_es }) => termino_es)).toEqual([
    "célula madre",
    "Feudo",
    "ósmosis",
  ]);
  await expect(orvela.glosario.listar(9999)).rejects.toThrow("Esa asignatura no es de este curso.");
});

test("lo ya guardado no se paga otra vez, y el nombre del término es el de los apuntes", async () => {
  const apunte = apunteCon("Tema 1", { Membrana: "Capa", Núcleo: "Centro" });
  const { id } = await orvela.vocabulario.guardar({ termino_en: "nucleus", termino_es: "núcleo" });
  const coste = await orvela.glosario.cuantoCuesta(biologia);
  expect(coste).toMatchObject({ terminos: 1, quedan: 0, hayClave: true, tope: 40 });

  ia.contesta({ content: traducido("membrane", "membrana celular", "Ojo."), usage: { output_tokens: 900 } });
  const hecho = await orvela.glosario.completar(biologia);
  expect(hecho).toMatchObject({ traducidos: 1, yaEstaban: 1, tarjetas: 3, quedan: 0, cortadaPor: null });
  expect(hecho.costeCentimos).toBeGreaterThan(0);
  expect(hecho.costeCentimos).toBeLessThanOrEqual(coste.costeCentimos);
  expect(ia.peticiones.map(({ texto }) => texto.split("\n\n").slice(1))).toEqual([
    ["ASIGNATURA: Biología", "LA FRASE DONDE APARECE:\nCapa", "LO QUE HAY QUE TRADUCIR:\nMembrana"],
  ]);
  expect((await orvela.vocabulario.listar({ tipo: "tecnico", asignaturaId: biologia })).toReversed()).toMatchObject([
    { id, termino_en: "nucleus", apunte_id: apunte },
    { termino_es: "Membrana", nota_uso: "Ojo. El traductor lo llamó «membrana celular».", apunte_id: apunte },
  ]);
  expect(await orvela.glosario.completar(biologia)).toMatchObject({ traducidos: 0, costeCentimos: 0, quedan: 0 });
});

test("un término que no sale para la tanda, pero no deja sin hacer a los demás", async () => {
  const apunte = apunteCon("Tema 1", { Alfa: "", Beta: "", Gamma: "" });
  ia.contesta("No puedo traducirlo.");
  expect(await orvela.glosario.completar()).toMatchObject({
    traducidos: 0,
    quedan: 3,
    cortadaPor: "No se ha podido traducir. Vuelve a intentarlo.",
  });
  // El apunte se borra mientras se traduce: lo pagado se guarda igual.
  ia.contesta(async () => {
    await orvela.apuntes.eliminar(apunte);
    return traducido("beta", "beta");
  });
  ia.contesta(traducido("gamma", "gamma")).contesta(traducido("alpha", "alfa"));
  expect(await orvela.glosario.completar()).toMatchObject({ traducidos: 3, quedan: 0, cortadaPor: null });
  expect((await orvela.vocabulario.listar()).map(({ termino_en }) => termino_en)).toEqual(["alpha", "gamma", "beta"]);
});

test("sin clave se dice qué falta, y sólo si hay algo que traducir", async () => {
  borrarClave("anthropic");
  expect(await orvela.glosario.completar()).toMatchObject({ traducidos: 0, quedan: 0 });
  apunteCon("Tema 1", { Membrana: "Capa" });
  expect(await orvela.glosario.cuantoCuesta()).toMatchObject({ terminos: 1, hayClave: false });
  await expect(orvela.glosario.completar()).rejects.toThrow("Para traducir el glosario hace falta tu clave");
  await guardarClave("anthropic", CLAVES_DE_PRUEBA.anthropic);
  expect(ia.peticiones).toEqual([]);
});
