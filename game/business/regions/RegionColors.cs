/*
 * Keeps one palette for the regional goal, parsed from hex strings when the type is initialised
 * and readonly after that, so screens can share it.
 */
namespace Quarnby;

public static class RegionColors
{
    public static readonly Color Reached = Color.Hex("#97C459");
    public static readonly Color Missed = Color.Hex("#888780");
    public static readonly Color Locked = Color.Hex("#3A3D46");
    public static readonly Color Gold = Color.Hex("#FAC775");
    public static readonly Color Blue = Color.Hex("#85B7EB");
    public static readonly Color Online = Color.Hex("#639922");
    public static readonly Color Idle = Color.Hex("#5F5E5A");
}
