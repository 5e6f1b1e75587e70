import { useLayoutEffect, useRef, useState } from "react";
import { AlmacenDelCurso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { recogerElFoco } from "../../piezas/index.ts";
import { BuscaTuTitulacion } from "./BuscaTuTitulacion.tsx";
import estilos from "./BuscaTuTitulacion.module.css";
import { contarLoPuesto } from "./contarLoPuesto.ts";

/** El catálogo está a la vista mientras el curso no tiene asignaturas; después, cuando se pide. */
export function TitulacionDelCurso({ sinAsignaturas }: { readonly sinAsignaturas: boolean }) {
  const [pedido, ponerPedido] = useState(false);
  const [puesto, ponerPuesto] = useState<string | null>(null);
  const resultado = useRef<HTMLParagraphElement>(null);
  const aLaVista = sinAsignaturas || pedido;

  // Con las primeras asignaturas el catálogo se va, y con él el campo en el que estaba el foco.
  useLayoutEffect(() => {
    if (puesto !== null && !aLaVista) recogerElFoco(resultado.current ?? undefined);
  }, [puesto, aLaVista]);

  return (
    <div className={`columna-12 ${estilos.delCurso}`}>
      <p ref={resultado} role="status" tabIndex={-1} className={estilos.puesto}>
        {puesto}
      </p>
      {aLaVista ? (
        <BuscaTuTitulacion
          pedido={pedido}
          alAplicar={async (puesta) => {
            ponerPuesto(contarLoPuesto(puesta));
            await AlmacenDelCurso.getState().recargarAsignaturas();
          }}
        />
      ) : (
        <Boton variante="fantasma" tamano="sm" aRas="principio" icono="buscar" onClick={() => ponerPedido(true)}>
          Poner las asignaturas de una titulación
        </Boton>
      )}
    </div>
  );
}
