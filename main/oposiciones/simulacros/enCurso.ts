import { randomUUID } from "node:crypto";
import type { FormatoDeSimulacro, PedidoDeSimulacro, PruebaDeOposicion } from "../../../bridge/contrato/oposiciones.ts";
import type { PaqueteDeOposicion } from "../../../bridge/contrato/paqueteDeOposicion.ts";
import type { Azar } from "../../../comun/azar.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { leerObjeto } from "../../../comun/objetos.ts";
import { borrarAjuste, enTransaccionDeLaBase, escribirAjuste, leerAjuste } from "../../datos/index.ts";
import type { OposicionAbierta } from "../abrir.ts";
import { ajusteDelBorrador, contarRato } from "../modulo.ts";
import { buscarPorReferencia, nombresDePartes, preguntaAPresentar, type PreguntaConSolucion } from "../preguntas.ts";
import { elegirFormato } from "./formatos.ts";
import { montarSimulacro } from "./montar.ts";

/** El que se está haciendo, uno por oposición: se sigue con las mismas preguntas las veces que haga falta. */
interface SimulacroGuardado {
  readonly id: string;
  readonly formato: FormatoDeSimulacro;
  readonly titulo: string;
  readonly aviso: string | null;
  readonly detalle: string;
  readonly preguntas: readonly { readonly ref: string; readonly escenario: number | null }[];
  readonly supuestos: readonly string[];
}

const AVISO_SIMULACRO_PERDIDO =
  "Ese simulacro ya no está (se entregó, se descartó o empezaste otro). Empieza uno nuevo.";

const ajusteDelSimulacro = (clave: string) => `oposiciones.${clave}.simulacro`;

export function empezarSimulacro(
  { clave, paquete }: OposicionAbierta,
  pedido: PedidoDeSimulacro,
  azar?: Azar,
): PruebaDeOposicion {
  const formato = elegirFormato(paquete, pedido);
  const { preguntas, supuestos, aviso, detalle } = montarSimulacro(paquete, formato, azar);
  if (preguntas.length === 0) throw new ErrorDeUso("Esta oposición todavía no trae preguntas para un simulacro.");
  const simulacro: SimulacroGuardado = {
    id: `sim-${randomUUID()}`,
    formato,
    titulo: `Simulacro · ${formato.titulo}`,
    aviso,
    detalle,
    preguntas: preguntas.map(({ pregunta: { ref }, escenario }) => ({ ref, escenario })),
    supuestos,
  };
  enTransaccionDeLaBase(() => {
    escribirAjuste(ajusteDelSimulacro(clave), JSON.stringify(simulacro));
    borrarAjuste(ajusteDelBorrador(clave, "simulacro"));
    contarRato(clave);
  });
  return pruebaDeSimulacro(paquete, simulacro);
}

export function leerSimulacro(clave: string, id: string): SimulacroGuardado {
  const simulacro = leerObjeto(leerAjuste(ajusteDelSimulacro(clave))) as unknown as SimulacroGuardado;
  if (simulacro.id !== id) throw new ErrorDeUso(AVISO_SIMULACRO_PERDIDO);
  return simulacro;
}

export const olvidarSimulacro = (clave: string): void => borrarAjuste(ajusteDelSimulacro(clave));

/** Falla si el paquete se ha puesto al día y ya no trae alguna de sus preguntas. */
export function solucionesDelSimulacro(
  paquete: PaqueteDeOposicion,
  { preguntas }: SimulacroGuardado,
): PreguntaConSolucion[] {
  const partes = nombresDePartes(paquete);
  return preguntas.map(({ ref }) => {
    const pregunta = buscarPorReferencia(paquete, ref, partes);
    if (!pregunta) throw new ErrorDeUso("Una de las preguntas no está en esta oposición.");
    return pregunta;
  });
}

export function pruebaDeSimulacro(paquete: PaqueteDeOposicion, simulacro: SimulacroGuardado): PruebaDeOposicion {
  const { id, titulo, formato, aviso, detalle, preguntas, supuestos } = simulacro;
  const porId = new Map(paquete.supuestos.map((supuesto) => [supuesto.id, supuesto]));
  return {
    que: "simulacro",
    referencia: id,
    titulo,
    minutos: formato.minutos,
    penalizacion: formato.penalizacion,
    escenarios: supuestos.map((suyo) => {
      const supuesto = porId.get(suyo);
      if (!supuesto) throw new ErrorDeUso("Uno de los supuestos no está en esta oposición.");
      return { titulo: supuesto.titulo, texto: supuesto.escenario };
    }),
    preguntas: solucionesDelSimulacro(paquete, simulacro).map((pregunta, i) =>
      preguntaAPresentar(pregunta, preguntas[i]!.escenario),
    ),
    aviso,
    formato,
    detalle,
  };
}
