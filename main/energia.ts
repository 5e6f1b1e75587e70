import { pararRelojAlDespertar } from "./agenda/index.ts";
import { obtenerAnfitrion } from "./anfitrion/index.ts";
import { bloquearApp, vigilarInactividad } from "./nucleo/index.ts";
import { darPasos, type Paso } from "./pasos.ts";

const CADA_CUANTO_SE_MIRA_EL_USO = 30_000;

/** Lo que se hace cuando el ordenador despierta, en este orden. Recibe el momento en que se durmió. */
const alDespertar = (dormidaDesde: number): readonly Paso[] => [
  { hacer: bloquearApp },
  {
    hacer: () => pararRelojAlDespertar(dormidaDesde),
    siFalla: "[suspension] no se ha podido parar el reloj al despertar:",
  },
];

/** La aplicación se bloquea sola si el ordenador duerme, si bloquea su pantalla o si nadie lo toca. */
export function vigilarEnergia(): void {
  const { energia } = obtenerAnfitrion();
  energia.on("pantalla-bloqueada", bloquearApp);
  energia.on("despierta", (dormidaDesde) => void darPasos(alDespertar(dormidaDesde)));
  energia.vigilar();
  setInterval(() => {
    const mirar: Paso = {
      hacer: () => vigilarInactividad(energia.segundosSinUso()),
      siFalla: "[bloqueo] no se ha podido mirar el uso:",
    };
    void darPasos([mirar]);
  }, CADA_CUANTO_SE_MIRA_EL_USO);
}
