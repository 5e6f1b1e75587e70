import { useEffect, useRef, useState } from "react";
import { formatearMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, enfocar } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { AlmacenDeLaBandeja } from "./almacenDeLaBandeja.ts";
import estilos from "./bandeja.module.css";
import type { NotasSueltas } from "./notasSueltas.ts";

interface Props extends NotasSueltas {
  readonly alColocar: () => void;
}

export function AsignarNotaSuelta({ notas, asignaturas, alColocar }: Props) {
  const [eligiendo, ponerEligiendo] = useState<number | null>(null);
  const lista = useRef<HTMLUListElement>(null);
  const recienColocada = useRef(false);

  // La nota se va con el botón que tenía el foco: quien usa el teclado sigue por la siguiente.
  useEffect(() => {
    if (!recienColocada.current) return;
    recienColocada.current = false;
    lista.current?.querySelector("button")?.focus();
  }, [notas.length]);

  const colocar = async (nota: number, asignatura: number) => {
    if (!(await hacerConAviso(() => orvela.notas.ponerAsignatura(nota, asignatura), "Guardada en su ficha."))) return;
    ponerEligiendo(null);
    recienColocada.current = true;
    alColocar();
    await AlmacenDeLaBandeja.getState().recargar();
  };

  return (
    <ul ref={lista} className={estilos.notas}>
      {notas.map((nota) => (
        <li key={nota.id}>
          <p className={estilos.texto}>{nota.texto}</p>
          <p className={estilos.fecha}>{formatearMarcaDeTiempo(nota.creado_en)}</p>
          <div className={estilos.botones}>
            {asignaturas.length === 0 && <p className={estilos.fecha}>El curso todavía no tiene asignaturas.</p>}
            {eligiendo === nota.id &&
              asignaturas.map(({ id, nombre }, i) => (
                <Boton key={id} ref={i === 0 ? enfocar : null} tamano="sm" onClick={() => void colocar(nota.id, id)}>
                  {nombre}
                </Boton>
              ))}
            {eligiendo !== nota.id && asignaturas.length > 0 && (
              <Boton tamano="sm" onClick={() => ponerEligiendo(nota.id)}>
                Ponerle asignatura
              </Boton>
            )}
          </div>
        </li>
      ))}
    </ul>
  );
}

/** El botón pulsado deja sitio a las asignaturas: el foco pasa a la primera. */
