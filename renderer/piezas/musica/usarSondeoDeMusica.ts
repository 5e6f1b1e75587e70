import { useEffect } from "react";
import { orvela } from "../../puente.ts";
import { AlmacenDeMusica } from "./almacenDeMusica.ts";

const SONDEO_DE_MUSICA = 4000;

const seVe = () => document.visibilityState === "visible";

/** Mantiene al día lo que suena. Al reproductor sólo se le pregunta mientras suena algo y hay quien lo mire. */
export function usarSondeoDeMusica(activo: boolean): void {
  const { cargar } = AlmacenDeMusica.getState();
  const sonando = AlmacenDeMusica(({ estado }) => estado?.estado === "suena" && estado.sonando);

  useEffect(() => {
    if (!activo) return;
    const mirar = () => {
      if (seVe()) void cargar();
    };
    void cargar();
    const dejarDeEscuchar = orvela.musica.alCambiar(() => void cargar());
    document.addEventListener("visibilitychange", mirar);
    return () => {
      dejarDeEscuchar();
      document.removeEventListener("visibilitychange", mirar);
    };
  }, [activo, cargar]);

  useEffect(() => {
    if (!activo || !sonando) return;
    const sondeo = setInterval(() => seVe() && void cargar(), SONDEO_DE_MUSICA);
    const avance = setInterval(() => seVe() && AlmacenDeMusica.setState({ ahora: Date.now() }), 1000);
    return () => {
      clearInterval(sondeo);
      clearInterval(avance);
    };
  }, [activo, sonando, cargar]);
}
