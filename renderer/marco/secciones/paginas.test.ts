import { expect, test } from "vitest";
import { entradaDeAyuda } from "../../../comun/ayuda/catalogo.ts";
import { ayudaDeSeccion } from "../../../comun/ayuda/indice.ts";
import { secciones } from "../../../comun/secciones.ts";
import { paginas } from "./paginas.ts";

test("la guía dice que llegarán las secciones que no tienen página, y sólo ésas", () => {
  const sinPagina = secciones.filter(({ clave }) => clave !== "control" && !paginas[clave]);
  const porLlegar = secciones.filter(({ clave }) => entradaDeAyuda(ayudaDeSeccion[clave])?.estado === "llega");
  expect(porLlegar).toEqual(sinPagina);
});
