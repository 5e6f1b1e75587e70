import type { Curso } from "../../../bridge/contrato/estudios.ts";
import { formatearFechaLarga } from "../../../comun/tiempo/fechas.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Insignia } from "../../kit/index.ts";
import { PieDeTarjeta, Rejilla, TarjetaPulsable } from "../TarjetaPulsable.tsx";
import { juntarConPuntos } from "../vocabulario.ts";

interface Props {
  readonly cursos: readonly Curso[];
  readonly alAbrir: (curso: number) => void;
}

export const Cerrado = () => <Insignia icono="candado">Cerrado</Insignia>;

export const ListaDelHistorico = ({ cursos, alAbrir }: Props) => (
  <Rejilla>
    {cursos.map((curso) => (
      <TarjetaPulsable
        key={curso.id}
        clave={`curso:${curso.id}`}
        nivel={2}
        nombre={curso.nombre}
        alPulsar={() => alAbrir(curso.id)}
        aparte={<Cerrado />}
      >
        <p>{juntarConPuntos(curso.centro_nombre, curso.curso_academico) || "Sin centro"}</p>
        <PieDeTarjeta>
          {juntarConPuntos(
            contar(curso.n_asignaturas, "asignatura", "asignaturas"),
            contar(curso.n_temas, "tema", "temas"),
            curso.cerrado_en && `cerrado el ${formatearFechaLarga(curso.cerrado_en)}`,
          )}
        </PieDeTarjeta>
      </TarjetaPulsable>
    ))}
  </Rejilla>
);
