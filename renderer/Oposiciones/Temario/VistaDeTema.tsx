import { useCallback } from "react";
import type { AlcanceDeTest, TemaParaEstudiar } from "../../../bridge/contrato/oposiciones.ts";
import { hashDeTextos } from "../../../comun/oposiciones/tarjetas.ts";
import { fechaEnGuiones } from "../../../comun/tiempo/fechas.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Boton, Esqueleto, Losa, usarLectura } from "../../kit/index.ts";
import { BotonDeVolver, NoSeHaLeido, Plegable } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import type { PropsDePestana } from "../pestanas.ts";
import estilos from "../Oposiciones.module.css";
import { EnlaceExterno } from "../piezas/EnlaceExterno.tsx";
import { Texto } from "../piezas/Texto.tsx";
import { ApartadoDeTema } from "./ApartadoDeTema.tsx";
import { ArbolDelEsquema } from "./ArbolDelEsquema.tsx";
import { queFaltanEnElRepaso } from "./palabras.ts";
import { RepasarPalabras } from "./RepasarPalabras.tsx";
import { TablaDeVocabulario } from "./TablaDeVocabulario.tsx";

interface Props extends PropsDePestana {
  readonly tema: string;
  readonly alVolver: () => void;
  readonly alPracticar: (alcance: AlcanceDeTest) => void;
}

export function VistaDeTema({ tema: id, alVolver, ...resto }: Props) {
  const { clave } = resto.indice;
  const { datos, fallo, recargar } = usarLectura(
    useCallback(() => orvela.oposiciones.tema({ clave, tema: id }), [clave, id]),
  );
  return (
    <>
      <BotonDeVolver a="Todos los temas" alVolver={alVolver} />
      {fallo !== null && <NoSeHaLeido fallo={fallo} alReintentar={recargar} />}
      {datos ? <TemaAbierto {...resto} tema={datos} /> : fallo === null && <Esqueleto alto={420} radio={20} />}
    </>
  );
}

interface PropsDelTema extends Omit<Props, "tema" | "alVolver"> {
  readonly tema: TemaParaEstudiar;
}

function TemaAbierto({ tema, indice, lengua, alCambiar, alPracticar }: PropsDelTema) {
  const { id, titulo, esquema, apartados, vocabulario, preguntas, preguntasPorApartado, oficial, fuentes } = tema;
  const faltan = queFaltanEnElRepaso(indice.clave, vocabulario.map(hashDeTextos), indice.enElRepaso);
  return (
    <>
      <Losa
        titulo={
          <>
            {id} · <Texto de={titulo} lengua={lengua} />
          </>
        }
      >
        <div className={estilos.fila}>
          <Boton variante="primario" disabled={preguntas === 0} onClick={() => alPracticar({ que: "tema", tema: id })}>
            Practicar este tema
          </Boton>
          <p className={estilos.nota}>
            {preguntas === 0
              ? "Este tema todavía no tiene preguntas."
              : `${contar(preguntas, "pregunta", "preguntas")} para practicar.`}
          </p>
        </div>
      </Losa>
      {esquema.length > 0 && (
        <Losa titulo="Esquema">
          <ArbolDelEsquema nodos={esquema} lengua={lengua} />
        </Losa>
      )}
      <Losa titulo="Apartados">
        <div className={estilos.plegados}>
          {apartados.map((apartado) => (
            <ApartadoDeTema
              key={apartado.id}
              apartado={apartado}
              preguntas={preguntasPorApartado[apartado.id] ?? 0}
              indice={indice}
              lengua={lengua}
              alCambiar={alCambiar}
              alPracticar={() => alPracticar({ que: "apartado", apartado: apartado.id })}
            />
          ))}
        </div>
      </Losa>
      {vocabulario.length > 0 && (
        <Losa titulo="Vocabulario">
          <div className="columna-16">
            <TablaDeVocabulario pares={vocabulario} lengua={lengua} />
            <div>
              <RepasarPalabras indice={indice} alCambiar={alCambiar} faltan={faltan} />
            </div>
          </div>
        </Losa>
      )}
      {oficial.trim() !== "" && (
        <Plegable titulo="El texto oficial del tema">
          <p className={estilos.corrido}>{oficial}</p>
        </Plegable>
      )}
      {fuentes.length > 0 && (
        <footer className={estilos.nota}>
          <h3 className={estilos.titulo}>Fuentes de este tema</h3>
          <ul>
            {fuentes.map((fuente, i) => (
              <li key={i}>
                <EnlaceExterno a={fuente.url}>{fuente.titulo}</EnlaceExterno> · {fuente.licencia} · consultada el{" "}
                {fechaEnGuiones(fuente.consultado)}
              </li>
            ))}
          </ul>
        </footer>
      )}
    </>
  );
}
