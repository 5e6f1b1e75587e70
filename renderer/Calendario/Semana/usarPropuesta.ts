import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { BloqueDeLaSemana, PlanDeLaSemana } from "../../../bridge/contrato/plan.ts";
import { contar } from "../../../comun/texto/textos.ts";
import {
  AlmacenDeAvisos,
  AlmacenDeHoy,
  avisarCambioDeCalendario,
  hacerConAviso,
  limpiarError,
} from "../../almacenes/index.ts";
import { AlmacenDelAspecto } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

/** La semana que se propone y lo que se va decidiendo de ella. No se guarda nada hasta que se acepta un bloque. */
export function usarPropuesta() {
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  const { sola, minutosAlDia, bloque } = AlmacenDelAspecto(({ semana }) => semana);
  const [plan, ponerPlan] = useState<PlanDeLaSemana | null>(null);
  const [fallo, ponerFallo] = useState<string | null>(null);
  const [pidiendo, ponerPidiendo] = useState(false);
  const [decididos, ponerDecididos] = useState<ReadonlySet<string>>(() => new Set());
  const [apuntando, ponerApuntando] = useState<string | null>(null);

  const pedir = async () => {
    ponerPidiendo(true);
    ponerPlan(null);
    ponerFallo(null);
    try {
      ponerPlan(await orvela.plan.semana(minutosAlDia, bloque));
      ponerDecididos(new Set());
    } catch (error) {
      ponerFallo(limpiarError(error));
    }
    ponerPidiendo(false);
  };

  const yaSalioSola = useRef(false);
  const pedirSola = useEffectEvent(pedir);
  useEffect(() => {
    if (!sola || yaSalioSola.current) return;
    yaSalioSola.current = true;
    void pedirSola();
  }, [sola]);

  const decidir = (clave: string) => ponerDecididos((antes) => new Set(antes).add(clave));
  const guardar = async (
    { clave, dia, desde, minutos, titulo, tareaId, eventoId }: BloqueDeLaSemana,
    exito?: string,
  ) => {
    ponerApuntando(clave);
    const tope = plan?.minutosAlDia ?? minutosAlDia;
    const aceptado = { dia, desde, minutos, titulo, tareaId, eventoId, minutosAlDia: tope };
    const hecho = await hacerConAviso(() => orvela.plan.aceptarBloque(aceptado), exito);
    if (hecho) decidir(clave);
    ponerApuntando(null);
    return hecho;
  };

  const deHoy = plan?.desde === hoy ? plan : null; // la de ayer empieza en un día que ya ha pasado
  const quedan = deHoy?.bloques.filter(({ clave }) => !decididos.has(clave)) ?? [];
  const apuntar = async (uno: BloqueDeLaSemana) => {
    if (await guardar(uno, "Apuntado en tu calendario.")) avisarCambioDeCalendario();
  };
  /** De uno en uno: cada uno se comprueba contra los que ya se han apuntado. */
  const apuntarTodos = async () => {
    let hechos = 0;
    for (const uno of quedan) if (await guardar(uno)) hechos++;
    if (hechos === 0) return;
    const cuantos = contar(hechos, "bloque apuntado", "bloques apuntados");
    AlmacenDeAvisos.getState().mostrar(`${cuantos} en tu calendario.`);
    avisarCambioDeCalendario();
  };
  return { plan: deHoy, quedan, fallo, pidiendo, apuntando, pedir, descartar: decidir, apuntar, apuntarTodos };
}

export type Propuesta = ReturnType<typeof usarPropuesta>;
