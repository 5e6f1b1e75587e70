import type { PreguntaDeTest } from "../../../bridge/contrato/oposiciones.ts";
import { comoFue, type Elegida, notaDeRespuestas } from "../../../comun/oposiciones/notas.ts";
import type { LenguaDeOposicion } from "../../../comun/oposiciones/paquete.ts";
import { conComa } from "../../../comun/texto/numeros.ts";
import { Boton, Fallo, Losa } from "../../kit/index.ts";
import estilos from "../Oposiciones.module.css";
import { CasoPlegado } from "../piezas/Caso.tsx";
import { Correccion } from "../piezas/Correccion.tsx";
import { Resultado } from "../piezas/Resultado.tsx";
import { Texto } from "../piezas/Texto.tsx";

interface Props {
  readonly titulo: string;
  readonly preguntas: readonly PreguntaDeTest[];
  readonly respuestas: readonly Elegida[];
  readonly lengua: LenguaDeOposicion;
  /** Cómo va lo de guardarlo. */
  readonly guardado: string;
  readonly todoAlRepaso: boolean;
  readonly empezandoOtro: boolean;
  readonly fallo: string | null;
  readonly alRepetir: () => void;
  readonly alElegirOtro: () => void;
}

export function ResultadoDelTest(props: Props) {
  const {
    titulo,
    preguntas,
    respuestas,
    lengua,
    guardado,
    todoAlRepaso,
    empezandoOtro,
    fallo,
    alRepetir,
    alElegirOtro,
  } = props;
  const corregidas = preguntas.map((pregunta, i) => ({ pregunta, como: comoFue(pregunta.correcta, respuestas[i]) }));
  const { aciertos, errores, blancos, nota } = notaDeRespuestas(corregidas.map(({ como }) => como));
  const noHanSalido = corregidas.filter(({ como }) => como !== "bien");
  return (
    <>
      <Resultado titulo={`Cómo ha ido · ${titulo}`}>
        <p className={estilos.resultado}>
          {aciertos} bien de {preguntas.length} · {errores} mal · {blancos} sin contestar. Nota: {conComa(nota)} sobre
          10.
        </p>
        <p role="status" className={estilos.nota}>
          La nota es la proporción de aciertos: estas preguntas no restan por fallar. {guardado}
          {noHanSalido.length > 0 && todoAlRepaso && " Lo que no ha salido bien ya está en tu repaso."}
        </p>
        <div className={estilos.fila}>
          <Boton variante="primario" cargando={empezandoOtro} onClick={alRepetir}>
            Otro test igual
          </Boton>
          <Boton onClick={alElegirOtro}>Elegir otro test</Boton>
        </div>
        <Fallo porque={fallo} />
      </Resultado>
      {noHanSalido.length > 0 && (
        <Losa titulo="Lo que no ha salido bien">
          <ul className={`columna-20 ${estilos.repaso}`}>
            {noHanSalido.map(({ pregunta, como }) => (
              <li key={pregunta.id}>
                {pregunta.escenario && <CasoPlegado caso={pregunta.escenario} lengua={lengua} />}
                <p className={estilos.titulo}>
                  <Texto de={pregunta.enunciado} lengua={lengua} />
                </p>
                <Correccion {...pregunta} como={como} lengua={lengua} />
              </li>
            ))}
          </ul>
        </Losa>
      )}
    </>
  );
}
