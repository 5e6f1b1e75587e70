import { ErrorDeUso } from "../../../comun/errores.ts";
import { TEXTOS_DE_AUDIO, textoDeFormatoRechazado } from "./formatos.ts";
import type { LectorAleatorio } from "./lectorAleatorio.ts";
import { recorrerMp4 } from "./mp4.ts";
import type { PaqueteDeAudio, PaquetesDeAudio } from "./paquetes.ts";
import type { TablasDeMuestras } from "./tablasDeMp4.ts";

export async function prepararM4a(lector: LectorAleatorio): Promise<PaquetesDeAudio> {
  const mp4 = await recorrerMp4(lector);
  if (typeof mp4 === "string") throw new ErrorDeUso(textoDeFormatoRechazado(mp4) ?? TEXTOS_DE_AUDIO.roto);
  const { tablas, ...resto } = mp4;
  return { ...resto, paquetes: leerPaquetes(lector, tablas) };
}

async function* leerPaquetes(lector: LectorAleatorio, tablas: TablasDeMuestras): AsyncGenerator<PaqueteDeAudio> {
  const muestra = tablas.recorrer();
  while (muestra.siguiente()) {
    const datos = await lector.leer(muestra.posicion, muestra.tamano);
    if (datos.length < muestra.tamano) throw new ErrorDeUso(TEXTOS_DE_AUDIO.roto);
    yield { datos, muestras: muestra.dura };
  }
}
