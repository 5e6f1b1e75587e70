import { readFileSync } from "node:fs";
import type { AxeResults, RunOptions } from "axe-core";
import type { Page } from "playwright-core";

declare const axe: { run(donde: string | Element[], opciones: RunOptions): Promise<AxeResults> };

/** Quien maneja el ordenador con la voz dice lo que ve escrito en el botón. */
const TAMBIEN: RunOptions = { rules: { "label-content-name-mismatch": { enabled: true } } };
/** Para mirar en otro tema lo que ya se ha mirado entero: sólo cambian los colores. */
export const COLORES: RunOptions = { runOnly: ["color-contrast"] };

/** Los reparos con un tema claro y con uno oscuro, sin volver a cargar la página: entre ellos sólo cambian los colores. */
export async function reparosEnClaroYOscuro(pagina: Page): Promise<string[]> {
  const encontrados: string[] = [];
  for (const [tema, reglas] of [
    ["indigo-claro", TAMBIEN],
    ["indigo-oscuro", COLORES],
  ] as const) {
    await ponerColores(pagina, tema);
    encontrados.push(...(await reparos(pagina, reglas)).map((reparo) => `${tema}: ${reparo}`));
  }
  return encontrados;
}

/** Sin volver a cargar la página ni esperar a que se dibuje. */
export const ponerColores = (pagina: Page, tema: string): Promise<void> =>
  pagina.evaluate((puesto) => void (document.documentElement.dataset["tema"] = puesto), tema);

/** Lo que un lector de pantalla, unos ojos cansados o unas manos sin ratón echarían en falta en lo que se ve ahora. */
export async function reparos(pagina: Page, reglas: RunOptions = TAMBIEN, donde = "html"): Promise<string[]> {
  if (!(await pagina.evaluate(() => "axe" in globalThis))) {
    await pagina.evaluate(`${readFileSync("node_modules/axe-core/axe.min.js", "utf8")};${String(unoDeCadaColor)}`);
  }
  // Un color a mitad de cambiar no es ni el de antes ni el de después. Al acabar uno, puede empezar el que lo hereda.
  await pagina.evaluate(() => {
    const cambios = () => document.getAnimations().filter((animacion) => animacion instanceof CSSTransition);
    for (let quedan = cambios(); quedan.length > 0; quedan = cambios()) quedan.forEach((cambio) => cambio.finish());
  });
  // Sólo sale de la página lo que está mal: axe cuenta también cada cosa que está bien, y traerlo cuesta más que mirarlo.
  return pagina.evaluate(
    async ([sitio, opciones, soloColores]) => {
      const { violations } = await axe.run(soloColores ? unoDeCadaColor(sitio) : sitio, opciones);
      return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html.slice(0, 120)}`));
    },
    [donde, reglas, reglas === COLORES] as const,
  );
}

/**
 * Corre en la página. Dos textos del mismo color, sobre el mismo fondo y con la misma letra se leen igual de bien: con
 * mirar uno basta, y es lo que más tarda.
 */
function unoDeCadaColor(donde: string): Element[] {
  const vistos = new Map<string, Element>();
  for (const elemento of document.querySelectorAll(`${donde} *`)) {
    const escrito = [...elemento.childNodes].some((hijo) => hijo.nodeType === Node.TEXT_NODE && hijo.nodeValue!.trim());
    if (!(escrito || elemento.matches("input, select, textarea")) || !elemento.checkVisibility()) continue;
    const { color, fontSize, fontWeight } = getComputedStyle(elemento);
    const como = [color, fontSize, fontWeight, elemento.closest(":disabled, [aria-disabled=true]") !== null];
    for (let debajo: Element | null = elemento; debajo; debajo = debajo.parentElement) {
      const { backgroundColor, backgroundImage, opacity } = getComputedStyle(debajo);
      como.push(`${backgroundColor}${backgroundImage}${opacity}`.replace("rgba(0, 0, 0, 0)none1", ""));
    }
    const clave = como.filter((parte) => parte !== "").join();
    if (!vistos.has(clave)) vistos.set(clave, elemento);
  }
  return [...vistos.values()];
}
