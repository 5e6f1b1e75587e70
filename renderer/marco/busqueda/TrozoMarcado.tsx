import { Fragment } from "react";

/** El trozo de texto donde está lo buscado, con cada palabra encontrada entre ⟦ y ⟧. */
export function TrozoMarcado({ texto }: { readonly texto: string }) {
  return texto
    .split(/⟦([^⟧]*)⟧/)
    .map((parte, i) => (i % 2 === 1 ? <mark key={i}>{parte}</mark> : <Fragment key={i}>{parte}</Fragment>));
}
