import { ErrorDeUso } from "../../../comun/errores.ts";
import { contar } from "../../../comun/texto/textos.ts";

interface EstadoDeIntentos {
  /** Fallos seguidos. */
  readonly fallos: number;
  /** Momento, en milisegundos desde 1970, antes del que no se admite otro intento. */
  readonly noAntesDe: number;
}

export interface AlmacenDeIntentos {
  leer(): EstadoDeIntentos;
  escribir(estado: EstadoDeIntentos): void;
}

interface LimitadorDeIntentos {
  /** Hace la comprobación, o se niega si todavía hay que esperar por los fallos anteriores. */
  probar(comprobar: () => boolean, ahora?: number): boolean;
  olvidar(): void;
}

const ESPERA_MAXIMA = 60_000;
const SIN_FALLOS: EstadoDeIntentos = { fallos: 0, noAntesDe: 0 };

/** Desde el tercer fallo seguido cada intento cuesta una espera que se dobla, hasta un minuto. */
export function crearLimitadorDeIntentos(almacen: AlmacenDeIntentos = enMemoria()): LimitadorDeIntentos {
  return {
    probar(comprobar, ahora = Date.now()) {
      const estado = acotarEspera(almacen, ahora);
      if (ahora < estado.noAntesDe) {
        const segundos = Math.ceil((estado.noAntesDe - ahora) / 1000);
        throw new ErrorDeUso(`Demasiados intentos seguidos. Espera ${contar(segundos, "segundo", "segundos")}.`);
      }
      const bien = comprobar();
      const nuevo = bien ? SIN_FALLOS : contarFallo(estado.fallos + 1, ahora);
      if (nuevo.fallos !== estado.fallos || nuevo.noAntesDe !== estado.noAntesDe) almacen.escribir(nuevo);
      return bien;
    },
    olvidar: () => almacen.escribir(SIN_FALLOS),
  };
}

const contarFallo = (fallos: number, ahora: number): EstadoDeIntentos => ({
  fallos,
  noAntesDe: fallos < 3 ? 0 : ahora + Math.min(ESPERA_MAXIMA, 1000 * 2 ** (fallos - 3)),
});

/**
 * Si el reloj se ha atrasado, la espera guardada queda lejísimos. Se escribe acortada la primera vez que se ve: si sólo
 * se acortase al compararla, en cada intento volvería a faltar un minuto.
 */
function acotarEspera(almacen: AlmacenDeIntentos, ahora: number): EstadoDeIntentos {
  const estado = almacen.leer();
  if (estado.noAntesDe <= ahora + ESPERA_MAXIMA) return estado;
  const acotado = { fallos: estado.fallos, noAntesDe: ahora + ESPERA_MAXIMA };
  almacen.escribir(acotado);
  return acotado;
}

function enMemoria(): AlmacenDeIntentos {
  let estado = SIN_FALLOS;
  return { leer: () => estado, escribir: (nuevo) => void (estado = nuevo) };
}
