import type { ReactNode } from "react";
import type { LoQueSeResisteEnIngles as LoQueSeResiste } from "../../../bridge/contrato/ingles.ts";
import type { ResumenDeRepaso } from "../../../bridge/contrato/repaso.ts";
import { adaptarAtajo, contar } from "../../../comun/texto/textos.ts";
import { hacerConAviso, recargarResumen } from "../../almacenes/index.ts";
import { Boton, Fallo, Insignia, Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./Ingles.module.css";
import { usarAlDiaConFallo } from "../Memoria/usarAlDiaConFallo.ts";

const conSuTecla = (texto: string) => adaptarAtajo(texto, orvela.entorno.teclaComando);
const contarVeces = (veces: number) => contar(veces, "vez", "veces");

const leerLoQueSeResiste = () => orvela.ingles.loQueSeResiste();

export function LoQueSeResisteEnIngles({ resumen }: { readonly resumen: ResumenDeRepaso }) {
  const { leido, fallo } = usarAlDiaConFallo(resumen, leerLoQueSeResiste);
  const hayAlgo = leido && leido.enunciados.length + leido.palabras.length + leido.errores.length > 0;
  if (!hayAlgo && fallo === null) return null;
  return (
    <Losa
      nivel={3}
      titulo="Lo que se te resiste en inglés"
      pie={conSuTecla("Nada de esto cuenta en tus notas. Para guardar una palabra, subráyala y pulsa Ctrl+T.")}
    >
      <Fallo porque={fallo} />
      {hayAlgo && (
        <div className="columna-16">
          <Enunciados enunciados={leido.enunciados} />
          <Palabras palabras={leido.palabras} />
          <Errores errores={leido.errores} />
        </div>
      )}
    </Losa>
  );
}

const Apartado = ({ entrada, children }: { readonly entrada: string; readonly children: readonly ReactNode[] }) =>
  children.length > 0 && (
    <div>
      <p className="nota">{entrada}</p>
      <ul className={estilos.lista}>{children}</ul>
    </div>
  );

const Enunciados = ({ enunciados }: Pick<LoQueSeResiste, "enunciados">) => (
  <Apartado entrada="Preguntas de tus prácticas que fallaste en inglés y acertaste en español. Cada una se va de aquí cuando la aciertas dos veces más en inglés y en español, comprobándola y con la práctica corregida; «Seguir sin comprobar» no cuenta. También se va si quitas su versión en inglés o cambias la española.">
    {enunciados.map(({ respuestaId, enunciado_en, enunciado_es, asignatura_nombre, veces }) => (
      <li key={respuestaId}>
        <p lang="en">{enunciado_en}</p>
        {enunciado_es && <p className="nota">{enunciado_es}</p>}
        <div className={estilos.datos}>
          {asignatura_nombre && <Insignia>{asignatura_nombre}</Insignia>}
          <span>{contarVeces(veces)}</span>
        </div>
      </li>
    ))}
  </Apartado>
);

const Palabras = ({ palabras }: Pick<LoQueSeResiste, "palabras">) => (
  <Apartado entrada="Palabras que has marcado tú al traducirlas.">
    {palabras.map(({ id, termino_en, termino_es, fonetica, contexto_original, asignatura_nombre }) => (
      <li key={id}>
        <p>
          <i lang="en">{termino_en}</i> {fonetica && <span className={estilos.fonetica}>{fonetica}</span>}
        </p>
        <p>{termino_es}</p>
        {contexto_original && (
          <p lang="en" className="nota">
            {contexto_original}
          </p>
        )}
        <div className={estilos.datos}>
          {asignatura_nombre && <Insignia>{asignatura_nombre}</Insignia>}
          <Boton variante="fantasma" tamano="sm" onClick={() => void yaNoSeResiste(id)}>
            Ya no se me resiste
          </Boton>
        </div>
      </li>
    ))}
  </Apartado>
);

/** Desde el panel de traducir habría que pagar otra vez la traducción para desmarcarla. */
async function yaNoSeResiste(palabra: number): Promise<void> {
  const hecho = await hacerConAviso(
    () => orvela.vocabulario.seResiste(palabra, false),
    "Quitada de «Lo que se te resiste en inglés».",
  );
  if (hecho) recargarResumen.repaso();
}

const Errores = ({ errores }: Pick<LoQueSeResiste, "errores">) => (
  <Apartado entrada="Lo que se te escapa al explicar en inglés, de los últimos tres meses.">
    {errores.map(({ id, titulo, veces, ejemplo_mal, ejemplo_bien, explicacion }) => (
      <li key={id}>
        <p>
          {titulo} <span className="nota">{contarVeces(veces)}</span>
        </p>
        {ejemplo_mal && ejemplo_bien && (
          <p>
            <span className="solo-lector">Dijiste: </span>
            <del lang="en">{ejemplo_mal}</del> <span className="solo-lector">Mejor: </span>
            <span lang="en">{ejemplo_bien}</span>
          </p>
        )}
        {explicacion && <p className="nota">{explicacion}</p>}
      </li>
    ))}
  </Apartado>
);
