import { useState } from "react";
import type { FicheroMirado } from "../../../bridge/contrato/oposiciones.ts";
import { fechaEnGuiones } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDeAvisos, AlmacenDeOposiciones, pedirConAviso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { Alerta } from "../Alerta.tsx";
import comunes from "../losas.module.css";
import { describirOposicionInstalada, lineaDelPaquete } from "./frasesDeOposiciones.ts";
import { VerDetalles } from "./VerDetalles.tsx";

interface Props {
  /** Aún no hay ninguna instalada. */
  readonly esLaPrimera: boolean;
}

/** Se elige un fichero, se ve qué trae, y sólo entonces se añade. */
export function ElegirOposicion({ esLaPrimera }: Props) {
  const [mirado, ponerMirado] = useState<FicheroMirado | null>(null);
  const [trabajando, ponerTrabajando] = useState(false);
  const laTuya = AlmacenDeOposiciones(({ estado }) =>
    estado?.oposiciones.find(({ clave }) => clave === mirado?.trae?.clave),
  )?.trae?.actualizado;
  const mientras = async (hacer: () => Promise<void>) => {
    ponerTrabajando(true);
    await hacer();
    ponerTrabajando(false);
  };

  const elegir = () =>
    void mientras(async () => {
      const elegido = await pedirConAviso(() => orvela.oposiciones.elegir());
      if (elegido) ponerMirado(elegido);
    });
  const anadir = ({ id, trae, yaInstalada }: FicheroMirado) =>
    void mientras(async () => {
      const puesta = await AlmacenDeOposiciones.getState().instalar(id);
      if (puesta && trae) AlmacenDeAvisos.getState().mostrar(describirOposicionInstalada(trae, yaInstalada));
      ponerMirado(null); // cada fichero que se mira sirve una vez, haya salido bien o no
    });

  if (!mirado) {
    return (
      <div>
        <Boton icono="mas" variante={esLaPrimera ? "primario" : "fantasma"} cargando={trabajando} onClick={elegir}>
          {esLaPrimera ? "Añadir una oposición" : "Añadir otra oposición"}
        </Boton>
      </div>
    );
  }
  const { trae, aviso, detalles, yaInstalada } = mirado;
  const esAnterior = trae !== null && laTuya !== undefined && trae.actualizado < laTuya;
  return (
    <section aria-label="El fichero elegido" className={comunes.caja}>
      {trae ? (
        <>
          <h3 className={comunes.titulo}>{trae.nombre.es}</h3>
          <p>{lineaDelPaquete(trae)}</p>
          <p>
            Convocatoria {trae.convocatoria} · al día del {fechaEnGuiones(trae.actualizado)}
          </p>
          {yaInstalada && (
            <p>
              {esAnterior
                ? `Ya la tienes, y más nueva: al día del ${fechaEnGuiones(laTuya)}. Con este fichero volverías a la de antes.`
                : "Ya la tienes. Se pondrá al día con este fichero, y tus tarjetas y tus tests seguirán ahí."}
            </p>
          )}
        </>
      ) : (
        <>
          <Alerta>{aviso}</Alerta>
          <VerDetalles detalles={detalles} />
        </>
      )}
      <div className="fila">
        {trae ? (
          <Boton variante="primario" cargando={trabajando} onClick={() => anadir(mirado)}>
            {esAnterior ? "Volver a la de antes" : yaInstalada ? "Ponerla al día" : "Añadir"}
          </Boton>
        ) : (
          <Boton cargando={trabajando} onClick={elegir}>
            Elegir otro fichero
          </Boton>
        )}
        <Boton variante="fantasma" disabled={trabajando} onClick={() => ponerMirado(null)}>
          Cancelar
        </Boton>
      </div>
    </section>
  );
}
