import type { PreguntaDeDesarrollo } from "../../../bridge/contrato/desarrollo.ts";
import { LARGO_MAXIMO_DE_RESPUESTA } from "../../../comun/examen/limites.ts";
import { CampoDeTexto, Losa } from "../../kit/index.ts";
import { CabeceraDePregunta } from "./CabeceraDePregunta.tsx";
import { contarPuntos, describirExtension } from "./textosDeDesarrollo.ts";

interface Props {
  readonly pregunta: PreguntaDeDesarrollo;
  readonly numero: number;
  readonly total: number;
  readonly respuesta: string;
  readonly bloqueada: boolean;
  readonly alEscribir: (respuesta: string) => void;
}

export function PreguntaPorEscribir({ pregunta, numero, total, respuesta, bloqueada, alEscribir }: Props) {
  const { puntos, palabras } = pregunta;
  const pide = palabras ? ` · entre ${palabras.minimo} y ${palabras.maximo} palabras` : "";
  return (
    <Losa>
      <CabeceraDePregunta pregunta={pregunta} numero={numero} total={total} valor={`${contarPuntos(puntos)}${pide}`} />
      {/* Sin corrector: en el examen de verdad no lo hay, y las faltas cuentan. */}
      <CampoDeTexto
        multilinea
        rows={8}
        etiqueta={`Tu respuesta a la pregunta ${numero}`}
        etiquetaOculta
        ayuda={describirExtension(respuesta, pregunta)}
        maxLength={LARGO_MAXIMO_DE_RESPUESTA}
        spellCheck={false}
        disabled={bloqueada}
        value={respuesta}
        onChange={({ target }) => alEscribir(target.value)}
      />
    </Losa>
  );
}
