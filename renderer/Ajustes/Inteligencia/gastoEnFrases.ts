import type { GastoDeIa, ProveedorIa } from "../../../bridge/contrato/ia.ts";
import { hoy, MESES } from "../../../comun/tiempo/fechas.ts";
import { IDENTIDAD } from "../../../comun/identidad.ts";
import type { Tono } from "../../kit/index.ts";

/** Del tope del mes, entre 0 y 100. */
export const parteDelTope = ({ mes, topeCentimos }: GastoDeIa) => Math.min(100, (mes / topeCentimos) * 100);

export function avisoDelTope(parte: number): string | null {
  if (parte < 80) return null;
  if (parte < 100) return `Vas por el ${Math.floor(parte)} % del tope del mes.`;
  return "Has llegado al tope. ORVELA sigue funcionando con el modelo más barato, y lo dirá cada vez que lo use.";
}

interface Reaprovechado {
  readonly insignia: string;
  readonly tono?: Tono;
  readonly frase: string;
}

type ProveedorPuesto = Pick<ProveedorIa, "clave" | "nombre">;

/** Cuánto del texto mandado no se ha vuelto a pagar entero, o por qué no hay nada. */
export function explicarLaCache(gasto: GastoDeIa, proveedor: ProveedorPuesto): Reaprovechado {
  const { entrada, cacheLectura, cacheEscritura } = gasto;
  // Probar la conexión son veinte palabras: no hay nada que reaprovechar, y un cero en rojo asustaría a quien empieza.
  const funciones = gasto.porFuncion.filter(({ funcion }) => funcion !== "mensaje_del_dia");
  if (funciones.length === 0) {
    return {
      insignia: gasto.porFuncion.length === 0 ? "Todavía sin llamadas" : "Todavía nada",
      frase: "Aquí se verá cuánto texto se está reaprovechando en vez de volver a mandarlo.",
    };
  }
  if (cacheLectura > 0) {
    return {
      insignia: `${Math.round((cacheLectura / (cacheLectura + entrada)) * 100)} %`,
      tono: "acento",
      frase: `Ese porcentaje del texto no se ha vuelto a pagar entero: se cobra la décima parte. Guardarlo la primera vez ha costado ${cacheEscritura.toLocaleString("es-ES")} tokens, y por eso la primera llamada de una asignatura sale más cara que las siguientes.`,
    };
  }
  if (proveedor.clave !== "anthropic") {
    return {
      insignia: "No aplica",
      frase: `Con ${proveedor.nombre} la caché no la controla ORVELA: si la aplica, se verá aquí; si no, este cero no es un fallo.`,
    };
  }
  if (funciones.every(({ funcion }) => funcion === "clasificar_fuente")) {
    return {
      insignia: "No aplica",
      frase:
        "Clasificar el material va al modelo más barato, y ahí el texto que se repite no llega al mínimo que hace falta para reaprovecharlo. No es un fallo: en cuanto escribas unos apuntes, esto empezará a subir.",
    };
  }
  return {
    insignia: "Cero",
    tono: "error",
    frase: `Si esto sigue en cero después de varias llamadas seguidas, es que algo cambia en la parte que debería repetirse y no se está reaprovechando nada. Cuéntalo en ${IDENTIDAD.soporte}.`,
  };
}

const MESES_A_LA_VISTA = 6;

/** Una columna por mes, del más antiguo a éste, también los que no tuvieron gasto; ninguna si no lo hubo en ninguno. */
export function ultimosMeses(meses: GastoDeIa["meses"], dia: string) {
  const mayor = Math.max(...meses.map(({ centimos }) => centimos), 0);
  if (mayor === 0) return [];
  const [ano = 0, mes = 1] = dia.split("-").map(Number);
  return Array.from({ length: MESES_A_LA_VISTA }, (_, i) => {
    const fecha = new Date(ano, mes - MESES_A_LA_VISTA + i, 1);
    const clave = hoy(fecha).slice(0, 7);
    const centimos = meses.find((uno) => uno.mes === clave)?.centimos ?? 0;
    return { clave, nombre: MESES[fecha.getMonth()]!, centimos, parte: centimos / mayor };
  });
}
