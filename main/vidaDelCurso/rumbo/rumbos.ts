import type { RumboGuardado, RumboNuevo, VistaDelRumbo } from "../../../bridge/contrato/rumbo.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { duracionEnPalabras } from "../../../comun/tiempo/duraciones.ts";
import { cursoActivo, cursoConResumen, esCursoDeEjemplo } from "../../cursos/index.ts";
import { consultarTodas, consultarUna, ejecutar, enTransaccionDeLaBase, insertarFila } from "../../datos/index.ts";
import { caminoHastaEtapa, sumarMeses } from "./caminos.ts";
import { crearHito, hitosDelRumbo, pasoDeEtapa } from "./hitos.ts";
import { etapasConocidas } from "./mapaDeEtapas.ts";

type Fila = Omit<RumboGuardado, "hitos">;

export function rumboActivo(): RumboGuardado | null {
  const fila = consultarUna<Fila>("SELECT * FROM rumbos WHERE activo = 1 ORDER BY id DESC LIMIT 1");
  return fila && { ...fila, hitos: hitosDelRumbo(fila.id) };
}

export function verRumbo(): VistaDelRumbo | null {
  const rumbo = rumboActivo();
  if (!rumbo) return null;
  const mesesQueQuedan = sumarMeses(
    rumbo.hitos.filter(({ estado }) => estado === "pendiente" || estado === "en curso"),
  );
  const curso = cursoActivo();
  const abierto = curso === null || esCursoDeEjemplo(curso) ? null : cursoConResumen(curso);
  return {
    ...rumbo,
    mesesQueQuedan,
    cuantoQueda: mesesQueQuedan === 0 ? "" : duracionEnPalabras(mesesQueQuedan),
    cursoAbierto: abierto && { id: abierto.id, nombre: abierto.nombre },
  };
}

export function rumbosAnteriores(): Pick<Fila, "id" | "meta" | "creado_en">[] {
  const activo = rumboActivo()?.id ?? null;
  return consultarTodas("SELECT id, meta, creado_en FROM rumbos WHERE id IS NOT ? ORDER BY id DESC", activo);
}

/** El camino sale siempre del mapa; de fuera sólo viene a dónde se quiere llegar. El nuevo pasa a ser el activo. */
export function crearRumbo({ destino, meta, ya_tiene, edad, porque, resumen }: RumboNuevo): number {
  const terminadas = etapasConocidas(ya_tiene);
  const camino = caminoHastaEtapa(
    destino,
    terminadas.map(({ clave }) => clave),
    edad,
  );
  if (!camino?.length) throw new ErrorDeUso("Ese destino no está en el mapa, o no se llega desde donde estás.");

  return enTransaccionDeLaBase(() => {
    dejarElActivo();
    const id = insertarFila("rumbos", { meta, porque, destino, resumen });
    for (const etapa of terminadas) crearHito(id, { ...pasoDeEtapa(etapa), estado: "hecho" });
    for (const etapa of camino) {
      crearHito(id, { ...pasoDeEtapa(etapa), estado: etapa === camino[0] ? "en curso" : "pendiente" });
    }
    return id;
  });
}

export function activarRumbo(id: number): void {
  enTransaccionDeLaBase(() => {
    dejarElActivo();
    const { cambios } = ejecutar(
      "UPDATE rumbos SET activo = 1, actualizado_en = datetime('now', 'localtime') WHERE id = ?",
      id,
    );
    exigirQueEstuviera(cambios);
  });
}

/** Se lleva sus paradas. */
export const borrarRumbo = (id: number): void =>
  exigirQueEstuviera(ejecutar("DELETE FROM rumbos WHERE id = ?", id).cambios);

const dejarElActivo = () => ejecutar("UPDATE rumbos SET activo = 0 WHERE activo <> 0");

function exigirQueEstuviera(cambios: number): void {
  if (cambios === 0) throw new ErrorDeUso("Ese recorrido ya no está.");
}
