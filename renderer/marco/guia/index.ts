export * from "./visibles.ts";
