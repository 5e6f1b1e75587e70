import { useCallback, useEffect, useState } from "react";
import { AlmacenDeBorradores } from "./borradores.ts";

/** Unos cuantos campos nuevos, o cómo sacarlos de lo que haya en ese momento. */
export type Cambio<T> = Partial<T> | ((antes: T) => Partial<T>);

/**
 * Lo que se escribe en un diálogo. Cada vez que se abre empieza como diga `estrenar`, salvo que un bloqueo o un cierre
 * de ORVELA lo pillara a medias: entonces vuelve lo que había. Al cerrarlo se olvida.
 */
export function usarFormulario<T extends object>(
  clave: string,
  abierto: boolean,
  estrenar: () => T,
): readonly [valores: T, cambiar: (cambio: Cambio<T>) => void, campo: EnlaceDeCampo<T>] {
  const [valores, ponerValores] = useState(estrenar);
  const [alAbrir, ponerAlAbrir] = useState(valores);
  const [abiertoCon, ponerAbiertoCon] = useState<string | null>(null);
  const conQueSeAbre = abierto ? clave : null;
  if (abiertoCon !== conQueSeAbre) {
    ponerAbiertoCon(conQueSeAbre);
    if (abierto) {
      const primeros = (AlmacenDeBorradores.getState().borradores[clave] as T | undefined) ?? estrenar();
      ponerValores(primeros);
      ponerAlAbrir(primeros);
    }
  }

  useEffect(() => (abierto ? () => AlmacenDeBorradores.getState().olvidar(clave) : undefined), [abierto, clave]);
  useEffect(() => {
    if (abierto && valores !== alAbrir) AlmacenDeBorradores.getState().poner(clave, valores);
  }, [abierto, clave, valores, alAbrir]);

  const cambiar = useCallback(
    (cambio: Cambio<T>) =>
      ponerValores((antes) => ({ ...antes, ...(typeof cambio === "function" ? cambio(antes) : cambio) })),
    [],
  );
  return [valores, cambiar, enlazar(valores, cambiar)];
}

type CamposDeTexto<T> = { [Clave in keyof T]: T[Clave] extends string ? Clave : never }[keyof T];

/** Lo que une un control a su valor: `<CampoDeTexto {...campo("nombre")} />`. */
export type EnlaceDeCampo<T> = (clave: CamposDeTexto<T>) => {
  readonly value: string;
  readonly onChange: (suceso: { readonly target: { readonly value: string } }) => void;
};

export const enlazar =
  <T extends object>(valores: T, cambiar: (cambio: Partial<T>) => void): EnlaceDeCampo<T> =>
  (clave) => ({
    value: valores[clave] as string,
    onChange: ({ target }) => cambiar({ [clave]: target.value } as Partial<T>),
  });
