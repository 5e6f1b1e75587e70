import type { CitaDePrevision } from "../../../bridge/contrato/prevision.ts";
import { buscadorDeCitas, normalizarParaCita } from "../../../comun/texto/citasLiterales.ts";
import { buscadorDeSegmentos } from "../../../comun/transcripcion/marcas.ts";
import { leerTiempos } from "../../../comun/transcripcion/tiempos.ts";
import { tiemposDeFuente } from "../../biblioteca/index.ts";
import type { Citable } from "./materialDePrevision.ts";

const LARGO_MINIMO = 15;
const LARGO_MAXIMO = 300;

/** La cita con su fecha y su segundo, o nada si esas palabras no están en el fichero que dice. */
export type ComprobarCita = (fichero: number | null, texto: string) => CitaDePrevision | null;

/** Cada texto se prepara una sola vez, y sólo si alguien lo cita: de un libro entero cuesta un tercio de segundo. */
export function comprobadorDeCitas(citables: readonly Citable[]): ComprobarCita {
  const porId = new Map(citables.map((citable) => [citable.id, citable]));
  const preparados = new Map<number, ReturnType<typeof preparar>>();
  return (fichero, texto) => {
    const citable = fichero === null ? undefined : porId.get(fichero);
    if (!citable || texto.length < LARGO_MINIMO || texto.length > LARGO_MAXIMO) return null;
    const { esta, segundoDe } = preparados.get(citable.id) ?? preparar(citable);
    preparados.set(citable.id, { esta, segundoDe });
    if (!esta(texto)) return null;
    const { id, titulo, origen, fecha } = citable;
    return { fuente_id: id, fuente: titulo, texto, origen, fecha, segundo: segundoDe(texto) };
  };
}

function preparar({ id, texto, origen }: Citable) {
  const segmentos = origen === "clase" ? (leerTiempos(tiemposDeFuente(id))?.segmentos ?? []) : [];
  const buscarSegmento = buscadorDeSegmentos(segmentos, normalizarParaCita);
  const segundoDe = (cita: string): number | null => {
    const segmento = buscarSegmento(cita);
    return segmento && Math.floor(segmento.desde_ms / 1000);
  };
  return { esta: buscadorDeCitas(texto), segundoDe };
}
