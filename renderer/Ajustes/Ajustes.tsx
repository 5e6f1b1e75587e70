import estilos from "./Ajustes.module.css";
import { PestanaGuia } from "./Guia/PestanaGuia.tsx";

/** De las pestañas de Ajustes, por ahora sólo está la guía. */
export const Ajustes = () => (
  <div className={estilos.pagina}>
    <p className={estilos.nota}>De momento aquí está la Guía. Los demás ajustes llegarán en las próximas versiones.</p>
    <PestanaGuia />
  </div>
);
