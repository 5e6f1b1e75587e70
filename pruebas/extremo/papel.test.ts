import { globSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import Database from "better-sqlite3";
import sharp from "sharp";
import { beforeEach, expect, test, vi } from "vitest";
import type { FormatoDeApunte } from "../../bridge/contrato/apuntes.ts";
import { programa } from "./index.ts";

// Como en un sistema que no dice en qué letras escribe: los nombres con tilde tienen que salir igual.
const orvela = await programa({ entorno: { LC_ALL: "C" } });
beforeEach(() => rmSync(orvela.guardado, { recursive: true, force: true }));

/** El apunte que habría hecho un tutor. */
function dejarApunte(formato: FormatoDeApunte, titulo: string, contenido: string, datos: object = {}): number {
  using base = abrirBase();
  return Number(
    base
      .prepare("INSERT INTO apuntes (tipo, titulo, formato, contenido_md, datos) VALUES (?, ?, ?, ?, ?)")
      .run(formato === "markdown" ? "resumen" : "esquema", titulo, formato, contenido, JSON.stringify(datos))
      .lastInsertRowid,
  );
}

const abrirBase = () => {
  const base = new Database(join(orvela.datos, "orvela.db"));
  return Object.assign(base, { [Symbol.dispose]: () => void base.close() });
};

const guardados = () => globSync(join(orvela.guardado, "*"));

/** Lo que ORVELA lee en un PDF cuando alguien se lo da. */
async function leerPdf(ruta: string): Promise<string> {
  await orvela.puente.estudios.crear({ nombre: "Segundo", asignaturas: [] });
  await orvela.elegir(ruta);
  await orvela.puente.fuentes.elegir(null);
  return vi.waitFor(
    async () => {
      const leido = (await orvela.puente.fuentes.obtener(1))?.texto_bruto;
      expect(leido).toBeTruthy();
      return leido!;
    },
    { interval: 100, timeout: 120_000 },
  );
}

test("un apunte sale en papel entero, con sus fórmulas, su glosario y sus dudas", async () => {
  const parrafos = Array.from(
    { length: 90 },
    (_, i) => `## Apartado ${i + 1}\n\nLo que se dice aquí es lo ${i + 1}.º.`,
  );
  const columnas = Array.from({ length: 14 }, (_, i) => `Columna ${i + 1}`);
  const tabla = [columnas, columnas.map(() => "-"), columnas.map(() => "Mitocondria")].map((fila) => fila.join("|"));
  const suma = `$$${Array.from({ length: 40 }, (_, i) => `x_{${i}}`).join(" + ")} = \\text{todas}$$`;
  const texto = ["La energía es $E = mc^2$.", tabla.join("\n"), suma, ...parrafos].join("\n\n");
  const id = dejarApunte("markdown", "La célula", texto, {
    resumen: "Todo lo vivo está hecho de células, de unas $10^{-5}$ m.",
    destacados: ["La membrana decide qué entra: $\\ce{Na+}$ no"],
    glosario: [{ termino: "Orgánulo", definicion: "Parte de la célula con $n$ trabajos propios" }],
    dudas: ["¿Cuántas mitocondrias hay si $n > 2$?"],
  });
  await orvela.puente.papel.guardar({ que: "apunte", id });
  const [pdf] = guardados();
  const plano = (await leerPdf(pdf!)).replace(/\s+/g, " ");
  for (const trozo of [
    "La célula",
    "Todo lo vivo",
    "lo 1.º",
    "lo 90.º",
    "Columna 14", // en la pantalla se llega a ella desplazando la tabla
    "todas",
    "La membrana decide",
    "Orgánulo",
    "¿Cuántas",
  ]) {
    expect(plano).toContain(trozo);
  }
  expect(plano).not.toContain("$");
});

test("un mapa se guarda dibujado, en papel y como dibujo suelto", async () => {
  const esquema = dejarApunte(
    "markmap",
    "El átomo",
    "# El átomo\n## Núcleo\n- Protones\n- Neutrones\n## Corteza\n- Electrones",
  );
  const diagrama = dejarApunte("mermaid", "El agua", "flowchart LR\n  A[Mar] --> B[Nube]\n  B --> C[Lluvia]");
  for (const [id, ultima] of [
    [esquema, "Electrones"],
    [diagrama, "Lluvia"],
  ] as const) {
    await orvela.puente.papel.guardar({ que: "mapa", id });
    await orvela.puente.papel.exportarMapa({ id, formato: "svg" });
    const svg = guardados().find((ruta) => ruta.endsWith(".svg"))!;
    expect(readFileSync(svg, "utf8")).toMatch(new RegExp(`<text[^>]*>${ultima}</text>`));
    rmSync(svg);
  }
  expect(guardados()).toHaveLength(2);
});

test("las fórmulas de un mapa van dibujadas, con la raya de sus fracciones, y una potencia escrita a mano no se deshace", async () => {
  const id = dejarApunte(
    "markmap",
    "Energía",
    "# Energía\n- Masa: $\\frac{E}{c^2}$\n- Velocidad: $\\sqrt{2gh}$\n- Lados: a^2+b^2=h^2",
  );
  await orvela.puente.papel.exportarMapa({ id, formato: "svg" });
  const svg = readFileSync(guardados()[0]!, "utf8");
  const textos = [...svg.matchAll(/<text[^>]*>([^<]*)<\/text>/g)].map(([, texto]) => texto);
  expect(textos).toEqual(expect.arrayContaining(["E", "c", "Lados: a^2+b^2=h^2"]));
  expect(svg).not.toContain("$");
  expect(svg.match(/<rect/g)).toHaveLength(1);
});

test("un mapa alto se encoge para caber en la hoja de su título, que si no saldría vacía", async () => {
  const pasos = Array.from({ length: 9 }, (_, i) => `P${i}["Paso ${i}: una etapa de la respiración celular"]`);
  const ramas = Array.from({ length: 120 }, (_, i) => `- Rama ${i}`);
  const porPasos = dejarApunte("mermaid", "Por pasos", `graph TD\n  ${pasos.join(" --> ")}`);
  for (const id of [porPasos, dejarApunte("markmap", "Con muchas ramas", `# Todo\n${ramas.join("\n")}`)]) {
    const { ruta } = (await orvela.puente.papel.guardar({ que: "mapa", id }))!;
    expect(readFileSync(ruta, "latin1").match(/\/Type \/Page\b/g)).toHaveLength(1);
  }
  // El dibujo suelto no va en ninguna hoja: sale a su tamaño.
  await orvela.puente.papel.exportarMapa({ id: porPasos, formato: "svg" });
  const { height } = await sharp(guardados().find((ruta) => ruta.endsWith(".svg"))).metadata();
  expect(height).toBeGreaterThan(1000);
});

test("de un mapa se guarda como imagen justo lo que se ve", async () => {
  const id = dejarApunte("markmap", "Tema 3: Células / tejidos", "# Células");
  const recuadro = { x: 100, y: -50, width: 300, height: 250 };
  await orvela.puente.papel.exportarMapa({ id, formato: "png", recuadro });
  const [png] = guardados();
  expect(png).toMatch(/Tema 3- Células - tejidos · mapa\.png$/);
  expect(await sharp(png).metadata()).toMatchObject({ format: "png", width: 300, height: 200 });
  await expect(
    orvela.puente.papel.exportarMapa({ id, formato: "png", recuadro: { ...recuadro, y: 5000 } }),
  ).rejects.toThrow("El mapa no se ve en la pantalla");
  const texto = dejarApunte("markdown", "La célula", "Hola");
  await expect(orvela.puente.papel.exportarMapa({ id: texto, formato: "svg" })).rejects.toThrow("Esto no es un mapa");
});

/** Un diagrama de un material suyo, abierto en la Biblioteca de un curso nuevo. */
async function abrirDiagrama(titulo: string, contenido: string): Promise<void> {
  const { pagina, puente } = orvela;
  const material = join(orvela.datos, `De ${titulo}.md`);
  writeFileSync(material, titulo);
  await puente.estudios.crear({ nombre: titulo, asignaturas: [] });
  await orvela.elegir(material);
  await puente.fuentes.elegir(null);
  const id = dejarApunte("mermaid", titulo, contenido);
  using base = abrirBase();
  base.prepare("UPDATE apuntes SET fuente_id = (SELECT max(id) FROM fuentes) WHERE id = ?").run(id);
  await pagina.reload();
  await orvela.irA("Biblioteca");
  await pagina.getByRole("button", { name: `De ${titulo}`, exact: true }).press("Enter");
  await pagina.getByRole("button", { name: new RegExp(`^${titulo}`) }).press("Enter");
  await pagina.locator("figure svg").waitFor();
}

test("en la foto de un mapa alto sale entero, y ni un aviso ni nada del programa encima", async () => {
  const pasos = Array.from({ length: 12 }, (_, i) => `P${i}["Paso ${i}"]`);
  await abrirDiagrama("El ciclo", `flowchart TD\n  ${pasos.join(" --> ")}`);
  for (const [boton, aviso] of [
    ["Guardar en Markdown", "Guardado en Markdown."],
    ["Guardar en PNG", "Mapa guardado en PNG."],
  ] as const) {
    await orvela.pagina.getByRole("button", { name: boton }).press("Enter");
    await orvela.pagina.getByText(aviso).waitFor();
  }
  const foto = sharp(guardados().find((ruta) => ruta.endsWith(".png")));
  const { width, height } = await foto.metadata();
  // El mapa va en el centro: a su izquierda, de arriba abajo, y debajo de su último paso sólo puede haber fondo.
  const izquierda = { left: 0, top: 0, width: Math.round(width / 4), height };
  const debajo = { left: 0, top: height - 4, width, height: 4 };
  for (const franja of [izquierda, debajo]) {
    const { channels } = await sharp(await foto.clone().extract(franja).toBuffer()).stats();
    expect(channels.map(({ min, max }) => max - min)).toEqual(channels.map(() => 0));
  }
});

test("una cronología larga se desplaza, en vez de encoger la letra hasta que no se lee", async () => {
  const fechas = Array.from({ length: 12 }, (_, i) => `  ${1789 + i} : Lo que pasó`);
  await abrirDiagrama("Las fechas", `timeline\n${fechas.join("\n")}`);
  const dibujo = orvela.pagina.locator("figure svg");
  const encogido = await dibujo.evaluate(
    (svg: SVGSVGElement) => svg.getBoundingClientRect().width / svg.viewBox.baseVal.width,
  );
  expect(encogido).toBeGreaterThan(0.6);
  await dibujo.getByText("Lo que pasó").last().scrollIntoViewIfNeeded();
  const hueco = orvela.pagina.locator("figure [role=region]");
  expect(await hueco.evaluate(({ scrollLeft }) => scrollLeft)).toBeGreaterThan(0);
});

test("si no se puede escribir donde ha dicho el estudiante, se dice", async () => {
  const id = dejarApunte("markdown", "La célula", "Hola");
  rmSync(orvela.guardado, { recursive: true, force: true });
  writeFileSync(orvela.guardado, "esto no es una carpeta");
  await expect(orvela.puente.papel.guardar({ que: "apunte", id })).rejects.toThrow("No se ha podido guardar ahí.");
  rmSync(orvela.guardado);
});

test("un documento que ya no está no deja nada guardado", async () => {
  await expect(orvela.puente.papel.guardar({ que: "apunte", id: 999 })).rejects.toThrow("ya no está");
  expect(guardados()).toEqual([]);
});
