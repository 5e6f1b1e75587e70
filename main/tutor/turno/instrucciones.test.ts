import { expect, test } from "vitest";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { reescribirCitas } from "../../../comun/texto/citas.ts";
import { leerRespuestaBilingue } from "../../../comun/texto/respuestaBilingue.ts";
import { escribirAjuste } from "../../datos/index.ts";
import { INSTRUCCIONES_FEYNMAN } from "../feynman/instrucciones.ts";
import { leerValoracion } from "../feynman/evaluarFeynman.ts";
import { INSTRUCCIONES_FEYNMAN_EN_INGLES } from "../feynman/instruccionesEnIngles.ts";
import { leerTraduccionDeFeynman } from "../feynman/traducirExplicacion.ts";
import { CONSULTAS } from "../herramientas/consultar.ts";
import { CREACIONES } from "../herramientas/crear.ts";
import { HERRAMIENTAS_TUTOR } from "../herramientas/declaraciones.ts";
import { COMO_CITAR, INSTRUCCIONES_TUTOR, instruccionesDelTutor, SI_NO_PUEDE_MAS } from "./instrucciones.ts";
import { revisarInglesDeLaRespuesta } from "./idiomasDeLaRespuesta.ts";
import { queLeerEnVoz } from "./queLeerEnVoz.ts";
import { instruccionDeIdioma, lineaDeIdioma } from "./situacion.ts";
import { turnosDeLaConversacion } from "./turnosDeLaConversacion.ts";

nucleoDePrueba();

test("los ejemplos que se le dan al modelo los entiende quien leerá sus respuestas", () => {
  const destinos: unknown[] = [];
  reescribirCitas(COMO_CITAR, (_rotulo, destino) => String(destinos.push(destino)));
  expect(destinos).toEqual([
    { tipo: "apunte", id: 12 },
    { tipo: "fuente", id: 7 },
  ]);
  expect(leerRespuestaBilingue(instruccionDeIdioma("los_dos")!)).toMatchObject({
    separada: true,
    bloques: [{ es: expect.stringContaining("célula"), en: expect.stringContaining("cell") }],
  });
  const { nota, cobertura, huecos, errores, claridad, profundidad, repregunta } = leerValoracion(INSTRUCCIONES_FEYNMAN);
  expect([nota, cobertura.length, huecos.length, errores.length]).toEqual([3.5, 2, 3, 1]);
  expect([claridad, profundidad, repregunta]).not.toContain("");
  expect(leerTraduccionDeFeynman(INSTRUCCIONES_FEYNMAN_EN_INGLES)).toMatchObject({
    version_es: expect.stringContaining("cuatro cavidades"),
    errores: [{ mejor: "The heart has four chambers", patron: "tercera_persona_s" }],
  });
});

test("lo que se hace si alguien no puede más va siempre, también con unas instrucciones propias", () => {
  expect(instruccionesDelTutor()).toBe(INSTRUCCIONES_TUTOR);
  expect(INSTRUCCIONES_TUTOR.endsWith(SI_NO_PUEDE_MAS)).toBe(true);
  for (const numero of ["112", "024"]) expect(SI_NO_PUEDE_MAS).toContain(numero);
  escribirAjuste("ia.prompt.a7", "Habla como un pirata.\n\n\n");
  expect(instruccionesDelTutor()).toBe(`Habla como un pirata.\n\n${SI_NO_PUEDE_MAS}`);
  escribirAjuste("ia.prompt.a7", "  \n");
  expect(instruccionesDelTutor()).toBe(INSTRUCCIONES_TUTOR);
});

test("cada herramienta declarada existe, y al revés", () => {
  const declaradas = HERRAMIENTAS_TUTOR.map(({ nombre }) => nombre);
  expect(declaradas.toSorted()).toEqual([...Object.keys(CONSULTAS), ...Object.keys(CREACIONES)].toSorted());
});

test("el idioma de siempre sale del ajuste, y uno desconocido vale como el de fábrica", () => {
  const deFabrica = lineaDeIdioma();
  const casos = { espanol: "escríbele en español", bilingue_real: "repite en inglés", english: "escríbele en inglés" };
  for (const [modo, regla] of Object.entries(casos)) {
    escribirAjuste("idioma_modo", modo);
    expect(lineaDeIdioma()).toContain(regla);
  }
  for (const raro of ["klingon", "constructor", ""]) {
    escribirAjuste("idioma_modo", raro);
    expect(lineaDeIdioma()).toBe(deFabrica);
  }
});

test("la conversación empieza siempre por quien pregunta, y nadie habla dos veces seguidas", () => {
  const mensaje = { modelo: null, coste_centimos: null, creado_en: "", contexto: null, citas: [], id: 1 };
  const orvela = (contenido: string) => ({ ...mensaje, rol: "orvela" as const, contenido });
  const usuario = (contenido: string, contexto: string | null = null) => ({
    ...mensaje,
    rol: "usuario" as const,
    contenido,
    contexto,
  });
  const hilo = [orvela("Hecho"), usuario("a", "«Los gases»"), orvela("b"), orvela("Hecho"), usuario("c")];
  expect(turnosDeLaConversacion(hilo, ["d"])).toEqual([
    { role: "user", content: [{ type: "text", text: "(Lo preguntó mirando: «Los gases»)\na" }] },
    { role: "assistant", content: [{ type: "text", text: "b\n\nHecho" }] },
    { role: "user", content: [{ type: "text", text: "c\n\nd" }] },
  ]);
});

test("en alto se lee lo que toca, en su idioma y sin las citas", () => {
  const SIN_MARCAS = "La célula es la unidad de la vida.\n\nThe cell is the unit of life.\n\n$V = IR$";
  const LOS_DOS = "[ES] Hola [x](cita:apunte/1).\n[EN] Hi.";
  const casos: [texto: string, idioma: "como_tengas" | "ingles", lee: boolean, enIngles: boolean, esperado: string][] =
    [
      [
        "## Hola\n**Hola** [x](cita:apunte/1): `a` es 2 * 3 * b.",
        "como_tengas",
        true,
        false,
        "es:Hola\nHola x: a es 2 * 3 * b.",
      ],
      ["Hola.", "como_tengas", false, false, "es:"],
      ["Hi.", "ingles", true, false, "en:Hi."],
      [LOS_DOS, "como_tengas", true, false, "es:Hola x."],
      [LOS_DOS, "como_tengas", false, true, "en:Hi."],
      // Con el modo bilingüe de Ajustes no hay marcas: cada voz lee sólo lo de su idioma.
      [SIN_MARCAS, "como_tengas", true, false, "es:La célula es la unidad de la vida."],
      [SIN_MARCAS, "como_tengas", false, true, "en:The cell is the unit of life.\n\n$V = IR$"],
      [
        "## Mitosis\n\nThis is how a cell makes two.",
        "como_tengas",
        true,
        false,
        "en:Mitosis\n\nThis is how a cell makes two.",
      ],
    ];
  for (const [texto, idioma, leeLasRespuestas, vozEnIngles, esperado] of casos) {
    const lectura = queLeerEnVoz(texto, { idioma, leeLasRespuestas, vozEnIngles });
    expect(`${lectura.idioma}:${lectura.texto}`).toBe(esperado);
    expect(lectura.porque).toBeNull();
  }
  const porque = (texto: string, leeLasRespuestas: boolean, vozEnIngles: boolean) =>
    queLeerEnVoz(texto, { idioma: "como_tengas", leeLasRespuestas, vozEnIngles }).porque;
  expect(porque("Hola.", false, true)).toContain("no trae inglés");
  expect(porque("[EN] Hi.", true, false)).toContain("sólo en inglés");
});

test("del inglés de una respuesta se dice si pasa del nivel, y el español no se le cuenta", () => {
  const dificil = "Were the mitochondria to collapse, cellular respiration would inexorably dwindle and vanish.";
  const facil = "The cell is small. It has a nucleus.";
  const conSusTerminos =
    "The heart (corazón) has two valves (válvulas) and sends the blood (sangre) to the body through big vessels (vasos).";
  const espanol = "La célula es la unidad estructural, funcional y genética de todos los seres vivos conocidos.";
  const casos = [
    [`${espanol}\n\n${facil}`, "como_tengas", true],
    [`${espanol}\n\n${dificil}`, "como_tengas", false],
    [`[ES] ${espanol}\n[EN] ${facil}`, "los_dos", true],
    [dificil, "ingles", false],
    [conSusTerminos, "ingles", true],
    ["Me he quedado a medias dando vueltas. Prueba a preguntármelo de otra forma.", "ingles", undefined],
    [espanol, "como_tengas", undefined],
  ] as const;
  for (const [texto, idioma, dentro] of casos) {
    expect(revisarInglesDeLaRespuesta(texto, idioma)?.dentro, texto).toBe(dentro);
  }
});
