import { useCallback, useState } from "react";
import type { AsignaturaYTema, ExamenDesarrollo, FilaDeDesarrollo } from "../../../bridge/contrato/desarrollo.ts";
import { AlmacenDelCurso, usarPeticion } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, Fallo, Losa, usarLectura } from "../../kit/index.ts";
import formularios from "../../piezas/formularios.module.css";
import { orvela } from "../../puente.ts";
import { LoQueSeMonta } from "./LoQueSeMonta.tsx";
import estilos from "./NuevoDesarrollo.module.css";

interface Props {
  readonly aMedias: FilaDeDesarrollo | null;
  readonly alSeguir: (examen: FilaDeDesarrollo) => void;
  readonly alMontar: (examen: ExamenDesarrollo) => void;
}

export function NuevoDesarrollo({ aMedias, alSeguir, alMontar }: Props) {
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const [asignaturaId, elegirAsignatura] = useState<number | null>(null);
  const [temaId, elegirTema] = useState<number | null>(null);
  const [montando, pedir] = usarPeticion();

  const leerTemas = useCallback(
    async () => (asignaturaId === null ? [] : orvela.temas.listar(asignaturaId)),
    [asignaturaId],
  );
  const { datos: temas, fallo: sinTemas } = usarLectura(leerTemas);
  const estimar = useCallback(
    async () => (asignaturaId === null || temaId === null ? null : orvela.desarrollo.estimar({ asignaturaId, temaId })),
    [asignaturaId, temaId],
  );
  const { datos: estimacion, fallo: sinEstimacion } = usarLectura(estimar);
  const fallo = sinTemas ?? sinEstimacion;

  const montar = async (elegido: AsignaturaYTema) => {
    const examen = await pedir(() => orvela.desarrollo.montar(elegido), undefined, "montar un desarrollo");
    if (examen) alMontar(examen);
  };

  return (
    <Losa
      titulo="Un examen de desarrollo"
      nivel={3}
      ayudaDe="examinacion-desarrollo"
      pie="Preguntas de respuesta escrita sacadas de tus apuntes de un tema, con su plantilla de corrección escrita antes de que respondas. Se corrige criterio a criterio y la nota es la suma."
    >
      <div className={formularios.formulario}>
        {aMedias && (
          <div className={estilos.aMedias}>
            <p>Tienes uno a medias: «{aMedias.titulo}». Entrégalo o déjalo antes de montar otro.</p>
            <Boton variante="primario" onClick={() => alSeguir(aMedias)}>
              Seguir con él
            </Boton>
          </div>
        )}
        <div className={formularios.pareja}>
          <CampoDeSeleccion
            etiqueta="Asignatura"
            opciones={[
              { valor: "", titulo: "Elige una" },
              ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
            ]}
            value={asignaturaId ?? ""}
            onChange={({ target }) => {
              elegirAsignatura(Number(target.value) || null);
              elegirTema(null);
            }}
          />
          <CampoDeSeleccion
            etiqueta="Tema"
            ayuda={asignaturaId !== null && temas?.length === 0 && "Esta asignatura no tiene temario."}
            disabled={!temas?.length}
            opciones={[
              { valor: "", titulo: "Elige uno" },
              ...(temas ?? []).map(({ id, numero, titulo }) => ({
                valor: String(id),
                titulo: numero ? `${numero}. ${titulo}` : titulo,
              })),
            ]}
            value={temaId ?? ""}
            onChange={({ target }) => elegirTema(Number(target.value) || null)}
          />
        </div>
        <Fallo porque={fallo} />
        {estimacion && asignaturaId !== null && temaId !== null && (
          <LoQueSeMonta
            estimacion={estimacion}
            impedido={aMedias !== null}
            montando={montando}
            alMontar={() => void montar({ asignaturaId, temaId })}
          />
        )}
      </div>
    </Losa>
  );
}
