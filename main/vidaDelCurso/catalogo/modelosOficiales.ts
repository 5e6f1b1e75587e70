import type { ModeloOficial } from "../../../bridge/contrato/catalogo.ts";
import { FUENTES_OFICIALES } from "./fuentesOficiales.ts";

const MAYORES_DE_25_EN_CATALUNA = {
  titulacion: "Acceso a la universidad para mayores de 25",
  ambito: "Cataluña",
  formato: "desarrollo",
  notaCorte: 4,
  fuente: FUENTES_OFICIALES.accesoEnCataluna,
  verificadoEn: "2026-09-03",
} as const;

const PUNTO_DE_PARTIDA = { ambito: "Sin comprobar", notaCorte: 5, verificadoEn: "" } as const;

/** Los exámenes que se conocen y, para los que cambian en cada sitio, de dónde partir. */
export const MODELOS_OFICIALES: readonly ModeloOficial[] = [
  {
    ...MAYORES_DE_25_EN_CATALUNA,
    clave: "cat25-general-comentario",
    nombre: "Fase general · Comentario de texto",
    minutos: 90,
    instrucciones:
      "Lee el texto y responde a las preguntas. Se valora la comprensión, la estructura de la respuesta y la corrección " +
      "de la lengua.",
  },
  {
    ...MAYORES_DE_25_EN_CATALUNA,
    clave: "cat25-general-lengua",
    nombre: "Fase general · Lengua (catalana, castellana o extranjera)",
    minutos: 60,
    instrucciones:
      "Ejercicio de lengua. En la prueba real los tres ejercicios de lengua comparten una franja de 180 minutos.",
  },
  {
    ...MAYORES_DE_25_EN_CATALUNA,
    clave: "cat25-especifica",
    nombre: "Fase específica · materia de la opción",
    minutos: 90,
    instrucciones:
      "Materia de la opción elegida. En la prueba real las dos materias de la opción comparten una franja de 180 minutos.",
  },
  {
    ...PUNTO_DE_PARTIDA,
    clave: "generico-test-oposicion",
    titulacion: "Oposición (punto de partida)",
    nombre: "Test de oposición",
    formato: "test",
    cuantas: 100,
    opciones: 4,
    minutos: 100,
    penaliza: 1 / 3,
    instrucciones:
      "Cada respuesta incorrecta resta un tercio del valor de una correcta. Las preguntas en blanco no restan.",
    fuente:
      "Punto de partida, no un examen oficial: el número de preguntas y la penalización cambian en cada convocatoria. " +
      "Ajústalo con tus bases.",
  },
  {
    ...PUNTO_DE_PARTIDA,
    clave: "generico-desarrollo",
    titulacion: "Examen de desarrollo (punto de partida)",
    nombre: "Examen de desarrollo",
    formato: "desarrollo",
    minutos: 120,
    fuente: "Punto de partida, no un examen oficial. Ajústalo con lo que te diga tu profesor.",
  },
];
