import { useState } from "react";
import type { CorreccionDeRespuesta, PreguntaReal, PuntuacionDeRespuesta } from "../../../bridge/contrato/materias.ts";
import { comoQuedo, leerNotaDeParte } from "../../../comun/materias/nota.ts";
import { procedenciaDe } from "../../../comun/materias/procedencia.ts";
import { usarPeticion } from "../../almacenes/index.ts";
import { Boton, CampoDeTexto } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { SIN_DESCONTAR } from "./AlEscribir.tsx";
import { TEXTOS_DE_LA_PREGUNTA } from "./decirDeQuienEs.ts";
import { escribirPuntos } from "./escribirPuntos.ts";
import estilos from "./PreguntaReal.module.css";

interface Props {
  readonly pregunta: PreguntaReal;
  readonly correccion: CorreccionDeRespuesta;
  readonly alPuntuar: (puntuacion: PuntuacionDeRespuesta) => void;
}

/** Lo escrito lo puntúa quien lo ha escrito, con los criterios delante. */
export function Puntuarse({ pregunta, correccion: { respuestaId, maximo }, alPuntuar }: Props) {
  const [escrito, escribir] = useState("");
  const [ocupado, pedir] = usarPeticion();
  const puntos = leerNotaDeParte(escrito, maximo);
  const { criterios } = TEXTOS_DE_LA_PREGUNTA[procedenciaDe(pregunta.tribunal)];
  const guardar = async () => {
    if (puntos === null) return;
    const puntuada = await pedir(() => orvela.materias.puntuar({ respuestaId, puntos }));
    if (puntuada) alPuntuar(puntuada);
  };
  return (
    <form
      className={`columna-12 ${estilos.grupo}`}
      onSubmit={(suceso) => {
        suceso.preventDefault();
        void guardar();
      }}
    >
      <CampoDeTexto
        etiqueta={`Tus puntos, de 0 a ${escribirPuntos(maximo)}`}
        ayuda={`${criterios}${pregunta.faltas ? ` ${SIN_DESCONTAR}` : ""}`}
        error={escrito.trim() && puntos === null ? `Un número de 0 a ${escribirPuntos(maximo)}.` : undefined}
        inputMode="decimal"
        autoComplete="off"
        className={estilos.corto}
        value={escrito}
        onChange={({ target }) => escribir(target.value)}
      />
      {puntos !== null && (
        <p className={estilos.nota}>
          {comoQuedo(puntos, maximo) === "entera"
            ? "Con la máxima, no va al repaso."
            : "Por debajo de la máxima, va a tu repaso."}
        </p>
      )}
      <div>
        <Boton type="submit" cargando={ocupado} disabled={puntos === null}>
          Guardar mi puntuación
        </Boton>
      </div>
    </form>
  );
}

const COMO_QUEDO = {
  entera: "Te la has dado entera.",
  a_medias: "Te la has dado a medias.",
  fallada: "Te la has dado por fallada.",
} as const;
const ADONDE_VA = {
  nueva: " Entra en tu repaso como tarjeta nueva.",
  ya_estaba: " Ya estaba en tu repaso y sigue su calendario.",
  no: "",
} as const;

/** Cómo ha quedado, de una vez: en un test lo dice su letra. */
export function contarLaPuntuacion({ puntos, maximo, ...suya }: PuntuacionDeRespuesta, deOpciones: boolean): string {
  const cuanto = `${escribirPuntos(puntos)} de ${escribirPuntos(maximo)}`;
  const como = deOpciones
    ? `Cuenta ${cuanto} en la pregunta.`
    : `Te has puesto ${cuanto}. ${COMO_QUEDO[suya.comoQuedo]}`;
  return como + ADONDE_VA[suya.alRepaso];
}
