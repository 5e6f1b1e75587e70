import { BotonQuePregunta } from "../BotonQuePregunta.tsx";

export const QuitarLaFoto = ({ alQuitar }: { readonly alQuitar: () => void }) => (
  <BotonQuePregunta pregunta="¿La quito? No va a la papelera." si="Sí, quitarla" alConfirmar={alQuitar}>
    Quitar la foto
  </BotonQuePregunta>
);
