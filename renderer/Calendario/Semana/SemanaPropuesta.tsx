import { useEffect, useRef } from "react";
import { formatearMinutos } from "../../../comun/tiempo/duraciones.ts";
import { lunesDeLaSemana } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDeNavegacion, usarEncargo } from "../../almacenes/index.ts";
import { AlmacenDelAspecto, Boton, CampoDeSeleccion, Fallo, Losa } from "../../kit/index.ts";
import { Casilla } from "../../piezas/index.ts";
import { LoPropuesto } from "./LoPropuesto.tsx";
import estilos from "./SemanaPropuesta.module.css";
import { usarPropuesta } from "./usarPropuesta.ts";

const AL_DIA = [30, 60, 90, 120, 180, 240];
const POR_BLOQUE = [25, 30, 45, 60, 90];

/** Las de siempre y la que haya puesta, aunque venga de otro sitio. */
const ofrecer = (minutos: readonly number[], puesta: number, delante = "") =>
  [...new Set([...minutos, puesta])]
    .toSorted((a, b) => a - b)
    .map((cuantos) => ({ valor: String(cuantos), titulo: `${delante}${formatearMinutos(cuantos)}` }));

interface Props {
  /** De la semana que se ve al lado. */
  readonly lunes: string;
  readonly alIrALaDe: (dia: string) => void;
}

export function SemanaPropuesta({ lunes, alIrALaDe }: Props) {
  const { sola, minutosAlDia, bloque } = AlmacenDelAspecto(({ semana }) => semana);
  const ponerSemana = AlmacenDelAspecto((aspecto) => aspecto.ponerSemana);
  const propuesta = usarPropuesta((dias) => {
    const fuera = dias.find((dia) => lunesDeLaSemana(dia) !== lunes);
    return fuera === undefined ? undefined : { etiqueta: "Ver esa semana", hacer: () => alIrALaDe(fuera) };
  });
  const { plan, fallo, pidiendo, apuntando, pedir } = propuesta;
  const losa = useRef<HTMLElement>(null);
  const laPiden = usarEncargo("calendario") === "semana";
  useEffect(() => {
    if (!laPiden) return;
    losa.current?.scrollIntoView();
    losa.current?.querySelector<HTMLElement>("select")?.focus({ preventScroll: true });
    AlmacenDeNavegacion.getState().atender("calendario");
  }, [laPiden]);
  return (
    <Losa
      ref={losa}
      titulo="Tu semana, propuesta"
      pie="Sale de tus huecos, tus tareas y tus exámenes, con reglas: no usa inteligencia artificial y no cuesta nada. No se apunta nada hasta que lo aceptas."
      ayudaDe="calendario-semana"
      className="columna-12"
    >
      <div className={estilos.preferencias}>
        <CampoDeSeleccion
          etiqueta="Quiero estudiar al día"
          opciones={ofrecer(AL_DIA, minutosAlDia, "Hasta ")}
          value={minutosAlDia}
          onChange={({ target }) => void ponerSemana({ minutosAlDia: Number(target.value) })}
        />
        <CampoDeSeleccion
          etiqueta="En bloques de"
          opciones={ofrecer(POR_BLOQUE, bloque)}
          value={bloque}
          onChange={({ target }) => void ponerSemana({ bloque: Number(target.value) })}
        />
      </div>
      <p className="nota">
        Los bloques de las tareas duran lo que estimaste en cada una; los de preparar un examen, lo que elijas aquí.
        Entre dos bloques propuestos deja diez minutos.
      </p>
      <Casilla puesta={sola} alCambiar={(puesta) => void ponerSemana({ sola: puesta })}>
        Enseñármela sola al abrir esta semana
      </Casilla>
      <div>
        <Boton
          variante={plan ? "secundario" : "primario"}
          cargando={pidiendo}
          disabled={apuntando !== null}
          onClick={() => void pedir()}
        >
          {plan ? "Volver a proponer" : "Proponme la semana"}
        </Boton>
      </div>
      <Fallo porque={fallo} />
      {plan && <LoPropuesto propuesta={propuesta} plan={plan} />}
    </Losa>
  );
}
