import type { TerminoDelGlosario } from "../../../bridge/contrato/glosario.ts";
import type { Palabra } from "../../../bridge/contrato/vocabulario.ts";
import { NIVELES_MCER } from "../../../comun/idioma.ts";
import { compararNombres } from "../../../comun/texto/textos.ts";
import { terminosDeApuntes } from "../../biblioteca/index.ts";
import { esCursoDeEjemplo } from "../../cursos/index.ts";
import { claveDeTermino, limpiarEspacios, listarVocabulario } from "../palabras/vocabulario.ts";

export interface Glosario {
  readonly terminos: readonly TerminoDelGlosario[];
  readonly sinIngles: number;
}

/** Lo que definen los apuntes, junto a las palabras técnicas guardadas. Sin asignatura, lo de todo el curso. */
export function glosarioTecnico(asignatura: number | null, curso: number | null): Glosario {
  const terminos = new Map<string, TerminoDelGlosario>();
  // De la última a la primera: de las que se dicen igual en español se queda la que se guardó antes.
  for (const palabra of esCursoDeEjemplo(curso) ? [] : palabrasTecnicas(asignatura)) {
    const clave = claveDeTermino(palabra.termino_es);
    terminos.set(clave, deUnaPalabra(clave, palabra));
  }
  for (const { termino, definicion, ...deDonde } of terminosDeApuntes(asignatura, curso)) {
    const clave = claveDeTermino(termino);
    const { apunte_id, apunte_titulo } = deDonde;
    const ya = terminos.get(clave);
    if (ya) {
      const suyo = ya.apunte_titulo === null ? { apunte_id, apunte_titulo } : {};
      terminos.set(clave, { ...ya, ...suyo, definicion: ya.definicion ?? (definicion || null) });
    } else if (clave !== "") {
      terminos.set(clave, {
        ...SIN_PALABRA,
        ...deDonde,
        clave,
        termino_es: limpiarEspacios(termino),
        definicion: definicion || null,
      });
    }
  }
  const ordenados = [...terminos.values()].toSorted((a, b) => compararNombres(a.termino_es, b.termino_es));
  return { terminos: ordenados, sinIngles: ordenados.filter(({ termino_en }) => termino_en === null).length };
}

const palabrasTecnicas = (asignaturaId: number | null): Palabra[] =>
  listarVocabulario({ asignaturaId, tipo: "tecnico", limite: 1000 });

const SIN_PALABRA = {
  termino_en: null,
  fonetica: null,
  nivel_mcer: null,
  nota_uso: null,
  ejemplo_en: null,
  ejemplo_es: null,
  vocabulario_id: null,
  tarjetas: 0,
} as const;

const deUnaPalabra = (clave: string, palabra: Palabra): TerminoDelGlosario => ({
  clave,
  termino_es: limpiarEspacios(palabra.termino_es),
  termino_en: palabra.termino_en,
  definicion: null,
  fonetica: palabra.fonetica,
  nivel_mcer: NIVELES_MCER.find((nivel) => nivel === palabra.nivel_mcer) ?? null,
  nota_uso: palabra.nota_uso,
  ejemplo_en: palabra.ejemplo_en,
  ejemplo_es: palabra.ejemplo_es,
  vocabulario_id: palabra.id,
  tarjetas: palabra.tarjetas,
  asignatura_id: palabra.asignatura_id,
  asignatura_nombre: palabra.asignatura_nombre,
  apunte_id: palabra.apunte_id,
  apunte_titulo: null,
});
