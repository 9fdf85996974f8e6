namespace Quarnby.Engine;

/// <summary>On a static method without parameters: makes the resource of this name when it is first asked for.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class ResourceAttribute(string name) : Attribute
{
    internal string Name { get; } = name;
}
