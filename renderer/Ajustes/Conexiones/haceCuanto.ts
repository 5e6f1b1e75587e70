import { contar } from "../../../comun/texto/textos.ts";

const MINUTO = 60_000;
/** Con más adelanto, lo apuntado es de cuando el reloj iba mal, y no vale como hecho. */
const ADELANTO_QUE_SE_PERDONA = 60 * MINUTO;

/** «nunca», «hace un momento», «hace 3 horas»… */
export function haceCuanto(momento: string | null, ahora = Date.now()): string {
  const pasado = ahora - Date.parse(momento ?? "");
  if (Number.isNaN(pasado) || pasado < -ADELANTO_QUE_SE_PERDONA) return "nunca";
  const minutos = Math.round(pasado / MINUTO);
  if (minutos < 1) return "hace un momento";
  if (minutos < 60) return `hace ${contar(minutos, "minuto", "minutos")}`;
  const horas = Math.round(minutos / 60);
  if (horas < 24) return `hace ${contar(horas, "hora", "horas")}`;
  return `hace ${contar(Math.round(horas / 24), "día", "días")}`;
}
