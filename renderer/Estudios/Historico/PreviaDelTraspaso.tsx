import type { PreviaDelTraspaso as Previa } from "../../../bridge/contrato/traspaso.ts";
import estilos from "./TraerAUnCurso.module.css";
import {
  decirDestino,
  describirLoQueLlega,
  describirLoQueSeMuda,
  describirSueltas,
  describirTraspaso,
} from "./textosDelTraspaso.ts";

export const PreviaDelTraspaso = ({ previa }: { readonly previa: Previa }) => (
  <>
    <p>{describirTraspaso(previa)}</p>
    {previa.asignaturas.length > 0 && (
      <ul className={`columna-12 ${estilos.llegan}`}>
        {previa.asignaturas.map((asignatura) => (
          <li key={asignatura.id}>
            <p>
              <strong>{asignatura.nombre}</strong> <span>{decirDestino(asignatura)}</span>
            </p>
            <p>{describirLoQueLlega(asignatura)}</p>
          </li>
        ))}
      </ul>
    )}
    <Aparte titulo="Sin asignatura" texto={describirSueltas(previa)} />
    <Aparte titulo="Se muda, porque aún está por venir" texto={describirLoQueSeMuda(previa)} />
    {previa.ajustesDelCurso.length > 0 && (
      <div>
        <p>Y además:</p>
        <ul className={estilos.ajustes}>
          {previa.ajustesDelCurso.map((frase) => (
            <li key={frase}>{frase}</li>
          ))}
        </ul>
      </div>
    )}
    <p className={estilos.letraPequena}>
      Lo que ya está en el curso de destino no se pisa. Los temas empiezan pendientes; la memoria va en las tarjetas.
    </p>
  </>
);

const Aparte = ({ titulo, texto }: { readonly titulo: string; readonly texto: string | null }) =>
  texto !== null && (
    <div>
      <p>
        <strong>{titulo}</strong>
      </p>
      <p>{texto}</p>
    </div>
  );
