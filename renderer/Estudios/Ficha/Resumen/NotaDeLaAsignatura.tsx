import type { PrediccionDeNota } from "../../../../bridge/contrato/asignaturas.ts";
import { describirDominio } from "../../../piezas/frasesDeDominio.ts";
import { notaEnEscala } from "../../../../comun/examen/notas.ts";
import { escribirDecimal, mediaDeNotas } from "../../../../comun/texto/numeros.ts";
import { Boton, Esqueleto, Losa } from "../../../kit/index.ts";
import { sacarSerieDeNotas } from "../serieDeNotas.ts";
import { BarraDeNotaProbable } from "./BarraDeNotaProbable.tsx";
import {
  describirDeDondeSale,
  describirLaMedia,
  describirNotaProbable,
  describirSinConfirmar,
} from "./frasesDeLaNota.ts";
import estilos from "./Resumen.module.css";
import type { PropsDelResumen } from "./propsDelResumen.ts";

export function NotaDeLaAsignatura(props: PropsDelResumen) {
  const { resumen, fallo, examenes, alPestana } = props;
  const serie = sacarSerieDeNotas(examenes, true);
  const media = mediaDeNotas(serie);
  return (
    <Losa titulo="Nota" nivel={3} ayudaDe="estudios-prediccion" className={estilos.losa}>
      {media === null ? (
        <p>
          Aún no hay exámenes corregidos en modo examen de esta asignatura, así que no hay media. Las prácticas no
          entran en ella.
        </p>
      ) : (
        <p className={estilos.media}>
          <strong className="cifra">{escribirDecimal(notaEnEscala(media))}</strong> {describirLaMedia(serie.length)}
        </p>
      )}
      {resumen ? (
        <>
          <p>{describirNotaProbable(resumen)}</p>
          {resumen.prediccion && <PorQueEsaNota prediccion={resumen.prediccion} />}
        </>
      ) : (
        fallo === null && <Esqueleto alto={64} rotulo="Calculando la nota probable" />
      )}
      <AparteDeLaNota {...props} />
      {examenes.length > 0 && (
        <Boton variante="fantasma" tamano="sm" icono="repaso" aRas="principio" onClick={() => alPestana("examenes")}>
          Ver los exámenes y su evolución
        </Boton>
      )}
    </Losa>
  );
}

const PorQueEsaNota = ({ prediccion }: { readonly prediccion: PrediccionDeNota }) => (
  <>
    <BarraDeNotaProbable {...prediccion} />
    <Frases titulo="Qué la mueve:" frases={prediccion.desglose} />
    {prediccion.faltan.length > 0 && <Frases titulo="Para afinarla:" frases={prediccion.faltan} />}
    <p className="nota">{describirDeDondeSale(prediccion)}</p>
  </>
);

const Frases = ({ titulo, frases }: { readonly titulo: string; readonly frases: readonly string[] }) => (
  <div>
    <p>{titulo}</p>
    <ul className={estilos.frases}>
      {frases.map((frase) => (
        <li key={frase}>{frase}</li>
      ))}
    </ul>
  </div>
);

/** Lo que las respuestas dicen del temario, que no cambia la media. */
function AparteDeLaNota({ temas, dominio, alPestana }: PropsDelResumen) {
  if (!dominio || dominio.temario.temas === 0) return null;
  const { temario, medidos } = dominio;
  const marcados = temas.filter(({ estado }) => estado === "dominado");
  const sinConfirmar = medidos ? marcados.filter(({ id }) => !medidos.get(id)?.dominio_del_tema.dominado).length : 0;
  return (
    <>
      <p>
        Aparte de la nota: {describirDominio(temario)} {describirSinConfirmar(marcados.length, sinConfirmar)}
      </p>
      {sinConfirmar > 0 && (
        <Boton variante="fantasma" tamano="sm" icono="temario" aRas="principio" onClick={() => alPestana("temario")}>
          Ver por qué en el temario
        </Boton>
      )}
    </>
  );
}
