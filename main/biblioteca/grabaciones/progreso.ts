import { fuentes, type ProgresoDeTranscripcion } from "../../../bridge/contrato/fuentes.ts";
import { avisarATodas } from "../../nucleo/index.ts";

/** Por dónde va cada grabación que se está transcribiendo. */
const enMarcha = new Map<number, ProgresoDeTranscripcion>();

export const progresoDeFuentes = (): ProgresoDeTranscripcion[] => [...enMarcha.values()];

export interface Progreso extends Disposable {
  readonly preparando: () => void;
  readonly transcribiendo: () => void;
  readonly avanzar: (porcentaje: number) => void;
}

/** Empieza a contar a las ventanas cómo va una transcripción, hasta que se suelta. */
export function empezarProgreso(fuenteId: number): Progreso {
  const empezo = Date.now();
  let actual: ProgresoDeTranscripcion;
  const poner = (cambios: Partial<ProgresoDeTranscripcion>) => {
    actual = { ...actual, porcentaje: null, ultimoAvance: null, ...cambios };
    enMarcha.set(fuenteId, actual);
    avisar();
  };
  const transcribiendo = () => poner({ fase: "transcribiendo", transcribiendoDesde: Date.now() });

  actual = { fuenteId, empezo, fase: "preparando", porcentaje: null, transcribiendoDesde: null, ultimoAvance: null };
  transcribiendo();
  return {
    transcribiendo,
    preparando: () => poner({ fase: "preparando", transcribiendoDesde: null }),
    avanzar: (porcentaje) => poner({ porcentaje, ultimoAvance: Date.now() }),
    [Symbol.dispose]() {
      // Con el mismo número puede haber empezado ya otra.
      if (enMarcha.get(fuenteId) !== actual) return;
      enMarcha.delete(fuenteId);
      avisar();
    },
  };
}

function avisar(): void {
  try {
    avisarATodas(fuentes.alAvanzar, progresoDeFuentes());
  } catch (fallo) {
    console.error("[voz] no se ha podido avisar a la ventana del progreso:", fallo);
  }
}
