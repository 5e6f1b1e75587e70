import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import Database from "better-sqlite3";
import { expect, test } from "vitest";
import { cifrarCopia, derivarLlaveDeUnaVez, nuevaSal } from "../../main/custodia/copias/cifrado.ts";
import { programa } from "./index.ts";

const orvela = await programa();
const { pagina } = orvela;
const boton = (name: string) => pagina.getByRole("button", { name, exact: true });
const enfocado = () => pagina.evaluate(() => document.activeElement?.textContent);
const tema = () => orvela.pagina.evaluate(() => document.documentElement.dataset["tema"]);

async function abrirAjustes(pestana: string): Promise<void> {
  await orvela.irA("Ajustes");
  await pagina.getByRole("tab", { name: pestana }).click();
}

test("el PIN se pone, bloquea y abre; olvidado, se quita con el código", async () => {
  await orvela.puente.ajustes.escribir("perfil_nombre", "Marta");
  await abrirAjustes("Privacidad");
  const losa = pagina.locator("#ajuste-pin-aplicacion");
  const escribirPin = async (pin: string, otraVez: string) => {
    await losa.getByLabel("PIN", { exact: true }).fill(pin);
    await losa.getByLabel("Otra vez").fill(otraVez);
    await pagina.keyboard.press("Enter");
  };
  await escribirPin("12a3", "123");
  await pagina.getByText("El PIN son de cuatro a doce cifras.").waitFor();
  await escribirPin("2468", "2486");
  await pagina.getByText("Los dos PIN no son el mismo.").waitFor();
  await escribirPin("2468", "2468");
  await pagina.getByText("Con PIN").waitFor();
  const codigo = await pagina.getByText(/^([2-9A-Z]{4}-){3}[2-9A-Z]{4}$/).textContent();
  expect(await enfocado()).toContain(codigo);
  await pagina.keyboard.press("Tab");
  await pagina.keyboard.press("Enter");
  await expect.poll(() => pagina.getByText(codigo!).count()).toBe(0);

  await boton("5 minutos").click();
  await pagina.getByRole("button", { name: "5 minutos", pressed: true }).waitFor();
  expect(await orvela.puente.app.estado()).toMatchObject({ hayPin: true, minutosSinUso: 5 });

  await boton("Bloquear ahora").click();
  await pagina.getByRole("heading", { name: "ORVELA está bloqueada" }).waitFor();
  await expect.poll(() => pagina.getByText("Marta").count()).toBe(0);
  await orvela.abrirElCandado();
  await pagina.getByText("Marta").first().waitFor();

  await abrirAjustes("Privacidad");
  await losa.getByRole("button", { name: "Quitarlo" }).click();
  await pagina.getByText("Ese no es tu PIN.").waitFor();
  await boton("Bloquear ahora").click();
  await boton("He olvidado el PIN").click();
  await pagina.getByLabel("Código de recuperación").fill(codigo!.toLowerCase());
  await pagina.keyboard.press("Enter");
  await pagina.getByText("Marta").first().waitFor();
  await abrirAjustes("Privacidad");
  await pagina.getByText("Sin PIN", { exact: true }).waitFor();
});

test("el candado del Diario se pone en Ajustes, y el Diario lo pide después de cerrarlo", async () => {
  await abrirAjustes("Privacidad");
  const losa = pagina.locator("#ajuste-candado-diario");
  await losa.getByLabel("PIN", { exact: true }).fill("1357");
  await losa.getByLabel("Otra vez").fill("1357");
  await pagina.keyboard.press("Enter");
  await losa.getByText("Con candado").waitFor();
  await orvela.irA("Diario");
  await boton("Cerrarlo").click();
  await pagina.getByLabel("PIN").fill("1357");
  await pagina.keyboard.press("Enter");
  await pagina.getByLabel("Lo que quieras escribir").waitFor();
  await abrirAjustes("Privacidad");
  const quitar = async (pin: string) => {
    await losa.getByLabel("Tu PIN de ahora").fill(pin);
    await losa.getByRole("button", { name: "Quitarlo" }).click();
  };
  await quitar("1111");
  await losa.getByText("Ese no es tu PIN.").waitFor();
  await quitar("1357");
  await losa.getByText("Sin candado").waitFor();
  expect(await orvela.puente.diario.estado()).toMatchObject({ hayCandado: false, abierto: true });
});

test("con el teclado se abre una copia cifrada y se ve qué trae; para perder días del Diario hay que aceptarlo", async () => {
  await orvela.puente.estudios.crear({ nombre: "El de la copia", asignaturas: [] });
  const copia = join(orvela.datos, "copia.db");
  new Database(join(orvela.datos, "orvela.db"), { readonly: true }).exec(`VACUUM INTO '${copia}'`).close();
  const sal = nuevaSal();
  const cifrada = cifrarCopia(gzipSync(readFileSync(copia)), derivarLlaveDeUnaVez("la frase buena", sal), sal);
  writeFileSync(join(orvela.datos, "copia.db.gz.cifrada"), cifrada);
  await orvela.puente.diario.guardar({ fecha: "2026-01-02", texto: "Hoy." });

  await abrirAjustes("Privacidad");
  await orvela.elegir(join(orvela.datos, "copia.db.gz.cifrada"));
  await boton("Buscar una copia en el ordenador").press("Enter");
  await pagina.getByLabel("La frase de la copia").waitFor();
  await pagina.keyboard.type("la frase mala");
  await pagina.keyboard.press("Enter");
  await pagina.getByText("Esa frase no abre esta copia.").waitFor();
  await pagina.getByLabel("La frase de la copia").fill("la frase buena");
  await pagina.keyboard.press("Enter");
  await pagina.getByText("de Drive y cifrada. Esto es lo que trae dentro:").waitFor();
  await pagina.getByText("Esta copia NO trae el Diario").waitFor();

  await pagina.keyboard.press("Tab");
  await pagina.keyboard.press("Enter");
  const restaurar = boton("Restaurar esta copia");
  expect(await restaurar.isDisabled()).toBe(true);
  await pagina.keyboard.press("Tab");
  await pagina.keyboard.press("Space");
  expect(await restaurar.isEnabled()).toBe(true);
  await boton("Dejarlo").press("Enter");
  expect(await enfocado()).toBe("Volver a esta copia");
  await orvela.puente.diario.borrar("2026-01-02");
});

test("las cifras con las que se estudia se cambian en Ajustes con el teclado, y lo que no vale no se guarda", async () => {
  const { ajustes, estudios } = orvela.puente;
  await abrirAjustes("Estudio");
  const tope = pagina.getByLabel("Tope diario de tarjetas");
  await tope.fill("501");
  await pagina.getByText("Entre 5 y 500.").waitFor();
  await tope.press("Enter");
  await tope.fill("0028");
  await tope.press("Enter");
  await pagina.getByText("Tope guardado.").waitFor();
  await expect.poll(() => tope.inputValue()).toBe("28");
  expect(await estudios.ajustesDeEstudio()).toMatchObject({ topeDiario: 28, topeDeNuevas: 7 });

  await pagina.getByLabel("Preguntas en inglés en las prácticas").selectOption("La mitad");
  const comprender = pagina.getByLabel("Comprender, al menos (%)");
  await comprender.fill("80");
  await pagina.getByText("Los dos mínimos suman más de 100 %").waitFor();
  expect(await boton("Guardar la cuota").isDisabled()).toBe(true);
  await comprender.fill("30");
  await boton("Guardar la cuota").press("Enter");
  await boton("Volver a la de fábrica").waitFor();

  const alDia = pagina.getByLabel("Minutos al día, como mucho");
  await alDia.fill("10");
  await alDia.press("Enter");
  await pagina.getByText("Tiene que estar entre 15 y 960.").waitFor();
  await alDia.fill("90");
  await alDia.press("Enter");
  await expect.poll(async () => (await estudios.ajustesDeEstudio()).semana.minutosAlDia).toBe(90);
  expect(await estudios.ajustesDeEstudio()).toMatchObject({ inglesEnPracticas: 50, cuota: { comprenderMin: 30 } });
  await ajustes.escribir("repaso_tope_diario", "120");
});

test("el historial de conversaciones se borra escribiendo su frase, y deja la pantalla de Orvela vacía", async () => {
  const base = new Database(join(orvela.datos, "orvela.db"));
  const { lastInsertRowid: id } = base.prepare("INSERT INTO conversaciones DEFAULT VALUES").run();
  const decir = base.prepare("INSERT INTO mensajes (conversacion_id, rol, contenido) VALUES (?, ?, 'La mitosis')");
  for (const rol of ["usuario", "orvela"]) decir.run(id, rol);
  base.close();
  await abrirAjustes("Privacidad");
  await pagina.getByText("tienes 1 conversación guardada, con 2 mensajes en total").waitFor();
  await boton("Borrar el historial…").press("Enter");
  await pagina.keyboard.type("borrar el historial");
  await pagina.keyboard.press("Enter");
  expect(await boton("Borrarlas").isDisabled()).toBe(true);
  await pagina.getByLabel("Escribe «BORRAR EL HISTORIAL»").fill(" BORRAR EL HISTORIAL ");
  await pagina.keyboard.press("Enter");
  await expect.poll(enfocado).toBe("Borrada 1 conversación con 2 mensajes. Tu Diario no se ha tocado.");
  await pagina.getByText("Ahora mismo no hay ninguna conversación guardada.").waitFor();
  expect(await orvela.puente.orvela.conversaciones()).toEqual([]);
});

test("el curso de ejemplo se ve y se borra entero desde Ajustes", async () => {
  await abrirAjustes("Estudio");
  await boton("Ver el curso de ejemplo").press("Enter");
  await pagina.getByText("Lo estás viendo ahora.").waitFor();
  await boton("Borrar el curso de ejemplo").press("Enter");
  await expect.poll(enfocado).toBe("No");
  await boton("Sí, borrarlo").press("Enter");
  await pagina.getByText("Curso de ejemplo borrado.").waitFor();
  expect(await enfocado()).toBe("Ver el curso de ejemplo");
  expect(await orvela.puente.ejemplo.estado()).toMatchObject({ existe: false, viendo: false });
});

test("el aspecto se cambia con el teclado, se deshace y sigue puesto al volver a abrir", async () => {
  await abrirAjustes("Tú y el aspecto");
  await pagina.getByRole("button", { name: /^Oliva/ }).press("Enter");
  await pagina.getByRole("button", { name: /^Oscuro/ }).press("Enter");
  await expect.poll(tema).toBe("oliva-oscuro");
  await pagina.getByRole("button", { name: /^Madrugada/ }).press("Enter");
  await expect.poll(tema).toBe("indigo-oscuro");
  await boton("Volver a como estaba").press("Enter");
  await expect.poll(tema).toBe("oliva-oscuro");

  const relieve = pagina.getByRole("slider", { name: "Intensidad del relieve" });
  await relieve.press("Home");
  await pagina.getByText("Plano", { exact: true }).waitFor();
  await boton("Amplia").press("Enter");

  const nombre = pagina.getByLabel("Nombre", { exact: true });
  await nombre.fill("  Ana ");
  await nombre.fill(""); // quitarlo también se guarda
  await nombre.press("Tab");
  await orvela.reiniciar();
  expect(await tema()).toBe("oliva-oscuro");
  expect(await orvela.puente.ajustes.todos()).toMatchObject({
    perfil_nombre: "",
    intensidad_relieve: "0",
    aspecto_densidad: "amplia",
    aspecto_letra: "clasica",
  });
});
