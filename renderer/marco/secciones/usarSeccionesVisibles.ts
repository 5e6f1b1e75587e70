import { useEffect, useRef } from "react";
import { type ClaveDeSeccion, type Seccion, secciones } from "../../../comun/secciones.ts";
import {
  AlmacenDelCurso,
  AlmacenDeMaterias,
  AlmacenDeNavegacion,
  AlmacenDeOposiciones,
  AlmacenDeVerbos,
  cargarModulos,
  hayMateriaActiva,
  hayOposicionActiva,
  usarModulosEncendidos,
  verbosEncendidos,
} from "../../almacenes/index.ts";

const DE_MODULO: ReadonlySet<ClaveDeSeccion> = new Set(["verbos", "prueba", "oposiciones"]);

/** Las secciones que hay ahora mismo: las de un módulo apagado no están, y la de una sola oposición lleva su nombre. */
export function usarSeccionesVisibles(): readonly Seccion[] {
  const encendidas = usarModulosEncendidos();
  return secciones.flatMap((seccion) =>
    DE_MODULO.has(seccion.clave) ? encendidas.filter(({ clave }) => clave === seccion.clave) : [seccion],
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
  const sinVerbos = AlmacenDeVerbos(({ estado }) => estado !== null && !verbosEncendidos(estado));
  const sinMaterias = AlmacenDeMaterias(({ estado }) => estado !== null && !hayMateriaActiva(estado));
  const sinOposiciones = AlmacenDeOposiciones(({ estado }) => estado !== null && !hayOposicionActiva(estado));
  const apagada =
    (seccion === "verbos" && sinVerbos) ||
    (seccion === "prueba" && sinMaterias) ||
    (seccion === "oposiciones" && sinOposiciones);
  useEffect(() => {
    if (apagada) AlmacenDeNavegacion.getState().ir("control");
  }, [apagada]);
}
