import { useCallback, useEffect, useLayoutEffect, useRef, useState } from "react";
import { AlmacenDeBiblioteca, AlmacenDelCurso, AlmacenDeNavegacion } from "../almacenes/index.ts";
import { SinCursoAbierto } from "../piezas/index.ts";
import { CapaDeSoltar } from "./CapaDeSoltar.tsx";
import { ApunteSuelto } from "./Ficha/Apuntes/ApunteSuelto.tsx";
import { FichaDeFuente } from "./Ficha/FichaDeFuente.tsx";
import { ListaDeMaterial } from "./Lista/ListaDeMaterial.tsx";
import type { SitioDelFoco } from "./Lista/Materiales.tsx";

/** El material del curso abierto: la lista o, con uno abierto, su ficha. */
export function Biblioteca() {
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);
  const abierta = AlmacenDeBiblioteca((biblioteca) => biblioteca.abierta);
  const suelto = AlmacenDeBiblioteca(({ apunteSuelto }) => apunteSuelto);
  const [elegidas, elegir] = useState<ReadonlySet<number>>(() => new Set());
  const [foco, pedirFoco] = useState<SitioDelFoco | null>(null);
  const cursoVisto = useRef(curso);

  // Antes de pintar: la ficha de un material no puede verse ni un instante bajo el nombre de otro curso.
  useLayoutEffect(() => {
    if (cursoVisto.current !== null && cursoVisto.current !== curso) AlmacenDeBiblioteca.getState().abrir(null);
    cursoVisto.current = curso;
  }, [curso]);

  useEffect(() => {
    const { recordarFiltro, recargarCola, escuchar } = AlmacenDeBiblioteca.getState();
    recordarFiltro();
    void recargarCola();
    return escuchar();
  }, [curso]);

  useEffect(
    () => () => {
      if (AlmacenDeNavegacion.getState().actual !== "biblioteca") AlmacenDeBiblioteca.getState().abrir(null);
    },
    [],
  );

  // Al volver de la ficha, el foco vuelve a donde se pulsó.
  const abrir = useCallback((fuente: number, indice: number) => {
    pedirFoco({ ids: [fuente], indice });
    AlmacenDeBiblioteca.getState().abrir(fuente);
  }, []);

  const volver = () => {
    if (abierta !== null && foco?.ids[0] !== abierta) pedirFoco({ ids: [abierta], indice: 0 });
    AlmacenDeBiblioteca.getState().abrir(null);
  };

  if (curso === null) {
    return (
      <SinCursoAbierto
        icono="biblioteca"
        conCursos="Tu material vive dentro de un curso. Elige cuál quieres ver arriba, en «Curso activo»."
        sinCursos="El material se guarda dentro del curso que estés viendo, con su asignatura. Crea uno en Estudios y vuelve aquí."
      />
    );
  }
  return (
    <div className="columna-24">
      <CapaDeSoltar />
      {abierta !== null ? (
        <FichaDeFuente key={abierta} fuenteId={abierta} alVolver={volver} />
      ) : suelto !== null ? (
        <ApunteSuelto key={suelto} apunteId={suelto} alVolver={volver} />
      ) : (
        <ListaDeMaterial
          key={curso}
          elegidas={elegidas}
          alElegir={elegir}
          foco={foco}
          alPedirFoco={pedirFoco}
          alAbrir={abrir}
        />
      )}
    </div>
  );
}
