import type { ReactNode } from "react";
import type {
  ApartadoALaVista,
  ComprobacionDelApartado,
  ParDeVocabulario,
  VecesQueHaCaido,
} from "../../../bridge/contrato/materias.ts";
import { nombreDeLaPregunta } from "../../../comun/materias/procedencia.ts";
import { rotuloDeApartado } from "../../../comun/texto/apartados.ts";
import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { Boton, Insignia } from "../../kit/index.ts";
import { Plegable } from "../../piezas/index.ts";
import { TextoEnLinea, VistaDeLectura } from "../../piezas/lectura/index.ts";
import { NotaDeVerbos } from "../NotaDeVerbos.tsx";
import estilos from "../PruebaDeAcceso.module.css";

interface Props {
  readonly apartado: ApartadoALaVista;
  readonly verbos: LenguaDeVerbos | null;
  readonly alVerPregunta: (id: string) => void;
}

export function Apartado({ apartado, verbos, alVerPregunta }: Props) {
  const {
    numero,
    titulo,
    veces,
    enunciadoOficial,
    remiteALosVerbos,
    teoria,
    comprobacion,
    vocabulario,
    errores,
    fuentes,
  } = apartado;
  return (
    <Plegable
      titulo={
        <span className={estilos.apartado}>
          {rotuloDeApartado(numero, titulo)} {veces && <HaCaido veces={veces} />}
        </span>
      }
    >
      <div className="columna-16">
        {enunciadoOficial && <blockquote>Temario oficial: «{enunciadoOficial}»</blockquote>}
        {verbos && remiteALosVerbos && <NotaDeVerbos lengua={verbos} />}
        <Trozo titulo="Teoría" texto={teoria} />
        {comprobacion.preguntas.length > 0 && <Compruebalo {...comprobacion} />}
        {vocabulario.length > 0 && <Vocabulario pares={vocabulario} />}
        <Trozo
          titulo={veces ? "Lo que cae en el examen" : "Para practicar"}
          texto={nombreDeLaPregunta(apartado.loQueCae)}
        >
          <div className={estilos.fila}>
            {apartado.referencias.map(({ ref, preguntas: [primera] }) =>
              primera ? (
                <Boton
                  key={ref}
                  tamano="sm"
                  aria-label={`Ver la pregunta ${nombreDeLaPregunta(ref)} en Exámenes`}
                  onClick={() => alVerPregunta(primera)}
                >
                  {nombreDeLaPregunta(ref)}
                </Boton>
              ) : (
                <Insignia key={ref} tono="aviso">
                  {nombreDeLaPregunta(ref)}: no está en el banco
                </Insignia>
              ),
            )}
          </div>
        </Trozo>
        <Trozo titulo="Errores que penalizan" texto={errores} />
        <footer className={estilos.fuentes}>
          <VistaDeLectura texto={`Fuentes de este apartado: ${fuentes}`} />
        </footer>
      </div>
    </Plegable>
  );
}

interface PropsDeTrozo {
  readonly titulo: string;
  readonly texto: string;
  readonly children?: ReactNode;
}

const Trozo = ({ titulo, texto, children }: PropsDeTrozo) => (
  <section className="columna-8">
    <h3 className={estilos.subtitulo}>{titulo}</h3>
    <VistaDeLectura texto={texto} desde={4} />
    {children}
  </section>
);

const Compruebalo = ({ entrada, preguntas }: ComprobacionDelApartado) => (
  <section className="columna-8">
    <h3 className={estilos.subtitulo}>Compruébalo</h3>
    <p className={estilos.nota}>Contesta antes de abrir cada pregunta: dentro está la respuesta.</p>
    {entrada && <VistaDeLectura texto={entrada} />}
    <div>
      {preguntas.map(({ pregunta, respuesta }) => (
        <Plegable key={pregunta} titulo={<TextoEnLinea texto={pregunta} />}>
          <VistaDeLectura texto={respuesta} />
        </Plegable>
      ))}
    </div>
  </section>
);

const Vocabulario = ({ pares }: { readonly pares: readonly ParDeVocabulario[] }) => (
  <section className="columna-8">
    <h3 className={estilos.subtitulo}>Vocabulario</h3>
    <table className={estilos.tabla}>
      <thead>
        <tr>
          <th scope="col">Castellano</th>
          <th scope="col">Català</th>
        </tr>
      </thead>
      <tbody>
        {pares.map(({ es, ca }) => (
          <tr key={es}>
            <td>{es}</td>
            <td lang="ca">
              <em>{ca}</em>
            </td>
          </tr>
        ))}
      </tbody>
    </table>
  </section>
);

function HaCaido({ veces: { principal, secundaria, anios, deCuantas } }: { readonly veces: VecesQueHaCaido }) {
  if (principal + secundaria === 0) {
    return <Insignia tono="aviso">Nunca ha caído (0 de {deCuantas} preguntas)</Insignia>;
  }
  const como = [principal && `${principal} como principal`, secundaria && `${secundaria} como secundario`];
  return (
    <Insignia tono="acento">
      Ha caído: {como.filter(Boolean).join(" y ")} ({anios.join(", ")})
    </Insignia>
  );
}
