import { useEffect, useEffectEvent, useReducer } from "react";
import { AlmacenDelCurso } from "../../almacenes/index.ts";
import { Boton, Esqueleto } from "../../kit/index.ts";
import { usarFuncionEstable } from "../../piezas/index.ts";
import { EnSuTurno, usarTurnos } from "../../piezas/turnos/index.ts";
import estilos from "./BancoAbierto.module.css";
import { FiltrosDelBanco } from "./FiltrosDelBanco.tsx";
import { ListaDePreguntas } from "./ListaDePreguntas.tsx";
import { PreguntasEnIngles } from "./PreguntasEnIngles.tsx";
import type { Filtro } from "./usarFiltro.ts";
import { usarLaQueMiraOrvela } from "./usarLaQueMiraOrvela.ts";
import { usarPreguntas } from "./usarPreguntas.ts";

interface Props {
  readonly lotes: number;
  readonly filtro: Filtro;
  readonly alFiltrar: (cambios: Partial<Filtro>) => void;
  readonly asignaturaFija: number | null;
  readonly alCambiar: () => unknown;
}

export function BancoAbierto({ lotes, filtro, alFiltrar, asignaturaFija, alCambiar }: Props) {
  const { leido, fallo, releer } = usarPreguntas(filtro, asignaturaFija);
  const traerLasNuevas = useEffectEvent(() => void releer());
  useEffect(() => {
    if (lotes > 0) traerLasNuevas();
  }, [lotes]);
  const [tocadas, contarUna] = useReducer((veces: number) => veces + 1, 0);
  const recargar = async () => {
    await releer();
    contarUna();
    await alCambiar();
  };
  const alTocarUna = usarFuncionEstable(() => void recargar());

  usarLaQueMiraOrvela(leido?.preguntas);

  const deCual = asignaturaFija ?? filtro.asignaturaId;
  const asignatura = AlmacenDelCurso((curso) => curso.asignaturas.find(({ id }) => id === deCual));

  // Lo del inglés va encima de la lista: si llegara después, la bajaría cuando se va a pulsar en ella.
  const deIngles = `ingles-${deCual}`;
  const { seVen, alLlegar } = usarTurnos([deIngles, "lista"]);

  return (
    <div className={estilos.banco}>
      <FiltrosDelBanco filtro={filtro} alFiltrar={alFiltrar} conAsignatura={asignaturaFija === null} />
      {fallo !== null && (
        <div role="alert" className={`fila ${estilos.fallo}`}>
          <p>No se ha podido leer el banco. {fallo}</p>
          <Boton variante="fantasma" tamano="sm" icono="reloj" onClick={() => void releer()}>
            Reintentar
          </Boton>
        </div>
      )}
      <EnSuTurno key={deIngles} id={deIngles} alLlegar={alLlegar}>
        {asignatura && filtro.apartado === "banco" && (
          <PreguntasEnIngles
            asignatura={asignatura}
            cambios={tocadas + lotes}
            nivel={asignaturaFija === null ? 4 : 3}
            alCambiar={alTocarUna}
          />
        )}
      </EnSuTurno>
      {leido && seVen > 1 ? (
        <ListaDePreguntas key={leido.clave} leido={leido} asignaturaFija={asignaturaFija} alCambiar={alTocarUna} />
      ) : (
        fallo === null && <Esqueleto alto={320} rotulo="Leyendo el banco" />
      )}
    </div>
  );
}
