import type { PreguntaReal } from "../../../bridge/contrato/materias.ts";
import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";
import { buscarFaltas } from "./faltas/buscarFaltas.ts";
import { faltasDelCastellano } from "./faltas/castellano.ts";
import { faltasDelCatalan } from "./faltas/catalan.ts";
import type { FaltaComun } from "./faltas/faltaComun.ts";
import { faltasDelIngles } from "./faltas/ingles.ts";
import { contarPalabras } from "../../../comun/texto/textos.ts";
import { unir } from "../../kit/index.ts";
import { Plegable } from "../Plegable.tsx";
import { escribirPuntos } from "./escribirPuntos.ts";
import { comprobarPalabras } from "./palabras.ts";
import estilos from "./PreguntaReal.module.css";

const FALTAS: Readonly<Partial<Record<ClaveDeMateria, readonly FaltaComun[]>>> = {
  llengua_catalana: faltasDelCatalan,
  llengua_castellana: faltasDelCastellano,
  llengua_estrangera: faltasDelIngles,
};

export const SIN_DESCONTAR =
  "Puntúate sin descontar las faltas: las cuentas aparte, en la parte, y allí se restan con la regla oficial. Si las restas aquí también, las restarías dos veces.";

interface Props {
  readonly materia: ClaveDeMateria;
  readonly pregunta: PreguntaReal;
  readonly respuesta: string;
}

/** Lo que ayuda mientras se escribe: las palabras que van, la rúbrica y las faltas de siempre. No pone nota. */
export function AlEscribir({ materia, pregunta: { palabras, faltas }, respuesta }: Props) {
  if (!palabras && !faltas) return null;
  const cuenta = palabras && comprobarPalabras(contarPalabras(respuesta), palabras);
  return (
    <div className={`columna-12 ${estilos.grupo}`}>
      {cuenta && (
        <p className={unir(estilos.nota, (cuenta.estado === "corta" || cuenta.estado === "larga") && estilos.aviso)}>
          {cuenta.frase}
        </p>
      )}
      {palabras && (
        <Plegable titulo="La rúbrica oficial">
          <ul className="puntos">
            {palabras.rubrica.map((frase) => (
              <li key={frase}>«{frase}»</li>
            ))}
          </ul>
        </Plegable>
      )}
      {palabras && respuesta.trim() && <FaltasDeSiempre formas={FALTAS[materia] ?? []} respuesta={respuesta} />}
      {faltas && (
        <p className={estilos.nota}>
          {`En esta parte la corrección descuenta ${escribirPuntos(faltas.puntos)} por cada falta${faltas.distintas ? " distinta (una repetida, una sola vez)" : ""}${faltas.tope === null ? "" : `, hasta ${escribirPuntos(faltas.tope)} p en este examen`}. Las cuentas tú, con la corrección delante. ${SIN_DESCONTAR}`}
        </p>
      )}
    </div>
  );
}

function FaltasDeSiempre({
  formas,
  respuesta,
}: {
  readonly formas: readonly FaltaComun[];
  readonly respuesta: string;
}) {
  const encontradas = buscarFaltas(respuesta, formas);
  return (
    <div className={estilos.nota}>
      <p>
        Sólo ayuda: busca las formas que el temario da siempre por falta. No cuenta faltas ni pone nota, y lo que no
        está aquí también puede ser falta: los puntos y el descuento te los pones tú con la rúbrica oficial.
      </p>
      {encontradas.length === 0 && <p>No ha encontrado ninguna de las formas de la lista.</p>}
      <ul className="puntos">
        {encontradas.map(({ forma: { id, seccion, correcta }, escrito, indice }) => (
          <li key={`${indice}:${id}`}>
            «{escrito}»: el temario (apartado {seccion}) lo da por falta
            {correcta ? `; correcto: «${correcta.replace(/\*|\.$/g, "")}».` : "."}
          </li>
        ))}
      </ul>
    </div>
  );
}
