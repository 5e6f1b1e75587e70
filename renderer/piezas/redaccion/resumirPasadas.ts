import type { PasadasAlIngles } from "../../../bridge/contrato/preguntas.ts";

/** Cómo ha ido pasar preguntas al inglés. */
export function resumirPasadas({ pedidas, dentro, porEncima, degradado }: PasadasAlIngles): string {
  const perdidas = pedidas - dentro - porEncima;
  return [
    `De ${pedidas}, ${dentro} a tu nivel`,
    porEncima > 0 && ` y ${porEncima} ${porEncima === 1 ? "apartada" : "apartadas"} por pasar de él`,
    perdidas === 1 && "; 1 no ha vuelto bien y no se ha guardado",
    perdidas > 1 && `; ${perdidas} no han vuelto bien y no se han guardado`,
    ".",
    degradado && " Las ha escrito el modelo barato, porque este mes has llegado al tope de gasto.",
  ]
    .filter(Boolean)
    .join("");
}
