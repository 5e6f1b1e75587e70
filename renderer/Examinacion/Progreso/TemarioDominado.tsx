import { useEffect, useState } from "react";
import type { TemarioDominadoDeAsignatura } from "../../../bridge/contrato/examenes.ts";
import { describirDominio } from "../../../comun/examen/frasesDeDominio.ts";
import { AlmacenDelCurso, pedirConAviso } from "../../almacenes/index.ts";
import { Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./TemarioDominado.module.css";

export function TemarioDominado() {
  const asignaturas = usarTemarioDominado().filter(({ temario }) => temario.temas > 0);
  if (asignaturas.length === 0) return null;
  return (
    <Losa titulo="Temario dominado" nivel={3} ayudaDe="examinacion-dominado">
      <ul className={estilos.asignaturas}>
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

function usarTemarioDominado(): readonly TemarioDominadoDeAsignatura[] {
  const [leido, ponerLeido] = useState<readonly TemarioDominadoDeAsignatura[]>([]);
  const deCuales = AlmacenDelCurso(({ asignaturas }) => asignaturas.map(({ id }) => id).join());
  useEffect(() => {
    let vigente = true;
    void pedirConAviso(orvela.examenes.temarioDominadoDelCurso).then((temarios) => {
      if (vigente && temarios) ponerLeido(temarios);
    });
    return () => {
      vigente = false;
    };
  }, [deCuales]);
  return leido;
}
