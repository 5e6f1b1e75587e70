import type { ResultadoDeSincronizar } from "../../../bridge/contrato/google.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { TEXTO_DE_SOPORTE } from "../../../comun/identidad.ts";
import { contar, enumerar } from "../../../comun/texto/textos.ts";
import { contarConflictos, contarPorSubir, empezarConOtraCuenta } from "../../agenda/index.ts";
import { enTransaccionDeLaBase, escribirAjuste, escribirAjustes, leerAjuste } from "../../datos/index.ts";
import { avisarDelParte } from "../avisosDeConexion.ts";
import { cuentaDeGoogle } from "../google/conectarGoogle.ts";
import { type Bajada, bajarCambiosDelCalendario, TOKEN_DEL_CALENDARIO } from "./bajarCambios.ts";
import { comprobarElPermiso, ErrorDeResincronizar, llamadasParadas } from "./llamarCalendario.ts";
import { subirCambiosAlCalendario } from "./subirCambios.ts";
import { porTurno } from "./turnos.ts";

const ULTIMA = "google.calendario_ultima";
const FALLO = "google.calendario_fallo";
const CUENTA = "google.calendario_cuenta";

let sincronizando = false;
export const sincronizandoCalendario = (): boolean => sincronizando;

/** Sube lo de aquí y baja lo de Google. Cómo ha ido se queda apuntado. */
export async function sincronizarCalendario({ deFondo = false } = {}): Promise<ResultadoDeSincronizar> {
  if (sincronizando) throw new ErrorDeUso("Ya se está sincronizando. Espera un momento.");
  sincronizando = true;
  avisarDelParte();
  try {
    return await porTurno(() => sincronizar(deFondo));
  } catch (fallo) {
    // Si es ORVELA la que ha parado, para cerrarse o cambiar de datos, no hay nada que contar.
    if (!llamadasParadas()) escribirAjuste(FALLO, explicar(fallo));
    throw fallo;
  } finally {
    sincronizando = false;
    avisarDelParte();
  }
}

async function sincronizar(deFondo: boolean): Promise<ResultadoDeSincronizar> {
  await comprobarElPermiso(deFondo);
  mirarLaCuenta();
  const subida = await subirCambiosAlCalendario();
  const { desdeCero, bajada } = await bajar();
  const { bajados, borrados, seCorto, token } = bajada;
  const avisos = [
    subida.atragantados.length > 0 && decirLoQueNoHaSubido(subida.atragantados),
    seCorto &&
      `Tu calendario tiene más eventos de los que caben en una sincronización. Se ha traído lo que ha cabido; ${TEXTO_DE_SOPORTE}.`,
  ];
  // Lo último: si algo se corta antes, la próxima vez se vuelve a leer lo mismo.
  escribirAjustes([
    ...(token === null ? [] : [[TOKEN_DEL_CALENDARIO, token] as const]),
    [ULTIMA, new Date().toISOString()],
    [FALLO, avisos.filter(Boolean).join(" ")],
  ]);
  return {
    bajados,
    subidos: subida.subidos,
    sinSubir: contarPorSubir(), // sin contarlo, se diría que todo está al día
    borrados: subida.borrados + borrados,
    conflictos: contarConflictos(), // también los de otras veces
    desdeCero,
    seCorto,
  };
}

/** Google no deja cambiar, por ejemplo, el evento de otra persona: sin decirlo, parecería que sí ha cambiado. */
function decirLoQueNoHaSubido(titulos: readonly string[]): string {
  const nombrados = titulos.slice(0, 3).map((titulo) => `«${titulo}»`);
  const otros = titulos.length - nombrados.length;
  const cuales = otros === 0 ? nombrados : [...nombrados, contar(otros, "evento más", "eventos más")];
  return `Google no ha admitido todavía lo que has cambiado en ${enumerar(cuales)}. Se vuelve a intentar solo.`;
}

async function bajar(): Promise<{ readonly desdeCero: boolean; readonly bajada: Bajada }> {
  try {
    return { desdeCero: false, bajada: await bajarCambiosDelCalendario() };
  } catch (fallo) {
    if (!(fallo instanceof ErrorDeResincronizar)) throw fallo;
    escribirAjuste(TOKEN_DEL_CALENDARIO, "");
    return { desdeCero: true, bajada: await bajarCambiosDelCalendario() };
  }
}

/** Desde dónde seguir leyendo, y lo que ya había subido, es de la cuenta con la que se hizo. */
function mirarLaCuenta(): void {
  const [deAntes, ahora] = [leerAjuste(CUENTA), cuentaDeGoogle()];
  if (ahora === null || ahora === deAntes) return;
  enTransaccionDeLaBase(() => {
    if (deAntes) {
      empezarConOtraCuenta();
      escribirAjuste(TOKEN_DEL_CALENDARIO, "");
    }
    escribirAjuste(CUENTA, ahora);
  });
}

const explicar = (fallo: unknown): string =>
  fallo instanceof ErrorDeUso
    ? fallo.message
    : `Algo ha fallado en ORVELA. Vuelve a intentarlo; si sigue pasando, ${TEXTO_DE_SOPORTE}.`;
