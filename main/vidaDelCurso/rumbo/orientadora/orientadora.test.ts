import { expect, test } from "vitest";
import type { ConsultaDeOrientacion } from "../../../../bridge/contrato/rumbo.ts";
import { iaDePrueba } from "../../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../../pruebas/nucleoDePrueba.ts";
import { escribirAjuste } from "../../../datos/index.ts";
import { etapaPorClave, MAPA_DE_ETAPAS } from "../mapaDeEtapas.ts";
import { INSTRUCCIONES_ORIENTADORA } from "./instrucciones.ts";
import { leerOpcionesDeRumbo } from "./leerOpcionesDeRumbo.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();

const preguntar = (consulta: Partial<ConsultaDeOrientacion> = {}) =>
  orvela.rumbo.orientar({ cuenta: "Quiero cuidar a gente", ya_tiene: [], ...consulta });
const leer = (respuesta: object, terminadas: string[] = [], edad?: number) =>
  leerOpcionesDeRumbo(JSON.stringify(respuesta), terminadas, edad);
const a = (destino: unknown, meta: unknown = "Ser algo") => ({ destino, meta });

test("lo que propone son etapas que existen, con el camino del mapa y no el suyo", async () => {
  const opcion = { ...a(" oposicion-a2 ", "Enfermería"), porque: "Encaja.", pasos: ["Un curso de un mes"], meses: 1 };
  const content = `Claro:\n${JSON.stringify({ entiendo: "Cuidar.", opciones: [a("nasa"), opcion] })}\nSuerte.`;
  ia.contesta({ content, usage: { input_tokens: 5000, output_tokens: 900 } });
  const { opciones, costeCentimos, ...resto } = await preguntar({ ya_tiene: ["bachillerato", "nasa"], edad: 18 });
  expect(opciones).toMatchObject([
    { destino: "oposicion-a2", meta: "Enfermería", porque: "Encaja.", ojo: "", meses: 69, cuanto: "unos 6 años" },
  ]);
  expect(opciones[0]!.pasos.map(({ nombre, estimado }) => [nombre, estimado])).toEqual([
    ["EBAU", true],
    ["Grado universitario", false],
    ["Oposición del grupo A2", true],
  ]);
  expect(resto).toEqual({ entiendo: "Cuidar.", preguntar: "", ademas: [], descartadas: 1, degradado: false });
  expect(costeCentimos).toBeGreaterThan(0);

  const { texto, sistema } = ia.peticiones[0]!;
  expect(sistema).toBe(INSTRUCCIONES_ORIENTADORA);
  for (const { clave, nombre } of MAPA_DE_ETAPAS) expect(texto).toContain(`- ${clave}: ${nombre}. `);
  expect(texto).toMatch(
    /\n\nLO QUE YA TIENE TERMINADO: Bachillerato\n\nAÑOS QUE TIENE: 18\n\nLO QUE CUENTA:\nQuiero cuidar a gente$/,
  );
});

test("conteste lo que conteste, no sale nada a donde no se llegue", () => {
  const casos: readonly (readonly [opciones: unknown, destinos: string, descartadas: number])[] = [
    [["x", "y", "gm", "gs", "eso", "grado", "master", "ebau"].map((uno) => a(uno)), "gm gs eso", 2],
    [[null, "grado", 7, a("grado", "  "), a(["grado"]), a("__proto__"), a("grado")], "", 6],
    [[a("acceso-25"), a("gm")], "gm", 1],
    [[a("certificado"), a("gm")], "gm", 0],
    [{ destino: "grado" }, "", 0],
  ];
  for (const [opciones, destinos, descartadas] of casos) {
    const leido = leer({ opciones }, ["certificado"]);
    expect([leido.opciones.map(({ destino }) => destino).join(" "), leido.descartadas]).toEqual([
      destinos,
      descartadas,
    ]);
    expect(leido.preguntar === "").toBe(destinos !== "");
  }
  const conPregunta = leer({
    preguntar: "¿Qué edad tienes?",
    opciones: [a("gm"), a("x")],
    ademas: [" ", 3, " Carné "],
  });
  expect(conPregunta).toMatchObject({
    preguntar: "¿Qué edad tienes?",
    opciones: [],
    descartadas: 1,
    ademas: ["Carné"],
  });
  expect(leer({ opciones: [a("x")] }).preguntar).toMatch(/^No he sabido convertir eso en una vía concreta\./);
  expect(leer({ opciones: [a("grado")] }, ["grado"]).preguntar).toMatch(
    /^Para eso hace falta «Grado universitario», y lo tienes marcado como terminado\./,
  );
});

test("lo que no se entiende se dice, y lo que es demasiado corto no llega a preguntarse", async () => {
  await expect(preguntar({ cuenta: "no" })).rejects.toThrow("Cuéntame algo más de lo que quieres hacer.");
  await expect(preguntar({ edad: 13 })).rejects.toThrow("Edad: tiene que estar entre 14 y 99");
  expect(ia.peticiones).toEqual([]);
  for (const respuesta of ["Enfermería es una buena idea.", "[1, 2]", "} al revés {", "{sin comillas}"]) {
    ia.contesta(respuesta);
    await expect(preguntar()).rejects.toThrow("No he podido leer la respuesta. Vuelve a intentarlo.");
  }
  ia.contesta({ content: '{"opciones": []}', finishReason: "length" });
  await expect(preguntar()).rejects.toThrow("ha salido cortada");

  // A una pregunta suya sí se contesta con una letra.
  escribirAjuste("ia.prompt.a17", "Sé breve.");
  ia.contesta('{"opciones": []}');
  await preguntar({ cuenta: "4", antes: "Tú: ¿Cuántos cursos te faltan?" });
  escribirAjuste("ia.prompt.a17", " ");
  expect(ia.peticiones.at(-1)!.sistema).toBe("Sé breve.");
  expect(ia.peticiones.at(-1)!.texto).toContain("LO QUE YA HABÉIS HABLADO:\nTú: ¿Cuántos cursos te faltan?\n\nLO QUE");
});

test("el ejemplo que se le da se lee entero, y no se le nombra ninguna etapa que no exista", () => {
  const ejemplo = leerOpcionesDeRumbo(INSTRUCCIONES_ORIENTADORA, [], null);
  expect(ejemplo).toMatchObject({ preguntar: "", descartadas: 0, opciones: [{ destino: "oposicion-a2" }] });
  expect(ejemplo.ademas).toHaveLength(1);
  const nombradas = INSTRUCCIONES_ORIENTADORA.match(/(?<=«)[a-z]+(-[a-z0-9]+)+(?=»)/g) ?? [];
  expect(nombradas.length).toBeGreaterThan(4);
  expect(nombradas.filter((clave) => !etapaPorClave(clave))).toEqual([]);
});
