/**
 * Bodies exchanged with a help desk: a new ticket, the reply to an uploaded file and a list of
 * articles. Token and results may be absent, so readers need a fallback.
 */
export type TicketRequest = {
  ticket: {
    status: string;
    custom_status_id: number;
    subject: string;
    comment: { uploads: string[]; body: string };
    ticket_form_id: number;
    custom_fields: { id: number; value: string | undefined }[];
    requester: { name: string; email: string };
  };
};
export type AttachmentReply = { upload?: { token?: string } };

/** `body` is HTML. */
export type ArticleRecord = { id: number; title: string; body: string; label_names: string[] };
export type ArticlesReply = { results?: ArticleRecord[] };
