import { ErrorDeUso } from "../../comun/errores.ts";
import { LARGO_MAXIMO_DE_UN_APUNTE } from "../../comun/material/limites.ts";
import { canal, consulta, type Lector } from "../canal.ts";
import { esCierto, exigirEntero, exigirObjeto } from "../comprobadores.ts";
import { deCualquierCurso, nombrar, type Registro } from "../guarda.ts";

export type TipoDeApunte = "resumen" | "esquema" | "formulario" | "mapa" | "glosario" | "cronologia" | "manual";
/** «markmap» es un esquema en Markdown que se dibuja como mapa; «mermaid», la descripción de un diagrama. */
export type FormatoDeApunte = "markdown" | "markmap" | "mermaid";

export interface DatosDeApunte {
  readonly glosario: readonly { readonly termino: string; readonly definicion: string }[];
  readonly destacados: readonly string[];
  readonly dudas: readonly string[];
  readonly resumen: string;
  readonly recorte: { readonly usados: number; readonly total: number } | null;
  /** Las partes en que se repartió una fuente larga. */
  readonly partes?: readonly { readonly titulo: string; readonly con_apuntes: boolean }[];
  /** Número de orden de una continuación; el apunte principal no lo lleva. */
  readonly continuacion?: number;
}

export interface FilaDeApunte {
  readonly id: number;
  readonly tipo: TipoDeApunte;
  readonly titulo: string;
  readonly formato: FormatoDeApunte;
  readonly idioma: "es" | "en";
  readonly version: number;
  readonly favorito: 0 | 1;
  readonly editado_a_mano: 0 | 1;
  readonly hecho_solo: 0 | 1;
  readonly creado_en: string;
}

export interface Apunte {
  readonly id: number;
  readonly fuente_id: number | null;
  readonly asignatura_id: number | null;
  readonly estudio_id: number | null;
  readonly tema_id: number | null;
  readonly tipo: TipoDeApunte;
  readonly titulo: string;
  readonly contenido_md: string;
  readonly formato: FormatoDeApunte;
  readonly version: number;
  readonly apunte_anterior_id: number | null;
  readonly vigente: boolean;
  readonly editado_a_mano: boolean;
  readonly editado_en: string | null;
  readonly favorito: boolean;
  readonly idioma: "es" | "en";
  readonly apunte_gemelo_id: number | null;
  readonly nivel_mcer: string | null;
  readonly archivado_en: string | null;
  readonly datos: DatosDeApunte;
  readonly modelo: string | null;
  readonly apunte_origen_id: number | null;
  readonly hecho_solo: boolean;
  readonly esquema_solo_en: string | null;
  readonly preguntas_solas_en: string | null;
  readonly creado_en: string;
  readonly actualizado_en: string | null;
}

/** Sólo se tocan los campos que vienen; nada en el título o en el cuerpo los deja como están. */
export interface CambiosDeApunte {
  readonly titulo?: string | null;
  readonly contenido_md?: string | null;
  readonly favorito?: boolean;
}

interface FicheroExportado {
  readonly ruta: string;
  readonly tamano: number;
}

/** Lo que ha salido de escribir los apuntes de un material. */
export interface ResultadoDeApuntes {
  /** El apunte principal. */
  readonly id: number;
  /** Alguna parte la ha escrito el modelo barato, por el tope del mes. */
  readonly degradado: boolean;
  /** Avisos del profesor que han ido a su cuaderno. */
  readonly avisos: number;
  /** Los que había los editó el estudiante: siguen ahí, y éstos van al lado. */
  readonly respetaLosTuyos: boolean;
  /** Están a medias y los que había tienen más: siguen a la vista, y éstos van al lado. */
  readonly siguenLosDeAntes: boolean;
  readonly recorte: null;
  /** Minutos de la clase que llevan los apuntes, y los que se han quitado por no ser de ningún momento suyo. */
  readonly marcas: { readonly quedan: number; readonly quitadas: number };
  readonly partes: number;
  readonly partesSinApuntes: readonly string[];
  /** El fallo de la primera de ésas, si se puede decir: sin saberlo, rehacerlos sería pagar lo mismo otra vez. */
  readonly porQueFaltan: string | null;
  /** El principal y sus continuaciones. */
  readonly apuntes: number;
}

/** Lo que se mandaría para hacer los apuntes de un material, y lo que cuesta. */
export interface EstimacionDeApuntes {
  readonly caracteres: number;
  readonly usados: number;
  readonly centimos: number;
  readonly partes: readonly { readonly titulo: string; readonly caracteres: number }[];
  /** Si los últimos se quedaron a medias: las partes que no tienen apuntes, y lo que cuesta pedir sólo ésas. */
  readonly faltan: { readonly titulos: readonly string[]; readonly centimos: number } | null;
  /** Con lo que se va a pedir se llega al tope del mes, y lo último lo escribiría otro modelo. */
  readonly avisoDeTope: string | null;
}

export interface ResultadoDeEsquema {
  readonly id: number;
  readonly degradado: boolean;
}

export function exigirLargoDeApunte(contenido: string): string {
  if (contenido.length > LARGO_MAXIMO_DE_UN_APUNTE) {
    throw new ErrorDeUso(
      `Ese apunte tiene ${contenido.length} caracteres y caben ${LARGO_MAXIMO_DE_UN_APUNTE}. ` +
        "No se ha guardado nada: quita lo que sobre y vuelve a intentarlo.",
    );
  }
  return contenido;
}

/** El cuerpo entra tal cual, sin recortar: los espacios también son Markdown. */
const leerTextoTalCual =
  (campo: string): Lector<string | null> =>
  (valor) => {
    if (valor == null) return null;
    if (typeof valor !== "string") throw new ErrorDeUso(`${campo}: hace falta un texto`);
    return valor;
  };

const leerCambiosDeApunte: Lector<CambiosDeApunte> = (valor) => {
  const dados = exigirObjeto("Cambios")(valor);
  const titulo = leerTextoTalCual("El título")(dados.titulo);
  const contenido_md = leerTextoTalCual("El apunte")(dados.contenido_md);
  if (contenido_md !== null) exigirLargoDeApunte(contenido_md);
  return { titulo, contenido_md, ...(dados.favorito === undefined ? {} : { favorito: esCierto(dados.favorito) }) };
};

const leerApunteEscrito: Lector<{ readonly titulo: string; readonly contenido_md: string }> = (valor) => {
  const { titulo, contenido_md } = leerCambiosDeApunte(valor);
  return { titulo: titulo ?? "", contenido_md: contenido_md ?? "" };
};

const exigirIdDe = (registro: Registro, campo: string = registro) =>
  deCualquierCurso(nombrar(registro, exigirEntero(1, 1e12, campo)));

export const apuntes = {
  deFuente: consulta<(fuente: number) => FilaDeApunte[]>("apuntes:de-fuente", exigirIdDe("Material", "Fichero")),
  deAsignatura: consulta<(asignatura: number) => FilaDeApunte[]>("apuntes:de-asignatura", exigirIdDe("Asignatura")),
  /** Los de un material que ya se borró. */
  sinMaterial: consulta<(curso: number) => FilaDeApunte[]>("apuntes:sin-material", exigirIdDe("Curso")),
  obtener: consulta<(apunte: number) => Apunte | null>("apuntes:obtener", exigirIdDe("Apunte")),
  /**
   * Los de una fuente entera; tarda lo que tarden sus partes, y sigue aunque se deje la pantalla. Si se quedaron a medias
   * pide sólo lo que falta, salvo que se quieran de nuevo.
   */
  hacer: canal<(fuente: number, deNuevo?: boolean) => ResultadoDeApuntes>(
    "apuntes:hacer",
    exigirIdDe("Material", "Fichero"),
    esCierto,
  ),
  /** Uno del estudiante sobre un material. Devuelve el apunte. */
  escribir: canal<(fuente: number, apunte: { readonly titulo: string; readonly contenido_md: string }) => number>(
    "apuntes:escribir",
    exigirIdDe("Material", "Fichero"),
    leerApunteEscrito,
  ),
  esquema: canal<(apunte: number) => ResultadoDeEsquema>("apuntes:esquema", exigirIdDe("Apunte")),
  /** Nada si la fuente no tiene texto. */
  estimar: consulta<(fuente: number) => EstimacionDeApuntes | null>(
    "apuntes:estimar",
    exigirIdDe("Material", "Fichero"),
  ),
  /** En céntimos. */
  estimarEsquema: consulta<(apunte: number) => number | null>("apuntes:estimar-esquema", exigirIdDe("Apunte")),
  guardar: canal<(apunte: number, cambios: CambiosDeApunte) => void>(
    "apuntes:guardar",
    exigirIdDe("Apunte"),
    leerCambiosDeApunte,
  ),
  exportarMd: consulta<(apunte: number) => FicheroExportado | null>("apuntes:exportar-md", exigirIdDe("Apunte")),
  eliminar: canal<(apunte: number) => void>("apuntes:eliminar", exigirIdDe("Apunte")),
};
