import { useCallback, useEffect, useState } from "react";
import type { EstadoDeGoogle } from "../../../../bridge/contrato/google.ts";
import { Esqueleto, Losa, usarLectura } from "../../../kit/index.ts";
import { NoSeHaLeido } from "../../../piezas/index.ts";
import { orvela } from "../../../puente.ts";
import { Alerta } from "../../Alerta.tsx";
import comunes from "../../losas.module.css";
import { AvisoDeConexion } from "../AvisoDeConexion.tsx";
import { usarAccion } from "../usarAccion.ts";
import { usarAvisoDeConexion } from "../usarAvisoDeConexion.ts";
import { CalendarioDeGoogle } from "./CalendarioDeGoogle.tsx";
import { ClienteDeGoogle } from "./ClienteDeGoogle.tsx";
import { CopiaEnDrive } from "./CopiaEnDrive.tsx";
import { CuentaDeGoogle } from "./CuentaDeGoogle.tsx";
import type { AccionDeGoogle } from "./accionesDeGoogle.ts";
import { usarFocoAlCambiar } from "../usarFocoAlCambiar.ts";

const CADA_CUANTO_SE_MIRA = 2000;

export function GoogleEnAjustes() {
  const { datos: estado, fallo, recargar, releer } = usarLectura(useCallback(() => orvela.google.estado(), []));
  const enMarcha = estado !== null && (estado.sincronizando || estado.copiando);
  useEffect(() => {
    if (!enMarcha) return;
    const reloj = setInterval(recargar, CADA_CUANTO_SE_MIRA);
    return () => clearInterval(reloj);
  }, [enMarcha, recargar]);
  return (
    <Losa
      ancla="ajuste-google"
      titulo="Google"
      ayudaDe="google"
      pie="Tu calendario en los dos sentidos, y la copia de seguridad que evita perderlo todo."
    >
      <div className="columna-24">
        {fallo !== null && <NoSeHaLeido fallo={`No se ha podido leer el estado: ${fallo}`} alReintentar={recargar} />}
        {estado === null && fallo === null && <Esqueleto alto={140} />}
        {estado && <Google estado={estado} releer={releer} />}
      </div>
    </Losa>
  );
}

interface Props {
  readonly estado: EstadoDeGoogle;
  readonly releer: () => Promise<void>;
}

function Google({ estado, releer }: Props) {
  const { configurada, conectada } = estado;
  const aviso = usarAvisoDeConexion("google");
  const { fallo, ...acciones } = usarAccion<AccionDeGoogle>(releer);
  const yaDicho = [fallo, aviso?.motivo];
  const [cambiandoElCliente, cambiarElCliente] = useState(false);
  const forma = !configurada || cambiandoElCliente ? "cliente" : conectada ? "conectada" : "sin conectar";
  const sitio = usarFocoAlCambiar(forma);

  const alGuardar = async () => {
    await releer();
    cambiarElCliente(false);
  };
  return (
    <>
      <QueSale />
      {aviso && <AvisoDeConexion aviso={aviso} />}
      {fallo !== null && fallo !== aviso?.motivo && <Alerta>{fallo}</Alerta>}
      <div
        ref={sitio}
        tabIndex={-1}
        data-foco-tecnico
        role="group"
        aria-label="Tu cuenta de Google"
        className="columna-24"
      >
        {forma === "cliente" ? (
          <ClienteDeGoogle alGuardar={alGuardar} alDejarlo={configurada ? () => cambiarElCliente(false) : null} />
        ) : (
          <CuentaDeGoogle
            {...acciones}
            estado={estado}
            sinPermiso={aviso !== null}
            alCambiarElCliente={() => cambiarElCliente(true)}
          />
        )}
        {forma === "conectada" && (
          <>
            <CalendarioDeGoogle {...acciones} estado={estado} yaDicho={yaDicho} releer={releer} />
            <CopiaEnDrive {...acciones} estado={estado} yaDicho={yaDicho} releer={releer} />
          </>
        )}
      </div>
    </>
  );
}

const QueSale = () => (
  <div className={comunes.caja}>
    <p>
      <strong>Qué sale de este ordenador.</strong> Lo que apuntes en el Calendario (exámenes, entregas, ratos de
      estudio) sube a tu Google Calendar, y lo que tengas allí baja. La copia de seguridad manda a una carpeta «ORVELA»
      de tu Drive la base de datos, con el material, los apuntes y los exámenes, y también tus ficheros, con las clases
      grabadas, si no los dejas fuera. <strong>No manda el Diario</strong>, que se quita de la copia antes de subirla.
    </p>
    <p>
      <strong>De tu Drive sólo baja lo que subió ORVELA.</strong> Lo demás no lo ve: es el único permiso de Drive que
      pide. Para meter en la Biblioteca un documento de Drive, descárgalo y arrástralo a la ventana.
    </p>
  </div>
);
