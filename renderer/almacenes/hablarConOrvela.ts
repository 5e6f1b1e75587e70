import type { ContextoPedido, MensajeDeLaConversacion } from "../../bridge/contrato/orvela.ts";
import type { Cita } from "../../comun/texto/citas.ts";
import { orvela } from "../puente.ts";
import { hacerConAviso, limpiarError, pedirConAviso } from "./avisos.ts";
import { AlmacenDeBorradores } from "./borradores.ts";
import { AlmacenDeLaConversacion, SIN_RESPUESTA } from "./conversacion.ts";
import { AlmacenDeConversaciones } from "./conversaciones.ts";
import {
  devolverAlCuadro,
  escribirEnElCuadro,
  esDelDiario,
  leerCuadro,
  soltarElDia,
  vaciarCuadro,
} from "./cuadroDeOrvela.ts";
import { AlmacenDelCurso } from "./curso.ts";
import { AlmacenDelPanelDeOrvela } from "./panelDeOrvela.ts";
import { crearIdDePeticion, escucharTrozos } from "./trozos.ts";

// Preguntar a Orvela y moverse entre conversaciones: lo que toca a la vez la lista, la abierta y lo que se escribe.

const LA_DE_ANTES = "orvela:abierta";

const { getState: lista } = AlmacenDeConversaciones;
const { getState: chat, setState: cambiar } = AlmacenDeLaConversacion;

let leyendo: Promise<void> = Promise.resolve();
let vecesQueSeHaCerradoElDiario = 0;

/** Un mensaje que todavía no ha dado el núcleo: su número es negativo. */
const provisional = (
  rol: MensajeDeLaConversacion["rol"],
  contenido: string,
  citas: readonly Cita[] = [],
): MensajeDeLaConversacion => ({
  id: -Date.now(),
  rol,
  contenido,
  modelo: null,
  coste_centimos: null,
  creado_en: "",
  contexto: null,
  citas,
});

function ponerAbierta(abierta: number | null): void {
  chat().ponerAbierta(abierta);
  const { poner, olvidar } = AlmacenDeBorradores.getState();
  if (abierta === null) olvidar(LA_DE_ANTES);
  else poner(LA_DE_ANTES, abierta);
}

export function abrirConversacion(conversacion: number): Promise<void> {
  if (conversacion !== chat().abierta) {
    soltarElDia();
    ponerAbierta(conversacion);
    const ficha = lista().conversaciones?.find(({ id }) => id === conversacion);
    cambiar({ cargandoAbierta: true, abiertaEsDelDiario: ficha?.del_diario === 1 });
  }
  leyendo = leerYSeguir(conversacion);
  return leyendo;
}

export function empezarOtraConversacion(): void {
  soltarElDia();
  ponerAbierta(null);
}

async function leerYSeguir(conversacion: number): Promise<void> {
  const contestando = await chat().leer();
  if (contestando !== null && chat().peticion === null) void seguirEsperando(contestando, conversacion);
}

/** Lo del Diario no vuelve si se cierra mientras se espera: estaría a la vista de cualquiera, y el día sigue dentro. */
function prepararDevolucion(texto: string, delDiario: boolean): () => void {
  const veces = vecesQueSeHaCerradoElDiario;
  return () => {
    if (!delDiario || veces === vecesQueSeHaCerradoElDiario) devolverAlCuadro(texto, delDiario);
  };
}

async function crear(): Promise<number | null> {
  const nueva = await pedirConAviso(() => orvela.orvela.nueva(null));
  if (nueva === undefined) return null;
  ponerAbierta(nueva);
  return nueva;
}

/** Manda lo que hay en el cuadro. Si no se contesta, vuelve a él. */
export async function preguntarAOrvela(contexto: ContextoPedido | null): Promise<void> {
  const delDiario = esDelDiario();
  if (leerCuadro(delDiario).trim() === "" || chat().peticion !== null) return;
  const peticion = crearIdDePeticion();
  cambiar({ peticion, pensandoEn: chat().abierta, parada: false });
  await leyendo; // si no, lo leído taparía la pregunta
  const conversacion = chat().abierta ?? (await crear());
  const texto = leerCuadro(delDiario).trim(); // mientras tanto se puede haber seguido escribiendo
  if (conversacion !== null && texto !== "") {
    vaciarCuadro(delDiario);
    cambiar(({ mensajes }) => ({
      ...SIN_RESPUESTA,
      abiertaEsDelDiario: delDiario,
      pensandoEn: conversacion,
      fallo: null,
      mensajes: [...mensajes, provisional("usuario", texto)],
    }));
    await esperarRespuesta(peticion, conversacion, texto, delDiario, contexto);
    void lista().cargarLista();
  }
  cambiar({ peticion: null, pensandoEn: null, enDirecto: "" });
  alinearCurso();
}

async function esperarRespuesta(
  peticion: string,
  conversacion: number,
  texto: string,
  delDiario: boolean,
  contexto: ContextoPedido | null,
): Promise<void> {
  const devolver = prepararDevolucion(texto, delDiario);
  const sigueAbierta = () => chat().abierta === conversacion;
  const dejarDeEscuchar = escucharTrozos(peticion, (enDirecto) => {
    if (sigueAbierta()) cambiar({ enDirecto });
  });
  try {
    const { idioma, devolverContexto } = AlmacenDelPanelDeOrvela.getState();
    const enQueIdioma = delDiario ? "como_tengas" : idioma;
    const respuesta = await orvela.orvela.preguntar(conversacion, texto, delDiario, contexto, peticion, enQueIdioma);
    devolverContexto();
    if (!sigueAbierta()) return;
    const { citas, propuestas, hizo, noSeHaLeido, inglesRevisado } = respuesta;
    // Lo pagado se ve aunque la conversación ya no esté y no se pueda volver a leer.
    const mensajes = [...chat().mensajes, provisional("orvela", respuesta.texto, citas)];
    cambiar({ mensajes, propuestas, hizo, noSeHaLeido, inglesRevisado, enDirecto: "" });
    await chat().leer();
  } catch (fallo) {
    if (sigueAbierta()) cambiar(({ mensajes }) => ({ mensajes: mensajes.filter(({ id }) => id > 0) }));
    // Un día copiado y pegado aquí tampoco se queda a la vista al cerrar el Diario.
    if (!delDiario && (await llevaUnDia(texto))) traerDelDiario(texto);
    else devolver();
    cambiar({ fallo: limpiarError(fallo) });
  } finally {
    dejarDeEscuchar();
  }
}

const llevaUnDia = (texto: string): Promise<boolean> => orvela.orvela.llevaUnDia(texto).catch(() => false);

/** La ventana se recargó mientras contestaba. Lo que llega ya no trae el principio: se enseña entero al acabar. */
async function seguirEsperando(peticion: string, conversacion: number): Promise<void> {
  const { mensajes, abiertaEsDelDiario } = chat();
  const devolver = prepararDevolucion(mensajes.at(-1)?.contenido ?? "", abiertaEsDelDiario);
  cambiar({ peticion, pensandoEn: conversacion, parada: false });
  try {
    await orvela.orvela.esperar(peticion);
  } catch (fallo) {
    devolver();
    cambiar({ fallo: limpiarError(fallo) });
  }
  cambiar({ peticion: null, pensandoEn: null });
  if (chat().abierta === conversacion) await chat().leer();
  void lista().cargarLista();
  alinearCurso();
}

export async function pararAOrvela(): Promise<void> {
  const { peticion } = chat();
  cambiar({ parada: true });
  if (peticion !== null) await pedirConAviso(() => orvela.ia.cancelar(peticion));
}

export async function borrarLaConversacion(): Promise<void> {
  const { abierta } = chat();
  if (abierta === null) return;
  if (!(await hacerConAviso(() => orvela.orvela.borrar(abierta), "Conversación borrada."))) return;
  if (chat().abierta === abierta) ponerAbierta(null);
  await lista().cargarLista();
}

/** Se han borrado todas, o todas menos las del Diario: aquí tampoco queda ninguna a la vista. */
export function olvidarLasBorradas(): Promise<void> {
  ponerAbierta(null);
  return lista().cargarLista();
}

export async function ponerleAsignatura(asignatura: number | null): Promise<void> {
  const { abierta } = chat();
  if (abierta === null) return;
  if (await hacerConAviso(() => orvela.orvela.asignar(abierta, asignatura))) await lista().cargarLista();
}

/** Cada curso tiene sus conversaciones. Con una respuesta en camino, se espera a que llegue. */
export function alinearCurso(): void {
  const { curso: anterior } = lista();
  const curso = AlmacenDelCurso.getState().activo?.id ?? null;
  if (curso === anterior || chat().peticion !== null) return;
  AlmacenDeConversaciones.setState({ curso, filtro: null });
  if (anterior !== undefined) ponerAbierta(null);
  void lista().cargarLista().then(volverALaDeAntes);
}

/** La que había abierta cuando se bloqueó ORVELA o se fue la luz, si sigue ahí. */
function volverALaDeAntes(): void {
  const { abierta, peticion } = chat();
  const deAntes = lista().conversaciones?.find(
    ({ id }) => id === AlmacenDeBorradores.getState().borradores[LA_DE_ANTES],
  );
  if (deAntes && abierta === null && peticion === null && !esDelDiario()) void abrirConversacion(deAntes.id);
}

/** Pone en el cuadro un día del Diario, que abre una conversación aparte. */
export function traerDelDiario(texto: string): void {
  ponerAbierta(null);
  escribirEnElCuadro(`${texto}\n\n`, true);
}

/** El Diario se ha cerrado: aquí tampoco queda nada suyo a la vista. */
export function olvidarLoDelDiario(): void {
  vecesQueSeHaCerradoElDiario += 1;
  soltarElDia();
  if (chat().abiertaEsDelDiario) ponerAbierta(null);
  void lista().cargarLista();
}
