import type { NotaDeIdioma } from "../../../bridge/contrato/feynman.ts";
import { Losa } from "../../kit/index.ts";
import estilos from "../Feynman.module.css";

/** Lo que se dice del inglés de una explicación, que no cuenta en su nota. */
export function TuIngles({ nota }: { readonly nota: NotaDeIdioma }) {
  const { comentario, errores, dudosas, version_es, techo } = nota;
  return (
    <Losa titulo="Tu inglés" pie={`No cuenta en la nota. Las formas buenas se escriben a ${techo} como mucho.`}>
      <div className="columna-16">
        {comentario && <p>{comentario}</p>}
        {errores.length > 0 && (
          <ul className={`columna-16 ${estilos.errores}`}>
            {errores.map(({ dijo, mejor, porque, porEncima }) => (
              <li key={`${dijo} ${mejor}`}>
                <p>
                  <span className="solo-lector">Dijiste: </span>
                  <s lang="en">{dijo}</s>
                </p>
                <p>
                  <span className="solo-lector">Mejor: </span>
                  <span lang="en">{mejor}</span>
                </p>
                {porque && <p className="nota">{porque}</p>}
                {porEncima && <p className="nota">La revisión local cree que esta forma puede pasar de tu nivel.</p>}
              </li>
            ))}
          </ul>
        )}
        {dudosas.length > 0 && (
          <p>
            No se entendía bien: <span lang="en">{dudosas.join(" · ")}</span>
          </p>
        )}
        <details>
          <summary>Lo que se evaluó: tu explicación en español</summary>
          <p className={estilos.version}>{version_es}</p>
        </details>
      </div>
    </Losa>
  );
}
