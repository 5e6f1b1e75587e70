import { formatearFechaLarga } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDeAvisos, AlmacenDeBorradores } from "../../almacenes/index.ts";
import { guardarAntesDeIrse } from "../../puente.ts";
import { abrirDia, type BorradorDelDia, type Dia } from "./abrirDia.ts";

/** Un disco lleno no se vacía en un momento. */
const ESPERA = 20_000;

/** Los que están en la pantalla se guardan desde ella. */
const aLaVista = new Map<string, Dia>();
let otraVez: ReturnType<typeof setTimeout> | undefined;

/** Lee un día y lo guarda mientras está a la vista; devuelve cómo dejarlo. */
export function cuidarDia(dia: Dia): () => void {
  aLaVista.set(dia.fecha, dia);
  void dia.leer();
  void guardarLosDemas();
  const olvidar = guardarAntesDeIrse(dia.guardar);
  guardarAntesDeIrse(guardarLosDemas); // se queda apuntada: también hace falta fuera del Diario
  window.addEventListener("beforeunload", preguntarSiSePierde);
  return () => {
    olvidar();
    void dia.guardar().then((aSalvo) => {
      if (aLaVista.get(dia.fecha) !== dia) return; // se ha vuelto a abrir
      aLaVista.delete(dia.fecha);
      if (aSalvo) return;
      AlmacenDeAvisos.getState().mostrar(
        `Hay algo del ${formatearFechaLarga(dia.fecha)} que no se ha podido guardar. Sigue en su hoja, y ORVELA lo intenta otra vez mientras esté abierta.`,
        "error",
      );
      insistir();
    });
  };
}

const sinGuardar = (): [fecha: string, borrador: BorradorDelDia][] =>
  Object.entries(AlmacenDeBorradores.getState().borradores).flatMap(([clave, borrador]) => {
    const fecha = /^diario:(\d{4}-\d\d-\d\d)$/.exec(clave)?.[1];
    return fecha === undefined ? [] : [[fecha, borrador as BorradorDelDia]];
  });

/** Los días que se dejaron sin que el núcleo pudiera guardarlos: nadie tiene que volver a abrirlos para que lo consiga. */
async function guardarLosDemas(): Promise<void> {
  const fechas = sinGuardar().flatMap(([fecha]) => (aLaVista.has(fecha) ? [] : [fecha]));
  await Promise.all(
    fechas.map(async (fecha) => {
      const dia = abrirDia(fecha, () => {});
      await dia.leer();
      await dia.guardar();
    }),
  );
  if (fechas.length > 0) insistir();
}

function insistir(): void {
  clearTimeout(otraVez);
  const queda = sinGuardar().some(([fecha, { rechazado }]) => rechazado && !aLaVista.has(fecha));
  otraVez = queda ? setTimeout(() => void guardarLosDemas(), ESPERA) : undefined;
}

/** El navegador pregunta antes de cerrar la ventana. Al bloquear no hace falta: los borradores se los lleva el núcleo. */
function preguntarSiSePierde(suceso: BeforeUnloadEvent): void {
  if (!document.documentElement.hidden && sinGuardar().some(([, { rechazado }]) => rechazado)) suceso.preventDefault();
}
