namespace Quarnby;

[Pending]
public sealed class MailboxManager : Manager<MailboxManager>;
