namespace Quarnby.Content;

/// <summary>On a static method that makes a button, 56 square, for the row at the top left of the HUD. Lower orders stand further left.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class JoinsButtonRowAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
