import { useCallback } from "react";
import type { ResumenDeMedios } from "../../../../bridge/contrato/google.ts";
import { formatearTamano } from "../../../../comun/texto/numeros.ts";
import { contar } from "../../../../comun/texto/textos.ts";
import { hacerConAviso } from "../../../almacenes/index.ts";
import { Boton, usarLectura } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../../losas.module.css";
import { contarPorMotivo } from "./frasesDeGoogle.ts";
import estilos from "../Conexiones.module.css";

const MB = 1_048_576;
const topesDeMedios = [
  ["500 MB", 500],
  ["1 GB", 1000],
  ["2,4 GB", 2400],
  ["5 GB", 5000],
  ["10 GB", 10_000],
] as const;

interface Props {
  readonly encendido: boolean;
  readonly tope: number;
  readonly alCambiar: () => Promise<void>;
}

/** Qué ficheros van con la copia, y hasta cuánto. */
export function MediosDeLaCopia({ encendido, tope, alCambiar }: Props) {
  // Con otro tope se quedan fuera otros: se vuelve a mirar.
  const { datos, fallo } = usarLectura(useCallback(() => mirarCon(tope), [tope]));
  const cambiar = async (accion: () => Promise<void>) => {
    await hacerConAviso(accion);
    await alCambiar();
  };
  return (
    <div className={comunes.caja}>
      <div className={estilos.sitio}>
        <div>
          <h4 className={comunes.titulo}>Tus ficheros, dentro de la copia</h4>
          <p>{fallo === null ? loQueVa(datos) : `No se ha podido mirar qué hay: ${fallo}`}</p>
        </div>
        <Boton
          tamano="sm"
          activo={encendido}
          onClick={() => void cambiar(() => orvela.google.ponerMediosEnLaCopia(!encendido))}
        >
          {encendido ? "Van dentro" : "Que vayan dentro"}
        </Boton>
      </div>
      {datos && datos.fuera.length > 0 && (
        <p>
          Se quedan fuera {contar(datos.fuera.length, "fichero", "ficheros")} ({formatearTamano(datos.bytesFuera)}):{" "}
          {contarPorMotivo(datos.fuera)}.
        </p>
      )}
      {encendido && (
        <div role="group" aria-label="Hasta cuánto ocupan" className="fila">
          <span aria-hidden="true">Hasta</span>
          {topesDeMedios.map(([rotulo, megas]) => (
            <Boton
              key={rotulo}
              tamano="sm"
              variante="fantasma"
              activo={tope === megas * MB}
              onClick={() => void cambiar(() => orvela.google.ponerTopeDeLosMedios(megas * MB))}
            >
              {rotulo}
            </Boton>
          ))}
        </div>
      )}
    </div>
  );
}

const mirarCon = (_tope: number) => orvela.google.mediosDeLaCopia();

function loQueVa(resumen: ResumenDeMedios | null): string {
  if (!resumen) return "Mirando qué hay…";
  const { van, bytes, partes } = resumen;
  if (van === 0) return "Ahora mismo no hay ningún fichero que subir.";
  return `${van === 1 ? "Se subiría" : "Se subirían"} ${contar(van, "fichero", "ficheros")} (${formatearTamano(bytes)}) en ${contar(partes, "parte", "partes")}.`;
}
