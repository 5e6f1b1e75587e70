import { execFileSync } from "node:child_process";
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { preguntaDePrueba } from "../../../pruebas/bancoDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { crearApunte, crearFuente } from "../../biblioteca/index.ts";
import { ejecutar, escribirAjuste } from "../../datos/index.ts";
import { lineaDeCsv } from "./hojas.ts";
import { NombresDelZip } from "./nombresDelZip.ts";

const orvela = nucleoDePrueba();
const zip = join(orvela.carpeta, "lo mío.zip");
const fuera = join(orvela.carpeta, "sacado");
const SECRETO = "Hoy he llorado en la biblioteca";

/** Lo guarda y lo abre con otro programa. */
async function llevarse(conDiario: boolean) {
  rmSync(fuera, { recursive: true, force: true });
  orvela.pagina.respuestas.guardarEn = zip;
  const resultado = (await orvela.datos.exportar(conDiario))!;
  mkdirSync(fuera);
  if (process.platform === "win32") {
    execFileSync(`${process.env["SystemRoot"]}\\System32\\tar.exe`, ["-xf", zip, "-C", fuera]);
  } else {
    execFileSync("unzip", ["-q", zip, "-d", fuera], { env: { ...process.env, LC_ALL: "C.UTF-8" } });
  }
  const entradas = readdirSync(fuera, { recursive: true, withFileTypes: true }).filter((entrada) => entrada.isFile());
  const ficheros = new Map(
    entradas.map(({ parentPath, name }) => {
      const ruta = join(parentPath, name);
      return [ruta.slice(fuera.length + 1).replaceAll("\\", "/"), readFileSync(ruta, "utf8")];
    }),
  );
  expect(resultado).toMatchObject({ ruta: zip, ficheros: ficheros.size, conDiario, olvidadas: [], perdidas: [] });
  return ficheros;
}

test("sale todo lo del estudiante en ficheros corrientes, y del Diario ni una palabra si no lo pide", async () => {
  const curso = await orvela.estudios.crear({ nombre: "Segundo", asignaturas: [{ nombre: "Física: ondas" }] });
  const [asignatura] = await orvela.asignaturas.listar(curso);
  const de = { asignatura_id: asignatura!.id, estudio_id: curso };
  const huella = "a".repeat(64);
  mkdirSync(join(orvela.carpeta, "medios"), { recursive: true });
  writeFileSync(join(orvela.carpeta, "medios", `${huella}.pdf`), "el PDF, tal cual");
  for (const hash_contenido of [huella, "b".repeat(64)]) {
    const fuente = crearFuente({
      tipo: "pdf",
      origen: "arrastrar",
      titulo: "Óptica",
      nombre_original: "Óptica.pdf",
      ruta_fichero: join(orvela.carpeta, "medios", `${huella}.pdf`),
      hash_contenido,
      ...de,
    });
    ejecutar("UPDATE fuentes SET texto_bruto = 'La luz' WHERE id = ?", fuente);
    const apunte = crearApunte({ fuente_id: fuente, tipo: "resumen", titulo: "Óptica", contenido_md: "**Luz**" });
    if (hash_contenido !== huella) ejecutar("UPDATE apuntes SET vigente = 0 WHERE id = ?", apunte);
  }
  preguntaDePrueba({ ...de, enunciado: "=1+1 ¿cuánto es?" });
  ejecutar("INSERT INTO diario (fecha, texto) VALUES ('2026-03-01', ?)", SECRETO);
  mkdirSync(join(orvela.carpeta, "medios", "diario"));
  // La segunda la puede traer la copia de otro: fuera de su carpeta no se va a por nada.
  for (const foto of ["dia-0123456789ab.jpg", "../ajena.jpg"]) {
    writeFileSync(join(orvela.carpeta, "medios", "diario", foto), SECRETO);
    ejecutar("INSERT INTO diario_fotos (fecha, fichero) VALUES ('2026-03-01', ?)", foto);
  }
  ejecutar("INSERT INTO conversaciones (id, titulo, del_diario) VALUES (1, ?, 1)", SECRETO);
  ejecutar("INSERT INTO mensajes (conversacion_id, rol, contenido) VALUES (1, 'usuario', ?)", SECRETO);
  ejecutar("INSERT INTO tareas (id, titulo, detalle) VALUES (7, 'Leer', ?)", `${"x".repeat(40_000)}fin`);
  ejecutar("INSERT INTO ajustes (clave, valor) VALUES ('ia.clave', 'sk-secreta')");
  escribirAjuste("perfil_foto", "foto-0123456789ab.png");
  mkdirSync(join(orvela.carpeta, "medios", "perfil"));
  writeFileSync(join(orvela.carpeta, "medios", "perfil", "foto-0123456789ab.png"), "yo");

  const sinDiario = await llevarse(false);
  const todo = [...sinDiario].flat().join("\n");
  expect(todo).not.toContain(SECRETO);
  expect(todo).not.toContain("sk-secreta");
  expect(Object.fromEntries(sinDiario)).toMatchObject({
    "Ficheros/Segundo/Física- ondas/Óptica.pdf": "el PDF, tal cual",
    "Ficheros/Segundo/Física- ondas/Óptica (2).pdf": "el PDF, tal cual",
    "Ficheros/Tu foto.png": "yo",
    "Textos del material/Segundo/Física- ondas/Óptica.txt": "\u{FEFF}La luz",
    "Apuntes/Segundo/Física- ondas/Óptica.md": "# Óptica\n\n**Luz**\n",
    "Apuntes/Segundo/Física- ondas/Versiones anteriores/Óptica.md": "# Óptica\n\n**Luz**\n",
    "Textos largos/Tareas/7 detalle.txt": expect.stringMatching(/xfin$/),
    "Hojas de cálculo/Preguntas.csv": expect.stringContaining(';" =1+1 ¿cuánto es?";'),
    "Hojas de cálculo/Asignaturas.csv": expect.stringMatching(/^\u{FEFF}id;curso;curso id;/u),
  });

  const conDiario = await llevarse(true);
  const suyos = [...conDiario].filter(([, texto]) => texto.includes(SECRETO)).map(([nombre]) => nombre);
  expect(suyos).toHaveLength(3);
  expect(suyos).toEqual(expect.arrayContaining(["diario/2026-03-01.txt", "diario/2026-03-01 foto.jpg"]));
  expect(suyos).toContainEqual(expect.stringMatching(/^diario\/\S+ conversación\.txt$/));
  expect(readdirSync(join(orvela.carpeta, "copias")).filter((nombre) => nombre.startsWith("."))).toEqual([]);
});

test("lo que no ha podido salir se dice, y echarse atrás no deja nada", async () => {
  ejecutar("CREATE TABLE nueva (id INTEGER PRIMARY KEY)");
  orvela.pagina.respuestas.guardarEn = zip;
  expect(await orvela.datos.exportar(false)).toMatchObject({ olvidadas: ["nueva"] });
  ejecutar("DROP TABLE nueva");
  rmSync(zip);
  orvela.pagina.respuestas.guardarEn = null;
  expect([await orvela.datos.exportar(false), existsSync(zip)]).toEqual([null, false]);
});

test.skipIf(!existsSync("/dev/full"))("en un disco lleno se dice que no caben", async () => {
  orvela.pagina.respuestas.guardarEn = "/dev/full";
  await expect(orvela.datos.exportar(false)).rejects.toThrow("No caben ahí todos tus datos.");
});

test("las celdas y los nombres valen en una hoja de cálculo y en Windows", () => {
  expect(lineaDeCsv([1.5, null, 'dice "hola"; y', "@SUMA(A1)", '["uno","dos"]', "[1 m]"])).toBe(
    '1,5;;"dice ""hola""; y";" @SUMA(A1)";"uno\ndos";[1 m]\r\n',
  );
  const nombres = new NombresDelZip();
  const sitios = [
    ["Tema 1.PDF", "x/Tema 1.PDF"],
    ["tema 1.pdf", "x/tema 1 (2).pdf"],
    ["CON.txt", "x/_CON.txt"],
    ["../../fuera.sh", "x/-..-fuera.sh"],
    ["¿Qué es?. ", "x/¿Qué es-"],
    ["", "x/Sin título"],
  ] as const;
  for (const [nombre, sitio] of sitios) expect(nombres.sitio(["x"], nombre)).toBe(sitio);
});

test("con un texto dañado en el disco, lo demás también se puede sacar", async () => {
  ejecutar("INSERT INTO tareas (id, titulo, detalle) VALUES (8, 'Leer', 'Lo que queda' || char(0))");
  orvela.pagina.respuestas.guardarEn = zip;
  expect(await orvela.datos.exportar(false)).toMatchObject({ perdidas: ["el final de algún texto"] });
  ejecutar("DELETE FROM tareas WHERE id = 8");
});
