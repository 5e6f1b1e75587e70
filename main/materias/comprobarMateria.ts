import type { ExamenReal, PreguntaDelBanco } from "../../bridge/contrato/materias.ts";
import { claveDeEjercicio } from "../../comun/materias/eleccion.ts";
import { procedenciaDe } from "../../comun/materias/procedencia.ts";
import type { CasillaNumerica } from "../../comun/numeros/casilla.ts";
import { leerNumero } from "../../comun/numeros/leerNumero.ts";
import type { BancoDelModulo } from "./lectura/leerBanco.ts";
import type { TemarioDelModulo } from "./lectura/leerTemario.ts";
import { partirEnunciadoYOpciones } from "./lectura/opcionesDeTest.ts";
import { preguntasDeLaReferencia } from "./lectura/referencias.ts";
import type { MateriaConstruida } from "./oficial/materiasConstruidas.ts";

export type CasillasDeLaMateria = Readonly<Record<string, readonly CasillaNumerica[]>>;

interface Documentos {
  readonly temario: TemarioDelModulo;
  readonly banco: BancoDelModulo;
  readonly construida: MateriaConstruida;
  readonly numeros: CasillasDeLaMateria;
}

/** Lo que los textos de una materia no dicen igual entre ellos, o que su examen. Se lee en su página. */
export const comprobarMateria = (documentos: Documentos): string[] => [
  ...contarLoOficial(documentos),
  ...comprobarReferencias(documentos),
  ...documentos.banco.examenes.flatMap((examen) => comprobarEstructura(examen, documentos)),
  ...comprobarLecturas(documentos),
  ...comprobarTests(documentos),
  ...comprobarCasillas(documentos),
];

const nombreDe = ({ anio, tribunal }: Pick<ExamenReal, "anio" | "tribunal">) => `${anio} ${tribunal}`;

/** Las cuentas son las de los exámenes oficiales: mientras no haya ninguno copiado, no falta nada. */
function contarLoOficial({ temario, banco, construida: { esperado } }: Documentos): string[] {
  const oficiales = banco.preguntas.filter(({ tribunal }) => procedenciaDe(tribunal) === "oficial");
  if (oficiales.length === 0) return [];
  const examenes = banco.examenes.filter(({ tribunal }) => procedenciaDe(tribunal) === "oficial");
  const cuentas = [
    ["el temario", temario.bloques.flatMap(({ apartados }) => apartados).length, esperado.apartados, "apartados"],
    ["el banco", oficiales.length, esperado.preguntas, "preguntas"],
    ["el banco", examenes.length, esperado.examenes, "exámenes"],
    ["el banco", oficiales.filter(({ imagen }) => imagen).length, esperado.conImagen, "preguntas con imagen"],
  ] as const;
  return cuentas
    .filter(([, trae, espera]) => trae !== espera)
    .map(([quien, trae, espera, que]) => `${quien} trae ${trae} ${que} y tendría que traer ${espera}`);
}

function comprobarReferencias({ temario, banco }: Documentos): string[] {
  const apartados = temario.bloques.flatMap((bloque) => bloque.apartados);
  const numeros = apartados.map(({ numero }) => numero);
  const ids = banco.preguntas.map(({ id }) => id);
  return [
    ...(new Set(numeros).size < numeros.length ? ["hay un número de apartado repetido en el temario"] : []),
    ...banco.preguntas.flatMap(({ id, secciones }) =>
      secciones
        .filter((seccion) => !numeros.includes(seccion))
        .map((seccion) => `${id}: cita §${seccion}, que no está en el temario`),
    ),
    ...apartados.flatMap(({ numero, referencias }) =>
      referencias
        .filter((referencia) => preguntasDeLaReferencia(referencia, ids).length === 0)
        .map((referencia) => `§${numero}: «Lo que cae» cita ${referencia}, que no está en el banco`),
    ),
  ];
}

/** Un examen del que sólo está el encabezado se abre en su PDF: no le falta nada. */
function comprobarEstructura(examen: ExamenReal, { banco, construida: { estructura } }: Documentos): string[] {
  if (examen.ejercicios.length === 0) return [];
  const puntosDe = new Map(banco.preguntas.map(({ id, puntos }) => [id, puntos]));
  const avisos = estructura.flatMap(({ numero, puntos, eleccion }) =>
    (eleccion ?? [null]).flatMap((opcion) => {
      const clave = claveDeEjercicio(numero, opcion);
      const suyo = examen.ejercicios.find((uno) => uno.numero === numero && uno.opcion === opcion);
      if (!suyo) return [`le falta el ejercicio ${clave}`];
      const suma = suyo.preguntas.reduce((total, id) => total + (puntosDe.get(id) ?? 0), 0);
      return [
        suyo.puntos !== puntos && `el ejercicio ${clave} dice ${suyo.puntos} p y la materia ${puntos}`,
        Math.abs(suma - puntos) > 0.0005 &&
          `las preguntas del ejercicio ${clave} suman ${Number(suma.toFixed(3))} p y no ${puntos}`,
      ].filter((aviso) => typeof aviso === "string");
    }),
  );
  const deMas = examen.ejercicios
    .filter(({ numero }) => !estructura.some((uno) => uno.numero === numero))
    .map(({ numero }) => `un ejercicio ${numero} que su materia no tiene`);
  return [...avisos, ...deMas].map((aviso) => `${nombreDe(examen)}: ${aviso}`);
}

const comprobarLecturas = ({ banco, construida: { lengua } }: Documentos): string[] =>
  banco.examenes
    .filter(({ ejercicios, texto }) => ejercicios.length > 0 && (texto !== null) !== (lengua !== undefined))
    .map((examen) =>
      lengua
        ? `${nombreDe(examen)}: no tiene texto de lectura`
        : `${nombreDe(examen)}: tiene texto de lectura y la materia no es una lengua`,
    );

function comprobarTests({ banco, construida: { partes } }: Documentos): string[] {
  const pegaDe = ({ opciones, enunciado, ejercicio }: PreguntaDelBanco): string | null => {
    const parte = partes.find(({ ejercicios }) => ejercicios.includes(ejercicio));
    if (opciones) {
      return parte?.correccion?.porError ? null : "es de opciones y su parte no tiene la penalización oficial";
    }
    return partirEnunciadoYOpciones(enunciado) ? "tiene cuatro opciones y su solución no da la letra" : null;
  };
  return banco.preguntas.flatMap((pregunta) => {
    const pega = pegaDe(pregunta);
    return pega === null ? [] : [`${pregunta.id}: ${pega}`];
  });
}

/** Para buscar una cifra en la solución: el signo y los huecos entre cifras se escriben de varias maneras. */
const sinAdornos = (texto: string) => texto.replace(/[−–]/g, "-").replace(/(?<=\d)\s+(?=\d)/g, "");

const comprobarCasillas = ({ banco, numeros }: Documentos): string[] =>
  Object.entries(numeros).flatMap(([id, casillas]) => {
    const pregunta = banco.preguntas.find((una) => una.id === id);
    if (!pregunta) return [`${id}: tiene casillas de números y no está en el banco`];
    return casillas.flatMap(({ etiqueta, oficial, exacto, aviso, alternativa }) =>
      [
        !leerNumero(oficial) && `dice ${oficial}, que no es un número`,
        !sinAdornos(pregunta.solucion).includes(sinAdornos(oficial)) && `dice ${oficial}, y eso no está en su solución`,
        !Number.isFinite(exacto) && "no tiene su valor exacto",
        (aviso !== null || alternativa !== undefined) &&
          pregunta.notas.length === 0 &&
          "necesita una nota que la explique, y la pregunta no tiene ninguna",
      ]
        .filter((pega) => typeof pega === "string")
        .map((pega) => `${id}: la casilla «${etiqueta}» ${pega}`),
    );
  });
