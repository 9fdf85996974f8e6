namespace Quarnby.Content;

internal enum WallOpeningKind
{
    /// <summary>Open, between two rooms.</summary>
    Doorway,

    /// <summary>Shut for good, with nothing behind it.</summary>
    Door,

    /// <summary>The one door that leads out; the player arrives before it.</summary>
    Exit,
    Window,
}
