import type { EstadoDeMaterias } from "../../bridge/contrato/materias.ts";
import { type ClaveDeMateria, definicionDeMateria, materiasDeLaPrueba } from "../../comun/materias/catalogo.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { asignaturaAtada, cerrarSesionDe, contarRatoDelModulo, cursoDelModulo } from "../agenda/index.ts";
import { escribirAjuste, leerAjuste } from "../datos/index.ts";
import { topeDeFamilia } from "../tarjetas/index.ts";
import { textosDeMaterias } from "./lectura/textos.ts";

const interruptor = (materia: ClaveDeMateria) => `materias.${materia}.activa`;
const estaEncendida = (materia: ClaveDeMateria) => leerAjuste(interruptor(materia)) === "1";

export const ajusteDeLaAsignatura = (materia: ClaveDeMateria) => `materias.${materia}.asignatura`;

/** Las que tienen algo que estudiar. Mirarlo así no cuesta nada, y leer cinco temarios enteros sí. */
const conModulo = () =>
  materiasDeLaPrueba.filter(({ clave }) => /^### §\d/m.test(textosDeMaterias[clave]?.temario ?? ""));

export const materiasEncendidas = (): ClaveDeMateria[] =>
  conModulo()
    .map(({ clave }) => clave)
    .filter(estaEncendida);

export function exigirMateriaConModulo(materia: ClaveDeMateria): void {
  if (!conModulo().some(({ clave }) => clave === materia)) {
    throw new ErrorDeUso("Esa materia todavía no tiene módulo.");
  }
}

export function exigirMateriaEncendida(materia: ClaveDeMateria): void {
  exigirMateriaConModulo(materia);
  if (!estaEncendida(materia)) {
    throw new ErrorDeUso(
      `${definicionDeMateria(materia).nombre} está apagada. Se enciende en Ajustes → Estudio → Prueba de acceso.`,
    );
  }
}

/** Se llama con cada respuesta. Devuelve la asignatura en la que cuenta el rato, si cuenta en alguna. */
export const apuntarActividadDeMateria = (materia: ClaveDeMateria): string | null =>
  contarRatoDelModulo("materia", ajusteDeLaAsignatura(materia));

export function encenderMateria(materia: ClaveDeMateria, encendida: boolean): void {
  exigirMateriaConModulo(materia);
  escribirAjuste(interruptor(materia), encendida ? "1" : "0");
  if (!encendida) cerrarSesionDe("materia");
}

export function modulosDeMaterias(): EstadoDeMaterias {
  const { id: curso, ...delCurso } = cursoDelModulo();
  return {
    ...delCurso,
    materias: conModulo().map(({ clave, nombre, fase }) => ({
      clave,
      nombre,
      fase,
      activa: estaEncendida(clave),
      ...asignaturaAtada(ajusteDeLaAsignatura(clave), curso),
    })),
    tope: topeDeFamilia("materias"),
  };
}
