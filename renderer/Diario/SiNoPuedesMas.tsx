import { enMinuscula } from "../../comun/texto/textos.ts";
import { AYUDA_EN_CRISIS } from "../piezas/crisis/index.ts";
import estilos from "./Diario.module.css";

export const SiNoPuedesMas = () => (
  <p className={estilos.ayuda}>
    Si en algún momento no puedes más: {enMinuscula(AYUDA_EN_CRISIS.telefonoTexto)} {AYUDA_EN_CRISIS.emergenciasTexto}
  </p>
);
