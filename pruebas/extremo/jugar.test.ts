import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { beforeAll, expect, test } from "vitest";
import { CURSO_PARA_JUGAR } from "../cursoParaJugar.ts";
import { programa } from "./index.ts";

const orvela = await programa();
const { pagina, puente } = orvela;
const boton = (name: string | RegExp) => pagina.getByRole("button", { name, exact: true });
const pulsar = async (...teclas: readonly string[]) => {
  for (const tecla of teclas) await pagina.keyboard.press(tecla);
};
const conElFoco = () => pagina.evaluate(() => document.activeElement?.closest("button")?.textContent ?? "");
const esperarElFoco = (texto: string) => expect.poll(conElFoco).toContain(texto);

beforeAll(async () => {
  const fichero = join(orvela.datos, "curso.json");
  writeFileSync(fichero, JSON.stringify(CURSO_PARA_JUGAR));
  await orvela.elegir(fichero);
  await puente.curso.importar((await puente.curso.elegir())!.id);
  await pagina.reload();
  await orvela.irA("Jugar");
});

async function empezar(juego: string, cuantas = 10): Promise<void> {
  await boton(`Jugar: ${juego}`).press("Enter");
  await pagina.getByLabel("Cuántas preguntas").fill(String(cuantas));
  await pagina.getByLabel("Cuántas preguntas").press("Enter");
}

/** Con Intro, del resumen a la ficha del juego; y de ella, a la lista. */
async function volver(): Promise<void> {
  await esperarElFoco("Volver a los juegos");
  await pulsar("Enter");
  await boton("Volver").press("Enter");
  await expect.poll(conElFoco).toBe("Jugar"); // en la tarjeta por la que se entró
}

/** Las mayúsculas, las tildes, el artículo y las comillas dan igual; la eñe, no. */
const MAL_ESCRITAS: Readonly<Record<string, string>> = {
  mitocondria: "La MITOCÓNDRIA.",
  célula: " «celula»",
  año: "ano",
};

const respuestaDe = (enunciado: string): string => {
  const pregunta = CURSO_PARA_JUGAR.preguntas.find((una) => enunciado.includes(una.enunciado))!;
  if (pregunta.tipo === "vf") return pregunta.correcta === 1 ? "Verdadero" : "Falso";
  return "opciones" in pregunta ? pregunta.opciones[pregunta.correcta]! : "";
};

test("de una en una y con el teclado: se contesta, se ve si era y se sigue", async () => {
  await empezar("Sí o no", 2);
  for (const sigue of ["Siguiente", "Terminar"]) {
    const enunciado = await pagina.getByRole("radiogroup").getAttribute("aria-labelledby");
    const buena = respuestaDe(await pagina.locator(`[id="${enunciado}"]`).innerText());
    await esperarElFoco("Verdadero");
    await pulsar(sigue === "Siguiente" ? (buena === "Verdadero" ? "1" : "2") : buena === "Verdadero" ? "2" : "1");
    await pagina.getByText(sigue === "Siguiente" ? "Eso es." : `No. Era «${buena}».`).waitFor();
    await esperarElFoco(sigue);
    await pulsar("Enter");
  }
  await pagina.getByText("1 bien · 1 sin sacar").waitFor();
  await pagina.getByText("Lo que no salió ha dejado una tarjeta en Repaso.").waitFor();
  expect((await puente.repaso.resumen()).total).toBeGreaterThan(0);
  await volver();

  await empezar("Rellena");
  for (let i = 0; i < 3; i++) {
    const enunciado = await pagina.getByRole("heading", { level: 3 }).first().innerText();
    const buena = respuestaDe(enunciado);
    await pagina.keyboard.insertText(MAL_ESCRITAS[buena]!);
    await pulsar("Enter");
    await pagina
      .getByText(buena === "año" ? "Era «año»." : "Eso es.", { exact: true })
      .first()
      .waitFor();
    await pulsar("Enter");
  }
  await pagina.getByText("2 bien · 1 sin sacar").waitFor();
  await volver();
});

test("entre dos se ve a quién le toca, y la respuesta no se enseña antes de pedirla", async () => {
  await empezar("Duelo", 3);
  for (const [turno, juicio] of [
    ["Me toca a mí", 0],
    ["Le toca a Quien juegue", 1],
    ["Me toca a mí", 2],
  ] as const) {
    await pagina.getByText(turno).waitFor();
    await esperarElFoco("Ver la respuesta");
    expect(await pagina.getByText("La respuesta", { exact: true }).count()).toBe(0);
    await pulsar("Enter");
    await esperarElFoco("Lo ha dicho");
    for (let i = 0; i < juicio; i++) await pulsar("Tab");
    await pulsar("Enter");
  }
  await pagina.getByText("Yo: 1 bien · 1 sin sacar").waitFor();
  await pagina.getByText("Quien juegue: 0 bien · 1 a medias").waitFor();
  await volver();
  await pagina.getByText("Duelo — Yo: 1 · Quien juegue: 0+1").waitFor();
});

test("por qué no ha empezado un juego se deja de decir al irse a otro", async () => {
  await boton("Jugar: Duelo").press("Enter");
  await pagina.getByLabel("Y quién más").fill("  ");
  await pagina.getByLabel("Y quién más").press("Enter");
  const aviso = pagina.locator("[data-aviso][data-tono='error']");
  await aviso.waitFor();
  await boton("Volver").press("Enter");
  await expect.poll(() => aviso.count()).toBe(0);
});

test("con alguien que pregunta se contesta en voz alta, en los dos sentidos", async () => {
  for (const juego of ["Que te pregunten", "Al revés"]) {
    await empezar(juego, 1);
    await esperarElFoco("Ver la respuesta");
    await pulsar("Enter");
    await esperarElFoco("Lo ha dicho");
    await pulsar("Enter");
    expect(await pagina.getByText("Yo: 1 bien", { exact: true }).waitFor()).toBeUndefined();
    await volver();
  }
});

test("se acaba con el reloj, y también al cambiar de curso", async () => {
  await empezar("Contrarreloj");
  await pagina.getByRole("timer").waitFor();
  await pagina.evaluate(() => {
    const antes = Date.now;
    Date.now = () => antes() + 181_000;
  });
  await pagina.getByText("0 bien · 0 sin sacar").waitFor();
  await volver();

  await empezar("Duelo");
  await esperarElFoco("Ver la respuesta");
  const jugado = await puente.estudios.activo();
  await puente.estudios.crear({ nombre: "Otro curso", asignaturas: [] });
  await puente.estudios.activar(jugado!.id);
  await pagina.reload();
  await orvela.irA("Jugar");
  await empezar("Duelo");
  await pagina.getByRole("button", { name: /Curso activo/ }).click();
  await boton("Otro curso").click();
  await pagina.getByText("Todavía no hay con qué jugar").waitFor();
  await expect
    .poll(async () => (await puente.jugar.historial(2)).map(({ juego }) => juego))
    .toEqual(["duelo", "duelo"]);
  await pagina.getByRole("button", { name: /Curso activo/ }).click();
  await boton(jugado!.nombre).click();
  await boton("Jugar: Duelo").waitFor();
});

test("las parejas se juntan con las flechas, y ninguna tanda se queda con una sola", async () => {
  await empezar("Parejas");
  await pagina.getByText("Tanda 1 de 2 · 0 de 5").waitFor();
  for (let hechas = 0; hechas < 5; hechas++) {
    const termino = (await conElFoco()).trim();
    const buena = respuestaDe(termino);
    await pulsar("Enter");
    await expect.poll(conElFoco).not.toContain(termino);
    for (let i = 0; i < 6 && !(await conElFoco()).includes(buena); i++) await pulsar("ArrowDown");
    await pulsar("Enter");
    await pagina.getByText(`${hechas + 1} de 5`).waitFor();
  }
  await esperarElFoco("Siguiente tanda");
  await pulsar("Enter");
  await pagina.getByText("Tanda 2 de 2 · 0 de 2").waitFor();
  await boton("Dejarlo aquí").press("Enter");
  await pagina.getByText("5 a la primera · 2 sin sacar").waitFor();
  await volver();
});

test("los pasos se ordenan tocándolos, y los dos cambiados se devuelven a su sitio", async () => {
  const pasosDe = async () => {
    const titulo = await pagina.getByRole("heading", { level: 3 }).first().innerText();
    return CURSO_PARA_JUGAR.preguntas.flatMap((una) =>
      una.enunciado === titulo && "opciones" in una ? una.opciones : [],
    );
  };
  await empezar("En orden", 1);
  for (const paso of await pasosDe()) await boton(paso).press("Enter");
  await esperarElFoco("Comprobar");
  await pulsar("Enter");
  await pagina.getByText("El orden es el correcto.").waitFor();
  await pulsar("Enter");
  await volver();

  await empezar("Caza el fallo", 1);
  const pasos = await pasosDe();
  const puestos = await pagina.locator("#contenido ol > li").allInnerTexts();
  const fuera = pasos.flatMap((paso, i) => (puestos.includes(`${i + 1}. ${paso}`) ? [] : [i]));
  expect(fuera).toHaveLength(2);
  for (const sitio of fuera) await pagina.locator("#contenido ol > li").nth(sitio).getByRole("button").press("Enter");
  await boton("Comprobar").press("Enter");
  await pagina.getByText("El orden es el correcto.").waitFor();
  await pulsar("Enter");
  await volver();
});

test("un juego cortado por el candado acaba donde estaba, con lo que no salió", async () => {
  await empezar("Parejas");
  await pagina.getByText("0 de 5").waitFor();
  await puente.app.ponerPin({ nuevo: "2468" });
  await orvela.bloquearYAbrir();
  await orvela.irA("Jugar");
  await expect
    .poll(async () => (await puente.jugar.historial(1))[0])
    .toMatchObject({ juego: "parejas", marcador: [{ bien: 0, mal: 5 }] });
});

test("los juegos de las materias se contestan con el teclado, y la corrección se lee antes de seguir", async () => {
  for (const materia of ["biologia", "estadistica"] as const) await puente.materias.interruptor(materia, true);
  await pagina.reload();
  await orvela.irA("Jugar");
  const probar = async (juego: string, contestar: () => Promise<void>) => {
    await boton(`Jugar: ${juego}`).press("Enter");
    await esperarElFoco("Empezar");
    await pulsar("Enter");
    await pagina.getByText(/^1 de \d+$/).waitFor();
    await contestar();
    await esperarElFoco("Siguiente");
    expect(await pagina.locator("[data-correccion]").innerText()).toMatch(/Bien|A medias|No es así/);
    await pulsar("Enter");
    await pagina.getByText(/^2 de \d+$/).waitFor();
    await expect.poll(() => pagina.locator("#contenido").evaluate(({ scrollTop }) => scrollTop)).toBe(0);
    await boton("Dejarlo aquí").press("Enter");
    await pagina.getByText(/^Has contestado 1: /).waitFor();
    await pulsar("Enter");
  };
  const escribirYMandar = async () => {
    await pagina.keyboard.insertText("1");
    await boton("Comprobar").press("Enter");
  };
  await probar("Cruces", async () => {
    await pagina.keyboard.insertText("1/2");
    await pulsar("Enter");
    const aviso = pagina.getByText("Escribe un número entero de plantas");
    await pagina.locator("[data-correccion]").or(aviso).first().waitFor();
    if ((await aviso.count()) === 0) return;
    await pagina.keyboard.press("ControlOrMeta+A"); // lo que no valía sigue escrito
    await escribirYMandar();
  });
  await orvela.medidas(900, 650); // las correcciones no caben, y la siguiente se empieza a leer por arriba
  await probar("Dos variables", escribirYMandar);
  await probar("Tablas de frecuencias", escribirYMandar);
  await probar("Cambios de variable", escribirYMandar);
  await probar("Gráficos y tipos de variable", async () => {
    await pulsar("Space");
    await boton("Comprobar").press("Enter");
  });
});

test("una tabla a medias sigue escrita después del candado", async () => {
  await boton("Jugar: Tablas de frecuencias").press("Enter");
  await esperarElFoco("Empezar");
  await pulsar("Enter");
  await pagina.keyboard.insertText("123");
  const casillaEscrita = () => pagina.locator("#contenido table input").first().inputValue();
  await orvela.bloquearYAbrir(); // el candado devuelve a donde se estaba
  await expect.poll(casillaEscrita).toBe("123");
  await boton("Comprobar").press("Enter");
  await esperarElFoco("Siguiente");
  await boton("Dejarlo aquí").press("Enter");
  await pagina.getByText(/^Has contestado 1: /).waitFor();
  await pulsar("Enter");
  await expect.poll(conElFoco).toBe("Jugar");
});

test("el simulacro sigue donde estaba después del candado", async () => {
  await boton("Hacer el simulacro: Simulacro de examen de Biología").press("Enter");
  await pagina.keyboard.insertText("90");
  await pulsar("Enter");
  await pagina.getByText("Te quedan 90 minutos de los 90 que te pusiste.").waitFor();
  const opcion = pagina.getByRole("radio", { name: /^Opción B/ });
  await opcion.press("Space");
  const ejercicio = await pagina.getByRole("heading", { name: /^Ejercicio 1 · opción B/ }).innerText();
  await orvela.bloquearYAbrir();
  await expect.poll(() => pagina.getByRole("heading", { name: ejercicio }).count()).toBe(1);
  await boton("Terminar el simulacro").press("Enter");
  await pagina.getByText("No te has puntuado ninguna: este simulacro no dice nada todavía.").waitFor();
  await esperarElFoco("Volver a los juegos");
  await pulsar("Enter");
  await esperarElFoco("Hacer el simulacro");
});
