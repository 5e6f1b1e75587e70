import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, Dialogo } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

interface Props {
  readonly abierto: boolean;
  readonly curso: { readonly id: number; readonly nombre: string };
  readonly alCerrar: () => void;
  readonly alReabrir: () => unknown;
}

export function ReabrirCurso({ abierto, curso, alCerrar, alReabrir }: Props) {
  const reabrir = async () => {
    alCerrar();
    const hecho = await hacerConAviso(() => orvela.estudios.reabrir(curso.id), "Curso reabierto. Ya puedes activarlo.");
    if (hecho) await alReabrir();
  };
  return (
    <Dialogo
      abierto={abierto}
      titulo={`Reabrir ${curso.nombre}`}
      ancho="sm"
      alCerrar={alCerrar}
      pie={
        <>
          <Boton variante="fantasma" onClick={alCerrar}>
            Dejarlo
          </Boton>
          <Boton variante="primario" icono="reloj" onClick={() => void reabrir()}>
            Reabrir
          </Boton>
        </>
      }
    >
      <p>
        Vuelve a aparecer entre los cursos abiertos y podrás seguir trabajando en él. El balance del cierre se recalcula
        cuando lo cierres otra vez.
      </p>
    </Dialogo>
  );
}
