/** La misma función, que de cada clave sólo hace la cuenta una vez. */
export function recordando<C, V>(calcular: (clave: C) => V): (clave: C) => V {
  const sabidas = new Map<C, V>();
  return (clave) => {
    if (!sabidas.has(clave)) sabidas.set(clave, calcular(clave));
    return sabidas.get(clave) as V;
  };
}
