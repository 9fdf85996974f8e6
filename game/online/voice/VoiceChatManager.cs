namespace Quarnby;

[Pending]
public sealed class VoiceChatManager : Manager<VoiceChatManager>, ISparedByHardReset;
