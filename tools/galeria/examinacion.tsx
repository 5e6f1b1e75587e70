import { nucleo } from "./nucleoDeExaminacion.ts";
import "../../renderer/kit/estilos/index.css";
import { createRoot } from "react-dom/client";
import type { Asignatura } from "../../bridge/contrato/asignaturas.ts";
import type { Curso } from "../../bridge/contrato/estudios.ts";

// «?examen» deja uno a medias; lo demás son atributos de la raíz.
nucleo.examenAMedias = new URLSearchParams(location.search).has("examen");
for (const [nombre, valor] of new URLSearchParams(location.search)) document.documentElement.dataset[nombre] = valor;
Object.assign(window, { nucleo });

const { AlmacenDelCurso } = await import("../../renderer/almacenes/index.ts");
const { PilaDeAvisos } = await import("../../renderer/kit/index.ts");
const { Examinacion } = await import("../../renderer/Examinacion/Examinacion.tsx");
AlmacenDelCurso.setState({
  cargado: true,
  activo: { id: 1 } as Curso,
  asignaturas: [{ id: 1, nombre: "Química" } as Asignatura],
});
createRoot(document.querySelector("#raiz")!).render(
  <>
    <main id="contenido">
      <Examinacion />
    </main>
    <PilaDeAvisos />
  </>,
);
