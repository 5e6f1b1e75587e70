import { createRoot } from "react-dom/client";

createRoot(document.querySelector("#raiz")!).render(<h1>ORVELA</h1>);
