import { type AjustesDeAmbiente, EsferaDeReloj, Losa, usarBrillo } from "../../kit/index.ts";
import { ElegirAmbiente, usarUltimoAmbiente } from "../../piezas/index.ts";
import estilos from "./Ambientes.module.css";

/** Aspectos enteros ya combinados. */
export function Ambientes() {
  const ultimo = usarUltimoAmbiente();
  return (
    <Losa
      ancla="ajuste-ambientes"
      titulo="Ambientes"
      ayudaDe="aspecto"
      pie="Un ambiente cambia la paleta, la letra, la densidad, el reloj y la portada a la vez. Claro u oscuro sigue siendo tuyo. Después puedes tocar cada cosa por separado."
    >
      <ElegirAmbiente conPie ultimo={ultimo} muestra={(ajustes) => <Muestra {...ajustes} />} />
    </Losa>
  );
}

function Muestra({ tema_paleta, aspecto_letra, reloj_portada, reloj_estilo }: AjustesDeAmbiente) {
  const brillo = usarBrillo();
  return (
    <span data-tema={`${tema_paleta}-${brillo}`} className={estilos.muestra} aria-hidden="true">
      <span className={estilos[aspecto_letra]}>Aa</span>
      <EsferaDeReloj tipo={reloj_portada} estilo={reloj_estilo} tam="muestra" />
    </span>
  );
}
