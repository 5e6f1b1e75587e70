import type { ResultadoDeApuntes } from "../../../bridge/contrato/apuntes.ts";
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
  mostrar(`${deQue}: ${"partes" in resultado ? seLeen(resultado) : "ya se puede ver"}.`, "hecho", {
    etiqueta: "Abrir",
    hacer: () => void verApunte(id),
  });
}

const seLeen = ({ partes, partesSinApuntes: { length: faltan } }: ResultadoDeApuntes) =>
  faltan === 0
    ? "ya se pueden leer"
    : `ya se pueden leer, pero ${faltan === 1 ? "falta una" : `faltan ${faltan}`} de sus ${partes} partes`;
