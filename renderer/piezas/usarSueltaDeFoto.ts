import { useRef, useState } from "react";
import { AlmacenDeAvisos } from "../almacenes/index.ts";
import { usarArrastreDeFicheros } from "./usarArrastreDeFicheros.ts";

/** Recoge la foto que se suelte en `zona`, que tiene que llevar `data-suelta-propia`, y dice si hay ficheros encima. */
export function usarSueltaDeFoto<E extends Element>(alSoltar: (testigo: string) => void) {
  const zona = useRef<E>(null);
  const [encima, ponerEncima] = useState(false);
  const esAqui = ({ target }: DragEvent) => zona.current?.contains(target as Node) === true;
  usarArrastreDeFicheros({
    entrar: (suceso) => ponerEncima(esAqui(suceso)),
    acabar: () => ponerEncima(false),
    admitir: esAqui,
    soltar([testigo, ...otros], suceso) {
      if (!esAqui(suceso) || testigo === undefined) return;
      if (otros.length > 0) AlmacenDeAvisos.getState().mostrar("Suelta una sola foto.", "error");
      else alSoltar(testigo);
    },
  });
  return { zona, encima };
}
