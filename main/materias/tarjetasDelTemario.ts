import type { PreguntaDelBanco, TarjetaDelTemario, TarjetasDeLaMateria } from "../../bridge/contrato/materias.ts";
import type { AlRepaso } from "../../bridge/contrato/modulos.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import type { ClaveDeMateria } from "../../comun/materias/catalogo.ts";
import { nombreDeLaPregunta } from "../../comun/materias/procedencia.ts";
import { quitarDiacriticos } from "../../comun/texto/textos.ts";
import { exigirModulo, exigirPregunta } from "./moduloDeMateria.ts";
import { fuenteDelExamen } from "./oficial/direcciones.ts";
import { datosDePregunta, enunciadoDePregunta } from "./preguntas/enunciado.ts";
import { loQueNecesita } from "./preguntas/reglas.ts";
import { carasDeDefinicion, estaEnElRepaso, type TarjetaDeMateria, tarjetaDeMateria } from "./tarjetas.ts";

type Lista = Omit<TarjetaDeMateria, "materia" | "origen"> & { readonly tipo: TarjetaDelTemario["tipo"] };

const LARGO_DEL_ENUNCIADO = 400;
const recortar = (texto: string) =>
  texto.length > LARGO_DEL_ENUNCIADO ? `${texto.slice(0, LARGO_DEL_ENUNCIADO)}…` : texto;

/** Un mes después no hay examen delante: la tarjeta lleva la tabla o el texto del que habla la pregunta. */
function carasDePregunta(
  materia: ClaveDeMateria,
  pregunta: PreguntaDelBanco,
): Pick<TarjetaDeMateria, "tipo" | "anverso" | "reverso"> {
  const fuente = `${fuenteDelExamen(materia, pregunta)} Pregunta ${nombreDeLaPregunta(pregunta.id)}.`;
  if (pregunta.termino) return { tipo: "definicion", ...carasDeDefinicion(pregunta, fuente) };
  const enunciado = enunciadoDePregunta(pregunta, pregunta.opciones ? undefined : recortar);
  const datos = datosDePregunta(pregunta, loQueNecesita(materia, exigirModulo(materia), pregunta));
  return {
    tipo: "pregunta",
    anverso: [`${nombreDeLaPregunta(pregunta.id)} · ${enunciado}`, datos].filter(Boolean).join("\n\n"),
    reverso: `${pregunta.solucion}\n\n${fuente}`,
  };
}

/** La tarjeta sale de la pregunta: una que pide un término es siempre de definición. */
export const preguntaAlRepaso = (
  materia: ClaveDeMateria,
  pregunta: PreguntaDelBanco,
  origen: TarjetaDeMateria["origen"],
): AlRepaso =>
  tarjetaDeMateria({
    materia,
    seccion: pregunta.secciones[0] ?? "",
    id: pregunta.id,
    origen,
    ...carasDePregunta(materia, pregunta),
  });

const idDeVocabulario = (termino: string): string =>
  quitarDiacriticos(termino)
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, "_")
    .slice(0, 80)
    .replace(/^_|_$/g, "");

function definicionesDe(materia: ClaveDeMateria): Lista[] {
  return exigirModulo(materia)
    .banco.preguntas.filter(({ termino }) => termino)
    .map((pregunta) => ({
      id: pregunta.id,
      seccion: pregunta.secciones[0] ?? "",
      ...carasDePregunta(materia, pregunta),
      tipo: "definicion",
    }));
}

function vocabularioDe(materia: ClaveDeMateria): Lista[] {
  const tarjetas = new Map<string, Lista>();
  for (const { numero, titulo, vocabulario } of exigirModulo(materia).temario.bloques.flatMap((b) => b.apartados)) {
    for (const { es, ca } of vocabulario) {
      const id = idDeVocabulario(es);
      if (id === "" || tarjetas.has(id)) continue;
      const reverso = `${ca}\n\nVocabulario del temario, §${numero} ${titulo}.`;
      tarjetas.set(id, { tipo: "vocabulario", id, seccion: numero, anverso: `${es} (en catalán)`, reverso });
    }
  }
  return [...tarjetas.values()];
}

const listaDe = (materia: ClaveDeMateria, tipo: TarjetaDelTemario["tipo"]) =>
  tipo === "definicion" ? definicionesDe(materia) : vocabularioDe(materia);

export function tarjetasDeLaMateria(materia: ClaveDeMateria): TarjetasDeLaMateria {
  const esta = estaEnElRepaso(materia);
  const sinReverso = ({ tipo, id, seccion, anverso }: Lista) => ({
    tipo,
    id,
    seccion,
    anverso,
    yaEnElRepaso: esta({ tipo, id }),
  });
  return {
    materia,
    definiciones: definicionesDe(materia).map(sinReverso),
    vocabulario: vocabularioDe(materia).map(sinReverso),
  };
}

interface Pedida<Tipo> {
  readonly materia: ClaveDeMateria;
  readonly tipo: Tipo;
  readonly id: string;
}

export function reversoDeTarjeta({ materia, tipo, id }: Pedida<TarjetaDelTemario["tipo"]>): string {
  const tarjeta = listaDe(materia, tipo).find((una) => una.id === id);
  if (!tarjeta) throw new ErrorDeUso("Esa tarjeta no está entre las de esta materia.");
  return tarjeta.reverso;
}

export function mandarAlRepaso({ materia, tipo, id }: Pedida<TarjetaDeMateria["tipo"]>): AlRepaso {
  if (tipo !== "vocabulario") return preguntaAlRepaso(materia, exigirPregunta(materia, id), "a_mano");
  const tarjeta = vocabularioDe(materia).find((una) => una.id === id);
  if (!tarjeta) throw new ErrorDeUso("Ese término no está en el vocabulario del temario.");
  return tarjetaDeMateria({ ...tarjeta, materia, origen: "a_mano" });
}
