import { chmodSync, mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { ficheroDeOposicion, oposicionDePrueba } from "../../pruebas/oposicionDePrueba.ts";
import { obtenerCarpetaDeDatos } from "../datos/index.ts";
import { guardarTarjetaConClave } from "../tarjetas/index.ts";

const orvela = nucleoDePrueba();
const enDatos = (...nombres: string[]) => join(obtenerCarpetaDeDatos(), ...nombres);

async function elegir(contenido: string | Uint8Array) {
  const ruta = enDatos("elegida.oposicion");
  writeFileSync(ruta, contenido);
  orvela.pagina.respuestas.ficheros = [ruta];
  return (await orvela.oposiciones.elegir())!;
}

test("una oposición se mira, se añade encendida y, si se quita, vuelve con todo al añadirla otra vez", async () => {
  const mirada = await elegir(ficheroDeOposicion());
  expect(mirada).toMatchObject({ aviso: null, yaInstalada: false, trae: { clave: "aux_sumas", preguntas: 6 } });
  const puesta = await orvela.oposiciones.instalar(mirada.id);
  expect(puesta.oposiciones).toMatchObject([{ clave: "aux_sumas", activa: true, idioma: "ca", aviso: null }]);
  await expect(orvela.oposiciones.instalar(mirada.id)).rejects.toThrow("Ese fichero ya no está a mano.");

  const cara = { anverso: "a", reverso: "b", origen: "a_mano" } as const;
  guardarTarjetaConClave({ ...cara, familia: "oposicion", clave: "aux_sumas:pregunta:T01-1" });
  const salen = async () => (await orvela.repaso.resumen()).oposiciones.saldran;
  expect(await salen()).toBe(1);
  await orvela.oposiciones.idioma("aux_sumas", "es");
  await orvela.oposiciones.interruptor("aux_sumas", false);
  expect(await salen()).toBe(0);

  expect((await orvela.oposiciones.quitar("aux_sumas")).oposiciones).toEqual([]);
  await expect(orvela.oposiciones.interruptor("aux_sumas", true)).rejects.toThrow("Esa oposición no está instalada.");
  const otraVez = await elegir(ficheroDeOposicion());
  expect((await orvela.oposiciones.instalar(otraVez.id)).oposiciones).toMatchObject([{ activa: true, idioma: "es" }]);
  expect(await salen()).toBe(1);
});

test("un fichero que ha cambiado no se añade, y uno dañado no estropea los demás", async () => {
  await orvela.oposiciones.instalar((await elegir(ficheroDeOposicion())).id);
  const mirada = await elegir(ficheroDeOposicion());
  expect(mirada.yaInstalada).toBe(true);
  const otra = { ...oposicionDePrueba(), glosario: [] };
  writeFileSync(enDatos("elegida.oposicion"), ficheroDeOposicion(otra));
  await expect(orvela.oposiciones.instalar(mirada.id)).rejects.toThrow("Ese fichero ha cambiado desde que lo miraste.");
  expect(await elegir("{}")).toMatchObject({ trae: null, aviso: expect.stringContaining("incompleto o dañado") });

  mkdirSync(enDatos("oposiciones", "carpeta.oposicion"));
  writeFileSync(enDatos("oposiciones", "otra.oposicion"), ficheroDeOposicion());
  writeFileSync(enDatos("oposiciones", "aux_sumas.oposicion.1.tmp"), "a medias");
  const { oposiciones } = await orvela.oposiciones.estado();
  expect(oposiciones.map(({ clave, trae }) => [clave, trae !== null])).toEqual([
    ["aux_sumas", true],
    ["otra", false],
  ]);
  expect(oposiciones[1]?.detalles).toEqual(["El fichero de otra trae otra oposición (aux_sumas)."]);
  expect(readdirSync(enDatos("oposiciones")).filter((nombre) => nombre.endsWith(".tmp"))).toEqual([]);
});

test("un paquete guardado con un programa viejo de Windows conserva sus tildes", async () => {
  const texto = ficheroDeOposicion().replaceAll("Quant fan", "¿Cuántas son");
  for (const bytes of [Buffer.from(texto, "latin1"), Buffer.from(`\uFEFF${texto}`, "utf16le")]) {
    await orvela.oposiciones.instalar((await elegir(bytes)).id);
    const { preguntas } = await orvela.oposiciones.examen({ clave: "aux_sumas", id: "SUM-2024-A" });
    expect(preguntas[0]?.enunciado.ca).toBe("¿Cuántas son 1 més 1?");
  }
});

test("un fichero protegido, como los de un lápiz de sólo lectura, se añade, y su copia no queda protegida", async () => {
  const { id } = await elegir(ficheroDeOposicion());
  chmodSync(enDatos("elegida.oposicion"), 0o444);
  await orvela.oposiciones.instalar(id);
  expect(statSync(enDatos("oposiciones", "aux_sumas.oposicion")).mode & 0o200).toBe(0o200);
  rmSync(enDatos("elegida.oposicion"));
});
