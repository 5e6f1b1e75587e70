import "./kit/estilos/index.css";
import { createRoot } from "react-dom/client";
import { leerPeticionDePapel } from "../comun/papel.ts";
import {
  conservarBorradores,
  custodiaDeBorradores,
  escucharDegradados,
  guardarLoQueHayEnCurso,
  vigilarElDia,
} from "./almacenes/index.ts";
import { noPulsarDosVeces } from "./kit/index.ts";
import { Raiz } from "./marco/Raiz.tsx";
import { escucharRedacciones } from "./piezas/redaccion/index.ts";
import { guardarAntesDeIrse, orvela } from "./puente.ts";

const sitio = document.querySelector("#raiz");
if (!sitio) throw new Error("No existe #raiz en index");

const hoja = leerPeticionDePapel(location.search);
if (hoja) {
  void import("./marco/papel/imprimir.tsx").then(({ imprimir }) => imprimir(sitio, hoja));
} else {
  document.documentElement.style.setProperty("--franja-de-la-ventana", `${orvela.entorno.alturaBarraTitulo}px`);
  window.borradores = custodiaDeBorradores;
  conservarBorradores();
  guardarAntesDeIrse(guardarLoQueHayEnCurso);
  vigilarElDia();
  noPulsarDosVeces();
  escucharDegradados();
  escucharRedacciones();
  createRoot(sitio).render(<Raiz />);
}
