import { type KeyboardEvent, startTransition, useLayoutEffect, useOptimistic, useRef, useState } from "react";
import { LARGO_MAXIMO_DEL_TITULO } from "../../../comun/curso/lineaDeTemario.ts";
import estilos from "./FilaDeTema.module.css";

interface Props {
  readonly titulo: string;
  readonly alRenombrar: (titulo: string) => Promise<boolean>;
}

/** El título de un tema: un botón que al pulsarlo se convierte en campo. Intro lo guarda y Escape lo deja como estaba. */
export function TituloDeTema({ titulo, alRenombrar }: Props) {
  const [escrito, ponerEscrito] = useState<string | null>(null);
  const [aLaVista, anticipar] = useOptimistic(titulo);
  const boton = useRef<HTMLButtonElement>(null);
  const devolverFoco = useRef(false);

  useLayoutEffect(() => {
    if (escrito === null && devolverFoco.current) boton.current?.focus({ preventScroll: true });
    devolverFoco.current = false;
  }, [escrito]);

  const terminar = (valor: string) => {
    ponerEscrito(null);
    const nuevo = valor.replace(/\s+/g, " ").trim();
    if (nuevo === "" || nuevo === titulo) return;
    startTransition(async () => {
      anticipar(nuevo);
      // Si no se ha podido guardar, lo escrito vuelve al campo.
      if (!(await alRenombrar(nuevo))) ponerEscrito(nuevo);
    });
  };

  const alPulsarTecla = (suceso: KeyboardEvent<HTMLTextAreaElement>) => {
    if ((suceso.key !== "Enter" && suceso.key !== "Escape") || suceso.nativeEvent.isComposing) return;
    suceso.preventDefault();
    devolverFoco.current = true;
    if (suceso.key === "Enter") terminar(suceso.currentTarget.value);
    else ponerEscrito(null);
  };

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
      ref={enfocar}
      rows={1}
      data-accion="titulo"
      className={estilos.titulo}
      aria-label={`Título de ${titulo}`}
      maxLength={LARGO_MAXIMO_DEL_TITULO}
      value={escrito}
      onChange={({ target }) => ponerEscrito(target.value)}
      onBlur={({ target }) => terminar(target.value)}
      onKeyDown={alPulsarTecla}
    />
  );
}

function enfocar(campo: HTMLTextAreaElement | null): void {
  campo?.focus({ preventScroll: true });
  campo?.select();
}
