import { useEffect } from "react";
import { formatearMinutos } from "../../../../comun/tiempo/duraciones.ts";
import { AlmacenDeHoy, AlmacenDelCurso, AlmacenDeNavegacion } from "../../../almacenes/index.ts";
import { Boton, Esqueleto, Fallo, Losa, usarCarga } from "../../../kit/index.ts";
import { AvisoDeModoDegradado } from "../../../piezas/index.ts";
import { FaltaLaInteligencia, usarInteligencia } from "../../../piezas/redaccion/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../losas.module.css";
import { avisarSiNoCabe, decirLosHuecos } from "./huecosDeHoy.ts";
import estilos from "./LosaQueHagoHoy.module.css";
import { PlanDelDia } from "./PlanDelDia.tsx";
import {
  AlmacenDelPlan,
  claveDelPlan,
  decirCuantoTengo,
  MINUTOS_POSIBLES,
  pedirElPlan,
  SIN_PLAN,
} from "./planDelDia.ts";
import { PrecioDelPlan } from "./PrecioDelPlan.tsx";

const PARA_EL_PLAN = ["plan_de_estudio"] as const;

const traerHuecos = (_curso: number | null, dia: string) => orvela.eventos.huecos(dia);

/** Reparte el rato que se tiene hoy. No sale solo: hay que pedirlo. */
export function LosaQueHagoHoy() {
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);
  const dia = AlmacenDeHoy(({ hoy }) => hoy);
  const clave = claveDelPlan(curso, dia);
  const { minutos, plan, pidiendo, fallo } = AlmacenDelPlan((planes) => planes[clave]) ?? SIN_PLAN;
  const inteligencia = usarInteligencia(PARA_EL_PLAN);
  const { datos: huecos, recargar } = usarCarga(traerHuecos);
  const noCabe = huecos && avisarSiNoCabe(minutos, huecos);

  // Si no, a media tarde seguiría hablando de los huecos de esta mañana.
  useEffect(() => {
    window.addEventListener("focus", recargar);
    return () => window.removeEventListener("focus", recargar);
  }, [recargar]);

  const pedir = () => {
    recargar();
    void pedirElPlan(clave);
  };
  return (
    <Losa
      nivel={3}
      titulo="Qué hago hoy"
      pie="Dime cuánto rato tienes y te propongo un orden, con el motivo de cada cosa."
      ayuda="Dices cuánto rato tienes y te propone qué hacer y en qué orden, con el motivo de cada cosa y lo que cuesta montarlo. No sale solo: hay que pedirlo."
      className={comunes.entera}
    >
      <div className="columna-16">
        <div className={estilos.mandos}>
          <span aria-hidden="true">Tengo</span>
          <div role="group" aria-label="Cuánto rato tienes" className={`fila ${estilos.ratos}`}>
            {MINUTOS_POSIBLES.map((posibles) => (
              <Boton
                key={posibles}
                tamano="sm"
                activo={posibles === minutos}
                onClick={() => decirCuantoTengo(clave, posibles)}
              >
                {formatearMinutos(posibles)}
              </Boton>
            ))}
          </div>
          {inteligencia.estado === "lista" && (
            <Boton cargando={pidiendo} onClick={pedir}>
              Proponme el día
            </Boton>
          )}
        </div>
        {huecos && <p className={comunes.nota}>{decirLosHuecos(huecos)}</p>}
        {noCabe && <p className={estilos.noCabe}>{noCabe}</p>}
        {inteligencia.estado === "lista" ? <PrecioDelPlan /> : <SinInteligencia inteligencia={inteligencia} />}
        {/* El plan que ha hecho el modelo barato ya lo dice él. */}
        {inteligencia.estado === "lista" && (pidiendo || !plan?.degradado) && (
          <AvisoDeModoDegradado funcion="plan_de_estudio" refresco={pidiendo} />
        )}
        <Fallo porque={fallo} />
        {pidiendo ? <Pensando /> : plan && <PlanDelDia plan={plan} />}
      </div>
    </Losa>
  );
}

/** Sin ella queda el plan de la semana, que se hace con reglas. */
function SinInteligencia({ inteligencia }: Pick<Parameters<typeof FaltaLaInteligencia>[0], "inteligencia">) {
  if (inteligencia.estado === "sin-saber") return null;
  return (
    <>
      <FaltaLaInteligencia inteligencia={inteligencia} para="montarte el día" />
      <p className={comunes.nota}>
        Sin inteligencia también hay plan: el Calendario reparte tus tareas y tus exámenes por los huecos de la semana,
        con reglas fijas y sin coste.
      </p>
      <div>
        <Boton
          variante="fantasma"
          tamano="sm"
          icono="calendario"
          aRas="principio"
          onClick={() => AlmacenDeNavegacion.getState().ir("calendario", "semana")}
        >
          Ir al Calendario
        </Boton>
      </div>
    </>
  );
}

const Pensando = () => (
  <>
    <p role="status" className={comunes.nota}>
      Mirando lo que vence, lo que se acerca y por dónde vas peor.
    </p>
    <Esqueleto alto={120} radio={14} />
  </>
);
