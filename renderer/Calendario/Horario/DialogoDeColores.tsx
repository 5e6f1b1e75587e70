import type { KeyboardEvent } from "react";
import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import { paletasDeColor } from "../../../comun/aspecto/paletas.ts";
import { AlmacenDelCurso, avisarCambioDeCalendario, hacerConAviso } from "../../almacenes/index.ts";
import {
  AlmacenDelAspecto,
  Boton,
  destinoDeFlecha,
  Dialogo,
  resolverColorDeAsignatura,
  usarLectura,
} from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import muestra from "../../piezas/muestraDeColor.module.css";
import estilos from "./ColoresDeAsignaturas.module.css";

interface Props {
  readonly abierto: boolean;
  readonly asignaturas: readonly Asignatura[];
  readonly alCerrar: () => void;
}

const LOS_OCHO: readonly Asignatura["color"][] = ["a1", "a2", "a3", "a4", "a5", "a6", "a7", "a8"];
const leerColores = () => orvela.asignaturas.colores();

export function DialogoDeColores({ abierto, asignaturas, alCerrar }: Props) {
  const { datos: colores } = usarLectura(abierto ? leerColores : null);

  const poner = async ({ id }: Asignatura, color: Asignatura["color"]) => {
    if (!(await hacerConAviso(() => orvela.asignaturas.actualizar(id, { color })))) return;
    await AlmacenDelCurso.getState().recargarAsignaturas();
    avisarCambioDeCalendario();
  };

  return (
    <Dialogo
      abierto={abierto}
      titulo="Los colores de tus asignaturas"
      descripcion="Salen en el calendario y en las tareas. Los ocho tienen contraste suficiente en el tema claro y en el oscuro; el nombre va siempre al lado."
      pie={
        <Boton variante="primario" onClick={alCerrar}>
          Listo
        </Boton>
      }
      alCerrar={alCerrar}
    >
      <ul className={`columna-12 ${estilos.lista}`}>
        {asignaturas.map((asignatura) => (
          <li key={asignatura.id}>
            <span>{asignatura.nombre}</span>
            <Colores
              de={asignatura.nombre}
              colores={colores ?? LOS_OCHO}
              elegido={asignatura.color}
              alElegir={(color) => void poner(asignatura, color)}
            />
          </li>
        ))}
      </ul>
    </Dialogo>
  );
}

interface PropsDeLosColores {
  readonly de: string;
  readonly colores: readonly Asignatura["color"][];
  readonly elegido: Asignatura["color"];
  readonly alElegir: (color: Asignatura["color"]) => void;
}

/** En una fila de colores, abajo es lo mismo que a la derecha. */
const ALARGAR: Readonly<Record<string, string>> = { ArrowDown: "ArrowRight", ArrowUp: "ArrowLeft" };

function Colores({ de, colores, elegido, alElegir }: PropsDeLosColores) {
  const paleta = AlmacenDelAspecto((aspecto) => aspecto.paleta);
  const nombre = paletasDeColor.find(({ clave }) => clave === paleta)?.nombre.toLowerCase() ?? paleta;
  const conParada = Math.max(0, colores.indexOf(elegido));

  const elegir = (color: Asignatura["color"]) => {
    if (color !== elegido) alElegir(color);
  };
  const mover = (suceso: KeyboardEvent<HTMLElement>) => {
    const destino = destinoDeFlecha(ALARGAR[suceso.key] ?? suceso.key, conParada, colores.length);
    const color = destino === null ? undefined : colores[destino];
    if (destino === null || color === undefined) return;
    suceso.preventDefault();
    suceso.currentTarget.querySelectorAll("button")[destino]?.focus();
    elegir(color);
  };
  return (
    // oxlint-disable-next-line jsx-a11y/interactive-supports-focus -- el foco lo llevan los colores, uno a uno
    <div role="radiogroup" aria-label={`Color de ${de}`} className="fila" onKeyDown={mover}>
      {colores.map((color, i) => {
        const rotulo = `Color ${i + 1} · ${nombre}`;
        return (
          <button
            key={color}
            type="button"
            role="radio"
            className={muestra.color}
            style={{ backgroundColor: resolverColorDeAsignatura(color) }}
            aria-label={rotulo}
            title={rotulo}
            aria-checked={color === elegido}
            tabIndex={i === conParada ? 0 : -1}
            onClick={() => elegir(color)}
          />
        );
      })}
    </div>
  );
}
