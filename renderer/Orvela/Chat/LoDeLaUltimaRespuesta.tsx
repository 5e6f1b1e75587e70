import { useState } from "react";
import type { PropuestaDeOrvela, RespuestaDeOrvela } from "../../../bridge/contrato/orvela.ts";
import { AlmacenDeConversaciones } from "../../almacenes/index.ts";
import { Boton, Insignia } from "../../kit/index.ts";
import { rotulosDeHerramientas } from "../../piezas/index.ts";
import estilos from "./Chat.module.css";

/** Lo que propone hacer, y lo que ha mirado para contestar. */
export function LoDeLaUltimaRespuesta() {
  const propuestas = AlmacenDeConversaciones((chat) => chat.propuestas);
  const noSeHaLeido = AlmacenDeConversaciones((chat) => chat.noSeHaLeido);
  const inglesRevisado = AlmacenDeConversaciones((chat) => chat.inglesRevisado);
  const haciendo = AlmacenDeConversaciones((chat) => chat.haciendo);
  // A veces el modelo pide una herramienta que no existe: no ha hecho nada.
  const hecho = [...new Set(haciendo)].flatMap((nombre) => rotulosDeHerramientas[nombre] ?? []);
  return (
    <>
      {propuestas.length > 0 && (
        <ul aria-label="Lo que propone Orvela" className={estilos.propuestas}>
          {propuestas.map((propuesta) => (
            <Propuesta key={propuesta.id} propuesta={propuesta} />
          ))}
        </ul>
      )}
      {noSeHaLeido !== null && <p className={estilos.nota}>{noSeHaLeido}</p>}
      {inglesRevisado && !inglesRevisado.dentro && <InglesPorEncima {...inglesRevisado} />}
      {hecho.length > 0 && (
        <div className={estilos.haciendo}>
          {hecho.map((rotulo) => (
            <Insignia key={rotulo}>{rotulo}</Insignia>
          ))}
        </div>
      )}
    </>
  );
}

const InglesPorEncima = ({ techo, estimado, motivos }: NonNullable<RespuestaDeOrvela["inglesRevisado"]>) => (
  <div role="status" className={estilos.nota}>
    <p>
      Su inglés de esta respuesta se sale de tu nivel + 1 ({techo}): parece más bien {estimado}. {motivos.join(" ")}{" "}
      Pídeselo más sencillo si te cuesta.
    </p>
    <details>
      <summary>Cómo se mira</summary>
      <p>
        La revisión es por reglas, sin modelo y sin coste: mira el largo de las frases, las palabras poco corrientes y
        algunos tiempos verbales. No entiende lo que dice, no es una medida oficial y puede equivocarse en los dos
        sentidos. Mira lo que Orvela escribe en inglés, lo hayas pedido en el selector o venga del dial de Ajustes; lo
        que no puede separar es una respuesta en español con frases sueltas en inglés sin marcar, y ésa no la revisa. Lo
        que pasa de tu nivel se avisa; no se reescribe, porque reescribir cuesta.
      </p>
    </details>
  </div>
);

function Propuesta({ propuesta: { id, resumen } }: { readonly propuesta: PropuestaDeOrvela }) {
  const [ocupada, ponerOcupada] = useState(false);
  const { confirmar, descartar } = AlmacenDeConversaciones.getState();
  const decidir = async (hacer: (propuesta: string) => Promise<void>) => {
    ponerOcupada(true);
    await hacer(id);
    ponerOcupada(false);
  };
  return (
    <li className={estilos.propuesta}>
      <p>
        <span className={estilos.nota}>Propone</span> {resumen}
      </p>
      <div className={estilos.decidir}>
        <Boton variante="primario" tamano="sm" cargando={ocupada} onClick={() => void decidir(confirmar)}>
          Hacerlo
        </Boton>
        <Boton variante="fantasma" tamano="sm" disabled={ocupada} onClick={() => void decidir(descartar)}>
          No
        </Boton>
      </div>
    </li>
  );
}
