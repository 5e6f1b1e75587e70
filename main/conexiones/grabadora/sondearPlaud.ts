import { plaud, type ResultadoDelSondeo } from "../../../bridge/contrato/plaud.ts";
import { textoDeErrorDeLectura } from "../../../comun/textosDeError.ts";
import { despertarCola, fuentePorIdExterno } from "../../biblioteca/index.ts";
import { cursoReal } from "../../cursos/index.ts";
import { escribirAjuste, escribirAjustes, estaAbiertaLaBase, leerAjuste } from "../../datos/index.ts";
import { avisarATodas } from "../../nucleo/index.ts";
import { apuntarAvisoDeConexion, avisarDelParte, quitarAvisoDeConexion } from "../avisosDeConexion.ts";
import { ACTIVO, AL_DIA, MINUTOS, minutosDePlaud, plaudActivo, ULTIMO_FALLO, ULTIMO_SONDEO } from "./ajustesDePlaud.ts";
import { PlaudSinSesion } from "./ejecutarPlaud.ts";
import { grabacionesRecientes, transcripcionDePlaud } from "./grabaciones.ts";
import { guardarGrabacion } from "./guardarGrabacion.ts";

const DIAS_QUE_SE_MIRAN = 7;
const SIN_CURSO = "Hay clases nuevas en Plaud, pero no había ningún curso abierto para colocarlas.";

let enMarcha = false;
let reloj: NodeJS.Timeout | undefined;

export const sondeandoPlaud = (): boolean => enMarcha;

/** Trae a la biblioteca las clases recientes que no estén y ya tengan texto. */
export async function sondearPlaud(): Promise<ResultadoDelSondeo> {
  if (enMarcha) return { estado: "ya_estaba", nuevas: 0, miradas: 0 };
  enMarcha = true;
  avisarDelParte();
  try {
    const resultado = await traerLasNuevas();
    const ahora = new Date().toISOString();
    escribirAjustes([
      [ULTIMO_SONDEO, ahora],
      ...(resultado.estado === "bien" ? [[AL_DIA, ahora] as const] : []),
      [ULTIMO_FALLO, resultado.estado === "sin_curso" ? SIN_CURSO : ""],
    ]);
    quitarAvisoDeConexion("plaud");
    return resultado;
  } catch (fallo) {
    if (estaAbiertaLaBase()) apuntarFallo(fallo);
    throw fallo;
  } finally {
    enMarcha = false;
    avisarDelParte();
  }
}

/** Con el ordenador apagado, la sesión caducada o sin curso no se trae nada: después se mira también todo ese tiempo. */
function diasPorMirar(): number {
  const sinMirar = Date.now() - Date.parse(leerAjuste(AL_DIA) ?? "");
  return DIAS_QUE_SE_MIRAN + Math.max(0, sinMirar / 86_400_000 || 0);
}

async function traerLasNuevas(): Promise<ResultadoDelSondeo> {
  const grabaciones = await grabacionesRecientes(diasPorMirar());
  let nuevas = 0;
  try {
    for (const grabacion of grabaciones) {
      if (fuentePorIdExterno(grabacion.id)) continue;
      if (cursoReal() === null) return { estado: "sin_curso", nuevas, miradas: grabaciones.length };
      if (guardarGrabacion(grabacion, await transcripcionDePlaud(grabacion.id))) nuevas += 1;
    }
    return { estado: "bien", nuevas, miradas: grabaciones.length };
  } finally {
    // También si la siguiente ha fallado: las que han entrado no esperan a que vaya bien otra vez.
    if (nuevas > 0) {
      despertarCola();
      avisarDeLasNuevas(nuevas);
    }
  }
}

function avisarDeLasNuevas(nuevas: number): void {
  try {
    avisarATodas(plaud.alLlegar, nuevas);
  } catch (fallo) {
    console.error("[plaud] no se ha podido avisar a la ventana:", fallo);
  }
}

function apuntarFallo(fallo: unknown): void {
  const frase = textoDeErrorDeLectura(fallo);
  escribirAjuste(ULTIMO_FALLO, frase);
  if (!(fallo instanceof PlaudSinSesion)) return;
  pararSondeoDePlaud();
  escribirAjuste(ACTIVO, "0");
  apuntarAvisoDeConexion("plaud", "sesion", frase);
}

export function arrancarSondeoDePlaud(): void {
  pararSondeoDePlaud();
  if (!plaudActivo()) return;
  reloj = setInterval(() => void sondearSolo(), minutosDePlaud() * 60_000);
  void sondearSolo();
}

export function pararSondeoDePlaud(): void {
  clearInterval(reloj);
}

/** Los temporizadores también duermen: al despertar se mira sin esperar a que les toque. */
export async function sondearPlaudAlDespertar(): Promise<void> {
  if (plaudActivo()) await sondearPlaud();
}

const sondearSolo = (): Promise<unknown> =>
  sondearPlaud().catch((fallo: unknown) => console.error("[plaud] sondeo:", fallo));

export function ponerPlaud(encender: boolean): void {
  escribirAjustes([
    [ACTIVO, encender ? "1" : "0"],
    [ULTIMO_FALLO, ""],
  ]);
  if (encender) quitarAvisoDeConexion("plaud");
  arrancarSondeoDePlaud();
}

export function ponerMinutosDePlaud(minutos: number): void {
  escribirAjuste(MINUTOS, String(minutos));
  if (plaudActivo()) arrancarSondeoDePlaud();
}
