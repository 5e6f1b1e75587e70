import { useCallback, useRef, useState } from "react";
import type { CambioDePin } from "../../../bridge/contrato/app.ts";
import { TEXTO_DE_SOPORTE } from "../../../comun/identidad.ts";
import { MINUTOS_DE_BLOQUEO } from "../../../comun/candado.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, enfocar, Esqueleto, Insignia, Losa, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { GrupoDeOpciones } from "../GrupoDeOpciones.tsx";
import comunes from "../losas.module.css";
import { FormularioDePin } from "./FormularioDePin.tsx";
import estilos from "./PinDeLaAplicacion.module.css";

export function PinDeLaAplicacion() {
  const { datos: estado, fallo, recargar } = usarLectura(useCallback(() => orvela.app.estado(), []));
  const [codigo, ponerCodigo] = useState<string | null>(null);
  const formulario = useRef<HTMLFormElement>(null);
  const hayPin = estado?.hayPin === true;

  const cambiar = async (cambio: CambioDePin) => {
    ponerCodigo((await orvela.app.ponerPin(cambio)).codigo);
    recargar();
  };
  const guardarElCodigo = () => {
    ponerCodigo(null);
    formulario.current?.querySelector("input")?.focus();
  };

  return (
    <Losa
      ancla="ajuste-pin-aplicacion"
      titulo="El PIN para abrir ORVELA"
      ayudaDe="pin-de-la-aplicacion"
      pie="Opcional, y apagado si no lo pones. Es distinto del PIN del Diario."
    >
      {estado === null && fallo === null ? (
        <Esqueleto alto={150} rotulo="Mirando si hay PIN" />
      ) : (
        <div className="columna-24">
          <p className="fila">
            Ahora mismo <Insignia tono={hayPin ? "acento" : "neutro"}>{hayPin ? "Con PIN" : "Sin PIN"}</Insignia>
          </p>
          {codigo && <CodigoDeRecuperacion codigo={codigo} alApuntarlo={guardarElCodigo} />}
          <FormularioDePin ref={formulario} hayPin={hayPin} fallo={fallo} alCambiar={cambiar} />
          {estado && hayPin && <CuandoSePide minutos={estado.minutosSinUso} alCambiar={recargar} />}
          <QueHaceElPin />
        </div>
      )}
    </Losa>
  );
}

interface PropsDelCodigo {
  readonly codigo: string;
  readonly alApuntarlo: () => void;
}

/** Se lleva el foco: es lo único de esta pantalla que no se puede volver a leer. */
const CodigoDeRecuperacion = ({ codigo, alApuntarlo }: PropsDelCodigo) => (
  <div
    key={codigo}
    ref={enfocar}
    tabIndex={-1}
    role="group"
    aria-label="Código de recuperación"
    className={estilos.codigo}
  >
    <p>
      Tu código de recuperación. Apúntalo en papel y guárdalo lejos del ordenador: si olvidas el PIN, con este código se
      quita. No se vuelve a enseñar.
    </p>
    <p className={estilos.simbolos}>{codigo}</p>
    <Boton tamano="sm" onClick={alApuntarlo}>
      Ya lo he apuntado
    </Boton>
  </div>
);

const ROTULOS: Readonly<Record<number, string>> = { 0: "Nunca", 60: "1 hora" };
const tiempos = MINUTOS_DE_BLOQUEO.map((minutos) => ({
  clave: String(minutos),
  nombre: ROTULOS[minutos] ?? `${minutos} minutos`,
}));

function CuandoSePide({ minutos, alCambiar }: { readonly minutos: number; readonly alCambiar: () => void }) {
  const elegir = async (clave: string) => {
    await hacerConAviso(() => orvela.app.ponerMinutosSinUso(Number(clave)));
    alCambiar();
  };
  return (
    <>
      <GrupoDeOpciones
        id="minutos-sin-uso"
        titulo="Volver a pedirlo tras un rato sin usar el ordenador"
        ayuda="Cuenta el rato que llevas sin tocar el teclado ni el ratón en todo el ordenador, no sólo aquí. Mientras suena una clase grabada no cuenta, y empieza de nuevo cuando para. Después de dormirse, de bloquear la pantalla o de cerrar la ventana, el PIN se pide siempre."
        opciones={tiempos}
        actual={String(minutos)}
        alElegir={(clave) => void elegir(clave)}
      />
      <div className="fila">
        <Boton icono="candado" onClick={() => void orvela.app.bloquear().catch(() => {})}>
          Bloquear ahora
        </Boton>
        <p className={comunes.nota}>La ventana se vuelve a cargar y pide el PIN.</p>
      </div>
    </>
  );
}

const QueHaceElPin = () => (
  <div className={comunes.caja}>
    <p>
      <strong>Lo que hace:</strong> que quien se siente en tu ordenador, con tu sesión abierta, no vea tus cosas. Hasta
      que lo pones, la ventana no recibe ningún dato: ni los cursos, ni los apuntes, ni tu nombre. Se pide al abrir, al
      cerrar la ventana, al volver de dormir, al bloquear la pantalla y tras el rato que elijas. Del PIN sólo se guarda
      una huella, así que no se puede ver ni recuperar. Después de tres fallos hay que esperar, también si se cierra y
      se vuelve a abrir.
    </p>
    <p>
      <strong>Lo que no hace:</strong> cifrar. Tus datos siguen en su carpeta, y quien tenga el fichero, o tu usuario
      del ordenador y un programa que lea bases de datos, los puede leer. De eso se encargan la contraseña de tu usuario
      y el cifrado del disco: FileVault en el Mac, BitLocker en Windows.
    </p>
    <p>
      <strong>Si lo olvidas:</strong> «He olvidado el PIN», en la pantalla de bloqueo, te pide el código de recuperación
      y quita el PIN sin tocar tus datos. ¿No lo apuntaste? Cambia el PIN, aunque sea por el mismo, y tendrás otro
      código. Sin el código no hay salida desde dentro del programa: una puerta que no pidiera nada que sólo tengas tú
      se abriría a cualquiera. Tus datos siguen enteros en su carpeta, y quitar el PIN a mano pasa por tener ese
      fichero. Si te ves en ésas, {TEXTO_DE_SOPORTE}.
    </p>
  </div>
);
