import type { AjustesDeEstudio } from "../../../bridge/contrato/estudios.ts";
import type { CuotaBloom } from "../../../comun/examen/cuotaBloom.ts";
import { partesDeIngles } from "../../../comun/idioma.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { CampoDeSeleccion, Losa } from "../../kit/index.ts";
import { FormularioDeCuota } from "../../piezas/redaccion/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import { Dato } from "./Dato.tsx";
import estilos from "./Estudio.module.css";

const RESTAS: Readonly<Record<AjustesDeEstudio["formulaPorDefecto"], string>> = {
  ninguna: "Los fallos no restan",
  fija: "Cada fallo resta lo mismo",
  opciones: "Cada fallo resta 1/(n−1)",
};
const partes = partesDeIngles.map(({ valor, titulo }) => ({ valor: String(valor), titulo }));

interface Props {
  readonly ajustes: AjustesDeEstudio;
  readonly alCambiar: () => void;
}

export function PracticasYExamenes({ ajustes, alCambiar }: Props) {
  const { inglesEnPracticas, formulaPorDefecto, cuota } = ajustes;
  const escribir = async (
    clave: "ingles_examen_porcentaje" | "preguntas_cuota_bloom",
    valor: string,
    hecho?: string,
  ) => {
    await hacerConAviso(() => orvela.ajustes.escribir(clave, valor), hecho);
    alCambiar();
  };
  const guardarCuota = (nueva: CuotaBloom) =>
    escribir("preguntas_cuota_bloom", JSON.stringify(nueva), "Cuota guardada.");
  return (
    <Losa
      ancla="ajuste-examenes"
      titulo="Las prácticas y los exámenes"
      ayudaDe="ajustes-estudio"
      pie="Lo que se propone al montar un examen y al pedir preguntas."
    >
      <div className="columna-24">
        <div className={estilos.corto}>
          <CampoDeSeleccion
            etiqueta="Preguntas en inglés en las prácticas"
            opciones={partes}
            value={inglesEnPracticas}
            onChange={({ target }) => void escribir("ingles_examen_porcentaje", target.value)}
            ayuda="La misma elección que al montar una práctica en Examinación. Sólo salen las que ya tienen versión en inglés a tu nivel, y en modo examen todas salen en español."
          />
        </div>
        <dl>
          <Dato rotulo="Resta que se propone en un examen" valor={RESTAS[formulaPorDefecto]}>
            Con n opciones, es la única resta con la que contestar al azar no sube ni baja la nota: con cuatro, un
            tercio. No es un ajuste: se elige en cada examen al montarlo, y «Como el examen oficial» manda sobre ella.
            Las prácticas nunca restan.
          </Dato>
        </dl>
        <div role="group" aria-labelledby="tit-niveles" className={comunes.grupo}>
          <h3 id="tit-niveles" className={comunes.titulo}>
            Niveles de las preguntas que se piden
          </h3>
          <FormularioDeCuota key={JSON.stringify(cuota)} cuota={cuota} alGuardar={guardarCuota} />
          <p className={comunes.nota}>
            Es la misma cuota que al hacer preguntas en Examinación: se le pide a Orvela en cada lote, se comprueba al
            recibirlo y, si no se cumple, se dice con cifras. Los dos mínimos de fábrica son una suposición sobre un
            test de oposición, no una medida.
          </p>
        </div>
      </div>
    </Losa>
  );
}
