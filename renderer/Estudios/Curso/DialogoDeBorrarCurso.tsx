import { useCallback } from "react";
import type { Curso, LoQueSeLlevaElCurso } from "../../../bridge/contrato/estudios.ts";
import { contar, enumerar } from "../../../comun/texto/textos.ts";
import { AlmacenDelCurso, hacerConAviso } from "../../almacenes/index.ts";
import { Boton, DialogoDeBorrar, Esqueleto, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { nombrarLoPorVenir } from "../loPorVenir.ts";
import estilos from "./DialogoDeBorrarCurso.module.css";

interface Props {
  readonly abierto: boolean;
  readonly curso: Curso;
  readonly alCerrar: () => void;
}

export function DialogoDeBorrarCurso({ abierto, curso, alCerrar }: Props) {
  const { id, nombre } = curso;
  const contarlo = useCallback(() => orvela.estudios.queSeLleva(id), [id]);
  const { datos: cuenta, fallo, recargar } = usarLectura(abierto ? contarlo : null);

  return (
    <DialogoDeBorrar
      abierto={abierto}
      titulo={`Borrar ${nombre}`}
      boton="Borrar el curso"
      vaALaPapelera
      espera={cuenta === null || fallo !== null}
      borrar={() => hacerConAviso(() => orvela.estudios.eliminar(id), `${nombre}, borrado.`)}
      alBorrar={() => AlmacenDelCurso.getState().cargar(true)}
      alCerrar={alCerrar}
    >
      <p className={estilos.marco}>
        Si sólo quieres dejar de verlo, ciérralo: cerrar un curso lo guarda entero en el Histórico. Si lo borras y lo
        recuperas, los ficheros vuelven sin su original, sólo con su texto, salvo los que también estén en otro curso.
      </p>
      <p>Si lo borras, desaparece esto:</p>
      {fallo !== null ? (
        <div role="alert" className={estilos.fallo}>
          <p>No se ha podido contar lo que se lleva, y sin saberlo no se puede borrar.</p>
          <Boton tamano="sm" onClick={recargar}>
            Volver a intentarlo
          </Boton>
        </div>
      ) : cuenta === null ? (
        <Esqueleto alto={96} rotulo="Contando lo que se lleva" />
      ) : (
        <LoQueDesaparece curso={curso} cuenta={cuenta} />
      )}
    </DialogoDeBorrar>
  );
}

interface PropsDeLaLista {
  readonly curso: Curso;
  readonly cuenta: LoQueSeLlevaElCurso;
}

const LoQueDesaparece = ({ curso, cuenta }: PropsDeLaLista) => (
  <>
    <ul className={`columna-4 ${estilos.lista}`}>
      <li>
        el curso, {contar(curso.n_asignaturas, "asignatura", "asignaturas")} y {contar(curso.n_temas, "tema", "temas")}{" "}
        del temario
      </li>
      {cuenta.ficheros > 0 && (
        <li>
          <strong>{contar(cuenta.ficheros, "fichero de material", "ficheros de material")}, con su original</strong>
        </li>
      )}
      {cuenta.metas > 0 && <li>{contar(cuenta.metas, "meta", "metas")}</li>}
      {cuenta.partidas > 0 && <li>{contar(cuenta.partidas, "partida", "partidas")}, con sus respuestas</li>}
      {cuenta.clases > 0 && <li>el horario de clase</li>}
      {cuenta.desarrollo > 0 && (
        <li>
          <strong>
            {contar(cuenta.desarrollo, "examen de desarrollo", "exámenes de desarrollo")}, con lo que escribiste en{" "}
            {cuenta.desarrollo === 1 ? "él" : "ellos"}
          </strong>
        </li>
      )}
    </ul>
    <LoQueSeQuedaSinCurso cuenta={cuenta} />
  </>
);

function LoQueSeQuedaSinCurso({
  cuenta: { seQuedanSinCurso, tarjetas, porVenir },
}: {
  readonly cuenta: LoQueSeLlevaElCurso;
}) {
  const partes = [
    seQuedanSinCurso > 0 && "los apuntes, las preguntas y los exámenes tipo test",
    tarjetas > 0 && contar(tarjetas, "tarjeta de repaso", "tarjetas de repaso"),
    ...nombrarLoPorVenir(porVenir),
  ].filter((parte) => typeof parte === "string");
  if (partes.length === 0) return null;
  return (
    <p>
      Esto otro no se borra, pero sin curso deja de verse en todas las pantallas: {enumerar(partes)}. Sigue en tus
      datos, sale si los exportas, y vuelve a su sitio si recuperas el curso de la papelera.
    </p>
  );
}
