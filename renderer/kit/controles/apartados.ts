/** Los números de apartado del temario llegan como «1.2»: texto, no cantidad. */
type NumeroDeApartado = string | number;

export const rotuloDeApartado = (numero: NumeroDeApartado) => `Apartado ${numero}`;

export const rotuloDeApartadoConTitulo = (numero: NumeroDeApartado, titulo: string) =>
  `${rotuloDeApartado(numero)} · ${titulo}`;

export function enumerarApartados(numeros: readonly NumeroDeApartado[]): string {
  if (numeros.length === 0) return "";
  if (numeros.length === 1) return `el apartado ${numeros[0]}`;
  return `los apartados ${numeros.slice(0, -1).join(", ")} y ${numeros.at(-1)}`;
}
