import { expect, test, vi } from "vitest";
import { preguntaDePrueba } from "../pruebas/bancoDePrueba.ts";
import { iaDePrueba } from "../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../pruebas/nucleoDePrueba.ts";
import type { EjercicioDeVerbos } from "../bridge/contrato/verbos.ts";
import type { FuncionIa } from "../comun/inteligencia/funciones.ts";
import { hoy, sumarDias } from "../comun/tiempo/fechas.ts";
import { crearApunte, crearFuente } from "./biblioteca/index.ts";
import { ejecutar } from "./datos/index.ts";
import { FICHAS_DE_FUNCIONES } from "./ia/funciones.ts";
import { clasificarFuente } from "./redaccion/clasificar/clasificarFuente.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
vi.spyOn(console, "error").mockImplementation(() => {});

/** Una palabra que no sale en ninguna instrucción, en cada cosa que se guarda de quien estudia. */
const SUYO = {
  nombre: "Zutanita",
  diario: "Zarzamora",
  material: "Zanahoria",
  apunte: "Zapatilla",
  asignatura: "Zoología",
  temario: "Zigurat",
  profesor: "Zenón",
  cuaderno: "Zumbido",
  preguntas: "Zafiro",
  tareas: "Zambomba",
  calendario: "Zodiaco",
  subrayado: "Zeppelin",
  explicacion: "Zarpar",
} as const;
type Suyo = keyof typeof SUYO;

const VERBO: EjercicioDeVerbos = {
  tipo: "conjugar",
  lengua: "es",
  nivel: "inicial",
  enunciado: "Conjuga «ir»",
  soluciones: ["voy"],
  explicacion: "Es irregular.",
  verbo: "ir",
  tiempo: "presente",
  persona: 0,
};

test("a cada función de la inteligencia le llega lo que dice Privacidad, y nada más", async () => {
  await orvela.ajustes.escribir("perfil_nombre", SUYO.nombre);
  await orvela.diario.guardar({ fecha: hoy(), texto: SUYO.diario });
  const estudio_id = await orvela.estudios.crear({
    nombre: "Curso",
    asignaturas: [
      {
        nombre: SUYO.asignatura,
        temario: [
          { titulo: "Uno", nivel: 0 },
          { titulo: SUYO.temario, nivel: 0 },
        ],
      },
    ],
  });
  const asignatura_id = (await orvela.asignaturas.listar(estudio_id))[0]!.id;
  const tema_id = (await orvela.temas.listar(asignatura_id))[0]!.id;
  const profesor_id = await orvela.profesores.crear({ nombre: SUYO.profesor });
  await orvela.profesores.actualizar(profesor_id, { criterios_correccion: SUYO.cuaderno });
  await orvela.asignaturas.actualizar(asignatura_id, { profesor_id });
  await orvela.tareas.crear({ titulo: SUYO.tareas });
  await orvela.eventos.crear({ titulo: SUYO.calendario, inicio: sumarDias(hoy(), 3), todo_el_dia: true });
  const sitio = { estudio_id, asignatura_id, tema_id };
  const largo = (palabra: string) => `${palabra} es lo que hay que saber de este tema, con calma. `.repeat(20);
  const material = (titulo: string, donde: object) => {
    const id = crearFuente({ estudio_id, ...donde, tipo: "texto", origen: "manual", titulo });
    ejecutar("UPDATE fuentes SET estado = 'lista', texto_bruto = ? WHERE id = ?", largo(SUYO.material), id);
    return id;
  };
  const colocado = material("Clase", sitio);
  const sinColocar = material("Otra clase", {});
  const apunte = crearApunte({ ...sitio, tipo: "resumen", titulo: "Apunte", contenido_md: largo(SUYO.apunte) });
  preguntaDePrueba({ ...sitio, apunte_id: apunte, enunciado: SUYO.preguntas });
  const conversacion = await orvela.orvela.nueva();
  for (const cual of ["modulo", "es"] as const) await orvela.verbos.interruptor(cual, true);
  await orvela.materias.interruptor("biologia", true);

  const DE_LA_ASIGNATURA = ["asignatura", "temario"] as const;
  const casos: readonly [FuncionIa, () => Promise<unknown>, readonly Suyo[]][] = [
    [
      "clasificar_fuente",
      () => clasificarFuente(sinColocar, new AbortController().signal),
      ["material", ...DE_LA_ASIGNATURA],
    ],
    ["transcripcion_a_apuntes", () => orvela.apuntes.hacer(colocado), ["material", ...DE_LA_ASIGNATURA]],
    ["generar_esquema", () => orvela.apuntes.esquema(apunte), ["apunte", ...DE_LA_ASIGNATURA]],
    [
      "generar_preguntas",
      () => orvela.preguntas.fabricar({ apunteId: apunte, cuantas: 5 }),
      ["apunte", ...DE_LA_ASIGNATURA, "profesor", "cuaderno", "preguntas"],
    ],
    ["guion_de_audio", () => orvela.audio.guion(tema_id), ["apunte", "asignatura"]],
    ["lectura_graduada", () => orvela.ingles.lectura(apunte), ["apunte", "asignatura"]],
    ["plan_de_estudio", () => orvela.plan.delDia(60), ["asignatura", "tareas", "calendario"]],
    [
      "evaluar_feynman",
      () => orvela.feynman.evaluar({ transcripcion: largo(SUYO.explicacion), asignatura_id, tema_id }),
      ["apunte", "explicacion"],
    ],
    [
      "examen_desarrollo",
      () => orvela.desarrollo.montar({ asignaturaId: asignatura_id, temaId: tema_id }),
      ["apunte", "asignatura"],
    ],
    [
      "tutor_chat",
      () => orvela.orvela.preguntar(conversacion, SUYO.explicacion, false, null, null),
      ["explicacion", "asignatura"],
    ],
    ["traducir", () => orvela.ingles.traducir({ texto: SUYO.subrayado }), ["subrayado"]],
    ["verbos_explicar", () => orvela.verbos.iaExplicar(VERBO, SUYO.explicacion), ["explicacion"]],
    [
      "verbos_corregir_texto",
      () => orvela.verbos.iaCorregirTexto({ lengua: "es", texto: SUYO.explicacion }),
      ["explicacion"],
    ],
    [
      "materia_corregir",
      () => orvela.materias.iaCorregir({ materia: "biologia", pregunta: "2026-PR1-1A-c", respuesta: SUYO.explicacion }),
      ["explicacion"],
    ],
    ["verbos_huecos", () => orvela.verbos.iaHuecos({ lengua: "es", apunteId: apunte, cuantos: 6 }), ["apunte"]],
  ];
  for (const [funcion, pedir, sale] of casos) {
    ia.olvidar();
    ia.contesta("{}");
    await pedir().catch(() => {}); // lo que conteste da igual: ya se ha mandado
    expect(ia.peticiones, funcion).toHaveLength(1);
    const mandado = `${ia.peticiones[0]!.sistema}\n${ia.peticiones[0]!.texto}`;
    const llega = (Object.keys(SUYO) as Suyo[]).filter((que) => mandado.includes(SUYO[que]));
    expect(llega.toSorted(), `${funcion}: ${FICHAS_DE_FUNCIONES[funcion].queSale}`).toEqual([...sale].toSorted());
  }
});
