namespace Quarnby.Engine;

/// <summary>How a device that can be turned shows its picture.</summary>
public enum ScreenOrientation
{
    Unknown,
    Landscape,
    LandscapeFlipped,
    Portrait,
    PortraitFlipped,
}
