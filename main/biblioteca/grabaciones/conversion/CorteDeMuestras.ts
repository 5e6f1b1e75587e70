import { FRECUENCIA_DE_VOZ } from "../../../../comun/sonido/wav.ts";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import { TEXTOS_DE_AUDIO } from "../../../extraer/index.ts";

const RELLENO_MAXIMO = FRECUENCIA_DE_VOZ;
/** Diez minutos. Un fichero de unos kilobytes puede decir que empieza con días de silencio, y llenaría la memoria. */
const SILENCIO_MAXIMO = 600 * FRECUENCIA_DE_VOZ;
const enMuestras = (segundos: number) => Math.max(0, Math.round(segundos * FRECUENCIA_DE_VOZ));

interface Medidas {
  readonly saltar: number;
  readonly delante: number;
  readonly duracion: number | null;
}

/**
 * Deja lo descodificado en lo que dura la grabación: quita lo que el códec pone de más al principio y al final, y pone el
 * silencio que falte. Sin esto los minutos de la transcripción no serían los del reproductor.
 */
export class CorteDeMuestras {
  readonly #total: number | null;
  #porSaltar: number;
  #porPoner: number;
  #dadas = 0;

  /** Las medidas van en segundos. */
  constructor({ saltar, delante, duracion }: Medidas) {
    this.#porSaltar = enMuestras(saltar);
    this.#porPoner = enMuestras(delante);
    if (this.#porPoner > SILENCIO_MAXIMO) throw new ErrorDeUso(TEXTOS_DE_AUDIO.roto);
    this.#total = duracion === null ? null : enMuestras(delante + duracion);
  }

  get muestras(): number {
    return this.#dadas;
  }

  pasar(muestras: Int16Array): Int16Array {
    const saltadas = Math.min(this.#porSaltar, muestras.length);
    const salida = new Int16Array(this.#porPoner + muestras.length - saltadas);
    salida.set(muestras.subarray(saltadas), this.#porPoner);
    this.#porSaltar -= saltadas;
    this.#porPoner = 0;
    return this.#dar(salida);
  }

  /** Lo que falta hasta su duración. Si falta más de un segundo es que no se ha descodificado entera. */
  acabar(): Int16Array {
    const silencio = this.pasar(new Int16Array());
    const falta = this.#total === null ? 0 : this.#total - this.#dadas;
    if (falta > RELLENO_MAXIMO) throw new ErrorDeUso(TEXTOS_DE_AUDIO.roto);
    const salida = new Int16Array(silencio.length + falta);
    this.#dadas += falta;
    return salida;
  }

  #dar(salida: Int16Array): Int16Array {
    const cabe = this.#total === null ? salida : salida.subarray(0, this.#total - this.#dadas);
    this.#dadas += cabe.length;
    return cabe;
  }
}
