import type { EstadoDeVoz, FaseDeDescarga } from "../../../bridge/contrato/voz.ts";

export const fasesEnMarcha: readonly FaseDeDescarga[] = [
  "confirmando",
  "bajando",
  "comprobando",
  "descomprimiendo",
  "probando",
];

/** Qué se ofrece y qué se pide, según lo que ya haya puesto y lo que esté pasando. */
export function planDeLaInstalacion(
  { binario, instalacion }: Pick<EstadoDeVoz, "binario" | "instalacion">,
  fase: FaseDeDescarga | null,
  sustituir: boolean,
) {
  const seBaja = instalacion.programa === "descarga";
  const verProgreso = instalacion.enMarcha || (fase !== null && fasesEnMarcha.includes(fase));
  return {
    boton: seBaja ? "Descargar e instalar" : "Descargar el modelo",
    pideElPrograma: seBaja && (binario === "" || sustituir),
    ofreceSustituir: seBaja && binario !== "",
    verProgreso,
    /** La ventana que pregunta ya tiene su «Ahora no», y la prueba dura un momento. */
    verCancelar: verProgreso && fase !== "confirmando" && fase !== "probando",
  };
}
