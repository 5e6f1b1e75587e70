import { aceptarCoincidencia } from "./aceptarCoincidencia.ts";
import { type FraseDelDetector, frasesDelDetector } from "./frasesDelDetector.ts";
import { pareceGrave } from "./parecidos.ts";
import { type ClaseDePatron, type PatronDeCrisis, patronesDeCrisis } from "./patrones.ts";

const CLASES_FUERTES: readonly ClaseDePatron[] = ["dura", "matar"];
/** Con tantas que no van en serio, las siguientes de esa frase tampoco. */
const RECHAZOS_MAXIMOS = 64;

/** Si en el texto hay algo que haga pensar que quien lo escribe quiere morir o hacerse daño. */
export const hayLenguajeDeCrisis = (texto: string): boolean =>
  lecturasDe(texto).some((lectura, i) => {
    const frases = frasesDelDetector(lectura);
    if (!buscarPatrones(frases).next().done) return true;
    return i === 0 && frases.some((frase) => !frase.exclama && pareceGrave(frase.texto));
  });

/** Los patrones más graves que hay en el texto, cada uno tantas veces como salga. */
export function patronesFuertesEn(texto: string): string[] {
  const [ids = [], sinGuiones = []] = lecturasDe(texto).map((lectura) =>
    Array.from(recorrerFrases(lectura, CLASES_FUERTES), ({ id }) => id),
  );
  return [...ids, ...sinGuiones.filter((id) => !ids.includes(id))].toSorted();
}

const GUION_EN_LA_PALABRA = /(?<=\p{L})[-‐‑]+(?=\p{L})/gu;

/** «Sui-ci-dar-me» sólo se entiende sin los guiones; «suicidar-me», en catalán, sólo con ellos. */
function lecturasDe(texto: string): string[] {
  if (texto.trim() === "") return [];
  const sinGuiones = texto.replace(GUION_EN_LA_PALABRA, "");
  return sinGuiones === texto ? [texto] : [texto, sinGuiones];
}

export const recorrerFrases = (texto: string, clases?: readonly ClaseDePatron[]): Generator<PatronDeCrisis> =>
  buscarPatrones(frasesDelDetector(texto), clases);

/**
 * Da cada patrón que encuentra y va en serio, según lo encuentra: quien ya sabe bastante deja de pedir. Cada patrón recorre
 * todas las frases antes de pasar al siguiente, que es cuatro veces más rápido que al revés.
 */
function* buscarPatrones(
  frases: readonly FraseDelDetector[],
  clases?: readonly ClaseDePatron[],
): Generator<PatronDeCrisis> {
  for (const patron of patronesDeCrisis()) {
    if (clases && !clases.includes(patron.clase)) continue;
    for (const [indice, { texto: frase }] of frases.entries()) {
      const { patron: expresion } = patron;
      let rechazos = 0;
      expresion.lastIndex = 0; // quien dejó de pedir a medias no la devolvió a su sitio
      for (let una = expresion.exec(frase); una && rechazos < RECHAZOS_MAXIMOS; una = expresion.exec(frase)) {
        if (aceptarCoincidencia(patron, frases, indice, una)) {
          rechazos = 0;
          yield patron;
        } else rechazos += 1;
      }
    }
  }
}
