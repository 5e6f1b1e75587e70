import type { ContextoPedido, TarjetaDeContexto } from "../../../bridge/contrato/orvela.ts";
import { secciones } from "../../../comun/secciones.ts";
import { costeEnCentimos, modeloDeLaFuncion } from "../../ia/index.ts";
import { VUELTAS_DEL_TUTOR } from "../turno/vueltas.ts";
import { type LoQueHayDelante, loQueHayDelante } from "./loQueHayDelante.ts";
import { avisosDeLoQueEstaAMedias, hayExamenAMedias } from "./loQueEstaAMedias.ts";

export interface ContextoDeLaPregunta {
  /** Lo que se le enseña a quien pregunta antes de mandarlo. */
  readonly visible: TarjetaDeContexto;
  readonly delante: LoQueHayDelante | null;
  /** Lo que se le pide al modelo mientras haya un examen a medias. */
  readonly guarda: string | null;
}

const EN_EL_DIARIO =
  "En el Diario, Orvela no mira nada de lo que tienes delante. De aquí sólo sale lo que mandes tú con «Comentar esto con Orvela».";
const EN_PLENO_EXAMEN =
  "Tienes un examen a medias: Orvela no mira lo que tienes delante. Si pegas un enunciado del examen o sus opciones, se para antes de gastar; además se le pide que no te ayude con el examen.";

export function contextoDeLaPregunta(pedido: ContextoPedido | null, curso: number | null): ContextoDeLaPregunta {
  const examenAMedias = hayExamenAMedias(curso);
  const { guarda = null, aviso = null } = avisosDeLoQueEstaAMedias(curso) ?? {};
  const sinMirar = (clave: string, suAviso = aviso): ContextoDeLaPregunta => ({
    visible: {
      clave,
      etiqueta: null,
      aviso: suAviso,
      detalle: guarda ?? "",
      examenAMedias,
      centimos: estimarContexto(guarda ?? ""),
    },
    delante: null,
    guarda,
  });
  if (pedido === null) return sinMirar("nada");
  const { seccion } = pedido;
  if (seccion === "diario") return sinMirar("diario", EN_EL_DIARIO);
  if (seccion === "orvela") return sinMirar("orvela");
  if (examenAMedias && seccion === "examinacion") return sinMirar("examen", EN_PLENO_EXAMEN);

  const { titulo } = secciones.find(({ clave }) => clave === seccion)!;
  const delante = loQueHayDelante(pedido, titulo, curso, examenAMedias);
  const detalle = [delante.texto, guarda].filter(Boolean).join("\n");
  const clave = `${seccion}|${delante.clase}|${delante.asignaturaId ?? ""}`;
  const centimos = estimarContexto(detalle);
  return { visible: { clave, etiqueta: delante.etiqueta, aviso, detalle, examenAMedias, centimos }, delante, guarda };
}

const CARACTERES_POR_TOKEN = 2;

/** Se vuelve a mandar en cada vuelta que dé el tutor. */
function estimarContexto(texto: string): number {
  const entrada = Math.ceil(texto.length / CARACTERES_POR_TOKEN) * VUELTAS_DEL_TUTOR;
  const uso = { entrada, salida: 0, cacheLectura: 0, cacheEscritura: 0 };
  return texto === "" ? 0 : costeEnCentimos(modeloDeLaFuncion("tutor_chat").modelo, uso);
}
