import type { ElementHandle, Locator } from "playwright-core";

type Manejador = ElementHandle<HTMLElement | SVGElement>;

/** Lo que se ha pulsado, y dónde ha caído la pulsación. */
interface Pulsacion {
  readonly esperado: Node;
  donde: EventTarget | null;
}

/**
 * Playwright busca dónde, y pulsa después: si la página se mueve o se rehace justo en medio, lo pulsado cae en otra cosa.
 * Con esto se vuelve a pulsar, como haría cualquiera que ve que no ha pasado nada.
 */
export function pulsarHastaQueLlegue(cualquiera: Locator, plazo: number): void {
  const molde = Object.getPrototypeOf(cualquiera) as Locator;
  molde.press = function (tecla, opciones) {
    const enOtraParte = ({ esperado, donde }: Pulsacion) => donde !== null && !esperado.contains(donde as Node);
    return insistir(this, "keydown", (elemento) => elemento.press(tecla, opciones), enOtraParte, plazo);
  };
  molde.click = function (opciones) {
    // Si ya no está, en su sitio había lo mismo rehecho.
    const enNada = ({ esperado, donde }: Pulsacion) => esperado.isConnected && !esperado.contains(donde as Node | null);
    return insistir(this, "click", (elemento) => elemento.click(opciones), enNada, plazo);
  };
}

async function insistir(
  donde: Locator,
  suceso: "keydown" | "click",
  pulsar: (elemento: Manejador) => Promise<void>,
  seHaPerdido: (pulsacion: Pulsacion) => boolean,
  plazo: number,
): Promise<void> {
  const limite = Date.now() + plazo;
  while (Date.now() < limite) {
    const elemento = (await donde.elementHandle()) as Manejador;
    const pulsacion = await elemento.evaluateHandle((esperado, suceso) => {
      const pulsacion: Pulsacion = { esperado, donde: null };
      addEventListener(suceso, ({ target }) => (pulsacion.donde = target), { capture: true, once: true });
      return pulsacion;
    }, suceso);
    try {
      await pulsar(elemento);
    } catch (fallo) {
      if (String(fallo).includes("not attached")) continue;
      throw fallo;
    }
    // Lo pulsado puede haberse llevado la página entera, y entonces ha llegado.
    if (!(await pulsacion.evaluate(seHaPerdido).catch(() => false))) return;
  }
  throw new Error(`No hay manera de pulsar ${String(donde)}`);
}
