import { recordando } from "../../../comun/recordar.ts";
import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { sinAcentos } from "../motor/letras.ts";
import { palabrasDelVerbo } from "../motor/conjugar.ts";

/** Verbos regulares: de sus desinencias salen los infinitivos que se prueban. */
const MODELOS_PARA_ADIVINAR: Readonly<Record<"es" | "ca", readonly string[]>> = {
  es: ["amar", "temer", "partir"],
  ca: ["cantar", "perdre", "servir", "dormir"],
};

/** Lo que puede haberle pasado a la raíz: cada una se prueba sobre la raíz tal como está. */
const ALTERNANCIAS_DE_RAIZ: readonly (readonly [aspecto: RegExp, por: string])[] = [
  [/qu$/, "c"],
  [/gu$/, "g"],
  [/gü$/, "gu"],
  [/c$/, "z"],
  [/z$/, "c"],
  [/j$/, "g"],
  [/g$/, "gu"],
  [/zc$/, "c"],
  [/ie(?=[^aeiou]*$)/, "e"],
  [/ue(?=[^aeiou]*$)/, "o"],
  [/i(?=[^aeiou]*$)/, "e"],
  [/u(?=[^aeiou]*$)/, "o"],
  [/í/, "i"],
  [/ú/, "u"],
  [/y$/, ""],
  [/ç$/, "c"],
  [/c$/, "ç"],
  [/([aeiou])$/, "$1i"],
];

const desinenciasDe = recordando((lengua: LenguaDeVerbos) =>
  recordando((modelo: string) => {
    const raiz = modelo.slice(0, -2);
    return [...new Set(palabrasDelVerbo(lengua, modelo).map((palabra) => palabra.slice(palabra.lastIndexOf(" ") + 1)))]
      .filter((palabra) => palabra.startsWith(raiz))
      .map((palabra) => palabra.slice(raiz.length));
  }),
);

/**
 * Los infinitivos de los que podría ser una forma que no está en las tablas, los más probables antes. Con `sinTildes`,
 * también si a la desinencia le falta la suya: «tieneis».
 */
export function infinitivosCandidatos(lengua: LenguaDeVerbos, forma: string, sinTildes = false): string[] {
  const palabras = forma.split(" ");
  const ultima = palabras.at(-1) ?? "";
  if (lengua === "en") return candidatosIngleses(ultima);
  const candidatos = new Set<string>();
  if (lengua === "ca" && palabras.length === 2) candidatos.add(ultima); // «vaig saltar»
  const adivinada = lengua === "ca" ? ultima.replaceAll("ï", "i") : ultima;
  for (const modelo of MODELOS_PARA_ADIVINAR[lengua]) {
    const finales = modelo.endsWith("re") ? ["re", "er"] : [modelo.slice(-2)];
    const desinencias = desinenciasDe(lengua)(modelo);
    const raices = (sinTildes ? [...desinencias, ...desinencias.map(sinAcentos)] : desinencias)
      .filter((desinencia) => adivinada.endsWith(desinencia) && adivinada.length > desinencia.length)
      .flatMap((desinencia) => conSusAlternancias(adivinada.slice(0, adivinada.length - desinencia.length)));
    for (const final of finales) for (const raiz of raices) candidatos.add(raiz + final);
  }
  return [...candidatos];
}

const conSusAlternancias = (raiz: string): string[] => [
  raiz,
  ...ALTERNANCIAS_DE_RAIZ.filter(([aspecto]) => aspecto.test(raiz)).map(([aspecto, por]) => raiz.replace(aspecto, por)),
];

function candidatosIngleses(palabra: string): string[] {
  const candidatos = new Set([palabra]);
  if (/ie[sd]$/.test(palabra)) candidatos.add(`${palabra.slice(0, -3)}y`);
  if (palabra.endsWith("ying")) candidatos.add(`${palabra.slice(0, -4)}ie`);
  for (const sufijo of ["es", "s", "ed", "d", "ing"]) {
    if (!palabra.endsWith(sufijo) || palabra.length < sufijo.length + 2) continue;
    const raiz = palabra.slice(0, -sufijo.length);
    candidatos.add(raiz).add(`${raiz}e`);
    if (raiz.at(-1) === raiz.at(-2) || raiz.endsWith("ck")) candidatos.add(raiz.slice(0, -1));
  }
  return [...candidatos];
}

/** Si podría ser de verdad un infinitivo de esa lengua. */
export function infinitivoVerosimil(lengua: LenguaDeVerbos, candidato: string, forma: string): boolean {
  const palabras = forma.split(" ");
  const esLaForma = candidato === palabras.at(-1);
  if (lengua === "en") return esLaForma ? !/(?:ed|ing)$/.test(candidato) : !/[bcdfghjkmnpqstvwxz]l$/.test(candidato);
  if (esLaForma && !(lengua === "ca" && palabras.length === 2)) return false;
  const raiz = candidato.slice(0, -2);
  return (
    !/(?:aa|ii|uu)r$|(?:ducer|facir)$/.test(candidato) && /[aeiou]/.test(raiz) && !/[áéíóúàèò]/.test(raiz) // «crir», de «creix»
  );
}
