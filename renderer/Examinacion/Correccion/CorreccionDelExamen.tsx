import type { Examen, RespuestaCorregida, ResultadoDeExamen } from "../../../bridge/contrato/examenes.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { CabeceraConVuelta, TituloConDatos, usarDialogoDe } from "../../piezas/index.ts";
import { ReportarPregunta } from "../ReportarPregunta.tsx";
import { PorTema } from "./PorTema.tsx";
import { ResumenDeLaNota } from "./ResumenDeLaNota.tsx";
import { escribirRato } from "./textosDeLaCorreccion.ts";
import { UnaPorUna } from "./UnaPorUna.tsx";
import { usarPaseAlRepaso } from "./usarPaseAlRepaso.ts";

interface Props {
  readonly resultado: ResultadoDeExamen;
  readonly alVolver: () => void;
  readonly alReportar: () => unknown;
}

/** Un examen corregido: la nota con su cuenta, y cada pregunta con su porqué. */
export function CorreccionDelExamen({ resultado, alVolver, alReportar }: Props) {
  const { examen, porTema, respuestas } = resultado;
  const repaso = usarPaseAlRepaso(resultado);
  const reporte = usarDialogoDe<RespuestaCorregida>();
  return (
    <div className="columna-24">
      <CabeceraConVuelta
        volverA="Examinación"
        alVolver={alVolver}
        titulo={<TituloConDatos nombre={examen.titulo} datos={describirExamen(examen)} />}
      />
      <ResumenDeLaNota resultado={resultado} repaso={repaso} />
      {porTema.length > 0 && <PorTema temas={porTema} />}
      <UnaPorUna respuestas={respuestas} porTema={porTema} repaso={repaso} alReportar={reporte.abrir} />
      <ReportarPregunta
        abierto={reporte.abierto}
        pregunta={reporte.cosa?.pregunta_id ?? null}
        texto="Sale del banco y no volverá a salir en ningún examen hasta que la mires. Tu nota de este examen no cambia: guarda su propia copia de la pregunta."
        ejemplo="Dos respuestas valen, la correcta no lo es, no es lo que dice el apunte…"
        exito="Apuntada. Sale del banco hasta que la revises."
        alCerrar={reporte.cerrar}
        alReportar={alReportar}
      />
    </div>
  );
}

const describirExamen = ({ asignatura_nombre, n_preguntas, duracion_seg, modo, sin_volver }: Examen) =>
  [
    asignatura_nombre ?? "Todas las asignaturas",
    contar(n_preguntas, "pregunta", "preguntas"),
    duracion_seg === null ? "—" : escribirRato(duracion_seg),
    modo === "examen" ? "modo examen" : "práctica",
    ...(sin_volver ? ["sin volver atrás"] : []),
  ].join(" · ");
