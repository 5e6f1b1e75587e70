import type { EstadisticasDeMemoria, ResumenDeRepaso } from "../../../bridge/contrato/repaso.ts";
import { ESTABILIDAD_MADURA } from "../../../comun/memoria.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { Cifra, Cifras, Esqueleto, Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./Memoria.module.css";
import { PrevisionDelMes } from "./PrevisionDelMes.tsx";
import { TemasQueSeOlvidan } from "./TemasQueSeOlvidan.tsx";
import { deCuantosRepasos, explicarLaRetencion } from "./textosDeLaMemoria.ts";
import { usarAlDia } from "./usarAlDia.ts";

const leerEstadisticas = () => pedirConAviso(orvela.repaso.estadisticas);
const leerTemas = () => pedirConAviso(orvela.repaso.temasQueSeOlvidan);

export function ComoVaTuMemoria({ resumen }: { readonly resumen: ResumenDeRepaso }) {
  const estadisticas = usarAlDia(resumen, leerEstadisticas);
  const temas = usarAlDia(resumen, leerTemas);
  if (estadisticas === undefined || temas === undefined) return <Esqueleto alto={420} radio={20} />;
  if (!estadisticas) return null;
  return (
    <Losa
      titulo="Cómo va tu memoria"
      ayudaDe="repaso-estadisticas"
      pie="Sólo las tarjetas de tus asignaturas: sin las palabras de inglés ni los tiempos verbales. Sin rachas: descansar un día no cambia nada de esto."
    >
      <div className={`columna-16 ${estilos.memoria}`}>
        <LasCifras {...estadisticas} />
        <p>{explicarLaRetencion(estadisticas)}</p>
        <TemasQueSeOlvidan temas={temas} />
        <PrevisionDelMes estadisticas={estadisticas} />
      </div>
    </Losa>
  );
}

const LasCifras = ({ maduras, jovenes, nuevas, retencion }: EstadisticasDeMemoria) => (
  <Cifras>
    <Cifra rotulo="Maduras" valor={maduras} pie={`aguantan ${ESTABILIDAD_MADURA} días o más`} />
    <Cifra rotulo="Jóvenes" valor={jovenes} pie="vistas, todavía no maduras" />
    <Cifra rotulo="Nuevas" valor={nuevas} pie="sin ver todavía" />
    <Cifra
      rotulo="Retención"
      valor={retencion.parte === null ? "—" : formatearPorcentaje(retencion.parte)}
      pie={deCuantosRepasos(retencion)}
    />
  </Cifras>
);
