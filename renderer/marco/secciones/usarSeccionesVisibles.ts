import { useEffect, useRef } from "react";
import { type Seccion, secciones } from "../../../comun/secciones.ts";
import {
  AlmacenDelCurso,
  AlmacenDeNavegacion,
  cargarModulos,
  usarModulos,
  usarModulosEncendidos,
} from "../../almacenes/index.ts";

/** Las secciones que hay ahora mismo: las de un módulo apagado no están, y la de una sola oposición lleva su nombre. */
export function usarSeccionesVisibles(): readonly Seccion[] {
  const modulos = usarModulos();
  const encendidas = usarModulosEncendidos();
  return secciones.flatMap((seccion) =>
    seccion.clave in modulos ? encendidas.filter(({ clave }) => clave === seccion.clave) : [seccion],
  );
}

/** La que está en pantalla, con el título que lleve en la barra. */
export function usarSeccionActual(): Seccion {
  const actual = AlmacenDeNavegacion((navegacion) => navegacion.actual);
  const esLaActual = ({ clave }: Seccion) => clave === actual;
  return usarSeccionesVisibles().find(esLaActual) ?? secciones.find(esLaActual) ?? secciones[0];
}

/** Con cada curso: a qué asignatura se atan los módulos depende de él. Al abrirse ya están leídos. */
export function usarCargaDeModulos(): void {
  const curso = AlmacenDelCurso(({ cargado, activo }) => (cargado ? (activo?.id ?? null) : undefined));
  const leidosCon = useRef(curso);
  useEffect(() => {
    if (curso === undefined || curso === leidosCon.current) return;
    leidosCon.current = curso;
    void cargarModulos();
  }, [curso]);
}

/** Apagar un módulo mientras se está en su sección lleva al Centro de Control. Sin saber su estado, no se echa a nadie. */
export function usarGuardaDeModulos(): void {
  const seccion = AlmacenDeNavegacion(({ actual }) => actual);
  const apagada = usarModulos()[seccion] === false;
  useEffect(() => {
    if (apagada) AlmacenDeNavegacion.getState().ir("control");
  }, [apagada]);
}
