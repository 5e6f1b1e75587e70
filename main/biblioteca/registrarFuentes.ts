/*
 * Ties the channels of two contracts, one for sources and one for jobs, to the functions that
 * serve them. Most handlers drop the sender and pass their arguments on; the two that add files
 * need it, to exchange tokens or a file dialog for paths. Both then go through the same check and
 * the same import, so dropped and chosen files follow the same rules. The job lists and the
 * syllabus depend on the active course, which is asked for on each call and not at registration.
 */
import { fuentes } from "../../bridge/contrato/fuentes.ts";
import { trabajos } from "../../bridge/contrato/trabajos.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { temarioDesdeTitulos } from "../../comun/curso/temario.ts";
import { cursoActivo } from "../cursos/index.ts";
import { EXTENSIONES_MPEG, TIPOS_POR_EXTENSION } from "../extraer/index.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { abrirOriginal } from "./abrirOriginal.ts";
import { loCopiadoDe } from "./apuntes.ts";
import { cambiarFuente } from "./cambiarFuente.ts";
import { despertarCola } from "./cola.ts";
import { detalleDeFuente } from "./detalleDeFuente.ts";
import { eliminarFuentesElegidas } from "./eliminarFuentes.ts";
import { fotoDeFuente, girarFoto, miniaturaDeFuente } from "./fotos/fotoDeFuente.ts";
import { cuentasPorEstado, listarFuentes, marcarErrorVisto, obtenerFuente } from "./fuentes.ts";
import { progresoDeFuentes } from "./grabaciones/progreso.ts";
import { disponibilidadDeGrabacion } from "./grabaciones/servirGrabacion.ts";
import { leerLectura, lecturaComoMaterial, quitarLecturaOFallar } from "./lecturas.ts";
import { cuentasDeLaCola, trabajosDelPanel } from "./panelDeTrabajo.ts";
import { reprocesarFuente } from "./reprocesarFuente.ts";
import { revisarFicherosSoltados, soltarRevisados } from "./soltarFicheros.ts";
import { quitarTrabajo, reintentarTrabajo } from "./trabajos.ts";

/** Como las quiere el diálogo: sin el punto. */
const EXTENSIONES_DE_MATERIAL = [...Object.keys(TIPOS_POR_EXTENSION), ...EXTENSIONES_MPEG].map((extension) =>
  extension.slice(1),
);

export function registrarFuentes(): void {
  registrarCanal(fuentes.listar, (_emisor, curso, filtro) => listarFuentes(curso, filtro));
  registrarCanal(fuentes.obtener, (_emisor, fuente) => detalleDeFuente(fuente));
  registrarCanal(fuentes.resumen, (_emisor, curso) => cuentasPorEstado(curso));
  registrarCanal(fuentes.soltar, (emisor, testigos, asignatura) => {
    // Fewer paths than tokens can come back, and the difference in length is the only trace of the
    // missing ones.
    const rutas = emisor.gastarTestigos(testigos);
    // El que se ha quedado sin ruta se rechaza como los demás: callándolo, parecería que ha entrado.
    const sinRuta = Array<string>(testigos.length - rutas.length).fill("");
    // The fillers go last: 3 tokens with 2 paths make three entries, and the real paths take the
    // places of the batch first.
    return soltarRevisados(revisarFicherosSoltados([...rutas, ...sinRuta]), asignatura);
  });
  registrarCanal(fuentes.elegir, async (emisor, asignatura) => {
    const rutas = await emisor.elegirFicheros({ extensiones: EXTENSIONES_DE_MATERIAL, varios: true });
    // Choosing nothing is a normal answer with zero counts; going on would wake the queue for no
    // new work.
    if (rutas.length === 0) return { aceptados: 0, repetidos: 0, rechazados: [] };
    return soltarRevisados(revisarFicherosSoltados(rutas), asignatura);
  });
  registrarCanal(fuentes.actualizar, (_emisor, fuente, cambios) => cambiarFuente(fuente, cambios));
  // The braces keep the result of the deletion from the caller, unlike the channel for several
  // sources, which returns it.
  registrarCanal(fuentes.eliminar, async (_emisor, fuente) => {
    await eliminarFuentesElegidas([fuente]);
  });
  registrarCanal(fuentes.eliminarVarias, (_emisor, elegidas) => eliminarFuentesElegidas(elegidas));
  registrarCanal(fuentes.reprocesar, (_emisor, fuente) => reprocesarFuente(fuente));
  registrarCanal(fuentes.foto, (_emisor, fuente) => fotoDeFuente(fuente));
  registrarCanal(fuentes.girarFoto, (_emisor, fuente) => girarFoto(fuente));
  registrarCanal(fuentes.miniatura, (_emisor, fuente) => miniaturaDeFuente(fuente));
  registrarCanal(fuentes.abrirOriginal, (_emisor, fuente) => abrirOriginal(fuente));
  registrarCanal(fuentes.temario, (_emisor, fuente) => temarioDeFuente(fuente));
  registrarCanal(fuentes.descartarError, (_emisor, fuente) => void marcarErrorVisto(fuente));

  registrarCanal(fuentes.grabacion, (_emisor, fuente) => disponibilidadDeGrabacion(fuente));
  registrarCanal(fuentes.progreso, progresoDeFuentes);

  registrarCanal(fuentes.lectura, (_emisor, fuente, lectura) => leerLectura(fuente, lectura));
  registrarCanal(fuentes.lecturaComoMaterial, (_emisor, fuente, lectura) => lecturaComoMaterial(fuente, lectura));
  registrarCanal(fuentes.quitarLectura, (_emisor, fuente, lectura) => quitarLecturaOFallar(fuente, lectura));

  registrarCanal(trabajos.cola, () => trabajosDelPanel(cursoActivo()));
  registrarCanal(trabajos.carga, () => cuentasDeLaCola(cursoActivo()));
  // Only a job in error goes back to pending. That just changes its row, so the queue is woken
  // afterwards to come and take it.
  registrarCanal(trabajos.reintentar, (_emisor, trabajo) => {
    reintentarTrabajo(trabajo);
    despertarCola();
  });
  // Deletes only failed or finished jobs; a pending or running one stays as it was.
  registrarCanal(trabajos.descartar, (_emisor, trabajo) => quitarTrabajo(trabajo));
}

function temarioDeFuente(id: number) {
  const fuente = obtenerFuente(id);
  // The null test is not redundant: if no course were active, null would equal null and a source
  // without a course would pass.
  if (!fuente || fuente.estudio_id === null || fuente.estudio_id !== cursoActivo()) {
    throw new ErrorDeUso("Ese material ya no está en este curso.");
  }
  // With || an empty raw text also falls through to the copied one, not just a null.
  return temarioDesdeTitulos(fuente.texto_bruto || loCopiadoDe(id));
}
