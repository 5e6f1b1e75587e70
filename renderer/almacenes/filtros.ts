import type { TipoDeNota } from "../../comun/curso/estudios.ts";
import { fechaLocalDeMarca } from "../../comun/tiempo/fechas.ts";
import { ESTADO_CON_ERROR } from "../../comun/material/limites.ts";
import { estadosDeFuente, type EstadoDeFuente } from "../../comun/material/materiales.ts";
import { esObjeto } from "../../comun/objetos.ts";
import { contar, plegarParaFiltrar } from "../../comun/texto/textos.ts";

/** El filtro de la Biblioteca: una parte la aplica el núcleo al listar y otra la pantalla sobre lo que recibe. */
export interface FiltroDeBiblioteca {
  readonly asignaturaId: number | null;
  readonly sinClasificar: boolean;
  readonly porRevisar: boolean;
  readonly tipo: string | null;
  readonly estado: EstadoDeFuente | typeof ESTADO_CON_ERROR | null;
  /** Un tema, o «sin» para lo que no tiene ninguno. */
  readonly tema: number | "sin" | null;
  readonly apuntes: "con" | "sin" | null;
  readonly desde: string | null;
  readonly hasta: string | null;
  readonly texto: string;
}

export const filtroDeBibliotecaVacio: FiltroDeBiblioteca = {
  asignaturaId: null,
  sinClasificar: false,
  porRevisar: false,
  tipo: null,
  estado: null,
  tema: null,
  apuntes: null,
  desde: null,
  hasta: null,
  texto: "",
};

/** Al cambiar uno de éstos hay que volver a pedir la lista. */
export const camposDelFiltroDelNucleo = ["asignaturaId", "tipo", "estado", "sinClasificar", "porRevisar"] as const;

/** Lo que se mira de un material para decidir si pasa el filtro. */
interface FuenteFiltrable {
  readonly titulo?: string | null;
  readonly nombre_original?: string | null;
  readonly asignatura_nombre?: string | null;
  readonly tema_titulo?: string | null;
  readonly tema_id: number | null;
  readonly tipo: string;
  readonly estado: string;
  readonly n_apuntes: number;
  readonly creado_en: string | null;
}

type FiltroEnLaVentana = Pick<FiltroDeBiblioteca, "tema" | "apuntes" | "texto"> &
  Partial<Pick<FiltroDeBiblioteca, "tipo" | "estado" | "desde" | "hasta">>;

const estaPuesto = (valor: unknown) =>
  typeof valor === "string" ? valor.trim() !== "" : valor != null && valor !== false;

const algunoPuesto = (filtro: object) => Object.values(filtro).some(estaPuesto);

export const hayFiltroDeBiblioteca = (filtro: FiltroDeBiblioteca) => algunoPuesto(filtro);

export function contarFiltrosPuestos(filtro: FiltroDeBiblioteca): number {
  const grupos = [
    [filtro.asignaturaId, filtro.sinClasificar, filtro.porRevisar],
    [filtro.tipo],
    [filtro.estado],
    [filtro.tema],
    [filtro.apuntes],
    [filtro.desde, filtro.hasta],
    [filtro.texto],
  ];
  return grupos.filter((grupo) => grupo.some(estaPuesto)).length;
}

export function filtroParaElNucleo(filtro: FiltroDeBiblioteca) {
  const { tipo, estado, sinClasificar, porRevisar } = filtro;
  const asignaturaId = sinClasificar || porRevisar ? null : filtro.asignaturaId;
  return { asignaturaId, tipo, estado, sinClasificar, porRevisar };
}

/** Lo que queda por mirar en una lista que el núcleo ya ha filtrado. */
function filtroEnLaVentana(filtro: FiltroDeBiblioteca): FiltroEnLaVentana {
  const { apuntes, texto, desde, hasta } = filtro;
  const tema = filtro.asignaturaId === null ? null : filtro.tema;
  return { tipo: null, estado: null, tema, apuntes, texto, desde, hasta };
}

export function filtrarFuentes<T extends FuenteFiltrable>(fuentes: readonly T[], filtro: FiltroEnLaVentana): T[] {
  const buscado = plegarParaFiltrar(filtro.texto.trim());
  return fuentes.filter(
    (fuente) =>
      (!filtro.tipo || fuente.tipo === filtro.tipo) &&
      (!filtro.estado || fuente.estado === filtro.estado) &&
      (!filtro.tema || fuente.tema_id === (filtro.tema === "sin" ? null : filtro.tema)) &&
      (!filtro.apuntes || fuente.n_apuntes > 0 === (filtro.apuntes === "con")) &&
      contieneTexto(fuente, buscado) &&
      estaEntreFechas(fuente.creado_en, filtro.desde, filtro.hasta),
  );
}

export const filtrarFuentesSinAsignatura = <T extends FuenteFiltrable>(
  fuentes: readonly T[],
  filtro: FiltroDeBiblioteca,
) => filtrarFuentes(fuentes, filtroEnLaVentana(filtro));

function contieneTexto(fuente: FuenteFiltrable, buscado: string): boolean {
  if (buscado === "") return true;
  const donde = [fuente.titulo, fuente.nombre_original, fuente.asignatura_nombre, fuente.tema_titulo];
  return donde.some((texto) => texto && plegarParaFiltrar(texto).includes(buscado));
}

function estaEntreFechas(creado: string | null, desde?: string | null, hasta?: string | null): boolean {
  if (!desde && !hasta) return true;
  const dia = creado && fechaLocalDeMarca(creado);
  return Boolean(dia) && (!desde || dia! >= desde) && (!hasta || dia! <= hasta);
}

export const contarMateriales = (mostrados: number, total: number) =>
  `${mostrados === total ? "" : `${mostrados} de `}${contar(total, "material", "materiales")}`;

function fechaDeFiltro(valor: unknown): string | null {
  if (typeof valor !== "string" || !/^\d{4}-\d{2}-\d{2}$/.test(valor)) return null;
  return Number.isNaN(Date.parse(`${valor}T12:00:00`)) ? null : valor;
}

/** El filtro guardado de la ventana. Asignatura y tema sólo valen en el curso en que se eligieron. */
export function restaurarFiltroDeBiblioteca(guardado: unknown, cursoId: number | null): FiltroDeBiblioteca {
  if (!esObjeto(guardado)) return { ...filtroDeBibliotecaVacio };
  const filtro = esObjeto(guardado["filtro"]) ? guardado["filtro"] : {};
  const asignaturaId = cursoId !== null && guardado["curso"] === cursoId ? leerId(filtro["asignaturaId"]) : null;
  const sinClasificar = filtro["sinClasificar"] === true;
  const { tipo, tema, apuntes, texto } = filtro;
  return {
    asignaturaId,
    sinClasificar,
    porRevisar: filtro["porRevisar"] === true && !sinClasificar,
    tipo: typeof tipo === "string" && tipo !== "" && tipo.length <= 20 ? tipo : null,
    estado: ESTADOS_FILTRABLES.find((estado) => estado === filtro["estado"]) ?? null,
    tema: asignaturaId === null ? null : tema === "sin" ? "sin" : leerId(tema),
    apuntes: apuntes === "con" || apuntes === "sin" ? apuntes : null,
    desde: fechaDeFiltro(filtro["desde"]),
    hasta: fechaDeFiltro(filtro["hasta"]),
    texto: typeof texto === "string" ? texto.slice(0, 200) : "",
  };
}

const ESTADOS_FILTRABLES: readonly FiltroDeBiblioteca["estado"][] = [
  ...estadosDeFuente.map(({ valor }) => valor),
  ESTADO_CON_ERROR,
];

const leerId = (valor: unknown) => (Number.isInteger(valor) && (valor as number) > 0 ? (valor as number) : null);

/** El filtro de la pestaña Material de una asignatura. */
export interface FiltroDeMaterial {
  readonly tipo: string | null;
  readonly estado: EstadoDeFuente | null;
  readonly tema: number | "sin" | null;
  readonly apuntes: "con" | "sin" | null;
  readonly texto: string;
  readonly desde?: string | null;
  readonly hasta?: string | null;
}

export const filtroDeMaterialVacio: FiltroDeMaterial = {
  tipo: null,
  estado: null,
  tema: null,
  apuntes: null,
  texto: "",
};

export const hayFiltroDeMaterial = (filtro: FiltroDeMaterial) => algunoPuesto(filtro);

/** El filtro de la pestaña Notas de una asignatura. */
export interface FiltroDeNotas {
  readonly tipo: TipoDeNota | null;
  readonly estado: "pendientes" | "resueltas" | null;
  readonly quien: "mia" | "orvela" | null;
  readonly texto: string;
}

export const filtroDeNotasVacio: FiltroDeNotas = { tipo: null, estado: null, quien: null, texto: "" };

export const hayFiltroDeNotas = (filtro: FiltroDeNotas) => algunoPuesto(filtro);

interface NotaFiltrable {
  readonly tipo: TipoDeNota;
  readonly texto: string;
  readonly resuelta: 0 | 1;
  readonly escrita_por: string | null;
  readonly profesor_nombre: string | null;
}

export function filtrarNotas<T extends NotaFiltrable>(notas: readonly T[], filtro: FiltroDeNotas): T[] {
  const buscado = plegarParaFiltrar(filtro.texto.trim());
  return notas.filter(
    ({ tipo, texto, resuelta, escrita_por, profesor_nombre }) =>
      (!filtro.tipo || tipo === filtro.tipo) &&
      (!filtro.estado || (resuelta === 1) === (filtro.estado === "resueltas")) &&
      (!filtro.quien || (escrita_por === "orvela") === (filtro.quien === "orvela")) &&
      [texto, profesor_nombre ?? ""].some((donde) => plegarParaFiltrar(donde).includes(buscado)),
  );
}
