import { AlmacenDeNavegacion, usarModulosEncendidos } from "../almacenes/index.ts";
import { Boton } from "../kit/index.ts";
import { iconosDeSeccion } from "../piezas/index.ts";
import { LosaRepasoDeHoy } from "./losas/LosaRepasoDeHoy.tsx";
import estilos from "./SinCurso.module.css";

const { ir } = AlmacenDeNavegacion.getState();
const aEstudio = (ancla: string) => () => ir("ajustes", { pestana: "estudio", ancla });

/** Quien prepara una oposición o la prueba de acceso sin curso sigue desde aquí con lo suyo. */
export function LoQuePreparas() {
  const modulos = usarModulosEncendidos();
  if (modulos.length === 0) return null;
  return (
    <section aria-labelledby="lo-que-preparas" className={estilos.preparas}>
      <h2 id="lo-que-preparas" className={estilos.titulo}>
        Sigue con lo tuyo
      </h2>
      <div className="fila">
        {modulos.map(({ clave, titulo }) => (
          <Boton
            key={clave}
            variante={modulos.length === 1 ? "primario" : "secundario"}
            icono={iconosDeSeccion[clave]}
            onClick={() => ir(clave)}
          >
            {titulo}
          </Boton>
        ))}
      </div>
      <LosaRepasoDeHoy />
    </section>
  );
}

/** Lo que se puede preparar sin dar de alta un curso, para quien viene a eso y no ve por dónde. */
export const OtrasFormasDeEmpezar = () => (
  <section aria-labelledby="otras-formas" className={estilos.otras}>
    <h3 id="otras-formas">¿Preparas una oposición, o el acceso a la universidad para mayores de 25?</h3>
    <p>
      Para el acceso de Cataluña, o si te han dado el fichero de tu oposición, no te hace falta un curso. Si sólo tienes
      el programa de la oposición, da de alta un curso y pégalo en su temario.
    </p>
    <div className="fila">
      <Boton onClick={aEstudio("ajuste-oposiciones")}>Añadir mi oposición</Boton>
      <Boton onClick={aEstudio("ajuste-prueba-de-acceso")}>Elegir mis materias del acceso</Boton>
    </div>
  </section>
);
