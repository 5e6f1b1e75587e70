import { EventEmitter, once } from "node:events";
import { setTimeout as esperar } from "node:timers/promises";
import type { Aviso } from "../../bridge/canal.ts";
import type { Entorno } from "../../bridge/puente.ts";
import type { Conexion, Sesion } from "./cdp.ts";
import { Dialogos } from "./dialogos.ts";
import { Documento, MUNDO_PRIVADO } from "./documento.ts";
import * as guiones from "./guiones.ts";
import { guionDeModales } from "./modales.ts";
import { atenderOrigen, ORIGEN, type Origen } from "./origen.ts";
import { PREGUNTAR, type Pregunta } from "./preguntar.ts";
import { abrirSobre, cerrarSobre, SobreCerrado } from "./sobre.ts";
import { Testigos } from "./testigos.ts";
import type { Medidas, OpcionesDePdf, Pagina, Rectangulo, SucesosDePagina } from "./tipos.ts";

/** Lo que el núcleo pone para que una página tenga quien le conteste. */
export interface Nucleo extends Origen {
  readonly entorno: Entorno;
  atenderPeticion(canal: string, args: readonly unknown[], pagina: Pagina): Promise<unknown>;
  atenderMensaje(canal: string, pagina: Pagina): void;
  abrirFuera(direccion: URL): void;
}

const cerrarRespuesta = (id: number, valor: unknown): string =>
  valor instanceof SobreCerrado
    ? `{"tipo":"respuesta","id":${id},"valor":${valor.texto}}`
    : cerrarSobre({ tipo: "respuesta", id, valor } satisfies guiones.DelNucleo);

const A4 = { paperWidth: 8.27, paperHeight: 11.69, preferCSSPageSize: false, printBackground: true };

export class PaginaDelNavegador extends EventEmitter<SucesosDePagina> implements Pagina {
  viva = true;
  readonly #conexion: Conexion;
  readonly #sesion: Sesion;
  readonly #destino: string;
  readonly #nucleo: Nucleo;
  readonly #documento: Documento;
  readonly #dialogos: Dialogos;
  readonly #testigos = new Testigos();
  readonly #ficherosEnCamino = new Set<Promise<void>>();
  readonly #porEnviar: string[] = [];
  #direccion = "";
  #cargas = 0;

  private constructor(conexion: Conexion, sesion: Sesion, destino: string, nucleo: Nucleo) {
    super();
    this.#conexion = conexion;
    this.#sesion = sesion;
    this.#destino = destino;
    this.#nucleo = nucleo;
    this.#documento = new Documento(sesion, destino);
    this.#dialogos = new Dialogos(conexion, sesion, this.#documento);
  }

  /** Toma una pestaña ya abierta, le pone el puente y la deja lista para `cargar`. */
  static async tomar(conexion: Conexion, destino: string, nucleo: Nucleo): Promise<PaginaDelNavegador> {
    const pagina = new PaginaDelNavegador(conexion, await conexion.enganchar(destino), destino, nucleo);
    await pagina.#preparar();
    // Si se cierra con lo último que contesta, «cerrada» sale antes de que nadie pueda oírlo.
    if (!pagina.viva) throw new Error("La página se ha cerrado mientras se preparaba");
    return pagina;
  }

  async #preparar(): Promise<void> {
    const sesion = this.#sesion;
    this.#documento.on("nuevo", () => {
      this.#cargas += 1;
      this.#testigos.olvidar();
      this.emit("carga");
    });
    sesion.on("Runtime.bindingCalled", ({ executionContextId, payload }) => {
      if (executionContextId !== this.#documento.privado) return;
      void this.#recibir(abrirSobre(payload) as guiones.DeLaPagina);
    });
    sesion.on("Page.windowOpen", ({ url }) => this.#abrirFuera(new URL(url), ["https:", "mailto:"]));
    sesion.on("Page.lifecycleEvent", ({ name }) => {
      if (name === "firstPaint" && this.#documento.privado !== undefined) this.emit("pintada");
    });
    sesion.on("Inspector.targetCrashed", () => this.emit("caida"));
    sesion.on("Runtime.consoleAPICalled", ({ type, args }) => {
      if (type !== "error" || this.listenerCount("queja") === 0) return;
      this.emit("queja", args.map(({ value, description }) => description ?? String(value)).join(" "));
    });
    sesion.once("fin", () => {
      this.viva = false;
      this.emit("cerrada");
    });
    await Promise.all([
      sesion.mandar("Page.enable"),
      sesion.mandar("Page.setLifecycleEventsEnabled", { enabled: true }),
      sesion.mandar("Runtime.enable"),
      sesion.mandar("Emulation.setLocaleOverride", { locale: "es-ES" }),
      sesion.mandar("Runtime.addBinding", { name: "enviarAlNucleo", executionContextName: MUNDO_PRIVADO }),
      sesion.mandar("Page.addScriptToEvaluateOnNewDocument", {
        source: guiones.guionDelMundoPublico(this.#nucleo.entorno),
      }),
      sesion.mandar("Page.addScriptToEvaluateOnNewDocument", {
        source: `${guiones.guionDelMundoPrivado()};${guionDeModales()}`,
        worldName: MUNDO_PRIVADO,
      }),
      atenderOrigen(sesion, this.#nucleo, {
        documento: () => this.#direccion,
        descarga: (direccion) => this.#dialogos.entregarDescarga(direccion),
        alSalir: (direccion) => this.#abrirFuera(direccion, ["https:"]),
      }),
    ]);
  }

  #abrirFuera(direccion: URL, protocolos: readonly string[]): void {
    if (protocolos.includes(direccion.protocol)) this.#nucleo.abrirFuera(direccion);
  }

  async cargar(ruta: string): Promise<void> {
    this.#direccion = ORIGEN + ruta;
    const cerrada = once(this, "cerrada").then(() => {
      throw new Error("La página se ha cerrado mientras cargaba");
    });
    const listo = Promise.race([once(this.#documento, "listo"), cerrada]);
    await Promise.all([listo, this.#sesion.mandar("Page.navigate", { url: this.#direccion })]);
  }

  async #recibir(mensaje: guiones.DeLaPagina): Promise<void> {
    if (mensaje.tipo === "mensaje") return this.#nucleo.atenderMensaje(mensaje.canal, this);
    if (mensaje.tipo === "fichero") return this.#apuntarFichero(mensaje.testigo);
    if (mensaje.tipo === "uso") return void this.emit("uso", mensaje);
    const { id, canal, args } = mensaje;
    const carga = this.#cargas;
    // La ruta de un fichero recién soltado tarda un poco más en saberse que la petición que lo usa en llegar.
    if (this.#ficherosEnCamino.size > 0) await Promise.all(this.#ficherosEnCamino);
    const respuesta = await this.#nucleo
      .atenderPeticion(canal, args, this)
      .then((valor) => cerrarRespuesta(id, valor))
      .catch((fallo: Error) => cerrarSobre({ tipo: "fallo", id, frase: fallo.message } satisfies guiones.DelNucleo));
    // Tras una recarga el mismo número es ya de otra petición.
    if (carga === this.#cargas) this.#enviar(respuesta);
  }

  avisar<T>(aviso: Aviso<T>, carga: T): void {
    this.#enviar(cerrarSobre({ tipo: "aviso", canal: aviso.nombre, carga } satisfies guiones.DelNucleo));
  }

  /** Lo que sale a la vez viaja junto. Lo que va a un documento que ya no está se pierde: el nuevo preguntará. */
  #enviar(sobre: string): void {
    if (this.#porEnviar.push(sobre) > 1) return;
    process.nextTick(() => {
      const sobres = this.#porEnviar.splice(0).join();
      this.#documento.llamar("privado", guiones.ENTREGAR, [`[${sobres}]`]).catch(() => {});
    });
  }

  async guardarLoPendiente(): Promise<void> {
    const guardado = this.ejecutar("() => globalThis.guardarLoPendiente?.()").catch(() => {});
    await Promise.race([guardado, esperar(1000)]);
  }

  gastarTestigos(testigos: readonly unknown[]): string[] {
    return this.#testigos.gastar(testigos);
  }

  async #apuntarFichero(testigo: string): Promise<void> {
    const enCamino = this.#documento
      .llamar("privado", guiones.SACAR_FICHERO, [testigo])
      .then((fichero) => this.#dialogos.leerRuta(fichero))
      .then((ruta) => this.#testigos.apuntar(testigo, ruta))
      .catch(() => {}); // lo que no es un fichero no tiene ruta, y su testigo no dará nada
    this.#ficherosEnCamino.add(enCamino);
    await enCamino;
    this.#ficherosEnCamino.delete(enCamino);
  }

  async preguntar(pregunta: Pregunta): Promise<boolean> {
    const opciones = { awaitPromise: true, returnByValue: true };
    return this.#documento.llamar("privado", PREGUNTAR, [pregunta], opciones).then(
      ({ value }) => value === true,
      () => false, // la página se ha ido sin contestar
    );
  }

  async elegirFicheros({ extensiones, varios = false }: Parameters<Pagina["elegirFicheros"]>[0]): Promise<string[]> {
    return this.#dialogos.elegirFicheros(extensiones, varios);
  }

  guardarComo(...args: Parameters<Pagina["guardarComo"]>): Promise<string | null> {
    return this.#dialogos.guardarComo(...args);
  }

  async ejecutar<T>(guion: string, ...datos: unknown[]): Promise<T> {
    const opciones = { awaitPromise: true, returnByValue: true };
    return (await this.#documento.llamar("publico", guion, datos, opciones)).value as T;
  }

  async transformar(guion: string, bytes: Uint8Array, ...datos: unknown[]): Promise<Uint8Array | string> {
    const direccion = this.#dialogos.prestar(bytes);
    const devuelto = await this.#documento.llamar("publico", guion, [direccion, ...datos], { awaitPromise: true });
    return devuelto.objectId ? leerBlob(this.#sesion, devuelto.objectId) : String(devuelto.value);
  }

  async hacerPdf({ margenes, pie }: OpcionesDePdf): Promise<Uint8Array> {
    const { data } = await this.#sesion.mandar("Page.printToPDF", {
      ...A4,
      marginTop: margenes.arriba,
      marginBottom: margenes.abajo,
      marginLeft: margenes.izquierda,
      marginRight: margenes.derecha,
      displayHeaderFooter: true,
      headerTemplate: "<span></span>",
      footerTemplate: pie,
    });
    return Buffer.from(data, "base64");
  }

  async capturar({ x, y, ancho, alto }: Rectangulo): Promise<Uint8Array> {
    // Con la letra ampliada desde el navegador, una medida de la página no es la misma en la ventana.
    const { zoom = 1 } = (await this.#sesion.mandar("Page.getLayoutMetrics")).cssVisualViewport;
    const medir = (lado: number) => Math.round(lado * zoom);
    const clip = { x: medir(x), y: medir(y), width: medir(ancho), height: medir(alto), scale: 1 };
    const { data } = await this.#sesion.mandar("Page.captureScreenshot", { format: "png", clip });
    return Buffer.from(data, "base64");
  }

  /** Sólo para páginas ocultas: las visibles miden lo que su ventana. */
  async medir({ ancho, alto }: Medidas): Promise<void> {
    await this.#sesion.mandar("Emulation.setDeviceMetricsOverride", {
      width: ancho,
      height: alto,
      deviceScaleFactor: 1,
      mobile: false,
    });
  }

  async recargar(): Promise<void> {
    await this.#sesion.mandar("Page.reload");
  }

  minimizar(): Promise<void> {
    return this.#ponerVentana("minimized");
  }

  async alternarMaximizada(): Promise<void> {
    const { bounds } = await this.#sesion.mandar("Browser.getWindowForTarget");
    await this.#ponerVentana(bounds.windowState === "maximized" ? "normal" : "maximized");
  }

  async traerAlFrente(): Promise<void> {
    const { bounds } = await this.#sesion.mandar("Browser.getWindowForTarget");
    if (bounds.windowState === "minimized") await this.#ponerVentana("normal");
    await this.#sesion.mandar("Page.bringToFront");
  }

  async #ponerVentana(windowState: "normal" | "minimized" | "maximized"): Promise<void> {
    const { windowId } = await this.#sesion.mandar("Browser.getWindowForTarget");
    await this.#sesion.mandar("Browser.setWindowBounds", { windowId, bounds: { windowState } });
  }

  async cerrar(): Promise<void> {
    if (!this.viva) return;
    const cerrada = once(this, "cerrada");
    await this.#conexion.mandar("Target.closeTarget", { targetId: this.#destino });
    await cerrada;
  }
}

const TROZO_DE_BLOB = 4 * 1_048_576;

async function leerBlob(sesion: Sesion, objectId: string): Promise<Uint8Array> {
  const { uuid } = await sesion.mandar("IO.resolveBlob", { objectId });
  const handle = `blob:${uuid}`;
  const trozos: Buffer[] = [];
  for (let acabado = false; !acabado;) {
    const { data, eof } = await sesion.mandar("IO.read", { handle, size: TROZO_DE_BLOB });
    trozos.push(Buffer.from(data, "base64"));
    acabado = eof;
  }
  await Promise.all([sesion.mandar("IO.close", { handle }), sesion.mandar("Runtime.releaseObject", { objectId })]);
  return Buffer.concat(trozos);
}
