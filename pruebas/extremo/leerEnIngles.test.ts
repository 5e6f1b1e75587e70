import { writeFile } from "node:fs/promises";
import { join } from "node:path";
import { afterAll, expect, test } from "vitest";
import { CLAVES_DE_PRUEBA, IaDePrueba } from "../servidorDeIa.ts";
import { programa } from "./index.ts";
import { reparos } from "./reparos.ts";

const ia = new IaDePrueba();
await ia.abrir();
afterAll(ia.cerrar);
const orvela = await programa({ entorno: ia.entorno });
const { puente, pagina } = orvela;
const boton = (name: string | RegExp) => pagina.getByRole("button", { name }).first();
const esta = (texto: string | RegExp) => pagina.getByText(texto).first().waitFor();

const FRASE = "The heart has four chambers and it pumps blood around the whole body every day. ";
const ESPANOL = `## El corazón\n\n${"El corazón bombea la sangre por todo el cuerpo. ".repeat(6)}`;
const INGLES = `## The heart\n\n${"The **heart** is a muscle. It moves the blood. ".repeat(6)}`;
const apuntes = (titulo: string) => JSON.stringify({ titulo, apuntes_md: ESPANOL });

/** Traduce los párrafos pedidos, menos los que se le digan. */
const traducir = (menos = 0) =>
  ia.contesta(() => {
    const numeros = Array.from(ia.peticiones.at(-1)!.texto.matchAll(/### PÁRRAFO (\d+)/g), ([, n]) => Number(n));
    const parrafos = numeros.slice(menos).map((n) => ({ n, es: `Traducción del párrafo ${n}.` }));
    return Promise.resolve({
      content: JSON.stringify({ parrafos }),
      usage: { input_tokens: 2000, output_tokens: 2000 },
    });
  });

test("con el teclado, una clase en inglés se lee con su traducción, y sus apuntes se leen en inglés sin perder los que había", async () => {
  await puente.ajustes.escribir("animaciones", "ninguna");
  await puente.ia.guardarClaveDe({ proveedor: "anthropic", clave: CLAVES_DE_PRUEBA.anthropic });
  const curso = await puente.estudios.crear({ nombre: "Segundo", asignaturas: [{ nombre: "Biología" }] });
  const [biologia] = await puente.asignaturas.listar(curso);
  await orvela.medidas(900, 700);
  ia.contesta(JSON.stringify({ asignatura_id: biologia!.id, confianza: 0.9, motivo: "Habla del corazón." }));
  const ruta = join(orvela.datos, "Lecture 1.txt");
  await writeFile(ruta, FRASE.repeat(160));
  await orvela.soltar(pagina.locator("body"), ruta);
  const material = async () => (await puente.fuentes.listar(curso)).find(({ asignatura_id }) => asignatura_id !== null);
  await expect.poll(material).toBeDefined();
  const { id: fuente } = (await material())!;

  await pagina.reload();
  await pagina.getByRole("navigation", { name: "Secciones" }).waitFor();
  await pagina.keyboard.press("Control+3");
  await pagina.getByRole("heading", { name: "Lecture 1" }).getByRole("button").press("Enter");
  await boton("Ver la traducción al lado").press("Enter");
  await esta(/^Este documento va en \d+ partes, 0,\d{3} € en total\./);
  traducir(1);
  await boton(/^Traducir la siguiente parte · 0,\d{3} €/).press("Enter");
  await esta(/Un párrafo ha vuelto sin traducir/);
  traducir();
  await boton(/^Traducirla otra vez/).press("Enter");
  await esta(/Llevas gastados 0,\d{3} €, y quedan/);
  await pagina.getByRole("tab", { name: "En inglés" }).press("ArrowRight");
  await esta("Traducción del párrafo 0.");
  await boton("Ver este párrafo en inglés").press("Enter");
  await esta(FRASE.trim());
  expect(await reparos(pagina)).toEqual([]);

  ia.contesta(apuntes("El corazón"));
  await puente.apuntes.hacer(fuente);
  await pagina.reload();
  await pagina.getByRole("navigation", { name: "Secciones" }).waitFor();
  await pagina.keyboard.press("Control+3");
  await pagina.getByRole("heading", { name: "Lecture 1" }).getByRole("button").press("Enter");
  await pagina.locator("[data-apunte]").first().press("Enter");
  ia.contesta(INGLES);
  await boton("Leerlo en inglés").press("Enter");
  await esta("Reescrito a nivel B2. Los términos técnicos van en negrita");
  expect(await reparos(pagina)).toEqual([]);

  ia.contesta(apuntes("El corazón, otra vez"));
  await puente.apuntes.hacer(fuente);
  const titulos = async () => (await puente.apuntes.deFuente(fuente)).map(({ titulo }) => titulo);
  const losDos = ["El corazón, otra vez", "El corazón · English"];
  expect(await titulos()).toEqual(losDos);

  ia.contesta(async () => {
    await orvela.matar();
    return "tarde";
  });
  await puente.ingles.lectura((await puente.apuntes.deFuente(fuente))[0]!.id).catch(() => {}); // su ventana ya no está
  await expect.poll(() => orvela.proceso.signalCode).toBe("SIGKILL");
  await orvela.arrancar();
  expect(await titulos()).toEqual(losDos);
});
