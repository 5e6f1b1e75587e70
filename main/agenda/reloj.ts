import { sesion } from "../../bridge/contrato/sesion.ts";
import { horaDelReloj } from "../../comun/tiempo/fechas.ts";
import { avisarATodas, registrarCanal } from "../nucleo/index.ts";
import { exigirCurso } from "./exigirCurso.ts";
import { cambiarAsignaturaDeSesion, empezarSesion, pararReloj, sesionEnMarcha } from "./sesionEnMarcha.ts";
import { cerrarPorSuspension } from "./sesiones.ts";

/** Cerrar la tapa un momento no para el reloj. */
const SUSPENSION_QUE_PARA_EL_RELOJ_MS = 10 * 60_000;

/** Al despertar con PIN no hay a quién decírselo hasta que se desbloquea. */
let porDecir: string | null = null;

export function registrarReloj(): void {
  registrarCanal(sesion.enMarcha, () => {
    if (porDecir !== null) decir(porDecir);
    return sesionEnMarcha(exigirCurso());
  });
  registrarCanal(sesion.empezar, (_emisor, { asignatura_id }) => empezarSesion(exigirCurso(), asignatura_id));
  registrarCanal(sesion.parar, () => pararReloj());
  registrarCanal(sesion.cambiarAsignatura, (_emisor, asignatura) =>
    cambiarAsignaturaDeSesion(exigirCurso(), asignatura),
  );
}

/** El rato que el ordenador ha pasado dormido no es de estudio. */
export function pararRelojAlDespertar(dormidaDesde: number, ahora = new Date()): void {
  if (ahora.getTime() - dormidaDesde < SUSPENSION_QUE_PARA_EL_RELOJ_MS) return;
  const dormida = new Date(dormidaDesde);
  const cierre = cerrarPorSuspension(dormida, ahora);
  if (!cierre) return void avisarATodas(sesion.alCambiar, { aviso: null });
  const hora = horaDelReloj(dormida);
  const parado = `El reloj se ha parado a las ${hora}, cuando se durmió el portátil.`;
  decir(cierre.minutos === 0 ? parado : `${parado} Apuntados ${cierre.minutos} min.`);
}

function decir(aviso: string): void {
  porDecir = avisarATodas(sesion.alCambiar, { aviso }) === 0 ? aviso : null;
}
