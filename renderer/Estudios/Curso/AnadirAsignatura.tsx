import { type FormEvent, useId, useState } from "react";
import { AlmacenDelCurso, hacerConAviso, usarFormulario } from "../../almacenes/index.ts";
import { Boton, CampoDeTexto, Dialogo } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "../formularios.module.css";

interface Props {
  readonly abierto: boolean;
  readonly curso: number;
  readonly alCerrar: () => void;
}

const EN_BLANCO = { nombre: "", profesor: "" };

export function AnadirAsignatura({ abierto, curso, alCerrar }: Props) {
  const formulario = useId();
  const [valores, , campo] = usarFormulario("asignatura-nueva", abierto, () => EN_BLANCO);
  const [guardando, ponerGuardando] = useState(false);
  const nombre = valores.nombre.trim();
  const profesor = valores.profesor.trim();

  const guardar = async (suceso: FormEvent) => {
    suceso.preventDefault();
    if (nombre === "" || guardando) return;
    ponerGuardando(true);
    const asignatura = { nombre, ...(profesor && { profesor: { nombre: profesor } }) };
    const hecho = await hacerConAviso(() => orvela.asignaturas.crear(curso, asignatura), `${nombre} añadida.`);
    ponerGuardando(false);
    if (!hecho) return;
    alCerrar();
    await AlmacenDelCurso.getState().recargarAsignaturas();
  };

  return (
    <Dialogo
      abierto={abierto}
      titulo="Añadir una asignatura"
      ayudaDe="estudios-asignatura"
      descripcion="Con el nombre basta. El temario y las notas se meten luego en su ficha."
      ancho="sm"
      alCerrar={alCerrar}
      pie={
        <>
          <Boton variante="fantasma" onClick={alCerrar}>
            Cancelar
          </Boton>
          <Boton
            type="submit"
            form={formulario}
            variante="primario"
            icono="comprobado"
            cargando={guardando}
            disabled={nombre === ""}
          >
            Añadir
          </Boton>
        </>
      }
    >
      <form id={formulario} className={estilos.formulario} onSubmit={(suceso) => void guardar(suceso)}>
        <CampoDeTexto etiqueta="Nombre" {...campo("nombre")} />
        <CampoDeTexto
          etiqueta="Profesor"
          ayuda="Si ya tiene ficha, se reutiliza en vez de duplicarla."
          {...campo("profesor")}
        />
      </form>
    </Dialogo>
  );
}
