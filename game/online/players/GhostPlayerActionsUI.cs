namespace Quarnby;

[Pending]
public sealed class GhostPlayerActionsUI : Component
{
    public static void Ensure() { }
}
