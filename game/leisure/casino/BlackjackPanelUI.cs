namespace Quarnby;

[Pending]
public static class BlackjackPanelUI
{
    public static bool IsOpen => false;
}
