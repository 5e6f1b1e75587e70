import type { EjercicioDeVerbos, ExplicacionDeVerbos, RespuestaDeEjercicio } from "../../../bridge/contrato/verbos.ts";
import { fraseDeCosteGastado } from "../../../comun/texto/numeros.ts";
import { Boton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { CajaDeCoste } from "../CajaDeCoste.tsx";
import { usarPedidoConPrecio } from "../usarPedidoConPrecio.ts";
import { usarFocoPerdido } from "../usarSitio.ts";
import estilos from "./EjercicioEnCurso.module.css";

const AVISO_DEL_MOTOR =
  "El motor ha comprobado cada forma que cita entre comillas, y que en el resto del texto no haya formas mal hechas de los verbos de los que habla. Lo que no puede ver es una forma buena puesta donde no va: eso es criterio de la inteligencia.";

interface Props {
  readonly ejercicio: EjercicioDeVerbos;
  readonly respuesta: RespuestaDeEjercicio;
}

/** Se ofrece, se dice lo que cuesta y, si se pide, se enseña lo que el motor haya dado por bueno. */
export function ExplicacionDelFallo({ ejercicio, respuesta }: Props) {
  const { precio, llegado, ocupado, olvidarElPrecio, mirarElPrecio, pedir } =
    usarPedidoConPrecio<ExplicacionDeVerbos>();
  if (llegado) return <Explicacion {...llegado.datos} />;
  if (!precio) {
    const cuesta = () => orvela.verbos.iaCuesta({ que: "explicar", ejercicio, respuesta });
    return <Explicamelo ocupado={ocupado} alPulsar={() => void mirarElPrecio(cuesta)} />;
  }
  return (
    <CajaDeCoste
      coste={precio}
      funcion="verbos_explicar"
      ocupado={ocupado}
      alPedirlo={() => void pedir(() => orvela.verbos.iaExplicar(ejercicio, respuesta))}
    >
      <Boton variante="fantasma" tamano="sm" onClick={olvidarElPrecio}>
        Ahora no
      </Boton>
    </CajaDeCoste>
  );
}

function Explicamelo({ ocupado, alPulsar }: { readonly ocupado: boolean; readonly alPulsar: () => void }) {
  const boton = usarFocoPerdido<HTMLButtonElement>();
  return (
    <div>
      <Boton ref={boton} tamano="sm" icono="orvela" cargando={ocupado} onClick={alPulsar}>
        Explícamelo
      </Boton>
    </div>
  );
}

function Explicacion({ texto, descartada, loQueEscribiste, costeCentimos }: ExplicacionDeVerbos) {
  const sitio = usarFocoPerdido<HTMLDivElement>();
  return (
    <div ref={sitio} role="status" tabIndex={-1} data-foco-tecnico className={estilos.explicacion}>
      {texto === null ? (
        <p>
          No se enseña: {descartada} El motor manda sobre las formas, y una explicación con una forma que el motor no
          respalda enseñaría un error.
        </p>
      ) : (
        <>
          <p className="nota">
            <strong>Explicación de la inteligencia.</strong> {AVISO_DEL_MOTOR}
          </p>
          <p className={estilos.texto}>{texto}</p>
          {loQueEscribiste !== null && (
            <p className="nota">«{loQueEscribiste}» es lo que escribiste tú: se cita tal cual, sin comprobar.</p>
          )}
        </>
      )}
      <p className="nota">{fraseDeCosteGastado(costeCentimos)}</p>
    </div>
  );
}
