import { type ReactNode, useEffect, useRef } from "react";
import type { PruebaDeOposicion } from "../../../bridge/contrato/oposiciones.ts";
import type { LenguaDeOposicion } from "../../../comun/oposiciones/paquete.ts";
import { Boton, Losa } from "../../kit/index.ts";
import estilos from "../Oposiciones.module.css";
import { IrAUnaPregunta } from "./IrAUnaPregunta.tsx";
import { PreguntaDeLaPrueba } from "./PreguntaDeLaPrueba.tsx";
import type { crearPruebaEnMarcha, PruebaEnMarcha } from "./pruebaEnMarcha.ts";
import sala from "./Sala.module.css";
import { TiempoDeLaPrueba } from "./TiempoDeLaPrueba.tsx";

interface Props {
  readonly prueba: PruebaDeOposicion;
  readonly enMarcha: PruebaEnMarcha;
  readonly usarSegundos: ReturnType<typeof crearPruebaEnMarcha>["usarSegundos"];
  readonly lengua: LenguaDeOposicion;
  readonly aLaVista: boolean;
}

export function SalaDeLaPrueba({ prueba, enMarcha, usarSegundos, lengua, aLaVista }: Props) {
  const { preguntas, minutos, titulo } = prueba;
  const { i, elegidas, marcadas, enPausa, preguntando, seAcabo, entregando, preguntar, pausar, entregar } = enMarcha;
  const lugar = [
    `Pregunta ${i + 1} de ${preguntas.length}`,
    decirCuantas(Object.keys(elegidas).length, "contestada"),
    marcadas.size > 0 && `${marcadas.size} para revisar`,
  ];
  return (
    <>
      <header className={sala.cabecera}>
        <div className={estilos.cosa}>
          <h2>{titulo}</h2>
          <p className={estilos.nota}>{lugar.filter(Boolean).join(" · ")}</p>
        </div>
        <div className={estilos.fila}>
          <TiempoDeLaPrueba usarSegundos={usarSegundos} minutos={minutos} />
          <Boton
            icono="pausa"
            disabled={enPausa || seAcabo}
            onClick={() => (minutos === null || preguntando === "pausar" ? pausar() : preguntar("pausar"))}
          >
            Pausar
          </Boton>
          <Boton variante="primario" cargando={entregando} onClick={() => preguntar("entregar")}>
            Entregar
          </Boton>
        </div>
      </header>
      <Incidencias enMarcha={enMarcha} />
      {preguntando === "pausar" && (
        <Confirmar etiqueta="Pausar el reloj">
          <p className={estilos.frase}>
            El día del examen el reloj no se para. Si lo pausas, el tiempo de este intento ya no será el del examen (lo
            diremos al corregir).
          </p>
          <div className={estilos.fila}>
            <Boton onClick={() => preguntar(null)}>Seguir sin pausar</Boton>
            <Boton onClick={pausar}>Pausar igualmente</Boton>
          </div>
        </Confirmar>
      )}
      {preguntando === "entregar" && (
        <Confirmar etiqueta="Entregar">
          <p className={estilos.frase}>{preguntarSiEntrega(prueba, enMarcha)}</p>
          <div className={estilos.fila}>
            {/* Primero la que no hace nada: quien va saltando preguntas con Intro llega aquí con un Intro de más. */}
            <Boton onClick={() => preguntar(null)}>Seguir con el examen</Boton>
            <Boton variante="primario" onClick={() => void entregar()}>
              Entregar
            </Boton>
          </div>
        </Confirmar>
      )}
      {enPausa ? (
        <EnPausa alSeguir={enMarcha.seguir} />
      ) : (
        <>
          <PreguntaDeLaPrueba prueba={prueba} enMarcha={enMarcha} lengua={lengua} aLaVista={aLaVista} />
          <IrAUnaPregunta preguntas={preguntas} enMarcha={enMarcha} />
        </>
      )}
    </>
  );
}

const decirCuantas = (cuantas: number, que: string) => `${cuantas} ${que}${cuantas === 1 ? "" : "s"}`;

function preguntarSiEntrega({ preguntas }: PruebaDeOposicion, { elegidas, marcadas }: PruebaEnMarcha): string {
  const enBlanco = preguntas.filter(({ ref, anulada }) => !anulada && !elegidas[ref]).length;
  const paraRevisar = marcadas.size > 0 && `${decirCuantas(marcadas.size, "marcada")} para revisar`;
  if (enBlanco > 0) {
    const quedan = enBlanco === 1 ? "Te queda 1 pregunta" : `Te quedan ${enBlanco} preguntas`;
    return `${quedan} en blanco${paraRevisar ? ` y ${paraRevisar}` : ""}. ¿Entregar ya?`;
  }
  return paraRevisar ? `Tienes ${paraRevisar}. ¿Entregar ya?` : "Lo tienes todo contestado. ¿Entregar?";
}

function Incidencias({ enMarcha }: { readonly enMarcha: PruebaEnMarcha }) {
  const { dormido, sinGuardar, fallo, porTiempo, entregando, entregar } = enMarcha;
  return (
    <>
      {dormido !== null && (
        <p role="status" className={estilos.frase}>
          El ordenador ha estado dormido
          {dormido > 0 && ` ${dormido === 1 ? "un minuto" : `unos ${dormido} minutos`}`}: ese rato no se ha descontado
          del reloj.
        </p>
      )}
      {sinGuardar && (
        <p role="alert" className={estilos.alerta}>
          No se ha podido guardar lo que llevas para seguir otro día. Sigue aquí: no cierres el programa hasta entregar.
        </p>
      )}
      {fallo !== null && (
        <div role="alert" className={estilos.fila}>
          <p className={estilos.alerta}>
            {porTiempo ? "Se acabó el tiempo, pero no se ha podido entregar" : "No se ha podido entregar"}: {fallo} Lo
            que has contestado sigue aquí.
          </p>
          <Boton variante="primario" cargando={entregando} onClick={() => void entregar()}>
            Entregar
          </Boton>
        </div>
      )}
    </>
  );
}

interface PropsDeConfirmar {
  readonly etiqueta: string;
  readonly children: ReactNode;
}

function Confirmar({ etiqueta, children }: PropsDeConfirmar) {
  const caja = useRef<HTMLDivElement>(null);
  useEffect(() => caja.current?.querySelector("button")?.focus(), []);
  return (
    <div ref={caja} role="alertdialog" aria-label={etiqueta} className={estilos.caja}>
      {children}
    </div>
  );
}

function EnPausa({ alSeguir }: { readonly alSeguir: () => void }) {
  const boton = useRef<HTMLButtonElement>(null);
  useEffect(() => boton.current?.focus(), []);
  return (
    <Losa>
      <div className="columna-16">
        <p>En pausa. Las preguntas no se ven mientras el reloj está parado.</p>
        <div>
          <Boton ref={boton} variante="primario" onClick={alSeguir}>
            Seguir
          </Boton>
        </div>
      </div>
    </Losa>
  );
}
