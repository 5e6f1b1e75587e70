import type { ClaseDePrueba } from "../../../bridge/contrato/oposiciones.ts";
import { Boton, Losa } from "../../kit/index.ts";
import { BotonQuePregunta } from "../../piezas/index.ts";
import estilos from "../Oposiciones.module.css";
import { escribirTiempo } from "./escribirTiempo.ts";
import type { PruebaAMedias, Pruebas } from "./usarPruebas.ts";

const NOMBRE: Record<ClaseDePrueba, string> = {
  examen: "un examen",
  simulacro: "un simulacro",
  supuesto: "un supuesto",
};

/** Para seguir con lo que se dejó o, si se quiere hacer otra cosa, decidir antes. */
export function LoQueQuedoAMedias({ pruebas }: { readonly pruebas: Pruebas }) {
  const { aMedias, espera, abriendo, seguir, empezar, descartar } = pruebas;
  if (!aMedias) return null;
  const { titulo, que } = aMedias.prueba;
  if (espera !== null) {
    return (
      <div role="alert">
        <Losa>
          <div className="columna-16">
            <p className={estilos.frase}>
              Tienes {NOMBRE[que]} a medias («{titulo}»). Si empiezas otro, lo que llevas de aquél se descarta.
            </p>
            <div className={estilos.fila}>
              <Boton variante="primario" onClick={seguir}>
                Seguir con el que tenía
              </Boton>
              <Boton cargando={abriendo !== null} onClick={() => void empezar(espera)}>
                Descartarlo y empezar otro
              </Boton>
            </div>
          </div>
        </Losa>
      </div>
    );
  }
  return (
    <Losa brillo>
      <div className="columna-16">
        <div>
          <p>
            Tienes {NOMBRE[que]} a medias: <strong>{titulo}</strong>.
          </p>
          <p className={estilos.nota}>{decirPorDondeVa(aMedias)}</p>
        </div>
        <div className={estilos.fila}>
          <Boton variante="primario" tamano="lg" onClick={seguir}>
            Seguir
          </Boton>
          <BotonQuePregunta
            pregunta="Lo que has contestado se perderá. ¿Lo descarto?"
            si="Sí, descartar"
            alConfirmar={() => void descartar()}
          >
            Descartar
          </BotonQuePregunta>
        </div>
      </div>
    </Losa>
  );
}

function decirPorDondeVa({ borrador, prueba }: PruebaAMedias): string {
  const conReloj = prueba.que !== "supuesto";
  const llevas = `Llevas ${Object.keys(borrador.elegidas).length} de ${prueba.preguntas.length} contestadas`;
  const tiempo = conReloj ? ` y ${escribirTiempo(borrador.segundos)} de reloj` : "";
  const fuera = conReloj && prueba.minutos !== null ? "; el rato que has estado fuera no ha contado" : "";
  return `${llevas}${tiempo}. Sigues donde lo dejaste${fuera}.`;
}
