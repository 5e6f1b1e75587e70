import "./kit/estilos/index.css";
import { createRoot } from "react-dom/client";
import { custodiaDeBorradores, escucharDegradados, guardarLoQueHayEnCurso, vigilarElDia } from "./almacenes/index.ts";
import { Raiz } from "./marco/Raiz.tsx";
import { guardarAntesDeIrse } from "./puente.ts";

const sitio = document.querySelector("#raiz");
if (!sitio) throw new Error("No existe #raiz en index");

window.borradores = custodiaDeBorradores;
guardarAntesDeIrse(guardarLoQueHayEnCurso);
vigilarElDia();
escucharDegradados();
createRoot(sitio).render(<Raiz />);
