namespace Quarnby.Content;

/// <summary>
/// On a static method <c>(ModelKit kit)</c> that builds the pack of a good. The room that it takes is stated, for to measure
/// it would bake every model at the start.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class PackOfAttribute(ResourceType type, float length, float height, float depth) : Attribute
{
    public ResourceType Type { get; } = type;
    public Vector3 Size { get; } = new(length, height, depth);
}
