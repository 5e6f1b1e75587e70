import { NIVELES_MCER, type NivelMcer } from "../../../comun/idioma.ts";
import { quitarDiacriticos } from "../../../comun/texto/textos.ts";
import { claveDeCognado } from "./cognados.ts";
import { type Estructura, ESTRUCTURAS_POR_NIVEL } from "./estructuras.ts";
import { esPalabraCorriente, formasDePalabra } from "./formasDePalabra.ts";
import { limpiarMarcasDeTexto, partirEnFrases, PATRON_DE_PALABRA } from "./frases.ts";

export interface PalabrasQueNoPesan {
  /** Términos técnicos de la materia: hay que usarlos, sea cual sea el nivel. */
  readonly terminos?: readonly string[];
  /** El texto español del que sale: lo que se parece a una palabra suya se entiende. */
  readonly original?: string;
}

export interface MedidasDelTexto {
  readonly palabras: number;
  readonly frases: number;
  readonly mediaPorFrase: number;
  readonly fraseMasLarga: number;
  /** Las primeras palabras poco corrientes, sin repetir. */
  readonly raras: readonly string[];
  /** Nada si el texto es demasiado corto para hablar de proporciones. */
  readonly parteRara: number | null;
  /** Las que piden más nivel, primero. */
  readonly estructuras: readonly Estructura[];
}

const PALABRAS_PARA_PROPORCION = 20;
const RARAS_QUE_SE_DICEN = 12;

interface Cuentas {
  contadas: number;
  vecesRara: number;
  readonly raras: Set<string>;
}

export function medirTexto(texto: string, queNoPesan: PalabrasQueNoPesan) {
  const frases = partirEnFrases(limpiarMarcasDeTexto(texto.replaceAll("’", "'")));
  const noPesa = prepararLasQueNoPesan(queNoPesan);
  const cuentas: Cuentas = { contadas: 0, vecesRara: 0, raras: new Set() };
  const largos = frases.map((frase) => {
    const palabras = frase.match(PATRON_DE_PALABRA) ?? [];
    palabras.forEach((palabra, i) => !esNombre(palabra, i) && contarPalabra(palabra.toLowerCase(), noPesa, cuentas));
    return palabras.length;
  });

  const { contadas, vecesRara, raras } = cuentas;
  const palabras = largos.reduce((suma, largo) => suma + largo, 0);
  const medidas: MedidasDelTexto = {
    palabras,
    frases: frases.length,
    mediaPorFrase: frases.length === 0 ? 0 : Math.round((palabras / frases.length) * 10) / 10,
    fraseMasLarga: largos.reduce((mayor, largo) => Math.max(mayor, largo), 0),
    raras: [...raras].slice(0, RARAS_QUE_SE_DICEN),
    parteRara: contadas < PALABRAS_PARA_PROPORCION ? null : Math.round((vecesRara / contadas) * 1000) / 1000,
    estructuras: estructurasDe(frases),
  };
  return { medidas, contadas, rarasDistintas: raras.size };
}

function contarPalabra(palabra: string, noPesa: (palabra: string) => boolean, cuentas: Cuentas): void {
  if (palabra.length > 2 && noPesa(palabra)) return;
  cuentas.contadas += 1;
  if (palabra.length <= 2 || esPalabraCorriente(palabra)) return;
  cuentas.vecesRara += 1;
  cuentas.raras.add(palabra);
}

/** Un nombre propio en medio de la frase o unas siglas: no dicen nada del nivel. «I» y «I'm» no son nombres. */
const esNombre = (palabra: string, lugar: number): boolean =>
  (lugar > 0 && /^[A-Z]/.test(palabra) && !/^I(?:'|$)/.test(palabra)) || /^[^a-z]{2,}$/.test(palabra);

function prepararLasQueNoPesan({ terminos = [], original = "" }: PalabrasQueNoPesan): (palabra: string) => boolean {
  const deTerminos = new Set(
    terminos.flatMap((termino) => termino.toLowerCase().split(/[^a-z'’-]+/)).filter((trozo) => trozo.length >= 2),
  );
  const cognados = new Set((quitarDiacriticos(original).match(/[A-Za-z]{5,}/g) ?? []).map(claveDeCognado));
  return (palabra) =>
    (deTerminos.size > 0 && [palabra, ...formasDePalabra(palabra)].some((forma) => deTerminos.has(forma))) ||
    (cognados.size > 0 && palabra.length >= 5 && cognados.has(claveDeCognado(palabra)));
}

function estructurasDe(frases: readonly string[]): Estructura[] {
  const halladas = new Set<(typeof ESTRUCTURAS_POR_NIVEL)[number]>();
  for (const frase of frases) {
    for (const una of ESTRUCTURAS_POR_NIVEL) if (!halladas.has(una) && una.patron.test(frase)) halladas.add(una);
  }
  return [...halladas]
    .map(({ clave, nombre, desde }) => ({ clave, nombre, desde }))
    .toSorted((a, b) => rango(b.desde) - rango(a.desde));
}

const rango = (nivel: NivelMcer) => NIVELES_MCER.indexOf(nivel);
