/** Cuánto escribe ORVELA en la cabecera; cada nivel incluye los anteriores. */
export const nivelesDeMensajes = [
  {
    valor: "apagado",
    titulo: "Apagado",
    que: "ORVELA no escribe ninguna línea en la cabecera. Los exámenes y lo que entra siguen viéndose en sus losas y en la bandeja.",
  },
  {
    valor: "discreto",
    titulo: "Discreto",
    que: "Sólo lo que tiene fecha: un examen o una entrega de la semana que viene, y lo que llevas hecho de esa asignatura cuando ya lo tienes encima.",
  },
  {
    valor: "normal",
    titulo: "Normal",
    que: "Lo anterior; el material que no se ha podido leer o que ha entrado y sigue sin apuntes; y el resumen de lo que acabas de terminar —un examen, un tema, el repaso—. Es como viene ORVELA.",
  },
  {
    valor: "cercano",
    titulo: "Cercano",
    que: "Todo lo anterior, y además la asignatura que lleva semanas sin una sesión, los días que llevas sin entrar y lo que llevas hoy al final del día.",
  },
] as const;

export type NivelDeMensajes = (typeof nivelesDeMensajes)[number]["valor"];
/** El que trae una carpeta de datos nueva. */
export const nivelDeMensajesDeFabrica: NivelDeMensajes = "normal";
/** Si lo guardado no se entiende, no se calla nada. */
export const nivelDeMensajesPorDefecto: NivelDeMensajes = "cercano";

export const leerNivelDeMensajes = (texto: string | null | undefined): NivelDeMensajes =>
  nivelesDeMensajes.find(({ valor }) => valor === texto)?.valor ?? nivelDeMensajesPorDefecto;

/** El resumen de lo que se acaba de terminar: un examen, un tema, el repaso. */
export const seCuentaLoTerminado = (nivel: NivelDeMensajes) => nivel === "normal" || nivel === "cercano";
