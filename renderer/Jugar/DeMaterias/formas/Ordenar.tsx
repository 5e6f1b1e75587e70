import { useState } from "react";
import { Boton, unir } from "../../../kit/index.ts";
import comunes from "../../enJuego/enJuego.module.css";
import { usarFocoDelJuego } from "../../enJuego/usarFocoDelJuego.ts";
import estilos from "../DeMaterias.module.css";
import type { Preguntando } from "../forma.ts";
import { Enunciado } from "../../enJuego/Enunciado.tsx";
import { barajarSitios } from "../../enJuego/opcionesBarajadas.ts";

export function Ordenar({ pregunta, correccion, enviando, responder }: Preguntando<"ordenar">) {
  const { enunciado, inicio, pasos } = pregunta;
  const [barajados] = useState(() => barajarSitios(pasos));
  const [orden, ponerOrden] = useState<readonly number[]>([]);
  const quedan = barajados.filter((paso) => !orden.includes(paso));
  usarFocoDelJuego(correccion ? "siguiente" : "contestar", quedan.length);
  return (
    <>
      <Enunciado texto={enunciado} />
      {inicio !== null && (
        <p>
          Empieza: <strong>{inicio}</strong>
        </p>
      )}
      <div className={comunes.columnas}>
        {!correccion && (
          <section>
            <h4>Pasos por colocar</h4>
            <ul
              aria-label="Pasos por colocar"
              className={estilos.pasos}
              data-foco={quedan.length > 0 ? "contestar" : undefined}
            >
              {quedan.map((paso) => (
                <li key={paso}>
                  <button type="button" className={estilos.paso} onClick={() => ponerOrden([...orden, paso])}>
                    {pasos[paso]}
                  </button>
                </li>
              ))}
            </ul>
          </section>
        )}
        <section>
          <h4>Tu orden</h4>
          <ol aria-label="Tu orden" className={estilos.pasos}>
            {orden.map((paso, i) => {
              const como = correccion?.posiciones && (correccion.posiciones[i] ? estilos.bien : estilos.mal);
              return (
                <li key={paso} className={unir(estilos.paso, como)}>
                  {i + 1}. {pasos[paso]}
                </li>
              );
            })}
          </ol>
        </section>
      </div>
      {!correccion && (
        <div className={estilos.botones}>
          <Boton
            variante="primario"
            data-foco={quedan.length === 0 ? "contestar" : undefined}
            cargando={enviando}
            disabled={quedan.length > 0}
            onClick={() => void responder({ orden })}
          >
            Comprobar
          </Boton>
          <Boton variante="fantasma" disabled={orden.length === 0} onClick={() => ponerOrden(orden.slice(0, -1))}>
            Quitar el último
          </Boton>
        </div>
      )}
    </>
  );
}
