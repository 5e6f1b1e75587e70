/** Devuelve el valor comprobado o lanza `ErrorDeUso` con la frase de su campo. */
export type Lector<T> = (valor: unknown) => T;
export type Operacion = (...args: never[]) => unknown;
type Lectores<Args extends unknown[]> = { [I in keyof Args]-?: Lector<Args[I]> };

/** Petición con respuesta: la interfaz pregunta, el núcleo contesta. */
export interface Canal<F extends Operacion> {
  readonly clase: "peticion";
  readonly nombre: string;
  readonly lectores: Lectores<Parameters<F>>;
  readonly firma?: F; // sólo la mira el compilador
  readonly soloMira?: true;
}

/** Petición que no cambia nada de lo guardado: vale para cualquier curso, también para uno cerrado. */
export interface Consulta<F extends Operacion> extends Canal<F> {
  readonly soloMira: true;
}

/** Mensaje de ida sin respuesta, que también vale con la aplicación bloqueada. */
export interface Mensaje {
  readonly clase: "mensaje";
  readonly nombre: string;
}

/** Suceso que el núcleo empuja a las ventanas. */
export interface Aviso<T> {
  readonly clase: "aviso";
  readonly nombre: string;
  readonly carga?: T; // sólo la mira el compilador
}

/**
 * Una petición que cambia algo, o que dice lo que costaría. Lo que nombra con `exigirId` tiene que ser del curso que se
 * ve, y éste no estar cerrado; lo que una operación admita de más lo dicen sus lectores, con `guarda.ts`.
 */
export const canal = <F extends Operacion>(nombre: string, ...lectores: Lectores<Parameters<F>>): Canal<F> => ({
  clase: "peticion",
  nombre,
  lectores,
});
export const consulta = <F extends Operacion>(nombre: string, ...lectores: Lectores<Parameters<F>>): Consulta<F> => ({
  ...canal<F>(nombre, ...lectores),
  soloMira: true,
});
export const mensaje = (nombre: string): Mensaje => ({ clase: "mensaje", nombre });
export const aviso = <T = void>(nombre: string): Aviso<T> => ({ clase: "aviso", nombre });
