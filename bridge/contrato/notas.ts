import { LARGO_DE_CITA } from "../../comun/texto/citasLiterales.ts";
import { TIPOS_DE_NOTA, type TipoDeNota } from "../../comun/curso/estudios.ts";
import { canal, consulta, type Lector } from "../canal.ts";
import {
  conDefecto,
  esCierto,
  exigirId,
  exigirTexto,
  exigirUnoDe,
  leerCambios,
  leerFicha,
  leerIdOpcional,
  LIMITES_DE_ENTRADA,
} from "../comprobadores.ts";
import { deCualquierCurso, sinGuarda } from "../guarda.ts";

const leerTextoDeLaNota = exigirTexto(LIMITES_DE_ENTRADA.largo, "Texto de la nota");

export interface NotaSuelta {
  readonly id: number;
  readonly asignatura_id: number | null;
  readonly tema_id: number | null;
  readonly profesor_id: number | null;
  readonly estudio_id: number | null;
  /** Los nombres se quedan aunque se borre aquello de lo que hablaba la nota. */
  readonly asignatura_nombre: string | null;
  readonly profesor_nombre: string | null;
  readonly estudio_nombre: string | null;
  readonly tipo: TipoDeNota;
  readonly texto: string;
  readonly resuelta: 0 | 1;
  /** «orvela» mientras el estudiante no retoque lo que apuntó ella. */
  readonly escrita_por: string | null;
  readonly fuente_id: number | null;
  readonly cita: string | null;
  readonly cita_segundo: number | null;
  readonly creado_en: string;
}

/** Además dice si el material del que sale tiene minutos a los que ir; nada si no sale de ninguno. */
export interface NotaConMaterial extends NotaSuelta {
  readonly fuente_con_minutos: 0 | 1 | null;
}

interface NotaNueva {
  readonly texto: string;
  readonly tipo?: TipoDeNota;
  readonly asignatura_id?: number | null;
  readonly tema_id?: number | null;
  readonly profesor_id?: number | null;
}

export interface CambiosDeNota {
  readonly texto?: string;
  readonly resuelta?: boolean;
}

/** Lo que avisó el profesor, con las palabras de la clase en que lo dijo. */
export interface AvisoDeClase {
  readonly fuenteId: number;
  readonly texto: string;
  readonly cita: string;
  /** Dónde empieza la cita en el texto del material: la misma frase puede decirse dos veces. */
  readonly posicion?: number | null;
}

export interface AvisoDeClaseGuardado {
  readonly nota: NotaConMaterial;
  /** Por qué la cita va sin minuto, si no se sabe en cuál de las veces se dijo. */
  readonly sinMinuto: string | null;
}

const leerPosicion: Lector<number | null> = (valor) =>
  Number.isInteger(valor) && Number(valor) >= 0 ? Number(valor) : null;

export const notas = {
  listarAsignatura: consulta<(asignatura: number) => NotaConMaterial[]>(
    "notas:listar-asignatura",
    exigirId("Asignatura"),
  ),
  /** Las que esperan en la bandeja a que se les ponga asignatura. */
  listarSueltas: consulta<() => NotaSuelta[]>("notas:listar-sueltas"),
  ponerAsignatura: canal<(nota: number, asignatura: number) => void>(
    "notas:poner-asignatura",
    sinGuarda(exigirId("Nota")),
    deCualquierCurso(exigirId("Asignatura")),
  ),
  crear: canal<(nota: NotaNueva) => number>(
    "notas:crear",
    leerFicha("Nota", {
      asignatura_id: deCualquierCurso(leerIdOpcional("Asignatura")),
      tipo: conDefecto(exigirUnoDe(TIPOS_DE_NOTA, "Tipo"), "nota"),
      texto: leerTextoDeLaNota,
      tema_id: deCualquierCurso(leerIdOpcional("Tema")),
      profesor_id: leerIdOpcional("Profesor"),
    }),
  ),
  actualizar: canal<(nota: number, cambios: CambiosDeNota) => void>(
    "notas:actualizar",
    deCualquierCurso(exigirId("Nota")),
    leerCambios("Cambios", { texto: leerTextoDeLaNota, resuelta: esCierto }),
  ),
  eliminar: canal<(nota: number) => void>("notas:eliminar", deCualquierCurso(exigirId("Nota"))),
  avisoDeClase: canal<(aviso: AvisoDeClase) => AvisoDeClaseGuardado>(
    "notas:aviso-de-clase",
    leerFicha("Aviso", {
      fuenteId: sinGuarda(exigirId("Material")),
      texto: exigirTexto(LIMITES_DE_ENTRADA.largo, "Lo que avisó el profesor"),
      cita: exigirTexto(4 * LARGO_DE_CITA, "Las palabras de la clase"),
      posicion: leerPosicion,
    }),
  ),
  /** Los avisos del profesor que salen de un material del curso abierto. */
  deFuente: consulta<(fuente: number) => NotaConMaterial[]>("notas:de-fuente", exigirId("Material")),
};
