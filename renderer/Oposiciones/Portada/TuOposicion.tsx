import type { AlcanceDeTest } from "../../../bridge/contrato/oposiciones.ts";
import { conComa } from "../../../comun/texto/numeros.ts";
import { textoEnLengua } from "../../../comun/oposiciones/paquete.ts";
import { Boton, Losa } from "../../kit/index.ts";
import { DondeCuentaElRato } from "../../piezas/index.ts";
import { enlaceSeguro } from "../../piezas/lectura/index.ts";
import type { ClaveDePestana, PropsDePestana } from "../pestanas.ts";
import estilos from "../Oposiciones.module.css";
import { EnlaceExterno } from "../piezas/EnlaceExterno.tsx";
import { ComoLlevasCadaTema } from "./ComoLlevasCadaTema.tsx";
import { PruebasAMedias } from "./PruebasAMedias.tsx";
import { siguienteTema } from "./siguienteTema.ts";

interface Props extends PropsDePestana {
  readonly alAbrirTema: (tema: string) => void;
  readonly alPracticar: (alcance: AlcanceDeTest) => void;
  readonly irA: (pestana: ClaveDePestana) => void;
}

/** Por dónde seguir y cómo va cada tema. */
export function TuOposicion({ indice, lengua, alAbrirTema, alPracticar, irA }: Props) {
  const { convocatoria, asignatura, temas } = indice;
  const siguiente = siguienteTema(indice);
  const tema = temas.find(({ id }) => id === siguiente?.tema);
  const partes = convocatoria.partes.map(
    ({ nombre, puntos, minimo }) =>
      `${textoEnLengua(nombre, lengua)}: ${conComa(puntos)} puntos (mínimo ${conComa(minimo)})`,
  );
  return (
    <>
      <Losa titulo="Por dónde seguir" brillo>
        <div className="columna-16">
          <p className={estilos.frase}>
            Convocatoria {convocatoria.id} · {describirFechaDeExamen(convocatoria.examen)} {partes.join(" · ")}.{" "}
            {enlaceSeguro(convocatoria.url) && <EnlaceExterno a={convocatoria.url}>Ver la convocatoria</EnlaceExterno>}
          </p>
          <PruebasAMedias clave={indice.clave} irA={irA} />
          {tema && siguiente && (
            <div className="columna-16">
              <div>
                <Boton variante="primario" tamano="lg" className={estilos.boton} onClick={() => alAbrirTema(tema.id)}>
                  {siguiente.empezado ? "Seguir con" : "Empezar con"} el tema {tema.id}:{" "}
                  {textoEnLengua(tema.titulo, lengua)}
                </Boton>
              </div>
              <p className={estilos.nota}>
                {siguiente.empezado ? "Es el que menos has trabajado." : "Es el primero del temario."} Dentro tienes su
                teoría y el botón para practicarlo.
              </p>
            </div>
          )}
          <DondeCuentaElRato asignatura={asignatura} className={estilos.nota} />
        </div>
      </Losa>
      <ComoLlevasCadaTema
        indice={indice}
        lengua={lengua}
        alAbrirTema={alAbrirTema}
        alPracticarFallos={(id) => alPracticar({ que: "fallos", tema: id })}
      />
    </>
  );
}

function describirFechaDeExamen(examen: string | null): string {
  const fecha = examen?.trim().replace(/\.$/, "");
  return fecha ? `Examen: ${fecha}.` : "Examen: sin fecha todavía.";
}
