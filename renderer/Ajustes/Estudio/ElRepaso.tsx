import type { AjustesDeEstudio } from "../../../bridge/contrato/estudios.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Losa } from "../../kit/index.ts";
import { TopeDeTarjetas } from "../../piezas/index.ts";
import { Dato } from "./Dato.tsx";
import estilos from "./Estudio.module.css";

interface Props {
  readonly ajustes: AjustesDeEstudio;
  readonly alCambiar: () => void;
}

export function ElRepaso({ ajustes, alCambiar }: Props) {
  const { topeDiario, topeDeNuevas, cupoDeCerrados, retencion, topeDeVocabulario } = ajustes;
  return (
    <Losa
      ancla="ajuste-repaso"
      titulo="El repaso"
      ayudaDe="ajustes-estudio"
      pie="Cuántas tarjetas salen cada día, y de dónde sale cada cifra."
    >
      <div className="columna-24">
        <TopeDeTarjetas etiqueta="Tope diario de tarjetas" tope={topeDiario} alGuardar={alCambiar}>
          Cuántas tarjetas salen como mucho en un día. Es el mismo tope que ves en Repaso: cambiarlo aquí o allí es lo
          mismo.
        </TopeDeTarjetas>
        <dl className={estilos.datos}>
          <Dato rotulo="Tarjetas nuevas al día, como mucho" valor={topeDeNuevas}>
            No se elige: es la cuarta parte del tope. Una tarjeta nueva se repasa varias veces el primer día, y más
            nuevas llenarían el repaso de mañana.
          </Dato>
          <Dato rotulo="De cursos cerrados, como mucho" valor={cupoDeCerrados}>
            También sale del tope: lo que ya estaba en la memoria de un curso cerrado sigue saliendo, sin quitarle sitio
            al de ahora.
          </Dato>
          <Dato rotulo="Retención que busca el repaso" valor={formatearPorcentaje(retencion)}>
            Las fechas se ponen para que recuerdes cada tarjeta con esa probabilidad el día que vuelve. No se cambia.
          </Dato>
          <Dato rotulo="Palabras de inglés al día" valor={topeDeVocabulario}>
            Tienen su propio tope, aparte.{" "}
            <button
              type="button"
              className="enlace"
              onClick={() => AlmacenDeNavegacion.getState().ir("ajustes", { pestana: "idioma" })}
            >
              Cambiarlo en Idioma
            </button>
          </Dato>
        </dl>
      </div>
    </Losa>
  );
}
