import { materias } from "../../bridge/contrato/materias.ts";
import { clavesDeMaterias } from "../../comun/materias/catalogo.ts";
import { esObjeto, objetoDe } from "../../comun/objetos.ts";
import { atarAsignatura, cerrarSesionDe } from "../agenda/index.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { ponerTopeDeFamilia } from "../tarjetas/index.ts";
import { compararRespuesta, costeDeComparar } from "./inteligencia/compararRespuesta.ts";
import {
  ajusteDeLaAsignatura,
  encenderMateria,
  exigirMateriaConModulo,
  exigirMateriaEncendida,
  modulosDeMaterias,
} from "./modulo.ts";
import { exigirPregunta } from "./moduloDeMateria.ts";
import { corregirRespuesta, exigirQueSeEscriba, puntuarLoEscrito } from "./preguntas/contestar.ts";
import { mandarAlRepaso, reversoDeTarjeta, tarjetasDeLaMateria } from "./tarjetasDelTemario.ts";
import { examenesDeMateria, temarioDeMateria } from "./vistas.ts";

/** De una materia apagada se dice eso, y no qué le falta a lo que se pide. Viene sola o dentro de una ficha. */
function conLaMateriaEncendida(_emisor: unknown, [pedido]: readonly unknown[]): void {
  const suya = esObjeto(pedido) ? pedido["materia"] : pedido;
  const materia = clavesDeMaterias.find((una) => una === suya);
  if (materia) exigirMateriaEncendida(materia);
}

/** Una pregunta de opciones no se compara, se haya escrito lo que se haya escrito. */
function conPreguntaDeEscribir(emisor: unknown, argumentos: readonly unknown[]): void {
  conLaMateriaEncendida(emisor, argumentos);
  const pedido = objetoDe(argumentos[0]);
  const materia = clavesDeMaterias.find((una) => una === pedido["materia"]);
  if (materia && typeof pedido["pregunta"] === "string") {
    exigirQueSeEscriba(exigirPregunta(materia, pedido["pregunta"]));
  }
}

export function registrarMaterias(): void {
  registrarModulo();
  registrarCanal(materias.temario, (_emisor, materia) => temarioDeMateria(materia), conLaMateriaEncendida);
  registrarCanal(materias.examenes, (_emisor, materia) => examenesDeMateria(materia), conLaMateriaEncendida);
  registrarCanal(materias.corregir, (_emisor, respuesta) => corregirRespuesta(respuesta), conLaMateriaEncendida);
  registrarCanal(materias.puntuar, (_emisor, { respuestaId, puntos }) => puntuarLoEscrito(respuestaId, puntos));
  registrarCanal(materias.terminar, () => cerrarSesionDe("materia"));
  registrarCanal(materias.tarjetas, (_emisor, materia) => tarjetasDeLaMateria(materia), conLaMateriaEncendida);
  registrarCanal(materias.reverso, (_emisor, tarjeta) => reversoDeTarjeta(tarjeta), conLaMateriaEncendida);
  registrarCanal(materias.alRepaso, (_emisor, tarjeta) => mandarAlRepaso(tarjeta), conLaMateriaEncendida);
  registrarCanal(materias.iaCuesta, (_emisor, respuesta) => costeDeComparar(respuesta), conPreguntaDeEscribir);
  registrarCanal(materias.iaCorregir, (_emisor, respuesta) => compararRespuesta(respuesta), conPreguntaDeEscribir);
}

function registrarModulo(): void {
  registrarCanal(materias.estado, () => modulosDeMaterias());
  registrarCanal(materias.interruptor, (_emisor, materia, encendida) => {
    encenderMateria(materia, encendida);
    return modulosDeMaterias();
  });
  registrarCanal(materias.atar, (_emisor, materia, asignatura) => {
    exigirMateriaConModulo(materia);
    atarAsignatura(ajusteDeLaAsignatura(materia), asignatura);
    return modulosDeMaterias();
  });
  registrarCanal(materias.tope, (_emisor, tope) => {
    ponerTopeDeFamilia("materias", tope);
    return modulosDeMaterias();
  });
}
