import type { ClaseDePrueba, EstadoDeOposiciones } from "../../bridge/contrato/oposiciones.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import type { LenguaDeOposicion } from "../../comun/oposiciones/paquete.ts";
import { asignaturaAtada, cerrarSesionDe, contarRatoDelModulo, cursoDelModulo } from "../agenda/index.ts";
import { escribirAjuste, leerAjuste } from "../datos/index.ts";
import { topeDeFamilia } from "../tarjetas/index.ts";
import { clavesInstaladas, estaInstalada, limpiarInstalacionesAMedias, tasarInstalada } from "./instaladas.ts";

export const interruptorDe = (clave: string) => `oposiciones.${clave}.activa`;
export const ajusteDeLaAsignatura = (clave: string) => `oposiciones.${clave}.asignatura`;
const ajusteDeLaLengua = (clave: string) => `oposiciones.${clave}.idioma`;

export const ajusteDelBorrador = (clave: string, que: ClaseDePrueba) => `oposiciones.${clave}.en_curso.${que}`;

export const estaEncendida = (clave: string) => leerAjuste(interruptorDe(clave)) === "1";

export const oposicionesEncendidas = (): string[] => clavesInstaladas().filter(estaEncendida);

/** Si hay alguna encendida que se pueda leer: de una dañada no se puede estudiar nada. */
export const hayOposicionQueEstudiar = async (): Promise<boolean> =>
  (await Promise.all(oposicionesEncendidas().map(tasarInstalada))).some(({ trae }) => trae !== null);

export function exigirInstalada(clave: unknown): void {
  if (!estaInstalada(clave)) {
    throw new ErrorDeUso("Esa oposición no está instalada. Se añade en Ajustes → Estudio → Oposiciones.");
  }
}

export function encenderOposicion(clave: string, encendida: boolean): void {
  if (encendida) exigirInstalada(clave);
  escribirAjuste(interruptorDe(clave), encendida ? "1" : "0");
  if (!encendida) cerrarSesionDe("oposicion");
}

export function ponerLenguaDeOposicion(clave: string, lengua: LenguaDeOposicion): void {
  exigirInstalada(clave);
  escribirAjuste(ajusteDeLaLengua(clave), lengua);
}

/** Mientras no se elija, en la lengua en la que se hace el examen. */
export const lenguaDeContenido = (clave: string): LenguaDeOposicion =>
  leerAjuste(ajusteDeLaLengua(clave)) === "es" ? "es" : "ca";

/** Con cada cosa que se hace: una prueba larga sólo cuenta entera si también lo dicen sus borradores. */
export const contarRato = (clave: string): void => void contarRatoDelModulo("oposicion", ajusteDeLaAsignatura(clave));

export async function oposicionesInstaladas(): Promise<EstadoDeOposiciones> {
  limpiarInstalacionesAMedias();
  const claves = clavesInstaladas();
  const tasadas = await Promise.all(claves.map(tasarInstalada));
  const { id: curso, ...delCurso } = cursoDelModulo();
  return {
    ...delCurso,
    oposiciones: claves.map((clave, i) => {
      const { trae, aviso, problemas } = tasadas[i]!;
      return {
        clave,
        nombre: trae?.nombre ?? { es: clave, ca: clave },
        activa: estaEncendida(clave),
        trae,
        aviso,
        detalles: problemas,
        ...asignaturaAtada(ajusteDeLaAsignatura(clave), curso),
        idioma: lenguaDeContenido(clave),
      };
    }),
    tope: topeDeFamilia("oposiciones"),
  };
}
