import { useState } from "react";
import type { EstadoDeLaDescarga, EstadoDeVoz } from "../../../bridge/contrato/voz.ts";
import type { ClaveDeModelo } from "../../../comun/sonido/descargasDeVoz.ts";
import { formatearPeso } from "../../../comun/texto/numeros.ts";
import { BarraDeProgreso, Boton, Insignia } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { Alerta } from "../Alerta.tsx";
import comunes from "../losas.module.css";
import { HacerloAMano } from "./HacerloAMano.tsx";
import { planDeLaInstalacion } from "./planDeLaInstalacion.ts";
import { usarInstalacion } from "./usarInstalacion.ts";
import estilos from "./Voz.module.css";

interface Props {
  readonly estado: EstadoDeVoz;
  readonly alCambiar: () => void;
}

/** Bajar el programa y el modelo de transcripción, y probar que se entienden. */
export function InstalarLaVoz({ estado, alCambiar }: Props) {
  const { listo, modelos, instalacion } = estado;
  const [elegido, elegir] = useState<ClaveDeModelo>("small");
  const [sustituir, ponerSustituir] = useState(false);
  const { progreso, error, instalar, probar } = usarInstalacion(instalacion.enMarcha, alCambiar);
  const plan = planDeLaInstalacion(estado, progreso?.fase ?? null, sustituir);
  const empezar = () => void instalar({ programa: plan.pideElPrograma, modelo: elegido });

  return (
    <div className={comunes.grupo}>
      <h3 className={comunes.titulo}>Instalarlo desde aquí</h3>
      <fieldset className={estilos.modelos} disabled={plan.verProgreso}>
        <legend className="solo-lector">Qué modelo bajar</legend>
        {modelos.map(({ clave, titulo, bytes, pie }) => (
          <label key={clave} className={estilos.modelo}>
            <input type="radio" name="modelo-de-voz" checked={clave === elegido} onChange={() => elegir(clave)} />
            <span>
              <strong>{titulo}</strong> <span className="cifra">{formatearPeso(bytes)}</span>{" "}
              {instalacion.modelosBajados.includes(clave) && <Insignia tono="acento">Bajado</Insignia>}
              <span className={estilos.pie}>{pie}</span>
            </span>
          </label>
        ))}
      </fieldset>
      {instalacion.programa === "homebrew" && (
        <ConHomebrew
          estado={estado}
          ocupado={plan.verProgreso}
          alUsar={() => void probar(orvela.voz.usarElDeHomebrew)}
          alBuscar={alCambiar}
        />
      )}
      {instalacion.programa === "a-mano" && (
        <p>
          En Linux el programa se consigue aparte, de tu sistema o de quien lo publica: los pasos están en «Hacerlo a
          mano». El modelo sí se baja desde aquí.
        </p>
      )}
      {plan.ofreceSustituir && (
        <label className={estilos.modelo}>
          <input
            type="checkbox"
            checked={sustituir}
            disabled={plan.verProgreso}
            onChange={(suceso) => ponerSustituir(suceso.currentTarget.checked)}
          />
          <span>
            Bajar también el programa
            <span className={estilos.pie}>
              Ya tienes uno puesto. Sin marcar, se baja sólo el modelo y se prueba con el tuyo. Marcado, se baja la
              versión {instalacion.version}, que sustituye al tuyo sólo si la prueba sale bien.
            </span>
          </span>
        </label>
      )}
      <div className="fila">
        <Boton variante="primario" disabled={plan.verProgreso} onClick={empezar}>
          {plan.boton}
        </Boton>
        {listo && (
          <Boton disabled={plan.verProgreso} onClick={() => void probar(orvela.voz.probar)}>
            Probar
          </Boton>
        )}
      </div>
      <p className={comunes.nota}>
        Antes de bajar nada, una ventana del sistema dice qué se baja, de dónde y cuánto pesa, y espera a que digas que
        sí. Al final se graba y se transcribe una frase, y sólo si la entiende queda puesto.
      </p>
      {error && <Alerta>{error}</Alerta>}
      {progreso && plan.verProgreso && <EnMarcha progreso={progreso} conCancelar={plan.verCancelar} />}
      {progreso && !plan.verProgreso && progreso.fase !== "nada" && <Final progreso={progreso} alRepetir={empezar} />}
      <HacerloAMano programa={instalacion.programa} />
    </div>
  );
}

interface PropsDeHomebrew {
  readonly estado: EstadoDeVoz;
  readonly ocupado: boolean;
  readonly alUsar: () => void;
  readonly alBuscar: () => void;
}

function ConHomebrew({ estado: { binario, instalacion }, ocupado, alUsar, alBuscar }: PropsDeHomebrew) {
  const { homebrewEncontrado } = instalacion;
  const esElPuesto = binario === homebrewEncontrado;
  return (
    <div className={comunes.grupo}>
      <p>
        En el Mac, whisper.cpp no publica el programa hecho: se instala con Homebrew. El modelo sí se baja desde aquí.
      </p>
      <div className="fila">
        {homebrewEncontrado ? (
          <>
            <p>Está instalado en {homebrewEncontrado}.</p>
            <Boton tamano="sm" disabled={ocupado || esElPuesto} onClick={alUsar}>
              {esElPuesto ? "Es el que está puesto" : "Usar este"}
            </Boton>
          </>
        ) : (
          <>
            <p>No lo encuentro todavía. Instálalo con los pasos de «Hacerlo a mano» y pulsa aquí.</p>
            <Boton tamano="sm" disabled={ocupado} onClick={alBuscar}>
              Buscarlo otra vez
            </Boton>
          </>
        )}
      </div>
    </div>
  );
}

function EnMarcha({ progreso, conCancelar }: { readonly progreso: EstadoDeLaDescarga; readonly conCancelar: boolean }) {
  const { fase, que, bajados, total } = progreso;
  const porcentaje = total === 0 ? 0 : Math.round((bajados / total) * 100);
  return (
    <div className={comunes.caja}>
      <p role="status">{que}</p>
      {fase === "bajando" && total > 0 && (
        <BarraDeProgreso
          etiqueta="Descarga de la voz"
          valor={porcentaje}
          total={100}
          cifra={`${formatearPeso(bajados)} de ${formatearPeso(total)} · ${porcentaje} %`}
        />
      )}
      {fase === "comprobando" && <p>Comprobando la huella.</p>}
      {conCancelar && (
        <div className="fila">
          <Boton variante="fantasma" onClick={() => void orvela.voz.cancelarInstalacion().catch(() => {})}>
            Cancelar
          </Boton>
        </div>
      )}
    </div>
  );
}

function Final({ progreso, alRepetir }: { readonly progreso: EstadoDeLaDescarga; readonly alRepetir: () => void }) {
  const { fase, mensaje } = progreso;
  return (
    <div className={comunes.caja}>
      <p role={fase === "fallo" ? "alert" : "status"}>{mensaje}</p>
      {fase !== "hecho" && (
        <div className="fila">
          <Boton onClick={alRepetir}>Volver a intentarlo</Boton>
        </div>
      )}
    </div>
  );
}
