import { dosCifras } from "../../../comun/texto/numeros.ts";

export const horaEnCifras = (fecha: Date) => ({
  horas: dosCifras(fecha.getHours()),
  minutos: dosCifras(fecha.getMinutes()),
});

/** En grados desde las doce. */
export function angulosDeLasAgujas(fecha: Date) {
  const segundos = fecha.getSeconds() + fecha.getMilliseconds() / 1000;
  const minutos = fecha.getMinutes() + segundos / 60;
  return { horas: ((fecha.getHours() % 12) + minutos / 60) * 30, minutos: minutos * 6, segundos: segundos * 6 };
}
