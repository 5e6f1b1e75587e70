import { useEffect, useRef, useState } from "react";
import type { Examen } from "../../../bridge/contrato/examenes.ts";
import { Boton, Icono } from "../../kit/index.ts";
import { esDobleClic } from "../../piezas/index.ts";
import type { ExamenEnMarcha } from "./examenEnMarcha.ts";
import estilos from "./SalaDeExamen.module.css";

interface Props {
  readonly examen: Examen;
  readonly enMarcha: ExamenEnMarcha;
  /** Sin volver atrás, al pasar de la última. */
  readonly alAcabar: () => void;
}

export function PasarDePregunta({ examen, enMarcha, alAcabar }: Props) {
  const { preguntas, actual, posicion, avanzando, comprobaciones, ir, avanzar } = enMarcha;
  const ultima = preguntas.length - 1;
  const { respuesta, respuesta_id: id } = preguntas[actual]!;
  const enBlanco = !respuesta;
  const comprobada = comprobaciones[id] !== undefined && !comprobaciones[id].idioma?.pendiente;
  const confirmar = useRef<HTMLButtonElement>(null);
  const siguiente = useRef<HTMLButtonElement>(null);
  const [estabaEnBlanco] = useState(enBlanco);
  // Con el teclado se contesta con una cifra y se sigue con Intro, sin recorrer antes todas las opciones.
  useEffect(() => {
    if (!enBlanco) confirmar.current?.focus();
  }, [enBlanco]);
  useEffect(() => {
    // Sin mover la página: lo que ahora se lee es cómo ha ido.
    if (comprobada && estabaEnBlanco) siguiente.current?.focus({ preventScroll: true });
  }, [comprobada, estabaEnBlanco]);

  if (!examen.sin_volver) {
    return (
      <div className={estilos.botones}>
        <Boton icono="izquierda" disabled={actual === 0} onClick={() => ir(actual - 1)}>
          Anterior
        </Boton>
        <Boton ref={siguiente} disabled={actual === ultima} onClick={() => ir(actual + 1)}>
          Siguiente
          <Icono nombre="derecha" tam={17} />
        </Boton>
      </div>
    );
  }
  if (posicion > ultima) return <p>Ya has pasado todas las preguntas. Sólo queda entregar.</p>;
  return (
    <div className={estilos.confirmar}>
      <Boton
        ref={confirmar}
        variante="primario"
        cargando={avanzando}
        onClick={(suceso) => {
          if (!esDobleClic(suceso)) void avanzar().then((eraLaUltima) => eraLaUltima && alAcabar());
        }}
      >
        {enBlanco ? "Dejarla en blanco" : "Confirmar"} y {actual === ultima ? "terminar" : "seguir"}
      </Boton>
      <span className={estilos.datos}>Al seguir, esta pregunta ya no se puede cambiar.</span>
    </div>
  );
}
