namespace Quarnby;

[Pending]
public sealed class ProfessionExpHudUI : Component
{
    public static void Ensure() { }
}
