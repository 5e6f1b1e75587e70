import { useEffect } from "react";
import { AlmacenDelCurso, usarBorrador } from "../almacenes/index.ts";
import { SinCursoAbierto } from "../piezas/index.ts";
import { AlmacenDeFeynman, borradorDeFeynman, type EnMarcha, recogerLoEvaluado } from "./almacenDeFeynman.ts";
import { Elegir } from "./Elegir.tsx";
import { Explicar } from "./Explicar.tsx";
import { Resultado } from "./Resultado/Resultado.tsx";
import { enLosDesplegables, usarTemaElegido } from "./usarTemaElegido.ts";

const SIN_CURSO = "Abre un curso en Estudios y aquí podrás explicar sus temas y ver qué te dejas.";

/** Explicar un tema con las propias palabras, y ver qué falta. */
export function Feynman() {
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);
  if (curso !== null) return <FeynmanDelCurso key={curso} curso={curso} />;
  return <SinCursoAbierto icono="feynman" conCursos={SIN_CURSO} sinCursos={SIN_CURSO} />;
}

function FeynmanDelCurso({ curso }: { readonly curso: number }) {
  const [enMarcha, poner, olvidar] = usarBorrador<EnMarcha | null>(borradorDeFeynman(curso), null);
  const { resultado, ver } = AlmacenDeFeynman();
  const visto = resultado?.sesion.estudio_id === curso ? resultado : null;
  const estado = visto ? "resultado" : enMarcha ? "explicando" : "elegir";

  const [elegido, elegir] = usarTemaElegido(enMarcha, estado === "elegir");
  useEffect(() => {
    void recogerLoEvaluado(curso);
    return () => ver(null); // lo que termine mientras no se está se ve al volver
  }, [curso, ver]);

  if (visto) {
    const { tema_id, asignatura_id, tema_titulo, idioma } = visto.sesion;
    return (
      <Resultado
        {...visto}
        alRepetir={() => {
          elegir(enLosDesplegables(asignatura_id, tema_id));
          poner({
            asignaturaId: asignatura_id,
            temaId: tema_id,
            titulo: tema_titulo,
            texto: "",
            segundos: 0,
            enIngles: idioma === "en",
          });
          ver(null);
        }}
        alElegirOtro={() => ver(null)}
      />
    );
  }
  if (enMarcha) return <Explicar curso={curso} enMarcha={enMarcha} alCambiar={poner} alDejarlo={olvidar} />;
  return (
    <Elegir
      elegido={elegido}
      alElegir={elegir}
      alEmpezar={(explicacion) => {
        ver(null); // y con ello, lo que fallara la última vez
        poner(explicacion);
      }}
      alVer={(sesion) => ver({ sesion, anterior: null })}
    />
  );
}
