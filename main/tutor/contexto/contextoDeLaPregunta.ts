import type { ContextoPedido, TarjetaDeContexto } from "../../../bridge/contrato/orvela.ts";
import { costeEnCentimos, modeloDeLaFuncion } from "../../ia/index.ts";
import { VUELTAS_DEL_TUTOR } from "../vueltas.ts";
import { type LoQueHayDelante, loQueHayDelante } from "./loQueHayDelante.ts";
import { avisosDeLoQueEstaAMedias, hayExamenAMedias } from "./loQueEstaAMedias.ts";

interface ContextoDeLaPregunta {
  /** Se enseña antes de preguntar, y su detalle es letra por letra lo que recibe el modelo. */
  readonly visible: TarjetaDeContexto;
  readonly delante: LoQueHayDelante | null;
}

export function contextoDeLaPregunta(pedido: ContextoPedido | null, curso: number | null): ContextoDeLaPregunta {
  const examenAMedias = hayExamenAMedias(curso);
  const aMedias = avisosDeLoQueEstaAMedias(curso);
  const sinMirar = porQueNoSeMira(pedido, examenAMedias);
  const delante = pedido === null || sinMirar ? null : loQueHayDelante(pedido, curso, examenAMedias);
  const detalle = [delante?.texto, aMedias?.guarda].filter(Boolean).join("\n");
  return {
    visible: {
      clave: delante?.clave ?? sinMirar?.clave ?? "nada",
      etiqueta: delante?.etiqueta ?? null,
      aviso: sinMirar?.aviso ?? aMedias?.aviso ?? null,
      detalle,
      examenAMedias,
      centimos: estimarContexto(detalle),
    },
    delante,
  };
}

/** Dónde no se mira lo que hay en pantalla, con su aviso si no vale el de siempre. */
function porQueNoSeMira(pedido: ContextoPedido | null, examenAMedias: boolean) {
  if (pedido?.seccion === "orvela") return { clave: "orvela" };
  if (pedido?.seccion === "diario") {
    return {
      clave: "diario",
      aviso:
        "En el Diario, Orvela no mira nada de lo que tienes delante. De aquí sólo sale lo que mandes tú con «Comentar esto con Orvela».",
    };
  }
  if (pedido?.seccion !== "examinacion" || !examenAMedias) return null;
  return {
    clave: "examen",
    aviso:
      "Tienes un examen a medias: Orvela no mira lo que tienes delante. Si pegas un enunciado del examen o sus opciones, se para antes de gastar; además se le pide que no te ayude con el examen.",
  };
}

const CARACTERES_POR_TOKEN = 2;

/** Se vuelve a mandar en cada vuelta que dé el tutor. */
function estimarContexto(texto: string): number {
  const entrada = Math.ceil(texto.length / CARACTERES_POR_TOKEN) * VUELTAS_DEL_TUTOR;
  const uso = { entrada, salida: 0, cacheLectura: 0, cacheEscritura: 0 };
  return texto === "" ? 0 : costeEnCentimos(modeloDeLaFuncion("tutor_chat").modelo, uso);
}
