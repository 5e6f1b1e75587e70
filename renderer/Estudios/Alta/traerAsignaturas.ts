import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import { conComa } from "../../../comun/texto/numeros.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import type { AsignaturaEnMarcha, Color } from "./cursoEnMarcha.ts";
import { temarioComoTexto } from "./temarioComoTexto.ts";

const mismoNombre = (nombre: string) => nombre.trim().toLowerCase();

/** Las asignaturas de un curso que ya existe, con su profesor, sus pesos y su temario, menos las que ya están. */
export async function traerAsignaturas(
  curso: number,
  yaEstan: readonly AsignaturaEnMarcha[],
  primerColor: Color,
): Promise<AsignaturaEnMarcha[]> {
  const repetidas = new Set(yaEstan.map(({ nombre }) => mismoNombre(nombre)));
  const suyas = (await pedirConAviso(() => orvela.asignaturas.listar(curso))) ?? [];
  return Promise.all(
    suyas
      .filter(({ nombre }) => !repetidas.has(mismoNombre(nombre)))
      .map((asignatura) => traerAsignatura(asignatura, primerColor)),
  );
}

async function traerAsignatura(asignatura: Asignatura, primerColor: Color): Promise<AsignaturaEnMarcha> {
  const temas = (await pedirConAviso(() => orvela.temas.listar(asignatura.id))) ?? [];
  const traido = temarioComoTexto(temas);
  return {
    clave: crypto.randomUUID(),
    nombre: asignatura.nombre,
    color: asignatura.color ?? primerColor,
    profesorNombre: asignatura.profesor_nombre ?? "",
    profesorEmail: "",
    profesorTutorias: "",
    pesoExamen: conComa(asignatura.peso_examen),
    pesoPracticas: conComa(asignatura.peso_practicas),
    notaMinima: conComa(asignatura.nota_minima),
    temario: traido.texto,
    lineas: traido.lineas.length,
    traido,
  };
}
