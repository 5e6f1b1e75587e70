import { useEffect } from "react";
import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import type { NotaConMaterial } from "../../../bridge/contrato/notas.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { elFocoSeHaPerdido, EstadoDeCarga } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { usarRelectura } from "../usarRelectura.ts";
import { AvisosDeClase } from "./AvisosDeClase.tsx";
import estilos from "./CuadernoDelProfesor.module.css";
import { FichaDelProfesor } from "./FichaDelProfesor.tsx";
import { SinProfesor } from "./SinProfesor.tsx";

interface Props {
  readonly asignatura: Asignatura;
  readonly notas: readonly NotaConMaterial[];
  readonly recargar: () => Promise<void>;
  readonly soloLectura: boolean;
}

const leerProfesores = () => orvela.profesores.listar();

/** Quién da la asignatura, cómo corrige y lo que ha ido avisando en clase. */
export function CuadernoDelProfesor({ asignatura, notas, recargar, soloLectura }: Props) {
  const carga = usarRelectura(leerProfesores);
  const profesor = carga.datos?.find(({ id }) => id === asignatura.profesor_id);

  const asignar = async (profesor_id: number | null) => {
    await hacerConAviso(() => orvela.asignaturas.actualizar(asignatura.id, { profesor_id }));
    await Promise.all([recargar(), carga.releer()]);
  };

  // Al cambiar de profesor cambia todo lo de abajo, también lo que se ha pulsado: el foco sigue en la pestaña.
  useEffect(() => {
    if (elFocoSeHaPerdido()) document.getElementById("pest-profesor")?.focus();
  }, [profesor?.id]);

  // Los de una clase grabada llegan antes de decir quién la da.
  const avisos = notas.filter(({ tipo }) => tipo === "aviso_profesor");
  return (
    <EstadoDeCarga carga={carga} alto={420}>
      {(profesores) => {
        const quien = profesor ? (
          <FichaDelProfesor
            key={profesor.id}
            profesor={profesor}
            asignatura={asignatura.id}
            alGuardar={async () => {
              await carga.releer();
              await recargar();
            }}
            alAsignar={asignar}
            soloLectura={soloLectura}
          />
        ) : (
          <SinProfesor
            asignatura={asignatura.id}
            profesores={profesores}
            alAsignar={asignar}
            soloLectura={soloLectura}
          />
        );
        if (!profesor && avisos.length === 0) return quien;
        return (
          <div className={estilos.cuaderno}>
            {quien}
            <AvisosDeClase
              asignatura={asignatura.id}
              profesor={profesor?.id ?? null}
              avisos={avisos}
              recargar={recargar}
              soloLectura={soloLectura}
            />
          </div>
        );
      }}
    </EstadoDeCarga>
  );
}
