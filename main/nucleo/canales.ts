import type { Canal, Operacion } from "../../bridge/canal.ts";
import { type Guarda, leerConGuarda } from "../../bridge/guarda.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import type { Pagina } from "../anfitrion/index.ts";
import { cerrarLote, esperaPorLaBase, explicarFalloDeLosDatos } from "../datos/index.ts";
import { estaBloqueada, seEstaGuardando } from "./bloqueo/estado.ts";

/** Lo que recibe el manejador: los lectores ya han puesto los valores que faltaban. */
type Leidos<Args extends unknown[]> = { [I in keyof Args]-?: Args[I] };
type Manejador<F extends Operacion> = (
  emisor: Pagina,
  ...args: Leidos<Parameters<F>>
) => ReturnType<F> | Promise<Awaited<ReturnType<F>>>;
type Atender = (emisor: Pagina, args: readonly unknown[]) => Promise<unknown>;

/** Las únicas peticiones que se atienden con la aplicación bloqueada. */
const CANALES_SIN_BLOQUEO: ReadonlySet<string> = new Set([
  "app:estado",
  "app:desbloquear",
  "app:quitar-con-codigo",
  "app:bloquear",
  "ajustes:todos",
]);

const atendidos = new Map<string, Atender>();

/** Qué se puede tocar lo saben los cursos, que están más arriba: se lo dan al registrarse. */
let guarda: Guarda = () => {
  throw new Error("Falta quien diga qué se puede tocar");
};
export const ponerGuarda = (deLosCursos: Guarda): void => void (guarda = deLosCursos);

/**
 * Da de alta el manejador de una petición. Si cambia algo, lo que nombra se mira al leerlo: está en `bridge/guarda.ts`.
 * `antes` es para los canales que tienen que rechazar algo antes de leer sus argumentos, que le llegan tal como los mandó
 * la página.
 */
export function registrarCanal<F extends Operacion>(
  canal: Canal<F>,
  manejador: Manejador<F>,
  antes?: (emisor: Pagina, args: readonly unknown[]) => void,
): void {
  if (atendidos.has(canal.nombre)) throw new Error(`El canal ${canal.nombre} ya tiene manejador`);
  const lectores: readonly ((valor: unknown) => unknown)[] = canal.lectores;

  atendidos.set(canal.nombre, async (emisor, args) => {
    antes?.(emisor, args);
    const leer = () => lectores.map((lector, i) => lector(args[i])) as Leidos<Parameters<F>>;
    const leidos = canal.soloMira ? leer() : leerConGuarda(guarda, leer);
    cerrarLote(); // pueden llegar varias de una vez, y lo que borra una no se recupera con lo de otra
    return manejador(emisor, ...leidos);
  });
}

/** Desde ahora esa petición la contesta `relevo`; y quien la atendía, sólo cuando él no devuelve nada. */
export function relevar(canal: string, relevo: (args: readonly unknown[]) => Promise<object | null> | null): void {
  const atender = atendidos.get(canal)!;
  atendidos.set(canal, async (emisor, args) => {
    const relevada = relevo(args);
    return (relevada && (await relevada)) ?? atender(emisor, args);
  });
}

/** No lleva traza al registro: sería siempre la misma, y quien abre el programa creería que se ha roto. */
class CanalSinManejador extends Error {}

/** Única puerta de las peticiones: comprueba el bloqueo y traduce los fallos a lo que puede leer el estudiante. */
export async function atenderPeticion(canal: string, args: readonly unknown[], emisor: Pagina): Promise<unknown> {
  try {
    const espera = esperaPorLaBase();
    if (espera) await espera;
    if (estaBloqueada() && !CANALES_SIN_BLOQUEO.has(canal) && !seEstaGuardando()) {
      throw new ErrorDeUso("ORVELA está bloqueada. Pon tu PIN para abrirla.");
    }
    const atender = atendidos.get(canal);
    if (!atender) throw new CanalSinManejador("no lo atiende nadie todavía");
    return await atender(emisor, args);
  } catch (fallo) {
    if (fallo instanceof ErrorDeUso) throw new Error(fallo.message, { cause: fallo });
    console.error(`[ipc] ${canal} falló:`, fallo instanceof CanalSinManejador ? fallo.message : fallo);
    const frase = explicarFalloDeLosDatos(fallo) ?? "Algo ha fallado por dentro. Vuelve a intentarlo.";
    throw new Error(frase, { cause: fallo });
  }
}

export const canalesAtendidos = (): readonly string[] => [...atendidos.keys()];

/** Para volver a registrar desde cero en el mismo proceso, como hacen las pruebas. */
export const olvidarCanales = (): void => atendidos.clear();
