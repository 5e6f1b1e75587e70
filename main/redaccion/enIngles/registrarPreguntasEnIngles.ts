import { preguntas } from "../../../bridge/contrato/preguntas.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { cursoDeAsignatura, exigirCursoActivo } from "../../cursos/index.ts";
import {
  aceptarVersionInglesa,
  cuentaDeVersionesInglesas,
  exigirPreguntaDelCurso,
  quitarVersionInglesa,
} from "../../examenes/index.ts";
import { nivelDeIngles, nivelMedido, techoDeIngles } from "../../ingles/index.ts";
import { registrarCanal } from "../../nucleo/index.ts";
import { estimarPreguntasEnIngles, pasarPreguntasAlIngles } from "./pasarPreguntasAlIngles.ts";

export function registrarPreguntasEnIngles(): void {
  registrarCanal(preguntas.ingles, (_emisor, asignaturaId) => {
    const techo = techoDeIngles();
    return {
      asignaturaId,
      ...cuentaDeVersionesInglesas(cursoActivoDe(asignaturaId), asignaturaId, techo),
      nivel: nivelDeIngles(),
      medido: nivelMedido() !== null,
      techo,
    };
  });
  registrarCanal(preguntas.inglesEstimar, (_emisor, pedido) =>
    estimarPreguntasEnIngles(cursoActivoDe(pedido.asignaturaId), pedido),
  );
  registrarCanal(preguntas.inglesEscribir, (_emisor, pedido) =>
    pasarPreguntasAlIngles(cursoActivoDe(pedido.asignaturaId), pedido),
  );
  registrarCanal(preguntas.inglesAceptar, (_emisor, id) => {
    exigirPreguntaDelCurso(id);
    return aceptarVersionInglesa(id);
  });
  registrarCanal(preguntas.inglesQuitar, (_emisor, id) => {
    exigirPreguntaDelCurso(id);
    return quitarVersionInglesa(id);
  });
}

function cursoActivoDe(asignatura: number): number {
  const curso = exigirCursoActivo();
  if (cursoDeAsignatura(asignatura) !== curso) throw new ErrorDeUso("Esa asignatura no es de este curso.");
  return curso;
}
