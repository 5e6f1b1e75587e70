import { useEffect, useRef } from "react";
import type { CursoPorMeses } from "../../../bridge/contrato/eventos.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Esqueleto, Losa, unir } from "../../kit/index.ts";
import { NoSeHaLeido } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { usarLecturaDelCalendario } from "../usarLecturaDelCalendario.ts";
import { mesDe, nombrarMes } from "../vistas.ts";
import { CifraDelCurso } from "./CifraDelCurso.tsx";
import { explicarElRango } from "./explicarElRango.ts";
import estilos from "./VistaDelCursoEntero.module.css";

interface Props {
  readonly hoy: string;
  /** Con un día de ese mes: el de hoy si es el mes de hoy. */
  readonly alAbrirMes: (dia: string) => void;
}

const leerCurso = () => orvela.eventos.curso();

/** El curso mes a mes, con sus exámenes y sus entregas. */
export function VistaDelCursoEntero({ hoy, alAbrirMes }: Props) {
  const { datos: curso, fallo, recargar } = usarLecturaDelCalendario(leerCurso);
  const mesDeHoy = useRef<HTMLElement>(null);
  useEffect(() => {
    mesDeHoy.current?.scrollIntoView({ block: "nearest" });
  }, [curso]);

  return (
    <>
      {fallo !== null && <NoSeHaLeido fallo={fallo} alReintentar={recargar} />}
      {!curso && fallo === null && <Esqueleto alto={420} radio={20} rotulo="Leyendo el curso" />}
      {curso && (
        <>
          <p className={estilos.rango}>{explicarElRango(curso)}</p>
          <div className={`columna-16 ${estilos.meses}`}>
            {curso.meses.map((mes) => {
              const esHoy = mes.mes === mesDe(hoy);
              return (
                <MesDelCurso
                  key={mes.mes}
                  ref={esHoy ? mesDeHoy : undefined}
                  mes={mes}
                  cuando={esHoy ? "hoy" : mes.mes < mesDe(hoy) ? "pasado" : "despues"}
                  alAbrir={() => alAbrirMes(esHoy ? hoy : `${mes.mes}-01`)}
                />
              );
            })}
          </div>
        </>
      )}
    </>
  );
}

interface PropsDelMes {
  readonly ref: React.Ref<HTMLElement> | undefined;
  readonly mes: CursoPorMeses["meses"][number];
  readonly cuando: "pasado" | "hoy" | "despues";
  readonly alAbrir: () => void;
}

function MesDelCurso({ ref, mes: { mes, examenes, entregas, ...cuentas }, cuando, alAbrir }: PropsDelMes) {
  const clases = cuentas.clasesApuntadas + cuentas.clasesDelHorario;
  const nombre = nombrarMes(mes);
  const esHoy = cuando === "hoy";
  return (
    <Losa ref={ref} alta={esHoy} relieve={esHoy ? "fuera" : "plana"} className={estilos.mes}>
      <h3 className={unir(estilos.rotulo, estilos[cuando])}>
        <button type="button" aria-label={`Abrir ${nombre}${esHoy ? ", el mes de hoy" : ""}`} onClick={alAbrir}>
          {nombre}
        </button>
        {esHoy && <span className={estilos.esteMes}>este mes</span>}
      </h3>
      {examenes.length > 0 && <Fechas titulo={contar(examenes.length, "examen", "exámenes")} fechas={examenes} />}
      {entregas.length > 0 && <Fechas titulo={contar(entregas.length, "entrega", "entregas")} fechas={entregas} />}
      <p className="nota">
        {[
          clases === 0 ? "Sin clases" : contar(clases, "clase", "clases"),
          cuentas.otros > 0 && contar(cuentas.otros, "cosa más", "cosas más"),
          examenes.length + entregas.length === 0 && "sin exámenes ni entregas",
        ]
          .filter(Boolean)
          .join(" · ")}
      </p>
    </Losa>
  );
}

interface PropsDeLasFechas {
  readonly titulo: string;
  readonly fechas: CursoPorMeses["meses"][number]["examenes"];
}

const Fechas = ({ titulo, fechas }: PropsDeLasFechas) => (
  <div>
    <p className={estilos.cuantos}>{titulo}</p>
    <ul>
      {fechas.map((fecha) => (
        <CifraDelCurso key={fecha.id} {...fecha} />
      ))}
    </ul>
  </div>
);
