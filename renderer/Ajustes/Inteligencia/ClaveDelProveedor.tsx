/*
 * Draws the form where a provider's key is pasted, saved, tested and forgotten. Testing goes
 * through saving first when something is written, and stops if the key is refused. There are two
 * places for errors: one beside the field, for a key that could not be saved, and one under the
 * buttons, for a connection that failed. After saving or forgetting, releer or cambiar brings the
 * state up to date, and the focus is moved by hand to a control that is still usable.
 */
import { type FormEvent, useRef, useState } from "react";
import type { ProveedorIa } from "../../../bridge/contrato/ia.ts";
import { AlmacenDeAvisos, limpiarError } from "../../almacenes/index.ts";
import { Boton, CampoDeTexto } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { BotonQuePregunta } from "../../piezas/index.ts";
import { Alerta } from "../Alerta.tsx";
import estilos from "./ProveedorDeIA.module.css";
import type { Inteligencia } from "./usarInteligencia.ts";

interface Props extends Pick<Inteligencia, "releer" | "cambiar"> {
  readonly ficha: ProveedorIa;
  readonly hayClave: boolean;
}

/** Poner la clave, probarla y olvidarla. Lo que falla se dice aquí mismo, junto a lo que hay que corregir. */
export function ClaveDelProveedor({ ficha, hayClave, releer, cambiar }: Props) {
  const [escrita, escribir] = useState("");
  const [malEscrita, ponerMalEscrita] = useState<string | null>(null);
  const [probando, ponerProbando] = useState(false);
  const [noConecta, ponerNoConecta] = useState<string | null>(null);
  const campo = useRef<HTMLInputElement>(null);
  const botonDeProbar = useRef<HTMLButtonElement>(null);

  // The boolean is for probar, which goes on only if the key was stored. A refused key stays
  // written, with its error beside it and the focus back in the field, so that it can be corrected
  // without pasting it again.
  const guardar = async (): Promise<boolean> => {
    ponerMalEscrita(null);
    ponerNoConecta(null);
    try {
      await orvela.ia.guardarClaveDe({ proveedor: ficha.clave, clave: escrita });
    } catch (fallo) {
      ponerMalEscrita(limpiarError(fallo));
      campo.current?.focus();
      return false;
    }
    // The state is read again before the field is emptied, so that hayClave can take over from the
    // written text as what keeps the test button enabled.
    await releer();
    // Antes de vaciar el campo: sin clave ni nada escrito, el botón se apaga y no coge el foco.
    botonDeProbar.current?.focus();
    escribir("");
    return true;
  };
  const alEnviar = (suceso: FormEvent) => {
    // Without this the browser would send the form by itself and load the page again.
    suceso.preventDefault();
    void guardar();
  };
  const probar = async () => {
    ponerProbando(true);
    ponerNoConecta(null);
    try {
      // Lo pegado y sin guardar es lo que se quiere probar, no la clave de antes.
      if (escrita !== "" && !(await guardar())) return;
      const { modelo, respuesta } = await orvela.ia.probar();
      AlmacenDeAvisos.getState().mostrar(`Conectada. ${modelo} ha contestado «${respuesta}».`);
      await releer();
    } catch (fallo) {
      ponerNoConecta(limpiarError(fallo));
    } finally {
      // Runs on every way out, also on the early return after a refused key, so the button does
      // not stay loading.
      ponerProbando(false);
    }
  };
  const olvidar = async () => {
    await cambiar(() => orvela.ia.olvidarClaveDe(ficha.clave), "Clave olvidada.");
    // The button that started this is drawn only while there is a key, so once the key is
    // forgotten the focus needs somewhere else to go.
    campo.current?.focus();
  };

  // A provider without formato gets no field and no buttons to save or forget: just the connection
  // test, which then depends on hayClave alone because nothing can be written.
  return (
    <form className={estilos.clave} onSubmit={alEnviar}>
      {ficha.formato && (
        <CampoDeTexto
          ref={campo}
          type="password"
          autoComplete="off"
          spellCheck={false}
          etiqueta="Clave"
          placeholder={`${ficha.formato.empiezaPor}…`}
          ayuda={`${hayClave ? "Hay una guardada: si pegas otra, la sustituye. " : ""}Se saca de ${new URL(ficha.enlaceClave).host}. Empieza por «${ficha.formato.empiezaPor}».`}
          error={malEscrita}
          value={escrita}
          onChange={({ currentTarget }) => escribir(currentTarget.value)}
        />
      )}
      <div className="fila">
        {ficha.formato && (
          <Boton type="submit" variante="primario" disabled={escrita === ""}>
            Guardar la clave
          </Boton>
        )}
        <Boton
          ref={botonDeProbar}
          icono="reloj"
          cargando={probando}
          disabled={!hayClave && escrita === ""}
          onClick={() => void probar()}
        >
          Probar la conexión
        </Boton>
        {ficha.formato && hayClave && (
          <BotonQuePregunta
            icono="papelera"
            pregunta="¿La olvido? Si no la tienes guardada, habrá que crear otra."
            si="Sí, olvidarla"
            alConfirmar={() => void olvidar()}
          >
            Olvidarla
          </BotonQuePregunta>
        )}
      </div>
      {noConecta !== null && <Alerta>{noConecta}</Alerta>}
    </form>
  );
}
