import type { LecturaConEnlace } from "../../../bridge/contrato/materias.ts";
import { VistaDeLectura } from "../lectura/index.ts";
import { Plegable } from "../Plegable.tsx";
import estilos from "./PreguntaReal.module.css";

interface Props {
  readonly lectura: LecturaConEnlace;
  /** Junto a una pregunta: el texto entero ya está arriba, o se abre si hace falta. */
  readonly compacto?: boolean;
}

/** El texto que hay que leer. El de ORVELA está aquí; uno oficial, en su PDF. */
export function TextoDeLectura({ lectura, compacto = false }: Props) {
  const { titulo, texto, glosario } = lectura;
  if (texto === null) return <LecturaOficial lectura={lectura} compacto={compacto} />;
  const entero = (
    <div className={estilos.lectura}>
      <VistaDeLectura texto={texto} desde={4} />
      {glosario && <VistaDeLectura texto={`**Glosario:** ${glosario}`} />}
    </div>
  );
  return compacto ? (
    <Plegable titulo={`El texto: «${titulo}»`}>{entero}</Plegable>
  ) : (
    <section aria-label={`El texto: «${titulo}»`} className={`columna-12 ${estilos.grupo}`}>
      <h3 className={estilos.subtitulo}>«{titulo}»</h3>
      {entero}
    </section>
  );
}

const LecturaOficial = ({ lectura, compacto }: Required<Props>) => {
  const { titulo, autor, medio, fecha, pdfEnSuPagina, pagina, resumen, glosario, cita } = lectura;
  return (
    <div className={`columna-12 ${estilos.grupo}`}>
      <p>
        <strong>
          Sobre el texto «{titulo}», de {autor} ({medio}, {fecha}).
        </strong>{" "}
        <EnlaceAlPdf direccion={pdfEnSuPagina}>Leerlo en el PDF oficial, página {pagina}</EnlaceAlPdf>
      </p>
      {!compacto && (
        <Plegable titulo="Resumen y glosario">
          <p>Resumen del banco (no es del examen): {resumen}</p>
          {glosario && <p>Glosario oficial del examen: {glosario}</p>}
          <p>Así lo cita el examen: {cita}. El texto es suyo y no se copia aquí.</p>
        </Plegable>
      )}
    </div>
  );
};

interface PropsDeEnlace {
  readonly direccion: string | null;
  readonly children: React.ReactNode;
}

export const EnlaceAlPdf = ({ direccion, children }: PropsDeEnlace) =>
  direccion ? (
    <a href={direccion} target="_blank" rel="noreferrer noopener">
      {children}
    </a>
  ) : (
    "No hay un enlace comprobado a ese PDF."
  );
