import { closeSync, openSync, writeSync } from "node:fs";

/*
 * Un modelo mínimo que el programa de transcripción acepta y que, oiga lo que oiga, escribe siempre la misma frase, una
 * vez cada medio minuto. Demuestra que se le llama bien, que avanza, que se le puede parar y que lo que escribe se guarda
 * con sus minutos. De si entiende lo que se dice no demuestra nada: para eso hace falta un modelo de verdad.
 */

export const FRASE_DEL_MODELO = "Esto es una prueba de la voz.";

interface Medidas {
  readonly ancho: number;
  readonly capas: number;
  readonly cabezas: number;
}
const MINIMO: Medidas = { ancho: 64, capas: 1, cabezas: 1 };
/** Como el modelo «Pequeño»: pesa y tarda lo mismo que él, aunque por dentro esté casi vacío. */
export const COMO_EL_PEQUENO: Medidas = { ancho: 768, capas: 12, cabezas: 12 };

const VOCABULARIO = 51_865;
const PALABRAS = 50_257;
const POSICIONES = 448;
const TONOS = 80;
const FIN = 50_257;
const TIEMPO_CERO = 50_364;
const MEDIO_MINUTO = 1500;
const PRIMERA_PALABRA = 10;
const SEIS_EN_16_BITS = 0x4600;

export function escribirModeloDeVoz(ruta: string, { ancho, capas, cabezas } = MINIMO): void {
  const fichero = openSync(ruta, "w");
  const poner = ({ buffer, byteOffset, byteLength }: ArrayBufferView) =>
    void writeSync(fichero, Buffer.from(buffer as ArrayBuffer, byteOffset, byteLength));
  const enteros = (...valores: readonly number[]) => poner(Int32Array.from(valores));
  const palabras = FRASE_DEL_MODELO.split(" ").map((palabra) => ` ${palabra}`);

  enteros(0x67676d6c, VOCABULARIO);
  enteros(MEDIO_MINUTO, ancho, cabezas, capas);
  enteros(POSICIONES, ancho, cabezas, capas);
  enteros(TONOS, 1, TONOS, 201);
  poner(new Float32Array(TONOS * 201).fill(0.001));
  const vocabulario = new Map([[1, " "], ...palabras.map((palabra, i) => [PRIMERA_PALABRA + i, palabra] as const)]);
  enteros(PALABRAS);
  poner(
    Buffer.concat(
      Array.from({ length: PALABRAS }, (_, i) => {
        const texto = Buffer.from(vocabulario.get(i) ?? "");
        return Buffer.concat([Buffer.from(Int32Array.of(texto.length).buffer), texto]);
      }),
    ),
  );

  const tensor = (nombre: string, medidas: readonly number[], datos?: Float32Array) => {
    const cuantos = medidas.reduce((a, b) => a * b);
    const enMediaPrecision = medidas.length > 1 && nombre.endsWith("weight");
    enteros(medidas.length, nombre.length, enMediaPrecision ? 1 : 0, ...medidas);
    poner(Buffer.from(nombre));
    if (!datos) poner(Buffer.alloc(cuantos * (enMediaPrecision ? 2 : 4)));
    else poner(enMediaPrecision ? Uint16Array.from(datos, (valor) => (valor ? SEIS_EN_16_BITS : 0)) : datos);
  };
  const norma = (nombre: string) => {
    tensor(`${nombre}.weight`, [ancho], new Float32Array(ancho).fill(1));
    tensor(`${nombre}.bias`, [ancho]);
  };
  const capa = (bloque: string, atenciones: readonly string[]) => {
    for (const atencion of atenciones) {
      norma(`${bloque}.${atencion}_ln`);
      for (const parte of ["query", "key", "value", "out"]) {
        tensor(`${bloque}.${atencion}.${parte}.weight`, [ancho, ancho]);
        if (parte !== "key") tensor(`${bloque}.${atencion}.${parte}.bias`, [ancho]);
      }
    }
    norma(`${bloque}.mlp_ln`);
    tensor(`${bloque}.mlp.0.weight`, [ancho, 4 * ancho]);
    tensor(`${bloque}.mlp.0.bias`, [4 * ancho]);
    tensor(`${bloque}.mlp.2.weight`, [4 * ancho, ancho]);
    tensor(`${bloque}.mlp.2.bias`, [ancho]);
  };

  // Cada palabra de la frase tiene una dimensión para ella, y sólo la posición decide cuál viene después.
  const frases = [TIEMPO_CERO, ...palabras.map((_, i) => PRIMERA_PALABRA + i), TIEMPO_CERO + MEDIO_MINUTO, FIN];
  const significados = new Float32Array(ancho * VOCABULARIO);
  const sitios = new Float32Array(ancho * POSICIONES);
  for (const [i, palabra] of frases.entries()) significados[palabra * ancho + i] = 6;
  for (let sitio = 2; sitio < POSICIONES; sitio++) {
    sitios[sitio * ancho + Math.min(sitio - 2, frases.length - 1)] = 60;
  }
  sitios[frases.length * ancho + frases.length - 1] = 30; // cuando se le piden sin minutos, el final llega un sitio antes

  tensor("encoder.positional_embedding", [ancho, MEDIO_MINUTO]);
  tensor("encoder.conv1.weight", [3, TONOS, ancho]);
  tensor("encoder.conv1.bias", [1, ancho]);
  tensor("encoder.conv2.weight", [3, ancho, ancho]);
  tensor("encoder.conv2.bias", [1, ancho]);
  norma("encoder.ln_post");
  for (let i = 0; i < capas; i++) capa(`encoder.blocks.${i}`, ["attn"]);
  tensor("decoder.positional_embedding", [ancho, POSICIONES], sitios);
  tensor("decoder.token_embedding.weight", [ancho, VOCABULARIO], significados);
  norma("decoder.ln");
  for (let i = 0; i < capas; i++) capa(`decoder.blocks.${i}`, ["attn", "cross_attn"]);
  closeSync(fichero);
}
