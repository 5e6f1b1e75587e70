import { useEffect, useState } from "react";
import { PilaDeAvisos } from "../kit/index.ts";
import { orvela } from "../puente.ts";
import { PantallaDeBloqueo } from "./bloqueo/PantallaDeBloqueo.tsx";
import { MarcoPrincipal } from "./MarcoPrincipal.tsx";
import { prepararMarco } from "./prepararMarco.ts";
import estilos from "./Raiz.module.css";

/** Decide si se ve el candado o la aplicación. Nunca vuelve a bloquear: cuando toca, el núcleo recarga la ventana. */
export function Raiz() {
  const [bloqueada, ponerBloqueada] = useState<boolean>();

  const abrir = () => void prepararMarco().then(() => ponerBloqueada(false));
  useEffect(() => {
    void orvela.app.estado().then(
      (estado) => (estado.bloqueada ? ponerBloqueada(true) : abrir()),
      abrir, // si no contesta se enseña el marco: bloqueado, el núcleo se niega a todo igual
    );
  }, []);

  if (bloqueada === undefined) return <div className={estilos.espera} aria-busy />;
  return (
    <>
      {bloqueada ? <PantallaDeBloqueo alAbrir={abrir} /> : <MarcoPrincipal />}
      <PilaDeAvisos />
    </>
  );
}
