import { type FormEvent, useState } from "react";
import { contraerArticulos } from "../../../../comun/texto/articulos.ts";
import { unir } from "../../../kit/index.ts";
import estilos from "../DeMaterias.module.css";
import type { Preguntando } from "../forma.ts";
import { BotonComprobar } from "../../enJuego/BotonComprobar.tsx";
import { ElegirUno } from "./ElegirUno.tsx";
import { Enunciado } from "../../enJuego/Enunciado.tsx";
import { Resultados } from "./Resultados.tsx";
import { usarCasillas } from "./usarCasillas.ts";

const SI_O_NO = ["Sí", "No"];

export function TocarUnaFila({ pregunta, correccion, enviando, responder }: Preguntando<"fila">) {
  const { enunciado, cabecera, filas, pideFila, afirmacion, casillas } = pregunta;
  const [fila, ponerFila] = useState<number | null>(null);
  const [dicho, ponerDicho] = useState<number | null>(null);
  const escritas = usarCasillas(pregunta, correccion);
  const buena = correccion?.fila ?? null;
  const falta = fila === null || (afirmacion !== null && dicho === null) || !escritas.estanTodas;
  const loQueSeToca = contraerArticulos(`Toca la fila de ${pideFila}`);

  const comprobar = (suceso: FormEvent) => {
    suceso.preventDefault();
    if (falta) return;
    void responder({ fila, cierto: afirmacion === null ? null : dicho === 0, numeros: escritas.numeros });
  };
  return (
    <>
      <Enunciado texto={enunciado} />
      <form className="columna-16" onSubmit={comprobar} data-foco="contestar">
        {afirmacion !== null && (
          <ElegirUno
            etiqueta="¿Es cierto?"
            opciones={SI_O_NO}
            elegida={dicho}
            buena={buena && (buena.cierto ? 0 : 1)}
            alElegir={ponerDicho}
          />
        )}
        <p>{loQueSeToca}:</p>
        <div className={estilos.desliza}>
          <table aria-label={loQueSeToca} className={estilos.tabla}>
            <thead>
              <tr>
                <th scope="col">
                  <span className="solo-lector">Elegir</span>
                </th>
                {cabecera.map((titulo) => (
                  <th key={titulo} scope="col">
                    {titulo}
                  </th>
                ))}
              </tr>
            </thead>
            <tbody>
              {filas.map((celdas, i) => {
                const como = buena && (i === buena.buena ? estilos.bien : i === fila && estilos.mal);
                return (
                  // oxlint-disable-next-line react/no-array-index-key, jsx-a11y/click-events-have-key-events, jsx-a11y/no-noninteractive-element-interactions -- con el teclado se elige en su casilla
                  <tr key={i} className={unir(estilos.fila, como)} onClick={() => !correccion && ponerFila(i)}>
                    <td>
                      <input
                        type="radio"
                        name={`fila-${pregunta.clave}`}
                        aria-label={celdas.join(", ")}
                        checked={fila === i}
                        disabled={correccion !== null}
                        onChange={() => ponerFila(i)}
                      />
                    </td>
                    {celdas.map((celda, j) => (
                      <td key={cabecera[j]}>{celda}</td>
                    ))}
                  </tr>
                );
              })}
            </tbody>
          </table>
        </div>
        {casillas.length > 0 && <Resultados cuales={casillas.keys()} escritas={escritas} />}
        <BotonComprobar hecha={correccion !== null} enviando={enviando} disabled={falta} />
      </form>
    </>
  );
}
