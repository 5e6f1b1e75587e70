import { useState } from "react";
import type {
  CorreccionDeJuegoDeVerbos,
  PreguntaDeJuegoDeVerbos,
  RespuestaDeJuegoDeVerbos,
} from "../../../bridge/contrato/juegosDeVerbos.ts";
import { usarPeticion } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import { usarFocoDelJuego } from "../enJuego/usarFocoDelJuego.ts";
import { CorreccionDeVerbos } from "./CorreccionDeVerbos.tsx";
import type { PropsDeForma } from "./forma.ts";
import { DelTemario } from "./formas/DelTemario.tsx";
import { DeUnaLenguaAOtra } from "./formas/DeUnaLenguaAOtra.tsx";
import { LaIntrusa } from "./formas/LaIntrusa.tsx";
import { QueFormaEs } from "./formas/QueFormaEs.tsx";
import { QueTiempoPide } from "./formas/QueTiempoPide.tsx";
import { TablaConAgujeros } from "./formas/TablaConAgujeros.tsx";

interface Props {
  readonly pregunta: PreguntaDeJuegoDeVerbos;
  readonly alCorregir: (correccion: CorreccionDeJuegoDeVerbos) => void;
}

/** Una pregunta con la forma de contestar de su juego y, cuando ya se sabe, su corrección debajo. */
export function PreguntaDeVerbos({ pregunta, alCorregir }: Props) {
  const [correccion, ponerCorreccion] = useState<CorreccionDeJuegoDeVerbos | null>(null);
  const [enviando, pedir] = usarPeticion();
  usarFocoDelJuego(correccion ? "siguiente" : "contestar", pregunta.clave);

  const responder = async (respuesta: RespuestaDeJuegoDeVerbos) => {
    if (correccion) return undefined;
    const nueva = await pedir(() => orvela.juegosDeVerbos.responder(pregunta.clave, respuesta));
    if (nueva && !nueva.provisional) {
      ponerCorreccion(nueva);
      alCorregir(nueva);
    }
    return nueva;
  };
  return (
    <>
      {dibujar(pregunta, { correccion, enviando, responder })}
      {correccion && <CorreccionDeVerbos correccion={correccion} />}
    </>
  );
}

function dibujar(pregunta: PreguntaDeJuegoDeVerbos, props: PropsDeForma) {
  switch (pregunta.juego) {
    case "del_temario":
      return <DelTemario pregunta={pregunta} {...props} />;
    case "tabla_con_agujeros":
      return <TablaConAgujeros pregunta={pregunta} {...props} />;
    case "que_forma_es":
      return <QueFormaEs pregunta={pregunta} {...props} />;
    case "la_intrusa":
      return <LaIntrusa pregunta={pregunta} {...props} />;
    case "que_tiempo_pide":
      return <QueTiempoPide pregunta={pregunta} {...props} />;
    case "de_una_lengua_a_otra":
      return <DeUnaLenguaAOtra pregunta={pregunta} {...props} />;
    default:
      return pregunta satisfies never;
  }
}
