import type { GlosarioCompletado } from "../../../bridge/contrato/glosario.ts";
import { escribirMilesimas } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";

export function contarLoTraducido(hecho: GlosarioCompletado): string {
  const { traducidos, yaEstaban, tarjetas, costeCentimos, quedan, cortadaPor } = hecho;
  const partes = [
    traducidos === 0
      ? "No ha hecho falta traducir nada"
      : contar(traducidos, "término traducido", "términos traducidos"),
    yaEstaban > 0 && contar(yaEstaban, "ya estaba guardado", "ya estaban guardados"),
    tarjetas > 0 && `${contar(tarjetas, "tarjeta nueva", "tarjetas nuevas")} en el repaso`,
    costeCentimos > 0 && escribirMilesimas(costeCentimos),
    quedan > 0 && `${quedan === 1 ? "queda" : "quedan"} ${quedan} para otra tanda`,
  ];
  if (cortadaPor !== null && traducidos === 0) partes[0] = "No se ha traducido ninguno";
  return `${partes.filter(Boolean).join(" · ")}.${cortadaPor === null ? "" : ` Se paró aquí: ${cortadaPor}`}`;
}
