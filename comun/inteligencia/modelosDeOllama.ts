/** Los que Ollama ofrece en sus servidores terminan en «cloud»: con ellos, lo que se manda sale del ordenador. */
export const correFuera = (modelo: string): boolean => /[-:]cloud$/i.test(modelo.trim());
