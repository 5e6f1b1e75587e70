import { quitarDiacriticos } from "../../../../comun/texto/textos.ts";
import type { ModuloDeMateria } from "../../../materias/index.ts";
import {
  bienOMal,
  correccion,
  encabezar,
  exigirJuicio,
  exigirOpcion,
  type PreguntaDeJuegoDeMateria,
  textoLimpioDeTarjeta,
} from "../pregunta.ts";
import {
  type CambioDePoblacion,
  CAMBIOS_DE_POBLACION,
  EFECTOS_EN_LA_POBLACION,
  NIVELES_TROFICOS,
  type NivelTrofico,
  NOMBRES_DE_EFECTO,
  NOMBRES_DE_NIVEL,
  REDES_TROFICAS,
  type RedTrofica,
} from "./textos/redesTroficas.ts";

/** A cuántos pasos está de los productores, por todos los caminos. Por un círculo no se pasa dos veces. */
function nivelesDesdeLosProductores(red: RedTrofica, organismo: string, camino: readonly string[] = []): Set<number> {
  if (red.productores.includes(organismo)) return new Set([1]);
  if (camino.includes(organismo)) return new Set();
  const presas = red.flechas.flatMap(([comido, quien]) => (quien === organismo ? [comido] : []));
  return new Set(
    presas.flatMap((presa) =>
      [...nivelesDesdeLosProductores(red, presa, [...camino, organismo])].map((nivel) => nivel + 1),
    ),
  );
}

/** Quien come a varios niveles no tiene uno solo. */
function nivelDelOrganismo(red: RedTrofica, organismo: string): NivelTrofico | null {
  if (red.descomponedores.includes(organismo)) return "descomponedor";
  const [nivel, ...otros] = nivelesDesdeLosProductores(red, organismo);
  return nivel !== undefined && otros.length === 0 && nivel <= 4 ? (NIVELES_TROFICOS[nivel - 1] ?? null) : null;
}

const plegar = (texto: string) => quitarDiacriticos(texto).replaceAll("*", "").toLowerCase();

/** Ni lo que las flechas no confirman, ni lo que la descripción ya dice. */
const sePregunta = (red: RedTrofica, { organismo, nivel }: RedTrofica["oficial"][number]): boolean =>
  nivelDelOrganismo(red, organismo) === nivel &&
  !plegar(red.descripcion).includes(plegar(NOMBRES_DE_NIVEL[nivel]).slice(0, 8));

export const clavesDeRedes = (): string[] => [
  ...REDES_TROFICAS.flatMap((red) =>
    red.oficial.flatMap((dicho, i) => (sePregunta(red, dicho) ? [`r|n|${red.id}|${i}`] : [])),
  ),
  ...CAMBIOS_DE_POBLACION.map(({ id }) => `r|e|${id}`),
];

export function preguntaDeRedes(clave: string, modulo: ModuloDeMateria): PreguntaDeJuegoDeMateria | null {
  const [, que, id, sitio] = clave.split("|");
  if (que === "n") {
    const red = REDES_TROFICAS.find((una) => una.id === id);
    const dicho = red?.oficial[Number(sitio)];
    return red && dicho ? preguntarElNivel(clave, red, dicho, modulo) : null;
  }
  const cambio = CAMBIOS_DE_POBLACION.find((uno) => uno.id === id);
  const red = REDES_TROFICAS.find((una) => una.id === cambio?.red);
  return cambio && red ? preguntarElEfecto(clave, red, cambio, modulo) : null;
}

function preguntarElNivel(
  clave: string,
  { titulo, seccion, descripcion }: RedTrofica,
  { organismo, quien, nivel, fuente }: RedTrofica["oficial"][number],
  modulo: ModuloDeMateria,
): PreguntaDeJuegoDeMateria {
  const buena = NIVELES_TROFICOS.indexOf(nivel);
  const pertenece = /^l[oa]s /.test(quien) ? "pertenecen" : "pertenece";
  return {
    pregunta: {
      ...encabezar(clave, "redes", seccion, modulo),
      forma: "opciones",
      enunciado: `${titulo}. ¿A qué nivel trófico ${pertenece} ${quien}?`,
      opciones: NIVELES_TROFICOS.map((uno) => NOMBRES_DE_NIVEL[uno]),
      contexto: descripcion,
      conJustificacion: false,
    },
    corregir: (respuesta) =>
      correccion({
        resultado: bienOMal(exigirOpcion(respuesta, NIVELES_TROFICOS.length) === buena),
        loCorrecto: NOMBRES_DE_NIVEL[nivel],
        buenas: [buena],
        fuentes: [fuente],
        corrige: "documento",
        quien: "El nivel lo da el temario, y la red no admite otro.",
      }),
    paraJuzgar: null,
    tarjeta: {
      tipo: "pregunta",
      seccion,
      anverso: textoLimpioDeTarjeta(`${titulo}. ¿Qué nivel trófico tiene «${organismo}»?\n\n${descripcion}`),
      reverso: `${NOMBRES_DE_NIVEL[nivel]}.\n\nFuente: ${fuente}.`,
    },
  };
}

function preguntarElEfecto(
  clave: string,
  { seccion, descripcion }: RedTrofica,
  { enunciado, efecto, solucion }: CambioDePoblacion,
  modulo: ModuloDeMateria,
): PreguntaDeJuegoDeMateria {
  const buena = EFECTOS_EN_LA_POBLACION.indexOf(efecto);
  const loCorrecto = NOMBRES_DE_EFECTO[efecto];
  const fuentes = [`Temario §${seccion}`];
  return {
    pregunta: {
      ...encabezar(clave, "redes", seccion, modulo),
      forma: "opciones",
      enunciado: `${enunciado} Elige y justifícalo.`,
      opciones: EFECTOS_EN_LA_POBLACION.map((uno) => NOMBRES_DE_EFECTO[uno]),
      contexto: descripcion,
      conJustificacion: true,
    },
    corregir(respuesta) {
      const acertada = exigirOpcion(respuesta, EFECTOS_EN_LA_POBLACION.length) === buena;
      const juicio = exigirJuicio(respuesta);
      return correccion({
        resultado: acertada ? juicio : "mal",
        loCorrecto,
        buenas: [buena],
        pista: acertada ? null : "Con el efecto equivocado no cuenta la justificación: en el examen van juntos.",
        solucion,
        fuentes,
        corrige: acertada ? "tu" : "documento",
        quien: "El efecto lo da la solución; la justificación la has juzgado tú, con ella delante.",
      });
    },
    paraJuzgar: ({ indice }) => ({
      solucion,
      fuentes,
      palabras: null,
      opcionBien: indice === null ? null : indice === buena,
      loCorrecto,
      apuntada: null,
    }),
    tarjeta: {
      tipo: "pregunta",
      seccion,
      anverso: textoLimpioDeTarjeta(`${enunciado}\n\n${descripcion}`),
      reverso: `${loCorrecto}.\n\n${solucion}\n\nFuente: ${fuentes[0]}.`,
    },
  };
}
