import { createHash } from "node:crypto";
import { once } from "node:events";
import { chmodSync, existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { createServer, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import type { EstadoDeActualizacion } from "../../../bridge/contrato/actualizaciones.ts";
import { guionDePrueba } from "../../../pruebas/programaDePrueba.ts";
import { Actualizador, type PiezasDelActualizador } from "./actualizador.ts";
import { Instalador } from "./instalador.ts";
import { type Pedir, traerElParte } from "./servidor.ts";

const PARTE = "https://orvela.example/descargas/orvela/version.json";
const MEGA = 1024 * 1024;
const carpeta = mkdtempSync(join(tmpdir(), "orvela-versiones-"));
const instalado = join(carpeta, "instalado");
const programa = guionDePrueba(`fs.writeFileSync(${JSON.stringify(instalado)}, process.argv[2])`);
const huella = createHash("sha512").update(programa).digest("hex");

let contestar: (ruta: string, respuesta: ServerResponse) => void;
const servidor = createServer((peticion, respuesta) => contestar(peticion.url!, respuesta));
const ajustes = new Map<string, string>();
const estados: EstadoDeActualizacion[] = [];
let instalador: Instalador;

beforeAll(() => once(servidor.listen(0, "127.0.0.1"), "listening"));
afterAll(() => {
  servidor.close();
  rmSync(carpeta, { recursive: true });
});
beforeEach(() => {
  ajustes.clear();
  estados.length = 0;
  instalador = new Instalador(PARTE, join(carpeta, "bajada"), pedir);
});

/** El servidor del fabricante, llevado a este ordenador. */
const pedir: Pedir = (direccion, opciones) => {
  const { port } = servidor.address() as AddressInfo;
  return fetch(`http://127.0.0.1:${port}${direccion.pathname}`, opciones);
};

const crear = (piezas: Partial<PiezasDelActualizador> = {}) =>
  new Actualizador({
    version: "1.0.6",
    empaquetada: true,
    seInstalaSola: true,
    traerElParte: () => traerElParte(PARTE, pedir),
    instalador,
    ajustes: { leer: (clave) => ajustes.get(clave) ?? null, escribir: (clave, valor) => ajustes.set(clave, valor) },
    emitir: (estado) => estados.push(estado),
    cerrarORVELA: () => {},
    ...piezas,
  });

const publicar = (parte: unknown, paquete = programa) => {
  contestar = (ruta, respuesta) => respuesta.end(ruta.endsWith(".json") ? JSON.stringify(parte) : paquete);
};
const nueva = (descargas: object = {}, version = "1.0.7") => ({
  programa: "ORVELA",
  version,
  notas: "Más.",
  descargas,
});
const windows = { version: "1.0.7", tamano: 50 * MEGA, fichero: "orvela-1.0.7.exe", sha512: huella };

test("lo que contesta el servidor queda en su estado y su frase", async () => {
  const ultima = "Ya tienes la última versión (1.0.6).";
  const hayNueva = "Hay una versión nueva: la 1.0.7. Tú tienes la 1.0.6.";
  const noSeEntiende = "El parte de versiones del servidor no se entiende.";
  const sinPaquete = "Todavía no hay descarga para el Mac de esta versión. Se publica en unos días.";
  const enMac = { seInstalaSola: false, instalador: null };
  const casos: readonly (readonly [object, unknown, object, string])[] = [
    [enMac, nueva({ mac: { version: "1.0.7", tamano: "1468006" } }), { modo: "hay-nueva", megasTotal: 1 }, hayNueva],
    [enMac, nueva({ mac: { version: "1.0.6" } }), { modo: "sin-paquete", versionNueva: "1.0.7" }, sinPaquete],
    [enMac, nueva({}, "1.0.6"), { modo: "al-dia", versionNueva: "" }, ultima],
    [enMac, { ...nueva(), programa: "otro" }, { modo: "error", error: noSeEntiende }, noSeEntiende],
    [enMac, ["1.0.7"], { modo: "error" }, noSeEntiende],
    [{}, nueva({ windows }), { modo: "hay-nueva", versionNueva: "1.0.7", notas: "Más.", megasTotal: 50 }, hayNueva],
    [{}, nueva({ windows: { ...windows, version: "1.0.5" } }), { modo: "al-dia" }, ultima],
    [{}, nueva(), { modo: "al-dia" }, ultima],
  ];
  for (const [piezas, parte, estado, frase] of casos) {
    publicar(parte);
    const actualizador = crear(piezas);
    expect(await actualizador.comprobar()).toBe(frase);
    expect(actualizador.estado).toMatchObject(estado);
  }
});

test("un servidor que falla se explica, y en silencio no cambia nada", async () => {
  const casos: readonly (readonly [Pedir | number, string])[] = [
    [404, "En el servidor no hay ninguna versión publicada todavía."],
    [503, "El servidor de las descargas no contesta bien ahora mismo. Prueba más tarde."],
    [
      () => fetch("http://127.0.0.1:1"),
      "No he podido conectar para comprobarlo. Mira la conexión y vuelve a intentarlo.",
    ],
  ];
  for (const [como, frase] of casos) {
    contestar = (_ruta, respuesta) => respuesta.writeHead(Number(como)).end();
    const actualizador = crear({ traerElParte: () => traerElParte(PARTE, typeof como === "number" ? pedir : como) });
    expect(await actualizador.alArrancar()).toBe(frase);
    expect(actualizador.estado).toMatchObject({ modo: "al-dia", error: "", comprobadoEn: "" });
    expect(await actualizador.comprobar()).toBe(frase);
    expect(actualizador.estado).toMatchObject({ modo: "error", error: frase, comprobadoEn: "" });
  }
});

test("sólo se habla cifrado y con el servidor de siempre", async () => {
  const otraDireccion = "El servidor manda a otra dirección que no es la de ORVELA. NO se ha instalado nada.";
  publicar(nueva({ windows }));
  for (const parte of [PARTE.replace("https", "http"), "ftp://orvela.example/version.json"]) {
    expect(await crear({ traerElParte: () => traerElParte(parte, pedir) }).comprobar()).toBe(otraDireccion);
  }
  for (const adonde of ["http://orvela.example/v.json", "https://otra.example/v.json"]) {
    contestar = (_ruta, respuesta) => respuesta.writeHead(302, { location: adonde }).end();
    expect(await crear().comprobar()).toBe(otraDireccion);
  }
  contestar = (ruta, respuesta) =>
    ruta === "/v.json"
      ? respuesta.end(JSON.stringify(nueva({ windows })))
      : respuesta.writeHead(302, { location: "/v.json" }).end();
  expect(await crear().comprobar()).toContain("Hay una versión nueva");

  publicar(nueva({ windows: { ...windows, fichero: "https://otra.example/orvela.exe" } }));
  const actualizador = crear();
  await actualizador.comprobar();
  expect(await actualizador.descargar()).toBe(otraDireccion);
});

test("lo descargado se comprueba antes de darlo por bueno y otra vez antes de instalarlo", async () => {
  const noCuadra = "El fichero descargado no cuadra con su huella: NO se ha instalado nada. Vuelve a intentarlo.";
  const cerrarORVELA = vi.fn<() => void>();
  const actualizador = crear({ cerrarORVELA });
  expect(await actualizador.descargar()).toBe("Primero busca si hay una versión nueva.");
  expect(actualizador.instalar()).toBe("Todavía no hay ninguna versión descargada.");

  publicar(nueva({ windows }), `${programa}rm -rf /`);
  await actualizador.comprobar();
  expect(await actualizador.descargar()).toBe(noCuadra);
  expect(actualizador.estado).toMatchObject({ modo: "error", error: noCuadra });
  expect(readdirSync(join(carpeta, "bajada"))).toEqual([]);
  await instalador.instalarAlSalir();

  contestar = (_ruta, respuesta) => {
    respuesta.writeHead(200, { "content-length": programa.length }).write(programa.slice(0, 5));
    setTimeout(() => respuesta.destroy(), 50);
  };
  expect(await actualizador.descargar()).toBe("La descarga se ha cortado. Mira la conexión y vuelve a intentarlo.");

  publicar(nueva({ windows }));
  expect(await actualizador.descargar()).toBe("Descargada. Se instalará al reiniciar.");
  expect(estados.map(({ modo }) => modo)).toContain("descargando");
  expect(actualizador.estado).toMatchObject({ modo: "lista", porcentaje: 100, error: "" });
  expect(actualizador.instalar()).toBe("Cerrando para instalar. ORVELA se abrirá sola cuando termine.");
  await expect.poll(() => cerrarORVELA).toHaveBeenCalled();

  const [fichero] = readdirSync(join(carpeta, "bajada")).map((nombre) => join(carpeta, "bajada", nombre));
  writeFileSync(fichero!, `${programa}#`);
  await expect(instalador.instalarAlSalir()).rejects.toThrow("sha512");
  expect(existsSync(instalado)).toBe(false);
  writeFileSync(fichero!, programa);
  chmodSync(fichero!, 0o755);
  await instalador.instalarAlSalir();
  await expect.poll(() => readFileSync(instalado, "utf8")).toBe("--reabrir");
  await new Instalador(PARTE, join(carpeta, "bajada")).recoger(); // la siguiente vez que se abre
  expect(existsSync(fichero!)).toBe(false);
});

test("buscar mientras se descarga no deja empezar otra descarga encima", async () => {
  let paquete: ServerResponse | undefined;
  contestar = (ruta, respuesta) => {
    if (ruta.endsWith(".json")) respuesta.end(JSON.stringify(nueva({ windows })));
    else (paquete = respuesta).write(programa.slice(0, 9));
  };
  const actualizador = crear();
  await actualizador.comprobar();
  const descarga = actualizador.descargar();
  await expect.poll(() => paquete).toBeDefined();
  await actualizador.comprobar();
  paquete!.write(programa.slice(9, 12));
  await expect.poll(() => actualizador.estado.modo).toBe("descargando");
  expect(await actualizador.descargar()).toBe("Primero busca si hay una versión nueva.");
  paquete!.end(programa.slice(12));
  expect(await descarga).toBe("Descargada. Se instalará al reiniciar.");
});

test("al arrancar comprueba sola una vez al día, y sólo si puede y le dejan", async () => {
  publicar(nueva({}, "1.0.6"));
  const comprobada = "app.actualizacion_comprobada_en";
  const hace = (horas: number) => new Date(Date.now() - horas * 3_600_000).toISOString();
  for (const [cuando, comprueba] of [
    ["", true],
    [hace(25), true],
    [hace(-1), true],
    [hace(23), false],
  ] as const) {
    ajustes.set(comprobada, cuando);
    expect((await crear().alArrancar()) !== "").toBe(comprueba);
    expect(ajustes.get(comprobada) !== cuando).toBe(comprueba);
  }
  ajustes.set(comprobada, hace(25));
  const actualizador = crear();
  expect(actualizador.ponerCompruebaSola(false)).toMatchObject({ compruebaSola: false, modo: "al-dia" });
  expect(await actualizador.alArrancar()).toContain("Tienes apagado el comprobar sola.");
  expect(actualizador.ponerCompruebaSola(true)).toMatchObject({ compruebaSola: true, modo: "al-dia" });

  const sinServidor = crear({ traerElParte: null, instalador: null });
  expect(await sinServidor.alArrancar()).toContain("no lleva configurado de dónde bajar");
  expect(sinServidor.estado.modo).toBe("sin-configurar");
  const desdeElCodigo = crear({ empaquetada: false });
  expect([await desdeElCodigo.alArrancar(), await desdeElCodigo.descargar()]).toEqual([
    expect.stringContaining("código fuente"),
    expect.stringContaining("código fuente"),
  ]);
  expect(crear({ seInstalaSola: false }).instalar()).toContain("En el Mac la instalación automática no funciona");
});
