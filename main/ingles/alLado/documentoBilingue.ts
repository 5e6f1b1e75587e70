import { exigirEntero } from "../../../bridge/comprobadores.ts";
import type { DocumentoEnIngles, ParteTraducida, PlanDelDocumento } from "../../../bridge/contrato/ingles.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { pareceIngles, proporcionDeIngles } from "../../../comun/ingles/proporcionDeIngles.ts";
import { exigirApunte, obtenerFuente } from "../../biblioteca/index.ts";
import { asignaturasDelCurso, cursoActivo } from "../../cursos/index.ts";
import { type BloqueDeTexto, partirEnBloques, repartirBloques } from "./bloques.ts";
import { avisoDeEmparejado } from "./emparejarTraducciones.ts";
import { estimadorDePartes, traducirAlLado } from "./traducirAlLado.ts";

interface TextoQueSeLee {
  readonly titulo: string;
  readonly texto: string;
  readonly asignatura_id: number | null;
  /** Por qué no hay nada que poner al lado, si se sabe sin mirar el texto. */
  readonly porque: string | null;
}

/** Un documento en inglés partido para traducirlo poco a poco, con lo que cuesta cada parte. */
export const documentoBilingue = (peticion: DocumentoEnIngles): PlanDelDocumento => partirDocumento(peticion).plan;

/** Se parte otra vez, por si el texto ha cambiado: lo que se traduce es lo de ahora. */
export async function traducirParte(peticion: DocumentoEnIngles & { readonly parte: number }): Promise<ParteTraducida> {
  const { plan, bloques } = partirDocumento(peticion);
  if (plan.porque !== null) throw new ErrorDeUso(plan.porque);
  const parte = exigirEntero(0, plan.partes.length - 1, "Parte")(peticion.parte);
  const { emparejado, costeCentimos } = await traducirAlLado({ ...plan, bloques }, plan.partes[parte]!);
  return { parte, parejas: emparejado.parejas, costeCentimos, aviso: avisoDeEmparejado(emparejado) };
}

function partirDocumento(peticion: DocumentoEnIngles): {
  readonly plan: PlanDelDocumento;
  readonly bloques: readonly BloqueDeTexto[];
} {
  const { titulo, texto, asignatura_id, porque } = leerDocumento(peticion);
  const asignatura = nombreEnElCurso(asignatura_id);
  const bloques = partirEnBloques(texto);
  const estimar = estimadorDePartes({ bloques, asignatura });
  const partes = repartirBloques(bloques).map((parte, n) => ({ n, ...parte, centimos: estimar(parte) }));
  const plan = {
    titulo,
    asignatura,
    parteInglesa: proporcionDeIngles(texto),
    partes,
    centimosEnTotal: partes.reduce((suma, { centimos }) => suma + centimos, 0),
    porque: porque ?? porQueNoEsIngles(texto),
  };
  return { plan, bloques };
}

function leerDocumento({ apunteId, fuenteId }: DocumentoEnIngles): TextoQueSeLee {
  if ((apunteId == null) === (fuenteId == null)) {
    throw new ErrorDeUso("Hay que decir un apunte o un material, y sólo uno.");
  }
  return apunteId == null ? leerMaterial(fuenteId!) : leerApunte(apunteId);
}

function leerApunte(id: number): TextoQueSeLee {
  const apunte = exigirApunte(id);
  const { titulo, contenido_md: texto, asignatura_id, idioma } = apunte;
  const porque =
    idioma === "en" ? null : "Este apunte está en español: la traducción al lado es para leer algo que está en inglés.";
  return { titulo, texto, asignatura_id, porque };
}

function leerMaterial(id: number): TextoQueSeLee {
  const fuente = obtenerFuente(id);
  if (!fuente) throw new ErrorDeUso("Ese material ya no está.");
  const { titulo, texto_bruto, asignatura_id } = fuente;
  const texto = texto_bruto ?? "";
  const porque =
    texto.trim() === "" ? "De este material todavía no hay texto leído, así que no hay nada que poner al lado." : null;
  return { titulo: titulo || "Sin título", texto, asignatura_id, porque };
}

function porQueNoEsIngles(texto: string): string | null {
  if (pareceIngles(texto)) return null;
  if (texto.trim() === "") return "Aquí no hay texto que poner al lado.";
  return "Esto no parece estar en inglés, así que no hay nada que traducir al lado. Si te has equivocado de material, elige otro.";
}

/** Nada si la asignatura es de otro curso. */
function nombreEnElCurso(asignatura: number | null): string | null {
  const curso = cursoActivo();
  if (asignatura === null || curso === null) return null;
  return asignaturasDelCurso(curso).find(({ id }) => id === asignatura)?.nombre ?? null;
}
