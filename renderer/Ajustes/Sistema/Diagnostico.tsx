/*
 * Reads the state of the system and lays it out as a list of labelled facts, with a mark on those
 * that can be good or bad. A failed read takes precedence over any data, and a placeholder fills
 * the gap until one of the two arrives. Datos spreads the state over the rows, and contarLaCopia
 * puts the weekly copy into words.
 */
import { type ReactNode, useCallback } from "react";
import type { EstadoDelSistema } from "../../../bridge/contrato/sistema.ts";
import { IDENTIDAD } from "../../../comun/identidad.ts";
import { formatearFechaLarga } from "../../../comun/tiempo/fechas.ts";
import { Boton, Esqueleto, Losa, unir, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { Alerta } from "../Alerta.tsx";
import { NOCHE_APAGADA } from "../nocheApagada.ts";
import estilos from "./Diagnostico.module.css";

export function Diagnostico() {
  const { datos, fallo } = usarLectura(useCallback(() => orvela.sistema.estado(), []));
  return (
    <Losa
      ancla="ajuste-diagnostico"
      titulo="Diagnóstico"
      ayudaDe="diagnostico"
      pie="Estado real del sistema. Sin esto no se sabe si algo funciona."
      accion={
        <Boton tamano="sm" icono="carpeta" onClick={() => void orvela.sistema.abrirCarpetaDatos().catch(() => {})}>
          Abrir la carpeta de datos
        </Boton>
      }
    >
      {fallo !== null ? (
        <Alerta>No se ha podido leer el estado del sistema: {fallo}</Alerta>
      ) : datos ? (
        <Datos {...datos} />
      ) : (
        <Esqueleto alto={150} rotulo="Leyendo el estado del sistema" />
      )}
    </Losa>
  );
}

const Datos = ({ version, plataforma, navegador, motor, node, bd, copia, rutaDatos }: EstadoDelSistema) => (
  <dl className={estilos.datos}>
    <DatoDelSistema etiqueta="Versión">
      {IDENTIDAD.nombre} {version}
    </DatoDelSistema>
    <DatoDelSistema etiqueta="Plataforma">{plataforma}</DatoDelSistema>
    <DatoDelSistema etiqueta="Navegador">{navegador}</DatoDelSistema>
    <DatoDelSistema etiqueta="Motor V8">{motor}</DatoDelSistema>
    <DatoDelSistema etiqueta="Node">{node}</DatoDelSistema>
    <DatoDelSistema etiqueta="Base de datos" bien={bd.abierta}>
      {bd.abierta
        ? `abierta · esquema v${bd.version_esquema} · ${bd.tablas} tablas`
        : "CERRADA — ORVELA no puede guardar nada"}
    </DatoDelSistema>
    <DatoDelSistema etiqueta="Copia de cada semana" bien={copia.fallo === null && !copia.apagada} ancho>
      {contarLaCopia(copia)}
    </DatoDelSistema>
    <DatoDelSistema etiqueta="Carpeta de datos" ancho>
      {rutaDatos}
    </DatoDelSistema>
  </dl>
);

/**
 * A copy that is switched off comes first, even over a failure: with an ultima it gives «la
 * última, hecha el …» and without one «ninguna», both followed by the notice. When it is on, a
 * failure hides the date of the last copy, and only with neither does the closing sentence appear.
 */
function contarLaCopia({ ultima, fallo, apagada }: EstadoDelSistema["copia"]): string {
  const laUltima = ultima && `hecha el ${formatearFechaLarga(ultima)}`;
  if (apagada) return `${laUltima ? `la última, ${laUltima}` : "ninguna"}. ${NOCHE_APAGADA}`;
  return fallo ?? laUltima ?? "todavía no ha tocado ninguna";
}

interface PropsDelDato {
  readonly etiqueta: string;
  readonly children: ReactNode;
  /**
   * Left undefined, the row has no mark; false still draws one, with data-bien set to false. That
   * is why DatoDelSistema tests against undefined and not for truthiness.
   */
  readonly bien?: boolean;
  /** De lado a lado. */
  readonly ancho?: boolean;
}

const DatoDelSistema = ({ etiqueta, children, bien, ancho = false }: PropsDelDato) => (
  <div className={unir(estilos.dato, ancho && estilos.ancho)}>
    <dt>{etiqueta}</dt>
    <dd>
      {bien !== undefined && <i className={estilos.punto} data-bien={bien} aria-hidden="true" />}
      {children}
    </dd>
  </div>
);
