import type { RespuestaComparada } from "../../../bridge/contrato/materias.ts";
import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";
import { leerObjeto } from "../../../comun/objetos.ts";
import { escribirAjuste, leerAjuste } from "../../datos/index.ts";

const ajuste = (materia: ClaveDeMateria) => `materias.${materia}.comparada`;

/** Está pagada: tiene que seguir ahí aunque quien la pidió mire otra pestaña, se bloquee ORVELA o se vaya la luz. */
export const guardarComparada = (materia: ClaveDeMateria, comparada: RespuestaComparada): void =>
  escribirAjuste(ajuste(materia), JSON.stringify(comparada));

export function ultimaComparada(materia: ClaveDeMateria): RespuestaComparada | null {
  const guardada = leerObjeto(leerAjuste(ajuste(materia)));
  return "correccion" in guardada ? (guardada as unknown as RespuestaComparada) : null;
}
