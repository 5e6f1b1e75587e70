import type { RecuentoDeFamilia, ResumenDeRepaso } from "../../bridge/contrato/repaso.ts";
import { finDelDiaDeEstudio } from "../../comun/tiempo/diaDeEstudio.ts";
import { diaSiguiente } from "../../comun/tiempo/fechas.ts";
import { esCursoDeEjemplo } from "../cursos/index.ts";
import { consultarUna } from "../datos/index.ts";
import { TARJETA_VIVA } from "../tarjetas/index.ts";
import { type ClaveDeFamilia, DE_ALGUNA_FAMILIA, deFamiliasEncendidas, FAMILIAS_SIN_CURSO } from "./familias.ts";
import {
  contarMazo,
  type Dia,
  diaDe,
  fueraDelExamen,
  hechasHoy,
  type Mazo,
  mazoDeFamilia,
  mazoDelCurso,
  RELEVADA,
  REPASOS_DE_HOY,
  TARJETA_DEL_CURSO,
  VISIBLE_EN_CURSO,
} from "./mazos.ts";
import { repartirElTope, sumarVencidas, type TopeQueLimita } from "./repartir.ts";

/** Lo que toca hoy y lo que ya se ha hecho. Sin curso, sólo lo que no es de ninguno. */
export function resumenDelDia(curso: number | null, momento = new Date()): ResumenDeRepaso {
  const dia = diaDe(curso, momento);
  const enElEjemplo = esCursoDeEjemplo(curso);
  const contarFamilia = (clave: ClaveDeFamilia): RecuentoDeFamilia => {
    const mazo = mazoDeFamilia(FAMILIAS_SIN_CURSO[clave]);
    return enElEjemplo ? { vencen: 0, nuevas: 0, saldran: 0, tope: mazo.tope } : recontar(mazo, dia);
  };
  return {
    ...recontar(mazoDelCurso(curso), dia),
    /** Se cuentan sólo si alguien lo mira: son todas. */
    get total() {
      return curso === null
        ? contarTarjetas(mazoDeFamilia(FAMILIAS_SIN_CURSO.vocabulario).salen, dia)
        : contarLasDelCurso(dia);
    },
    ...contarRepasosDeHoy(enElEjemplo ? VISIBLE_EN_CURSO : `(${VISIBLE_EN_CURSO} OR ${DE_ALGUNA_FAMILIA})`, dia),
    manana:
      contarLasDeManana(TARJETA_DEL_CURSO, dia) +
      (enElEjemplo ? 0 : contarLasDeManana(`${TARJETA_VIVA} AND ${deFamiliasEncendidas()}`, dia)),
    esperanAlExamen: contarTarjetas(`${TARJETA_DEL_CURSO} AND NOT ${fueraDelExamen(curso)} AND ${dia.vence}`, dia),
    vocabulario: contarFamilia("vocabulario"),
    verbos: contarFamilia("verbos"),
    materias: contarFamilia("materias"),
    oposiciones: contarFamilia("oposiciones"),
  };
}

/** Las tarjetas del curso que quedan por salir hoy. */
export const cuantasSalenHoy = (curso: number, momento = new Date()): number =>
  recontar(mazoDelCurso(curso), diaDe(curso, momento)).saldran;

function recontar(mazo: Mazo, dia: Dia): RecuentoDeFamilia {
  const { vencen, nuevas, repiten, sinVer } = contarMazo(mazo, dia);
  const { tope } = mazo;
  const { salen } = repartirElTope(sinVer, tope, hechasHoy(mazo, dia));
  return { vencen, nuevas, saldran: tope <= 0 ? 0 : repiten + sumarVencidas(salen), tope };
}

/** Qué topes dejan hoy fuera tarjetas del curso. */
export function topesQueLimitanHoy(curso: number, momento = new Date()): readonly TopeQueLimita[] {
  const [mazo, dia] = [mazoDelCurso(curso), diaDe(curso, momento)];
  return repartirElTope(contarMazo(mazo, dia).sinVer, mazo.tope, hechasHoy(mazo, dia)).limitan;
}

const contarTarjetas = (condicion: string, parametros: object): number =>
  consultarUna<{ n: number }>(`SELECT COUNT(*) AS n FROM tarjetas WHERE ${condicion}`, parametros)!.n;

/** Contarlas todas y restar las relevadas tarda la mitad que apartarlas una a una. */
function contarLasDelCurso(dia: Dia): number {
  const todas = `${TARJETA_VIVA} AND ${VISIBLE_EN_CURSO}`;
  return contarTarjetas(todas, dia) - contarTarjetas(`${todas} AND ${RELEVADA}`, dia);
}

const contarLasDeManana = (condicion: string, dia: Dia): number =>
  contarTarjetas(`${condicion} AND vence_en > @limite AND vence_en <= @manana`, {
    ...dia,
    manana: finDelDiaDeEstudio(diaSiguiente(dia.dia)).toISOString(),
  });

const contarRepasosDeHoy = (condicion: string, dia: Dia): Pick<ResumenDeRepaso, "hechasHoy" | "tarjetasHoy"> =>
  consultarUna(
    `SELECT COUNT(*) AS hechasHoy, COUNT(DISTINCT hecha) AS tarjetasHoy
     FROM ${REPASOS_DE_HOY} WHERE ${condicion}`,
    dia,
  )!;
