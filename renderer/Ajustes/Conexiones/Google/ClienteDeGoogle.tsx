import { type FormEvent, useState } from "react";
import { hacerConAviso } from "../../../almacenes/index.ts";
import { Boton, CampoDeTexto } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../../losas.module.css";
import estilos from "../Conexiones.module.css";

const CONSOLA = "https://console.cloud.google.com";

interface Props {
  readonly alGuardar: () => Promise<void>;
  /** Sólo si ya hay un cliente con el que seguir. */
  readonly alDejarlo: (() => void) | null;
}

/** Los dos datos del proyecto de Google del estudiante, y cómo se consiguen. */
export function ClienteDeGoogle({ alGuardar, alDejarlo }: Props) {
  const [identificador, escribirIdentificador] = useState("");
  const [secreto, escribirSecreto] = useState("");
  const guardar = async (suceso: FormEvent) => {
    suceso.preventDefault();
    // Lo que no vale se queda escrito: Google sólo enseña entero un secreto una vez.
    if (!(await hacerConAviso(() => orvela.google.cliente(identificador.trim(), secreto.trim()), "Guardado."))) return;
    escribirIdentificador("");
    escribirSecreto("");
    await alGuardar();
  };
  return (
    <div className={comunes.grupo}>
      <p className={comunes.nota}>
        ORVELA entra en Google con un proyecto tuyo de Google Cloud: es gratis, lo usas sólo tú y se crea una vez, en
        unos diez minutos. De él salen los dos datos de abajo.
      </p>
      <p className={comunes.nota}>
        <strong>¿Ya la conectaste desde otro ordenador?</strong> Usa aquel mismo proyecto: con uno nuevo, ORVELA no ve
        los ficheros que subió a tu Drive. Su identificador sigue en «Clientes», y ahí mismo puedes añadirle otro
        secreto.
      </p>
      <ComoSeConsiguen />
      <form className={estilos.formulario} onSubmit={(suceso) => void guardar(suceso)}>
        <CampoDeTexto
          etiqueta="Identificador de cliente"
          placeholder="1234567890-abc123.apps.googleusercontent.com"
          autoComplete="off"
          spellCheck={false}
          value={identificador}
          onChange={({ currentTarget }) => escribirIdentificador(currentTarget.value)}
        />
        <CampoDeTexto
          type="password"
          etiqueta="Secreto de cliente"
          autoComplete="off"
          ayuda="Puede ir vacío si tu cliente no tiene; los de escritorio sí lo traen. En un programa instalado no es un secreto de verdad, porque viaja dentro de él: lo que protege la conexión es PKCE, una prueba que se calcula de nuevo cada vez."
          value={secreto}
          onChange={({ currentTarget }) => escribirSecreto(currentTarget.value)}
        />
        <div className="fila">
          <Boton type="submit" variante="primario" disabled={identificador.trim() === ""}>
            Guardar
          </Boton>
          {alDejarlo && (
            <Boton variante="fantasma" onClick={alDejarlo}>
              Dejarlo
            </Boton>
          )}
        </div>
      </form>
    </div>
  );
}

const ComoSeConsiguen = () => (
  <ol className={estilos.pasos}>
    <li>
      Entra en{" "}
      <a href={CONSOLA} target="_blank" rel="noreferrer noopener">
        la consola de Google Cloud
      </a>{" "}
      con tu cuenta y crea un proyecto. De nombre vale «ORVELA».
    </li>
    <li>
      En «APIs y servicios → Biblioteca», busca <strong>Google Drive API</strong> y pulsa «Habilitar». Haz lo mismo con{" "}
      <strong>Google Calendar API</strong>.
    </li>
    <li>
      En «APIs y servicios → Pantalla de consentimiento de OAuth», pon un nombre y tu correo, y elige el público
      «Externo».
    </li>
    <li>
      En «Público», pulsa «Publicar aplicación» para que quede <strong>«En producción»</strong>. Si se queda «En
      pruebas», Google quita el permiso cada siete días y las copias se paran.
    </li>
    <li>
      En «Clientes», crea uno de tipo <strong>«Aplicación de escritorio»</strong>. Copia aquí su identificador y su
      secreto: el secreto entero sólo se enseña al crearlo.
    </li>
    <li>
      Al conectar por primera vez, Google avisa de que no ha verificado la aplicación. Es normal, porque es tuya y de
      nadie más: pulsa «Configuración avanzada», sigue adelante y deja marcados todos los permisos que pide.
    </li>
  </ol>
);
