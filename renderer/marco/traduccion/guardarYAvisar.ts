import type { EntradaDeTraduccion } from "../../../bridge/contrato/ingles.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDeAvisos, recargarResumen } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";

/** Guarda la palabra y dice si sale ya en el repaso. Devuelve su número. */
export async function guardarYAvisar(
  entrada: EntradaDeTraduccion,
  contexto: string | null,
  asignatura_id: number | null,
): Promise<number> {
  const antes = await palabrasDeHoy();
  const palabra = { ...entrada, asignatura_id, contexto_original: contexto };
  const { id, tarjetas } = await orvela.vocabulario.guardar(palabra);
  const salenHoy = (await palabrasDeHoy()) > antes;
  AlmacenDeAvisos.getState().mostrar(decirQueEsta(tarjetas, salenHoy));
  recargarResumen.repaso();
  return id;
}

/** Con el tope del día gastado no sale ninguna más. Si no se sabe, no se promete. */
const palabrasDeHoy = (): Promise<number> =>
  orvela.repaso.resumen().then(
    ({ vocabulario }) => vocabulario.saldran,
    () => NaN,
  );

function decirQueEsta(tarjetas: number, salenHoy: boolean): string {
  const guardada = tarjetas > 1 ? `Guardada, con ${contar(tarjetas, "tarjeta", "tarjetas")}.` : "Guardada.";
  if (!salenHoy) return guardada;
  return `${guardada} ${tarjetas > 1 ? "Ya salen" : "Ya sale"} en el repaso de hoy.`;
}
