import type {
  Apunte,
  EstimacionDeApuntes,
  FilaDeApunte,
  ResultadoDeApuntes,
} from "../../../../bridge/contrato/apuntes.ts";
import type { LecturaEnIngles } from "../../../../bridge/contrato/ingles.ts";
import { formatearMarcaDeTiempo } from "../../../../comun/tiempo/fechas.ts";
import { describirCoste, formatearCaracteres } from "../../../../comun/texto/numeros.ts";

/** A quién se le manda el texto. */
interface QuienLee {
  readonly nombre: string;
  readonly esLocal: boolean;
}

/** Lo que se manda, a quién y lo que cuesta, para decirlo antes de pulsar. */
export function decirQueSeManda(estimacion: EstimacionDeApuntes, quien: QuienLee): string {
  const { caracteres, centimos, partes, faltan, avisoDeTope } = estimacion;
  const donde = quien.esLocal ? "se lee en tu propio ordenador" : `se manda a ${quien.nombre}`;
  const varias = partes.length > 1;
  const que = varias
    ? `el texto entero de este fichero (${formatearCaracteres(caracteres)}) en ${partes.length} partes, por capítulos`
    : "el texto de este fichero";
  const todas = varias && !quien.esLocal ? " Es lo que cuestan todas las partes juntas." : "";
  const tope = avisoDeTope && !faltan ? ` ${avisoDeTope}` : "";
  return `Al pulsar ${donde} ${que}. ${describirCoste(centimos, quien.esLocal)}${todas}${tope}`;
}

/** Qué partes no tienen apuntes, y lo que cuesta pedir sólo ésas. Vacío si están todas. */
export function decirLoQueFalta({ faltan, avisoDeTope }: EstimacionDeApuntes, quien: QuienLee): string {
  if (!faltan) return "";
  const { titulos, centimos } = faltan;
  const cuantas = titulos.length === 1 ? "les falta una parte" : `les faltan ${titulos.length} partes`;
  // Si son muchas, están escritas al final de los apuntes.
  const cuales = titulos.length <= 3 ? `: ${titulos.join("; ")}` : "";
  const donde = quien.esLocal ? "se lee en tu propio ordenador" : `se manda a ${quien.nombre}`;
  const frases = [
    `A estos apuntes ${cuantas}${cuales}.`,
    `Al pulsar ${donde} sólo el texto que falta.`,
    describirCoste(centimos, quien.esLocal),
    avisoDeTope,
  ];
  return frases.filter(Boolean).join(" ");
}

const DEL_TOPE = "porque este mes has llegado al tope de gasto. Se sube en Ajustes.";

/** Lo que hay que saber de un apunte al abrirlo. */
export interface RecadoDelApunte {
  readonly texto: string;
  readonly tono: "acento" | "aviso";
  readonly irAAjustes?: boolean;
}

export const avisoDeEsquemaBarato: RecadoDelApunte = {
  texto: `Este esquema se ha dibujado con el modelo barato ${DEL_TOPE}`,
  tono: "aviso",
  irAAjustes: true,
};

/** Lo que hay que saber de unos apuntes recién hechos; nada si han salido enteros y como siempre. */
export function decirQueHaSalido(resultado: ResultadoDeApuntes): string {
  const { degradado, partes, partesSinApuntes, respetaLosTuyos, siguenLosDeAntes, marcas, avisos } = resultado;
  const frases = [
    degradado &&
      `${partes > 1 ? "Alguna parte la ha escrito" : "Estos apuntes los ha escrito"} el modelo barato ${DEL_TOPE}`,
    partes > 1 && partesSinApuntes.length === 0 && decirDondeEstan(resultado),
    partesSinApuntes.length > 0 && decirQueFalta(resultado),
    siguenLosDeAntes && "Los apuntes de antes tienen más partes, así que siguen en la lista, al lado de éstos.",
    respetaLosTuyos && "Tus apuntes editados siguen ahí: estos van al lado, no encima.",
    marcas.quitadas === 1 && "Se ha quitado una marca de minuto que no correspondía a ningún momento de la grabación.",
    marcas.quitadas > 1 &&
      `Se han quitado ${marcas.quitadas} marcas de minuto que no correspondían a ningún momento de la grabación.`,
    avisos === 1 && "También ha ido un aviso del profesor a su cuaderno.",
    avisos > 1 && `También han ido ${avisos} avisos del profesor a su cuaderno.`,
  ];
  return frases.filter((frase) => frase !== false).join(" ");
}

function decirDondeEstan({ partes, apuntes }: ResultadoDeApuntes): string {
  const hecho = `El fichero se ha hecho en ${partes} partes, por capítulos`;
  if (apuntes === 1) return `${hecho}, y está entero en este apunte.`;
  const sigue = apuntes === 2 ? "una continuación" : `${apuntes - 1} continuaciones`;
  return `${hecho}, y no cabía en un solo apunte: sigue en ${sigue}, en la lista.`;
}

function decirQueFalta({ partes, partesSinApuntes: { length: sin }, porQueFaltan }: ResultadoDeApuntes): string {
  const faltan = `${sin === 1 ? "Falta una" : `Faltan ${sin}`} de las ${partes} partes`;
  const porQue = porQueFaltan ? `: ${porQueFaltan}` : ".";
  return `${faltan}${porQue} Lo demás está guardado, y se puede pedir sólo lo que falta.`;
}

/** Lo que hay que saber de un apunte recién pasado al inglés. */
export function decirLaLectura({ nivel, terminos, revision }: LecturaEnIngles): RecadoDelApunte {
  const queHacer =
    terminos.length > 0
      ? "Los términos técnicos van en negrita: subráyalos y tradúcelos para guardarlos."
      : "Subraya lo que no entiendas y tradúcelo.";
  const siSePasa = revision.dentro
    ? ""
    : ` La revisión local cree que puede pasar de ${nivel}: ${revision.motivos.join(" ")}`;
  return { texto: `Reescrito a nivel ${nivel}. ${queHacer}${siSePasa}`, tono: revision.dentro ? "acento" : "aviso" };
}

/** Quién escribió un apunte, y cuándo. */
export function describirAutoria(apunte: Apunte): string {
  const { tipo, editado_a_mano, editado_en, modelo, hecho_solo, creado_en } = apunte;
  if (tipo === "manual") return `Lo escribiste tú · ${formatearMarcaDeTiempo(editado_en ?? creado_en)}`;
  if (editado_a_mano) {
    const cuando = editado_en ? ` el ${formatearMarcaDeTiempo(editado_en)}` : ", no consta cuándo";
    return `Editado por ti${cuando} (${modelo ? `lo escribió Orvela con ${modelo}` : "no consta con qué se escribió"})`;
  }
  const fecha = formatearMarcaDeTiempo(creado_en);
  if (!modelo) return `No consta con qué se escribió · ${fecha}`;
  return hecho_solo
    ? `Lo hizo ORVELA sola el ${fecha}, con ${modelo}. Nadie lo pidió: si no lo quieres, bórralo, y no se volverá a hacer solo.`
    : `Lo escribió Orvela el ${fecha}, con ${modelo}`;
}

/** Si un esquema ya no dice lo mismo que los apuntes de los que salió. */
export function avisoDeEsquemaViejo(
  esquema: Apunte,
  lista: readonly FilaDeApunte[],
  origen: Apunte | null,
): string | null {
  if (esquema.tipo === "resumen" || esquema.apunte_origen_id === null) return null;
  const vigente = lista.some(({ id, tipo }) => tipo === "resumen" && id === esquema.apunte_origen_id);
  if (lista.length > 0 && !vigente) {
    return "Este esquema se dibujó a partir de una versión anterior de los apuntes. Vuelve a crearlo si quieres que corresponda con los de ahora.";
  }
  return origen?.editado_en && origen.editado_en > esquema.creado_en
    ? "Este esquema se dibujó antes de que editaras los apuntes de los que sale, así que no recoge tus cambios. Vuelve a crearlo si quieres que los recoja."
    : null;
}

/** La que sustituye a una versión vieja, si está claro cuál es. */
export function versionDeAhora(
  { tipo, idioma, version }: Pick<Apunte, "tipo" | "idioma" | "version">,
  lista: readonly FilaDeApunte[],
): FilaDeApunte | null {
  const nuevas = lista.filter((otra) => otra.tipo === tipo && otra.idioma === idioma && otra.version > version);
  return nuevas.length === 1 ? nuevas[0]! : null;
}

export const decirRecorte = ({ usados, total }: { readonly usados: number; readonly total: number }): string =>
  `Estos apuntes salen del ${Math.round((usados / total) * 100)} % del fichero: no cabía entero en una sola llamada.`;
