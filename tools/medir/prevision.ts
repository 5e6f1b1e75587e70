import { normalizarParaCita } from "../../comun/texto/citasLiterales.ts";
import { consultarTodas, ejecutar, enTransaccionDeLaBase } from "../../main/datos/index.ts";
import { comprobadorDeCitas } from "../../main/redaccion/prevision/comprobarCitas.ts";
import { estimarPrevision } from "../../main/redaccion/prevision/estimarPrevision.ts";
import { baseParaMedir } from "../baseParaMedir.ts";
import { cronometrarVarias, type Medida } from "./medida.ts";

const FUENTES = 500;
const LETRAS_POR_FUENTE = 100_000;
const CITAS = 60;
const LARGO_DE_UN_LIBRO = 4_000_000;

/** Lo que para el programa juntar el material de una asignatura enorme, y comprobar lo que se cita de un libro entero. */
export async function* medir(): AsyncGenerator<Medida> {
  using _base = baseParaMedir();
  llenarAsignatura();
  yield comparar(
    `juntar lo que va a caer de ${FUENTES} materiales`,
    () => {
      if (estimarPrevision(1).llamadas !== 8) throw new Error("el material no llena las ocho llamadas");
    },
    () => consultarTodas("SELECT texto_bruto FROM fuentes WHERE asignatura_id = 1"),
  );
  const libro = Array.from({ length: LARGO_DE_UN_LIBRO / 40 }, (_, i) => `- La pregunta **${i}** cae todos los años.`);
  const texto = libro.join("\n");
  yield comparar(
    `comprobar ${CITAS} citas de un libro`,
    () => {
      const comprobar = comprobadorDeCitas([{ id: 1, titulo: "Libro", texto, origen: "documento", fecha: null }]);
      const halladas = Array.from({ length: CITAS }, (_, i) => comprobar(1, `La pregunta ${i * 999} cae todos`));
      if (halladas.includes(null)) throw new Error("una cita que está en el libro no se encuentra");
    },
    () => normalizarParaCita(texto),
  );
}

function llenarAsignatura(): void {
  ejecutar("INSERT INTO estudios (id, nombre) VALUES (1, 'Segundo')");
  ejecutar("INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (1, 1, 'Derecho')");
  enTransaccionDeLaBase(() => {
    for (let i = 0; i < FUENTES; i++) {
      ejecutar(
        `INSERT INTO fuentes (estudio_id, asignatura_id, tipo, origen, titulo, texto_bruto, estado)
         VALUES (1, 1, 'pdf', 'arrastrar', ?, ?, 'lista')`,
        `Tema ${i}`,
        `La obligación número ${i}. `.repeat(LETRAS_POR_FUENTE / 26).slice(0, LETRAS_POR_FUENTE),
      );
    }
  });
}

const comparar = (que: string, hacer: () => void, deReferencia: () => unknown): Medida => ({
  que,
  // Lo nuestro, primero: la basura que deja leerlo todo la pagaría quien viniera detrás.
  valor: cronometrarVarias(hacer),
  referencia: cronometrarVarias(deReferencia),
  unidad: "ms",
});
