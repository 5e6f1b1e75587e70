import { rangoDelTopeDeModulo } from "../../../comun/memoria.ts";
import { enMayuscula } from "../../../comun/texto/textos.ts";
import { AlmacenDeNavegacion, AlmacenDeVerbos } from "../../almacenes/index.ts";
import { Boton, Interruptor, Losa } from "../../kit/index.ts";
import { TopeDeTarjetas } from "../../piezas/index.ts";
import { ParteDeModulo } from "./ParteDeModulo.tsx";
import { usarModulo } from "./usarModulo.ts";

const LO_QUE_HACE =
  "Conjugar cualquier verbo, buscar una forma, la teoría con sus fuentes y practicar, en castellano, catalán e inglés. Apagado, no aparece en la barra lateral, ni en el buscador, ni en la guía, y lo suyo no sale en el repaso.";

export function TiemposVerbales() {
  const { estado, fallo } = usarModulo(AlmacenDeVerbos);
  const { poner, atar, tope } = AlmacenDeVerbos.getState();
  const primera = estado?.lenguas.find(({ activa }) => activa)?.lengua;
  return (
    <Losa ancla="ajuste-verbos" titulo="Tiempos verbales" ayudaDe="ajustes-verbos">
      {fallo && <p>No se ha podido leer el estado del módulo.</p>}
      {estado && (
        <div className="columna-24">
          <Interruptor
            etiqueta="Encender los tiempos verbales"
            pie={LO_QUE_HACE}
            encendido={estado.activo}
            alCambiar={(encendido) => void poner("modulo", encendido)}
          />
          {estado.activo && (
            <>
              {estado.lenguas.map(({ lengua, nombre, activa, ...atadura }) => (
                <ParteDeModulo
                  key={lengua}
                  nombre={enMayuscula(nombre)}
                  pie={
                    !activa &&
                    "Apagada: no sale en ninguna pestaña ni en el repaso. Sus tarjetas se quedan donde están."
                  }
                  activa={activa}
                  alCambiar={(encendida) => poner(lengua, encendida)}
                  modulo={estado}
                  atadura={atadura}
                  alAtar={(asignatura) => atar(lengua, asignatura)}
                  explicada={lengua === primera}
                />
              ))}
              <TopeDeTarjetas
                etiqueta="Verbos en el repaso, como mucho al día"
                tope={estado.tope}
                rango={rangoDelTopeDeModulo}
                guardar={tope}
              >
                Aparte del tope de las asignaturas. De 0 a 100; a cero no sale ninguno y no se borra nada.
              </TopeDeTarjetas>
              <div>
                <Boton variante="fantasma" onClick={() => AlmacenDeNavegacion.getState().ir("verbos")}>
                  Ir a Tiempos verbales
                </Boton>
              </div>
            </>
          )}
        </div>
      )}
    </Losa>
  );
}
