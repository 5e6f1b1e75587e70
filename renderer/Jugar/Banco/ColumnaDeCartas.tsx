import type { KeyboardEvent } from "react";
import { unir } from "../../kit/index.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import estilos from "./Banco.module.css";

export type Lado = "terminos" | "definiciones";

export interface Carta {
  readonly lado: Lado;
  readonly id: number;
}

interface Props {
  readonly titulo: string;
  readonly lado: Lado;
  readonly cartas: readonly { readonly id: number; readonly texto: string }[];
  readonly elegida: number | null;
  readonly emparejadas: ReadonlySet<number>;
  /** La que se está marcando como equivocada. */
  readonly fallo: number | null;
  readonly alTocar: (carta: Carta, conTeclado: boolean) => void;
}

export const ColumnaDeCartas = ({ titulo, lado, cartas, elegida, emparejadas, fallo, alTocar }: Props) => (
  <section data-columna>
    <h3 className={estilos.columna}>{titulo}</h3>
    <ul className={estilos.pasos}>
      {cartas.map(({ id, texto }) => {
        const hecha = emparejadas.has(id);
        const marca = hecha ? "· emparejada" : fallo === id ? "· no es su pareja" : null;
        return (
          <li key={id}>
            <button
              type="button"
              data-carta={`${lado}-${id}`}
              aria-pressed={elegida === id}
              aria-disabled={hecha || undefined}
              className={unir(estilos.carta, estilos.pareja, hecha && estilos.hecha, fallo === id && estilos.mal)}
              onClick={({ detail: clics }) => alTocar({ lado, id }, clics === 0)}
            >
              <span className={estilos.textoDeCarta}>
                <TextoConFormulas texto={texto} />
              </span>
              <span className={estilos.marca}>{marca}</span>
            </button>
          </li>
        );
      })}
    </ul>
  </section>
);

export const enfocarCarta = (lado: Lado, id: number | undefined): void =>
  document.querySelector<HTMLElement>(`[data-carta="${lado}-${id}"]`)?.focus();

/** Las flechas van de carta en carta, y a los lados cambian de columna. */
export function moverseEntreCartas(suceso: KeyboardEvent<HTMLElement>): void {
  const columnas = [...suceso.currentTarget.querySelectorAll("[data-columna]")].map((columna) => [
    ...columna.querySelectorAll<HTMLElement>("[data-carta]"),
  ]);
  const donde = columnas.findIndex((cartas) => cartas.includes(document.activeElement as HTMLElement));
  const suya = columnas[donde];
  const otra = columnas[1 - donde];
  if (!suya || !otra) return;
  const fila = suya.indexOf(document.activeElement as HTMLElement);
  const destino = {
    ArrowDown: suya[(fila + 1) % suya.length],
    ArrowUp: suya.at(fila - 1),
    ArrowLeft: otra[fila],
    ArrowRight: otra[fila],
  }[suceso.key];
  if (!destino) return;
  suceso.preventDefault();
  destino.focus();
}
