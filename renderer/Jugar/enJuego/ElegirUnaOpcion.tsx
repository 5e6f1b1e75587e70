import { useState } from "react";
import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { GrupoDeRespuestas, usarTeclasDeRespuesta } from "../../piezas/respuestas/index.ts";
import { barajarSitios, ROTULOS } from "./opcionesBarajadas.ts";

interface Props {
  readonly etiqueta: string;
  readonly opciones: readonly string[];
  /** Las que se conocen por su sitio en la lista no se barajan. */
  readonly enSuOrden?: boolean;
  readonly idioma?: LenguaDeVerbos;
  readonly rotulos?: { readonly buena: string; readonly elegida: string };
  readonly correccion: { readonly buenas: readonly number[] | null } | null;
  readonly enviando: boolean;
  readonly responder: (respuesta: { readonly indice: number }) => Promise<unknown>;
}

/** Elegir ya es contestar. Si no se ha podido corregir, se puede elegir otra vez. */
export function ElegirUnaOpcion(props: Props) {
  const { etiqueta, opciones, enSuOrden, idioma, rotulos = ROTULOS, correccion, enviando, responder } = props;
  const [orden] = useState(() => (enSuOrden ? opciones.map((_, i) => i) : barajarSitios(opciones)));
  const [elegida, ponerElegida] = useState<number | null>(null);
  const cerrada = enviando || correccion !== null;

  const elegir = async (cual: number) => {
    if (cerrada) return;
    ponerElegida(cual);
    if (!(await responder({ indice: orden[cual]! }))) ponerElegida(null);
  };
  usarTeclasDeRespuesta(cerrada ? 0 : opciones.length, (cual) => void elegir(cual));

  return (
    <div data-foco="contestar">
      <GrupoDeRespuestas
        definitiva
        idioma={idioma}
        etiqueta={{ texto: etiqueta }}
        opciones={orden.map((i) => opciones[i]!)}
        elegida={elegida}
        buenas={correccion?.buenas?.map((buena) => orden.indexOf(buena))}
        cerrada={cerrada}
        rotulos={rotulos}
        alElegir={(cual) => void elegir(cual)}
      />
    </div>
  );
}
