import { useCallback } from "react";
import type { AsignaturaDelInforme } from "../../../bridge/contrato/cierre.ts";
import type { LoQueSeLlevaElCurso } from "../../../bridge/contrato/estudios.ts";
import { escribirDecimal } from "../../../comun/texto/numeros.ts";
import { enumerar } from "../../../comun/texto/textos.ts";
import { usarFormulario, usarPeticion } from "../../almacenes/index.ts";
import { Boton, CampoDeTexto, Dialogo, EstadoDeCarga, unir, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { nombrarLoPorVenir, nombrarLoSinAcabar } from "../loPorVenir.ts";
import estilos from "./CerrarElCurso.module.css";
import {
  conNotasEscritas,
  escribirNotasGuardadas,
  leerNotaFinal,
  type NotasEscritas,
  notasParaCerrar,
} from "./notasFinales.ts";
import { ResumenFinalDelCurso } from "./ResumenFinalDelCurso.tsx";

interface Props {
  readonly abierto: boolean;
  readonly estudio: { readonly id: number; readonly nombre: string } | null;
  readonly alCerrar: () => void;
  readonly alCerrado: (curso: number) => unknown;
}

const SIN_TOCAR: { readonly notas: NotasEscritas | null } = { notas: null };

export function CerrarElCurso({ abierto, estudio, alCerrar, alCerrado }: Props) {
  const id = estudio?.id ?? 0;
  const leer = useCallback(() => leerElCierre(id), [id]);
  const carga = usarLectura(abierto ? leer : null);
  const [{ notas }, cambiar] = usarFormulario(`cierre:${id}`, abierto, () => SIN_TOCAR);
  const [cerrando, pedir] = usarPeticion();

  const asignaturas = carga.datos?.resumen.detalle?.asignaturas ?? [];
  const escritas = notas ?? escribirNotasGuardadas(asignaturas);
  const algunaMal = asignaturas.some((asignatura) => leerNotaFinal(asignatura, escritas).que === "mal");

  const cerrar = async () => {
    const resumen = await pedir(
      () => orvela.estudios.cerrar(id, notasParaCerrar(asignaturas, escritas)),
      [`${estudio?.nombre} queda cerrado. Lo tienes en el Histórico.`, decirParada(carga.datos?.parada)]
        .join(" ")
        .trim(),
    );
    if (!resumen) return;
    alCerrar();
    await alCerrado(id);
  };

  return (
    <Dialogo
      abierto={abierto}
      titulo={`Cerrar ${estudio?.nombre}`}
      ayudaDe="estudios-cerrar"
      descripcion="No se borra nada. El curso pasa al Histórico y deja de aparecer en el día a día."
      ancho="lg"
      alCerrar={alCerrar}
      pie={
        <>
          <Boton variante="fantasma" onClick={alCerrar}>
            Todavía no
          </Boton>
          <Boton
            variante="primario"
            icono="candado"
            cargando={cerrando}
            disabled={carga.datos === null || algunaMal}
            onClick={() => void cerrar()}
          >
            Cerrar el curso
          </Boton>
        </>
      }
    >
      <EstadoDeCarga carga={carga} alto={320}>
        {({ resumen, queda, parada }) => (
          <div className="columna-24">
            <LoQueQuedaPorVenir queda={queda} />
            <ResumenFinalDelCurso resumen={conNotasEscritas(resumen, escritas)} />
            {asignaturas.length > 0 && (
              <NotasFinales
                asignaturas={asignaturas}
                escritas={escritas}
                alEscribir={(asignatura, texto) => cambiar({ notas: { ...escritas, [asignatura]: texto } })}
              />
            )}
            <LoQuePasaAlCerrar queda={queda} parada={parada} />
          </div>
        )}
      </EstadoDeCarga>
    </Dialogo>
  );
}

async function leerElCierre(id: number) {
  const [resumen, queda, rumbo] = await Promise.all([
    orvela.estudios.resumen(id),
    orvela.estudios.queSeLleva(id),
    orvela.rumbo.ver().catch(() => null), // sin saber la parada, el curso se cierra igual
  ]);
  const parada = rumbo?.hitos.find(({ estudio_id, estado }) => estudio_id === id && estado !== "hecho")?.nombre;
  return { resumen, queda, parada };
}

/** Un curso puede ser sólo un año de lo que dice la parada. */
const decirParada = (parada: string | undefined): string =>
  parada === undefined
    ? ""
    : `En tu recorrido, «${parada}» se marca como hecha; si aún te queda, púlsala y di «No, todavía no».`;

interface PropsDeLoQueQueda {
  readonly queda: LoQueSeLlevaElCurso;
}

/** Lo primero del diálogo: más abajo, se cerraría el curso sin haberlo leído. */
function LoQueQuedaPorVenir({ queda }: PropsDeLoQueQueda) {
  const porVenir = nombrarLoPorVenir(queda.porVenir);
  return (
    porVenir.length > 0 && (
      <p className={unir(estilos.marco, estilos.ojo)}>
        <strong>Queda por venir: {enumerar(porVenir)}.</strong> Con el curso cerrado no se ve: pasa al siguiente cuando
        traigas sus asignaturas.
        {queda.porVenir.examenes.length > 0 &&
          " Si aún tienes que estudiar para eso, ciérralo después: sus apuntes y sus preguntas se quedan en este curso."}
      </p>
    )
  );
}

interface PropsDeLoQuePasa extends PropsDeLoQueQueda {
  readonly parada: string | undefined;
}

function LoQuePasaAlCerrar({ queda, parada }: PropsDeLoQuePasa) {
  const sinAcabar = nombrarLoSinAcabar(queda);
  return (
    <div className={estilos.marco}>
      <p>
        <strong>Podrás traer al curso siguiente</strong>, ahora o desde el Histórico: las asignaturas con su temario y
        su profesor, sus ajustes, las tarjetas con la memoria que llevan y lo que quede por venir.
      </p>
      <p>
        <strong>Se queda aquí, sin que se borre nada</strong>: los apuntes, las preguntas, los exámenes, el material, el
        horario, lo que explicaste en el Modo Feynman y lo que hablaste con Orvela. Dejan de salir en sus pantallas y en
        la búsqueda, y se leen enteros al reabrir el curso
        {sinAcabar !== null && `. También ${sinAcabar}: eso no se puede seguir en otro curso`}.
      </p>
      {parada !== undefined && <p>{decirParada(parada)}</p>}
      <p>Las palabras de inglés no son de ningún curso: siguen saliendo en el repaso aunque no abras otro.</p>
    </div>
  );
}

interface PropsDeLasNotas {
  readonly asignaturas: readonly AsignaturaDelInforme[];
  readonly escritas: NotasEscritas;
  readonly alEscribir: (asignatura: number, texto: string) => void;
}

const NotasFinales = ({ asignaturas, escritas, alEscribir }: PropsDeLasNotas) => (
  <fieldset className={estilos.notas}>
    <legend>La nota final, si ya la sabes</legend>
    <p className={estilos.explicacion}>
      Sobre 10. Es opcional: la que dejes en blanco se queda con la media de sus exámenes. Se guarda con el cierre; si
      la cambias al volver a cerrar, vale la última, y si quitas una que ya habías apuntado, vuelve a contar la media
      (la de antes no se borra, deja de contar).
    </p>
    {asignaturas.map((asignatura) => {
      const { asignatura_id: id, nombre, origen, mediaDeExamenes } = asignatura;
      const { que } = leerNotaFinal(asignatura, escritas);
      return (
        <div key={id} className={estilos.nota}>
          <CampoDeTexto
            etiqueta={nombre}
            inputMode="decimal"
            placeholder={mediaDeExamenes === null ? "Sin nota" : `Media: ${escribirDecimal(mediaDeExamenes, 2)}`}
            error={que === "mal" && "De 0 a 10, con dos decimales como mucho."}
            ayuda={que === "quitar" && "Se quitará la final: cuenta la media."}
            value={escritas[id] ?? ""}
            onChange={({ target }) => alEscribir(id, target.value.replace(/[^\d.,']/g, "").slice(0, 5))}
          />
          {origen === "final" && que !== "quitar" && (
            <Boton variante="fantasma" tamano="sm" onClick={() => alEscribir(id, "")}>
              Quitar la nota final
            </Boton>
          )}
        </div>
      );
    })}
  </fieldset>
);
