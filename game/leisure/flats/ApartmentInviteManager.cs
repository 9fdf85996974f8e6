namespace Quarnby;

[Pending]
public sealed partial class ApartmentInviteManager : Manager<ApartmentInviteManager>
{
    public bool HasPendingOutgoing => false;
    public int PendingOutgoingActor => 0;

    public static void NotifyDecorChanged() { }

    public bool CanInvite(int targetActor) => false;

    public bool TryInvite(int targetActor, out string? error)
    {
        error = null;
        return false;
    }
}
