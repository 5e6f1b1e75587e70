import type { MemoriaDeTema } from "../../../bridge/contrato/repaso.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDelCurso, irAAsignatura } from "../../almacenes/index.ts";
import estilos from "./Memoria.module.css";

/** Por dónde volver a estudiar: los temas que más se van, con la puerta a su temario. */
export function TemasQueSeOlvidan({ temas }: { readonly temas: readonly MemoriaDeTema[] | null }) {
  if (!temas?.length) return null;
  return (
    <section aria-label="Los temas que más se te van" className={`columna-8 ${estilos.temas}`}>
      <h3>Los temas que más se te van</h3>
      <ul>
        {temas.map((tema) => (
          <Tema key={tema.id} tema={tema} />
        ))}
      </ul>
      <p className="nota">Pulsa uno para volver a estudiarlo antes de seguir repasándolo.</p>
    </section>
  );
}

function Tema({ tema: { titulo, asignatura_id, olvidos, maduras, tarjetas } }: { readonly tema: MemoriaDeTema }) {
  const asignatura = AlmacenDelCurso(
    ({ asignaturas }) => asignaturas.find(({ id }) => id === asignatura_id)?.nombre ?? "",
  );
  return (
    <li>
      <button type="button" className={estilos.tema} onClick={() => irAAsignatura(asignatura_id, "temario")}>
        <span className={estilos.titulo}>{titulo}</span>
        <span className="nota">
          {asignatura} · «Otra vez» {contar(olvidos, "vez", "veces")} en 30 días · {maduras} de{" "}
          {contar(tarjetas, "tarjeta madura", "tarjetas maduras")}
        </span>
      </button>
    </li>
  );
}
