/*
 * Drives the panel where a subject's forecast is estimated, requested and read. Pressing the
 * button only fetches an estimate, which opens the confirmation box; accepting it starts the
 * writing. From then on progress, failure and result come back through the hook that also reads
 * the stored forecast, not through the call that started it. The estimate is the only state held
 * here, and a null one means the box is closed.
 */
import { useRef, useState } from "react";
import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import type { EstimacionDePrevision } from "../../../bridge/contrato/prevision.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { Boton, Esqueleto, Losa } from "../../kit/index.ts";
import { AvisoDeModoDegradado, NoSeHaLeido } from "../../piezas/index.ts";
import { olvidarRedaccion, redactar, seEstaEscribiendo, usarInteligencia } from "../../piezas/redaccion/index.ts";
import { orvela } from "../../puente.ts";
import { AntesDeHacerla } from "./AntesDeHacerla.tsx";
import { EstadoDeLaPrevision } from "./EstadoDeLaPrevision.tsx";
import estilos from "./LoQueVaACaer.module.css";
import { MientrasSeHace } from "./MientrasSeHace.tsx";
import { PrevisionHecha } from "./PrevisionHecha.tsx";
import { usarPrevision } from "./usarPrevision.ts";

/**
 * Lives outside the component so the hook receives the same array on every render.
 */
const PARA_LA_PREVISION = ["esto_va_a_caer"] as const;

interface Props {
  readonly asignatura: Asignatura;
  readonly soloLectura: boolean;
}

/** Los conceptos que tienen pruebas de que caen en el examen, cada uno con la frase que lo prueba. */
export function LoQueVaACaer({ asignatura, soloLectura }: Props) {
  const { id, nombre } = asignatura;
  const { leida, prevision, sola, fallo, recargar, redaccion } = usarPrevision(asignatura, soloLectura);
  const haciendo = seEstaEscribiendo(redaccion);
  const [estimacion, estimar] = useState<EstimacionDePrevision | null>(null);
  const inteligencia = usarInteligencia(PARA_LA_PREVISION);
  // An unknown state counts as possible, so the run button isn't withheld just because
  // availability hasn't been settled; the remaining states do remove it.
  const sePuede = inteligencia.estado === "lista" || inteligencia.estado === "sin-saber";

  const pedirEstimacion = async () => {
    // Drops the previous writing first, so its failure message doesn't stay on screen next to the
    // new estimate.
    if (redaccion) olvidarRedaccion(redaccion);
    // A request that brings nothing back becomes null, which leaves the box closed.
    estimar((await pedirConAviso(() => orvela.asignaturas.estimarPrevision(id))) ?? null);
  };
  const boton = useRef<HTMLButtonElement>(null);
  /** Lo pulsado se va con la caja: sin esto, con el teclado habría que volver a empezar por arriba. */
  const cerrarEstimacion = () => {
    estimar(null);
    boton.current?.focus({ preventScroll: true });
  };
  // The box closes before the request starts, so focus is already back on the main button when
  // that button turns to its loading state. The promise isn't awaited because the outcome arrives
  // through redaccion.
  const hacerla = () => {
    cerrarEstimacion();
    void redactar("prevision", { ...asignatura, titulo: nombre }, () => orvela.asignaturas.prever(id));
  };

  // What shows depends on several independent flags. The skeleton needs neither a reading nor a
  // failure; the introduction needs a finished reading with no forecast and none under way. An
  // existing forecast stays visible while another is being written, and the controls for asking
  // are left out in read-only mode.
  return (
    <Losa
      titulo="Lo que va a caer"
      ayudaDe="estudios-lo-que-va-a-caer"
      accion={
        !soloLectura && (
          <Boton ref={boton} tamano="sm" cargando={haciendo} onClick={() => void pedirEstimacion()}>
            {prevision ? "Hacer otra" : "Hacerla"}
          </Boton>
        )
      }
    >
      <div className={`columna-24 ${estilos.pestana}`}>
        {estimacion && (
          <AntesDeHacerla
            estimacion={estimacion}
            inteligencia={inteligencia}
            sePuede={sePuede}
            alHacerla={hacerla}
            alDejarlo={cerrarEstimacion}
          />
        )}
        {!soloLectura && (sePuede || !estimacion) && (
          <AvisoDeModoDegradado funcion="esto_va_a_caer" refresco={haciendo} />
        )}
        {redaccion && haciendo && <MientrasSeHace parte={redaccion.parte} partes={redaccion.partes} />}
        {redaccion?.fallo && (
          <p role="alert" className={estilos.fallo}>
            {redaccion.fallo.texto}
          </p>
        )}
        {fallo !== null && <NoSeHaLeido fallo={fallo} alReintentar={recargar} />}
        {sola && <EstadoDeLaPrevision sola={sola} prevision={prevision} />}
        {!leida && fallo === null && <Esqueleto alto={200} rotulo="Leyendo la previsión" />}
        {leida && !prevision && !haciendo && (
          <>
            <p>
              Cruza lo que dijo el profesor —clases grabadas, avisos, documentos— con el temario. Cada concepto viene
              con la frase que lo prueba, comprobada palabra por palabra en su fichero, con la fecha del fichero y, si
              es una clase con minutos, el minuto en que se dijo.
            </p>
            <p className={estilos.nota}>
              Todavía no se ha hecho ninguna previsión de esta asignatura. Sale mejor con clases grabadas y avisos del
              profesor apuntados.
            </p>
          </>
        )}
        {prevision && <PrevisionHecha prevision={prevision} soloLectura={soloLectura} />}
        <p className={estilos.letraPequena}>
          No es una promesa: es lo que dicen tus ficheros y los avisos del profesor. Se lee todo el material de la
          asignatura en llamadas de hasta 200.000 caracteres, como mucho ocho, empezando por lo más reciente; si no cabe
          todo, se dice. Un concepto que no sale aquí no quiere decir que no caiga: quiere decir que no hay pruebas en
          lo que se ha leído.
        </p>
      </div>
    </Losa>
  );
}
