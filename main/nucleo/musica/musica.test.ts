import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import sharp from "sharp";
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { reproductoresDePrueba } from "../../../pruebas/reproductores.ts";
import { SinPermiso } from "./adaptador.ts";
import { AyudanteDeMusica } from "./ayudante.ts";
import { bajarCaratula, rehacerCaratula } from "./caratulas.ts";
import { ControlDeMusica } from "./control.ts";
import { crearMusicaDelMac } from "./musicaDelMac.ts";

const orvela = nucleoDePrueba();
const reproductores = reproductoresDePrueba();
const encendidos = new Set<string>();
const avisar = vi.fn<() => void>();
const caratulaDeMusica = vi.fn<() => Promise<Uint8Array | null>>();
const bajar = vi.fn<typeof bajarCaratula>();
let alCambiarAlgo = () => {};
let control: ControlDeMusica;

beforeEach(() => {
  vi.clearAllMocks();
  encendidos.clear();
  encendidos.add("musica_conectada");
  control = new ControlDeMusica({
    sistema: crearMusicaDelMac({
      ayudante: new AyudanteDeMusica(reproductores.arrancar),
      suscribir: (escucha) => {
        alCambiarAlgo = escucha;
        return () => (alCambiarAlgo = () => {});
      },
      abrirEnlace: async () => {},
      exportarCaratula: caratulaDeMusica,
    }),
    estaEncendido: (ajuste) => encendidos.has(ajuste),
    bajarCaratula: bajar,
    rehacerCaratula: async (bytes) => bytes,
    avisar,
  });
});
afterEach(() => {
  control.apagar();
  reproductores.recibidas();
});
afterAll(() => reproductores.recoger());

test("donde no hay reproductores que manejar, todo se queda callado", async () => {
  expect(await orvela.musica.estado()).toEqual({ estado: "no_disponible" });
  expect(await orvela.musica.listas()).toEqual([]);
  expect(await orvela.musica.caratula()).toBeNull();
  await orvela.musica.abrirPermisos();
  await orvela.app.sonando(true);
  await expect(orvela.musica.orden("pausar")).rejects.toThrow("En este ordenador ORVELA no puede manejar la música.");
  await expect(orvela.musica.orden("apagar" as never)).rejects.toThrow("Esa orden no existe.");
  await expect(orvela.musica.ponerLista("a\nb")).rejects.toThrow("Ese nombre de lista no vale.");
});

describe("lo que suena", () => {
  test("es lo que se oye; si todo está en pausa, lo de Música", async () => {
    const spotify = { estado: "playing", titulo: "Café\u0007 Quijano", duracion: 215_000, posicion: 400 } as const;
    reproductores.poner({ musica: { estado: "paused", titulo: "\u0001", duracion: 0, posicion: 12.5 }, spotify });
    expect(await control.estado()).toMatchObject({
      app: "spotify",
      sonando: true,
      titulo: "Café Quijano",
      duracion: 215,
      posicion: 215,
      conCaratula: false,
    });
    reproductores.poner({
      musica: { estado: "paused", titulo: "\u0001", duracion: 0, posicion: 12.5 },
      spotify: { ...spotify, estado: "paused" },
    });
    expect(await control.estado()).toMatchObject({
      app: "musica",
      sonando: false,
      titulo: "Sin título",
      duracion: null,
      posicion: 12.5,
      conCaratula: true,
    });
    reproductores.poner({ musica: { estado: "stopped" } });
    expect(await control.estado()).toEqual({ estado: "callada" });
    encendidos.clear();
    expect(await control.estado()).toEqual({ estado: "apagada" });
  });

  test("un reproductor que no da permiso no tapa al otro, y no se le vuelve a preguntar", async () => {
    reproductores.poner({
      musica: { estado: "playing", negado: -1743 },
      spotify: { estado: "playing", titulo: "Uno" },
    });
    expect(await control.estado()).toEqual({ estado: "sin_permiso", app: "musica" });
    expect(await control.estado()).toMatchObject({ app: "spotify", titulo: "Uno" });
    reproductores.poner({ musica: { estado: "playing", titulo: "Dos" } });
    expect(await control.estado()).toEqual({ estado: "sin_permiso", app: "musica" });
    expect(await control.reintentar()).toMatchObject({ app: "musica", titulo: "Dos" });
  });
});

test("las órdenes y las listas llegan al reproductor, o se dice por qué no", async () => {
  reproductores.poner({});
  await expect(control.orden("alternar")).rejects.toThrow("Ahora mismo no suena nada en Música ni en Spotify.");
  reproductores.poner({ musica: { estado: "playing", titulo: "Uno", listas: ["Estudiar", "Estudiar", "Año 2"] } });
  await control.orden("siguiente");
  expect(await control.listas()).toEqual(["Estudiar", "Año 2"]);
  await control.ponerLista("Año 2");
  await expect(control.ponerLista("Borrada")).rejects.toThrow("Esa lista ya no está en Música.");
  expect(reproductores.recibidas()).toEqual(["musica siguiente", "musica lista Año 2"]);
  reproductores.poner({ musica: { estado: "playing", negado: -1743 } });
  await expect(control.orden("pausar")).rejects.toThrow("El Mac no deja a ORVELA manejar Música.");
  encendidos.clear();
  await expect(control.orden("pausar")).rejects.toThrow("Primero conecta ORVELA con Música o Spotify.");
  expect(await control.listas()).toEqual([]);
});

test("una clase pausa la música una vez, y no la vuelve a poner", async () => {
  const cancion = { estado: "playing", titulo: "Uno" } as const;
  reproductores.poner({ spotify: cancion });
  expect(await Promise.all([control.claseSuena(true), control.claseSuena(true)])).toEqual([true, false]);
  reproductores.poner({ spotify: { ...cancion, estado: "paused" } });
  expect(await control.estado()).toMatchObject({ sonando: false, pausadaPorLaClase: true });
  await control.claseSuena(true);
  await control.claseSuena(false);
  expect(await control.estado()).toMatchObject({ pausadaPorLaClase: true });
  expect(reproductores.recibidas()).toEqual(["spotify pausar"]);
  expect(await control.claseSuena(true)).toBe(false); // ya estaba en pausa: no hay nada que pausar
  expect(await control.orden("reproducir")).toMatchObject({ pausadaPorLaClase: false });
});

test("los avisos seguidos de un reproductor llegan como uno", async () => {
  control.arrancar();
  for (let i = 0; i < 3; i += 1) alCambiarAlgo();
  await expect.poll(() => avisar).toHaveBeenCalled();
  expect(avisar).toHaveBeenCalledTimes(1);
});

test("un ayudante que se cae una y otra vez descansa cinco minutos", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const arrancar = vi.fn<typeof reproductores.arrancar>(() => {
    const hijo = reproductores.arrancar();
    hijo.kill();
    return hijo;
  });
  const ayudante = new AyudanteDeMusica(arrancar);
  const pedir = () => ayudante.pedir({ orden: "listas" });
  for (let i = 0; i < 3; i += 1) await expect(pedir()).rejects.toThrow("El ayudante de la música se ha cerrado.");
  await expect(pedir()).rejects.toThrow("El ayudante de la música se ha caído varias veces.");
  expect(arrancar).toHaveBeenCalledTimes(3);
  vi.setSystemTime(Date.now() + 300_000);
  await expect(pedir()).rejects.toThrow("se ha cerrado");
  vi.useRealTimers();
});

describe("la carátula", () => {
  const DIRECCION = `https://i.scdn.co/image/${"ab12".repeat(10)}`;

  test("se trae una vez por pista, y la de la red sólo con permiso del estudiante", async () => {
    const bytes = Uint8Array.of(1, 2, 3);
    caratulaDeMusica.mockRejectedValueOnce(new SinPermiso("musica")).mockResolvedValue(bytes);
    reproductores.poner({ musica: { estado: "playing", titulo: "Uno" } });
    await control.estado();
    expect([await control.caratula(), await control.caratula()]).toEqual([null, null]);
    expect(caratulaDeMusica).toHaveBeenCalledTimes(1);

    bajar.mockResolvedValue(bytes);
    reproductores.poner({ spotify: { estado: "playing", titulo: "Dos", caratula: DIRECCION } });
    await control.estado();
    expect(await control.caratula()).toBeNull();
    encendidos.add("musica_caratula_red");
    expect(await control.caratula()).toEqual(bytes);
    expect(bajar.mock.calls).toEqual([[DIRECCION]]);
  });

  test("sólo se pide a su servidor, y sólo vale una imagen pequeña", async () => {
    const pedir = vi.fn<typeof fetch>();
    for (const mala of [DIRECCION.toUpperCase(), `${DIRECCION}?a=1`, DIRECCION.replace("https", "http")]) {
      expect(await bajarCaratula(mala, pedir)).toBeNull();
    }
    expect(pedir).not.toHaveBeenCalled();

    const imagen = await sharp({ create: { width: 640, height: 320, channels: 3, background: "teal" } })
      .png()
      .toBuffer();
    const mucho = Buffer.alloc(3 * 1024 * 1024);
    const servidor = createServer((peticion, respuesta) => {
      const tipo = peticion.url === "/gif" ? "image/gif" : "image/png";
      if (peticion.url === "/otra") return respuesta.writeHead(302, { location: "/bien" }).end();
      if (peticion.url === "/declara") {
        return respuesta.writeHead(200, { "content-type": tipo, "content-length": mucho.length }).end(mucho);
      }
      respuesta.writeHead(200, { "content-type": tipo });
      if (peticion.url === "/mucho") respuesta.write(mucho);
      respuesta.end(imagen);
    }).listen(0, "127.0.0.1");
    await once(servidor, "listening");
    const { port } = servidor.address() as AddressInfo;
    const traer = (ruta: string) =>
      bajarCaratula(DIRECCION, (_direccion, opciones) => fetch(`http://127.0.0.1:${port}${ruta}`, opciones));
    expect(await Promise.all(["/gif", "/otra", "/declara", "/mucho"].map(traer))).toEqual([null, null, null, null]);

    const caratula = await rehacerCaratula((await traer("/bien"))!);
    expect(await sharp(caratula).metadata()).toMatchObject({ format: "jpeg", width: 300, height: 150 });
    servidor.close();
  });
});
