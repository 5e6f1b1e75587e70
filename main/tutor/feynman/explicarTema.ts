import type { Explicacion, SesionFeynman } from "../../../bridge/contrato/feynman.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { abrirSesion, cerrarSesion } from "../../agenda/index.ts";
import { contenidoDeTema } from "../../biblioteca/index.ts";
import { asignaturaConResumen, cursoConResumen, exigirCursoActivo, obtenerTema } from "../../cursos/index.ts";
import { enTransaccionDeLaBase } from "../../datos/index.ts";
import { apuntarErroresDeIngles } from "../../ingles/index.ts";
import { coberturaPorSecciones } from "./coberturaPorSecciones.ts";
import { costeFeynmanEnIngles, evaluarFeynmanEnIngles } from "./evaluarEnIngles.ts";
import { evaluarFeynman, exigirBastantesPalabras } from "./evaluarFeynman.ts";
import { feynmanPorId, guardarFeynman } from "./sesionesFeynman.ts";

interface LoQueSeExplica {
  readonly estudio_id: number;
  readonly asignatura_id: number | null;
  readonly tema_id: number | null;
  readonly tema_titulo: string;
}

/** Evalúa una explicación contra los apuntes de su tema, y la guarda. */
export async function explicarTema(
  explicacion: Explicacion,
  idioma: SesionFeynman["idioma"] = "es",
): Promise<SesionFeynman> {
  const { transcripcion, duracion_seg = null } = explicacion;
  const que = exigirLoQueSeExplica(explicacion, exigirCursoActivo());
  exigirBastantesPalabras(transcripcion);
  const siguenAhi = losQueSiguenAhi(que);
  const material = materialDe(que.tema_id);
  const explicado = { tema: que.tema_titulo, transcripcion, material };
  const evaluar = idioma === "en" ? evaluarFeynmanEnIngles : evaluarFeynman;
  const { evaluacion, enEspanol, idioma_nota, erroresDeIngles } = await evaluar(explicado);
  const cobertura_secciones = await coberturaPorSecciones(material, enEspanol);
  return enTransaccionDeLaBase(() => {
    const enlaces = siguenAhi();
    const sesion = { ...que, ...enlaces, transcripcion, duracion_seg, ...evaluacion, cobertura_secciones };
    const id = guardarFeynman({ ...sesion, idioma, idioma_nota });
    apuntarErroresDeIngles(erroresDeIngles, "feynman");
    if (duracion_seg) apuntarElRato(enlaces, duracion_seg);
    return feynmanPorId(id)!;
  });
}

/** Lo que se explique aún no se sabe, y pesa poco al lado de los apuntes. En inglés, evaluarlo cuesta lo mismo. */
export const estimarLoQueCuesta = (tema: number | null): number =>
  estimarEnIngles({ transcripcion: "", tema_id: tema }).evaluacion;

export function estimarEnIngles(explicacion: Pick<Explicacion, "tema_id" | "transcripcion">) {
  const { tema_id } = exigirLoQueSeExplica(explicacion, exigirCursoActivo());
  return costeFeynmanEnIngles(explicacion.transcripcion, materialDe(tema_id));
}

/** Lo que se haya borrado mientras se explicaba no impide evaluarlo: de un tema queda su título. */
function exigirLoQueSeExplica(explicacion: Explicacion, curso: number): LoQueSeExplica {
  const { asignatura_id = null, tema_id = null, tema_titulo = "Sin tema" } = explicacion;
  const tema = tema_id === null ? null : obtenerTema(tema_id);
  const asignatura = asignatura_id === null ? null : asignaturaConResumen(asignatura_id);
  if (tema && asignatura && tema.asignatura_id !== asignatura.id) {
    throw new ErrorDeUso("Ese tema no es de la asignatura elegida.");
  }
  return {
    estudio_id: curso,
    asignatura_id: tema?.asignatura_id ?? asignatura?.id ?? null,
    tema_id: tema?.id ?? null,
    tema_titulo: (tema?.titulo ?? tema_titulo).slice(0, 300),
  };
}

const materialDe = (tema: number | null): string =>
  (tema === null ? [] : contenidoDeTema(tema))
    .map(({ titulo, contenido_md }) => `## ${titulo}\n\n${contenido_md}`)
    .join("\n\n---\n\n");

/**
 * Lo evaluado ya está pagado: si mientras tanto se borra el tema, la asignatura o el curso, se guarda sin ese enlace. El
 * número de un curso borrado puede ser ya el de otro.
 */
function losQueSiguenAhi({ estudio_id, asignatura_id, tema_id }: LoQueSeExplica) {
  const nacio = cursoConResumen(estudio_id)?.creado_en;
  return () => ({
    estudio_id: cursoConResumen(estudio_id)?.creado_en === nacio ? estudio_id : null,
    asignatura_id: asignatura_id !== null && asignaturaConResumen(asignatura_id) ? asignatura_id : null,
    tema_id: tema_id !== null && obtenerTema(tema_id) ? tema_id : null,
  });
}

/** Como si se hubiera puesto el reloj al empezar a hablar. */
function apuntarElRato(enlaces: ReturnType<ReturnType<typeof losQueSiguenAhi>>, segundos: number): void {
  const acaba = new Date();
  const { estudio_id: estudioId, asignatura_id: asignaturaId, tema_id: temaId } = enlaces;
  const empezo = new Date(acaba.getTime() - segundos * 1000);
  cerrarSesion(abrirSesion({ tipo: "feynman", estudioId, asignaturaId, temaId, ahora: empezo }), acaba);
}
