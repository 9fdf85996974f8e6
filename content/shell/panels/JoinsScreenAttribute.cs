namespace Quarnby.Content;

/// <summary>On a static method without parameters that returns an element: it becomes a part of the screen in the scene "Game".</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class JoinsScreenAttribute(ScreenLayer layer) : Attribute
{
    public ScreenLayer Layer { get; } = layer;
}
