import { type ReactNode, useState } from "react";
import { Boton, CampoDeSeleccion, Losa } from "../../kit/index.ts";
import estilos from "./enJuego.module.css";
import { usarFocoDelJuego } from "./usarFocoDelJuego.ts";

const CUANTAS = ["5", "10", "20"].map((valor) => ({ valor, titulo: valor }));

interface Props {
  readonly juego: { readonly titulo: string; readonly pie: string };
  readonly ayudaDe: string;
  /** Un examen trae las que trae. */
  readonly seEligeCuantas?: boolean;
  readonly empezando: boolean;
  readonly alEmpezar: (cuantas: number) => Promise<void>;
  readonly alVolver: () => void;
  readonly children: ReactNode;
}

/** Lo que se dice y se elige de un juego antes de empezarlo. */
export function AntesDeJugar(props: Props) {
  const { juego, ayudaDe, seEligeCuantas = true, empezando, alEmpezar, alVolver, children } = props;
  const [cuantas, ponerCuantas] = useState("10");
  usarFocoDelJuego("contestar", null);
  return (
    <Losa titulo={juego.titulo} pie={juego.pie} ayudaDe={ayudaDe}>
      <div className={`columna-16 ${estilos.antes}`}>
        {children}
        {seEligeCuantas && (
          <CampoDeSeleccion
            etiqueta="Cuántas preguntas"
            opciones={CUANTAS}
            value={cuantas}
            onChange={({ target }) => ponerCuantas(target.value)}
          />
        )}
        <div className={estilos.botones}>
          <Boton
            variante="primario"
            data-foco="contestar"
            cargando={empezando}
            onClick={() => void alEmpezar(Number(cuantas))}
          >
            Empezar
          </Boton>
          <Boton disabled={empezando} onClick={alVolver}>
            Volver
          </Boton>
        </div>
      </div>
    </Losa>
  );
}
