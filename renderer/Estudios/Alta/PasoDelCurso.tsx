import { CampoDeTexto } from "../../kit/index.ts";
import estilos from "../formularios.module.css";
import type { PropsDePaso } from "./AsistenteDeCursoNuevo.tsx";
import { fechasAlReves } from "./cursoEnMarcha.ts";

export const PasoDelCurso = ({ curso, cambiar }: PropsDePaso) => (
  <>
    <CampoDeTexto
      etiqueta="¿Qué estudias?"
      placeholder="Acceso a la universidad para mayores de 25"
      ayuda="Es lo único imprescindible. Lo demás se puede rellenar después."
      value={curso.nombre}
      onChange={({ target }) => cambiar({ nombre: target.value })}
    />
    <div className={estilos.pareja}>
      <CampoDeTexto
        etiqueta="Nivel"
        placeholder="Grado, ciclo, certificado…"
        value={curso.nivel}
        onChange={({ target }) => cambiar({ nivel: target.value })}
      />
      <CampoDeTexto
        etiqueta="Curso académico"
        placeholder="2026/2027"
        value={curso.cursoAcademico}
        onChange={({ target }) => cambiar({ cursoAcademico: target.value })}
      />
      <CampoDeTexto
        type="date"
        etiqueta="Empieza"
        value={curso.empieza}
        onChange={({ target }) => cambiar({ empieza: target.value })}
      />
      <CampoDeTexto
        type="date"
        etiqueta="Acaba"
        error={fechasAlReves(curso) && "Acaba antes de empezar"}
        value={curso.acaba}
        onChange={({ target }) => cambiar({ acaba: target.value })}
      />
    </div>
  </>
);
