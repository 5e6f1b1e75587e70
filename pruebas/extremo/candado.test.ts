import { join } from "node:path";
import Database from "better-sqlite3";
import { expect, test } from "vitest";
import { programa } from "./index.ts";

const orvela = await programa();

test("bloquear guarda lo que se está escribiendo, y el código abre aunque se haya olvidado el PIN", async () => {
  const { codigo } = await orvela.puente.app.ponerPin({ nuevo: "2468" });
  await orvela.pagina.getByRole("navigation").first().waitFor(); // antes, la interfaz pondría la suya encima
  await orvela.pagina.evaluate(() => {
    window.guardarLoPendiente = () => window.orvela.ajustes.escribir("perfil_nombre", "Ana a medias");
  });
  await orvela.puente.app.bloquear().catch(() => {}); // la ventana se recarga sin llegar a contestar
  await orvela.pagina.getByRole("heading", { name: "ORVELA está bloqueada" }).waitFor();
  await expect(orvela.puente.estudios.listar()).rejects.toThrow("ORVELA está bloqueada. Pon tu PIN para abrirla.");
  expect(await orvela.puente.ajustes.todos()).not.toHaveProperty("perfil_nombre");
  expect(await orvela.puente.app.quitarConCodigo(codigo!.toLowerCase())).toBe(true);
  expect(await orvela.puente.ajustes.todos()).toHaveProperty("perfil_nombre", "Ana a medias");
});

test("lo contestado en inglés ya no se puede comprobar después de volver a cargar la ventana", async () => {
  const base = new Database(join(orvela.datos, "orvela.db"));
  base.exec(`INSERT INTO examenes (id, titulo, n_preguntas, modo, estado) VALUES (1, 'x', 1, 'practica', 'en_curso');
    INSERT INTO respuestas (examen_id, enunciado_snapshot, idioma, respuesta) VALUES (1, 'What beats?', 'en', '0')`);
  await orvela.pagina.reload();
  const paso = base.prepare("SELECT idioma_paso FROM respuestas").pluck();
  await expect.poll(() => paso.get()).toBe("sin_comprobar");
  base.close();
});

test("el programa cuenta con qué está hecho y dónde guarda las cosas", async () => {
  expect(await orvela.puente.sistema.estado()).toMatchObject({
    version: "1.0.6",
    navegador: expect.stringMatching(/Chrom/),
    motor: expect.stringMatching(/^\d/),
    node: process.version,
    rutaDatos: orvela.datos,
    bd: { abierta: true, version_esquema: 72, tablas: expect.any(Number) },
  });
  expect((await orvela.puente.actualizaciones.comprobar()).estado.modo).toBe("sin-configurar");
});

test("ORVELA se bloquea con la pantalla del ordenador, y quien la abre sigue en la sección en la que estaba", async () => {
  const { pagina } = orvela;
  const titulo = pagina.getByRole("heading", { level: 1 });
  await orvela.puente.app.ponerPin({ nuevo: "2468" });
  await orvela.irA("Calendario");
  await expect.poll(() => titulo.textContent()).toBe("Calendario");
  await orvela.bloquearYAbrir();
  await expect.poll(() => titulo.textContent()).toBe("Calendario");

  const sesion = await orvela.pagina.context().newCDPSession(orvela.pagina);
  await sesion.send("Emulation.setIdleOverride", { isUserActive: false, isScreenUnlocked: false });
  await expect.poll(() => orvela.puente.app.estado()).toMatchObject({ bloqueada: true });
  await orvela.pagina.getByText("ORVELA está bloqueada").waitFor();
});
