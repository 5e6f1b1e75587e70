import { create } from "zustand";
import type { EstadoDeMaterias } from "../../bridge/contrato/materias.ts";
import type { EstadoDeOposiciones } from "../../bridge/contrato/oposiciones.ts";
import type { EstadoDeVerbos } from "../../bridge/contrato/verbos.ts";
import type { ClaveDeMateria } from "../../comun/materias/catalogo.ts";
import type { LenguaDeOposicion } from "../../comun/oposiciones/paquete.ts";
import { type ClaveDeSeccion, type Seccion, secciones } from "../../comun/secciones.ts";
import { avisoLenguaApagada, avisoVerbosApagados } from "../../comun/verbos/avisos.ts";
import { type LenguaDeVerbos, NOMBRE_DE_LA_LENGUA } from "../../comun/verbos/lenguas.ts";
import { orvela } from "../puente.ts";
import { pedirConAviso } from "./avisos.ts";
import { crearContadorDePeticiones } from "./cargas.ts";

interface Modulo<Estado> {
  /** Nada mientras no se sabe: en ese rato el módulo no se enseña, pero tampoco se echa a nadie de su sección. */
  readonly estado: Estado | null;
  readonly cargar: () => Promise<void>;
}

type Cambio<Estado> = (...argumentos: never[]) => Promise<Estado>;
/** Los mismos cambios, que dejan en el almacén lo que conteste el núcleo. Si falla, lo dicen, no cambia nada y dan «no». */
type Acciones<Cambios> = {
  readonly [C in keyof Cambios]: Cambios[C] extends (...argumentos: infer A) => unknown
    ? (...argumentos: A) => Promise<boolean>
    : never;
};

function crearAlmacenDeModulo<Estado, Cambios extends Record<string, Cambio<Estado>>>(
  pedir: () => Promise<Estado>,
  cambios: Cambios,
) {
  const lecturas = crearContadorDePeticiones();
  return create<Modulo<Estado> & Acciones<Cambios>>()((set) => {
    const hacer =
      (cambio: Cambio<Estado>) =>
      async (...argumentos: never[]) => {
        const estado = await pedirConAviso(() => cambio(...argumentos));
        if (estado === undefined) return false;
        lecturas.empezar(); // lo que se estuviera leyendo es de antes
        set({ estado } as Partial<Modulo<Estado> & Acciones<Cambios>>);
        return true;
      };
    return {
      ...(Object.fromEntries(
        Object.entries(cambios).map(([nombre, cambio]) => [nombre, hacer(cambio)]),
      ) as Acciones<Cambios>),
      estado: null,
      async cargar() {
        const lectura = lecturas.empezar();
        const estado = await pedir().catch(() => null);
        if (lecturas.manda(lectura)) set({ estado } as Partial<Modulo<Estado> & Acciones<Cambios>>);
      },
    };
  });
}

export const AlmacenDeVerbos = crearAlmacenDeModulo(() => orvela.verbos.estado(), {
  poner: (cual: "modulo" | LenguaDeVerbos, encendido: boolean) => orvela.verbos.interruptor(cual, encendido),
  atar: (lengua: LenguaDeVerbos, asignatura: number | null) => orvela.verbos.atar(lengua, asignatura),
  tope: (tope: number) => orvela.verbos.tope(tope),
});

export const AlmacenDeMaterias = crearAlmacenDeModulo(() => orvela.materias.estado(), {
  poner: (materia: ClaveDeMateria, encendida: boolean) => orvela.materias.interruptor(materia, encendida),
  atar: (materia: ClaveDeMateria, asignatura: number | null) => orvela.materias.atar(materia, asignatura),
  tope: (tope: number) => orvela.materias.tope(tope),
});

export const AlmacenDeOposiciones = crearAlmacenDeModulo(() => orvela.oposiciones.estado(), {
  instalar: (fichero: string) => orvela.oposiciones.instalar(fichero),
  quitar: (clave: string) => orvela.oposiciones.quitar(clave),
  interruptor: (clave: string, encendida: boolean) => orvela.oposiciones.interruptor(clave, encendida),
  atar: (clave: string, asignatura: number | null) => orvela.oposiciones.atar(clave, asignatura),
  tope: (tope: number) => orvela.oposiciones.tope(tope),
  idioma: (clave: string, idioma: LenguaDeOposicion) => orvela.oposiciones.idioma(clave, idioma),
});

/** Lo que está encendido, y a qué se puede atar, cambia con el curso. */
export const cargarModulos = (): Promise<unknown> =>
  Promise.all([AlmacenDeVerbos, AlmacenDeMaterias, AlmacenDeOposiciones].map((almacen) => almacen.getState().cargar()));

export const verbosEncendidos = (estado: EstadoDeVerbos | null) => estado?.activo ?? false;

export const lenguasActivas = (estado: EstadoDeVerbos | null) =>
  estado?.activo ? estado.lenguas.filter(({ activa }) => activa).map(({ lengua }) => lengua) : [];

/** Lo que se dice donde un apartado deja los tiempos verbales para su módulo, y el botón que lleva a él si se puede ir. */
export function remiteAVerbos(
  estado: EstadoDeVerbos | null,
  lengua: LenguaDeVerbos,
): { readonly frase: string; readonly boton: string | null } {
  const nombre = NOMBRE_DE_LA_LENGUA[lengua];
  if (lenguasActivas(estado).includes(lengua)) {
    return {
      frase: `Este apartado no repite los tiempos verbales: están en su módulo, en ${nombre}.`,
      boton: `Ir a Tiempos verbales en ${nombre}`,
    };
  }
  const porque = verbosEncendidos(estado) ? avisoLenguaApagada(lengua) : avisoVerbosApagados;
  return { frase: `Este apartado remite a los tiempos verbales. ${porque}`, boton: null };
}

export const materiasActivas = (estado: EstadoDeMaterias | null) =>
  estado?.materias.filter(({ activa }) => activa).map(({ clave }) => clave) ?? [];

export const hayMateriaActiva = (estado: EstadoDeMaterias | null) => materiasActivas(estado).length > 0;

export const oposicionesActivas = (estado: EstadoDeOposiciones | null) =>
  estado?.oposiciones.filter(({ activa, trae }) => activa && trae) ?? [];

export const hayOposicionActiva = (estado: EstadoDeOposiciones | null) => oposicionesActivas(estado).length > 0;

/** La sección lleva el nombre de la oposición cuando sólo hay una. */
export function nombreDeLaOposicion(estado: EstadoDeOposiciones | null): string {
  const [unica, otra] = oposicionesActivas(estado);
  return (!otra && unica?.nombre.es.trim()) || "Oposiciones";
}

/** De cada sección que es de un módulo, si está encendido. Nada mientras no se sabe. */
export function usarModulos(): Readonly<Partial<Record<ClaveDeSeccion, boolean | null>>> {
  const verbos = AlmacenDeVerbos(({ estado }) => estado && verbosEncendidos(estado));
  const prueba = AlmacenDeMaterias(({ estado }) => estado && hayMateriaActiva(estado));
  const oposiciones = AlmacenDeOposiciones(({ estado }) => estado && hayOposicionActiva(estado));
  return { verbos, prueba, oposiciones };
}

/** Las secciones de los módulos encendidos, con el nombre que llevan en la barra. */
export function usarModulosEncendidos(): readonly Seccion[] {
  const modulos = usarModulos();
  const titulo = AlmacenDeOposiciones(({ estado }) => nombreDeLaOposicion(estado));
  return secciones
    .filter(({ clave }) => modulos[clave])
    .map((seccion) => (seccion.clave === "oposiciones" ? { ...seccion, titulo } : seccion));
}
