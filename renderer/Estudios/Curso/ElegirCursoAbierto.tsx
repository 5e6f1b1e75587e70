import type { Curso } from "../../../bridge/contrato/estudios.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDelCurso } from "../../almacenes/index.ts";
import { Boton, Vacio } from "../../kit/index.ts";
import { PieDeTarjeta, Rejilla, TarjetaPulsable } from "../TarjetaPulsable.tsx";
import { juntarConPuntos } from "../vocabulario.ts";
import estilos from "./CursoAbierto.module.css";

interface Props {
  readonly abiertos: readonly Curso[];
  readonly alDarDeAlta: () => void;
  readonly alImportar?: () => void;
}

export function ElegirCursoAbierto({ abiertos, alDarDeAlta, alImportar }: Props) {
  if (abiertos.length === 0) {
    return (
      <Vacio
        icono="estudios"
        titulo="No hay ningún curso abierto"
        texto="Todo lo que tienes está cerrado, en el Histórico. Abre uno nuevo para seguir estudiando, o reabre el anterior desde ahí."
        accion={
          <>
            <Boton variante="primario" icono="mas" onClick={alDarDeAlta}>
              Dar de alta un curso
            </Boton>
            {alImportar && <Boton onClick={alImportar}>Importar uno de un fichero</Boton>}
          </>
        }
      />
    );
  }
  const { activar } = AlmacenDelCurso.getState();
  return (
    <>
      <p className={estilos.nota}>
        Elige qué curso quieres ver. Puedes tener varios abiertos y cambiar cuando quieras.
      </p>
      <Rejilla>
        {abiertos.map((curso) => (
          <TarjetaPulsable key={curso.id} nivel={2} nombre={curso.nombre} alPulsar={() => void activar(curso.id)}>
            <p>{juntarConPuntos(curso.centro_nombre, curso.curso_academico) || "Sin centro"}</p>
            <PieDeTarjeta>
              {contar(curso.n_asignaturas, "asignatura", "asignaturas")} · {contar(curso.n_temas, "tema", "temas")}
            </PieDeTarjeta>
          </TarjetaPulsable>
        ))}
      </Rejilla>
      <div>
        <Boton icono="mas" onClick={alDarDeAlta}>
          Dar de alta otro curso
        </Boton>{" "}
        {alImportar && (
          <Boton variante="fantasma" onClick={alImportar}>
            Importar uno de un fichero
          </Boton>
        )}
      </div>
    </>
  );
}
