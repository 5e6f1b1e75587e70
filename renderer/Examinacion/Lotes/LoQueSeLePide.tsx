import { useCallback } from "react";
import { usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { decirLasQueYaHay, sinPerfil, temasQueSePiden } from "./frasesDelLote.ts";
import estilos from "./Lotes.module.css";

interface Props {
  readonly apunteId: number;
  readonly cuantas: number;
}

/** Lo que se le dice a quien las escribe, además del apunte. */
export function LoQueSeLePide({ apunteId, cuantas }: Props) {
  const leer = useCallback(() => orvela.preguntas.loQueSeLePide({ apunteId, cuantas }), [apunteId, cuantas]);
  const { datos: pedido } = usarLectura(leer);
  if (!pedido) return null;
  const temas = temasQueSePiden(pedido.perfil);
  const lasQueYaHay = decirLasQueYaHay(pedido);
  return (
    <section className={estilos.caja}>
      <h4>Lo que se le va a pedir</h4>
      {temas.length === 0 ? (
        <p>{sinPerfil}</p>
      ) : (
        <>
          <p>Con lo que llevas contestado en los exámenes de este curso, más de estos temas y en este orden:</p>
          <ul className="puntos">
            {temas.map((tema) => (
              <li key={tema}>{tema}</li>
            ))}
          </ul>
          <p>Manda el apunte: de lo que no cubra no se escribe nada, aunque salga en la lista.</p>
        </>
      )}
      {lasQueYaHay && <p>{lasQueYaHay}</p>}
    </section>
  );
}
