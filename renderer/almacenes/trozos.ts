import { orvela } from "../puente.ts";

/** Con él se reconocen los trozos de una respuesta y se la puede cancelar. */
export const crearIdDePeticion = (): string => crypto.randomUUID();

/** Va dando entero lo que lleva escrito la inteligencia. Cada llamada al modelo empieza un texto nuevo. */
export function escucharTrozos(peticionId: string, alTexto: (acumulado: string) => void): () => void {
  let llamada = -1;
  let acumulado = "";
  return orvela.ia.alTrozo((trozo) => {
    if (trozo.peticionId !== peticionId) return;
    if (trozo.llamada !== llamada) acumulado = "";
    llamada = trozo.llamada;
    acumulado += trozo.texto;
    alTexto(acumulado);
  });
}
