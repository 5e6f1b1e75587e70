import { useCallback } from "react";
import { usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

const leerExamenEnCurso = async () => ({ examen: await orvela.examenes.enCurso() });
const NINGUNO = { examen: null };

/**
 * El examen a medias del curso. Sin datos no se sabe si lo hay, y hasta saberlo no se enseña nada que lleve respuestas
 * dentro. En un curso cerrado no puede haberlo.
 */
export const usarExamenEnCurso = (soloLectura: boolean) =>
  usarLectura(useCallback(async () => (soloLectura ? NINGUNO : leerExamenEnCurso()), [soloLectura]));
