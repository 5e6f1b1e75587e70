import { nivelDeMensajesDeFabrica, nivelesDeMensajes } from "../../../comun/aspecto/nivelesDeMensajes.ts";
import { AlmacenDelAspecto, Boton, Losa, TarjetaDeOpcion } from "../../kit/index.ts";
import comunes from "../losas.module.css";

/** Cuánto dice ORVELA sin que se lo pidan. */
export function MensajesDelAsistente() {
  const mensajes = AlmacenDelAspecto((aspecto) => aspecto.mensajes);
  const ponerMensajes = AlmacenDelAspecto((aspecto) => aspecto.ponerMensajes);
  return (
    <Losa
      ancla="ajuste-mensajes"
      titulo="Mensajes de ORVELA"
      ayudaDe="mensaje-del-dia"
      pie="Lo que ORVELA te dice sin que se lo pidas: la línea de debajo de tu nombre, y el par de frases que salen al corregir un examen o al acabar el repaso."
    >
      <div className="columna-24">
        <div role="group" aria-label="Cuánto te dice" className={comunes.tarjetasAnchas}>
          {nivelesDeMensajes.map(({ valor, titulo, que }) => (
            <TarjetaDeOpcion
              key={valor}
              puesta={valor === mensajes}
              etiqueta={titulo}
              pie={que}
              alElegir={() => void ponerMensajes(valor)}
            />
          ))}
        </div>
        <div className={comunes.grupo}>
          <p className={comunes.nota}>
            Cada línea sale de un dato tuyo —un examen que llega, un material que no se ha podido leer, una asignatura
            que se ha quedado atrás, las notas de antes—, y si no lo hay, no escribe nada. Ni rachas, ni puntos, ni
            ánimos.
          </p>
          {mensajes === "apagado" && (
            <p className={comunes.nota}>
              No se pierde nada: los exámenes que vienen siguen en la cuenta atrás, lo que entra, en la bandeja, y la
              nota, los aciertos y el desglose por temas, enteros en la corrección.
            </p>
          )}
          {mensajes !== nivelDeMensajesDeFabrica && (
            <div>
              <Boton tamano="sm" onClick={() => void ponerMensajes(nivelDeMensajesDeFabrica)}>
                Volver a como venía
              </Boton>
            </div>
          )}
        </div>
      </div>
    </Losa>
  );
}
