import { AlmacenDelCurso } from "../../almacenes/index.ts";
import { CampoDeSeleccion } from "../../kit/index.ts";

interface Props {
  readonly elegida: number | null;
  readonly alElegir: (asignatura: number | null) => void;
}

export function ElegirAsignatura({ elegida, alElegir }: Props) {
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  return (
    <CampoDeSeleccion
      etiqueta="Asignatura"
      opciones={[
        { valor: "", titulo: "De todas" },
        ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
      ]}
      value={elegida ?? ""}
      onChange={({ target }) => alElegir(Number(target.value) || null)}
    />
  );
}
