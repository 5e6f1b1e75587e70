/*
 * Asks one question with the component that fits its forma and shows the correction beneath once
 * there is one. The shape components share one set of props: they send an answer through
 * responder, or hand over a ready correction through corregida. Both paths end in the same place,
 * which stores the correction here and passes it to the parent.
 */
import { useState } from "react";
import type {
  CorreccionDeJuegoDeMateria,
  RespuestaDeJuegoDeMateria,
  VistaDePreguntaDeMateria,
} from "../../../bridge/contrato/juegosDeMaterias.ts";
import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";
import { usarPeticion } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import { usarFocoDelJuego } from "../enJuego/usarFocoDelJuego.ts";
import { CorreccionDeMateria } from "./CorreccionDeMateria.tsx";
import type { PropsDeForma } from "./forma.ts";
import { ArbolDeProbabilidad } from "./formas/ArbolDeProbabilidad.tsx";
import { ArbolGenealogico } from "./formas/ArbolGenealogico.tsx";
import { Clasificar } from "./formas/Clasificar.tsx";
import { Definir } from "./formas/Definir.tsx";
import { ElegirYJustificar } from "./formas/ElegirYJustificar.tsx";
import { EscribirUnaRespuesta } from "./formas/EscribirUnaRespuesta.tsx";
import { Numeros } from "./formas/Numeros.tsx";
import { Opciones } from "./formas/Opciones.tsx";
import { Ordenar } from "./formas/Ordenar.tsx";
import { Signos } from "./formas/Signos.tsx";
import { TablaDeCalculo } from "./formas/TablaDeCalculo.tsx";
import { TocarUnaFila } from "./formas/TocarUnaFila.tsx";

interface Props {
  readonly materia: ClaveDeMateria;
  readonly pregunta: VistaDePreguntaDeMateria;
  readonly alCorregir: (correccion: CorreccionDeJuegoDeMateria) => void;
}

/** Una pregunta con la forma de contestar que le toca y, cuando ya se sabe, su corrección debajo. */
export function PreguntaDeMateria({ materia, pregunta, alCorregir }: Props) {
  // Holds the correction of this question only. PartidaDeMateria uses the question's clave as key,
  // so the next question mounts afresh with null.
  const [correccion, ponerCorreccion] = useState<CorreccionDeJuegoDeMateria | null>(null);
  const [enviando, pedir] = usarPeticion();
  // The focus target moves from the answer to the next button as soon as a correction exists.
  usarFocoDelJuego(correccion ? "siguiente" : "contestar", pregunta.clave);

  // Must run once per question, because the parent adds an entry to contestadas on each call and
  // works out its position from that count.
  const corregida = (nueva: CorreccionDeJuegoDeMateria) => {
    ponerCorreccion(nueva);
    alCorregir(nueva);
  };
  const responder = async (respuesta: RespuestaDeJuegoDeMateria) => {
    // An answer sent after the correction is ignored, so it neither reaches the bridge nor adds a
    // second entry to the round.
    if (correccion) return undefined;
    const { clave } = pregunta;
    const nueva = await pedir(
      () => orvela.juegosDeMaterias.responder({ materia, clave, respuesta }),
      undefined,
      "respuesta de un juego",
    );
    // With no correction nothing is stored, the question stays open, and the shape gets undefined
    // and can let the student answer again.
    if (nueva) corregida(nueva);
    return nueva;
  };
  return (
    <>
      {dibujar(pregunta, { materia, correccion, enviando, responder, corregida })}
      {correccion && <CorreccionDeMateria correccion={correccion} />}
    </>
  );
}

/**
 * Chooses by forma, which also narrows pregunta to the variant that each component accepts.
 */
function dibujar(pregunta: VistaDePreguntaDeMateria, props: PropsDeForma) {
  switch (pregunta.forma) {
    case "escribir":
      return <Definir pregunta={pregunta} {...props} />;
    case "opciones":
      // One forma covers two ways of answering, so conJustificacion decides between them.
      return pregunta.conJustificacion ? (
        <ElegirYJustificar pregunta={pregunta} {...props} />
      ) : (
        <Opciones pregunta={pregunta} {...props} />
      );
    case "numero":
    case "secuencia":
      return <EscribirUnaRespuesta pregunta={pregunta} {...props} />;
    case "arbol":
      return <ArbolGenealogico pregunta={pregunta} {...props} />;
    case "ordenar":
      return <Ordenar pregunta={pregunta} {...props} />;
    case "signos":
      return <Signos pregunta={pregunta} {...props} />;
    case "tabla":
      return <TablaDeCalculo pregunta={pregunta} {...props} />;
    case "numeros":
      return <Numeros pregunta={pregunta} {...props} />;
    case "fila":
      return <TocarUnaFila pregunta={pregunta} {...props} />;
    case "arbol-probabilidad":
      return <ArbolDeProbabilidad pregunta={pregunta} {...props} />;
    case "clasificar":
      return <Clasificar pregunta={pregunta} {...props} />;
    default:
      // Compiles only while every forma has its case: adding one to the contract without drawing
      // it here becomes a type error.
      return pregunta satisfies never;
  }
}
