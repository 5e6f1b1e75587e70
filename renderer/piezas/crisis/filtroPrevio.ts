import { escribirDeOido } from "./compilarPatron.ts";

/** Cómo empiezan las palabras que lleva cualquier patrón. La frase que no tiene ninguna no se mira más. */
const RAICES = `
  suicid desviv unaliv mat muer muri mor vida viv viu exist desapare esfum evapor borrar despert despier dormir
  descans naci tenido entierr funeral dano hacerme cort tall autoles sangr quem golpe peg aran pelliz cuter navaja
  pastill pildor ansiolit somnif orfidal lorazep paracet medic sobredosis cuerda soga cuchill
  mundo mapa lea fer carreg aqui feli desped regal lleg cielo cumpl ojala ahog tranquil fuera enterr apag volver
  carta nota despid adios perdon cuid ultim carga estorb peso mejor millor sobr quit
  salid sortida sentid acab termin par ningu nadi segu sig tir lanz salt ahorc raj atropell
`
  .trim()
  .split(/\s+/);

let filtro: RegExp | undefined;

export const pasaElFiltro = (frase: string): boolean =>
  (filtro ??= new RegExp(`\\b(?:${RAICES.map(escribirDeOido).join("|")})`)).test(frase);
