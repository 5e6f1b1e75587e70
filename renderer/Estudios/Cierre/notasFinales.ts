import type { AsignaturaDelInforme, NotaFinal, ResumenDelCurso } from "../../../bridge/contrato/cierre.ts";
import { esNotaFinalValida } from "../../../comun/curso/estudios.ts";
import { conComa, leerDecimal, mediaDeNotas } from "../../../comun/texto/numeros.ts";

/** Lo escrito en el campo de cada asignatura, por su número. */
export type NotasEscritas = Readonly<Record<number, string>>;

const teniaFinal = ({ origen, nota }: AsignaturaDelInforme) => origen === "final" && nota !== null;

export const escribirNotasGuardadas = (asignaturas: readonly AsignaturaDelInforme[]): NotasEscritas =>
  Object.fromEntries(asignaturas.filter(teniaFinal).map(({ asignatura_id, nota }) => [asignatura_id, conComa(nota)]));

type LecturaDeNota =
  | { readonly que: "nada" }
  | { readonly que: "nota"; readonly nota: number }
  /** Tenía final y se ha borrado. */
  | { readonly que: "quitar" }
  | { readonly que: "mal" };

export function leerNotaFinal(asignatura: AsignaturaDelInforme, escritas: NotasEscritas): LecturaDeNota {
  const texto = escritas[asignatura.asignatura_id]?.trim() ?? "";
  if (texto === "") return { que: teniaFinal(asignatura) ? "quitar" : "nada" };
  const nota = leerDecimal(texto);
  return nota !== undefined && esNotaFinalValida(nota) ? { que: "nota", nota } : { que: "mal" };
}

/** Lo que se manda al cerrar: las escritas y las que se quitan. Las que se dejan como estaban van también. */
export function notasParaCerrar(
  asignaturas: readonly AsignaturaDelInforme[],
  escritas: NotasEscritas,
): readonly NotaFinal[] {
  return asignaturas.flatMap((asignatura): NotaFinal[] => {
    const { asignatura_id } = asignatura;
    const leida = leerNotaFinal(asignatura, escritas);
    if (leida.que === "nota") return [{ asignatura_id, nota: leida.nota }];
    return leida.que === "quitar" ? [{ asignatura_id, nota: null }] : [];
  });
}

/** El informe como quedaría con las notas que se están escribiendo. */
export function conNotasEscritas(resumen: ResumenDelCurso, escritas: NotasEscritas): ResumenDelCurso {
  if (!resumen.detalle) return resumen;
  const asignaturas = resumen.detalle.asignaturas.map((asignatura) => ponerNota(asignatura, escritas));
  const media = mediaDeNotas(asignaturas.flatMap(({ nota }) => (nota === null ? [] : [{ nota }])));
  return {
    ...resumen,
    nota_media: media === null ? null : Math.round(media * 100) / 100,
    detalle: { ...resumen.detalle, asignaturas },
  };
}

function ponerNota(asignatura: AsignaturaDelInforme, escritas: NotasEscritas): AsignaturaDelInforme {
  const leida = leerNotaFinal(asignatura, escritas);
  if (leida.que === "nota") return { ...asignatura, origen: "final", nota: leida.nota };
  if (leida.que === "mal" && teniaFinal(asignatura)) return asignatura;
  const { mediaDeExamenes } = asignatura;
  return { ...asignatura, origen: mediaDeExamenes === null ? null : "examenes", nota: mediaDeExamenes };
}
