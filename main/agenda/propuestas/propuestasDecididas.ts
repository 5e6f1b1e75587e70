import { leerLista } from "../../../comun/objetos.ts";
import { escribirAjuste, leerAjuste } from "../../datos/index.ts";

const AJUSTE = "tareas.propuestas_decididas";
const LAS_QUE_SE_RECUERDAN = 2000;

type Decision = "aceptada" | "descartada";
type Decidida = readonly [clave: string, decision: Decision];

const esDecidida = (par: unknown): par is Decidida =>
  Array.isArray(par) && typeof par[0] === "string" && (par[1] === "aceptada" || par[1] === "descartada");

/** De la más antigua a la última. */
export const leerPropuestasDecididas = (): Map<string, Decision> =>
  new Map(leerLista(leerAjuste(AJUSTE)).filter(esDecidida));

const guardar = (decididas: readonly Decidida[]) => escribirAjuste(AJUSTE, JSON.stringify(decididas));

export function apuntarPropuestaDecidida(clave: string, decision: Decision): void {
  const decididas = leerPropuestasDecididas();
  decididas.delete(clave); // vuelve a entrar por el final
  guardar([...decididas.set(clave, decision)].slice(-LAS_QUE_SE_RECUERDAN));
}

/** Un número borrado vuelve a darse, y lo que se decidió de aquel evento o aviso no vale para el nuevo. */
export function olvidarPropuestasDe(origen: "evento" | "aviso", id: number): void {
  const suyas = `${origen}:${id}:`;
  if (!leerAjuste(AJUSTE)?.includes(`"${suyas}`)) return;
  guardar([...leerPropuestasDecididas()].filter(([clave]) => !clave.startsWith(suyas)));
}
