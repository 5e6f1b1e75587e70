/*
 * Shows one quotation with its source and up to two ways to reach it. Listening is handed upwards
 * through a callback carrying address, title and second, because the player lives in the parent.
 * Opening the file goes straight to the shared navigation and library stores instead.
 */
import type { CitaDePrevision } from "../../../bridge/contrato/prevision.ts";
import { minutoYSegundo } from "../../../comun/transcripcion/marcas.ts";
import { AlmacenDeBiblioteca, AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { rotularCitaDePrevision } from "./frasesDeLaPrevision.ts";
import estilos from "./LoQueVaACaer.module.css";

export type Oir = (clase: { readonly direccion: string; readonly titulo: string; readonly segundo: number }) => void;

interface Props {
  readonly cita: CitaDePrevision;
  readonly soloLectura: boolean;
  readonly formaVieja: boolean;
  readonly hoy: string;
  /** Las clases que se pueden oír aquí. */
  readonly direcciones: ReadonlyMap<number, string>;
  readonly alOir: Oir;
}

/** Las palabras que prueban un concepto, de dónde salen y cómo llegar a ellas. */
export function Cita({ cita, soloLectura, formaVieja, hoy, direcciones, alOir }: Props) {
  const { fuente_id, fuente, texto, segundo } = cita;
  // Undefined while the addresses are still being read or when that source has no recording to
  // play, so the listen button can appear later. The second is compared with null, so a quote at
  // second 0 keeps its button.
  const direccion = direcciones.get(fuente_id);
  return (
    <div className={estilos.cita}>
      <q>{texto}</q>
      <p>
        {fuente}
        {!formaVieja && ` · ${rotularCitaDePrevision(cita, hoy)}`}
      </p>
      <div className="fila">
        {direccion !== undefined && segundo !== null && (
          <Boton
            variante="fantasma"
            tamano="sm"
            icono="reproducir"
            onClick={() => alOir({ direccion, titulo: fuente, segundo })}
          >
            Oír desde el {minutoYSegundo(segundo)}
          </Boton>
        )}
        {!soloLectura && fuente_id > 0 && (
          <Boton variante="fantasma" tamano="sm" icono="biblioteca" onClick={() => abrirFichero(fuente_id)}>
            Abrir el fichero
          </Boton>
        )}
      </div>
    </div>
  );
}

/**
 * Runs from a click, outside rendering, so the stores are reached with getState rather than as
 * hooks.
 */
function abrirFichero(fuente: number): void {
  AlmacenDeNavegacion.getState().ir("biblioteca");
  AlmacenDeBiblioteca.getState().abrir(fuente);
}
