import type { CosteDelGlosario, GlosarioCompletado, TerminoDelGlosario } from "../../../bridge/contrato/glosario.ts";
import type { EntradaDeTraduccion } from "../../../bridge/contrato/ingles.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { textoDeErrorDeLectura } from "../../../comun/textosDeError.ts";
import { obtenerApunte } from "../../biblioteca/index.ts";
import { cursoActivo, cursoDeAsignatura, cursoReal } from "../../cursos/index.ts";
import { costeDelError, estimarCoste, hayInteligencia, soloLocal } from "../../ia/index.ts";
import { guardarConTarjetas } from "../palabras/tarjetasDePalabra.ts";
import { claveDeTermino, leerPalabra, type PalabraPorGuardar, palabrasPorTermino } from "../palabras/vocabulario.ts";
import { type LoSubrayado, prepararTraduccion, traducirSeleccion } from "../traductor/traducir.ts";
import { glosarioTecnico } from "./glosarioTecnico.ts";

/** Términos que se traducen de una vez. */
const TOPE_DEL_GLOSARIO = 40;

/** Los que han fallado desde que se abrió el programa van los últimos: uno imposible dejaría sin hacer los demás. */
const fallidos = new Set<string>();

function terminosSinIngles(asignatura: number | null): TerminoDelGlosario[] {
  const faltan = glosarioTecnico(asignatura, cursoActivo()).terminos.filter(({ termino_en }) => termino_en === null);
  return faltan.toSorted((a, b) => Number(fallidos.has(a.clave)) - Number(fallidos.has(b.clave)));
}

const comoSePide = ({ termino_es, definicion, asignatura_nombre }: TerminoDelGlosario): LoSubrayado => ({
  texto: termino_es,
  contexto: definicion,
  asignatura: asignatura_nombre,
});

// Con «Sólo local» puesto, lo que falta no es la clave: lo dice la propia llamada.
const hayClave = () => hayInteligencia() || soloLocal();

/** Lo ya guardado no se vuelve a pagar, así que no se cuenta. */
export function costeDelGlosario(asignatura: number | null): CosteDelGlosario {
  const guardadas = palabrasPorTermino();
  const porPagar = terminosSinIngles(asignatura).filter(({ clave }) => !guardadas.has(clave));
  const tanda = porPagar.slice(0, TOPE_DEL_GLOSARIO);
  return {
    terminos: tanda.length,
    quedan: porPagar.length - tanda.length,
    costeCentimos: tanda.reduce((suma, uno) => suma + estimarCoste(prepararTraduccion(comoSePide(uno), "B1")), 0),
    hayClave: hayClave(),
    tope: TOPE_DEL_GLOSARIO,
  };
}

/** Traduce los que faltan, uno a uno. Lo hecho antes de un fallo se queda. */
export async function completarGlosario(asignatura: number | null): Promise<GlosarioCompletado> {
  const faltan = terminosSinIngles(asignatura);
  const hecho = { traducidos: 0, yaEstaban: 0, tarjetas: 0, costeCentimos: 0, cortadaPor: null as string | null };
  if (faltan.length > 0 && !hayClave()) {
    throw new ErrorDeUso(
      "Para traducir el glosario hace falta tu clave, en Ajustes → Inteligencia. El glosario se ve igual sin ella: lo que falta es sólo el lado en inglés.",
    );
  }
  for (const termino of faltan.slice(0, TOPE_DEL_GLOSARIO)) {
    const guardada = palabrasPorTermino().get(termino.clave);
    if (guardada !== undefined) {
      hecho.tarjetas += hacerTecnica(guardada, termino, asignatura);
      hecho.yaEstaban += 1;
      continue;
    }
    try {
      const traduccion = await traducirSeleccion(comoSePide(termino));
      hecho.costeCentimos += traduccion.costeCentimos;
      hecho.tarjetas += guardarTermino(termino, traduccion, asignatura);
      hecho.traducidos += 1;
    } catch (fallo) {
      fallidos.add(termino.clave);
      hecho.costeCentimos += costeDelError(fallo);
      hecho.cortadaPor = textoDeErrorDeLectura(fallo);
      break;
    }
  }
  return { ...hecho, quedan: faltan.length - hecho.traducidos - hecho.yaEstaban };
}

/** Una palabra que ya se tenía pasa a ser un término técnico. */
function hacerTecnica(id: number, termino: TerminoDelGlosario, asignatura: number | null): number {
  const { termino_en, termino_es, asignatura_id } = leerPalabra(id)!;
  return guardarTecnica({
    termino_en,
    termino_es,
    asignatura_id: asignatura ?? asignatura_id,
    apunte_id: termino.apunte_id,
  });
}

function guardarTermino(termino: TerminoDelGlosario, traduccion: EntradaDeTraduccion, asignatura: number | null) {
  const { termino_es } = termino;
  const { termino_en, categoria, fonetica, registro, ejemplo_en, ejemplo_es, nivel_mcer, nota_uso } = traduccion;
  const loLlamoIgual = claveDeTermino(traduccion.termino_es) === termino.clave;
  const comoLoLlamo = loLlamoIgual ? null : `El traductor lo llamó «${traduccion.termino_es}».`;
  return guardarTecnica({
    termino_en,
    termino_es,
    categoria,
    fonetica,
    registro,
    ejemplo_en,
    ejemplo_es,
    nivel_mcer,
    nota_uso: [nota_uso, comoLoLlamo].filter(Boolean).join(" "),
    asignatura_id: asignatura ?? termino.asignatura_id,
    apunte_id: termino.apunte_id,
    estudio_id: cursoReal(),
  });
}

/** Mientras se traducía han podido borrar su apunte o su asignatura: lo pagado se guarda igual. */
function guardarTecnica(palabra: PalabraPorGuardar): number {
  const { asignatura_id, apunte_id } = palabra;
  return guardarConTarjetas({
    ...palabra,
    tipo: "tecnico",
    asignatura_id: asignatura_id && cursoDeAsignatura(asignatura_id) !== null ? asignatura_id : null,
    apunte_id: apunte_id && obtenerApunte(apunte_id) ? apunte_id : null,
  }).tarjetas;
}
