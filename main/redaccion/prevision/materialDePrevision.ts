import type { CitaDePrevision } from "../../../bridge/contrato/prevision.ts";
import { hoy, leerMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { type FuenteConTexto, fuentesConTexto, textoDeFuente } from "../../biblioteca/index.ts";
import { exigirAsignatura, notasDeAsignatura, temasDeAsignatura } from "../../cursos/index.ts";
import type { BloqueDeTexto } from "../../ia/index.ts";
import { bloquesDeAsignatura } from "../contexto.ts";
import { sumar } from "../sumar.ts";
import { repartirEnLlamadas, type Reparto } from "./repartirEnLlamadas.ts";

/** Un texto del que se puede citar. Los avisos llevan el número de su nota en negativo. */
export interface Citable {
  readonly id: number;
  readonly titulo: string;
  readonly texto: string;
  readonly origen: NonNullable<CitaDePrevision["origen"]>;
  readonly fecha: string | null;
}

interface FuenteCitable extends Citable, Pick<FuenteConTexto, "creado_en" | "ruta_fichero"> {}

export interface TemaQuePuedeCaer {
  readonly id: number;
  readonly titulo: string;
}

export interface MaterialDePrevision {
  readonly temas: readonly TemaQuePuedeCaer[];
  /** El temario y el cuaderno de quien da la asignatura. */
  readonly contexto: readonly BloqueDeTexto[];
  readonly avisos: readonly Citable[];
  readonly reparto: Reparto<FuenteCitable>;
  /** Cuántas fuentes tienen texto, se manden o no. */
  readonly fuentesTotal: number;
}

const AVISOS_MAXIMOS = 20;
const LARGO_DE_UN_AVISO = 2000;

/** Lo que se lee para prever lo que va a caer en una asignatura. */
export function materialDePrevision(asignatura: number, llamadasMaximas?: number): MaterialDePrevision {
  exigirAsignatura(asignatura);
  const avisos = avisosCitables(asignatura);
  const fuentes = fuentesConTexto(asignatura);
  const reservaPrimera = sumar(avisos.map(({ texto }) => texto.length));
  return {
    temas: temasDeAsignatura(asignatura).map(({ id, titulo }) => ({ id, titulo })),
    // Los avisos van aparte, para poder citarlos.
    contexto: bloquesDeAsignatura(asignatura, false),
    avisos,
    reparto: repartirEnLlamadas(leerDeUnaEnUna(fuentes), { llamadasMaximas, reservaPrimera }),
    fuentesTotal: fuentes.length,
  };
}

function* leerDeUnaEnUna(fuentes: readonly FuenteConTexto[]): Generator<FuenteCitable> {
  for (const { id, titulo, tipo, fecha_material, ...identidad } of fuentes) {
    yield {
      ...identidad,
      id,
      titulo,
      texto: textoDeFuente(id),
      origen: tipo === "audio" || tipo === "plaud" ? "clase" : "documento",
      fecha: /^\d{4}-\d{2}-\d{2}/.exec(fecha_material ?? "")?.[0] ?? null,
    };
  }
}

/**
 * Los avisos sin resolver del profesor, el más reciente primero. De lo que apuntó ORVELA sólo prueban algo las palabras
 * de la clase: el resto lo escribió un modelo, y una cita suya probaría lo que se inventó otro.
 */
function avisosCitables(asignatura: number): Citable[] {
  const avisos = new Map<string, Citable>();
  for (const { id, tipo, resuelta, escrita_por, cita, creado_en, ...nota } of notasDeAsignatura(asignatura)) {
    const texto = ((escrita_por === "orvela" ? cita : nota.texto) ?? "").trim().slice(0, LARGO_DE_UN_AVISO);
    if (tipo !== "aviso_profesor" || resuelta === 1 || texto === "" || avisos.has(texto)) continue;
    const momento = leerMarcaDeTiempo(creado_en);
    avisos.set(texto, {
      id: -id,
      titulo: "Aviso del profesor",
      texto,
      origen: "aviso",
      fecha: momento && hoy(momento),
    });
  }
  return [...avisos.values()].slice(0, AVISOS_MAXIMOS);
}
