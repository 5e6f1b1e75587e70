import { ErrorDeUso } from "../comun/errores.ts";
import { conComa } from "../comun/texto/numeros.ts";
import { existeElDia } from "../comun/tiempo/fechas.ts";
import type { Lector } from "./canal.ts";
import { nombrar, type Registro } from "./guarda.ts";

/** Tamaños máximos de lo que entra por el puente; las longitudes se miden en unidades UTF-16. */
export const LIMITES_DE_ENTRADA = {
  nombre: 140,
  corto: 200,
  medio: 2000,
  largo: 8192,
  temasPorAlta: 400,
  asignaturasPorAlta: 60,
  cursoAcademico: 20,
  listaGrande: 2000,
} as const;

export const RANURAS_DE_COLOR = ["a1", "a2", "a3", "a4", "a5", "a6", "a7", "a8"] as const;
export type RanuraDeColor = (typeof RANURAS_DE_COLOR)[number];

const noDado = (valor: unknown) => valor == null || (typeof valor === "string" && valor.trim() === "");

/** Sólo números y textos con un número dentro: «true» o una lista no son cantidades. */
function aNumero(valor: unknown): number {
  if (typeof valor === "number") return valor;
  return typeof valor === "string" && valor.trim() !== "" ? Number(valor) : NaN;
}

export const exigirTexto =
  (maximo: number, campo: string): Lector<string> =>
  (valor) => {
    if (typeof valor !== "string") throw new ErrorDeUso(`${campo}: hace falta un texto`);
    const texto = leerTextoOpcional(maximo, campo)(valor);
    if (texto === null) throw new ErrorDeUso(`${campo}: no puede estar vacío`);
    return texto;
  };

export const leerTextoOpcional =
  (maximo: number, campo: string): Lector<string | null> =>
  (valor) => {
    if (valor == null) return null;
    if (typeof valor !== "string") throw new ErrorDeUso(`${campo}: hace falta un texto`);
    const texto = valor.trim();
    if (texto.length > maximo) throw new ErrorDeUso(`${campo}: pasa de ${maximo} caracteres`);
    return texto === "" ? null : texto;
  };

/** Para claves y frases que se buscan tal cual: lo que no es un texto no coincide con ninguna. */
export const leerSiEsTexto: Lector<string> = (valor) => (typeof valor === "string" ? valor : "");

const leerId =
  (campo: string): Lector<number> =>
  (valor) => {
    const id = aNumero(valor);
    if (!Number.isInteger(id) || id <= 0) throw new ErrorDeUso(`${campo} inválido`);
    return id;
  };

/** El número de un registro. En un canal que cambia algo, tiene que poderse tocar: lo dice `guarda.ts`. */
export const exigirId = (registro: Registro, campo: string = registro): Lector<number> =>
  nombrar(registro, leerId(campo));

/** De lo que cuelga algo, si cuelga de algo. */
export const leerIdOpcional = (registro: Registro, campo?: string): Lector<number | null> =>
  opcional(exigirId(registro, campo));

export const leerNumeroOpcional =
  (minimo: number, maximo: number, campo: string): Lector<number | null> =>
  (valor) => {
    if (noDado(valor)) return null;
    const numero = aNumero(valor);
    if (!Number.isFinite(numero)) throw new ErrorDeUso(`${campo}: hace falta un número`);
    if (numero < minimo || numero > maximo) {
      throw new ErrorDeUso(`${campo}: tiene que estar entre ${conComa(minimo)} y ${conComa(maximo)}`);
    }
    return numero;
  };

export const exigirEntero =
  (minimo: number, maximo: number, campo: string): Lector<number> =>
  (valor) => {
    const numero = leerNumeroOpcional(minimo, maximo, campo)(valor);
    if (numero === null) throw new ErrorDeUso(`${campo}: hace falta un número`);
    if (!Number.isInteger(numero)) throw new ErrorDeUso(`${campo}: tiene que ser un número entero`);
    return numero;
  };

export const esCierto: Lector<boolean> = (valor) => valor === true || valor === 1 || valor === "1";

/** Para las operaciones en las que sólo un «true» exacto enciende algo. */
export const soloVerdadero: Lector<boolean> = (valor) => valor === true;

/** Algo que se enciende o se apaga, con la frase que lo pide. */
export const exigirSiONo =
  (frase: string): Lector<boolean> =>
  (valor) => {
    if (typeof valor !== "boolean") throw new ErrorDeUso(frase);
    return valor;
  };

export const exigirObjeto =
  <T extends object = Record<string, unknown>>(campo: string): Lector<T> =>
  (valor) => {
    if (valor === null || typeof valor !== "object" || Array.isArray(valor)) {
      throw new ErrorDeUso(`${campo}: hace falta un objeto`);
    }
    return valor as T;
  };

export const exigirLista =
  <T = unknown>(maximo: number, campo: string, leerElemento?: Lector<T>): Lector<T[]> =>
  (valor) => {
    if (!Array.isArray(valor)) throw new ErrorDeUso(`${campo}: hace falta una lista`);
    if (valor.length > maximo) throw new ErrorDeUso(`${campo}: no puede tener más de ${maximo} elementos`);
    return leerElemento ? valor.map((elemento) => leerElemento(elemento)) : (valor as T[]);
  };

/** Los textos de una lista; lo demás se deja fuera sin decir nada. */
export const leerSoloTextos: Lector<string[]> = (valor) =>
  Array.isArray(valor) ? valor.filter((elemento) => typeof elemento === "string") : [];

export const exigirUnoDe = <T extends string>(permitidos: readonly T[], campo: string): Lector<T> =>
  unoDe(permitidos, `${campo}: valor no permitido`);

/** Como `exigirUnoDe`, con una frase propia. */
export const unoDe =
  <T extends string>(valores: readonly T[], frase: string): Lector<T> =>
  (valor) => {
    const elegido = valores.find((uno) => uno === valor);
    if (elegido === undefined) throw new ErrorDeUso(frase);
    return elegido;
  };

export const leerFechaOpcional =
  (campo: string): Lector<string | null> =>
  (valor) => {
    const texto = leerTextoOpcional(10, campo)(valor);
    if (texto !== null && !/^\d{4}-\d{2}-\d{2}$/.test(texto)) {
      throw new ErrorDeUso(`${campo}: la fecha va como AAAA-MM-DD`);
    }
    return texto;
  };

export const leerRanuraDeColor: Lector<RanuraDeColor | null> = (valor) => {
  const texto = leerTextoOpcional(7, "Color")(valor);
  if (texto !== null && !RANURAS_DE_COLOR.includes(texto as RanuraDeColor)) {
    throw new ErrorDeUso("Color: sólo valen las ranuras a1..a8");
  }
  return texto as RanuraDeColor | null;
};

export const leerFechaDeAgenda =
  (campo: string): Lector<string> =>
  (valor) => {
    const texto = exigirTexto(40, campo)(valor);
    const tieneForma = /^\d{4}-\d{2}-\d{2}(T[\d:.+\-Z]{4,20})?$/.test(texto);
    if (!tieneForma || !existeElDia(texto.slice(0, 10)) || Number.isNaN(Date.parse(texto))) {
      throw new ErrorDeUso(`${campo}: esa fecha no la entiendo.`);
    }
    return texto;
  };

export const leerFechaDeAgendaOpcional =
  (campo: string): Lector<string | null> =>
  (valor) =>
    noDado(valor) ? null : leerFechaDeAgenda(campo)(valor);

/** Lo que falta toma su valor de siempre; lo que viene se lee como siempre. */
export const conDefecto =
  <T>(leer: Lector<T>, defecto: T): Lector<T> =>
  (valor) =>
    valor == null ? defecto : leer(valor);

/** Un campo que se puede dejar en blanco. */
export const opcional =
  <T>(leer: Lector<T>): Lector<T | null> =>
  (valor) =>
    noDado(valor) ? null : leer(valor);

/** Un campo que no se puede dejar en blanco, con la frase que lo dice. */
export const necesario =
  <T>(leer: Lector<T | null>, frase: string): Lector<T> =>
  (valor) => {
    const leido = leer(valor);
    if (leido === null) throw new ErrorDeUso(frase);
    return leido;
  };

/** Para valores que comprueba la propia operación porque sus frases dependen de lo guardado. */
export const sinComprobar = <T = unknown>(valor: unknown): T => valor as T;

type Campos = Readonly<Record<string, Lector<unknown>>>;
type Ficha<C extends Campos> = { [K in keyof C]: ReturnType<C[K]> };

/** Una ficha entera: cada campo pasa por su lector, venga o no, en el orden en que están escritos. */
export const leerFicha =
  <C extends Campos>(campo: string, campos: C): Lector<Ficha<C>> =>
  (valor) => {
    const ficha = exigirObjeto(campo)(valor);
    return Object.fromEntries(Object.entries(campos).map(([clave, leer]) => [clave, leer(ficha[clave])])) as Ficha<C>;
  };

/** Unos cambios: sólo pasan los campos que vienen, y lo que no se nombra no se toca. */
export const leerCambios =
  <C extends Campos>(campo: string, campos: C): Lector<Partial<Ficha<C>>> =>
  (valor) => {
    const parche = exigirObjeto(campo)(valor);
    const traidos = Object.entries(campos).filter(([clave]) => parche[clave] !== undefined);
    return Object.fromEntries(traidos.map(([clave, leer]) => [clave, leer(parche[clave])])) as Partial<Ficha<C>>;
  };

/** Unos cambios que dicen, con su `id`, de quién son. */
export const leerCambiosConId =
  <C extends Campos>(campo: Registro, campos: C): Lector<{ id: number } & Partial<Ficha<C>>> =>
  (valor) => ({ id: exigirId(campo)(exigirObjeto(campo)(valor)["id"]), ...leerCambios(campo, campos)(valor) });

export function elegirCampos<T extends object, K extends keyof T>(
  objeto: T,
  claves: readonly K[],
): Partial<Pick<T, K>> {
  const elegidos: Partial<Pick<T, K>> = {};
  for (const clave of claves) {
    if (Object.hasOwn(objeto, clave) && objeto[clave] !== undefined) elegidos[clave] = objeto[clave];
  }
  return elegidos;
}
