import { useState } from "react";
import { formatearMarcaDeTiempo } from "../../../comun/fechas.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { AlmacenDeLaBandeja } from "./almacenDeLaBandeja.ts";
import estilos from "./bandeja.module.css";
import type { NotasSueltas } from "./notasSueltas.ts";

interface Props extends NotasSueltas {
  readonly alColocar: () => void;
}

export function AsignarNotaSuelta({ notas, asignaturas, alColocar }: Props) {
  const [eligiendo, ponerEligiendo] = useState<number | null>(null);

  const colocar = async (nota: number, asignatura: number) => {
    if (!(await hacerConAviso(() => orvela.notas.ponerAsignatura(nota, asignatura), "Guardada en su ficha."))) return;
    ponerEligiendo(null);
    alColocar();
    await AlmacenDeLaBandeja.getState().recargar();
  };

  return (
    <ul className={estilos.notas}>
      {notas.map((nota) => (
        <li key={nota.id}>
          <p className={estilos.texto}>{nota.texto}</p>
          <p className={estilos.fecha}>{formatearMarcaDeTiempo(nota.creado_en)}</p>
          <div className={estilos.botones}>
            {eligiendo === nota.id ? (
              asignaturas.map(({ id, nombre }) => (
                <Boton key={id} tamano="sm" onClick={() => void colocar(nota.id, id)}>
                  {nombre}
                </Boton>
              ))
            ) : (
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
