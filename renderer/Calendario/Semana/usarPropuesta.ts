import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { BloqueDeLaSemana, PlanDeLaSemana } from "../../../bridge/contrato/plan.ts";
import { contar } from "../../../comun/texto/textos.ts";
import {
  type AccionDeAviso,
  AlmacenDeAvisos,
  AlmacenDeHoy,
  avisarCambioDeCalendario,
  hacerConAviso,
  usarPeticionConFallo,
} from "../../almacenes/index.ts";
import { AlmacenDelAspecto } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

/** La semana que se propone y lo que se va decidiendo de ella. No se guarda nada hasta que se acepta un bloque. */
export function usarPropuesta(alVerlos: (dias: readonly string[]) => AccionDeAviso | undefined) {
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  const { sola, minutosAlDia, bloque } = AlmacenDelAspecto(({ semana }) => semana);
  const [plan, ponerPlan] = useState<PlanDeLaSemana | null>(null);
  const [pidiendo, esperar, fallo] = usarPeticionConFallo();
  const [decididos, ponerDecididos] = useState<ReadonlySet<string>>(() => new Set());
  const [apuntando, ponerApuntando] = useState<string | null>(null);

  const pedir = async () => {
    ponerPlan(null);
    const propuesto = await esperar(() => orvela.plan.semana(minutosAlDia, bloque));
    if (!propuesto) return;
    ponerPlan(propuesto);
    ponerDecididos(new Set());
  };

  const yaSalioSola = useRef(false);
  const pedirSola = useEffectEvent(pedir);
  useEffect(() => {
    if (!sola || yaSalioSola.current) return;
    yaSalioSola.current = true;
    void pedirSola();
  }, [sola]);

  const decidir = (clave: string) => ponerDecididos((antes) => new Set(antes).add(clave));
  const guardar = async ({ clave, dia, desde, minutos, titulo, tareaId, eventoId }: BloqueDeLaSemana) => {
    ponerApuntando(clave);
    const tope = plan?.minutosAlDia ?? minutosAlDia;
    const aceptado = { dia, desde, minutos, titulo, tareaId, eventoId, minutosAlDia: tope };
    const hecho = await hacerConAviso(() => orvela.plan.aceptarBloque(aceptado));
    if (hecho) decidir(clave);
    ponerApuntando(null);
    return hecho;
  };

  const deHoy = plan?.desde === hoy ? plan : null; // la de ayer empieza en un día que ya ha pasado
  const quedan = deHoy?.bloques.filter(({ clave }) => !decididos.has(clave)) ?? [];
  /** Lo apuntado en una semana que no es la que se ve parecería no estar en ningún sitio. */
  const contarlo = (texto: string, hechos: readonly BloqueDeLaSemana[]) => {
    AlmacenDeAvisos.getState().mostrar(texto, "hecho", alVerlos(hechos.map(({ dia }) => dia)));
    avisarCambioDeCalendario();
  };
  const apuntar = async (uno: BloqueDeLaSemana) => {
    if (await guardar(uno)) contarlo("Apuntado en tu calendario.", [uno]);
  };
  /** De uno en uno: cada uno se comprueba contra los que ya se han apuntado. */
  const apuntarTodos = async () => {
    const hechos: BloqueDeLaSemana[] = [];
    for (const uno of quedan) if (await guardar(uno)) hechos.push(uno);
    if (hechos.length === 0) return;
    contarlo(`${contar(hechos.length, "bloque apuntado", "bloques apuntados")} en tu calendario.`, hechos);
  };
  return { plan: deHoy, quedan, fallo, pidiendo, apuntando, pedir, descartar: decidir, apuntar, apuntarTodos };
}

export type Propuesta = ReturnType<typeof usarPropuesta>;
