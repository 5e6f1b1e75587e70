import type { EstadoAutomatico } from "../../../bridge/contrato/ia.ts";
import { Boton, TituloConAyuda } from "../../kit/index.ts";
import comunes from "../losas.module.css";
import estilos from "./LoAutomatico.module.css";
import { contarLaNoche } from "./frasesDeLoAutomatico.ts";
import type { CambiarLoAutomatico } from "./usarInteligencia.ts";

interface Props extends Pick<EstadoAutomatico, "noche" | "plan"> {
  readonly cambiar: CambiarLoAutomatico;
}

export function TrabajoDeNoche({ noche, plan, cambiar }: Props) {
  return (
    <div className={comunes.caja}>
      <TituloConAyuda nivel={3} de="automatico-noche" className={estilos.titulo}>
        El trabajo de noche
      </TituloConAyuda>
      <p>
        Una vez al día, desde las tres de la madrugada y cuando el ordenador lleva diez minutos sin usarse, hace la
        copia de seguridad de la semana en este ordenador y retoma lo que se quedó a medias, con el mismo tope de cada
        día. No despierta el ordenador: si dormía, o ORVELA estaba cerrada, lo hace al volver, una sola vez. Con «No»
        aquí arriba sigue haciendo la copia, pero no llama a la inteligencia. Si lo apagas, tampoco hay copia de la
        semana.
      </p>
      <Boton
        activo={noche}
        className={estilos.boton}
        aria-label={`El trabajo de noche: ${noche ? "encendido" : "apagado"}`}
        onClick={() => void cambiar({ noche: !noche })}
      >
        {noche ? "Encendido" : "Apagado"}
      </Boton>
      {noche && <EstaNoche plan={plan} cambiar={cambiar} />}
    </div>
  );
}

function EstaNoche({ plan, cambiar }: Pick<Props, "plan" | "cambiar">) {
  const { sinNada, lineas, detras } = contarLaNoche(plan);
  return (
    <div className={comunes.grupo}>
      <h4 id="tit-esta-noche" className={comunes.titulo}>
        Lo que va a hacer esta noche
      </h4>
      {sinNada && <p>{sinNada}</p>}
      {lineas.length > 0 && (
        <ul aria-labelledby="tit-esta-noche" className={estilos.plan}>
          {lineas.map(({ que, coste }, i) => (
            <li key={i}>
              <span>{que}</span>
              <span className={estilos.coste}>{coste}</span>
            </li>
          ))}
        </ul>
      )}
      {detras.map((frase) => (
        <p key={frase} className={comunes.nota}>
          {frase}
        </p>
      ))}
      <Boton tamano="sm" className={estilos.boton} onClick={() => void cambiar({ estaNocheNo: !plan.saltada })}>
        {plan.saltada ? "Que sí la haga" : "Esta noche no"}
      </Boton>
    </div>
  );
}
