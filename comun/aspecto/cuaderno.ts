import { IDENTIDAD } from "../identidad.ts";
import { paletasDeColor } from "./paletas.ts";

// Cómo se viste el Diario: el cuaderno, los sellos de un día y la portada de un mes.

export const PAPELES = [
  { clave: "liso", nombre: "Liso" },
  { clave: "pautado", nombre: "Pautado" },
  { clave: "margen", nombre: "Pautado con margen" },
  { clave: "cuadricula", nombre: "Cuadriculado" },
  { clave: "puntos", nombre: "De puntos" },
] as const;

export const LETRAS_DEL_DIARIO = [
  { clave: "libro", nombre: "De libro" },
  { clave: "titular", nombre: "De titular" },
  { clave: "limpia", nombre: "Limpia" },
  { clave: "maquina", nombre: "De máquina" },
] as const;

export const ANCHOS_DEL_DIARIO = [
  { clave: "estrecha", nombre: "Estrecha" },
  { clave: "normal", nombre: "Normal" },
  { clave: "ancha", nombre: "Ancha" },
] as const;

export const TAMANOS_DEL_DIARIO = [
  { clave: "normal", nombre: "Normal" },
  { clave: "grande", nombre: "Grande" },
] as const;

/** La primera sigue a la del resto del programa. */
export const PALETAS_DEL_DIARIO = [
  { clave: "orvela", nombre: `La de ${IDENTIDAD.nombre}` },
  ...paletasDeColor.map(({ clave, nombre }) => ({ clave, nombre })),
] as const;

export const CARAS = [
  { clave: "ninguna", nombre: "Sin portada" },
  { clave: "lomo", nombre: "Con lomo" },
  { clave: "cinta", nombre: "Con cinta" },
  { clave: "esquinas", nombre: "Con cantoneras" },
  { clave: "rayas", nombre: "De rayas" },
] as const;

export const SELLOS = [
  { clave: "hoja", nombre: "Hoja" },
  { clave: "luna", nombre: "Luna" },
  { clave: "sol", nombre: "Sol" },
  { clave: "nube", nombre: "Nube" },
  { clave: "ola", nombre: "Ola" },
  { clave: "taza", nombre: "Taza" },
  { clave: "llave", nombre: "Llave" },
  { clave: "flor", nombre: "Flor" },
  { clave: "estrella", nombre: "Estrella" },
  { clave: "sobre", nombre: "Sobre" },
] as const;
export type Sello = (typeof SELLOS)[number]["clave"];
export const MAXIMO_DE_SELLOS = 3;

export const PORTADAS = [
  { clave: "ninguna", nombre: "Sin portada" },
  { clave: "ramas", nombre: "Ramas" },
  { clave: "olas", nombre: "Olas" },
  { clave: "lluvia", nombre: "Lluvia" },
  { clave: "cuadros", nombre: "Cuadros" },
  { clave: "arcos", nombre: "Arcos" },
  { clave: "constelacion", nombre: "Constelación" },
] as const;
export type PortadaDelMes = (typeof PORTADAS)[number]["clave"];

export const OPCIONES_DEL_ASPECTO = {
  papel: PAPELES,
  letra: LETRAS_DEL_DIARIO,
  ancho: ANCHOS_DEL_DIARIO,
  tamano: TAMANOS_DEL_DIARIO,
  paleta: PALETAS_DEL_DIARIO,
  cara: CARAS,
} as const;

type OpcionesElegidas = {
  readonly [Campo in keyof typeof OPCIONES_DEL_ASPECTO]: (typeof OPCIONES_DEL_ASPECTO)[Campo][number]["clave"];
};

export interface AspectoDelDiario extends OpcionesElegidas {
  /** El que le ha puesto su dueño; vacío si ninguno. */
  readonly nombre: string;
}

export const ASPECTO_DE_FABRICA: AspectoDelDiario = {
  papel: "liso",
  letra: "libro",
  ancho: "normal",
  tamano: "normal",
  paleta: "orvela",
  cara: "ninguna",
  nombre: "",
};

export const LARGO_DEL_NOMBRE_DEL_CUADERNO = 60;

export const limpiarNombreDelCuaderno = (nombre: string): string =>
  nombre
    .replace(/[\s\p{Cc}]+/gu, " ")
    .trim()
    .slice(0, LARGO_DEL_NOMBRE_DEL_CUADERNO)
    .replace(/[\uD800-\uDBFF]$/, ""); // medio emoji cortado

/** AAAA-MM, de 2000 a 2199. */
export const esMesDePortada = (mes: string): boolean => /^2[01]\d{2}-(0[1-9]|1[0-2])$/.test(mes);
