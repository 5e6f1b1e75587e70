import { esObjeto } from "../../../comun/objetos.ts";
import { type LenguaDeOposicion, letrasDeOpcion } from "../../../comun/oposiciones/paquete.ts";
import { existeElDia } from "../../../comun/tiempo/fechas.ts";
import { LARGO_DE_UN_ID } from "./limites.ts";
import { llevaHtml } from "./llevaHtml.ts";

export type Apuntar = (donde: string, que: string) => void;
export type Ficha = Readonly<Record<string, unknown>>;

/** Un valor de un fichero ajeno dentro de una frase: puede faltar, ser enorme o no dejarse escribir. */
export function citar(valor: unknown): string {
  const texto = typeof valor === "string" ? valor : (JSON.stringify(valor) ?? "nada");
  return texto.length > 80 ? `${texto.slice(0, 79)}…` : texto;
}

const ENLACE = /^https?:\/\/[^\s<>"]+$/;

/** Comprueba los campos de un sitio del paquete, y apunta allí lo que esté mal. Los ids son únicos en el paquete entero. */
export function crearComprobador(apuntar: Apuntar) {
  const vistos = new Set<string>();
  return (donde: string) => {
    const mal = (que: string) => apuntar(donde, que);

    function texto(valor: unknown, campo: string, { puedeFaltar = false } = {}): valor is string {
      if (typeof valor !== "string") return no(`${campo} tiene que ser un texto`);
      if (valor.trim() === "" && !puedeFaltar) return no(`${campo} está vacío`);
      if (llevaHtml(valor)) mal(`${campo} lleva HTML o entidades sueltas`);
      return true;
    }
    const no = (que: string): false => {
      mal(que);
      return false;
    };

    /** `soloEn`, si basta con que esté en la lengua del examen. */
    function bilingue(valor: unknown, campo: string, soloEn?: LenguaDeOposicion): valor is Ficha {
      if (!esObjeto(valor)) return no(`${campo} tiene que ir en las dos lenguas ({ es, ca })`);
      const enUna = (lengua: LenguaDeOposicion) =>
        texto(valor[lengua], `${campo} (${lengua})`, { puedeFaltar: soloEn !== undefined && soloEn !== lengua });
      const es = enUna("es");
      return enUna("ca") && es;
    }

    function lista(valor: unknown, campo: string, minimo: number, maximo: number): readonly unknown[] {
      if (!Array.isArray(valor)) {
        mal(`${campo} tiene que ser una lista`);
        return [];
      }
      if (valor.length < minimo) mal(`${campo} tiene que traer al menos ${minimo}`);
      if (valor.length > maximo) mal(`${campo} trae ${valor.length}, y el tope es ${maximo}`);
      return valor.slice(0, maximo);
    }

    function numero(valor: unknown, campo: string, minimo: number, maximo: number, entero = false): valor is number {
      const vale = typeof valor === "number" && valor >= minimo && valor <= maximo;
      if (vale && (!entero || Number.isInteger(valor))) return true;
      return no(`${campo} tiene que ser un número ${entero ? "entero " : ""}de ${minimo} a ${maximo}`);
    }

    return {
      mal,
      ficha: (valor: unknown, cual = ""): valor is Ficha => esObjeto(valor) || no(`${cual} no es un objeto`.trim()),
      texto,
      bilingue,
      lista,
      numero,
      entero: (valor: unknown, campo: string, minimo: number, maximo: number) =>
        numero(valor, campo, minimo, maximo, true),
      enlace(valor: unknown, campo: string, { puedeFaltar = false } = {}): void {
        if (typeof valor !== "string") mal(`${campo} falta o no es un texto (tiene que ser un enlace http(s))`);
        else if (!ENLACE.test(valor) && !(puedeFaltar && valor === "")) mal(`${campo} no es un enlace http(s)`);
      },
      fecha(valor: unknown, campo: string): void {
        if (typeof valor !== "string" || !existeElDia(valor)) mal(`${campo} no es una fecha AAAA-MM-DD`);
      },
      unico(id: string): void {
        if (vistos.has(id)) mal(`el identificador ${citar(id)} está repetido`);
        vistos.add(id);
      },
      buena(valor: unknown, cuantas: number): void {
        const cual = letrasDeOpcion.findIndex((letra) => letra === valor);
        if (cual < 0) mal(`la buena («${citar(valor)}») no es una letra de la a a la e`);
        else if (cual >= cuantas) mal(`la buena es la ${letrasDeOpcion[cual]}, y sólo hay ${cuantas} opciones`);
      },
      siONo(valor: unknown, que: string): void {
        if (typeof valor !== "boolean") mal(que);
      },
    };
  };
}

export type Comprobador = ReturnType<typeof crearComprobador>;

/** Los ids propios dicen de quién son: «T01.2» es del T01, y «S-T01-001-3», del supuesto S-T01-001. */
export const idConPrefijo = (id: unknown, prefijo: string, resto = /^\d+$/): id is string =>
  typeof id === "string" &&
  id.length <= LARGO_DE_UN_ID &&
  id.startsWith(prefijo) &&
  resto.test(id.slice(prefijo.length));

export const nombrarOpcion = (posicion: number): string => letrasDeOpcion[posicion] ?? String(posicion + 1);
