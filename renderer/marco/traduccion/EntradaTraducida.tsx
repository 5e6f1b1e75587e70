import type { EntradaDeTraduccion } from "../../../bridge/contrato/ingles.ts";
import { Insignia } from "../../kit/index.ts";
import { BotonDeEscuchar, PruebaDePronunciacion } from "../../piezas/pronunciacion/index.ts";
import estilos from "./traduccion.module.css";

const TIPOS_QUE_SE_DICEN: Partial<Record<EntradaDeTraduccion["tipo"], string>> = {
  falso_amigo: "falso amigo",
  tecnico: "técnico",
};

/** Un párrafo entero a ese tamaño dejaría su traducción fuera de la vista. */
const LARGO_DE_UN_TITULAR = 60;

export function EntradaTraducida({ entrada }: { readonly entrada: EntradaDeTraduccion }) {
  const { termino_en, termino_es, fonetica, registro, ejemplos, nota_uso, otras_acepciones } = entrada;
  const esLargo = termino_en.length > LARGO_DE_UN_TITULAR;
  const datos = [entrada.categoria, registro, entrada.nivel_mcer, TIPOS_QUE_SE_DICEN[entrada.tipo]].filter(Boolean);
  return (
    <div className={estilos.entrada}>
      <div>
        <p lang="en" data-largo={esLargo || undefined} className={estilos.termino}>
          {termino_en}
        </p>
        {fonetica !== null && <p className={estilos.fonetica}>{fonetica}</p>}
        <p className={estilos.traduccion}>{termino_es}</p>
      </div>
      <div className="fila">
        {datos.map((dato) => (
          <Insignia key={dato}>{dato}</Insignia>
        ))}
      </div>
      {registro === null && !esLargo && (
        <p className="nota">De esta no ha dicho el registro: dala por neutra mientras no sepas otra cosa.</p>
      )}
      <PruebaDePronunciacion texto={entrada.ejemplo_en ?? termino_en}>
        <BotonDeEscuchar texto={termino_en} />
      </PruebaDePronunciacion>
      {ejemplos.length > 0 && (
        <div>
          <h3>Así se usa</h3>
          <ul className={estilos.ejemplos}>
            {ejemplos.map(({ en, es }) => (
              <li key={en}>
                <p lang="en">{en}</p>
                {es !== null && <p className="nota">{es}</p>}
              </li>
            ))}
          </ul>
        </div>
      )}
      {nota_uso !== null && (
        <div className={estilos.cuidado}>
          <h3>Cuidado con ésta</h3>
          <p>{nota_uso}</p>
        </div>
      )}
      {otras_acepciones.length > 0 && <p className="nota">También: {otras_acepciones.join(" · ")}</p>}
    </div>
  );
}
