namespace Quarnby;

[Pending]
public sealed class GhostVehicleInteractable : Component
{
    public static GhostVehicleInteractable? Attach(RemoteAvatarView? view, Node? parent, bool parkedMode) => null;
}
