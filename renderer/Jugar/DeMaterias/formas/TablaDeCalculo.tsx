import estilos from "../DeMaterias.module.css";
import type { Preguntando } from "../forma.ts";
import { FormularioDeCasillas } from "./FormularioDeCasillas.tsx";
import { HuecoDeNumero } from "./CasillaDeNumero.tsx";
import { Enunciado } from "../../enJuego/Enunciado.tsx";
import { ComoSeEscriben, Resultados } from "./Resultados.tsx";
import { usarCasillas } from "./usarCasillas.ts";

export function TablaDeCalculo(props: Preguntando<"tabla">) {
  const { enunciado, cabecera, filas, debajo } = props.pregunta;
  const escritas = usarCasillas(props.pregunta, props.correccion);
  return (
    <>
      <Enunciado texto={enunciado} />
      <FormularioDeCasillas {...props} escritas={escritas}>
        <div className={estilos.desliza}>
          <table aria-label="La tabla de cálculo" className={estilos.tabla}>
            <thead>
              <tr>
                {cabecera.map((titulo) => (
                  <th key={titulo} scope="col">
                    {titulo}
                  </th>
                ))}
              </tr>
            </thead>
            <tbody>
              {filas.map((fila, i) => (
                // oxlint-disable-next-line react/no-array-index-key -- las filas no cambian de sitio
                <tr key={i}>
                  {fila.map((celda, j) => (
                    <td key={cabecera[j]}>
                      {"dato" in celda ? celda.dato : <HuecoDeNumero {...escritas.casilla(celda.hueco)} />}
                    </td>
                  ))}
                </tr>
              ))}
            </tbody>
          </table>
        </div>
        <Resultados cuales={debajo} escritas={escritas} />
        <ComoSeEscriben />
      </FormularioDeCasillas>
    </>
  );
}
