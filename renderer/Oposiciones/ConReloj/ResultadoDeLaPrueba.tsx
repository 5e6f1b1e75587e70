import type {
  IntentoCorregido,
  ParteCorregida,
  PreguntaDePrueba,
  PreguntaRevisada,
  PruebaDeOposicion,
} from "../../../bridge/contrato/oposiciones.ts";
import { type LenguaDeOposicion, letrasDeOpcion } from "../../../comun/oposiciones/paquete.ts";
import { conComa } from "../../../comun/texto/numeros.ts";
import { Boton, Insignia, Losa } from "../../kit/index.ts";
import estilos from "../Oposiciones.module.css";
import { CasoPlegado } from "../piezas/Caso.tsx";
import { Resultado } from "../piezas/Resultado.tsx";
import { Texto } from "../piezas/Texto.tsx";
import { comoSeHaCorregido, siAprobaria } from "./frasesDelResultado.ts";
import type { Salida } from "./salida.ts";

interface Props {
  readonly prueba: PruebaDeOposicion;
  readonly corregido: IntentoCorregido;
  readonly lengua: LenguaDeOposicion;
  readonly consejo: string | null;
  /** Se entregó sola al acabarse el tiempo. */
  readonly porTiempo: boolean;
  readonly conPausas: boolean;
  readonly repetir: Salida;
  readonly volver: Salida;
}

export function ResultadoDeLaPrueba(props: Props) {
  const { prueba, corregido, lengua, consejo, porTiempo, conPausas, repetir, volver } = props;
  const { nota, aciertos, errores, blancos, cuentan, partes, revision, alRepaso } = corregido;
  const preguntas = new Map(prueba.preguntas.map((pregunta) => [pregunta.ref, pregunta]));
  const noHanSalido = revision.filter(({ reserva, como }) => !reserva && (como === "mal" || como === "blanco"));
  return (
    <>
      <Resultado titulo={`Cómo ha ido · ${prueba.titulo}`}>
        <div>
          <p className={estilos.resultado}>Nota: {conComa(nota)} sobre 10.</p>
          <p>
            {aciertos} bien · {errores} mal · {blancos} en blanco, de {cuentan} que cuentan.
          </p>
        </div>
        <ul className="puntos">
          {comoSeHaCorregido(prueba, corregido, { porTiempo, conPausas }).map((frase) => (
            <li key={frase}>{frase}</li>
          ))}
        </ul>
        {(partes.length > 1 || partes.some(({ minimo }) => minimo !== null)) && <PorPartes corregido={corregido} />}
        {consejo && <p className={estilos.nota}>{consejo}</p>}
        <p className={estilos.nota}>
          Guardado en tu progreso.
          {alRepaso > 0 && ` Lo fallado y lo que dejaste en blanco ya está en tu repaso (${alRepaso}).`}
        </p>
        <div className={estilos.fila}>
          <Boton variante="primario" onClick={repetir.hacer}>
            {repetir.titulo}
          </Boton>
          <Boton onClick={volver.hacer}>{volver.titulo}</Boton>
        </div>
      </Resultado>
      {noHanSalido.length > 0 && (
        <Losa titulo="Lo que no ha salido bien">
          <ul className={`columna-20 ${estilos.repaso}`}>
            {noHanSalido.map((revisada) => (
              <FilaDeRevision
                key={revisada.ref}
                revisada={revisada}
                pregunta={preguntas.get(revisada.ref)!}
                casos={prueba.escenarios}
                lengua={lengua}
              />
            ))}
          </ul>
        </Losa>
      )}
    </>
  );
}

const PorPartes = ({ corregido }: { readonly corregido: IntentoCorregido }) => (
  <section>
    <h3 className={estilos.titulo}>Por partes</h3>
    <ul className={estilos.lista}>
      {corregido.partes.map((parte) => (
        <li key={parte.nombre}>
          <span className={estilos.cosa}>
            {parte.nombre} ({parte.aciertos} bien, {parte.errores} mal, {parte.blancos} en blanco)
          </span>
          <span>{decirLosPuntos(parte)}</span>
          {parte.aprobada !== null && (
            <Insignia tono={parte.aprobada ? "accion" : "error"}>
              {parte.aprobada ? "Llega al mínimo" : "No llega al mínimo"}
            </Insignia>
          )}
        </li>
      ))}
    </ul>
    <p className={estilos.frase}>{siAprobaria(corregido)}</p>
  </section>
);

function decirLosPuntos({ puntos, maximo, minimo, nota }: ParteCorregida): string {
  if (puntos === null || maximo === null) return `${conComa(nota)} sobre 10`;
  return `${conComa(puntos)} de ${conComa(maximo)} puntos${minimo === null ? "" : ` (mínimo ${conComa(minimo)})`}`;
}

interface PropsDeFila {
  readonly revisada: PreguntaRevisada;
  readonly pregunta: PreguntaDePrueba;
  readonly casos: PruebaDeOposicion["escenarios"];
  readonly lengua: LenguaDeOposicion;
}

function FilaDeRevision({ revisada, pregunta, casos, lengua }: PropsDeFila) {
  const { n, parte, elegida, correcta, explicacion, nota, cita } = revisada;
  const opcion = (letra: NonNullable<typeof elegida>) => (
    <>
      {letra}): <Texto de={pregunta.opciones[letrasDeOpcion.indexOf(letra)]!} lengua={lengua} />
    </>
  );
  return (
    <li>
      <p className={estilos.nota}>
        {parte}
        {n !== null && ` · pregunta ${n}`}
      </p>
      {pregunta.escenario !== null && <CasoPlegado caso={casos[pregunta.escenario]!} lengua={lengua} />}
      <p className={estilos.titulo}>
        <Texto de={pregunta.enunciado} lengua={lengua} />
      </p>
      <div className={estilos.correccion}>
        <p>{elegida === null ? "En blanco." : <>Tu respuesta: la {opcion(elegida)}</>}</p>
        {correcta && (
          <p>
            La buena {n !== null && "(la oficial) "}es la {opcion(correcta)}
          </p>
        )}
        {explicacion && (
          <p>
            <Texto de={explicacion} lengua={lengua} />
          </p>
        )}
        {nota && <p>Nota: {nota}</p>}
        {cita && <p className={estilos.nota}>Fuente: {cita}</p>}
      </div>
    </li>
  );
}
