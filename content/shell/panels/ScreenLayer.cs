namespace Quarnby.Content;

/// <summary>What lies above what on the screen.</summary>
public enum ScreenLayer : byte
{
    /// <summary>Always there while playing, within the part of the screen that is seen well.</summary>
    Hud,
    Windows,

    /// <summary>Short messages, also over open windows.</summary>
    Notices,
}
