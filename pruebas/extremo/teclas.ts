import type { Locator } from "playwright-core";

/**
 * Playwright pone el foco en una cosa y pulsa la tecla después: si la página se rehace justo en medio, la tecla cae en
 * otra. Con esto se vuelve a pulsar, como haría cualquiera que ve que no ha pasado nada.
 */
export function pulsarHastaQueLlegue(cualquiera: Locator, plazo: number): void {
  const molde = Object.getPrototypeOf(cualquiera) as Locator;
  molde.press = async function (this: Locator, tecla, opciones) {
    const limite = Date.now() + plazo;
    while (Date.now() < limite) {
      const elemento = (await this.elementHandle(opciones))!;
      const pulsacion = await elemento.evaluateHandle((esperado) => {
        const pulsacion = { perdida: false };
        const oir = ({ target }: KeyboardEvent) => (pulsacion.perdida = !esperado.contains(target as Node));
        addEventListener("keydown", oir, { capture: true, once: true });
        return pulsacion;
      });
      try {
        await elemento.press(tecla, opciones);
      } catch (fallo) {
        if (String(fallo).includes("not attached")) continue;
        throw fallo;
      }
      // La tecla puede haberse llevado la página entera, y entonces ha llegado.
      const perdida = await pulsacion.evaluate((pulsacion) => pulsacion.perdida).catch(() => false);
      if (!perdida) return;
    }
    throw new Error(`La tecla ${tecla} no llega a ${String(this)}`);
  };
}
