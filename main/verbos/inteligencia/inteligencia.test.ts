import { beforeAll, expect, test, vi } from "vitest";
import type { EjercicioDeVerbos } from "../../../bridge/contrato/verbos.ts";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { crearApunte } from "../../biblioteca/index.ts";
import { filtrarExplicacion } from "./filtrarExplicacion.ts";
import { PROMPT_EXPLICAR_VERBO, PROMPT_HUECOS, PROMPT_REVISAR_TIEMPOS } from "./instrucciones.ts";
import { leerCambiosPropuestos } from "./revisarTiempos.ts";
import { leerHuecosPropuestos } from "./sacarHuecos.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
vi.spyOn(console, "error").mockImplementation(() => {});
beforeAll(async () => {
  for (const cual of ["modulo", "es"] as const) await orvela.verbos.interruptor(cual, true);
});

const TENER: EjercicioDeVerbos = {
  tipo: "conjugar",
  lengua: "es",
  nivel: "inicial",
  enunciado: "Conjuga «tener». Ayer no cuenta.",
  soluciones: ["tengo"],
  explicacion: "Es irregular.",
  verbo: "tener",
  tiempo: "presente",
  persona: 0,
};

/** Lo que las instrucciones ponen de ejemplo, que es lo que el modelo va a imitar. */
const ejemploDe = (instrucciones: string) =>
  JSON.parse(instrucciones.slice(instrucciones.lastIndexOf('\n{"') + 1)) as Record<string, unknown>;

test("el ejemplo de cada encargo pasa lo mismo que pasará lo que conteste la inteligencia", () => {
  const { explicacion, formas } = ejemploDe(PROMPT_EXPLICAR_VERBO);
  const filtrada = filtrarExplicacion("es", explicacion as string, formas, {
    verbos: ["tener"],
    literal: "teno",
    delMotor: ["tengo"],
  });
  expect(filtrada).toMatchObject({ descartada: null, loQueEscribiste: "teno" });
  expect(filtrada.texto).toContain("«teno» (lo que escribiste)");

  expect(
    leerCambiosPropuestos("es", "Si tendría tiempo, iría a verte", ejemploDe(PROMPT_REVISAR_TIEMPOS)),
  ).toMatchObject({ cambios: [{ original: "tendría", propuesta: "tuviera / tuviese" }], motivos: [] });
  const apunte = "Cuando los romanos llegaron, los íberos ya vivían allí.";
  expect(leerHuecosPropuestos("es", apunte, ejemploDe(PROMPT_HUECOS))).toMatchObject({
    ejercicios: [{ soluciones: ["vivían"] }],
    motivos: [],
  });
});

test("una forma que el motor no da no llega a la pantalla, y lo que ha costado se dice igual", async () => {
  const tengo = { forma: "tengo", infinitivo: "tener", tiempo: "presente", persona: 0 };
  const casos: readonly [string, readonly unknown[], string | null][] = [
    ["Pide el presente: «tengo». Esto no cambia.", [tengo], null],
    ["En primera persona es «tiengo».", [{ ...tengo, forma: "tiengo" }], "El motor contradice «tiengo»"],
    ["La pista es «ayer», y pide otro tiempo.", [], null],
    ["Se dice «tuve» ayer.", [], "El texto escribe «tuve» sin decir qué forma es"],
    ["En futuro sería teneré, y en presente, «tengo».", [tengo], "El texto escribe «teneré» sin comillas"],
    ["", [], "no traía una explicación"],
  ];
  for (const [explicacion, formas, descartada] of casos) {
    ia.contesta({ content: JSON.stringify({ explicacion, formas }), usage: { output_tokens: 900 } });
    const explicada = await orvela.verbos.iaExplicar(TENER, "teno");
    expect(explicada.costeCentimos).toBeGreaterThan(0);
    expect(explicada.texto).toBe(descartada === null ? explicacion : null);
    expect(explicada.descartada ?? "").toContain(descartada ?? "");
  }
  await expect(orvela.verbos.iaExplicar(TENER, "tengo")).rejects.toThrow("no hay fallo que explicar");
});

test("de un verbo inglés con dos conjugaciones se puede citar cualquiera de ellas", () => {
  const lied = { forma: "lied", infinitivo: "lie", tiempo: "past_simple", persona: 0 };
  const citar = (forma: string) =>
    filtrarExplicacion("en", `Es «${forma}».`, [{ ...lied, forma }], { verbos: ["lie"] });
  expect(["lied", "lay", "lain"].map((forma) => citar(forma).descartada === null)).toEqual([true, true, false]);
});

test("de los cambios y los huecos que propone sólo quedan los que el motor puede comprobar", async () => {
  const cambio = { original: "tendría", infinitivo: "tener", tiempo: "subj_preterito_imperfecto", persona: 0 };
  const texto = "Si tendría tiempo, iría. Ayer comí bien.";
  const cambios = [
    { ...cambio, motivo: "Detrás de «si» va otro tiempo.", formas: [] },
    { ...cambio, original: "tendrías" },
    { ...cambio, original: "comí", infinitivo: "comer", tiempo: "preterito_perfecto_simple" },
    { ...cambio, tiempo: "pasado" },
  ];
  ia.contesta(JSON.stringify({ cambios }));
  const revision = await orvela.verbos.iaCorregirTexto({ lengua: "es", texto });
  expect(revision.cambios).toMatchObject([{ original: "tendría", propuesta: "tuviera / tuviese" }]);
  expect(revision.motivos).toEqual([
    "«tendrías» no está en tu texto.",
    "«comí» ya es pretérito perfecto simple de indicativo: la propuesta no cambiaba nada.",
    "«tendría»: la propuesta no decía bien el verbo, el tiempo o la persona.",
  ]);

  const estudio_id = await orvela.estudios.crear({ nombre: "Curso", asignaturas: [{ nombre: "Lengua" }] });
  const contenido_md = "Ana vivía en Lugo. Después se mudó.";
  const apunteId = crearApunte({ estudio_id, tipo: "resumen", titulo: "Ana", contenido_md });
  expect(await orvela.verbos.apuntes("es")).toMatchObject([{ id: apunteId, caracteres: contenido_md.length }]);
  const hueco = {
    frase: "Ana ___ en Lugo.",
    respuesta: "vivía",
    verbo: "vivir",
    tiempos: ["preterito_imperfecto"],
    persona: 2,
  };
  ia.contesta(
    JSON.stringify({
      ejercicios: [
        hueco,
        { ...hueco, frase: "Ana ___ en Vigo." },
        { ...hueco, tiempos: ["presente"] },
        { ...hueco, frase: "Ana" },
      ],
    }),
  );
  const huecos = await orvela.verbos.iaHuecos({ lengua: "es", apunteId, cuantos: 6 });
  expect(huecos.ejercicios).toMatchObject([{ frase: "Ana ___ en Lugo.", soluciones: ["vivía"] }]);
  expect(huecos.motivos).toHaveLength(3);
  expect(await orvela.verbos.iaCuesta({ que: "huecos", lengua: "es", apunteId, cuantos: 6 })).toMatchObject({
    funcion: "verbos_huecos",
    bloqueada: null,
  });
});
