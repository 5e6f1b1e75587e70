import { EventEmitter } from "node:events";
import { join } from "node:path";
import { setTimeout as esperar } from "node:timers/promises";
import type { Conexion } from "./cdp.ts";
import { Navegador } from "./navegador.ts";
import { ORIGEN } from "./origen.ts";
import { type Nucleo, PaginaDelNavegador } from "./pagina.ts";
import { hayFuentes } from "./sitio.ts";
import type { Medidas, Pagina } from "./tipos.ts";

const VENTANA = { ancho: 1440, alto: 920 };

/** Lo que se ve mientras llega la interfaz. La ventana sólo sale sin barras si nace con una dirección así. */
const PORTADA = "data:text/html,<title>ORVELA</title><style>html{background:%23efe4e8}</style>";

/** Un navegador sin ventanas tarda un segundo en arrancar y ocupa 300 MB: se queda un minuto por si vuelve a hacer falta. */
const REPOSO_DEL_OCULTO = 60_000;

const PERMISOS = [
  ["microphone", "granted"],
  ["idle-detection", "granted"],
  ["camera", "denied"],
  ["notifications", "denied"],
  ["geolocation", "denied"],
] as const;

/** El escritorio visto desde el núcleo: una ventana principal y las páginas ocultas que hagan falta. */
export class Anfitrion extends EventEmitter<{ "ventana-cerrada": [] }> {
  readonly #nucleo: Nucleo;
  readonly #carpeta: string;
  #visible: Navegador | undefined;
  #oculto: Promise<Navegador> | undefined;
  #ocultas = 0;
  #descanso: NodeJS.Timeout | undefined;
  ventana: Pagina | undefined;

  /** `carpeta` es donde el navegador guarda lo suyo, aparte de los datos del estudiante. */
  constructor(nucleo: Nucleo, carpeta: string) {
    super();
    this.#nucleo = nucleo;
    this.#carpeta = carpeta;
  }

  async abrirVentana(): Promise<Pagina> {
    await this.#visible?.terminado; // el navegador que se está yendo todavía tiene la carpeta
    const navegador = (this.#visible = await Navegador.abrir({
      perfil: join(this.#carpeta, "ventana"),
      opciones: [
        `--app=${PORTADA}`,
        `--window-size=${VENTANA.ancho},${VENTANA.alto}`,
        "--class=ORVELA",
        ...paraPruebas(),
      ],
    }));
    const { conexion } = navegador;
    const destino = await primeraPagina(conexion);
    cerrarLasDemas(conexion, destino);
    for (const [name, setting] of PERMISOS) {
      await conexion.mandar("Browser.setPermission", { origin: ORIGEN, permission: { name }, setting });
    }
    const pagina = await PaginaDelNavegador.tomar(conexion, destino, this.#nucleo);
    this.ventana = pagina;
    pagina.on("caida", () => void pagina.recargar());
    pagina.once("cerrada", () => {
      this.ventana = undefined;
      void navegador.cerrar();
      this.emit("ventana-cerrada");
    });
    await pagina.cargar("/index.html");
    return pagina;
  }

  /** Una página de la interfaz que nadie ve, para imprimir o descodificar. Quien la abre la cierra. */
  async abrirPaginaOculta(ruta: string, { ancho, alto }: Medidas): Promise<Pagina> {
    clearTimeout(this.#descanso);
    this.#ocultas += 1;
    const navegador = await (this.#oculto ??= Navegador.abrir({
      perfil: join(this.#carpeta, "oculto"),
      opciones: ["--headless", "about:blank"],
    }));
    const { targetId } = await navegador.conexion.mandar("Target.createTarget", { url: "about:blank" });
    const pagina = await PaginaDelNavegador.tomar(navegador.conexion, targetId, this.#nucleo);
    pagina.once("cerrada", () => this.#retirarOculta());
    await pagina.medir({ ancho, alto });
    await pagina.cargar(ruta);
    return pagina;
  }

  #retirarOculta(): void {
    this.#ocultas -= 1;
    if (this.#ocultas > 0) return;
    this.#descanso = setTimeout(() => {
      void this.#oculto?.then((navegador) => navegador.cerrar());
      this.#oculto = undefined;
    }, REPOSO_DEL_OCULTO).unref();
  }

  async cerrar(): Promise<void> {
    clearTimeout(this.#descanso);
    await Promise.all([this.#visible?.cerrar(), this.#oculto?.then((navegador) => navegador.cerrar())]);
  }
}

async function primeraPagina(conexion: Conexion): Promise<string> {
  for (;;) {
    const { targetInfos } = await conexion.mandar("Target.getTargets");
    const pagina = targetInfos.find(({ type }) => type === "page");
    if (pagina) return pagina.targetId;
    await esperar(10);
  }
}

/** El navegador no tiene por qué abrir nada más; si lo hace, no llega a verse. */
function cerrarLasDemas(conexion: Conexion, principal: string): void {
  conexion.on("Target.targetCreated", ({ targetInfo: { type, targetId, url } }) => {
    if (type !== "page" || targetId === principal || url.startsWith("devtools:")) return;
    conexion.mandar("Target.closeTarget", { targetId }).catch(() => {});
  });
}

/** Sólo con las fuentes delante se puede mirar dentro de la ventana o dibujarla sin pantalla. */
function paraPruebas(entorno = process.env): string[] {
  const puerto = entorno["ORVELA_DEPURAR"];
  if (puerto === undefined || !hayFuentes()) return [];
  const oculta = entorno["ORVELA_OCULTA"] ? ["--headless"] : [];
  return [`--remote-debugging-port=${Number(puerto)}`, "--remote-debugging-address=127.0.0.1", ...oculta];
}
