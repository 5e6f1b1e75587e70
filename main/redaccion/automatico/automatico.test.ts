import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { hoy } from "../../../comun/tiempo/fechas.ts";
import { arrancarCola, pararCola } from "../../biblioteca/index.ts";
import { ponerCursoActivo } from "../../cursos/index.ts";
import { consultarTodas, consultarUna, ejecutar, obtenerBase } from "../../datos/index.ts";
import { OFICIOS } from "../../oficios.ts";
import { encolarPendientes } from "./encolar.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
vi.spyOn(console, "log").mockImplementation(() => {});
vi.spyOn(console, "error").mockImplementation(() => {});

const FRASE = "La insulina baja la glucosa de la sangre porque la mete en las células.";
const CLASE = `${FRASE} ${"El páncreas fabrica la insulina cuando sube la glucosa. ".repeat(30)}`;

beforeEach(async () => {
  await orvela.ia.ponerAutomatico({ modo: "no", topeDiarioCentimos: 200 });
  obtenerBase().exec(`
    DELETE FROM trabajos; DELETE FROM gasto_ia; DELETE FROM lotes_preguntas; DELETE FROM preguntas; DELETE FROM apuntes;
    DELETE FROM fuentes; DELETE FROM estudios; DELETE FROM ajustes WHERE clave = 'automatico.parte';
    INSERT INTO estudios (id, nombre) VALUES (1, 'Segundo');
    INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (1, 1, 'Biología');
  `);
  ponerCursoActivo(1);
  arrancarCola(OFICIOS);
});
afterAll(pararCola);

const usa = (tokens: number) => ({ usage: { input_tokens: 0, output_tokens: tokens } });
const apuntes = (titulo = "La insulina") => JSON.stringify({ titulo, apuntes_md: CLASE });
const ESQUEMA = JSON.stringify({ titulo: "La insulina", formato: "markmap", contenido: "# Insulina\n## Glucosa" });
const PREGUNTA = {
  enunciado: "¿Qué hace la insulina?",
  opciones: ["Baja la glucosa", "La sube", "La fabrica", "Nada"],
  correcta: 0,
  explicacion: "La mete en las células.",
  cita_origen: FRASE,
  nivel_bloom: "comprender",
  dificultad: 2,
};

const meter = (titulo: string, texto = CLASE): number =>
  ejecutar(
    "INSERT INTO fuentes (estudio_id, asignatura_id, tipo, origen, estado, titulo, texto_bruto) VALUES (1, 1, 'texto', 'arrastrar', 'lista', ?, ?)",
    titulo,
    texto,
  ).id;

async function soltar(nombre: string): Promise<void> {
  const ruta = join(orvela.carpeta, nombre);
  writeFileSync(ruta, `${nombre}. ${CLASE}`);
  await orvela.fuentes.soltar([orvela.pagina.testigoDe(ruta)], 1);
}

const sinNadaEnLaCola = () =>
  expect
    .poll(() => consultarTodas("SELECT tipo, estado, error FROM trabajos WHERE estado IN ('pendiente', 'corriendo')"), {
      timeout: 20_000,
    })
    .toEqual([]);
const fallos = () => consultarTodas<{ error: string }>("SELECT error FROM trabajos WHERE estado = 'error'");
const intentos = () => consultarUna("SELECT count(*) AS n FROM fuentes WHERE automatico_en IS NOT NULL");

/** Pasa la noche: pone en la cola lo pendiente y espera a que se haga. */
async function pasarLaNoche() {
  const hecho = encolarPendientes();
  arrancarCola(OFICIOS);
  await sinNadaEnLaCola();
  return hecho;
}

test("una clase que entra acaba con sus apuntes, su esquema y sus preguntas, y el parte lo cuenta", async () => {
  meter("La de antes");
  await orvela.ia.ponerAutomatico({ modo: "apuntes_y_preguntas" });
  ia.contesta({ content: apuntes(), ...usa(1000) })
    .contesta({ content: ESQUEMA, ...usa(1000) })
    .contesta({ content: JSON.stringify({ preguntas: [PREGUNTA] }), ...usa(1000) })
    .contesta({ content: JSON.stringify({ veredictos: [{ indice: 0, veredicto: "aceptar" }] }), ...usa(1000) });
  await soltar("clase.txt");
  await sinNadaEnLaCola();
  expect(fallos()).toEqual([]);

  const estado = await orvela.ia.automatico();
  expect(estado.hoy).toMatchObject({ dia: hoy(), apuntes: 1, esquemas: 1, fallidos: 0 });
  expect(estado.hoy.preguntas + estado.hoy.fallidos).toBe(1);
  expect(estado.hoy.ultimos.map(({ paso }) => paso)).toEqual(["preguntas", "esquema", "apuntes"]);
  expect(estado.hoy.centimos).toBeCloseTo(7.87, 1);
  expect(consultarTodas("SELECT tipo, hecho_solo FROM apuntes")).toEqual([
    { tipo: "resumen", hecho_solo: 1 },
    { tipo: "esquema", hecho_solo: 1 },
  ]);
  // Nada de eso se vuelve a hacer, y lo que ya estaba no se toca.
  expect(encolarPendientes()).toEqual({ encolados: 0, nota: null });
});
