namespace Quarnby.Engine;

public enum TextHeightAlign : byte
{
    Top,
    Middle,
    Bottom,
}
