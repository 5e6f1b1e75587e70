import { useDeferredValue, useMemo, useState } from "react";
import { textoEnLengua } from "../../../comun/oposiciones/paquete.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { CampoDeSeleccion, CampoDeTexto, Losa } from "../../kit/index.ts";
import type { PropsDePestana } from "../pestanas.ts";
import estilos from "../Oposiciones.module.css";
import { buscarEnElGlosario, prepararGlosario, queFaltanEnElRepaso } from "./palabras.ts";
import { MAXIMO_DE_PALABRAS_AL_REPASO, RepasarPalabras } from "./RepasarPalabras.tsx";
import { TablaDeVocabulario } from "./TablaDeVocabulario.tsx";

export function Glosario({ indice, lengua, alCambiar }: PropsDePestana) {
  const { glosario, clave, enElRepaso } = indice;
  const [texto, escribir] = useState("");
  const [categoria, elegirCategoria] = useState("");
  const buscado = useDeferredValue(texto); // con miles de palabras, lo que se escribe va antes que lo que se encuentra
  const palabras = useMemo(() => prepararGlosario(glosario), [glosario]);
  const halladas = useMemo(
    () => buscarEnElGlosario(palabras, buscado, categoria === "" ? null : Number(categoria)),
    [palabras, buscado, categoria],
  );
  const pares = useMemo(() => halladas.map(({ par }) => par), [halladas]);
  const faltan = useMemo(
    () =>
      queFaltanEnElRepaso(
        clave,
        halladas.map(({ id }) => id),
        enElRepaso,
      ),
    [clave, halladas, enElRepaso],
  );

  if (glosario.length === 0) {
    return (
      <Losa titulo="Glosario">
        <p>Esta oposición no trae glosario. El vocabulario de cada tema está en el Temario.</p>
      </Losa>
    );
  }
  const sinHallar = halladas.length === 0;
  const soloLasPrimeras =
    faltan.length > MAXIMO_DE_PALABRAS_AL_REPASO &&
    `; se mandan las ${MAXIMO_DE_PALABRAS_AL_REPASO} primeras de las que no están en tu repaso`;
  return (
    <>
      <Losa titulo="Glosario">
        <div className="columna-16">
          <div className={estilos.campos}>
            <CampoDeTexto
              etiqueta="Buscar una palabra"
              ayuda="En catalán o en castellano."
              value={texto}
              onChange={({ target }) => escribir(target.value)}
            />
            <CampoDeSeleccion
              etiqueta="Categoría"
              opciones={[
                { valor: "", titulo: "Todas" },
                ...glosario.map((una, i) => ({ valor: String(i), titulo: textoEnLengua(una.categoria, lengua) })),
              ]}
              value={categoria}
              onChange={({ target }) => elegirCategoria(target.value)}
            />
          </div>
          <div className={estilos.fila}>
            {!sinHallar && (
              <RepasarPalabras indice={indice} alCambiar={alCambiar} faltan={faltan} variante="primario" />
            )}
            <p role="status" className={estilos.nota}>
              {sinHallar
                ? "Ninguna palabra con eso. Prueba con menos letras o en la otra lengua."
                : `${contar(halladas.length, "palabra", "palabras")}${soloLasPrimeras || ""}.`}
            </p>
          </div>
        </div>
      </Losa>
      {!sinHallar && (
        <Losa>
          <TablaDeVocabulario pares={pares} lengua={lengua} />
        </Losa>
      )}
    </>
  );
}
