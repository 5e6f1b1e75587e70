import { esObjeto } from "../../../comun/objetos.ts";
import { type Apuntar, citar, type Comprobador, crearComprobador, idConPrefijo } from "./comprobador.ts";
import { limitesDelPaquete as limites } from "./limites.ts";
import { type PreguntasDeExamenes, revisarExamenes } from "./revisarExamenes.ts";
import { revisarManifest } from "./revisarManifest.ts";
import { revisarPreguntaPropia } from "./revisarPreguntaPropia.ts";
import { type ApartadosDeTemas, revisarPar, revisarTemas } from "./revisarTemas.ts";

/**
 * Lee el paquete entero, en el orden en que se escribe, y apunta dónde está mal y qué. No arregla nada: quien lo hizo lo
 * repara con esa lista.
 */
export function revisarPaquete(paquete: unknown, apuntar: Apuntar): void {
  if (!esObjeto(paquete)) return apuntar("paquete", "no es un paquete de oposición");
  const en = crearComprobador(apuntar);
  const temas = revisarManifest(en, paquete["manifest"]);
  const examenes = revisarExamenes(en, paquete["examenes"], temas);
  const apartados = revisarTemas(en, paquete["temas"], temas, examenes);
  revisarSupuestos(en, paquete["supuestos"], temas, apartados, examenes);
  revisarGlosario(en, paquete["glosario"]);
}

function revisarSupuestos(
  en: Comprobador,
  supuestos: unknown,
  temas: ReadonlySet<string>,
  apartados: ApartadosDeTemas,
  examenes: PreguntasDeExamenes,
): void {
  for (const [i, supuesto] of en("paquete").lista(supuestos, "los supuestos", 0, limites.supuestos).entries()) {
    const sitio = en(`supuesto ${i + 1}`);
    if (!sitio.ficha(supuesto)) continue;
    const { id, titulo, escenario, preguntas } = supuesto;
    const suyos = sitio
      .lista(supuesto["temas"], "sus temas", 1, limites.temasPorSupuesto)
      .filter((tema) => typeof tema === "string");
    const prefijo = `S-${suyos[0] ?? "?"}-`;
    if (!idConPrefijo(id, prefijo)) {
      sitio.mal(`el id ${citar(id)} no es como «${prefijo}001»`);
      continue;
    }
    const donde = `supuesto ${id}`;
    const aqui = en(donde);
    aqui.unico(id);
    for (const tema of suyos) if (!temas.has(tema)) aqui.mal(`el tema ${citar(tema)} no está en el manifest`);
    aqui.bilingue(titulo, "el título");
    aqui.bilingue(escenario, "el escenario");
    const deSusTemas = new Set(suyos.flatMap((tema) => [...(apartados.get(tema) ?? [])]));
    const suSitio = { donde, prefijo: `${id}-`, apartados: deSusTemas, sinApartado: true };
    for (const pregunta of aqui.lista(preguntas, "las preguntas", 1, limites.preguntasPorSupuesto)) {
      revisarPreguntaPropia(en, pregunta, suSitio, examenes);
    }
  }
}

function revisarGlosario(en: Comprobador, glosario: unknown): void {
  const categorias = en("paquete").lista(glosario, "el glosario", 0, limites.categoriasDelGlosario);
  for (const [i, categoria] of categorias.entries()) {
    const aqui = en(`glosario · categoría ${i + 1}`);
    if (!aqui.ficha(categoria)) continue;
    aqui.bilingue(categoria["categoria"], "el nombre");
    for (const [j, par] of aqui.lista(categoria["pares"], "los pares", 1, limites.paresPorCategoria).entries()) {
      revisarPar(aqui, par, `el par ${j + 1}`);
    }
  }
}
