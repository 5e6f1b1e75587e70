import { useState } from "react";
import type {
  IndiceDeOposicion,
  PreguntaDeTest,
  RespuestaDePrueba,
  TestPorAlcance,
} from "../../../bridge/contrato/oposiciones.ts";
import { comoFue, type Elegida } from "../../../comun/oposiciones/notas.ts";
import type { LenguaDeOposicion } from "../../../comun/oposiciones/paquete.ts";
import { refDelOrigen, refDePregunta, refDeSupuesto } from "../../../comun/oposiciones/referencias.ts";
import { limpiarError } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import { usarCronometro } from "../usarCronometro.ts";
import { PreguntaDelTest } from "./PreguntaDelTest.tsx";
import { ResultadoDelTest } from "./ResultadoDelTest.tsx";
import { usarFallosAlRepaso } from "./usarFallosAlRepaso.ts";

interface Props {
  readonly test: TestPorAlcance;
  readonly clave: string;
  readonly titulo: string;
  readonly lengua: LenguaDeOposicion;
  /** Sin corregir nada hasta el final. */
  readonly alFinal: boolean;
  readonly alGuardar: (indice: IndiceDeOposicion) => void;
  readonly empezandoOtro: boolean;
  /** Por qué no se ha podido empezar otro. */
  readonly fallo: string | null;
  readonly alRepetir: () => void;
  readonly alElegirOtro: () => void;
}

const refDeLaPregunta = ({ id, origen, deExamen }: PreguntaDeTest): string =>
  (deExamen && refDelOrigen(origen)) || (id.startsWith("S-") ? refDeSupuesto(id) : refDePregunta(id));

/** Las preguntas de una en una, sin volver atrás. Lo que se deja a medias no se guarda. */
export function TestEnCurso(props: Props) {
  const { test, clave, titulo, lengua, alFinal, alGuardar, empezandoOtro, fallo, alRepetir, alElegirOtro } = props;
  const { preguntas, que, referencia } = test;
  const [sitio, pasarA] = useState(0);
  const [respuestas, ponerRespuestas] = useState<readonly Elegida[]>([]);
  const [guardado, ponerGuardado] = useState("Guardando…");
  const [todoAlRepaso, ponerTodoAlRepaso] = useState(false);
  const llevados = usarCronometro();
  const mandarFallo = usarFallosAlRepaso(clave);

  const contestar = (elegida: RespuestaDePrueba["elegida"]) => {
    ponerRespuestas(Array.from(preguntas, (_, i) => (i === sitio ? elegida : respuestas[i])));
    const pregunta = preguntas[sitio]!;
    if (!alFinal && comoFue(pregunta.correcta, elegida) !== "bien") void mandarFallo(pregunta);
  };
  const acabar = async () => {
    pasarA(preguntas.length);
    const falladas = preguntas.filter(({ correcta }, i) => comoFue(correcta, respuestas[i]) !== "bien");
    const fallos = Promise.all(falladas.map(mandarFallo));
    const minutos = Math.round(llevados() / 6) / 10;
    const contestadas = preguntas.map((pregunta, i) => ({
      ref: refDeLaPregunta(pregunta),
      elegida: respuestas[i] ?? null,
    }));
    ponerTodoAlRepaso((await fallos).every(Boolean));
    try {
      alGuardar(await orvela.oposiciones.intento({ clave, que, referencia, minutos, respuestas: contestadas }));
      ponerGuardado("Guardado en tu progreso.");
    } catch (error) {
      ponerGuardado(`No se ha podido guardar: ${limpiarError(error)}`);
    }
  };

  const pregunta = preguntas[sitio];
  if (!pregunta) {
    return (
      <ResultadoDelTest
        titulo={titulo}
        preguntas={preguntas}
        respuestas={respuestas}
        lengua={lengua}
        guardado={guardado}
        todoAlRepaso={todoAlRepaso}
        empezandoOtro={empezandoOtro}
        fallo={fallo}
        alRepetir={alRepetir}
        alElegirOtro={alElegirOtro}
      />
    );
  }
  const esLaUltima = sitio === preguntas.length - 1;
  return (
    <PreguntaDelTest
      key={sitio}
      titulo={`${titulo} · pregunta ${sitio + 1} de ${preguntas.length}`}
      pregunta={pregunta}
      lengua={lengua}
      respuesta={respuestas[sitio]}
      alFinal={alFinal}
      siguiente={esLaUltima ? "Ver cómo ha ido" : "Siguiente"}
      alContestar={contestar}
      alSeguir={() => (esLaUltima ? void acabar() : pasarA(sitio + 1))}
    />
  );
}
