import { useEffect, useRef, useState } from "react";
import type {
  CorreccionDelTest,
  PreguntaReal as Pregunta,
  PuntuacionDeRespuesta,
} from "../../../bridge/contrato/materias.ts";
import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";
import { nombreDeLaPregunta, procedenciaDe } from "../../../comun/materias/procedencia.ts";
import { usarBorrador, usarPeticion } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { Elegir, Escribir, letraElegida } from "./Contestar.tsx";
import { TEXTOS_DE_LA_PREGUNTA } from "./decirDeQuienEs.ts";
import { EncabezadoDePregunta, LoQueSePregunta } from "./LoQueSePregunta.tsx";
import { claveDelBorrador, type PreguntaCorregida } from "./loContestado.ts";
import estilos from "./PreguntaReal.module.css";
import { Solucion } from "./Solucion.tsx";
import { usarLoCorregido } from "./usarLoCorregido.ts";

interface Props {
  readonly materia: ClaveDeMateria;
  readonly pregunta: Pregunta;
  readonly etiqueta?: string;
  /** Su ejercicio no está en la pantalla, y lo que comparten sus preguntas tiene que ir con ella. */
  readonly suelta?: boolean;
  /** Dónde se guarda lo escrito, si no es donde siempre. */
  readonly borrador?: string;
  /** Es de un examen que se está haciendo: al volver a él, lo corregido sigue corregido. */
  readonly deUnExamen?: boolean;
  /** Ha cambiado lo que se sabe de ella. */
  readonly alCambiar?: () => void;
  readonly alPuntuar?: (puntuacion: PuntuacionDeRespuesta) => void;
  readonly alCorregirTest?: (resultado: CorreccionDelTest["resultado"]) => void;
  readonly alOlvidar?: () => void;
}

/** Una pregunta del examen, para contestarla, ver su solución y puntuarse. */
export function PreguntaReal(props: Props) {
  const { materia, pregunta, etiqueta, suelta = false, deUnExamen = false, alCambiar, alPuntuar } = props;
  const { id, opciones } = pregunta;
  const borrador = props.borrador ?? claveDelBorrador(materia, id);
  const [escrita, escribir, olvidar] = usarBorrador(borrador, "");
  const [elegida, elegir] = useState<number | null>(null);
  const [corregida, ponerCorregida, olvidarLaCorreccion] = usarLoCorregido(borrador, deUnExamen);
  const [ocupado, pedir] = usarPeticion();
  const articulo = useRef<HTMLElement>(null);
  const solucion = useRef<HTMLDivElement>(null);
  const acabaDeSalir = useRef(false);
  // El botón que se ha pulsado ya no está: quien sigue con el teclado pasa a lo que acaba de salir.
  useEffect(() => {
    if (acabaDeSalir.current) solucion.current?.focus({ preventScroll: true });
    acabaDeSalir.current = false;
  }, [corregida]);

  const ensenar = (nueva: PreguntaCorregida) => {
    acabaDeSalir.current = true;
    ponerCorregida(nueva);
    if (nueva.puntuada) alPuntuar?.(nueva.puntuada);
  };
  const corregir = async () => {
    const respuesta = opciones ? letraElegida(elegida ?? -1) : escrita;
    const correccion = await pedir(() => orvela.materias.corregir({ materia, pregunta: id, respuesta }));
    if (!correccion) return;
    ensenar({ respuesta, correccion, puntuada: correccion.puntuada });
    if (correccion.test) props.alCorregirTest?.(correccion.test.resultado);
    alCambiar?.();
  };
  const volverAIntentarlo = () => {
    olvidarLaCorreccion();
    elegir(null);
    olvidar();
    props.alOlvidar?.();
    articulo.current?.querySelector<HTMLElement>("textarea, [role=radio]")?.focus();
  };

  const sinContestar = opciones ? elegida === null : !escrita.trim();
  const contestar = { materia, pregunta, correccion: corregida?.correccion ?? null };
  return (
    <article ref={articulo} id={`pregunta-${id}`} aria-label={nombreDeLaPregunta(id)} className={estilos.pregunta}>
      {etiqueta && <p className={estilos.nota}>{etiqueta}</p>}
      <EncabezadoDePregunta pregunta={pregunta} />
      <LoQueSePregunta materia={materia} pregunta={pregunta} suelta={suelta} />
      {opciones ? (
        <Elegir {...contestar} elegida={elegida} alElegir={elegir} />
      ) : (
        <Escribir
          {...contestar}
          respuesta={corregida?.respuesta ?? escrita}
          alEscribir={(texto) => (texto ? escribir(texto) : olvidar())}
        />
      )}
      {!corregida && (
        <div>
          {/* En un examen entero sólo llaman los de las que ya se han contestado. */}
          <Boton
            variante={sinContestar ? "secundario" : "primario"}
            cargando={ocupado}
            disabled={sinContestar}
            onClick={() => void corregir()}
          >
            {TEXTOS_DE_LA_PREGUNTA[procedenciaDe(pregunta.tribunal)].corregir}
          </Boton>
        </div>
      )}
      <div ref={solucion} tabIndex={-1} data-foco-tecnico>
        {corregida && (
          <>
            <Solucion
              pregunta={pregunta}
              {...corregida}
              alPuntuar={(puntuada) => {
                ensenar({ ...corregida, puntuada });
                alCambiar?.();
              }}
            />
            <Boton variante="fantasma" aRas="principio" onClick={volverAIntentarlo}>
              Volver a intentarlo
            </Boton>
          </>
        )}
      </div>
    </article>
  );
}
