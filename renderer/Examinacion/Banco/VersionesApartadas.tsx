import type { ReactNode } from "react";
import type { PreguntasEnIngles } from "../../../bridge/contrato/preguntas.ts";
import { adaptarAtajo } from "../../../comun/texto/textos.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import { orvela } from "../../puente.ts";
import { decirLasApartadas } from "./frasesDelIngles.ts";
import estilos from "./PreguntasEnIngles.module.css";
import { usarElSitioDelFoco } from "./usarElSitioDelFoco.ts";

interface Props {
  readonly datos: PreguntasEnIngles;
  readonly alCambiar: () => void;
  readonly children: ReactNode;
}

/** Las versiones que no salen en las prácticas porque pasan de su nivel, con el porqué. */
export function VersionesApartadas({ datos, alCambiar, children }: Props) {
  const { apartadas } = datos;
  const sitio = usarElSitioDelFoco(apartadas);
  const cambiar = async (hacer: () => Promise<boolean>) => {
    if ((await pedirConAviso(hacer)) !== undefined) alCambiar();
  };
  return (
    <details className={estilos.apartadas}>
      <summary>{decirLasApartadas(datos)}</summary>
      <p className="nota">{adaptarAtajo(COMO_SE_MIRA, orvela.entorno.teclaComando)}</p>
      <ul {...sitio}>
        {apartadas.map(({ id, enunciado, enunciado_en, motivos, razon }) => (
          <li key={id}>
            <p lang="en">
              <TextoConFormulas texto={enunciado_en} />
            </p>
            <p className="nota">
              <TextoConFormulas texto={enunciado} />
            </p>
            {motivos.length > 0 && (
              <ul className={estilos.motivos}>
                {motivos.map((motivo) => (
                  <li key={motivo}>{motivo}</li>
                ))}
              </ul>
            )}
            <div className="fila">
              {razon === "revisor" && (
                <Boton tamano="sm" onClick={() => void cambiar(() => orvela.preguntas.inglesAceptar(id))}>
                  Usarla igualmente
                </Boton>
              )}
              <Boton
                variante="fantasma"
                tamano="sm"
                onClick={() => void cambiar(() => orvela.preguntas.inglesQuitar(id))}
              >
                Quitar la versión en inglés
              </Boton>
            </div>
          </li>
        ))}
      </ul>
      {children}
    </details>
  );
}

const COMO_SE_MIRA =
  "El nivel lo mira un programa con reglas sencillas: lo largas que son las frases, las palabras poco corrientes y algunos tiempos verbales. No es una medida oficial del Marco Europeo, y puede equivocarse en los dos sentidos. De palabras poco corrientes, sin contar las que están en la versión española o se les parecen, admite 1 en una pregunta de A1 o A2, 2 en B1, 3 en B2 y 4 en C1; alguna más si la pregunta es larga, y en C2 no las cuenta. Lo que te contesta Orvela y lo que traduces con Ctrl+T no se aparta. Si tu nivel baja, lo escrito para uno más alto deja de salir en las prácticas hasta que lo pidas más sencillo.";
