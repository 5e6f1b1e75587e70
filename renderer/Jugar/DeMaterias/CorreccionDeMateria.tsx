import type { CasillaCorregida, CorreccionDeJuegoDeMateria } from "../../../bridge/contrato/juegosDeMaterias.ts";
import { Plegable } from "../../piezas/index.ts";
import { VistaDeLectura } from "../../piezas/lectura/index.ts";
import { PanelDeCorreccion } from "../enJuego/PanelDeCorreccion.tsx";
import estilos from "./DeMaterias.module.css";

export function CorreccionDeMateria({ correccion }: { readonly correccion: CorreccionDeJuegoDeMateria }) {
  const { loCorrecto, casillas, cuadro, detalle, solucion, corrige } = correccion;
  // Lo que se juzga uno mismo tiene encima la solución, con sus fuentes.
  const fuentes = corrige === "tu" ? [] : correccion.fuentes;
  return (
    <PanelDeCorreccion correccion={{ ...correccion, fuentes }} loCorrecto={loCorrecto}>
      {casillas && casillas.length > 0 && <TusNumeros casillas={casillas} />}
      {cuadro && <CuadroDePunnett cuadro={cuadro} />}
      {detalle !== null && <VistaDeLectura texto={detalle} desde={4} />}
      {solucion !== null && corrige !== "tu" && (
        <div className="columna-4">
          <h4>La solución</h4>
          <VistaDeLectura texto={solucion} desde={5} />
        </div>
      )}
    </PanelDeCorreccion>
  );
}

const TITULO_DE_TUS_NUMEROS = "Tus números, uno a uno";
/** Más no se leen de un vistazo: son los de una tabla, que ya los lleva corregidos. */
const A_LA_VISTA = 8;

/** Lo escrito se queda al lado de la cifra buena: así se ve si era la cuenta o el redondeo. */
function TusNumeros({ casillas }: { readonly casillas: readonly CasillaCorregida[] }) {
  const escritas = casillas.filter(({ escrito }) => escrito.trim() !== "");
  const sinEscribir = casillas.length - escritas.length;
  const lista = (
    <ul aria-label={TITULO_DE_TUS_NUMEROS} className="columna-4">
      {escritas.map(({ etiqueta, escrito, pasa, oficial, frase }) => (
        <li key={etiqueta}>
          {pasa ? "✓" : "✗"} {etiqueta}: <strong>{escrito}</strong>
          {!pasa && ` · es ${oficial}.`}
          {frase && <small> {frase}</small>}
        </li>
      ))}
      {sinEscribir > 0 && <li>✗ Sin escribir: {sinEscribir}</li>}
    </ul>
  );
  return casillas.length > A_LA_VISTA ? <Plegable titulo={TITULO_DE_TUS_NUMEROS}>{lista}</Plegable> : lista;
}

const CuadroDePunnett = ({ cuadro }: { readonly cuadro: NonNullable<CorreccionDeJuegoDeMateria["cuadro"]> }) => (
  <div>
    <p>Cuadro de Punnett: gametos de cada progenitor y, en cada casilla, el hijo.</p>
    <div className={estilos.desliza}>
      <table aria-label="Cuadro de Punnett" className={estilos.tabla}>
        <thead>
          <tr>
            <th scope="col">
              <span className="solo-lector">Gametos</span>
            </th>
            {cuadro.columnas.map((columna) => (
              <th key={columna} scope="col">
                {columna}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {cuadro.filas.map((fila, i) => (
            <tr key={fila}>
              <th scope="row">{fila}</th>
              {cuadro.casillas[i]?.map((casilla, j) => (
                <td key={cuadro.columnas[j]}>{casilla}</td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  </div>
);
