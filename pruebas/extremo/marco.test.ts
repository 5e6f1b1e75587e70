import { writeFileSync } from "node:fs";
import { join } from "node:path";
import type { RunOptions } from "axe-core";
import { expect, test } from "vitest";
import { paletasDeColor } from "../../comun/aspecto/paletas.ts";
import { programa } from "./index.ts";
import { COLORES, ponerColores, reparos } from "./reparos.ts";

const orvela = await programa();
const { pagina } = orvela;
const titulo = pagina.getByRole("heading", { level: 1 });
const barra = pagina.getByRole("navigation", { name: "Secciones" });
await barra.waitFor();

/** Espera a que una sección se haya ido y la otra esté en su sitio. */
const asentarse = () =>
  expect
    .poll(() => pagina.evaluate(() => document.querySelector("#contenido")!.getAnimations({ subtree: true }).length))
    .toBe(0);

test("se va a cualquier sección con el teclado, y el foco llega con ella", async () => {
  await titulo.waitFor();
  for (const [tecla, seccion] of [
    ["3", "Biblioteca"],
    ["0", "Modo Feynman"],
    [",", "Ajustes"],
    ["1", "Centro de Control"],
  ] as const) {
    await pagina.keyboard.press(`Control+${tecla}`);
    await expect.poll(() => titulo.textContent()).toBe(seccion);
    await expect.poll(() => barra.getByRole("button", { name: seccion }).getAttribute("aria-current")).toBe("page");
    await expect.poll(() => pagina.evaluate(() => document.activeElement?.id)).toBe("contenido");
  }
});

test("quien vuelve a una sección nada más irse la encuentra recién abierta", async () => {
  await pagina
    .locator("#contenido > div")
    .last()
    .evaluate((hoja) => hoja.setAttribute("data-de-antes", ""));
  await pagina.keyboard.press("Control+3");
  await expect.poll(() => titulo.textContent()).toBe("Biblioteca");
  await pagina.keyboard.press("Control+1");
  await expect.poll(() => titulo.textContent()).toBe("Centro de Control");
  await expect.poll(() => pagina.locator("[data-de-antes]").count()).toBe(0);
});

test("AltGr es para escribir: con él ningún atajo se queda la tecla", async () => {
  const sinTocar = await pagina.evaluate(() =>
    ["1", "2", "k", "b", ","].every((key) =>
      document.body.dispatchEvent(
        new KeyboardEvent("keydown", { key, ctrlKey: true, altKey: true, bubbles: true, cancelable: true }),
      ),
    ),
  );
  expect(sinTocar).toBe(true);
  await expect.poll(() => titulo.textContent()).toBe("Centro de Control");
});

test("con el buscador abierto los atajos callan, y al cerrarlo el foco vuelve a donde estaba", async () => {
  const repaso = barra.getByRole("button", { name: "Repaso" });
  await repaso.focus();
  await pagina.keyboard.press("Control+k");
  const buscador = pagina.getByRole("dialog", { name: "Buscar" });
  await buscador.waitFor();
  await pagina.keyboard.press("Control+3");
  await expect.poll(() => titulo.textContent()).toBe("Centro de Control");
  await pagina.keyboard.press("Escape");
  await buscador.waitFor({ state: "detached" });
  await expect.poll(() => repaso.evaluate((boton) => boton === document.activeElement)).toBe(true);
});

test("un botón que desaparece al usarlo no se lleva el foco fuera de la página ni de su diálogo", async () => {
  const dondeEsta = () => pagina.evaluate(() => document.activeElement?.closest("[role=dialog], #contenido")?.tagName);
  const usarUnoQueSeVa = (sitio: string) =>
    pagina.locator(sitio).evaluate((caja) => {
      const boton = caja.appendChild(document.createElement("button"));
      boton.textContent = "Hecho";
      boton.focus();
      boton.remove();
    });
  await usarUnoQueSeVa("#contenido");
  await expect.poll(dondeEsta).toBe("MAIN");
  // Con más abajo de la página, Tab sigue por la losa en la que estaba.
  const losa = pagina.locator("#contenido section").last();
  await losa.getByRole("button").last().focus();
  await losa.evaluate((suya) => ((document.activeElement as HTMLButtonElement).disabled = suya.isConnected));
  await expect.poll(() => losa.evaluate((suya) => suya === document.activeElement)).toBe(true);
  await pagina.keyboard.press("Control+k");
  await expect.poll(dondeEsta).toBe("DIV");
  await usarUnoQueSeVa("[role=dialog]");
  await expect.poll(dondeEsta).toBe("DIV");
  await pagina.keyboard.press("Escape");
  await pagina.getByRole("dialog").waitFor({ state: "detached" });
});

test("Intro apretado pulsa una sola vez, sea lo que sea lo que tenga el foco", async () => {
  await pagina.keyboard.press("Control+,");
  await expect.poll(() => titulo.textContent()).toBe("Ajustes");
  await pagina.evaluate(() => {
    const cuenta = document.body.dataset;
    window.addEventListener("click", () => void (cuenta["pulsado"] = String(Number(cuenta["pulsado"]) + 1)), true);
  });
  const mandos = {
    "un botón": pagina.getByRole("button", { name: "Buscar" }),
    "una pestaña": pagina.getByRole("tab", { name: "Estudio" }),
    "una sección": barra.getByRole("button", { name: "Centro de Control" }),
  };
  for (const [cual, mando] of Object.entries(mandos)) {
    await mando.focus();
    await pagina.evaluate(() => void (document.body.dataset["pulsado"] = "0"));
    for (let vez = 0; vez < 5; vez++) await pagina.keyboard.down("Enter");
    await pagina.keyboard.up("Enter");
    expect(await pagina.evaluate(() => document.body.dataset["pulsado"]), cual).toBe("1");
    await pagina.keyboard.press("Escape");
  }
});

test("la barra se pliega una vez por pulsación y así se queda al volver a abrir", async () => {
  const ancho = async () => Math.round((await barra.boundingBox())!.width);
  await expect.poll(ancho).toBe(268);
  await pagina.keyboard.down("Control");
  for (let i = 0; i < 4; i += 1) await pagina.keyboard.down("b"); // las repetidas de mantenerla apretada
  await pagina.keyboard.up("b");
  await pagina.keyboard.up("Control");
  await expect.poll(ancho).toBe(64);
  await expect.poll(async () => (await orvela.puente.ajustes.todos())["barra_plegada"]).toBe("1");
  await pagina.reload();
  await expect.poll(ancho).toBe(64);
  await barra.getByRole("button", { name: "Desplegar la barra lateral" }).click();
  await expect.poll(ancho).toBe(268);
});

test("una sección que falla no se lleva el resto, y al volver a ella se abre", async () => {
  let falla = true;
  await pagina.route(/Estudios-.*\.js/, (ruta) => (falla ? ruta.abort() : ruta.continue()));
  await pagina.keyboard.press("Control+2");
  await pagina.getByText("Esta pantalla no ha podido abrirse").waitFor();
  falla = false;
  await pagina.keyboard.press("Control+3");
  await expect.poll(() => titulo.textContent()).toBe("Biblioteca");
  await asentarse();
  await pagina.keyboard.press("Control+2");
  await asentarse();
  await expect.poll(() => pagina.getByText("Esta pantalla no ha podido abrirse").count()).toBe(0);
  await pagina.getByRole("button", { name: /curso/i }).first().waitFor();
});

test("los ficheros que se sueltan en el Diario no entran, y se dice por qué", async () => {
  const fichero = join(orvela.datos, "tema 1.txt");
  writeFileSync(fichero, "hola");
  await pagina.keyboard.press("Control+8");
  await expect.poll(() => titulo.textContent()).toBe("Diario");
  await asentarse();
  const donde = () =>
    Promise.all(["header", "#contenido > *"].map((cual) => pagina.locator(cual).first().boundingBox()));
  const antes = await donde();
  await orvela.soltar(pagina.locator("#contenido"), fichero);
  await pagina.getByRole("alert").getByText("En el Diario sólo entran fotos").waitFor();
  expect(await donde()).toEqual(antes); // el aviso no mueve la página
  await pagina.getByRole("button", { name: "Buscar" }).click(); // sigue ahí, y no lo tapa
  await pagina.getByRole("dialog", { name: "Buscar" }).waitFor();
  await pagina.keyboard.press("Escape");
});

test("una palabra se puede arrastrar hasta un campo", async () => {
  await pagina.locator("#contenido").evaluate((sitio) => sitio.prepend(document.createElement("textarea")));
  const campo = pagina.locator("#contenido > textarea");
  const { x, y } = (await campo.boundingBox())!;
  const sesion = await pagina.context().newCDPSession(pagina);
  const data = { items: [{ mimeType: "text/plain", data: "mitocondria" }], dragOperationsMask: 1 };
  for (const type of ["dragEnter", "dragOver", "drop"] as const) {
    await sesion.send("Input.dispatchDragEvent", { type, x: x + 9, y: y + 9, data });
  }
  await expect.poll(() => campo.inputValue()).toBe("mitocondria");
  await campo.evaluate((sobra) => sobra.remove());
});

test("ni la ayuda ni el buscador se llevan lo que se está escribiendo en un diálogo", async () => {
  const boton = (name: string) => pagina.getByRole("button", { name, exact: true });
  const centro = pagina.getByLabel("Nombre del centro");
  await orvela.irA("Estudios");
  await boton("Dar de alta un curso").click();
  await centro.fill("IES Clara Campoamor");

  await boton("Qué es «Dar de alta un curso»").click();
  await boton("Verlo entero en la Guía").press("Enter");
  await boton("Seguir rellenando").press("Enter");
  const ayuda = boton("Qué es «Dar de alta un curso»");
  await expect.poll(() => ayuda.evaluate((boton) => boton === document.activeElement)).toBe(true);

  await pagina.keyboard.press("Control+k");
  await pagina.keyboard.insertText("borrar cosas");
  await pagina.getByRole("listbox", { name: "Resultados" }).getByRole("option").first().click();
  await boton("Seguir rellenando").click();
  expect([await titulo.textContent(), await centro.inputValue()]).toEqual(["Estudios", "IES Clara Campoamor"]);

  await pagina.keyboard.press("Escape");
  await boton("Salir y perderlo").click();
  await pagina.getByRole("dialog").first().waitFor({ state: "detached" });
  const abridor = boton("Dar de alta un curso");
  await expect.poll(() => abridor.evaluate((boton) => boton === document.activeElement)).toBe(true);
});

test("a la guía se llega desde un interrogante y desde el buscador, con lo pedido ya abierto", async () => {
  const enfocado = () => pagina.evaluate(() => document.activeElement?.textContent);
  await orvela.irA("Centro de Control");
  await pagina.getByRole("button", { name: "Qué es «Centro de Control»" }).press("Enter");
  await pagina.getByRole("button", { name: "Verlo entero en la Guía" }).press("Enter");
  await expect.poll(enfocado).toMatch(/^Centro de Control.*Barra lateral/);
  await pagina.getByRole("button", { name: "Centro de Control", expanded: true }).waitFor();

  const campo = pagina.getByLabel("Busca lo que necesites");
  await campo.fill("xilófono");
  await pagina.getByText("No encuentro nada con eso.").waitFor();

  await pagina.keyboard.press("Control+k");
  await pagina.getByRole("combobox", { name: "Qué buscas" }).fill("papelera");
  await pagina
    .getByRole("option", { name: /papelera/i })
    .first()
    .waitFor();
  await pagina.keyboard.press("Enter");
  await expect.poll(enfocado).toMatch(/papelera/i);
  await expect.poll(() => campo.inputValue()).toBe("");

  // Y de lo que explica la guía se llega a su sitio en Ajustes.
  await pagina.getByRole("button", { name: "Abrir «Papelera»" }).press("Enter");
  await pagina.getByRole("tab", { name: "Sistema", selected: true }).waitFor();
  await pagina.getByRole("heading", { name: "Papelera" }).waitFor();
});

test("lo que se estaba escribiendo al bloquear vuelve al abrir, y bloqueada no queda nada", async () => {
  const escrito = () =>
    pagina.evaluate(() => {
      const borradores = window.borradores!.recoger();
      document.documentElement.hidden = false; // recogerlos tapa la página
      return borradores;
    });
  await orvela.puente.app.ponerPin({ nuevo: "2468" });
  await pagina.evaluate(() => window.borradores!.devolver('{"apunte:1":"a medias","diario:2026-03-02":"mío"}'));
  await orvela.puente.app.bloquear().catch(() => {}); // la ventana se recarga sin llegar a contestar
  await pagina.getByRole("heading", { name: "ORVELA está bloqueada" }).waitFor();

  const campo = pagina.getByLabel("PIN");
  await expect.poll(() => campo.evaluate((campo) => campo === document.activeElement)).toBe(true);
  await pagina.keyboard.type("x99 99");
  await expect.poll(() => campo.inputValue()).toBe("9999");
  await pagina.keyboard.press("Enter");
  await pagina.getByRole("alert").getByText("Ese no es tu PIN.").waitFor();
  expect(await escrito()).toBe("{}");

  await pagina.keyboard.type("2468");
  await pagina.keyboard.press("Enter");
  await barra.waitFor();
  expect(await escrito()).toBe('{"apunte:1":"a medias"}');
});

test("desde la cabecera se llega a la lista de una sección aunque se esté dentro de algo suyo", async () => {
  const suyo = await programa();
  const pulsar = (name: string | RegExp) => suyo.pagina.getByRole("button", { name }).first().click();
  await suyo.puente.estudios.crear({ nombre: "Dietética", asignaturas: [] });
  const enfermeria = { nombre: "Enfermería", asignaturas: [{ nombre: "Anatomía" }] };
  await suyo.puente.estudios.activar(await suyo.puente.estudios.crear(enfermeria));
  await suyo.pagina.reload();
  const roto = join(suyo.datos, "Roto.pdf");
  writeFileSync(roto, "%PDF-1.7\nnada");
  await suyo.soltar(suyo.pagina.locator("#contenido"), roto);
  await suyo.irA("Biblioteca");
  await pulsar(/^Roto/);
  await suyo.pagina.getByRole("heading", { name: "Roto" }).waitFor();
  await pulsar("Algo no se ha podido hacer");
  await suyo.pagina.getByRole("heading", { name: "Material con problemas" }).waitFor();
  await pulsar(/^Roto/);
  await suyo.pagina.getByRole("heading", { name: "Roto" }).waitFor();
  await pulsar(/^Bandeja/);
  await pulsar(/^(Verlo en|Ir a) la Biblioteca/);
  await suyo.pagina.getByRole("heading", { name: "Material con problemas" }).waitFor();

  await suyo.irA("Estudios");
  await pulsar("Anatomía");
  await suyo.pagina.getByRole("heading", { name: "Anatomía" }).waitFor();
  await pulsar(/^Curso activo/);
  await pulsar("Cursos y asignaturas");
  await suyo.pagina.getByRole("heading", { name: "Enfermería" }).waitFor();

  // Lo que no se pudo hacer en un curso no es cosa de los demás.
  await pulsar(/^Curso activo/);
  await pulsar("Dietética");
  await suyo.pagina.getByRole("heading", { name: "Dietética" }).waitFor();
  await expect.poll(() => suyo.pagina.getByText("Algo no se ha podido hacer").count()).toBe(0);
});

test("el marco, un diálogo y un panel los puede usar cualquiera en todos los temas", async () => {
  await orvela.puente.estudios.crear({ nombre: "2.º de Bachillerato", asignaturas: [{ nombre: "Biología" }] });
  await orvela.puente.ajustes.escribir("animaciones", "ninguna");
  await pagina.reload();
  await orvela.irA("Centro de Control");
  const curso = pagina.getByRole("button", { name: /2\.º de Bachillerato/ });
  const ayuda = pagina.getByRole("button", { name: "Qué es «Centro de Control»" });
  const vistas = {
    marco: async () => {},
    cursos: () => curso.click(),
    panel: () => ayuda.click(),
    dialogo: () => pagina.keyboard.press("Control+k"),
  };
  const encontrados: string[] = [];
  let reglas: RunOptions | undefined; // la primera vez, todas; en los demás temas sólo cambian los colores
  for (const { clave } of paletasDeColor) {
    for (const brillo of ["claro", "oscuro"]) {
      await ponerColores(pagina, `${clave}-${brillo}`);
      for (const [vista, abrir] of Object.entries(vistas)) {
        await abrir();
        encontrados.push(...(await reparos(pagina, reglas)).map((reparo) => `${clave}-${brillo}, ${vista}: ${reparo}`));
        await pagina.keyboard.press("Escape");
      }
      reglas = COLORES;
    }
  }
  expect(encontrados).toEqual([]);
});
