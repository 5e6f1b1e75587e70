import { adoptarSueltos, cursoReal } from "./cursos/index.ts";
import { purgarPapelera } from "./datos/index.ts";
import type { Paso } from "./pasos.ts";

/** Limpieza de cada arranque: lo que caducó y lo que la sesión anterior dejó a medias. Va por detrás, con la ventana ya abierta. */
export const AL_RECOGER: readonly Paso[] = [
  { hacer: recogerLaPapelera },
  { hacer: colocarLoSuelto, siFalla: "[recogida] no se ha podido colocar lo que entró sin curso:" },
];

function recogerLaPapelera(): void {
  const copias = purgarPapelera();
  if (copias > 0) console.log(`[recogida] ${copias} copia(s) de la papelera de hace más de medio año.`);
}

function colocarLoSuelto(): void {
  const curso = cursoReal();
  const cosas = curso === null ? 0 : adoptarSueltos(curso);
  if (cosas > 0) console.log(`[recogida] ${cosas} cosa(s) que entraron sin curso, al curso abierto.`);
}
