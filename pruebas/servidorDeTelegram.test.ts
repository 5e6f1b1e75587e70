import { Bot, InlineKeyboard } from "grammy";
import { afterAll, expect, test } from "vitest";
import { ANA, TelegramDePrueba, TOKEN_DE_PRUEBA } from "./servidorDeTelegram.ts";

const telegram = new TelegramDePrueba();
await telegram.abrir();
afterAll(() => telegram.cerrar());

test("un bot hecho con el cliente de otros habla con este Telegram como con el de verdad", async () => {
  const bot = new Bot(TOKEN_DE_PRUEBA, { client: { apiRoot: telegram.base } });
  bot.on("message:photo", async (ctx) => {
    const { file_path } = await ctx.getFile();
    const foto = await fetch(`${telegram.base}/file/bot${TOKEN_DE_PRUEBA}/${file_path}`);
    await ctx.reply(`${ctx.chat.type}: ${await foto.text()}`, {
      reply_markup: new InlineKeyboard().text("Anatomía", "n:1:2"),
    });
  });
  bot.on("callback_query:data", async (ctx) => {
    await ctx.answerCallbackQuery({ text: ctx.callbackQuery.data });
    await ctx.editMessageReplyMarkup();
    await expect(ctx.answerCallbackQuery("otra vez")).rejects.toThrow("query is too old");
    await ctx.reply("hecho");
  });
  const parado = bot.start();

  telegram.mandaFichero("photo", Buffer.from("la pizarra"), "pizarra.jpg");
  expect(await telegram.contesta()).toMatchObject({ chat: ANA, texto: "private: la pizarra", botones: [{}] });
  telegram.pulsa("Anatomía");
  expect((await telegram.contesta()).texto).toBe("hecho");
  expect(telegram.avisos).toEqual(["n:1:2"]);
  expect(() => telegram.pulsa("Anatomía")).toThrow("Ningún mensaje");
  await bot.stop();
  await parado;
  await expect(new Bot("123:otro", { client: { apiRoot: telegram.base } }).init()).rejects.toThrow("Unauthorized");
});
