namespace Quarnby.Engine;

public enum TextAlign : byte
{
    Left,
    Centre,
    Right,
    Justified,
    Flush,
    Geometry,
}
