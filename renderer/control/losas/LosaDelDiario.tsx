import { type FormEvent, type KeyboardEvent, useRef, useState } from "react";
import { limpiarError, usarBorrador } from "../../almacenes/index.ts";
import { Boton, CampoDeTexto, EstadoDeCarga, Losa, usarCarga } from "../../kit/index.ts";
import { IrASeccion } from "../../piezas/index.ts";
import { AYUDA_EN_CRISIS, hayLenguajeDeCrisis } from "../../piezas/crisis/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./losas.module.css";

const traerLoDeHoy = () => orvela.diario.hoy();

/** Apunta una línea en el Diario sin abrirlo: de lo escrito, aquí no se ve nada. */
export function LosaDelDiario() {
  const carga = usarCarga(traerLoDeHoy);
  return (
    <Losa
      data-del-diario
      nivel={3}
      titulo="Diario"
      pie="Lo que escribas aquí se suma a lo de hoy. Nunca borra lo que ya había."
      ayuda="Añade una línea a lo de hoy sin salir de aquí. Se suma a lo que hubiera, nunca lo cambia. Lo escrito no se ve en esta pantalla: para leerlo se abre el Diario. Con el candado puesto, aquí no se dice nada de él, ni siquiera si hoy has escrito."
      accion={<IrASeccion cual="diario">Abrir el Diario</IrASeccion>}
    >
      <EstadoDeCarga carga={carga} alto={92}>
        {({ escritoHoy }) =>
          escritoHoy === null ? (
            <p className={estilos.nota}>
              El Diario está cerrado. Se abre con tu PIN, en su sección. Desde aquí no se dice nada de lo que hay
              dentro, ni siquiera si hoy has escrito.
            </p>
          ) : (
            <UnaLineaDeHoy escritoHoy={escritoHoy} alAnadir={carga.recargar} />
          )
        }
      </EstadoDeCarga>
    </Losa>
  );
}

interface Props {
  readonly escritoHoy: boolean;
  readonly alAnadir: () => void;
}

function UnaLineaDeHoy({ escritoHoy, alAnadir }: Props) {
  const [linea, ponerLinea, olvidarLinea] = usarBorrador("diario:linea", "");
  const [estado, ponerEstado] = useState<"escribiendo" | "mandando" | "anadida">("escribiendo");
  const [error, ponerError] = useState<string | null>(null);
  const [pideAyuda, ponerPideAyuda] = useState(false);
  const formulario = useRef<HTMLFormElement>(null);

  const anadir = async (suceso: FormEvent) => {
    suceso.preventDefault();
    if (linea.trim() === "" || estado === "mandando") return;
    ponerEstado("mandando");
    ponerError(null);
    if (hayLenguajeDeCrisis(linea)) ponerPideAyuda(true);
    try {
      await orvela.diario.anadirHoy(linea);
      olvidarLinea();
      ponerEstado("anadida");
      alAnadir();
    } catch (fallo) {
      ponerEstado("escribiendo");
      ponerError(limpiarError(fallo));
    }
  };
  const alPulsarTecla = (suceso: KeyboardEvent) => {
    if (suceso.key !== "Enter" || suceso.shiftKey || suceso.nativeEvent.isComposing) return;
    suceso.preventDefault();
    formulario.current?.requestSubmit();
  };
  const cerrarLaNota = () => {
    ponerPideAyuda(false);
    formulario.current?.querySelector("textarea")?.focus();
  };

  return (
    <form ref={formulario} className="columna-16" onSubmit={(suceso) => void anadir(suceso)}>
      <p className={estilos.nota}>{escritoHoy ? "Hoy ya has escrito." : "Hoy todavía no hay nada escrito."}</p>
      <CampoDeTexto
        multilinea
        rows={2}
        etiqueta="Añadir una línea a lo de hoy"
        etiquetaOculta
        placeholder="Una línea de hoy. Se añade a lo que ya hubiera."
        autoComplete="off" // sin esto, el navegador guarda lo escrito en su carpeta
        error={error}
        value={linea}
        readOnly={estado === "mandando"}
        onChange={({ target }) => {
          ponerLinea(target.value);
          ponerEstado("escribiendo");
        }}
        onKeyDown={alPulsarTecla}
      />
      <div className={estilos.datos}>
        <Boton type="submit" tamano="sm" disabled={linea.trim() === ""} cargando={estado === "mandando"}>
          Añadir a lo de hoy
        </Boton>
        <p role="status">{estado === "anadida" && "Añadido al final de lo de hoy."}</p>
      </div>
      <div aria-live="polite">
        {pideAyuda && (
          <div className={estilos.loPrimero}>
            <p>{Object.values(AYUDA_EN_CRISIS).join(" ")}</p>
            <p className={estilos.nota}>Esta nota no se guarda ni se envía a nadie.</p>
            <Boton variante="fantasma" tamano="sm" aria-label="Cerrar la nota" onClick={cerrarLaNota}>
              Cerrar
            </Boton>
          </div>
        )}
      </div>
    </form>
  );
}
