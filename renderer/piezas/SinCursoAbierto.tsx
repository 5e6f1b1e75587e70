import { AlmacenDelCurso, AlmacenDeNavegacion } from "../almacenes/index.ts";
import { Boton, Esqueleto, type NombreDeIcono, Vacio } from "../kit/index.ts";
import { CursosSinLeer } from "./CursosSinLeer.tsx";

interface Props {
  readonly icono: NombreDeIcono;
  /** Hay cursos, y basta con elegir uno. */
  readonly conCursos: string;
  readonly sinCursos: string;
}

/** Una sección que es de un curso, cuando no hay ninguno abierto: dice por qué y lleva a Estudios. */
export function SinCursoAbierto({ icono, conCursos, sinCursos }: Props) {
  const cargado = AlmacenDelCurso((curso) => curso.cargado);
  const noSeSabe = AlmacenDelCurso((curso) => curso.error !== null);
  const hayAbiertos = AlmacenDelCurso(({ estudios }) => estudios.some(({ cerrado_en }) => cerrado_en === null));

  if (!cargado) return <Esqueleto alto={260} radio={20} rotulo="Leyendo tus cursos" />;
  if (noSeSabe) return <CursosSinLeer />;
  return (
    <Vacio
      icono={icono}
      titulo={hayAbiertos ? "No hay ningún curso abierto" : "Primero, un curso"}
      texto={hayAbiertos ? conCursos : sinCursos}
      accion={
        <Boton variante="primario" icono="estudios" onClick={() => AlmacenDeNavegacion.getState().ir("estudios")}>
          {hayAbiertos ? "Ir a Estudios" : "Crear un curso"}
        </Boton>
      }
    />
  );
}
