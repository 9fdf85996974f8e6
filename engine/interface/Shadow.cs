namespace Quarnby.Engine;

/// <summary>Below an element or below the letters of a text, in units.</summary>
public readonly record struct Shadow(float Right, float Down, float Blur, Color Color)
{
    public Shadow(float down, float blur, float darkness)
        : this(0, down, blur, new(0, 0, 0, darkness)) { }
}
