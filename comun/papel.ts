export type LenguaDeVerbos = "es" | "ca" | "en";

export type PeticionDeImpresion =
  | { readonly que: "apunte" | "mapa"; readonly id: number }
  | { readonly que: "verbo"; readonly lengua: LenguaDeVerbos; readonly verbo: string; readonly sentido: number };

/** La hoja pone este título a la página cuando ya se puede imprimir, también si lo que enseña es un fallo. */
export const MARCA_DE_PAPEL_LISTO = "ORVELA·papel·listo";

/** El elemento de la hoja que lleva este atributo dice por qué no hay documento, y entonces no se guarda nada. */
export const ATRIBUTO_DE_PAPEL_FALLIDO = "data-papel-fallido";

/** Con qué consulta se abre la página de la interfaz para que dibuje una hoja en lugar del programa. */
export function consultaDePapel(peticion: PeticionDeImpresion): string {
  const datos =
    peticion.que === "verbo"
      ? { lengua: peticion.lengua, verbo: peticion.verbo, sentido: String(peticion.sentido) }
      : { id: String(peticion.id) };
  return new URLSearchParams({ papel: peticion.que, ...datos }).toString();
}
