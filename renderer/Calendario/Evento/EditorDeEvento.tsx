import { useState } from "react";
import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { AlmacenDelCurso, avisarCambioDeCalendario, hacerConAviso, usarFormulario } from "../../almacenes/index.ts";
import { Boton, DialogoDeBorrar } from "../../kit/index.ts";
import { DialogoDeFormulario } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { CamposDelEvento } from "./CamposDelEvento.tsx";
import estilos from "./EditorDeEvento.module.css";
import { ConflictoConGoogle } from "./ConflictoConGoogle.tsx";
import { guardarEventoDelEditor } from "./guardarEventoDelEditor.ts";
import { LoDelEvento } from "./LoDelEvento.tsx";
import { PreguntaDelPie } from "./PreguntaDelPie.tsx";
import { rellenar, sePuedeGuardar } from "./valoresDelEvento.ts";

interface Props {
  readonly abierto: boolean;
  /** El evento que se cambia, o el día del que se va a apuntar uno. */
  readonly que: Evento | string;
  readonly alCerrar: () => void;
}

const DE_DONDE_VIENE: Readonly<Record<Evento["origen"], string>> = {
  google: "Este evento viene de tu Google Calendar. Lo que cambies aquí se sube.",
  orvela: "Creado en ORVELA. Lo que cambies aquí se sube a tu Google Calendar.",
};

export function EditorDeEvento({ abierto, que, alCerrar }: Props) {
  const evento = typeof que === "string" ? null : que;
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const [valores, cambiar, campo] = usarFormulario(`evento:${evento?.id ?? "nuevo"}`, abierto, () => rellenar(que));
  const [pregunta, preguntar] = useState<"tirar" | "borrar" | null>(null);

  const cerrar = () => {
    preguntar(null);
    alCerrar();
  };
  const dejarlo = () => {
    const hayCambios = JSON.stringify(valores) !== JSON.stringify(rellenar(que));
    if (hayCambios && pregunta !== "tirar") preguntar("tirar");
    else cerrar();
  };
  const cerrarCambiado = () => {
    cerrar();
    avisarCambioDeCalendario();
  };

  return (
    <DialogoDeFormulario
      abierto={abierto}
      titulo={evento ? "Evento" : "Nuevo evento"}
      descripcion={evento && evento.google_id !== null && DE_DONDE_VIENE[evento.origen]}
      ancho={evento ? "lg" : "md"}
      boton={evento ? "Guardar" : "Apuntar"}
      accion={
        evento && (
          <>
            <Boton variante="fantasma" icono="papelera" onClick={() => preguntar("borrar")}>
              Borrar
            </Boton>
            <DialogoDeBorrar
              abierto={pregunta === "borrar"}
              titulo="Borrar este evento"
              vaALaPapelera={false}
              alCerrar={() => preguntar(null)}
              borrar={() => hacerConAviso(() => orvela.eventos.borrar(evento.id), "Evento borrado.")}
              alBorrar={cerrarCambiado}
            >
              {(evento.tipo === "examen" || evento.tipo === "entrega") && (
                <p>Con él se quitan los ratos por llegar que hubieras aceptado para prepararlo.</p>
              )}
              {evento.google_id !== null && <p>También desaparecerá de tu Google Calendar.</p>}
            </DialogoDeBorrar>
          </>
        )
      }
      pregunta={
        pregunta === "tirar" && (
          <PreguntaDelPie
            texto="Has escrito cosas sin guardar. ¿Las tiro?"
            no="Seguir aquí"
            si="Tirarlas"
            alDecirNo={() => preguntar(null)}
            alDecirSi={cerrar}
          />
        )
      }
      vale={sePuedeGuardar(valores)}
      guardar={() => guardarEventoDelEditor(evento, valores)}
      alGuardar={avisarCambioDeCalendario}
      alDejarlo={dejarlo}
      alCerrar={cerrar}
    >
      {evento && evento.en_conflicto_desde !== null && (
        <ConflictoConGoogle evento={evento.id} alElegir={cerrarCambiado} />
      )}
      <div className={estilos.evento}>
        <div className={estilos.campos}>
          <CamposDelEvento
            evento={evento}
            valores={valores}
            cambiar={cambiar}
            campo={campo}
            asignaturas={asignaturas}
          />
        </div>
        {evento && <LoDelEvento evento={evento} />}
      </div>
    </DialogoDeFormulario>
  );
}
