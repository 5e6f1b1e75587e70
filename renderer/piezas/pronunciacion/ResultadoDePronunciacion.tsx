import { Fragment } from "react";
import type { PalabraComparada, Pronunciacion } from "../../../bridge/contrato/ingles.ts";
import estilos from "./pronunciacion.module.css";

export function ResultadoDePronunciacion({ resultado }: { readonly resultado: Pronunciacion }) {
  const { palabras, sobrantes } = resultado;
  return (
    <div className="columna-4">
      <p className={estilos.veredicto}>{decirComoHaSalido(resultado)}</p>
      <p lang="en">
        {palabras.map((palabra, i) => (
          // oxlint-disable-next-line react/no-array-index-key -- la misma palabra puede salir dos veces, y no se mueven
          <Fragment key={i}>
            <Palabra {...palabra} />{" "}
          </Fragment>
        ))}
      </p>
      {sobrantes.length > 0 && (
        <p>
          Y algo de más: <span lang="en">{sobrantes.join(" ")}</span>
        </p>
      )}
      <p className="nota">
        Esto no juzga tu acento: te dice si se te ha entendido, que es lo que se puntúa en un examen oral. Que salga
        bien no quiere decir que sonara nativo.
      </p>
    </div>
  );
}

function decirComoHaSalido({ oidoEntero, seTeEntiende, aciertos }: Pronunciacion): string {
  if (oidoEntero === "") return "No he oído nada.";
  if (seTeEntiende) return "Se te ha entendido.";
  return aciertos === 0 ? "No te he entendido." : "Casi. Mira lo que se ha oído.";
}

function Palabra({ esperada, oida, estado }: PalabraComparada) {
  switch (estado) {
    case "bien":
      return esperada;
    case "faltó":
      return <del className={estilos.falto}>{esperada}</del>;
    case "otra":
      return (
        <>
          <span className={estilos.otra}>{esperada}</span>
          {oida !== "" && ` (${oida})`}
        </>
      );
  }
}
