import type { PruebaDeOposicion } from "../../../bridge/contrato/oposiciones.ts";
import { detallar } from "../../../comun/oposiciones/detalleDeFormato.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Boton, Losa } from "../../kit/index.ts";
import estilos from "../Oposiciones.module.css";
import type { Salida } from "./salida.ts";

interface Props {
  readonly prueba: PruebaDeOposicion;
  readonly consejo: string | null;
  readonly alEmpezar: () => void;
  readonly volver: Salida;
}

export function AntesDeEmpezar({ prueba, consejo, alEmpezar, volver }: Props) {
  const { titulo, que, minutos, preguntas, aviso, detalle } = prueba;
  const cuentan = preguntas.filter(({ reserva }) => !reserva).length;
  const formato = detalle ?? detallar(contar(cuentan, "pregunta", "preguntas"), prueba);
  return (
    <Losa titulo={titulo}>
      <div className="columna-16">
        <p className={estilos.resultado}>{formato}.</p>
        <p className={estilos.frase}>
          Como el día del examen: no se corrige nada hasta que entregues. Puedes saltar preguntas, volver a ellas y
          marcar las que quieras revisar.{minutos !== null && " Al acabarse el tiempo se entrega solo."} Si sales, se
          guarda donde lo dejas.
        </p>
        {que === "simulacro" && (
          <p className={estilos.frase}>
            No es un examen real: las preguntas salen de tu temario y de exámenes de otros años.
          </p>
        )}
        {aviso && <p className={estilos.frase}>{aviso}</p>}
        {consejo && <p className={estilos.nota}>{consejo}</p>}
        <div className={estilos.fila}>
          <Boton variante="primario" tamano="lg" onClick={alEmpezar}>
            Empezar
          </Boton>
          <Boton variante="fantasma" onClick={volver.hacer}>
            {volver.titulo}
          </Boton>
        </div>
      </div>
    </Losa>
  );
}
