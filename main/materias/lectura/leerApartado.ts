import type { ApartadoDelModulo, ParDeVocabulario } from "../../../bridge/contrato/materias.ts";
import { separarComprobacion } from "./leerComprobacion.ts";
import type { Linea, Problema } from "./problemas.ts";
import { referenciasDelTexto } from "./referencias.ts";

const ENUNCIADO_OFICIAL = /^> Temario oficial: «(.+)»\s*$/;
const ROTULOS = {
  teoria: /^\*\*Teoría\*\*\s*$/,
  vocabulario: /^\*\*Vocabulario:\*\*/,
  cae: /^\*\*Lo que cae en el examen:?\*\*/,
  errores: /^\*\*Errores que penalizan:\*\*/,
  fuentes: /^\*\*Fuentes:\*\*/,
} as const;
type Rotulo = keyof typeof ROTULOS;
const CLAVES = Object.keys(ROTULOS) as Rotulo[];

const PAR = /^\s*(\S.*?)\s+—\s+\*([^*]+)\*/;

export const rotuloDeLaLinea = (linea: string): Rotulo | undefined =>
  CLAVES.find((clave) => ROTULOS[clave].test(linea));

interface PorLeer {
  readonly numero: string;
  readonly titulo: string;
  readonly bloque: number;
  readonly linea: number;
  readonly lineas: readonly Linea[];
}

export function leerApartadoDelTemario(apartado: PorLeer, problemas: Problema[]): ApartadoDelModulo {
  const { numero, bloque, titulo, linea, lineas } = apartado;
  const { enunciadoOficial, textos } = repartirPorRotulos(lineas);
  const avisar = (frase: string) => problemas.push({ linea, frase: `§${numero}: ${frase}` });

  const faltan = CLAVES.filter((clave) => !textos[clave]);
  if (faltan.length > 0) avisar(`le falta ${faltan.map((clave) => `«${clave}»`).join(", ")}`);
  const vocabulario = leerParesDeVocabulario(textos.vocabulario ?? "");
  if (textos.vocabulario !== undefined && vocabulario.length === 0) {
    avisar("su vocabulario no tiene ningún par que se pueda leer");
  }
  const loQueCae = textos.cae ?? "";
  const { teoria, comprobacion, sinRespuesta } = separarComprobacion(textos.teoria ?? "");
  for (const pregunta of sinRespuesta) avisar(`«Compruébalo» no trae la respuesta de: ${pregunta}`);
  return {
    numero,
    bloque,
    titulo: titulo.trim(),
    enunciadoOficial,
    teoria,
    comprobacion,
    vocabulario,
    loQueCae,
    referencias: referenciasDelTexto(loQueCae),
    errores: textos.errores ?? "",
    fuentes: textos.fuentes ?? "",
  };
}

function repartirPorRotulos(lineas: readonly Linea[]) {
  const escritos: Partial<Record<Rotulo, string[]>> = {};
  let enunciadoOficial: string | null = null;
  let abierto: string[] | null = null;
  for (const { texto } of lineas) {
    const rotulo = rotuloDeLaLinea(texto);
    if (rotulo) {
      abierto = [texto.replace(ROTULOS[rotulo], "").replace(/^\s*:\s*/, "")];
      escritos[rotulo] = abierto;
    } else if (abierto) abierto.push(texto);
    else enunciadoOficial = ENUNCIADO_OFICIAL.exec(texto)?.[1]?.trim() ?? enunciadoOficial;
  }
  const textos: Partial<Record<Rotulo, string>> = {};
  for (const clave of CLAVES) {
    const texto = escritos[clave]?.join("\n").trim();
    if (texto !== undefined) textos[clave] = texto;
  }
  return { enunciadoOficial, textos };
}

/** «**célula** — *cèl·lula*; tejido — *teixit*». */
const leerParesDeVocabulario = (texto: string): ParDeVocabulario[] =>
  partirVocabulario(texto).flatMap((trozo) => leerPar(trozo) ?? []);

export const partirVocabulario = (texto: string): string[] =>
  texto.split(/;\s*/).map((trozo) => trozo.replaceAll("\n", " "));

export function leerPar(trozo: string): ParDeVocabulario | null {
  const [, escrito = "", ca = ""] = PAR.exec(trozo) ?? [];
  const es = escrito.replaceAll("*", "").trim();
  return es && ca.trim() ? { es, ca: ca.trim() } : null;
}
