import { join } from "node:path";
import sharp from "sharp";
import { beforeAll, expect, test } from "vitest";
import { hoy, sumarDias } from "../../comun/tiempo/fechas.ts";
import { programa } from "./index.ts";
import { reparos } from "./reparos.ts";

const orvela = await programa();
const { pagina } = orvela;
const boton = (name: string) => pagina.getByRole("button", { name, exact: true });
const portada = () => pagina.locator("section[data-forma]");
const foto = () => pagina.getByAltText("La foto de tu portada", { exact: true });
const cuadros = join(orvela.datos, "cuadros.png");
const ajustes = () => orvela.puente.ajustes.todos();

/** Cuadros blancos y negros: la foto más difícil para escribir encima. */
async function pintarCuadros(): Promise<void> {
  const [ancho, alto, lado] = [1600, 1200, 40];
  const pixeles = Buffer.from(
    Array.from({ length: ancho * alto }, (_, i) => {
      const [fila, columna] = [Math.floor(i / ancho / lado), Math.floor((i % ancho) / lado)];
      return (fila + columna) % 2 === 0 ? 255 : 0;
    }),
  );
  await sharp(pixeles, { raw: { width: ancho, height: alto, channels: 1 } }).toFile(cuadros);
}

const luz = (canal: number) => (canal <= 10 ? canal / 3294.6 : ((canal / 255 + 0.055) / 1.055) ** 2.4);

/** Lo que menos contrasta de lo que hay detrás de cada letra, mirando los píxeles que se ven. Todo ahí es gris. */
async function peorContraste(): Promise<number> {
  const escrito = `section[data-forma] :is(h2, h2 ~ p, [title="Elegir otro reloj"])`;
  const letra = luz(await portada().evaluate((este) => Number(/\d+/.exec(getComputedStyle(este).color))));
  const sitios = await pagina
    .locator(escrito)
    .evaluateAll((piezas) => piezas.map((pieza) => pieza.getBoundingClientRect().toJSON() as DOMRect));
  const captura = await pagina.screenshot({ style: `${escrito} { visibility: hidden }` });
  const contrastes = sitios.map(async ({ left, top, width, height }) => {
    const [x, y, ancho, alto] = [left, top, width, height].map(Math.floor) as [number, number, number, number];
    const detras = await sharp(captura).extract({ left: x, top: y, width: ancho, height: alto }).png().toBuffer();
    const { min, max } = (await sharp(detras).stats()).channels[0]!;
    return [min, max].map((canal) => {
      const fondo = luz(canal);
      return (Math.max(letra, fondo) + 0.05) / (Math.min(letra, fondo) + 0.05);
    });
  });
  return Math.min(...(await Promise.all(contrastes)).flat());
}

beforeAll(async () => {
  await pintarCuadros();
  await orvela.puente.estudios.crear({ nombre: "Grado", asignaturas: [{ nombre: "Biología" }] });
  // Un examen cerca y algo que hacer hoy: el saludo lleva también el mensaje del día.
  await orvela.puente.eventos.crear({
    titulo: "Parcial",
    inicio: sumarDias(hoy(), 4),
    todo_el_dia: true,
    tipo: "examen",
  });
  await orvela.puente.tareas.crear({ titulo: "Leer el tema 2", vence_en: hoy() });
  await orvela.puente.ajustes.escribirVarios({ animaciones: "ninguna", reloj_portada: "analogico" });
  await pagina.reload();
});

test("el nombre se pone en el propio saludo: Escape lo deja, Intro lo guarda y salir del campo no roba el foco", async () => {
  const campo = pagina.getByLabel("Tu nombre");
  await boton("Poner tu nombre").click();
  await campo.fill("Otra");
  await campo.press("Escape");
  await boton("Poner tu nombre").waitFor();
  await boton("Poner tu nombre").press("Enter");
  await campo.fill("  Lucía ");
  await campo.press("Enter");
  await pagina.getByRole("heading", { name: "Hola, Lucía" }).waitFor();
  await expect.poll(async () => (await ajustes()).perfil_nombre).toBe("Lucía");
  await pagina.getByTitle("Cambiar tu nombre").press("Enter");
  await campo.fill("María de las Mercedes Fernández-Villaverde y Gutiérrez de la Concha Salazar");
  await boton("Editar portada").focus();
  await expect.poll(async () => (await ajustes()).perfil_nombre).toContain("Mercedes");
  await expect.poll(() => boton("Editar portada").evaluate((este) => este === document.activeElement)).toBe(true);
});

test("encima de cualquier foto se lee todo el saludo, y el reloj, en las tres formas", async () => {
  await orvela.soltar(portada(), cuadros, cuadros);
  await pagina.getByText("Suelta una sola foto.").waitFor();
  expect(await foto().count()).toBe(0);
  await orvela.soltar(portada(), cuadros);
  await foto().waitFor();
  await orvela.medidas(700, 900); // el nombre ocupa varias líneas
  for (const forma of ["banda", "alta", "centrada"]) {
    await orvela.puente.ajustes.escribir("portada_estilo", forma);
    await pagina.reload();
    await pagina.getByText("El examen «Parcial»").waitFor();
    await expect.poll(peorContraste, { message: forma }).toBeGreaterThan(4.4); // la pantalla redondea los colores
  }
});

test("la foto se encuadra con el teclado; una nueva sale centrada y a la vista", async () => {
  await orvela.medidas(1440, 900);
  const encuadre = async () => {
    const { portada_foco_x, portada_foco_y, portada_zoom } = await ajustes();
    return [portada_foco_x, portada_foco_y, portada_zoom].map(Number);
  };
  const encuadrar = async (...teclas: string[]) => {
    await boton("Editar portada").press("Enter");
    await boton("Encuadrar").press("Enter");
    const superficie = pagina.getByRole("application");
    for (const tecla of teclas) await superficie.press(tecla);
    await superficie.waitFor({ state: "detached" });
    await expect.poll(() => boton("Editar portada").evaluate((este) => este === document.activeElement)).toBe(true);
  };
  await encuadrar("Shift+ArrowRight", "ArrowDown", "+", "Enter");
  await expect.poll(encuadre).toEqual([40, 48, 110]);
  await encuadrar("Shift+ArrowLeft", "Escape");
  expect(await encuadre()).toEqual([40, 48, 110]);
  await boton("Editar portada").press("Enter");
  await boton("Encuadrar").press("Enter");
  await orvela.soltar(pagina.getByRole("application"), cuadros);
  await pagina.getByText("Termina de encuadrar esta foto").waitFor();
  await boton("Cancelar").press("Enter");

  await boton("Editar portada").press("Enter");
  await boton("Ocultar la foto").press("Enter");
  await foto().waitFor({ state: "detached" });
  expect(await reparos(pagina)).toEqual([]);
  await orvela.elegir(cuadros);
  await boton("Cambiar la foto…").press("Enter");
  await foto().waitFor();
  await expect.poll(encuadre).toEqual([50, 50, 100]);
  await boton("Quitar la foto").press("Enter");
  await boton("Sí, quitarla").press("Enter");
  await boton("Elegir una foto…").waitFor();
  expect([await foto().count(), await orvela.puente.portada.imagen()]).toEqual([0, null]);
});
