import { type KeyboardEvent, useLayoutEffect, useRef, useState } from "react";
import { AlmacenDelAspecto, Boton } from "../../kit/index.ts";
import estilos from "./SaludoDePortada.module.css";

/** El saludo con tu nombre, que se cambia ahí mismo. */
export function SaludoDePortada() {
  const nombre = AlmacenDelAspecto((aspecto) => aspecto.nombre.trim());
  const [escrito, ponerEscrito] = useState<string | null>(null);
  const boton = useRef<HTMLButtonElement>(null);
  const devolverFoco = useRef(false);

  useLayoutEffect(() => {
    if (escrito === null && devolverFoco.current) boton.current?.focus({ preventScroll: true });
    devolverFoco.current = false;
  }, [escrito]);

  const terminar = (valor: string) => {
    ponerEscrito(null);
    if (valor.trim() !== nombre) void AlmacenDelAspecto.getState().ponerNombre(valor.trim());
  };
  const alPulsarTecla = (suceso: KeyboardEvent<HTMLInputElement>) => {
    if ((suceso.key !== "Enter" && suceso.key !== "Escape") || suceso.nativeEvent.isComposing) return;
    suceso.preventDefault();
    suceso.stopPropagation(); // Escape no cierra nada más
    devolverFoco.current = true;
    if (suceso.key === "Enter") terminar(suceso.currentTarget.value);
    else ponerEscrito(null);
  };

  if (escrito !== null) {
    return (
      <h2 className={estilos.saludo}>
        Hola,{" "}
        <input
          ref={seleccionar}
          className={estilos.campo}
          aria-label="Tu nombre"
          placeholder="Tu nombre"
          autoComplete="off"
          spellCheck={false}
          maxLength={80}
          style={{ width: `${Math.max(8, escrito.length + 2)}ch` }}
          value={escrito}
          onChange={({ target }) => ponerEscrito(target.value.trimStart())}
          onBlur={({ target }) => terminar(target.value)}
          onKeyDown={alPulsarTecla}
        />
      </h2>
    );
  }
  const delBoton = { ref: boton, title: "Cambiar tu nombre", onClick: () => ponerEscrito(nombre) };
  return (
    <h2 className={estilos.saludo}>
      {nombre ? (
        <>
          Hola,{" "}
          <button type="button" {...delBoton} className={estilos.nombre}>
            {nombre}
            <span className="solo-lector"> (cambiar tu nombre)</span>
          </button>
        </>
      ) : (
        <>
          Hola{" "}
          <Boton {...delBoton} tamano="sm" variante="fantasma" icono="lapiz" className={estilos.poner}>
            Poner tu nombre
          </Boton>
        </>
      )}
    </h2>
  );
}

function seleccionar(campo: HTMLInputElement | null): void {
  campo?.focus({ preventScroll: true });
  campo?.select();
}
