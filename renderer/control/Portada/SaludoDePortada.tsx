import { AlmacenDelAspecto, Boton } from "../../kit/index.ts";
import { usarCampoEnSuSitio } from "../../piezas/index.ts";
import estilos from "./SaludoDePortada.module.css";

/** El saludo con tu nombre, que se cambia ahí mismo. */
export function SaludoDePortada() {
  const nombre = AlmacenDelAspecto((aspecto) => aspecto.nombre.trim());
  const { escrito, ponerEscrito, boton, delCampo } = usarCampoEnSuSitio((valor) => {
    if (valor.trim() !== nombre) void AlmacenDelAspecto.getState().ponerNombre(valor.trim());
  });

  if (escrito !== null) {
    return (
      <h2 className={estilos.saludo}>
        Hola,{" "}
        <input
          {...delCampo}
          className={estilos.campo}
          aria-label="Tu nombre"
          placeholder="Tu nombre"
          autoComplete="off"
          spellCheck={false}
          maxLength={80}
          style={{ width: `${Math.max(8, escrito.length + 2)}ch` }}
          value={escrito}
          onChange={({ target }) => ponerEscrito(target.value.trimStart())}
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
