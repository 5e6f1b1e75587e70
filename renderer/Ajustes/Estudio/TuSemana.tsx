import { type FormEvent, useState } from "react";
import type { AjustesDeEstudio } from "../../../bridge/contrato/estudios.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { type PlanSemana, rangoDeBloque, rangoDeMinutosAlDia } from "../../../comun/tiempo/planSemana.ts";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { AlmacenDelAspecto, Boton, CampoDeNumero, Losa } from "../../kit/index.ts";
import { Casilla } from "../../piezas/index.ts";
import comunes from "../losas.module.css";
import { Dato } from "./Dato.tsx";
import estilos from "./Estudio.module.css";

interface Props {
  readonly ajustes: AjustesDeEstudio;
}

export function TuSemana({ ajustes: { ventana, clasesDelHorario } }: Props) {
  const semana = AlmacenDelAspecto((aspecto) => aspecto.semana);
  const ponerSemana = AlmacenDelAspecto((aspecto) => aspecto.ponerSemana);
  return (
    <Losa
      ancla="ajuste-semana"
      titulo="Tu semana"
      ayudaDe="ajustes-estudio"
      pie="Cuánto quieres estudiar, y entre qué horas te propone ORVELA hacerlo."
    >
      <div className="columna-24">
        <dl className={estilos.datos}>
          <Dato rotulo="Tramo del día en el que se proponen cosas" valor={`${ventana.desde}–${ventana.hasta}`}>
            No es tu horario: es donde ORVELA busca huecos, y no se cambia. Dentro de él no propone nada encima de tus
            clases ni de lo que tengas en el calendario.
          </Dato>
          <Dato rotulo="Tu horario de clases">
            {decirElHorario(clasesDelHorario)}{" "}
            {clasesDelHorario !== null && (
              <button
                type="button"
                className="enlace"
                onClick={() => AlmacenDeNavegacion.getState().ir("calendario", "horario")}
              >
                Abrir el horario
              </button>
            )}
          </Dato>
        </dl>
        <div role="group" aria-labelledby="tit-semana-propuesta" className={comunes.grupo}>
          <h3 id="tit-semana-propuesta" className={comunes.titulo}>
            La semana propuesta
          </h3>
          <Casilla puesta={semana.sola} alCambiar={(sola) => void ponerSemana({ sola })}>
            Enseñármela sola al abrir la semana en curso
          </Casilla>
          <Minutos key={`${semana.minutosAlDia} ${semana.bloque}`} semana={semana} alGuardar={ponerSemana} />
          <p className={comunes.nota}>
            Lo mismo que eliges en Calendario, en la semana propuesta. La propuesta no llama a ningún modelo y no apunta
            nada sola: cada bloque lo aceptas tú.
          </p>
        </div>
      </div>
    </Losa>
  );
}

function decirElHorario(clases: number | null): string {
  if (clases === null) return "Sin curso abierto no hay horario de clases.";
  return clases === 0
    ? "Tu horario de clases está vacío."
    : `Tu horario tiene ${contar(clases, "clase", "clases")} a la semana.`;
}

interface PropsDeMinutos {
  readonly semana: PlanSemana;
  readonly alGuardar: (cambios: Partial<PlanSemana>) => Promise<boolean>;
}

function Minutos({ semana: { minutosAlDia, bloque }, alGuardar }: PropsDeMinutos) {
  const [alDia, ponerAlDia] = useState(String(minutosAlDia));
  const [deBloque, ponerDeBloque] = useState(String(bloque));
  const igual = alDia === String(minutosAlDia) && deBloque === String(bloque);

  const guardar = (suceso: FormEvent) => {
    suceso.preventDefault();
    if (!igual) void alGuardar({ minutosAlDia: Number(alDia), bloque: Number(deBloque) });
  };
  return (
    <form className={comunes.grupo} onSubmit={guardar}>
      <div className={estilos.minutos}>
        <CampoDeNumero
          required
          entero
          etiqueta="Minutos al día, como mucho"
          {...rangoDeMinutosAlDia}
          value={alDia}
          onChange={({ target }) => ponerAlDia(target.value.replace(/\D/g, ""))}
        />
        <CampoDeNumero
          required
          entero
          etiqueta="Minutos de cada bloque"
          {...rangoDeBloque}
          value={deBloque}
          onChange={({ target }) => ponerDeBloque(target.value.replace(/\D/g, ""))}
        />
      </div>
      <div>
        <Boton type="submit" disabled={igual}>
          Guardar
        </Boton>
      </div>
    </form>
  );
}
