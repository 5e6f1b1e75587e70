import type { CierreDeRonda, ResultadoDeLaPruebaDeNivel } from "../../../bridge/contrato/ingles.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { NIVELES_MCER } from "../../../comun/idioma.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { escribirMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { actualizarCampos, enTransaccionDeLaBase } from "../../datos/index.ts";
import { apuntarNivel } from "../nivel/historialDeNivel.ts";
import { nivelMedido } from "../nivel/nivelDeIngles.ts";
import { aciertosPorArea, type Balance, resultadoDeLaPrueba, siguienteEscalon } from "./escalones.ts";
import {
  itemsPuestos,
  nivelDeLaRonda,
  nivelesVistos,
  obtenerPrueba,
  ponerItemsDeLaRonda,
  type PruebaGuardada,
} from "./pruebasGuardadas.ts";

type Puestos = ReturnType<typeof itemsPuestos>;

/** Cierra una ronda contestada entera: o pone la siguiente, o termina la prueba y apunta el nivel. */
export function cerrarRondaDeLaPrueba(id: number): CierreDeRonda {
  const prueba = obtenerPrueba(id);
  const puestos = itemsPuestos(id);
  const deAhora = puestos.filter(({ ronda }) => ronda === prueba?.ronda);
  const entera = deAhora.length > 0 && deAhora.every(({ elegida }) => elegida !== null);
  if (!prueba || prueba.terminada_en !== null || !entera) {
    throw new ErrorDeUso("Todavía te falta alguna pregunta de esta ronda.");
  }
  const balance = hacerBalance(deAhora, nivelDeLaRonda(prueba));
  const siguiente = ponerSiguienteRonda(prueba, balance);
  return {
    aciertos: balance.aciertos,
    preguntas: balance.preguntas,
    nivelDeLaRonda: balance.nivel,
    siguiente,
    resultado: siguiente === null ? terminarPrueba(id, puestos) : null,
  };
}

const hacerBalance = (puestos: Puestos, nivel = puestos[0]!.item.nivel): Balance => ({
  nivel,
  aciertos: puestos.filter(({ acertada }) => acertada).length,
  preguntas: puestos.length,
});

function ponerSiguienteRonda(prueba: PruebaGuardada, balance: Balance): Balance["nivel"] | null {
  const vistos = nivelesVistos(prueba);
  const siguiente = siguienteEscalon(balance, vistos);
  if (siguiente === null) return null;
  const ronda = prueba.ronda + 1;
  const cambios = { ronda, nivel_ronda: siguiente, escalones_vistos: [...vistos, siguiente].join(",") };
  enTransaccionDeLaBase(() => {
    actualizarCampos("ingles_prueba", prueba.id, cambios, Object.keys(cambios));
    ponerItemsDeLaRonda(prueba.id, siguiente, ronda);
  });
  return siguiente;
}

/** Un resultado por debajo del nivel que había no se pone: se propone. */
function terminarPrueba(id: number, puestos: Puestos): ResultadoDeLaPruebaDeNivel | null {
  const rondas = [...Map.groupBy(puestos, ({ ronda }) => ronda)].map(([ronda, suyos]) => ({
    ronda,
    ...hacerBalance(suyos),
  }));
  const resultado = resultadoDeLaPrueba(rondas);
  const areas = aciertosPorArea(puestos.map(({ item, acertada }) => ({ area: item.area, acertada })));
  const nivelAnterior = nivelMedido();
  const ahora = new Date();

  return enTransaccionDeLaBase(() => {
    const cierre = {
      terminada_en: escribirMarcaDeTiempo(ahora),
      nivel_resultado: resultado?.nivel,
      confianza: resultado?.confianza,
    };
    actualizarCampos("ingles_prueba", id, cierre, Object.keys(cierre));
    if (!resultado) return null;
    const { nivel, confianza } = resultado;
    const aplicado = nivelAnterior === null || NIVELES_MCER.indexOf(nivel) >= NIVELES_MCER.indexOf(nivelAnterior);
    const motivo = `Prueba de nivel: ${contar(resultado.rondas, "ronda", "rondas")}, ${puestos.length} preguntas.`;
    const apunte = { nivel, nivelAnterior, origen: "prueba", confianza, aplicado } as const;
    const fila = apuntarNivel({ ...apunte, detalle: { motivo, areas, rondas } }, ahora);
    return { ...resultado, areas, aplicado, propuestaId: aplicado ? null : fila };
  });
}
