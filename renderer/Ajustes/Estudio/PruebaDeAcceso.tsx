import { rangoDelTopeDeModulo } from "../../../comun/memoria.ts";
import { AlmacenDeMaterias, AlmacenDeNavegacion, hayMateriaActiva } from "../../almacenes/index.ts";
import { Boton, Losa } from "../../kit/index.ts";
import { TopeDeTarjetas } from "../../piezas/index.ts";
import comunes from "../losas.module.css";
import { ParteDeModulo } from "./ParteDeModulo.tsx";
import { usarModulo } from "./usarModulo.ts";

const LO_QUE_HACE =
  "Son para la prueba de acceso a la universidad para mayores de 25 años de Cataluña: el temario de cada materia y preguntas para practicar, y lo que falles va al repaso. Enciende las que te tocan. Una materia apagada no está en la barra lateral, ni en el buscador, ni en la guía, y sus tarjetas no salen en el repaso; no se borra ninguna.";

const FASES = { general: "Fase general.", especifica: "Fase específica." } as const;

export function PruebaDeAcceso() {
  const { estado, fallo } = usarModulo(AlmacenDeMaterias);
  const { poner, atar, tope } = AlmacenDeMaterias.getState();
  const primera = estado?.materias.find(({ activa }) => activa)?.clave;
  return (
    <Losa ancla="ajuste-prueba-de-acceso" titulo="Prueba de acceso" ayudaDe="ajustes-prueba">
      {fallo && <p>No se ha podido leer el estado de las materias.</p>}
      {estado && (
        <div className="columna-24">
          <p className={comunes.nota}>{LO_QUE_HACE}</p>
          {estado.materias.map(({ clave, nombre, fase, activa, ...atadura }) => (
            <ParteDeModulo
              key={clave}
              nombre={nombre}
              pie={`${FASES[fase]}${activa ? "" : " Apagada."}`}
              activa={activa}
              alCambiar={(encendida) => poner(clave, encendida)}
              modulo={estado}
              atadura={atadura}
              alAtar={(asignatura) => atar(clave, asignatura)}
              explicada={clave === primera}
            />
          ))}
          <p className={comunes.nota}>De las nueve materias de la prueba, ORVELA trae éstas.</p>
          <TopeDeTarjetas
            etiqueta="Tarjetas de la prueba en el repaso, como mucho al día"
            tope={estado.tope}
            rango={rangoDelTopeDeModulo}
            guardar={tope}
          >
            Aparte del tope de las asignaturas. De 0 a 100; a cero no sale ninguna y no se borra nada.
          </TopeDeTarjetas>
          {hayMateriaActiva(estado) && (
            <div>
              <Boton variante="fantasma" onClick={() => AlmacenDeNavegacion.getState().ir("prueba")}>
                Ir a Prueba de acceso
              </Boton>
            </div>
          )}
        </div>
      )}
    </Losa>
  );
}
