import estilos from "./Estudio.module.css";

/** Todo lo que le pasa a un fichero, para quien lo hizo. */
export const VerDetalles = ({ detalles }: { readonly detalles: readonly string[] }) =>
  detalles.length > 0 && (
    <details>
      <summary>Ver detalles</summary>
      <ul className={`puntos ${estilos.detalles}`}>
        {detalles.map((detalle) => (
          <li key={detalle}>{detalle}</li>
        ))}
      </ul>
    </details>
  );
