import { useRef, useState } from "react";
import type { Meta } from "../../bridge/contrato/metas.ts";
import { AlmacenDeBorradores, AlmacenDelCurso, hacerConAviso } from "../almacenes/index.ts";
import { Boton, DialogoDeBorrar, EstadoDeCarga, Pestanas, usarCarga, Vacio } from "../kit/index.ts";
import { usarDialogoDe } from "../piezas/index.ts";
import { borradorDeMeta, EditorDeMeta } from "../piezas/metas/index.ts";
import { orvela } from "../puente.ts";
import { avisarDeBorrarMeta } from "./avisarDeBorrarMeta.ts";
import estilos from "./Metas.module.css";
import { type ClaveDePestana, pestanasDeMetas } from "./pestanas.ts";
import { TarjetaDeMeta } from "./TarjetaDeMeta.tsx";

/** Se dejó una meta nueva a medias: al volver sigue abierta. */
const hayUnaAMedias = () => borradorDeMeta(null) in AlmacenDeBorradores.getState().borradores;

/** Lo que el estudiante se ha propuesto, y lo que ya ha conseguido. */
export function Metas() {
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const [clave, irA] = useState<ClaveDePestana>("en_marcha");
  const pestana = pestanasDeMetas.find((una) => una.clave === clave)!;
  const carga = usarCarga(pestana.traer);
  /** La que se ajusta, o una nueva. */
  const [editada, editar] = useState<Meta | "nueva" | null>(() => (hayUnaAMedias() ? "nueva" : null));
  const porBorrar = usarDialogoDe<Meta>();
  const ponerse = useRef<HTMLButtonElement>(null);

  const cerrarElEditor = () => {
    editar(null);
    carga.recargar();
    ponerse.current?.focus();
  };
  const borrar = async (meta: Meta) => {
    if (editada !== "nueva" && editada?.id === meta.id) editar(null);
    if (await hacerConAviso(() => orvela.metas.eliminar(meta.id), "Meta borrada.")) {
      AlmacenDeBorradores.getState().olvidar(borradorDeMeta(meta));
    }
    carga.recargar();
  };

  return (
    <div className="columna-24">
      <h2 className="solo-lector">Metas</h2>
      <div className={estilos.cabecera}>
        <Pestanas pestanas={pestanasDeMetas} actual={clave} alCambiar={irA} etiqueta="Metas" />
        <Boton
          ref={ponerse}
          variante={editada === null ? "primario" : "secundario"}
          icono="mas"
          onClick={() => editar("nueva")}
        >
          Ponerme una meta
        </Boton>
      </div>
      {editada !== null && (
        <EditorDeMeta
          key={editada === "nueva" ? editada : editada.id}
          meta={editada === "nueva" ? null : editada}
          asignaturas={asignaturas}
          alCerrar={cerrarElEditor}
        />
      )}
      <div role="tabpanel" id={`panel-${clave}`} aria-labelledby={`pest-${clave}`}>
        <EstadoDeCarga carga={carga} alto={160}>
          {(metas) =>
            metas.length === 0 ? (
              editada === null && <Vacio icono="meta" titulo={pestana.vacia} texto={pestana.que} />
            ) : (
              <ul className={estilos.metas}>
                {metas.map((meta) => (
                  <TarjetaDeMeta
                    key={meta.id}
                    meta={meta}
                    asignatura={asignaturas.find(({ id }) => id === meta.asignatura_id)?.nombre}
                    alCambiar={carga.recargar}
                    alAjustar={() => editar(meta)}
                    alBorrar={() => porBorrar.abrir(meta)}
                  />
                ))}
              </ul>
            )
          }
        </EstadoDeCarga>
      </div>
      <DialogoDeBorrar
        abierto={porBorrar.abierto}
        titulo={`Borrar ${porBorrar.cosa ? `«${porBorrar.cosa.titulo}»` : "esta meta"}`}
        alCerrar={porBorrar.cerrar}
        alBorrar={() => porBorrar.cosa && borrar(porBorrar.cosa)}
      >
        {porBorrar.cosa && <p>{avisarDeBorrarMeta(porBorrar.cosa)}</p>}
      </DialogoDeBorrar>
    </div>
  );
}
