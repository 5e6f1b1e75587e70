import { createHash } from "node:crypto";
import { mkdtemp, readdir, readFile, rm, writeFile } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, test, vi } from "vitest";
import { hacerPdf } from "../documentos.ts";
import { programa } from "./index.ts";

const orvela = await programa();
const escritorio = await mkdtemp(join(tmpdir(), "orvela-escritorio-"));
afterAll(() => rm(escritorio, { recursive: true, force: true }));

const CUANTOS = 12;
const nombres = Array.from({ length: CUANTOS }, (_, i) => `material ${i + 1}`);
const LARGO = "material largo"; // se tarda en leer, para que el corte caiga a mitad en cualquier ordenador

test("un corte de luz al añadir o al leer no pierde, repite ni mezcla nada", async () => {
  const escribir = async (nombre: string, cuantas: number) => {
    const ruta = join(escritorio, `${nombre}.pdf`);
    const paginas = Array.from({ length: cuantas }, () => [
      { texto: `Esto es «${nombre}», y nada más que ${nombre}.` },
    ]);
    await writeFile(ruta, hacerPdf(paginas));
    return ruta;
  };
  const rutas = await Promise.all(nombres.map((nombre) => escribir(nombre, 40)));
  const largo = await escribir(LARGO, 3000);
  const curso = await orvela.puente.estudios.crear({ nombre: "Segundo", asignaturas: [] });
  const anadir = async (...elegidas: string[]) => {
    await orvela.elegir(...elegidas);
    return orvela.puente.fuentes.elegir(null);
  };
  const fuentes = () => orvela.puente.fuentes.listar(curso);
  const cuandoSeLean = (cuantas: number) =>
    vi.waitFor(
      async () => {
        const filas = await fuentes();
        expect(filas.map(({ estado }) => estado)).toEqual(Array(cuantas).fill("lista"));
        return filas;
      },
      { interval: 200, timeout: 120_000 },
    );

  // A mitad de la tanda: lo que ya estaba dentro no puede entrar dos veces al repetirla.
  void anadir(...rutas).catch(() => {});
  await vi.waitFor(async () => expect((await fuentes()).length).toBeGreaterThan(0), { interval: 1, timeout: 120_000 });
  await orvela.matar();
  await orvela.arrancar();
  const dentro = (await fuentes()).length;
  await cuandoSeLean(dentro); // un fichero al que le tocaran los dos cortes ya no se leería, y con razón
  expect(await anadir(...rutas)).toMatchObject({ aceptados: CUANTOS - dentro, repetidos: dentro, rechazados: [] });

  // A mitad de una lectura.
  await cuandoSeLean(CUANTOS);
  await anadir(largo);
  await expect.poll(() => orvela.puente.trabajos.carga(), { interval: 5 }).toMatchObject({ corriendo: 1 });
  await orvela.matar();
  await orvela.arrancar();
  const leidas = await cuandoSeLean(CUANTOS + 1);
  const titulos = await Promise.all(
    leidas.map(async ({ id, titulo }) => {
      const { texto_bruto } = (await orvela.puente.fuentes.obtener(id))!;
      expect(new Set(texto_bruto!.match(/«[^»]*»/g))).toEqual(new Set([`«${titulo}»`]));
      return titulo!;
    }),
  );
  expect(new Set(titulos)).toEqual(new Set([...nombres, LARGO]));

  const medios = join(orvela.datos, "medios");
  const guardados = await readdir(medios);
  const huellas = await Promise.all(
    guardados.map(async (nombre) =>
      createHash("sha256")
        .update(await readFile(join(medios, nombre)))
        .digest("hex"),
    ),
  );
  expect(guardados).toEqual(huellas.map((huella) => `${huella}.pdf`));
  expect(guardados).toHaveLength(CUANTOS + 1);
});
