import type { MemoriaDeTema } from "../../bridge/contrato/repaso.ts";
import { temasFlojosMostrados } from "../../comun/examen/limites.ts";
import { obtenerTema } from "../cursos/index.ts";
import { memoriaPorTema } from "../tarjetas/index.ts";

export const temasQueSeOlvidan = (curso: number, ahora = new Date()): MemoriaDeTema[] =>
  [...memoriaPorTema(curso, ahora).values()]
    .filter(({ olvidos }) => olvidos > 0)
    .toSorted((a, b) => b.olvidos - a.olvidos || a.maduras / a.tarjetas - b.maduras / b.tarjetas)
    .slice(0, temasFlojosMostrados)
    .flatMap(({ tema_id: id, tarjetas, maduras, olvidos }) => {
      const tema = obtenerTema(id);
      return tema ? [{ id, titulo: tema.titulo, asignatura_id: tema.asignatura_id, tarjetas, maduras, olvidos }] : [];
    });
