import type { TrabajoEnCola, TrabajoFallido } from "../../bridge/contrato/sistema.ts";
import { consultarTodas } from "../datos/index.ts";

const LIMITE = 40;

const NOMBRES: Readonly<Record<string, string>> = {
  extraer_texto: "Sacarle el texto a un fichero",
  clasificar_fuente: "Colocar el material en su asignatura",
  apuntes_solos: "Escribir los apuntes, sola",
  esquema_solo: "Dibujar el esquema, sola",
  preguntas_solas: "Hacer preguntas, sola",
  prevision_sola: "Lo que va a caer, sola",
};

type Fila<T> = Omit<T, "que"> & { readonly tipo: string };

const ponerNombre = <T>({ tipo, ...fila }: Fila<T>) => ({ ...fila, que: NOMBRES[tipo] ?? tipo.replaceAll("_", " ") });

/** Lo que se está haciendo y lo que espera su turno, en el orden en que se hará. */
export const colaEntera = (): TrabajoEnCola[] =>
  consultarTodas<Fila<TrabajoEnCola>>(
    `SELECT id, tipo, estado, intentos, COALESCE(empezado_en, creado_en) AS cuando
     FROM trabajos WHERE estado IN ('pendiente', 'corriendo') ORDER BY estado = 'pendiente', prioridad, id LIMIT ?`,
    LIMITE,
  ).map(ponerNombre<TrabajoEnCola>);

export const ultimosFallos = (): TrabajoFallido[] =>
  consultarTodas<Fila<TrabajoFallido>>(
    `SELECT id, tipo, COALESCE(NULLIF(error, ''), 'Falló sin dejar dicho por qué.') AS error, intentos,
       terminado_en AS cuando
     FROM trabajos WHERE estado = 'error' ORDER BY COALESCE(terminado_en, creado_en) DESC, id DESC LIMIT ?`,
    LIMITE,
  ).map(ponerNombre<TrabajoFallido>);
