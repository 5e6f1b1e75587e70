import type { Conversacion } from "../../bridge/contrato/orvela.ts";
import { formatearMarcaDeTiempo } from "../../comun/tiempo/fechas.ts";
import { contar } from "../../comun/texto/textos.ts";
import { abrirConversacion, AlmacenDeConversaciones, AlmacenDeLaConversacion } from "../almacenes/index.ts";
import { agruparConversacionesPorAsignatura, tituloDeConversacion } from "./agruparConversaciones.ts";
import estilos from "./Orvela.module.css";

const describir = ({ ultimo, creado_en, cuantos }: Conversacion): string =>
  `${formatearMarcaDeTiempo(ultimo ?? creado_en)} · ${contar(cuantos, "mensaje", "mensajes")}`;

export function ListaDeConversaciones() {
  const conversaciones = AlmacenDeConversaciones((chat) => chat.conversaciones);
  const filtro = AlmacenDeConversaciones((chat) => chat.filtro);
  const abierta = AlmacenDeLaConversacion((chat) => chat.abierta);

  if (conversaciones === undefined) return null;
  if (conversaciones === null) return <p className="nota">No se han podido leer tus conversaciones.</p>;
  if (conversaciones.length === 0) {
    return (
      <p className="nota">
        {filtro === null ? "Todavía no hay ninguna conversación." : "No hay ninguna con este filtro."}
      </p>
    );
  }
  return agruparConversacionesPorAsignatura(conversaciones).map((grupo) => (
    <section key={grupo.asignatura} aria-label={grupo.asignatura}>
      {filtro === null && <h2 className={estilos.grupo}>{grupo.asignatura}</h2>}
      <ul>
        {grupo.conversaciones.map((una) => (
          <li key={una.id}>
            <button
              type="button"
              className={estilos.conversacion}
              aria-current={una.id === abierta ? "true" : undefined}
              onClick={() => void abrirConversacion(una.id)}
            >
              <span className={estilos.titulo} title={tituloDeConversacion(una)}>
                {tituloDeConversacion(una)}
              </span>
              <span className="nota">{describir(una)}</span>
            </button>
          </li>
        ))}
      </ul>
    </section>
  ));
}
