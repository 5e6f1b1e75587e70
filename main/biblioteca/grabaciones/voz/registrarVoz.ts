import { voz } from "../../../../bridge/contrato/voz.ts";
import { enlacesDeVoz } from "../../../../comun/sonido/descargasDeVoz.ts";
import { abrirConElSistema } from "../../../anfitrion/index.ts";
import { registrarCanal } from "../../../nucleo/index.ts";
import { dependenciasDeVerdad, InstaladorDeVoz } from "./InstaladorDeVoz.ts";
import { estadoDeLaTranscripcion, ponerModeloDeVoz, ponerProgramaDeVoz } from "./programaYModelo.ts";

let instalador: InstaladorDeVoz | undefined;

/** Uno para todo el programa: no puede haber dos instalaciones a la vez. */
export const instaladorDeVoz = (): InstaladorDeVoz => (instalador ??= new InstaladorDeVoz(dependenciasDeVerdad()));

export function registrarVoz(): void {
  registrarCanal(voz.sePuedeDictar, () => {
    const { listo, falta } = estadoDeLaTranscripcion();
    return { puede: listo, falta };
  });

  registrarCanal(voz.instalar, (emisor, pedido) =>
    instaladorDeVoz().instalar(pedido, (pregunta) => emisor.preguntar(pregunta)),
  );
  registrarCanal(voz.usarElDeHomebrew, () => instaladorDeVoz().usarElDeHomebrew());
  registrarCanal(voz.probar, () => instaladorDeVoz().probar());
  registrarCanal(voz.progresoDeInstalacion, () => instaladorDeVoz().estado);
  registrarCanal(voz.cancelarInstalacion, () => instaladorDeVoz().cancelar());
  registrarCanal(voz.abrirEnlace, async (_emisor, enlace) => {
    await abrirConElSistema(enlacesDeVoz[enlace]);
  });

  registrarCanal(voz.elegirBinario, async (emisor) => {
    const [elegido] = await emisor.elegirFicheros({ extensiones: [] });
    if (elegido) ponerProgramaDeVoz(elegido);
  });
  registrarCanal(voz.elegirModelo, async (emisor) => {
    const [elegido] = await emisor.elegirFicheros({ extensiones: ["bin"] });
    if (elegido) ponerModeloDeVoz(elegido);
  });
  registrarCanal(voz.quitarBinario, () => ponerProgramaDeVoz(""));
  registrarCanal(voz.quitarModelo, () => ponerModeloDeVoz(""));
}
