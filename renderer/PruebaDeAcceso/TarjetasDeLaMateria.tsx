import { useCallback, useState } from "react";
import type { TarjetaDelTemario, VistaDelTemario } from "../../bridge/contrato/materias.ts";
import type { ClaveDeMateria } from "../../comun/materias/catalogo.ts";
import { nombreDeApartado, rotuloDeApartado } from "../../comun/texto/apartados.ts";
import { pedirConAviso } from "../almacenes/index.ts";
import { Boton, CampoDeSeleccion, EstadoDeCarga, Insignia, Losa, usarLectura } from "../kit/index.ts";
import { Plegable } from "../piezas/index.ts";
import { VistaDeLectura } from "../piezas/lectura/index.ts";
import { orvela } from "../puente.ts";
import estilos from "./PruebaDeAcceso.module.css";

/** Lo que se puede mandar al repaso sin esperar a fallarlo: las definiciones y el vocabulario. */
export function TarjetasDeLaMateria({ temario: { materia, bloques } }: { readonly temario: VistaDelTemario }) {
  const carga = usarLectura(useCallback(() => orvela.materias.tarjetas(materia), [materia]));
  const [apartado, elegir] = useState("");
  const apartados = bloques.flatMap((bloque) => bloque.apartados);
  return (
    <>
      <Losa titulo="Para tener presente" ayudaDe="prueba">
        <div className="columna-16">
          <p className={estilos.texto}>
            Manda al repaso lo que quieras tener presente. Sale en la sesión de Repaso de siempre, mezclado con lo demás
            y con su propio tope al día (en Ajustes → Estudio → Prueba de acceso). Lo que falles o te des a medias en un
            examen entra solo.
          </p>
          <CampoDeSeleccion
            etiqueta="Apartado"
            value={apartado}
            opciones={[
              { valor: "", titulo: "Todos" },
              ...apartados.map(({ numero, titulo }) => ({ valor: numero, titulo: rotuloDeApartado(numero, titulo) })),
            ]}
            onChange={({ target }) => elegir(target.value)}
          />
        </div>
      </Losa>
      <EstadoDeCarga carga={carga}>
        {({ definiciones, vocabulario }) =>
          [
            { titulo: "Definiciones de los exámenes", tarjetas: definiciones },
            { titulo: "Vocabulario del temario, del castellano al catalán", tarjetas: vocabulario },
          ]
            .filter(({ tarjetas }) => tarjetas.length > 0)
            .map(({ titulo, tarjetas }) => (
              <Mazo
                key={titulo}
                materia={materia}
                titulo={titulo}
                tarjetas={tarjetas.filter(({ seccion }) => !apartado || seccion === apartado)}
                alMandar={carga.recargar}
              />
            ))
        }
      </EstadoDeCarga>
    </>
  );
}

interface PropsDeMazo {
  readonly materia: ClaveDeMateria;
  readonly titulo: string;
  readonly tarjetas: readonly TarjetaDelTemario[];
  readonly alMandar: () => void;
}

const Mazo = ({ materia, titulo, tarjetas, alMandar }: PropsDeMazo) => (
  <Losa titulo={`${titulo} (${tarjetas.length})`}>
    {tarjetas.length === 0 && <p>No hay ninguna en este apartado.</p>}
    <ul className={estilos.tarjetas}>
      {tarjetas.map(({ tipo, id, seccion, anverso, yaEnElRepaso }) => (
        <li key={id}>
          <Plegable
            titulo={
              <>
                {anverso} <small>{nombreDeApartado(seccion)}</small>
              </>
            }
          >
            <Reverso materia={materia} tipo={tipo} id={id} />
          </Plegable>
          {yaEnElRepaso ? (
            <Insignia tono="acento">Ya está en tu repaso</Insignia>
          ) : (
            <Boton
              tamano="sm"
              aria-label={`Al repaso: ${anverso}`}
              onClick={({ currentTarget }) =>
                void pedirConAviso(() => orvela.materias.alRepaso({ materia, tipo, id })).then((mandada) => {
                  if (!mandada) return;
                  // El botón se va: con el teclado se sigue por la tarjeta de al lado, y no por el principio de la página.
                  currentTarget.closest("li")?.querySelector("summary")?.focus();
                  alMandar();
                })
              }
            >
              Al repaso
            </Boton>
          )}
        </li>
      ))}
    </ul>
  </Losa>
);

type PropsDeReverso = Pick<PropsDeMazo, "materia"> & Pick<TarjetaDelTemario, "tipo" | "id">;

function Reverso({ materia, tipo, id }: PropsDeReverso) {
  const carga = usarLectura(useCallback(() => orvela.materias.reverso({ materia, tipo, id }), [materia, tipo, id]));
  return <EstadoDeCarga carga={carga}>{(reverso) => <VistaDeLectura texto={reverso} desde={4} />}</EstadoDeCarga>;
}
