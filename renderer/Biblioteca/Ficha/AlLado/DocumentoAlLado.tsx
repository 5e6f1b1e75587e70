import { useCallback, useState } from "react";
import type { DocumentoEnIngles, PlanDelDocumento } from "../../../../bridge/contrato/ingles.ts";
import { Boton, Esqueleto, Fallo, Pestanas, usarLectura } from "../../../kit/index.ts";
import { AvisoDeModoDegradado } from "../../../piezas/index.ts";
import { orvela } from "../../../puente.ts";
import estilos from "./AlLado.module.css";
import { enEuros, resumirElPlan } from "./frasesAlLado.ts";
import { type Lado, LADOS } from "./lados.ts";
import { ParteDelDocumento } from "./ParteDelDocumento.tsx";
import { usarTraducciones } from "./usarTraducciones.ts";

type Props = { readonly apunteId: number } | { readonly fuenteId: number };

/** Un texto en inglés con su traducción enfrente. Se traduce por partes, y cada una dice antes lo que cuesta. */
export function DocumentoAlLado(props: Props) {
  const apunteId = "apunteId" in props ? props.apunteId : null;
  const fuenteId = "fuenteId" in props ? props.fuenteId : null;
  const leer = useCallback(() => orvela.ingles.documento({ apunteId, fuenteId }), [apunteId, fuenteId]);
  const { datos: plan, fallo } = usarLectura(leer);
  if (fallo !== null && !plan) {
    return (
      <p role="alert" className={estilos.fallo}>
        {fallo}
      </p>
    );
  }
  if (!plan) return <Esqueleto alto={220} rotulo="Mirando en cuántas partes va" />;
  if (plan.porque !== null) return <p className={estilos.nota}>{plan.porque}</p>;
  return <Documento key={`${apunteId} ${fuenteId}`} documento={{ apunteId, fuenteId }} plan={plan} />;
}

interface PropsDeDocumento {
  readonly documento: DocumentoEnIngles;
  readonly plan: PlanDelDocumento;
}

function Documento({ documento, plan }: PropsDeDocumento) {
  const { traducidas, enMarcha, gastado, fallo, traducir } = usarTraducciones(documento);
  const [lado, ponerLado] = useState<Lado>("ingles");
  const pendientes = plan.partes.filter(({ n }) => !traducidas.has(n));
  const quedan = pendientes.length === 0 ? null : pendientes.reduce((suma, { centimos }) => suma + centimos, 0);
  const [siguiente] = pendientes;
  return (
    <div className="columna-16">
      <AvisoDeModoDegradado funcion="documento_al_lado" refresco={enMarcha} />
      <div className={estilos.resumen}>
        <p className={estilos.nota}>{resumirElPlan(plan, { gastado, quedan })}</p>
        {siguiente && pendientes.length > 1 && (
          <Boton tamano="sm" cargando={enMarcha.size > 0} onClick={() => void traducir(siguiente.n)}>
            Traducir la siguiente parte · {enEuros(siguiente.centimos)}
          </Boton>
        )}
      </div>
      <div className={estilos.pestanas}>
        <Pestanas pestanas={LADOS} actual={lado} alCambiar={ponerLado} etiqueta="Qué lado ver" />
      </div>
      <Fallo porque={fallo} />
      <div id={`panel-${lado}`} className="columna-16">
        {plan.partes.map((parte) => (
          <ParteDelDocumento
            key={parte.n}
            parte={parte}
            deCuantas={plan.partes.length}
            traducida={traducidas.get(parte.n) ?? null}
            traduciendo={enMarcha.has(parte.n)}
            lado={lado}
            alTraducir={() => void traducir(parte.n)}
          />
        ))}
      </div>
    </div>
  );
}
