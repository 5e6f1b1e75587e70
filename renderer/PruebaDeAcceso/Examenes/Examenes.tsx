import { useEffect, useState } from "react";
import type { VistaDeExamenes } from "../../../bridge/contrato/materias.ts";
import { alternarPieza, claveDeEjercicio, ponerPieza } from "../../../comun/materias/eleccion.ts";
import { procedenciaDe } from "../../../comun/materias/procedencia.ts";
import { claveDelBorrador, olvidarLoContestado } from "../../piezas/prueba/index.ts";
import { CabeceraDelExamen } from "./CabeceraDelExamen.tsx";
import { claveDelExamen, type Examen, preguntasDe, sinLoDelExamen, usarMarcas } from "./marcas.ts";
import { ExamenesEnPdf } from "./ExamenesEnPdf.tsx";
import { Parte } from "./Parte.tsx";
import { partesDelExamen } from "./partesDelExamen.ts";

interface Props {
  readonly datos: VistaDeExamenes;
  /** La que se ha pedido ver desde el temario. */
  readonly pedida: { readonly id: string } | null;
  readonly alCambiar: () => void;
}

export function Examenes({ datos, pedida, alCambiar }: Props) {
  const { materia, estructura, partes, preguntas } = datos;
  const [marcas, marcar] = usarMarcas(materia, datos);
  const [llena, ponerLlena] = useState<string | null>(null);
  /** Al empezar de nuevo, cada pregunta es otra: la que estaba corregida ya no lo está. */
  const [vez, ponerVez] = useState(0);
  const examenes = paraHacer(datos);
  const examen = examenes.find((uno) => claveDelExamen(uno) === marcas.examen) ?? examenes[0];

  useEffect(() => {
    const pregunta = preguntas.find(({ id }) => id === pedida?.id);
    if (!pregunta) return undefined;
    marcar((antes) => ({
      ...antes,
      examen: claveDelExamen(pregunta),
      elegidas: ponerPieza(estructura, partes, antes.elegidas, claveDeEjercicio(pregunta.ejercicio, pregunta.opcion)),
    }));
    const espera = setTimeout(() => {
      const suya = document.getElementById(`pregunta-${pregunta.id}`);
      suya?.scrollIntoView({ behavior: "smooth", block: "start" });
      suya?.querySelector<HTMLElement>("textarea, [role=radio]")?.focus({ preventScroll: true });
    }, 120);
    return () => clearTimeout(espera);
    // Sólo al pedir otra: los datos se vuelven a leer con cada respuesta, y la página daría un salto.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [pedida]);

  const alternar = (parte: string, pieza: string) => {
    const elegidas = alternarPieza(estructura, partes, marcas.elegidas, pieza);
    ponerLlena(elegidas.includes(pieza) || marcas.elegidas.includes(pieza) ? null : parte);
    marcar((antes) => ({ ...antes, elegidas }));
  };

  return (
    <>
      {examen && (
        <>
          <CabeceraDelExamen
            datos={datos}
            examenes={examenes}
            examen={examen}
            marcas={marcas}
            alElegir={(elegido) => marcar((antes) => ({ ...antes, examen: elegido }))}
            alEmpezarDeNuevo={() => {
              const suyas = preguntasDe(datos, examen).map(({ id }) => id);
              marcar((antes) => sinLoDelExamen(antes, examen, suyas));
              for (const id of suyas) olvidarLoContestado(claveDelBorrador(materia, id));
              ponerVez(vez + 1);
            }}
          />
          {partesDelExamen(datos, examen, marcas.elegidas, llena).map((parte) => (
            <Parte
              key={`${vez}:${parte.parte.nombre}`}
              {...parte}
              datos={datos}
              examen={examen}
              marcas={marcas}
              marcar={marcar}
              alAlternar={(pieza) => alternar(parte.parte.nombre, pieza)}
              alCambiar={alCambiar}
            />
          ))}
        </>
      )}
      <ExamenesEnPdf datos={datos} />
    </>
  );
}

/** Los que traen sus preguntas: los de práctica primero, y los oficiales del más nuevo al más viejo. */
const paraHacer = ({ examenes }: VistaDeExamenes): Examen[] =>
  examenes
    .filter(({ ejercicios }) => ejercicios.length > 0)
    .toSorted((uno, otro) => {
      const [una, otra] = [uno, otro].map(({ tribunal }) => procedenciaDe(tribunal));
      if (una !== otra) return una === "practica" ? -1 : 1;
      if (una === "practica") return uno.tribunal.localeCompare(otro.tribunal);
      return otro.anio - uno.anio || otro.tribunal.localeCompare(uno.tribunal);
    });
