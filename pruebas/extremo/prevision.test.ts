import { copyFileSync, mkdirSync } from "node:fs";
import { join } from "node:path";
import Database from "better-sqlite3";
import { afterAll, expect, test } from "vitest";
import { IaDePrueba } from "../servidorDeIa.ts";
import { grabacion } from "../voz/index.ts";
import { programa } from "./index.ts";
import { reparos } from "./reparos.ts";

const ia = new IaDePrueba();
await ia.abrir();
afterAll(ia.cerrar);
const orvela = await programa({ entorno: ia.entorno });
const { puente } = orvela;
const boton = (name: string | RegExp) => orvela.pagina.getByRole("button", { name });
const aviso = (texto: string | RegExp) => orvela.pagina.getByText(texto).first().waitFor();

const [SALUDO, LO_PREGUNTO] = ["Buenos días a todos.", "La mitosis la pregunto todos los años."];

async function ponerUnaClase(curso: number, asignatura: number): Promise<void> {
  const medios = join(orvela.datos, "medios");
  mkdirSync(medios, { recursive: true });
  copyFileSync(grabacion("wav"), join(medios, "clase.wav"));
  const segmentos = [SALUDO, LO_PREGUNTO].map((texto, i) => ({ desde_ms: i * 1000, texto }));
  const base = new Database(join(orvela.datos, "orvela.db"));
  base
    .prepare(
      `INSERT INTO fuentes (estudio_id, asignatura_id, tipo, origen, titulo, estado, texto_bruto, tiempos, ruta_fichero)
       VALUES (?, ?, 'audio', 'arrastrar', 'La clase', 'lista', ?, ?, ?)`,
    )
    .run(
      curso,
      asignatura,
      `${SALUDO}\n${LO_PREGUNTO}`,
      JSON.stringify({ origen: "whisper", segmentos }),
      join(medios, "clase.wav"),
    );
  base.close();
}

test("lo que va a caer se pide, se encuentra al volver y se oye, también con el curso cerrado", async () => {
  await puente.ia.ponerProveedor("ollama");
  const temario = [{ numero: "1", titulo: "La célula", nivel: 0 }] as const;
  const curso = await puente.estudios.crear({ nombre: "Segundo", asignaturas: [{ nombre: "Biología", temario }] });
  const biologia = (await puente.asignaturas.listar(curso))[0]!.id;
  const tema_id = (await puente.temas.listar(biologia))[0]!.id;
  await ponerUnaClase(curso, biologia);
  const citas = [LO_PREGUNTO, "y la meiosis también la pregunto"].map((texto) => ({ fuente_id: 1, texto }));
  const conceptos = [{ concepto: "La mitosis", probabilidad: "alta", porque: "Lo dijo en clase.", citas }];
  const respuesta = JSON.stringify({ temas: [{ tema_id, conceptos }] });

  const abrir = async () => {
    await boton(/^Estudios$/)
      .first()
      .click();
    await boton(/^Biología/)
      .first()
      .press("Enter");
    await orvela.pagina.getByRole("tab", { name: "Lo que va a caer" }).press("Enter");
  };
  const pedirla = async () => {
    await boton(/^Hacerla$/).press("Enter");
    await aviso(/^Sale de 1 fichero, unos/);
    await orvela.pagina.getByRole("group").getByRole("button", { name: "Hacerla" }).press("Enter");
  };
  await orvela.pagina.reload();
  await abrir();

  // Un corte de luz a mitad no deja nada a medias.
  ia.contesta(async () => {
    await orvela.matar();
    return respuesta;
  });
  await pedirla().catch(() => {}); // la ventana puede irse antes de soltar la tecla
  await expect.poll(() => orvela.proceso.signalCode).toBe("SIGKILL");
  await orvela.arrancar();
  await abrir();
  await aviso("Todavía no se ha hecho ninguna previsión de esta asignatura.");

  const contestar = Promise.withResolvers<string>();
  ia.contesta(() => contestar.promise);
  await pedirla();
  await aviso(/^Leyendo el material y buscando las pruebas/);
  await boton(/^Calendario$/)
    .first()
    .click();
  contestar.resolve(respuesta);
  await aviso("Lo que va a caer en «Biología»: ya se puede ver.");
  await boton(/^Abrir$/).press("Enter");
  await aviso(/Se tiró una cita que no estaba en su fichero\.$/);
  const oirla = async () => {
    await boton("Oír desde el 00:01").press("Enter");
    await aviso("Reproduciendo desde el minuto 00:01.");
  };
  await oirla();
  expect(await reparos(orvela.pagina)).toEqual([]);

  await puente.estudios.cerrar(curso, []);
  await orvela.pagina.reload();
  await boton(/^Estudios$/)
    .first()
    .click();
  await orvela.pagina.getByRole("tab", { name: /^Histórico/ }).press("Enter");
  await boton("Segundo").press("Enter");
  await boton(/^Biología/).press("Enter");
  await orvela.pagina.getByRole("tab", { name: "Lo que va a caer" }).press("Enter");
  await oirla();
  await expect.poll(() => boton(/Hacer otra|Abrir el fichero/).count()).toBe(0);
});
