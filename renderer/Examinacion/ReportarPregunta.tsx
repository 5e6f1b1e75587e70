import { useState } from "react";
import { hacerConAviso } from "../almacenes/index.ts";
import { CampoDeTexto } from "../kit/index.ts";
import { orvela } from "../puente.ts";
import { DialogoDeConfirmar } from "./DialogoDeConfirmar.tsx";

interface Props {
  readonly abierto: boolean;
  /** Nada si la pregunta ya no está en el banco: entonces no hay nada que apuntar. */
  readonly pregunta: number | null;
  readonly texto: string;
  readonly ejemplo: string;
  readonly exito: string;
  readonly alCerrar: () => void;
  readonly alReportar?: () => unknown;
}

const LARGO_DEL_MOTIVO = 500;

/** Aparta del banco una pregunta mal hecha, con lo que le pasa. */
export function ReportarPregunta({ abierto, pregunta, texto, ejemplo, exito, alCerrar, alReportar }: Props) {
  const [motivo, ponerMotivo] = useState("");
  const cerrar = () => {
    ponerMotivo("");
    alCerrar();
  };
  const apuntar = async () => {
    cerrar();
    if (pregunta === null) return;
    await hacerConAviso(() => orvela.preguntas.reportar(pregunta, motivo.trim()), exito);
    await alReportar?.();
  };
  return (
    <DialogoDeConfirmar
      abierto={abierto}
      titulo="Esta pregunta está mal"
      boton="Apuntarla"
      variante="peligro"
      disabled={motivo.trim() === ""}
      alCerrar={cerrar}
      alConfirmar={() => void apuntar()}
    >
      <div className="columna-16">
        <p>{texto}</p>
        <CampoDeTexto
          multilinea
          rows={3}
          etiqueta="Qué le pasa"
          placeholder={ejemplo}
          maxLength={LARGO_DEL_MOTIVO}
          value={motivo}
          onChange={({ target }) => ponerMotivo(target.value)}
        />
      </div>
    </DialogoDeConfirmar>
  );
}
