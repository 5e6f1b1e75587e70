let ultima = 0;

/** La hora UTC con microsegundos, siempre mayor que la anterior: ordena lo que se borra en el mismo milisegundo. */
export function generarMarcaDeTiempo(): string {
  ultima = Math.max(Date.now() * 1000, ultima + 1);
  const segundos = new Date(Math.floor(ultima / 1000)).toISOString().slice(0, 19).replace("T", " ");
  return `${segundos}.${String(ultima % 1_000_000).padStart(6, "0")}`;
}
