import { readdirSync } from "node:fs";
import { join } from "node:path";
import { afterAll, expect, test } from "vitest";
import { TelegramDePrueba, TOKEN_DE_PRUEBA } from "../servidorDeTelegram.ts";
import { programa } from "./index.ts";

const telegram = new TelegramDePrueba();
await telegram.abrir();
afterAll(() => telegram.cerrar());
const orvela = await programa({ entorno: telegram.entorno });
const { pagina } = orvela;
const losa = () => orvela.pagina.locator("#ajuste-telegram");
const pulsar = (name: string) => losa().getByRole("button", { name, exact: true }).press("Enter");
const contesta = async () => (await telegram.contesta()).texto;
let curso: number;
const foto = Buffer.from([0xff, 0xd8, 0xff, 0xe0, 1, 2, 3]);

test("con el teclado, una estudiante pega su token, vincula su móvil y manda la pizarra", async () => {
  curso = await orvela.puente.estudios.crear({ nombre: "Segundo", asignaturas: [{ nombre: "Anatomía", temario: [] }] });
  await pagina.reload();
  await orvela.irA("Ajustes");
  await pagina.getByRole("tab", { name: "Conexiones" }).click();
  await losa().getByLabel("Token del bot").focus();
  await pagina.keyboard.type("123456789 mal copiado");
  await pagina.keyboard.press("Enter");
  await pagina.getByText("Eso no parece el token de un bot.").waitFor();
  await losa().getByLabel("Token del bot").fill(TOKEN_DE_PRUEBA);
  await pagina.keyboard.press("Enter");
  await losa().getByText("Apagado").waitFor();
  await pagina.keyboard.press("Tab"); // el campo ya no está, y el teclado sigue donde estaba
  await pagina.keyboard.press("Enter");
  await losa().getByText("Escuchando").waitFor();
  await pulsar("Pedir un código");
  telegram.escribe((await losa().locator(".cifra").textContent())!);
  expect(await contesta()).toMatch(/^Vinculado\./);
  await losa().getByText("Sólo te contesta a ti.").waitFor();

  telegram.mandaFichero("photo", foto, "pizarra.jpg", "La pizarra");
  expect(await contesta()).toContain("Foto guardada en tu biblioteca.");
  expect(await contesta()).toBe("¿De qué asignatura es?");
  expect(orvela.registro).not.toContain("AAtoken");
});

test("si el programa muere mientras llega una foto, está en la biblioteca o se dice cuál hay que volver a mandar", async () => {
  const [otra, nueva] = [Buffer.concat([foto, foto]), Buffer.concat([foto, foto, foto])];
  const { promise: baja, resolve: yaBaja } = Promise.withResolvers<void>();
  telegram.falla = (metodo) => {
    if (metodo !== "file") return null;
    yaBaja();
    return new Promise(() => {});
  };
  const cortada = telegram.mandaFichero("photo", otra, "a.jpg");
  await baja;
  await orvela.matar();
  telegram.falla = () => null;
  await orvela.arrancar();
  expect(await telegram.contesta()).toMatchObject({
    texto: expect.stringMatching(/^Esto se me quedó a medias/),
    respondeA: cortada,
  });
  telegram.mandaFichero("photo", nueva, "b.jpg", "La de después");
  expect(await contesta()).toContain("Foto guardada en tu biblioteca.");
  const fuentes = await orvela.puente.fuentes.listar(curso);
  expect(fuentes.map(({ titulo }) => titulo)).toEqual(["La de después", "La pizarra"]);
  expect(readdirSync(join(orvela.datos, "medios"))).toHaveLength(2);
  expect(readdirSync(join(orvela.datos, "copias")).filter((nombre) => nombre.startsWith("."))).toEqual([]);
});
