import type { CuentaAtras } from "../../../bridge/contrato/estudios.ts";
import { formatearFechaCorta } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDelCurso, AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { BarraDeProgreso, Boton, EstadoDeCarga, Losa, usarCarga } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { decirDias, describirRitmo } from "./cuentaAtras.ts";
import estilos from "./losas.module.css";

const traerCuentaAtras = async () => ({ cuenta: await orvela.cuentaAtras() });

/** Cuánto falta para el día que importa en el curso. Si no tiene ninguno, no sale. */
export function LosaCuentaAtras() {
  const carga = usarCarga(traerCuentaAtras);
  const curso = AlmacenDelCurso(({ activo }) => activo);
  // Que hay fecha se sabe desde el principio: si la losa esperase a la cuenta, al llegar movería las demás.
  const hayFecha = carga.datos !== null ? carga.datos.cuenta !== null : Boolean(curso?.meta_en);
  if (!hayFecha) return null;
  return (
    <Losa
      nivel={3}
      titulo={curso?.meta_nombre || "Tu meta"}
      ayudaDe="la-fecha-que-importa"
      pie={formatearFechaCorta(curso?.meta_en)}
      accion={
        <Boton variante="fantasma" tamano="sm" onClick={() => AlmacenDeNavegacion.getState().ir("estudios")}>
          Cambiar la fecha
        </Boton>
      }
    >
      <EstadoDeCarga carga={carga} alto={145}>
        {({ cuenta: leida }) => leida && <LoQueFalta cuenta={leida} />}
      </EstadoDeCarga>
    </Losa>
  );
}

function LoQueFalta({ cuenta }: { readonly cuenta: CuentaAtras }) {
  const ritmo = describirRitmo(cuenta);
  return (
    <div className="columna-16">
      <p className={estilos.dias}>
        <span className="cifra">{Math.abs(cuenta.dias)}</span> {decirDias(cuenta.dias)}
      </p>
      {cuenta.temas > 0 && <BarraDeProgreso etiqueta="Temario dado" valor={cuenta.temasDados} total={cuenta.temas} />}
      {ritmo && <p className={estilos.nota}>{ritmo}</p>}
    </div>
  );
}
