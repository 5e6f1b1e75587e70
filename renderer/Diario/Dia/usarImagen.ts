import { useEffect, useState } from "react";
import { orvela } from "../../puente.ts";

/** La dirección en memoria de una foto, que se suelta al dejar de verla: sin definir mientras llega, y nada si ya no está. */
export function usarImagen(foto: number): string | null | undefined {
  const [imagen, ponerImagen] = useState<string | null>();
  useEffect(() => {
    let vigente = true;
    let direccion: string | null = null;
    void traer(foto).then((jpeg) => {
      if (!vigente) return;
      direccion = jpeg && URL.createObjectURL(jpeg);
      ponerImagen(direccion);
    });
    return () => {
      vigente = false;
      if (direccion !== null) URL.revokeObjectURL(direccion);
    };
  }, [foto]);
  return imagen;
}

async function traer(foto: number): Promise<Blob | null> {
  const bytes = await orvela.diario.foto(foto).catch(() => null);
  return bytes && bytes.length > 0 ? new Blob([new Uint8Array(bytes)], { type: "image/jpeg" }) : null;
}
