import { type Dispatch, memo, type SetStateAction, useCallback, useEffect, useMemo, useRef } from "react";
import type { FilaDeFuente } from "../../../bridge/contrato/fuentes.ts";
import { AlmacenDeBiblioteca } from "../../almacenes/index.ts";
import { elFocoSeHaPerdido, Icono, Insignia, PuntoDeColor, unir } from "../../kit/index.ts";
import { usarTandas } from "../../piezas/index.ts";
import { decirTamano, fechaDeFuente, iconoDeTipo, nombreDeTipo } from "../datosDeFuente.ts";
import { InsigniaDeEstado } from "../InsigniaDeEstado.tsx";
import { Miniatura } from "../Miniatura.tsx";
import { BarraDeTranscripcion } from "../Transcripcion/BarraDeTranscripcion.tsx";
import estilos from "./Materiales.module.css";

/** Adónde va el foco cuando la lista cambia: a una de éstas o, si ya no están, a la que ocupa su sitio. */
export interface SitioDelFoco {
  readonly ids: readonly number[];
  readonly indice: number;
}

export type AlElegir = Dispatch<SetStateAction<ReadonlySet<number>>>;

interface Props {
  readonly fuentes: readonly FilaDeFuente[];
  readonly elegidas: ReadonlySet<number>;
  readonly alElegir: AlElegir;
  readonly foco: SitioDelFoco | null;
  readonly alPedirFoco: (foco: SitioDelFoco | null) => void;
  readonly alAbrir: (fuente: number, indice: number) => void;
}

export function Materiales({ fuentes, elegidas, alElegir, foco, alPedirFoco, alAbrir }: Props) {
  const vista = AlmacenDeBiblioteca((biblioteca) => biblioteca.vista);
  const lista = useRef<HTMLUListElement>(null);
  const enfocada = foco && sitioDelFoco(fuentes, foco);
  const { pintadas, centinela } = usarTandas(fuentes.length, enfocada ?? 0);
  const porTitulo = useMemo(() => Map.groupBy(fuentes, ({ titulo }) => titulo), [fuentes]);

  useEffect(() => {
    if (enfocada === null) return;
    if (elFocoSeHaPerdido()) {
      lista.current?.children[enfocada]?.querySelector<HTMLElement>("[data-fuente]")?.focus();
    }
    alPedirFoco(null);
  }, [enfocada, alPedirFoco]);

  const abrir = useCallback(
    (id: number) =>
      alAbrir(
        id,
        fuentes.findIndex((fuente) => fuente.id === id),
      ),
    [fuentes, alAbrir],
  );

  return (
    <>
      <ul ref={lista} className={unir(estilos[vista], vista === "lista" && "relieve")}>
        {fuentes.slice(0, pintadas).map((fuente) => (
          <Material
            key={fuente.id}
            fuente={fuente}
            enTarjeta={vista === "rejilla"}
            repetida={porTitulo.get(fuente.titulo)!.length > 1}
            elegida={elegidas.has(fuente.id)}
            alElegir={alElegir}
            alAbrir={abrir}
          />
        ))}
      </ul>
      {pintadas < fuentes.length && <div ref={centinela} />}
    </>
  );
}

function sitioDelFoco(fuentes: readonly FilaDeFuente[], { ids, indice }: SitioDelFoco): number {
  const sitio = fuentes.findIndex(({ id }) => ids.includes(id));
  return sitio === -1 ? Math.min(indice, fuentes.length - 1) : sitio;
}

interface PropsDeMaterial {
  readonly fuente: FilaDeFuente;
  readonly enTarjeta: boolean;
  /** Hay otra con el mismo título: sin verlas, se distinguen por lo que son y de cuándo. */
  readonly repetida: boolean;
  readonly elegida: boolean;
  readonly alElegir: AlElegir;
  readonly alAbrir: (fuente: number) => void;
}

const alternar = (id: number) => (elegidas: ReadonlySet<number>) =>
  new Set(elegidas.has(id) ? [...elegidas].filter((elegida) => elegida !== id) : [...elegidas, id]);

/** La misma pieza en la rejilla y en la lista: sólo cambia cómo se coloca. */
const Material = memo(function Material({ fuente, enTarjeta, repetida, elegida, alElegir, alAbrir }: PropsDeMaterial) {
  const { id, titulo, tipo, estado, bytes, asignatura_nombre, asignatura_color } = fuente;
  const nombre = titulo || "Sin título";
  const cual = repetida ? `, ${nombreDeTipo(tipo)} del ${fechaDeFuente(fuente)}` : "";
  return (
    <li className={unir(estilos.material, enTarjeta && "relieve pulsable")} data-elegida={elegida || undefined}>
      <input
        type="checkbox"
        aria-label={`Elegir ${titulo || "este fichero"}${cual}`}
        className={estilos.casilla}
        checked={elegida}
        onChange={() => alElegir(alternar(id))}
      />
      <Icono nombre={iconoDeTipo(tipo)} tam={18} />
      {enTarjeta && tipo === "foto" && <Miniatura fuente={id} className={estilos.miniatura} />}
      <h3 className={estilos.titulo}>
        <button type="button" data-fuente={id} title={nombre} className={estilos.abrir} onClick={() => alAbrir(id)}>
          {nombre}
          {cual && <span className="solo-lector">{cual}</span>}
        </button>
      </h3>
      <div className={estilos.estado}>
        <InsigniaDeEstado fuente={fuente} />
      </div>
      <p className={estilos.datos}>
        <span>{nombreDeTipo(tipo)}</span>
        <span>{fechaDeFuente(fuente)}</span>
        {bytes !== null && <span>{decirTamano(bytes)}</span>}
      </p>
      <p className={estilos.asignatura}>
        {asignatura_nombre === null ? (
          <Insignia tono="aviso">Sin clasificar</Insignia>
        ) : (
          <>
            <PuntoDeColor color={asignatura_color} tam={10} />
            <span className={estilos.nombreDeAsignatura} title={asignatura_nombre}>
              {asignatura_nombre}
            </span>
          </>
        )}
      </p>
      {enTarjeta && estado === "procesando" && (
        <div className={estilos.avance}>
          <BarraDeTranscripcion fuenteId={id} compacta />
        </div>
      )}
    </li>
  );
});
