import { useEffect, useState } from "react";

/**
 * La dirección en memoria de una foto, que se suelta al dejar de verla: sin definir mientras llega, y nada si no está.
 * `traer` da los bytes de un JPEG, y tiene que ser la misma mientras sea la misma foto.
 */
export function usarImagen(traer: () => Promise<Uint8Array | null>): string | null | undefined {
  const [imagen, ponerImagen] = useState<string | null>();
  useEffect(() => {
    let vigente = true;
    let direccion: string | null = null;
    void comoBlob(traer).then((jpeg) => {
      if (!vigente) return;
      direccion = jpeg && URL.createObjectURL(jpeg);
      ponerImagen(direccion);
    });
    return () => {
      vigente = false;
      if (direccion !== null) URL.revokeObjectURL(direccion);
    };
  }, [traer]);
  return imagen;
}

async function comoBlob(traer: () => Promise<Uint8Array | null>): Promise<Blob | null> {
  const bytes = await traer().catch(() => null);
  return bytes && bytes.length > 0 ? new Blob([new Uint8Array(bytes)], { type: "image/jpeg" }) : null;
}
