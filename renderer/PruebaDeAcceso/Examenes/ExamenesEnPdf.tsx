import type { VistaDeExamenes } from "../../../bridge/contrato/materias.ts";
import { nombreDelExamen } from "../../../comun/materias/procedencia.ts";
import { Losa } from "../../kit/index.ts";
import estilos from "../PruebaDeAcceso.module.css";
import { claveDelExamen } from "./marcas.ts";

/** Los exámenes oficiales, que se leen en su PDF. */
export function ExamenesEnPdf({ datos: { examenes, paginaDeExamenes } }: { readonly datos: VistaDeExamenes }) {
  const enPdf = examenes
    .filter(({ pdfExamen }) => pdfExamen !== null)
    .toSorted((uno, otro) => otro.anio - uno.anio || otro.tribunal.localeCompare(uno.tribunal));
  if (enPdf.length === 0) return null;
  return (
    <Losa titulo="Exámenes oficiales de otros años">
      <div className="columna-16">
        <p className={estilos.texto}>
          ORVELA no los trae copiados. Abre uno en su PDF, hazlo en papel y corrígete con la corrección oficial. Si un
          enlace no abre, búscalo en{" "}
          {paginaDeExamenes && (
            <a href={paginaDeExamenes} target="_blank" rel="noreferrer noopener">
              la página oficial de exámenes
            </a>
          )}
          .
        </p>
        <ul className={`columna-8 ${estilos.enPdf}`}>
          {enPdf.map((examen) => (
            <li key={claveDelExamen(examen)}>
              <span>{nombreDelExamen(examen)}</span>
              {(
                [
                  ["El examen", examen.pdfExamen],
                  ["La corrección", examen.pdfCorreccion],
                ] as const
              ).map(
                ([texto, direccion]) =>
                  direccion && (
                    <a
                      key={texto}
                      href={direccion}
                      target="_blank"
                      rel="noreferrer noopener"
                      aria-label={`${texto} de ${nombreDelExamen(examen)}, en PDF`}
                    >
                      {texto}
                    </a>
                  ),
              )}
            </li>
          ))}
        </ul>
      </div>
    </Losa>
  );
}
