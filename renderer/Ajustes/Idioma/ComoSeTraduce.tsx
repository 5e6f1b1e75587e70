import { Losa } from "../../kit/index.ts";
import { rotularAtajo } from "../../piezas/index.ts";
import comunes from "../losas.module.css";

export const ComoSeTraduce = ({ hayClave }: { readonly hayClave: boolean }) => (
  <Losa
    ancla="ajuste-traducir"
    titulo="Cómo se traduce"
    ayudaDe="traducir"
    pie="No hay pantalla de traducir: subrayas cualquier cosa y pulsas la tecla."
  >
    <div className={comunes.grupo}>
      <p>
        Subraya una palabra o una frase en cualquier sitio del programa (un apunte, el enunciado de una pregunta, lo que
        te dice Orvela) y pulsa <kbd>{rotularAtajo("T")}</kbd>. Se abre un panel con la traducción que encaja ahí, cómo
        se pronuncia, si es formal o de la calle y el error de siempre al usarla. Desde ahí la guardas, y guardarla la
        convierte en tarjetas de repaso.
      </p>
      <p>En el Diario no funciona, y es a propósito: lo que escribes ahí no se le manda a nadie.</p>
      {!hayClave && <p>Hace falta la clave de tu proveedor de IA, que se pone en «Inteligencia».</p>}
    </div>
  </Losa>
);
