import { partesDeIngles } from "../../../comun/idioma.ts";
import { CampoDeSeleccion } from "../../kit/index.ts";
import type { Eleccion } from "./eleccion.ts";

interface Props {
  readonly eleccion: Eleccion;
  readonly alCambiar: (cambios: Partial<Eleccion>) => void;
  readonly ingles: number;
  readonly alElegirIngles: (parte: number) => void;
}

const MODOS = [
  { valor: "practica", titulo: "Práctica" },
  { valor: "examen", titulo: "Examen" },
];

export function ModoDelExamen({ eleccion, alCambiar, ingles, alElegirIngles }: Props) {
  const { modo, conTiempo } = eleccion;
  return (
    <>
      <CampoDeSeleccion
        etiqueta="Modo"
        ayuda={explicarModo(modo, conTiempo)}
        opciones={MODOS}
        value={modo}
        onChange={({ target }) => alCambiar({ modo: target.value as Eleccion["modo"] })}
      />
      {modo === "practica" && (
        <CampoDeSeleccion
          etiqueta="Preguntas en inglés"
          ayuda={
            ingles === 0
              ? "Todas en español."
              : "Sólo salen las que ya tienen versión en inglés a tu nivel (se escriben en «Banco de preguntas», eligiendo la asignatura); si no hay, sale todo en español. Al contestar una no se dice si está bien: puedes comprobarla en español, y sólo entonces cuenta. Mal sólo en inglés, sin comprobar o en blanco, no cuenta ni en la nota ni en el radar."
          }
          opciones={partesDeIngles.map(({ valor, titulo }) => ({ valor: String(valor), titulo }))}
          value={ingles}
          onChange={({ target }) => alElegirIngles(Number(target.value))}
        />
      )}
      {modo === "examen" && (
        <p className="nota">
          En modo examen todas las preguntas salen en español: cuenta para tu nota probable, y el inglés no puede
          restarte.
        </p>
      )}
    </>
  );
}

function explicarModo(modo: Eleccion["modo"], conTiempo: boolean): string {
  if (modo === "examen") return "En examen no se ve nada hasta el final. Es lo que mide de verdad.";
  const seVe = "En práctica ves si has acertado según respondes (las de inglés, después de comprobarlas en español)";
  return conTiempo
    ? `${seVe}. Con tiempo puesto, al llegar a cero se corrige sola.`
    : `${seVe}, y puedes parar cuando quieras.`;
}
