import type { CoberturaDeSecciones, NotaDeIdioma, SesionFeynman } from "../../../bridge/contrato/feynman.ts";
import { NIVELES_MCER } from "../../../comun/idioma.ts";
import { leerLista, leerObjeto } from "../../../comun/objetos.ts";
import { consultarTodas, consultarUna, ejecutar, insertarFila } from "../../datos/index.ts";
import { listaDe, objetoDe } from "../../ia/index.ts";
import { contarSecciones } from "./coberturaPorSecciones.ts";
import { leerErrores } from "./evaluarFeynman.ts";

type EnJson = "cobertura" | "huecos" | "errores" | "idioma_nota" | "cobertura_secciones";
type Fila = Omit<SesionFeynman, EnJson | "degradado"> & Readonly<Record<EnJson, string | null>> & { degradado: 0 | 1 };

const SESION = `SELECT f.*, a.nombre AS asignatura_nombre FROM feynman f
  LEFT JOIN asignaturas a ON a.id = f.asignatura_id`;
const LA_ULTIMA_PRIMERO = "ORDER BY f.creado_en DESC, f.id DESC";

const textosDe = (lista: readonly unknown[]): string[] => lista.filter((texto) => typeof texto === "string");
const textoDe = (valor: unknown): string => (typeof valor === "string" ? valor : "");

const leerFila = (fila: Fila): SesionFeynman => ({
  ...fila,
  cobertura: textosDe(leerLista(fila.cobertura)),
  huecos: textosDe(leerLista(fila.huecos)),
  errores: leerErrores(leerLista(fila.errores)),
  degradado: fila.degradado === 1,
  idioma_nota: leerNotaDeIdioma(fila.idioma_nota),
  cobertura_secciones: leerCobertura(fila.cobertura_secciones),
});

/** Las cuentas se hacen otra vez: las guardadas podrían no ser las de estos apartados. */
function leerCobertura(json: string | null): SesionFeynman["cobertura_secciones"] {
  const secciones = listaDe(leerObjeto(json)["secciones"])
    .map(objetoDe)
    .flatMap(({ titulo, como, terminos, dichos }): CoberturaDeSecciones["secciones"] => {
      if (typeof titulo !== "string") return [];
      return [
        {
          titulo,
          como: como === "tocada" || como === "no-sale" ? como : "no-se-puede-decir",
          terminos: textosDe(listaDe(terminos)),
          dichos: textosDe(listaDe(dichos)),
        },
      ];
    });
  return secciones.length === 0 ? null : contarSecciones(secciones);
}

function leerNotaDeIdioma(json: string | null): NotaDeIdioma | null {
  if (json === null) return null;
  const nota = leerObjeto(json);
  const coste = nota["coste_traduccion"];
  return {
    version_es: textoDe(nota["version_es"]),
    comentario: textoDe(nota["comentario"]),
    errores: listaDe(nota["errores"])
      .map(objetoDe)
      .flatMap(({ dijo, mejor, porque, porEncima }) => {
        if (typeof dijo !== "string" || typeof mejor !== "string") return [];
        return { dijo, mejor, porque: textoDe(porque), ...(typeof porEncima === "boolean" && { porEncima }) };
      }),
    dudosas: textosDe(listaDe(nota["dudosas"])),
    coste_traduccion: typeof coste === "number" ? coste : 0,
    techo: NIVELES_MCER.find((nivel) => nivel === nota["techo"]) ?? "B1",
  };
}

export const listarFeynman = (curso: number, cuantas = 30): SesionFeynman[] =>
  consultarTodas<Fila>(`${SESION} WHERE f.estudio_id = ? ${LA_ULTIMA_PRIMERO} LIMIT ?`, curso, cuantas).map(leerFila);

export function feynmanPorId(id: number): SesionFeynman | null {
  const fila = consultarUna<Fila>(`${SESION} WHERE f.id = ?`, id);
  return fila && leerFila(fila);
}

/** La última de un tema, sea del curso que sea. Sin su número, se busca por el título. */
export function ultimoFeynman(tema: number | null, titulo: string): SesionFeynman | null {
  const fila = consultarUna<Fila>(
    `${SESION} WHERE ${tema === null ? "f.tema_titulo" : "f.tema_id"} = ? ${LA_ULTIMA_PRIMERO} LIMIT 1`,
    tema ?? titulo,
  );
  return fila && leerFila(fila);
}

type SesionNueva = Omit<SesionFeynman, "id" | "creado_en" | "asignatura_nombre">;

export const guardarFeynman = (sesion: SesionNueva): number =>
  insertarFila("feynman", {
    ...sesion,
    cobertura: JSON.stringify(sesion.cobertura),
    huecos: JSON.stringify(sesion.huecos),
    errores: JSON.stringify(sesion.errores),
    idioma_nota: sesion.idioma_nota && JSON.stringify(sesion.idioma_nota),
    cobertura_secciones: sesion.cobertura_secciones && JSON.stringify(sesion.cobertura_secciones),
  });

export const borrarFeynman = (id: number): void => void ejecutar("DELETE FROM feynman WHERE id = ?", id);
