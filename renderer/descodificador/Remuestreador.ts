const LOBULOS = 6;
/** Al bajar la frecuencia se corta un poco antes de la mitad de la nueva: el filtro no cae a plomo. */
const MARGEN_DE_CORTE = 0.9;
const FASES_MAXIMAS = 1024;

const maximoComunDivisor = (a: number, b: number): number => (b === 0 ? a : maximoComunDivisor(b, a % b));

/**
 * Cambia la frecuencia de un sonido de un canal que llega a trozos, sin retrasarlo ni dejar que lo agudo se cuele como
 * grave. Cada muestra nueva sale de las que tiene a los lados, con un filtro ya calculado para cada posición entre dos.
 */
export class Remuestreador {
  readonly desde: number;
  readonly #hasta: number;
  /** Una muestra nueva cada `#paso / #partes` de las que llegan. */
  readonly #paso: number;
  readonly #partes: number;
  readonly #mitad: number;
  readonly #fases: number;
  readonly #filtros: Float32Array;
  #resto: Float32Array;
  /** El número de la primera muestra que queda en `#resto`, contando desde que empezó el sonido. */
  #inicio: number;
  #entrada = 0;
  #salida = 0;

  constructor(desde: number, hasta: number) {
    if (![desde, hasta].every((hercios) => Number.isInteger(hercios) && hercios > 0)) {
      throw new Error(`Frecuencias que no valen: ${desde} → ${hasta}`);
    }
    const divisor = maximoComunDivisor(desde, hasta);
    const corte = Math.min(1, hasta / desde) * (desde > hasta ? MARGEN_DE_CORTE : 1);
    this.desde = desde;
    this.#hasta = hasta;
    this.#paso = desde / divisor;
    this.#partes = hasta / divisor;
    this.#mitad = Math.ceil(LOBULOS / corte);
    this.#fases = Math.min(this.#partes, FASES_MAXIMAS);
    this.#filtros = calcularFiltros(this.#fases, this.#mitad, corte);
    this.#resto = new Float32Array(this.#mitad);
    this.#inicio = -this.#mitad;
  }

  /** Las muestras nuevas que ya se pueden calcular con lo que ha llegado. */
  empujar(bloque: Float32Array): Float32Array {
    this.#entrada += bloque.length;
    return this.#anadir(bloque, 0, Infinity);
  }

  /** Añade lo último y da las que faltan: en total, lo que dura el sonido a la frecuencia nueva. */
  acabar(bloque: Float32Array): Float32Array {
    this.#entrada += bloque.length;
    const total = Math.floor((this.#entrada * this.#hasta) / this.desde + 0.5);
    return this.#anadir(bloque, 2 * this.#mitad + 2, total);
  }

  #anadir(bloque: Float32Array, silencio: number, fin: number): Float32Array {
    const muestras = new Float32Array(this.#resto.length + bloque.length + silencio);
    muestras.set(this.#resto);
    muestras.set(bloque, this.#resto.length);
    const nuevas = this.#sacar(muestras, fin);
    const primeraQueHaceFalta = Math.floor((this.#salida * this.#paso) / this.#partes) - this.#mitad + 1;
    const sobran = Math.min(muestras.length, Math.max(0, primeraQueHaceFalta - this.#inicio));
    this.#resto = muestras.slice(sobran);
    this.#inicio += sobran;
    return nuevas;
  }

  #sacar(muestras: Float32Array, fin: number): Float32Array {
    const [paso, partes, mitad, fases, filtros] = [this.#paso, this.#partes, this.#mitad, this.#fases, this.#filtros];
    const largo = 2 * mitad;
    const disponible = this.#inicio + muestras.length;
    const nuevas = new Float32Array(Math.ceil((muestras.length * partes) / paso) + 1);
    const primera = this.#salida;
    let salida = primera;
    for (; salida < fin; salida++) {
      const instante = salida * paso;
      const anterior = Math.floor(instante / partes);
      if (anterior + mitad >= disponible) break;
      const entreDos = instante - anterior * partes;
      const fase = fases === partes ? entreDos : Math.floor((entreDos * fases) / partes);
      nuevas[salida - primera] = ponderar(muestras, anterior - mitad + 1 - this.#inicio, filtros, fase * largo, largo);
    }
    this.#salida = salida;
    return nuevas.subarray(0, salida - primera);
  }
}

/**
 * La suma de unas muestras, cada una con su peso. Aparte y en dos cuentas, que no tienen que esperarse, va varias veces más
 * deprisa; y es casi todo lo que hace esta página.
 */
function ponderar(muestras: Float32Array, desde: number, pesos: Float32Array, peso: number, cuantas: number): number {
  let pares = 0;
  let impares = 0;
  for (let i = 0; i < cuantas; i += 2) {
    pares += pesos[peso + i]! * muestras[desde + i]!;
    impares += pesos[peso + i + 1]! * muestras[desde + i + 1]!;
  }
  return pares + impares;
}

/** Un seno cardinal con ventana de Blackman por cada fase; todos dejan igual el volumen. */
function calcularFiltros(fases: number, mitad: number, corte: number): Float32Array {
  const largo = 2 * mitad;
  const filtros = new Float32Array(fases * largo);
  for (let fase = 0; fase < fases; fase++) {
    const filtro = filtros.subarray(fase * largo, (fase + 1) * largo);
    let suma = 0;
    for (let i = 0; i < largo; i++) {
      const distancia = fase / fases + mitad - 1 - i;
      const valor = corte * senoCardinal(corte * distancia) * ventana(distancia / mitad);
      suma += valor;
      filtro[i] = valor;
    }
    for (let i = 0; i < largo; i++) filtro[i]! /= suma;
  }
  return filtros;
}

const senoCardinal = (x: number) => (x === 0 ? 1 : Math.sin(Math.PI * x) / (Math.PI * x));
const ventana = (x: number) =>
  Math.abs(x) < 1 ? 0.42 + 0.5 * Math.cos(Math.PI * x) + 0.08 * Math.cos(2 * Math.PI * x) : 0;
