import { ErrorDeUso } from "../comun/errores.ts";

/** Una fila de las listas de arranque, cierre y despertar. */
export interface Paso {
  hacer(): unknown;
  /** Con qué frase se apunta su fallo en el registro, y entonces se sigue. Sin ella, un fallo corta la lista. */
  readonly siFalla?: string;
  /** El siguiente no espera a que termine. */
  readonly deFondo?: boolean;
}

/** Da los pasos uno tras otro, mientras tenga sentido seguir. */
export async function darPasos(pasos: readonly Paso[], seguir = () => true): Promise<void> {
  for (const paso of pasos) {
    if (!seguir()) return;
    const dado = darPaso(paso, seguir);
    if (!paso.deFondo) await dado;
  }
}

async function darPaso(paso: Paso, seguir: () => boolean): Promise<void> {
  try {
    await paso.hacer();
  } catch (fallo) {
    if (!seguir()) return; // le han cerrado los datos a mitad, y ya no importa
    if (paso.siFalla === undefined) throw fallo;
    console.error(paso.siFalla, fallo instanceof ErrorDeUso ? fallo.message : fallo);
  }
}
