import type { Asignatura, AsignaturaNueva } from "../../../bridge/contrato/asignaturas.ts";
import type { CursoNuevo } from "../../../bridge/contrato/estudios.ts";
import type { TipoDeCentro } from "../../../comun/curso/estudios.ts";
import { type LineaDeTemario, temarioDesdeTexto } from "../../../comun/curso/temario.ts";
import { leerDecimal } from "../../../comun/texto/numeros.ts";
import { AlmacenDeBorradores } from "../../almacenes/index.ts";
import { acabaAntesDeEmpezar, cursoAcademicoPorDefecto } from "../vocabulario.ts";
import { quedarseConLosNombres } from "./tablaDeAsignaturas.ts";
import type { TemarioTraido } from "./temarioComoTexto.ts";

export type Color = NonNullable<Asignatura["color"]>;

/** Una asignatura del asistente, con todo tal como se ha escrito. */
export interface AsignaturaEnMarcha {
  readonly clave: string;
  readonly nombre: string;
  readonly color: Color;
  readonly profesorNombre: string;
  readonly profesorEmail: string;
  readonly profesorTutorias: string;
  readonly pesoExamen: string;
  readonly pesoPracticas: string;
  readonly notaMinima: string;
  readonly temario: string;
  /** Cuántos temas y subtemas salen de ese texto. */
  readonly lineas: number;
  readonly traido?: TemarioTraido;
}

export interface CursoEnMarcha {
  readonly paso: number;
  /** El centro elegido, o vacío si es un sitio nuevo. */
  readonly centro: string;
  readonly centroNombre: string;
  readonly centroTipo: TipoDeCentro | "";
  readonly centroCiudad: string;
  readonly nombre: string;
  readonly nivel: string;
  readonly cursoAcademico: string;
  readonly empieza: string;
  readonly acaba: string;
  /** La asignatura que se está escribiendo y aún no está en la lista. */
  readonly porAnadir: string;
  readonly asignaturas: readonly AsignaturaEnMarcha[];
  /** De cuál se está poniendo el profesor y de cuál el temario; si ya no está, de la primera. */
  readonly profesorDe: string;
  readonly temarioDe: string;
}

export const BORRADOR_DEL_CURSO = "curso-nuevo";

export const empezarCurso = (): CursoEnMarcha => ({
  paso: 0,
  centro: "",
  centroNombre: "",
  centroTipo: "",
  centroCiudad: "",
  nombre: "",
  nivel: "",
  cursoAcademico: cursoAcademicoPorDefecto(),
  empieza: "",
  acaba: "",
  porAnadir: "",
  asignaturas: [],
  profesorDe: "",
  temarioDe: "",
});

export const hayAlgoQuePerder = ({ nombre, nivel, centroNombre, asignaturas }: CursoEnMarcha): boolean =>
  asignaturas.length > 0 || [nombre, nivel, centroNombre].some((texto) => texto.trim() !== "");

/** Un bloqueo pilló el asistente abierto: lo escrito sigue ahí. */
export function hayUnCursoAMedias(): boolean {
  const curso = AlmacenDeBorradores.getState().borradores[BORRADOR_DEL_CURSO] as CursoEnMarcha | undefined;
  return curso !== undefined && hayAlgoQuePerder(curso);
}

export const fechasAlReves = ({ empieza, acaba }: CursoEnMarcha) => acabaAntesDeEmpezar(empieza, acaba);

/**
 * Lo escrito en el campo pasa a la lista. Al seguir al paso siguiente también: quien lo escribió cuenta con ello. La que se
 * ha quedado sin nombre y sin nada se quita: al final no dejaría crear el curso.
 */
export const anadirAsignatura = ({ porAnadir, asignaturas }: CursoEnMarcha, colores: readonly Color[]) => ({
  porAnadir: "",
  asignaturas: conEstas(asignaturas.filter(diceAlgo), separarAsignaturas(porAnadir), colores),
});

/** Lo que trae escrito una asignatura recién puesta. */
const SIN_TOCAR = {
  profesorNombre: "",
  profesorEmail: "",
  profesorTutorias: "",
  pesoExamen: "",
  pesoPracticas: "",
  notaMinima: "5",
  temario: "",
};
const CAMPOS = Object.keys(SIN_TOCAR) as (keyof typeof SIN_TOCAR)[];

const diceAlgo = (asignatura: AsignaturaEnMarcha) =>
  asignatura.nombre.trim() !== "" || CAMPOS.some((campo) => !["", SIN_TOCAR[campo]].includes(asignatura[campo].trim()));

/**
 * Las de una lista, una por línea o seguidas. Con una coma sola no se parte: hay asignaturas que la llevan en el nombre,
 * como «Biología, Geología y Ciencias Ambientales».
 */
export function separarAsignaturas(texto: string): readonly string[] {
  const lineas = quedarseConLosNombres(texto.split(/[\r\n;]+/));
  const [unica = "", ...otras] = lineas.filter((linea) => linea.trim() !== "");
  const seguidas = otras.length === 0 && unica.split(",").length > 2;
  return (seguidas ? unica.split(/,(?:\s*[ye]\s)?/) : lineas)
    .map((nombre) =>
      nombre
        .replace(/^\s*(?:[-–•·*]|\d+[.)])\s+/, "")
        .replace(CODIGO_DELANTE, "")
        .replace(CREDITOS_DETRAS, "")
        .trim(),
    )
    .filter((nombre) => nombre !== "");
}

const CODIGO_DELANTE = /^\s*\d{4,}[\s.:–-]+(?=\p{L})/u;
/** Sólo se mira desde donde empieza lo que separa: desde cada espacio de muchos seguidos, se tardaría una eternidad. */
const CREDITOS_DETRAS = /(?<![\s,:(–-])[\s,:(–-]+\d+(?:[.,]\d+)?\s*(?:ECTS|cr[eé]ditos?)(?!\p{L}).*$/iu;

const conEstas = (antes: readonly AsignaturaEnMarcha[], nombres: readonly string[], colores: readonly Color[]) => [
  ...antes,
  ...nombres.map((nombre, i): AsignaturaEnMarcha => ({
    clave: crypto.randomUUID(),
    nombre,
    color: colores[(antes.length + i) % colores.length] ?? "a1",
    ...SIN_TOCAR,
    lineas: 0,
  })),
];

/** Las de una titulación del catálogo, detrás de las que ya están y sin repetirlas. */
export function ponerAsignaturas(curso: CursoEnMarcha, nombres: readonly string[], colores: readonly Color[]) {
  const yaEstan = new Set(curso.asignaturas.map(({ nombre }) => nombre.trim().toLowerCase()));
  const nuevas = nombres.filter((nombre) => !yaEstan.has(nombre.toLowerCase()));
  return { asignaturas: conEstas(curso.asignaturas, nuevas, colores) };
}

/** Lo traído de otro curso conserva su estructura mientras nadie toque el texto. */
export const leerTemario = ({
  temario,
  traido,
}: Pick<AsignaturaEnMarcha, "temario" | "traido">): readonly LineaDeTemario[] =>
  traido?.texto === temario ? traido.lineas : temarioDesdeTexto(temario);

/** Los textos van como se han escrito: el núcleo los recorta y no guarda los que están en blanco. */
export const prepararCurso = (curso: CursoEnMarcha): CursoNuevo => ({
  centro:
    curso.centro === ""
      ? { nombre: curso.centroNombre, tipo: curso.centroTipo || null, ciudad: curso.centroCiudad }
      : { id: Number(curso.centro) },
  nombre: curso.nombre,
  nivel: curso.nivel,
  curso_academico: curso.cursoAcademico,
  fecha_inicio: curso.empieza,
  fecha_fin: curso.acaba,
  asignaturas: curso.asignaturas.map(prepararAsignatura),
});

const prepararAsignatura = (asignatura: AsignaturaEnMarcha): AsignaturaNueva => ({
  nombre: asignatura.nombre,
  color: asignatura.color,
  profesor: {
    nombre: asignatura.profesorNombre,
    email: asignatura.profesorEmail,
    tutorias: asignatura.profesorTutorias,
  },
  peso_examen: leerDecimal(asignatura.pesoExamen, 100) ?? null,
  peso_practicas: leerDecimal(asignatura.pesoPracticas, 100) ?? null,
  nota_minima: leerDecimal(asignatura.notaMinima, 10) ?? null,
  temario: leerTemario(asignatura),
});
