import { useCallback } from "react";
import type { EstadoDePlaud } from "../../../../bridge/contrato/plaud.ts";
import { Boton, Esqueleto, Losa, usarLectura } from "../../../kit/index.ts";
import { NoSeHaLeido } from "../../../piezas/index.ts";
import { orvela } from "../../../puente.ts";
import { Alerta } from "../../Alerta.tsx";
import comunes from "../../losas.module.css";
import { AvisoDeConexion } from "../AvisoDeConexion.tsx";
import estilosDeConexion from "../Conexiones.module.css";
import { usarFocoAlCambiar } from "../usarFocoAlCambiar.ts";
import { usarAccion } from "../usarAccion.ts";
import { usarAvisoDeConexion } from "../usarAvisoDeConexion.ts";
import { BuscarClases } from "./BuscarClases.tsx";
import { contarElUltimoFallo } from "./frasesDePlaud.ts";
import { PasoDeConexion } from "./PasoDeConexion.tsx";

/** Cada lectura arranca el programa de Plaud, que puede tardar minutos en contestar: no se repite sola. */
export function PlaudEnAjustes() {
  const { datos: estado, fallo, recargar, releer } = usarLectura(useCallback(() => orvela.plaud.estado(), []));
  return (
    <Losa
      ancla="ajuste-plaud"
      titulo="Tu Plaud"
      ayudaDe="plaud"
      pie="Las clases que grabes aparecen aquí solas, con su transcripción, y pasan por lo mismo que cualquier otro material."
    >
      <div className="columna-24">
        {fallo !== null && <NoSeHaLeido fallo={`No se ha podido leer el estado: ${fallo}`} alReintentar={recargar} />}
        {estado === null && fallo === null && <Esqueleto alto={120} />}
        {estado && <Plaud estado={estado} releer={releer} />}
      </div>
    </Losa>
  );
}

interface Props {
  readonly estado: EstadoDePlaud;
  readonly releer: () => Promise<void>;
}

async function instalar(): Promise<string> {
  const { instalada } = await orvela.plaud.instalar();
  if (instalada) return "El programa de Plaud ya está instalado.";
  throw new Error("Se ha instalado, pero ORVELA aún no lo encuentra. Ciérrala, vuelve a abrirla y mira aquí otra vez.");
}

async function entrar(): Promise<string> {
  const { sesion } = await orvela.plaud.entrar();
  if (sesion) return "Ya has entrado en Plaud.";
  throw new Error("Plaud dice que no has llegado a entrar. Vuelve a intentarlo.");
}

function Plaud({ estado, releer }: Props) {
  const { instalada, sesion, motivo, ultimoFallo } = estado;
  const aviso = usarAvisoDeConexion("plaud");
  const { haciendo, fallo, hacer } = usarAccion<"instalar" | "entrar" | "sondear">(releer);
  const sitio = usarFocoAlCambiar(`${instalada} ${sesion}`, "button");
  return (
    <>
      {aviso && <AvisoDeConexion aviso={aviso} />}
      <p className={comunes.nota}>
        ORVELA habla con Plaud a través del programa de Plaud, que guarda tus credenciales en este ordenador:{" "}
        <strong>ORVELA nunca ve tu contraseña</strong>. Lo que sale es la petición de tus grabaciones; lo que entra es
        su transcripción.
      </p>
      <div ref={sitio} className="columna-24">
        <ul className="columna-16">
          <PasoDeConexion
            hecho={instalada}
            titulo="El programa de Plaud"
            detalle={
              instalada
                ? "Instalado."
                : "Hace falta instalarlo una vez: se baja de internet, sin mandar nada tuyo. Tarda un par de minutos."
            }
          >
            {!instalada && (
              <Boton variante="primario" cargando={haciendo === "instalar"} onClick={() => hacer("instalar", instalar)}>
                Instalar
              </Boton>
            )}
          </PasoDeConexion>
          <PasoDeConexion hecho={sesion} titulo="Tu cuenta de Plaud" detalle={contarLaCuenta(estado, fallo)}>
            {instalada && !sesion && (
              <Boton variante="primario" cargando={haciendo === "entrar"} onClick={() => hacer("entrar", entrar)}>
                Entrar en Plaud
              </Boton>
            )}
          </PasoDeConexion>
        </ul>
        {/* Sin conexión no se sabe si sigue abierta: quitar el botón que se acaba de pulsar no dejaría repetirlo. */}
        {(sesion || motivo !== "") && (
          <BuscarClases
            estado={estado}
            releer={releer}
            buscando={haciendo === "sondear"}
            alBuscar={(sondear) => hacer("sondear", sondear)}
          />
        )}
      </div>
      {ultimoFallo && ultimoFallo !== aviso?.motivo && ultimoFallo !== fallo && (
        <p className={estilosDeConexion.ojo}>{contarElUltimoFallo(estado)}</p>
      )}
      {fallo !== null && fallo !== aviso?.motivo && <Alerta>{fallo}</Alerta>}
      <p className={comunes.nota}>
        Las grabaciones de clase son para estudiar tú. ORVELA no tiene ninguna forma de compartirlas, y no la va a
        tener. Si un profesor pide no ser grabado, se respeta.
      </p>
    </>
  );
}

function contarLaCuenta({ instalada, sesion, motivo }: EstadoDePlaud, yaDicho: string | null): string {
  if (sesion) return "Sesión abierta.";
  if (!instalada) return "Primero hay que instalar el programa.";
  if (motivo !== "" && motivo === yaDicho) return "No se ha podido comprobar si sigue abierta.";
  return motivo || "Se abre tu navegador para entrar. ORVELA no ve lo que escribes ahí.";
}
