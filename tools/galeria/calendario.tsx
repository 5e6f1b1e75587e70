import { nucleo } from "./nucleoDelCalendario.ts";
import "../../renderer/kit/estilos/index.css";
import { createRoot } from "react-dom/client";
import type { Asignatura } from "../../bridge/contrato/asignaturas.ts";
import type { Curso } from "../../bridge/contrato/estudios.ts";

for (const [nombre, valor] of new URLSearchParams(location.search)) document.documentElement.dataset[nombre] = valor;
Object.assign(window, { nucleo });

const { AlmacenDelCurso } = await import("../../renderer/almacenes/index.ts");
const { PilaDeAvisos } = await import("../../renderer/kit/index.ts");
const { Calendario } = await import("../../renderer/Calendario/Calendario.tsx");
AlmacenDelCurso.setState({
  cargado: true,
  activo: { id: 1 } as Curso,
  asignaturas: [{ id: 1, nombre: "Química", color: "a2" } as Asignatura],
});
createRoot(document.querySelector("#raiz")!).render(
  <>
    <main id="contenido" tabIndex={-1}>
      <h1>Calendario</h1>
      <Calendario />
    </main>
    <PilaDeAvisos />
  </>,
);
