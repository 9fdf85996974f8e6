namespace Quarnby.Content;

/// <summary>
/// On a static method <c>Haunt[] (Place place)</c>: who stands and works on the place with this id, or on all of this kind.
/// A place may have many.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class PeoplesPlaceAttribute(string idOrKind) : Attribute
{
    public string IdOrKind { get; } = idOrKind;
}
