import { afterAll, beforeEach, expect, test } from "vitest";
import { abrirGaleria } from "../../tools/galeria/abrirGaleria.ts";
import type { nucleo as Nucleo } from "../../tools/galeria/nucleoDelCalendario.ts";
import { reparos } from "./reparos.ts";

declare const nucleo: typeof Nucleo;

const galeria = await abrirGaleria({ timezoneId: "America/New_York" });
const { pagina } = galeria;
await pagina.clock.setFixedTime("2026-03-10T09:00:00-04:00");
afterAll(() => galeria[Symbol.asyncDispose]());

const boton = (name: string | RegExp) => pagina.getByRole("button", { name, exact: true });
const esta = (texto: string | RegExp) => pagina.getByText(texto).first().waitFor();
const guardado = () => pagina.evaluate(() => nucleo.guardado);

beforeEach(() => galeria.estrenar({ pagina: "calendario.html", animaciones: "ninguna" }));

test("con el teclado solo se va a un día, se apunta algo en él y no se pierde por salir sin querer", async () => {
  await boton(/^martes, 10 de marzo, hoy/).focus();
  for (const tecla of ["ArrowDown", "ArrowRight", "Enter"]) await pagina.keyboard.press(tecla);
  await pagina.getByRole("heading", { name: "miércoles, 18 de marzo" }).waitFor();

  await boton("Nuevo").press("Enter");
  await pagina.keyboard.type("Tutoría");
  await pagina.keyboard.press("Escape");
  await esta("Has escrito cosas sin guardar. ¿Las tiro?");
  await pagina.keyboard.press("Enter"); // «Seguir aquí»
  await pagina.getByLabel("Dura todo el día").press("Space");
  await pagina.getByLabel("Dura todo el día").press("Space");
  await pagina.getByLabel("Qué es").press("Enter");
  await boton(/^09:00\s*Tutoría/).waitFor();
  expect(await guardado()).toMatchObject({
    titulo: "Tutoría",
    inicio: "2026-03-18T09:00:00-04:00",
    fin: "2026-03-18T10:00:00-04:00",
  });
});

test("lo escrito en otra zona cae en su día de aquí, y cambiarle el nombre no toca lo demás", async () => {
  await boton("jueves, 12 de marzo, de Química, 1 evento, con examen").click();
  await boton(/^20:00/).click();
  await expect.poll(() => pagina.getByLabel("Empieza").inputValue()).toBe("2026-03-12T20:00");
  await pagina.getByLabel("Qué es").fill("Final");
  await boton("Guardar").click();
  await expect.poll(guardado).toEqual({ titulo: "Final" });
});

test("la semana propuesta se acepta de una vez, y el bloque que ya no cabe se queda y se dice", async () => {
  await boton("Semana").click();
  await boton("Proponme la semana").click();
  await boton("Descartar: Resumen, a las 12:00").click();
  await boton("Apuntar los 2 que quedan").click();
  await esta("1 bloque apuntado en tu calendario.");
  await esta("Ese rato ya no está libre entero.");
  await expect.poll(() => boton(/^Apuntarlo/).count()).toBe(1);
  await boton("Siguiente").click(); // lo propuesto llega hasta el lunes, y sigue al lado
  await boton("Volver a proponer").waitFor();
  await boton("Siguiente").click();
  await boton("Ir a la semana de hoy").click();
  await boton("Proponme la semana").waitFor();
});

test("una clase que se solapa se guarda igual y se dice, sin asignatura no se manda nada, y al quitarla se sigue con el teclado", async () => {
  await boton("Horario").click();
  await boton("Añadir una clase").click();
  await boton("Guardar").click();
  await esta("Elige de qué asignatura es la clase.");
  expect(await guardado()).toBeNull();
  await pagina.getByLabel("Asignatura").selectOption("Química");
  await pagina.getByLabel("Día").selectOption("Sábado");
  await pagina.getByLabel("Empieza").fill("11:20");
  expect(await pagina.getByLabel("Termina").inputValue()).toBe("12:20"); // el final va detrás, y dura lo mismo
  await pagina.getByLabel("Empieza").fill("09:00");
  await boton("Guardar").click();
  await esta("Ojo: eso se solapa con Química. Se ha guardado igual, por si es a propósito.");
  await pagina.getByRole("columnheader", { name: "Sábado" }).waitFor();
  await expect.poll(() => pagina.getByRole("columnheader", { name: "Domingo" }).count()).toBe(0);

  await pagina.getByRole("row").getByRole("button").last().press("Enter");
  await boton("Quitarla del horario").press("Enter");
  await boton("Sí, quitarla").click();
  await pagina.getByRole("columnheader", { name: "Sábado" }).waitFor({ state: "detached" });
  await expect.poll(() => pagina.evaluate("document.activeElement.innerText")).toBe("Añadir una clase");
});

test("todas las vistas y sus diálogos los puede usar cualquiera", async () => {
  const encontrados: string[] = [];
  const mirar = async (que: string) =>
    encontrados.push(...(await reparos(pagina)).map((reparo) => `${que}: ${reparo}`));
  for (const vista of ["Mes", "Curso", "Horario", "Día", "Semana"]) {
    await boton(vista).click();
    await pagina.waitForLoadState("networkidle");
    await mirar(vista);
  }
  await boton("Proponme la semana").click();
  await boton("Volver a proponer").waitFor();
  await mirar("propuesta");
  for (const dialogo of ["Cambiar colores", "Nuevo", /Parcial/]) {
    await boton(dialogo).first().click();
    await pagina.getByRole("dialog").waitFor();
    await mirar(String(dialogo));
    await pagina.keyboard.press("Escape");
    await pagina.getByRole("dialog").waitFor({ state: "detached" });
  }
  expect(encontrados).toEqual([]);
});
