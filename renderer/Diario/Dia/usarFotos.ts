import { useEffect, useRef, useState } from "react";
import type { ReferenciaDeFoto } from "../../../bridge/contrato/diario.ts";
import { orvela } from "../../puente.ts";

/** La dirección en memoria de cada foto ya traída; nada si su fichero no está. */
type Imagenes = Readonly<Record<number, string | null>>;

/** Las fotos de un día y sus imágenes, que se sueltan de la memoria al dejarlo. */
export function usarFotos(fecha: string) {
  const [fotos, ponerFotos] = useState<readonly ReferenciaDeFoto[]>([]);
  const [imagenes, ponerImagenes] = useState<Imagenes>({});
  const pedidas = useRef(new Set<number>());
  const direcciones = useRef<string[] | null>([]);

  useEffect(() => {
    let vigente = true;
    direcciones.current = [];
    // Sin lista no hay fotos que enseñar, pero el día se puede seguir escribiendo.
    orvela.diario.fotos(fecha).then(
      (lista) => vigente && ponerFotos(lista),
      () => {},
    );
    return () => {
      vigente = false;
      direcciones.current?.forEach((direccion) => URL.revokeObjectURL(direccion));
      direcciones.current = null;
    };
  }, [fecha]);

  useEffect(() => {
    for (const { id } of fotos) {
      if (pedidas.current.has(id)) continue;
      pedidas.current.add(id);
      void traerFoto(id).then((bytes) => {
        const direccion = bytes && direcciones.current ? URL.createObjectURL(bytes) : null;
        if (direccion) direcciones.current?.push(direccion);
        ponerImagenes((antes) => ({ ...antes, [id]: direccion }));
      });
    }
  }, [fotos]);

  return { fotos, imagenes, ponerFotos };
}

async function traerFoto(id: number): Promise<Blob | null> {
  const bytes = await orvela.diario.foto(id).catch(() => null);
  return bytes && bytes.length > 0 ? new Blob([new Uint8Array(bytes)], { type: "image/jpeg" }) : null;
}
