import type { AsignaturaDelInforme, InformeDeCierre } from "../../../bridge/contrato/cierre.ts";
import { formatearMinutos } from "../../../comun/tiempo/duraciones.ts";
import { RESPUESTAS_PARA_DOMINIO } from "../../../comun/examen/limites.ts";
import { escribirDecimal, formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";

/** De dónde sale la nota de una asignatura: «final» o «media de 3 exámenes». */
export const decirOrigen = ({ origen, examenes }: AsignaturaDelInforme): string =>
  origen === "final" ? "final" : `media de ${contar(examenes, "examen", "exámenes")}`;

export function describirLasHoras({ minutosSinAsignatura }: InformeDeCierre): string {
  const frase =
    "La nota es la final si la apuntas; si no, la media de sus exámenes en modo examen (las prácticas no cuentan). Las horas son las de las sesiones que cerraste tú, no las que se cerraron solas.";
  return minutosSinAsignatura > 0
    ? `${frase} Además, ${formatearMinutos(minutosSinAsignatura)} sin asignatura.`
    : frase;
}

export function describirEvolucion({ evolucion, examenesEnModoExamen: total }: InformeDeCierre): string {
  const [primera] = evolucion;
  if (!primera) return "Ningún examen corregido en modo examen.";
  if (evolucion.length < total) {
    return `Las últimas ${evolucion.length} de ${total} notas en modo examen, sobre 10.${laRaya(evolucion.length)}`;
  }
  if (evolucion.length === 1) return `Una nota en modo examen: ${escribirDecimal(primera.nota, 2)}.`;
  return `${contar(total, "nota", "notas")} en modo examen, sobre 10.${laRaya(evolucion.length)}`;
}

const laRaya = (notas: number) => (notas > 1 ? " La raya discontinua marca el 5." : "");

/** Cuatro frases: lo estudiado, las tarjetas, las preguntas y las metas. */
export const describirElResto = (informe: InformeDeCierre): readonly string[] => [
  informe.minutos === null
    ? "Ninguna sesión de estudio apuntada."
    : `${formatearMinutos(informe.minutos)} de estudio apuntado.`,
  describirTarjetas(informe.tarjetas),
  describirPreguntas(informe.preguntas),
  describirMetas(informe.metas),
];

function describirTarjetas({ vivas, maduras, jovenes, nuevas, repasos }: InformeDeCierre["tarjetas"]): string {
  if (vivas === 0) return "Ninguna tarjeta de repaso.";
  const reparto = `${contar(maduras, "madura", "maduras")}, ${jovenes} en camino y ${nuevas} sin estrenar`;
  return `${contar(vivas, "tarjeta", "tarjetas")}: ${reparto}; ${contar(repasos, "repaso hecho", "repasos hechos")}.`;
}

function describirPreguntas({ banco, respuestas, aciertos, porcentaje }: InformeDeCierre["preguntas"]): string {
  const enElBanco = `${contar(banco, "pregunta", "preguntas")} en el banco.`;
  if (respuestas === 0) return `${enElBanco} Ninguna respuesta corregida.`;
  if (porcentaje === null) {
    const corregidas = contar(respuestas, "respuesta corregida", "respuestas corregidas");
    return `${enElBanco} ${corregidas}: pocas para dar un porcentaje (hacen falta ${RESPUESTAS_PARA_DOMINIO}).`;
  }
  return `${enElBanco} Acertaste ${aciertos} de ${respuestas} (${formatearPorcentaje(porcentaje)}).`;
}

function describirMetas({ delCurso, cumplidas, titulos }: InformeDeCierre["metas"]): string {
  if (delCurso === 0) return "Ninguna meta de este curso.";
  const frase = `${cumplidas} de ${contar(delCurso, "meta del curso cumplida", "metas del curso cumplidas")}`;
  return titulos.length > 0 ? `${frase}: ${titulos.join(", ")}.` : `${frase}.`;
}
