/*
 * Draws the tile that decides which model does each task and which tasks are switched off. The
 * switch for working only locally and the names of the switched-off functions are in view from the
 * start, while the table with one row per function stays folded until asked for. Each control
 * sends through cambiar only what was touched. The rows show the loaded routes as they are; the
 * local switch is the one control that gets ahead of the stored value.
 */
import { startTransition, useOptimistic, useState } from "react";
import type { FilaDeRuta } from "../../../bridge/contrato/ia.ts";
import { nombreDeFuncion } from "../../../comun/inteligencia/funciones.ts";
import { FUNCIONES_SIN_USAR } from "../funcionesSinUsar.ts";
import type { EsfuerzoIa, NivelIa } from "../../../comun/inteligencia/niveles.ts";
import { Boton, CampoDeSeleccion, EstadoDeCarga, Insignia, Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import estilos from "./ModelosDeCadaCosa.module.css";
import { OPCIONES_DE_ESFUERZO, OPCIONES_DE_NIVEL } from "./rotulosDeIA.ts";
import type { Inteligencia } from "./usarInteligencia.ts";

export function ModelosDeCadaCosa({ carga, cambiar }: Inteligencia) {
  const [desplegada, desplegar] = useState(false);
  return (
    <Losa
      ancla="ajuste-modelos"
      titulo="Qué modelo hace cada cosa"
      ayudaDe="modelos"
      pie="No todo merece el modelo más caro. Puedes cambiarlo, volver al de fábrica dejándolo en «El de fábrica», o apagar lo que no quieras usar: apagado, no llama a ninguna inteligencia y su pantalla lo dice."
    >
      <EstadoDeCarga carga={carga} alto={160}>
        {({ rutas, soloLocal }) => {
          // Worked out from all the rows and not from the open table, so a switched-off function
          // is named even while the table is folded.
          const apagadas = rutas.filter(({ apagada }) => apagada).map(({ funcion }) => nombreDeFuncion(funcion));
          return (
            <div className={comunes.grupo}>
              <SoloLocal encendido={soloLocal} cambiar={cambiar} />
              {apagadas.length > 0 && <p>Apagadas: {apagadas.join(", ")}.</p>}
              <div className="fila">
                <Boton variante="fantasma" aria-expanded={desplegada} onClick={() => desplegar(!desplegada)}>
                  {desplegada ? "Ocultar la tabla" : "Ver la tabla de modelos"}
                </Boton>
              </div>
              {desplegada && (
                <ul className="columna-12">
                  {rutas.map((ruta) => (
                    <Funcion key={ruta.funcion} {...ruta} cambiar={cambiar} />
                  ))}
                </ul>
              )}
            </div>
          );
        }}
      </EstadoDeCarga>
    </Losa>
  );
}

interface PropsDeSoloLocal extends Pick<Inteligencia, "cambiar"> {
  readonly encendido: boolean;
}

function SoloLocal({ encendido, cambiar }: PropsDeSoloLocal) {
  // Se mueve al pulsarlo, y vuelve solo a lo que haya guardado si no se ha podido.
  const [aLaVista, adelantar] = useOptimistic(encendido);
  // useOptimistic keeps the advanced value only while its transition is pending. That is why
  // cambiar is awaited inside it: without the await the transition would not wait for the answer,
  // and the switch could go back to the old value before the new one arrives.
  const alternar = () =>
    startTransition(async () => {
      adelantar(!aLaVista);
      // aLaVista is still the value from when the button was drawn, since adelantar does not alter
      // this constant. Both lines therefore use the same opposite: starting from false, true is
      // shown and true is sent.
      await cambiar(() => orvela.ia.ponerSoloLocal(!aLaVista));
    });
  return (
    <div role="group" aria-labelledby="tit-solo-local" className={estilos.soloLocal}>
      <div>
        <h3 id="tit-solo-local" className={comunes.titulo}>
          Sólo local
        </h3>
        <p className={comunes.nota}>
          Apaga toda la inteligencia en la nube. El repaso, los exámenes ya hechos y el diario siguen funcionando.
        </p>
      </div>
      <Boton variante={aLaVista ? "primario" : "secundario"} activo={aLaVista} onClick={alternar}>
        {aLaVista ? "Activado" : "Desactivado"}
      </Boton>
    </div>
  );
}

/**
 * One row of the table. A null noSeApagaPorque means that the function can be switched off, so the
 * button is drawn; otherwise the button is missing and the reason is written at the foot of the
 * row. The two selectors compare ahora with deFabrica and, when they match, stand at the factory
 * option without naming the level or effort. So choosing by hand the same level as the factory one
 * looks the same as never having touched it.
 */
function Funcion({
  funcion,
  porque,
  deFabrica,
  ahora,
  admiteEsfuerzo,
  apagada,
  noSeApagaPorque,
  pensamiento,
  cambiar,
}: FilaDeRuta & Pick<Inteligencia, "cambiar">) {
  const nombre = nombreDeFuncion(funcion);
  return (
    <li className={comunes.caja}>
      <div className={estilos.cabecera}>
        <div>
          <h3 className={`${comunes.titulo} fila`}>
            {nombre}
            {apagada && <Insignia tono="aviso">Apagada</Insignia>}
            {FUNCIONES_SIN_USAR.has(funcion) && <Insignia>Aún no se usa</Insignia>}
            {funcion === "mensaje_del_dia" && <Insignia>Sólo al probar la conexión</Insignia>}
          </h3>
          <p className={comunes.nota}>{porque}</p>
        </div>
        {noSeApagaPorque === null && (
          <Boton
            tamano="sm"
            activo={!apagada}
            aria-label={`${nombre}: ${apagada ? "apagada" : "encendida"}`}
            onClick={() => void cambiar(() => orvela.ia.ponerApagada({ funcion, apagada: !apagada }))}
          >
            {apagada ? "Apagada" : "Encendida"}
          </Boton>
        )}
      </div>
      <div className={estilos.ruta}>
        <CampoDeSeleccion
          etiqueta="Cuánta cabeza"
          opciones={OPCIONES_DE_NIVEL}
          value={ahora.nivel === deFabrica.nivel ? "" : ahora.nivel}
          onChange={({ currentTarget }) => {
            const nivel = currentTarget.value as NivelIa | "";
            void cambiar(() => orvela.ia.ponerRuta({ funcion, nivel }));
          }}
        />
        <CampoDeSeleccion
          etiqueta="Esfuerzo"
          opciones={OPCIONES_DE_ESFUERZO}
          disabled={!admiteEsfuerzo}
          ayuda={!admiteEsfuerzo && "No se manda con este modelo."}
          value={ahora.esfuerzo === deFabrica.esfuerzo ? "" : ahora.esfuerzo}
          onChange={({ currentTarget }) => {
            // The counterpart of the level selector: it sends esfuerzo and leaves nivel out. It is
            // disabled when admiteEsfuerzo is false, though it still shows the effort that is set.
            const esfuerzo = currentTarget.value as EsfuerzoIa | "";
            void cambiar(() => orvela.ia.ponerRuta({ funcion, esfuerzo }));
          }}
        />
      </div>
      <p className={comunes.nota}>
        {pensamiento} {noSeApagaPorque}
      </p>
    </li>
  );
}
