import type {
  AsignaturaDelTraspaso,
  PreviaDelTraspaso,
  TarjetasDelTraspaso,
} from "../../../bridge/contrato/traspaso.ts";
import { contar } from "../../../comun/texto/textos.ts";
import type { PlanDeAsignatura, PlanDelTraspaso, PlanDeTarjetas } from "./planearTraspaso.ts";

export function contarElPlan(plan: PlanDelTraspaso): PreviaDelTraspaso {
  const { peticion, origen, destino } = plan;
  const { fechas, tareas, notas } = plan.porVenir;
  const asignaturas = plan.asignaturas.map((una) => contarAsignatura(una, peticion.profesores));
  const tarjetasSinAsignatura = contarTarjetas(plan.sueltas);
  const nombre = destino?.nombre ?? ("nuevo" in peticion.destino ? peticion.destino.nuevo.nombre.trim() : "");
  return {
    origen: { id: origen.id, nombre: origen.nombre },
    destino: { id: destino?.id ?? null, nombre, nuevo: destino === null },
    asignaturas,
    ajustesDelCurso: peticion.ajustes ? frasesDeLosAjustes(plan) : [],
    modelos: plan.modelos.length,
    tarjetas: asignaturas.reduce((suma, { tarjetas }) => suma + tarjetas.traer, tarjetasSinAsignatura.traer),
    tarjetasSinAsignatura,
    temas: asignaturas.reduce((suma, { temas }) => suma + temas.nuevos, 0),
    porVenir: { fechas, tareas, notas },
  };
}

function contarAsignatura(plan: PlanDeAsignatura, conProfesores: boolean): AsignaturaDelTraspaso {
  const { origen, destino, como, temas } = plan;
  const nuevos = temas.filter((tema) => tema.destino === null).length;
  return {
    id: origen.id,
    nombre: origen.nombre,
    destino: { id: destino?.id ?? null, nombre: destino?.nombre ?? origen.nombre, como },
    temas: { nuevos, yaEstan: temas.length - nuevos },
    profesor: destino?.profesor_nombre ?? (conProfesores ? origen.profesor_nombre : null),
    tarjetas: contarTarjetas(plan),
  };
}

function contarTarjetas({ tarjetas, yaTraidas, sinEstrenarFuera }: PlanDeTarjetas): TarjetasDelTraspaso {
  const deClase = (cual: string) => tarjetas.filter(({ clase }) => clase === cual).length;
  return {
    traer: tarjetas.length,
    maduras: deClase("madura"),
    jovenes: deClase("joven"),
    nuevas: deClase("nueva"),
    yaTraidas,
    sinEstrenarFuera,
  };
}

function frasesDeLosAjustes({ origen, destino, asignaturas, modelos }: PlanDelTraspaso): string[] {
  return [
    origen.centro_nombre && !destino?.centro_id && `El centro: ${origen.centro_nombre}.`,
    origen.nivel && !destino?.nivel && `El nivel: ${origen.nivel}.`,
    origen.color && !destino?.color && "El color del curso.",
    asignaturas.length > 0 &&
      "De cada asignatura: código, créditos, color, pesos, nota mínima y objetivo. En las que ya estaban en el " +
        "destino, sólo lo que esté vacío (la nota mínima no se toca).",
    modelos.length > 0 &&
      (modelos.length === 1 ? "Un modelo de examen." : `${contar(modelos.length, "modelo", "modelos")} de examen.`),
  ].filter((frase): frase is string => Boolean(frase));
}
