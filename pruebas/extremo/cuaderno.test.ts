import { join } from "node:path";
import type { RunOptions } from "axe-core";
import sharp from "sharp";
import { expect, test } from "vitest";
import { ASPECTO_DE_FABRICA } from "../../comun/aspecto/cuaderno.ts";
import { programa } from "./index.ts";
import { COLORES, reparos } from "./reparos.ts";

const orvela = await programa();
const { puente } = orvela;
const pagina = () => orvela.pagina;
const boton = (name: string | RegExp) => pagina().getByRole("button", { name, exact: true });
const hoja = () => pagina().getByLabel("Lo que quieras escribir");
const teclear = (texto: string) => pagina().keyboard.type(texto);
const pulsar = async (...teclas: readonly string[]) => {
  for (const tecla of teclas) await pagina().keyboard.press(tecla);
};
const escrito = async () => (await puente.diario.dia(DIA))?.texto;

const DIA = "2026-03-02";
await puente.diario.guardar({ fecha: DIA, texto: "Hoy" });

/** Por el buscador: así da igual qué día se pase la prueba. */
async function abrirLaHoja(): Promise<void> {
  await orvela.irA("Diario");
  await pagina().getByRole("tab", { name: "Buscar" }).click();
  await pagina().getByText("02/03/2026").click();
  await hoja().click();
}

test("tras abrir un día encontrado se sigue buscando lo mismo, y la pregunta apagada sigue apagada", async () => {
  await orvela.irA("Diario");
  const pestana = (name: string) => pagina().getByRole("tab", { name }).click();
  await pestana("Buscar");
  await pagina().getByRole("searchbox").fill("hoy");
  await pagina().getByText("02/03/2026").click();
  await boton("No mostrarla").click();
  await boton("Volver a mostrarla").waitFor();
  await pestana("Buscar");
  expect(await pagina().getByRole("searchbox").inputValue()).toBe("hoy");
  await pestana("El mes");
  await boton("Volver a mostrarla").click();
  await boton("No mostrarla").waitFor();
});

test("la nota de ayuda se ve entera sin bajar a buscarla, y no tapa la línea que se escribe", async () => {
  await orvela.medidas(1366, 640);
  await orvela.irA("Estudios");
  await orvela.irA("Diario"); // en la hoja de hoy
  await hoja().click();
  await teclear("Ya no quiero vivir más.");
  const nota = pagina().locator("[data-al-pie]");
  await nota.getByText("Lo que cuentas importa").waitFor();
  for (let linea = 0; linea < 12; linea += 1) await pulsar("Enter", "a");
  const [deLaNota, deLaHoja] = [await nota.boundingBox(), await hoja().boundingBox()];
  expect(deLaNota!.y + deLaNota!.height).toBeLessThan(640);
  expect(deLaHoja!.y + deLaHoja!.height).toBeLessThan(deLaNota!.y);
  await boton("Cerrar la nota").click();
  await pulsar("Control+a", "Delete");
  await orvela.medidas(1440, 920);
});

test("lo escrito sobrevive a un corte, a irse de la sección al momento y al candado", async () => {
  await abrirLaHoja();
  await pulsar("Control+End");
  await teclear(" he dormido bien");
  await expect.poll(escrito).toBe("Hoy he dormido bien");
  await orvela.matar();
  await orvela.arrancar();

  await abrirLaHoja();
  await pulsar("Control+End");
  await teclear(" y mucho");
  await pulsar("Control+1"); // sin dar tiempo a que se guarde solo
  await expect.poll(escrito).toBe("Hoy he dormido bien y mucho");

  await puente.diario.ponerCandado({ nuevo: "2468" });
  await orvela.irA("Estudios");
  await abrirLaHoja();
  await pulsar("Control+End");
  await teclear(", por fin");
  await boton("Cerrarlo").click();
  const pin = pagina().getByLabel("PIN", { exact: true });
  await pin.pressSequentially("1111a");
  await expect.poll(() => pin.inputValue()).toBe("1111");
  await pulsar("Enter");
  await pagina().getByText("Ese no es tu PIN.").waitFor();
  await teclear("2468");
  await pulsar("Enter");
  await hoja().waitFor();
  await abrirLaHoja();
  await expect.poll(() => hoja().inputValue()).toBe("Hoy he dormido bien y mucho, por fin");

  await puente.app.ponerPin({ nuevo: "1357" });
  await hoja().click();
  await pulsar("Control+End");
  await teclear(".");
  await puente.app.bloquear().catch(() => {}); // la ventana se recarga sin llegar a contestar
  await pagina().getByRole("heading", { name: "ORVELA está bloqueada" }).waitFor();
  await puente.app.desbloquear("1357");
  await puente.diario.abrir("2468");
  expect(await escrito()).toBe("Hoy he dormido bien y mucho, por fin.");
  await puente.app.ponerPin({ actual: "1357", nuevo: "" });
  await puente.diario.ponerCandado({ actual: "2468", nuevo: null });
  await pagina().reload();
});

test("las marcas se ponen con las teclas y se deshacen, y la lista sigue sola", async () => {
  await abrirLaHoja();
  await pulsar("Control+a", "Delete");
  await teclear("hola mundo");
  await pulsar("Control+Shift+ArrowLeft", "Control+b");
  await expect.poll(() => hoja().inputValue()).toBe("hola **mundo**");
  await pulsar("Control+z");
  await expect.poll(() => hoja().inputValue()).toBe("hola mundo");
  await pulsar("Control+z"); // lo tecleado se va de una vez, y no letra a letra
  await expect.poll(() => hoja().inputValue()).not.toContain("hola");
  await pulsar("Control+Shift+z");
  await expect.poll(() => hoja().inputValue()).toBe("hola mundo");
  await pulsar("Control+End", "Enter");
  await teclear("- pan");
  await pulsar("Enter");
  await boton("Casilla").click();
  await teclear("leche");
  await pulsar("Enter", "Enter");
  await expect.poll(() => hoja().inputValue()).toBe("hola mundo\n- pan\n- ☐ leche\n");
});

test("un día lleva sellos y fotos, que se sueltan en su sitio y se quitan", async () => {
  const foto = join(orvela.datos, "mesa.png");
  await sharp({ create: { width: 40, height: 30, channels: 3, background: "#7a9" } }).toFile(foto);
  await abrirLaHoja();
  await pagina().getByText("Sellos para este día").click();
  for (const sello of ["Hoja", "Luna", "Sol", "Nube"]) await boton(sello).press("Enter");
  await expect.poll(async () => (await puente.diario.dia(DIA))?.sellos).toEqual(["hoja", "luna", "sol"]);

  const titulo = pagina().getByText("Fotos de este día");
  await orvela.soltar(titulo, foto, foto); // aunque esté plegado
  await pagina().getByText("Suelta una sola foto.").waitFor();
  await titulo.click();
  await orvela.soltar(pagina().getByText("Suelta una foto aquí"), foto);
  await pagina().getByAltText("Foto 1 de este día").waitFor();
  await orvela.elegir(foto);
  await boton("Añadir una foto…").click();
  await pagina().getByAltText("Foto 2 de este día").click();
  await boton("Quitar: Foto 2 de este día").press("Enter");
  await pulsar("Enter"); // insistir con la misma tecla dice que no
  await boton("Quitar: Foto 2 de este día").press("Enter");
  await boton("Quitar").press("Enter");
  await pagina().getByAltText("Foto 2 de este día").waitFor({ state: "detached" });
  expect(await puente.diario.fotos(DIA)).toHaveLength(1);
});

test("un día se comenta con Orvela sólo si se dice que sí", async () => {
  await abrirLaHoja();
  await pulsar("Control+a");
  await teclear("Me he enfadado con Marta");
  await boton("Comentar esto con Orvela").click();
  await boton("Mandarlo").click();
  const cuadro = pagina().getByLabel("Pregúntale a Orvela");
  await expect.poll(() => cuadro.inputValue()).toBe("Me he enfadado con Marta\n\n");
  await boton("Descartar").click();
  await expect.poll(() => cuadro.inputValue()).toBe("");
});

test("el Diario lo puede usar cualquiera, en claro, en oscuro y con colores propios", async () => {
  await puente.diario.guardar({ fecha: DIA, texto: "## Hoy\n- **bien**", animo: 4, etiquetas: ["uni"] });
  const vistas = {
    "El mes": async () => {
      await abrirLaHoja();
      for (const plegado of ["Verlo como queda", "Sellos para", "Fotos de", "Tu cuaderno:"]) {
        await pagina().getByText(plegado).first().click();
      }
      await boton("Emojis").click();
    },
    "El año": async () => {},
    Buscar: () =>
      pagina()
        .getByText(/^\d\d\/\d\d\/\d{4}$/)
        .first()
        .waitFor(),
  };
  const encontrados: string[] = [];
  let reglas: RunOptions | undefined; // la primera vez, todas; en el otro tema sólo cambian los colores
  for (const [tema, paleta] of [
    ["ciruela-claro", "orvela"],
    ["indigo-oscuro", "oliva"],
  ] as const) {
    await puente.diario.ponerAspecto({ ...ASPECTO_DE_FABRICA, papel: "margen", cara: "rayas", paleta });
    await orvela.tema(tema);
    await orvela.irA("Diario");
    for (const [vista, abrir] of Object.entries(vistas)) {
      await pagina().getByRole("tab", { name: vista }).click();
      await abrir();
      await pagina().waitForFunction(() => document.getAnimations().length === 0);
      encontrados.push(...(await reparos(pagina(), reglas)).map((reparo) => `${tema}, ${vista}: ${reparo}`));
    }
    reglas = COLORES;
  }
  expect(encontrados).toEqual([]);
});
