import { spawn } from "node:child_process";
import { appendFileSync, mkdtempSync, readFileSync, readSync, rmSync, writeFileSync, writeSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { runInNewContext } from "node:vm";
import { GUION_DEL_AYUDANTE } from "../main/nucleo/musica/guiones.ts";

/** Lo que suena en un reproductor de mentira; `negado` es el número de error con el que contesta a todo. */
interface Reproductor {
  readonly estado: "playing" | "paused" | "stopped";
  readonly titulo?: string;
  readonly artista?: string;
  readonly duracion?: number;
  readonly posicion?: number;
  readonly caratula?: string;
  readonly listas?: readonly string[];
  readonly negado?: number;
}
type Reproductores = { readonly musica?: Reproductor; readonly spotify?: Reproductor };

/**
 * Los reproductores del Mac, de mentira: el guion de verdad corre en un proceso aparte y habla con ellos por el mismo
 * protocolo. Los que no están en `poner` es que no están abiertos.
 */
export function reproductoresDePrueba() {
  const carpeta = mkdtempSync(join(tmpdir(), "orvela-musica-"));
  const [estado, ordenes] = [join(carpeta, "estado.json"), join(carpeta, "ordenes.txt")];
  const poner = (reproductores: Reproductores) => writeFileSync(estado, JSON.stringify(reproductores));
  poner({});
  writeFileSync(ordenes, "");
  return {
    poner,
    /** Las órdenes que han recibido desde la última vez que se preguntó. */
    recibidas(): string[] {
      const lineas = readFileSync(ordenes, "utf8").split("\n").slice(0, -1);
      writeFileSync(ordenes, "");
      return lineas;
    },
    arrancar: () => spawn(process.execPath, [import.meta.filename, estado, ordenes]),
    recoger: () => rmSync(carpeta, { recursive: true, force: true }),
  };
}

if (process.argv[1] === import.meta.filename) ejecutarGuion(process.argv[2]!, process.argv[3]!);

/** Pone alrededor del guion lo que en el Mac pone «osascript». */
function ejecutarGuion(estado: string, ordenes: string): void {
  const apps: Record<string, keyof Reproductores> = { "com.apple.Music": "musica", "com.spotify.client": "spotify" };
  const mirar = (programa: string) => (JSON.parse(readFileSync(estado, "utf8")) as Reproductores)[apps[programa]!];

  function Application(programa: string) {
    const leer = () => {
      const reproductor = mirar(programa)!;
      if (reproductor.negado) throw Object.assign(new Error("no se deja"), { errorNumber: reproductor.negado });
      return reproductor;
    };
    const mandar = (que: string) => () => {
      leer();
      appendFileSync(ordenes, `${apps[programa]} ${que}\n`);
    };
    return {
      playerState: () => leer().estado,
      playerPosition: () => leer().posicion,
      playpause: mandar("alternar"),
      play: mandar("reproducir"),
      pause: mandar("pausar"),
      nextTrack: mandar("siguiente"),
      previousTrack: mandar("anterior"),
      currentTrack: {
        name: () => leer().titulo,
        artist: () => leer().artista,
        album: () => "",
        duration: () => leer().duracion,
        artworkUrl: () => leer().caratula,
      },
      sources: [
        {
          userPlaylists: {
            name: () => leer().listas ?? [],
            byName: (nombre: string) => ({
              play() {
                if (!leer().listas?.includes(nombre)) throw Object.assign(new Error("no"), { errorNumber: -1728 });
                mandar(`lista ${nombre}`)();
              },
            }),
          },
        },
      ],
    };
  }

  const entrada = Buffer.alloc(65_536);
  const $ = Object.assign((texto: string) => ({ dataUsingEncoding: () => Buffer.from(texto) }), {
    NSString: { alloc: { initWithDataEncoding: (datos: Buffer) => datos } },
    NSDate: { dateWithTimeIntervalSinceNow: () => null },
    NSRunLoop: { currentRunLoop: { runUntilDate: () => {} } },
    NSRunningApplication: {
      runningApplicationsWithBundleIdentifier: (programa: string) => ({ count: mirar(programa) ? 1 : 0 }),
    },
    NSFileHandle: {
      fileHandleWithStandardInput: {
        get availableData() {
          return entrada.subarray(0, readSync(0, entrada));
        },
      },
      fileHandleWithStandardOutput: { writeData: (datos: Buffer) => writeSync(1, datos) },
    },
  });
  const ObjC = { import: () => {}, unwrap: String };
  runInNewContext(GUION_DEL_AYUDANTE, { Application, ObjC, $ });
}
