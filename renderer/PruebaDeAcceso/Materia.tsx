import { useCallback, useState } from "react";
import type { VistaDeExamenes, VistaDelTemario } from "../../bridge/contrato/materias.ts";
import { type ClaveDeMateria, definicionDeMateria } from "../../comun/materias/catalogo.ts";
import { EstadoDeCarga, Pestanas, usarLectura } from "../kit/index.ts";
import { orvela } from "../puente.ts";
import { ConLaInteligencia } from "./ConLaInteligencia/ConLaInteligencia.tsx";
import { Examenes } from "./Examenes/Examenes.tsx";
import { PESTANAS_DE_MATERIA, type PestanaDeMateria } from "./pestanas.ts";
import { PorApartado } from "./PorApartado.tsx";
import { TarjetasDeLaMateria } from "./TarjetasDeLaMateria.tsx";
import { Temario } from "./Temario/Temario.tsx";

interface Props {
  readonly materia: ClaveDeMateria;
  readonly pestana: PestanaDeMateria;
  readonly alAbrir: (pestana: PestanaDeMateria) => void;
}

export function Materia({ materia, pestana, alAbrir }: Props) {
  const temario = usarLectura(useCallback(() => orvela.materias.temario(materia), [materia]));
  const examenes = usarLectura(useCallback(() => orvela.materias.examenes(materia), [materia]));
  const [pedida, pedir] = useState<{ readonly id: string } | null>(null);
  // Con algo que enseñar, un fallo al volver a leer no se lleva lo que hay: en la pantalla puede haber una corrección.
  const leidos = examenes.datos ? { ...examenes, fallo: null } : examenes;
  return (
    <>
      <Pestanas
        pestanas={PESTANAS_DE_MATERIA}
        actual={pestana}
        alCambiar={(clave) => {
          pedir(null);
          alAbrir(clave);
        }}
        etiqueta={definicionDeMateria(materia).nombre}
      />
      <div role="tabpanel" id={`panel-${pestana}`} aria-labelledby={`pest-${pestana}`} className="columna-20">
        <EstadoDeCarga carga={temario} alto={320}>
          {(suyo) => (
            <EstadoDeCarga carga={leidos} alto={320}>
              {(datos) => (
                <Panel
                  pestana={pestana}
                  temario={suyo}
                  datos={datos}
                  pedida={pedida}
                  alCambiar={examenes.recargar}
                  alVerPregunta={(id) => {
                    pedir({ id });
                    alAbrir("examenes");
                  }}
                />
              )}
            </EstadoDeCarga>
          )}
        </EstadoDeCarga>
      </div>
    </>
  );
}

interface PropsDePanel {
  readonly pestana: PestanaDeMateria;
  readonly temario: VistaDelTemario;
  readonly datos: VistaDeExamenes;
  readonly pedida: { readonly id: string } | null;
  readonly alCambiar: () => void;
  readonly alVerPregunta: (id: string) => void;
}

function Panel({ pestana, temario, datos, pedida, alCambiar, alVerPregunta }: PropsDePanel) {
  switch (pestana) {
    case "temario":
      return <Temario temario={temario} alVerPregunta={alVerPregunta} />;
    case "examenes":
      return <Examenes datos={datos} pedida={pedida} alCambiar={alCambiar} />;
    case "apartado":
      return <PorApartado temario={temario} datos={datos} alCambiar={alCambiar} />;
    case "repaso":
      return <TarjetasDeLaMateria temario={temario} />;
    case "ia":
      return <ConLaInteligencia datos={datos} alCambiar={alCambiar} />;
    default:
      return pestana satisfies never;
  }
}
