import type { FormatoOficialDeTest } from "../../../bridge/contrato/examenes.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Boton } from "../../kit/index.ts";
import { type Eleccion, imitarElOficial } from "./eleccion.ts";
import estilos from "./MontarExamen.module.css";

interface Props {
  readonly formato: FormatoOficialDeTest;
  readonly eleccion: Eleccion;
  readonly alElegir: (eleccion: Eleccion) => void;
}

export function ComoElOficial({ formato, eleccion, alElegir }: Props) {
  const { comoElOficial, modo } = eleccion;
  const noDiceNada = !formato.cuantas && !formato.minutos && formato.penaliza_fallo === null;
  return (
    <div className={estilos.grupo}>
      <div className="fila">
        <Boton
          icono="hoja"
          activo={comoElOficial}
          disabled={noDiceNada}
          onClick={() =>
            alElegir(comoElOficial ? { ...eleccion, comoElOficial: false } : imitarElOficial(eleccion, formato))
          }
        >
          Como el examen oficial
        </Boton>
      </div>
      <p className="nota">{describirFormato(formato, comoElOficial && modo === "practica")}</p>
    </div>
  );
}

function describirFormato(formato: FormatoOficialDeTest, enPractica: boolean): string {
  const { nombre, verificado_en, cuantas, minutos, penalizacion, aviso } = formato;
  const sinComprobar = verificado_en === null ? ", sin comprobar contra una fuente oficial" : "";
  const largo = cuantas ? contar(cuantas, "pregunta", "preguntas") : "sin número de preguntas";
  const tiempo = minutos ? contar(minutos, "minuto", "minutos") : "sin tiempo";
  return [
    `«${nombre}»${sinComprobar}: ${largo}, ${tiempo}. ${penalizacion}`,
    enPractica ? "En práctica los fallos no restan." : "",
    aviso,
  ]
    .filter(Boolean)
    .join(" ");
}
