import { create } from "zustand";
import type { EntradaDelDiario, EntradaParaGuardar } from "../../../bridge/contrato/diario.ts";
import type { Sello } from "../../../comun/aspecto/cuaderno.ts";
import { horaDelReloj } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDeBorradores, hacerConAviso, limpiarError } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import {
  EN_BLANCO,
  esLaMisma,
  estaEnBlanco,
  hojaDe,
  type HojaDelDia,
  loAnadidoDetras,
  loQueCabe,
  paraGuardar,
} from "./hojaDelDia.ts";

/** Cuenta desde el primer cambio sin guardar y no desde el último: quien no para de teclear también guarda. */
const ESPERA = 1200;

interface EstadoDelDia {
  readonly lectura: "leyendo" | "leida" | "fallida";
  /** Lo que tiene el núcleo de este día; nada si está sin empezar. */
  readonly entrada: EntradaDelDiario | null;
  readonly hoja: HojaDelDia;
  readonly fallo: string | null;
  /** Lo único que no ha entrado son las horas de sueño. */
  readonly sonLasHoras: boolean;
  readonly guardadoALas: string | null;
}

/** Una hoja y el texto con el que el núcleo la tiene, que puede llevar detrás algo que no se ha escrito aquí. */
interface Version {
  readonly hoja: HojaDelDia;
  readonly texto: string;
}

/** Lo que nadie ha guardado aún, y el texto sobre el que se escribió. */
export interface BorradorDelDia {
  readonly hoja: HojaDelDia;
  readonly antes: string;
  /** Se ha intentado, y hay texto que no ha entrado: sólo está en esta ventana. */
  readonly rechazado: boolean;
}

const LO_QUE_NO_CABE = ". Lo del final, que no cabe, no está guardado: pásalo a otro día.";

export type Dia = ReturnType<typeof abrirDia>;

/** Un día abierto: lo lee, y guarda solo lo que se escribe en él aunque se deje a medias. */
export function abrirDia(fecha: string, alGuardar: () => void) {
  const estado = create<EstadoDelDia>()(() => ({
    lectura: "leyendo",
    entrada: null,
    hoja: EN_BLANCO,
    fallo: null,
    sonLasHoras: false,
    guardadoALas: null,
  }));
  /** Por empezar por «diario:» sólo está en la memoria. */
  const clave = `diario:${fecha}`;
  const borradores = AlmacenDeBorradores.getState();

  let guardada: Version = { hoja: EN_BLANCO, texto: "" };
  /** La última que se ha mandado guardar, haya contestado o no. */
  let mandada = guardada;
  let espera: ReturnType<typeof setTimeout> | undefined;
  let enCamino = Promise.resolve(true);
  /** Sólo la respuesta a la última petición toca la pantalla. */
  let ultima = 0;
  let pregunta: string | null = null;

  const hayPendiente = () => !esLaMisma(estado.getState().hoja, mandada.hoja);

  async function leer(): Promise<void> {
    const peticion = ++ultima;
    estado.setState({ lectura: "leyendo", fallo: null });
    try {
      const entrada = await orvela.diario.dia(fecha);
      if (peticion !== ultima) return;
      const hoja = hojaDe(entrada);
      const borrador = AlmacenDeBorradores.getState().borradores[clave] as BorradorDelDia | undefined;
      mandada = guardada = { hoja, texto: borrador?.antes ?? hoja.texto };
      estado.setState({ lectura: "leida", entrada, hoja: borrador?.hoja ?? hoja });
      if (borrador) apuntar();
    } catch (fallo) {
      if (peticion === ultima) estado.setState({ lectura: "fallida", fallo: limpiarError(fallo) });
    }
  }

  function cambiar(cambio: Partial<HojaDelDia>): void {
    estado.setState(({ hoja }) => ({ hoja: { ...hoja, ...cambio } }));
    apuntar();
  }

  function apuntar(): void {
    conservar();
    if (hayPendiente()) espera ??= setTimeout(() => void guardar(), ESPERA);
    else dejarDeEsperar();
  }

  /** Vuelve a su hoja si se deja el día, se cierra el Diario o se bloquea ORVELA antes de que esté guardado. */
  function conservar(): void {
    const { hoja, fallo } = estado.getState();
    if (esLaMisma(hoja, guardada.hoja)) return borradores.olvidar(clave);
    const rechazado = fallo !== null && hoja.texto !== guardada.hoja.texto;
    borradores.poner(clave, { hoja, antes: mandada.texto, rechazado } satisfies BorradorDelDia);
  }

  function dejarDeEsperar(): void {
    clearTimeout(espera);
    espera = undefined;
  }

  /** La petición sale en la propia llamada: al cerrarse la ventana no hay tiempo para más. Dice si lo escrito está a salvo. */
  function guardar(): Promise<boolean> {
    dejarDeEsperar();
    if (estado.getState().lectura === "leida" && hayPendiente()) enCamino = mandar(estado.getState().hoja);
    return enCamino;
  }

  async function mandar(hoja: HojaDelDia): Promise<boolean> {
    const peticion = ++ultima;
    const resto = { fecha, antes: mandada.texto, guiada: estado.getState().entrada ? null : pregunta };
    mandada = { hoja, texto: hoja.texto };
    conservar();
    const fallo = await guardarLoQueValga(hoja, resto);
    const aSalvo = guardada.hoja.texto === hoja.texto;
    const sonLasHoras = fallo !== null && esLaMisma({ ...guardada.hoja, sueno: hoja.sueno }, hoja);
    if (peticion === ultima) {
      mandada = guardada;
      await releer(peticion);
    }
    if (peticion === ultima) {
      estado.setState({ fallo, sonLasHoras, ...(aSalvo && { guardadoALas: horaDelReloj() }) });
      conservar();
    }
    alGuardar();
    return aSalvo;
  }

  /** Unas horas imposibles o una hoja demasiado larga no se llevan por delante lo demás. Contesta por qué no ha entrado todo. */
  async function guardarLoQueValga(hoja: HojaDelDia, resto: Pick<EntradaParaGuardar, "fecha" | "antes" | "guiada">) {
    const intentar = async (una: HojaDelDia) => {
      await orvela.diario.guardar({ ...resto, ...paraGuardar(una) });
      guardada = { hoja: una, texto: una.texto };
    };
    try {
      await intentar(hoja);
      return null;
    } catch (error) {
      const loQueVale = { ...hoja, texto: loQueCabe(hoja.texto), sueno: guardada.hoja.sueno };
      // Si esto tampoco entra, lo que hay que decir es el primer fallo.
      if (!esLaMisma(loQueVale, hoja) && !estaEnBlanco(loQueVale)) await intentar(loQueVale).catch(() => {});
      const recortada = guardada.hoja === loQueVale && loQueVale.texto !== hoja.texto;
      return limpiarError(error) + (recortada ? LO_QUE_NO_CABE : "");
    }
  }

  /** Trae también lo que le haya llegado al día desde el teléfono, y lo pone al final de la hoja. */
  async function releer(peticion: number): Promise<void> {
    const entrada = await orvela.diario.dia(fecha).catch(() => estado.getState().entrada);
    if (peticion !== ultima) return;
    estado.setState({ entrada });
    const detras = entrada ? loAnadidoDetras(entrada.texto, guardada.texto) : "";
    if (!entrada || detras === "") return;
    const conLoDeDetras = (hoja: HojaDelDia) => ({
      ...hoja,
      texto: hoja.texto.trim() === "" ? detras.trimStart() : hoja.texto + detras,
    });
    mandada = guardada = { hoja: conLoDeDetras(guardada.hoja), texto: entrada.texto };
    estado.setState(({ hoja }) => ({ hoja: conLoDeDetras(hoja) }));
  }

  async function borrar(): Promise<void> {
    dejarDeEsperar(); // lo que esperaba a guardarse resucitaría el día
    const peticion = ++ultima;
    if (!(await hacerConAviso(() => orvela.diario.borrar(fecha)))) return apuntar();
    if (peticion !== ultima) return;
    mandada = guardada = { hoja: EN_BLANCO, texto: "" };
    estado.setState({ entrada: null, hoja: EN_BLANCO, fallo: null, guardadoALas: null });
    conservar();
    alGuardar();
  }

  /** La que hay encima del día en blanco, que se queda apuntada con él. */
  const preguntar = (nueva: string | null) => void (pregunta = nueva);

  const ponerSellos = (sellos: readonly Sello[]) =>
    estado.setState(({ entrada }) => ({ entrada: entrada && { ...entrada, sellos } }));

  return { fecha, estado, leer, cambiar, guardar, borrar, preguntar, ponerSellos };
}
