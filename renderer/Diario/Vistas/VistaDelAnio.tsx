import { useCallback } from "react";
import { MESES } from "../../../comun/tiempo/fechas.ts";
import { Boton, Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { animoDe } from "../animoDe.ts";
import { diaSinAnio, diasDelMes, type Mes } from "../meses.ts";
import { MarcaDelDia } from "./DiasDelMes.tsx";
import { type Marcas, usarMarcas } from "./usarMarcas.ts";
import estilos from "./Vistas.module.css";

interface Props {
  readonly mes: Mes;
  readonly alCambiarDeMes: (mes: Mes) => void;
  readonly alElegirDia: (dia: string) => void;
}

export function VistaDelAnio({ mes, alCambiarDeMes, alElegirDia }: Props) {
  const { anio } = mes;
  const { marcas } = usarMarcas(useCallback(() => orvela.diario.anio(anio), [anio]));
  return (
    <Losa
      titulo={String(anio)}
      pie="Un cuadro por día. Los días en blanco son días que no escribiste, y no pasa nada."
      accion={[anio - 1, anio + 1].map((otro) => (
        <Boton key={otro} tamano="sm" onClick={() => alCambiarDeMes({ ...mes, anio: otro })}>
          {otro}
        </Boton>
      ))}
    >
      <div className={estilos.anio}>
        {MESES.map((nombre, i) => (
          <div key={nombre} role="group" aria-label={nombre}>
            <p aria-hidden="true" className={estilos.letra}>
              {nombre.slice(0, 3)}
            </p>
            <div className={estilos.cuadros}>
              {diasDelMes({ anio, mes: i + 1 }).map((dia) => (
                <Cuadro key={dia} dia={dia} marcas={marcas} alElegir={() => alElegirDia(dia)} />
              ))}
            </div>
          </div>
        ))}
      </div>
    </Losa>
  );
}

interface PropsDelCuadro {
  readonly dia: string;
  readonly marcas: Marcas;
  readonly alElegir: () => void;
}

function Cuadro({ dia, marcas, alElegir }: PropsDelCuadro) {
  const escrito = marcas.has(dia);
  const animo = marcas.get(dia) ?? null;
  const titulo = animoDe(animo)?.nombre;
  const nombre = diaSinAnio(dia);
  return (
    <button
      type="button"
      tabIndex={-1} // trescientos sesenta y cinco tabuladores no los cruza nadie: con el teclado se va por el mes
      disabled={!escrito}
      title={titulo ? `${nombre} · ${titulo}` : nombre}
      aria-label={`${nombre}, ${escrito ? "con" : "sin"} entrada${titulo ? `, ${titulo.toLowerCase()}` : ""}`}
      className={estilos.cuadro}
      onClick={alElegir}
    >
      {escrito && <MarcaDelDia animo={animo} />}
    </button>
  );
}
