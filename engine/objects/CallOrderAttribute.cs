namespace Quarnby.Engine;

/// <summary>Puts all calls of a component class before (negative) or after (positive) those of the others.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CallOrderAttribute(int order) : Attribute
{
    internal int Order { get; } = order;
}
