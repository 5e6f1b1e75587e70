import type { Titulacion, TitulacionAplicada } from "../../../bridge/contrato/catalogo.ts";
import { asignaturasDelCurso, crearAsignatura } from "../../cursos/index.ts";
import { enTransaccionDeLaBase } from "../../datos/index.ts";
import { crearModeloDeExamen } from "../../examenes/index.ts";
import { MODELOS_OFICIALES } from "./modelosOficiales.ts";

/** Pone en el curso las asignaturas que le faltan de una titulación y, si se conoce, su modelo de examen. */
export function aplicarTitulacion({ asignaturas = [], modelo, aviso }: Titulacion, curso: number): TitulacionAplicada {
  return enTransaccionDeLaBase(() => ({
    asignaturas: anadirLasQueFaltan(asignaturas, curso),
    modelo: ponerModelo(modelo, curso),
    aviso,
  }));
}

function anadirLasQueFaltan(nombres: readonly string[], curso: number): number {
  const puestas = new Set(asignaturasDelCurso(curso).map(({ nombre }) => aClave(nombre)));
  const faltan = nombres.filter((nombre) => !puestas.has(aClave(nombre)));
  faltan.forEach((nombre, i) => crearAsignatura(curso, { nombre }, puestas.size + i));
  return faltan.length;
}

const aClave = (nombre: string) => nombre.trim().toLowerCase();

function ponerModelo(clave: string | undefined, curso: number): number | null {
  const modelo = MODELOS_OFICIALES.find((uno) => uno.clave === clave);
  if (!modelo) return null;
  return crearModeloDeExamen(curso, {
    asignatura_id: null,
    nombre: modelo.nombre,
    formato: modelo.formato,
    cuantas: modelo.cuantas ?? null,
    opciones: modelo.opciones ?? null,
    minutos: modelo.minutos ?? null,
    penaliza: modelo.penaliza ?? null,
    nota_corte: modelo.notaCorte ?? null,
    instrucciones: modelo.instrucciones ?? null,
    bloques: modelo.bloques ?? [],
    fuente: modelo.fuente,
    verificado_en: modelo.verificadoEn || null,
  });
}
