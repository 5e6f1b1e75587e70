import { setImmediate as cederElTurno } from "node:timers/promises";
import { exigirEntero, exigirTexto, leerFicha } from "../../bridge/comprobadores.ts";
import type { CorreccionDeVerbos, EjercicioDeVerbos, RespuestaDeEjercicio } from "../../bridge/contrato/verbos.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import type { LenguaDeVerbos, PersonaDeVerbo } from "../../comun/verbos/lenguas.ts";
import { contarRatoDelModulo } from "../agenda/index.ts";
import { enTransaccionDeLaBase } from "../datos/index.ts";
import { type CorreccionDeEjercicio, corregirRespuesta, loQueSeRepasa } from "./ejercicios/corregir.ts";
import { ejercicioDesdeFuera } from "./ejercicios/desdeFuera.ts";
import { generando, type Practica } from "./ejercicios/generar.ts";
import { prepararIndice } from "./formas/indice.ts";
import { ajusteDeLaAsignatura, exigirLenguaActiva } from "./modulo.ts";
import { verboAlRepaso } from "./tarjetas.ts";

export async function practicar(practica: Practica): Promise<EjercicioDeVerbos[]> {
  if (practica.tipos?.length === 0) throw new ErrorDeUso("Elige al menos un tipo de ejercicio.");
  await prepararIndice(practica.lengua);
  const ejercicios: EjercicioDeVerbos[] = [];
  for (const ejercicio of generando(practica)) {
    if (ejercicio) ejercicios.push(ejercicio);
    await cederElTurno();
  }
  return ejercicios;
}

const leerPersona = (valor: unknown) =>
  valor === null ? null : (exigirEntero(0, 5, "Persona")(valor) as PersonaDeVerbo);
const leerIdentificacion = leerFicha("Respuesta", {
  infinitivo: exigirTexto(80, "Verbo"),
  tiempo: exigirTexto(60, "Tiempo"),
  persona: leerPersona,
});

export interface Contestado {
  readonly ejercicio: EjercicioDeVerbos;
  readonly respuesta: RespuestaDeEjercicio;
  readonly correccion: CorreccionDeEjercicio;
}

/** Un ejercicio que vuelve de la ventana, con lo que se ha contestado. */
export async function corregirPedido(devuelto: unknown, contestado: unknown): Promise<Contestado> {
  const ejercicio = ejercicioDesdeFuera(devuelto);
  if (typeof ejercicio === "string") throw new ErrorDeUso(ejercicio);
  exigirLenguaActiva(ejercicio.lengua);
  const respuesta =
    ejercicio.tipo === "identificar" ? leerIdentificacion(contestado) : exigirTexto(600, "Respuesta")(contestado);
  await prepararIndice(ejercicio.lengua);
  return { ejercicio, respuesta, correccion: corregirRespuesta(ejercicio, respuesta) };
}

/** El rato de hoy con esa lengua. Da el nombre de la asignatura en la que se suma, si está atada a alguna. */
export const contarRatoDeVerbos = (lengua: LenguaDeVerbos): string | null =>
  contarRatoDelModulo("verbos", ajusteDeLaAsignatura(lengua));

/** En la práctica, cada respuesta cuenta como estudio y lo que se falla va al repaso. */
export function apuntarPractica({
  ejercicio,
  correccion,
}: Contestado): Pick<CorreccionDeVerbos, "alRepaso" | "cuentaEn"> {
  const { lengua } = ejercicio;
  const fallado = correccion.veredicto === "mal" ? loQueSeRepasa(ejercicio) : null;
  return enTransaccionDeLaBase(() => ({
    cuentaEn: contarRatoDeVerbos(lengua),
    alRepaso: fallado ? verboAlRepaso(lengua, fallado.verbo, fallado.tiempo, "fallo", fallado.sentido) : "no",
  }));
}
