import { useState } from "react";
import type { PropuestaDeOrvela, RespuestaDeOrvela } from "../../../bridge/contrato/orvela.ts";
import { enumerar } from "../../../comun/texto/textos.ts";
import { AlmacenDeLaConversacion } from "../../almacenes/index.ts";
import { Boton, Insignia } from "../../kit/index.ts";
import { rotulosDeHerramientas } from "../../piezas/index.ts";
import estilos from "./Chat.module.css";

/** Lo que propone hacer, y lo que ha mirado para contestar. */
export function LoDeLaUltimaRespuesta() {
  const propuestas = AlmacenDeLaConversacion((chat) => chat.propuestas);
  const noSeHaLeido = AlmacenDeLaConversacion((chat) => chat.noSeHaLeido);
  const inglesRevisado = AlmacenDeLaConversacion((chat) => chat.inglesRevisado);
  const hizo = AlmacenDeLaConversacion((chat) => chat.hizo);
  // A veces el modelo pide una herramienta que no existe: no ha hecho nada.
  const hecho = [...new Set(hizo.map(({ nombre }) => nombre))].flatMap((nombre) => rotulosDeHerramientas[nombre] ?? []);
  // Así se ve si ha buscado lo que era antes de creer que no está.
  const noSale = [...new Set(hizo.flatMap((cosa) => (cosa.noSale ? `«${cosa.noSale}»` : [])))];
  return (
    <>
      {propuestas.length > 0 && (
        <ul aria-label="Lo que propone Orvela" className="columna-8">
          {propuestas.map((propuesta) => (
            <Propuesta key={propuesta.id} propuesta={propuesta} />
          ))}
        </ul>
      )}
      {noSeHaLeido !== null && <p className="nota">{noSeHaLeido}</p>}
      {inglesRevisado && !inglesRevisado.dentro && <InglesPorEncima {...inglesRevisado} />}
      {noSale.length > 0 && <p className="nota">Ha buscado {enumerar(noSale)}, y no sale en tu material.</p>}
      {hecho.length > 0 && (
        <div className="fila">
          {hecho.map((rotulo) => (
            <Insignia key={rotulo}>{rotulo}</Insignia>
          ))}
        </div>
      )}
    </>
  );
}

const InglesPorEncima = ({ techo, estimado, motivos }: NonNullable<RespuestaDeOrvela["inglesRevisado"]>) => (
  <div role="status" className="nota">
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
  const { confirmar, descartar } = AlmacenDeLaConversacion.getState();
  const decidir = async (hacer: (propuesta: string) => Promise<void>) => {
    ponerOcupada(true);
    await hacer(id);
    ponerOcupada(false);
  };
  return (
    <li className={estilos.propuesta}>
      <p>
        <span className="nota">Propone</span> {resumen}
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
