import type { EstadoDeMusica, MusicaQueSuena } from "../../../bridge/contrato/musica.ts";
import { dosCifras } from "../../../comun/texto/numeros.ts";

type Posicion = Pick<MusicaQueSuena, "posicion" | "duracion" | "sonando" | "medidaEn">;

/** Por dónde va la canción ahora mismo, en segundos: entre lectura y lectura del reproductor sigue sonando. */
export function posicionAhora({ posicion, duracion, sonando, medidaEn }: Posicion, ahora: number): number | null {
  if (posicion === null) return null;
  const va = posicion + (sonando ? Math.max(0, (ahora - medidaEn) / 1000) : 0);
  return duracion === null ? va : Math.min(va, duracion);
}

/** «1:15», «1:02:05». */
export function formatoDeTiempoDeMusica(segundos: number | null): string {
  if (segundos === null || !Number.isFinite(segundos) || segundos < 0) return "--:--";
  const total = Math.floor(segundos);
  const [horas, minutos, resto] = [Math.floor(total / 3600), Math.floor(total / 60) % 60, total % 60];
  return horas > 0 ? `${horas}:${dosCifras(minutos)}:${dosCifras(resto)}` : `${minutos}:${dosCifras(resto)}`;
}

export function anuncioDeMusica(musica: EstadoDeMusica): string {
  if (musica.estado !== "suena") return "";
  const { sonando, titulo, artista } = musica;
  return `${sonando ? "Suena" : "En pausa"}: ${titulo}${artista ? `, de ${artista}` : ""}.`;
}
