import { writeFile } from "node:fs/promises";
import { join } from "node:path";
import { afterAll, expect, test } from "vitest";
import { IaDePrueba } from "../servidorDeIa.ts";
import { programa } from "./index.ts";

const ia = new IaDePrueba();
await ia.abrir();
afterAll(ia.cerrar);

const PARTES = 5;
const frase = (i: number) => `La célula número ${i} reparte su ADN entre sus hijas.`;
const capitulo = (i: number) => `# Capítulo ${i}\n${`${frase(i)}\n`.repeat(2000)}`;
const contesta = (respuesta: object) => ia.contesta(JSON.stringify(respuesta));
const parte = (i: number) => JSON.stringify({ titulo: "x", apuntes_md: `## La célula ${i}\n\n${frase(i)}` });
const escribirParte = (i: number) => ia.contesta(parte(i));

test("de un libro soltado salen apuntes y preguntas, y un corte a mitad no deja nada a medias", async () => {
  const orvela = await programa({ entorno: ia.entorno });
  const { puente } = orvela;
  await puente.ia.ponerProveedor("ollama");
  const curso = await puente.estudios.crear({ nombre: "Segundo", asignaturas: [{ nombre: "Biología" }] });
  const [biologia] = await puente.asignaturas.listar(curso);

  contesta({ asignatura_id: biologia!.id, confianza: 0.9, motivo: "Habla de células." });
  const ruta = join(orvela.datos, "La célula.md");
  await writeFile(ruta, Array.from({ length: PARTES }, (_, i) => capitulo(i + 1)).join("\n"));
  await orvela.soltar(orvela.pagina.locator("body"), ruta);
  const colocada = async () => (await puente.fuentes.listar(curso)).find(({ asignatura_id }) => asignatura_id !== null);
  await expect.poll(colocada).toMatchObject({ asignatura_id: biologia!.id });
  const { id: fuente } = (await colocada())!;
  expect(await puente.apuntes.estimar(fuente)).toMatchObject({ centimos: 0, partes: { length: PARTES } });

  // Dejar la pantalla a mitad no deja los apuntes a mitad.
  escribirParte(1);
  ia.contesta(async () => {
    await orvela.pagina.reload();
    return parte(2);
  });
  for (let i = 3; i <= PARTES; i += 1) escribirParte(i);
  await puente.apuntes.hacer(fuente).catch(() => {}); // a quien lo pidió ya no hay quien le conteste
  await expect.poll(() => puente.apuntes.deFuente(fuente)).toHaveLength(1);
  const apunte = (await puente.apuntes.obtener((await puente.apuntes.deFuente(fuente))[0]!.id))!;
  expect(apunte.contenido_md.match(/^# .+/gm)).toEqual(Array.from({ length: PARTES }, (_, i) => `# Capítulo ${i + 1}`));

  const preguntas = Array.from({ length: 30 }, (_, i) => ({
    enunciado: `¿Qué hace la célula ${i}?`,
    opciones: ["Reparte su ADN", "Lo pierde", "Lo copia mal", "Lo guarda"],
    correcta: i % 4,
    explicacion: "Reparte su ADN entre sus hijas.",
    cita_origen: frase((i % PARTES) + 1),
    nivel_bloom: ["recordar", "comprender", "aplicar"][i % 3],
  }));
  contesta({ preguntas });
  contesta({ veredictos: preguntas.map((_, indice) => ({ indice, veredicto: "aceptar", motivo: "Bien." })) });
  const lote = await puente.preguntas.fabricar({ apunteId: apunte.id, cuantas: 30 });
  expect(lote).toMatchObject({ aceptadas: 30, cuotaPasada: false });
  expect(await puente.preguntas.cuantas()).toBe(30);

  const antes = await puente.apuntes.deFuente(fuente);
  escribirParte(1);
  escribirParte(2);
  ia.contesta(async () => {
    await orvela.matar();
    return "tarde";
  });
  await puente.apuntes.hacer(fuente).catch(() => {}); // su ventana ya no está
  await expect.poll(() => orvela.proceso.signalCode).toBe("SIGKILL");
  await orvela.arrancar();
  expect(await puente.apuntes.deFuente(fuente)).toEqual(antes);
  ia.olvidar();
  escribirParte(1);
  ia.contesta("No puedo ayudar con eso.");
  expect(await puente.apuntes.hacer(fuente)).toMatchObject({ partesSinApuntes: { length: PARTES - 1 } });
});
