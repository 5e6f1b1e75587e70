import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Boton, Dialogo, Esqueleto, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { TablaDelBanco } from "./TablaDelBanco.tsx";

interface Props {
  readonly abierto: boolean;
  readonly alCerrar: () => void;
}

/** Sin estado es que hay un examen a medias, que no es lo mismo que no haber llegado todavía. */
const leerBanco = async () => ({ estado: await orvela.estudios.estadoDelBanco() });

/** Cómo está el banco de preguntas del curso abierto. Se lee cada vez que se abre. */
export function ElBancoEnCifras({ abierto, alCerrar }: Props) {
  const { datos, fallo } = usarLectura(abierto ? leerBanco : null);
  const irAlBanco = () => {
    alCerrar();
    AlmacenDeNavegacion.getState().ir("examinacion", { banco: { asignaturaId: null, texto: "" } });
  };
  return (
    <Dialogo
      abierto={abierto}
      ancho="lg"
      titulo="Tus preguntas, en cifras"
      ayudaDe="banco-en-cifras"
      descripcion="Las preguntas de este curso: cuántas hay, de qué, cuáles has usado y cuáles fallas más."
      alCerrar={alCerrar}
      pie={
        <>
          <Boton variante="fantasma" onClick={alCerrar}>
            Cerrar
          </Boton>
          <Boton icono="examinacion" onClick={irAlBanco}>
            Ir al banco
          </Boton>
        </>
      }
    >
      {fallo !== null ? (
        <p role="alert">{fallo} Tus preguntas siguen en su sitio.</p>
      ) : datos === null ? (
        <Esqueleto alto={320} rotulo="Contando las preguntas" />
      ) : datos.estado === null ? (
        <p className="nota">
          Con un examen a medias el banco está cerrado, igual que en Examinación. Termínalo, o déjalo sin terminar, y
          vuelve.
        </p>
      ) : (
        <TablaDelBanco estado={datos.estado} />
      )}
    </Dialogo>
  );
}
