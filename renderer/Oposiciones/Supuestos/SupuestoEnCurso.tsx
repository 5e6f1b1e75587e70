import { useState } from "react";
import type { BorradorDeOposicion, IntentoCorregido, PruebaDeOposicion } from "../../../bridge/contrato/oposiciones.ts";
import type { LenguaDeOposicion, LetraDeOpcion } from "../../../comun/oposiciones/paquete.ts";
import { usarPeticionConFallo } from "../../almacenes/index.ts";
import { Boton, Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { usarGuardado } from "../ConReloj/usarGuardado.ts";
import estilos from "../Oposiciones.module.css";
import { TextoDelCaso } from "../piezas/Caso.tsx";
import { Texto } from "../piezas/Texto.tsx";
import { usarCronometro } from "../usarCronometro.ts";
import { PreguntaDelSupuesto } from "./PreguntaDelSupuesto.tsx";
import { ResultadoDelSupuesto } from "./ResultadoDelSupuesto.tsx";
import suyos from "./Supuestos.module.css";

interface Props {
  readonly clave: string;
  readonly prueba: PruebaDeOposicion;
  readonly borrador: BorradorDeOposicion | null;
  readonly lengua: LenguaDeOposicion;
  readonly alRepetir: () => void;
  readonly alVolver: () => void;
  readonly alEntregar: () => void;
}

/** El caso a un lado y todas sus preguntas al otro. Sin reloj y sin restar, y se corrige entero. */
export function SupuestoEnCurso({ clave, prueba, borrador, lengua, alRepetir, alVolver, alEntregar }: Props) {
  const { referencia, titulo, preguntas, escenarios } = prueba;
  const [elegidas, ponerElegidas] = useState<BorradorDeOposicion["elegidas"]>(borrador?.elegidas ?? {});
  const [corregido, ponerCorregido] = useState<IntentoCorregido | null>(null);
  const [corrigiendo, pedir, fallo] = usarPeticionConFallo();
  /** El rato de antes de salir cuenta; el de fuera, no. */
  const llevados = usarCronometro(borrador?.segundos);
  const contestadas = Object.keys(elegidas).length;
  const aMedias = corregido === null && contestadas > 0;

  const guardar = async () => {
    if (!aMedias || corrigiendo) return;
    const segundos = Math.round(llevados());
    const llevado = { que: "supuesto", referencia, elegidas, marcadas: [], segundos, i: 0, conPausas: false } as const;
    await orvela.oposiciones.borrador({ clave, que: "supuesto", borrador: llevado });
  };
  usarGuardado({ titulo, haciendo: aMedias, guardar, llevado: [elegidas] });

  const corregir = async () => {
    const respuestas = preguntas.map(({ ref }) => ({ ref, elegida: elegidas[ref] ?? null }));
    const minutos = Math.round(llevados() / 6) / 10;
    const entrega = { clave, que: "supuesto", referencia, respuestas, minutos } as const;
    const hecho = await pedir(() => orvela.oposiciones.entregar(entrega));
    if (!hecho) return;
    ponerCorregido(hecho);
    alEntregar();
  };
  // Primero se guarda: la lista pregunta por lo que quedó a medias en cuanto se vuelve a ella.
  const volver = () =>
    void guardar()
      .catch(() => {})
      .then(alVolver);
  const elegir = (ref: string, letra: LetraDeOpcion) => ponerElegidas((antes) => ({ ...antes, [ref]: letra }));

  const revisadas = new Map(corregido?.revision.map((una) => [una.ref, una]));
  const [caso] = escenarios;
  return (
    <div className={`columna-16 ${suyos.columnas}`}>
      <Losa titulo="El caso" className={suyos.caso}>
        {caso?.titulo && (
          <p className={suyos.titulo}>
            <Texto de={caso.titulo} lengua={lengua} />
          </p>
        )}
        {caso && <TextoDelCaso caso={caso} lengua={lengua} />}
      </Losa>
      <div className="columna-16">
        {corregido && <ResultadoDelSupuesto corregido={corregido} alVolver={alVolver} alRepetir={alRepetir} />}
        {preguntas.map((pregunta, i) => (
          <PreguntaDelSupuesto
            key={pregunta.ref}
            lugar={`Pregunta ${i + 1} de ${preguntas.length}`}
            pregunta={pregunta}
            elegida={elegidas[pregunta.ref] ?? null}
            revisada={revisadas.get(pregunta.ref)}
            lengua={lengua}
            cerrada={corregido !== null || corrigiendo}
            alElegir={(letra) => elegir(pregunta.ref, letra)}
          />
        ))}
        {!corregido && (
          <Losa>
            <div className="columna-16">
              <p role="status">{decirLasQueFaltan(preguntas.length - contestadas)}</p>
              {fallo !== null && (
                <p role="alert" className={estilos.alerta}>
                  No se ha podido corregir: {fallo} Lo que has contestado sigue aquí.
                </p>
              )}
              <div className={estilos.fila}>
                <Boton variante="primario" cargando={corrigiendo} onClick={() => void corregir()}>
                  Corregir el supuesto
                </Boton>
                <Boton variante="fantasma" disabled={corrigiendo} onClick={volver}>
                  Volver a los supuestos
                </Boton>
              </div>
            </div>
          </Losa>
        )}
      </div>
    </div>
  );
}

function decirLasQueFaltan(cuantas: number): string {
  if (cuantas === 0) return "Lo tienes todo contestado.";
  return cuantas === 1
    ? "Te queda 1 sin contestar: contará en blanco."
    : `Te quedan ${cuantas} sin contestar: contarán en blanco.`;
}
