import type { EjercicioReal, ParteDelExamen, VistaDeExamenes } from "../../../bridge/contrato/materias.ts";
import { type PiezaElegible, piezasElegibles, textoDeEleccion } from "../../../comun/materias/eleccion.ts";
import { escribirPuntos } from "../../piezas/prueba/index.ts";
import type { Examen } from "./marcas.ts";

export interface PiezaALaVista {
  readonly clave: string;
  /** Nada si el examen no la trae. */
  readonly ejercicio: EjercicioReal | null;
  readonly titulo: string | null;
}

export interface ParteALaVista {
  readonly parte: ParteDelExamen;
  readonly titulo: string;
  readonly grupo: string;
  /** Vacío si no hay nada que elegir. */
  readonly botones: readonly { readonly clave: string; readonly texto: string; readonly elegida: boolean }[];
  readonly estado: string | null;
  readonly piezas: readonly PiezaALaVista[];
}

/** «Comprensión lectora: «El huerto»» dice dos veces lo que ya pone arriba. */
const sinSuEntrada = (titulo: string) => titulo.replace(/^[^:]*:\s*/, "");

/** Debajo del nombre del ejercicio, sólo lo que no esté ya en él. */
const sinLoQueYaDice = (titulo: string, nombre: string): string | null =>
  titulo === nombre ? null : titulo.startsWith(`${nombre}: `) ? sinSuEntrada(titulo) : titulo;

/** El examen como es: sus partes, lo que se elige en cada una y los ejercicios elegidos. */
export const partesDelExamen = (
  { estructura, partes }: VistaDeExamenes,
  examen: Examen,
  elegidas: readonly string[],
  /** La parte en la que se ha querido elegir uno de más. */
  llena: string | null,
): ParteALaVista[] =>
  partes.map((parte) => {
    const piezas = piezasElegibles(estructura, parte);
    const suyas = piezas.filter(({ clave }) => elegidas.includes(clave));
    const seElige = piezas.length > parte.elige;
    const enSuExamen = ({ numero, opcion }: PiezaElegible) =>
      examen.ejercicios.find((uno) => uno.numero === numero && uno.opcion === opcion) ?? null;
    const nombreDe = ({ numero }: PiezaElegible) =>
      estructura.find((uno) => uno.numero === numero)?.nombre ?? `Ejercicio ${numero}`;
    const [unico, otro] = parte.ejercicios;
    const unSolo = otro === undefined ? estructura.find(({ numero }) => numero === unico) : undefined;
    return {
      parte,
      titulo: unSolo
        ? `Ejercicio ${unSolo.numero} · ${unSolo.nombre} · ${escribirPuntos(unSolo.puntos)} p`
        : `${parte.nombre} · ${textoDeEleccion(parte.elige, piezas.length)} · ${escribirPuntos(parte.elige * (piezas[0]?.puntos ?? 0))} p`,
      grupo: unSolo ? `Opción del ejercicio ${unSolo.numero}` : `Qué ${parte.nombre.toLowerCase()} haces`,
      botones: seElige
        ? piezas.map((pieza) => {
            const titulo = enSuExamen(pieza)?.titulo ?? "";
            const texto = pieza.opcion
              ? `Opción ${pieza.opcion}: ${titulo}`
              : [nombreDe(pieza), sinSuEntrada(titulo)].filter(Boolean).join(": ");
            return { clave: pieza.clave, texto, elegida: suyas.includes(pieza) };
          })
        : [],
      estado: seElige && parte.elige > 1 ? decirCuantas(parte, suyas.length, llena === parte.nombre) : null,
      piezas: suyas.map((pieza) => {
        const ejercicio = enSuExamen(pieza);
        const enVarios =
          ejercicio && `${nombreDe(pieza)} · ${escribirPuntos(pieza.puntos)} p · ${sinSuEntrada(ejercicio.titulo)}`;
        const enUno = ejercicio && !pieza.opcion ? sinLoQueYaDice(ejercicio.titulo, nombreDe(pieza)) : null;
        return { clave: pieza.clave, ejercicio, titulo: unSolo ? enUno : enVarios };
      }),
    };
  });

const decirCuantas = ({ elige }: ParteDelExamen, llevas: number, llena: boolean) =>
  llena ? `Ya haces ${elige}: quita una para cambiarla.` : `Marca las que haces: llevas ${llevas} de ${elige}.`;
