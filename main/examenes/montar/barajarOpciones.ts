import { barajar } from "../../../comun/azar.ts";
import { nombraOtrasOpciones } from "../../../comun/examen/opciones.ts";
import { leerLista } from "../../../comun/objetos.ts";

interface PreguntaPorBarajar {
  /** Una lista en JSON. */
  readonly opciones: string | null;
  readonly correcta: string;
  readonly explicacion: string;
}

interface OpcionesBarajadas {
  readonly opciones: string | null;
  readonly inglesas: readonly string[];
  readonly correcta: string;
}

/** Cambia las opciones de sitio, con su versión inglesa a la par si la hay, y sigue a la buena. */
export function barajarOpciones(pregunta: PreguntaPorBarajar, inglesas: readonly string[] = []): OpcionesBarajadas {
  const { opciones, correcta, explicacion } = pregunta;
  const lista = leerLista(opciones).map(String);
  const seSabeLaBuena = /^\d+$/.test(correcta.trim()) && Number(correcta) < lista.length;
  if (!seSabeLaBuena) return { opciones, inglesas, correcta };
  // En otro orden, «A y B son correctas» o «la B es falsa porque…» serían mentira.
  if ([...lista, explicacion].some(nombraOtrasOpciones)) {
    return { opciones, inglesas, correcta: String(Number(correcta)) };
  }
  const orden = barajar(lista.map((_, i) => i));
  return {
    opciones: JSON.stringify(orden.map((i) => lista[i])),
    inglesas: inglesas.length === 0 ? inglesas : orden.map((i) => inglesas[i]!),
    correcta: String(orden.indexOf(Number(correcta))),
  };
}
