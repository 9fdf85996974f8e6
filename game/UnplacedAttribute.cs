namespace Quarnby;

/// <summary>
/// On a finished component that no scene, template, layout or rule adds to anything, on purpose. On a method or field:
/// what it looks up by name is absent on purpose.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method | AttributeTargets.Field, Inherited = false)]
public sealed class UnplacedAttribute(string reason) : Attribute
{
    public string Reason { get; } = reason;
}
