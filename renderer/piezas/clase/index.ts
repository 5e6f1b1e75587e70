export { type AvisoConCita, CitaDeClase, describirProcedenciaDelAviso } from "./CitaDeClase.tsx";
export { ReproductorDeClase } from "./ReproductorDeClase.tsx";
export { decirTiempoDeClase, formatearTiempoDeClase } from "./tiempoDeClase.ts";
export { type SaltoDeMinuto, usarSaltos } from "./usarSaltos.ts";
