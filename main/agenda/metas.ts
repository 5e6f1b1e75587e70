import type { MetaNueva } from "../../bridge/contrato/metas.ts";
import { ejecutar, insertarFila } from "../datos/index.ts";

interface MetaDelCurso extends MetaNueva {
  readonly estudio_id: number | null;
}

export const crearMeta = (meta: MetaDelCurso): number => insertarFila("metas", { ...meta });

/** Lo que lleva una meta que se cuenta a mano; llegar al objetivo la da por conseguida, y bajar de él se lo quita. */
export const anotarProgresoDeMeta = (id: number, hecho: number): void =>
  void ejecutar(
    `UPDATE metas SET hecho = MAX(0, @hecho),
       conseguida_en = CASE WHEN @hecho >= objetivo THEN COALESCE(conseguida_en, @ahora) END
     WHERE id = @id AND medida = 'a_mano'`,
    { id, hecho, ahora: new Date().toISOString() },
  );
