import { recordando } from "../../../../comun/recordar.ts";
import { esSeguro, type LenguaDeVerbos } from "../../../../comun/verbos/lenguas.ts";
import { lecturaDelVerbo, palabrasDelVerbo, verbosConLaPalabra } from "../../../verbos/index.ts";
import { quitarCorchetes, textoPlano } from "../temario/textoPlano.ts";

// Un verbo se delata por cualquiera de sus formas: con «llegó» a la vista, la respuesta «llegar + inf» se ve.

/** Principios que la raíz del infinitivo no cubre. */
const RAICES_IRREGULARES: Readonly<Partial<Record<LenguaDeVerbos, Readonly<Record<string, readonly string[]>>>>> = {
  es: { soler: ["suel", "solí", "solem", "soléis", "soler", "soli"] },
  ca: {
    soler: ["sol"],
    caldre: ["cal"],
    deure: ["deu", "dec", "dev", "deg"],
    néixer: ["neix", "naix", "nasc", "nat"],
    nàixer: ["neix", "naix", "nasc", "nat"],
    aparèixer: ["apareix", "aparec", "apareg"],
    seure: ["seu", "sec", "seg", "sei"],
    ploure: ["plou", "plov", "plog"],
    traure: ["trac", "trau", "trag", "trai"],
  },
};

export const PATRON_DE_INFINITIVO: Readonly<Record<LenguaDeVerbos, RegExp | null>> = {
  es: /^[a-záéíóúñü]+(?:ar|er|ir|ír)$/,
  ca: /^[a-zàèéíòóúçï·ü]+(?:ar|er|ir|re)$/,
  en: null,
};

export const palabrasDelTexto = (texto: string): string[] =>
  textoPlano(texto)
    .replaceAll("~~", " ")
    .toLowerCase()
    .split(/[^\p{L}·]+/u)
    .filter((palabra) => palabra.length >= 2);

const sinReflexivo = (lengua: LenguaDeVerbos, palabra: string): string =>
  lengua === "es" ? palabra.replace(/([aeií]r)se$/, "$1") : palabra;

/** Los infinitivos que hay escritos, también los que no están en las tablas. */
export function infinitivosNombrados(lengua: LenguaDeVerbos, texto: string): string[] {
  const patron = PATRON_DE_INFINITIVO[lengua];
  if (!patron) return [];
  const palabras = palabrasDelTexto(quitarCorchetes(texto)).map((palabra) => sinReflexivo(lengua, palabra));
  return [...new Set(palabras)].filter(
    (palabra) => palabra.length >= 3 && patron.test(palabra) && familiasDe(lengua)(palabra) !== null,
  );
}

interface Familia {
  readonly palabras: ReadonlySet<string>;
  readonly principios: readonly string[];
}

/** Las mismas palabras se miran en cada fila de cada cuadro. */
const familiasDe = recordando((lengua: LenguaDeVerbos) =>
  recordando((infinitivo: string): Familia | null => {
    const formas = palabrasDelVerbo(lengua, infinitivo);
    const irregulares = RAICES_IRREGULARES[lengua]?.[infinitivo];
    if (formas.length === 0 && !irregulares) return null;
    const raiz = infinitivo.replace(/(?:[aeií]r|re)$/, "");
    return {
      palabras: new Set([infinitivo, ...formas.map((forma) => forma.slice(forma.lastIndexOf(" ") + 1))]),
      principios: [...(raiz.length >= 4 ? [raiz] : []), ...(irregulares ?? [])],
    };
  }),
);

/** El verbo de la opción del que el enunciado enseña alguna forma. */
export function verboDelatado(lengua: LenguaDeVerbos, opcion: string, enunciado: string): string | null {
  const palabras = palabrasDelTexto(quitarCorchetes(enunciado));
  const delatado = infinitivosNombrados(lengua, opcion).find((infinitivo) => {
    const familia = familiasDe(lengua)(infinitivo);
    return palabras.some(
      (palabra) =>
        familia?.palabras.has(palabra) || familia?.principios.some((principio) => palabra.startsWith(principio)),
    );
  });
  return delatado ?? null;
}

/** El de las tablas que es esa palabra. */
export function infinitivoEscrito(lengua: LenguaDeVerbos, palabra: string): string | null {
  const escrito = sinReflexivo(lengua, palabra.toLowerCase());
  if (escrito.length < 2 || (lengua !== "en" && !/(?:r|re)$/.test(escrito))) return null;
  const lectura = lecturaDelVerbo(lengua, escrito);
  return lectura && esSeguro(lectura) ? escrito : null;
}

/** Los verbos de las tablas de los que puede ser forma. */
export const infinitivosDeLaForma = (lengua: LenguaDeVerbos, palabra: string): readonly string[] =>
  verbosConLaPalabra(lengua, sinReflexivo(lengua, palabra.toLowerCase()));
