import { useState } from "react";
import type { EstadoDePlaud } from "../../../../bridge/contrato/plaud.ts";
import { hacerConAviso } from "../../../almacenes/index.ts";
import { Boton } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../../losas.module.css";
import estilos from "../Conexiones.module.css";
import { NumeroQueSeGuarda } from "../../NumeroQueSeGuarda.tsx";
import { contarCadaCuanto, contarElSondeo } from "./frasesDePlaud.ts";

interface Props {
  readonly estado: EstadoDePlaud;
  readonly releer: () => Promise<void>;
  readonly buscando: boolean;
  readonly alBuscar: (sondear: () => Promise<string>) => void;
}

const sondear = async () => contarElSondeo(await orvela.plaud.sondear());

/** Buscar ahora, o cada pocos minutos. */
export function BuscarClases({ estado: leido, releer, buscando, alBuscar }: Props) {
  // Volver a leer el estado tarda: mientras, se enseña lo que se acaba de guardar.
  const [recienPuesto, ponerRecienPuesto] = useState<Partial<EstadoDePlaud> | null>(null);
  const estado = { ...leido, ...recienPuesto };
  const { activo, minutos } = estado;

  const cambiar = async (cambios: Partial<EstadoDePlaud>, guardar: () => Promise<void>, exito?: string) => {
    const puesto = { ...recienPuesto, ...cambios };
    if (await hacerConAviso(guardar, exito)) ponerRecienPuesto(puesto);
    await releer();
    ponerRecienPuesto((ahora) => (ahora === puesto ? null : ahora));
  };
  return (
    <>
      <div className={`${estilos.sitio} ${estilos.raya}`}>
        <div>
          <p>
            <strong>{activo ? "Buscando clases nuevas" : "No está buscando nada"}</strong>
          </p>
          <p className={comunes.nota}>{contarCadaCuanto(estado)}</p>
        </div>
        <div className="fila">
          <Boton cargando={buscando} onClick={() => alBuscar(sondear)}>
            Buscar ahora
          </Boton>
          <Boton activo={activo} onClick={() => void cambiar({ activo: !activo }, () => orvela.plaud.activar(!activo))}>
            {activo ? "Está buscando" : "Que busque sola"}
          </Boton>
        </div>
      </div>
      {activo && (
        <NumeroQueSeGuarda
          etiqueta="Cada cuántos minutos mira"
          ayuda="Entre 1 y 120. Diez está bien: menos no trae las clases antes, porque Plaud tarda un rato en tenerlas listas."
          guardado={String(minutos)}
          revisar={(nuevos = 0) =>
            nuevos >= 1 && nuevos <= 120 ? null : "Los minutos tienen que estar entre 1 y 120."
          }
          guardar={async (nuevos) => {
            if (nuevos === minutos) return;
            await cambiar({ minutos: nuevos }, () => orvela.plaud.minutos(nuevos), "Guardado.");
          }}
        />
      )}
    </>
  );
}
