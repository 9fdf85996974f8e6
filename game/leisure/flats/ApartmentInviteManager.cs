/*
 * Answers every question about invitations with no and refuses every attempt, without keeping any
 * state, so callers carry on as if nobody could be invited.
 */
namespace Quarnby;

[Pending]
public sealed partial class ApartmentInviteManager : Manager<ApartmentInviteManager>
{
    public enum CodeResult
    {
        Entered = 0,
        Offline = 1,
        InvalidFormat = 2,
        NotFound = 3,
        OwnCode = 4,
        OwnerAway = 5,
        Busy = 6,
        Failed = 7,
    }

    public bool IsOnline => false;
    public bool IsCodeJoinPending => false;
    public bool HasPendingOutgoing => false;
    public int PendingOutgoingActor => 0;

    public static void NotifyDecorChanged() { }

    public bool CanInvite(int targetActor) => false;

    public bool CanInviteParty(out int count)
    {
        count = 0;
        return false;
    }

    public int InviteParty(out string? error)
    {
        error = null;
        return 0;
    }

    /// <summary>
    /// The callback runs before the method returns, with Offline whatever the code is, null
    /// included. A caller must have its own state ready before the call.
    /// </summary>
    public void TryEnterByCode(string? code, Action<CodeResult> onDone) => onDone(CodeResult.Offline);

    public bool TryInvite(int targetActor, out string? error)
    {
        error = null;
        return false;
    }
}
