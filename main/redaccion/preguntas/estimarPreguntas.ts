import type { EstimacionDePreguntas } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { CUOTA_BLOOM_DE_FABRICA } from "../../../comun/examen/cuotaBloom.ts";
import { obtenerApunte } from "../../biblioteca/index.ts";
import { contarCaracteres, costeProbable, estimarPorTamano, respuestasPagadas, tokensDe } from "../../ia/index.ts";
import { enUnaPeticion } from "../contexto.ts";
import { sumar } from "../sumar.ts";
import { elegirParte, partesDelApunte } from "./partesDelApunte.ts";
import {
  type ComoSePiden,
  type PedidoDePreguntas,
  peticionDePreguntas,
  prepararPedido,
  textoDeCuotaBloom,
  textoDePesosPorTema,
  textoDePreguntasQueYaHay,
  TOKENS_DE_PREGUNTAS,
} from "./pedidoDePreguntas.ts";
import { peticionDeRevision } from "./revisarPreguntas.ts";

/** Lo que rodea a las preguntas cuando el revisor las lee. */
const MARGEN_DE_REVISION = 4800;

/** Lo que suele costar un lote, con su revisión; nada si el apunte ya no está. */
export function estimarPreguntas(id: number, cuantas: number, como: ComoSePiden = {}): EstimacionDePreguntas | null {
  const apunte = obtenerApunte(id);
  if (!apunte) return null;
  const partes = partesDelApunte(apunte);
  const pedido = prepararPedido(apunte, cuantas, como, partes);
  const deMas =
    2 * textoDeCuotaBloom(pedido).length +
    (textoDePesosPorTema(pedido.perfil) ?? "").length +
    (textoDePreguntasQueYaHay(pedido.yaHay) ?? "").length +
    sumar(pedido.asignatura.map(({ texto }) => texto.length));
  const caracteres = pedido.texto.length;
  const yaEscritas = respuestasPagadas("preguntas", [peticionDePreguntas(pedido)]).size > 0;
  return {
    caracteres,
    centimos:
      (yaEscritas ? 0 : costeDeEscribirlas(caracteres, cuantas, deMas)) + costeDeRevisarlas(caracteres, cuantas),
    partes: partes.map(({ titulo, yaHay }) => ({ titulo, preguntas: yaHay.length })),
    parte: como.parte === "todas" ? "todas" : elegirParte(partes, como.parte),
  };
}

const costeDeEscribirlas = (caracteres: number, cuantas: number, deMas = 0): number =>
  costeProbable("generar_preguntas", tokensDe(enUnaPeticion(caracteres)) + tokensDe(deMas), cuantas * 250);

const costeDeRevisarlas = (caracteres: number, cuantas: number): number =>
  costeProbable("revisar_preguntas", tokensDe(enUnaPeticion(caracteres)) + cuantas * 120, cuantas * 60);

export const estimarPreguntasPorTamano = (caracteres: number, cuantas: number): number =>
  costeDeEscribirlas(caracteres, cuantas) + costeDeRevisarlas(caracteres, cuantas);

/** Lo más que puede costar. */
export function cotaDePreguntas(id: number, cuantas: number, como: ComoSePiden): number | null {
  const apunte = obtenerApunte(id);
  return apunte && cotaDelPedido(prepararPedido(apunte, cuantas, como));
}

export const cotaDePreguntasPorTamano = (caracteres: number, cuantas: number): number =>
  cotaDelPedido(
    { texto: "", cuantas, cuota: CUOTA_BLOOM_DE_FABRICA, asignatura: [], perfil: null, yaHay: [] },
    enUnaPeticion(caracteres),
  );

/** El revisor lee todo lo que haya escrito el otro, que aún no se sabe cuánto será. */
function cotaDelPedido(pedido: PedidoDePreguntas, deMas = 0): number {
  const escribir = peticionDePreguntas(pedido);
  const revisar = peticionDeRevision([], pedido);
  return (
    estimarPorTamano({ ...escribir, caracteres: contarCaracteres(escribir) + deMas }) +
    estimarPorTamano({
      ...revisar,
      caracteres: contarCaracteres(revisar) + deMas,
      tokensDeMas: TOKENS_DE_PREGUNTAS + MARGEN_DE_REVISION,
    })
  );
}
