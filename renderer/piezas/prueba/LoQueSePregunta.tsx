import type { PreguntaReal, UltimaPuntuacion } from "../../../bridge/contrato/materias.ts";
import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";
import { nombreDeLaPregunta, procedenciaDe } from "../../../comun/materias/procedencia.ts";
import { nombreDeApartado } from "../../../comun/texto/apartados.ts";
import { formatearMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { Insignia } from "../../kit/index.ts";
import { VistaDeLectura } from "../lectura/index.ts";
import { escribirPuntos } from "./escribirPuntos.ts";
import { idiomaDe } from "./idiomaDe.ts";
import estilos from "./PreguntaReal.module.css";
import { EnlaceAlPdf, TextoDeLectura } from "./TextoDeLectura.tsx";
import { TextoDelExamen } from "./TextoDelExamen.tsx";

interface Props {
  readonly materia: ClaveDeMateria;
  readonly pregunta: PreguntaReal;
  /** Su ejercicio no está en la pantalla: lo que comparten sus preguntas va con ella. */
  readonly suelta: boolean;
}

export function EncabezadoDePregunta({ pregunta }: Pick<Props, "pregunta">) {
  const { id, puntos, tipo, secciones, ultima, opciones } = pregunta;
  return (
    <header className="fila">
      <h3 className={estilos.nombre}>{nombreDeLaPregunta(id)}</h3>
      <Insignia>{escribirPuntos(puntos)} p</Insignia>
      <Insignia>{tipo}</Insignia>
      {secciones.map((seccion, i) => (
        <Insignia key={seccion} tono={i === 0 ? "acento" : "neutro"}>
          {nombreDeApartado(seccion)}
        </Insignia>
      ))}
      {ultima && <p className={estilos.nota}>{contarLaUltima(ultima, opciones !== null)}</p>}
    </header>
  );
}

function contarLaUltima({ puntos, maximo, cuando }: UltimaPuntuacion, deOpciones: boolean): string {
  const dia = formatearMarcaDeTiempo(cuando);
  if (puntos === null) return `La contestaste el ${dia}, sin puntuarte.`;
  const cuanto = `${escribirPuntos(puntos)} de ${escribirPuntos(maximo)} (${dia})`;
  return deOpciones ? `La última vez: ${cuanto}.` : `La última vez te pusiste ${cuanto}.`;
}

/** Lo que hay que leer para contestarla, y el enunciado. */
export function LoQueSePregunta({ materia, pregunta, suelta }: Props) {
  const { tribunal, texto, contextoDelEjercicio, contexto, imagen } = pregunta;
  const enunciado = enunciadoParaMostrar(pregunta);
  return (
    <div lang={idiomaDe(materia)} className={`columna-12 ${estilos.grupo}`}>
      {texto && <TextoDeLectura lectura={texto} compacto />}
      {suelta && contextoDelEjercicio && <VistaDeLectura texto={contextoDelEjercicio} desde={4} />}
      {contexto && <VistaDeLectura texto={contexto} desde={4} />}
      {imagen && (
        <p>
          Esta pregunta tiene una figura ({imagen.detalle}). Aquí va descrita; la de verdad está en el examen oficial.{" "}
          <EnlaceAlPdf direccion={imagen.pdf}>Abrir el PDF oficial en la página {imagen.pagina}</EnlaceAlPdf>
        </p>
      )}
      {enunciado && (
        <div className={`columna-12 ${estilos.enunciado}`}>
          <TextoDelExamen texto={enunciado} oficial={procedenciaDe(tribunal) === "oficial"} />
        </div>
      )}
    </div>
  );
}

function enunciadoParaMostrar({ enunciado, termino }: PreguntaReal): string {
  if (enunciado.trim() || !termino) return enunciado;
  return `Explique brevemente el concepto: **${termino.es}**${termino.ca ? ` (*${termino.ca}*)` : ""}.`;
}
