/*
 * Tells how the program stands with regard to new versions and lets the user look for one,
 * download it and install it. The state comes from a first read and then from notices sent over
 * the bridge or answers to the user's own actions; both of these land in nuevo, which takes
 * precedence over the read. LaVersion turns modo and seInstalaSola into the actions on offer,
 * while ComoVa puts the same state into words.
 */
import { useCallback, useEffect, useState } from "react";
import type { EstadoDeActualizacion, ResultadoDeActualizar } from "../../../bridge/contrato/actualizaciones.ts";
import { MENSAJES_DE_ACTUALIZACION as FRASES } from "../../../comun/mensajesDeActualizacion.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { BarraDeProgreso, Boton, EstadoDeCarga, Interruptor, Losa, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { Alerta } from "../Alerta.tsx";
import comunes from "../losas.module.css";
import estilos from "./Actualizaciones.module.css";
import { momentoCorto } from "./momentoCorto.ts";

export function Actualizaciones() {
  const carga = usarLectura(useCallback(() => orvela.actualizaciones.estado(), []));
  // Null until a notice or an action brings a state; from then on the first read is no longer
  // shown, even if it ends later.
  const [nuevo, ponerNuevo] = useState<EstadoDeActualizacion | null>(null);
  // What alCambiar returns is handed to React as the effect's cleanup; with braces and no return,
  // nothing would be called on unmount.
  useEffect(() => orvela.actualizaciones.alCambiar(ponerNuevo), []);
  return (
    <Losa
      ancla="ajuste-actualizaciones"
      titulo="Actualizaciones"
      ayuda="Si hay una versión nueva de ORVELA, aquí se ve y aquí se pone. Nunca se descarga nada sin que lo pidas: el instalador pesa más de cien megas."
      pie="Tus datos viven fuera del programa, así que una versión nueva no los toca."
    >
      <EstadoDeCarga carga={carga}>
        {(leido) => <LaVersion estado={nuevo ?? leido} alCambiar={ponerNuevo} />}
      </EstadoDeCarga>
    </Losa>
  );
}

interface Props {
  readonly estado: EstadoDeActualizacion;
  readonly alCambiar: (estado: EstadoDeActualizacion) => void;
}

function LaVersion({ estado, alCambiar }: Props) {
  const { modo, version, notas, seInstalaSola, compruebaSola } = estado;
  const [ocupada, ponerOcupada] = useState(false);
  const [dicho, ponerDicho] = useState("");
  // Only these two modes show the notes and the hint to download by hand. "sin-paquete" also means
  // a newer version is published, but ComoVa explains that one itself.
  const hayVersion = modo === "hay-nueva" || modo === "lista";
  // In these two modes the buttons and the switch are left out altogether, and the sentence from
  // ComoVa says why.
  const sabeBuscar = modo !== "desde-el-codigo" && modo !== "sin-configurar";

  // Shared by searching, downloading and installing: each answers with a full state and a text.
  // The old text is cleared first so that it isn't read as the result of the new action. When
  // pedirConAviso gives nothing back, the state stays as it was and no text appears, but the
  // buttons are freed all the same.
  const hacer = async (accion: () => Promise<ResultadoDeActualizar>) => {
    ponerOcupada(true);
    ponerDicho("");
    const resultado = await pedirConAviso(accion);
    if (resultado) {
      alCambiar(resultado.estado);
      ponerDicho(resultado.texto);
    }
    ponerOcupada(false);
  };
  const ponerCompruebaSola = async (encendida: boolean) => {
    // The switch is drawn from compruebaSola in the state, not from the click, so it moves only
    // once a new state arrives and stays put if the request gives nothing.
    const nuevo = await pedirConAviso(() => orvela.actualizaciones.compruebaSola(encendida));
    if (nuevo) alCambiar(nuevo);
  };
  return (
    <div className="columna-12">
      <p>Tienes la versión {version}.</p>
      <ComoVa {...estado} />
      {hayVersion && notas && <p className={estilos.notas}>{notas}</p>}
      {hayVersion && !seInstalaSola && <p className={comunes.nota}>{FRASES.hayQueBajarlaAMano}</p>}
      {dicho && modo !== "error" && <p role="status">{dicho}</p>}
      {sabeBuscar && (
        <>
          <div className="fila">
            <Boton
              tamano="sm"
              icono="buscar"
              cargando={modo === "comprobando"}
              disabled={ocupada || modo === "descargando"}
              onClick={() => void hacer(orvela.actualizaciones.comprobar)}
            >
              Buscar ahora
            </Boton>
            {modo === "hay-nueva" && seInstalaSola && (
              <Boton
                tamano="sm"
                icono="abajo"
                cargando={ocupada}
                onClick={() => void hacer(orvela.actualizaciones.descargar)}
              >
                Descargarla
              </Boton>
            )}
            {modo === "lista" && seInstalaSola && (
              <>
                <Boton
                  tamano="sm"
                  icono="comprobado"
                  disabled={ocupada}
                  onClick={() => void hacer(orvela.actualizaciones.instalar)}
                >
                  Cerrar e instalar
                </Boton>
                <p className={comunes.nota}>ORVELA se cierra y vuelve a abrirse sola al terminar.</p>
              </>
            )}
            {(modo === "hay-nueva" || modo === "sin-paquete") && !seInstalaSola && (
              <Boton tamano="sm" icono="nube" onClick={() => void pedirConAviso(orvela.actualizaciones.abrirLaPagina)}>
                Abrir la página de descarga
              </Boton>
            )}
          </div>
          <Interruptor
            etiqueta="Mirar sola si hay una versión nueva"
            pie="Una vez al día como mucho, al abrir, y sin interrumpirte. Apagado, no se conecta con nadie: sólo se mira cuando pulsas el botón."
            encendido={compruebaSola}
            alCambiar={(encendida) => void ponerCompruebaSola(encendida)}
          />
        </>
      )}
    </div>
  );
}

function ComoVa({
  modo,
  versionNueva,
  comprobadoEn,
  megasHechos,
  megasTotal,
  porcentaje,
  error,
}: EstadoDeActualizacion) {
  switch (modo) {
    case "desde-el-codigo":
      return <p>{FRASES.desdeElCodigo}</p>;
    case "sin-configurar":
      return <p>{FRASES.sinConfigurar}</p>;
    case "apagado":
      return <p>{FRASES.apagado}</p>;
    case "al-dia":
      return (
        <p>
          No hay ninguna más nueva.{" "}
          {comprobadoEn ? `Mirado el ${momentoCorto(comprobadoEn)}.` : "Todavía no se ha mirado."}
        </p>
      );
    case "comprobando":
      return <p role="status">Mirando si hay alguna más nueva…</p>;
    case "sin-paquete":
      return (
        <p>
          Está publicada la {versionNueva}, más nueva que la tuya. {FRASES.sinPaquete}
        </p>
      );
    // A megasTotal of 0 drops the size, so no version is announced as weighing 0 MB.
    case "hay-nueva":
      return (
        <p>
          Hay una versión nueva: la {versionNueva}.{megasTotal > 0 && ` Pesa unos ${megasTotal} MB.`}
        </p>
      );
    case "lista":
      return <p>La {versionNueva} está descargada y lista.</p>;
    // With porcentaje 40, megasHechos 48 and megasTotal 120 the figure reads «40 % · 48 de 120
    // MB»; with megasTotal 0, just «40 %».
    case "descargando":
      return (
        <BarraDeProgreso
          etiqueta={`Descargando la ${versionNueva}`}
          valor={porcentaje}
          total={100}
          cifra={`${porcentaje} %${megasTotal > 0 ? ` · ${megasHechos} de ${megasTotal} MB` : ""}`}
        />
      );
    case "error":
      return error ? <Alerta>{error}</Alerta> : null;
    // Makes the type check fail if a new modo is added to the contract without a case above.
    default:
      return modo satisfies never;
  }
}
