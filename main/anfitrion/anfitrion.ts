import { once } from "node:events";
import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout as esperar } from "node:timers/promises";
import type { Conexion, Protocol } from "./cdp.ts";
import { Energia } from "./energia.ts";
import { Navegador, pasarAlDelEstudiante } from "./navegador.ts";
import { NavegadorADemanda } from "./navegadorADemanda.ts";
import { PaginasOcultas } from "./ocultas.ts";
import { ORIGEN } from "./origen.ts";
import { type Nucleo, PaginaDelNavegador } from "./pagina.ts";
import { hayPantalla, puertaDePruebas, SERVIDOR_DE_DESARROLLO } from "./sitio.ts";
import { notificar } from "./sistema.ts";
import type { Medidas, Pagina } from "./tipos.ts";

/** Lo que se ve mientras llega la interfaz. La ventana sólo sale sin barras si nace con una dirección así. */
const PORTADA = "data:text/html,<title>ORVELA</title><style>html{background:%23efe4e8}</style>";

const OPCIONES_DE_VENTANA = [
  `--app=${PORTADA}`,
  "--window-size=1440,920",
  "--class=ORVELA",
  // Aquí sólo se carga nuestra página: sin esto, al dejar la portada estrenaría otro proceso y se notaría al abrir.
  "--disable-site-isolation-trials",
  "--renderer-process-limit=1",
];

const PERMISOS = [
  ["microphone", "granted"],
  ["idle-detection", "granted"],
  ["camera", "denied"],
  ["notifications", "denied"],
  ["geolocation", "denied"],
  ...(SERVIDOR_DE_DESARROLLO ? ([["loopback-network", "granted"]] as const) : []),
] as const;

/** Quien contesta a una página aislada. */
const NADIE: Omit<Nucleo, "entorno"> = {
  atenderPeticion: async (canal) => {
    throw new Error(`Una página aislada ha pedido ${canal}`);
  },
  atenderMensaje: () => {},
  abrirFuera: () => {},
};

/** El escritorio visto desde el núcleo: una ventana principal y las páginas ocultas que hagan falta. */
export class Anfitrion {
  readonly energia = new Energia();
  readonly #visible: NavegadorADemanda;
  readonly #ocultas: PaginasOcultas;
  /** El que se encendió al arrancar, hasta que alguien toma su ventana. */
  #primero: Promise<Navegador> | undefined;
  #nucleo: Nucleo | undefined;
  #ventana: Pagina | undefined;
  /** Donde viven las páginas aisladas del navegador de la ventana. */
  #recinto: string | undefined;

  /** `carpeta` es donde el navegador guarda lo suyo, aparte de los datos del estudiante. */
  constructor(carpeta: string) {
    this.#ocultas = new PaginasOcultas(join(carpeta, "oculto"));
    this.#visible = new NavegadorADemanda({
      perfil: join(carpeta, "ventana"),
      opciones: [...OPCIONES_DE_VENTANA, ...puertaDePruebas()],
      ...(SERVIDOR_DE_DESARROLLO ? { alcanza: "127.0.0.1" } : {}),
    });
  }

  /** Saca ya la ventana, todavía vacía: tarda casi un segundo, y mientras tanto el núcleo se prepara. */
  encender(): void {
    if (!hayPantalla()) return;
    this.#primero = this.#visible.encender();
    this.#primero.catch(() => {}); // quien abra la ventana se encontrará con el fallo
  }

  /** Desde aquí las páginas tienen quien les conteste. */
  conectar(nucleo: Nucleo): void {
    this.#nucleo = nucleo;
  }

  get #conectado(): Nucleo {
    if (!this.#nucleo) throw new Error("El núcleo todavía no atiende a las páginas");
    return this.#nucleo;
  }

  /** La ventana principal, si está abierta. */
  get ventana(): Pagina | undefined {
    return this.#ventana;
  }

  /** Queda lista para cargar su página. No hay ninguna si la han cerrado sin esperar a verla. */
  async abrirVentana(): Promise<Pagina | null> {
    const { conexion } = await (this.#primero ?? this.#visible.encender());
    this.#primero = undefined;
    try {
      return await this.#tomarVentana(conexion);
    } catch (fallo) {
      if (await buscarPagina(conexion).catch(() => undefined)) throw fallo;
      await this.#visible.apagar(); // el del Mac sigue en marcha aunque no le quede ninguna ventana
      return null;
    }
  }

  async #tomarVentana(conexion: Conexion): Promise<Pagina> {
    const permisos = Promise.all(
      PERMISOS.map(([name, setting]) =>
        conexion.mandar("Browser.setPermission", { origin: ORIGEN, permission: { name }, setting }),
      ),
    );
    permisos.catch(() => {}); // si la cierran ahora, ya falla lo que sigue
    const destino = await primeraPagina(conexion);
    cerrarLasDemas(conexion, ({ targetId, browserContextId }) => {
      return targetId === destino || (browserContextId !== undefined && browserContextId === this.#recinto);
    });
    await permisos;
    const pagina = await PaginaDelNavegador.tomar(conexion, destino, this.#conectado);
    this.#ventana = pagina;
    this.energia.atender(pagina);
    this.#levantarSiSeCae(pagina);
    pagina.once("cerrada", () => {
      this.#ventana = undefined;
      this.#recinto = undefined;
      void this.#visible.apagar();
    });
    return pagina;
  }

  #levantarSiSeCae(pagina: Pagina): void {
    let ultimaCaida = 0;
    pagina.on("caida", () => {
      const seguida = Date.now() - ultimaCaida < 10_000;
      ultimaCaida = Date.now();
      console.error(`[ventana] la página se ha caído${seguida ? " otra vez: se deja así" : ": se vuelve a cargar"}`);
      if (!seguida) pagina.recargar().catch(() => {}); // si tampoco puede, es que la ventana se está cerrando
    });
  }

  /** Una página que nadie ve, para imprimir. Quien la abre la carga y la cierra. */
  async abrirPaginaOculta(medidas: Medidas): Promise<Pagina> {
    return this.#ocultas.abrir(this.#conectado, medidas);
  }

  /**
   * Una que no alcanza nada del núcleo, para las que abren ficheros de fuera. Como no tiene que dibujar, le vale el
   * navegador de la ventana, en un proceso y un recinto suyos: encender otro tarda un segundo.
   */
  async abrirPaginaAislada(): Promise<Pagina> {
    const nucleo = { ...NADIE, entorno: this.#conectado.entorno };
    const conexion = this.#ventana && (await this.#visible.encendido)?.conexion;
    if (!conexion) return this.#ocultas.abrir(nucleo, { ancho: 320, alto: 200 });
    this.#recinto ??= (
      await conexion.mandar("Target.createBrowserContext", { disposeOnDetach: true })
    ).browserContextId;
    const donde = { url: "about:blank", hidden: true, browserContextId: this.#recinto };
    const { targetId } = await conexion.mandar("Target.createTarget", donde);
    return PaginaDelNavegador.tomar(conexion, targetId, nucleo);
  }

  /** El navegador que hace de ventana y su motor; sin ventana no hay nada que contar. */
  async versiones(): Promise<{ navegador: string; motor: string }> {
    const navegador = await this.#visible.encendido;
    const version = await navegador?.conexion.mandar("Browser.getVersion");
    return { navegador: version?.product ?? "", motor: version?.jsVersion ?? "" };
  }

  async cerrar(): Promise<void> {
    await Promise.all([this.#visible.apagar(), this.#ocultas.cerrar()]);
  }
}

let anfitrion: Anfitrion | undefined;

export function ponerAnfitrion(nuevo: Anfitrion): void {
  anfitrion = nuevo;
}

export function obtenerAnfitrion(): Anfitrion {
  if (!anfitrion) throw new Error("El programa no ha llegado todavía a la ventana");
  return anfitrion;
}

async function buscarPagina(conexion: Conexion): Promise<string | undefined> {
  const { targetInfos } = await conexion.mandar("Target.getTargets");
  return targetInfos.find(({ type }) => type === "page")?.targetId;
}

/** La ventana con la que arranca el navegador. Si en diez segundos no la hay, es que ya la han cerrado. */
async function primeraPagina(conexion: Conexion): Promise<string> {
  for (let intentos = 0; intentos < 1000; intentos++) {
    const pagina = await buscarPagina(conexion);
    if (pagina) return pagina;
    await esperar(10);
  }
  throw new Error("El navegador no tiene ninguna ventana");
}

/**
 * El navegador no tiene por qué abrir nada más; si lo hace, no llega a verse. Un enlace que el sistema le ha dado a él,
 * como hace el Mac con los de otros programas, va al del estudiante.
 */
function cerrarLasDemas(conexion: Conexion, esNuestra: (destino: Protocol.Target.TargetInfo) => boolean): void {
  conexion.on("Target.targetCreated", ({ targetInfo }) => {
    const { type, targetId, url } = targetInfo;
    if (type !== "page" || esNuestra(targetInfo) || url.startsWith("devtools:")) return;
    conexion.mandar("Target.closeTarget", { targetId }).catch(() => {});
    if (/^https?:/.test(url)) pasarAlDelEstudiante(url);
  });
}

/** Enseña un fallo que no deja arrancar y espera a que lo cierren. También sale por la terminal, por si no hay pantalla. */
export async function explicarFallo(titulo: string, texto: string): Promise<void> {
  console.error(`${titulo}\n\n${texto}`);
  if (!hayPantalla()) return;
  const pagina = `<title>${titulo}</title><meta charset=utf-8><style>
    body { font: 15px/1.5 system-ui; margin: 2.5rem; color: #2e1921; background: #f0e5e9; white-space: pre-wrap }
    h1 { font-size: 1.25rem; margin: 0 0 1rem }</style><h1>${titulo}</h1>${texto.replace(/[&<]/g, (signo) => `&#${signo.charCodeAt(0)};`)}`;
  const perfil = await mkdtemp(join(tmpdir(), "orvela-aviso-")); // la carpeta de siempre puede ser lo que falla
  const opciones = [
    `--app=data:text/html,${encodeURIComponent(pagina)}`,
    "--window-size=640,480",
    ...puertaDePruebas(),
  ];
  const ventana = await Navegador.abrir({ perfil, opciones }).catch(() => notificar(titulo, texto));
  if (ventana) {
    await once(ventana.conexion, "Target.targetDestroyed");
    await ventana.cerrar();
  }
  await rm(perfil, { recursive: true, force: true });
}
