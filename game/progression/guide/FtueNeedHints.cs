namespace Quarnby;

[Pending]
public static class FtueNeedHints
{
    public static event Action? OnActiveHintChanged
    {
        add { }
        remove { }
    }
}
