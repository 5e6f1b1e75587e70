import type { ResultadoDeApuntes } from "../../../bridge/contrato/apuntes.ts";
import type { ApuntesInterrumpidos, QueSeEscribe } from "../../../bridge/contrato/redaccion.ts";
import { AlmacenDeAvisos, AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { abrirElCursoDe } from "../abrirElCursoDe.ts";
import { verApunte } from "../verApunte.ts";
import { verPrevision } from "../verPrevision.ts";
import type { Redaccion } from "./redaccion.ts";
import { resumirLote } from "./resumirLote.ts";
import { resumirPasadas } from "./resumirPasadas.ts";

const DE_QUE: Readonly<Record<QueSeEscribe, string>> = {
  apuntes: "Apuntes de",
  esquema: "Esquema de",
  lectura: "La lectura en inglés de",
  preguntas: "Preguntas de",
  preguntas_en_ingles: "Preguntas en inglés de",
  prevision: "Lo que va a caer en",
};

/** Para quien lo pidió y se fue a otra pantalla. */
export function decirComoHaSalido({ que, id: deQuien, titulo, resultado, fallo, parada }: Redaccion): void {
  const { mostrar } = AlmacenDeAvisos.getState();
  const deQue = `${DE_QUE[que]} «${titulo || "Sin título"}»`;
  if (fallo) return mostrar(`${deQue}: ${fallo.texto}`, parada ? "hecho" : "error");
  if (!resultado) return;
  if ("loteId" in resultado) {
    const hacer = () => AlmacenDeNavegacion.getState().ir("examinacion");
    return mostrar(`${deQue}: ${resumirLote(resultado)}`, "hecho", { etiqueta: "Ir a Examinación", hacer });
  }
  if ("dentro" in resultado) {
    const hacer = () => void verSuBanco(deQuien);
    return mostrar(`${deQue}: ${resumirPasadas(resultado)}`, "hecho", { etiqueta: "Ver el banco", hacer });
  }
  if ("temas" in resultado) {
    const hacer = () => void verPrevision(deQuien);
    return mostrar(`${deQue}: ya se puede ver.`, "hecho", { etiqueta: "Abrir", hacer });
  }
  const id = "apunteId" in resultado ? resultado.apunteId : resultado.id;
  mostrar(`${deQue}: ${"partes" in resultado ? seLeen(resultado) : "ya se puede ver"}.`, "hecho", {
    etiqueta: "Abrir",
    hacer: () => void verApunte(id),
  });
}

let elDeLosCortados: number | null = null;

export function decirQueSeCortaron({ apunte, titulo }: ApuntesInterrumpidos): void {
  const texto = `Los apuntes de «${titulo}» se quedaron a medias al cerrarse ORVELA. Lo hecho está guardado, y se puede pedir sólo lo que falta.`;
  const hacer = () => void verApunte(apunte);
  AlmacenDeAvisos.getState().mostrar(texto, "hecho", { etiqueta: "Verlos", hacer });
  elDeLosCortados = AlmacenDeAvisos.getState().avisos.at(-1)!.id;
}

/** En cuanto se piden otros apuntes, o los que faltaban, ya no dice nada nuevo. */
export function quitarQueSeCortaron(): void {
  if (elDeLosCortados !== null) AlmacenDeAvisos.getState().quitar(elDeLosCortados);
}

async function verSuBanco(asignaturaId: number): Promise<void> {
  if (!(await abrirElCursoDe(asignaturaId))) return;
  AlmacenDeNavegacion.getState().ir("examinacion", { banco: { asignaturaId, texto: "" } });
}

const seLeen = ({ partes, partesSinApuntes: { length: faltan } }: ResultadoDeApuntes) =>
  faltan === 0
    ? "ya se pueden leer"
    : `ya se pueden leer, pero ${faltan === 1 ? "falta una" : `faltan ${faltan}`} de sus ${partes} partes`;
