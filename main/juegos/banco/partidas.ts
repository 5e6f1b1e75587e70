import type { ResumenDePartida } from "../../../bridge/contrato/jugar.ts";
import type { ClaveDeJuego, ResultadoDeJuego } from "../../../comun/juegos/claves.ts";
import { leerLista } from "../../../comun/objetos.ts";
import { filtroDelCursoActivo } from "../../cursos/index.ts";
import { consultarTodas, consultarUna, ejecutar } from "../../datos/index.ts";

interface PartidaGuardada {
  readonly id: number;
  readonly juego: ClaveDeJuego;
  readonly estudio_id: number | null;
  readonly asignatura_id: number | null;
  readonly sesion_id: number | null;
  readonly jugadores: string;
  readonly empezada_en: string;
  readonly terminada_en: string | null;
}

const PARTIDA = `SELECT id, juego, estudio_id, asignatura_id, sesion_id, jugadores, empezada_en, terminada_en
  FROM partidas`;

export const obtenerPartida = (id: number): PartidaGuardada | null =>
  consultarUna<PartidaGuardada>(`${PARTIDA} WHERE id = ?`, id);

/** Terminada una vez, se queda con esa hora. */
export const marcarTerminada = (id: number, ahora: Date): void =>
  void ejecutar("UPDATE partidas SET terminada_en = ? WHERE id = ? AND terminada_en IS NULL", ahora.toISOString(), id);

export function resumenDePartida(id: number): ResumenDePartida | null {
  const partida = obtenerPartida(id);
  return partida && resumir(partida);
}

/** La que cortó un apagón no llegó a terminarse, pero lo contestado en ella cuenta. */
export const historialDePartidas = (cuantas: number): ResumenDePartida[] =>
  consultarTodas<PartidaGuardada>(
    `${PARTIDA} WHERE (terminada_en IS NOT NULL OR id IN (SELECT partida_id FROM respuestas_de_partida)) AND ${filtroDelCursoActivo("estudio_id")}
     ORDER BY empezada_en DESC, id DESC LIMIT ?`,
    Math.trunc(cuantas),
  ).map(resumir);

function resumir({ id, juego, empezada_en, terminada_en, jugadores }: PartidaGuardada): ResumenDePartida {
  const cuentas = consultarTodas<{ jugador: number; resultado: ResultadoDeJuego; n: number }>(
    "SELECT jugador, resultado, COUNT(*) AS n FROM respuestas_de_partida WHERE partida_id = ? GROUP BY jugador, resultado",
    id,
  );
  const de = (quien: number, que: ResultadoDeJuego) =>
    cuentas.find(({ jugador, resultado }) => jugador === quien && resultado === que)?.n ?? 0;
  return {
    id,
    juego,
    empezada_en,
    terminada_en,
    marcador: leerLista(jugadores).map((nombre, i) => ({
      nombre: String(nombre),
      bien: de(i, "bien"),
      aMedias: de(i, "a_medias"),
      mal: de(i, "mal"),
    })),
    tarjetasNuevas: cuentas.reduce((suma, { resultado, n }) => suma + (resultado === "bien" ? 0 : n), 0),
  };
}
