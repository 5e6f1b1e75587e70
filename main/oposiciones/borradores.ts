import type { BorradorDeOposicion, ClaseDePrueba, PruebaDeOposicion } from "../../bridge/contrato/oposiciones.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { esObjeto, leerObjeto } from "../../comun/objetos.ts";
import { type LetraDeOpcion, letrasDeOpcion } from "../../comun/oposiciones/paquete.ts";
import { borrarAjuste, enTransaccionDeLaBase, escribirAjuste, leerAjuste } from "../datos/index.ts";
import type { OposicionAbierta } from "./abrir.ts";
import { exigirExamen, exigirSupuesto, pruebaDeExamen, pruebaDeSupuesto } from "./examenes.ts";
import { ajusteDelBorrador, contarRato, lenguaDeContenido } from "./modulo.ts";
import { leerSimulacro, olvidarSimulacro, pruebaDeSimulacro } from "./simulacros/enCurso.ts";

/** Una semana. */
const SEGUNDOS_MAXIMOS = 168 * 3600;

/** Guarda por dónde va una prueba, tantas veces como haga falta: por eso cuenta también como estudio. */
export function guardarBorrador(oposicion: OposicionAbierta, que: ClaseDePrueba, borrador: unknown): void {
  const { clave } = oposicion;
  const prueba = rehacerPrueba(oposicion, que, leerReferenciaDe(borrador));
  escribirAjuste(ajusteDelBorrador(clave, que), JSON.stringify(comprobarBorrador(borrador, prueba)));
  contarRato(clave);
}

/** Un simulacro descartado no deja tampoco sus preguntas. */
export const descartarBorrador = (clave: string, que: ClaseDePrueba): void =>
  enTransaccionDeLaBase(() => {
    borrarAjuste(ajusteDelBorrador(clave, que));
    if (que === "simulacro") olvidarSimulacro(clave);
  });

/** Si el paquete se ha puesto al día y ya no casa con él, se olvida: no se puede seguir. */
export function recuperarBorrador(
  oposicion: OposicionAbierta,
  que: ClaseDePrueba,
): { borrador: BorradorDeOposicion; prueba: PruebaDeOposicion } | null {
  const ajuste = ajusteDelBorrador(oposicion.clave, que);
  const guardado = leerAjuste(ajuste);
  if (guardado === null) return null;
  try {
    const leido = leerObjeto(guardado);
    const prueba = rehacerPrueba(oposicion, que, leerReferenciaDe(leido));
    return { borrador: comprobarBorrador(leido, prueba), prueba };
  } catch (fallo) {
    if (!(fallo instanceof ErrorDeUso)) throw fallo;
    borrarAjuste(ajuste);
    return null;
  }
}

export function olvidarBorradorDe(clave: string, que: ClaseDePrueba, referencia: string): void {
  const ajuste = ajusteDelBorrador(clave, que);
  if (leerObjeto(leerAjuste(ajuste))["referencia"] === referencia) borrarAjuste(ajuste);
}

function leerReferenciaDe(borrador: unknown): string {
  const referencia = esObjeto(borrador) ? borrador["referencia"] : null;
  if (typeof referencia !== "string" || referencia.length > 80) throw new ErrorDeUso("Eso no es de ninguna prueba.");
  return referencia;
}

function rehacerPrueba({ clave, paquete }: OposicionAbierta, que: ClaseDePrueba, id: string): PruebaDeOposicion {
  switch (que) {
    case "examen":
      return pruebaDeExamen(exigirExamen(paquete, id));
    case "supuesto":
      return pruebaDeSupuesto(exigirSupuesto(paquete, id), lenguaDeContenido(clave));
    case "simulacro":
      return pruebaDeSimulacro(paquete, leerSimulacro(clave, id));
    default:
      return que satisfies never;
  }
}

const enRango = (valor: unknown, maximo: number): number =>
  typeof valor === "number" && Number.isFinite(valor) ? Math.min(maximo, Math.max(0, Math.round(valor))) : 0;

/** El borrador limpio: sólo lo que es de esa prueba. */
function comprobarBorrador(borrador: unknown, { que, referencia, preguntas }: PruebaDeOposicion): BorradorDeOposicion {
  if (!esObjeto(borrador)) throw new ErrorDeUso("Lo que llevas no se entiende.");
  const { elegidas, marcadas, segundos, i, conPausas } = borrador;
  if (borrador["que"] !== que) throw new ErrorDeUso("Eso no es de esta prueba.");
  const opciones = new Map(preguntas.map((pregunta) => [pregunta.ref, pregunta.opciones.length]));

  if (!esObjeto(elegidas)) throw new ErrorDeUso("Lo contestado no se entiende.");
  for (const [ref, letra] of Object.entries(elegidas)) {
    const cuantas = opciones.get(ref);
    if (cuantas === undefined) throw new ErrorDeUso("Una respuesta no es de esta prueba.");
    if (!letrasDeOpcion.slice(0, cuantas).includes(letra as LetraDeOpcion)) {
      throw new ErrorDeUso("Una respuesta no es ninguna de sus opciones.");
    }
  }
  if (!Array.isArray(marcadas)) throw new ErrorDeUso("Las marcadas no se entienden.");
  if (!marcadas.every((ref) => opciones.has(ref as string))) {
    throw new ErrorDeUso("Una marcada no es de esta prueba.");
  }
  return {
    que,
    referencia,
    elegidas: elegidas as BorradorDeOposicion["elegidas"],
    marcadas: [...new Set(marcadas as string[])],
    segundos: enRango(segundos, SEGUNDOS_MAXIMOS),
    i: Number.isInteger(i) ? enRango(i, preguntas.length - 1) : 0,
    conPausas: conPausas === true,
  };
}
