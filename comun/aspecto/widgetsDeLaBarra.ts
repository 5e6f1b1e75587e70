import { valorDeJson } from "../objetos.ts";

/** Los widgets que caben en la barra lateral, en el orden en que se ofrecen. */
export const WIDGETS_DE_LA_BARRA = [
  { clave: "reloj", nombre: "Reloj", pie: "La hora, con la esfera que elijas.", pideMusica: false },
  { clave: "musica", nombre: "Qué suena", pie: "Lo que suena, y sus botones.", pideMusica: true },
  { clave: "examen", nombre: "Próximo examen", pie: "Cuánto falta para el siguiente.", pideMusica: false },
  { clave: "repaso", nombre: "Repaso de hoy", pie: "Cuántas tarjetas quedan, y empezar.", pideMusica: false },
  { clave: "tareas", nombre: "Tareas", pie: "Cuántas quedan esta semana.", pideMusica: false },
  { clave: "cronometro", nombre: "Cronómetro", pie: "El tiempo que llevas estudiando.", pideMusica: false },
] as const;
export type ClaveDeWidget = (typeof WIDGETS_DE_LA_BARRA)[number]["clave"];

export const esClaveDeWidget = (valor: unknown): valor is ClaveDeWidget =>
  WIDGETS_DE_LA_BARRA.some(({ clave }) => clave === valor);

export const widgetsQueSeOfrecen = (hayMusica: boolean) =>
  WIDGETS_DE_LA_BARRA.filter(({ pideMusica }) => hayMusica || !pideMusica);

/** Los que hay puestos, sin repetidos ni desconocidos. Una lista vacía es que no se quiere ninguno. */
export function leerWidgetsDeLaBarra(guardado: string | null | undefined, hayMusica: boolean): ClaveDeWidget[] {
  const ofrecidos = new Set<unknown>(widgetsQueSeOfrecen(hayMusica).map(({ clave }) => clave));
  const lista = valorDeJson(guardado ?? "");
  const puestos = Array.isArray(lista) ? lista : ["reloj", "musica"];
  return [...new Set(puestos.filter(esClaveDeWidget))].filter((clave) => ofrecidos.has(clave));
}
