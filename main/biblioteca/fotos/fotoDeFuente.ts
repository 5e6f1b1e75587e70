import { readFile } from "node:fs/promises";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { ejecutar } from "../../datos/index.ts";
import { codificarFoto, enderezarFoto, tipoDeImagen } from "../../nucleo/index.ts";
import { obtenerFuente } from "../fuentes.ts";
import { dondeEstaAhora, estaEnMedios } from "../medios.ts";
import { leerMetadatos } from "../procedencia.ts";
import { revelarHeic } from "./revelarHeic.ts";

/** Como para leer lo que pone en una hoja fotografiada. */
const LADO = 2000;
/** Como para reconocerla entre las demás. */
const LADO_DE_MINIATURA = 480;

export const fotoDeFuente = (id: number): Promise<Uint8Array | null> => dibujar(id, LADO);
export const miniaturaDeFuente = (id: number): Promise<Uint8Array | null> => dibujar(id, LADO_DE_MINIATURA);

/** El fichero no se toca: sólo cambia cómo se ve. */
export const girarFoto = (id: number): void =>
  void ejecutar(
    `UPDATE fuentes SET metadatos =
       json_set(COALESCE(metadatos, '{}'), '$.giro', (COALESCE(metadatos ->> '$.giro', 0) + 90) % 360)
     WHERE id = ? AND tipo = 'foto'`,
    id,
  );

/** La que no se sabe dibujar se sigue pudiendo abrir con el programa del sistema. */
async function dibujar(id: number, lado: number): Promise<Uint8Array | null> {
  const fuente = obtenerFuente(id);
  if (fuente?.tipo !== "foto" || !fuente.ruta_fichero) return null;
  const ruta = dondeEstaAhora(fuente.ruta_fichero);
  if (!estaEnMedios(ruta)) return null;
  try {
    const foto = await enderezarFoto(await abrirFoto(ruta), lado);
    const { giro = 0 } = leerMetadatos(fuente.metadatos);
    return await codificarFoto(foto.rotate(giro).flatten({ background: "white" }).jpeg({ quality: 82 }));
  } catch (fallo) {
    if (fallo instanceof ErrorDeUso) return null;
    throw fallo;
  }
}

async function abrirFoto(ruta: string): Promise<Uint8Array> {
  const bytes = await readFile(ruta).catch((fallo: unknown) => {
    throw new ErrorDeUso("Esa foto ya no está donde estaba.", String(fallo));
  });
  return tipoDeImagen(bytes) === "heic" ? revelarHeic(ruta, LADO) : bytes;
}
