import { useEffect, useState } from "react";
import type { EstimacionDeApuntes, FilaDeApunte } from "../../../../bridge/contrato/apuntes.ts";
import type { DetalleDeFuente } from "../../../../bridge/contrato/fuentes.ts";
import { formatearMarcaDeTiempo } from "../../../../comun/tiempo/fechas.ts";
import { formatearCaracteres } from "../../../../comun/texto/numeros.ts";
import { AlmacenDelProveedorDeIA } from "../../../almacenes/index.ts";
import { Boton, Esqueleto, Insignia, type Lectura, Losa } from "../../../kit/index.ts";
import { AvisoDeModoDegradado } from "../../../piezas/index.ts";
import {
  FaltaLaInteligencia,
  type Inteligencia,
  type Redaccion,
  seEstaEscribiendo,
} from "../../../piezas/redaccion/index.ts";
import { decirEstado } from "../../datosDeFuente.ts";
import estilos from "./apuntes.module.css";
import { BorrarApunte } from "./BorrarApunte.tsx";
import { ComoVanLosApuntes } from "./ComoVanLosApuntes.tsx";
import { EscribirApunte } from "./EscribirApunte.tsx";
import { decirQueSeManda } from "./frasesDeApuntes.ts";
import { PedirLoQueFalta } from "./PedirLoQueFalta.tsx";

interface Props {
  readonly fuente: DetalleDeFuente;
  readonly carga: Lectura<FilaDeApunte[]>;
  readonly redaccion: Redaccion<"apuntes"> | null;
  readonly inteligencia: Inteligencia;
  readonly hayTexto: boolean;
  readonly estimacion: EstimacionDeApuntes | null;
  readonly anterior: number | null;
  readonly recargar: () => Promise<void>;
  readonly abrir: (apunte: number) => void;
  readonly alHacer: () => void;
  /** Nada si ahora no se pueden hacer. */
  readonly alRehacer: (() => void) | null;
}

export function ListaDeApuntes(props: Props) {
  const {
    fuente,
    carga,
    redaccion,
    inteligencia,
    hayTexto,
    estimacion,
    anterior,
    recargar,
    abrir,
    alHacer,
    alRehacer,
  } = props;
  const { datos: apuntes, fallo } = carga;
  const [porBorrar, preguntar] = useState<FilaDeApunte | null>(null);
  useEffect(() => {
    document.querySelector<HTMLElement>(`[data-apunte="${anterior}"]`)?.focus();
  }, [anterior]);
  const hayApuntes = apuntes !== null && apuntes.length > 0;
  const yaLosHizo = apuntes?.some(({ tipo }) => tipo !== "manual") === true;
  return (
    <Losa
      nivel={3}
      titulo="Apuntes y esquemas de este material"
      ayudaDe="biblioteca-apuntes"
      accion={
        alRehacer && (
          <Boton
            variante={yaLosHizo ? "secundario" : "primario"}
            icono="hoja"
            cargando={seEstaEscribiendo(redaccion)}
            onClick={yaLosHizo ? alRehacer : alHacer}
          >
            {yaLosHizo ? "Rehacer los apuntes" : "Hacer apuntes"}
          </Boton>
        )
      }
    >
      <div className="columna-16">
        <ComoVanLosApuntes redaccion={redaccion} />
        {alRehacer && !seEstaEscribiendo(redaccion) && <PedirLoQueFalta estimacion={estimacion} alPedir={alHacer} />}
        {fallo !== null && (
          <div role="alert" className={estilos.recado} data-tono="error">
            <p>
              {apuntes
                ? `Esta lista es la de hace un momento: la última lectura ha fallado. ${fallo}`
                : `No se han podido leer los apuntes de este fichero. ${fallo}`}
            </p>
            <Boton tamano="sm" onClick={carga.recargar}>
              Reintentar
            </Boton>
          </div>
        )}
        {!apuntes && fallo === null && <Esqueleto alto={44} rotulo="Leyendo los apuntes" />}
        {hayApuntes && (
          <ul className={estilos.lista}>
            {apuntes.map((apunte) => (
              <FilaDelApunte
                key={apunte.id}
                apunte={apunte}
                alAbrir={() => abrir(apunte.id)}
                alBorrar={() => preguntar(apunte)}
              />
            ))}
          </ul>
        )}
        {apuntes && (
          <EscribirApunte
            key={fuente.id}
            fuente={fuente}
            yaAbierto={fuente.tipo === "foto" && !hayTexto && !hayApuntes}
            alEscribir={(apunte) => {
              abrir(apunte);
              void recargar();
            }}
          />
        )}
        {hayTexto ? (
          <FaltaLaInteligencia inteligencia={inteligencia} para="que los haga la inteligencia" />
        ) : (
          fuente.tipo !== "foto" && (
            <p className={estilos.nota}>
              {seEstaLeyendo(fuente)
                ? "Cuando ORVELA termine de leer este fichero podrá hacer apuntes con él."
                : "De este fichero no hay texto del que hacer apuntes. Mete otra versión que sí lo lleve, si la hay, o escribe tú uno."}
            </p>
          )
        )}
        {alRehacer && <AvisoDeModoDegradado funcion="transcripcion_a_apuntes" refresco={redaccion} />}
        {alRehacer && !seEstaEscribiendo(redaccion) && (
          <div className={estilos.nota}>
            {apuntes?.length === 0 && <p>Todavía no hay apuntes de este fichero.</p>}
            {estimacion && !estimacion.faltan && <LoQueSeManda estimacion={estimacion} />}
          </div>
        )}
      </div>
      <BorrarApunte apunte={porBorrar} alCerrar={() => preguntar(null)} alBorrar={recargar} />
    </Losa>
  );
}

const seEstaLeyendo = (fuente: DetalleDeFuente) => fuente.estado !== "error" && decirEstado(fuente) !== undefined;

interface PropsDeFila {
  readonly apunte: FilaDeApunte;
  readonly alAbrir: () => void;
  readonly alBorrar: () => void;
}

export function FilaDelApunte({ apunte, alAbrir, alBorrar }: PropsDeFila) {
  const { titulo, tipo, version, favorito, editado_a_mano, creado_en } = apunte;
  return (
    <li>
      <button type="button" className={estilos.fila} data-apunte={apunte.id} onClick={alAbrir}>
        <span className={estilos.titulo}>{titulo}</span>
        {tipo === "esquema" && <Insignia>Esquema</Insignia>}
        {tipo === "formulario" && <Insignia>Tablas y fórmulas</Insignia>}
        {favorito === 1 && <Insignia tono="acento">Favorito</Insignia>}
        {editado_a_mano === 1 && <Insignia>Tuyo</Insignia>}
        <span className="nota">
          {formatearMarcaDeTiempo(creado_en)}
          {version > 1 && ` · versión ${version}`}
        </span>
      </button>
      <Boton variante="fantasma" tamano="sm" icono="papelera" aria-label={`Borrar ${titulo}`} onClick={alBorrar}>
        Borrar
      </Boton>
    </li>
  );
}

function LoQueSeManda({ estimacion }: { readonly estimacion: EstimacionDeApuntes }) {
  const { nombre, esLocal } = AlmacenDelProveedorDeIA();
  const { partes } = estimacion;
  return (
    <>
      <p>{decirQueSeManda(estimacion, { nombre, esLocal })}</p>
      {partes.length > 1 && (
        <details>
          <summary>Ver las {partes.length} partes</summary>
          <ol className={estilos.partes}>
            {partes.map(({ titulo, caracteres }, i) => (
              <li key={i}>
                {titulo || `Parte ${i + 1}`} · {formatearCaracteres(caracteres)}
              </li>
            ))}
          </ol>
        </details>
      )}
    </>
  );
}
