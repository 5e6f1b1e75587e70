import estilos from "../DeVerbos.module.css";
import type { Preguntando } from "../forma.ts";
import { ElegirUnaOpcion } from "../../enJuego/ElegirUnaOpcion.tsx";

const ROTULOS = { buena: "la intrusa", elegida: "la tuya" };

export function LaIntrusa(props: Preguntando<"la_intrusa">) {
  const { nombreDelTiempo, formas, lengua } = props.pregunta;
  return (
    <>
      <p className={estilos.enunciado}>
        Tres de estas formas son de <strong>{nombreDelTiempo}</strong>. ¿Cuál no?
      </p>
      <ElegirUnaOpcion
        {...props}
        etiqueta={`¿Cuál no es de ${nombreDelTiempo}?`}
        opciones={formas}
        idioma={lengua}
        rotulos={ROTULOS}
      />
    </>
  );
}
