import { useEffect, useId, useRef } from "react";
import type { PreguntaDeTest, RespuestaDePrueba } from "../../../bridge/contrato/oposiciones.ts";
import { comoFue, type Elegida } from "../../../comun/oposiciones/notas.ts";
import type { LenguaDeOposicion } from "../../../comun/oposiciones/paquete.ts";
import { Boton, Insignia, Losa } from "../../kit/index.ts";
import estilos from "../Oposiciones.module.css";
import { CasoPlegado } from "../piezas/Caso.tsx";
import { Correccion } from "../piezas/Correccion.tsx";
import { Opciones } from "../piezas/Opciones.tsx";
import { Texto } from "../piezas/Texto.tsx";

interface Props {
  readonly titulo: string;
  readonly pregunta: PreguntaDeTest;
  readonly lengua: LenguaDeOposicion;
  readonly respuesta: Elegida;
  readonly alFinal: boolean;
  readonly siguiente: string;
  readonly alContestar: (elegida: RespuestaDePrueba["elegida"]) => void;
  readonly alSeguir: () => void;
}

export function PreguntaDelTest(props: Props) {
  const { titulo, pregunta, lengua, respuesta, alFinal, siguiente, alContestar, alSeguir } = props;
  const { id, enunciado, opciones, correcta, explicacion, cita, escenario, deExamen } = pregunta;
  const enunciadoId = useId();
  const contestada = respuesta !== undefined;
  const corregida = contestada && !alFinal;
  const caja = useRef<HTMLDivElement>(null);
  const seguir = useRef<HTMLButtonElement>(null);
  // Con el teclado se contesta con una letra y se sigue con Intro, sin buscar nada con el tabulador.
  useEffect(() => caja.current?.querySelector<HTMLElement>("[role=radiogroup]")?.focus(), []);
  useEffect(() => {
    if (corregida) seguir.current?.focus({ preventScroll: true });
  }, [corregida]);

  return (
    <Losa titulo={titulo} accion={!deExamen && <Insignia>{id}</Insignia>}>
      <div ref={caja} className="columna-16">
        {escenario && <CasoPlegado caso={escenario} lengua={lengua} />}
        <p id={enunciadoId} className={estilos.enunciado}>
          <Texto de={enunciado} lengua={lengua} />
        </p>
        <Opciones
          pregunta={enunciadoId}
          opciones={opciones}
          lengua={lengua}
          elegida={respuesta ?? null}
          buena={corregida ? correcta : null}
          cerrada={corregida}
          definitiva={!alFinal}
          alElegir={alContestar}
        />
        {corregida && (
          <Correccion
            alMomento
            como={comoFue(pregunta.correcta, respuesta)}
            correcta={correcta}
            opciones={opciones}
            explicacion={explicacion}
            cita={cita}
            lengua={lengua}
          >
            {comoFue(pregunta.correcta, respuesta) !== "bien" && <p>Va a tu repaso.</p>}
          </Correccion>
        )}
        <div className={estilos.fila}>
          <Boton ref={seguir} variante="primario" disabled={!contestada} onClick={alSeguir}>
            {siguiente}
          </Boton>
          {!corregida && (
            <Boton tamano="sm" variante="fantasma" onClick={() => alContestar(null)}>
              No la sé
            </Boton>
          )}
          {contestada && alFinal && <span className={estilos.nota}>Se corrige al acabar.</span>}
        </div>
      </div>
    </Losa>
  );
}
