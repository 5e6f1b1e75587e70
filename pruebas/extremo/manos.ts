import type { ElementHandle, Locator, Page } from "playwright-core";

type Elemento = HTMLElement | SVGElement;
type Suceso = "pointerdown" | "click" | "keydown";

/** Lo que se quiere pulsar, y qué ha salido mal si la pulsación ha caído en otra cosa. */
interface Pulsacion {
  readonly sucesos: readonly Suceso[];
  esperado: Elemento;
  readonly sitio: string;
  fallo?: string;
}

declare global {
  var pulsacionDePrueba: Pulsacion | undefined;
}

/**
 * Playwright busca dónde, y pulsa después. Si la página se mueve o se rehace justo en medio, él lo vuelve a intentar, pero
 * quien estudia ya ha pulsado otra cosa: aquí es un fallo, y dice qué se ha movido. Hay que arreglarlo en la pantalla.
 */
export async function vigilarLasPulsaciones(pagina: Page, plazo: number): Promise<void> {
  // Antes que el vigilante de Playwright, que esconde a los demás lo que cae en otro sitio.
  await pagina.addInitScript(vigilar);
  await pagina.evaluate(vigilar);
  const molde = Object.getPrototypeOf(pagina.locator("body")) as Locator;
  molde.click = function (opciones) {
    return pulsar(this, ["pointerdown", "click"], (elemento) => elemento.click(opciones), plazo);
  };
  molde.press = function (tecla, opciones) {
    return pulsar(this, ["keydown"], (elemento) => elemento.press(tecla, opciones), plazo);
  };
  // Nadie escribe antes de ver el cursor, que llega un instante después que el campo.
  const { keyboard } = pagina;
  const escribir = keyboard.insertText.bind(keyboard);
  keyboard.insertText = async (texto) => {
    const hayCursor = () => document.activeElement?.matches("input, textarea, [contenteditable]");
    await pagina.waitForFunction(hayCursor, undefined, { timeout: plazo });
    await escribir(texto);
  };
}

/** Corre en la página. */
function vigilar(): void {
  const describir = (elemento: Element) =>
    `<${elemento.localName}> «${(elemento.getAttribute("aria-label") ?? elemento.textContent).trim().slice(0, 60)}»`;
  const mirar = ({ type, target }: Event) => {
    const pulsacion = globalThis.pulsacionDePrueba;
    if (!pulsacion?.sucesos.includes(type as Suceso) || !(target instanceof Element)) return;
    const { esperado, sitio } = pulsacion;
    const rotulo = target.closest("label");
    if (esperado.contains(target) || (rotulo && rotulo.control === esperado)) return;
    if (esperado.closest("label")?.control === target) return; // pulsar un rótulo pulsa también lo suyo
    if (!esperado.isConnected && type === "pointerdown") {
      const rehecho = target.closest<Elemento>(esperado.localName);
      if (rehecho && describir(rehecho) === describir(esperado)) return void (pulsacion.esperado = rehecho);
    }
    const { x, y } = esperado.getBoundingClientRect();
    const ahora = esperado.isConnected
      ? `estaba en ${sitio} y está en ${Math.round(x)}, ${Math.round(y)}`
      : "ya no está";
    pulsacion.fallo ??= `${describir(esperado)} ${ahora}: ${type} ha caído en ${describir(target)}`;
  };
  for (const suceso of ["pointerdown", "click", "keydown"]) addEventListener(suceso, mirar, true);
}

async function pulsar(
  donde: Locator,
  sucesos: readonly Suceso[],
  accion: (elemento: ElementHandle<Elemento>) => Promise<void>,
  plazo: number,
): Promise<void> {
  const limite = Date.now() + plazo;
  for (;;) {
    const elemento = (await donde.elementHandle()) as ElementHandle<Elemento>;
    const pulsacion = await elemento.evaluateHandle((esperado, sucesos) => {
      const { x, y } = esperado.getBoundingClientRect();
      return (globalThis.pulsacionDePrueba = { sucesos, esperado, sitio: `${Math.round(x)}, ${Math.round(y)}` });
    }, sucesos);
    try {
      await accion(elemento);
    } catch (fallo) {
      // Se ha rehecho antes de pulsarlo: se busca otra vez.
      if (String(fallo).includes("not attached") && Date.now() < limite) continue;
      throw fallo;
    }
    // Lo pulsado puede haberse llevado la página entera, y entonces ha llegado.
    const fallo = await pulsacion.evaluate(({ fallo }: Pulsacion) => fallo).catch(() => undefined);
    if (fallo) throw new Error(`La página se ha movido al pulsar. ${fallo}`);
    return;
  }
}
