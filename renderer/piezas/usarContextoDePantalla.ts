import { useMemo } from "react";
import type { ClaveDeSeccion } from "../../comun/secciones.ts";
import { AlmacenDeBiblioteca, AlmacenDelContexto, AlmacenDelCurso, AlmacenDeNavegacion } from "../almacenes/index.ts";

type ContextoDePantalla =
  | { readonly seccion: "estudios"; readonly asignaturaId: number | null; readonly preguntaId: number | null }
  | { readonly seccion: "biblioteca"; readonly fuenteId: number | null; readonly apunteId: number | null }
  | { readonly seccion: "examinacion"; readonly preguntaId: number | null }
  | { readonly seccion: "feynman"; readonly asignaturaId: number | null; readonly temaId: number | null }
  | { readonly seccion: "repaso"; readonly tarjetaId: number | null }
  | { readonly seccion: Exclude<ClaveDeSeccion, "estudios" | "biblioteca" | "examinacion" | "feynman" | "repaso"> };

/** Lo que el estudiante tiene delante, para que Orvela sepa de qué le habla. */
export function SeguidorDeContexto(): ContextoDePantalla {
  const seccion = AlmacenDeNavegacion(({ actual }) => actual);
  const asignaturaDeEstudios = AlmacenDelCurso((curso) => (curso.vista === "curso" ? curso.asignaturaAbierta : null));
  const fuenteId = AlmacenDeBiblioteca(({ abierta }) => abierta);
  const apunteId = AlmacenDelContexto((contexto) => contexto.apunteId);
  const preguntaId = AlmacenDelContexto((contexto) => contexto.preguntaId);
  const tarjetaId = AlmacenDelContexto((contexto) => contexto.tarjetaId);
  const asignaturaId = AlmacenDelContexto((contexto) => contexto.asignaturaId);
  const temaId = AlmacenDelContexto((contexto) => contexto.temaId);

  return useMemo(() => {
    if (seccion === "estudios") return { seccion, asignaturaId: asignaturaDeEstudios, preguntaId };
    if (seccion === "biblioteca") return { seccion, fuenteId, apunteId: fuenteId === null ? null : apunteId };
    if (seccion === "examinacion") return { seccion, preguntaId };
    if (seccion === "feynman") return { seccion, asignaturaId, temaId };
    if (seccion === "repaso") return { seccion, tarjetaId };
    return { seccion };
  }, [seccion, asignaturaDeEstudios, fuenteId, apunteId, preguntaId, tarjetaId, asignaturaId, temaId]);
}
