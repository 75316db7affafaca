/**
 * Addresses to which this run of the app has asked for a mail. Whoever confirms such a mail signs in here, so a
 * confirmation for any other address, brought in by a link, must not be waited for.
 */
const askedMails = new Set<string>();

export const rememberAskedMail = (email: string) => void askedMails.add(email);
export const hasAskedForMail = (email: unknown): email is string => typeof email === 'string' && askedMails.has(email);
export const forgetAskedMail = (email: string) => void askedMails.delete(email);
