import { useState } from "react";
import {
  AlmacenDeConversaciones,
  AlmacenDeLaConversacion,
  AlmacenDelCurso,
  borrarLaConversacion,
  empezarOtraConversacion,
  ponerleAsignatura,
} from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, DialogoDeBorrar } from "../../kit/index.ts";
import estilos from "./Chat.module.css";

/** De qué asignatura es la conversación abierta, borrarla y empezar otra. */
export function SobreLaConversacion({ compacto }: { readonly compacto: boolean }) {
  const abierta = AlmacenDeLaConversacion((chat) => chat.abierta);
  const pensando = AlmacenDeLaConversacion((chat) => chat.peticion !== null);
  const [borrando, ponerBorrando] = useState(false);
  if (abierta === null) return null;
  return (
    <div className={estilos.sobre}>
      <AsignaturaDeLaConversacion />
      <Boton variante="fantasma" tamano="sm" icono="papelera" disabled={pensando} onClick={() => ponerBorrando(true)}>
        {compacto ? "Borrar" : "Borrar esta conversación"}
      </Boton>
      <Boton tamano="sm" icono="mas" onClick={empezarOtraConversacion}>
        {compacto ? "Nueva" : "Conversación nueva"}
      </Boton>
      <DialogoDeBorrar
        abierto={borrando}
        titulo="Borrar esta conversación"
        vaALaPapelera={false}
        alCerrar={() => ponerBorrando(false)}
        alBorrar={borrarLaConversacion}
      >
        <p>Se borra con todos sus mensajes. Lo que se creó desde ella —exámenes, tarjetas, eventos— se queda.</p>
      </DialogoDeBorrar>
    </div>
  );
}

function AsignaturaDeLaConversacion() {
  const abierta = AlmacenDeLaConversacion((chat) => chat.abierta);
  const conversacion = AlmacenDeConversaciones(({ conversaciones }) =>
    conversaciones?.find(({ id }) => id === abierta),
  );
  const pensando = AlmacenDeLaConversacion((chat) => chat.peticion !== null);
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  // La del teléfono habla de todas, y la de un día del Diario, de ninguna.
  if (!conversacion || conversacion.del_movil === 1 || conversacion.del_diario === 1 || asignaturas.length === 0) {
    return null;
  }
  return (
    <CampoDeSeleccion
      etiqueta="Asignatura de esta conversación"
      etiquetaOculta
      disabled={pensando}
      opciones={[
        { valor: "", titulo: "Sin asignatura" },
        ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
      ]}
      value={conversacion.asignatura_id ?? ""}
      onChange={({ target }) => void ponerleAsignatura(target.value === "" ? null : Number(target.value))}
    />
  );
}
