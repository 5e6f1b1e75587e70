import { type AppDeMusica, APPS_DE_MUSICA } from "../../../comun/sonido/musica.ts";
import { type AdaptadorDeMusica, SinPermiso } from "./adaptador.ts";
import { type AyudanteDeMusica, ErrorDelAyudante, type PeticionAlAyudante } from "./ayudante.ts";
import { limpiarListas, normalizarLoQueSuena } from "./limpiar.ts";

export const ERROR_SIN_PERMISO = -1743;
const ENLACE_DE_PERMISOS = "x-apple.systempreferences:com.apple.preference.security?Privacy_Automation";

interface PiezasDeLaMusica {
  readonly ayudante: Pick<AyudanteDeMusica, "pedir" | "apagar">;
  /** Llama a `avisar` cada vez que un reproductor cuenta que algo ha cambiado. */
  readonly suscribir: (avisar: () => void) => () => void;
  readonly abrirEnlace: (direccion: string) => Promise<void>;
  readonly exportarCaratula: () => Promise<Uint8Array | null>;
}

export function crearMusicaDelMac(piezas: PiezasDeLaMusica): AdaptadorDeMusica {
  /** Los que ya han dicho que no: volver a preguntarles abriría otra vez el aviso del sistema. */
  const noQuieren = new Set<AppDeMusica>();
  const escuchas = new Set<() => void>();
  let dejarDeOir: (() => void) | null = null;

  async function conPermiso<T>(app: AppDeMusica | null, hacer: () => Promise<T>): Promise<T> {
    if (app && noQuieren.has(app)) throw new SinPermiso(app);
    try {
      return await hacer();
    } catch (fallo) {
      if (!(fallo instanceof ErrorDelAyudante) || fallo.numero !== ERROR_SIN_PERMISO) throw fallo;
      const negada = fallo.app ?? app;
      if (!negada) throw fallo;
      noQuieren.add(negada);
      throw new SinPermiso(negada);
    }
  }
  const pedir = (app: AppDeMusica | null, peticion: PeticionAlAyudante) =>
    conPermiso(app, () => piezas.ayudante.pedir(peticion));

  function avisar(): void {
    for (const escucha of escuchas) {
      try {
        escucha();
      } catch (fallo) {
        console.error("[musica] una escucha ha fallado:", fallo);
      }
    }
  }

  return {
    disponible: true,
    async leer() {
      const saltar = APPS_DE_MUSICA.map(({ clave }) => clave).filter((clave) => noQuieren.has(clave));
      if (saltar.length === APPS_DE_MUSICA.length) throw new SinPermiso(saltar[0]!);
      const oida = normalizarLoQueSuena(await pedir(null, { orden: "leer", saltar }));
      if (!oida && saltar[0]) throw new SinPermiso(saltar[0]);
      return oida;
    },
    async orden(app, que) {
      await pedir(app, { orden: "mandar", app, que });
    },
    listas: async () => limpiarListas(await pedir("musica", { orden: "listas" })),
    async ponerLista(nombre) {
      await pedir("musica", { orden: "poner-lista", nombre });
    },
    caratulaDeMusica: () => conPermiso("musica", piezas.exportarCaratula),
    async direccionDeCaratulaDeSpotify() {
      const direccion = await pedir("spotify", { orden: "caratula-spotify" });
      return typeof direccion === "string" ? direccion : null;
    },
    alCambiar(oyente) {
      dejarDeOir ??= piezas.suscribir(avisar);
      escuchas.add(oyente);
      return () => void escuchas.delete(oyente);
    },
    abrirPermisos: () => piezas.abrirEnlace(ENLACE_DE_PERMISOS),
    olvidarLosNo: () => noQuieren.clear(),
    apagar() {
      dejarDeOir?.();
      dejarDeOir = null;
      escuchas.clear();
      piezas.ayudante.apagar();
    },
  };
}
