import { decirLaHora } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDelAspecto } from "../aspecto/almacenDelAspecto.ts";
import { elegirEstiloDeReloj } from "../aspecto/valoresDeAspecto.ts";
import { unir } from "../unir.ts";
import { usarConsultaDeMedios } from "../usarConsultaDeMedios.ts";
import estilos from "./EsferaDeReloj.module.css";
import { EsferaDeAgujas } from "./EsferaDeAgujas.tsx";
import { horaEnCifras } from "./hora.ts";
import { usarHora } from "./usarHora.ts";

type TamanoDeReloj = "normal" | "galeria" | "muestra";

interface PropsDeEsfera {
  readonly tipo: string;
  readonly estilo: string;
  /** Encima de la foto de la portada, el segundero no lleva color. */
  readonly sobreFoto?: boolean;
  readonly tam?: TamanoDeReloj;
}

export function EsferaDeReloj({ tipo, estilo, sobreFoto = false, tam = "normal" }: PropsDeEsfera) {
  const animaciones = AlmacenDelAspecto((estado) => estado.animaciones);
  const sinMovimiento = usarConsultaDeMedios("(prefers-reduced-motion: reduce)");
  const barre = tipo === "analogico" && tam === "normal" && animaciones === "completas" && !sinMovimiento;
  const { hora, pausada } = usarHora({ viva: tam !== "muestra" && tipo !== "ninguno", barre });
  if (tipo === "ninguno") return null;

  const suyo = elegirEstiloDeReloj(tipo, estilo);
  if (tipo === "analogico") {
    return (
      <EsferaDeAgujas {...{ hora, pausada, barre, sobreFoto }} estilo={suyo} className={estilos[`agujas-${tam}`]} />
    );
  }
  const { horas, minutos } = horaEnCifras(hora);
  return (
    <time dateTime={`${horas}:${minutos}`} className={unir(estilos.digital, estilos[suyo], estilos[`cifras-${tam}`])}>
      <span aria-hidden="true">
        {horas}
        <span className={estilos.puntos}>:</span>
        {minutos}
      </span>
      <span className="solo-lector">Son {decirLaHora(hora)}</span>
    </time>
  );
}
