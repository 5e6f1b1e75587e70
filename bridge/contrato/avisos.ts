import { canal } from "../canal.ts";
import { soloVerdadero } from "../comprobadores.ts";

export const avisos = {
  estado: canal<() => { readonly encendidos: boolean }>("avisos:estado"),
  poner: canal<(encendidos: boolean) => void>("avisos:poner", soloVerdadero),
};
