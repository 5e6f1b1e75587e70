import { startTransition, useOptimistic } from "react";
import { LARGO_MAXIMO_DEL_TITULO } from "../../../comun/curso/lineaDeTemario.ts";
import { usarCampoEnSuSitio } from "../../piezas/index.ts";
import estilos from "./FilaDeTema.module.css";

interface Props {
  readonly titulo: string;
  readonly alRenombrar: (titulo: string) => Promise<boolean>;
}

/** El título de un tema: un botón que al pulsarlo se convierte en campo. Intro lo guarda y Escape lo deja como estaba. */
export function TituloDeTema({ titulo, alRenombrar }: Props) {
  const [aLaVista, anticipar] = useOptimistic(titulo);
  const { escrito, ponerEscrito, boton, delCampo } = usarCampoEnSuSitio((valor) => {
    const nuevo = valor.replace(/\s+/g, " ").trim();
    if (nuevo === "" || nuevo === titulo) return;
    startTransition(async () => {
      anticipar(nuevo);
      // Si no se ha podido guardar, lo escrito vuelve al campo.
      if (!(await alRenombrar(nuevo))) ponerEscrito(nuevo);
    });
  });

  if (escrito === null) {
    return (
      <button
        ref={boton}
        type="button"
        data-accion="titulo"
        className={estilos.titulo}
        title="Cambiar el título"
        onClick={() => ponerEscrito(titulo)}
      >
        {aLaVista}
      </button>
    );
  }
  return (
    <textarea
      {...delCampo}
      rows={1}
      data-accion="titulo"
      className={estilos.titulo}
      aria-label={`Título de ${titulo}`}
      maxLength={LARGO_MAXIMO_DEL_TITULO}
      value={escrito}
      onChange={({ target }) => ponerEscrito(target.value)}
    />
  );
}
