import type { EstadoDeGoogle } from "../../../../bridge/contrato/google.ts";
import { hacerConAviso } from "../../../almacenes/index.ts";
import { Boton } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../../losas.module.css";
import { haceCuanto } from "../haceCuanto.ts";
import { contarLaSincronizacion } from "./frasesDeGoogle.ts";
import estilos from "../Conexiones.module.css";
import type { AccionesDeGoogle } from "./accionesDeGoogle.ts";

interface Props extends Pick<AccionesDeGoogle, "haciendo" | "hacer"> {
  readonly estado: EstadoDeGoogle;
  /** Lo que ya se lee más arriba. */
  readonly yaDicho: readonly unknown[];
  readonly releer: () => Promise<void>;
}

const sincronizar = async () => contarLaSincronizacion(await orvela.google.sincronizar());

export function CalendarioDeGoogle({ estado, yaDicho, releer, haciendo, hacer }: Props) {
  const { calendarioAutomatico, sincronizando, ultima, ultimoFallo } = estado;
  const alternar = async () => {
    await hacerConAviso(() => orvela.google.calendarioAutomatico(!calendarioAutomatico));
    await releer();
  };
  return (
    <section className={comunes.caja} aria-labelledby="calendario-de-google">
      <div className={estilos.sitio}>
        <div>
          <h3 id="calendario-de-google" className={comunes.titulo}>
            Calendario
          </h3>
          <p role="status">
            {sincronizando
              ? "Trayendo y subiendo lo que ha cambiado."
              : `Última sincronización: ${haceCuanto(ultima)}.`}
          </p>
        </div>
        <div className="fila">
          <Boton
            cargando={sincronizando || haciendo === "sincronizar"}
            onClick={() => hacer("sincronizar", sincronizar)}
          >
            Sincronizar ahora
          </Boton>
          <Boton activo={calendarioAutomatico} onClick={() => void alternar()}>
            {calendarioAutomatico ? "Sincroniza sola cada diez minutos" : "Que sincronice sola"}
          </Boton>
        </div>
      </div>
      {ultimoFallo && !yaDicho.includes(ultimoFallo) && (
        <p role="alert" className={estilos.ojo}>
          La última sincronización: {ultimoFallo}
        </p>
      )}
      <p>
        Lo que apuntes aquí sube, y lo que apuntes en el móvil baja. Si los dos lados cambian el mismo evento, ORVELA no
        elige: te lo dice.
      </p>
    </section>
  );
}
