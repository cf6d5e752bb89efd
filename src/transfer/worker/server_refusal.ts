/** The server has said no. Any other failure of a request may be the network's. */
export class ServerRefusal extends Error {}
