import { useState } from "react";
import type { Procedencia } from "../../../comun/materias/procedencia.ts";
import type { CasillaNumerica } from "../../../comun/numeros/casilla.ts";
import {
  compararConLaOficial,
  rotulosDeVeredicto,
  type Veredicto,
  type VeredictoNumerico,
} from "../../../comun/numeros/compararConLaOficial.ts";
import { Boton, CampoDeTexto, Insignia, type Tono } from "../../kit/index.ts";
import { TEXTOS_DE_LA_PREGUNTA } from "./decirDeQuienEs.ts";
import estilos from "./PreguntaReal.module.css";

const TONOS: Readonly<Record<Veredicto, Tono>> = {
  oficial: "acento",
  exacto: "acento",
  errata: "aviso",
  alternativa: "aviso",
  decimales: "neutro",
  no: "error",
  vacio: "neutro",
  ilegible: "neutro",
};

interface Props {
  readonly casillas: readonly CasillaNumerica[];
  readonly de: Procedencia;
}

/** Compara los resultados de una cuenta con los de la solución. No puntúa ni guarda nada. */
export function ComprobarNumeros({ casillas, de }: Props) {
  const [escritos, escribir] = useState<readonly string[]>(() => casillas.map(() => ""));
  const [veredictos, ponerVeredictos] = useState<readonly VeredictoNumerico[] | null>(null);
  const comprobar = () =>
    ponerVeredictos(casillas.map((casilla, i) => compararConLaOficial(escritos[i] ?? "", casilla, de)));
  return (
    <form
      aria-label="Comprobar tus números"
      className={`columna-12 ${estilos.grupo} ${estilos.marco}`}
      onSubmit={(suceso) => {
        suceso.preventDefault();
        comprobar();
      }}
    >
      <h5 className={estilos.subtitulo}>Comprobar tus números</h5>
      <p className={estilos.nota}>
        Escribe los resultados que te han salido. Se comparan con {TEXTOS_DE_LA_PREGUNTA[de].cifra}, aceptando el valor
        exacto y el redondeado a los decimales que escribas. Es sólo una comprobación de los números: la puntuación la
        pones tú con los criterios de arriba.
      </p>
      {casillas.map((casilla, i) => {
        const veredicto = veredictos?.[i];
        return (
          <div key={casilla.etiqueta} className="columna-4">
            <CampoDeTexto
              etiqueta={casilla.etiqueta}
              inputMode="decimal"
              autoComplete="off"
              className={estilos.corto}
              value={escritos[i] ?? ""}
              onChange={({ target }) => {
                escribir(escritos.with(i, target.value));
                ponerVeredictos(null);
              }}
            />
            <p role="status">
              {veredicto && veredicto.veredicto !== "vacio" && (
                <>
                  <Insignia tono={TONOS[veredicto.veredicto]}>{rotulosDeVeredicto[veredicto.veredicto]}</Insignia>{" "}
                  {veredicto.frase}
                </>
              )}
            </p>
          </div>
        );
      })}
      <div>
        <Boton type="submit" disabled={escritos.every((escrito) => !escrito.trim())}>
          Comprobar mis números
        </Boton>
      </div>
    </form>
  );
}
