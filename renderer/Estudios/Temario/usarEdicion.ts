import { useLayoutEffect, useMemo, useRef, useState } from "react";
import type { Tema } from "../../../bridge/contrato/temas.ts";
import type { EstadoDeTema } from "../../../comun/curso/estudios.ts";
import type { LineaDeTemario } from "../../../comun/curso/temario.ts";
import { contar, enMinuscula } from "../../../comun/texto/textos.ts";
import { AlmacenDeAvisos, hacerConAviso } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import { estadosDeTema } from "../vocabulario.ts";
import { type Foco, leerFoco, ponerFoco } from "./focoDelTemario.ts";
import {
  anidar,
  type Arbol,
  type DestinoDelTema,
  escribirOrden,
  hacerArbol,
  mover,
  sacar,
  soltarSobre,
  vecinoAlBorrar,
} from "./ordenDelTemario.ts";
import { elFocoSeHaPerdido } from "../../kit/index.ts";

interface LoDeAhora {
  readonly temas: readonly Tema[];
  /** Vuelve a leer la asignatura; acaba cuando lo nuevo ya está puesto. */
  readonly recargar: () => Promise<void>;
}

/** Lo que se le puede hacer al temario. Es siempre el mismo objeto: cambiarlo volvería a dibujar todas las filas. */
export type Edicion = ReturnType<typeof crearEdicion>;

/** Guarda los cambios de uno en uno y devuelve el foco a su sitio cuando el temario nuevo ya se ve. */
export function usarEdicion(asignatura: number, deAhora: LoDeAhora) {
  const editor = useRef<HTMLDivElement>(null);
  const ultimo = useRef(deAhora);
  const foco = useRef<Foco | null>(null);
  const [ocupado, ponerOcupado] = useState(false);

  useLayoutEffect(() => {
    ultimo.current = deAhora;
  });
  useLayoutEffect(() => {
    if (ocupado || !foco.current) return;
    // Si entretanto el estudiante se ha ido a otro sitio, no se le trae de vuelta.
    if (editor.current && (elFocoSeHaPerdido() || leerFoco()?.tema === foco.current.tema)) {
      ponerFoco(editor.current, foco.current);
    }
    foco.current = null;
  }, [ocupado]);

  const edicion = useMemo(
    () =>
      crearEdicion(asignatura, {
        deAhora: () => ultimo.current,
        alEmpezar(mando) {
          foco.current = mando;
          ponerOcupado(true);
        },
        alAcabar: () => ponerOcupado(false),
      }),
    [asignatura],
  );
  return { editor, edicion, ocupado };
}

interface Editor {
  readonly deAhora: () => LoDeAhora;
  /** Con el mando al que habrá que devolver el foco, si es de una fila. */
  readonly alEmpezar: (foco: Foco | null) => void;
  readonly alAcabar: () => void;
}

function crearEdicion(asignatura: number, { deAhora, alEmpezar, alAcabar }: Editor) {
  let enCurso: Promise<boolean> | null = null;
  let moviendo = false;

  /** Lo escrito o elegido mientras se guarda otra cosa espera su turno: descartarlo sería perderlo. */
  async function cambiar(guardar: () => Promise<unknown>, exito?: string, foco = leerFoco()): Promise<boolean> {
    while (enCurso) await enCurso;
    alEmpezar(foco);
    enCurso = hacerConAviso(guardar, exito).then(async (hecho) => {
      if (hecho) await deAhora().recargar();
      return hecho;
    });
    const hecho = await enCurso;
    enCurso = null;
    alAcabar();
    return hecho;
  }

  /** Una tecla apretada pide mover muchas veces: las que llegan antes de acabar la anterior no se acumulan. */
  function reordenar(calcular: (arbol: Arbol) => Arbol | null): void {
    if (moviendo || !calcular(hacerArbol(deAhora().temas))) return;
    moviendo = true;
    void cambiar(async () => {
      // Puede haber esperado a otro cambio que aún no se ve: el orden se saca de lo que hay guardado.
      const nuevo = calcular(hacerArbol(await orvela.temas.listar(asignatura)));
      if (nuevo) await orvela.temas.reordenar(asignatura, escribirOrden(nuevo));
    }).then(() => {
      moviendo = false;
    });
  }

  const buscar = (id: number) => deAhora().temas.find((tema) => tema.id === id);
  const contarSubtemas = (id: number) => deAhora().temas.filter(({ padre_id }) => padre_id === id).length;

  return {
    mover: (id: number, paso: 1 | -1) => reordenar((arbol) => mover(arbol, id, paso)),
    sacar: (id: number) => reordenar((arbol) => sacar(arbol, id)),
    soltar: (id: number, destino: DestinoDelTema) => reordenar((arbol) => soltarSobre(arbol, id, destino)),
    sePuedeSoltar: (id: number, destino: DestinoDelTema) =>
      soltarSobre(hacerArbol(deAhora().temas), id, destino) !== null,

    anidar(id: number) {
      if (contarSubtemas(id) === 0) return reordenar((arbol) => anidar(arbol, id));
      const frase = "Ese tema tiene subtemas dentro. El temario sólo tiene dos niveles.";
      AlmacenDeAvisos.getState().mostrar(frase, "error");
    },

    renombrar: (id: number, titulo: string) => cambiar(() => orvela.temas.actualizar(id, { titulo })),
    ponerEnExamen: (id: number, entra: boolean) =>
      cambiar(() => orvela.temas.actualizar(id, { entra_examen: entra ? 1 : 0 })),

    ponerEstado(id: number, estado: EstadoDeTema) {
      const subtemas = contarSubtemas(id);
      const { titulo } = estadosDeTema.find(({ valor }) => valor === estado)!;
      const exito = `«${buscar(id)?.titulo}» y ${nombrarSubtemas(subtemas)}, ${enMinuscula(titulo)}.`;
      return cambiar(() => orvela.temas.estadoRama(id, estado), subtemas > 0 ? exito : undefined);
    },

    anadir: (titulo: string) => cambiar(() => orvela.temas.crear(asignatura, { titulo, padre_id: null })),

    borrar: ({ id, titulo }: Tema) =>
      cambiar(() => orvela.temas.eliminar(id), `«${titulo}», fuera del temario.`, {
        tema: vecinoAlBorrar(deAhora().temas, id),
        accion: "titulo",
      }),

    importar: (lineas: readonly LineaDeTemario[], reemplazar: boolean) =>
      cambiar(
        () => orvela.temas.importar(asignatura, lineas, reemplazar),
        `${contar(lineas.length, "línea añadida", "líneas añadidas")} al temario.`,
      ),
  };
}

/** «su subtema», «sus 3 subtemas». */
export const nombrarSubtemas = (cuantos: number) => (cuantos === 1 ? "su subtema" : `sus ${cuantos} subtemas`);
