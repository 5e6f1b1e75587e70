/** Para que, al abrir una página, lo que llega tarde no mueva lo que ya se ve. */
export { DeUnaVez } from "./DeUnaVez.tsx";
export { EnSuTurno } from "./EnSuTurno.tsx";
export { usarTurnos } from "./usarTurnos.ts";
