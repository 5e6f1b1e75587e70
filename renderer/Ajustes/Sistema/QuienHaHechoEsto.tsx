import { Creditos, Losa } from "../../kit/index.ts";

export const QuienHaHechoEsto = () => (
  <Losa
    ancla="ajuste-creditos"
    titulo="Quién ha hecho esto"
    ayudaDe="quien-lo-ha-hecho"
    pie="Quién la ha hecho, y dónde encontrarles."
  >
    <Creditos />
  </Losa>
);
