import { buscadorDeCitas, normalizarParaCita } from "../../comun/texto/citasLiterales.ts";
import { buscadorEnFuente } from "../../main/redaccion/avisos/buscadorEnFuente.ts";
import { mediana, type Medida } from "./medida.ts";

const PREGUNTAS = 90;
const LARGO_DE_UN_APUNTE = 400_000;
const LARGO_DE_UN_LIBRO = 4_000_000;
const VECES = 9;

const escribir = (largo: number) => {
  const frases = Array.from(
    { length: largo / 60 },
    (_, i) => `- La **célula** número ${i} reparte su ADN entre sus hijas.`,
  );
  return frases.join("\n");
};

/** Lo que para el programa comprobar las citas de un lote de preguntas, y encontrar una en un libro entero. */
export async function* medir(): AsyncGenerator<Medida> {
  const apunte = escribir(LARGO_DE_UN_APUNTE);
  const citas = Array.from({ length: PREGUNTAS }, (_, i) => `La célula número ${i * 70} reparte su ADN`);
  const preparar = () => cronometrar(() => normalizarParaCita(apunte));
  const comprobar = () =>
    cronometrar(() => {
      const esta = buscadorDeCitas(apunte);
      if (!citas.every(esta)) throw new Error("una cita que está en el apunte no se encuentra");
    });
  yield {
    que: `comprobar ${PREGUNTAS} citas en un apunte largo`,
    valor: repetir(comprobar),
    referencia: repetir(preparar),
    unidad: "ms",
  };

  const libro = escribir(LARGO_DE_UN_LIBRO);
  const buscar = () =>
    cronometrar(() => {
      const hallada = buscadorEnFuente({ texto_bruto: libro, tiempos: null })("la célula número 60000 reparte su ADN");
      if (!hallada) throw new Error("una cita que está en el libro no se encuentra");
    });
  yield {
    que: "encontrar una cita en un libro",
    valor: repetir(buscar),
    referencia: repetir(() => cronometrar(() => normalizarParaCita(libro))),
    unidad: "ms",
  };
}

const repetir = (medir: () => number) => mediana(Array.from({ length: VECES }, medir));

function cronometrar(hacer: () => void): number {
  const empezo = performance.now();
  hacer();
  return performance.now() - empezo;
}
