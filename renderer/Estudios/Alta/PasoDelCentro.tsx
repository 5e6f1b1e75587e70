import type { TipoDeCentro } from "../../../comun/estudios.ts";
import { CampoDeSeleccion, CampoDeTexto } from "../../kit/index.ts";
import estilos from "../formularios.module.css";
import { tiposDeCentro } from "../vocabulario.ts";
import type { PropsDePaso } from "./AsistenteDeCursoNuevo.tsx";

export const PasoDelCentro = ({ curso, cambiar, centros }: PropsDePaso) => (
  <>
    {centros.length > 0 && (
      <CampoDeSeleccion
        etiqueta="¿Dónde estudias?"
        ayuda="Si ya has estudiado ahí antes, se reutiliza la ficha del centro."
        opciones={[
          { valor: "", titulo: "Un sitio nuevo…" },
          ...centros.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
        ]}
        value={curso.centro}
        onChange={({ target }) => cambiar({ centro: target.value })}
      />
    )}
    {curso.centro === "" && (
      <>
        <CampoDeTexto
          etiqueta="Nombre del centro"
          placeholder="Nombre del instituto, la academia o la universidad"
          ayuda="Si estudias por tu cuenta, puedes dejarlo en blanco."
          value={curso.centroNombre}
          onChange={({ target }) => cambiar({ centroNombre: target.value })}
        />
        <div className={estilos.pareja}>
          <CampoDeSeleccion
            etiqueta="Tipo"
            opciones={tiposDeCentro}
            value={curso.centroTipo}
            onChange={({ target }) => cambiar({ centroTipo: target.value as TipoDeCentro })}
          />
          <CampoDeTexto
            etiqueta="Ciudad"
            value={curso.centroCiudad}
            onChange={({ target }) => cambiar({ centroCiudad: target.value })}
          />
        </div>
      </>
    )}
  </>
);
