let ultimo: Promise<unknown> = Promise.resolve();

/** Lo que habla con Google del calendario va de uno en uno: una respuesta de antes no puede pisar otra más nueva. */
export function porTurno<T>(hacer: () => Promise<T>): Promise<T> {
  const suyo = ultimo.then(hacer);
  ultimo = suyo.catch(() => {});
  return suyo;
}

/** También los que se piden mientras se espera. */
export async function esperarLosTurnos(): Promise<void> {
  for (let esperado; esperado !== ultimo;) await (esperado = ultimo);
}
