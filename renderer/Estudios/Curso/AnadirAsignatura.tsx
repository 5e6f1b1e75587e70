import { AlmacenDelCurso, hacerConAviso, usarFormulario } from "../../almacenes/index.ts";
import { CampoDeTexto } from "../../kit/index.ts";
import { DialogoDeFormulario } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";

interface Props {
  readonly abierto: boolean;
  readonly curso: number;
  readonly alCerrar: () => void;
}

const EN_BLANCO = { nombre: "", profesor: "" };

export function AnadirAsignatura({ abierto, curso, alCerrar }: Props) {
  const [valores, , campo] = usarFormulario("asignatura-nueva", abierto, () => EN_BLANCO);
  const nombre = valores.nombre.trim();
  const profesor = valores.profesor.trim();

  const guardar = () => {
    const asignatura = { nombre, ...(profesor && { profesor: { nombre: profesor } }) };
    return hacerConAviso(() => orvela.asignaturas.crear(curso, asignatura), `${nombre} añadida.`);
  };

  return (
    <DialogoDeFormulario
      abierto={abierto}
      titulo="Añadir una asignatura"
      ayudaDe="estudios-asignatura"
      descripcion="Con el nombre basta. El temario y las notas se meten luego en su ficha."
      ancho="sm"
      boton="Añadir"
      vale={nombre !== ""}
      guardar={guardar}
      alGuardar={() => AlmacenDelCurso.getState().recargarAsignaturas()}
      alCerrar={alCerrar}
    >
      <CampoDeTexto etiqueta="Nombre" {...campo("nombre")} />
      <CampoDeTexto
        etiqueta="Profesor"
        ayuda="Si ya tiene ficha, se reutiliza en vez de duplicarla."
        {...campo("profesor")}
      />
    </DialogoDeFormulario>
  );
}
