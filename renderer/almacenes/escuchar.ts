/**
 * Comparte una suscripción al núcleo entre todo lo que la necesita: empieza con el primero que escucha y acaba con el
 * último que lo deja.
 */
export function escucharMientrasAlguienMire(suscribirse: () => () => void): () => () => void {
  let oyentes = 0;
  let dejar = () => {};
  return () => {
    if (oyentes++ === 0) dejar = suscribirse();
    let escuchando = true;
    return () => {
      if (!escuchando) return;
      escuchando = false;
      if (--oyentes === 0) dejar();
    };
  };
}
