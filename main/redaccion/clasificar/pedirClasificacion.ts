import {
  ENTERO,
  fichaCon,
  idDeLaLista,
  leerJsonDeIa,
  llamarIa,
  NUMERO,
  oNada,
  type PeticionIa,
  TEXTO,
  textoRecortado,
  TOPES_DE_LO_QUE_SALE,
} from "../../ia/index.ts";
import { conSuOrden } from "../instruccionesComunes.ts";
import { instruccionesDe } from "../instruccionesDe.ts";

export interface Materia {
  readonly id: number;
  readonly nombre: string;
  readonly temas: readonly { readonly id: number; readonly titulo: string }[];
}

/** Con menos confianza, lo que diga un modelo se apunta y no se aplica. */
const CONFIANZA_MINIMA = 0.7;

interface ClasificacionDeIa {
  readonly asignaturaId: number | null;
  readonly temaId: number | null;
  readonly confianza: number;
  readonly motivo: string;
  readonly dudosa: boolean;
}

export async function pedirClasificacion(texto: string, materias: readonly Materia[]): Promise<ClasificacionDeIa> {
  const respuesta = await llamarIa(peticionDeClasificacion(texto, materias));
  return leerClasificacion(leerJsonDeIa(respuesta.texto, "clasificador", respuesta.cortada), materias);
}

const peticionDeClasificacion = (texto: string, materias: readonly Materia[]): PeticionIa => ({
  funcion: "clasificar_fuente",
  sistema: instruccionesDe("a1"),
  bloques: [
    { texto: textoDeMaterias(materias), estable: true },
    {
      texto: conSuOrden(
        texto.slice(0, TOPES_DE_LO_QUE_SALE.materialParaColocar),
        "Di ahora de qué asignatura y de qué tema de la lista es este material.",
      ),
    },
  ],
  maxTokens: 1000,
  forma: FORMA_DE_LA_CLASIFICACION,
});

export const FORMA_DE_LA_CLASIFICACION = fichaCon({
  asignatura_id: oNada(ENTERO),
  tema_id: oNada(ENTERO),
  confianza: NUMERO,
  titulo_sugerido: TEXTO,
  motivo: TEXTO,
});

const textoDeMaterias = (materias: readonly Materia[]) =>
  [
    "Asignaturas y temas del curso:",
    ...materias.flatMap(({ id, nombre, temas }) => [
      `- Asignatura ${id}: ${nombre}`,
      ...(temas.length === 0 ? ["    (sin temario)"] : temas.map((tema) => `    · Tema ${tema.id}: ${tema.titulo}`)),
    ]),
  ].join("\n");

export function leerClasificacion(
  respuesta: Readonly<Record<string, unknown>>,
  materias: readonly Materia[],
): ClasificacionDeIa {
  const asignaturaId = idDeLaLista(respuesta["asignatura_id"], new Set(materias.map(({ id }) => id)));
  const temas = materias.find(({ id }) => id === asignaturaId)?.temas ?? [];
  const dada = respuesta["confianza"];
  const confianza = typeof dada === "number" ? Math.min(1, Math.max(0, dada)) : 0;
  return {
    asignaturaId,
    temaId: idDeLaLista(respuesta["tema_id"], new Set(temas.map(({ id }) => id))),
    confianza,
    motivo: textoRecortado(respuesta["motivo"], 400),
    dudosa: asignaturaId === null || confianza < CONFIANZA_MINIMA,
  };
}
