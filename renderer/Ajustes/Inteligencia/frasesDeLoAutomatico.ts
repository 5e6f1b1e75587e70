import type { EstadoAutomatico, ParteDelDia, PlanDeLaNoche } from "../../../bridge/contrato/ia.ts";
import type { NocheHecha } from "../../../bridge/contrato/sistema.ts";
import { dineroEnEuros } from "../../../comun/texto/numeros.ts";
import { contar, enumerar } from "../../../comun/texto/textos.ts";
import { formatearFechaCorta } from "../../../comun/tiempo/fechas.ts";

export const NOMBRES_DE_PASOS = {
  apuntes: "Apuntes",
  esquema: "Esquema",
  preguntas: "Preguntas",
  prevision: "Lo que va a caer",
} as const;

type Dias = Pick<EstadoAutomatico, "hoy" | "ayer">;

/** «hoy», «ayer» o la fecha. */
export function decirElDia(dia: string, { hoy, ayer }: Dias): string {
  if (dia === hoy.dia) return "hoy";
  return dia === ayer.dia ? "ayer" : `el ${formatearFechaCorta(dia)}`;
}

/** Lo que se hizo solo en un día y lo que costó; nada si no pasó nada. */
export function resumirLoAutomatico(parte: ParteDelDia, dia: "Hoy" | "Ayer"): string | null {
  const { apuntes, esquemas, preguntas, previsiones, fallidos, centimos } = parte;
  const cuentas = [
    [apuntes, contar(apuntes, "apunte", "apuntes")],
    [esquemas, contar(esquemas, "esquema", "esquemas")],
    [preguntas, `preguntas de ${contar(preguntas, "apunte", "apuntes")}`],
    [previsiones, contar(previsiones, "previsión de lo que va a caer", "previsiones de lo que va a caer")],
  ] as const;
  const hecho = cuentas.flatMap(([cuantos, texto]) => (cuantos > 0 ? [texto] : []));
  if (hecho.length === 0 && fallidos === 0 && centimos === 0) return null;
  const dinero = dineroEnEuros(centimos);
  const loHecho =
    hecho.length > 0
      ? `${dia} ha hecho sola ${enumerar(hecho)}, por ${dinero}.`
      : `${dia} no ha terminado nada, y ha gastado ${dinero}.`;
  return fallidos === 0 ? loHecho : `${loHecho} ${decirLosFallidos(fallidos)}`;
}

const decirLosFallidos = (cuantos: number) =>
  `${contar(cuantos, "paso falló o no dejó nada", "pasos fallaron o no dejaron nada")} después de pagar: va en ese total, y no se vuelve a intentar solo. Si lo quieres, pídelo con su botón, en el documento o en la pestaña «Lo que va a caer».`;

/** Por qué se paró no se repite si ya está dicho encima. */
export function resumirLaNoche(
  { hoy, ayer, parada }: Dias & Pick<EstadoAutomatico, "parada">,
  noche: NocheHecha,
): string {
  const { dia, hora, encolados, nota } = noche;
  const hecho =
    encolados === 0
      ? "no había nada pendiente que pudiera hacer."
      : `puso ${contar(encolados, "paso", "pasos")} en la cola.`;
  const fue = `La pasada de noche fue ${decirElDia(dia, { hoy, ayer })} a las ${hora}: ${hecho}`;
  return nota === null || nota === parada?.explicacion ? fue : `${fue} ${nota}`;
}

const LINEAS_A_LA_VISTA = 8;

interface PlanEnFrases {
  /** En vez de la lista, si no hay ninguna línea. */
  readonly sinNada: string | null;
  readonly lineas: readonly { readonly que: string; readonly coste: string }[];
  /** Lo que sigue a la lista, una frase por línea. */
  readonly detras: readonly string[];
}

/** Lo que hará la próxima noche, y lo más que puede costar. */
export function contarLaNoche({ saltada, lineas, nada, techo, esperan }: PlanDeLaNoche): PlanEnFrases {
  if (saltada) {
    const sinNada = "Esta noche no va a hacer nada: se la has saltado. Mañana vuelve sola.";
    return { sinNada, lineas: [], detras: [] };
  }
  const resto = lineas.length - LINEAS_A_LA_VISTA;
  const detras = [
    resto > 0 &&
      `Y ${resto === 1 ? "uno más, que también entra y está contado" : `${resto} más, que también entran y están contados`} en lo de abajo.`,
    techo > 0 && `Todo junto, como mucho ${dineroEnEuros(techo)}. Lo normal es bastante menos.`,
    esperan > 0 &&
      lineas.length > 0 &&
      `${contar(esperan, "trabajo más espera a otra noche: no cabe", "trabajos más esperan a otra noche: no caben")} en el tope de un día.`,
    nada === null && "Es lo que hay ahora. Lo que entre antes de esa hora entra también.",
  ];
  return {
    sinNada: lineas.length === 0 ? (nada ?? "Esta noche no hay nada que hacer.") : null,
    lineas: lineas
      .slice(0, LINEAS_A_LA_VISTA)
      .map(({ que, titulo, cota }) =>
        que === "copia"
          ? { que: titulo, coste: "no cuesta nada" }
          : { que: `${NOMBRES_DE_PASOS[que]} de «${titulo}»`, coste: `hasta ${dineroEnEuros(cota)}` },
      ),
    detras: detras.filter((frase) => frase !== false),
  };
}
