import { existsSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import Database from "better-sqlite3";
import { expect, test } from "vitest";
import { fraseDeBorrarTodo, MARCA_DE_BORRAR_TODO } from "../../comun/borrado.ts";
import { programa } from "./index.ts";

const orvela = await programa();
const enDatos = (...partes: string[]) => join(orvela.datos, ...partes);

test("borrar todo pide la frase exacta, y con el teclado se puede dejar", async () => {
  const { pagina } = orvela;
  await orvela.irA("Ajustes");
  await pagina.getByRole("tab", { name: "Privacidad" }).click();
  const ver = pagina.getByRole("button", { name: "Ver qué se borraría" });
  await ver.press("Enter");
  await pagina.getByRole("button", { name: "Seguir" }).press("Enter");
  await pagina.getByLabel("La frase", { exact: true }).waitFor();
  const borrar = pagina.getByRole("button", { name: "Borrar todo", exact: true });
  await pagina.keyboard.type(fraseDeBorrarTodo.toLowerCase()); // el campo ya tiene el foco
  expect(await borrar.isDisabled()).toBe(true);
  await pagina.getByLabel("La frase", { exact: true }).fill(` ${fraseDeBorrarTodo} `);
  expect(await borrar.isDisabled()).toBe(false);
  await pagina.getByRole("button", { name: "Dejarlo" }).press("Enter");
  await ver.and(pagina.locator(":focus")).waitFor();
});

test("un corte después de borrarlo todo lo termina el arranque, también lo que guardaba la ventana", async () => {
  await orvela.salir();
  const ruta = enDatos("ORVELA-antes-de-borrar-todo_2026-03-01-10-20-30.db");
  const base = new Database(enDatos("orvela.db"));
  const apuntar = base.prepare("INSERT INTO ajustes (clave, valor) VALUES ('borrar_todo.copia_final', ?)");
  apuntar.run(JSON.stringify({ ruta, hasta: "2999-01-01" }));
  base.close();
  writeFileSync(enDatos(MARCA_DE_BORRAR_TODO), ruta);
  const restos = [enDatos("medios", "resto"), enDatos("navegador", "resto")];
  for (const resto of restos) writeFileSync(resto, "");
  await orvela.arrancar();
  expect([...restos, enDatos(MARCA_DE_BORRAR_TODO)].filter((uno) => existsSync(uno))).toEqual([]);
});
