import type { AlRepaso } from "../../bridge/contrato/modulos.ts";
import type { EscenarioDePrueba } from "../../bridge/contrato/oposiciones.ts";
import type {
  ApartadoDelTema,
  ExamenDeOposicion,
  PreguntaDeExamen,
  PreguntaDeOposicion,
} from "../../bridge/contrato/paqueteDeOposicion.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import {
  type LenguaDeOposicion,
  letrasDeOpcion,
  type TextoBilingue,
  textoEnLengua,
} from "../../comun/oposiciones/paquete.ts";
import { leerReferencia } from "../../comun/oposiciones/referencias.ts";
import { crearIdDeOposicion, hashDeTextos, type TipoDeTarjeta } from "../../comun/oposiciones/tarjetas.ts";
import { guardarTarjetaConClave } from "../tarjetas/index.ts";
import { type OposicionAbierta, unaVezPorPaquete } from "./abrir.ts";
import { contarRato, lenguaDeContenido } from "./modulo.ts";
import {
  buscarPreguntaDeExamen,
  citaDelExamen,
  escenarioDeLaPregunta,
  escenarioDelSupuesto,
  preguntasDeSupuestos,
  preguntasDeTemas,
} from "./preguntas.ts";

interface Caras {
  readonly anverso: string;
  readonly reverso: string;
}

type CarasEnLengua = (lengua: LenguaDeOposicion) => Caras;

const juntar = (...trozos: readonly (string | null | undefined)[]) =>
  trozos.filter((trozo) => trozo?.trim()).join("\n\n");

/** El caso va con la pregunta: al cabo de un mes, «¿Hasta qué día puede?» no se contesta sin él. */
function preguntaConOpciones(
  { enunciado, opciones }: Pick<PreguntaDeExamen, "enunciado" | "opciones">,
  escenario: EscenarioDePrueba | null,
  lengua: LenguaDeOposicion,
): string {
  const lista = opciones.map((opcion, i) => `${letrasDeOpcion[i]}) ${textoEnLengua(opcion, lengua)}`).join(" · ");
  return juntar(
    `${textoEnLengua(enunciado, lengua)} — ${lista}`,
    textoEnLengua(escenario?.titulo, lengua),
    textoEnLengua(escenario?.texto, lengua),
  );
}

function laBuena({ correcta, opciones }: Pick<PreguntaDeExamen, "correcta" | "opciones">, lengua: LenguaDeOposicion) {
  if (correcta === null) return "Anulada por el tribunal.";
  return `**${correcta}) ${textoEnLengua(opciones[letrasDeOpcion.indexOf(correcta)], lengua)}**`;
}

const carasDePregunta =
  (pregunta: PreguntaDeOposicion, escenario: EscenarioDePrueba | null = null): CarasEnLengua =>
  (lengua) => ({
    anverso: preguntaConOpciones(pregunta, escenario, lengua),
    reverso: juntar(
      laBuena(pregunta, lengua),
      textoEnLengua(pregunta.explicacion, lengua),
      pregunta.cita.trim() && `Fuente: ${pregunta.cita}.`,
    ),
  });

const carasDePreguntaDeExamen =
  (examen: ExamenDeOposicion, pregunta: PreguntaDeExamen): CarasEnLengua =>
  (lengua) => ({
    anverso: preguntaConOpciones(pregunta, escenarioDeLaPregunta(examen, pregunta.n), lengua),
    reverso: juntar(laBuena(pregunta, lengua), pregunta.nota?.trim(), `Fuente: ${citaDelExamen(examen, pregunta)}.`),
  });

const carasDeApartado =
  ({ titulo, clave, desarrollo }: ApartadoDelTema): CarasEnLengua =>
  (lengua) => ({
    anverso: `Lo esencial de «${textoEnLengua(titulo, lengua)}»`,
    reverso: clave.map((idea) => `- ${textoEnLengua(idea, lengua)}`).join("\n") || textoEnLengua(desarrollo, lengua),
  });

const carasDePar =
  ({ ca, es }: TextoBilingue): CarasEnLengua =>
  () => ({ anverso: `«${ca}», en castellano`, reverso: es });

const apartadosPorId = unaVezPorPaquete(
  ({ temas }) => new Map(temas.flatMap(({ apartados }) => apartados).map((uno) => [uno.id, uno])),
);
/** El primero de cada uno: los repetidos son el mismo. */
const porSuHash = <T>(cosas: readonly T[], textos: (cosa: T) => TextoBilingue) =>
  new Map(cosas.toReversed().map((cosa) => [hashDeTextos(textos(cosa)), cosa]));
const conceptosPorHash = unaVezPorPaquete(({ temas }) =>
  porSuHash(
    temas.flatMap(({ juegos }) => juegos.conceptos),
    ({ concepto }) => concepto,
  ),
);
const paresPorHash = unaVezPorPaquete(({ temas, glosario }) =>
  porSuHash(
    [...temas.flatMap(({ vocabulario }) => vocabulario), ...glosario.flatMap(({ pares }) => pares)],
    (par) => par,
  ),
);

function buscarCaras({ paquete }: OposicionAbierta, tipo: TipoDeTarjeta, id: string): CarasEnLengua | null {
  switch (tipo) {
    case "pregunta": {
      const deTema = preguntasDeTemas(paquete).get(id);
      if (deTema) return carasDePregunta(deTema.pregunta);
      const deSupuesto = preguntasDeSupuestos(paquete).get(id);
      return deSupuesto ? carasDePregunta(deSupuesto.pregunta, escenarioDelSupuesto(deSupuesto.supuesto)) : null;
    }
    case "examen": {
      const [, examen = "", n] = /^(.+)-(\d+)$/.exec(id) ?? [];
      const suya = buscarPreguntaDeExamen(paquete, examen, Number(n));
      return suya ? carasDePreguntaDeExamen(suya.examen, suya.pregunta) : null;
    }
    case "apartado": {
      const apartado = apartadosPorId(paquete).get(id);
      return apartado ? carasDeApartado(apartado) : null;
    }
    case "concepto": {
      const suyo = conceptosPorHash(paquete).get(id);
      return suyo
        ? (lengua) => ({
            anverso: `¿Qué es «${textoEnLengua(suyo.concepto, lengua)}»?`,
            reverso: textoEnLengua(suyo.definicion, lengua),
          })
        : null;
    }
    case "vocabulario": {
      const par = paresPorHash(paquete).get(id);
      return par ? carasDePar(par) : null;
    }
    default:
      return tipo satisfies never;
  }
}

/** Si ya estaba, se le ponen las caras de ahora y vuelve el día que le tocaba. Nada si eso ya no está en el paquete. */
function guardarTarjeta(
  oposicion: OposicionAbierta,
  tipo: TipoDeTarjeta,
  id: string,
  origen: "fallo" | "a_mano",
): AlRepaso | null {
  const caras = buscarCaras(oposicion, tipo, id);
  const clave = crearIdDeOposicion(oposicion.clave, tipo, id);
  if (!caras || clave === null) return null;
  const tarjeta = { familia: "oposicion", clave, origen, ...caras(lenguaDeContenido(oposicion.clave)) } as const;
  return guardarTarjetaConClave(tarjeta, { alDia: true }).nueva ? "nueva" : "ya_estaba";
}

export function alRepasoDesdeOposicion(
  oposicion: OposicionAbierta,
  tipo: TipoDeTarjeta,
  id: string,
  origen: "fallo" | "a_mano",
): AlRepaso {
  const hecho = guardarTarjeta(oposicion, tipo, id, origen);
  if (hecho === null) throw new ErrorDeUso("Eso no está en esta oposición.");
  contarRato(oposicion.clave);
  return hecho;
}

export function falloAlRepaso(oposicion: OposicionAbierta, ref: string): void {
  const leida = leerReferencia(ref);
  if (leida?.tipo === "e") guardarTarjeta(oposicion, "examen", `${leida.examen}-${leida.n}`, "fallo");
  else if (leida) guardarTarjeta(oposicion, "pregunta", leida.id, "fallo");
}
