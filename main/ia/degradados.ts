import { type AvisoDeDegradado, ia } from "../../bridge/contrato/ia.ts";
import { type FuncionIa, nombreDeFuncion } from "../../comun/inteligencia/funciones.ts";
import { dineroEnEuros } from "../../comun/texto/numeros.ts";
import { avisarATodas } from "../nucleo/index.ts";
import type { Eleccion } from "./elegirModelo.ts";

const AVISOS_GUARDADOS = 20;
/** Los que no han encontrado ventana, o la han encontrado bloqueada. */
const apartados: AvisoDeDegradado[] = [];

export function avisarDeDegradado(funcion: FuncionIa, eleccion: Eleccion): void {
  const { modelo, modeloDeSiempre: enVezDe, gastadoCentimos, topeCentimos } = eleccion;
  const nombre = nombreDeFuncion(funcion);
  const frase =
    `«${nombre}» se ha hecho con el modelo barato (${modelo}) en vez de con ${enVezDe}, porque este mes llevas ` +
    `${dineroEnEuros(gastadoCentimos)} de un tope de ${dineroEnEuros(topeCentimos)}. El tope se sube en Ajustes → Inteligencia.`;
  const aviso = { funcion, nombre, modelo, enVezDe, gastadoCentimos, topeCentimos, frase };
  if (avisarATodas(ia.alDegradar, aviso) > 0) return;
  apartados.push(aviso);
  if (apartados.length > AVISOS_GUARDADOS) apartados.shift();
}

/** Se dan una sola vez, del más antiguo al más reciente. */
export const sacarAvisos = (): AvisoDeDegradado[] => apartados.splice(0);
