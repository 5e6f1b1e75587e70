import { hoy } from "../../../../comun/tiempo/fechas.ts";
import { textoDeErrorDeLectura } from "../../../../comun/textosDeError.ts";
import { despertarCola } from "../../../biblioteca/index.ts";
import { viendoElEjemplo } from "../../../cursos/index.ts";
import { estaAbiertaLaBase } from "../../../datos/index.ts";
import { encolarPendientes } from "../encolar.ts";
import { apuntarFalloDeNoche, apuntarNoche, nocheEncendida, saltadaAhora, ultimaNoche } from "./ajustesDeLaNoche.ts";

const HORA_DE_LA_NOCHE = 3;
const SEGUNDOS_SIN_USO = 600;

/** Una vez al día, desde las tres, cuando nadie use el ordenador o al volver de estar apagado. */
export const tocaLaNoche = (momento: Date, alVolver: boolean, segundosSinUso: number): boolean =>
  nocheEncendida() &&
  ultimaNoche()?.dia !== hoy(momento) &&
  momento.getHours() >= HORA_DE_LA_NOCHE &&
  !saltadaAhora(momento) &&
  (alVolver || segundosSinUso >= SEGUNDOS_SIN_USO);

/**
 * Copia los datos, si toca, y pone en la cola lo que se quedó a medias. No lanza nunca: lo que falla queda apuntado, y se
 * repite en la próxima ocasión.
 */
export async function hacerLaNoche(copiar: () => Promise<void>, sigue: () => boolean, momento = new Date()) {
  try {
    await copiar();
    // La copia tarda, y mientras tanto se ha podido cerrar el programa o ponerse a mirar el ejemplo.
    if (!sigue() || !estaAbiertaLaBase() || viendoElEjemplo()) return;
    const hecho = encolarPendientes(momento);
    apuntarNoche(hecho, momento);
    if (hecho.encolados > 0) despertarCola();
  } catch (fallo) {
    console.error("[noche] no se ha podido hacer la pasada:", fallo);
    try {
      apuntarFalloDeNoche(textoDeErrorDeLectura(fallo), momento);
    } catch (otro) {
      console.error("[noche] ni siquiera se ha podido apuntar el fallo:", otro);
    }
  }
}
