import { useRef, useState } from "react";
import type { CursoImportado, FicheroElegido } from "../../../bridge/contrato/ficheroDeCurso.ts";
import { AlmacenDeAvisos, pedirConAviso } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";

interface Importacion {
  readonly eleccion: FicheroElegido | null;
  readonly resultado: CursoImportado | null;
  readonly ocupado: "eligiendo" | "importando" | null;
}

const SIN_EMPEZAR: Importacion = { eleccion: null, resultado: null, ocupado: null };

/** Los pasos de traer un curso: elegir el fichero, ver qué trae y meterlo. */
export function usarImportacion(alImportar: () => unknown) {
  const [importacion, ponerImportacion] = useState(SIN_EMPEZAR);
  const vez = useRef(0);

  /** Lo que contesta el núcleo a un diálogo que ya se ha cerrado no puede salir en el siguiente. */
  const pedir = async <T>(ocupado: Importacion["ocupado"], accion: () => Promise<T>, poner: (dicho: T) => object) => {
    const esta = vez.current;
    ponerImportacion((antes) => ({ ...antes, ocupado }));
    const dicho = await pedirConAviso(accion);
    const sigueAbierto = esta === vez.current;
    if (sigueAbierto) ponerImportacion((antes) => ({ ...antes, ...(dicho && poner(dicho)), ocupado: null }));
    return { dicho, sigueAbierto };
  };

  const { eleccion, ocupado } = importacion;
  return {
    ...importacion,
    /** Sin testigo, abre el diálogo del sistema. Si no se elige nada, todo sigue como estaba. */
    elegir: async (testigo?: string) => {
      if (ocupado) return;
      await pedir(
        "eligiendo",
        () => orvela.curso.elegir(testigo),
        (elegido) => ({ eleccion: elegido, resultado: null }),
      );
    },
    importar: async () => {
      if (ocupado || !eleccion) return;
      const { dicho, sigueAbierto } = await pedir(
        "importando",
        () => orvela.curso.importar(eleccion.id),
        (resultado) => ({ resultado }),
      );
      if (!dicho) return;
      if (!sigueAbierto) AlmacenDeAvisos.getState().mostrar(`${dicho.nombre} ya es tu curso activo.`);
      await alImportar();
    },
    olvidar: () => {
      vez.current += 1;
      ponerImportacion(SIN_EMPEZAR);
    },
  };
}
