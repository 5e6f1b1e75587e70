import type { DatosDeApunte } from "../../bridge/contrato/apuntes.ts";
import { esObjeto } from "../../comun/objetos.ts";
import { leerObjeto } from "./procedencia.ts";

export const DATOS_DE_APUNTE_VACIOS: DatosDeApunte = {
  glosario: [],
  destacados: [],
  dudas: [],
  resumen: "",
  recorte: null,
};

export function leerDatosDeApunte(json: string | null): DatosDeApunte {
  const { glosario, destacados, dudas, resumen, recorte, partes, continuacion } = leerObjeto(json);
  const lista = <T>(valor: unknown): readonly T[] => (Array.isArray(valor) ? valor : []);
  return {
    glosario: lista(glosario),
    destacados: lista(destacados),
    dudas: lista(dudas),
    resumen: typeof resumen === "string" ? resumen : "",
    recorte: esRecorte(recorte) ? { usados: recorte.usados, total: recorte.total } : null,
    ...(Array.isArray(partes) && { partes: partes.filter(esParte) }),
    ...(typeof continuacion === "number" && { continuacion }),
  };
}

const esRecorte = (valor: unknown): valor is NonNullable<DatosDeApunte["recorte"]> =>
  esObjeto(valor) && typeof valor.usados === "number" && typeof valor.total === "number";

const esParte = (valor: unknown): valor is NonNullable<DatosDeApunte["partes"]>[number] =>
  esObjeto(valor) && typeof valor.titulo === "string" && typeof valor.con_apuntes === "boolean";
