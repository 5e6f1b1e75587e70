import type { CuentaAtras } from "../../../bridge/contrato/estudios.ts";
import { formatearFechaCorta } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { BarraDeProgreso, Boton, EstadoDeCarga, Losa, usarCarga } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { decirDias, describirRitmo } from "./cuentaAtras.ts";
import estilos from "./losas.module.css";

const traerCuentaAtras = async () => ({ cuenta: await orvela.cuentaAtras() });

/** Cuánto falta para el día que importa en el curso. Si no tiene ninguno, no sale. */
export function LosaCuentaAtras() {
  const carga = usarCarga(traerCuentaAtras);
  const cuenta = carga.datos?.cuenta;
  if (carga.fallo === null && !cuenta) return null;
  return (
    <Losa
      nivel={3}
      titulo={cuenta?.nombre ?? "La cuenta atrás"}
      ayudaDe="la-fecha-que-importa"
      pie={cuenta && formatearFechaCorta(cuenta.fecha)}
      accion={
        <Boton variante="fantasma" tamano="sm" onClick={() => AlmacenDeNavegacion.getState().ir("estudios")}>
          Cambiar la fecha
        </Boton>
      }
    >
      <EstadoDeCarga carga={carga}>{({ cuenta: leida }) => leida && <LoQueFalta cuenta={leida} />}</EstadoDeCarga>
    </Losa>
  );
}

function LoQueFalta({ cuenta }: { readonly cuenta: CuentaAtras }) {
  const ritmo = describirRitmo(cuenta);
  return (
    <div className={estilos.cuerpo}>
      <p className={estilos.dias}>
        <span className="cifra">{Math.abs(cuenta.dias)}</span> {decirDias(cuenta.dias)}
      </p>
      {cuenta.temas > 0 && <BarraDeProgreso etiqueta="Temario dado" valor={cuenta.temasDados} total={cuenta.temas} />}
      {ritmo && <p className={estilos.nota}>{ritmo}</p>}
    </div>
  );
}
