import type { QueSeEscribe } from "../../../bridge/contrato/redaccion.ts";
import { AlmacenDeAvisos, AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { verApunte } from "../verApunte.ts";
import type { Redaccion } from "./redaccion.ts";
import { resumirLote } from "./resumirLote.ts";

const QUE_ES: Readonly<Record<QueSeEscribe, string>> = {
  apuntes: "Apuntes",
  esquema: "Esquema",
  preguntas: "Preguntas",
};

/** Para quien lo pidió y se fue a otra pantalla. */
export function decirComoHaSalido({ que, titulo, resultado, fallo }: Redaccion): void {
  const { mostrar } = AlmacenDeAvisos.getState();
  const deQue = `${QUE_ES[que]} de «${titulo || "Sin título"}»`;
  if (fallo) return mostrar(`${deQue}: ${fallo.texto}`, "error");
  if (!resultado) return;
  if ("loteId" in resultado) {
    const hacer = () => AlmacenDeNavegacion.getState().ir("examinacion");
    return mostrar(`${deQue}: ${resumirLote(resultado)}`, "hecho", { etiqueta: "Ir a Examinación", hacer });
  }
  const { id } = resultado;
  const hecho = que === "esquema" ? "ya se puede ver" : "ya se pueden leer";
  mostrar(`${deQue}: ${hecho}.`, "hecho", { etiqueta: "Abrir", hacer: () => void verApunte(id) });
}
