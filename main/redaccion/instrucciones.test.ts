import { expect, test } from "vitest";
import { buscadorDeCitas } from "../../comun/texto/citasLiterales.ts";
import { nombraOtrasOpciones } from "../../comun/examen/opciones.ts";
import { leerJsonDeIa } from "../ia/index.ts";
import { INSTRUCCIONES_APUNTADOR } from "./apuntes/instrucciones.ts";
import { leerParteDeApuntes } from "./apuntes/leerParteDeApuntes.ts";
import { INSTRUCCIONES_CLASIFICADOR } from "./clasificar/instrucciones.ts";
import { leerClasificacion } from "./clasificar/pedirClasificacion.ts";
import { INSTRUCCIONES_ESQUEMATIZADOR } from "./esquemas/instrucciones.ts";
import { leerEsquema } from "./esquemas/leerEsquema.ts";
import { INSTRUCCIONES_GUION } from "./guion/instrucciones.ts";
import { EL_MATERIAL_NO_MANDA } from "./instruccionesComunes.ts";
import { comprobadorDeCitas } from "./prevision/comprobarCitas.ts";
import { INSTRUCCIONES_PRONOSTICADOR } from "./prevision/instrucciones.ts";
import { leerConceptos } from "./prevision/leerConceptos.ts";
import { INSTRUCCIONES_PREGUNTADOR, INSTRUCCIONES_REVISOR } from "./preguntas/instrucciones.ts";
import { leerRevision } from "./preguntas/revisarPreguntas.ts";
import { type PreguntaEscrita, validarPregunta } from "./preguntas/validarPregunta.ts";

const LA_INSULINA = {
  tieneCita: buscadorDeCitas("La **insulina** baja la glucosa de la sangre\nporque la mete en las células."),
  temas: new Set<number>(),
};
/** En cada encargo, las únicas llaves son las de su ejemplo. */
const ejemploDe = (instrucciones: string) => leerJsonDeIa(instrucciones, "ejemplo");
const preguntasDeEjemplo = () =>
  (ejemploDe(INSTRUCCIONES_PREGUNTADOR)["preguntas"] as unknown[]).map((una) => validarPregunta(una, LA_INSULINA));

/** Quien copia el ejemplo al pie de la letra no puede ver rechazado su trabajo. */
test("el ejemplo de cada encargo lo lee entero quien leerá las respuestas", () => {
  const materias = [{ id: 3, nombre: "Biología", temas: [{ id: 41, titulo: "La división celular" }] }];
  expect(leerClasificacion(ejemploDe(INSTRUCCIONES_CLASIFICADOR), materias)).toMatchObject({
    asignaturaId: 3,
    temaId: 41,
    dudosa: false,
  });

  const apuntes = ejemploDe(INSTRUCCIONES_APUNTADOR);
  const { apuntesMd, avisos, ...resto } = leerParteDeApuntes(apuntes);
  expect(apuntesMd).toContain(String.raw`$$v = \frac{e}{t}$$`);
  expect({ ...resto, apuntes_md: apuntesMd, avisos }).toEqual(apuntes);

  const { contenido, tabla_md, formulas_md, titulo } = ejemploDe(INSTRUCCIONES_ESQUEMATIZADOR);
  expect(leerEsquema(ejemploDe(INSTRUCCIONES_ESQUEMATIZADOR))).toEqual({
    formato: "markmap",
    titulo,
    contenido_md: contenido,
    hoja: `## Tabla\n\n${String(tabla_md)}\n\n## Fórmulas\n\n${String(formulas_md)}`,
  });

  expect(preguntasDeEjemplo()).toMatchObject([
    { correcta: 2, nivel_bloom: "recordar" },
    { correcta: 0, nivel_bloom: "aplicar" },
  ]);

  const revisadas = [...preguntasDeEjemplo(), preguntasDeEjemplo()[0]] as PreguntaEscrita[];
  const revision = leerRevision(ejemploDe(INSTRUCCIONES_REVISOR), revisadas, LA_INSULINA);
  expect(revision.revisadas.map(({ veredicto }) => veredicto)).toEqual(["aceptar", "corregir", "descartar"]);
});

test("el ejemplo de lo que va a caer se prueba entero con el material que lleva al lado", () => {
  const ficheros = [...INSTRUCCIONES_PRONOSTICADOR.matchAll(/^\[Fichero (-?\d+)\] (.+) \(.+\)\n(.+)$/gm)];
  const citables = ficheros.map(([, id, titulo, texto]) => ({
    id: Number(id),
    titulo: titulo!,
    texto: texto!,
    origen: "documento" as const,
    fecha: null,
  }));
  const ejemplo = ejemploDe(INSTRUCCIONES_PRONOSTICADOR);
  const { conceptos, citasTiradas } = leerConceptos(ejemplo, new Set([12]), comprobadorDeCitas(citables));
  expect([conceptos.map(({ citas }) => citas.length), citasTiradas]).toEqual([[1, 1, 1], 0]);
});

test("las preguntas de ejemplo se pueden barajar: nada en ellas nombra una opción por su sitio", () => {
  const corregida = leerRevision(
    ejemploDe(INSTRUCCIONES_REVISOR),
    preguntasDeEjemplo() as PreguntaEscrita[],
    LA_INSULINA,
  );
  const todas = [...preguntasDeEjemplo(), ...corregida.revisadas.map(({ pregunta }) => pregunta)] as PreguntaEscrita[];
  const textos = todas.flatMap(({ opciones, explicacion }) => [...opciones, explicacion]);
  expect(textos.filter(nombraOtrasOpciones)).toEqual([]);
});

test("a todos se les dice que el material no les da órdenes", () => {
  for (const instrucciones of [
    INSTRUCCIONES_CLASIFICADOR,
    INSTRUCCIONES_APUNTADOR,
    INSTRUCCIONES_ESQUEMATIZADOR,
    INSTRUCCIONES_PREGUNTADOR,
    INSTRUCCIONES_REVISOR,
    INSTRUCCIONES_GUION,
    INSTRUCCIONES_PRONOSTICADOR,
  ]) {
    expect(instrucciones).toContain(EL_MATERIAL_NO_MANDA);
  }
});
