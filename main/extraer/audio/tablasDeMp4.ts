/** Dónde está cada muestra de un MP4 dentro del fichero y cuánto dura. Se leen según hacen falta: nunca en una lista. */
export interface TablasDeMuestras {
  recorrer(): RecorridoDeMuestras;
}

/** Una muestra cada vez, en su orden. */
export interface RecorridoDeMuestras {
  readonly posicion: number;
  readonly tamano: number;
  readonly dura: number;
  /** Pasa a la siguiente; dice si la hay. */
  siguiente(): boolean;
}

const MUESTRAS_MAXIMAS = 16_777_216;
const DURACION_POR_DEFECTO = 1024;

/** Nada si las tablas no casan entre sí o mandan a leer fuera del fichero. */
export function leerTablas(
  caja: (tipo: string) => Buffer | undefined,
  tamanoDelFichero: number,
): TablasDeMuestras | null {
  const [stsz, stsc, stts, stco, co64] = [caja("stsz"), caja("stsc"), caja("stts"), caja("stco"), caja("co64")];
  const sitios = stco ?? co64;
  if (!stsz || !stsc || !stts || !sitios) return null;
  const cuantas = stsz.readUInt32BE(8);
  if (cuantas > Math.min(tamanoDelFichero, MUESTRAS_MAXIMAS)) return null;
  const tamanoFijo = stsz.readUInt32BE(4);
  const tablas = {
    cuantas,
    tamanoFijo,
    tamanos: filas(stsz, 8, tamanoFijo === 0 ? 4 : 0, 12),
    trozos: filas(stsc, 4, 12),
    duraciones: filas(stts, 4, 8),
    sitios: filas(sitios, 4, stco ? 4 : 8),
    sitiosLargos: !stco,
  };
  const recorrer = () => new Recorrido(tablas);
  return casan(recorrer(), cuantas, tamanoDelFichero) ? { recorrer } : null;
}

/** Las filas de una tabla que dice cuántas tiene; si no caben en su caja, el fichero está roto. */
function filas(caja: Buffer, cuenta: number, paso: number, desde = cuenta + 4): Buffer {
  const fin = desde + caja.readUInt32BE(cuenta) * paso;
  if (fin > caja.length) throw new RangeError("la tabla no cabe en su caja");
  return caja.subarray(desde, fin);
}

/** Las muestras no se pisan: juntas no pueden ocupar más que el fichero, o unos kilobytes darían días de sonido. */
function casan(recorrido: RecorridoDeMuestras, cuantas: number, tamano: number): boolean {
  let vistas = 0;
  let ocupan = 0;
  while (recorrido.siguiente()) {
    vistas += 1;
    ocupan += recorrido.tamano;
    if (recorrido.posicion + recorrido.tamano > tamano || ocupan > tamano) return false;
  }
  return vistas === cuantas;
}

interface Tablas {
  readonly cuantas: number;
  readonly tamanoFijo: number;
  readonly tamanos: Buffer;
  /** Filas de tres: desde qué trozo, cuántas muestras por trozo y una descripción que no se usa. */
  readonly trozos: Buffer;
  readonly duraciones: Buffer;
  readonly sitios: Buffer;
  readonly sitiosLargos: boolean;
}

class Recorrido implements RecorridoDeMuestras {
  posicion = 0;
  tamano = 0;
  dura = 0;
  readonly #tablas: Tablas;
  #muestra = 0;
  #trozo = -1;
  #quedanEnElTrozo = 0;
  #filaDeTrozos = -1;
  #filaDeDuraciones = -1;
  #quedanConSuDuracion = 0;

  constructor(tablas: Tablas) {
    this.#tablas = tablas;
  }

  siguiente(): boolean {
    const { cuantas, tamanoFijo, tamanos } = this.#tablas;
    if (this.#muestra === cuantas) return false;
    this.posicion += this.tamano;
    while (this.#quedanEnElTrozo === 0) if (!this.#pasarDeTrozo()) return false;
    this.#quedanEnElTrozo -= 1;
    this.tamano = tamanoFijo || tamanos.readUInt32BE(this.#muestra * 4);
    this.#medirDuracion();
    this.#muestra += 1;
    return true;
  }

  #pasarDeTrozo(): boolean {
    const { trozos, sitios, sitiosLargos } = this.#tablas;
    const paso = sitiosLargos ? 8 : 4;
    const total = sitios.length / paso;
    this.#trozo += 1;
    while ((this.#filaDeTrozos + 1) * 12 < trozos.length) {
      const primero = trozos.readUInt32BE((this.#filaDeTrozos + 1) * 12) - 1;
      if (primero > total || primero < this.#trozo) throw new RangeError("los trozos van hacia atrás o no existen");
      if (primero !== this.#trozo) break;
      this.#filaDeTrozos += 1;
    }
    if (this.#filaDeTrozos === -1 || this.#trozo >= total) return false;
    this.#quedanEnElTrozo = trozos.readUInt32BE(this.#filaDeTrozos * 12 + 4);
    this.posicion = sitiosLargos
      ? Number(sitios.readBigUInt64BE(this.#trozo * paso))
      : sitios.readUInt32BE(this.#trozo * paso);
    return true;
  }

  #medirDuracion(): void {
    const { duraciones } = this.#tablas;
    while (this.#quedanConSuDuracion === 0) {
      this.#filaDeDuraciones += 1;
      if (this.#filaDeDuraciones * 8 >= duraciones.length) {
        this.dura = DURACION_POR_DEFECTO;
        return;
      }
      this.#quedanConSuDuracion = duraciones.readUInt32BE(this.#filaDeDuraciones * 8);
      this.dura = duraciones.readUInt32BE(this.#filaDeDuraciones * 8 + 4);
    }
    this.#quedanConSuDuracion -= 1;
  }
}
