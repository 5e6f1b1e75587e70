import { type ClipboardEvent, type KeyboardEvent, type ReactNode, useRef, useState } from "react";
import { usarBorrador } from "../almacenes/index.ts";
import { Boton, CampoDeTexto } from "../kit/index.ts";
import estilos from "./CampoParaAnadir.module.css";

interface Props {
  /** Con qué nombre se guarda lo que se esté escribiendo, por si la pantalla se va antes de añadirlo. */
  readonly borrador: string;
  readonly etiqueta: string;
  readonly etiquetaALaVista?: boolean;
  readonly placeholder?: string;
  readonly boton: string;
  /** Es lo que hay que hacer en esa pantalla. */
  readonly principal?: boolean;
  /** Dice si ha salido bien; si no, lo escrito vuelve al campo. */
  readonly alAnadir: (texto: string) => Promise<boolean>;
  /** Para lo que se pega en varias líneas, que en un campo de una quedaría todo seguido. */
  readonly alPegarLineas?: (texto: string) => unknown;
  readonly children?: ReactNode;
}

/** Lo que tarda un guardado en notarse: antes, el botón sólo parpadearía. */
const SE_NOTA = 250;

/** Un campo de una línea que apunta lo escrito con Intro y se queda vacío al momento, listo para lo siguiente. */
export function CampoParaAnadir(props: Props) {
  const {
    borrador,
    etiqueta,
    etiquetaALaVista = false,
    placeholder,
    boton,
    principal,
    alAnadir,
    alPegarLineas,
    children,
  } = props;
  const [texto, poner, olvidar] = usarBorrador(borrador, "");
  const [tarda, ponerTarda] = useState(false);
  const campo = useRef<HTMLInputElement>(null);

  const anadir = async () => {
    campo.current?.focus();
    const nuevo = texto.trim();
    if (nuevo === "") return;
    olvidar();
    const espera = setTimeout(() => ponerTarda(true), SE_NOTA);
    const hecho = await alAnadir(nuevo);
    clearTimeout(espera);
    ponerTarda(false);
    if (!hecho) poner([nuevo, campo.current?.value].filter(Boolean).join(" "));
  };

  const alPulsarTecla = (suceso: KeyboardEvent) => {
    if (suceso.key !== "Enter" || suceso.nativeEvent.isComposing) return;
    suceso.preventDefault();
    void anadir();
  };

  const alPegar = (suceso: ClipboardEvent) => {
    const pegado = suceso.clipboardData.getData("text").trim();
    if (!alPegarLineas || !/[\r\n]/.test(pegado)) return;
    suceso.preventDefault();
    alPegarLineas(pegado);
  };

  return (
    <div className={estilos.anadir} data-nuevo>
      <CampoDeTexto
        ref={campo}
        etiqueta={etiqueta}
        etiquetaOculta={!etiquetaALaVista}
        placeholder={placeholder}
        value={texto}
        onChange={({ target }) => poner(target.value)}
        onKeyDown={alPulsarTecla}
        onPaste={alPegar}
      />
      {children}
      <Boton
        icono="mas"
        variante={principal ? "primario" : "secundario"}
        cargando={tarda}
        onClick={() => void anadir()}
      >
        {boton}
      </Boton>
    </div>
  );
}
