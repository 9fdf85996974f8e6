namespace Quarnby;

[Pending]
public static class RoulettePanelUI
{
    public static bool IsOpen => false;
}
