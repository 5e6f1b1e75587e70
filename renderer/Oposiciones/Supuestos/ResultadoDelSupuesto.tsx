import type { IntentoCorregido } from "../../../bridge/contrato/oposiciones.ts";
import { conComa } from "../../../comun/texto/numeros.ts";
import { Boton } from "../../kit/index.ts";
import estilos from "../Oposiciones.module.css";
import { Resultado } from "../piezas/Resultado.tsx";

interface Props {
  readonly corregido: IntentoCorregido;
  readonly alVolver: () => void;
  readonly alRepetir: () => void;
}

export function ResultadoDelSupuesto({ corregido, alVolver, alRepetir }: Props) {
  const { aciertos, errores, blancos, cuentan, nota, alRepaso } = corregido;
  return (
    <Resultado titulo="Cómo ha ido">
      <p className={estilos.resultado}>
        {aciertos} bien de {cuentan} · {errores} mal · {blancos} en blanco. Nota: {conComa(nota)} sobre 10.
      </p>
      <p className={estilos.nota}>
        No restan por fallar: son preguntas de práctica, no las del tribunal. Guardado en tu progreso.
        {alRepaso > 0 && ` Lo que no ha salido bien ya está en tu repaso (${alRepaso}).`}
      </p>
      <div className={estilos.fila}>
        <Boton variante="primario" onClick={alVolver}>
          Volver a los supuestos
        </Boton>
        <Boton onClick={alRepetir}>Hacerlo otra vez</Boton>
      </div>
    </Resultado>
  );
}
