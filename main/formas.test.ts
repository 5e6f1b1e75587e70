import { expect, test } from "vitest";
import { FORMA_DEL_EXAMEN } from "./examenes/desarrollo/escribirExamen.ts";
import { FORMA_DE_LA_CORRECCION } from "./examenes/desarrollo/corregirRespuesta.ts";
import { INSTRUCCIONES_CORRECCION, INSTRUCCIONES_DESARROLLO } from "./examenes/desarrollo/instrucciones.ts";
import type { Forma } from "./ia/forma.ts";
import { leerJsonDeIa } from "./ia/index.ts";
import { INSTRUCCIONES_AL_LADO } from "./ingles/alLado/instrucciones.ts";
import { FORMA_DE_LOS_PARRAFOS } from "./ingles/alLado/traducirAlLado.ts";
import { INSTRUCCIONES_TRADUCTOR } from "./ingles/traductor/instrucciones.ts";
import { FORMA_DE_LA_TRADUCCION } from "./ingles/traductor/leerTraduccion.ts";
import { INSTRUCCIONES_PLANIFICADORA } from "./plan/dia/instrucciones.ts";
import { FORMA_DEL_PLAN } from "./plan/dia/leerPlanDelDia.ts";
import { INSTRUCCIONES_APUNTADOR } from "./redaccion/apuntes/instrucciones.ts";
import { FORMA_DE_LOS_APUNTES } from "./redaccion/apuntes/leerParteDeApuntes.ts";
import { INSTRUCCIONES_CLASIFICADOR } from "./redaccion/clasificar/instrucciones.ts";
import { FORMA_DE_LA_CLASIFICACION } from "./redaccion/clasificar/pedirClasificacion.ts";
import { PROMPT_DE_PREGUNTAS_EN_INGLES } from "./redaccion/enIngles/instrucciones.ts";
import { FORMA_DE_LAS_PREGUNTAS_EN_INGLES } from "./redaccion/enIngles/leerPreguntasEnIngles.ts";
import { INSTRUCCIONES_ESQUEMATIZADOR } from "./redaccion/esquemas/instrucciones.ts";
import { FORMA_DEL_ESQUEMA } from "./redaccion/esquemas/leerEsquema.ts";
import { INSTRUCCIONES_PREGUNTADOR, INSTRUCCIONES_REVISOR } from "./redaccion/preguntas/instrucciones.ts";
import { FORMA_DE_LA_REVISION } from "./redaccion/preguntas/revisarPreguntas.ts";
import { FORMA_DE_LAS_PREGUNTAS } from "./redaccion/preguntas/validarPregunta.ts";
import { INSTRUCCIONES_PRONOSTICADOR } from "./redaccion/prevision/instrucciones.ts";
import { FORMA_DE_LOS_CONCEPTOS } from "./redaccion/prevision/leerConceptos.ts";
import { FORMA_DE_LA_VALORACION } from "./tutor/feynman/evaluarFeynman.ts";
import { INSTRUCCIONES_FEYNMAN } from "./tutor/feynman/instrucciones.ts";
import { INSTRUCCIONES_FEYNMAN_EN_INGLES } from "./tutor/feynman/instruccionesEnIngles.ts";
import { FORMA_DE_LA_EXPLICACION } from "./tutor/feynman/traducirExplicacion.ts";
import { INSTRUCCIONES_ORIENTADORA } from "./vidaDelCurso/rumbo/orientadora/instrucciones.ts";
import { FORMA_DE_LAS_OPCIONES } from "./vidaDelCurso/rumbo/orientadora/pedirOrientacion.ts";

/** Dónde no casa un valor con su forma; vacío si casa. */
function desajustes(valor: unknown, forma: Forma, donde = ""): string[] {
  const {
    type,
    anyOf,
    properties,
    items,
    enum: valores,
  } = forma as {
    readonly type?: string;
    readonly anyOf?: readonly Forma[];
    readonly properties?: Readonly<Record<string, Forma>>;
    readonly items?: Forma;
    readonly enum?: readonly unknown[];
  };
  if (anyOf) return valor === null ? [] : desajustes(valor, anyOf[0]!, donde);
  if (properties) {
    const ficha = Object(valor) as Record<string, unknown>;
    const campos = new Set([...Object.keys(properties), ...Object.keys(ficha)]);
    return [...campos].flatMap((campo) =>
      campo in properties && campo in ficha
        ? desajustes(ficha[campo], properties[campo]!, `${donde}.${campo}`)
        : [`${donde}.${campo}`],
    );
  }
  if (items) {
    return Array.isArray(valor) ? valor.flatMap((uno, i) => desajustes(uno, items, `${donde}[${i}]`)) : [donde];
  }
  const esperado = type === "integer" ? Number.isInteger(valor) : typeof valor === type;
  return esperado && (!valores || valores.includes(valor)) ? [] : [donde];
}

/** Con el ejemplo diciendo una cosa y la forma otra, el modelo no puede cumplir las dos. */
test("el ejemplo de cada encargo tiene la forma que se le pide al proveedor", () => {
  const encargos = {
    INSTRUCCIONES_APUNTADOR: [INSTRUCCIONES_APUNTADOR, FORMA_DE_LOS_APUNTES],
    INSTRUCCIONES_CLASIFICADOR: [INSTRUCCIONES_CLASIFICADOR, FORMA_DE_LA_CLASIFICACION],
    INSTRUCCIONES_ESQUEMATIZADOR: [INSTRUCCIONES_ESQUEMATIZADOR, FORMA_DEL_ESQUEMA],
    INSTRUCCIONES_PREGUNTADOR: [INSTRUCCIONES_PREGUNTADOR, FORMA_DE_LAS_PREGUNTAS],
    INSTRUCCIONES_REVISOR: [INSTRUCCIONES_REVISOR, FORMA_DE_LA_REVISION],
    PROMPT_DE_PREGUNTAS_EN_INGLES: [PROMPT_DE_PREGUNTAS_EN_INGLES, FORMA_DE_LAS_PREGUNTAS_EN_INGLES],
    INSTRUCCIONES_PRONOSTICADOR: [INSTRUCCIONES_PRONOSTICADOR, FORMA_DE_LOS_CONCEPTOS],
    INSTRUCCIONES_DESARROLLO: [INSTRUCCIONES_DESARROLLO, FORMA_DEL_EXAMEN],
    INSTRUCCIONES_CORRECCION: [INSTRUCCIONES_CORRECCION, FORMA_DE_LA_CORRECCION],
    INSTRUCCIONES_PLANIFICADORA: [INSTRUCCIONES_PLANIFICADORA, FORMA_DEL_PLAN],
    INSTRUCCIONES_TRADUCTOR: [INSTRUCCIONES_TRADUCTOR, FORMA_DE_LA_TRADUCCION],
    INSTRUCCIONES_AL_LADO: [INSTRUCCIONES_AL_LADO, FORMA_DE_LOS_PARRAFOS],
    INSTRUCCIONES_FEYNMAN: [INSTRUCCIONES_FEYNMAN, FORMA_DE_LA_VALORACION],
    INSTRUCCIONES_FEYNMAN_EN_INGLES: [INSTRUCCIONES_FEYNMAN_EN_INGLES, FORMA_DE_LA_EXPLICACION],
    INSTRUCCIONES_ORIENTADORA: [INSTRUCCIONES_ORIENTADORA, FORMA_DE_LAS_OPCIONES],
  } as const;
  for (const [quien, [instrucciones, forma]] of Object.entries(encargos)) {
    expect(desajustes(leerJsonDeIa(instrucciones, quien), forma), quien).toEqual([]);
  }
});
