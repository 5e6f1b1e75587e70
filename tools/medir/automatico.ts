import { crearApunte, crearFuente } from "../../main/biblioteca/index.ts";
import { ponerCursoActivo } from "../../main/cursos/index.ts";
import { consultarTodas, ejecutar } from "../../main/datos/index.ts";
import { elegirProveedor } from "../../main/ia/proveedores.ts";
import { ponerModoAutomatico } from "../../main/redaccion/automatico/cambiarLoAutomatico.ts";
import { estadoAutomatico } from "../../main/redaccion/automatico/estadoAutomatico.ts";
import { baseParaMedir } from "../baseParaMedir.ts";
import { cronometrarVarias, type Medida } from "./medida.ts";

const ESPERANDO = 20;
const LETRAS = 100_000;

/** Lo que cuesta cada vez que cambia la cola con la pestaña abierta: decir qué se hará esta noche y por cuánto. */
export async function* medir(): AsyncGenerator<Medida> {
  using _base = baseParaMedir();
  llenar();
  const valor = cronometrarVarias(() => {
    if (estadoAutomatico().plan.lineas.length < 3 * ESPERANDO) throw new Error("no espera lo que tendría que esperar");
  });
  const referencia = cronometrarVarias(() => consultarTodas("SELECT texto_bruto FROM fuentes"));
  yield {
    que: `el plan de una noche con ${ESPERANDO} clases y ${ESPERANDO} apuntes`,
    valor,
    referencia,
    unidad: "ms",
  };
}

function llenar(): void {
  ejecutar("INSERT INTO estudios (id, nombre) VALUES (1, 'Segundo')");
  ejecutar("INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (1, 1, 'Derecho')");
  ponerCursoActivo(1);
  elegirProveedor("ollama");
  ponerModoAutomatico("apuntes_y_preguntas");
  const deDerecho = { estudio_id: 1, asignatura_id: 1 };
  for (let i = 0; i < ESPERANDO; i++) {
    const texto = `La obligación número ${i}. `.repeat(LETRAS / 26);
    const fuente = crearFuente({ ...deDerecho, tipo: "texto", origen: "arrastrar", titulo: `Clase ${i}` });
    ejecutar("UPDATE fuentes SET texto_bruto = ?, estado = 'lista' WHERE id = ?", texto, fuente);
    const apunte = { tipo: "resumen", titulo: `Apunte ${i}`, contenido_md: texto.slice(0, LETRAS / 4) } as const;
    crearApunte({ ...deDerecho, ...apunte, hecho_solo: true });
  }
}
