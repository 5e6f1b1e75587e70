/**
 * Guiones que en el Mac ejecuta «osascript». Los de JavaScript viajan como el texto de su función, así que no pueden
 * usar nada de fuera de ella salvo lo que pone ese programa.
 */

interface Reproductor {
  playerState(): string;
  playerPosition(): number;
  playpause(): void;
  play(): void;
  pause(): void;
  nextTrack(): void;
  previousTrack(): void;
  readonly currentTrack: Readonly<Record<"name" | "artist" | "album" | "artworkUrl", () => string>> & {
    duration(): number;
  };
  readonly sources: readonly {
    readonly userPlaylists: { name(): string[]; byName(nombre: string): { play(): void } };
  }[];
}

type Datos = object;
interface Aviso {
  readonly name: object;
}
interface CentroDeAvisos {
  addObserverSelectorNameObject(observador: object, metodo: string, nombre: string, objeto: null): void;
}

declare const Application: (programa: string) => Reproductor;
declare const ObjC: {
  import(marco: string): void;
  unwrap(objeto: object): unknown;
  registerSubclass(clase: object): void;
};
declare const $: {
  (texto: string): { dataUsingEncoding(codificacion: number): Datos };
  readonly NSUTF8StringEncoding: number;
  readonly NSString: { readonly alloc: { initWithDataEncoding(datos: Datos, codificacion: number): object } };
  readonly NSRunningApplication: {
    runningApplicationsWithBundleIdentifier(programa: string): { readonly count: number };
  };
  readonly NSFileHandle: {
    readonly fileHandleWithStandardInput: { readonly availableData: Datos };
    readonly fileHandleWithStandardOutput: { writeData(datos: Datos): void };
  };
  readonly NSDistributedNotificationCenter: { readonly defaultCenter: CentroDeAvisos };
  readonly NSRunLoop: { readonly currentRunLoop: { runUntilDate(hasta: object): void } };
  readonly NSDate: { dateWithTimeIntervalSinceNow(segundos: number): object };
  readonly OyenteDeOrvela: { readonly alloc: { readonly init: object } };
  getppid(): number;
};

interface Peticion {
  readonly id: number;
  readonly orden: string;
  readonly saltar?: readonly string[];
  readonly app?: string;
  readonly que?: string;
  readonly nombre?: unknown;
}

function ayudante(): void {
  const SIN_PERMISO = -1743;
  const NO_ESTA = -1728;
  const PROGRAMAS: Record<string, string> = { musica: "com.apple.Music", spotify: "com.spotify.client" };
  type Fallo = Error & { errorNumber?: number; app?: string };

  ObjC.import("Foundation");
  ObjC.import("AppKit");

  const estaAbierta = (app: string) =>
    Number($.NSRunningApplication.runningApplicationsWithBundleIdentifier(PROGRAMAS[app]!).count) > 0;

  /** Lo que no se puede leer queda en `siFalla`; que falte permiso es lo único que se cuenta. */
  function leerDe<T>(app: string, leer: () => T, siFalla: T): T {
    try {
      return leer();
    } catch (fallo) {
      negarSiFaltaPermiso(app, fallo as Fallo);
      return siFalla;
    }
  }

  function negarSiFaltaPermiso(app: string, fallo: Fallo): void {
    if (fallo.errorNumber !== SIN_PERMISO) return;
    throw Object.assign(new Error("sin permiso"), { errorNumber: SIN_PERMISO, app });
  }

  function mandarA<T>(app: string, mandar: () => T): T {
    try {
      return mandar();
    } catch (fallo) {
      negarSiFaltaPermiso(app, fallo as Fallo);
      throw fallo;
    }
  }

  function loQueSuenaEn(app: string) {
    if (!estaAbierta(app)) return null;
    const reproductor = Application(PROGRAMAS[app]!);
    const estado = leerDe(app, () => reproductor.playerState(), "");
    if (estado !== "playing" && estado !== "paused") return null;
    const pista = leerDe(app, () => reproductor.currentTrack, null);
    if (!pista) return null;
    const texto = (campo: "name" | "artist" | "album") => leerDe(app, () => String(pista[campo]() || ""), "");
    const duracion = leerDe(app, () => pista.duration(), null);
    return {
      hay: true,
      app,
      estado,
      titulo: texto("name"),
      artista: texto("artist"),
      album: texto("album"),
      // Spotify cuenta en milisegundos.
      duracion: duracion !== null && app === "spotify" ? duracion / 1000 : duracion,
      posicion: leerDe(app, () => reproductor.playerPosition(), null),
    };
  }

  function leer(saltar: readonly string[]) {
    const oidas = Object.keys(PROGRAMAS)
      .filter((app) => !saltar.includes(app))
      .map(loQueSuenaEn)
      .filter((oida) => oida !== null);
    return oidas.find(({ estado }) => estado === "playing") || oidas[0] || { hay: false };
  }

  function mandar(app: string, que: string): boolean {
    if (!PROGRAMAS[app] || !estaAbierta(app)) return false;
    const reproductor = Application(PROGRAMAS[app]);
    const ordenes: Record<string, () => void> = {
      alternar: () => reproductor.playpause(),
      reproducir: () => reproductor.play(),
      pausar: () => reproductor.pause(),
      siguiente: () => reproductor.nextTrack(),
      anterior: () => reproductor.previousTrack(),
    };
    const orden = ordenes[que];
    if (!orden) throw new Error("orden desconocida");
    mandarA(app, orden);
    return true;
  }

  const misListas = () => Application(PROGRAMAS["musica"]!).sources[0]!.userPlaylists;
  const listas = () => (estaAbierta("musica") ? mandarA("musica", () => misListas().name()).slice(0, 200) : []);

  function ponerLista(nombre: unknown): boolean {
    if (typeof nombre !== "string" || !nombre || nombre.length > 200) throw new Error("nombre no valido");
    try {
      mandarA("musica", () => misListas().byName(nombre).play());
    } catch (fallo) {
      if ((fallo as Fallo).errorNumber !== NO_ESTA) throw fallo;
      throw Object.assign(new Error("no esta"), { errorNumber: NO_ESTA, app: "musica" });
    }
    return true;
  }

  function caratulaDeSpotify(): string | null {
    if (!estaAbierta("spotify")) return null;
    return leerDe("spotify", () => String(Application(PROGRAMAS["spotify"]!).currentTrack.artworkUrl()), null);
  }

  function atender(peticion: Peticion): unknown {
    switch (peticion.orden) {
      case "leer":
        return leer(peticion.saltar || []);
      case "mandar":
        return mandar(peticion.app || "", peticion.que || "");
      case "listas":
        return listas();
      case "poner-lista":
        return ponerLista(peticion.nombre);
      case "caratula-spotify":
        return caratulaDeSpotify();
      default:
        throw new Error("orden desconocida");
    }
  }

  function contestar(linea: string): void {
    let peticion: Peticion;
    try {
      peticion = JSON.parse(linea) as Peticion;
    } catch {
      return;
    }
    // Quién está abierto se pone al día al atender los sucesos del sistema: sin esto, preguntar a un reproductor que ya
    // se ha cerrado lo volvería a abrir.
    $.NSRunLoop.currentRunLoop.runUntilDate($.NSDate.dateWithTimeIntervalSinceNow(0));
    let respuesta: object;
    try {
      respuesta = { id: peticion.id, ok: true, valor: atender(peticion) };
    } catch (error) {
      const fallo = error as Fallo;
      const numero = typeof fallo.errorNumber === "number" ? fallo.errorNumber : null;
      respuesta = { id: peticion.id, ok: false, numero, app: fallo.app || null, mensaje: fallo.message };
    }
    const bytes = $(`${JSON.stringify(respuesta)}\n`).dataUsingEncoding($.NSUTF8StringEncoding);
    $.NSFileHandle.fileHandleWithStandardOutput.writeData(bytes);
  }

  let resto = "";
  for (;;) {
    const datos = $.NSFileHandle.fileHandleWithStandardInput.availableData;
    const texto = ObjC.unwrap($.NSString.alloc.initWithDataEncoding(datos, $.NSUTF8StringEncoding));
    if (texto === "") return; // el núcleo ha cerrado su lado
    const lineas = (resto + String(texto)).split("\n");
    resto = lineas.pop()!;
    lineas.forEach(contestar);
  }
}

/** Escribe una línea cada vez que un reproductor avisa de que algo ha cambiado, hasta que el núcleo desaparece. */
function oyente(): void {
  ObjC.import("Foundation");
  ObjC.import("unistd");
  ObjC.registerSubclass({
    name: "OyenteDeOrvela",
    methods: {
      "llega:": {
        types: ["void", ["id"]],
        implementation: (aviso: Aviso) => {
          const linea = $(`${String(ObjC.unwrap(aviso.name))}\n`).dataUsingEncoding($.NSUTF8StringEncoding);
          $.NSFileHandle.fileHandleWithStandardOutput.writeData(linea);
        },
      },
    },
  });
  const observador = $.OyenteDeOrvela.alloc.init;
  for (const nombre of ["com.apple.Music.playerInfo", "com.spotify.client.PlaybackStateChanged"]) {
    $.NSDistributedNotificationCenter.defaultCenter.addObserverSelectorNameObject(observador, "llega:", nombre, null);
  }
  // Al morir el núcleo este proceso pasa a colgar del primero del sistema.
  while ($.getppid() > 1) $.NSRunLoop.currentRunLoop.runUntilDate($.NSDate.dateWithTimeIntervalSinceNow(5));
}

export const GUION_DEL_AYUDANTE = `(${ayudante.toString()})()`;
export const GUION_DEL_OYENTE = `(${oyente.toString()})()`;

/**
 * Guarda la carátula de lo que suena en Música. La ruta llega con una letra delante para que nunca parezca una opción, y
 * contesta «si» sólo cuando el fichero está escrito.
 */
export const GUION_DE_CARATULA: readonly string[] = [
  "on run argv",
  "set ruta to text 2 thru -1 of item 1 of argv",
  'if application id "com.apple.Music" is not running then return "no"',
  'tell application id "com.apple.Music"',
  'if player state is stopped then return "no"',
  'if (count of artworks of current track) is 0 then return "no"',
  "set imagen to raw data of artwork 1 of current track",
  "end tell",
  "set destino to open for access (POSIX file ruta) with write permission",
  "try",
  "set eof destino to 0",
  "write imagen to destino",
  "close access destino",
  'return "si"',
  "on error",
  "close access destino",
  'return "no"',
  "end try",
  "end run",
];
