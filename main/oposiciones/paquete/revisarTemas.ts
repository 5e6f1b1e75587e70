import { esObjeto } from "../../../comun/objetos.ts";
import { citar, type Comprobador, type Ficha, idConPrefijo } from "./comprobador.ts";
import { limitesDelPaquete as limites, PATRON_DE_TEMA } from "./limites.ts";
import type { PreguntasDeExamenes } from "./revisarExamenes.ts";
import { revisarPreguntaPropia } from "./revisarPreguntaPropia.ts";

/** Los apartados de cada tema. */
export type ApartadosDeTemas = ReadonlyMap<string, ReadonlySet<string>>;

export function revisarTemas(
  en: Comprobador,
  temas: unknown,
  delManifest: ReadonlySet<string>,
  examenes: PreguntasDeExamenes,
): ApartadosDeTemas {
  const apartados = new Map<string, ReadonlySet<string>>();
  for (const [i, tema] of en("paquete").lista(temas, "los temas", 1, limites.temas).entries()) {
    const sitio = en(`tema ${i + 1}`);
    if (!sitio.ficha(tema)) continue;
    if (typeof tema["id"] !== "string" || !PATRON_DE_TEMA.test(tema["id"])) sitio.mal("el id no es como «T01»");
    else if (apartados.has(tema["id"])) en(`tema ${tema["id"]}`).mal("está dos veces");
    else {
      const id = tema["id"];
      if (!delManifest.has(id)) en(`tema ${id}`).mal("no está en el manifest");
      apartados.set(id, revisarTema(en, tema, id, examenes));
    }
  }
  for (const id of delManifest) {
    if (!apartados.has(id)) en(`tema ${id}`).mal("está en el manifest y falta su fichero");
  }
  return apartados;
}

function revisarTema(en: Comprobador, tema: Ficha, id: string, examenes: PreguntasDeExamenes): ReadonlySet<string> {
  const donde = `tema ${id}`;
  const aqui = en(donde);
  aqui.bilingue(tema["titulo"], "el título");
  revisarEsquema(aqui, tema["esquema"]);
  const apartados = revisarApartados(en, donde, tema["apartados"], id);
  for (const [i, par] of aqui.lista(tema["vocabulario"], "el vocabulario", 0, limites.vocabulario).entries()) {
    revisarPar(aqui, par, `el par ${i + 1} del vocabulario`);
  }
  const sitio = { donde, prefijo: `${id}-`, apartados, sinApartado: false };
  for (const pregunta of aqui.lista(tema["preguntas"], "las preguntas", 0, limites.preguntasPorTema)) {
    revisarPreguntaPropia(en, pregunta, sitio, examenes);
  }
  revisarJuegos(aqui, tema["juegos"]);
  for (const fuente of aqui.lista(tema["fuentes"], "las fuentes", 0, limites.fuentes)) {
    if (!aqui.ficha(fuente, "una fuente")) continue;
    aqui.texto(fuente["titulo"], "el título de una fuente");
    aqui.enlace(fuente["url"], "el enlace de una fuente");
    aqui.texto(fuente["licencia"], "la licencia de una fuente");
    aqui.fecha(fuente["consultado"], "el día en que se consultó una fuente");
  }
  return apartados;
}

type Aqui = ReturnType<Comprobador>;

export function revisarPar(aqui: Aqui, par: unknown, cual: string): void {
  if (!aqui.ficha(par, cual)) return;
  aqui.texto(par["ca"], `${cual} (ca)`);
  aqui.texto(par["es"], `${cual} (es)`);
}

function revisarEsquema(aqui: Aqui, esquema: unknown): void {
  let nodos = 0;
  const recorrer = (hijos: unknown, nivel: number): void => {
    if (nivel > limites.nivelesDelEsquema) return aqui.mal("el esquema pasa de ocho niveles");
    for (const nodo of aqui.lista(hijos, "el esquema", 0, limites.nodosDelEsquema)) {
      nodos += 1;
      if (nodos === limites.nodosDelEsquema + 1) aqui.mal(`el esquema pasa de ${limites.nodosDelEsquema} nodos`);
      if (nodos > limites.nodosDelEsquema) return;
      if (!aqui.ficha(nodo, "un nodo del esquema")) continue;
      aqui.bilingue(nodo["texto"], "un nodo del esquema");
      if (nodo["hijos"] !== undefined) recorrer(nodo["hijos"], nivel + 1);
    }
  };
  recorrer(esquema, 1);
}

function revisarApartados(en: Comprobador, donde: string, apartados: unknown, tema: string): Set<string> {
  const ids = new Set<string>();
  const prefijo = `${tema}.`;
  for (const [i, apartado] of en(donde).lista(apartados, "los apartados", 1, limites.apartados).entries()) {
    if (!en(donde).ficha(apartado, `el apartado ${i + 1}`)) continue;
    const { id, oficial, titulo, desarrollo } = apartado;
    if (!idConPrefijo(id, prefijo, /^\d+(?:\.\d+)*$/)) {
      en(donde).mal(`el apartado ${citar(id)} no lleva el prefijo ${prefijo}`);
      continue;
    }
    ids.add(id);
    const aqui = en(`${donde} · ${id}`);
    aqui.unico(id);
    if (oficial !== null) aqui.texto(oficial, "el subapartado oficial");
    aqui.bilingue(titulo, "el título");
    aqui.bilingue(desarrollo, "el desarrollo");
    const lista = (campo: string, nombre: string) => aqui.lista(apartado[campo], nombre, 0, limites.listasDeUnApartado);
    for (const idea of lista("clave", "lo clave")) aqui.bilingue(idea, "una idea clave");
    for (const trampa of lista("trampas", "las trampas")) aqui.bilingue(trampa, "una trampa");
    for (const norma of lista("normativa", "la normativa")) {
      if (!aqui.ficha(norma, "una norma")) continue;
      aqui.texto(norma["norma"], "la norma");
      aqui.texto(norma["articulos"], "los artículos", { puedeFaltar: true });
      aqui.enlace(norma["url"], "el enlace de la norma", { puedeFaltar: true });
    }
    for (const novedad of lista("novedades", "las novedades")) {
      if (!aqui.ficha(novedad, "una novedad")) continue;
      aqui.bilingue(novedad["texto"], "una novedad");
      aqui.texto(novedad["fuente"], "la fuente de la novedad");
    }
  }
  return ids;
}

function revisarJuegos(aqui: Aqui, juegos: unknown): void {
  if (!esObjeto(juegos)) return aqui.mal("faltan los juegos (pueden ir vacíos, pero tienen que estar)");
  const deCadaUno = (lista: string, nombre: string, cosa: string, revisar: (ficha: Ficha) => void) => {
    for (const ficha of aqui.lista(juegos[lista], nombre, 0, limites.juegos)) {
      if (aqui.ficha(ficha, cosa)) revisar(ficha);
    }
  };
  deCadaUno("pasos", "los pasos", "una secuencia de pasos", ({ titulo, pasos }) => {
    aqui.bilingue(titulo, "el título de una secuencia");
    for (const paso of aqui.lista(pasos, "una secuencia", 2, limites.pasosPorSecuencia)) aqui.bilingue(paso, "un paso");
  });
  deCadaUno("completa", "«completa la frase»", "una frase para completar", ({ frase, respuesta, explicacion }) => {
    if (aqui.bilingue(frase, "una frase para completar")) {
      for (const texto of [frase["es"], frase["ca"]].map(String)) {
        if (!texto.includes("____")) aqui.mal(`la frase «${texto.slice(0, 40)}» no lleva el hueco ____`);
      }
    }
    aqui.bilingue(respuesta, "la respuesta de una frase");
    aqui.bilingue(explicacion, "la explicación de una frase");
  });
  deCadaUno("ciertoFalso", "«cierto o falso»", "un cierto o falso", ({ afirmacion, cierto, explicacion }) => {
    aqui.bilingue(afirmacion, "una afirmación");
    aqui.siONo(cierto, "un cierto o falso no dice si es cierto");
    aqui.bilingue(explicacion, "la explicación de un cierto o falso");
  });
  deCadaUno("conceptos", "los conceptos", "un concepto", ({ concepto, definicion }) => {
    aqui.bilingue(concepto, "un concepto");
    aqui.bilingue(definicion, "una definición");
  });
}
