import type {
  AnalisisDeTemas,
  IndiceDeOposicion,
  ProgresoDeTema,
  TemaParaEstudiar,
} from "../../bridge/contrato/oposiciones.ts";
import type { PaqueteDeOposicion } from "../../bridge/contrato/paqueteDeOposicion.ts";
import { MINIMO_PARA_FLOJO, temaDeId } from "../../comun/oposiciones/paquete.ts";
import { consejoDeBlanco, opcionesMasHabituales, textoDePenalizacion } from "../../comun/oposiciones/penalizacion.ts";
import { asignaturaAtada, cursoDelModulo } from "../agenda/index.ts";
import { tarjetasConClave } from "../tarjetas/index.ts";
import type { OposicionAbierta } from "./abrir.ts";
import { respuestasPorTema, testsPorTema, ultimosFallos } from "./intentos.ts";
import { ajusteDeLaAsignatura, contarRato, lenguaDeContenido } from "./modulo.ts";
import { formatoDeLaConvocatoria, ultimoExamenDeTuConvocatoria } from "./simulacros/formatos.ts";
import { exigirTema } from "./tests.ts";

/** Lo que abre la página: qué trae la oposición y cómo se lleva. */
export function indiceDeOposicion({ clave, paquete }: OposicionAbierta): IndiceDeOposicion {
  const { manifest, temas, examenes, supuestos, glosario } = paquete;
  const { criteriosTribunal: _, ...convocatoria } = manifest.convocatoria;
  const porId = new Map(temas.map((tema) => [tema.id, tema]));
  const enElRepaso = tarjetasConClave("oposicion", clave).map((tarjeta) => tarjeta.clave);
  return {
    clave,
    nombre: manifest.nombre,
    idioma: lenguaDeContenido(clave),
    actualizado: manifest.actualizado,
    convocatoria,
    temas: manifest.temas.map(({ id, bloque, titulo }) => {
      const { preguntas, apartados } = porId.get(id)!;
      return { id, bloque, titulo, preguntas: preguntas.length, apartados: apartados.length };
    }),
    glosario,
    progreso: progresoPorTema({ clave, paquete }, enElRepaso),
    enElRepaso,
    asignatura: asignaturaAtada(ajusteDeLaAsignatura(clave), cursoDelModulo().id).asignatura?.nombre ?? null,
    examenes: examenes.length,
    supuestos: supuestos.length,
    preguntas: temas.reduce((suma, { preguntas }) => suma + preguntas.length, 0),
    analisis: analisisPorTema({ clave, paquete }),
    consejo: consejoDeLaOposicion(paquete),
  };
}

function progresoPorTema({ clave, paquete }: OposicionAbierta, enElRepaso: readonly string[]): ProgresoDeTema[] {
  const tests = new Map(testsPorTema(clave).map((uno) => [uno.tema, uno]));
  const tarjetas = new Map<string, number>();
  for (const tarjeta of enElRepaso) {
    const [, tipo, id = ""] = tarjeta.split(":");
    if (tipo === "pregunta" || tipo === "apartado") tarjetas.set(temaDeId(id), (tarjetas.get(temaDeId(id)) ?? 0) + 1);
  }
  const preguntas = new Map(paquete.temas.map((tema) => [tema.id, tema.preguntas.length]));
  return paquete.manifest.temas.map(({ id }) => ({
    ...(tests.get(id) ?? { tests: 0, respondidas: 0, acertadas: 0, ultimo: null }),
    tema: id,
    preguntas: preguntas.get(id) ?? 0,
    enElRepaso: tarjetas.get(id) ?? 0,
  }));
}

function analisisPorTema({ clave, paquete }: OposicionAbierta): AnalisisDeTemas {
  const respuestas = new Map(respuestasPorTema(clave).map((uno) => [uno.tema, uno]));
  const fallos = Map.groupBy(ultimosFallos(clave), ({ tema }) => tema);
  const porTema = paquete.manifest.temas.map(({ id: tema }) => {
    const { respondidas, acertadas } = respuestas.get(tema) ?? { respondidas: 0, acertadas: 0 };
    const porcentaje = respondidas === 0 ? null : Math.round((acertadas / respondidas) * 100);
    return { tema, respondidas, acertadas, porcentaje, fallos: fallos.get(tema)?.length ?? 0 };
  });
  const flojos = porTema
    .filter(({ respondidas, porcentaje }) => respondidas >= MINIMO_PARA_FLOJO && porcentaje! < 100)
    .toSorted((a, b) => a.porcentaje! - b.porcentaje! || b.respondidas - a.respondidas)
    .slice(0, 3)
    .map(({ tema }) => tema);
  return { porTema, flojos, respondidas: porTema.reduce((suma, { respondidas }) => suma + respondidas, 0) };
}

function consejoDeLaOposicion(paquete: PaqueteDeOposicion): IndiceDeOposicion["consejo"] {
  const { penalizacion, penalizacionSabida } = formatoDeLaConvocatoria(paquete);
  const frase = consejoDeBlanco(penalizacion, opcionesDeLaOposicion(paquete), !penalizacionSabida);
  if (frase === null) return null;
  const deDonde = penalizacionSabida
    ? "Es lo que ha publicado tu tribunal."
    : `Todavía no se sabe si en tu examen los fallos restarán: el tribunal no lo ha publicado. La cuenta usa ${textoDePenalizacion(penalizacion).replace("resta ", "")}, que es lo habitual en otros tribunales.`;
  return { frase, deDonde };
}

/** Las que lleva su último examen; si no hay, las de los demás, y si tampoco, las del temario. */
function opcionesDeLaOposicion(paquete: PaqueteDeOposicion): number {
  const ultimo = ultimoExamenDeTuConvocatoria(paquete);
  const { examenes, temas } = paquete;
  const preguntas = (ultimo ? [ultimo] : examenes.length > 0 ? examenes : temas).flatMap(
    (donde): readonly { readonly opciones: readonly unknown[] }[] => donde.preguntas,
  );
  return opcionesMasHabituales(preguntas.map(({ opciones }) => opciones.length));
}

export function verTema({ clave, paquete }: OposicionAbierta, id: string): TemaParaEstudiar {
  const { preguntas, juegos: _, ...tema } = exigirTema(paquete, id);
  contarRato(clave);
  return {
    ...tema,
    oficial: paquete.manifest.temas.find((uno) => uno.id === id)?.oficial ?? "",
    preguntas: preguntas.length,
    preguntasPorApartado: Object.fromEntries(
      tema.apartados.map(({ id: suyo }) => [suyo, preguntas.filter(({ apartado }) => apartado === suyo).length]),
    ),
  };
}
