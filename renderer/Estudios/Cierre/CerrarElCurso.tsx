import { useCallback, useState } from "react";
import type { AsignaturaDelInforme } from "../../../bridge/contrato/estudios.ts";
import { escribirDecimal } from "../../../comun/texto/numeros.ts";
import { pedirConAviso, usarFormulario } from "../../almacenes/index.ts";
import { Boton, CampoDeTexto, Dialogo, EstadoDeCarga, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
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
  const leer = useCallback(() => orvela.estudios.resumen(id), [id]);
  const carga = usarLectura(abierto ? leer : null);
  const [{ notas }, cambiar] = usarFormulario(`cierre:${id}`, abierto, () => SIN_TOCAR);
  const [cerrando, ponerCerrando] = useState(false);

  const asignaturas = carga.datos?.detalle?.asignaturas ?? [];
  const escritas = notas ?? escribirNotasGuardadas(asignaturas);
  const algunaMal = asignaturas.some((asignatura) => leerNotaFinal(asignatura, escritas).que === "mal");

  const cerrar = async () => {
    if (cerrando) return;
    ponerCerrando(true);
    const resumen = await pedirConAviso(
      () => orvela.estudios.cerrar(id, notasParaCerrar(asignaturas, escritas)),
      `${estudio?.nombre} queda cerrado. Lo tienes entero en el Histórico.`,
    );
    ponerCerrando(false);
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
        {(resumen) => (
          <div className={estilos.cuerpo}>
            <ResumenFinalDelCurso resumen={conNotasEscritas(resumen, escritas)} />
            {asignaturas.length > 0 && (
              <NotasFinales
                asignaturas={asignaturas}
                escritas={escritas}
                alEscribir={(asignatura, texto) => cambiar({ notas: { ...escritas, [asignatura]: texto } })}
              />
            )}
            <p className={estilos.marco}>
              Los apuntes, las preguntas, los exámenes y las tarjetas de repaso siguen ahí, íntegros, y podrás
              consultarlos en el Histórico, con este resumen tal como queda hoy. Tu material deja de aparecer en la
              Biblioteca y en la búsqueda mientras el curso esté cerrado: los ficheros no se borran, se ven desde el
              Histórico. Y las palabras de inglés no son de ningún curso: siguen saliendo en el repaso aunque no abras
              otro.
            </p>
            <p className={estilos.marco}>
              Al cerrarlo podrás traer al curso siguiente lo que siga: las asignaturas con su temario y su profesor, sus
              ajustes y sus tarjetas con la memoria que llevan, con una vista previa antes. Si ahora no, se hace luego
              desde el Histórico.
            </p>
          </div>
        )}
      </EstadoDeCarga>
    </Dialogo>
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
