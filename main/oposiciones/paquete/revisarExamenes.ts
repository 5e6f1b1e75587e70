import type { LenguaDeOposicion } from "../../../comun/oposiciones/paquete.ts";
import { citar, type Comprobador, type Ficha, nombrarOpcion } from "./comprobador.ts";
import { limitesDelPaquete as limites, PATRON_DE_EXAMEN } from "./limites.ts";

/** Los números de pregunta de cada examen: las preguntas propias pueden decir que vienen de una de ellas. */
export type PreguntasDeExamenes = ReadonlyMap<string, ReadonlySet<number>>;

export function revisarExamenes(en: Comprobador, examenes: unknown, temas: ReadonlySet<string>): PreguntasDeExamenes {
  const deCadaUno = new Map<string, ReadonlySet<number>>();
  for (const [i, examen] of en("paquete").lista(examenes, "los exámenes", 0, limites.examenes).entries()) {
    const sitio = en(`examen ${i + 1}`);
    if (!sitio.ficha(examen)) continue;
    if (typeof examen["id"] !== "string" || !PATRON_DE_EXAMEN.test(examen["id"])) {
      sitio.mal("el id no es como «ICS-2024-B»");
    } else deCadaUno.set(examen["id"], revisarExamen(en, examen, examen["id"], temas));
  }
  return deCadaUno;
}

function revisarExamen(en: Comprobador, examen: Ficha, id: string, temas: ReadonlySet<string>): ReadonlySet<number> {
  const donde = `examen ${id}`;
  const aqui = en(donde);
  const { servicio, anio, turno, url, urlPlantilla, idioma, minutos, penalizacion } = examen;
  aqui.unico(id);
  aqui.texto(servicio, "el servicio");
  aqui.entero(anio, "el año", 1980, 2100);
  if (turno !== null) aqui.texto(turno, "el turno");
  if (url !== null) aqui.enlace(url, "el enlace del examen");
  if (url === null && urlPlantilla === null) {
    aqui.mal("no lleva ningún enlace: hace falta el del examen o, si no se publicó, el de la plantilla");
  }
  if (urlPlantilla !== null) aqui.enlace(urlPlantilla, "el enlace de la plantilla");
  if (idioma !== "ca" && idioma !== "es") aqui.mal("el idioma tiene que ser «ca» o «es»");
  if (minutos !== null) aqui.entero(minutos, "los minutos", 1, 600);
  if (penalizacion !== null) aqui.numero(penalizacion, "la penalización", 0, 1);
  const lengua = idioma === "es" ? "es" : "ca";
  const numeros = revisarPreguntas(en, donde, examen["preguntas"], lengua, temas);
  revisarPartes(en, donde, examen["partes"], numeros);
  if (examen["supuestos"] !== undefined) revisarSupuestos(en, donde, examen["supuestos"], lengua, numeros);
  return numeros;
}

function revisarPreguntas(
  en: Comprobador,
  donde: string,
  preguntas: unknown,
  lengua: LenguaDeOposicion,
  temas: ReadonlySet<string>,
): Set<number> {
  const numeros = new Set<number>();
  let mayor = 0;
  const lista = en(donde).lista(preguntas, "las preguntas", 1, limites.preguntasPorExamen);
  for (const [i, pregunta] of lista.entries()) {
    const sitio = en(`${donde} · pregunta ${i + 1}`);
    if (!sitio.ficha(pregunta)) continue;
    const { n, enunciado, anulada, correcta, tema, reserva, nota } = pregunta;
    if (!sitio.entero(n, "el número", 1, limites.numeroDePregunta)) continue;
    const suyo = en(`${donde} · pregunta ${n}`);
    if (numeros.has(n)) suyo.mal("el número está repetido");
    else if (n < mayor) suyo.mal("va desordenada");
    numeros.add(n);
    mayor = Math.max(mayor, n);
    suyo.bilingue(enunciado, "el enunciado", lengua);
    const opciones = suyo.lista(pregunta["opciones"], "las opciones", 0, limites.opciones);
    if (opciones.length < 3 || opciones.length > 5) suyo.mal(`tiene ${opciones.length} opciones (de 3 a 5)`);
    for (const [j, opcion] of opciones.entries()) suyo.bilingue(opcion, `la opción ${nombrarOpcion(j)}`, lengua);
    suyo.siONo(anulada, "«anulada» tiene que ser verdadero o falso");
    if (correcta !== null) suyo.buena(correcta, opciones.length);
    else if (anulada !== true) suyo.mal("no dice cuál es la buena y no está anulada");
    if (tema !== null && !(typeof tema === "string" && temas.has(tema))) {
      suyo.mal(`el tema ${citar(tema)} no está en el manifest`);
    }
    if (reserva !== undefined) suyo.siONo(reserva, "«reserva» tiene que ser verdadero o falso");
    if (nota !== undefined) suyo.texto(nota, "la nota");
  }
  return numeros;
}

interface Tramo {
  readonly desde: number;
  readonly hasta: number;
}

/** Nada si no se puede saber de qué pregunta a qué pregunta va. */
function leerTramo(sitio: ReturnType<Comprobador>, { desde, hasta }: Ficha): Tramo | null {
  const maximo = limites.numeroDePregunta;
  if (!sitio.entero(desde, "desde", 1, maximo) || !sitio.entero(hasta, "hasta", 1, maximo)) return null;
  if (desde <= hasta) return { desde, hasta };
  sitio.mal(`va de la ${desde} a la ${hasta}: al revés`);
  return null;
}

function revisarPartes(en: Comprobador, donde: string, partes: unknown, numeros: ReadonlySet<number>): void {
  const buenas: Tramo[] = [];
  for (const [i, parte] of en(donde).lista(partes, "las partes", 0, limites.partesPorExamen).entries()) {
    const sitio = en(`${donde} · parte ${i + 1}`);
    if (!sitio.ficha(parte)) continue;
    if (typeof parte["nombre"] === "string") sitio.texto(parte["nombre"], "el nombre");
    else sitio.bilingue(parte["nombre"], "el nombre");
    const tramo = leerTramo(sitio, parte);
    if (!tramo) continue;
    const { desde, hasta } = tramo;
    if (desde <= (buenas.at(-1)?.hasta ?? 0)) sitio.mal(`empieza en la ${desde}, dentro de la parte anterior`);
    if (![...numeros].some((n) => n >= desde && n <= hasta)) sitio.mal("no tiene ninguna pregunta");
    buenas.push(tramo);
  }
  if (buenas.length === 0) return;
  for (const n of [...numeros].toSorted((a, b) => a - b)) {
    if (!buenas.some(({ desde, hasta }) => n >= desde && n <= hasta)) {
      en(`${donde} · pregunta ${n}`).mal("no cae en ninguna parte");
    }
  }
}

function revisarSupuestos(
  en: Comprobador,
  donde: string,
  supuestos: unknown,
  lengua: LenguaDeOposicion,
  numeros: ReadonlySet<number>,
): void {
  const buenos: (Tramo & { readonly sitio: ReturnType<Comprobador> })[] = [];
  for (const [i, supuesto] of en(donde).lista(supuestos, "los supuestos", 0, limites.supuestosPorExamen).entries()) {
    const sitio = en(`${donde} · supuesto ${i + 1}`);
    if (!sitio.ficha(supuesto)) continue;
    const { titulo, escenario } = supuesto;
    if (typeof titulo === "string") sitio.texto(titulo, "el título");
    else if (titulo !== undefined) sitio.bilingue(titulo, "el título", lengua);
    sitio.bilingue(escenario, "el escenario", lengua);
    const tramo = leerTramo(sitio, supuesto);
    if (!tramo) continue;
    const { desde, hasta } = tramo;
    if (hasta - desde >= limites.preguntasPorExamen) {
      sitio.mal(`va de la ${desde} a la ${hasta}: más preguntas de las que caben en un examen`);
      continue;
    }
    for (let n = desde; n <= hasta; n++) if (!numeros.has(n)) sitio.mal(`la pregunta ${n} no está en el examen`);
    buenos.push({ ...tramo, sitio });
  }
  let fin = 0;
  for (const { desde, hasta, sitio } of buenos.toSorted((a, b) => a.desde - b.desde)) {
    if (desde <= fin) sitio.mal("se pisa con otro supuesto");
    fin = Math.max(fin, hasta);
  }
}
