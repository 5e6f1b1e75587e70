import { useEffect, useState } from "react";
import type { Centro } from "../../../bridge/contrato/centros.ts";
import type { CambiosDeCurso, Curso } from "../../../bridge/contrato/estudios.ts";
import { AlmacenDelCurso, hacerConAviso, pedirConAviso, usarFormulario } from "../../almacenes/index.ts";
import { CampoDeSeleccion, CampoDeTexto } from "../../kit/index.ts";
import { DialogoDeFormulario } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "../../piezas/formularios.module.css";
import { acabaAntesDeEmpezar } from "../vocabulario.ts";

interface Props {
  readonly abierto: boolean;
  readonly curso: Curso;
  readonly alCerrar: () => void;
}

const OTRO_SITIO = "nuevo";

const rellenar = (curso: Curso) => ({
  nombre: curso.nombre,
  centro: curso.centro_id === null ? "" : String(curso.centro_id),
  centroNuevo: "",
  nivel: curso.nivel ?? "",
  cursoAcademico: curso.curso_academico ?? "",
  empieza: curso.fecha_inicio ?? "",
  acaba: curso.fecha_fin ?? "",
  metaNombre: curso.meta_nombre ?? "",
  metaEn: curso.meta_en ?? "",
});
type Valores = ReturnType<typeof rellenar>;

const oNada = (texto: string) => texto.trim() || null;

/** Si el sitio es nuevo lo da de alta antes. Sin respuesta, no se ha podido. */
async function elegirCentro({ centro, centroNuevo }: Valores): Promise<number | null | undefined> {
  if (centro !== OTRO_SITIO) return centro === "" ? null : Number(centro);
  const nombre = centroNuevo.trim();
  return nombre === "" ? null : pedirConAviso(() => orvela.centros.crear({ nombre }));
}

async function guardarCurso(id: number, valores: Valores): Promise<boolean> {
  const centro_id = await elegirCentro(valores);
  if (centro_id === undefined) return false;
  const cambios: CambiosDeCurso = {
    nombre: valores.nombre.trim(),
    nivel: oNada(valores.nivel),
    curso_academico: oNada(valores.cursoAcademico),
    fecha_inicio: oNada(valores.empieza),
    fecha_fin: oNada(valores.acaba),
    meta_en: oNada(valores.metaEn),
    meta_nombre: oNada(valores.metaNombre),
    centro_id,
  };
  return hacerConAviso(() => orvela.estudios.actualizar(id, cambios), "Guardado.");
}

export function EditarCurso({ abierto, curso, alCerrar }: Props) {
  const [valores, , campo] = usarFormulario(`curso:${curso.id}`, abierto, () => rellenar(curso));
  const [centros, ponerCentros] = useState<readonly Centro[]>([]);
  const alReves = acabaAntesDeEmpezar(valores.empieza, valores.acaba);

  useEffect(() => {
    if (abierto) void pedirConAviso(() => orvela.centros.listar()).then((leidos) => leidos && ponerCentros(leidos));
  }, [abierto]);

  return (
    <DialogoDeFormulario
      abierto={abierto}
      titulo="Editar el curso"
      vale={valores.nombre.trim() !== "" && !alReves}
      guardar={() => guardarCurso(curso.id, valores)}
      alGuardar={() => AlmacenDelCurso.getState().cargar(true)}
      alCerrar={alCerrar}
    >
      <CampoDeTexto etiqueta="Nombre" {...campo("nombre")} />
      <CampoDeSeleccion
        etiqueta="Centro"
        opciones={[
          { valor: "", titulo: "Sin centro" },
          ...centros.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
          { valor: OTRO_SITIO, titulo: "Otro sitio…" },
        ]}
        {...campo("centro")}
      />
      {valores.centro === OTRO_SITIO && <CampoDeTexto etiqueta="Nombre del centro" {...campo("centroNuevo")} />}
      <div className={estilos.pareja}>
        <CampoDeTexto etiqueta="Nivel" {...campo("nivel")} />
        <CampoDeTexto etiqueta="Curso académico" {...campo("cursoAcademico")} />
        <CampoDeTexto type="date" etiqueta="Empieza" {...campo("empieza")} />
        <CampoDeTexto type="date" etiqueta="Acaba" error={alReves && "Acaba antes de empezar"} {...campo("acaba")} />
      </div>
      <div className={estilos.apartado}>
        <h3>La fecha que importa</h3>
        <p>
          El examen, la convocatoria, la entrega final. Si la pones, el Centro de Control enseña cuánto queda y a qué
          ritmo vas. Opcional.
        </p>
        <div className={estilos.pareja}>
          <CampoDeTexto etiqueta="Cómo se llama" placeholder="Prueba de acceso" {...campo("metaNombre")} />
          <CampoDeTexto type="date" etiqueta="Qué día es" {...campo("metaEn")} />
        </div>
      </div>
    </DialogoDeFormulario>
  );
}
