namespace Quarnby.Content;

/// <summary>On a static method without parameters that returns a <see cref="StripEntry"/>: it becomes a button of the phone's strip.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class JoinsStripAttribute(StripPlace place) : Attribute
{
    public StripPlace Place { get; } = place;
}
