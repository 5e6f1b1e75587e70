import { perfil } from "../../../bridge/contrato/perfil.ts";
import { portada } from "../../../bridge/contrato/portada.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import type { Pagina } from "../../anfitrion/index.ts";
import { registrarCanal } from "../canales.ts";
import { EXTENSIONES_DE_FOTO } from "./cargarFoto.ts";
import { fotoDePerfil, fotoDePortada } from "./fotoGuardada.ts";

export function registrarPerfilYPortada(): void {
  registrarCanal(perfil.foto, async () => comoDireccion(await fotoDePerfil.leer()));
  registrarCanal(perfil.elegirFoto, async (emisor) => {
    const ruta = await elegirFoto(emisor);
    return comoDireccion(ruta ? await fotoDePerfil.guardar(ruta) : null);
  });
  registrarCanal(perfil.quitarFoto, () => fotoDePerfil.quitar());

  registrarCanal(portada.imagen, () => fotoDePortada.leer());
  registrarCanal(portada.elegir, async (emisor) => {
    const ruta = await elegirFoto(emisor);
    return ruta ? fotoDePortada.guardar(ruta) : null;
  });
  registrarCanal(portada.quitar, () => fotoDePortada.quitar());
  registrarCanal(portada.soltar, (emisor, testigo) => {
    const [ruta] = emisor.gastarTestigos([testigo]);
    if (!ruta) throw new ErrorDeUso("No se ha podido leer lo que has soltado. Prueba con «Cambiar la foto…».");
    return fotoDePortada.guardar(ruta);
  });
}

const elegirFoto = async (emisor: Pagina): Promise<string | undefined> =>
  (await emisor.elegirFicheros({ extensiones: EXTENSIONES_DE_FOTO }))[0];

const comoDireccion = (png: Uint8Array | null): string | null =>
  png && `data:image/png;base64,${Buffer.from(png).toString("base64")}`;
