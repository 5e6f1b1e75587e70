import { CODIGO_GENETICO, PARADA } from "../../../../../comun/juegos/codigoGenetico.ts";

const cambiarBases = (cambios: Readonly<Record<string, string>>) => (secuencia: string) =>
  Array.from(secuencia, (base) => cambios[base] ?? "?").join("");

/** Base a base y sin darle la vuelta: escrita 3'→5' debajo del ARN mensajero. */
export const moldeDelArn = cambiarBases({ U: "A", A: "T", C: "G", G: "C" });
export const arnDeLaMolde = cambiarBases({ A: "U", T: "A", C: "G", G: "C" });
export const cambiarTPorU = (adn: string): string => adn.replaceAll("T", "U");
export const cambiarUPorT = (arn: string): string => arn.replaceAll("U", "T");

/** Lo que sobra al final sin llegar a codón no cuenta. */
export const partirEnCodones = (secuencia: string): string[] => secuencia.match(/.{3}/g) ?? [];
export const escribirEnCodones = (secuencia: string): string => (secuencia.match(/.{1,3}/g) ?? []).join(" ");

export function aminoacidoDelCodon(codon: string): string {
  const aminoacido = CODIGO_GENETICO.get(codon);
  if (!aminoacido) throw new Error(`«${codon}» no es un codón de ARN.`);
  return aminoacido;
}

/** Hasta la primera parada, que también se dice. */
export function traducirArn(arn: string): string[] {
  const aminoacidos = partirEnCodones(arn).map(aminoacidoDelCodon);
  const parada = aminoacidos.indexOf(PARADA);
  return parada < 0 ? aminoacidos : aminoacidos.slice(0, parada + 1);
}

export const codonACodon = (arn: string): string =>
  partirEnCodones(arn)
    .map((codon) => `${codon} → ${aminoacidoDelCodon(codon)}`)
    .join(" · ");

export const EFECTOS_DE_MUTACION = [
  { efecto: "cambia", texto: "Cambia un aminoácido por otro", nombre: "de sentido erróneo" },
  {
    efecto: "sinonimo",
    texto: "No cambia ningún aminoácido",
    nombre: "sinónima: el codón nuevo da el mismo aminoácido",
  },
  { efecto: "parada", texto: "Aparece un codón de parada", nombre: "sin sentido: la proteína sale más corta" },
] as const;
export type EfectoDeMutacion = (typeof EFECTOS_DE_MUTACION)[number]["efecto"];

export function efectoDeLaMutacion(antes: string, despues: string): EfectoDeMutacion {
  const [vieja, nueva] = [traducirArn(antes), traducirArn(despues)];
  const cambio = Array.from({ length: Math.max(vieja.length, nueva.length) }).findIndex(
    (_, i) => vieja[i] !== nueva[i],
  );
  return cambio < 0 ? "sinonimo" : nueva[cambio] === PARADA ? "parada" : "cambia";
}
