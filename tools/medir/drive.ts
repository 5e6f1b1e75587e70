import { createHash, randomBytes } from "node:crypto";
import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { Programa } from "../../pruebas/extremo/programa.ts";
import { CLIENTE_DE_PRUEBA, GoogleDePrueba } from "../../pruebas/servidorDeGoogle.ts";
import { mediana, type Medida } from "./medida.ts";

const UNA_PARTE = 47 * 1_048_576;
const VECES = 5;

/** Lo que más tarda el programa en contestar mientras prepara, cifra y sube una parte entera, frente a sin hacer nada. */
export async function* medir(): AsyncGenerator<Medida> {
  const google = new GoogleDePrueba();
  await google.abrir();
  try {
    await using orvela = await Programa.abrir({ entorno: google.entorno });
    const { puente, pagina, datos } = orvela;
    await pagina.waitForLoadState("networkidle");
    const grabacion = randomBytes(UNA_PARTE);
    mkdirSync(join(datos, "medios"), { recursive: true });
    writeFileSync(join(datos, "medios", `${createHash("sha256").update(grabacion).digest("hex")}.m4a`), grabacion);
    await puente.google.cliente(CLIENTE_DE_PRUEBA.client_id, CLIENTE_DE_PRUEBA.client_secret);
    await puente.google.conectar();
    await puente.copias.ponerFrase("una frase para medir");

    const [copiando, sinHacerNada]: [number[], number[]] = [[], []];
    for (let vez = 0; vez < VECES; vez++) {
      const { peor, duracion } = await pagina.evaluate(peorEspera, null);
      copiando.push(peor);
      sinHacerNada.push((await pagina.evaluate(peorEspera, duracion)).peor);
    }
    yield {
      que: "la espera más larga mientras sube una parte de 48 MB a Drive",
      valor: mediana(copiando),
      referencia: mediana(sinHacerNada),
      unidad: "ms",
    };
  } finally {
    google.cerrar();
  }
}

/** Corre en la página: pregunta sin parar mientras dura una copia o, sin ella, los milisegundos que se digan. */
async function peorEspera(rato: number | null) {
  const pedir = window.orvela.app.sonando as (texto: unknown) => Promise<void>;
  const empezo = performance.now();
  let sigue = true;
  const espera = rato === null ? window.orvela.google.copiar() : new Promise((seguir) => setTimeout(seguir, rato));
  const acaba = espera.finally(() => (sigue = false));
  let peor = 0;
  while (sigue) {
    const inicio = performance.now();
    await pedir("");
    peor = Math.max(peor, performance.now() - inicio);
  }
  await acaba;
  return { peor, duracion: performance.now() - empezo };
}
