/*
 * Shows what a quick mode would change before it is put in place. The preview arrives already
 * worked out in vista; the dialog draws its texts, its cost and its list of changes, and gives
 * that same vista back to alAplicar on confirming. Opening and closing belong to the parent:
 * applying does not call alCerrar here.
 */
import { useState } from "react";
import type { CambioDeModo, RutaIa, VistaPreviaDeModo } from "../../../bridge/contrato/ia.ts";
import { dineroEnEuros } from "../../../comun/texto/numeros.ts";
import { enMinuscula } from "../../../comun/texto/textos.ts";
import { Boton, Dialogo } from "../../kit/index.ts";
import comunes from "../losas.module.css";
import estilos from "./ModosRapidos.module.css";
import { NOMBRES_DE_ESFUERZOS, NOMBRES_DE_NIVELES } from "./rotulosDeIA.ts";

interface Props {
  readonly abierto: boolean;
  readonly vista: VistaPreviaDeModo;
  readonly alCerrar: () => void;
  readonly alAplicar: (vista: VistaPreviaDeModo) => Promise<void>;
}

/** Lo que cambiaría un modo, antes de ponerlo. */
export function DialogoDeModo({ abierto, vista, alCerrar, alAplicar }: Props) {
  const [aplicando, ponerAplicando] = useState(false);
  // When puesto is true the mode is already in force, so the button is disabled and the cost line
  // is left out. That line also needs a conEsteModo other than null; the comparison is explicit so
  // that a cost of 0 is still shown.
  const { titulo, que, frase, puesto, coste, cambios } = vista;
  const aplicar = async () => {
    ponerAplicando(true);
    // The button leaves its loading state only once this promise resolves.
    await alAplicar(vista);
    ponerAplicando(false);
  };
  return (
    <Dialogo
      abierto={abierto}
      titulo={`Modo «${titulo}»`}
      alCerrar={alCerrar}
      pie={
        <>
          <Boton variante="fantasma" onClick={alCerrar}>
            Dejarlo
          </Boton>
          <Boton variante="primario" cargando={aplicando} disabled={puesto} onClick={() => void aplicar()}>
            {puesto ? "Ya está puesto" : "Aplicarlo"}
          </Boton>
        </>
      }
    >
      <div className={comunes.grupo}>
        <p>{que}</p>
        <p>{frase}</p>
        {coste && coste.conEsteModo !== null && !puesto && (
          <p>
            Este mes: {dineroEnEuros(coste.gastado)} gastados → {dineroEnEuros(coste.conEsteModo)} con este modo
          </p>
        )}
        {cambios.length > 0 && <Cambios cambios={cambios} />}
        <p className={comunes.nota}>Las funciones apagadas siguen apagadas: un modo no enciende ni apaga ninguna.</p>
      </div>
    </Dialogo>
  );
}

const Cambios = ({ cambios }: { readonly cambios: readonly CambioDeModo[] }) => (
  // Se desplaza por dentro: con el teclado hay que poder entrar en ella.
  // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
  <ul aria-label="Lo que cambia" tabIndex={0} className={estilos.cambios}>
    {cambios.map(({ funcion, nombre, antes, despues }) => (
      <li key={funcion}>
        <strong>{nombre}</strong>
        <p className={comunes.nota}>
          {describirRuta(antes)} → {describirRuta(despues)}
        </p>
      </li>
    ))}
  </ul>
);

/**
 * Used on both sides of the arrow, so that before and after read alike: level, model in brackets,
 * effort. It can be declared below Cambios because it is not read until something is drawn, when
 * the module has already loaded.
 */
const describirRuta = ({ nivel, modelo, esfuerzo }: RutaIa) =>
  `${enMinuscula(NOMBRES_DE_NIVELES[nivel])} (${modelo}), esfuerzo ${enMinuscula(NOMBRES_DE_ESFUERZOS[esfuerzo])}`;
