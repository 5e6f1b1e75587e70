import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { beforeAll, expect, test } from "vitest";
import { googleDePrueba } from "../../../pruebas/googleDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { CLIENTE_DE_PRUEBA } from "../../../pruebas/servidorDeGoogle.ts";
import { avisosDeConexion } from "../avisosDeConexion.ts";
import { limpiarNombreDeCarpeta } from "./carpetasDeDrive.ts";
import { nombreDeMaterial } from "./subirMaterial.ts";

const orvela = nucleoDePrueba();
const google = googleDePrueba();

beforeAll(async () => {
  await orvela.google.cliente(CLIENTE_DE_PRUEBA.client_id, CLIENTE_DE_PRUEBA.client_secret);
  await orvela.google.conectar();
});

test("un material sube una vez a la carpeta de su asignatura, y de Drive vuelve a la biblioteca", async () => {
  await expect(orvela.google.importarDrive("", "")).rejects.toThrow("No hay ningún curso abierto");
  const curso = await orvela.estudios.crear({ nombre: "Grado 1/2", asignaturas: [{ nombre: "Lengua" }] });
  const [asignatura] = await orvela.asignaturas.listar(curso);
  const fichero = join(orvela.carpeta, "Tema 1.TXT");
  writeFileSync(fichero, "el verbo");
  await orvela.fuentes.soltar([orvela.pagina.testigoDe(fichero)], asignatura!.id);
  const { id } = (await orvela.fuentes.listar(curso))[0]!;

  const ruta = "Grado 1·2/Lengua";
  expect(await orvela.google.subirMaterial(id)).toEqual({ ruta, bytes: 8, yaEstaba: false });
  expect(await orvela.google.subirMaterial(id)).toEqual({ ruta, bytes: 8, yaEstaba: true });
  const [enDrive, ...otros] = await orvela.google.listarDrive();
  expect([enDrive, otros]).toMatchObject([{ nombre: "Tema 1.TXT", bytes: 8 }, []]);

  await orvela.fuentes.eliminar(id);
  const { fuenteId, leyendose } = await orvela.google.importarDrive(enDrive!.id, "Tema 1.TXT", 8);
  expect(leyendose).toBe(true);
  expect(await orvela.fuentes.obtener(fuenteId)).toMatchObject({ titulo: "Tema 1", origen: "drive", bytes: 8 });
});

test("si el estudiante ha tirado la carpeta de ORVELA, se hace otra con las suyas dentro", async () => {
  const carpetas = () => google.datos.driveItems.all().filter(({ mime_type: tipo }) => tipo.endsWith(".folder"));
  await orvela.google.copiar();
  const antes = carpetas().map(({ google_id: id }) => id);
  for (const { id } of carpetas()) google.datos.driveItems.delete(id);
  await orvela.google.copiar();
  const ahora = carpetas();
  expect(ahora.map(({ name }) => name).slice(0, 2)).toEqual(["ORVELA", "Copias"]);
  expect(ahora.filter(({ google_id: id }) => antes.includes(id))).toEqual([]);
});

test("lo que contesta Drive se cuenta con lo que se puede hacer, y sólo la falta de permiso deja un aviso", async () => {
  const casos = [
    [403, '{"reason":"storageQuotaExceeded"}', "Tu Google Drive está lleno", 0],
    [403, '{"reason":"userRateLimitExceeded"}', "que se le hagan menos peticiones", 0],
    [503, "", "Google Drive está ocupado", 0],
    [400, "", "Google Drive ha rechazado la petición", 0],
    [403, '{"reason":"insufficientPermissions"}', "Google no deja a ORVELA escribir en tu Drive", 1],
    [401, "", "Google ha retirado el permiso", 1],
  ] as const;
  for (const [estado, cuerpo, frase, avisos] of casos) {
    google.falla = ({ url }) => (url.pathname.startsWith("/drive/") ? [estado, cuerpo] : null);
    await expect(orvela.google.listarDrive()).rejects.toThrow(frase);
    expect(avisosDeConexion(), frase).toHaveLength(avisos);
  }
  google.falla = () => null;
  await orvela.google.listarDrive(); // al renovarse el permiso, el aviso se va
  expect(avisosDeConexion()).toEqual([]);
});

test("los nombres del estudiante valen como nombres en Drive", () => {
  const carpetas = [" a/b\\c\n d ", "...", "..oculta", null, "x".repeat(79) + "😀"];
  expect(carpetas.map((nombre) => limpiarNombreDeCarpeta(nombre, "Sin nombre"))).toEqual([
    "a·b·c d",
    "Sin nombre",
    "oculta",
    "Sin nombre",
    "x".repeat(79),
  ]);
  expect(nombreDeMaterial("Tema 1.PDF", null, "/medios/abc.pdf")).toBe("Tema 1.PDF");
  expect(nombreDeMaterial(null, "El verbo", "/medios/abc.PDF")).toBe("El verbo.pdf");
});
