import { basename, extname, isAbsolute } from "node:path";
import type {
  FicheroRechazado,
  OrigenDeFuente,
  ResultadoDeSoltar,
  TipoDeFuente,
} from "../../bridge/contrato/fuentes.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { textoDeErrorDeLectura } from "../../comun/textosDeError.ts";
import { cursoDeAsignatura, cursoReal, viendoElEjemplo } from "../cursos/index.ts";
import { consultarUna, enTransaccionDeLaBase, explicarFalloDeLosDatos } from "../datos/index.ts";
import {
  EXTENSION_DE_FORMATO,
  NOMBRES_DE_FORMATO,
  reconocerAudioDeFichero,
  textoDeFormatoRechazado,
  tipoPorExtension,
} from "../extraer/index.ts";
import { despertarCola } from "./cola.ts";
import { crearFuente, type Fuente, fuentePorHash } from "./fuentes.ts";
import { estaEnMedios, examinar, type FicheroGuardado, guardarEnMedios } from "./medios.ts";
import { mimeDeFichero, tituloDesdeNombre } from "./nombresDeFichero.ts";
import { porQueNoEntra } from "./porQueNoEntra.ts";
import { leerDeNuevas } from "./reprocesarFuente.ts";
import { encolarTrabajo } from "./trabajos.ts";

const FICHEROS_POR_TANDA = 50;

interface RutasRevisadas {
  readonly buenas: readonly string[];
  readonly rechazadas: readonly FicheroRechazado[];
}

/** Lo que dejan Word y el sistema al lado de los ficheros, y viene con ellos cuando se suelta todo lo de una carpeta. */
const NO_ES_DE_NADIE = /^(?:~\$.*|\.DS_Store|Thumbs\.db|desktop\.ini)$/i;

function quitarLosDelSistema(rutas: readonly string[]): readonly string[] {
  const suyos = rutas.filter((ruta) => !NO_ES_DE_NADIE.test(basename(ruta)));
  return suyos.length > 0 ? suyos : rutas; // con uno de ésos a solas, hay que decir por qué no entra
}

/** De lo que llega de la ventana sólo pasan los ficheros de este ordenador que aún no están dentro de ORVELA. */
export function revisarFicherosSoltados(todas: readonly string[]): RutasRevisadas {
  const rutas = quitarLosDelSistema(todas);
  const buenas: string[] = [];
  const rechazadas: FicheroRechazado[] = [];
  for (const ruta of rutas.slice(0, FICHEROS_POR_TANDA)) {
    const motivo = motivoDeRechazo(ruta);
    if (motivo) rechazadas.push({ nombre: basename(ruta) || "Un fichero", motivo });
    else buenas.push(ruta);
  }
  const deMas = rutas.length - FICHEROS_POR_TANDA;
  if (deMas > 0) {
    // Sin decir cuál es el primero, quien vuelve a soltarlos todos no llega nunca a los últimos.
    const primero = `«${basename(rutas[FICHEROS_POR_TANDA]!)}»`;
    const motivo = `De una vez entran ${FICHEROS_POR_TANDA}. Suelta el resto en otra tanda`;
    rechazadas.push({ nombre: deMas === 1 ? primero : `${primero} y ${deMas - 1} más`, motivo });
  }
  return { buenas, rechazadas };
}

export async function soltarRevisados(
  { buenas, rechazadas }: RutasRevisadas,
  asignatura: number | null,
): Promise<ResultadoDeSoltar> {
  const resultado = await soltarFicheros(buenas, asignatura);
  return { ...resultado, rechazados: [...resultado.rechazados, ...rechazadas] };
}

function motivoDeRechazo(ruta: string): string | null {
  if (ruta.length < 3 || !isAbsolute(ruta)) return "No se ha podido leer de dónde sale ese fichero";
  if (/^[\\/]{2}/.test(ruta)) return "Sólo se puede añadir material que esté en este ordenador";
  return estaEnMedios(ruta) ? "Ese fichero ya está dentro de ORVELA" : null;
}

interface Destino {
  readonly curso: number | null;
  readonly asignatura: number | null;
  readonly origen: OrigenDeFuente;
}

/** Cada fichero entra o se rechaza por su cuenta, con su motivo. */
export async function soltarFicheros(
  rutas: readonly string[],
  asignatura: number | null,
  origen: OrigenDeFuente = "arrastrar",
): Promise<ResultadoDeSoltar> {
  const enElEjemplo = viendoElEjemplo();
  const curso = cursoReal();
  const esDelCurso = asignatura !== null && curso !== null && cursoDeAsignatura(asignatura) === curso;

  const destino: Destino = { curso, asignatura: esDelCurso ? asignatura : null, origen };
  const rechazados: FicheroRechazado[] = [];
  const avisos: string[] = [];
  const repetidos: string[] = [];
  let aceptados = 0;
  for (const ruta of rutas) {
    try {
      const { yaEstaba, aviso } = await soltarUno(ruta, destino);
      if (yaEstaba) repetidos.push(nombrarRepetido(basename(ruta), yaEstaba.titulo));
      else {
        aceptados += 1;
        if (aviso) avisos.push(aviso);
      }
    } catch (fallo) {
      if (!(fallo instanceof ErrorDeUso)) console.error("[soltar]", basename(ruta), fallo);
      rechazados.push({
        nombre: basename(ruta),
        motivo: explicarFalloDeLosDatos(fallo) ?? textoDeErrorDeLectura(fallo),
      });
    }
  }
  despertarCola();
  // Delante: es lo que mira la pantalla para no decir que han ido a esa asignatura.
  if (aceptados > 0 && asignatura !== null && !esDelCurso && !enElEjemplo) avisos.unshift(ASIGNATURA_PERDIDA);
  return {
    aceptados,
    repetidos: repetidos.length,
    ...(repetidos.length === 1 && { elRepetido: repetidos[0]! }),
    rechazados,
    ...(avisos.length > 0 && { aviso: avisos.join(" ") }),
    ...(aceptados > 0 && curso === null && !enElEjemplo && { sinCurso: true }),
    ...(aceptados > 0 && enElEjemplo && { fueraDelEjemplo: { curso: nombreDelCurso(curso) } }),
  };
}

const ASIGNATURA_PERDIDA =
  "Esa asignatura ya no está en el curso abierto, así que lo soltado ha quedado sin clasificar. " +
  "Colócalo desde la Biblioteca.";

const nombreDelCurso = (curso: number | null) =>
  consultarUna<{ id: number; nombre: string }>("SELECT id, nombre FROM estudios WHERE id = ?", curso);

/** Con otro título no se encontraría: quien baja dos veces lo mismo lo tiene con dos nombres. */
const nombrarRepetido = (nombre: string, titulo: string | null): string =>
  titulo === null || titulo === tituloDesdeNombre(nombre) ? nombre : `${nombre} (aquí, «${titulo}»)`;

/** La que ya había con lo mismo dentro. */
type Repetida = Pick<Fuente, "id" | "titulo" | "estado">;

async function soltarUno(ruta: string, destino: Destino): Promise<{ yaEstaba: Repetida | null; aviso?: string }> {
  await examinar(ruta);
  const tipo = tipoPorExtension(ruta);
  if (tipo) return { yaEstaba: await guardarEnMedios(ruta, null, (fichero) => anotarFuente(fichero, tipo, destino)) };
  // Las grabadoras y los móviles ponen a un audio cualquier nombre.
  const { formato, extension } = await reconocerGrabacion(ruta);
  const yaEstaba = await guardarEnMedios(ruta, extension, (fichero) => anotarFuente(fichero, "audio", destino));
  const comoVenia = extname(ruta) === "" ? "sin extensión" : "con otra extensión";
  return { yaEstaba, aviso: `«${basename(ruta)}» es un ${formato} ${comoVenia}: se ha aceptado.` };
}

async function reconocerGrabacion(ruta: string): Promise<{ formato: string; extension: string }> {
  const formato = await reconocerAudioDeFichero(ruta).catch(() => null);
  const extension = formato && EXTENSION_DE_FORMATO[formato];
  if (extension) return { formato: NOMBRES_DE_FORMATO[formato], extension };
  throw new ErrorDeUso((formato && textoDeFormatoRechazado(formato)) ?? porQueNoEntra(ruta));
}

function anotarFuente(
  fichero: FicheroGuardado,
  tipo: TipoDeFuente,
  { curso, asignatura, origen }: Destino,
): Repetida | null {
  const repetida = fuentePorHash(fichero.hash, curso);
  if (repetida && repetida.estado !== "error") return repetida;
  const incompleta = repetida ?? fuenteSinFichero(fichero, curso);
  if (incompleta) return completar(incompleta, fichero, asignatura) ? null : incompleta;
  const titulo = tituloDesdeNombre(fichero.nombre);
  enTransaccionDeLaBase(() => {
    const fuente_id = crearFuente({
      tipo,
      origen,
      titulo,
      nombre_original: fichero.nombre,
      ruta_fichero: fichero.ruta,
      hash_contenido: fichero.hash,
      bytes: fichero.bytes,
      mime: mimeDeFichero(tipo, fichero.nombre),
      asignatura_id: asignatura,
      estudio_id: curso,
      fecha_material: fichero.fecha,
    });
    encolarTrabajo("extraer_texto", { fuente_id, titulo });
  });
  return null;
}

/** Lo recuperado de la papelera vuelve sin su fichero, y se le pide a quien estudia que lo suelte otra vez. */
const fuenteSinFichero = ({ nombre, bytes }: FicheroGuardado, curso: number | null): Repetida | null =>
  consultarUna(
    `SELECT id, titulo, estado FROM fuentes
     WHERE ruta_fichero IS NULL AND hash_contenido IS NULL AND nombre_original = ? AND bytes = ? AND estudio_id IS ?
     LIMIT 1`,
    nombre,
    bytes,
    curso,
  );

/**
 * Quien suelta otra vez lo que no se pudo leer quiere que se lea, y quien suelta lo que recuperó sin su fichero, que lo tenga.
 * Va a donde lo ha soltado si no tenía sitio; devuelve si ha quedado ahí.
 */
function completar(fuente: Repetida, { ruta, hash }: FicheroGuardado, asignatura: number | null): boolean {
  return enTransaccionDeLaBase(() => {
    const { suya } = consultarUna<{ suya: number | null }>(
      `UPDATE fuentes SET ruta_fichero = ?, hash_contenido = ?, asignatura_id = COALESCE(asignatura_id, ?) WHERE id = ?
       RETURNING asignatura_id AS suya`,
      ruta,
      hash,
      asignatura,
      fuente.id,
    )!;
    if (fuente.estado === "error") leerDeNuevas(fuente);
    return suya === asignatura;
  });
}
