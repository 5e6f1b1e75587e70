import { TEXTO_DE_SOPORTE } from "../../../comun/identidad.ts";
import { Creditos, Losa } from "../../kit/index.ts";

export const QuienHaHechoEsto = () => (
  <Losa
    ancla="ajuste-creditos"
    titulo="Quién ha hecho esto"
    ayudaDe="quien-lo-ha-hecho"
    pie="Quién la ha hecho, y dónde encontrarles."
  >
    <div className="columna-24">
      <Creditos />
      <p>Si algo falla y no se arregla volviéndolo a intentar, {TEXTO_DE_SOPORTE}.</p>
    </div>
  </Losa>
);
