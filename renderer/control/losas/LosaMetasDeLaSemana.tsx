import type { Meta } from "../../../bridge/contrato/metas.ts";
import { enumerar } from "../../../comun/texto/textos.ts";
import { EstadoDeCarga, Losa, usarCarga } from "../../kit/index.ts";
import { IrASeccion } from "../../piezas/index.ts";
import { FilaDeMeta, traerMetasDeHoy } from "../../piezas/metas/index.ts";
import estilos from "./losas.module.css";

const A_LA_VISTA = 3;

/** Las metas que antes vencen. Sin ninguna, no sale. */
export function LosaMetasDeLaSemana() {
  const carga = usarCarga(traerMetasDeHoy);
  if (carga.fallo === null && !carga.datos?.length) return null;
  const enMarcha = carga.datos?.filter(({ conseguida_en }) => conseguida_en === null).length ?? 0;
  return (
    <Losa
      nivel={3}
      titulo="Lo que te has propuesto"
      ayudaDe="metas"
      pie={
        enMarcha > A_LA_VISTA
          ? `Las tres que antes vencen. Tienes ${enMarcha - A_LA_VISTA} más en marcha.`
          : "Lo que está en marcha ahora mismo."
      }
      accion={<IrASeccion cual="metas">Ver todas</IrASeccion>}
    >
      <EstadoDeCarga carga={carga}>{(metas) => <Metas metas={metas} />}</EstadoDeCarga>
    </Losa>
  );
}

function Metas({ metas }: { readonly metas: readonly Meta[] }) {
  const conseguidas = metas.filter(({ conseguida_en }) => conseguida_en !== null);
  const enMarcha = metas.filter(({ conseguida_en }) => conseguida_en === null);
  return (
    <div className="columna-16">
      {conseguidas.length > 0 && (
        <p>
          {conseguidas.length === 1 ? "Conseguida hoy" : "Conseguidas hoy"}:{" "}
          {enumerar(conseguidas.map(({ titulo }) => `«${titulo}»`))}.
        </p>
      )}
      {enMarcha.length > 0 && (
        <ul className="columna-16">
          {enMarcha.slice(0, A_LA_VISTA).map((meta) => (
            <li key={meta.id} className="columna-4">
              <span className={estilos.titulo}>{meta.titulo}</span>
              <FilaDeMeta meta={meta} />
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}
