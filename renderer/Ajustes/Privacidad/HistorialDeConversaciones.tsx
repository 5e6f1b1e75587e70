import { useCallback, useRef, useState } from "react";
import type { CuentasDelHistorial } from "../../../bridge/contrato/orvela.ts";
import { fraseDeBorrarHistorial } from "../../../comun/borrado.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { limpiarError, olvidarLasBorradas } from "../../almacenes/index.ts";
import { Boton, enfocar, EstadoDeCarga, Losa, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { Alerta } from "../Alerta.tsx";
import comunes from "../losas.module.css";
import { FraseParaBorrar } from "./FraseParaBorrar.tsx";

export function HistorialDeConversaciones() {
  const carga = usarLectura(useCallback(() => orvela.orvela.cuantoHistorial(), []));
  const [confirmando, ponerConfirmando] = useState(false);
  const [borrado, ponerBorrado] = useState<CuentasDelHistorial | null>(null);
  const [alerta, ponerAlerta] = useState<string | null>(null);
  const empezar = useRef<HTMLButtonElement>(null);

  const preguntar = () => {
    ponerBorrado(null);
    ponerConfirmando(true);
  };
  const dejarlo = () => {
    ponerAlerta(null);
    ponerConfirmando(false);
    requestAnimationFrame(() => empezar.current?.focus()); // el botón vuelve a existir al pintar
  };
  const borrar = async () => {
    ponerAlerta(null);
    try {
      ponerBorrado(await orvela.orvela.borrarTodoElHistorial());
      ponerConfirmando(false);
      void olvidarLasBorradas();
    } catch (fallo) {
      ponerAlerta(limpiarError(fallo));
    }
    await carga.releer();
  };
  return (
    <Losa
      ancla="ajuste-historial"
      titulo="El historial de conversaciones"
      ayudaDe="historial-de-conversaciones"
      pie="Todo lo que le has preguntado a Orvela y lo que te contestó. Se guarda porque lo que te explicó en octubre te sirve en marzo."
    >
      <EstadoDeCarga carga={carga} alto={200}>
        {({ conversaciones, mensajes, ...delDiario }) => (
          <div className="columna-24">
            {alerta && <Alerta>{alerta}</Alerta>}
            {borrado && (
              <p ref={enfocar} tabIndex={-1} data-foco-tecnico role="status">
                {decirLoBorrado(borrado)}
              </p>
            )}
            <p>{decirLoQueHay({ conversaciones, mensajes })}</p>
            <LoQueSeVaYLoQueNo {...delDiario} />
            {conversaciones > 0 &&
              (confirmando ? (
                <FraseParaBorrar
                  frase={fraseDeBorrarHistorial}
                  etiqueta={`Escribe «${fraseDeBorrarHistorial}» para confirmarlo`}
                  boton="Borrarlas"
                  alBorrar={borrar}
                  alDejarlo={dejarlo}
                />
              ) : (
                <div>
                  <Boton ref={empezar} onClick={preguntar}>
                    Borrar el historial…
                  </Boton>
                </div>
              ))}
          </div>
        )}
      </EstadoDeCarga>
    </Losa>
  );
}

const contarMensajes = (mensajes: number) => contar(mensajes, "mensaje", "mensajes");

const decirLoBorrado = ({ conversaciones, mensajes }: CuentasDelHistorial) =>
  `${conversaciones === 1 ? "Borrada" : "Borradas"} ${contar(conversaciones, "conversación", "conversaciones")} con ${contarMensajes(mensajes)}. Tu Diario no se ha tocado.`;

const decirLoQueHay = ({ conversaciones, mensajes }: CuentasDelHistorial) =>
  conversaciones === 0
    ? "Ahora mismo no hay ninguna conversación guardada."
    : `Ahora mismo tienes ${contar(conversaciones, "conversación guardada", "conversaciones guardadas")}, con ${contarMensajes(mensajes)} en total, de todos tus cursos.`;

interface LasDelDiario {
  readonly delDiario: number;
  readonly entranLasDelDiario: boolean;
}

const LoQueSeVaYLoQueNo = ({ delDiario, entranLasDelDiario }: LasDelDiario) => (
  <div className={comunes.caja}>
    <p>
      <strong>Lo que se borra:</strong> las conversaciones y todos sus mensajes, los tuyos y los de Orvela, de todos los
      cursos, abiertos o cerrados. También las explicaciones que te sirvieron. No pasa por la papelera: no hay vuelta.
    </p>
    <p>
      <strong>Lo que NO se borra:</strong> el Diario, ni una línea, ni la marca de qué día comentaste con Orvela. Los
      apuntes, las preguntas, los exámenes y el repaso, que se guardan aparte. Y lo gastado este mes en inteligencia,
      que no baja por borrar la conversación.
    </p>
    {entranLasDelDiario && delDiario > 0 && (
      <p>
        De ésas, {delDiario === 1 ? "una empezó" : `${delDiario} empezaron`} con un día de tu Diario. También se borran
        —son una copia de ese día fuera del Diario—, y el día en el Diario se queda intacto.
      </p>
    )}
    {!entranLasDelDiario && (
      <p>
        <strong>El Diario está cerrado</strong>, así que las conversaciones que empezaron con un día suyo se quedan como
        están: ni se cuentan aquí arriba ni se van a borrar. Ábrelo antes si también quieres esas.
      </p>
    )}
  </div>
);
