import { type Paleta, paletasDeColor } from "../../../comun/aspecto/paletas.ts";
import { type AjustesGuardados, type Eleccion, validarAjusteDeAspecto } from "./valoresDeAspecto.ts";

/** Los seis ajustes que un ambiente pone, en el orden en que se guardan. */
const CLAVES_DE_AMBIENTE = [
  "aspecto_letra",
  "aspecto_densidad",
  "reloj_portada",
  "reloj_estilo",
  "portada_estilo",
] as const;

export type AjustesDeAmbiente = Readonly<{ tema_paleta: Paleta } & Record<(typeof CLAVES_DE_AMBIENTE)[number], string>>;

export interface Ambiente extends Eleccion {
  readonly ajustes: AjustesDeAmbiente;
}

function ambiente(clave: string, nombre: string, pie: string, tema_paleta: Paleta, resto: string): Ambiente {
  const valores = resto.split(" ");
  const ajustes = Object.fromEntries(CLAVES_DE_AMBIENTE.map((ajuste, i) => [ajuste, valores[i]]));
  return { clave, nombre, pie, ajustes: { tema_paleta, ...ajustes } as AjustesDeAmbiente };
}

export const ambientes: readonly Ambiente[] = [
  ambiente(
    "orvelio",
    "Orvelio",
    "Ciruela, letra de libro y reloj digital. El de siempre.",
    "ciruela",
    "clasica comoda digital fina banda",
  ),
  ambiente(
    "biblioteca",
    "Biblioteca",
    "Ámbar y madera, todo de libro y un reloj de agujas.",
    "ambar",
    "editorial amplia analogico clasico alta",
  ),
  ambiente(
    "invernadero",
    "Invernadero",
    "Verde salvia, letra limpia y la portada centrada.",
    "oliva",
    "sobria comoda analogico minimo centrada",
  ),
  ambiente(
    "madrugada",
    "Madrugada",
    "Azul de noche, compacto y números fijos.",
    "indigo",
    "sobria compacta digital mono banda",
  ),
  ambiente(
    "anden",
    "Andén",
    "Ciruela, títulos de periódico y el reloj de estación.",
    "ciruela",
    "editorial compacta analogico estacion banda",
  ),
];

export const leerPaleta = (guardada: string | undefined): Paleta =>
  paletasDeColor.find(({ clave }) => clave === guardada)?.clave ?? "ciruela";

function loQueHayPuesto(actuales: AjustesGuardados): AjustesDeAmbiente {
  const resto = CLAVES_DE_AMBIENTE.map((clave) => [clave, validarAjusteDeAspecto(actuales, clave)]);
  return { tema_paleta: leerPaleta(actuales["tema_paleta"]), ...Object.fromEntries(resto) } as AjustesDeAmbiente;
}

export interface CambioDeAmbiente {
  readonly escribir: AjustesDeAmbiente;
  /** Para poder volver a como estaba. */
  readonly antes: AjustesDeAmbiente;
}

export function prepararAmbiente(clave: string, actuales: AjustesGuardados): CambioDeAmbiente | null {
  const elegido = ambientes.find((ambienteSuyo) => ambienteSuyo.clave === clave);
  return elegido ? { escribir: elegido.ajustes, antes: loQueHayPuesto(actuales) } : null;
}

export function reconocerAmbiente(actuales: AjustesGuardados): string | null {
  const puesto = Object.entries(loQueHayPuesto(actuales));
  const igual = ({ ajustes }: Ambiente) =>
    puesto.every(([ajuste, valor]) => ajustes[ajuste as keyof AjustesDeAmbiente] === valor);
  return ambientes.find(igual)?.clave ?? null;
}
