import { dosCifras } from "../texto/numeros.ts";
/** Las horas de un día como minutos desde la medianoche, para echar cuentas con ellas. */
export const MINUTOS_DE_UN_DIA = 1440;

export const minutosDelDia = (hora: string): number => Number(hora.slice(0, 2)) * 60 + Number(hora.slice(3, 5));

/** «09:30»; la medianoche con la que acaba un día es «24:00». */
export function horaDeMinutos(minutos: number): string {
  const dentro = Math.min(Math.max(0, minutos), MINUTOS_DE_UN_DIA);
  return [Math.floor(dentro / 60), dentro % 60].map(dosCifras).join(":");
}

/** Las horas del día en que se busca sitio para estudiar. */
export const HORAS_DE_ESTUDIO = { desde: "08:00", hasta: "22:00" } as const;

/** Cuántos días antes de un examen se empieza a proponer tiempo para prepararlo. */
export const DIAS_DE_PREPARACION = 14;

export const sinCero = (hora: string) => hora.replace(/^0/, "");
/** «entre las 8:00 y las 22:00». */
export const ENTRE_QUE_HORAS = `entre las ${sinCero(HORAS_DE_ESTUDIO.desde)} y las ${sinCero(HORAS_DE_ESTUDIO.hasta)}`;
