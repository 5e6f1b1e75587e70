import { apuntarSonido } from "./sonido.ts";

type Oyente = (suena: boolean) => void;
const oyentes = new Set<Oyente>();

/** Quien más hace ruido (la música, el repaso en voz alta) se entera aquí de que empieza o termina una clase. */
export const alSonarUnaClase = (oyente: Oyente): void => void oyentes.add(oyente);

export function avisarDeClase(suena: boolean): void {
  apuntarSonido(suena);
  for (const oyente of oyentes) oyente(suena);
}
