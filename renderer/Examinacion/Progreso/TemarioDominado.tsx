import { describirDominio } from "../../piezas/frasesDeDominio.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { Losa, usarCarga } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./TemarioDominado.module.css";

const leer = () => pedirConAviso(orvela.examenes.temarioDominadoDelCurso);

export function TemarioDominado() {
  const asignaturas = (usarCarga(leer).datos ?? []).filter(({ temario }) => temario.temas > 0);
  if (asignaturas.length === 0) return null;
  return (
    <Losa
      titulo="Temario dominado"
      nivel={3}
      ayudaDe="examinacion-dominado"
      pie="Lo dicen tus respuestas y tus tarjetas, no lo que hayas marcado en el temario."
    >
      <ul className={`columna-8 ${estilos.asignaturas}`}>
        {asignaturas.map(({ id, nombre, temario }) => (
          <li key={id}>
            <strong>{nombre}</strong>: {describirDominio(temario)}
            {temario.dominados > 0 && ` (${temario.titulos.join(", ")})`}
          </li>
        ))}
      </ul>
    </Losa>
  );
}
