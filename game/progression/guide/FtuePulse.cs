namespace Quarnby;

/// <summary>The frame with which the guide points at a part of the screen.</summary>
[Pending]
public static class FtuePulse
{
    public static void Attach(int highlightId, Component part) { }

    public static void Detach(Component part) { }
}
