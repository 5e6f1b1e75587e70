import { rm } from "node:fs/promises";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { causaAlTrabajar } from "../../../comun/textosDeError.ts";
import {
  ajustesDeEsteOrdenador,
  apartarBase,
  guardarLaApartada,
  leerAjuste,
  obtenerCarpetaDeDatos,
  podarCopias,
  ponerOtraBase,
  rutaDeLaBaseNueva,
  TABLAS_DE_DRIVE,
  volverALaApartada,
} from "../../datos/index.ts";
import { arrancarServicios, pararServicios } from "../serviciosEnMarcha.ts";
import { avisoDeMasNueva, esMasNueva, type LoDeAhora, pideConfirmarElDiario } from "./informeDeCopia.ts";
import { limpiarTemporales } from "./listarCopias.ts";
import { baseDeLaCopia, loDeAhora, pedirAlRevisor } from "./mirarCopia.ts";
import type { Revision } from "./revisarCopia.ts";
import { conservarLoDeAqui } from "./loDeAqui.ts";

/**
 * Pone una copia en el sitio de los datos de ahora, que se guardan antes. La base queda cerrada: hay que reiniciar. Si
 * algo falla, todo sigue como estaba.
 */
export async function restaurarCopia(id: string, aceptaPerderElDiario: boolean): Promise<string> {
  const copia = await baseDeLaCopia(id);
  await pararServicios();
  try {
    const nueva = await preparar(copia, aceptaPerderElDiario);
    const deAntes = await cambiar(nueva);
    limpiarTemporales();
    podar();
    return deAntes;
  } catch (fallo) {
    await rm(rutaDeLaBaseNueva(), { force: true }).catch(() => {});
    await arrancarServicios();
    throw fallo;
  }
}

const NO_SE_HA_PODIDO = "No se ha podido restaurar. Tus datos de antes siguen en su sitio.";
const SIN_GUARDAR = "No se ha podido guardar lo que tienes ahora, así que no se ha restaurado nada.";

/** Se prepara al lado, con los datos de ahora todavía en uso, y se revisa lo que se va a poner. */
async function preparar(copia: string, aceptaPerderElDiario: boolean): Promise<string> {
  const ajustes = ajustesDeEsteOrdenador.map((clave) => [clave, leerAjuste(clave)] as const);
  const nueva = rutaDeLaBaseNueva();
  const preparada = await pedirAlRevisor({
    que: "preparar",
    copia,
    nueva,
    deAqui: { ajustes, seVacian: TABLAS_DE_DRIVE },
  });
  exigirQueValga(preparada!.revision, loDeAhora(), aceptaPerderElDiario);
  await conservarLoDeAqui(nueva);
  return nueva;
}

function exigirQueValga(copia: Revision, ahora: LoDeAhora, aceptaPerderElDiario: boolean): void {
  if (esMasNueva(copia, ahora)) throw new ErrorDeUso(avisoDeMasNueva(copia, ahora));
  if (!pideConfirmarElDiario(copia, ahora) || aceptaPerderElDiario) return;
  throw new ErrorDeUso(
    copia.diario === 0
      ? "Esta copia no trae el Diario y tú tienes días escritos en él. Para restaurarla hay que confirmar antes que el " +
          "Diario de ahora no viene con ella."
      : "Esta copia trae menos días de Diario de los que tienes ahora. Para restaurarla hay que confirmar antes que los " +
          "que no están en ella no vienen.",
  );
}

async function cambiar(nueva: string): Promise<string> {
  let loQueFalla = SIN_GUARDAR;
  try {
    await apartarBase();
    const deAntes = await guardarLaApartada();
    loQueFalla = NO_SE_HA_PODIDO;
    await ponerOtraBase(nueva);
    return deAntes;
  } catch (fallo) {
    volverALaApartada();
    console.error("[restaurar] no se ha podido:", fallo);
    const causa = causaAlTrabajar(fallo) ?? (fallo instanceof Error ? fallo.message : String(fallo));
    throw new ErrorDeUso(`${loQueFalla} (${causa})`);
  }
}

function podar(): void {
  try {
    podarCopias(obtenerCarpetaDeDatos());
  } catch (fallo) {
    console.error("[restaurar] no se han podido purgar las copias viejas:", fallo);
  }
}
