namespace Quarnby;

[Pending]
public sealed class PassportPanelUI : Component
{
    public static void Open() { }
}
