import { contar } from "../../comun/texto/textos.ts";
import { AlmacenDeConversaciones } from "../almacenes/index.ts";
import { agruparConversacionesPorAsignatura, tituloDeConversacion } from "./agruparConversaciones.ts";
import estilos from "./Orvela.module.css";

export function ListaDeConversaciones() {
  const conversaciones = AlmacenDeConversaciones((chat) => chat.conversaciones);
  const filtro = AlmacenDeConversaciones((chat) => chat.filtro);
  const abierta = AlmacenDeConversaciones((chat) => chat.abierta);
  const { abrir } = AlmacenDeConversaciones.getState();

  if (conversaciones === undefined) return null;
  if (conversaciones === null) return <p className={estilos.nota}>No se han podido leer tus conversaciones.</p>;
  if (conversaciones.length === 0) {
    return (
      <p className={estilos.nota}>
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
              onClick={() => void abrir(una.id)}
            >
              <span className={estilos.titulo}>{tituloDeConversacion(una)}</span>
              <span className={estilos.nota}>{contar(una.cuantos, "mensaje", "mensajes")}</span>
            </button>
          </li>
        ))}
      </ul>
    </section>
  ));
}
