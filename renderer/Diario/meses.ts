import { MESES } from "../../comun/tiempo/fechas.ts";

export interface Mes {
  readonly anio: number;
  /** De 1 a 12. */
  readonly mes: number;
}

export const mesDelDia = (dia: string): Mes => ({ anio: Number(dia.slice(0, 4)), mes: Number(dia.slice(5, 7)) });

/** Los días y los meses llevan cuatro y dos cifras también en el año 999. */
const conCifras = (numero: number, cuantas: number) => String(numero).padStart(cuantas, "0");

export const claveDelMes = ({ anio, mes }: Mes): string => `${conCifras(anio, 4)}-${conCifras(mes, 2)}`;

export const mesVecino = ({ anio, mes }: Mes, cuantos: 1 | -1): Mes => {
  const puesto = 12 * anio + mes - 1 + cuantos;
  return { anio: Math.floor(puesto / 12), mes: (puesto % 12) + 1 };
};

const nombreDelMes = ({ mes }: Mes): string => MESES[mes - 1]!;
export const tituloDelMes = (mes: Mes): string => `${nombreDelMes(mes)} de ${mes.anio}`;

export function diasDelMes(mes: Mes): string[] {
  const cuantos = new Date(mes.anio, mes.mes, 0).getDate();
  return Array.from({ length: cuantos }, (_, i) => `${claveDelMes(mes)}-${conCifras(i + 1, 2)}`);
}

/** «12 de marzo». */
export const diaSinAnio = (dia: string): string => `${Number(dia.slice(8))} de ${nombreDelMes(mesDelDia(dia))}`;
