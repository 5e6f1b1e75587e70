const oyentes = new Set<() => void>();

/** Se entera de que hay otra clave, otro proveedor o algo encendido: quizá ya se puede hacer lo que antes no. */
export const alCambiarLaInteligencia = (oyente: () => void): void => void oyentes.add(oyente);

export function avisarDelCambio(): void {
  for (const oyente of oyentes) {
    try {
      oyente();
    } catch (fallo) {
      console.error("[ia] tras cambiar la inteligencia:", fallo);
    }
  }
}
