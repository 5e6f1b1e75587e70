// Va antes que nada: con un Node más viejo, abrir la base de datos mata el proceso sin decir palabra.
if (Number.parseInt(process.versions.node) < 24) {
  console.error("ORVELA necesita Node 24, que se instala con ella. Ábrela con «npm start».");
  process.exit(1);
}
